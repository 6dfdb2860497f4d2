#include "game/meta/rewards/views/LookRewardItemViews.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/rewards/views/RewardCountView.h"
#include "game/meta/rewards/views/RewardItemView.h"
#include "game/meta/vanity/CustomizationManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using namespace Engine;

static void OverrideSorting(const RewardItemView& view) {
    if (view.Canvas) view.Canvas->SetOverridesSorting(true);
}

// Makes `part` a child of `view`, and the reward's picture a centred child of `part`.
static void PutPictureOn(const RewardItemView& view, const Ref<Object>& part) {
    Object& picture = view.RewardImage->Owner();
    if (picture.Parent() == part) return;
    const size_t place = picture.SiblingIndex();
    part->SetParent(&view.Owner(), Keep::Local);
    part->SetSiblingIndex(place);
    picture.SetParent(part, Keep::Local);
    Anchors middle = picture.GetAnchors();
    middle.Min = middle.Max = {0.5f, 0.5f};
    middle.Position = {};
    picture.SetAnchors(middle);
    picture.SetLocalScale({1, 1, 1});
}

static void TakeOverColumn(const CustomRewardItemView& from, const RewardItemView& to) {
    Ref<Column> own = from.Get<Column>(), wrapped = to.Get<Column>();
    if (!own || !wrapped) return;
    for (Axis axis : {Axis::Width, Axis::Height}) {
        wrapped->SetExpands(axis, false);
        wrapped->SetControls(axis, true);
    }
    wrapped->SetSpacing(own->Spacing());
}

// ---- StarRewardItemView

void StarRewardItemView::Describe(Fields<StarRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("Trail", &StarRewardItemView::TrailFab).Required();
}

void StarRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    if (!BaseRewardView) return;
    OverrideSorting(*BaseRewardView);
    if (!_trail) {
        _trail = TrailFab->Copy(&BaseRewardView->RewardImage->Owner());
        _trail->SetLocalPosition({});
    }
    _trail->SetActive(false);
}

Sequence StarRewardItemView::GetFlyingAnimation(float startDelay, bool autoHideTarget) {
    Sequence flight = CustomRewardItemView::GetFlyingAnimation(startDelay, autoHideTarget);
    const auto begin = [trail = _trail] { trail->SetActive(true); };
    if (flight.IsAlive() && _trail) flight.CallAt(startDelay + FadeTime, {_trail.Get(), begin});
    return flight;
}

// ---- VisitorRewardItemView

void VisitorRewardItemView::Describe(Fields<VisitorRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("Back", &VisitorRewardItemView::VisitorBack).Required();
    f.Value("premium_back", &VisitorRewardItemView::PremiumBackSprite);
}

void VisitorRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    auto visitors = CommonVisitorsManager::Instance();
    if (!BaseRewardView || !visitors) return;
    if (!_defaultBackSprite) _defaultBackSprite = VisitorBack->GetSprite();
    auto visitor = visitors->Roster().GetVisitorInfo(rewardItem->Name());
    VisitorBack->SetSprite(visitor && visitor->IsPremium() ? PremiumBackSprite : _defaultBackSprite);
    ShowBy(&VisitorBack->Owner());
    PutPictureOn(*BaseRewardView, &VisitorBack->Owner());
    TakeOverColumn(*this, *BaseRewardView);
    OverrideSorting(*BaseRewardView);
}

// ---- AvatarHintRewardItemView

void AvatarHintRewardItemView::Describe(Fields<AvatarHintRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    f.Value("image_scale", &AvatarHintRewardItemView::RewardImageScale);
}

void AvatarHintRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    if (BaseRewardView)
        BaseRewardView->RewardImage->Owner().SetLocalScale({RewardImageScale, RewardImageScale, 1});
}

// ---- AvatarShopRewardView

void AvatarShopRewardView::Describe(Fields<AvatarShopRewardView>& f) {
    f.Base<CustomRewardItemView>();
    PARTS(f, Words);
}

void AvatarShopRewardView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    if (const Ref<RewardCountView> count = ActiveCountView()) count->Hide();
    const auto looks = CustomizationManager::Instance();
    if (!looks) return Words->Owner().SetActive(false);
    const std::string words = looks->GetUnlockedItemDescription(
        VanityItemId::FromString(VanityItemType::Avatar, rewardItem->Name()));
    Words->Owner().SetActive(true);
    Words->SetupText(words.empty()
                         ? LocaleController::Translate("Windows.VanityItemsWindow.Avatars.UniqueCategory")
                         : words);
}

// ---- VanityFrameRewardItemView

void VanityFrameRewardItemView::Describe(Fields<VanityFrameRewardItemView>& f) {
    f.Base<CustomRewardItemView>();
    PARTS(f, EmptyAvatar);
}

void VanityFrameRewardItemView::Init(const std::shared_ptr<RewardItem>& rewardItem) {
    CustomRewardItemView::Init(rewardItem);
    if (!BaseRewardView) return;
    OverrideSorting(*BaseRewardView);
    ShowBy(EmptyAvatar);
    if (EmptyAvatar->Parent().Get() == &BaseRewardView->Owner()) return;
    TakeOverColumn(*this, *BaseRewardView);
    PutPictureOn(*BaseRewardView, EmptyAvatar);
}

}  // namespace Zadodir
