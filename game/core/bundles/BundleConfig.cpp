#include "game/core/bundles/BundleConfig.h"

#include "engine/assets/TextAsset.h"
#include "framework/configs/IConfigsLoader.h"

namespace Zadodir {

void BundleInfo::Describe(Engine::Fields<BundleInfo>& f) {
    f.Element("bundle");
    f.Value("name", &BundleInfo::Name);
    f.Value("tag", &BundleInfo::Tag);
    f.Value("in_build", &BundleInfo::InBuild);
    f.List("scene", &BundleInfo::Scenes);
}

void BundleConfig::Describe(Engine::Fields<BundleConfig>& f) {
    f.Element("root");
    f.Value("bundle", &BundleConfig::Bundles);
}

std::shared_ptr<const BundleConfig> BundleConfig::GetLatest() {
    if (Tarvik::IConfigsLoader::Exists())
        if (auto latest = Tarvik::IConfigsLoader::Current().GetLatest<BundleConfig>()) return latest;
    auto shipped = std::make_shared<BundleConfig>();
    if (auto text = Engine::Assets::Current().Find<Engine::TextAsset>("Configs/Main/BundleConfig"))
        shipped->Load(Engine::XmlDocument::Parse(text->Text(), text->Name).Root());
    return shipped;
}

}  // namespace Zadodir
