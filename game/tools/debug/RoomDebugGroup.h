// Testers' options for rooms, such as for progress, tasks and upgrades.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

enum class DifficultyMode : int32_t;

class RoomDebugGroup final : public BaseDebugOptionsGroup {
public:
    List Options() override;
    void Init() override;
    void DeInit() override;

private:
    List Difficulty();
    List Tasks();
    static List Progress();
    static List Upgrades();
    static List Days();
    static List Events();

    void MaxRoomProgress();
    void SetDifficultyMode(DifficultyMode mode);
    void OverrideDifficulty(float difficulty);

    std::string _debugTutorialName;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
