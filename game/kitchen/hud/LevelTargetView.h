// The icon of the level's goal. If it has a `Text`, a tap shows or hides this explanation.
#pragma once

#include "engine/core/Curve.h"
#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class TextWrapper;

struct LevelTargetAsset : BaseAssetHolderItem<LevelTarget> {
    std::shared_ptr<const Engine::Sprite> ProgressBarSprite;

    static void Describe(Engine::Fields<LevelTargetAsset>& f);
};

class LevelTargetAssetsHolder final : public BaseAssetsHolder<LevelTargetAsset, LevelTarget> {
public:
    const Zadodir::LevelTargetAsset* LevelTargetAsset(LevelTarget type) const { return GetAssetByType(type); }
};

class LevelTargetView final : public BaseAssetView<LevelTargetAssetsHolder, LevelTargetAsset, LevelTarget> {
public:
    Engine::Curve BounceCurve{{{0, 0}, {0.15f, 1}, {0.4f, -0.3f}, {0.65f, 0.15f}, {1, 0}}};
    float BounceStrength = 1.25f;   // the icon's size where BounceCurve is 1, relative to its normal size
    Engine::Ref<TextWrapper> Text;  // explains the goal in a bubble; may be absent

    void Init();
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, bool setNative = false) override;
    void PlayBounceAnim();

    static void Describe(Engine::Fields<LevelTargetView>& f);

private:
    void InitCaption(LevelTarget type);
    void OnClick();

    std::optional<Engine::Vec3> _defaultScale;
    Engine::OwnedTween _bounce;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
