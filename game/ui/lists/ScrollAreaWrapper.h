// Gives a scroll view the mouse wheel speed of the game's lists.
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

class ScrollAreaWrapper : public Engine::Component {
public:
    static constexpr float DesktopScrollSensitivity = 50;

    // Changes nothing on phones and tablets.
    static void Setup(Engine::Ref<Engine::ScrollView> scrollView);
    static void TrySetupForChildren(const Engine::Object& owner);

    float VerticalScrollPosition() const;  // 1 at the top
    void SetVerticalScrollPosition(float position);

    void Started() override;
};

}  // namespace Zadodir
