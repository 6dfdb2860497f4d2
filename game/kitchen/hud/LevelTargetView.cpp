#include "game/kitchen/hud/LevelTargetView.h"

#include "engine/tween/Targets.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenLevelManager.h"
#include "game/kitchen/level/LevelInfo.h"
#include "game/messages/KitchenEvents.h"
#include "game/ui/controls/MultiImageButton.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void LevelTargetAsset::Describe(Engine::Fields<LevelTargetAsset>& f) {
    f.Base<BaseAssetHolderItem<LevelTarget>>();
    f.Value("bar", &LevelTargetAsset::ProgressBarSprite);
}

void LevelTargetView::Describe(Engine::Fields<LevelTargetView>& f) {
    f.Base<BaseAssetView>();
    f.Value("bounce_curve", &LevelTargetView::BounceCurve);
    f.Value("bounce_strength", &LevelTargetView::BounceStrength);
    f.Value("Caption", &LevelTargetView::Text);
}

void LevelTargetView::SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, bool setNative) {
    BaseAssetView::SetupSprite(std::move(sprite), setNative);
    Init();
}

static LevelTarget TargetOfLevel() {
    auto levels = BaseLevelManager::Instance();
    auto level = levels ? levels->CurrentLevelInfo() : nullptr;
    return level && level->TargetInfo ? level->TargetInfo->Type : LevelTarget::Unknown;
}

void LevelTargetView::Init() {
    if (!_defaultScale) _defaultScale = Owner().LocalScale();
    const LevelTarget type = TargetOfLevel();
    InitCaption(type);
    _subscriptions.End();
    if (type == LevelTarget::like)
        _subscriptions.When<Visitor_LikeReceived>(this, &LevelTargetView::PlayBounceAnim);
    else if (type != LevelTarget::Unknown)
        _subscriptions.When<Visitor_ItemCompleted>(this, &LevelTargetView::PlayBounceAnim);
}

// ---- The explanation

void LevelTargetView::InitCaption(LevelTarget type) {
    if (!Text) return;
    Owner().GetOrAdd<MultiImageButton>();
    Owner().GetOrAdd<MultiImageButtonWrapper>()->RemoveAllAndAddListener({this, &LevelTargetView::OnClick});
    Text->SetupText(LocaleController::Translate(type == LevelTarget::like   ? "UI.Kitchen.Goal.Likes"
                                                : type == LevelTarget::dish ? "UI.Kitchen.Goal.Dishes"
                                                                            : "UI.Kitchen.Goal.Money"));
    Text->Owner().Parent()->SetActive(false);
}

void LevelTargetView::OnClick() {
    Engine::Ref<Engine::Object> bubble = Text->Owner().Parent();
    bubble->SetActive(!bubble->IsActiveSelf());
}

// ---- The animation

void LevelTargetView::PlayBounceAnim() {
    if (_bounce.IsPlaying()) return;
    const Engine::Vec3 full = *_defaultScale * BounceStrength;
    Owner().SetLocalScale(*_defaultScale);
    _bounce = Engine::ScaleTo(&Owner(), Engine::Vec2{full.X, full.Y}, 1).Ease(BounceCurve);
}

}  // namespace Zadodir
