// Runs scripts in the cloud by their names. The promise is rejected if the script fails.
//
//     return _scripts.RunDataScript<Player>("GetPlayer", PlayerRequest{id});
#pragma once

#include "engine/data/JsonRecord.h"
#include "game/cloud/ApiCallRunner.h"

namespace Zadodir {

// The response of scripts that return no data.
struct ScriptResponse {
    int32_t reason_code = 0;
    std::string status_message;
    int32_t status = 0;  // 0 and 200 to 299 mean success

    static void Describe(Engine::Fields<ScriptResponse>& f) {
        f.Value("reason_code", &ScriptResponse::reason_code);
        f.Value("status_message", &ScriptResponse::status_message);
        f.Value("status", &ScriptResponse::status);
    }
};

class ScriptRunner final {
public:
    explicit ScriptRunner(const Tarvik::IJsonSerializer& serializer)
        : _serializer(serializer), _api(serializer) {}

    template <class Data>
    Engine::Promise<> RunScript(const std::string& scriptName, const Data& data) const {
        return Run(scriptName, _serializer.ToJson(data, false)).Then([](const Engine::Json& reply) {
            JudgeResponse(Read<ScriptResponse>(reply, true));
        });
    }
    // Resolves with the data that the script returns. A plain text counts as an empty record.
    template <class T, class Data>
    Engine::Promise<T> RunDataScript(const std::string& scriptName, const Data& data) const {
        return Run(scriptName, _serializer.ToJson(data, false)).Then([](const Engine::Json& reply) {
            return Read<T>(reply, false);
        });
    }

private:
    Engine::Promise<Engine::Json> Run(const std::string& scriptName, const std::string& json) const;

    // `FindResponse` and `JudgeResponse` throw if the script has failed. With `hasStatus`, the status of
    // `reply` is ignored, because the response has its own.
    static const Engine::Json* FindResponse(const Engine::Json& reply, bool hasStatus);
    static void JudgeResponse(const ScriptResponse& response);

    template <class T>
    static T Read(const Engine::Json& reply, bool hasStatus) {
        T result{};
        if (const Engine::Json* response = FindResponse(reply, hasStatus)) try {
                Engine::ReadJson(*response, result);
            } catch (const Engine::Error& failure) {
                throw BrainCloudParseException(Service, Operation, reply.ToText(), failure);
            }
        return result;
    }

    static constexpr const char *Service = "BrainCloudScript", *Operation = "RunScript";

    const Tarvik::IJsonSerializer& _serializer;
    ApiCallRunner _api;
};

}  // namespace Zadodir
