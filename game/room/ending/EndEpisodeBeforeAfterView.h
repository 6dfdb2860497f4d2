// Shows the parts of the finished room one after the other. A picture of the unfinished part covers the
// screen, and a moving edge uncovers the finished one.
#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/RectMask.h"
#include "framework/events/Subscriptions.h"
#include "game/messages/RoomEvents.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

class RoomCompleteController;
struct EpisodeLocation;

class EndEpisodeBeforeAfterView final : public Engine::Component {
public:
    static constexpr float FadeUpDuration = 0.65f, FadeDownDuration = 1;
    static constexpr float MaskMoveSpeed = 1750;  // units per second

    Engine::Ref<ImageWrapper> CameraPreImage;       // the picture of the unfinished room
    Engine::Ref<Engine::RectMask> PreImageMask;     // clips the picture at the moving edge
    Engine::Ref<Engine::Object> CameraMaskHandler;  // the edge, which moves across the screen
    Engine::Ref<Engine::Object> MaskEndPoint;
    Engine::Ref<ImageWrapper> WhiteBack;

    void Show();
    void Hide();
    Engine::Sequence GetBeforeAfterSequence(RoomCompleteController& controller);
    void ShowAllImprovements();  // shows the looks that the player has chosen

    static void Describe(Engine::Fields<EndEpisodeBeforeAfterView>& f);

    void LateStep() override { MoveMask(); }

private:
    void AddLocation(RoomCompleteController& controller, const EpisodeLocation& location);
    Engine::Sequence AddLocationAppearAnimations(const std::string& location);
    void MakeScreenshot(RoomCompleteController& controller, const EpisodeLocation& location);
    void ShowPreImage(const std::string& location, bool canWait);
    void EndLocation();
    void MoveMask();
    void OnBeforeSnapshot();
    void OnAfterSnapshot();
    Engine::Vec2 MaskInitPosition();

    Engine::OwnedSequence _seq;
    std::optional<Engine::Vec2> _maskInitPosition;
    // The scale of `CameraPreImage` in the template.
    Engine::Vec3 _preImageInitialScale;
    float _cameraZoom = 1;  // the zoom of the room's camera, relative to that of the snapshots' camera
    ImprovementInfos _improvsToHideInScreenshot;  // the items of the present location and of all later ones
    std::vector<size_t> _improvsCountPerLocation;
    bool _hasPicture = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
