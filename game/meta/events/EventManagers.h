// Creates the managers of the limited-time events for scenes with a room or a kitchen. Scenes add the strike
// event's manager themselves.
#pragma once

namespace Zadodir {

class SceneStarter;

void AddEventManagers(SceneStarter& scene);  // the managers are removed with `scene`

}  // namespace Zadodir
