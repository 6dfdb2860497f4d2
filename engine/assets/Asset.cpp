#include "engine/assets/Asset.h"

#include "engine/platform/Console.h"

namespace Engine {

std::shared_ptr<const Asset> Assets::Find(std::type_index kind, std::string_view name) const {
    auto assets = _byKind.find(kind);
    if (assets == _byKind.end()) return nullptr;
    auto found = assets->second.find(name);
    if (found == assets->second.end()) return nullptr;
    Entry& entry = found->second;
    return entry.Later ? ReadNow(found->first, entry) : entry.Present;
}

std::shared_ptr<const Asset> Assets::ReadNow(const std::string& name, Entry& entry) const {
    if (entry.IsBeingRead) throw Error("\"" + name + "\" contains itself");
    entry.IsBeingRead = true;
    std::shared_ptr<const Asset> asset;
    try {
        asset = entry.Later();
    } catch (const std::exception& failure) {
        Console::Error(failure.what(), name);
    }
    entry.IsBeingRead = false;
    entry.Later = nullptr;
    return entry.Present = std::move(asset);
}

bool Assets::Has(std::type_index kind, std::string_view name) const {
    auto assets = _byKind.find(kind);
    return assets != _byKind.end() && assets->second.contains(name);
}

std::vector<std::string> Assets::Names(std::type_index kind) const {
    std::vector<std::string> names;
    if (auto assets = _byKind.find(kind); assets != _byKind.end())
        for (const auto& [name, asset] : assets->second) names.push_back(name);
    return names;
}

void Assets::Add(std::type_index kind, std::shared_ptr<const Asset> asset) {
    std::string name = asset->Name;
    _byKind[kind][name] = {std::move(asset), {}};
}

void Assets::AddLater(std::type_index kind, std::string_view name, Read read) {
    _byKind[kind][std::string(name)] = {{}, std::move(read)};
}

void Assets::Remove(const Asset& asset) {
    for (auto& [kind, assets] : _byKind)
        std::erase_if(assets, [&](const auto& entry) { return entry.second.Present.get() == &asset; });
}

}  // namespace Engine
