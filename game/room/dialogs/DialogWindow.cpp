#include "game/room/dialogs/DialogWindow.h"

#include "engine/object/Scene.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/WindowEvents.h"
#include "game/room/dialogs/DialogBubble.h"
#include "game/room/dialogs/DialogCharactersLayout.h"
#include "game/room/dialogs/DialogManager.h"
#include "game/room/tasks/TaskManager.h"
#include "game/ui/lists/ScrollAreaWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::Ref;
using Tarvik::EventManager;

// Some objects of a room are on this layer, such as the cook. They are not drawn while a dialog is open.
static constexpr const char* HiddenLayer = "NotRenderInBackgroundCamera";

// ---- The background picture --------------------------------------------------------------------------

void CustomBackground::Describe(Engine::Fields<CustomBackground>& f) {
    PARTS(f, Background);
}

void CustomBackground::Show(std::shared_ptr<const Engine::Sprite> sprite) {
    Background->Owner().SetActive(true);
    Background->SetSprite(std::move(sprite));
    Background->SetColor({1, 1, 1, 1});
    _isActive = true;
}
void CustomBackground::Hide() {
    Background->Owner().SetActive(false);
    Background->SetSprite(nullptr);
    Background->SetColor({1, 1, 1, 0});
    _isActive = false;
}

// ---- Start of a dialog -------------------------------------------------------------------------------

void DialogWindow::Describe(Engine::Fields<DialogWindow>& f) {
    PARTS(f, Next, Skip, CharactersLayout, BubblesRoot, FadeBetweenBacks, ScrollRect);
}

void DialogWindow::Setup(const Info& dialog, const OnFinish& onFinish) {
    EventManager::Fire(Camera_CullingMask{HiddenLayer, false});
    if (!_customBack) _customBack = Engine::Scenes::Current().Get<CustomBackground>();
    if (_customBack) _customBack->Hide();
    CharactersLayout->ClearCachedCharacters();
    CharactersLayout->SetupGroupSettings({});
    BubblesRoot->Clear();
    SetupDialog(dialog, onFinish, true);
    ScrollAreaWrapper::Setup(ScrollRect);
    BubblesRoot->Init();
}

void DialogWindow::SetupDialog(const Info& dialog, const OnFinish& onFinish, bool isFirstSlide) {
    const Ref<DialogManager> manager = DialogManager::Instance();
    if (!manager) return;
    if (onFinish) _onHidden.push_back(onFinish);
    _dialog = dialog;
    manager->DialogWatched(*dialog);
    Next->RemoveAllListeners();  // `Next` does nothing until the dialog has begun
    Skip->RemoveAllAndAddListener({this, [this] { FinishAction(true); }});
    _isDialogActive = true;
    LeaveBackground();
    if (dialog->CustomBack.empty() || !_customBack)
        PrepareDialog();
    else
        BringBackground(dialog, isFirstSlide);
}

// Shows the picture behind the dialog, if it can be loaded, and then starts the dialog.
void DialogWindow::BringBackground(const Info& dialog, bool isFirstSlide) {
    Ref<DialogWindow> self = this;
    const auto isCurrent = [self, dialog] {
        return self && self->_isDialogActive && self->_dialog == dialog;
    };
    const auto fade = [=](const std::shared_ptr<const Engine::Sprite>& picture) {
        if (!isCurrent()) return;
        if (!picture) return self->PrepareDialog();
        const auto change = [=] {
            self->_customBack->Show(picture);
            if (!isFirstSlide) self->ClearStage();
            EventManager::Fire(Window_ShowBlur{false, false, false});
        };
        const auto begin = [=] {
            EventManager::Fire(Window_ShowBlur{true, false, false});
            self->PrepareDialog();
        };
        self->FadeBackground(change, begin);
    };
    const auto goOn = [=](const std::exception& failure) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Window, "No picture behind the dialog '{0}': {1}",
                                      dialog->Name, failure.what());
        if (isCurrent()) self->PrepareDialog();
    };
    DialogManager::Instance()->GetDialogBackAsync(dialog->CustomBack).Then(fade).Catch(goOn);
}

// Blurs the room if a fade is interrupted here, as `BringBackground` does at the end of its fade.
void DialogWindow::LeaveBackground() {
    if (_customBackFadeSeq.IsAlive()) EventManager::Fire(Window_ShowBlur{true, false, false});
    TakeBackgroundAway();
}
void DialogWindow::TakeBackgroundAway() {
    TweenHelper::ResetSequence(_customBackFadeSeq);
    FadeBetweenBacks->SetAlpha(0);
    FadeBetweenBacks->SetTakesTouches(false);
    if (!_customBack || !_customBack->IsActive()) return;
    _customBack->Hide();
    ClearStage();
}

void DialogWindow::FadeBackground(const std::function<void()>& onBackFaded,
                                  const std::function<void()>& onFadeEnded) {
    const Ref<Engine::Graphic> curtain = FadeBetweenBacks;
    curtain->SetTakesTouches(true);
    TweenHelper::ReplaceSequence(this, _customBackFadeSeq);
    _customBackFadeSeq.Append(FadeTo(curtain, 1, BackFadeDuration).Ease(Engine::Ease::InSine))
        .Call({this, onBackFaded})
        .Wait(BackFadeInterval)
        .Append(FadeTo(curtain, 0, BackFadeDuration).Ease(Engine::Ease::OutSine))
        .Wait(BackFadeInterval)
        .Call({this, onFadeEnded})
        .Call({this, [curtain] { curtain->SetTakesTouches(false); }});
}

// ---- Phrase by phrase --------------------------------------------------------------------------------

void DialogWindow::PrepareDialog() {
    BubblesRoot->Clear();
    _nextPhrase = 0;
    _lastDialogBubble = {};
    InitNextSlide();
    Next->RemoveAllAndAddListener({this, &DialogWindow::InitNextSlide});
}

void DialogWindow::InitNextSlide() {
    // While a text is still appearing, a tap only completes it.
    const Ref<DialogBubble> last = std::exchange(_lastDialogBubble, {});
    if (last && last->StopAnimation()) return;
    if (_nextPhrase >= _dialog->Phrases.size()) {
        Next->RemoveAllListeners();
        return FinishAction(false);
    }
    ++_nextPhrase;
    ScrollRect->SetVerticalPosition(1);
    ShowCharacters();
}

void DialogWindow::ShowCharacters() {
    const Info dialog = _dialog;
    const PhraseInfo& phrase = dialog->Phrases[_nextPhrase - 1];
    Ref<DialogWindow> self = this;
    const auto speak = [self, dialog, &phrase](const DialogCharactersLayout::Characters& characters) {
        if (!self || self->_dialog != dialog) return;
        self->BubblesRoot->HideThoseOfOthers(characters);
        for (const Ref<DialogCharacter>& character : characters) {
            if (!character->CharacterInfo()->Active) continue;
            const CharacterPosition side = character->CharacterInfo()->Position;
            self->_lastDialogBubble = self->BubblesRoot->CreateAndShowDialogBubble(*dialog, phrase, side);
            return self->_lastDialogBubble->Show(*character, *self->CharactersLayout);
        }
    };
    const auto tell = [room = DialogManager::Instance(), dialog, &phrase](const std::exception& failure) {
        if (!room) return;  // the player has left the scene
        Tarvik::Log::TraceErrorFormat(GameLogTag::Window,
                                      "DialogWindow.ShowCharacters: [Dialog:'{0}', Phrase:'{1}'] error: {2}",
                                      dialog->Name, dialog->GetPhraseIndex(phrase), failure.what());
    };
    CharactersLayout->LoadAndShowCharacters(dialog, phrase).Then(speak).Catch(tell);
}

// ---- The end -----------------------------------------------------------------------------------------

void DialogWindow::FinishAction(bool finishImmediate) {
    const Ref<DialogManager> manager = DialogManager::Instance();
    if (manager && manager->TryShowNextDialog()) return;  // the next dialog goes on in this window
    _isDialogActive = false;
    if (_customBack && _customBack->IsActive() && !finishImmediate) {
        const auto change = [this] {
            EventManager::Fire(Window_ShowBlur{false, true, false});
            _customBack->Hide();
            ClearStage();
        };
        return FadeBackground(change, [this] { Close(); });
    }
    LeaveBackground();
    Close();
}

void DialogWindow::ClearStage() {
    CharactersLayout->HideAllCharacters();
    BubblesRoot->Clear();
}

void DialogWindow::Close() {
    Controller()->HideWhenSeen();  // another window may lie over this one
    for (const OnFinish& onFinish : std::exchange(_onHidden, {})) onFinish();
}

void DialogWindow::DeInitWindow() {
    EventManager::Fire(Camera_CullingMask{HiddenLayer, true});
    Skip->RemoveAllListeners();
    Next->RemoveAllListeners();
    TakeBackgroundAway();
    CharactersLayout->ClearCachedCharacters();
    CharactersLayout->SetupGroupSettings({});
    BubblesRoot->Clear();
    _isDialogActive = false;
    // The window may have been closed without `Close`.
    for (const OnFinish& onFinish : std::exchange(_onHidden, {})) onFinish();
    if (const Ref<TaskManager> tasks = TaskManager::Instance()) tasks->TryShowRewardWindow();
}

}  // namespace Zadodir
