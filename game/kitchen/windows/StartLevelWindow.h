// Shows what the next level asks for, and starts it.
#pragma once

#include "engine/time/Promise.h"
#include "engine/tween/Tween.h"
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
    // ---- Said by the template
    Engine::Ref<TextWrapper> EpisodeName, EnergyText;
    Engine::Ref<StartLevelWindowLevelGoalsView> LevelGoalsView;
    Engine::Ref<ButtonWrapper> PlayButton, GetEnergyButton, UpgradeButton, BoostsInfoButton;
    Engine::Ref<Engine::Object> UpgradeAttention, UpgradeFlare;
    Engine::Ref<ButtonWrapper> UpgradeLock;  // lies on its button until there are some; may be absent
    Engine::Ref<Zadodir::DifficultyGradeViewsGroup> DifficultyGradeViewsGroup;
    std::vector<Engine::Ref<Engine::Object>> HideInPrestigeLevel;
    Engine::Ref<Engine::Image> StartButtonImage;
    std::shared_ptr<const Engine::Sprite> NormalPlayButtonSprite, PrestigePlayButtonSprite;
    Engine::Ref<Engine::Object> PlayButtonText, StartEnergyImage;
    Engine::Ref<Engine::Object> FaileTip;  // after a loss: something could be upgraded
    Engine::Ref<Engine::Object> GoalsBack, BoosterBack, ButtonsBack;  // come one after the other
    Engine::Ref<StartLevelWindowWidgetsHolder> WidgetsHolder;
    Engine::Ref<Zadodir::BoosterLayout> BoosterLayout;
    Engine::Ref<Zadodir::PreLevelAdBoostView> PreLevelAdBoostView;  // may be absent

    // The window has its parts in their places.
    Engine::Promise<> AnimationDone;

    void SetupFromRoom();
    void SetupFromKitchen();  // closing it leads to the room
    void SetupRecommendation(BoosterType boosterType);
    void ClearHideAction() { _hideAction = {}; }
    std::vector<BoosterType> ActiveBoosters() const;  // those that the player takes along

    void UpdateUiState(bool isShown) override;
    void DeInit() override;

    static void Describe(Engine::Fields<StartLevelWindow>& f);

private:
    void Setup();
    void SetupAgain();  // when it is back from under another window
    void SetupWinFlag(bool isWin);
    void SetupUpgrades();
    void SetupLevelText();
    void SetupPlayButton();
    void PlayOpening();
    bool UpgradeActive(const Engine::Ref<UpgradeManager>& upgrades, UpgradesGroup group) const;
    void OnBoosterEarned();
    void OnTapPlayButton();
    void StartLevel();
    void OnTapUpgrades();
    void SayWhenUpgradesOpen();

    LevelId _levelId = LevelId::Empty;
    bool _playLevel = false;
    Engine::Callback<> _hideAction;
    Engine::Sequence _opening;
};

}  // namespace Zadodir
