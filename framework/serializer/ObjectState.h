// A record as a tree of named texts, with hints for its editor: the form and the limits of each value.
#pragma once

#include <memory>

#include "engine/data/Enum.h"

namespace Tarvik {

NAMED_ENUM(ObjectMode, Invalid = 0, Simple = 1, Complex = 2, Array = 3, Dictionary = 4, DictionaryEntry = 5)

struct ObjectState;
// Trees share common parts, so no node is ever changed. Empty for values without a text form.
using ObjectStateRef = std::shared_ptr<const ObjectState>;

struct ObjectState {
    static constexpr float None = std::numeric_limits<float>::quiet_NaN();

    std::string Id;  // the field, the place in a list, or "key" and "value" in an entry
    std::string Type;
    ObjectMode Mode = ObjectMode::Invalid;
    std::string CustomValueFormat;  // the kind of editor that the value needs, if any

    // For Simple:
    std::string Format;
    std::optional<std::string> Value;
    float MinValue = None, MaxValue = None, DefaultValue = None;
    bool AllowCustomValues = false;

    std::vector<ObjectStateRef> Props;  // for Complex

    std::vector<ObjectStateRef> Items;  // for Array and Dictionary
    std::string ElementType, ElementCustomValueFormat;
    std::string DKeyType, DKeyCustomValueFormat;
    std::string DValueType, DValueCustomValueFormat;

    ObjectStateRef DKey, DValue;  // for DictionaryEntry

    std::string ToString() const;

    // Lays an edited tree over the original. Fields that the edited tree lacks are kept, missing items are removed.
    static ObjectStateRef Override(const ObjectStateRef& original, const ObjectStateRef& updated);
    static std::vector<ObjectStateRef> Merge(const std::vector<ObjectStateRef>& original,
                                             const std::vector<ObjectStateRef>& updated);
};

}  // namespace Tarvik
