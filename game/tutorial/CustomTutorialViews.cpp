#include "game/tutorial/CustomTutorialViews.h"

#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"
#include "game/kitchen/windows/HardLevelCharacter.h"
#include "game/messages/WindowEvents.h"
#include "game/meta/upgrades/UpgradeDialogHandler.h"
#include "game/room/dialogs/UpgradeDialogCharacter.h"
#include "game/tutorial/handlers/LevelOutcomeTutorials.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

// ---- Views for single steps --------------------------------------------------------------------------

void CustomTutorialBubble::Describe(Engine::Fields<CustomTutorialBubble>& f) {
    f.Value("Bubble", &CustomTutorialBubble::TutorialBubbleView).Required();
}
void CustomTutorialBubble::Init(TutorialView& view, BaseTutorialHandler&) {
    TutorialBubbleView->SetupFromOtherBubble(*view.Bubble);
    if (TutorialBubbleView->GoOn && view.Bubble->GoOn)
        TutorialBubbleView->GoOn->SetActive(view.Bubble->GoOn->IsActiveSelf());
    view.Bubble->Hide();
    const Ref<WindowController> window = WindowManager::Current().CurrentWindow();
    _cook = window ? window->Owner().GetBelow<MonologueHardLevelCharacter>() : nullptr;
    if (_cook) _cook->Owner().SetActive(false);
}
void CustomTutorialBubble::DeInit(TutorialView&, BaseTutorialHandler&) {
    if (_cook) _cook->Owner().SetActive(true);
}

void EmptyTutorialView::Init(TutorialView& view, BaseTutorialHandler&) {
    view.Cursor->Hide();
    view.Circle->Hide();
    view.ClickRect->Hide();
    view.Bubble->Hide();
}

void SponsorRewardTutorialView::Describe(Engine::Fields<SponsorRewardTutorialView>& f) {
    f.Value("Words", &SponsorRewardTutorialView::Text).Required();
}
void SponsorRewardTutorialView::Init(TutorialView&, BaseTutorialHandler& handler) {
    Text->SetupText(handler.GetTextForBubble());
}

void WaiterTutorialView::Describe(Engine::Fields<WaiterTutorialView>& f) {
    f.Value("fade", &WaiterTutorialView::FadeDuration);
    f.Value("ease", &WaiterTutorialView::FadeCurve);
}
void WaiterTutorialView::Init(TutorialView& view, BaseTutorialHandler& handler) {
    const Ref<BaseTutorialHandler> tutorial = &handler;
    const Ref<Engine::Image> dark = view.HoleScreen->Get<Engine::Image>(),
                             ring = view.Circle->Get<Engine::Image>();
    _dark = dark->GetColor().A;
    _words = view.Bubble->FadeGroup()->Alpha();
    _ring = ring->GetColor().A;
    TweenHelper::ReplaceSequence(this, _sequence)
        .Append(FadeTo(dark, 0, FadeDuration).Ease(FadeCurve))
        .Join(FadeTo(view.Bubble->FadeGroup(), 0, FadeDuration))
        .Join(FadeTo(ring, 0, FadeDuration))
        .Wait(WatchSeconds)
        .Call({this, [tutorial] {
                   if (tutorial) tutorial->SkipTutorial();
               }});
}
void WaiterTutorialView::DeInit(TutorialView& view, BaseTutorialHandler&) {
    TweenHelper::ResetSequence(_sequence);
    view.HoleScreen->Get<Engine::Image>()->SetAlpha(_dark);
    view.Bubble->FadeGroup()->SetAlpha(_words);
    view.Circle->Get<Engine::Image>()->SetAlpha(_ring);
}

void LikeLevelTutorialView::Describe(Engine::Fields<LikeLevelTutorialView>& f) {
    PARTS(f, SkipText);
}
void LikeLevelTutorialView::Init(TutorialView&, BaseTutorialHandler& handler) {
    const Ref<Engine::Text> text = SkipText->Text();
    const float alpha = text->GetColor().A;
    text->SetAlpha(0);
    Tarvik::EventManager::Fire(Window_ShowBlur{.Enable = true, .Force = true, .ApplyColorCorrection = false});
    const bool isLocked = dynamic_cast<LikeLevelTutorialHandler*>(&handler);
    TweenHelper::ReplaceSequence(this, _sequence)
        .Wait(isLocked ? LikeLevelTutorialHandler::DelayBeforeSkip : 0)
        .Append(FadeTo(text, alpha, 0.3f));
}
void LikeLevelTutorialView::DeInit(TutorialView&, BaseTutorialHandler&) {
    TweenHelper::ResetSequence(_sequence);
    Tarvik::EventManager::Fire(
        Window_ShowBlur{.Enable = false, .Force = true, .ApplyColorCorrection = false});
}

// ---- Parts of windows --------------------------------------------------------------------------------

void LiftedPart::Lift(Engine::Object& part, int order) {
    if (_canvas) return;
    _canvas = part.GetOrAdd<Engine::Canvas>();
    _wasOverriding = _canvas->OverridesSorting();
    _sorting = _canvas->GetSorting();
    _canvas->SetOverridesSorting(true);
    _canvas->SetSorting({_sorting.Layer, order});
    // Taps on the part go through it to the tutorial.
    const Ref<Engine::CanvasGroup> touches = part.GetOrAdd<Engine::CanvasGroup>();
    _wasBlocking = touches->BlocksTouches();
    touches->SetBlocksTouches(false);
}
void LiftedPart::PutBack() {
    const Ref<Engine::Canvas> canvas = std::exchange(_canvas, nullptr);
    if (!canvas) return;
    canvas->SetSorting(_sorting);
    canvas->SetOverridesSorting(_wasOverriding);
    canvas->Get<Engine::CanvasGroup>()->SetBlocksTouches(_wasBlocking);
}

void MonologueHardLevelCharacterTutorialView::Describe(
    Engine::Fields<MonologueHardLevelCharacterTutorialView>& f) {
    PARTS(f, Character);
}
void MonologueHardLevelCharacterTutorialView::Init(std::string_view text) {
    if (std::exchange(_isActive, true)) return;
    // Without its text component, the character can't change the text.
    _text = std::exchange(Character->Text, nullptr);
    if (Character->BubbleRoot) Character->BubbleRoot->SetActive(true);
    if (_text) _text->SetupText(text);
    _lifted.Lift(Character->Owner());
}
void MonologueHardLevelCharacterTutorialView::Deinit() {
    if (!std::exchange(_isActive, false)) return;
    Character->Text = std::exchange(_text, nullptr);
    Character->Speak();
    _lifted.PutBack();
}

void UpgradeDialogHandlerTutorialView::Describe(Engine::Fields<UpgradeDialogHandlerTutorialView>& f) {
    PARTS(f, Handler, Stand);
    f.Value("Words", &UpgradeDialogHandlerTutorialView::Bubble).Required();
}
void UpgradeDialogHandlerTutorialView::Init() {
    if (std::exchange(_isActive, true)) return;
    Handler->Enabled = false;
    _liftedBubble.Lift(*Bubble, LiftedPart::TutorialSortingOrder + 1);
    OverwriteDialogCharacterCanvas();
}
void UpgradeDialogHandlerTutorialView::Deinit() {
    if (!std::exchange(_isActive, false)) return;
    ResetDialogCharacterCanvas();
    _liftedBubble.PutBack();
    Handler->Enabled = true;
}
void UpgradeDialogHandlerTutorialView::OverwriteDialogCharacterCanvas() {
    if (IsSpeaking()) _liftedCharacter.Lift(*Stand);
}
void UpgradeDialogHandlerTutorialView::SetupText(std::string_view text) {
    Handler->DialogText->SetupText(text);
}
void UpgradeDialogHandlerTutorialView::SetupEmotion(const std::string& emotion) {
    if (emotion.empty()) return;
    Handler->GetUpgradeDialogCharacter().Then([emotion](const Ref<UpgradeDialogCharacter>& character) {
        if (character) return character->ShowCharacter(emotion);
        Tarvik::Log::TraceError(GameLogTag::Window, "UpgradeDialogHandlerTutorialView: character not found");
    });
}

}  // namespace Zadodir
