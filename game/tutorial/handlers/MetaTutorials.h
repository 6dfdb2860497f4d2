// Things beside cooking, the first time that they matter.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/tutorial/BaseTutorialHandler.h"

namespace Zadodir {

class BlogButton;
class UpgradeDialogHandlerTutorialView;
class UpgradesWindow;
struct UpgradeInfo;

// An upgrade that can't get any better turns a piece of the picture.
class PuzzleChunkUnlockedTutorialHandler final : public BaseTutorialHandler {
public:
    static constexpr const char* TutorEmotions[] = {"happy", "happy", "extra"};  // by step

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
};

// The blog has opened: the way to it, what likes are for, and who comes with them.
class BlogUnlockTutorialHandler final : public BaseTutorialHandler {
public:
    BlogUnlockTutorialHandler() : BaseTutorialHandler("BlogUnlock", "Common") {}

protected:
    void Init() override;

private:
    bool TryStartTutorial(const Engine::Ref<BlogButton>& button);
};

// A chest waits in the shop since yesterday. The first one costs no advert.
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

// The next level costs more energy than there is. One package is free this time.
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
