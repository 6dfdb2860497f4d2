#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/vanity/windows/VisitorAnimationsPreview.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using Engine::Ref;

namespace {

struct OfVisitorPreview : RestaurantGame {
    void SetUp() override {
        RestaurantGame::SetUp();
        Configs.push_back({"Configs/Main/VisitorsConfig.xml",
                           "<root><visitors><visitor name='Guest' type='Special'/></visitors>"
                           "<restaurants_visitors max_visitors_per_restaurant='1'>"
                           "<restaurant name='Daybreak'><visitor name='Guest'/></restaurant>"
                           "</restaurants_visitors></root>"});
        CommonWindows.push_back(
            {"VisitorPreviewWindow.template",
             "VisitorPreviewWindow  size=900 + VisitorPreviewWindow Preview=Stage + WindowController + "
             "WindowShowHideAnimation "
             "+ CanvasGroup\n"
             "  Stage  size=800 + VisitorAnimationsPreview only_unlocked=false toggles=[Calm Glad]\n"
             "    VisitorsHolder  size=10\n"
             "    Calm  at=-200,0 size=100 + VisitorAnimationToggle type=idle Back=Calm Button=Calm + Image "
             "+ ImageWrapper + Button + ButtonWrapper\n"
             "    Glad  at=200,0 size=100 + VisitorAnimationToggle type=happy Back=Glad Button=Glad + Image "
             "+ ImageWrapper + Button + ButtonWrapper\n"
             "  Words + Text + TextWrapper\n"
             "  OkButton + Button + ButtonWrapper\n"
             "  InviteButton + Button + ButtonWrapper\n"});
        OpenRoom("");
        CommonVisitorsManager::Roster().UnlockVisitor("Guest");
    }
    static bool IsOn(std::string_view mood) { return Find(mood)->Get<VisitorAnimationToggle>()->Selected; }
};

}  // namespace

TEST_F(OfVisitorPreview, ShowAMoodOnceAndAreCalmAgain) {
    CommonWindowsHelper::TryShowVisitorsPreviewWindow("Guest");
    Run(1);
    const Ref<VisitorView> guest = Find("VisitorsHolder")->GetBelow<VisitorView>();
    ASSERT_TRUE(guest) << "he was fetched for the window";
    EXPECT_TRUE(guest->ActiveInHierarchy());
    EXPECT_TRUE(IsOn("Calm"));
    Tap("Glad");
    Run(0.5f);
    EXPECT_TRUE(IsOn("Glad") && !IsOn("Calm"));
    Run(1);
    EXPECT_TRUE(IsOn("Calm") && !IsOn("Glad"));
}
