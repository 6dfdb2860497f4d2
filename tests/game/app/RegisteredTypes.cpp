// Makes the game's components and drawing layers known to every test, also to one that runs alone.
#include <gtest/gtest.h>

#include "game/app/GameTypes.h"

namespace {

struct GameTypes final : testing::Environment {
    void SetUp() override { Zadodir::RegisterGameTypes(); }
};
const testing::Environment* const Registered = testing::AddGlobalTestEnvironment(new GameTypes);

}  // namespace
