/*
 * Works out what a kitchen can cook and compares it with the kitchen's config, logging each
 * mismatch with its place. CheckDishes gathers the recipes from the kitchen's bundle and the
 * dishes, called aliases, from its config, and gives both to a DishSearch. The walk through the
 * machines in the scene fills the search with foods and, on the way, checks the looks of upgrades
 * and the number of places. The search can tell which machine cooks a food, and whether a dish can
 * be made, only after that walk.
 */
#include "tools/bundles/CheckDishes.h"

#include "engine/assets/Asset.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/XmlDocument.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/kitchen/food/FoodInfo.h"
#include "game/kitchen/food/KitchenRecipes.h"
#include "game/kitchen/mechanics/KitchenMechanic.h"
#include "game/kitchen/upgrades/UpgradeLooks.h"
#include "tools/bundles/Held.h"

namespace Tools {

using Zadodir::AliasInfo;
using Zadodir::FoodModel;
using Foods = std::vector<FoodModel>;

namespace {

// Searches for ways to make dishes, by cooking foods and putting them together.
class DishSearch {
public:
    DishSearch(std::vector<Zadodir::StateModel> cooking, std::vector<Zadodir::DishBuildingModel> dishes,
               std::shared_ptr<const std::vector<AliasInfo>> aliases) {
        _recipes.InitByObjects(std::move(cooking));
        _building.InitByObjects(std::move(dishes), std::move(aliases));
    }

    // Adds a food that the machine holds, and the foods that it turns into by cooking.
    void AddFood(FoodModel food, const std::string& machine) {
        // Follows the chain of cooking until a food is known already or nothing comes next, so
        // recipes that lead back to an earlier food end, too. For raw, fried and burnt, all three
        // go into `_foods`, but only the last two get a cook, since the machine merely holds the
        // raw one.
        while (!food.IsEmpty() && !Zadodir::FoodModelUtils::FoodsContains(_foods, food)) {
            _foods.push_back(food);
            const Foods& next = _recipes.NextCookingState({food});
            if (next.empty()) return;
            food = next.front();
            _cooks[food.Name] = machine;
        }
    }

    // The machine that cooks the food, or "".
    std::string CookOf(const std::string& food) const {
        const auto found = _cooks.find(food);
        return found == _cooks.end() ? "" : found->second;
    }

    // Starts from single foods and goes on by cooking a list of foods or adding one to it, until a
    // list equals the dish. For a dish of two, {bun} can grow to {bun, patty}, but `reach` refuses
    // a list of three. An empty dish can't be made, as no list is short enough for it.
    bool CanMake(const Foods& dish) const {
        std::set<std::string> seen;
        std::vector<Foods> open;
        const auto reach = [&](const Foods& foods) {
            // A list is followed only once, recognized by its text. Otherwise steps that lead back
            // to an earlier list would keep the search going forever.
            if (!foods.empty() && foods.size() <= dish.size() &&
                seen.insert(Zadodir::FoodModelUtils::ConvertToString(foods)).second)
                open.push_back(foods);
        };
        for (const FoodModel& food : _foods) reach({food});
        while (!open.empty()) {
            // Taken out of `open` first, because `reach` adds to that vector and could move its
            // elements.
            const Foods foods = std::move(open.back());
            open.pop_back();
            if (Zadodir::FoodModelUtils::Equals(foods, dish)) return true;
            reach(_recipes.NextCookingState(foods));
            reach(_recipes.TransitAllFoodsToNextState(foods));
            for (const FoodModel& food : _foods) {
                if (!_building.IsAbleToAdd(foods, food)) continue;
                Foods more = foods;
                more.push_back(food);
                reach(more);
            }
        }
        return false;
    }

private:
    Zadodir::CombinationInfo _recipes;
    Zadodir::DishBuildingInfo _building;
    Foods _foods;
    std::map<std::string, std::string> _cooks;
};

template <class Look>
bool HasLook(const std::vector<Engine::Owned<Engine::Object>>& kitchen, std::string_view upgrade) {
    return std::ranges::any_of(kitchen, [&](const auto& root) {
        return std::ranges::any_of(root->template AllBelow<Look>(Engine::Inactive::Include),
                                   [&](const auto& look) { return look->Upgrade.Equals(upgrade); });
    });
}

}  // namespace

void CheckDishes(const std::vector<Engine::Owned<Engine::Object>>& kitchen, const std::string& restaurant,
                 const ConfigFiles& configs, const KnownNames& known) {
    const auto names = known.Kitchens.find(restaurant);
    // AddIds makes this entry for each restaurant that has a balance config. Without it there is
    // nothing to compare.
    if (names == known.Kitchens.end()) return;
    std::vector<Zadodir::StateModel> cooking;
    std::vector<Zadodir::DishBuildingModel> dishes;
    // The slash keeps out bundles whose names only begin alike, and what follows it is the asset's
    // name.
    const std::string bundle =
        Engine::Format(Zadodir::BundlesHelper::KitchenPrefabsFormat, Engine::ToLower(restaurant)) + "/";
    for (const std::string& data : known.Data) {
        if (!data.starts_with(bundle)) continue;
        const auto file = Engine::Assets::Current().Find<Zadodir::KitchenRecipes>(data.substr(bundle.size()));
        if (!file) continue;
        cooking.insert(cooking.end(), file->Cooking.begin(), file->Cooking.end());
        dishes.insert(dishes.end(), file->Dishes.begin(), file->Dishes.end());
    }

    // `places[i]` belongs to `(*aliases)[i]`, so each row has to add one entry to both.
    auto aliases = std::make_shared<std::vector<AliasInfo>>();
    std::vector<std::string> places;
    const std::string config = "Balance/KitchenBalanceConfig_" + restaurant + ".xml";
    ForRows(configs, config, "//aliases/alias", [&](Engine::XmlNode row, const std::string& place) {
        AliasInfo& alias = aliases->emplace_back();
        alias.Name = row.Attribute("name").value_or("");
        for (Engine::XmlNode food : row.Children())
            alias.Foods.push_back({std::string(food.Attribute("name").value_or(""))});
        places.push_back(place);
    });

    DishSearch search(std::move(cooking), std::move(dishes), aliases);
    for (const auto& root : kitchen)
        for (const auto& machine : root->AllBelow<Zadodir::KitchenMechanic>(Engine::Inactive::Include)) {
            const std::string& name = machine->MachineName.Name;
            if (!names->second.Machines.contains(name)) continue;  // nobody can unlock it
            ForEachHeld<FoodModel>(machine->GetType(), dynamic_cast<const void*>(machine.Get()),
                                   [&](const FoodModel& food) { search.AddFood(food, name); });
            ForRows(configs, config, UpgradeOfMachine(name), [&](Engine::XmlNode row, const auto& place) {
                const std::string_view upgrade = row.Attribute("name").value_or("");
                const auto tell = [&](std::string_view when, std::string_view missing) {
                    Engine::Console::Error(
                        Engine::Format("{0}: nothing in the kitchen shows that this machine is {1}, "
                                       "as {2} upgrade={3} does",
                                       place, when, missing, upgrade));
                };
                // An upgrade without `open_level` counts as one with "0", and neither needs a view
                // of the lock.
                if (row.Attribute("open_level").value_or("0") != "0" &&
                    !HasLook<Zadodir::KitchenUpgradeLockView>(kitchen, upgrade))
                    tell("locked", "MachineCrate");
                if (!HasLook<Zadodir::UpgradeEffect>(kitchen, upgrade)) tell("new", "UpgradeGlow");
            });
            for (const auto& group :
                 machine->Owner().AllBelow<Zadodir::PlaceGroup>(Engine::Inactive::Include)) {
                if (group->UseAllPlaces) continue;
                // With 3 places in the group, this selects the levels with more than 3 portions,
                // and each of them is logged.
                const std::string larger = Engine::Format("{0}/level[@portions>{1}]", UpgradeOfMachine(name),
                                                          group->AllPlaces.size());
                ForRows(configs, config, larger, [&](Engine::XmlNode, const std::string& place) {
                    Engine::Console::Error(place + ": " + group->Owner().Name() + " has fewer places");
                });
            }
        }
    ForRows(configs, config, "//foods/food", [&](Engine::XmlNode row, const std::string& place) {
        const std::string cook = search.CookOf(std::string(row.Attribute("name").value_or("")));
        // A missing `machine` attribute differs from the cook's name as well, so it's logged, too.
        // Foods that no machine here cooks are passed over.
        if (!cook.empty() && row.Attribute("machine") != cook)
            Engine::Console::Error(place + ": this food needs machine=\"" + cook + "\", which cooks it");
    });
    for (size_t i = 0; i < aliases->size(); ++i) {
        Foods dish;
        for (const auto& food : (*aliases)[i].Foods) dish.emplace_back(food.Name);
        if (!search.CanMake(dish))
            Engine::Console::Error(places[i] + ": nobody can make " + (*aliases)[i].Name +
                                   " in this kitchen");
    }
}

}  // namespace Tools
