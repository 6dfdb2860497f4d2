// The testers' panel on the screen: its categories, the options of the selected one, and the pinned options.
#pragma once

#include "game/tools/debug/DebugOptionsPanel.h"

namespace Engine {
class ListView;
class Text;
class TextField;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;
class ToggleSwitch;

class DebugCategoryRow final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Text> Label;
    Engine::Ref<Engine::Object> Chosen;

    static void Describe(Engine::Fields<DebugCategoryRow>& f);
};

class DebugOptionRow final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> Button;  // for options without a value
    Engine::Ref<Engine::Text> ButtonLabel;
    Engine::Ref<Engine::Object> Card;  // for options with a value
    Engine::Ref<Engine::Text> Label, Value;
    Engine::Ref<Engine::TextField> Field;
    Engine::Ref<ToggleSwitch> Switch;
    Engine::Ref<ToggleSwitch> PinSwitch;

    void Show(const DebugOptionsPanel::Option& option);

    static void Describe(Engine::Fields<DebugOptionRow>& f);

    void Created() override;

private:
    void Press();
    void Write();
    void Set(bool on);

    DebugOptionsPanel::Option _option;
};

class DebugPanelView final : public Engine::Component {
public:
    static constexpr float RefreshInterval = 0.5f;  // seconds between two updates of the shown values
    // On computers the panel shrinks, at most to `LeastScale`, so that a row of `RowHeight` units takes
    // `RowPixels` screen pixels, or more on a dense screen (DebugPanel::UiScale).
    static constexpr float RowPixels = 44;
    static constexpr float RowHeight = 140, ReferenceHeight = 1536, LeastScale = 0.5f;

    Engine::Ref<Engine::Object> Window, Panel;
    Engine::Ref<Engine::ListView> Categories, Options, Pins;
    Engine::Ref<ButtonWrapper> CloseButton, UnpinAllButton;

    void Show(DebugOptionsPanel& panel);
    void Refresh();

    static void Describe(Engine::Fields<DebugPanelView>& f);

    void Created() override;
    void Step() override;

private:
    void Fit();
    void ShowCategory(DebugCategoryRow& row, int entry);
    void ShowOption(DebugOptionRow& row, int entry) { row.Show(_options.at(entry)); }
    void ShowPin(DebugOptionRow& row, int entry) { row.Show(_pins.at(entry)); }
    void Choose(const std::string& category);
    void FillOptions();

    Engine::Ref<DebugOptionsPanel> _panel;
    std::vector<std::string> _categories;
    std::string _category;
    std::vector<DebugOptionsPanel::Option> _options, _pins;
    float _sinceRefresh = 0;
};

}  // namespace Zadodir
