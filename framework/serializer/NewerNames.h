// Takes out of a config file what only a newer game knows, so that its schema can check the rest.
#pragma once

#include "engine/data/Type.h"
#include "engine/platform/XmlDocument.h"

namespace Tarvik {

struct NewerNames {
    // Elements and attributes that the record doesn't name, and values that its enumerations don't have. Answers with
    // each of them, and the element in which it stood.
    static std::vector<std::string> Remove(const Engine::Type& record, Engine::XmlNode element);
};

}  // namespace Tarvik
