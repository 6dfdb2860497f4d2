#include "engine/app/Application.h"
#include "game/GameTypes.h"

int main(int count, char** words) {
    return Engine::RunApplication(
        count, words,
        {.Title = "Simmerloft", .FirstScene = "Shelf", .Register = &Zadodir::RegisterGameTypes});
}
