// Uploads the player's progress to the cloud, unless the copy that is there should be kept.
#pragma once

#include <functional>
#include <optional>

#include "engine/time/Task.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

class StateData;

// A copy of the player's progress, as the cloud stores it.
struct StateStorage {
    std::string clientVersion;  // the version of the game that wrote the copy
    int32_t stateVersion = 0;   // the version of the copy's format
    std::shared_ptr<StateData> body;

    static void Describe(Engine::Fields<StateStorage>& f);
};

struct DownloadStateResult {
    std::optional<StateStorage> RemoteState;
    int32_t EntityVersion = 0;
};

struct StateUploadResult {
    StateUploadStatus Status = StateUploadStatus::Unspecified;
    int32_t NewVersion = 0;                        // the version of the copy in the cloud; 0 if unknown
    std::shared_ptr<const StateData> RemoteState;  // the cloud's copy; only set if `ShouldReplace`
    std::string UserId;                            // the player to whom the copy belongs

    bool IsValid() const { return Status != StateUploadStatus::Unspecified; }
    bool ShouldReplace() const { return Status == StateUploadStatus::ConflictResolvedByRemote; }
    bool IsFromFuture() const {
        return Status == StateUploadStatus::FutureClientVersion ||
               Status == StateUploadStatus::FutureStateVersion;
    }
    bool CanUpdateLocalVersion() const {
        return Status == StateUploadStatus::Updated || Status == StateUploadStatus::ConflictResolvedByLocal;
    }
};

class CloudPlayerStateController final : public Engine::Referable {
public:
    static constexpr const char* EntityType = "State";
    static constexpr float MinInterval = 5 * 60;  // seconds between two uploads, unless they are important

    // Decides which copy is kept in a conflict. May change this device's copy before that is uploaded again.
    using Comparator = std::function<StateCompareResult(const StateData& remoteState)>;
    CloudPlayerStateController(Engine::Ref<ICloudConnector> connector, Comparator comparator);

    Engine::Ref<ICloudConnector> Connector() const { return _connector; }
    bool IsAllowedByTime() const;

    struct Upload {
        StateStorage Local;
        // The latest version of the copy in the cloud that this device knows. -1: none.
        int32_t CurrentEntityVersion = -1;
        bool IsImportant = false;
        bool ForceReplace = false;  // replaces even a copy from a newer version of the game
    };
    // Callers must wait for the result before the next upload.
    Engine::Promise<StateUploadResult> UploadState(const Upload& upload);

private:
    struct UpdateSingletonData {
        int32_t version = 0;
        static void Describe(Engine::Fields<UpdateSingletonData>& f) {
            f.Value("version", &UpdateSingletonData::version);
        }
    };
    using Result = Engine::Promise<StateUploadResult>;

    Engine::Task Run(Upload upload, Result result);
    Engine::Task UpdateState(const Upload& upload, StateUploadResult& result);
    Engine::Task ResolveConflict(const Upload& upload, StateUploadResult& result);
    Engine::Task DownloadState(const Upload& upload, DownloadStateResult& downloaded);
    Engine::Promise<UpdateSingletonData> UpdateSingleton(const std::string& data, int32_t lastVersion) const;
    StateCompareResult CompareState(const StateData& remoteState) const;
    void ResetState();

    Engine::Ref<ICloudConnector> _connector;
    Comparator _comparator;
    std::string _userId;  // the player of the latest upload
    std::optional<DownloadStateResult> _downloadResult;
    double _lastFinishedUpdateTime = -MinInterval;  // in real seconds since the start
};

}  // namespace Zadodir
