#include "game/tools/debug/MainMenuDebugGroup.h"

#include "engine/core/Join.h"
#include "engine/platform/Device.h"
#include "framework/logger/Log.h"
#include "game/core/abtests/AbTestController.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"

namespace Zadodir {

static AbTestController& Tests() {
    return GameState::Instance().Get<AbTestController>();
}

IDebugOptions::List MainMenuDebugGroup::Options() {
    const auto update = [this] {
        Tests().Cheat_UpdateTestId();
        OnTestIdChanged();
    };
    const auto remove = [this] {
        Tests().Cheat_RemoveTestId();
        OnTestIdChanged();
    };
    return {
        DebugOption::Button("PrintAbTestInfo", CategoryName, "Print info in console", "",
                            [this] { PrintAbTestInfo(); }),
        DebugOption::Button("UpdateAbTestId", CategoryName, "Update test ID", "", update),
        DebugOption::Button("RemoveAbTestId", CategoryName, "Remove test ID", "", remove),
    };
}

void MainMenuDebugGroup::Init() {
    const std::string id = Tests().Id();
    AddOption(
        "ID value (tap to copy): " + id, [id] { Engine::Device::Current().CopyText(id); }, CategoryName, 64);
    for (const auto& [test, group] : Tests().ActiveTests()) {
        const auto change = [this, name = test] {
            Tests().Cheat_TryChangeActiveTestGroup(name);
            Refresh();
        };
        AddOption("Change '" + test + "' cohort.", change, CategoryName);
    }
}

void MainMenuDebugGroup::PrintAbTestInfo() const {
    const auto orDash = [](const std::string& text) { return text.empty() ? std::string("-") : text; };
    Tarvik::Log::TraceWarningFormat(GameLogTag::AbTest,
                                    "<b>ConfigVariants:</b> {0}\n<b>ActiveTest:</b> {1}\n"
                                    "<b>ActiveGroup:</b> {2}\n<b>Groups:</b> {3}",
                                    orDash(Tests().ConfigVariants()),
                                    orDash(Engine::Join(Tests().ActiveTestNames(), ",")),
                                    orDash(Tests().ActiveTestGroups()), orDash(Tests().AllGroupNames()));
}

void MainMenuDebugGroup::OnTestIdChanged() {
    Tests().Cheat_ForceUpdateCurrentTests();
    Refresh();
}
void MainMenuDebugGroup::Refresh() {
    GameState::Instance().TryRefreshConfigs();
    ReloadContainer();
}

}  // namespace Zadodir
