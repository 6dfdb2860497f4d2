// The managers of the limited-time events that every scene with a kitchen or a room has. The cook's show has one, too, but
// not in each kitchen, and it must be told where it is.
#pragma once

namespace Zadodir {

class SceneStarter;

void AddEventManagers(SceneStarter& scene);  // they go with it

}  // namespace Zadodir
