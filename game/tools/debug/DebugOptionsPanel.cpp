/*
 * Keeps the list of debug options and the pinned ones among them, and passes every change to a
 * view that is loaded on first need. Options enter through Insert and leave through RemoveWhere;
 * both notify the OptionsUpdated listeners before the view is refreshed. Step watches for the
 * gestures that open and close the panel, and the kitchen is paused while it is open. Pins are
 * held here only in memory, and callbacks tell an outside owner when to save them.
 */
#include "game/tools/debug/DebugOptionsPanel.h"

#include "engine/assets/Template.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"
#include "game/core/time/PauseController.h"
#include "game/tools/debug/DebugPanelView.h"

namespace Zadodir {

using Engine::Input;

DebugOptionsPanel& DebugOptionsPanel::Instance() {
    constexpr const char* Name = "DebugPanel";
    Engine::Ref<Engine::Object> object = Engine::Scenes::Current().FindObject(Name);
    // An object of this name may exist without the component, so finding and adding are separate
    // steps.
    if (!object) object = Engine::Object::Create(Name);
    return *object->GetOrAdd<DebugOptionsPanel>();
}

void DebugOptionsPanel::Created() {
    Owner().SurviveSceneLoads();
}

// ---- Options -----------------------------------------------------------------------------------------

void DebugOptionsPanel::Insert(const std::vector<Option>& options, const IDebugOptions* from) {
    std::vector<Entry> added;
    for (const Option& option : options) added.push_back({option, from});
    // New options go in front as a block and keep their order among themselves. The listeners run
    // before Show, so pins that they restore are already in place.
    _entries.insert(_entries.begin(), added.begin(), added.end());
    OptionsUpdated.Fire();
    Show();
}
void DebugOptionsPanel::Add(IDebugOptions& container) {
    std::vector<Option> options;
    for (DebugOption& option : container.Options())
        options.push_back(std::make_shared<const DebugOption>(std::move(option)));
    Insert(options, &container);
}

template <class Fits>
void DebugOptionsPanel::RemoveWhere(const Fits& fits) {
    // Pins go first, while the entries that identify them still exist. PinActionCommitted isn't
    // called, so a saved pin outlives the removal and can be restored when the option is added
    // again.
    for (const Entry& entry : _entries)
        if (fits(entry)) std::erase(_pinned, entry.What);
    if (std::erase_if(_entries, fits) == 0) return;
    OptionsUpdated.Fire();
    Show();
}
void DebugOptionsPanel::Remove(const IDebugOptions& container) {
    RemoveWhere([&](const Entry& entry) { return entry.From == &container; });
}
void DebugOptionsPanel::Remove(const Option& option) {
    RemoveWhere([&](const Entry& entry) { return entry.What == option; });
}

std::vector<DebugOptionsPanel::Option> DebugOptionsPanel::Options() const {
    std::vector<Option> options;
    for (const Entry& entry : _entries) options.push_back(entry.What);
    // The sort must be stable to keep newer options first among equals. Priorities 0 for a new A,
    // 0 for an old B and -1 for C give C, A, B.
    std::ranges::stable_sort(options, {}, [](const Option& option) { return option->SortPriority; });
    return options;
}

DebugOptionsPanel::Option DebugOptionsPanel::Find(std::string_view memberOrName) const {
    // Searches in the order of insertion and not of priority, so the option added last wins if
    // several match.
    for (const Entry& entry : _entries)
        if (entry.What->Member == memberOrName || entry.What->Name == memberOrName) return entry.What;
    throw Engine::Error("the testers' panel has no " + std::string(memberOrName));
}

void DebugOptionsPanel::Refresh() {
    if (_view) _view->Refresh();
}

// ---- Pins --------------------------------------------------------------------------------------------

bool DebugOptionsPanel::IsPinned(const Option& option) const {
    return std::ranges::count(_pinned, option) > 0;
}
void DebugOptionsPanel::Pin(const Option& option, int order) {
    if (IsPinned(option)) return;
    // With three pins, order 1 makes the option the second one, while -1 or 3 puts it at the end.
    const bool isLast = order < 0 || order >= static_cast<int>(_pinned.size());
    _pinned.insert(isLast ? _pinned.end() : _pinned.begin() + order, option);
    Show();
}
void DebugOptionsPanel::Unpin(const Option& option) {
    if (std::erase(_pinned, option)) Show();
}
void DebugOptionsPanel::TogglePin(const Option& option) {
    IsPinned(option) ? Unpin(option) : Pin(option);
    // Only this path reports a changed pin; Pin and Unpin stay silent, so restoring saved pins
    // doesn't trigger saving.
    PinActionCommitted();
}
void DebugOptionsPanel::UnpinAll() {
    UnpinAllClicked();
    _pinned.clear();
    Show();
}

// ---- Display -----------------------------------------------------------------------------------------

void DebugOptionsPanel::Step() {
    Input& input = Input::Current();
    if (input.IsPressedWithControl(Engine::Key::F1) || IsCalledByFingers()) Toggle();
    if (_isOpen && input.IsBackPressed()) {
        input.TakeBack();
        Close();
    }
}

bool DebugOptionsPanel::IsCalledByFingers() {
    Input& input = Input::Current();
    for (int finger = 0; finger < 3; ++finger)
        if (!input.PointerAt(finger).IsDown) return _heldFor = 0, false;
    // True only in the step in which the time crosses LongHold. With steps of 0.2 s, the third
    // goes from 0.4 to 0.6 and returns true; later ones start above 0.5 and return false until a
    // finger lifts and resets the time. Unscaled time is used so that a changed time scale doesn't
    // alter the hold.
    const float before = std::exchange(_heldFor, _heldFor + Engine::Clock::Current().UnscaledDelta());
    if (before >= LongHold || _heldFor < LongHold) return false;
    input.Cancel();  // the fingers must not tap anything under the panel
    return true;
}

void DebugOptionsPanel::Toggle() {
    _isOpen = !_isOpen;
    HoldKitchen(_isOpen);
    Show();
}

void DebugOptionsPanel::HoldKitchen(bool holds) {
    const Engine::Ref<PauseController> pause = PauseController::Instance();
    // The pause is requested and released in this panel's name, so the calls must come in pairs.
    // Without a controller there is nothing to hold.
    if (pause) holds ? pause->PauseBy(*this) : pause->UnpauseBy(*this);
}

// If the panel is disabled while it is open, the kitchen mustn't stay paused.
void DebugOptionsPanel::Disabled() {
    if (std::exchange(_isOpen, false)) HoldKitchen(false);
}

void DebugOptionsPanel::Close() {
    // Toggle would open a closed panel, hence the check.
    if (_isOpen) Toggle();
}

void DebugOptionsPanel::Show() {
    if (_view) return _view->Show(*this);
    // Nothing is loaded until the panel is open or has a pin. Calls during loading can be dropped,
    // because the callback calls Show again with the state of that moment.
    if (_isLoading || (!_isOpen && _pinned.empty())) return;
    _isLoading = true;
    // The panel may be destroyed before the template arrives, so the callback holds a reference
    // that it can check. If no template arrives, _isLoading is cleared all the same, and a later
    // Show tries again.
    Engine::Ref<DebugOptionsPanel> self = this;
    const auto make = [self](const std::shared_ptr<const Engine::Template>& look) {
        if (!self) return;
        self->_isLoading = false;
        if (look) self->_view = look->Copy(&self->Owner())->Get<DebugPanelView>();
        if (self->_view) self->Show();
    };
    _look.Get().Then(make);
}

}  // namespace Zadodir
