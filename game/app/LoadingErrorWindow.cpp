#include "game/app/LoadingErrorWindow.h"

#include "engine/assets/Template.h"
#include "engine/object/Scene.h"
#include "game/core/configs/Configs.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void LoadingErrorWindow::Describe(Engine::Fields<LoadingErrorWindow>& f) {
    PARTS(f, RetryButton, Usual, DiskFull, ErrorText);
}

bool LoadingErrorWindow::Open(const std::string& errorText, bool isDiskFull) {
    if (Engine::Scenes::Current().Get<LoadingErrorWindow>()) return true;
    auto window = Engine::Assets::Current().Find<Engine::Template>("LoadingErrorWindow");
    if (!window) return false;
    auto opened = window->Copy()->GetBelow<LoadingErrorWindow>();
    opened->Usual->SetActive(!isDiskFull);
    opened->DiskFull->SetActive(isDiskFull);
    if (!Configs::IsProd()) opened->ErrorText->SetupText(errorText);
    return true;
}

void LoadingErrorWindow::Started() {
    RetryButton->RemoveAllAndAddListener({this, &LoadingErrorWindow::Retry}, true);
}

void LoadingErrorWindow::Retry() {
    Owner().Destroy();
    BrothwickContext::Instance().LoadingService().GoEntryPoint(false);
}

}  // namespace Zadodir
