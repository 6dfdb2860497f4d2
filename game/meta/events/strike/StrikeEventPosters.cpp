#include "game/meta/events/strike/StrikeEventPosters.h"

#include "game/core/state/GameState.h"
#include "game/messages/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"

namespace Zadodir {

void SpriteEventScenePoster::Describe(Engine::Fields<SpriteEventScenePoster>& f) {
    f.Value("SpriteView", &SpriteEventScenePoster::SpriteView);
}
void SpriteEventScenePoster::Created() {
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &SpriteEventScenePoster::OnSceneLoaded);
}
void SpriteEventScenePoster::OnSceneLoaded() {
    const auto event = StrikeEventManager::Instance();
    if (!event) return;
    event->GetSprite().Then([view = SpriteView](const StrikeEventManager::Sprite& sprite) {
        if (!sprite || !view) return;
        view->SetSprite(sprite);
        view->SetEnabled(true);
    });
}

void StrikeEventWindowPoster::Describe(Engine::Fields<StrikeEventWindowPoster>& f) {
    f.Value("Image", &StrikeEventWindowPoster::Image);
}
void StrikeEventWindowPoster::Init() {
    const auto event = StrikeEventManager::Instance();
    if (event && Image) Image->ShowWhenLoaded(event->GetSprite(), Image->GetSprite());
}

}  // namespace Zadodir
