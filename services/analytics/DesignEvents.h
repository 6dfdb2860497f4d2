// Interface of a service that counts how often events happen, and its stand-in.
#pragma once

#include <map>
#include <string>

#include "engine/core/Service.h"

namespace Services {

class DesignEvents : public Engine::Service<DesignEvents> {
public:
    virtual ~DesignEvents() = default;
    virtual void Init() = 0;
    virtual void Send(const std::string& eventId) = 0;
};

class LocalDesignEvents final : public DesignEvents {
public:
    std::map<std::string, int32_t> Counts;

    void Init() override {}
    void Send(const std::string& eventId) override { ++Counts[eventId]; }
};

}  // namespace Services
