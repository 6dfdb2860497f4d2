// The column of event icons in a room's HUD, and the base of these icons.
#pragma once

#include "engine/core/DateTime.h"
#include "game/ui/hud/BaseLayoutUI.h"

namespace Zadodir {

class BaseEventIconView : public BaseLayoutElementUI {
public:
    std::string EventName;
    Engine::DateTime StartTime;  // DateTime() while unknown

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

class EventIconsScrollView : public ScrollLayoutUI {};

}  // namespace Zadodir
