// The id of an avatar or a frame, and the pair of both that makes up a player's look.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/data/Enum.h"

namespace Engine {
template <class T>
class Fields;
template <class T>
struct TextForm;
}  // namespace Engine

namespace Zadodir {

NAMED_ENUM(VanityItemType, Avatar = 0, Frame = 1)

// Logs that `place` was called for a type other than avatar and frame.
void TraceUnsupported(std::string_view place, VanityItemType type);

// For avatars of other types than `Default`, `AvatarView` shows its `DefaultSprite`.
NAMED_ENUM_AS(VanityItemAppearanceType, .AnyCase(), Default = 0, Compound = 1, Animated = 2, FbPhoto = 3,
              Unknown = -1)

NAMED_ENUM_AS(UnlockCondition, .AnyCase(), Common = 0, EpisodeCompletion = 1, Event = 2, Premium = 3,
              Unique = 4, Unknown = -1)

struct VanityItemId {
    VanityItemAppearanceType Type = VanityItemAppearanceType::Default;
    std::string Name;
    VanityItemType ItemType = VanityItemType::Avatar;

    static constexpr const char* EmptyName = "default";
    static const VanityItemId Empty;
    static const VanityItemId DefaultAvatar;
    static const VanityItemId DefaultFrame;

    bool IsValid() const;
    // Ignores `ItemType`, since avatars and frames have different names.
    bool operator==(const VanityItemId& o) const { return Type == o.Type && Name == o.Name; }

    // Such as "Default;mirvette". `FromString` reads a text without a semicolon as an `FbPhoto` if it begins
    // with "https:", else as `Empty`.
    std::string ToString() const;
    static VanityItemId FromString(VanityItemType itemType, std::string_view text);

    static void Describe(Engine::Fields<VanityItemId>& f);
};

struct PlayerAppearanceInfo {
    VanityItemId Avatar;
    VanityItemId Frame;

    // Such as "Default;mirvette;;Default;empty".
    std::string ToString() const;
    static PlayerAppearanceInfo FromString(std::string_view text);

    static void Describe(Engine::Fields<PlayerAppearanceInfo>& f);
};

}  // namespace Zadodir

template <>
struct std::hash<Zadodir::VanityItemId> {
    size_t operator()(const Zadodir::VanityItemId& id) const { return std::hash<std::string>()(id.Name); }
};

// A text such as "Default;mirvette". JSON has a value for each field of an id instead.
template <>
struct Engine::TextForm<Zadodir::VanityItemId> {
    static bool Read(std::string_view text, std::string_view format, Zadodir::VanityItemId& out);
    static std::string Write(const Zadodir::VanityItemId& id, std::string_view format);
};
