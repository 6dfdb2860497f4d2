// A kitchen with one machine and its parts, and guests whose wishes the test sets.
//
//     TEST_F(MachineKitchen, ItFries) {
//         Open("DefaultFryingMechanic raw=Egg_Raw plate=Plate provider=Box pans=Pans plates=Plates",
//              {Box("Box"), Cookers("Pans", 2), Places("Plates", 2)});
//         Play({{"tap Box", "Egg_Raw - | Plate Plate"},
//               {"wait 2.1", "Egg_Ready - | Plate Plate"}});
//     }
//
// The machine cooks for 2 seconds, and what it has cooked burns after 3 more.
#pragma once

#include "engine/core/Join.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/kitchen/KitchenStarter.h"
#include "game/kitchen/level/LevelController.h"
#include "game/kitchen/mechanics/KitchenMechanic.h"
#include "game/kitchen/orders/IOrderController.h"
#include "game/kitchen/places/TapListener.h"
#include "game/messages/KitchenEvents.h"
#include "game/messages/LevelEvents.h"
#include "tests/support/RestaurantGame.h"

// Stands in for the guests: takes each dish in Wishes once.
class Guests final : public Zadodir::BaseKitchenComponent, public Zadodir::IOrderController {
public:
    std::vector<std::vector<Zadodir::FoodModel>> Wishes;

    int RunOrder() const override { return -1; }
    void Init(Zadodir::KitchenStarter& starter) override { starter.OrderController = this; }
    void PostInit(Zadodir::KitchenStarter&) override {}

    bool TryCompleteOrderItem(const Zadodir::FoodsItem& item,
                              Engine::Ref<Zadodir::IOrderItemCompleter> orderSender) override {
        auto wish =
            std::find_if(Wishes.begin(), Wishes.end(), [&](const auto& each) { return item == each; });
        if (wish == Wishes.end()) return false;
        Wishes.erase(wish);
        orderSender->OnOrderComplete(&Owner());
        return true;
    }

    static void Describe(Engine::Fields<Guests>&) {}
};

class MachineKitchen : public RestaurantGame {
protected:
    struct Part {
        std::string Name, Lines;
    };
    struct Step {
        std::string Action;
        std::string Kitchen;  // the foods on the parts after the action
    };

    // ---- The parts of a machine. All of them can be tapped.
    static Part Places(const std::string& name, int count, const std::string& kind = "PlaceGroup",
                       const std::string& cooking = "") {
        std::string lines, places;
        for (int i = 1; i <= count; ++i) {
            const std::string place = name + std::to_string(i);
            places += (i > 1 ? " " : "") + place;
            lines += "  " + place + " + FoodPlace + TapListener" + cooking + "\n";
        }
        return {name, name + " + TapListener + " + kind + " places=[" + places + "]\n" + lines};
    }
    static Part Cookers(const std::string& name, int count, const std::string& kind = "DefaultCookingPlace") {
        return Places(name, count, "CookingPlaceGroup", " + " + kind);
    }
    static Part Cooker(const std::string& name) {
        return {name, name + " + FoodPlace + TapListener + DefaultCookingPlace\n"};
    }
    static Part Box(const std::string& name, const std::string& settings = "") {
        return {name, name + " + TapListener + FoodProvider " + settings + "\n"};
    }

    // The machine's recipes and foods; to be set before Open().
    std::string Cooking = "- {before=[Egg_Raw] after=[Egg_Ready]}\n- {before=[Egg_Ready] after=[Egg_Burnt]}";
    std::string Dishes = "- {first={food=Plate upper=[{food=Egg_Ready upper=[{food=Salt}]}]}}";
    std::string Foods = "Plate Egg_Raw Egg_Ready Egg_Burnt Salt";
    std::string Aliases = "Plate Egg_Ready,Plate Egg_Ready Salt";  // dishes that can be ordered
    int Portions = 2;
    int OpenLevel = 0;  // index of the level that opens the machine; the tests play level 0

    void Open(const std::string& mechanic, const std::vector<Part>& parts) {
        ADD_TYPES(Guests);
        _parts = parts;
        std::string world = "Guests + Guests\nMachine + " + mechanic + " machine_name=Machine\n";
        for (const Part& part : parts) world += part.Lines;
        world +=
            "KitchenPoolsHolder + KitchenPoolsHolder\n  Foods + FoodPoolsHolder\n  Timers + "
            "TimerPoolsHolder\n"
            "  Flights + FlyingOrdersPool\n    Flight active=false + FlyingToOrderPlace + "
            "FlyingPlacePoolItem\n";
        for (std::string_view food : Engine::Split(Foods, ' '))
            Prefabs.push_back({"Food_" + std::string(food) + ".template",
                               "Food + FoodController food=" + std::string(food) + " + EmptyFoodView\n"});
        Prefabs.push_back({"Recipes.data", "KitchenRecipes\n  cooking\n" + Indented(Cooking) + "  dishes\n" +
                                               Indented(Dishes)});
        Configs.push_back({"Configs/Balance/KitchenBalanceConfig_Daybreak.xml", Balance()});
        StarterFields = "KitchenPoolsHolder=KitchenPoolsHolder";
        OpenKitchen(world);
        const auto count = [this](const Zadodir::Kitchen_TapInVain&) { ++_tapsInVain; };
        Tarvik::EventManager::Subscribe<Zadodir::Kitchen_TapInVain>(&*Machine(), count);
    }

    // Actions: "tap NAME", "tap_past NAME" (where the machine doesn't listen), "throw NAME" (several quick taps),
    // "touch NAME" (a tap that may be the first of several), "wait SECONDS", "guest FOOD+FOOD" (wants this dish),
    // "waiter comes", "waiter goes".
    // Each "tap" that changes nothing must fire Kitchen_TapInVain, and no other "tap" may.
    void Play(const std::vector<Step>& steps) {
        for (size_t i = 0; i < steps.size(); ++i) {
            const std::string before = Kitchen();
            const std::vector<FoodList>& wishes = Find("Guests")->Get<Guests>()->Wishes;
            const size_t wishesBefore = wishes.size();
            const int tapsInVain = _tapsInVain;
            Act(steps[i].Action);
            EXPECT_EQ(Kitchen(), steps[i].Kitchen) << "after step " << i + 1 << ": " << steps[i].Action;
            if (!steps[i].Action.starts_with("tap ")) continue;
            const bool isInVain = Kitchen() == before && wishes.size() == wishesBefore;
            EXPECT_EQ(_tapsInVain - tapsInVain, isInVain) << "taps in vain in step " << i + 1;
        }
    }

    void Act(const std::string& action) {
        const size_t blank = action.find(' ');
        const std::string verb = action.substr(0, blank), what = action.substr(blank + 1);
        if (verb == "tap" || verb == "tap_past")
            Find(what)->Get<Zadodir::TapListener>()->OnTap.Fire();
        else if (verb == "throw")
            Find(what)->Get<Zadodir::TapListener>()->OnTryToThrowAway.Fire();
        else if (verb == "touch") {
            const Engine::Ref<Zadodir::TapListener> touched = Find(what)->Get<Zadodir::TapListener>();
            touched->HandleMultiTaps = true;
            touched->PointerReleased({});
        } else if (verb == "wait")
            Run(std::stof(what));
        else if (verb == "guest")
            Find("Guests")->Get<Guests>()->Wishes.push_back(Models(what));
        else if (verb == "waiter")
            UseBooster(Zadodir::BoosterType::Waiter, what == "comes");
        else
            throw Engine::Error("Nobody can " + action);
    }

    static void UseBooster(Zadodir::BoosterType type, bool isActive = true) {
        auto& boosters = Zadodir::GameState::Instance().Get<Zadodir::LevelController>().ActiveBoosters;
        std::erase(boosters, type);
        if (isActive) boosters.push_back(type);
        if (isActive) Tarvik::EventManager::Fire(Zadodir::Booster_Activated{type});
        if (type == Zadodir::BoosterType::Waiter)
            Tarvik::EventManager::Fire(Zadodir::Booster_Waiter{isActive, false});
    }

    std::string Kitchen() const {
        std::string text;
        for (const Part& part : _parts)
            if (std::string row = Row(*Find(part.Name)); !row.empty())
                text += (text.empty() ? "" : " | ") + row;
        return text;
    }

    static Engine::Ref<Zadodir::KitchenMechanic> Machine() {
        return Find("Machine")->Get<Zadodir::KitchenMechanic>();
    }

private:
    using FoodList = std::vector<Zadodir::FoodModel>;

    static FoodList Models(const std::string& names) {
        FoodList models;
        for (std::string_view name : Engine::Split(names, '+')) models.emplace_back(std::string(name));
        return models;
    }
    static std::string Text(const FoodList& foods) {
        return foods.empty() ? "-" : Engine::Join(foods, "+", &Zadodir::FoodModel::Name);
    }
    static std::string Row(Engine::Object& object) {
        if (auto box = object.Get<Zadodir::FoodProvider>())
            return box->AutoFill ? "" : Text(box->FoodModels());  // a box that refills itself is always full
        if (auto place = object.Get<Zadodir::FoodPlace>()) return Text(place->FoodModels());
        return Engine::Join(object.Get<Zadodir::PlaceGroup>()->AvailablePlaces(), " ",
                            [](const auto& place) { return Text(place->FoodModels()); });
    }
    static std::string Indented(const std::string& lines) {
        std::string text;
        for (std::string_view line : Engine::Split(lines, '\n')) text += "    " + std::string(line) + "\n";
        return text;
    }

    std::string Balance() const {
        std::string aliases, foods;
        for (std::string_view food : Engine::Split(Foods, ' '))
            foods += "<food name='" + std::string(food) + "'/>";
        for (std::string_view dish : Engine::Split(Aliases, ',')) {
            aliases += "<alias name='" + std::string(dish) + "'>";
            for (std::string_view food : Engine::Split(dish, ' '))
                if (!food.empty()) aliases += "<food name='" + std::string(food) + "'/>";
            aliases += "</alias>";
        }
        return "<root><kitchen name='Daybreak'><upgrades><upgrade name='Machine' open_level='" +
               std::to_string(OpenLevel) +
               "'>"
               "<level cook_time='2s' overcook_time='3s' portions='" +
               std::to_string(Portions) +
               "'/></upgrade><upgrade name='Later' "
               "open_level='1'><level/></upgrade></upgrades><machines><machine name='Machine' "
               "upgrade='Machine'/></machines><foods>" +
               foods + "</foods><aliases>" + aliases +
               "</aliases><levels><level wait='30s' spawn='1000s'><target type='dish' count='100'/>"
               "<orders><order><alias value='Dish'/></order></orders></level></levels></kitchen></root>";
    }

    std::vector<Part> _parts;
    int _tapsInVain = 0;
};
