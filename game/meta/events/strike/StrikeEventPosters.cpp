#include "game/meta/events/strike/StrikeEventPosters.h"

#include "game/core/state/GameState.h"
#include "game/events/SceneEvents.h"
#include "game/meta/events/strike/StrikeEventManager.h"

namespace Zadodir {

using Engine::Ref;

template <class T>
static void ShowPicture(Ref<T> view) {
    const auto event = GameState::TryGetManager<StrikeEventManager>();
    if (!event) return;
    event->GetSprite().Then([view](const StrikeEventManager::Sprite& sprite) {
        if (!sprite || !view) return;
        view->SetSprite(sprite);
        view->SetEnabled(true);
    });
}

void SpriteEventScenePoster::Describe(Engine::Fields<SpriteEventScenePoster>& f) {
    f.Value("SpriteView", &SpriteEventScenePoster::SpriteView);
}
void SpriteEventScenePoster::Created() {
    Tarvik::EventManager::Subscribe<Scene_Initialized>(this, &SpriteEventScenePoster::OnSceneLoaded);
}
void SpriteEventScenePoster::OnSceneLoaded() {
    ShowPicture(SpriteView);
}

void StrikeEventWindowPoster::Describe(Engine::Fields<StrikeEventWindowPoster>& f) {
    f.Value("Image", &StrikeEventWindowPoster::Image);
}
void StrikeEventWindowPoster::Init() {
    ShowPicture(Image);
}

}  // namespace Zadodir
