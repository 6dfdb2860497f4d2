// Registers the game's components and drawing layers before the game's tests run.
#include <gtest/gtest.h>

#include "game/app/GameTypes.h"

namespace {

struct GameTypes final : testing::Environment {
    void SetUp() override { Zadodir::RegisterGameTypes(); }
};
const testing::Environment* const Registered = testing::AddGlobalTestEnvironment(new GameTypes);

}  // namespace
