// Assets, such as sprites, fonts, sounds and templates: `Assets` finds them by name, and all who use an asset
// share it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/Service.h"
#include "engine/data/Family.h"

namespace Engine {

// An asset stays alive while anybody shares it, even when its bundle has been closed.
class Asset {
public:
    std::string Name;

    Asset() = default;
    explicit Asset(std::string_view name) : Name(name) {}
    virtual ~Asset() = default;

    // Whether the asset must stay in memory though nobody shares it, because something may point at a part of
    // it.
    virtual bool IsPointedAt() const { return false; }
};

// An asset under its name. Unless the code has made the asset, it is read when somebody first asks for it.
class AssetEntry {
public:
    using Reader = std::function<std::shared_ptr<const Asset>()>;

    // The asset's class, or the base that this class names as its `Family`, such as DataAsset.
    const std::type_index Kind;
    const std::string Name;
    const std::string Path;  // the name with its folders, such as "templates/Pause"

    AssetEntry(std::type_index kind, std::string name, std::string path, Reader read)
        : Kind(kind), Name(std::move(name)), Path(std::move(path)), _read(std::move(read)) {}
    AssetEntry(std::type_index kind, std::shared_ptr<const Asset> asset)
        : Kind(kind), Name(asset->Name), _asset(std::move(asset)) {}

    // nullptr when the asset's file is damaged, which is logged once.
    const std::shared_ptr<const Asset>& Get();
    bool IsRead() const { return _asset != nullptr; }
    bool IsFromFile() const { return _read != nullptr; }
    // Frees the asset if nobody uses it and it can be read again. Returns whether it did.
    bool Release();
    static const AssetEntry* BeingRead() { return _reading; }

private:
    static inline const AssetEntry* _reading = nullptr;

    Reader _read;
    std::shared_ptr<const Asset> _asset;
    bool _isBeingRead = false;
    bool _isDamaged = false;
};

class LoadOperation {
public:
    virtual ~LoadOperation() = default;
    float Progress() const { return _progress; }
    bool IsDone() const { return _progress >= 1; }

protected:
    friend class Assets;
    virtual float Advance() = 0;  // loads the next piece and returns the progress, 1 at the end

private:
    float _progress = 0;
};

// Finds assets by class and name: those of the open bundles and those that the code has added. Classes with a
// common `Family`, such as DataAsset, count as one. A name can have folders in front, "texts/en/menu", when
// several files have the same name.
class Assets : public Service<Assets> {
public:
    template <class T>
    std::shared_ptr<const T> Find(std::string_view name) const {
        return std::dynamic_pointer_cast<const T>(Find(FamilyOf<T>(), name));
    }
    std::shared_ptr<const Asset> Find(std::type_index kind, std::string_view name) const;
    bool Has(std::type_index kind, std::string_view name) const;  // doesn't read the asset
    std::vector<std::string> Names(std::type_index kind) const;

    // Adds an asset that the code has made. Of several with the same class and name the newest is found.
    void Add(std::type_index kind, std::shared_ptr<const Asset> asset);
    template <class T>
    void Add(std::shared_ptr<T> asset) {
        Add(FamilyOf<T>(), std::move(asset));
    }
    void AddLater(std::type_index kind, std::string_view name, AssetEntry::Reader read,
                  std::string path = {});
    void Remove(const Asset& asset);

    using Entries = std::vector<std::shared_ptr<AssetEntry>>;
    // Runs `add` and returns the entries that it added, in that order, to close them together.
    Entries Collect(const std::function<void()>& add);
    // Closes the entries, so that their assets are no longer found. Assets in use stay alive.
    void Close(const Entries& entries);
    // Frees unused assets, except those that the code has made.
    void FreeUnused();

    void Start(std::shared_ptr<LoadOperation> operation) { _operations.push_back(std::move(operation)); }
    // Continues loading for about `seconds`; a negative value loads everything.
    void Step(float seconds);
    bool IsBusy() const { return !_operations.empty(); }

    // For tools: `notice` is called for every asset that Find finds. AssetEntry::BeingRead() then tells which
    // asset's file asked for it, if any.
    using Notice = std::function<void(const AssetEntry& found)>;
    void SetNotice(Notice notice) { _notice = std::move(notice); }

private:
    void Open(std::shared_ptr<AssetEntry> entry);
    AssetEntry* FindEntry(std::type_index kind, std::string_view name) const;
    void FreeOrphans();

    // Assets by class and name; of several with the same name the newest is last.
    std::map<std::type_index, std::map<std::string, Entries, std::less<>>> _byKind;
    Entries* _collecting = nullptr;
    Notice _notice;
    // Assets whose bundle is closed, but to whose parts something may still point.
    std::vector<std::shared_ptr<const Asset>> _orphans;
    std::vector<std::shared_ptr<LoadOperation>> _operations;
};

}  // namespace Engine
