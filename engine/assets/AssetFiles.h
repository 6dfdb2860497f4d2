// How files become assets: one reader for each suffix.
// An asset with a file of its own has that file's name, without folder and suffix.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace Engine {

struct AssetFile {
    std::string Name;                   // "Pause"
    std::string Path;                   // "templates/Pause.template"
    std::shared_ptr<const void> Owner;  // keeps `Bytes` valid; share it for as long as they are needed
    std::string_view Bytes;
};

class AssetFiles {
public:
    // Throws when the file is damaged.
    using Reader = std::shared_ptr<const Asset> (*)(const AssetFile& file);

    // Call this before bundles are opened: they skip files of unknown kinds.
    template <class T>
    static void AddKind(std::string_view suffix, Reader reader) {
        AddKind(suffix, FamilyOf<T>(), reader);
    }
    static void AddKind(std::string_view suffix, std::type_index kind, Reader reader);
    // For files that list many small assets: the file is read at once, and `reader` adds the assets.
    using IndexReader = void (*)(Assets& assets, const AssetFile& file);
    static void AddIndex(std::string_view suffix, IndexReader reader);
    static bool Knows(std::string_view path);

    // Makes the assets of a file or a text findable. A file is read when its asset is first asked for; one with
    // an `IndexReader` is read at once.
    static void Add(Assets& assets, std::string path, std::function<AssetFile()> open);
    static void AddText(Assets& assets, std::string path, std::string text);
};

// Registers the readers for scenes, templates, data, plain texts and manifests.
void RegisterWrittenAssets();

}  // namespace Engine
