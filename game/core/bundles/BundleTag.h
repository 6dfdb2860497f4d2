// A tag names a group of bundles that can be downloaded together.
#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Engine {
template <class T>
struct TextForm;
}

namespace Zadodir {

struct BundleTag {
    std::string Value;

    bool IsValid() const { return !Value.empty(); }
    std::string ToString() const { return IsValid() ? Value : "none"; }
    operator const std::string&() const { return Value; }  // for the bundle loader, which takes strings
    auto operator<=>(const BundleTag&) const = default;
};

}  // namespace Zadodir

template <>
struct std::hash<Zadodir::BundleTag> {
    size_t operator()(const Zadodir::BundleTag& tag) const { return std::hash<std::string>()(tag.Value); }
};

template <>
struct Engine::TextForm<Zadodir::BundleTag> {
    static bool Read(std::string_view text, std::string_view, Zadodir::BundleTag& out) {
        out.Value = text;
        return true;
    }
    static std::string Write(const Zadodir::BundleTag& tag, std::string_view) { return tag.Value; }
};
