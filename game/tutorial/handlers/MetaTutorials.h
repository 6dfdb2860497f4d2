// Tutorials about the upgrades puzzle, looks of the room, the blog, the chest in the shop, and energy.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class BlogButton;
class UpgradeDialogHandlerTutorialView;
class UpgradesWindow;
struct UpgradeInfo;

// Explains the upgrades puzzle once an upgrade has reached its last level.
class PuzzleChunkUnlockedTutorialHandler final : public BaseTutorialHandler {
public:
    // The character's emotion in each step.
    static constexpr const char* TutorEmotions[] = {"happy", "happy", "extra"};

    PuzzleChunkUnlockedTutorialHandler() : BaseTutorialHandler("PuzzleChunkUnlocked", "Common") {}

protected:
    void Init() override;

private:
    using Upgrade = std::shared_ptr<const UpgradeInfo>;

    void FindMaxedOutUpgrade();
    bool TryStartTutorial();
    void StartSecondStep();
    void SpeakForStep();

    LevelId _currentLevel = LevelId::Empty;
    Upgrade _maxedOutUpgrade;
    Engine::Ref<UpgradesWindow> _upgradesWindow;
    Engine::Ref<UpgradeDialogHandlerTutorialView> _dialog;
    bool _isPuzzleTabSelected = false;
};

class ChangeStyleTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr const char* ImprovementName = "WallPaint";

    ChangeStyleTutorialHandler() : BaseTutorialHandler("ChangeStyle", "Daybreak") {}

protected:
    void Init() override;

private:
    void ChooseLook();

    bool _hasBegun = false;  // who leaves without a choice is asked again in the next visit
};

// Leads the player to the blog, and explains likes and new guests.
class BlogUnlockTutorialHandler final : public BaseTutorialHandler {
public:
    BlogUnlockTutorialHandler() : BaseTutorialHandler("BlogUnlock", "Common") {}

protected:
    void Init() override;

private:
    bool TryStartTutorial(const Engine::Ref<BlogButton>& button);
};

// Leads the player to the chest in the shop.
class SponsorRewardTutorialHandler final : public BaseTutorialHandler {
public:
    SponsorRewardTutorialHandler() : BaseTutorialHandler("SponsorReward", "Common") {}

    std::string GetTextForBubble() override;

protected:
    void Init() override;

private:
    bool TryStartTutorial();
    bool PointAtChest();
};

// Begins when there is too little energy for the next level, and gives one pack for free.
class OutOfEnergyTutorialHandler final : public BaseTutorialHandler {
public:
    OutOfEnergyTutorialHandler() : BaseTutorialHandler("OutOfEnergy", "Common") {}

protected:
    void Init() override;

private:
    static bool IsOutOfEnergy();
    void WaitForNextLevel();
    bool OfferFreePackage();
};

}  // namespace Zadodir
