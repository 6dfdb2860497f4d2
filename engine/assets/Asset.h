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

namespace Engine {

// Lives as long as anybody shares it, whether or not its bundle is still open.
class Asset {
public:
    std::string Name;

    Asset() = default;
    explicit Asset(std::string_view name) : Name(name) {}
    virtual ~Asset() = default;
};

// Finds assets by class and name in everything that is open: built-in resources and loaded bundles.
class Assets : public Service<Assets> {
public:
    template <class T>
    std::shared_ptr<const T> Find(std::string_view name) const {
        return std::dynamic_pointer_cast<const T>(Find(typeid(T), name));
    }
    std::shared_ptr<const Asset> Find(std::type_index kind, std::string_view name) const;
    std::vector<std::string> Names(std::type_index kind) const;

    // A newer asset of the same class and name takes the older one's place.
    void Add(std::type_index kind, std::shared_ptr<const Asset> asset);
    template <class T>
    void Add(std::shared_ptr<T> asset) {
        Add(typeid(T), std::move(asset));
    }
    void Remove(const Asset& asset);

private:
    std::map<std::type_index, std::map<std::string, std::shared_ptr<const Asset>, std::less<>>> _byKind;
};

}  // namespace Engine
