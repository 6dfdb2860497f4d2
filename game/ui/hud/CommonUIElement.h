// Base of everything that belongs to a scene's HUD. When the scene is ready it goes to its place on the HUD's
// canvas; elements inside others stay where they are.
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
