// Base of names that must be in one of the content's lists, such as the name of a sound or a text. In
// templates and scenes, a name that is not in the list makes the build fail.
#pragma once

#include <concepts>
#include <string>
#include <string_view>

#include "engine/data/Value.h"

namespace Zadodir {

class ContentId {
public:
    ContentId() = default;
    explicit ContentId(std::string_view value) : _value(value) {}

    bool IsValid() const { return !_value.empty(); }
    const std::string& Value() const { return _value; }
    std::string ToString() const { return IsValid() ? _value : "none"; }
    bool operator==(const ContentId&) const = default;

private:
    std::string _value;
};

}  // namespace Zadodir

template <std::derived_from<Zadodir::ContentId> T>
struct Engine::TextForm<T> {
    static bool Read(std::string_view text, std::string_view, T& id) {
        id = T(text);
        return true;
    }
    static std::string Write(const T& id, std::string_view) { return id.Value(); }
};
