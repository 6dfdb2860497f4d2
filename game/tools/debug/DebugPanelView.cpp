#include "game/tools/debug/DebugPanelView.h"

#include "engine/graphics/Screen.h"
#include "engine/platform/Device.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/ui/ListView.h"
#include "engine/ui/TextField.h"
#include "game/core/scenes/DebugPanel.h"
#include "game/ui/controls/ToggleSwitch.h"
#include "game/ui/lists/ScrollAreaMask.h"
#include "game/ui/widgets/ButtonWrapper.h"

namespace Zadodir {

static constexpr std::pair<std::string_view, std::string_view> CategoryMeanings[] = {
    {"地理信息", "Country"},    {"引导", "Lessons"},
    {"支付", "Payment"},        {"时间", "Clock"},
    {"授权", "Account"},        {"网络", "Network"},
    {"能量", "Energy"},         {"设置", "Game"},
    {"作弊", "Cheats"},         {"难度积分", "Difficulty points"},
    {"关卡", "Level"},          {"任务", "Tasks"},
    {"升级", "Upgrades"},       {"评价窗口", "Rating window"},
    {"难度", "Difficulty"},     {"比赛", "Tournament"},
    {"关卡进度", "Levels won"}, {"货币", "Currencies"},
    {"道具", "Boosters"},       {"每日奖励", "Daily rewards"},
    {"对话", "Talks"},
};

static std::string WithMeaning(std::string_view meaning, std::string_view name) {
    if (meaning.empty()) return std::string(name);
    return Engine::Format("{0} · {1}", meaning, Engine::Trim(name));
}

// ---- DebugCategoryRow --------------------------------------------------------------------------------

void DebugCategoryRow::Describe(Engine::Fields<DebugCategoryRow>& f) {
    PARTS(f, Button, Label, Chosen);
}

// ---- DebugOptionRow ----------------------------------------------------------------------------------

void DebugOptionRow::Describe(Engine::Fields<DebugOptionRow>& f) {
    PARTS(f, Button, ButtonLabel, Card, Label, Value, Field, Switch, PinSwitch);
}

void DebugOptionRow::Created() {
    Button->AddListener({this, &DebugOptionRow::Press});
    Field->Ended.Add({this, &DebugOptionRow::Write});
}

void DebugOptionRow::Show(const DebugOptionsPanel::Option& option) {
    if (_option != option) Field->StopWriting();
    _option = option;
    const bool isButton = option->Kind == DebugOptionKind::Button;
    const bool isSwitch = option->Kind == DebugOptionKind::Switch && option->Write;
    const bool isField = !isButton && !isSwitch && option->Write;
    const std::string label = WithMeaning(option->Meaning, option->Name);
    const std::string value = isButton ? "" : option->Read();
    Button->Owner().SetActive(isButton);
    ButtonLabel->SetText(label);
    Card->SetActive(!isButton);
    Label->SetText(label);
    Value->Owner().SetActive(!isSwitch && !isField);
    Value->SetText(value);
    Field->Owner().SetActive(isField);
    if (isField && !Field->IsWriting()) Field->SetText(value);
    Switch->Owner().SetActive(isSwitch);
    Switch->Setup(value == "True", {this, &DebugOptionRow::Set});
    DebugOptionsPanel& panel = DebugOptionsPanel::Instance();
    PinSwitch->Setup(panel.IsPinned(option), {&panel, [option, &panel](bool) { panel.TogglePin(option); }});
}

// Press, Write and Set copy `_option`, which may change while the option's action runs.
void DebugOptionRow::Press() {
    const DebugOptionsPanel::Option option = _option;
    if (DebugOptionsPanel::Instance().Lists(option)) option->Press();
    DebugOptionsPanel::Instance().Refresh();
}
void DebugOptionRow::Write() {
    const DebugOptionsPanel::Option option = _option;
    if (option && option->Write && Field->GetText() != option->Read()) option->Write(Field->GetText());
    DebugOptionsPanel::Instance().Refresh();
}
void DebugOptionRow::Set(bool on) {
    const DebugOptionsPanel::Option option = _option;
    option->Write(on ? "True" : "False");
    DebugOptionsPanel::Instance().Refresh();
}

// ---- DebugPanelView ----------------------------------------------------------------------------------

void DebugPanelView::Describe(Engine::Fields<DebugPanelView>& f) {
    PARTS(f, Window, Panel, Categories, Options, Pins, CloseButton, UnpinAllButton);
}

void DebugPanelView::Created() {
    _panel = Owner().GetAbove<DebugOptionsPanel>();
    CloseButton->AddListener({_panel.Get(), &DebugOptionsPanel::Close});
    UnpinAllButton->AddListener({_panel.Get(), &DebugOptionsPanel::UnpinAll});
}

static void SoftenEdges(const Engine::Ref<Engine::ListView>& list) {
    if (const auto edges = list->Owner().GetAbove<ScrollAreaMask>()) edges->Init();
}

void DebugPanelView::Show(DebugOptionsPanel& panel) {
    Window->SetActive(panel.IsOpen());
    _pins = panel.Pinned();
    Pins->Show(static_cast<int>(_pins.size()), this, &DebugPanelView::ShowPin);
    if (!panel.IsOpen()) return;
    Fit();
    _categories.clear();
    for (const DebugOptionsPanel::Option& option : panel.Options())
        if (std::ranges::count(_categories, option->Category) == 0) _categories.push_back(option->Category);
    if (std::ranges::count(_categories, _category) == 0)
        _category = _categories.empty() ? "" : _categories.front();
    Categories->Show(static_cast<int>(_categories.size()), this, &DebugPanelView::ShowCategory);
    SoftenEdges(Categories);
    FillOptions();
}

// Makes the panel smaller on computers, as a mouse needs less space than a finger.
void DebugPanelView::Fit() {
    if (Engine::Device::Current().IsHandheld()) return;
    const float pixelsPerUnit = static_cast<float>(Engine::Screen::Current().Height()) / ReferenceHeight;
    const float scale =
        Engine::Clamp(DebugPanel::UiScale * RowPixels / (RowHeight * pixelsPerUnit), LeastScale, 1.f);
    Engine::Anchors place = Panel->GetAnchors();
    place.Min.Y = 0.5f - 0.5f / scale;
    place.Max.Y = 0.5f + 0.5f / scale;
    Panel->SetAnchors(place);
    Panel->SetLocalScale({scale, scale, 1});
}

void DebugPanelView::ShowCategory(DebugCategoryRow& row, int entry) {
    const std::string& category = _categories.at(entry);
    const auto* known = std::ranges::find(CategoryMeanings, category, [](auto& each) { return each.first; });
    row.Label->SetText(WithMeaning(known == std::end(CategoryMeanings) ? "" : known->second, category));
    row.Chosen->SetActive(category == _category);
    row.Button->RemoveAllAndAddListener({this, [this, category] { Choose(category); }});
}
void DebugPanelView::Choose(const std::string& category) {
    _category = category;
    Categories->Refresh();
    FillOptions();
    Options->ScrollTo(0);
}
void DebugPanelView::FillOptions() {
    _options.clear();
    for (const DebugOptionsPanel::Option& option : _panel->Options())
        if (option->Category == _category) _options.push_back(option);
    Options->Show(static_cast<int>(_options.size()), this, &DebugPanelView::ShowOption);
    SoftenEdges(Options);
}

void DebugPanelView::Refresh() {
    _sinceRefresh = 0;
    Pins->Refresh();
    if (Window->IsActive()) Options->Refresh();
}
void DebugPanelView::Step() {
    _sinceRefresh += Engine::Clock::Current().UnscaledDelta();
    if (_sinceRefresh >= RefreshInterval) Refresh();
}

}  // namespace Zadodir
