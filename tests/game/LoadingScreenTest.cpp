#include "game/core/loading/LoadingScreen.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/AssetFiles.h"
#include "engine/platform/Console.h"
#include "game/GameTypes.h"

using namespace Zadodir;
using Engine::Object;
using Engine::Ref;

namespace {

struct OfLoadingScreens : testing::Test {
    Engine::Runtime Game{{.Headless = true}};
    Engine::ConsoleCapture Console;

    Ref<Object> Make(const std::string& text) {
        RegisterGameTypes();
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "pan.skeleton",
                                    "animations\n  toss length=9\n");
        Engine::AssetFiles::AddText(Engine::Assets::Current(), "Part.template", text);
        return Engine::Assets::Current().Find<Engine::Template>("Part")->Copy();
    }
    void Run(float seconds) {
        for (int i = 0; i < 10; ++i) Game.Frame(seconds / 10);
    }
};

}  // namespace

TEST_F(OfLoadingScreens, ASpinnerThatTurnsForLongGivesAWarning) {
    Ref<Object> spinner = Make(R"(
Spinner + LoadingAnim animation_name=toss warning_delay=2
  Animation + Skeleton data=pan + UiSkeletonWrapper
  WarningObject
)");
    Ref<Object> warning = spinner->Find("WarningObject");
    Run(1.9f);
    EXPECT_FALSE(warning->IsActive());
    Run(0.2f);
    EXPECT_TRUE(warning->IsActive());
    spinner->SetActive(false);
    spinner->SetActive(true);  // begins anew
    Run(1.9f);
    EXPECT_FALSE(warning->IsActive());
}

TEST_F(OfLoadingScreens, ASpinnerCanJustGoInstead) {
    Ref<Object> spinner = Make(R"(
Spinner + LoadingAnim animation_name=toss warning_delay=2 hide_instead_of_warning=true
  Animation + Skeleton data=pan + UiSkeletonWrapper
)");
    Run(1.9f);
    EXPECT_TRUE(spinner->IsActive());
    Run(0.2f);
    EXPECT_FALSE(spinner->IsActive());
}
