// Shows how far the player has come in the restaurant's levels, such as "12/40".
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Zadodir {

class SceneEventProgressWidget final : public Engine::Component {
public:
    Engine::Ref<Engine::Text> ProgressBarText;
    Engine::Ref<Engine::Image> ProgressBar, NewSceneImage;

    static void Describe(Engine::Fields<SceneEventProgressWidget>& f);

    void Enabled() override;

private:
    void ShowProgress(int32_t level, int32_t total);
    void ShowNewScene();
};

}  // namespace Zadodir
