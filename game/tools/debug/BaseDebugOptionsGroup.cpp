#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

void BaseDebugOptionsGroup::AddOption(const std::string& name, std::function<void()> action,
                                      const std::string& category, int32_t sortPriority) {
    Add(DebugOption::Button(name, category, name, "", std::move(action)), sortPriority);
}

void BaseDebugOptionsGroup::Add(DebugOption option, int32_t sortPriority) {
    if (option.Name.empty()) return;
    option.SortPriority = sortPriority;
    RemoveOption(option.Name, option.Category);
    const auto added = std::make_shared<const DebugOption>(std::move(option));
    GetOrCreateOptionsCategory(added->Category).Set(added->Name, added);
    DebugOptionsPanel::Instance().Add(added);
}

void BaseDebugOptionsGroup::RemoveOption(const std::string& name, const std::string& category) {
    if (name.empty()) return;
    if (const DebugOptionsPanel::Option* known = GetOrCreateOptionsCategory(category).Find(name))
        DebugOptionsPanel::Instance().Remove(*known);
}

void BaseDebugOptionsGroup::ClearCustomOptions() {
    for (const auto& [category, options] : std::exchange(_options, {}))
        for (const auto& [name, option] : options) DebugOptionsPanel::Instance().Remove(option);
}

void BaseDebugOptionsGroup::ReloadContainer() {
    DebugOptionsPanel& panel = DebugOptionsPanel::Instance();
    DeInit();
    panel.Remove(*this);
    Init();
    panel.Add(*this);
}

}  // namespace Zadodir
