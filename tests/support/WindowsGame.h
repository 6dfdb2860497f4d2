// A game whose windows are written by the test.
#pragma once

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/Manifest.h"
#include "game/app/GameTypes.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/tools/ToolTypes.h"
#include "game/ui/windows/WindowManager.h"
#include "tests/support/ShippedBundles.h"
#include "tests/support/TempFolder.h"

class WindowsGame : public testing::Test, public Engine::Referable {
protected:
    TempFolder Folder;
    Engine::Runtime Game{
        {.Headless = true, .DataFolder = Folder / "player", .AssetsFolder = Folder / "shipped"}};

    void SetUp() override {
        Zadodir::RegisterGameTypes();
        Zadodir::RegisterToolTypes();
    }
    void Begin(std::vector<Engine::BundleFile> commonWindows, std::vector<Engine::BundleFile> configs = {}) {
        commonWindows.push_back(
            {"WindowBackground.template",
             "WindowBackground anchor=stretch + Image + Button + CanvasGroup + WindowBackground\n"
             "  Lines + Text + WindowDebugText\n"});
        WriteShippedBundle("common_windows", commonWindows);
        const std::string bundles = "Configs/Main/BundleConfig.xml";
        if (std::ranges::none_of(configs, [&](auto& config) { return config.Path == bundles; }))
            configs.push_back({bundles, "<root/>"});
        WriteShippedBundle("Configs", configs);
        WriteShippedBundle("HD",
                           {{"manifest.manifest", Engine::Manifest(Engine::Manifest::FixedName).ToText()}});
        Zadodir::BrothwickContext::Instance().OpenShippedBundles("Start");
        Zadodir::GameState::TryCreate();
        Windows().TryLoadWindowBackground();
        Game.Frame(0.02f);
    }

    static Zadodir::WindowManager& Windows() { return Zadodir::WindowManager::Current(); }
    void Run(float seconds) {
        for (float end = Engine::Clock::Current().Now() + seconds; Engine::Clock::Current().Now() < end;)
            Game.Frame(0.02f);
    }
};
