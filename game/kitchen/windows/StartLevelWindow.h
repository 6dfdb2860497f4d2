// Shows the goal and limits of the next level, and starts it.
#pragma once

#include "engine/time/Promise.h"
#include "engine/tween/Tween.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/basics/LevelId.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class BoosterLayout;
class ButtonWrapper;
class DifficultyGradeViewsGroup;
class PreLevelAdBoostView;
class StartLevelWindowLevelGoalsView;
class StartLevelWindowWidgetsHolder;
class TextWrapper;
class UpgradeManager;
enum class UpgradesGroup : int32_t;

class StartLevelWindow final : public BaseWindow {
public:
    // ---- Set by the template
    Engine::Ref<TextWrapper> EpisodeName, EnergyText;
    Engine::Ref<StartLevelWindowLevelGoalsView> LevelGoalsView;
    Engine::Ref<ButtonWrapper> PlayButton, GetEnergyButton, UpgradeButton, BoostsInfoButton;
    Engine::Ref<Engine::Object> UpgradeAttention, UpgradeFlare;
    // Covers the upgrade button until upgrades are available; may be absent.
    Engine::Ref<ButtonWrapper> UpgradeLock;
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    std::vector<Engine::Ref<Engine::Object>> HideInPrestigeLevel;
    Engine::Ref<Engine::Image> StartButtonImage;
    std::shared_ptr<const Engine::Sprite> NormalPlayButtonSprite, PrestigePlayButtonSprite;
    Engine::Ref<Engine::Object> PlayButtonText, StartEnergyImage;
    // Advises upgrades after a loss, or says when upgrades will be unlocked.
    Engine::Ref<Engine::Object> FaileTip;
    Engine::Ref<Engine::Object> GoalsBack, BoosterBack, ButtonsBack;  // the panels that PlayOpening animates
    Engine::Ref<StartLevelWindowWidgetsHolder> WidgetsHolder;
    Engine::Ref<Zadodir::BoosterLayout> BoosterLayout;
    Engine::Ref<Zadodir::PreLevelAdBoostView> PreLevelAdBoostView;  // may be absent

    // Resolves when the animation of PlayOpening has ended.
    Engine::Promise<> AnimationDone;

    void SetupFromRoom();
    void SetupFromKitchen();  // closing the window also leaves the kitchen
    void SetupRecommendation(BoosterType boosterType);
    void ClearHideAction() { _hideAction = {}; }
    std::vector<BoosterType> ActiveBoosters() const;  // the selected boosters
    void HideUpgradeTips();                           // for a tutorial that says the same

    void UpdateUiState(bool isShown) override;
    void DeInit() override;

    static void Describe(Engine::Fields<StartLevelWindow>& f);

private:
    void Setup();
    void SetupAgain();  // sets the window up anew when it returns after another one
    void SetupWinFlag(bool isWin);
    void SetupUpgrades();
    void SetupLevelText();
    void SetupPlayButton();
    void OnEnergyChanged();
    void PlayOpening();
    bool UpgradeActive(const Engine::Ref<UpgradeManager>& upgrades, UpgradesGroup group) const;
    void OnBoosterEarned();
    void OnTapPlayButton();
    bool UnpackUpgrades();
    void OnTapUpgrades();
    void SayWhenUpgradesOpen();

    LevelId _levelId = LevelId::Empty;
    bool _playLevel = false;
    Engine::Callback<> _hideAction;
    Engine::OwnedSequence _opening;
};

}  // namespace Zadodir
