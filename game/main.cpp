#include "engine/app/Application.h"
#include "game/GameTypes.h"
#include "game/core/BrothwickContext.h"

static void OpenBundles(const std::string& firstScene) {
    Zadodir::BrothwickContext::Instance().OpenShippedBundles(firstScene);
}

int main(int count, char** words) {
    return Engine::RunApplication(count, words,
                                  {.Title = "Simmerloft",
                                   .FirstScene = "Shelf",
                                   .Register = &Zadodir::RegisterGameTypes,
                                   .Start = &OpenBundles});
}
