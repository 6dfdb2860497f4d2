// Runs the tasks of one download's config packs, and saves the files when all tasks have succeeded.
#pragma once

#include <set>

#include "framework/configs/ConfigsPackProcessTask.h"

namespace Tarvik {

// The outcome of a download of configs, pack by pack.
struct ConfigsLoadingSummary {
    struct Node {
        ConfigsPackProcessStatus Status;
        bool IsEmbedded;
    };
    bool Success = false;
    std::map<std::string, Node> Statuses;

    // Can be called from any thread. nullptr until a download with EnableDetailedSummary is over.
    static std::shared_ptr<const ConfigsLoadingSummary> Latest();
    static void SetLatest(ConfigsLoadingSummary summary);
};

class ConfigsTaskQueue {
public:
    using Checksums = std::map<std::string, uint32_t>;  // by file name

    struct Result {
        bool Success = false;
        std::set<std::string> Packs;
        Checksums SavedEntries;
        std::map<std::string, std::shared_ptr<const IConfig>> ConfigsFromSave;
    };

    explicit ConfigsTaskQueue(const ConfigsSettings& settings) : _settings(settings) {}

    std::shared_ptr<ConfigsPackProcessTask> CreateTask(const std::string& pack);

    bool HasUnfinishedDownloads() const;
    bool IsOver() const;  // all tasks have finished, or one has failed
    bool HasBackgroundWork() const;

    // Does one step of one pack; false when this thread has none to do now.
    bool ProcessOnMainThread() { return ProcessTask(&ConfigsPackProcessTask::IsMainThreadRequired); }
    bool ProcessOnBackgroundThread() {
        return ProcessTask(&ConfigsPackProcessTask::IsBackgroundThreadRequired);
    }

    // To be called when the queue is over. Writes the files, or nothing when a pack has failed. `known` are the
    // checksums of the files in use so far.
    Result SaveResult(const Checksums& known);

private:
    const ConfigsPackProcessTask* FailedTask() const;
    bool ProcessTask(bool (ConfigsPackProcessTask::*isMine)() const);
    bool SaveConfigPackEntry(const std::string& pack, ConfigProcessData& config, const Checksums& known,
                             Result& result) const;

    const ConfigsSettings& _settings;
    std::vector<std::shared_ptr<ConfigsPackProcessTask>> _queue;
};

}  // namespace Tarvik
