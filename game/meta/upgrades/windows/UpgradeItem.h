// An upgrade in the list of the upgrades window.
#pragma once

#include "game/meta/upgrades/UpgradeManager.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;
class TextWrapper;
class UpgradeGroupIcon;
class UpgradeLevelIndicator;
class UpgradeLockView;

class UpgradeItem final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> Title;
    Engine::Ref<ImageWrapper> UpgradeImage;  // may be absent
    Engine::Ref<ImageWrapper> BackImage, AttentionImage, SpeedUpImage;
    std::shared_ptr<const Engine::Sprite> DefaultBack, SelectedBack;
    std::shared_ptr<const Engine::Sprite> DefaultAttention, SelectedAttention;
    Engine::Ref<Engine::Object> NewItemIcon;  // shown until the upgrade was selected once
    Engine::Ref<UpgradeLockView> LockView;
    Engine::Ref<ButtonWrapper> Button;
    std::vector<Engine::Ref<UpgradeGroupIcon>> UpgradeGroupIcons;
    Engine::Ref<UpgradeLevelIndicator> LevelIndicator;
    UpgradeManager::Info Info;

    void Init(const UpgradeManager::Info& info);
    void UpdateItem();
    // For a locked upgrade, only fires `UpgradeItem_TapLockItem`.
    void Select(bool force);
    void Unselect() { ShowSelected(false); }

    static void Describe(Engine::Fields<UpgradeItem>& f);

private:
    void OnClick() { Select(false); }
    void ShowSelected(bool selected);
    void UpdateImage();
};

}  // namespace Zadodir
