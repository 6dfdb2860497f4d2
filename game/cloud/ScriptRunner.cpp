/*
 * Sends a script's name and JSON input to the cloud and separates good replies from failed ones.
 * The header's templates call Run, pass its reply to FindResponse and, for scripts without data,
 * pass the parsed result to JudgeResponse. Failures are thrown as BrainCloudException.
 */
#include "game/cloud/ScriptRunner.h"

namespace Zadodir {

using Engine::Json;
using Tarvik::JsonExtensions;

static bool IsFine(int32_t status) {
    return status == 0 || (status >= 200 && status <= 299);
}

Engine::Promise<Json> ScriptRunner::Run(const std::string& scriptName, const std::string& json) const {
    return _api.Call<Json>(Service, Operation, {{"scriptName", scriptName}, {"jsonScriptData", json}}, false);
}

const Json* ScriptRunner::FindResponse(const Json& reply, bool hasStatus) {
    const Json* data = reply.Find("data");
    const Json* response = data ? data->Find("response") : nullptr;
    if (response && response->IsNull()) response = nullptr;
    const bool isDone = data && JsonExtensions::GetBool(*data, "success");
    // A plain value is no record: after success it counts as no data, otherwise its text becomes
    // the error message.
    if (response && !response->IsObject() && !response->IsList()) {
        if (isDone) return nullptr;
        throw BrainCloudException(Service, Operation, -1, -1,
                                  response->IsText() ? response->AsText() : response->ToText());
    }
    const int32_t status = JsonExtensions::GetInt(reply, "status");
    // With hasStatus, a reply with success and status 500 passes here, and JudgeResponse checks
    // the response's own status.
    if (!isDone || !(hasStatus || IsFine(status)))
        throw BrainCloudException(Service, Operation, status, -1, "Failed response");
    return response;
}

void ScriptRunner::JudgeResponse(const ScriptResponse& response) {
    if (!IsFine(response.status))
        throw BrainCloudException(Service, Operation, response.status, response.reason_code,
                                  response.status_message);
}

}  // namespace Zadodir
