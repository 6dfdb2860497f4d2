#include "engine/assets/Asset.h"

namespace Engine {

std::shared_ptr<const Asset> Assets::Find(std::type_index kind, std::string_view name) const {
    auto assets = _byKind.find(kind);
    if (assets == _byKind.end()) return nullptr;
    auto found = assets->second.find(name);
    return found == assets->second.end() ? nullptr : found->second;
}

std::vector<std::string> Assets::Names(std::type_index kind) const {
    std::vector<std::string> names;
    if (auto assets = _byKind.find(kind); assets != _byKind.end())
        for (const auto& [name, asset] : assets->second) names.push_back(name);
    return names;
}

void Assets::Add(std::type_index kind, std::shared_ptr<const Asset> asset) {
    std::string name = asset->Name;
    _byKind[kind][name] = std::move(asset);
}

void Assets::Remove(const Asset& asset) {
    for (auto& [kind, assets] : _byKind)
        std::erase_if(assets, [&](const auto& entry) { return entry.second.get() == &asset; });
}

}  // namespace Engine
