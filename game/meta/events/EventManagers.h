// Adds the managers of the limited-time events to a scene, except for `StrikeEventManager`, which the scenes'
// starters add themselves.
#pragma once

namespace Zadodir {

class SceneStarter;

void AddEventManagers(SceneStarter& scene);  // the managers are removed with `scene`

}  // namespace Zadodir
