#include "game/kitchen/hud/TastyTimeTitleView.h"

#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/messages/AppEvents.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void TastyTimeTitleView::Describe(Engine::Fields<TastyTimeTitleView>& f) {
    PARTS(f, TitleFirstLine, TitleSecondLine, FadeGroup);
}

void TastyTimeTitleView::Init() {
    SplitTitle();
    FadeGroup->SetAlpha(0);
    Tarvik::EventManager::Subscribe<Settings_LanguageChanged>(this, &TastyTimeTitleView::SplitTitle);
}

void TastyTimeTitleView::SplitTitle() {
    const std::string title = LocaleController::Translate(Locale);
    const size_t end = title.find('\n');
    TitleFirstLine->SetupText(title.substr(0, end));
    TitleSecondLine->Owner().SetActive(end != title.npos);
    if (end != title.npos) TitleSecondLine->SetupText(title.substr(end + 1));
}

void TastyTimeTitleView::PlayAnimation() {
    Owner().SetLocalScale({0.85f, 0.85f, 1});
    _seq = TweenHelper::CreateSequence(this)
               .Append(FadeTo(FadeGroup, 1, 0.5f))
               .Wait(1)
               .Append(FadeTo(FadeGroup, 0, 0.5f))
               .Insert(0, Engine::ScaleTo(&Owner(), 1, 2.2f));
}

void TastyTimeTitleView::SetupAnimationPause(bool pause) {
    pause ? _seq.Pause() : _seq.Play();
}

}  // namespace Zadodir
