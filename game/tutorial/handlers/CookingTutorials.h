// Tutorials about the machines and ingredients of the restaurants' kitchens.
#pragma once

#include "game/tutorial/BaseCookingTutorialHandler.h"

namespace Zadodir {

class EggsAndJuiceTutorialHandler final : public BaseCookingTutorialHandler {
public:
    static constexpr float JoySeconds = 1.8f;

    EggsAndJuiceTutorialHandler() : BaseCookingTutorialHandler("EggsAndJuice", "Daybreak") {}

protected:
    void InitTutorial() override;
};

// Shows how an ingredient gets onto fried eggs.
class ToppingTutorialHandler : public BaseCookingTutorialHandler {
protected:
    ToppingTutorialHandler(const char* name, const char* topping, const char* dish)
        : BaseCookingTutorialHandler(name, "Daybreak"), _topping(topping), _dish(dish) {}

    void InitTutorial() override;

private:
    const char *_topping, *_dish;
};
class EggsAndTomatoesTutorialHandler final : public ToppingTutorialHandler {
public:
    EggsAndTomatoesTutorialHandler()
        : ToppingTutorialHandler("EggsAndTomatoes", "Tomatoes", "FriedEggsAlias04") {}
};
class EggsAndBaconTutorialHandler final : public ToppingTutorialHandler {
public:
    EggsAndBaconTutorialHandler() : ToppingTutorialHandler("EggsAndBacon", "Bacon", "FriedEggsAlias05") {}
};

// Ends when the player starts the muffin oven.
class OvenTutorialHandler final : public BaseCookingTutorialHandler {
public:
    OvenTutorialHandler() : BaseCookingTutorialHandler("OvenTutorial", "Daybreak") {}

protected:
    void InitTutorial() override;
};
class MuffinsTutorialHandler final : public BaseCookingTutorialHandler {
public:
    MuffinsTutorialHandler() : BaseCookingTutorialHandler("Muffins", "Daybreak") {}

protected:
    void InitTutorial() override;
};

class MilkshakeCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    MilkshakeCookingTutorialHandler() : BaseCookingTutorialHandler("MilkshakeCooking", "FrostBar") {}

protected:
    void InitTutorial() override;
};

class IceCreamCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    IceCreamCookingTutorialHandler() : BaseCookingTutorialHandler("IceCreamCooking", "FrostBar") {}

protected:
    void InitTutorial() override;
};

class WaffleCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    WaffleCookingTutorialHandler() : BaseCookingTutorialHandler("WaffleCooking", "FrostBar") {}

protected:
    void InitTutorial() override;
};

class CocoaCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    CocoaCookingTutorialHandler() : BaseCookingTutorialHandler("CocoaCooking", "FrostBar") {}

protected:
    void InitTutorial() override;
};

class PizzaCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    PizzaCookingTutorialHandler() : BaseCookingTutorialHandler("PizzaCooking", "Trattoria") {}

protected:
    void InitTutorial() override;
};

class PastaCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    PastaCookingTutorialHandler() : BaseCookingTutorialHandler("PastaCooking", "Trattoria") {}

protected:
    void InitTutorial() override;
};

// Only explains the ingredient: the player needn't use it.
class PineappleTutorialHandler final : public BaseCookingTutorialHandler {
public:
    PineappleTutorialHandler() : BaseCookingTutorialHandler("Pineapple", "Trattoria") {}

protected:
    void InitTutorial() override;
};

class SaladCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    SaladCookingTutorialHandler() : BaseCookingTutorialHandler("SaladCooking", "GreenBowl") {}

protected:
    void InitTutorial() override;
};

class LemonadeCookingTutorialHandler final : public BaseCookingTutorialHandler {
public:
    LemonadeCookingTutorialHandler() : BaseCookingTutorialHandler("LemonadeCooking", "GreenBowl") {}

protected:
    void InitTutorial() override;
};

// Base of tutorials in which the player starts a pot, waits for it, and empties it.
class SharedPotTutorialHandler : public BaseCookingTutorialHandler {
protected:
    using BaseCookingTutorialHandler::BaseCookingTutorialHandler;
    void LeadThroughCooking(const Engine::Ref<BaseCookingPlace>& pot, const std::function<void()>& emptied);
};
class SoupCookingTutorialHandler final : public SharedPotTutorialHandler {
public:
    SoupCookingTutorialHandler() : SharedPotTutorialHandler("SoupCooking", "GreenBowl") {}

protected:
    void InitTutorial() override;
};
class PaellaCookingTutorialHandler final : public SharedPotTutorialHandler {
public:
    PaellaCookingTutorialHandler() : SharedPotTutorialHandler("PaellaCooking", "SandTerrace") {}

protected:
    void InitTutorial() override;
};

class FruitIceTutorialHandler final : public BaseCookingTutorialHandler {
public:
    FruitIceTutorialHandler() : BaseCookingTutorialHandler("FruitIce", "SandTerrace") {}

protected:
    void InitTutorial() override;
};

// The tutorial of a machine that TutorialsConfig names, with the guest who sits nearest to it.
class MachineTutorialHandler final : public BaseCookingTutorialHandler {
public:
    explicit MachineTutorialHandler(const TutorialInfo& info)
        : BaseCookingTutorialHandler(info.Name, info.Restaurant), _machine(info.Machine), _dish(info.Dish) {}

protected:
    void InitTutorial() override;

private:
    const std::string _machine, _dish;
};

}  // namespace Zadodir
