#include "engine/app/Application.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Device.h"
#include "framework/logger/LogUtility.h"
#include "game/GameTypes.h"
#include "game/core/scenes/starters/EntryPointStarter.h"
#include "game/core/state/BrothwickContext.h"
#include "game/tools/ScenarioSteps.h"
#include "services/cloud/local/CloudFolder.h"

static constexpr const char* FirstScene = "Launch";

// A room or kitchen needs all that the game sets up on its way there.
static std::string Begin(const std::string& scene) {
    const bool isOnTheWay = scene.starts_with("Room_") || scene.starts_with("Kitchen_");
    if (isOnTheWay) Zadodir::EntryPointStarter::WantedScene = scene;
    const std::string first = isOnTheWay ? FirstScene : scene;
    Engine::Device::Current().IsEditor = false;
    Tarvik::ProjectContextResolver::SetContext(&Zadodir::ProjectContext::Instance());
    Zadodir::BrothwickContext::Instance().OpenShippedBundles(first);
    // The log has spoken already, without the settings that a bundle may hold.
    if (Engine::Assets::Current().Has(typeid(Engine::DataAsset), "LogSettings")) Tarvik::LogUtility::Reset();
    return first;
}

static const Engine::GameOption CloudOption = {
    "--cloud", "DIR", "where the cloud keeps what belongs to all players; games with one DIR meet",
    [](std::string_view folder) { return Services::CloudFolder::Use(std::string(folder)), true; }};

int main(int count, char** words) {
    return Engine::RunApplication(count, words,
                                  {.Title = "Simmerloft",
                                   .Folder = "simmerloft",
                                   .FirstScene = FirstScene,
                                   .Register = &Zadodir::RegisterGameTypes,
                                   .Start = &Begin,
                                   .ScenarioSteps = &Zadodir::ScenarioSteps,
                                   .Options = {CloudOption}});
}
