// The Play button of a room. It opens the start window of the next level.
#pragma once

#include "engine/time/Task.h"
#include "game/meta/episodes/NextLevelButton.h"

namespace Zadodir {

struct UiShown;

class RoomNextLevelButton final : public NextLevelButton {
public:
    static constexpr float FingerDelay = 9;  // seconds from the button's appearance until `Finger` is shown

    Engine::Ref<Engine::Object> Finger;

    void Init() override;

    static void Describe(Engine::Fields<RoomNextLevelButton>& f);

private:
    void OnClick();
    void OnUiShown(const UiShown& e);
    Engine::Task PointAtIt();
};

}  // namespace Zadodir
