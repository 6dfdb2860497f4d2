// What screens are made of and share: sprites, fonts, sounds, templates, materials, data.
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

// Lives as long as anybody shares it, whether or not its bundle is still open.
class Asset {
public:
    std::string Name;

    Asset() = default;
    explicit Asset(std::string_view name) : Name(name) {}
    virtual ~Asset() = default;
};

// Finds assets by class (or family) and name in everything that is open: built-in resources and loaded
// bundles.
class Assets : public Service<Assets> {
public:
    using Read = std::function<std::shared_ptr<const Asset>()>;

    // Reads it on first use. What can't be read is an error on the console, once, and absent from then on.
    template <class T>
    std::shared_ptr<const T> Find(std::string_view name) const {
        return std::dynamic_pointer_cast<const T>(Find(FamilyOf<T>(), name));
    }
    std::shared_ptr<const Asset> Find(std::type_index kind, std::string_view name) const;
    bool Has(std::type_index kind, std::string_view name) const;  // without reading it
    std::vector<std::string> Names(std::type_index kind) const;

    // A newer asset of the same class and name takes the older one's place.
    void Add(std::type_index kind, std::shared_ptr<const Asset> asset);
    template <class T>
    void Add(std::shared_ptr<T> asset) {
        Add(FamilyOf<T>(), std::move(asset));
    }
    void AddLater(std::type_index kind, std::string_view name, Read read);
    void Remove(const Asset& asset);

private:
    struct Entry {
        std::shared_ptr<const Asset> Present;
        Read Later;
        bool IsBeingRead = false;
    };
    std::shared_ptr<const Asset> ReadNow(const std::string& name, Entry& entry) const;

    mutable std::map<std::type_index, std::map<std::string, Entry, std::less<>>> _byKind;
};

}  // namespace Engine
