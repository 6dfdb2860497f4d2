// Base of tabs, which show whether they are selected. Selecting a tab doesn't unselect the others.
#pragma once

#include <memory>

#include "engine/object/Component.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class ButtonWrapper;
class ImageWrapper;

class BaseTab : public Engine::Component {
public:
    Engine::Ref<ImageWrapper> Back;
    std::shared_ptr<const Engine::Sprite> ActiveSprite, InactiveSprite;
    Engine::Ref<ButtonWrapper> Button;
    bool Selected = false;

    void Init();
    // Does nothing on a selected tab unless it is forced.
    virtual void Select(bool force = false);
    void Unselect();

    static void Describe(Engine::Fields<BaseTab>& f);

private:
    void OnClick() { Select(false); }
    void ShowState();
};

}  // namespace Zadodir
