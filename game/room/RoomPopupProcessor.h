// Registers the popups that open by themselves in a restaurant's room.
#pragma once

#include "engine/time/Task.h"
#include "framework/events/Subscriptions.h"
#include "game/ui/popups/PopupProcessor.h"

namespace Zadodir {

class RoomPopupProcessor final : public CommonPopupProcessor {
public:
    static bool IsRoomChanging();  // true while a repair is shown, or the progress that follows it

    void Init() override;

protected:
    void RegisterHandlers() override;
    void OnWindowGone() override;

private:
    template <class M, class Show>
    PopupHandler& Offer(PopupEventType moments, PopupSeverity severity, PopupPriority priority,
                        std::function<bool(M&)> isDue, Show show, std::function<void(M&)> tell = {});

    void RegisterStory();
    void RegisterGifts();
    void RegisterNews();
    void RegisterSubscribers();
    void RegisterStrike();
    void RegisterTournaments();

    // Hides the HUD if a dialog or the restaurant's ending is due.
    void OnSceneInitialized();
    void OnSceneOpened();
    void OfferLater();  // as if a window had closed at the end of the tutorial or repair
    Engine::Task OfferWhenStill();

    bool _isHudHidden = false;
    Engine::TaskHandle _later;
    std::vector<PopupHandler*> _leftovers;      // popups for what a closed game may have left, in their order
    Engine::Ref<PopupHandler> _leftoversLater;  // shows those that couldn't open with the scene
};

}  // namespace Zadodir
