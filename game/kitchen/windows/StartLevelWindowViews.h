// What the start window shows of a level: its goal, its clock and what loses it. A tap on an icon explains it.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/ui/widgets/Effects.h"

namespace Zadodir {

class TextWrapper;
struct LevelInfo;

// An icon with a bubble, which a tap shows and the next one hides.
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

// The bubble of an icon. A finger that comes down anywhere else closes it, so that two are never open.
class LoneBubble final : public PopUpEffect {
public:
    void LateStep() override;
};

class StartLevelWindowTimerView final : public ExplainedIcon {
public:
    Engine::Ref<TextWrapper> Length;

    void Init(const LevelInfo& info);  // there only for levels against the clock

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
    Engine::Ref<TextWrapper> LimitsText;  // what must not happen; optional

    void Init(const LevelInfo& info);

    static void Describe(Engine::Fields<StartLevelWindowLevelGoalsView>& f);
};

// ---- What events add to the window

class BaseStartLevelWindowWidget : public GameComponent {
public:
    virtual bool TryInit() = 0;  // whether it shows
};

class StartLevelWindowWidgetsHolder final : public Engine::Component {
public:
    Engine::Ref<Engine::Object> WidgetsBalancer;  // keeps the window in balance beside them
    std::vector<Engine::Ref<BaseStartLevelWindowWidget>> Widgets;

    void Init(const std::shared_ptr<const LevelInfo>& info);

    static void Describe(Engine::Fields<StartLevelWindowWidgetsHolder>& f);
};

}  // namespace Zadodir
