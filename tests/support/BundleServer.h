// A web server with bundles, and a small game that downloads them.
#pragma once

#include "engine/assets/Bundle.h"
#include "engine/assets/TextAsset.h"
#include "engine/platform/Files.h"
#include "framework/app/VersionInfo.h"
#include "framework/bundles/AssetBundleLoader.h"
#include "framework/cdn/CdnRequest.h"
#include "tests/support/PlainGame.h"
#include "tests/support/TestServer.h"

inline std::string TextBundle(const std::string& name, const std::string& text) {
    Engine::BundleFile file{name + ".txt", text};
    return Engine::WriteBundle({&file, 1});
}

// Serves "bundles.xml" and each bundle under its name.
class BundleServer {
public:
    std::map<std::string, std::string> Files;  // may change only while no request is under way
    std::string Version = Tarvik::VersionInfo::ClientVerString();
    TestServer::Handler Trouble;  // replaces some answers; Status 0 stands for the usual answer

    void Add(const std::string& name, const std::string& bytes) {
        Files[name] = bytes;
        WriteList();
    }
    void WriteList() {
        std::string list = "<root version='" + Version + "'>";
        for (const auto& [name, bytes] : Files)
            if (name != "bundles.xml")
                list += "<bundle name='" + name + "' size='" + std::to_string(bytes.size()) + "' hash='" +
                        Engine::BundleHash::Of(bytes).ToText() + "'/>";
        Files["bundles.xml"] = list + "</root>";
    }

    void WriteTo(const std::string& folder) const {
        for (const auto& [name, bytes] : Files)
            Engine::FileSystem::Current().Write(folder + "/" + name, bytes);
    }

    std::string Url() const { return _server.Url("/cdn"); }
    int CountOf(const std::string& name) const {
        int count = 0;
        for (const TestServer::Request& request : _server.Requests()) count += request.Path == "/cdn/" + name;
        return count;
    }

private:
    TestServer::Answer Serve(const TestServer::Request& request) const {
        if (Trouble)
            if (TestServer::Answer answer = Trouble(request); answer.Status) return answer;
        auto file = Files.find(request.Path.substr(std::string("/cdn/").size()));
        return file == Files.end() ? TestServer::Answer{.Status = 404}
                                   : TestServer::Answer{.Body = file->second};
    }

    TestServer _server{[this](const TestServer::Request& request) { return Serve(request); }};
};

struct TestCdn final : Tarvik::ICdnUtility {
    std::vector<std::string> Servers;

    std::string GetBaseCdn(int index) override {
        return size_t(index) < Servers.size() ? Servers[index] : "";
    }
    std::string GetUrlFromCache(const std::string& base, const std::string& url) override {
        return base + "/" + url;
    }
};

struct TestBundleInfo final : Tarvik::IBundleInfoProvider {
    Engine::OrderedMap<std::string, std::string> Tags;  // each bundle's tag, the name of its group
    std::map<std::string, std::string> Shipped;         // paths of the bundles that need no server, by bundle
    std::string ShippedFolder;                          // folder with the shipped bundles and their list

    std::string GetBundlesInfoUrl(Tarvik::BundlesType) override { return "bundles.xml"; }
    Tarvik::BundlesSource GetBundleSource(const std::string& name) override {
        return Shipped.contains(name) ? Tarvik::BundlesSource::Client : Tarvik::BundlesSource::CDN;
    }
    std::string GetBundleUrl(Tarvik::BundlesType, Tarvik::BundlesSource source,
                             const std::string& name) override {
        return source == Tarvik::BundlesSource::Client ? Shipped[name] : name;
    }
    std::string GetShippedPath(Tarvik::BundlesType, const std::string& name) override {
        return ShippedFolder.empty() ? "" : ShippedFolder + "/" + name;
    }
    std::vector<std::string> GetBundlesForTag(const std::string& tag) override {
        std::vector<std::string> names;
        for (const auto& [name, itsTag] : Tags)
            if (itsTag == tag) names.push_back(name);
        return names;
    }
    std::string GetTagForBundle(const std::string& name) override {
        return Tags.Contains(name) ? Tags[name] : "";
    }
};

struct BundlesGame : PlainGame {
    BundleServer Server;
    TestCdn Cdn;
    Tarvik::WebRequestManager Web;
    Tarvik::CdnRequest Request{Cdn, Web};
    TestBundleInfo Info;
    uint64_t FreeSpace = UINT64_MAX;
    Tarvik::BundlesHolder Holder{false};

    void SetUp() override { Cdn.Servers = {Server.Url()}; }

    void Step() {
        if (Game.IsBusyOutside()) std::this_thread::sleep_for(std::chrono::milliseconds(2));
        Game.Frame(0.002f);
    }
    // Returns an empty text if the promise succeeds within 2000 frames, otherwise what went wrong.
    template <class T>
    std::string Wait(const Engine::Promise<T>& promise) {
        for (int i = 0; i < 2000 && promise.IsPending(); ++i) Step();
        if (promise.IsPending()) return "still waiting";
        try {
            promise.Result();
            return "";
        } catch (const std::exception& failure) {
            return failure.what();
        }
    }
};
