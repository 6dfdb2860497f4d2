#include "game/room/improvements/ImprovementsConfig.h"

namespace Zadodir {

using Engine::Fields;

void ImprovementVariant::Describe(Fields<ImprovementVariant>& f) {
    f.Value("name", &ImprovementVariant::Name);
    f.Value("price", &ImprovementVariant::Price).SkipDefault(Free);
}

void ImprovementInfo::Describe(Fields<ImprovementInfo>& f) {
    f.Value("name", &ImprovementInfo::ImprovementName);
    f.Value("location_name", &ImprovementInfo::LocationName);
    f.Value("hide_on_end", &ImprovementInfo::HideOnEnd);
    f.List("variant", &ImprovementInfo::ImprovementVariants);
}
void ImprovementInfo::OnAfterParsing() {
    for (ImprovementVariant& variant : ImprovementVariants) variant.ImprovementName = ImprovementName;
}

void ImprovementsConfig::Describe(Fields<ImprovementsConfig>& f) {
    f.Element("root");
    f.List("improvement", &ImprovementsConfig::ImprovementInfo).Parent("improvements");
}

bool ImprovementsConfig::Load(Engine::XmlNode root) {
    return Config::Load(root) && !ImprovementInfo.empty();
}

void ImprovementPreview::Describe(Fields<ImprovementPreview>& f) {
    f.Value("name", &ImprovementPreview::Name);
    f.Value("preview", &ImprovementPreview::Preview).Required();
}
void ImprovementsPreviewHolder::Describe(Fields<ImprovementsPreviewHolder>& f) {
    f.Value("improvement", &ImprovementsPreviewHolder::Improvement);
    f.List("icons", &ImprovementsPreviewHolder::PreviewIcons);
}
void ImprovementSpriteSetup::Describe(Fields<ImprovementSpriteSetup>& f) {
    f.List("previews", &ImprovementSpriteSetup::ImprovementsPreviews);
}

std::shared_ptr<const Engine::Sprite> ImprovementSpriteSetup::GetImprovementPreview(
    const std::string& improvementName, const std::string& variant) const {
    for (const ImprovementsPreviewHolder& holder : ImprovementsPreviews)
        if (holder.Improvement == improvementName) {
            const auto icon = std::ranges::find(holder.PreviewIcons, variant, &ImprovementPreview::Name);
            return icon == holder.PreviewIcons.end() ? nullptr : icon->Preview;
        }
    return nullptr;
}

}  // namespace Zadodir
