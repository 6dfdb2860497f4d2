// Priorities of the icons for events and special offers in a room.
#pragma once

#include <string>
#include <vector>

#include "engine/data/Type.h"
#include "framework/utils/TimeDelta.h"

namespace Zadodir {

struct RoomEventIconInfo {
    std::string Name;
    int32_t Priority = 0;

    static void Describe(Engine::Fields<RoomEventIconInfo>& f);
};
struct RoomOfferIconInfo {
    Tarvik::TimeDelta MinDuration;
    int32_t Priority = 0;

    static void Describe(Engine::Fields<RoomOfferIconInfo>& f);
};
struct RoomIconsScrollInfo {
    std::vector<RoomEventIconInfo> EventIconInfos;
    std::vector<RoomOfferIconInfo> OfferIconInfos;  // sorted by `MinDuration`, the longest first

    static void Describe(Engine::Fields<RoomIconsScrollInfo>& f);
    void OnAfterParsing();
};

}  // namespace Zadodir
