#include "framework/configs/ConfigsLoader.h"

#include "engine/app/Runtime.h"
#include "framework/app/EngineContext.h"
#include "framework/configs/ConfigExceptions.h"
#include "framework/events/EventManager.h"
#include "framework/serializer/XmlExtensions.h"
#include "framework/storage/XmlUtils.h"

namespace Tarvik {

using Engine::Promise;
using Engine::XmlDocument;
using Engine::XmlNode;

ConfigsLoader::ConfigsLoader(const VersionInfo& version, ConfigsSettings settings)
    : _clientVersion(version.ClientUniqueVer()), _settings(std::move(settings)) {
    EngineContext& host = EngineContext::Instance();
    host.AddUpdateCallback({this, &ConfigsLoader::ProcessTasks});
    host.AddDestroyCallback({this, &ConfigsLoader::StopBackgroundProcessing});
    Engine::Ref<ConfigsLoader> self = this;
    Engine::Runtime::Current().AlsoBusyWhile([self] { return self && self->IsWorking(); });
    ConfigsLoader::ResetLastLoadTime();
    if (_settings.EnableConfigs) LoadSavedEntries();
}

// Deletes a downloaded config, or the list of them. A failure is only logged.
static void Delete(const std::string& name, const std::string& folder) {
    try {
        XmlUtils::DeleteSavedXmlDocument(name, folder);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, false);
    }
}

// ---- Reading -----------------------------------------------------------------------------------------

static std::string FileNameOf(const Engine::Type& config, std::string_view variant) {
    return ConfigsUtils::GetUniqueConfigFileName(ConfigsSettings::NameOf(config), variant);
}

IConfigsLoader::ConfigRef ConfigsLoader::GetLatest(const Engine::Type& config, std::string_view variant) {
    const ConfigSetup* setup = _settings.TryCreateSetup(ConfigsSettings::NameOf(config));
    ConfigRef saved = setup ? GetFromSave(*setup, variant) : nullptr;
    return saved ? saved : GetEmbedded(config, variant);
}

IConfigsLoader::ConfigRef ConfigsLoader::GetOutdatable(const Engine::Type& config, bool& isOutdated,
                                                       std::string_view variant) {
    isOutdated = false;
    const ConfigSetup* setup = _settings.TryCreateSetup(ConfigsSettings::NameOf(config));
    if (!setup) return nullptr;
    if (ConfigRef saved = GetFromSave(*setup, variant)) return saved;
    isOutdated = !IsNewestConfigsDownloaded(setup->Pack);
    return GetEmbedded(config, variant);
}

IConfigsLoader::ConfigRef ConfigsLoader::GetEmbedded(const Engine::Type& config, std::string_view variant) {
    std::string fileName = FileNameOf(config, variant);
    {
        std::lock_guard guard(_lock);
        if (auto known = _embeddedConfigs.find(fileName); known != _embeddedConfigs.end())
            return known->second;
    }
    const ConfigSetup* setup = _settings.TryCreateSetup(ConfigsSettings::NameOf(config));
    if (!setup) return nullptr;
    auto document = XmlUtils::LoadXmlDocumentFromAssets(ConfigsUtils::GetEmbeddedConfigPath(*setup, variant));
    bool isAccepted = false;
    ConfigRef record = Parse(*setup, variant, document.get(), isAccepted);
    if (!isAccepted) return record;  // not kept, so that the next reader tries again
    std::lock_guard guard(_lock);
    return _embeddedConfigs.emplace(fileName, record).first->second;
}

IConfigsLoader::ConfigRef ConfigsLoader::GetFromSave(const ConfigSetup& setup, std::string_view variant) {
    std::string fileName = ConfigsUtils::GetUniqueConfigFileName(setup.Name, variant);
    {
        std::lock_guard guard(_lock);
        if (auto known = _configsFromSave.find(fileName); known != _configsFromSave.end())
            return known->second;
        if (!_savedEntries.contains(fileName)) return nullptr;
    }
    uint32_t checksum = 0;
    std::shared_ptr<XmlDocument> document = LoadSaved(fileName, checksum);
    bool isAccepted = false;
    ConfigRef record = Parse(setup, variant, document.get(), isAccepted);
    if (!isAccepted) return ForgetSaved(fileName, checksum), nullptr;

    std::lock_guard guard(_lock);
    auto entry = _savedEntries.find(fileName);
    if (entry == _savedEntries.end() || entry->second == checksum) return _configsFromSave[fileName] = record;
    // A newer config that a download has brought meanwhile is returned instead.
    auto newer = _configsFromSave.find(fileName);
    return newer == _configsFromSave.end() ? record : newer->second;
}

std::shared_ptr<XmlDocument> ConfigsLoader::LoadSaved(const std::string& fileName, uint32_t& checksum) {
    // While the thread of `_processor` writes, the file can be newer than `checksum`. LoadXmlDocument then
    // reads the backup, and must not put it in place of the new file.
    std::unique_lock noWriter(_saving, std::try_to_lock);
    {
        std::lock_guard guard(_lock);
        checksum = _savedEntries[fileName];
    }
    return XmlUtils::LoadXmlDocument(fileName, _settings.EnableEncryptConfigs, checksum,
                                     XmlUtils::GetDefaultDataDirectory(), noWriter.owns_lock())
        .Document;
}

void ConfigsLoader::ForgetSaved(const std::string& fileName, uint32_t checksum) {
    std::unique_lock noWriter(_saving, std::try_to_lock);
    if (!noWriter) return;  // another thread may be writing newer files
    {
        std::lock_guard guard(_lock);
        auto entry = _savedEntries.find(fileName);
        if (entry == _savedEntries.end() || entry->second != checksum) return;
        _savedEntries.erase(entry);
    }
    Delete(fileName, XmlUtils::GetDefaultDataDirectory());
}

IConfigsLoader::ConfigRef ConfigsLoader::Parse(const ConfigSetup& setup, std::string_view variant,
                                               const XmlDocument* document, bool& isAccepted) {
    if (!document || document->Root().Name() != "root") return nullptr;
    try {
        if (_preprocessor) _preprocessor(document->Root(), setup.Name, variant);
        std::shared_ptr<IConfig> record = setup.Create();
        isAccepted = record->Load(document->Root());
        return record;
    } catch (...) {
        std::string fileName = ConfigsUtils::GetUniqueConfigFileName(setup.Name, variant);
        Log::TraceException(ConfigParseException(fileName, std::current_exception()), true);
        return nullptr;
    }
}

void ConfigsLoader::Unload(const Engine::Type& config, std::string_view variant) {
    std::lock_guard guard(_lock);
    _configsFromSave.erase(FileNameOf(config, variant));
    _embeddedConfigs.erase(FileNameOf(config, variant));
}

bool ConfigsLoader::HasConfigInSave(const Engine::Type& config, std::string_view variant) {
    std::lock_guard guard(_lock);
    return _savedEntries.contains(FileNameOf(config, variant));
}

void ConfigsLoader::ClearEmbeddedConfigs() {
    std::lock_guard guard(_lock);
    _embeddedConfigs.clear();
}
void ConfigsLoader::ClearSavedConfigs() {
    std::lock_guard guard(_lock);
    _configsFromSave.clear();
}

bool ConfigsLoader::IsNewestConfigsDownloaded(const std::string& pack) {
    std::lock_guard guard(_lock);
    return _downloadedConfigsPacks.contains(pack);
}
bool ConfigsLoader::LatestSuccess() {
    std::lock_guard guard(_lock);
    return _latestSuccess;
}

// ---- Downloading -------------------------------------------------------------------------------------

static double Now() {
    return Engine::Clock::Current().RealTime();
}

void ConfigsLoader::ResetLastLoadTime() {
    _lastRequestTime = -(_settings.RequestPeriod.Sec() + 1);
}

bool ConfigsLoader::IsDownloadAllowedByTime() const {
    double period = _settings.RequestPeriod.Sec();
    return period == 0 || _lastRequestTime + period <= Now();
}

bool ConfigsLoader::CanStartDownloadNewConfigs() {
    return _settings.EnableConfigs && _packLoader && IsDownloadAllowedByTime() && !_queue;
}

Promise<> ConfigsLoader::DownloadNewestConfigs() {
    if (!IsDownloadAllowedByTime()) return Promise<>::Resolved();
    _lastRequestTime = Now();
    if (_queue) return _queue->HasUnfinishedDownloads() ? _commonPromise : Promise<>::Resolved();
    if (!_settings.EnableConfigs || !_packLoader) {
        std::lock_guard guard(_lock);
        _downloadedConfigsPacks.insert(_settings.Packs.begin(), _settings.Packs.end());
        return Promise<>::Resolved();
    }
    _commonPromise = {};
    _queue = std::make_shared<ConfigsTaskQueue>(_settings);
    Promise<> promise = _commonPromise;
    std::vector<std::shared_ptr<ConfigsPackProcessTask>> tasks;
    for (const std::string& pack : _settings.Packs) tasks.push_back(_queue->CreateTask(pack));
    for (const auto& task : tasks) StartDownloadNewestConfigs(task);
    return promise;
}

void ConfigsLoader::StartDownloadNewestConfigs(const std::shared_ptr<ConfigsPackProcessTask>& task) {
    Engine::Ref<ConfigsLoader> self = this;
    auto goOn = [self] {
        if (self) self->TryStartProcessing();
    };
    auto fail = [task, goOn](const std::exception& failure) {
        Log::TraceException(
            ConfigPackDownloadException(task->Pack, std::make_exception_ptr(Engine::Error(failure.what()))),
            true);
        task->DownloadFailed("");
        goOn();
    };
    bool isCurrent = LatestSuccess() && IsNewestConfigsDownloaded(task->Pack);
    Promise<>::Resolved()
        .Then([&] { return _packLoader->DownloadConfigPacks(task, isCurrent); })
        .Catch(fail)
        .Then(goOn);
}

void ConfigsLoader::TryStartProcessing() {
    if (!_queue || _processor || _queue->HasUnfinishedDownloads()) return;
    Log::Trace(LogTag::Configs, "All config packs have arrived");
    std::string folder = XmlUtils::GetDefaultDataDirectory();
    _processor = std::make_unique<ConfigsProcessor>(
        _queue, [this, folder](ConfigsTaskQueue& queue) { UpdateState(queue, folder); });
}

void ConfigsLoader::ProcessTasks() {
    if (!_processor) return;
    _processor->ProcessOnMainThread();
    if (!_processor->IsFinished()) return;
    _processor.reset();
    _queue.reset();
    Promise<> done = std::exchange(_commonPromise, {});
    done.Resolve();
    EventManager::Fire(Configs_Updated());
}

void ConfigsLoader::StopBackgroundProcessing() {
    if (_processor) _processor->Stop();
}

// ---- Saved files -------------------------------------------------------------------------------------

void ConfigsLoader::UpdateState(ConfigsTaskQueue& queue, const std::string& folder) {
    std::lock_guard writer(_saving);
    ConfigsTaskQueue::Result result;
    try {
        std::unique_lock guard(_lock);
        ConfigsTaskQueue::Checksums known = _savedEntries;
        guard.unlock();
        result = queue.SaveResult(known);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
    }
    {
        std::lock_guard guard(_lock);
        _latestSuccess = result.Success;
        if (!result.Success) return;
        _downloadedConfigsPacks.merge(result.Packs);
        for (const auto& [fileName, checksum] : result.SavedEntries) _savedEntries[fileName] = checksum;
        for (auto& [fileName, record] : result.ConfigsFromSave) _configsFromSave[fileName].swap(record);
    }
    Log::Trace(LogTag::Configs, "The configs are saved in " + folder);
    SaveSavedEntries(folder);
}

void ConfigsLoader::SaveSavedEntries(const std::string& folder) {
    XmlDocument document;
    XmlNode root = document.MakeRoot("root");
    {
        std::lock_guard guard(_lock);
        AddAttrValue(root, "client", _clientVersion);
        AddNonDefaultValue(root, "edition", _settings.Edition, "");
        for (const auto& [fileName, checksum] : _savedEntries) {
            XmlNode config = root.Add("config");
            AddAttrValue(config, "name", fileName);
            AddAttrValue(config, "crc32", checksum);
        }
        for (const std::string& pack : _downloadedConfigsPacks) AddAttrValue(root.Add("pack"), "name", pack);
    }
    const std::string& name = _settings.ConfigsFilename;
    XmlSaveResult saved =
        XmlUtils::SaveXmlDocument(document, name, _settings.EnableEncryptConfigs, true, folder);
    if (saved.Success()) return;
    Log::TraceException(ConfigPackProcessException(name, saved.Exception()), true);
    Delete(name, folder);
}

void ConfigsLoader::LoadSavedEntries() {
    const std::string& name = _settings.ConfigsFilename;
    XmlLoadResult result = XmlUtils::LoadXmlDocument(name, _settings.EnableEncryptConfigs, 0);
    if (result.Type == XmlLoadResultType::NotFound) return;
    try {
        XmlNode root = result.Success() ? result.Document->Root() : XmlNode();
        if (root.Name() != "root" || GetAttrValue(root, "client", 0) != _clientVersion ||
            GetAttrValue(root, "edition", "") != _settings.Edition)
            throw Engine::Error("of another version of the game, or damaged");
        for (XmlNode config : root.Children("config"))
            _savedEntries[GetNotEmptyStringAttr(config, "name")] = GetAttrValue(config, "crc32", uint32_t(0));
        for (XmlNode pack : root.Children("pack"))
            _downloadedConfigsPacks.insert(GetNotEmptyStringAttr(pack, "name"));
    } catch (const std::exception&) {
        _savedEntries.clear();
        _downloadedConfigsPacks.clear();
        Delete(name, XmlUtils::GetDefaultDataDirectory());
    }
}

}  // namespace Tarvik
