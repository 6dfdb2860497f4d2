#include "game/meta/blog/windows/BlogTaskButtonsGroup.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Ref;
using ItemState = BlogTaskItemView::ItemState;

void BlogTaskButtonsGroup::Describe(Engine::Fields<BlogTaskButtonsGroup>& f) {
    PARTS(f, GetX2RewardButton, GetX2RewardButtonText, GetRewardButton, SkipByAdButton, SkipByAdButtonText,
          SkipByHardButton, SkipByHardButtonText);
    f.Value("skip_ads", &BlogTaskButtonsGroup::SkipByAdCount);
    f.Value("double_ads", &BlogTaskButtonsGroup::GetX2RewardAdCount);
}

void BlogTaskButtonsGroup::OnCreate(BlogTaskItemView& owner) {
    _owner = &owner;
    SkipByAdButton->RemoveAllAndAddListener({this, &BlogTaskButtonsGroup::OnSkipByAd});
    SkipByHardButton->RemoveAllAndAddListener({this, [this] { _owner->SkipAction()(false); }});
    GetX2RewardButton->RemoveAllAndAddListener({this, &BlogTaskButtonsGroup::OnGetX2Reward});
    GetRewardButton->RemoveAllAndAddListener({this, [this] { _owner->GetRewardAction()(false); }});
    if (const Ref<BlogTasksSubManager> tasks = BlogTaskItemView::Tasks()) {
        _canSkipCooldownByAds = tasks->CanSkipCooldownByAds(owner.IsDailyTask());
        _cooldownSkipPrice = tasks->GetTaskCooldownSkipPrice(owner.IsDailyTask());
    }
}

void BlogTaskButtonsGroup::Enabled() {
    if (_owner) HideSpentAdverts();
}

void BlogTaskButtonsGroup::HideSpentAdverts() {
    if (SkipByAdButton->Owner().IsActiveSelf()) UpdateSkipByAdButtonState();
    if (GetX2RewardButton->Owner().IsActiveSelf()) UpdateX2RewardButtonState();
}

// ---- Visibility --------------------------------------------------------------------------------------

bool BlogTaskButtonsGroup::IsSkipOffered() const {
    return _owner->State == ItemState::SkipTask || _owner->State == ItemState::WaitUntilNextTask;
}

AdPlacementType BlogTaskButtonsGroup::SkipPlacement() const {
    return _owner->State == ItemState::WaitUntilNextTask ? AdPlacementType::BlogTaskCooldownSkip
                                                         : AdPlacementType::BlogTaskSkip;
}

bool BlogTaskButtonsGroup::CanSkipByAds() const {
    if (_owner->State == ItemState::WaitUntilNextTask) return _canSkipCooldownByAds;
    return _owner->TaskItem && _owner->TaskItem->RefreshByAds;
}

int32_t BlogTaskButtonsGroup::GetSkipPrice() const {
    if (_owner->State == ItemState::WaitUntilNextTask) return _cooldownSkipPrice;
    return _owner->TaskItem ? _owner->TaskItem->RefreshPrice : 0;
}

void BlogTaskButtonsGroup::UpdateButtonsState() {
    RefreshGetX2RewardAdTime();
    GetRewardButton->Owner().SetActive(_owner->State == ItemState::GetReward);
    RefreshSkipByAdTime();
    SkipByHardButton->Owner().SetActive(GetSkipPrice() > 0 && IsSkipOffered());
    UpdateSkipByHardButtonText();
}

void BlogTaskButtonsGroup::UpdateX2RewardButtonState() {
    GetX2RewardButton->Owner().SetActive(_owner->State == ItemState::GetReward &&
                                         DoublingAdverts().IsOffered());
}

void BlogTaskButtonsGroup::UpdateSkipByAdButtonState() {
    SkipByAdButton->Owner().SetActive(CanSkipByAds() && IsSkipOffered() && SkipAdverts().IsOffered());
}

// `Refresh` asks the publisher for the time, and restores the adverts on a new day.
void BlogTaskButtonsGroup::RefreshSkipByAdTime() {
    if (IsSkipOffered()) SkipAdverts().Refresh({this, &BlogTaskButtonsGroup::UpdateSkipByAdButtonState});
    UpdateSkipByAdButtonState();
}
void BlogTaskButtonsGroup::RefreshGetX2RewardAdTime() {
    if (_owner->State == ItemState::GetReward)
        DoublingAdverts().Refresh({this, &BlogTaskButtonsGroup::UpdateX2RewardButtonState});
    UpdateX2RewardButtonState();
}

void BlogTaskButtonsGroup::MakeButtonsInteractable(bool interactable) {
    const bool canCollect = interactable && _owner->State == ItemState::GetReward;
    SkipByAdButton->Button()->SetInteractable(interactable);
    SkipByHardButton->Button()->SetInteractable(interactable);
    GetRewardButton->Button()->SetInteractable(canCollect);
    GetX2RewardButton->Button()->SetInteractable(canCollect);
}

// ---- Adverts -----------------------------------------------------------------------------------------

static bool IsBlogThere() {
    return static_cast<bool>(BlogTaskItemView::Tasks());
}
static Engine::Task GrantWhenBlogIsThere(BlogTaskItemView::Action action, AdAllowance adverts) {
    co_await Engine::Until(IsBlogThere);
    action(true);
    adverts.Use();
}

// Runs `action` after the advert, even if the task's row is gone by then. If the scene has no blog, `action`
// waits for a scene that has one.
static void Watch(const AdAllowance& adverts, const BlogTaskItemView::Action& action,
                  const Engine::Callback<>& refresh) {
    const auto pay = [=] {
        const bool isThere = IsBlogThere();
        if (isThere)
            action(true);
        else
            VelkManager::Instance()->Run(GrantWhenBlogIsThere(action, adverts));
        return isThere;
    };
    adverts.Watch(pay, refresh);
}

void BlogTaskButtonsGroup::OnSkipByAd() {
    Watch(SkipAdverts(), _owner->SkipAction(), {this, &BlogTaskButtonsGroup::RefreshSkipByAdTime});
    HideSpentAdverts();
}
void BlogTaskButtonsGroup::OnGetX2Reward() {
    Watch(DoublingAdverts(), _owner->GetRewardAction(),
          {this, &BlogTaskButtonsGroup::RefreshGetX2RewardAdTime});
    HideSpentAdverts();
}

// ---- Texts -------------------------------------------------------------------------------------------

void BlogTaskButtonsGroup::UpdateButtonTexts() {
    if (!BlogTaskItemView::Tasks()) return;
    const std::string get = LocaleController::Translate(GetButtonLocaleId);
    // If the text doesn't fit in one line, the picture and "x2" get a line of their own.
    Engine::Object& button = GetX2RewardButton->Owner();
    const bool isActive = button.IsActiveSelf();
    button.SetActive(true);
    GetX2RewardButtonText->SetupText(Engine::Format(GetX2RewardButtonTextFormat, get, " "));
    if (GetX2RewardButtonText->Text()->Lines().size() > 1)
        GetX2RewardButtonText->SetupText(Engine::Format(GetX2RewardButtonTextFormat, get, "\n"));
    button.SetActive(isActive);
    SkipByAdButtonText->SetupText(
        Engine::Format(SkipByAdButtonTextFormat, LocaleController::Translate(SkipButtonLocaleId)));
    UpdateSkipByHardButtonText();
}

void BlogTaskButtonsGroup::UpdateSkipByHardButtonText() {
    SkipByHardButton->Get<HardPriceButtonView>()->Setup(GetSkipPrice());
    if (GetSkipPrice() != 0)
        SkipByHardButtonText->SetupText(Engine::Format(SkipByHardButtonTextFormat,
                                                       LocaleController::Translate(SkipButtonLocaleId) + "\n",
                                                       GetSkipPrice()));
}

}  // namespace Zadodir
