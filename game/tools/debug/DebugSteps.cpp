#include "game/tools/debug/DebugSteps.h"

#include "engine/input/Input.h"
#include "game/tools/debug/DebugOptionsPanel.h"

namespace Zadodir {

using Words = std::vector<std::string>;
using Option = DebugOptionsPanel::Option;

static DebugOptionsPanel& Panel() {
    return DebugOptionsPanel::Instance();
}

static void PressKey(const Words& words) {
    using Engine::Key;
    static const std::map<std::string, std::vector<Key>> Known = {
        {"Ctrl+F1", {Key::Control, Key::F1}}, {"Enter", {Key::Enter}}, {"T", {Key::T}}, {"Y", {Key::Y}}};
    const auto keys = Known.find(words[0]);
    if (keys == Known.end()) throw Engine::Error("there is no such key");
    for (const Key key : keys->second) Engine::Input::Current().PressKey(key);
    for (const Key key : keys->second) Engine::Input::Current().ReleaseKey(key);
}

static void PressOption(const Words& words) {
    const Option option = Panel().Find(words[0]);
    option->Press ? option->Press() : throw Engine::Error("there is nothing to do with it");
}
static void SetOption(const Words& words) {
    const Option option = Panel().Find(words[0]);
    option->Write ? option->Write(words[1]) : throw Engine::Error("it can't be changed");
}

static Engine::TaskHandle Trial;

// Presses the option, or writes its own value again. A switch is switched twice.
static void Try(const Option& option) {
    if (option->Press) return option->Press();
    const std::string value = option->Read();
    if (!option->Write) return;
    if (option->Kind == DebugOptionKind::Switch) option->Write(value == "True" ? "False" : "True");
    option->Write(value);
}

static Engine::Task TryAll(Words leftOut) {
    constexpr float Pause = 0.3f;
    const std::vector<Option> options = Panel().Options();
    for (const Option& option : options) {
        if (std::ranges::count(leftOut, option->Member)) continue;
        Try(Panel().Find(option->Member));  // found anew, as pressing an option may have rebuilt the list
        co_await Engine::Seconds(Pause);
    }
}

static void TryOptions(const Words& words) {
    Words leftOut;
    for (std::string_view member : Engine::Split(words[0], ' ')) leftOut.emplace_back(member);
    Trial = Panel().Run(TryAll(leftOut));
}
static void CheckTrial(const Words&) {
    if (Trial.IsRunning()) throw Engine::Error("not all were pressed yet");
}

std::vector<Engine::ScenarioStep> DebugSteps() {
    return {{"key", 1, &PressKey},
            {"option", 1, &PressOption},
            {"set_option", 2, &SetOption},
            {"try_options_but", 1, &TryOptions},
            {"tried_options", 0, &CheckTrial}};
}

}  // namespace Zadodir
