// Shows place after place of the room as it was, and draws that away like a curtain.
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
    static constexpr float MaskMoveSpeed = 1750;  // units a second

    Engine::Ref<ImageWrapper> CameraPreImage;       // the place before
    Engine::Ref<Engine::RectMask> PreImageMask;     // lets it be seen beyond the handler only
    Engine::Ref<Engine::Object> CameraMaskHandler;  // moves across the screen, …
    Engine::Ref<Engine::Object> MaskEndPoint;       // … up to here
    Engine::Ref<ImageWrapper> WhiteBack;

    void Show();
    void Hide();
    Engine::Sequence GetBeforeAfterSequence(RoomCompleteController& controller);
    void ShowAllImprovements();  // as the player chose them

    static void Describe(Engine::Fields<EndEpisodeBeforeAfterView>& f);

    void LateStep() override { MoveMask(); }
    void Destroyed() override;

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

    Engine::Sequence _seq;
    std::optional<Engine::Vec2> _maskInitPosition;  // from its anchors
    Engine::Vec3 _preImageInitialScale;             // for a picture as large as the camera took it
    float _cameraZoom = 1;  // of the room's camera against the one that takes the pictures
    ImprovementInfos _improvsToHideInScreenshot;   // of the places that were not shown yet, …
    std::vector<size_t> _improvsCountPerLocation;  // … so many of each
    bool _hasPicture = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
