#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/meta/vanity/windows/VisitorsSubWindow.h"
#include "game/ui/widgets/TextWrapper.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;
using enum VanityItemAppearanceType;
using enum VanityItemType;

namespace {

struct OfLookViews : RestaurantGame {
    Engine::ConsoleCapture Console;

    void SetUp() override {
        Configs = {
            {"Configs/Locales/LocaleConfig_English.xml",
             "<root><group name='Windows'><group name='Events'><group name='StarTournamentStartWindow'>"
             "<text name='AvatarReward' text='Face'/><text name='FrameReward' text='Ring'/>"
             "</group></group></group></root>"}};
        const std::string views =
            "  Face + Image + AvatarView Image=Face\n  Ring + Image + AvatarFrameView Image=Ring\n";
        OpenRoom("Chair", "Player + PlayerAppearance Avatar=Face Frame=Ring\n" + views +
                              "Prize + VanityItemPreview AvatarView=Face FrameView=Ring CounterText=Words\n" +
                              views + "  Words + Text + TextWrapper\n");
    }
};

}  // namespace

TEST_F(OfLookViews, WhoHasNoneWearsTheDefault) {
    const auto player = Find("Player")->Get<PlayerAppearance>();
    player->Setup();
    EXPECT_EQ(player->Avatar->Item, VanityItemId::DefaultAvatar);
    EXPECT_EQ(player->Frame->Item, VanityItemId::DefaultFrame);

    player->Avatar->DefaultSprite = std::make_shared<Engine::Sprite>();
    for (const VanityItemId& undrawn :
         {VanityItemId{FbPhoto, "https://face", Avatar}, {Default, "odd", Avatar}}) {
        player->Avatar->Image->SetSprite(nullptr);
        player->Setup(undrawn);
        Run(0.5f);
        EXPECT_EQ(player->Avatar->Image->GetSprite(), player->Avatar->DefaultSprite) << undrawn.Name;
    }
}

TEST_F(OfLookViews, APrizeIsAFaceOrAFrame) {
    const auto prize = Find("Prize")->Get<VanityItemPreview>();
    for (const bool isAvatar : {true, false}) {
        const VanityItemId item{Default, isAvatar ? "fox" : "hearts", isAvatar ? Avatar : Frame};
        prize->Setup(isAvatar, item);
        EXPECT_EQ(prize->AvatarView->Owner().IsActiveSelf(), isAvatar);
        EXPECT_EQ(prize->FrameView->Owner().IsActiveSelf(), !isAvatar);
        EXPECT_EQ(isAvatar ? prize->AvatarView->Item : prize->FrameView->Item, item);
        EXPECT_EQ(prize->CounterText->Text()->GetText(), isAvatar ? "Face" : "Ring");
    }
}

// A cell is reused for other guests, so it must not keep the gold of the one before.
TEST_F(RestaurantGame, OnlyAGuestWhoIsSoldStandsOnGold) {
    Configs = {{"Configs/Main/VisitorsConfig.xml",
                "<root><visitors><visitor name='Guest' type='Premium' price='60'/>"
                "<visitor name='Painter' type='Special'/></visitors>"
                "<restaurants_visitors max_visitors_per_restaurant='1'><restaurant name='Daybreak'>"
                "<visitor name='Guest'/></restaurant></restaurants_visitors></root>"}};
    OpenRoom(
        "Cell + Button + ButtonWrapper + VisitorSelectableItem SelectButton=Cell\n"
        "  View + Image + VisitorItemView Image=View\n"
        "  Back + Image\n  SelectionCircle + Image\n  PickButton + Image + Button + ButtonWrapper\n"
        "  NewIcon\n  SelectedIcon\n  EmptyIcon\n");
    const auto cell = Find("Cell")->Get<VisitorSelectableItem>();
    const auto usual = std::make_shared<Engine::Sprite>();
    cell->Back->SetSprite(usual);
    cell->PremiumBackSprite = std::make_shared<Engine::Sprite>();
    cell->Setup("Guest", {.Locked = true}, {});
    EXPECT_EQ(cell->Back->GetSprite(), cell->PremiumBackSprite);
    cell->Setup("Painter", {}, {});
    EXPECT_EQ(cell->Back->GetSprite(), usual);
}
