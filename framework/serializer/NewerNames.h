// Removes from a config the names that this game doesn't know, so that the schema can check the rest.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

struct NewerNames {
    // A value that an enumeration doesn't have counts as an unknown name, too. Returns the removed names,
    // each with the element that held it.
    static std::vector<std::string> Remove(const Engine::Type& record, Engine::XmlNode element);
};

}  // namespace Tarvik
