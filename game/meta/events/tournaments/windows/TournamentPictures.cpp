#include "game/meta/events/tournaments/windows/TournamentPictures.h"

#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/meta/events/tournaments/TournamentResourceSetup.h"

namespace Zadodir {

using Engine::Ref;

void TournamentPictures::Clear(Ref<Engine::Image> image) {
    if (!image) return;
    image->SetEnabled(false);
    image->SetSprite(nullptr);
}

void TournamentPictures::ShowBackground(Ref<Engine::Object> holder, const Engine::Promise<View>& background,
                                        bool frontLayer, bool backLayer) {
    background.Then([=](const View& view) {
        if (!holder || !holder->IsActive() || !view) return;
        holder->DestroyChildren();
        const Ref<Engine::Object> shown = view->Copy(holder);
        if (const auto layers = shown->Get<TournamentBackground>())
            layers->SetBackground(frontLayer, backLayer);
    });
}

std::string TournamentPictures::Title(TournamentTarget target) {
    return LocaleController::Translate(
        Engine::Format("Windows.Events.TournamentStartWindow.{0}.Title", Engine::EnumName(target)));
}

}  // namespace Zadodir
