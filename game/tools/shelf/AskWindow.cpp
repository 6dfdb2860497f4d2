#include "game/tools/shelf/AskWindow.h"

#include "engine/object/Scene.h"
#include "engine/tween/Targets.h"
#include "game/tools/shelf/Shelf.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

using namespace Engine;

// The template's buttons with these names are assigned automatically.
void AskWindow::Describe(Fields<AskWindow>& f) {
    f.Value("YesButton", &AskWindow::_yesButton).Required();
    f.Value("NoButton", &AskWindow::_noButton).Required();
}

void AskWindow::Created() {
    _yesButton->AddListener({this, &AskWindow::SayYes});
    _noButton->AddListener({this, &AskWindow::SayNo});
    Owner().SetLocalScale({0.6f, 0.6f, 1});
    ScaleTo(&Owner(), 1, 0.3f).Ease(Ease::OutBack);
}

void AskWindow::SayYes() {
    Scenes::Current().Get<ShelfBoard>()->Show(ShelfTrick::Join);
    Owner().Destroy();
}

void AskWindow::SayNo() {
    Owner().Destroy();
}

}  // namespace Zadodir
