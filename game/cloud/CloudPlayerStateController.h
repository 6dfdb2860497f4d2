// The player's progress in the cloud: one record, always written as a whole. The cloud counts its versions, and whoever
// hasn't seen the latest can't write over it. Then both copies are compared, and the one that has come further stays.
//
// A copy from a newer game is left alone.
#pragma once

#include <functional>
#include <optional>

#include "engine/time/Task.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/cloud/login/ICloudConnector.h"

namespace Zadodir {

class StateData;

// What lies in the cloud.
struct StateStorage {
    std::string clientVersion;  // of the game that has written it
    int32_t stateVersion = 0;   // of its documents' format
    std::shared_ptr<StateData> body;

    static void Describe(Engine::Fields<StateStorage>& f);
};

struct DownloadStateResult {
    std::optional<StateStorage> RemoteState;  // none: nothing was ever written there
    int32_t EntityVersion = 0;
};

struct StateUploadResult {
    StateUploadStatus Status = StateUploadStatus::Unspecified;
    int32_t NewVersion = 0;                        // which the cloud's copy has now
    std::shared_ptr<const StateData> RemoteState;  // that copy, when it is the one to keep
    std::string UserId;                            // whose it is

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
    static constexpr float MinInterval = 5 * 60;  // seconds between two uploads that nobody calls important

    // Before this device's copy is written over another one, it may still change.
    using Comparator = std::function<StateCompareResult(const StateData& remoteState)>;
    CloudPlayerStateController(Engine::Ref<ICloudConnector> connector, Comparator comparator);

    Engine::Ref<ICloudConnector> Connector() const { return _connector; }  // whose player this is
    bool IsAllowedByTime() const;

    struct Upload {
        StateStorage Local;
        int32_t CurrentEntityVersion = -1;  // the latest that this device has seen, or -1
        bool IsImportant = false;
        bool ForceReplace = false;  // whatever lies there
    };
    // One at a time.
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
    std::string _userId;  // who the download belongs to
    std::optional<DownloadStateResult> _downloadResult;
    double _lastFinishedUpdateTime = -MinInterval;  // in real seconds since the start
};

}  // namespace Zadodir
