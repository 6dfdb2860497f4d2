// Base of the testers' options for one kind of scene. A group can add more options while it is active.
#pragma once

#include "engine/core/OrderedMap.h"
#include "game/tools/debug/DebugOptionsPanel.h"

namespace Zadodir {

class IDebugOptionsGroup : public IDebugOptions {
public:
    virtual void Init() = 0;
    virtual void DeInit() = 0;
};

class BaseDebugOptionsGroup : public IDebugOptionsGroup {
public:
    void Init() override {}
    void DeInit() override { ClearCustomOptions(); }

protected:
    using OptionsByName = Engine::OrderedMap<std::string, DebugOptionsPanel::Option>;

    // Adds an option, in place of one that AddOption has added with the same name and category. An empty name
    // adds nothing.
    void AddOption(const std::string& name, std::function<void()> action, const std::string& category = "",
                   int32_t sortPriority = 0);
    template <class Get, class Set>
    requires std::is_invocable_v<Set, std::invoke_result_t<Get>>
    void AddOption(const std::string& name, Get getter, Set setter, const std::string& category = "",
                   int32_t sortPriority = 0) {
        Add(DebugOption::Value(name, category, name, "", getter, setter), sortPriority);
    }
    void RemoveOption(const std::string& name, const std::string& category = "");
    OptionsByName& GetOrCreateOptionsCategory(const std::string& category) { return _options[category]; }
    void ClearCustomOptions();
    void ReloadContainer();

private:
    void Add(DebugOption option, int32_t sortPriority);

    std::map<std::string, OptionsByName> _options;
};

}  // namespace Zadodir
