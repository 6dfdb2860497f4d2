// Base of the elements of a scene's HUD, which are moved to its canvas when the scene is ready.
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
