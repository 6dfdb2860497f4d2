#include "game/ui/controls/BaseTab.h"

#include "engine/graphics/Sprite.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/ImageWrapper.h"

namespace Zadodir {

void BaseTab::Describe(Engine::Fields<BaseTab>& f) {
    PARTS(f, Back, Button);
    f.Value("active_sprite", &BaseTab::ActiveSprite);
    f.Value("inactive_sprite", &BaseTab::InactiveSprite);
    f.Value("selected", &BaseTab::Selected);
}

void BaseTab::Init() {
    ShowState();
    Button->RemoveAllAndAddListener({this, &BaseTab::OnClick});
}

void BaseTab::Select(bool force) {
    if (Selected && !force) return;
    Selected = true;
    ShowState();
}

void BaseTab::Unselect() {
    Selected = false;
    ShowState();
}

void BaseTab::ShowState() {
    Back->SetupSprite(Selected ? ActiveSprite : InactiveSprite, false);
}

}  // namespace Zadodir
