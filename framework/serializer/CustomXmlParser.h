// Fills config records from XML elements, as their descriptions say:
//
//     <restaurant name="Daybreak" price="5">      simple values are attributes
//       <style color="#ff0000"/>                  a record is a child element
//       <foods> <food value="soup"/> </foods>     a list or map with Parent("foods")
//       <cost name="gem" value="3"/>              an item of a map without a parent
//     </restaurant>
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

struct CustomXmlParser {
    // The attribute with an element's version. Elements newer than their record are not read.
    static constexpr std::string_view VersionAttributeName = "cfg_ver";

    // A missing or empty attribute leaves its field as it is. Returns false, with an error in the log, for an
    // absent element or one that is newer than the record, which then stays unchanged. Throws when a key
    // stands twice in a map.
    static bool ParseConfig(const Engine::Type& type, void* config, Engine::XmlNode element,
                            int sequencePosition = 0);
    template <class T>
    static bool ParseConfig(T& config, Engine::XmlNode element, int sequencePosition = 0) {
        return ParseConfig(Engine::TypeOf<T>(), &config, element, sequencePosition);
    }
    // Also returns false if the root's name isn't the one that the record's `Describe` passes to `Element`.
    template <class T>
    static bool ParseConfig(T& config, const Engine::XmlDocument& document) {
        return ParseConfig(config, RootFor(Engine::TypeOf<T>(), document));
    }

    static int ParseVersionFromXml(Engine::XmlNode element);

private:
    static Engine::XmlNode RootFor(const Engine::Type& type, const Engine::XmlDocument& document);
};

}  // namespace Tarvik
