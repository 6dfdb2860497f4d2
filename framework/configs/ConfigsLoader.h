// Reads the game's configs, both downloaded ones and those that ship with the game, and downloads newer ones.
#pragma once

#include <mutex>

#include "framework/app/VersionInfo.h"
#include "framework/configs/ConfigsProcessor.h"
#include "framework/configs/IConfigPackLoader.h"
#include "framework/configs/IConfigsLoader.h"

namespace Tarvik {

// Fired on the main thread when a download of configs is over, also after a failure.
struct Configs_Updated {};

class ConfigsLoader : public IConfigsLoader, public Engine::Referable {
public:
    ConfigsLoader(const VersionInfo& version, ConfigsSettings settings);
    ~ConfigsLoader() override { StopBackgroundProcessing(); }
    // Without a pack loader nothing is downloaded.
    void SetPackLoader(std::unique_ptr<IConfigPackLoader> packLoader) { _packLoader = std::move(packLoader); }

    const ConfigsSettings& Settings() const { return _settings; }
    bool IsNewestConfigsDownloaded(const std::string& pack);
    bool LatestSuccess();

    using IConfigsLoader::GetEmbedded;
    using IConfigsLoader::GetLatest;
    using IConfigsLoader::GetOutdatable;
    using IConfigsLoader::HasConfigInSave;
    using IConfigsLoader::Unload;
    ConfigRef GetLatest(const Engine::Type& config, std::string_view variant) override;
    ConfigRef GetEmbedded(const Engine::Type& config, std::string_view variant) override;
    ConfigRef GetOutdatable(const Engine::Type& config, bool& isOutdated, std::string_view variant) override;
    void Unload(const Engine::Type& config, std::string_view variant) override;
    bool HasConfigInSave(const Engine::Type& config, std::string_view variant) override;

    Engine::Promise<> DownloadNewestConfigs() override;
    bool CanStartDownloadNewConfigs() override;
    void ResetLastLoadTime() override;

    void ClearEmbeddedConfigs() override;
    void ClearSavedConfigs() override;
    void SetConfigPreprocessor(Preprocessor preprocessor) override {
        _preprocessor = std::move(preprocessor);
    }

private:
    using Configs = std::map<std::string, ConfigRef>;  // by file name

    // ---- Reading
    ConfigRef GetFromSave(const ConfigSetup& setup, std::string_view variant);
    std::shared_ptr<Engine::XmlDocument> LoadSaved(const std::string& fileName, uint32_t& checksum);
    void ForgetSaved(const std::string& fileName, uint32_t checksum);
    // Returns nullptr for a file that can't be read. `isAccepted` receives what the record's `Load` returns.
    ConfigRef Parse(const ConfigSetup& setup, std::string_view variant, const Engine::XmlDocument* document,
                    bool& isAccepted);

    // ---- Downloading
    bool IsDownloadAllowedByTime() const;
    void StartDownloadNewestConfigs(const std::shared_ptr<ConfigsPackProcessTask>& task);
    void TryStartProcessing();
    void ProcessTasks();
    void StopBackgroundProcessing();
    bool IsWorking() const { return _processor && _processor->IsWorking(); }

    // ---- Saved files
    void UpdateState(ConfigsTaskQueue& queue, const std::string& folder);
    void LoadSavedEntries();
    void SaveSavedEntries(const std::string& folder);

    const int32_t _clientVersion;
    const ConfigsSettings _settings;
    std::unique_ptr<IConfigPackLoader> _packLoader;
    Preprocessor _preprocessor;

    std::shared_ptr<ConfigsTaskQueue> _queue;
    std::unique_ptr<ConfigsProcessor> _processor;
    Engine::Promise<> _commonPromise;
    double _lastRequestTime = 0;

    // Locked by the thread of `_processor` while it writes config files. Other threads only try to lock it.
    std::mutex _saving;

    std::mutex _lock;  // guards the fields below
    Configs _embeddedConfigs, _configsFromSave;
    ConfigsTaskQueue::Checksums _savedEntries;
    std::set<std::string> _downloadedConfigsPacks;
    bool _latestSuccess = false;
};

}  // namespace Tarvik
