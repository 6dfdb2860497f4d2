// A game with only the advert module. The tests close its window and fill its web server.
#pragma once

#include <map>

#include "engine/assets/AssetFiles.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "framework/adsystem/AdSystemBuilder.h"
#include "framework/adsystem/IAdWindow.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"

// An advert window that the test closes.
class TestAdWindow final : public Engine::Component, public Tarvik::IAdWindow {
public:
    // The window that was validated last. It is the test's only way to a window that the module
    // has created, and it reads as false once that window is destroyed.
    static inline Engine::Ref<TestAdWindow> Latest;
    // Static, so a test that turns it off would affect the next one if the constructor of
    // `AdSystemGame` didn't turn it on again.
    static inline bool CanShow = true;

    Engine::Ref<Tarvik::IInternalAdSystem> AdSystem;  // absent while the window is hidden
    std::shared_ptr<const Tarvik::IAdUnitState> Unit;
    Tarvik::InterstitialShow Show;
    Tarvik::AdEventPropertiesFactory CustomData;  // only set for rewarded videos

    bool Validate(Tarvik::IInternalAdSystem&) override {
        Latest = this;
        return true;
    }
    bool InitInterstitialLogic(Tarvik::IInternalAdSystem& adSystem,
                               std::shared_ptr<const Tarvik::IAdUnitState> unit,
                               const Tarvik::InterstitialShow& show) override {
        // `CustomData` is not touched here. `Close` takes a show for an interstitial only if
        // `DeInit` has cleared what an earlier rewarded video left.
        if (CanShow) AdSystem = &adSystem, Unit = std::move(unit), Show = show;
        return CanShow;
    }
    bool InitRewardedLogic(Tarvik::IInternalAdSystem& adSystem,
                           std::shared_ptr<const Tarvik::IAdUnitState> unit,
                           Tarvik::AdEventPropertiesFactory customData, const std::string& placementName,
                           bool trackInHistory) override {
        if (!CanShow) return false;
        AdSystem = &adSystem, Unit = std::move(unit), CustomData = std::move(customData);
        // Assigns the whole struct, so that flags of an earlier show, such as
        // `AsRewardedVideoFallback`, go back to their defaults.
        Show = {.PlacementName = placementName, .TrackInHistory = trackInHistory};
        return true;
    }
    // `Show` keeps its last value, so it doesn't tell whether the window is open; `AdSystem` does.
    void DeInit() override { AdSystem = {}, Unit = nullptr, CustomData = nullptr; }

    // Ends the show as a player or a broken clip would. Both values are copied first, because the
    // closing call may run `DeInit` or open the next advert in this window, which overwrites the
    // members. The analytics come first for the same reason: they still need `Unit`.
    void Close(bool withReward, bool loadingError = false, int clicks = 0) {
        const Engine::Ref<Tarvik::IInternalAdSystem> adSystem = AdSystem;
        const Tarvik::InterstitialShow show = Show;
        if (CustomData) {
            adSystem->SendRewardedClosedAnalyticsEvents(*Unit, clicks, CustomData(), loadingError);
            adSystem->CloseRewardedWindow(show.PlacementName, show.TrackInHistory, withReward, loadingError);
        } else {
            adSystem->SendInterstitialAdClosedAnalyticsEvents(*Unit, clicks, loadingError,
                                                              show.IsOfflineWatch);
            adSystem->CloseInterstitialWindow(show, loadingError, withReward);
        }
    }
};

// Set the callbacks in `Builder` first and then call `Start` or `Restart`, which build the module
// from it.
struct AdSystemGame : PlainGame, Engine::Referable {
    ScriptedHttp Http;
    std::map<std::string, std::string> Web;  // the server's files by name
    Tarvik::AdSystemBuilder Builder;
    std::unique_ptr<Tarvik::IAdSystem> Ads;
    // The module reads this through a callback, so a test can move the time without a restart.
    Engine::DateTime Now{Engine::DateParts{2026, 3, 4, 12}};  // a Wednesday
    std::string Saved;                                        // the module's state, as the game keeps it
    std::vector<std::string> Heard;   // "interstitial", "reward" or "no reward" for each show that has ended
    std::vector<std::string> Events;  // "name key=value key=value"
    std::map<std::string, std::string> Properties;
    // A part that does not turn up is no failure; a test that needs the error has to check for it
    // itself.
    std::vector<std::string> Expected;  // parts of errors that may be logged

    AdSystemGame() {
        TestAdWindow::CanShow = true;
        // The template below names this type as a component.
        Engine::Types::Add<TestAdWindow>("TestAdWindow");
        AddAsset("AdSystem/AdWindow.template", "AdWindow + TestAdWindow");
        Http.Answer = [this](Engine::HttpCall& call) { return Serve(call); };
        Builder.Remote.UrlCallback = [] { return std::string("http://web/ads"); };
        Builder.Analytics.AmplitudeLogEventCallback = [this](auto& name, auto& properties) {
            Events.push_back(name + ToText(properties));
        };
        Builder.Analytics.SetUserPropertyCallback = [this](auto& name, auto& value) {
            Properties[name] = value;
        };
        Builder.Sound.BackgroundMuteCallback = [](bool) {};
        Builder.State.SaveCallback = [this](auto& json) { Saved = json; };
        Builder.Time.GameTimeCallback = [this] { return Now; };
    }

    void TearDown() override {
        // Ends the module while the members that its callbacks write to still exist: those
        // declared after `Ads` would be destroyed before it. Errors logged on the way out are
        // checked, too.
        Ads = nullptr;
        for (const Engine::ConsoleLine& line : Console.Lines())
            if (line.Level == Engine::ConsoleLevel::Error &&
                std::none_of(Expected.begin(), Expected.end(),
                             [&](const std::string& part) { return line.Text.find(part) != line.Text.npos; }))
                ADD_FAILURE() << "An error was logged: " << line.Text;
    }

    // Starts the module with this config, which ships with the game, and with the state in `Saved`.
    void Start(const std::string& config = "{}") {
        AddAsset("AdSystem/adconfig.json", config);
        Restart();
    }
    // Acts like a new launch of the game: the saved state survives, the module doesn't. The new
    // module is built before the assignment destroys the old one, and the listeners have to be
    // added again because they belonged to the old one. The state is loaded before `Init`.
    void Restart() {
        Ads = Builder.Build();
        Ads->OnInterstitialAdClosedEvent.Add({this, [this] { Heard.push_back("interstitial"); }});
        Ads->OnRewardedVideoClosedEvent.Add(
            {this, [this](bool rewarded) { Heard.push_back(rewarded ? "reward" : "no reward"); }});
        Ads->LoadGlobalState(Saved);
        Ads->Init();
    }

    // Moves on in steps of half a second and lets the web server answer after each. Other times
    // are rounded up: 0.7 takes two steps and lasts a full second.
    void Wait(float seconds) {
        for (float passed = 0; passed < seconds; passed += 0.5f) {
            Game.Frame(0.5f);
            Http.Pump();
        }
    }
    void GoOffline(bool isOffline = true) {
        Engine::Device::Current().Network =
            isOffline ? Engine::Reachability::None : Engine::Reachability::LocalNetwork;
    }
    // Needs a window that has been validated and still exists.
    TestAdWindow& Window() { return *TestAdWindow::Latest; }
    // A hidden window may be kept for later, so it is not enough that one exists.
    bool IsWindowShown() { return TestAdWindow::Latest && TestAdWindow::Latest->AdSystem; }

    static void AddAsset(std::string path, std::string content) {
        Engine::AssetFiles::AddText(Engine::Assets::Current(), std::move(path), std::move(content));
    }
    // A picture that ships with the game as "AdSystem/house".
    static void AddEmbeddedPicture() {
        AddAsset("art/AdSystem-0.png", Picture(200, 200));
        // The page name and its size repeat those of the picture above. Configs name the picture
        // `house.png`, while the sprite is just `house`.
        AddAsset("art/AdSystem.sprites",
                 "page AdSystem-0.png 200 200\nhouse 0 0 0 200 200 0 0 200 200 0.5 0.5 1 0 0 0 0");
    }
    static std::string Picture(int width, int height) { return Engine::Picture(width, height).ToPng(); }

    std::string InCache(const std::string& name) const { return Folder / ("AdSystem/Cache/" + name); }
    // A folder that doesn't exist yet counts as empty.
    std::vector<std::string> CachedFiles() const {
        const std::string folder = Folder / "AdSystem/Cache";
        const Engine::FileSystem& files = Engine::FileSystem::Current();
        return files.FolderExists(folder) ? files.Files(folder) : std::vector<std::string>();
    }
    // Keeps the order of the calls and any repeats, so that a test can see a file requested twice.
    std::vector<std::string> Requested() const {
        std::vector<std::string> names;
        for (const auto& call : Http.Calls) names.emplace_back(Engine::FileName(call->Request.Url));
        return names;
    }

private:
    std::optional<Engine::HttpAnswer> Serve(const Engine::HttpCall& call) const {
        const auto file = Web.find(std::string(Engine::FileName(call.Request.Url)));
        if (file == Web.end()) return Engine::HttpAnswer{.Status = 404, .HttpError = true};
        return Engine::HttpAnswer{.Status = 200,
                                  .Body = file->second,
                                  .Headers = {{"Content-Length", Engine::ToText(file->second.size())}}};
    }
    // Each pair brings its own leading space, so the text can follow the event name directly, and
    // no properties give an empty text.
    static std::string ToText(const Tarvik::AdEventProperties& properties) {
        std::string text;
        for (const auto& [key, value] : properties) text += " " + key + "=" + Tarvik::ToText(value);
        return text;
    }
};
