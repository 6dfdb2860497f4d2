// Gives a scroll view the speed of the mouse wheel that all of the game's lists have.
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

class ScrollAreaWrapper : public Engine::Component {
public:
    static constexpr float DesktopScrollSensitivity = 50;

    // Phones and tablets keep what the file says.
    static void Setup(Engine::Ref<Engine::ScrollView> scrollView);
    static void TrySetupForChildren(const Engine::Object& owner);

    float VerticalScrollPosition() const;  // 1 is the top
    void SetVerticalScrollPosition(float position);

    void Started() override;
};

}  // namespace Zadodir
