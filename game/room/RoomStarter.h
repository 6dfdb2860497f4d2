// The starters of a restaurant's room and of `Room_Common`, the scene that all rooms share.
#pragma once

#include "game/core/scenes/CommonStarter.h"
#include "game/core/scenes/SceneInfo.h"

namespace Zadodir {

struct PrestigeModeEnded;
struct Scene_BeforeLoading;

class RoomStarter final : public CommonStarter<RoomStarter> {
public:
    const RoomSceneInfo& SceneInfo() const { return _sceneInfo; }

    void Init() override;
    void InitManagers() override;

private:
    void TellPublisher();
    void InitRoomLevelManager();
    void OnPrestigeModeStarted();
    void OnPrestigeModeEnded(const PrestigeModeEnded& e);
    void OnLeaving(const Scene_BeforeLoading& e);

    bool _isInit = false;
    RoomSceneInfo _sceneInfo;
};

class CommonRoomStarter final : public CommonStarter<CommonRoomStarter> {
public:
    void Init() override;

private:
    bool _isInit = false;
};

class BaseRoomComponent : public BaseGameComponent<RoomStarter> {};
class BaseCommonRoomComponent : public BaseGameComponent<CommonRoomStarter> {};

}  // namespace Zadodir
