// The game as it ships, without a screen, for simulated cooks who play one level after another.
#pragma once

#include <filesystem>
#include <functional>
#include <memory>

#include "engine/app/Runtime.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "game/app/GameTypes.h"
#include "game/app/LoadingService.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/ToolTypes.h"
#include "game/tutorial/TutorialsController.h"
#include "tests/support/TempFolder.h"

// With all that the first scene needs. Only one can be opened in a process.
inline std::unique_ptr<Engine::Runtime> OpenShippedGame(const std::string& playersFolder) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    auto game = std::make_unique<Engine::Runtime>(Engine::RuntimeOptions{
        .Headless = true,
        .DataFolder = playersFolder,
        .AssetsFolder = (program.parent_path().parent_path() / "content/shipped").string()});
    Engine::Device::Current().IsEditor = false;
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
    return game;
}

class CookingGame {
public:
    // `prepare` may change what ships.
    explicit CookingGame(const std::string& restaurant, const std::function<void()>& prepare = {})
        : _restaurant(restaurant) {
        _game = OpenShippedGame(_player.Path);
        if (prepare) prepare();
        Engine::Scenes::Current().Load("Launch");
        if (!Run(60, [] { return Engine::Scenes::Current().Active()->Name() == "Start"; }))
            throw Engine::Error("The game doesn't begin");
        Zadodir::GameState& state = Zadodir::GameState::Instance();
        state.Get<Zadodir::TutorialsController>().SetEnabled(false);
        if (state.Get<Zadodir::KitchenController>().GetLevelsAmount(restaurant) == 0)
            throw Engine::Error("There is no restaurant " + restaurant);
        auto& progress = state.Get<Zadodir::ProgressController>();
        // Whoever comes to a later restaurant knows combos from the first one.
        const std::string first = progress.CurrentEpisode().KitchenName;
        if (first != restaurant) progress.Cheat_SetLevel({first, 20});
        progress.Cheat_UnlockEpisode(restaurant);
    }

    int Levels() const {
        return Zadodir::GameState::Instance().Get<Zadodir::KitchenController>().GetLevelsAmount(_restaurant);
    }

    // For the first time, or after some losses. Who comes so far has bought what was recommended on the way, or only
    // what was so some levels before.
    Zadodir::SimulatedCook::Result Play(int levelIndex, const Zadodir::CookSkill& skill, int losses = 0,
                                        int levelsBehind = 0) {
        Zadodir::GameState& state = Zadodir::GameState::Instance();
        const Zadodir::LevelId level(_restaurant, levelIndex);
        state.Get<Zadodir::ProgressController>().Cheat_SetLevel(level);
        std::static_pointer_cast<Zadodir::ProgressControllerState>(
            state.Get<Zadodir::ProgressController>().Save())
            ->UnfinishedLevels.Set(level, losses);
        SetUpgrades(levelIndex - levelsBehind);
        state.Get<Zadodir::LevelController>().StartLevel(level, {});
        const Zadodir::LoadingService& loading = Zadodir::BrothwickContext::Instance().LoadingService();
        if (!Run(60, [&] { return !loading.LoadingInProcess(); }))
            throw Engine::Error("The kitchen doesn't open");
        Zadodir::SimulatedCook cook(skill);
        Run(LongestLevel, [&] {
            cook.Step();
            return !cook.IsLevelRunning();
        });
        return cook.Outcome();
    }

    Engine::ConsoleCapture Console;

private:
    static constexpr float Frame = 1 / 20.f, LongestLevel = 600;  // seconds

    // The game is saved many times a level, and waits for the disk each time.
    static std::filesystem::path InMemory() {
        return std::filesystem::is_directory("/dev/shm") ? "/dev/shm"
                                                         : std::filesystem::temp_directory_path();
    }

    template <class Until>
    bool Run(float seconds, const Until& isOver) {
        for (float time = 0; time < seconds; time += Frame) {
            if (isOver()) return true;
            _game->Frame(Frame);
        }
        return isOver();
    }

    void SetUpgrades(int levelIndex) {
        Zadodir::UpgradesController& upgrades =
            Zadodir::GameState::Instance().Get<Zadodir::UpgradesController>();
        const auto kitchen =
            Zadodir::GameState::Instance().Get<Zadodir::KitchenController>().TryGetEpisodeConfig(_restaurant);
        if (!kitchen || !kitchen->UpgradesInfo) return;
        for (const Zadodir::UpgradeInfo& upgrade : kitchen->UpgradesInfo->Upgrades) {
            upgrades.ResetUpgradeLevel(upgrade.Name, _restaurant);
            for (const Zadodir::UpgradeLevelInfo& level : upgrade.Levels)
                if (level.RecommendationLevel >= 0 && level.RecommendationLevel < levelIndex)
                    upgrades.CompleteDelivery(upgrade.Name, _restaurant);
        }
    }

    std::string _restaurant;
    TempFolder _player{InMemory()};
    std::unique_ptr<Engine::Runtime> _game;
};
