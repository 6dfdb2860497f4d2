#include <gtest/gtest.h>

#include <fstream>

#include "engine/app/Runtime.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/text/Font.h"
#include "game/app/GameTypes.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/tools/ToolTypes.h"
#include "tests/support/Expect.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"
#include "tools/bundles/BuildContent.h"

namespace fs = std::filesystem;

namespace {

class BuiltContent : public testing::Test {
protected:
    TempFolder Folder;

    void SetUp() override {
        Put("bundles.tags", "embedded: Configs common\n");
        Put("art/shelf.art", "box = box 20x10 fill #ff0000\n");
        Put("art/common.art", "dot = ellipse 8x8 fill #00ff00\n");
        Put("templates/Dot.template", "Dot size=8 + Image sprite=dot\n");
        Put("templates/shelf/Box.template", "Box\n  Dot : Dot\n  Back size=20,10 + Image sprite=box\n");
        Put("scenes/Shelf.scene", "Canvas + Canvas\n  Box : Box\n");
    }
    void Put(const std::string& name, const std::string& text) {
        fs::path file = fs::path(Folder / "content") / name;
        fs::create_directories(file.parent_path());
        std::ofstream(file) << text;
    }
    Tools::ContentReport Build() {
        return Tools::BuildContent(
            {.Content = Folder / "content", .Icons = "", .Fonts = {}, .Output = Folder / "out"});
    }
};

using Names = std::vector<std::string>;

}  // namespace

TEST_F(BuiltContent, OpensInTheGame) {
    EXPECT_EQ(Build().Written, (Names{"Configs", "common", "shelf"}));

    Engine::DiskFiles files(Folder.Path, Folder.Path);
    Engine::Runtime game({.Headless = true});
    Engine::Bundle list(Folder / "out/shipped/bundles/HD/HD");
    auto manifest = list.Find<Engine::Manifest>(Engine::Manifest::FixedName);
    ASSERT_TRUE(manifest);
    EXPECT_EQ(manifest->AllNeedsOf("shelf"), Names{"common"});
    EXPECT_EQ(manifest->AllNeedsOf("common"), Names{"shelf"}) << "the scene lies there and shows a box";

    Engine::Bundle common(Folder / "out/shipped/bundles/HD/common"),
        shelf(Folder / "out/shipped/bundles/HD/shelf");
    auto box = Engine::Assets::Current().Find<Engine::Sprite>("box");
    ASSERT_TRUE(box && box->Picture);
    EXPECT_EQ(box->Size, Engine::Vec2(20, 10));
    box->Picture->Decode();
    EXPECT_FALSE(box->Picture->IsDamaged());
    Engine::Scenes::Current().Load("Shelf");
    game.Frame(0.02f);
    EXPECT_TRUE(Engine::Scenes::Current().FindObject("Box/Dot"));
}

TEST_F(BuiltContent, FontsKeepWhatIsShown) {
    Put("fonts/Main.font", "files=[NotoSansCJK-Bold.2.GB2312]\n");
    Put("templates/Dish.template", "Dish + Text text=\"餸\"\n");
    Tools::BuildContent({.Content = Folder / "content",
                         .Icons = "",
                         .Fonts = {"/usr/share/fonts/opentype/noto"},
                         .Output = Folder / "out"});
    fs::path fonts = Folder / "out/shipped/bundles/HD/fonts";
    EXPECT_LT(fs::file_size(fonts), 5'000'000u);
    Engine::DiskFiles files(Folder.Path, Folder.Path);
    Engine::Runtime game({.Headless = true});
    Engine::Bundle bundle(fonts.string());
    auto main = Engine::Assets::Current().Find<Engine::Font>("Main");
    ASSERT_TRUE(main);
    EXPECT_TRUE(main->Has(U'中'));
    EXPECT_TRUE(main->Has(U'餸')) << "not in the standard, but in a template";
    EXPECT_FALSE(main->Has(U'한'));
}

TEST_F(BuiltContent, IsOnlyBuiltWhereItChanged) {
    Build();
    EXPECT_EQ(Build().Written, Names{});
    Put("templates/shelf/Box.template", "Box\n  Dot : Dot at=1,2\n");
    Tools::ContentReport report = Build();
    EXPECT_EQ(report.Written, Names{"shelf"});
    EXPECT_EQ(report.Painted, 0);
    fs::remove_all(Folder / "content/templates/shelf");
    fs::remove_all(Folder / "content/scenes");
    fs::remove(Folder / "content/art/shelf.art");
    // The removed scene was in "common", and the list of bundles is in "Configs".
    EXPECT_EQ(Build().Written, (Names{"Configs", "common"}));
    EXPECT_FALSE(fs::exists(Folder / "out/shipped/bundles/HD/shelf"));
}

TEST_F(BuiltContent, NamesEveryMistakeAndKeepsTheOldBundles) {
    Build();
    auto before = fs::last_write_time(Folder / "out/shipped/bundles/HD/common");
    Put("templates/Dot.template", "Dot size=8\n  + Image sprite=dott\n");
    Put("scenes/Shelf.scene", "Canvas + Canvas\n  Box : Bxo\n");
    ExpectError([&] { Build(); },
                "templates/Dot.template:2: there is no Sprite \"dott\"; did you mean \"dot\"?");
    ExpectError([&] { Build(); }, "scenes/Shelf.scene:2: there is no template \"Bxo\"");
    Put("scenes/Shelf.scene", "Canvas + Canvas\n");
    Put("templates/Dot.template", "Dot size=8 + Image sprite=dot\n");
    Put("pictures/photo.png", "not a picture");
    ExpectError([&] { Build(); }, "The picture \"photo\" is damaged");
    EXPECT_EQ(fs::last_write_time(Folder / "out/shipped/bundles/HD/common"), before);
}

TEST_F(BuiltContent, NamesThatLeadNowhereAreMistakes) {
    Put("configs/Locales/LocaleConfig_English.xml",
        "<root><group name='UI'><text name='Play' text='Play'/><text name='Stop' "
        "text='Stop'/></group></root>");
    Put("configs/Locales/LocaleConfig_German.xml",
        "<root><group name='UI'><text name='Play' text='Los'/></group></root>");
    Put("configs/Main/SoundConfig.xml",
        "<root>\n<sound id='Pop' group='Sounds' bundle_name='sound_common' asset_name='Plop'/></root>");
    Put("templates/Sign.template",
        "# scene=Old\nSign text=$scene\n  Box : Box scene=Shelf\n  Box : Box scene=Kitchen_{0}\n");
    for (const char* mistake : {"LocaleConfig_German.xml: the text \"UI.Stop\" is missing",
                                "SoundConfig.xml:2: there is no sound sound_common/Plop",
                                "Sign.template:4: there is no scene \"Kitchen_{0}\""})
        ExpectError([&] { Build(); }, mistake);
    Put("bundles.tags", "# shared\nembedded: common cellar\n");
    ExpectError([&] { Build(); }, "bundles.tags:2: there is no bundle \"cellar\"");
}

TEST_F(BuiltContent, WhoeverIsNamedCanBeSeenAndMoves) {
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    Put("skeletons/person.skeleton",
        "bones\n  body\nslots\n  body\nskins\n  common\n  boy\nanimations\n  idle  length=1\n");
    Put("animators/lid.animator", "open  length=1\n  self  turn=[0:0 1:9]\n");
    Put("templates/Person.template", "$skin=boy\nPerson + Skeleton data=person skin=$skin animation=idle\n");
    Put("templates/visitor_boy/Visitor_Boy.template", "Visitor_Boy : Person\n");
    Put("art/visitors_common.art", "boy = box 20x10 fill #ff0000\n");
    Put("data/visitors_common/VisitorsAssetsHolder.data",
        "VisitorsAssetsHolder\n  visitors\n    - {name=Boy icon=boy}\n");
    Put("templates/kitchens_daybreak_prefabs/Egg.template",
        "Egg + FoodController food=Egg + SpriteFoodView\n");
    const auto putNames = [&](const std::string& visitor, const std::string& food) {
        Put("configs/Main/VisitorsConfig.xml",
            "<root><visitors>\n<visitor name='" + visitor + "'/></visitors></root>");
        Put("configs/Balance/KitchenBalanceConfig_Daybreak.xml",
            "<root><kitchen name='Daybreak'><foods>\n<food name='" + food +
                "'/></foods><aliases><alias name='Omelette'><food "
                "name='Egg'/></alias></aliases></kitchen></root>");
    };
    putNames("Boy", "Egg");
    Build();

    putNames("Girl", "Ham");
    Put("scenes/Shelf.scene", "Boy : Person\nGirl : Person skin=girl\n");
    Put("configs/Main/BlogConfig.xml",
        "<root><dish_names_settings>\n<dish_name restaurant='Daybreak' alias='Ham' alias_to_show='Ham00' "
        "locale_id='Upgrades.Ham'/></dish_names_settings></root>");
    Put("templates/Lid.template", "Lid active=false + Animator data=lid state=opne\n");
    Put("templates/Runner.template", "Runner + Skeleton data=person animation=run\n");
    for (const char* mistake :
         {"VisitorsConfig.xml:2: there is no template visitor_girl/Visitor_Girl",
          "VisitorsConfig.xml:2: there is no icon of Girl",
          "KitchenBalanceConfig_Daybreak.xml:2: kitchens_daybreak_prefabs has no template of Ham",
          "KitchenBalanceConfig_Daybreak.xml:2: the blog can't ask for this dish",
          "BlogConfig.xml:2: Daybreak has no alias Ham00",
          "BlogConfig.xml:2: there is no text \"Restaurants.Daybreak.Upgrades.Ham\"",
          "Shelf.scene: The skeleton person has no skin \"girl\"",
          "Lid.template: The animator has no state \"opne\"",
          "Runner.template: The skeleton person has no animation \"run\""})
        ExpectError([&] { Build(); }, mistake);
}

TEST_F(BuiltContent, WhatConfigsAndComponentsNameIsThere) {
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    Put("configs/Main/InboxConfig.xml", "<root>\n<message icon='rosa' title_id='Hello'/></root>");
    Put("configs/Room/TasksConfig_Daybreak.xml",
        "<root><tasks>\n<task name='Floor' task_icon='task-floor'/></tasks></root>");
    Put("configs/Main/SoundConfig.xml",
        "<root><sound id='Pop' group='Sounds' bundle_name='sound_common' asset_name='Pop'/></root>");
    Put("skeletons/star.skeleton",
        "bones\n  body\nslots\n  body\nskins\n  common\nanimations\n  shine  length=1\n");
    Put("templates/Star.template",
        "Star + UiRewardCollectEffect Animation=Flash animation_name=shne + AtmosphereSoundPlayer "
        "sound=Plop\n"
        "  Flash + Skeleton data=star + UiSkeletonWrapper\n"
        "  Label + Text + LocaleText id=UI.Plya\n"
        "  Opener + WindowOpener window=NoticeWindw\n");
    Put("templates/Prize.template", "Prize\n  + StrikeHintWindow\n  + BoxRewardWindow\n");
    Put("configs/Locales/LocaleConfig_English.xml",
        "<root><group name='UI'><text name='Play' text='Play'/></group></root>");
    Put("configs/Main/BlogConfig.xml", "<root>\n<task type='Login'/></root>");
    Put("configs/Tutorials/TutorialsConfig.xml",
        "<root>\n<tutorial name='Corn' restaurant='Diner' scene_type='Kitchen' level='3+' machine='Popper'/>"
        "<tutorial name='Soup' restaurant='Diner' scene_type='Kitchen' level='3+'/></root>");
    Put("data/AdSystem/adconfig.json", R"({"Interstitials": [{"Id": "a", "Image": "house.png"}]})");
    for (const char* mistake :
         {"InboxConfig.xml:2: there is no picture of \"rosa\"",
          "InboxConfig.xml:2: there is no text \"Inbox.MessageTitles.Hello\"",
          "AdSystem/adconfig: there is no picture \"house.png\"",
          "TasksConfig_Daybreak.xml:2: there is no picture of \"task-floor\"",
          "TasksConfig_Daybreak.xml:2: there is no text \"Restaurants.Daybreak.Tasks.Floor\"",
          "Star.template: UiRewardCollectEffect plays \"shne\", and its skeleton has no such animation",
          "Star.template:1: AtmosphereSoundPlayer names \"Plop\", and there is no such sound",
          "Star.template:3: LocaleText names \"UI.Plya\", and there is no such text",
          "Star.template:4: WindowOpener names \"NoticeWindw\", and there is no such window",
          "Prize.template:3: StrikeHintWindow and BoxRewardWindow are windows of one object",
          "TutorialsConfig.xml:2: Diner has no machine Popper",
          "TutorialsConfig.xml:2: the same level has the lesson Soup",
          "TutorialsConfig.xml:2: there is no content/data/tutorials_diner_corn/Corn.data",
          "BlogConfig.xml:2: there is no picture of \"Login\"",
          "BlogConfig.xml:2: there is no text \"Windows.BlogWindow.Tasks.Login\""})
        ExpectError([&] { Build(); }, mistake);
}

TEST_F(BuiltContent, WhatGuestsOrderCanBeMade) {
    Zadodir::RegisterGameTypes();
    Zadodir::RegisterToolTypes();
    for (const std::string food : {"Dough_Ready", "Ham", "Cheese", "Coffee"})
        Put("templates/kitchens_diner_prefabs/" + food + ".template",
            food + " + FoodController food=" + food + " + SpriteFoodView");
    const auto putConfig = [&](const std::string& urn) {
        Put("configs/Balance/KitchenBalanceConfig_Diner.xml",
            "<root><kitchen name='Diner'><machines><machine name='Oven'/><machine name='Urn'/></machines>\n"
            "<foods><food name='Dough_Ready' machine='Oven'/><food name='Ham'/><food name='Cheese'/>\n"
            "<food name='Coffee' machine='" +
                urn +
                "'/></foods><aliases>\n"
                "<alias name='Pizza'><food name='Dough_Ready'/><food name='Ham'/><food "
                "name='Cheese'/></alias>\n"
                "<alias name='Coffee'><food name='Coffee'/></alias></aliases></kitchen></root>");
    };
    putConfig("Urn");
    const auto putKitchen = [&](const std::string& coffee, const std::string& onHam) {
        Put("data/kitchens_diner_prefabs/DinerRecipes.data",
            "KitchenRecipes\n  cooking\n    - {before=[Dough_Raw] after=[Dough_Ready]}\n"
            "    - {before=[Coffee_Raw] after=[" +
                coffee +
                "]}\n  dishes\n"
                "    - {first={food=Dough_Raw upper=[{food=Ham upper=[{food=" +
                onHam + "}]}]}}\n");
    };
    Put("scenes/Kitchen_Diner.scene",
        "Box + FoodProvider\nPlaces + PlaceGroup + CookingPlaceGroup\n"
        "Oven + DefaultFryingMechanic machine_name=Oven raw=Dough_Raw provider=Box pans=Places "
        "plates=Places plate=Ham addings=[{food=Cheese upgrade=Cheese provider=Box}]\n"
        "Urn + SeparatePlacesAutoCooker machine_name=Urn raw=Coffee_Raw places=Places\n");
    putKitchen("Coffee", "Cheese");
    Build();
    putKitchen("Cofee", "Cheese");
    ExpectError([&] { Build(); }, "KitchenBalanceConfig_Diner.xml:5: nobody can make Coffee in this kitchen");
    putKitchen("Coffee", "Chese");
    ExpectError([&] { Build(); }, "KitchenBalanceConfig_Diner.xml:4: nobody can make Pizza in this kitchen");
    putKitchen("Coffee", "Cheese");
    putConfig("None");
    ExpectError([&] { Build(); }, "KitchenBalanceConfig_Diner.xml:3: this food needs machine=\"Urn\"");
    Put("configs/Balance/KitchenBalanceConfig_Diner.xml",
        "<root><machines><machine name='Urn' upgrade='Urn'/></machines><upgrades><upgrade name='Urn' "
        "open_level='2'>\n"
        "<level portions='2'/></upgrade></upgrades></root>");
    Put("scenes/Kitchen_Diner.scene",
        "Urn + SeparatePlacesAutoCooker machine_name=Urn\n  Mugs + PlaceGroup\n"
        "Mill + SeparatePlacesAutoCooker machine_name=Mlil\n");
    for (const char* mistake :
         {"KitchenBalanceConfig_Diner.xml:2: Mugs has fewer places",
          "KitchenBalanceConfig_Diner.xml:1: nothing in the kitchen shows that this machine is locked",
          "KitchenBalanceConfig_Diner.xml:1: nothing in the kitchen shows that this machine is new",
          "Kitchen_Diner.scene:3: SeparatePlacesAutoCooker names \"Mlil\", and there is no such machine"})
        ExpectError([&] { Build(); }, mistake);
}

TEST_F(BuiltContent, ReachesPlayersThroughTheWeb) {
    Build();
    fs::copy(Folder / "out/shipped", Folder / "game", fs::copy_options::recursive);
    TestServer server(TestServer::Folder(Folder / "out/server"));
    auto play = [&] {
        Engine::Runtime game({.Headless = true,
                              .DataFolder = Folder / "player",
                              .AssetsFolder = Folder / "game",
                              .Server = server.Url("")});
        Engine::Device::Current().IsEditor = false;
        Zadodir::BrothwickContext::Instance().OpenShippedBundles("EntryPoint");
        Zadodir::GameState::TryCreate();
        Engine::Vec2 place =
            Engine::Assets::Current().Find<Engine::Template>("Box")->Root()->Find("Dot")->AnchoredPosition();
        auto bundle = Tarvik::IBundlesLoader::Current().DownloadBundle("HD");
        for (int quiet = 0; bundle.IsPending() || quiet < 20; quiet = game.IsBusyOutside() ? 0 : quiet + 1)
            game.Frame(0.001f);
        return place;
    };
    EXPECT_EQ(play(), Engine::Vec2(0, 0));
    EXPECT_EQ(server.Requests().size(), 1u);  // only the list of bundles was requested
    Put("templates/shelf/Box.template", "Box\n  Dot : Dot at=1,2\n");
    Build();
    EXPECT_EQ(play(), Engine::Vec2(0, 0));
    EXPECT_EQ(play(), Engine::Vec2(1, 2));
}
