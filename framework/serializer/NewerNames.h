// Removes from a config file the names that only a newer game knows, so that the schema can check the rest.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

struct NewerNames {
    // Removes elements and attributes that the record doesn't name, and attributes whose value its
    // enumerations don't have. Returns each removed name, with the element that held it.
    static std::vector<std::string> Remove(const Engine::Type& record, Engine::XmlNode element);
};

}  // namespace Tarvik
