/*
 * Picks the reader for a file by its suffix and makes the file's assets findable. The registered
 * kinds lie in one list that the whole program shares. `Add` looks a path up there and then either
 * runs an index reader at once or gives `Assets` an entry that opens and reads the file on demand.
 * Kinds have to be registered before files are added, because `Add` throws for a suffix that it
 * doesn't find.
 */
#include "engine/assets/AssetFiles.h"

#include "engine/assets/DataAsset.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"

namespace Engine {

namespace {

struct FileKind {
    std::string Suffix;
    std::type_index Kind;
    AssetFiles::Reader Read;
    // When this is set, `Add` uses it and leaves `Kind` and `Read` alone.
    AssetFiles::IndexReader ReadIndex = nullptr;
};

std::vector<FileKind>& Kinds() {
    // Made at the first call and never destroyed, so that kinds can be registered even while other
    // statics are being set up.
    static auto* kinds = new std::vector<FileKind>;
    return *kinds;
}

// The first registered match wins. The pointer is good until the next registration, which may move
// the list's elements.
const FileKind* KindOf(std::string_view path) {
    for (const FileKind& kind : Kinds())
        if (path.ends_with(kind.Suffix)) return &kind;
    return nullptr;
}

}  // namespace

void AssetFiles::AddKind(std::string_view suffix, std::type_index kind, Reader reader) {
    // A suffix that is known, or ends with a known one, is ignored, so the first registration
    // holds.
    if (!KindOf(suffix)) Kinds().push_back({std::string(suffix), kind, reader});
}

void AssetFiles::AddIndex(std::string_view suffix, IndexReader reader) {
    if (!KindOf(suffix)) Kinds().push_back({std::string(suffix), typeid(Asset), nullptr, reader});
}

bool AssetFiles::Knows(std::string_view path) {
    return KindOf(path);
}

void AssetFiles::Add(Assets& assets, std::string path, std::function<AssetFile()> open) {
    const FileKind* kind = KindOf(path);
    if (!kind) throw Error(path + ": nobody reads files of this kind");
    std::string_view name = FileName(path);
    // "templates/Pause.template" becomes "Pause". `name` is a view into `path`, so `path` must
    // stay unchanged until the end.
    name.remove_suffix(kind->Suffix.size());
    if (kind->ReadIndex) try {
            AssetFile file = open();
            file.Name = name;
            file.Path = path;
            return kind->ReadIndex(assets, file);
        } catch (const std::exception& failure) {
            // A damaged index is logged and not thrown, so that the other files of a bundle still
            // open. Entries that it added before the failure stay.
            return Console::Error(path + " can't be read: " + failure.what());
        }
    // This runs long after `Add` has returned, so it holds copies and not the view or the pointer
    // into the list.
    auto read = [name = std::string(name), path, open, read = kind->Read] {
        AssetFile file = open();
        file.Name = name;
        file.Path = path;
        return read(file);
    };
    assets.AddLater(kind->Kind, name, std::move(read), path.substr(0, path.size() - kind->Suffix.size()));
}

void AssetFiles::AddText(Assets& assets, std::string path, std::string text) {
    // Copies of the function share one text, and as `Owner` it keeps the view of its bytes valid.
    Add(assets, std::move(path), [bytes = std::make_shared<const std::string>(std::move(text))] {
        return AssetFile{{}, {}, bytes, *bytes};
    });
}

void RegisterWrittenAssets() {
    AssetFiles::AddKind<Template>(".template", [](const AssetFile& file) -> std::shared_ptr<const Asset> {
        auto made = std::make_shared<Template>(file.Name, Outline::Parse(file.Path, file.Bytes));
        // Faults in a template are logged, but the template is still delivered.
        Report(made->Wrong());
        return made;
    });
    AssetFiles::AddKind<SceneFile>(".scene", [](const AssetFile& file) -> std::shared_ptr<const Asset> {
        return std::make_shared<SceneFile>(file.Name, Outline::Parse(file.Path, file.Bytes));
    });
    AssetFiles::AddKind<DataAsset>(".data", [](const AssetFile& file) -> std::shared_ptr<const Asset> {
        Faults faults;
        auto made = ReadDataAsset(file.Name, Outline::Parse(file.Path, file.Bytes), faults);
        Report(faults);
        return made;
    });
    for (const char* suffix : {".txt", ".xml", ".json", ".bytes"})
        AssetFiles::AddKind<TextAsset>(suffix, [](const AssetFile& file) -> std::shared_ptr<const Asset> {
            return std::make_shared<TextAsset>(file.Name, file.Owner, file.Bytes);
        });
    AssetFiles::AddKind<Manifest>(".manifest", &Manifest::Read);
}

}  // namespace Engine
