// Many files in one, such as pictures, templates, scenes and sounds. While a bundle is open its assets can be
// found by name; each is read when it is first needed.
#pragma once

#include <optional>
#include <span>

#include "engine/assets/AssetFiles.h"
#include "engine/platform/DownloadCache.h"

namespace Engine {

class BundleOpening;

class Bundle {
public:
    // Throws an Error with the file's name when it is damaged.
    explicit Bundle(const std::string& path);
    // Assets that are still used stay alive.
    ~Bundle();
    Bundle(const Bundle&) = delete;

    // Opens a bundle during the next frames. If a hash is given, a file with another hash counts as damaged.
    static std::shared_ptr<BundleOpening> OpenLater(const std::string& path, BundleHash hash = {});

    const std::string& Name() const { return _name; }

    template <class T>
    std::shared_ptr<const T> Find(std::string_view name) const {
        return std::dynamic_pointer_cast<const T>(Find(FamilyOf<T>(), name));
    }
    std::shared_ptr<const Asset> Find(std::type_index kind, std::string_view name) const;
    const Assets::Entries& Entries() const { return _entries; }  // in the order of the files in the bundle

private:
    std::string _name;
    Assets::Entries _entries;
};

class BundleOpening final : public LoadOperation {
public:
    BundleOpening(std::string path, BundleHash hash) : _path(std::move(path)), _hash(hash) {}

    // The bundle, once it is open; nullptr after a failure, which is logged.
    std::unique_ptr<Bundle> Take() { return std::move(_bundle); }

private:
    float Advance() override;

    std::string _path;
    BundleHash _hash;
    std::optional<BundleHasher> _hasher;
    std::shared_ptr<const void> _owner;
    std::string_view _bytes;
    size_t _read = 0;
    std::unique_ptr<Bundle> _bundle;
};

class AssetReading final : public LoadOperation {
public:
    explicit AssetReading(Assets::Entries entries) : _entries(std::move(entries)) {}
    static std::shared_ptr<AssetReading> Begin(Assets::Entries entries);

    // The assets in the order of the entries; damaged ones are left out.
    const std::vector<std::shared_ptr<const Asset>>& Result() const { return _result; }

private:
    float Advance() override;

    Assets::Entries _entries;
    size_t _next = 0;
    std::vector<std::shared_ptr<const Asset>> _result;
};

struct BundleFile {
    std::string Path;
    std::string Bytes;
};
std::string WriteBundle(std::span<const BundleFile> files);

}  // namespace Engine
