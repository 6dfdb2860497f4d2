/*
 * Fills in an ApplicationSetup and hands it to the engine, whose result becomes the exit code.
 * Begin, used as the Start callback, picks the scene to open first, sets the project context and
 * opens the bundles. Unless FOR_PLAYERS is defined, wrappers take the place of Register and Start;
 * they call the same functions first and then add the tools.
 */
#include "engine/app/Application.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Device.h"
#include "framework/logger/LogUtility.h"
#include "game/app/EntryPointStarter.h"
#include "game/app/GameTypes.h"
#include "game/core/locale/LocaleUtils.h"
#include "game/core/state/BrothwickContext.h"
#ifndef FOR_PLAYERS
#include "game/tools/ScenarioSteps.h"
#include "game/tools/ToldDate.h"
#include "game/tools/ToolTypes.h"
#include "game/tools/debug/DebugHolder.h"
#include "services/cloud/local/CloudFolder.h"
#include "services/publisher/LocalPublisher.h"
#endif

static constexpr const char* FirstScene = "Launch";

// Rooms and kitchens are opened by way of the first scene, so that all that they need is set up.
static std::string Begin(const std::string& scene) {
    // For example, "Room_A" is kept in WantedScene and Begin returns "Launch"; any other name is
    // returned unchanged and leaves WantedScene alone.
    const bool isOnTheWay = scene.starts_with("Room_") || scene.starts_with("Kitchen_");
    if (isOnTheWay) Zadodir::EntryPointStarter::WantedScene = scene;
    const std::string first = isOnTheWay ? FirstScene : scene;
    Engine::Device::Current().IsEditor = false;
    Tarvik::ProjectContextResolver::SetContext(&Zadodir::ProjectContext::Instance());
    Zadodir::BrothwickContext::Instance().OpenShippedBundles(first);
    // Lets the log read its settings from the bundles, which are open now.
    if (Engine::Assets::Current().Has(typeid(Engine::DataAsset), "LogSettings")) Tarvik::LogUtility::Reset();
    return first;
}

int main(int count, char** words) {
    Engine::ApplicationSetup setup{.Title = "Simmerloft",
                                   .Folder = "simmerloft",
                                   .FirstScene = FirstScene,
                                   .Register = &Zadodir::RegisterGameTypes,
                                   .Start = &Begin};
#ifndef FOR_PLAYERS
    setup.Register = [] {
        Zadodir::RegisterGameTypes();
        Zadodir::RegisterToolTypes();
    };
    // The panel comes after Begin, when the context is set and the bundles have been opened.
    setup.Start = [](const std::string& scene) {
        const std::string first = Begin(scene);
        Zadodir::BringDebugPanel();
        return first;
    };
    setup.DateTold = &Zadodir::FollowToldDate;
    setup.ScenarioSteps = [] {
        // Set inside the callback, so adverts are skipped only once the scenario steps have been
        // asked for.
        Services::LocalPublisher::SkipsAds = true;  // scenarios about adverts switch this off
        return Zadodir::ScenarioSteps();
    };
    setup.Languages.assign(std::begin(Zadodir::LocaleUtils::SupportedLanguages),
                           std::end(Zadodir::LocaleUtils::SupportedLanguages));
    setup.Options = {{"--cloud", "a folder", [](std::string_view folder) {
                          // The comma operator makes the handler return true whatever Use gives
                          // back.
                          return Services::CloudFolder::Use(std::string(folder)), true;
                      }}};
#endif
    return Engine::RunApplication(count, words, setup);
}
