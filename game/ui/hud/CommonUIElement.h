// Base of the elements of a scene's HUD. When the scene is ready, each element is moved to the HUD's canvas,
// unless it is part of another element.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class CommonUIElement : public Engine::Component {
public:
    virtual void Init();

    void Created() override;

private:
    void OnSceneLoaded() { Init(); }
};

}  // namespace Zadodir
