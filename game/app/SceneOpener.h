// A button that leads to another scene.
//
//     HomeButton : IconButton  icon=house  + SceneOpener scene=Room_{0}
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class SceneOpener final : public Engine::Component {
public:
    std::string Scene;  // {0} stands for the restaurant in which the player is

    void Started() override;

    static void Describe(Engine::Fields<SceneOpener>& f);

private:
    void Open();
};

}  // namespace Zadodir
