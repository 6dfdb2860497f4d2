/*
 * Holds the tasks of one round of downloads, one for each pack, and lets the two threads ask for a
 * step that is theirs. The packs succeed or fail together: one failed task ends the round for all
 * of them. When the queue is over, SaveResult writes the files and hands out their records and
 * checksums.
 */
#include "framework/configs/ConfigsTaskQueue.h"

#include <mutex>

#include "engine/platform/Files.h"
#include "framework/configs/ConfigExceptions.h"
#include "framework/logger/Log.h"
#include "framework/storage/XmlUtils.h"
#include "framework/utils/EncodingUtils.h"
#include "framework/utils/HashUtils.h"

namespace Tarvik {

using Task = ConfigsPackProcessTask;

static std::mutex SummaryLock;
static std::shared_ptr<const ConfigsLoadingSummary> LatestSummary;

std::shared_ptr<const ConfigsLoadingSummary> ConfigsLoadingSummary::Latest() {
    std::lock_guard guard(SummaryLock);
    return LatestSummary;
}
void ConfigsLoadingSummary::SetLatest(ConfigsLoadingSummary summary) {
    std::lock_guard guard(SummaryLock);
    // Replaces the whole object instead of changing it, so a caller that still holds an earlier
    // summary can go on reading it without the lock.
    LatestSummary = std::make_shared<const ConfigsLoadingSummary>(std::move(summary));
}

std::shared_ptr<Task> ConfigsTaskQueue::CreateTask(const std::string& pack) {
    for (const auto& task : _queue)
        if (task->Pack == pack) throw Engine::Error("The config pack \"" + pack + "\" is under way already");
    return _queue.emplace_back(std::make_shared<Task>(_settings, pack));
}

bool ConfigsTaskQueue::HasUnfinishedDownloads() const {
    return std::ranges::any_of(_queue, [](const auto& task) {
        return task->CurrentStatus() == ConfigsPackProcessStatus::Downloading;
    });
}

bool ConfigsTaskQueue::HasBackgroundWork() const {
    // A queue that is over still counts as work, because the processor's thread has yet to save
    // the result.
    return IsOver() ||
           std::ranges::any_of(_queue, [](const auto& task) { return task->IsBackgroundThreadRequired(); });
}

const Task* ConfigsTaskQueue::FailedTask() const {
    auto failed = std::ranges::find_if(_queue, [](const auto& task) { return task->IsFailed(); });
    return failed == _queue.end() ? nullptr : failed->get();
}

bool ConfigsTaskQueue::IsOver() const {
    // One failure is enough, even while other packs are still downloading. An empty queue is over
    // at once.
    return FailedTask() || std::ranges::all_of(_queue, [](const auto& task) { return task->IsFinished(); });
}

bool ConfigsTaskQueue::ProcessTask(bool (Task::*isMine)() const) {
    if (FailedTask()) return false;
    // any_of stops at the first task that has done a step, so a call does at most one step.
    return std::ranges::any_of(_queue,
                               [&](const auto& task) { return ((*task).*isMine)() && task->Process(); });
}

ConfigsTaskQueue::Result ConfigsTaskQueue::SaveResult(const Checksums& known) {
    Result result{.Success = true};
    if (const Task* failed = FailedTask()) {
        Log::TraceErrorFormat(LogTag::Configs, "ConfigsLoader: processing new configs failed: {0} = {1}",
                              failed->Pack, failed->CurrentStatus());
        result.Success = false;
    }
    for (const auto& task : _queue) {
        // After a failed task or a failed save, && skips the remaining files. Files written before
        // that stay on the device, but the caller gets an empty Result without their checksums.
        for (ConfigProcessData& config : task->Configs)
            result.Success = result.Success && SaveConfigPackEntry(task->Pack, config, known, result);
        result.Packs.insert(task->Pack);
    }
    if (_settings.EnableDetailedSummary) {
        ConfigsLoadingSummary summary{result.Success, {}};
        for (const auto& task : _queue)
            summary.Statuses[task->Pack] = {task->CurrentStatus(), task->IsEmbedded()};
        ConfigsLoadingSummary::SetLatest(std::move(summary));
    }
    return result.Success ? result : Result();
}

static std::optional<uint32_t> ChecksumOf(const std::string& path, bool encrypted) {
    Engine::FileSystem& files = Engine::FileSystem::Current();
    if (!files.Exists(path)) return {};
    // Taken from the decoded text, so that it can be compared with the checksum of Content.
    return HashUtils::Crc32String(
        EncodingUtils::TryToDecodeStringFromBase64(files.Read(path), path, encrypted));
}

bool ConfigsTaskQueue::SaveConfigPackEntry(const std::string& pack, ConfigProcessData& config,
                                           const Checksums& known, Result& result) const {
    std::exception_ptr failure;
    uint32_t checksum = HashUtils::Crc32String(config.Content);
    try {
        // Only a file with its known checksum may become the backup: a file that a killed run has left must
        // not replace a good backup.
        auto counts = known.find(config.FileName);
        std::optional<uint32_t> present =
            ChecksumOf(Engine::JoinPath(config.RootPath, config.FileName), _settings.EnableEncryptConfigs);
        bool isGood = counts != known.end() && present == counts->second;
        // Say the known checksum is 5 and the new one 9. A present file with 5 is replaced and may
        // become the backup; one with 7 is replaced without that. If known, present and new are
        // all 5, nothing is written.
        if (!isGood || present != checksum)
            failure = XmlUtils::SaveXmlContent(config.Content, config.FileName,
                                               _settings.EnableEncryptConfigs, isGood, config.RootPath)
                          .Exception();
        std::string().swap(config.Content);  // frees its memory
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        Log::TraceException(ConfigPackProcessException(pack, failure), true);
        return false;
    }
    result.SavedEntries[config.FileName] = checksum;
    // The record is moved out and Content was emptied above, so a task's configs can be saved only
    // once.
    result.ConfigsFromSave[config.FileName] = std::move(config.Config);
    return true;
}

}  // namespace Tarvik
