// Opens a kitchen or a room with the objects that a test needs, in the same way as the game does.
//
//     struct OfPans : RestaurantGame {
//         Ref<Pan> First;
//         void SetUp() override {
//             OpenKitchen("Pan at=0,-200 + BoxCollider size=300,300 + Pan");
//             First = Find("Pan")->Get<Pan>();
//         }
//     };
//     TEST_F(OfPans, ATapEmptiesIt) { Tap("Pan"); ... }
#pragma once

#include "engine/core/Text.h"
#include "engine/object/Scene.h"
#include "game/core/scenes/LoadingService.h"
#include "game/tools/ToolTypes.h"
#include "tests/support/LevelWindows.h"
#include "tests/support/WindowsGame.h"

class RestaurantGame : public WindowsGame {
protected:
    // The restaurant's files. BeginRestaurant writes them, so they must be set before.
    std::vector<Engine::BundleFile> Configs;  // {"Configs/Main/DefsConfig.xml", "<root>..."}
    std::vector<Engine::BundleFile> CommonWindows;
    std::vector<Engine::BundleFile> RoomWindows;
    std::vector<Engine::BundleFile> Prefabs;        // the kitchen's templates, for example foods
    std::vector<Engine::BundleFile> CommonPrefabs;  // templates for all kitchens, for example timers
    std::vector<std::pair<std::string, std::vector<Engine::BundleFile>>> OtherBundles;
    std::vector<Engine::BundleFile> Tutorials;  // {"Daybreak/Pans", "TutorialSettings\n  steps\n..."}
    std::string StarterFields;  // fields of the kitchen's starter, for example "KitchenPoolsHolder=Pools"

    // `world` and `hud` are written like scene files.
    void OpenKitchen(std::string_view world, std::string_view hud = "") { Open("Kitchen", world, hud); }
    void OpenRoom(std::string_view world, std::string_view hud = "") { Open("Room", world, hud); }

    static Engine::Ref<Engine::Object> Find(std::string_view path) {
        Engine::Ref<Engine::Object> found = Engine::Scenes::Current().FindObject(path);
        if (!found) throw Engine::Error("There is no " + std::string(path));
        return found;
    }
    // Taps like a finger, which can't reach covered objects.
    void Tap(std::string_view path) {
        const Engine::TapPlace place = Engine::Input::Current().FindTapPlace(*Find(path));
        if (!place.Arrives) throw Engine::Error(std::string(path) + " " + place.WhyNot);
        Engine::Input::Current().Press(place.Point);
        Game.Frame(0.02f);
        Engine::Input::Current().Release();
        Game.Frame(0.02f);
    }

private:
    static std::string Indented(std::string_view lines) {
        std::string text;
        for (std::string_view line : Engine::Split(lines, '\n')) text += "  " + std::string(line) + "\n";
        return text;
    }

    void Open(const std::string& kind, std::string_view world, std::string_view hud) {
        if (!Zadodir::GameState::HasInstance()) BeginRestaurant();
        const bool isKitchen = kind == "Kitchen";
        const std::string starter = isKitchen ? "KitchenStarter" : "RoomStarter";
        Engine::AssetFiles::AddText(
            Engine::Assets::Current(), kind + "_Daybreak.scene",
            "Starter + " + starter + (isKitchen ? " " + StarterFields : "") +
                "\n"
                "Camera + Camera main=true layers=\"all,-UI\" + ColliderHitTester\n" +
                (isKitchen ? "KitchenUICanvas layer=UI + Canvas camera=Camera\n" : "") + "GameLevel\n" +
                Indented(world));
        Engine::AssetFiles::AddText(Engine::Assets::Current(), kind + "_Common.scene",
                                    "CommonStarter + Common" + starter +
                                        "\n"
                                        "UiCamera layer=UI + Camera depth=11 clears=false layers=UI\n"
                                        "Hud layer=UI + Canvas camera=UiCamera scaling=Expand + UICanvas "
                                        "UIElementsParent=Elements\n"
                                        "  Elements anchor=stretch\n" +
                                        Indented(Indented(hud)));
        Zadodir::LoadingService& loading = Zadodir::BrothwickContext::Instance().LoadingService();
        loading.LoadScene(kind + "_Daybreak");
        for (int i = 0; i < 500 && loading.LoadingInProcess(); ++i) Game.Frame(0.02f);
        if (loading.LoadingInProcess()) throw Engine::Error("The " + kind + " does not open");
    }

protected:
    // Starts the game. OpenKitchen and OpenRoom call this if the test hasn't.
    void BeginRestaurant() {
        Zadodir::RegisterGameTypes();
        Zadodir::RegisterToolTypes();
        for (const char* name : {"Kitchen_Loading", "Room_Loading"})
            Engine::AssetFiles::AddText(Engine::Assets::Current(), std::string(name) + ".scene", "Curtain\n");
        std::string lessons;
        for (const auto& [name, text] : Tutorials) {
            const size_t slash = name.find('/');
            const std::string bundle = Engine::ToLower("tutorials_" + Engine::Replace(name, "/", "_"));
            WriteShippedBundle(bundle, {{name.substr(slash + 1) + ".data", text}});
            lessons += "<bundle name='" + bundle + "'/>";
        }
        std::string others;
        for (const auto& [name, files] : OtherBundles) {
            WriteShippedBundle(name, files);
            others += "<bundle name='" + name + "'/>";
        }
        Configs.push_back({"Configs/Main/BundleConfig.xml",
                           "<root>" + lessons + others +
                               "<bundle name='visitor_guest'/><bundle name='tutorials'/><bundle "
                               "name='common_kitchen_windows'/>"
                               "<bundle name='common_room_windows'/>"
                               "<bundle name='scenes'>"
                               "<scene value='Kitchen_Loading'/>"
                               "<scene value='Kitchen_Common'/><scene value='Kitchen_Daybreak'/>"
                               "<scene value='Room_Loading'/><scene value='Room_Common'/>"
                               "<scene value='Room_Daybreak'/></bundle></root>"});
        const std::pair<const char*, const char*> needed[] = {
            {"Configs/Main/DefsConfig.xml", "<root></root>"},
            {"Configs/Balance/KitchenBalanceConfig_Daybreak.xml",
             "<root><kitchen name='Daybreak'><levels><level wait='30s' spawn='5s'>"
             "<target type='dish' count='1'/><orders><order><alias value='Dish'/></order>"
             "</orders></level></levels></kitchen></root>"},
            {"Configs/Room/TasksConfig_Daybreak.xml", "<root/>"},
            {"Configs/Room/DialogsConfig_Daybreak.xml", "<root/>"},
            {"Configs/Room/ImprovementsConfig_Daybreak.xml", "<root/>"},
        };
        for (const auto& [path, text] : needed)
            if (std::ranges::count(Configs, path, &Engine::BundleFile::Path) == 0)
                Configs.push_back({path, text});
        for (Engine::BundleFile& file : Configs)
            if (file.Path.ends_with("DefsConfig.xml") && file.Bytes.find("<restaurant ") == std::string::npos)
                file.Bytes.replace(0, file.Bytes.find('>') + 1, "<root><restaurant name='Daybreak'/>");
        for (const char* name : {"scenes", "sound_common"})
            WriteShippedBundle(name, {{std::string(name) + ".txt", ""}});
        CommonPrefabs.push_back({"common.txt", ""});
        WriteShippedBundle("kitchens_common", CommonPrefabs);
        const Engine::BundleFile visitors = ShipVisitor("Daybreak");
        if (std::ranges::none_of(Configs, [&](auto& config) { return config.Path == visitors.Path; }))
            Configs.push_back(visitors);
        WriteShippedBundle("common_kitchen_windows", KitchenLevelWindows());
        WriteShippedBundle("tutorials",
                           {{"TutorialView.template",
                             "TutorialView  + Canvas scaling=Expand + TutorialView\n"
                             "  Dark  anchor=stretch + Image + HoleScreenView\n"
                             "  Gap  size=280 + TutorialClickRect\n"
                             "  Ring  size=300 + Image + TutorialCircleView\n"
                             "  Hand  size=10 + TutorialCursorView\n"
                             "  Bubble  size=900,400 + CanvasGroup + TutorialBubbleView\n"
                             "    Words  + Text + TextWrapper\n"
                             "    Character  + Image\n"
                             "  SkipGroup  size=400,150 + CanvasGroup\n"
                             "    SkipButton  size=400,150 + Image + Button + ButtonWrapper\n"}});
        RoomWindows.push_back({"windows.txt", ""});
        WriteShippedBundle("common_room_windows", RoomWindows);
        for (const Engine::BundleFile& window : CommonLevelWindows()) CommonWindows.push_back(window);
        Prefabs.push_back({"prefabs.txt", ""});
        WriteShippedBundle("kitchens_daybreak_prefabs", Prefabs);
        Begin(CommonWindows, Configs);
    }
};
