#include "game/cloud/CloudPlayerStateController.h"

#include "engine/core/Text.h"
#include "engine/time/Clock.h"
#include "framework/app/VersionInfo.h"
#include "framework/logger/Log.h"
#include "game/core/state/StateData.h"

namespace Zadodir {

using Engine::Json;
using Engine::Promise;
using Engine::Task;
using Services::CloudReason;
using Tarvik::JsonTokenizeResult;
using Tarvik::Log;

static constexpr const char *Service = "BrainCloudCustomEntity", *ForNobodyElse = R"({"other":0})";
static const Tarvik::LibraryJsonSerializer Serializer{{}};

static double Now() {
    return Engine::Clock::Current().RealTime();
}

void StateStorage::Describe(Engine::Fields<StateStorage>& f) {
    f.Value("clientVersion", &StateStorage::clientVersion);
    f.Value("stateVersion", &StateStorage::stateVersion);
    f.Value("body", &StateStorage::body);
}

CloudPlayerStateController::CloudPlayerStateController(Engine::Ref<ICloudConnector> connector,
                                                       Comparator comparator)
    : _connector(std::move(connector)), _comparator(std::move(comparator)) {
    _connector->OnLogout.Subscribe(this, &CloudPlayerStateController::ResetState);
}

bool CloudPlayerStateController::IsAllowedByTime() const {
    return Now() - _lastFinishedUpdateTime >= MinInterval;
}

void CloudPlayerStateController::ResetState() {
    _downloadResult.reset();
    _lastFinishedUpdateTime = -MinInterval;
}

// ---- Uploading ---------------------------------------------------------------------------------------

Promise<StateUploadResult> CloudPlayerStateController::UploadState(const Upload& upload) {
    if (!_connector || !_connector->IsConnected()) return Result::Rejected(NotConnectedException());
    if (!upload.IsImportant && !IsAllowedByTime()) return Result::Resolved();
    const Result result;
    Engine::Tasks::Current().Start(this, Run(upload, result));
    return result;
}

Task CloudPlayerStateController::Run(Upload upload, Result result) {
    StateUploadResult outcome;
    std::exception_ptr failure;
    try {
        co_await UpdateState(upload, outcome);
    } catch (...) {
        failure = std::current_exception();
    }
    if (failure) {
        result.Reject(failure);
        co_return;
    }
    _lastFinishedUpdateTime = Now();
    outcome.UserId = _userId;
    result.Resolve(outcome);
}

// A number by which versions are compared: major, minor and revision. An invalid version counts as the
// oldest.
static int32_t CreateUniqueVersion(const std::string& text) {
    const auto version = Tarvik::VersionInfo::FromString(text);
    return version ? version->ToUniqueVersion(true, true, true, false) : 0;
}

static StateUploadStatus FindFuture(const StateStorage& remote, const StateStorage& local) {
    if (remote.stateVersion > local.stateVersion) return StateUploadStatus::FutureStateVersion;
    if (CreateUniqueVersion(remote.clientVersion) > CreateUniqueVersion(local.clientVersion))
        return StateUploadStatus::FutureClientVersion;
    return StateUploadStatus::Unspecified;
}

// The progress is converted to text before the first request, because the game may change it during the
// requests.
Task CloudPlayerStateController::UpdateState(const Upload& upload, StateUploadResult& result) {
    const std::string data = Serializer.ToJson(upload.Local, true);
    const std::string userId = _connector->UserId();
    if (std::exchange(_userId, userId) != userId) _downloadResult.reset();
    int32_t lastVersion = upload.CurrentEntityVersion;
    if (!_downloadResult) {
        DownloadStateResult downloaded;
        co_await DownloadState(upload, downloaded);
        if (downloaded.RemoteState)
            downloaded.RemoteState->body.reset();  // only its versions are needed later
        else
            lastVersion = 0;  // there is no copy in the cloud
        _downloadResult = downloaded;
    }
    if (_downloadResult->RemoteState && !upload.ForceReplace)
        result.Status = FindFuture(*_downloadResult->RemoteState, upload.Local);
    if (result.IsFromFuture()) co_return;

    bool isConflict = false;
    try {
        const auto update = UpdateSingleton(data, lastVersion);
        const UpdateSingletonData updated = co_await update;
        result = {StateUploadStatus::Updated, updated.version};
    } catch (const EntityVersionMismatchException&) {
        isConflict = true;
    }
    if (isConflict) {
        co_await ResolveConflict(upload, result);
    }
}

// Called when the copy in the cloud has another version than this device knows.
Task CloudPlayerStateController::ResolveConflict(const Upload& upload, StateUploadResult& result) {
    DownloadStateResult remote;
    co_await DownloadState(upload, remote);
    if (!remote.RemoteState)
        throw Engine::Error(
            "OnStatedFailedToUpdate: trying to retrieve state for conflict resolving, but none found");
    if (!upload.ForceReplace) result.Status = FindFuture(*remote.RemoteState, upload.Local);
    if (result.IsFromFuture()) co_return;
    const std::shared_ptr<StateData>& body = remote.RemoteState->body;
    if (!upload.ForceReplace && CompareState(*body) == StateCompareResult::Remote) {
        result = {StateUploadStatus::ConflictResolvedByRemote, remote.EntityVersion, body};
        co_return;
    }
    const auto update = UpdateSingleton(Serializer.ToJson(upload.Local, true), remote.EntityVersion);
    const UpdateSingletonData updated = co_await update;
    result = {StateUploadStatus::ConflictResolvedByLocal, updated.version};
}

StateCompareResult CloudPlayerStateController::CompareState(const StateData& remoteState) const {
    try {
        return _comparator(remoteState);
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        return StateCompareResult::Unspecified;
    }
}

// ---- Requests ----------------------------------------------------------------------------------------

// `isOwn`: this device has written or loaded this player's copy before. A damaged copy may then be replaced,
// so it counts as empty.
static void ReadBody(Json& body, bool isOwn, StateData& state) {
    try {
        if (!body.IsObject()) throw Engine::Error("The player's progress in the cloud is no document");
        StateData::CreateFromJObject(body, state, false);
    } catch (const std::exception& fault) {
        const auto* refusal = dynamic_cast<const JsonStateException*>(&fault);
        if (!isOwn || (refusal && refusal->LoadResult == StateCheckResult::SaveFromFuture)) throw;
        Log::TraceException(fault, true);
        state = StateData();
    }
}

// `withBody` is false for a copy that is replaced in any case: reading a body from a newer version of the
// game could fail.
static DownloadStateResult ReadReply(const std::string& json, bool withBody, bool isOwn) {
    Json reply;
    const JsonTokenizeResult read = Tarvik::LibraryJsonUtils::TokenizeStateJson(json, true, reply);
    if (read != JsonTokenizeResult::Success)
        throw Engine::Error(
            Engine::Format("RawStateHandler.CreateOuterContainer: failed to tokenize state with result {0}",
                           Engine::EnumName(read)));
    DownloadStateResult downloaded{StateStorage{.body = std::make_shared<StateData>()}, -1};
    Json* entity = reply.Find("data");
    if (!entity) return downloaded;
    if (const Json* version = entity->Find("version"))
        downloaded.EntityVersion = static_cast<int32_t>(version->AsInteger());
    Json* storage = entity->Find("data");
    if (!storage) return downloaded;
    StateStorage& remote = *downloaded.RemoteState;
    remote.clientVersion = Tarvik::JsonExtensions::GetStr(*storage, "clientVersion");
    remote.stateVersion = Tarvik::JsonExtensions::GetInt(*storage, "stateVersion");
    if (Json* body = withBody ? storage->Find("body") : nullptr) ReadBody(*body, isOwn, *remote.body);
    return downloaded;
}

static Promise<DownloadStateResult> ReadSingleton(bool withBody, bool isOwn) {
    const Promise<DownloadStateResult> answer;
    const auto read = [=](const std::string& json) {
        if (answer.IsPending()) try {
                answer.Resolve(ReadReply(json, withBody, isOwn));
            } catch (...) {
                answer.Reject(std::current_exception());
            }
    };
    const auto ask = [read](const ApiCallHelper<DownloadStateResult>& call) {
        BrainCloudWrapperHolder::Instance().Call(Service, "ReadSingleton",
                                                 {{"entityType", CloudPlayerStateController::EntityType}},
                                                 read, call.Failure());
    };
    ApiCallRunner(Serializer).Call(answer, Service, "ReadSingleton", ask);
    return answer;
}

Task CloudPlayerStateController::DownloadState(const Upload& upload, DownloadStateResult& downloaded) {
    _downloadResult.reset();
    try {
        const auto read = ReadSingleton(!upload.ForceReplace, upload.CurrentEntityVersion >= 0);
        downloaded = co_await read;
    } catch (const BrainCloudException& failure) {
        if (failure.Code != CloudReason::EntityMissing) throw;
        downloaded = {};
    }
}

// All connectors share a session, which may belong to another player by now.
Promise<CloudPlayerStateController::UpdateSingletonData> CloudPlayerStateController::UpdateSingleton(
    const std::string& data, int32_t lastVersion) const {
    if (!_connector || _connector->UserId() != _userId)
        return Promise<UpdateSingletonData>::Rejected(NotConnectedException());
    return ApiCallRunner(Serializer)
        .CallForData<UpdateSingletonData>(Service, "UpdateSingleton",
                                          {{"entityType", EntityType},
                                           {"version", std::max(lastVersion, 0)},
                                           {"jsonData", data},
                                           {"jsonAcl", ForNobodyElse}});
}

}  // namespace Zadodir
