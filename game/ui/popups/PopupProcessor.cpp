#include "game/ui/popups/PopupProcessor.h"

#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/messages/SceneEvents.h"
#include "game/messages/WindowEvents.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/WindowManager.h"

namespace Zadodir {

using Engine::Ref;

static bool HasAll(PopupEventType flags, PopupEventType wanted) {
    return (static_cast<int>(flags) & static_cast<int>(wanted)) == static_cast<int>(wanted);
}

int PopupHandler::GetTotalPriority() const {
    return static_cast<int>(Severity()) + static_cast<int>(Priority());
}

bool PopupHandler::TutorialActive() {
    Ref<TutorialsManager> tutorials = TutorialsManager::Instance();
    return tutorials && tutorials->IsActiveTutorial();
}

void CommonPopupProcessor::Init() {
    RegisterHandlers();
    _subscriptions.When<Window_Hide>(this, &CommonPopupProcessor::OnWindowHide);
    _subscriptions.When<Scene_LoadCompleted_Post>(this, &CommonPopupProcessor::OnSceneOpen);
}

void CommonPopupProcessor::DeInit() {
    for (const auto& [priority, handler] : _handlers) {
        handler->DeInit();
        handler->OnEventTrigger.RemoveAll();
    }
    _subscriptions.End();
}

void CommonPopupProcessor::RegisterHandler(std::unique_ptr<PopupHandler> handler) {
    if (!handler) return;
    PopupHandler& added = *_owned.emplace_back(std::move(handler));
    added.Init();
    if (HasAll(added.EventTypeFlags(), PopupEventType::ByEvent))
        added.OnEventTrigger.Subscribe(this, &CommonPopupProcessor::OnHandlerEvent);
    Add(_handlers, &added);
}

void CommonPopupProcessor::Add(List& list, const Ref<PopupHandler>& handler) {
    int key = handler->GetTotalPriority();
    while (list.contains(key)) ++key;
    list.emplace(key, handler);
}

static bool HasWindows() {
    return WindowManager::Exists() && WindowManager::Current().HasWindows();
}

bool CommonPopupProcessor::CanShowWindow() const {
    return !HasWindows() && !PopupHandler::TutorialActive();
}

void CommonPopupProcessor::OnSceneOpen() {
    TryShowPopup(PopupEventType::SceneOpen);
}

// Waits for the Hidden promise, as its earlier callbacks may open another window first.
void CommonPopupProcessor::OnWindowHide(const Window_Hide& e) {
    if (!e.WindowController) return OnWindowGone();
    e.WindowController->Hidden().Then([self = Ref<CommonPopupProcessor>(this)] {
        if (self) self->OnWindowGone();
    });
}

void CommonPopupProcessor::OnWindowGone() {
    const bool isLeaving = BrothwickContext::Instance().LoadingService().LoadingInProcess();
    for (const auto& handler : _owned)
        if (handler->WatchesWindows && !isLeaving)
            handler->WatchesWindows = handler->ShouldShow() && !handler->TryShow();
    if (HasWindows()) return;
    // The popup must have both flags.
    TryShowPopup(static_cast<PopupEventType>(static_cast<int>(PopupEventType::WindowsClosed) |
                                             static_cast<int>(PopupEventType::ByEvent)));
}

void CommonPopupProcessor::OnHandlerEvent(const Ref<PopupHandler>& handler) {
    if (!handler) return;
    if (CanShowWindow()) return void(handler->TryShow());
    if (std::ranges::none_of(_eventHandlers, [&](const auto& each) { return each.second == handler; }))
        Add(_eventHandlers, handler);
}

void CommonPopupProcessor::TryShowPopup(PopupEventType trigger) {
    if (PopupHandler::TutorialActive()) return;
    const size_t count = std::max(_handlers.size(), _eventHandlers.size());
    for (size_t skip = 0; skip <= count; ++skip)
        if (TryShowPopup(trigger, skip)) return;
}

bool CommonPopupProcessor::TryShowPopup(PopupEventType trigger, size_t skipCount) {
    Ref<PopupHandler> waiting = GetPriorityHandlerFrom(_eventHandlers, trigger, skipCount);
    Ref<PopupHandler> registered = GetPriorityHandlerFrom(_handlers, trigger, skipCount);
    if (!waiting || waiting->GetTotalPriority() <= (registered ? registered->GetTotalPriority() : 0))
        return registered && registered->TryShow();
    const bool shown = waiting->TryShow();
    std::erase_if(_eventHandlers, [&](const auto& each) { return each.second == waiting; });
    return shown;
}

Ref<PopupHandler> CommonPopupProcessor::GetPriorityHandlerFrom(const List& list, PopupEventType trigger,
                                                               size_t skipCount) {
    for (const auto& [priority, handler] : list) {
        if (skipCount > 0)
            --skipCount;
        else if (HasAll(handler->EventTypeFlags(), trigger) && handler->ShouldShow())
            return handler;
    }
    return nullptr;
}

}  // namespace Zadodir
