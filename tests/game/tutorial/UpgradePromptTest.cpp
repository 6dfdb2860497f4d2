#include "engine/platform/Console.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/time/TimeController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/publisher/VelkManager.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

using UpgradePrompts = RestaurantGame;

TEST_F(UpgradePrompts, PointAtUpgradesOnlyWhileOneCanBeBought) {
    constexpr const char* Pan = "Pan";
    constexpr const char* Lesson = "FirstFaileUpgrade1";
    Tutorials = {
        {std::string("Daybreak/") + Lesson, "TutorialSettings\n  steps\n    - {holes=[{scale=1,1}]}\n"}};
    Configs = {
        {"Configs/Tutorials/TutorialsConfig.xml",
         "<root><tutorials><tutorial name='FirstFaileUpgrade1' restaurant='Daybreak'/></tutorials></root>"},
        {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
         "<root><kitchen name='Daybreak'><upgrades><upgrade name='Plate'><level/></upgrade>"
         "<upgrade name='Pan'><level/><level price_soft='9000' recom_level='0'/></upgrade>"
         "<upgrade name='Later' open_level='5'><level/><level/></upgrade></upgrades>"
         "<levels><level><target type='dish' count='1'/></level></levels></kitchen></root>"}};
    const Engine::ConsoleCapture withoutOtherWindows;
    BeginRestaurant();
    Engine::Object::Create("Publisher")->Add<VelkManager>().LoadOrSaveData(Lesson, "1");
    UpgradesController& upgrades = GameState::Instance().Get<UpgradesController>();
    const auto begins = [&] {
        OpenRoom("");
        CommonWindowsHelper::Instance()->TryShowStartLevelWindow();
        Run(3);
        return TutorialsManager::Instance()->IsActiveTutorial();
    };
    EXPECT_FALSE(begins()) << "it is too dear";
    GameState::Instance().Get<CurrencyController>().AddCurrency(CurrencyType::Soft, 9000, "test");
    EXPECT_TRUE(begins());
    const Engine::DateTime now = GameState::Instance().Get<TimeController>().InterpolatedTime();
    upgrades.StartDelivery(Pan, "Daybreak", now + 600 * Engine::TicksPerSecond, now);
    EXPECT_FALSE(begins()) << "it is on its way";
    upgrades.CompleteDelivery(Pan, "Daybreak");
    EXPECT_FALSE(begins()) << "it has come";
}
