// A config record as a tree of named values, for editors.
#pragma once

#include <memory>

#include "engine/data/Enum.h"

namespace Tarvik {

NAMED_ENUM(ObjectMode, Invalid = 0, Simple = 1, Complex = 2, Array = 3, Dictionary = 4, DictionaryEntry = 5)

struct ObjectState;
// Trees share nodes, so a finished node never changes. A list can hold nullptr, for example for an absent
// record.
using ObjectStateRef = std::shared_ptr<const ObjectState>;

struct ObjectState {
    static constexpr float None = std::numeric_limits<float>::quiet_NaN();

    std::string Id;  // the field's name, an item's number, or "key" and "value" in a DictionaryEntry
    std::string Type;
    ObjectMode Mode = ObjectMode::Invalid;
    std::string CustomValueFormat;  // tells the editor what the value names, for example "FoodName"

    // For ObjectMode::Simple. `MinValue` and `MaxValue` are also set for Complex.
    std::string Format;
    std::optional<std::string> Value;
    float MinValue = None, MaxValue = None, DefaultValue = None;
    bool AllowCustomValues = false;

    std::vector<ObjectStateRef> Props;  // the fields, for ObjectMode::Complex

    std::vector<ObjectStateRef> Items;  // for ObjectMode::Array and Dictionary
    std::string ElementType, ElementCustomValueFormat;
    std::string DKeyType, DKeyCustomValueFormat;
    std::string DValueType, DValueCustomValueFormat;

    ObjectStateRef DKey, DValue;  // for ObjectMode::DictionaryEntry

    std::string ToString() const;

    // Lays an edited tree over the original. Fields that the edited tree lacks are kept, list items that it
    // lacks are removed.
    static ObjectStateRef Override(const ObjectStateRef& original, const ObjectStateRef& updated);
    static std::vector<ObjectStateRef> Merge(const std::vector<ObjectStateRef>& original,
                                             const std::vector<ObjectStateRef>& updated);
};

}  // namespace Tarvik
