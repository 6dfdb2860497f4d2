// Settings and lists that belong to no object, written as a file of their own:
//
//     KitchenSettings  speed=1.5 bubble=OrderBubble     # the class first, then its fields
//       Tips
//         - {from=10 coins=2}
#pragma once

#include "engine/assets/Asset.h"
#include "engine/assets/OutlineReader.h"

namespace Engine {

// To make one, derive from this class, describe the fields, and register the class with ADD_TYPES.
class DataAsset : public Asset {
public:
    using Family = DataAsset;
};

// Throws an Error when the file has no usable record; smaller faults are added to `faults`.
std::shared_ptr<const DataAsset> ReadDataAsset(std::string_view name, const Outline& file, Faults& faults);

}  // namespace Engine
