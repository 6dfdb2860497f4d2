// Shows the picture of the event's restaurant in the event's scene and window.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Image.h"

namespace Zadodir {

class StrikeEventSpriteSetup final : public Engine::DataAsset {
public:
    std::shared_ptr<const Engine::Sprite> Icon;

    static void Describe(Engine::Fields<StrikeEventSpriteSetup>& f) {
        f.Value("icon", &StrikeEventSpriteSetup::Icon);
    }
};

// If the event has no picture, this poster and `StrikeEventWindowPoster` keep the one that they have.
class SpriteEventScenePoster final : public Engine::Component {
public:
    Engine::Ref<Engine::SpriteRenderer> SpriteView;

    static void Describe(Engine::Fields<SpriteEventScenePoster>& f);

    void Created() override;

private:
    void OnSceneLoaded();
};

class StrikeEventWindowPoster final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> Image;

    void Init();

    static void Describe(Engine::Fields<StrikeEventWindowPoster>& f);
};

}  // namespace Zadodir
