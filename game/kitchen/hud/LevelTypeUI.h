// Shows what ends the level: the remaining seconds or guests.
#pragma once

#include "engine/tween/Tween.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/ui/widgets/AssetsHolder.h"

namespace Zadodir {

class TextWrapper;
struct LevelTypeProgress;

using LevelTypeAsset = BaseAssetHolderItem<LevelType>;
class LevelTypeAssetsHolder final : public BaseAssetsHolder<LevelTypeAsset, LevelType> {
public:
    const Zadodir::LevelTypeAsset* LevelTypeAsset(LevelType type) const { return GetAssetByType(type); }
};

class LevelTypeView final : public BaseAssetView<LevelTypeAssetsHolder, LevelTypeAsset, LevelType> {};

class LevelTypeUI final : public BaseCommonKitchenComponent {
public:
    std::vector<Engine::Ref<Engine::Object>> CloseToEnd;  // warnings that little time is left
    Engine::Ref<Engine::Image> Slider;

    Engine::Ref<Zadodir::LevelTypeView> LevelTypeView() const { return _view; }

    static void Describe(Engine::Fields<LevelTypeUI>& f);
    void Init(CommonKitchenStarter& starter) override;
    void PostInit(CommonKitchenStarter&) override {}

private:
    void OnProgress(const LevelTypeProgress& e);
    void OnLevelFinished() { ShowCloseToEnd(false); }
    void ShowCloseToEnd(bool isClose);
    void PulseIcon();

    LevelType _type = LevelType::Unknown;
    Engine::Ref<TextWrapper> _text;
    Engine::Ref<Zadodir::LevelTypeView> _view;
    Engine::OwnedSequence _pulse;
};

}  // namespace Zadodir
