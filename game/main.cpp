#include "engine/app/Application.h"

int main(int count, char** words) {
    return Engine::RunApplication(count, words, {.Title = "Simmerloft", .FirstScene = "Shelf"});
}
