#include "engine/app/Application.h"
#include "engine/platform/Device.h"
#include "game/GameTypes.h"
#include "game/core/state/BrothwickContext.h"

static void Begin(const std::string& firstScene) {
    Engine::Device::Current().IsEditor = false;
    Tarvik::ProjectContextResolver::SetContext(&Zadodir::ProjectContext::Instance());
    Zadodir::BrothwickContext::Instance().OpenShippedBundles(firstScene);
}

int main(int count, char** words) {
    return Engine::RunApplication(count, words,
                                  {.Title = "Simmerloft",
                                   .FirstScene = "Launch",
                                   .Register = &Zadodir::RegisterGameTypes,
                                   .Start = &Begin});
}
