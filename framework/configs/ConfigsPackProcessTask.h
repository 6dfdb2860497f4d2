// Unpacks one downloaded config pack, checks its files against their schemas, and reads them into records.
#pragma once

#include <atomic>

#include "framework/configs/ConfigsSettings.h"
#include "framework/configs/XmlValidator.h"

namespace Tarvik {

NAMED_ENUM(ConfigsPackProcessStatus, Downloading = 0, DownloadFailed = 1, ArchiveReady = 2, UnpackFailed = 3,
           Parsing = 4, ParsingFailed = 5, PrepareForProcessing = 6, Processing = 7, ProcessingFailed = 8,
           Loading = 9, LoadingFailed = 10, PrepareForFinish = 11, Finished = 12)

// One config file of a pack.
struct ConfigProcessData {
    std::string FileName;
    const ConfigSetup* Setup = nullptr;
    std::string Content;
    std::string RootPath;                           // the folder into which the file is saved
    std::shared_ptr<Engine::XmlDocument> Document;  // `Content`, parsed; freed once `Config` is read
    std::shared_ptr<const IConfig> Config;
};

// The main thread and a background thread work on a task in turn: its status says whose turn it is.
class ConfigsPackProcessTask {
public:
    using Status = ConfigsPackProcessStatus;

    const std::string Pack;
    std::vector<ConfigProcessData> Configs;

    ConfigsPackProcessTask(const ConfigsSettings& settings, std::string pack)
        : Pack(std::move(pack)), _settings(settings) {}

    // ---- For the pack loader, on the main thread: one of these calls ends the download.
    void ArchiveReady(std::shared_ptr<const std::string> data, std::string url);
    // There is nothing to unpack: either the copy on the device is still the newest (`fromCache`), or the server has no
    // pack.
    void PrepareForFinish(bool fromCache, std::string url);
    void DownloadFailed(std::string url);

    // ---- For the queue
    // Does one step; false when there is none to do.
    bool Process();

    Status CurrentStatus() const { return _status.load(std::memory_order_acquire); }
    bool IsFailed() const;
    bool IsFinished() const { return CurrentStatus() == Status::Finished; }
    bool IsMainThreadRequired() const;
    bool IsBackgroundThreadRequired() const;
    // Whether the server had no config of this pack that this game can use.
    bool IsEmbedded() const { return IsFinished() && Configs.empty() && !_fromCache; }

private:
    bool Step(Status status);
    void GoOn(Status status);
    void Fail(Status status);
    void UnpackArchive();
    void ParseConfig(ConfigProcessData& config);
    void PrepareForProcessingConfigs();
    void ProcessConfig(ConfigProcessData& config);
    bool IsValid(const ConfigProcessData& config);
    void LoadConfig(ConfigProcessData& config);
    void PrepareToFinishConfigs();
    void ForNext(void (ConfigsPackProcessTask::*step)(ConfigProcessData&), Status after);
    const ConfigSetup* WantedConfig(std::string_view fileName) const;

    const ConfigsSettings& _settings;
    std::atomic<Status> _status = Status::Downloading;
    std::string _url;
    bool _fromCache = false;
    std::shared_ptr<const std::string> _data;  // the archive
    std::unique_ptr<XmlValidator> _validator;
    size_t _next = 0;  // index of the next config to work on in the present status
};

}  // namespace Tarvik
