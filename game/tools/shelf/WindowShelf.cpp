#include "game/tools/shelf/WindowShelf.h"

#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/BackButtonManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/ExitConfirmationWindow.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

void WindowShelf::Describe(Engine::Fields<WindowShelf>& f) {
    f.Value("NoticeButton", &WindowShelf::_noticeButton).Required();
    f.Value("ErrorButton", &WindowShelf::_errorButton).Required();
    f.Value("QueueButton", &WindowShelf::_queueButton).Required();
}

void WindowShelf::Started() {
    BrothwickContext::Instance();  // its constructor creates the window manager
    GameState::TryCreate();
    GameState::Instance().ManagerResolver().AddManager(std::make_unique<StartBackButtonManager>(), this);
    WindowManager::Current().PrepareForSceneLoading();
    _noticeButton->AddListener({this, &WindowShelf::ShowNotice});
    _errorButton->AddListener({this, &WindowShelf::ShowError});
    _queueButton->AddListener({this, &WindowShelf::ShowOneByOne});
}

void WindowShelf::Destroyed() {
    GameState::Instance().ManagerResolver().UnregSceneScopedManagers(this);
    WindowManager::Current().OnSceneUnloaded();
}

void WindowShelf::ShowNotice() {
    CommonWindowsHelper::TryShowNoticeWindow("The oven is hot. What shall we bake today?", true);
}

void WindowShelf::ShowError() {
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::NetworkUnavailable,
                                         "The delivery van lost its way.", "", true);
}

void WindowShelf::ShowOneByOne() {
    WindowManager& windows = WindowManager::Current();
    ShowNotice();
    windows.EnqueueWindow<ErrorWindow>([](ErrorWindow& window) {
        window.Setup(ErrorWindowType::GameError, "The second one has waited.", "", false, {});
        window.Controller()->Show();
    });
    windows.EnqueueWindow<ExitConfirmationWindow>();
}

}  // namespace Zadodir
