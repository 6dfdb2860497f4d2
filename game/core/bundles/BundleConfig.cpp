#include "game/core/bundles/BundleConfig.h"

#include "engine/assets/TextAsset.h"
#include "engine/platform/DownloadCache.h"
#include "engine/platform/Http.h"
#include "framework/configs/IConfigsLoader.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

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

// Drops bundles whose names are unsafe as file names or in web addresses.
void BundleConfig::OnAfterParsing() {
    std::vector<std::string> odd;
    for (const auto& [name, bundle] : Bundles)
        if (!Engine::DownloadCache::IsName(name) || Engine::UrlEncode(name) != name) odd.push_back(name);
    for (const std::string& name : odd) {
        Tarvik::Log::TraceErrorFormat(GameLogTag::Bundles, "No bundle can have the name '{0}'", name);
        Bundles.Erase(name);
    }
}

bool BundleConfig::Load(Engine::XmlNode root) {
    return Config::Load(root) && !Bundles.empty();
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
