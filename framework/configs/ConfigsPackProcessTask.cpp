/*
 * Takes one config pack from the downloaded archive to loaded records, in small steps, one for
 * each call of Process. The status is both the place in this chain and the hand-over between
 * threads: the two Prepare steps run on the main thread, the other steps on the background thread.
 * Configs carries the files from step to step. A failure in one file fails the whole pack and
 * drops all its files.
 */
#include "framework/configs/ConfigsPackProcessTask.h"

#include "engine/platform/Files.h"
#include "engine/platform/Zip.h"
#include "framework/configs/ConfigExceptions.h"
#include "framework/logger/Log.h"
#include "framework/serializer/NewerNames.h"
#include "framework/storage/XmlUtils.h"

namespace Tarvik {

using enum ConfigsPackProcessStatus;

void ConfigsPackProcessTask::ArchiveReady(std::shared_ptr<const std::string> data, std::string url) {
    Log::Trace(LogTag::Configs, "Downloaded " + url);
    _data = std::move(data);
    _url = std::move(url);
    GoOn(Status::ArchiveReady);
}

// Skips the steps from unpacking to loading. Configs stays empty, so once the task is finished
// IsEmbedded depends on fromCache alone.
void ConfigsPackProcessTask::PrepareForFinish(bool fromCache, std::string url) {
    _fromCache = fromCache;
    _url = std::move(url);
    GoOn(Status::PrepareForFinish);
}

void ConfigsPackProcessTask::DownloadFailed(std::string url) {
    _url = std::move(url);
    Fail(Status::DownloadFailed);
}

bool ConfigsPackProcessTask::IsFailed() const {
    Status status = CurrentStatus();
    // Status:: is needed where a method has the same name, as DownloadFailed does: inside the
    // class the method hides the enumerator.
    return status == Status::DownloadFailed || status == UnpackFailed || status == ParsingFailed ||
           status == ProcessingFailed || status == LoadingFailed;
}

bool ConfigsPackProcessTask::IsMainThreadRequired() const {
    Status status = CurrentStatus();
    return status == PrepareForProcessing || status == Status::PrepareForFinish;
}

bool ConfigsPackProcessTask::IsBackgroundThreadRequired() const {
    Status status = CurrentStatus();
    return status == Status::ArchiveReady || status == Parsing || status == Processing || status == Loading;
}

// _next is reset before the store with release order. A thread that reads the new status with
// acquire order also sees the reset index and everything written to the task before it.
void ConfigsPackProcessTask::GoOn(Status status) {
    _next = 0;
    _status.store(status, std::memory_order_release);
}

// Clearing Configs destroys the very config that a step is working on, so a step must not touch
// its ConfigProcessData after this call.
void ConfigsPackProcessTask::Fail(Status status) {
    Configs.clear();
    _data.reset();
    _validator.reset();
    GoOn(status);
}

bool ConfigsPackProcessTask::Process() {
    Status status = CurrentStatus();
    try {
        return Step(status);
    } catch (...) {
        const std::string& subject = status == Status::ArchiveReady ? _url : Pack;
        Log::TraceException(ConfigPackProcessException(subject, std::current_exception()), true);
        // The status from before the step decides. PrepareForProcessing (6) and Processing (7) lie
        // below Loading (9) and give ProcessingFailed; Loading and PrepareForFinish (11) give
        // LoadingFailed.
        Fail(status == Status::ArchiveReady ? UnpackFailed
             : status == Parsing            ? ParsingFailed
             : status < Loading             ? ProcessingFailed
                                            : LoadingFailed);
        return true;
    }
}

bool ConfigsPackProcessTask::Step(Status status) {
    switch (status) {
        case Status::ArchiveReady:
            UnpackArchive();
            return true;
        case Parsing:
            ForNext(&ConfigsPackProcessTask::ParseConfig, PrepareForProcessing);
            return true;
        case PrepareForProcessing:
            PrepareForProcessingConfigs();
            return true;
        case Processing:
            ForNext(&ConfigsPackProcessTask::ProcessConfig, Loading);
            return true;
        case Loading:
            ForNext(&ConfigsPackProcessTask::LoadConfig, Status::PrepareForFinish);
            return true;
        case Status::PrepareForFinish:
            PrepareToFinishConfigs();
            return true;
        default:
            return false;
    }
}

// Handles one config per call and changes the status in a further call: two configs take three
// calls, an empty pack takes one. If a step fails the task, the failed status ends the round
// early.
void ConfigsPackProcessTask::ForNext(void (ConfigsPackProcessTask::*step)(ConfigProcessData&), Status after) {
    if (_next < Configs.size())
        (this->*step)(Configs[_next++]);
    else
        GoOn(after);
}

const ConfigSetup* ConfigsPackProcessTask::WantedConfig(std::string_view fileName) const {
    std::string name, variant;
    // The dot is tested first, because "._TasksConfig.xml" would otherwise pass as a name with two
    // parts.
    if (fileName.starts_with('.') || !ConfigsUtils::TryParseConfigFileName(fileName, name, variant))
        return nullptr;
    const ConfigSetup* setup = _settings.TryCreateSetup(name);
    return setup && setup->Pack == Pack ? setup : nullptr;
}

void ConfigsPackProcessTask::UnpackArchive() {
    for (Engine::ZipEntry& entry : Engine::ReadZip(*_data)) {
        std::string_view fileName = Engine::FileName(entry.Name);
        const ConfigSetup* setup = WantedConfig(fileName);
        if (!setup) continue;
        constexpr std::string_view ByteOrderMark = "\xEF\xBB\xBF";
        // Content is parsed, hashed and saved later just as it is stored here, so the mark has to
        // go now.
        if (entry.Bytes.starts_with(ByteOrderMark)) entry.Bytes.erase(0, ByteOrderMark.size());
        Configs.push_back({std::string(fileName), setup, std::move(entry.Bytes)});
    }
    _data.reset();
    GoOn(Parsing);
}

void ConfigsPackProcessTask::ParseConfig(ConfigProcessData& config) {
    XmlLoadResult result = XmlUtils::LoadXmlDocumentFromText(config.Content, config.FileName, false, 0);
    config.Document = result.Document;
    if (result.Success()) return;
    Log::TraceException(ConfigParseException(config.FileName, result.Exception()), true);
    Fail(ParsingFailed);
}

// Whether the file's version is above that of this game's record. Then this game keeps the copy that it has.
static bool IsForNewerGame(const ConfigProcessData& config) {
    return config.Setup->Record &&
           CustomXmlParser::ParseVersionFromXml(config.Document->Root()) > config.Setup->Record->Version;
}

void ConfigsPackProcessTask::PrepareForProcessingConfigs() {
    // With a record of version 3, files of versions 2 and 3 stay and one of version 4 goes. This
    // comes first, so that no schema is preloaded for a dropped file.
    std::erase_if(Configs, IsForNewerGame);
    _validator = std::make_unique<XmlValidator>();
    if (_settings.EnableRuntimeValidate)
        for (const ConfigProcessData& config : Configs)
            _validator->PreloadSchemaSet(ConfigsUtils::GetSchemaPath(config.Setup->Name));
    GoOn(Processing);
}

// Checks the file against its schema, without the names that this game doesn't know: a newer game may know
// them.
bool ConfigsPackProcessTask::IsValid(const ConfigProcessData& config) {
    // The text is parsed a second time because Remove changes the tree, while LoadConfig still
    // reads the untouched Document.
    Engine::XmlDocument known = Engine::XmlDocument::Parse(config.Content, config.FileName);
    if (config.Setup->Record)
        for (const std::string& name : NewerNames::Remove(*config.Setup->Record, known.Root()))
            Log::TraceWarningFormat(LogTag::Configs, "{0}: this game doesn't know {1}", config.FileName,
                                    name);
    return _validator->ValidateXmlDocument(config.FileName, known,
                                           ConfigsUtils::GetSchemaPath(config.Setup->Name));
}

void ConfigsPackProcessTask::ProcessConfig(ConfigProcessData& config) {
    if (config.Document->Root().Name() != "root" || (_settings.EnableRuntimeValidate && !IsValid(config)))
        Fail(ProcessingFailed);
}

void ConfigsPackProcessTask::LoadConfig(ConfigProcessData& config) {
    std::shared_ptr<IConfig> record = config.Setup->Create();
    // With validation on, a false from Load throws, and Process turns that into LoadingFailed.
    // With it off, the record is kept all the same.
    if (!record->Load(config.Document->Root()) && _settings.EnableRuntimeValidate)
        throw ConfigParseException(config.FileName);
    config.Config = std::move(record);
    config.Document.reset();
}

void ConfigsPackProcessTask::PrepareToFinishConfigs() {
    _validator.reset();
    std::string folder = XmlUtils::GetDefaultDataDirectory();
    for (ConfigProcessData& config : Configs) config.RootPath = folder;
    // This comes last: once the pack is finished, its files may be saved, and that needs RootPath.
    GoOn(Finished);
}

}  // namespace Tarvik
