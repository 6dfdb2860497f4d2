// The items of a restaurant's room, and the looks that each can have. There is one file for each restaurant.
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/graphics/Sprite.h"
#include "framework/configs/IConfig.h"

namespace Zadodir {

struct ImprovementVariant {
    static constexpr int32_t Free = -1;

    std::string Name = "None";  // such as "default_0" or "premium_1"
    int32_t Price = Free;       // in gems, paid once
    std::string ImprovementName;

    bool IsPremium() const { return Price >= 0; }
    static void Describe(Engine::Fields<ImprovementVariant>& f);
};

struct ImprovementInfo {
    std::string ImprovementName = "None";
    std::string LocationName;  // the part of the room that the item is in
    // true: in the show at the end of the restaurant, the item still has its old look when its location comes
    // into sight.
    bool HideOnEnd = true;
    // The first one is set up unless the player chooses another.
    std::vector<ImprovementVariant> ImprovementVariants;

    bool Equals(const std::string& name) const { return ImprovementName == name; }
    static void Describe(Engine::Fields<ImprovementInfo>& f);
    void OnAfterParsing();
};

struct ImprovementsConfig final : Tarvik::Config<ImprovementsConfig> {
    std::vector<Zadodir::ImprovementInfo> ImprovementInfo;

    bool Load(Engine::XmlNode root) override;  // also false if there are no items
    static void Describe(Engine::Fields<ImprovementsConfig>& f);
};

// ---- Previews of the looks

struct ImprovementPreview {
    std::string Name;
    std::shared_ptr<const Engine::Sprite> Preview;

    static void Describe(Engine::Fields<ImprovementPreview>& f);
};
struct ImprovementsPreviewHolder {
    std::string Improvement;
    std::vector<ImprovementPreview> PreviewIcons;

    static void Describe(Engine::Fields<ImprovementsPreviewHolder>& f);
};
class ImprovementSpriteSetup final : public Engine::DataAsset {
public:
    std::vector<ImprovementsPreviewHolder> ImprovementsPreviews;

    std::shared_ptr<const Engine::Sprite> GetImprovementPreview(const std::string& improvementName,
                                                                const std::string& variant) const;
    static void Describe(Engine::Fields<ImprovementSpriteSetup>& f);
};

}  // namespace Zadodir
