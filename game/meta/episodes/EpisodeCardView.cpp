/*
 * Fills the card for the restaurant that is selected in the list. A selection event or a direct
 * call reaches `UpdateCard`, which stores the item and its name and then refreshes the picture,
 * the texts and the staff. The picture and the staff come through callbacks, which compare the
 * name they captured with `_shownEpisode` and drop an answer for an earlier selection. The
 * description is fitted by a task at the end of the frame. `Init` must run before the card hears
 * selections, and `DeInit` ends the subscription and the fade.
 */
#include "game/meta/episodes/EpisodeCardView.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/messages/RoomEvents.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/widgets/GrayscaleSoftMask.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;

// ---- The description ---------------------------------------------------------------------------------

void EpisodeMessageView::Describe(Engine::Fields<EpisodeMessageView>& f) {
    PARTS(f, ScrollRect, ScrollRectMask, Viewport, DescriptionText);
}

void EpisodeMessageView::UpdateMessage(const std::string& episodeName, bool isCompleted) {
    // Recorded once, before `FitMessage` first changes the size. If it were read on later calls,
    // the height of a short text would become the new starting height.
    if (!_initHeight) _initHeight = Owner().Size().Y;
    DescriptionText->SetText(EpisodesManager::GetLocaleCardTextNode(
        episodeName, isCompleted ? CompletedNodeName : DescriptionNodeName));
    // A fit that still waits for an earlier text is stopped, so that one task at a time resizes
    // the view.
    _waitForNextFrame.Stop();
    _waitForNextFrame = Run(FitMessage());
}

// The text gets its new height at the end of the frame.
Engine::Task EpisodeMessageView::FitMessage() {
    co_await Engine::EndOfFrame();
    // A short text may have shrunk the view before, so the first height comes back before the new
    // text is measured.
    Owner().SetSize({Owner().Size().X, *_initHeight});
    const float height = ScrollRect->Content()->Size().Y;
    // Text that overflows by up to about 3% still counts as fitting. With a content height of 500
    // the limit is 485: a viewport of 480 makes the text scroll, while with one of 490 the view
    // takes the height of 500 instead.
    const bool isTooLong = Viewport->Size().Y < 0.97f * height;
    // Set for every text, so that the scroll position of the previous one doesn't carry over.
    ScrollRect->SetVerticalPosition(1);
    DescriptionText->SetTakesTouches(isTooLong);
    if (!isTooLong) Owner().SetSize({Owner().Size().X, height});
    // The mask is set up last, when the view has its final height.
    ScrollRectMask->Init();
}

// ---- Staff -------------------------------------------------------------------------------------------

static void GreyOutAvatar(const PlayerAppearance& look, float amount) {
    GreyOut(*look.Avatar->Image, amount);
}

void EpisodeProfileView::Describe(Engine::Fields<EpisodeProfileView>& f) {
    PARTS(f, AvatarView, Name);
}
void EpisodeProfileView::Setup(const VanityItemId& avatarId, const std::string& profileName,
                               const std::string& episodeName) {
    AvatarView->Setup(avatarId);
    Name->SetupText(EpisodesManager::GetLocaleCardTextNode(episodeName, profileName));
}
void EpisodeProfileView::GreyOut(float amount) {
    GreyOutAvatar(*AvatarView, amount);
}

void EpisodePairProfileView::Describe(Engine::Fields<EpisodePairProfileView>& f) {
    f.Base<EpisodeProfileView>();
    PARTS(f, SecondAvatar, SecondName);
}
void EpisodePairProfileView::SetupSecondProfile(const VanityItemId& avatarId, const std::string& profileName,
                                                const std::string& episodeName) {
    SecondAvatar->Setup(avatarId);
    SecondName->SetupText(EpisodesManager::GetLocaleCardTextNode(episodeName, profileName));
}
// Overrides the base version, so a caller that holds an `EpisodeProfileView` reference greys both
// people without knowing that it has a pair.
void EpisodePairProfileView::GreyOut(float amount) {
    EpisodeProfileView::GreyOut(amount);
    GreyOutAvatar(*SecondAvatar, amount);
}

// ---- The card ----------------------------------------------------------------------------------------

void EpisodeCardView::Describe(Engine::Fields<EpisodeCardView>& f) {
    PARTS(f, BackImage, EpisodeName, LockedDescriptionText, CompleteSign, LockedDescription, ProfileView,
          PairProfileView, CanvasGroup, MessageView);
    f.Value("default_sprite", &EpisodeCardView::DefaultSprite);
    f.Value("name_color", &EpisodeCardView::DefaultNameColor);
    f.Value("locked_name_color", &EpisodeCardView::LockedNameColor);
}

void EpisodeCardView::Init() {
    // Makes the next `UpdateCard` fill the card even for the same item, whose status may have changed.
    _episodeItemView = nullptr;
    _subscriptions.When<EpisodeItem_Select>(this, &EpisodeCardView::OnSelect);
}
void EpisodeCardView::DeInit() {
    _subscriptions.End();
    KillFadeAnimation();
}
void EpisodeCardView::OnSelect(const EpisodeItem_Select& e) {
    UpdateCard(e.EpisodeItemView);
}

void EpisodeCardView::UpdateCard(Ref<EpisodeItemView> itemView) {
    // The same item may stand for another restaurant now.
    if (!itemView || (itemView == _episodeItemView && itemView->EpisodeName == _shownEpisode)) return;
    // Both are stored before the three updates, because those read the item, and the callbacks
    // capture the name.
    _episodeItemView = itemView;
    _shownEpisode = itemView->EpisodeName;
    UpdateCardImage();
    UpdateCardText();
    UpdateProfileView();
}

void EpisodeCardView::KillFadeAnimation() {
    _fadeTween.Kill();
}

void EpisodeCardView::UpdateCardImage() {
    // The old fade has to stop before the alpha is reset, or it would go on raising the alpha
    // while the card still has the previous picture.
    KillFadeAnimation();
    // The card stays invisible until a picture arrives, and also when there is no
    // `EpisodesManager` to ask.
    CanvasGroup->SetAlpha(0);
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (!episodes) return;
    const auto show = [self = Ref<EpisodeCardView>(this),
                       name = _shownEpisode](const EpisodesManager::Sprite& picture) {
        // The card may be gone or show another restaurant by now. Without the name check, a slow
        // picture could replace that of a later selection.
        if (!self || self->_shownEpisode != name) return;
        self->BackImage->SetSprite(picture ? picture : self->DefaultSprite);
        // The greyness is read when the picture arrives, not when it was requested, so it follows
        // the lock state of that moment.
        GreyOut(*self->BackImage, self->Greyness());
        self->_fadeTween = TweenHelper::CreateSequence(self).Append(
            Engine::FadeTo(self->CanvasGroup, 1, EpisodeItemView::FadeItemsDuration));
    };
    episodes->GetCardBackAsync(_episodeItemView->EpisodeName, _episodeItemView->EpisodeStatus).Then(show);
}

void EpisodeCardView::UpdateCardText() {
    const std::string& name = _episodeItemView->EpisodeName;
    const bool isLocked = _episodeItemView->IsLockedView();
    EpisodeName->SetupText(EpisodesManager::GetLocaleCardTextNode(name, EpisodeNodeName));
    EpisodeName->SetupColor(isLocked ? LockedNameColor : DefaultNameColor);
    MessageView->UpdateMessage(name, _episodeItemView->EpisodeStatus == EpisodeStatus::Completed);
    CompleteSign->SetActive(_episodeItemView->EpisodeStatus == EpisodeStatus::Completed);
    LockedDescription->SetActive(isLocked);
    if (isLocked) LockedDescriptionText->SetupText({LockedText(name), " ", TextFormatHelper::EpisodeLock});
}

// Activating the text again replays its `PopUpEffect`.
void EpisodeCardView::RepeatWhyLocked() {
    LockedDescription->SetActive(false);
    LockedDescription->SetActive(true);
}

// Tells why the restaurant is locked, such as how many others must be completed first. The current restaurant
// only counts as completed when its tasks are done, too.
std::string EpisodeCardView::LockedText(const std::string& episodeName) {
    const auto text = [](const char* node) { return std::string("Windows.EpisodesWindow.") + node; };
    const GameState& state = GameState::Instance();
    // A restaurant without levels can't be unlocked by progress, so this case comes before the
    // counting.
    if (state.Get<KitchenController>().GetLevelsAmount(episodeName) == 0)
        return LocaleController::Translate(text("ComingLater"));
    const ProgressController& progress = state.Get<ProgressController>();
    const bool isRoomDone =
        state.Get<TasksController>().IsAllTasksCompleted(progress.CurrentEpisode().KitchenName);
    const bool isCompleted = progress.IsCurrentEpisodeCompleted();
    int32_t count = progress.GetCompleteEpisodesToUnlock(episodeName);
    // Unfinished room tasks count as one more restaurant to complete. If the levels are done and
    // the controller returns 1, the count becomes 2 and the text with a number is used. If it
    // returns 0, the count becomes 1 and the text about the current restaurant is used.
    if (isCompleted && !isRoomDone) ++count;
    // When both levels and room are done, this text is skipped even for a count of 1, since the
    // current restaurant no longer holds the player back.
    if (!(isCompleted && isRoomDone) && count <= 1)
        return LocaleController::Translate(text("CurrentPoolUnlockDescription"));
    return LocaleController::TranslateFormat(text("NextPoolUnlockDescription"),
                                             Engine::Format(EpisodesCountFormat, count));
}

void EpisodeCardView::UpdateProfileView() {
    // Both views are hidden first, because the answer may come later, be empty, or need the other
    // view than last time.
    ProfileView->Owner().SetActive(false);
    PairProfileView->Owner().SetActive(false);
    const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
    if (!episodes) return;
    const auto show = [self = Ref<EpisodeCardView>(this),
                       name = _shownEpisode](const std::vector<VanityItemId>& avatars) {
        // An empty list leaves both views hidden. This check also lets `ShowProfiles` read the
        // first avatar without testing the size.
        if (self && self->_shownEpisode == name && !avatars.empty()) self->ShowProfiles(avatars);
    };
    episodes->GetProfileAvatars(_episodeItemView->EpisodeName).Then(show);
}

// Needs at least one avatar. One uses the single view, two or more use the pair view, and those
// after the second are ignored. The names come from the text nodes `Profile_0` and `Profile_1`, in
// the order of the avatars.
void EpisodeCardView::ShowProfiles(const std::vector<VanityItemId>& avatars) {
    const std::string& episode = _episodeItemView->EpisodeName;
    const bool isPair = avatars.size() > 1;
    EpisodeProfileView& view = isPair ? *PairProfileView : *ProfileView;
    view.Owner().SetActive(true);
    view.Setup(avatars[0], Engine::Format(ProfileNodeNameFormat, 0), episode);
    if (isPair)
        PairProfileView->SetupSecondProfile(avatars[1], Engine::Format(ProfileNodeNameFormat, 1), episode);
    // A virtual call, made after both avatars are set up, so that it reaches the second person of
    // a pair too.
    view.GreyOut(Greyness());
}

}  // namespace Zadodir
