// A config record with fields of many kinds, and the text of a file for it, to try the serializer on.
#pragma once

#include <unordered_set>

#include "engine/core/DateTime.h"
#include "engine/data/Type.h"

namespace Tarvik {

struct SampleConfigChild {
    std::string StringField;
    float FloatField = 0;
    Engine::DateTime DateField;
    std::set<std::string> SetField;
    bool BoolField = false;

    static void Describe(Engine::Fields<SampleConfigChild>& f);
};

struct SampleConfig {
    std::string StringField;
    int32_t IntField = 0;
    float FloatField = 0;
    std::vector<int32_t> IntList;
    Engine::OrderedMap<std::string, std::string> StringDict;
    bool IntroducedValue = false;
    bool DeprecatedValue = false;
    std::optional<SampleConfigChild> ChildConfig;

    static const std::string_view RawText;
    static void Describe(Engine::Fields<SampleConfig>& f);
};

}  // namespace Tarvik
