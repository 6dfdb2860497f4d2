#include "game/core/player/CurrencyController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/player/ProgressController.h"
#include "game/meta/energy/EnergyController.h"
#include "game/meta/energy/EnergyManager.h"
#include "game/meta/rewards/RewardsController.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/RoomWindowsHelper.h"
#include "game/room/improvements/ImprovementManager.h"
#include "game/room/tasks/TaskManager.h"
#include "tests/support/KilledGame.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using enum CurrencyType;

namespace {

constexpr int32_t StartMoney = 1000, StartEnergy = 20, LevelPrice = 1, TaskPrice = 2, Tasks = 40;

// Wins levels, buys things, and checks the player's accounts. The player begins with one prestige point; each
// won level gives another one, a coin, ten gems and a star.
struct Books {
    GameState& State = GameState::Instance();
    Engine::Referable Owner;
    std::vector<std::string> Restaurants{"Daybreak"};

    void Open() {
        for (int i = 1; i < 12; ++i) Restaurants.push_back("Place" + std::to_string(i));
        std::string levels, tasks, places, unlocks;
        for (int i = 0; i < 1600; ++i) levels += "<level price_soft='1' delivery_duration='1s'/>";
        for (int i = 0; i < Tasks; ++i) tasks += "<task name='" + std::to_string(i) + "' price='2'/>";
        for (const std::string& name : Restaurants) {
            ShipConfig("Balance/KitchenBalanceConfig_" + name,
                       "<root><kitchen name='" + name + "'><upgrades>" +
                           (places.empty() ? "<upgrade name='Tower'>" + levels + "</upgrade>" : "") +
                           "</upgrades><levels><level/></levels></kitchen></root>");
            ShipConfig("Room/TasksConfig_" + name, "<root><tasks>" + tasks + "</tasks></root>");
            places += "<restaurant name='" + name + "'/>";
            unlocks += "<episode value='" + name + "'/>";
        }
        ShipConfig("Main/DefsConfig",
                   "<root><energy max_energy='20' add_energy_time='10m' add_energy_amount='1' "
                   "level_start_cost='5'><energy_package name='Small' energy_amount='3' price='8'/></energy>"
                   "<unlocks><unlock unlocked_after='0'>" +
                       unlocks + "</unlock></unlocks>" + places + "</root>");
        State.TryRefreshConfigs();
        State.Get<KitchenController>().ReloadCurrentConfig();
        State.Get<ProgressController>().PostLoad();
        State.ManagerResolver().AddManager(std::make_unique<CurrencyManager>(), &Owner);
        State.ManagerResolver().AddManager(std::make_unique<RoomWindowsHelper>(), &Owner);
        if (Money(Prestige) > 0) return;
        const UnsaveGroup first;
        for (CurrencyType type : {Soft, Hard})
            State.Get<CurrencyController>().AddCurrency(type, StartMoney - Money(type), "test");
        State.Get<CurrencyController>().AddCurrency(Prestige, 1, "test");
        EnergyController& energy = State.Get<EnergyController>();
        energy.AddEnergyAmount(StartEnergy - energy.EnergyAmount(), false, false, 0);
    }

    int32_t Money(CurrencyType type) const { return State.Get<CurrencyController>().GetCurrencyValue(type); }
    int32_t Due(RewardItemType type, const std::string& name) const {
        const auto due =
            std::dynamic_pointer_cast<RewardsControllerState>(State.Get<RewardsController>().Save());
        int32_t value = 0;
        for (const RewardItemInfo& each : due->RewardItemsData)
            if (each.Type == type && (name.empty() || each.Name == name)) value += each.Value;
        return value;
    }
    const ImprovementItemState* Wall() const {
        return State.Get<ImprovementController>().GetImprovementState("Daybreak", "Wall");
    }
    int32_t Looks() const { return Wall() ? static_cast<int32_t>(Wall()->BoughtPremiumVariants.size()) : 0; }

    // Returns 0 if the coins, gems, stars and unlock tokens all match what was won and bought, else the
    // position of the first wrong one in this list.
    int32_t WrongAccount(const UpgradeManager& upgrades) const {
        const int32_t won = Money(Prestige) - 1;
        const int32_t levels =
            upgrades.GetCurrentUpgradeLevel("Tower") + !upgrades.IsCompleteDelivery("Tower");
        const int32_t packages = (State.Get<EnergyController>().EnergyAmount() - StartEnergy) / 3;
        int32_t stars = Due(RewardItemType::UpgradePoint, ""), finished = 0, opened = 0;
        for (const std::string& name : Restaurants) {
            const TasksController& tasks = State.Get<TasksController>();
            stars += tasks.GetTaskPoints(name) +
                     TaskPrice * static_cast<int32_t>(tasks.GetCompletedTasks(name).size());
            finished += tasks.GetCompletedTasks(name).size() == Tasks;
            opened += State.Get<ProgressController>().CheckEpisodeState(name);
        }
        if (Money(Soft) + Due(RewardItemType::Currency, "Soft") + LevelPrice * levels != StartMoney + won)
            return 1;
        if (Money(Hard) + Due(RewardItemType::Currency, "Hard") + 8 * packages + 5 * Looks() !=
            StartMoney + 10 * won)
            return 2;
        if (stars != won) return 3;
        return opened - 1 + State.Get<ProgressController>().HasUnlockToken() == finished ? 0 : 4;
    }

    std::string Here() const { return State.Get<ProgressController>().CurrentEpisode().KitchenName; }

    void WinALevel() {
        {
            const UnsaveGroup together;
            State.Get<CurrencyController>().AddCurrency(Prestige, 1, "test");
            State.Get<RewardsController>().ReceiveRewards({{"Soft", RewardItemType::Currency, 1},
                                                           {"Hard", RewardItemType::Currency, 10},
                                                           {Here(), RewardItemType::UpgradePoint, 1}},
                                                          "test");
        }
        State.Get<RewardsController>().ReceiveRewards(false);
    }
    void DoATask() {
        TaskManager tasks(Here());
        const TaskManager::Infos open = tasks.GetActiveTasks(false);
        if (!open.empty() && tasks.TaskPoints() >= TaskPrice) tasks.CompleteTask(open.front());
    }
    void GoOn() {
        const auto here = std::ranges::find(Restaurants, Here());
        if (State.Get<ProgressController>().HasUnlockToken() && here + 1 < Restaurants.end())
            State.Get<ProgressController>().UnlockEpisode(*(here + 1));
    }
};

void PlayForEver(KilledGame& seen) {
    // Each save is written at once. If the game saved in the middle of a purchase, a kill right after that
    // save would leave wrong accounts.
    Engine::FileQueue disk(Engine::FileQueue::Mode::AtOnce);
    Books books;
    books.Open();
    UpgradeManager upgrades({"Daybreak", 0}, true);
    EnergyManager energy;
    ImprovementManager room("Daybreak");
    const UpgradeManager::Info tower = upgrades.GetUpgradeInfo("Tower");
    while (true) {
        if (const int32_t wrong = books.WrongAccount(upgrades)) seen.Fault = wrong;
        books.WinALevel();
        if (!upgrades.IsCompleteDelivery("Tower")) upgrades.CompleteDelivery(tower, 0);
        upgrades.TryBuyUpgrade(tower, {LevelPrice, 0});
        energy.TryBuyPackage(energy.GetEnergyPackage("Small"), false);
        int32_t missing = 0;
        room.TryBuyPremiumItem({std::to_string(books.Looks()), 5, "Wall"}, missing);
        books.DoATask();
        books.GoOn();
        ++seen.Rounds;
    }
}

}  // namespace

TEST(AKilledGame, LosesAndDoublesNothingThatIsPaidOrEarned) {
    TempFolder folder;
    KilledGame::Repeat(300, folder.Path, PlayForEver);
    Engine::Runtime game({.Headless = true, .DataFolder = folder.Path});
    Engine::ConsoleCapture quiet;
    GameState::TryCreate();
    const GameState& state = GameState::Instance();
    EXPECT_TRUE(state.Get<ProgressController>().CheckEpisodeState("Place11"));
}
