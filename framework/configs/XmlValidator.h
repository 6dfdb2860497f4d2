// Checks config files against their schemas, which ship with the game.
#pragma once

#include <map>
#include <memory>
#include <optional>

#include "engine/platform/XmlDocument.h"

namespace Tarvik {

class XmlValidator {
public:
    // Reads the schema's texts. To be called on the main thread, before another thread validates.
    void PreloadSchemaSet(const std::string& schemaPath);
    // False, with an error in the log, if the document breaks its schema. A document without a schema is
    // fine.
    bool ValidateXmlDocument(const std::string& fileName, const Engine::XmlDocument& document,
                             const std::string& schemaPath);

private:
    struct Item {
        std::string BaseContent, Content;
        std::optional<Engine::XmlSchema> Set;
    };
    static const Engine::XmlSchema* LoadSchemaSet(Item& item);

    std::map<std::string, Item> _schemas;
};

}  // namespace Tarvik
