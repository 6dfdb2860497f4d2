// Parts of StartLevelWindow, such as the views of the level's goal, clock and limits.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/Effects.h"

namespace Zadodir {

class TextWrapper;
struct LevelInfo;

// An icon with a bubble that a tap opens and closes.
class ExplainedIcon : public GameComponent {
public:
    Engine::Ref<TextWrapper> Text;  // its parent is the bubble

    void Created() override;

    static void Describe(Engine::Fields<ExplainedIcon>& f);

protected:
    void Explain(bool isClick);

private:
    void OnClick();
};

// A bubble that closes at the next touch outside its parent object.
class LoneBubble final : public PopUpEffect {
public:
    void LateStep() override;
};

class StartLevelWindowTimerView final : public ExplainedIcon {
public:
    Engine::Ref<TextWrapper> Length;

    void Init(const LevelInfo& info);  // hides the view in levels without a clock

    static void Describe(Engine::Fields<StartLevelWindowTimerView>& f);
};

class WindowLevelLimits final : public ExplainedIcon {
public:
    LevelLimitType Type = LevelLimitType::Unknown;

    void Enabled() override;

    static void Describe(Engine::Fields<WindowLevelLimits>& f);
};

class StartLevelWindowLevelGoalsView final : public Engine::Component {
public:
    Engine::Ref<TextWrapper> LevelTargetText;
    Engine::Ref<TextWrapper> LimitsText;  // may be absent

    void Init(const LevelInfo& info);

    static void Describe(Engine::Fields<StartLevelWindowLevelGoalsView>& f);
};

// ---- Additional views of events

class BaseStartLevelWindowWidget : public GameComponent {
public:
    virtual bool TryInit() = 0;  // returns whether the widget is shown
};

class StartLevelWindowWidgetsHolder final : public Engine::Component {
public:
    // Active in easy and normal levels if a widget is shown. May be absent.
    Engine::Ref<Engine::Object> WidgetsBalancer;
    std::vector<Engine::Ref<BaseStartLevelWindowWidget>> Widgets;

    void Init(const std::shared_ptr<const LevelInfo>& info);

    static void Describe(Engine::Fields<StartLevelWindowWidgetsHolder>& f);
};

}  // namespace Zadodir
