/*
 * Keeps assets under their kind and name, reads them when they are first asked for, and frees them
 * when nothing uses them. An AssetEntry holds one asset together with the way to read it; Assets
 * stores the entries in _byKind, where a later one hides earlier ones of the same name. Collect
 * records what is opened during a call, so that Close can take just that away again. Assets that
 * are still pointed at after Close wait in _orphans. Loading in the background goes through
 * _operations, which Step works off from the front.
 */
#include "engine/assets/Asset.h"

#include <chrono>

#include "engine/core/Error.h"
#include "engine/platform/Console.h"

namespace Engine {

// ---- AssetEntry --------------------------------------------------------------------------------------

const std::shared_ptr<const Asset>& AssetEntry::Get() {
    // A damaged entry returns null without a new attempt, so its error is logged once rather than
    // at every use.
    if (_asset || _isDamaged) return _asset;
    // Reached when reading leads back to the same entry. If A needs B and B needs A, this error
    // passes up through B's reader, and B's Get catches and logs it.
    if (_isBeingRead) throw Error("\"" + Name + "\" contains itself");
    _isBeingRead = true;
    // Reading may ask for further assets, so the outer entry is kept and put back afterwards.
    const AssetEntry* outer = std::exchange(_reading, this);
    try {
        _asset = _read();
    } catch (const std::exception& failure) {
        Console::Error(failure.what(), Name);
    }
    _reading = outer;
    _isBeingRead = false;
    // Covers a reader that threw as well as one that returned null.
    _isDamaged = !_asset;
    return _asset;
}

bool AssetEntry::Release() {
    // An entry without a reader could never get its asset back. A use count above 1 means that
    // someone besides this entry holds it; IsPointedAt tells of users that the count doesn't show.
    if (!_read || !_asset || _asset.use_count() > 1 || _asset->IsPointedAt()) return false;
    _asset = nullptr;
    return true;
}

// ---- Assets ------------------------------------------------------------------------------------------

AssetEntry* Assets::FindEntry(std::type_index kind, std::string_view name) const {
    auto assets = _byKind.find(kind);
    if (assets == _byKind.end()) return nullptr;
    size_t slash = name.rfind('/');
    auto found = assets->second.find(slash == std::string_view::npos ? name : name.substr(slash + 1));
    if (found == assets->second.end()) return nullptr;
    // Runs from the newest entry back, so an asset added later takes precedence and the older one
    // shows again once it is gone.
    for (size_t i = found->second.size(); i-- > 0;) {
        AssetEntry& entry = *found->second[i];
        // The slash before the name keeps to whole folders: "ui/icon" finds "game/ui/icon" but not
        // "gui/icon".
        if (slash == std::string_view::npos || entry.Path == name ||
            entry.Path.ends_with("/" + std::string(name)))
            return &entry;
    }
    return nullptr;
}

std::shared_ptr<const Asset> Assets::Find(std::type_index kind, std::string_view name) const {
    AssetEntry* entry = FindEntry(kind, name);
    if (!entry) return nullptr;
    // Told before the asset is read, and at every find, even if it was read long ago.
    if (_notice) _notice(*entry);
    return entry->Get();
}

// Reads nothing, so an entry counts even if its asset turns out to be damaged.
bool Assets::Has(std::type_index kind, std::string_view name) const {
    return FindEntry(kind, name);
}

std::vector<std::string> Assets::Names(std::type_index kind) const {
    std::vector<std::string> names;
    if (auto assets = _byKind.find(kind); assets != _byKind.end())
        for (const auto& [name, entries] : assets->second) names.push_back(name);
    return names;
}

void Assets::Add(std::type_index kind, std::shared_ptr<const Asset> asset) {
    Open(std::make_shared<AssetEntry>(kind, std::move(asset)));
}

void Assets::AddLater(std::type_index kind, std::string_view name, AssetEntry::Reader read,
                      std::string path) {
    Open(std::make_shared<AssetEntry>(kind, std::string(name), std::move(path), std::move(read)));
}

void Assets::Remove(const Asset& asset) {
    for (auto& [kind, assets] : _byKind) {
        auto found = assets.find(asset.Name);
        if (found == assets.end()) continue;
        std::erase_if(found->second, [&](const auto& entry) {
            // The order matters: Get on an entry from a file could read it just for this
            // comparison.
            return !entry->IsFromFile() && entry->Get().get() == &asset;
        });
        // Empty lists are erased so that Names doesn't report a name without an asset.
        if (found->second.empty()) assets.erase(found);
    }
}

void Assets::Open(std::shared_ptr<AssetEntry> entry) {
    if (_collecting) _collecting->push_back(entry);
    Entries& same = _byKind[entry->Kind][entry->Name];
    same.push_back(std::move(entry));
}

Assets::Entries Assets::Collect(const std::function<void()>& add) {
    Entries collected;
    // Calls may be nested: what an inner one opens goes to its own list only.
    Entries* before = std::exchange(_collecting, &collected);
    try {
        add();
    } catch (...) {
        _collecting = before;
        // If `add` fails halfway, what it has opened so far is taken away again.
        Close(collected);
        throw;
    }
    _collecting = before;
    return collected;
}

void Assets::Close(const Entries& entries) {
    for (const std::shared_ptr<AssetEntry>& entry : entries) {
        auto& assets = _byKind[entry->Kind];
        auto found = assets.find(entry->Name);
        // An entry may already have gone through Remove; it is then passed over.
        if (found == assets.end() || !std::erase(found->second, entry)) continue;
        if (found->second.empty()) assets.erase(found);
        // Users may still point at the asset, so it outlives its entry until FreeOrphans finds it
        // unused.
        if (entry->IsRead()) _orphans.push_back(entry->Get());
    }
    FreeOrphans();
}

// Repeats until nothing is freed any more: an orphan may be kept only because another one points at it.
void Assets::FreeOrphans() {
    while (std::erase_if(_orphans, [](const auto& each) { return !each->IsPointedAt(); })) {
    }
}

void Assets::FreeUnused() {
    FreeOrphans();
    // Releasing one asset may drop the last hold on another, so the passes repeat until one frees
    // nothing. Orphans are freed before, as they may hold such assets, and after, as the released
    // ones may have held orphans.
    for (bool freed = true; std::exchange(freed, false);)
        for (auto& [kind, assets] : _byKind)
            for (auto& [name, entries] : assets)
                for (auto& entry : entries) freed |= entry->Release();
    FreeOrphans();
}

void Assets::Step(float seconds) {
    using Clock = std::chrono::steady_clock;
    // The time is checked only after an advance, so even 0 seconds make some progress. A negative
    // number sets no limit and works until the queue is empty.
    Clock::time_point end = Clock::now() + std::chrono::microseconds(static_cast<int64_t>(seconds * 1e6f));
    while (!_operations.empty()) {
        // This copy keeps the operation alive after it has left the queue.
        std::shared_ptr<LoadOperation> first = _operations.front();
        first->_progress = first->Advance();
        if (first->IsDone()) std::erase(_operations, first);
        if (seconds >= 0 && Clock::now() >= end) return;
    }
}

}  // namespace Engine
