// Makes schemas for config files from the descriptions of their records. The schemas refuse faults that the
// parser would pass over, such as misspelt names.
#pragma once

#include <string>

#include "engine/data/Type.h"

namespace Tarvik {

struct SchemaWriter {
    // The simple types that the other schemas use. Engine::XmlSchema takes them as its `base`.
    static std::string BaseSchema();

    template <class T>
    static std::string SchemaOf() {
        return SchemaOf(Engine::TypeOf<T>());
    }
    static std::string SchemaOf(const Engine::Type& root);
};

}  // namespace Tarvik
