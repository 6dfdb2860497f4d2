// Tutorials about the limits of levels, and about throwing burnt food away.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class LimitView;

class BaseLimitTutorialHandler : public BaseCookingTutorialHandler {
public:
    BaseLimitTutorialHandler(std::string name, LevelLimitType type)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), LimitType(type) {}

    const LevelLimitType LimitType;

protected:
    void InitTutorial() override;

private:
    bool TryExplain(const Engine::Ref<LimitView>& view);
};
struct BurnLimitTutorialHandler final : BaseLimitTutorialHandler {
    BurnLimitTutorialHandler() : BaseLimitTutorialHandler("BurnLimit", LevelLimitType::burn) {}
};
struct VisitorLimitTutorialHandler final : BaseLimitTutorialHandler {
    VisitorLimitTutorialHandler() : BaseLimitTutorialHandler("VisitorLimit", LevelLimitType::visitor) {}
};
struct TrashLimitTutorialHandler final : BaseLimitTutorialHandler {
    TrashLimitTutorialHandler() : BaseLimitTutorialHandler("TrashLimit", LevelLimitType::trash) {}
};

// Explains how to throw burnt food away, in levels that limit neither burning nor throwing away.
class ThrowingAwayTutorialHandler final : public BaseCookingTutorialHandler {
public:
    ThrowingAwayTutorialHandler() : BaseCookingTutorialHandler("ThrowingAway", "Common") {}
    std::string GetTextForBubble() override;

protected:
    void InitTutorial() override;

private:
    bool TryStartFirstStep(const Engine::Ref<Engine::Object>& burnt);
    void PauseLevelProgress();
    static bool IsLevelAlmostFinished();
};

}  // namespace Zadodir
