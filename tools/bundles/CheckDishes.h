// Finds dishes of a kitchen that its machines can't make.
#pragma once

#include "engine/object/Object.h"
#include "tools/bundles/CheckNames.h"

namespace Tools {

// Logs each dish that can't be made, with its place in the kitchen's config. `kitchen` holds the objects of
// the kitchen's scene.
void CheckDishes(const std::vector<Engine::Owned<Engine::Object>>& kitchen, const std::string& restaurant,
                 const ConfigFiles& configs, const KnownNames& known);

}  // namespace Tools
