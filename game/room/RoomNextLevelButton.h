// The room's Play button: leads to the level that it shows.
#pragma once

#include "engine/time/Task.h"
#include "game/meta/episodes/NextLevelButton.h"

namespace Zadodir {

struct UiShown;

class RoomNextLevelButton final : public NextLevelButton {
public:
    static constexpr float FingerDelay = 9;  // seconds after the button has come

    Engine::Ref<Engine::Object> Finger;  // points at it; may be absent

    void Init() override;

    static void Describe(Engine::Fields<RoomNextLevelButton>& f);

private:
    void OnClick();
    void OnUiShown(const UiShown& e);
    Engine::Task PointAtIt();
};

}  // namespace Zadodir
