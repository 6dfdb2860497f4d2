// Wrappers that the cloud puts around the data in its answers.
#pragma once

#include "engine/core/Text.h"
#include "engine/data/Type.h"

namespace Zadodir {

template <class T>
struct DataResponse {
    T data{};
    int32_t status = 0;

    std::string ToString() const {
        return Engine::Format("{0}: {{ {1} }}, {2}: {3}", "data", data.ToString(), "status", status);
    }
    static void Describe(Engine::Fields<DataResponse>& f) {
        f.Value("data", &DataResponse::data);
        f.Value("status", &DataResponse::status);
    }
};

// A record that was stored in the cloud.
template <class T>
struct CustomEntity {
    std::string entityId, ownerId;
    int32_t version = 0;
    T data{};

    static void Describe(Engine::Fields<CustomEntity>& f) {
        f.Value("entityId", &CustomEntity::entityId);
        f.Value("version", &CustomEntity::version);
        f.Value("ownerId", &CustomEntity::ownerId);
        f.Value("data", &CustomEntity::data);
    }
};

// For answers without useful content.
struct EmptyDto {
    std::string ToString() const { return {}; }
    static void Describe(Engine::Fields<EmptyDto>&) {}
};

}  // namespace Zadodir
