#include "game/meta/vanity/VanityItemId.h"

#include "engine/core/Text.h"
#include "engine/data/Type.h"
#include "framework/logger/Log.h"
#include "framework/utils/EnumFactory.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using enum VanityItemAppearanceType;
using enum VanityItemType;

void TraceUnsupported(std::string_view place, VanityItemType type) {
    Tarvik::Log::TraceErrorFormat(GameLogTag::Behaviour, "{0}(): VanityItemType \"{1}\" is not supported",
                                  place, type);
}

const VanityItemId VanityItemId::Empty{Default, EmptyName, Avatar};
const VanityItemId VanityItemId::DefaultAvatar{Default, "mirvette", Avatar};
const VanityItemId VanityItemId::DefaultFrame{Default, "empty", Frame};

bool VanityItemId::IsValid() const {
    return *this != Empty && !Name.empty() && Type != Unknown;
}

std::string VanityItemId::ToString() const {
    return Engine::EnumName(Type) + ";" + Name;
}

VanityItemId VanityItemId::FromString(VanityItemType itemType, std::string_view text) {
    std::vector<std::string_view> pieces = Engine::Split(text, ';');
    if (pieces.size() > 1)
        return {Tarvik::EnumFactory<VanityItemAppearanceType>::Parse(pieces[0]), std::string(pieces[1]),
                itemType};
    if (text.starts_with("https:")) return {FbPhoto, std::string(text), itemType};
    return Empty;
}

void VanityItemId::Describe(Engine::Fields<VanityItemId>& f) {
    f.Value("Type", &VanityItemId::Type);
    f.Value("Name", &VanityItemId::Name);
    f.Value("ItemType", &VanityItemId::ItemType);
}

std::string PlayerAppearanceInfo::ToString() const {
    return (Avatar.Type == FbPhoto ? Avatar.Name : Avatar.ToString()) + ";;" + Frame.ToString();
}

PlayerAppearanceInfo PlayerAppearanceInfo::FromString(std::string_view text) {
    size_t middle = text.find(";;");
    PlayerAppearanceInfo look{VanityItemId::FromString(VanityItemType::Avatar, text.substr(0, middle)),
                              VanityItemId::DefaultFrame};
    if (middle == text.npos) return look;
    text.remove_prefix(middle + 2);
    look.Frame = VanityItemId::FromString(VanityItemType::Frame, text.substr(0, text.find(";;")));
    return look;
}

void PlayerAppearanceInfo::Describe(Engine::Fields<PlayerAppearanceInfo>& f) {
    f.Value("Avatar", &PlayerAppearanceInfo::Avatar);
    f.Value("Frame", &PlayerAppearanceInfo::Frame);
}

}  // namespace Zadodir

using Zadodir::VanityItemId;

bool Engine::TextForm<VanityItemId>::Read(std::string_view text, std::string_view, VanityItemId& out) {
    out = VanityItemId::FromString(Zadodir::VanityItemType::Avatar, text);
    return true;
}
std::string Engine::TextForm<VanityItemId>::Write(const VanityItemId& id, std::string_view) {
    return id.ToString();
}
