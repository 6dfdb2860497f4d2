// The outcomes of reading and writing a JSON document.
#pragma once

#include <memory>

#include "engine/data/Enum.h"
#include "framework/utils/Result.h"

namespace Tarvik {

class IJsonPayload {
public:
    virtual ~IJsonPayload() = default;
};

// Invalid: the file was read, but the game can't use it, for example because a newer version wrote it.
NAMED_ENUM(JsonLoadResultType, Loaded = 0, Failed = 1, NotFound = 2, Invalid = 3)

class JsonLoadResult final : public CustomResult {
public:
    static JsonLoadResult Loaded(std::shared_ptr<IJsonPayload> document) {
        return {JsonLoadResultType::Loaded, std::move(document), nullptr};
    }
    static JsonLoadResult Failed(std::exception_ptr exception) {
        return {JsonLoadResultType::Failed, nullptr, std::move(exception)};
    }
    static JsonLoadResult NotFound(std::exception_ptr exception) {
        return {JsonLoadResultType::NotFound, nullptr, std::move(exception)};
    }
    static JsonLoadResult Invalid(std::exception_ptr exception) {
        return {JsonLoadResultType::Invalid, nullptr, std::move(exception)};
    }

    JsonLoadResultType Type;
    std::shared_ptr<IJsonPayload> Document;

private:
    JsonLoadResult(JsonLoadResultType type, std::shared_ptr<IJsonPayload> document,
                   std::exception_ptr exception)
        : CustomResult(type == JsonLoadResultType::Loaded, std::move(exception)),
          Type(type),
          Document(std::move(document)) {}
};

class JsonSaveResult final : public CustomResult {
public:
    static JsonSaveResult Saved() { return {true, nullptr}; }
    static JsonSaveResult Failed(std::exception_ptr exception) { return {false, std::move(exception)}; }

private:
    using CustomResult::CustomResult;
    JsonSaveResult(bool success, std::exception_ptr exception)
        : CustomResult(success, std::move(exception)) {}
};

}  // namespace Tarvik
