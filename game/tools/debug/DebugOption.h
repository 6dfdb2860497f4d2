// A row of the testers' panel: a value, which may be writable, or a button.
//
//     DebugOption::Value("Amount", "能量", "能量数量", "Energy", [] { return Energy().EnergyAmount(); }, &SetEnergy)
//     DebugOption::Button("LoseAllEnergy", "能量", "清除所有能量", "No energy", [] { ... })
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/core/Text.h"

namespace Zadodir {

enum class DebugOptionKind { Button, Text, Number, Switch };

struct DebugOption {
    std::string Member;  // the option's name in the code
    std::string Category;
    std::string Name;     // shown in the panel; saved pins refer to this name
    std::string Meaning;  // an English name, if `Name` is in Chinese
    DebugOptionKind Kind = DebugOptionKind::Button;
    std::function<void()> Press;
    // The value as a text; "True" or "False" for a switch.
    std::function<std::string()> Read;
    // Null: read-only. A number isn't changed by a text that is no number.
    std::function<void(const std::string&)> Write;
    int32_t SortPriority = 0;

    // The panel shows `member` if `name` is empty.
    static DebugOption Button(std::string member, std::string category, std::string name, std::string meaning,
                              std::function<void()> press) {
        DebugOption option = Of(std::move(member), std::move(category), std::move(name), std::move(meaning));
        option.Press = std::move(press);
        return option;
    }

    template <class Read, class Write = std::nullptr_t>
    static DebugOption Value(std::string member, std::string category, std::string name, std::string meaning,
                             Read read, Write write = nullptr) {
        using T = std::decay_t<std::invoke_result_t<Read>>;
        DebugOption option = Of(std::move(member), std::move(category), std::move(name), std::move(meaning));
        option.Kind = KindOf<T>();
        option.Read = [read] { return ToText(read()); };
        if constexpr (!std::is_null_pointer_v<Write>)
            option.Write = [write](const std::string& text) {
                if constexpr (std::is_same_v<T, bool>)
                    write(text == ToText(true));
                else if constexpr (std::is_arithmetic_v<T>) {
                    if (T value; Engine::TryParse(text, value)) write(value);
                } else
                    write(text);
            };
        return option;
    }

private:
    static DebugOption Of(std::string member, std::string category, std::string name, std::string meaning) {
        if (name.empty()) name = member;
        return {std::move(member), std::move(category), std::move(name), std::move(meaning)};
    }
    template <class T>
    static constexpr DebugOptionKind KindOf() {
        if (std::is_same_v<T, bool>) return DebugOptionKind::Switch;
        return std::is_arithmetic_v<T> ? DebugOptionKind::Number : DebugOptionKind::Text;
    }
    static std::string ToText(bool value) { return value ? "True" : "False"; }
    template <class T>
    static std::string ToText(const T& value) {
        return Engine::Format("{0}", value);
    }
};

// A list of options that is added to the panel as a whole.
class IDebugOptions : public Engine::Referable {
public:
    using List = std::vector<DebugOption>;

    virtual List Options() = 0;

protected:
    static List Together(std::initializer_list<List> parts) {
        List all;
        for (const List& part : parts) all.insert(all.end(), part.begin(), part.end());
        return all;
    }
};

}  // namespace Zadodir
