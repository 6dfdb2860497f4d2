// Lists which bundles need which others, as worked out by the content tool. It lies in a bundle of its own:
//
//     common
//     kitchen  needs=[common sounds]
#pragma once

#include "engine/assets/AssetFiles.h"
#include "engine/core/OrderedMap.h"

namespace Engine {

class Manifest final : public Asset {
public:
    static constexpr const char* FixedName = "manifest";

    using Asset::Asset;

    std::vector<std::string> Bundles() const;
    const std::vector<std::string>& DirectNeedsOf(const std::string& bundle) const;
    // All bundles that `bundle` needs, directly or through others. Each comes after those that it needs
    // itself, except where bundles need each other.
    std::vector<std::string> AllNeedsOf(const std::string& bundle) const;

    void Set(const std::string& bundle, std::vector<std::string> needs) {
        _needs.Set(bundle, std::move(needs));
    }
    std::string ToText() const;
    static std::shared_ptr<const Asset> Read(const AssetFile& file);

private:
    OrderedMap<std::string, std::vector<std::string>> _needs;
};

}  // namespace Engine
