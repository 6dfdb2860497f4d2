// Lays a bundle where the game looks for those that came with it.
#pragma once

#include <string>
#include <vector>

#include "engine/assets/Bundle.h"
#include "engine/platform/Files.h"
#include "game/core/bundles/NetUtils.h"

inline void WriteShippedBundle(const std::string& name, const std::vector<Engine::BundleFile>& files) {
    std::string path = Zadodir::NetUtils::GetClientUrlByBundleName(Tarvik::BundlesType::HD, name);
    Engine::FileSystem::Current().MakeFolder(path.substr(0, path.rfind('/')));
    Engine::FileSystem::Current().Write(path, Engine::WriteBundle(files));
}
