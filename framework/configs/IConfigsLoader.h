// Gives the game its configs: the newest copy that was downloaded, or else the one that ships with it.
#pragma once

#include "engine/core/Service.h"
#include "engine/time/Promise.h"
#include "framework/configs/IConfig.h"

namespace Tarvik {

// `variant` names one of a config's files, such as that of a restaurant; most configs have a single file and
// no variant. The getters return nullptr when no file can be read.
class IConfigsLoader : public Engine::Service<IConfigsLoader> {
public:
    using ConfigRef = std::shared_ptr<const IConfig>;
    // Can change the element "root" of a config file before a record is read from that element; the returned
    // bool is ignored. Not called for records that come straight from a download.
    using Preprocessor =
        std::function<bool(Engine::XmlNode root, std::string_view configName, std::string_view variant)>;

    virtual ~IConfigsLoader() = default;

    template <class T>
    std::shared_ptr<const T> GetLatest(std::string_view variant = {}) {
        return std::dynamic_pointer_cast<const T>(GetLatest(Engine::TypeOf<T>(), variant));
    }
    // The copy that ships with the game.
    template <class T>
    std::shared_ptr<const T> GetEmbedded(std::string_view variant = {}) {
        return std::dynamic_pointer_cast<const T>(GetEmbedded(Engine::TypeOf<T>(), variant));
    }
    // Like GetLatest. `isOutdated` becomes true if the record ships with the game and DownloadNewestConfigs
    // hasn't succeeded yet for its pack.
    template <class T>
    std::shared_ptr<const T> GetOutdatable(bool& isOutdated, std::string_view variant = {}) {
        return std::dynamic_pointer_cast<const T>(GetOutdatable(Engine::TypeOf<T>(), isOutdated, variant));
    }
    // Forgets the record, so that the next reader parses the file anew.
    template <class T>
    void Unload(std::string_view variant = {}) {
        Unload(Engine::TypeOf<T>(), variant);
    }
    template <class T>
    bool HasConfigInSave(std::string_view variant = {}) {
        return HasConfigInSave(Engine::TypeOf<T>(), variant);
    }

    virtual ConfigRef GetLatest(const Engine::Type& config, std::string_view variant) = 0;
    virtual ConfigRef GetEmbedded(const Engine::Type&, std::string_view) { return nullptr; }
    virtual ConfigRef GetOutdatable(const Engine::Type& config, bool& isOutdated, std::string_view variant) {
        isOutdated = false;
        return GetLatest(config, variant);
    }
    virtual void Unload(const Engine::Type&, std::string_view) {}
    virtual bool HasConfigInSave(const Engine::Type&, std::string_view) { return false; }

    // Fetches all config packs, but not again within ConfigsSettings::RequestPeriod. Resolves also when the
    // download fails.
    virtual Engine::Promise<> DownloadNewestConfigs() { return Engine::Promise<>::Resolved(); }
    virtual bool CanStartDownloadNewConfigs() { return false; }
    virtual void ResetLastLoadTime() {}  // the next download may start at once

    // Forget the records that ship with the game, or the downloaded ones. Their next readers parse the files
    // anew.
    virtual void ClearEmbeddedConfigs() {}
    virtual void ClearSavedConfigs() {}
    virtual void SetConfigPreprocessor(Preprocessor preprocessor) = 0;
};

}  // namespace Tarvik
