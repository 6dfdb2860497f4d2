// Tutorials about boosters that are selected before a level, and about booster parts.
#pragma once

#include "game/core/basics/KitchenTypes.h"
#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class SelectableBoosterButton;
class StartLevelWindow;

// Explains a booster in the start window.
class BaseBoosterTutorialHandler : public BaseTutorialHandler {
public:
    BaseBoosterTutorialHandler(std::string name, Zadodir::BoosterType type, std::string parentTutorial = {})
        : BaseTutorialHandler(std::move(name), "Daybreak"),
          BoosterType(type),
          ParentTutorial(std::move(parentTutorial)) {}

    const Zadodir::BoosterType BoosterType;
    const std::string ParentTutorial;      // the tutorial that is completed when this one begins
    int32_t BoosterCount = 2;              // 0: the booster is free for a while instead
    int32_t EndlessBoosterDuration = 130;  // seconds

protected:
    void Init() override;
    void AddEndlessBooster();  // gives boosters or, if BoosterCount is 0, makes the booster free for a while

private:
    void LookAtWindow();
    void TryStartFirstStep(const Engine::Ref<StartLevelWindow>& window);
    bool TryStartLastStep(const Engine::Ref<StartLevelWindow>& window,
                          const Engine::Ref<SelectableBoosterButton>& booster);
};
struct NoOvercookTutorialHandler final : BaseBoosterTutorialHandler {
    NoOvercookTutorialHandler()
        : BaseBoosterTutorialHandler("NoOvercook", Zadodir::BoosterType::NoOvercook, "BurnLimit") {}
};
struct DoubleIncomeTutorialHandler final : BaseBoosterTutorialHandler {
    DoubleIncomeTutorialHandler()
        : BaseBoosterTutorialHandler("DoubleIncome", Zadodir::BoosterType::DoubleIncome) {}
};
struct InstantCookingTutorialHandler final : BaseBoosterTutorialHandler {
    InstantCookingTutorialHandler()
        : BaseBoosterTutorialHandler("InstantCooking", Zadodir::BoosterType::InstantCooking, "VisitorLimit") {
    }
};

// Explains a booster in a level that was started with it.
class BaseBooster_KitchenTutorialHandler : public BaseCookingTutorialHandler {
public:
    BaseBooster_KitchenTutorialHandler(std::string name, Zadodir::BoosterType type)
        : BaseCookingTutorialHandler(std::move(name), "Daybreak"), BoosterType(type) {}

    const Zadodir::BoosterType BoosterType;

protected:
    void InitTutorial() override { TryStartTutorial({}); }
    virtual bool TryStartTutorial(const Targets& targets);
};
struct NoOvercook_KitchenTutorialHandler final : BaseBooster_KitchenTutorialHandler {
    NoOvercook_KitchenTutorialHandler()
        : BaseBooster_KitchenTutorialHandler("NoOvercook_Kitchen", Zadodir::BoosterType::NoOvercook) {}
};
struct DoubleIncome_KitchenTutorialHandler final : BaseBooster_KitchenTutorialHandler {
    DoubleIncome_KitchenTutorialHandler()
        : BaseBooster_KitchenTutorialHandler("DoubleIncome_Kitchen", Zadodir::BoosterType::DoubleIncome) {}
};
// Fries some eggs, which are ready at once.
class InstantCooking_KitchenTutorialHandler final : public BaseBooster_KitchenTutorialHandler {
public:
    InstantCooking_KitchenTutorialHandler()
        : BaseBooster_KitchenTutorialHandler("InstantCooking_Kitchen", Zadodir::BoosterType::InstantCooking) {
    }

protected:
    bool TryStartTutorial(const Targets& targets) override;
};

// Explains booster parts, several of which make a booster.
class BoosterPartsTutorialHandler final : public BaseTutorialHandler {
public:
    BoosterPartsTutorialHandler() : BaseTutorialHandler("BoosterParts", "Common") {}

protected:
    void Init() override;
};

}  // namespace Zadodir
