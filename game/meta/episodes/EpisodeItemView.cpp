/*
 * Runs a row of the restaurant list and the badge on it. `Setup` hides the row, draws it as not
 * selected and asks for its picture. When the picture comes, the row is activated and faded in,
 * and `OnShown` fires at the end of the fade. `Select` changes the look and fires
 * `EpisodeItem_Select`, which the detail card listens to. Lock and attention states are not stored
 * here but asked from `EpisodesManager`, and both are false without a manager.
 */
#include "game/meta/episodes/EpisodeItemView.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"

namespace Zadodir {

using Engine::Ref;

// ---- The badge ---------------------------------------------------------------------------------------

void EpisodeStatuses::Describe(Engine::Fields<EpisodeStatuses>& f) {
    PARTS(f, ItemHolder, BackImage, IconImage);
    f.Value("selected_back", &EpisodeStatuses::SelectedBackSprite);
    f.Value("active_back", &EpisodeStatuses::ActiveBackSprite);
    f.Value("locked_back", &EpisodeStatuses::LockedBackSprite);
    f.Value("selected", &EpisodeStatuses::SelectedSprite);
    f.Value("selected_locked", &EpisodeStatuses::SelectedLockedSprite);
    f.Value("locked", &EpisodeStatuses::LockedSprite);
    f.Value("complete", &EpisodeStatuses::CompleteSprite);
}

void EpisodeStatuses::UpdateStatusIcons(EpisodeStatus status, bool select) {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    // An available restaurant still looks locked until an unlock token can be used on it. Without
    // a manager it looks locked as well.
    const bool isLocked = status == EpisodeStatus::Locked || (status == EpisodeStatus::Available &&
                                                              !(episodes && episodes->CanUseUnlockToken()));
    // The badge is hidden for a row that is neither locked, selected nor completed, such as the
    // active restaurant before it is selected.
    ItemHolder->SetActive(isLocked || select || status == EpisodeStatus::Completed);
    if (select) {
        BackImage->SetSprite(SelectedBackSprite);
        IconImage->SetSprite(isLocked ? SelectedLockedSprite : SelectedSprite);
    } else {
        BackImage->SetSprite(isLocked ? LockedBackSprite : ActiveBackSprite);
        // Other statuses than completed can get the complete icon here too, but the holder is
        // hidden for them, so it isn't seen.
        IconImage->SetSprite(isLocked ? LockedSprite : CompleteSprite);
    }
}

// ---- The row -----------------------------------------------------------------------------------------

void EpisodeItemView::Describe(Engine::Fields<EpisodeItemView>& f) {
    PARTS(f, BackImage, CharacterImage, EpisodeStatuses, Button, CanvasGroup, AttentionIndicator);
    f.Value("locked_sprite", &EpisodeItemView::LockedSprite);
    f.Value("base_sprite", &EpisodeItemView::BaseSprite);
    f.Value("selected_sprite", &EpisodeItemView::SelectedSprite);
    f.Value("default_sprite", &EpisodeItemView::DefaultSprite);
    f.Value("Sun", &EpisodeItemView::Sun);
}

bool EpisodeItemView::IsShown() const {
    // An active row has an alpha of 0 when its fade starts, so being active is not enough. The row
    // counts as shown once the fade has begun to raise the alpha.
    return Owner().IsActive() && CanvasGroup->Alpha() > 0;
}
bool EpisodeItemView::IsLockedView() const {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    return episodes && episodes->IsLockedView(EpisodeName);
}
bool EpisodeItemView::IsAttention() const {
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    return episodes && episodes->IsEpisodeAttention(EpisodeName);
}

void EpisodeItemView::Setup(const std::string& episodeName, Zadodir::EpisodeStatus status) {
    // The name and status are stored first, because `Unselect` and `UpdateAttention` below read
    // them.
    EpisodeName = episodeName;
    EpisodeStatus = status;
    Owner().SetName(episodeName + (status == EpisodeStatus::Completed ? " (Completed)" : ""));
    // Replaces the listener, so that a row that is set up again doesn't react twice to one tap.
    Button->RemoveAllAndAddListener({this, &EpisodeItemView::OnClick});
    KillFadeAnimation();
    CanvasGroup->SetAlpha(0);
    Owner().SetActive(false);
    Unselect();
    UpdateAttention();
    // The sun is optional, unlike the other parts, which are used without a check.
    if (Sun) Sun->SetActive(status == EpisodeStatus::Active);
    if (const Ref<EpisodesManager> episodes = EpisodesManager::Instance()) {
        Ref<EpisodeItemView> self = this;
        episodes->GetItemBackAsync(episodeName, status)
            .Then([self, episodeName](const EpisodesManager::Sprite& picture) {
                // The row may be gone or stand for another restaurant by the time the picture
                // comes, and then the picture is dropped.
                if (self && self->EpisodeName == episodeName) self->ShowPicture(picture);
            });
    }
}

void EpisodeItemView::ShowPicture(const std::shared_ptr<const Engine::Sprite>& picture) {
    CharacterImage->SetSprite(picture ? picture : DefaultSprite);
    GreyOut(*CharacterImage, IsLockedView() ? 1 : 0);
    Owner().SetActive(true);
    PlayFadeAnimation();
}

void EpisodeItemView::PlayFadeAnimation() {
    _fadeTween = TweenHelper::CreateSequence(this)
                     .Append(Engine::FadeTo(CanvasGroup, 1, FadeItemsDuration))
                     .Call({this, &EpisodeItemView::FireShown});
}
void EpisodeItemView::KillFadeAnimation() {
    _fadeTween.Kill();
}

void EpisodeItemView::DeInit() {
    OnShown.RemoveAll();
    KillFadeAnimation();
}

// Changes this row alone. The row that was selected before keeps its look until `Unselect` is
// called on it.
void EpisodeItemView::Select(bool force) {
    BackImage->SetSprite(SelectedSprite);
    EpisodeStatuses->UpdateStatusIcons(EpisodeStatus, true);
    // Listeners run before the attention is switched off below.
    Tarvik::EventManager::Fire(EpisodeItem_Select{this, force});
    if (const Ref<EpisodesManager> episodes = EpisodesManager::Instance())
        episodes->DisableEpisodeAttention(EpisodeName);
    // Must follow the call to the manager, as the indicator is set from the manager's answer.
    UpdateAttention();
}

void EpisodeItemView::Unselect() {
    BackImage->SetSprite(IsLockedView() ? LockedSprite : BaseSprite);
    EpisodeStatuses->UpdateStatusIcons(EpisodeStatus, false);
}

void EpisodeItemView::UpdateAttention() {
    AttentionIndicator->SetActive(IsAttention());
}

}  // namespace Zadodir
