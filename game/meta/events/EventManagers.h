// Creates the managers of the limited-time events for scenes with a room or a kitchen. The strike event's
// manager isn't among them, because it depends on the scene.
#pragma once

namespace Zadodir {

class SceneStarter;

void AddEventManagers(SceneStarter& scene);  // the managers are removed with `scene`

}  // namespace Zadodir
