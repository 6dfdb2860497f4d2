#include <thread>

#include "engine/app/Runtime.h"
#include "engine/core/Text.h"
#include "engine/platform/Zip.h"
#include "framework/configs/CdnConfigPackLoader.h"
#include "framework/configs/ConfigsLoader.h"
#include "tests/bench/Bench.h"
#include "tests/support/TempFolder.h"
#include "tests/support/TestServer.h"

using namespace Tarvik;

namespace {

struct Order {
    int32_t Time = 0;
    std::string Food;
    static void Describe(Engine::Fields<Order>& f) {
        f.Value("time", &Order::Time);
        f.Value("food", &Order::Food);
    }
};
struct OrdersConfig final : Config<OrdersConfig> {
    std::vector<Order> Orders;
    static void Describe(Engine::Fields<OrdersConfig>& f) {
        f.Element("root");
        f.List("order", &OrdersConfig::Orders);
    }
};

struct OneServer final : ICdnUtility {
    std::string Server;
    std::string GetBaseCdn(int index) override { return index == 0 ? Server : ""; }
    std::string GetUrlFromCache(const std::string& base, const std::string& url) override {
        return base + "/" + url;
    }
};

// Eight files of half a megabyte. They differ in each round, as unchanged files aren't saved again.
std::string Pack(int round) {
    std::vector<Engine::ZipEntry> files;
    for (int file = 0; file < 8; ++file) {
        std::string text = "<root>\n";
        for (int i = 0; text.size() < 512 * 1024; ++i)
            text +=
                Engine::Format("  <order time=\"{0}\" food=\"burger_with_cheese_{1}\"/>\n", i + round, file);
        files.push_back({Engine::Format("OrdersConfig_{0}.xml", file), text + "</root>"});
    }
    return Engine::WriteZip(files);
}

}  // namespace

void Bench::ConfigPacks() {
    TempFolder folder;
    Engine::Runtime game({.Headless = true, .DataFolder = folder.Path});
    std::string pack;
    TestServer server([&](const TestServer::Request&) { return TestServer::Answer{.Body = pack}; });
    OneServer cdn;
    cdn.Server = server.Url("");
    WebRequestManager web;
    CdnRequest request(cdn, web);
    ConfigsSettings settings;
    settings.Packs = {"Main", "Balance", "Locales", "Room", "Sound", "Version", "Tutorials", "Events"};
    settings.PackToLink = [](const std::string& name) { return name; };
    settings.RegisterConfig<OrdersConfig>("Balance");
    ConfigsLoader loader(VersionInfo(1, 0, 0, 0), settings);
    loader.SetPackLoader(std::make_unique<CdnConfigPackLoader>(loader.Settings(), request));

    // Other programs slow down single rounds, so the round whose slowest frame was fastest counts.
    double slowest = 1e9;
    for (int round = 0; round < 5; ++round) {
        pack = Pack(round);
        double slowestHere = 0;
        Engine::Promise<> download = loader.DownloadNewestConfigs();
        while (download.IsPending()) {
            slowestHere = std::max(slowestHere, Fastest(1, [&] { game.Frame(0.1f); }));
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        if (!loader.LatestSuccess()) std::abort();
        slowest = std::min(slowest, slowestHere);
    }
    Report("the slowest frame while all config packs are renewed", slowest * 1000, 1.4, "ms");
}
