/*
 * Builds a table of names and numbers from the text of an enumeration's declaration and converts
 * values both ways with it. `Write` relies on the declared order of the rows when it splits flags.
 */
#include "engine/data/Enum.h"

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

EnumTable EnumTable::Of(std::string_view declaration) {
    EnumTable table;
    int64_t next = 0;
    for (std::string_view each : Split(declaration, ',')) {
        size_t equals = each.find('=');
        if (equals != each.npos && !TryParse(Trim(each.substr(equals + 1)), next))
            throw Error("\"" + std::string(Trim(each)) + "\" needs a plain number");
        // `next` is the number for this row and then counts on, so "A, B = 5, C" gives 0, 5 and 6.
        table.Rows.push_back({std::string(Trim(each.substr(0, equals))), next++});
    }
    return table;
}

const EnumTable::Row* EnumTable::Find(std::string_view name) const {
    for (const Row& row : Rows)
        if (row.Name == name) return &row;
    for (const Row& row : Rows)
        if (EqualsIgnoringCase(row.Name, name)) return &row;
    return nullptr;
}

const EnumTable::Row* EnumTable::Find(int64_t value) const {
    for (const Row& row : Rows)
        if (row.Value == value) return &row;
    return nullptr;
}

std::optional<int64_t> EnumTable::Read(std::string_view text, bool exactCase) const {
    text = Trim(text);
    int32_t number = 0;
    // TryParse refuses a leading "+", so it is cut off first. The number needs no row of its own.
    if (TryParse(text.substr(text.starts_with('+')), number)) return number;
    int64_t sum = 0;
    for (std::string_view piece : Split(text, ',')) {
        piece = Trim(piece);
        const Row* row = Find(piece);
        if (!row || (exactCase && row->Name != piece)) return std::nullopt;
        sum |= row->Value;
    }
    return sum;
}

std::string EnumTable::Write(int64_t value) const {
    if (const Row* row = Find(value)) return row->Name;
    std::string names;
    int64_t rest = value;
    // Goes from the last row back, so a combination declared behind its parts wins: with A=1, B=2,
    // AB=3, C=4 the value 7 gives "AB, C".
    for (auto row = Rows.rbegin(); IsFlags && row != Rows.rend(); ++row) {
        if (row->Value == 0 || (rest & row->Value) != row->Value) continue;
        names = row->Name + (names.empty() ? "" : ", ") + names;
        rest &= ~row->Value;
    }
    // Bits without a name turn the whole value into a number.
    return names.empty() || rest ? ToText(value) : names;
}

}  // namespace Engine
