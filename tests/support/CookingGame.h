// The game as it ships, without a screen. CookingGame lets simulated cooks play its levels.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/assets/TextAsset.h"
#include "engine/platform/Console.h"
#include "engine/platform/Device.h"
#include "game/app/GameTypes.h"
#include "game/core/player/ProgressController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/level/KitchenBalanceConfig.h"
#include "game/kitchen/level/KitchenController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/meta/events/strike/StrikeEventController.h"
#include "game/meta/upgrades/UpgradesController.h"
#include "game/tools/SimulatedCook.h"
#include "game/tools/ToolTypes.h"
#include "game/tutorial/TutorialsController.h"
#include "tests/support/TempFolder.h"

inline std::unique_ptr<Engine::Runtime> OpenShippedGame(const std::string& playersFolder) {
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
    auto game = std::make_unique<Engine::Runtime>(Engine::RuntimeOptions{
        .Headless = true,
        .DataFolder = playersFolder,
        .AssetsFolder = (program.parent_path().parent_path() / "content/shipped").string()});
    Engine::Renderer::Current().LooksEvery = Engine::Renderer::Seldom;
    Engine::Device::Current().IsEditor = false;
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    Zadodir::BrothwickContext::Instance().OpenShippedBundles("Launch");
    return game;
}

class CookingGame {
public:
    // `restaurant` can also name the rounds of a strike event: "Strike_Daybreak/daybreak" has the
    // balance_id "daybreak" of StrikeEventConfig.
    // `prepare` is called before the first scene and may replace what ships.
    explicit CookingGame(const std::string& restaurant, const std::function<void()>& prepare = {})
        : _restaurant(restaurant) {
        _game = OpenShippedGame(_player.Path);
        Engine::Renderer::Current().LooksEvery = 1000;
        if (prepare) prepare();
        if (_restaurant.starts_with(Zadodir::StrikeBalanceInfo::StrikeLevelPrefix)) {
            OpenStrike();
            return;
        }
        Begin();
        Zadodir::GameState& state = Zadodir::GameState::Instance();
        if (state.Get<Zadodir::KitchenController>().GetLevelsAmount(restaurant) == 0)
            throw Engine::Error("There is no restaurant " + restaurant);
        auto& progress = state.Get<Zadodir::ProgressController>();
        // Players of a later restaurant have learnt combos in the first one.
        const std::string first = progress.CurrentEpisode().KitchenName;
        if (first != restaurant) progress.Cheat_SetLevel({first, 20});
        progress.Cheat_UnlockEpisode(restaurant);
    }

    int Levels() const {
        return Zadodir::GameState::Instance().Get<Zadodir::KitchenController>().GetLevelsAmount(_restaurant);
    }

    using Upgrades = std::map<std::string, int>;  // each upgrade's level, by the upgrade's name

    // `losses` says how often the level was lost before. Without `owned`, the upgrades are those that were
    // recommended on the way to the level. Rounds of the strike event ignore both.
    Zadodir::SimulatedCook::Result Play(int levelIndex, const Zadodir::CookSkill& skill, int losses = 0,
                                        const Upgrades* owned = nullptr) {
        Zadodir::GameState& state = Zadodir::GameState::Instance();
        const Zadodir::LevelId level = _isStrike ? GoToRound(levelIndex) : GoTo(levelIndex, losses, owned);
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

    template <class Until>
    bool Run(float seconds, const Until& isOver) {
        for (float time = 0; time < seconds; time += Frame) {
            if (isOver()) return true;
            _game->Frame(Frame);
        }
        return isOver();
    }

    void Begin() {
        Engine::Scenes::Current().Load("Launch");
        if (!Run(60, [] { return Engine::Scenes::Current().Active()->Name() == "Start"; }))
            throw Engine::Error("The game doesn't begin");
        Zadodir::GameState::Instance().Get<Zadodir::TutorialsController>().SetEnabled(false);
    }

    Zadodir::LevelId GoTo(int levelIndex, int losses, const Upgrades* owned) {
        const Zadodir::LevelId level(_restaurant, levelIndex);
        auto& progress = Zadodir::GameState::Instance().Get<Zadodir::ProgressController>();
        progress.Cheat_SetLevel(level);
        std::static_pointer_cast<Zadodir::ProgressControllerState>(progress.Save())
            ->UnfinishedLevels.Set(level, losses);
        SetUpgrades(levelIndex, owned);
        return level;
    }

    // Starts the game with a single strike event, which has the balance_id in `_restaurant`.
    void OpenStrike() {
        _isStrike = true;
        const std::string path = "Configs/Events/StrikeEventConfig";
        std::string config(Engine::Assets::Current().Find<Engine::TextAsset>(path)->Text());
        const size_t begin = config.find("<events>") + 8, slash = _restaurant.find('/');
        config.replace(begin, config.find("</events>") - begin,
                       "<event event_id='always' end_time='2999-01-01' balance_id='" +
                           _restaurant.substr(slash + 1) + "'/>");
        Engine::AssetFiles::AddText(Engine::Assets::Current(), path + ".xml", config);
        Begin();
        auto& progress = Zadodir::GameState::Instance().Get<Zadodir::ProgressController>();
        progress.Cheat_CompleteEpisode(progress.CurrentEpisode().KitchenName);
        constexpr std::string_view Prefix = Zadodir::StrikeBalanceInfo::StrikeLevelPrefix;
        const std::string kitchen = _restaurant.substr(Prefix.size(), slash - Prefix.size());
        progress.Cheat_UnlockEpisode(kitchen);
        progress.Cheat_CompleteEpisode(kitchen);
    }
    static Zadodir::LevelId GoToRound(int round) {
        auto& event = Zadodir::GameState::Instance().Get<Zadodir::StrikeEventController>();
        event.UpdateEvent();
        const auto state = event.GetCurrentEventState();
        if (!state) throw Engine::Error("The strike event doesn't begin");
        state->Progress = round;
        state->CurrentState = Zadodir::StrikeEventStateEnum::Active;
        return event.GetCurrentLevel();
    }

    void SetUpgrades(int levelIndex, const Upgrades* owned) {
        Zadodir::UpgradesController& upgrades =
            Zadodir::GameState::Instance().Get<Zadodir::UpgradesController>();
        const auto kitchen =
            Zadodir::GameState::Instance().Get<Zadodir::KitchenController>().TryGetEpisodeConfig(_restaurant);
        if (!kitchen || !kitchen->UpgradesInfo) return;
        for (const Zadodir::UpgradeInfo& upgrade : kitchen->UpgradesInfo->Upgrades) {
            upgrades.ResetUpgradeLevel(upgrade.Name, _restaurant);
            const auto isRecommended = [&](const Zadodir::UpgradeLevelInfo& level) {
                return level.RecommendationLevel >= 0 && level.RecommendationLevel < levelIndex;
            };
            auto level = static_cast<int>(std::ranges::count_if(upgrade.Levels, isRecommended));
            if (owned) level = owned->contains(upgrade.Name) ? owned->at(upgrade.Name) : 0;
            for (int i = 0; i < level; ++i) upgrades.CompleteDelivery(upgrade.Name, _restaurant);
        }
    }

    std::string _restaurant;
    bool _isStrike = false;
    TempFolder _player;
    std::unique_ptr<Engine::Runtime> _game;
};
