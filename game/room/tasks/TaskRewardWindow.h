// The window for the reward of completed tasks. The gift box flies into it from the progress bar.
#pragma once

#include "engine/core/Curve.h"
#include "game/meta/rewards/windows/BoxRewardWindow.h"

namespace Zadodir {

class ProgressUI;

class TaskRewardWindow final : public BoxRewardWindow {
public:
    Engine::Curve BoxMovementEase = Engine::Curve::Line();
    Engine::Ref<Engine::Object> BezierControlPoint0, BezierControlPoint1;

    void UpdateUiState(bool isShown) override;
    void OnShow() override;
    void OnHidden() override;
    void Setup(const std::string& localeId, GiftBoxType boxType) override;

    static void Describe(Engine::Fields<TaskRewardWindow>& f);

private:
    struct Place {
        Engine::Vec3 Position, Scale;
    };

    static Engine::Ref<ProgressUI> Bar();
    void Land();

    std::optional<Place> _default;  // the box's final place
    bool _comesFromBar = false;
    Engine::OwnedSequence _boxSequence;
};

}  // namespace Zadodir
