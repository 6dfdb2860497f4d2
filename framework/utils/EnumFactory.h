// Converts enumerations to texts and back.
#pragma once

#include "engine/data/Enum.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

class EnumParseException : public WrapperException {
public:
    EnumParseException(std::string_view text, const std::string& enumType)
        : WrapperException("Failed to convert '" + std::string(text) + "' to " + enumType) {}
    static void Trace(std::string_view text, std::type_index enumType);
};

template <class E>
class EnumFactory {
public:
    static E DefaultValue() { return static_cast<E>(Names().Default); }

    // Reads a name in any letter case, a number, or several names with commas between them.
    static bool TryParse(std::string_view text, E& result) {
        // IfUnreadable, where the table has one, goes before Default here. Parse without a
        // fallback uses Default alone.
        return TryParse(text, result, static_cast<E>(Names().IfUnreadable.value_or(Names().Default)));
    }
    static bool TryParse(std::string_view text, E& result, E otherwise, bool silent = false) {
        std::optional<int64_t> read = Names().Read(text);
        // `result` is written on failure too, so its earlier value is lost.
        result = read ? static_cast<E>(*read) : otherwise;
        if (!read && !silent) EnumParseException::Trace(text, typeid(E));
        return read.has_value();
    }
    static E Parse(std::string_view text) { return Parse(text, DefaultValue()); }
    static E Parse(std::string_view text, E otherwise) {
        // `otherwise` goes in twice: by value as the fallback and by reference as the result. If
        // the text can't be read, it gets its own value back, and the failure is logged since
        // `silent` stays false.
        TryParse(text, otherwise, otherwise);
        return otherwise;
    }

    static std::string ConvertToString(E value) { return Engine::EnumName(value); }

    // Follows the order of the rows, as GetNames does, so the same index in both lists means the
    // same row.
    static std::vector<E> GetValues() {
        std::vector<E> values;
        for (const auto& row : Names().Rows) values.push_back(static_cast<E>(row.Value));
        return values;
    }
    static std::vector<std::string> GetNames() {
        std::vector<std::string> names;
        for (const auto& row : Names().Rows) names.push_back(row.Name);
        return names;
    }

private:
    static const Engine::EnumTable& Names() { return Engine::TableOf<E>(); }
};

}  // namespace Tarvik
