// The running events, as icons in a column of the room's HUD.
#pragma once

#include "engine/core/DateTime.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class BaseEventIconView : public BaseLayoutElementUI {
public:
    std::string EventName;
    Engine::DateTime StartTime;  // of the event; the first moment of all while nobody knows

    virtual void SetupStartTime() = 0;

    static void Describe(Engine::Fields<BaseEventIconView>& f) {
        f.Base<BaseUI>();
        f.Value("event_name", &BaseEventIconView::EventName);
    }

    void Enabled() override {
        SetupStartTime();
        BaseLayoutElementUI::Enabled();
    }
};

// They stand in the order of the file.
class EventIconsScrollView : public ScrollLayoutUI {};

}  // namespace Zadodir
