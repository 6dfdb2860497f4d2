// Opens popups when a scene has loaded, when the last window has closed, or when they become due.
#pragma once

#include <functional>
#include <map>
#include <memory>

#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupHandler.h"

namespace Zadodir {

struct Window_Hide;

class CommonPopupProcessor : public Engine::Referable {
public:
    virtual void Init();
    virtual void DeInit();

    // Of two handlers with the same priority, the one registered later is asked first.
    void RegisterHandler(std::unique_ptr<PopupHandler> handler);

    bool CanShowWindow() const;  // true if no window is open, waiting or loading, and no tutorial runs

protected:
    Tarvik::Subscriptions _subscriptions;

    virtual void RegisterHandlers() {}
    virtual void OnWindowGone();  // offers popups if no other window is open

private:
    using List = std::map<int, Engine::Ref<PopupHandler>, std::greater<>>;

    void OnSceneOpen();
    void OnWindowHide(const Window_Hide& e);
    void OnHandlerEvent(const Engine::Ref<PopupHandler>& handler);
    void TryShowPopup(PopupEventType trigger);
    bool TryShowPopup(PopupEventType trigger, size_t skipCount);

    static void Add(List& list, const Engine::Ref<PopupHandler>& handler);
    static Engine::Ref<PopupHandler> GetPriorityHandlerFrom(const List& list, PopupEventType trigger,
                                                            size_t skipCount);

    std::vector<std::unique_ptr<PopupHandler>> _owned;
    List _handlers;
    List _eventHandlers;  // popups that became due while none could open
};

}  // namespace Zadodir
