/*
 * Builds all bundles in one run: it paints and composes, sorts the files into bundles, checks
 * them, writes the bundles that changed and publishes them for the server. `ContentBuild` carries
 * the state from step to step, above all `_configs`, which several steps fill and later ones read,
 * and `_stamps`, the fingerprints of the last build. Stamps decide at two levels what can be
 * skipped: one covers the whole input, and one belongs to each bundle. Errors leave as exceptions
 * before the stamps are saved, so a failed run is tried again next time.
 */
#include "tools/bundles/BuildContent.h"

#include <fstream>
#include <future>
#include <set>

#include "engine/app/EngineTypes.h"
#include "engine/app/Runtime.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Manifest.h"
#include "engine/assets/Template.h"
#include "engine/audio/AudioAssets.h"
#include "engine/core/Hash.h"
#include "engine/core/Text.h"
#include "engine/data/Outline.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/PackedPicture.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "game/core/scenes/SceneName.h"
#include "tools/art/BuildArt.h"
#include "tools/bundles/BundleLists.h"
#include "tools/bundles/Calendar.h"
#include "tools/bundles/CheckDishes.h"
#include "tools/bundles/ConfigPacks.h"
#include "tools/bundles/CutFont.h"
#include "tools/sound/SoundBuilder.h"

namespace Tools {

namespace fs = std::filesystem;
using Engine::Error;

namespace {

// Holds nothing but the manifest. `Gather` doesn't make it, and `WriteChanged` writes it apart
// from the others.
constexpr const char* ManifestBundle = "HD";
constexpr const char* SharedBundle = "common";
constexpr const char* SoundBundle = "sound_common";  // each piece of music has a bundle of its own
constexpr const char* ConfigBundle = "Configs";
constexpr const char* FontBundle = "fonts";

// Raise this number when the same files have to give other bundles than before.
constexpr std::string_view Maker = "1";

struct Source {
    std::string Path;  // inside the bundle
    fs::path File;
    // Files made by this program leave it false. So do configs, which `CheckConfigs` and
    // `CheckNames` look at instead.
    bool IsWritten = false;  // written by a person, so the file has to be checked
};
using Bundles = std::map<std::string, std::vector<Source>>;

// A fingerprint of texts, and of files by their names, sizes and times of change.
class Stamp {
public:
    // The hash so far is the seed for the next text, so the order of the calls counts.
    void Add(std::string_view text) {
        _hash = Engine::HashOf(text, _hash);
        _hash ^= _hash >> 29;  // so that "ab" and "c" give another hash than "a" and "bc"
    }
    // The contents aren't read, which keeps stamps quick for large files. A file that is saved
    // again without a change therefore counts as changed.
    void AddFile(std::string_view name, const fs::path& file) {
        Add(name);
        Add(std::to_string(fs::file_size(file)));
        Add(std::to_string(fs::last_write_time(file).time_since_epoch().count()));
    }
    std::string Text() const { return std::to_string(_hash); }

private:
    uint64_t _hash = Engine::HashOf("");
};

std::vector<fs::path> FilesBelow(const fs::path& folder) {
    std::vector<fs::path> files;
    if (!fs::exists(folder)) return files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    // A directory gives its entries in no fixed order. Sorting keeps the stamps and the order of
    // files in a bundle the same from run to run.
    std::sort(files.begin(), files.end());
    return files;
}

// Replaces the file by a new one, as the game may be running from the old one.
void Write(const fs::path& file, std::string_view bytes) {
    fs::create_directories(file.parent_path());
    fs::path beside = file;
    // The new file lies in the same folder, so the rename stays within one file system and
    // replaces the old file in one step. A reader gets either the old bytes or all of the new
    // ones.
    beside += "~";
    std::ofstream out(beside, std::ios::binary);
    out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    // Closing comes before the test, because the last bytes may be written only then, and a full
    // disk would show up here.
    out.close();
    if (!out) throw Error("can't write " + file.string());
    fs::rename(beside, file);
}

// One build, for a single call of `Run`. The steps there depend on their order, since each leaves
// its results in the fields or hands them to the next.
class ContentBuild {
public:
    explicit ContentBuild(const ContentOptions& options)
        : _options(options), _work(options.Output / "work"), _shipped(options.Output / "shipped") {}

    ContentReport Run() {
        Engine::RegisterEngineTypes();
        fs::create_directories(_work);
        std::string inputs = StampInputs();
        ReadStamps();
        // Without earlier stamps the entry is empty and doesn't match, so a first run builds
        // everything.
        if (_stamps["inputs"] == inputs && BundlesAreThere()) return {};

        MakePicturesAndSounds();
        Bundles bundles = Gather();
        // Comes after `Gather`, since it lists the bundles found there, and before `Check`, since
        // it adds the configs that have to be in the manifest too.
        ListBundles(bundles);
        // Throws on mistakes. Nothing below "shipped" or "server" has been touched by then, so the
        // old bundles stay in use.
        std::string manifest = Check(bundles);
        WriteChanged(bundles, manifest);
        Publish();
        // Has to wait until here: `WriteChanged` replaces the whole map, and `Publish` takes every
        // name in it for a bundle. The stamps are saved last, so a run that failed on the way
        // isn't taken for a finished one.
        _stamps["inputs"] = inputs;
        WriteStamps();
        return _report;
    }

private:
    // ---- What has changed -------------------------------------------------------------------------------

    // Includes this program, as a new version may build or check the same files differently.
    std::string StampInputs() const {
        Stamp stamp;
        stamp.AddFile("this program", "/proc/self/exe");
        // The path is brought to one form, so that different ways to write the same folder give
        // the same stamp. The files in the folder are not part of it.
        stamp.Add(fs::weakly_canonical(_options.Icons).string());
        // The full path is part of the stamp, so moving, renaming or deleting a file changes it as
        // well.
        for (const fs::path& file : FilesBelow(_options.Content)) stamp.AddFile(file.string(), file);
        return stamp.Text();
    }

    void ReadStamps() {
        // Names and stamps are split at white space, so a bundle's name can't contain any. If the
        // file is missing, the loop ends at once and the map stays empty.
        std::ifstream in(_work / "stamps");
        for (std::string name, stamp; in >> name >> stamp;) _stamps[name] = stamp;
    }
    // Catches bundles that were deleted from the output while the content stayed the same.
    bool BundlesAreThere() const {
        return std::all_of(_stamps.begin(), _stamps.end(), [this](const auto& each) {
            return each.first == "inputs" || fs::exists(PathOf(each.first));
        });
    }

    void WriteStamps() {
        std::string text;
        for (const auto& [name, stamp] : _stamps) text += name + " " + stamp + "\n";
        Write(_work / "stamps", text);
    }

    // ---- Making -----------------------------------------------------------------------------------------

    void MakePicturesAndSounds() {
        // Pictures are painted on a thread of their own while this one composes the sounds. The
        // thread reads just `_options` and `_work`, which don't change, so it needs no lock.
        auto pictures = std::async(std::launch::async, [this] {
            fs::create_directories(_work / "art");
            return BuildArt({_options.Content / "art", _options.Icons, _work / "art"});
        });
        std::string mistakes;
        // Keeps the message of a failed half and goes on, so that mistakes in sounds and in
        // pictures are reported by the same run. Exceptions other than `Error` pass through.
        auto attempt = [&mistakes](auto&& make) {
            try {
                make();
            } catch (const Error& error) {
                mistakes += (mistakes.empty() ? "" : "\n") + std::string(error.what());
            }
        };
        attempt([&] {
            if (!fs::exists(_options.Content / "sounds")) return;
            _sounds = BuildSounds({_options.Content / "sounds", _work / "sounds"});
            for (const BuiltSound& sound : _sounds) _report.Composed += sound.Fresh;
        });
        // `get` waits for the painting and throws here what was thrown on its thread.
        attempt([&] { _report.Painted = pictures.get().Painted; });
        if (!mistakes.empty()) throw Error(mistakes);
    }

    // ---- Sorting into bundles ---------------------------------------------------------------------------

    Bundles Gather() {
        Bundles bundles;
        for (const fs::path& file : FilesBelow(_work / "art")) {
            std::string name = file.stem().string();
            // Cuts at the last "-", so "Main-Hall-12.png" goes into the bundle "Main-Hall",
            // together with the other pages of that name.
            if (file.extension() == ".png") name = name.substr(0, name.rfind('-'));  // NAME-0.png
            if (Engine::AssetFiles::Knows(file.string()))
                bundles[name].push_back({"art/" + file.filename().string(), file});
        }
        for (const BuiltSound& sound : _sounds) {
            const std::string& name = sound.Name;
            // "Music_Theme" goes into "sound_music_theme", and a sound without that beginning into
            // the shared bundle.
            std::string bundle = name.starts_with("Music_") ? "sound_" + Engine::ToLower(name) : SoundBundle;
            bundles[bundle].push_back({"sounds/" + sound.File.filename().string(), sound.File});
        }
        for (const fs::path& file : FilesBelow(_options.Content)) {
            if (!Engine::AssetFiles::Knows(file.string())) continue;
            fs::path inner = file.lexically_relative(_options.Content);
            std::vector<fs::path> steps(inner.begin(), inner.end());
            // Configs are only noted here: "configs/Main/A.xml" gets the key "Configs/Main/A.xml".
            // `ListBundles` puts them into their bundle once the made ones have joined them.
            if (steps[0] == "configs") {
                _configs["Configs" / inner.lexically_relative(steps[0])] = file;
                continue;
            }
            bool isFont = file.extension() == ".font";
            // A file straight in a first folder has two steps and is shared. With more steps the
            // second names the bundle, however deep the file lies: "templates/a/b/C.template" goes
            // into "a".
            std::string bundle = isFont ? FontBundle : steps.size() > 2 ? steps[1].string() : SharedBundle;
            bundles[bundle].push_back({inner.string(), file, true});
            if (isFont) AddFontFiles(file, bundles[bundle]);
        }
        return bundles;
    }

    // Fills the bundle "Configs" with all configs, and makes some of them first, such as "BundleConfig.xml",
    // the list of bundles.
    void ListBundles(Bundles& bundles) {
        // These two aren't in `bundles` yet, but the list has to name them.
        std::map<std::string, std::vector<std::string>> scenes{{ManifestBundle, {}}, {ConfigBundle, {}}};
        for (const auto& [bundle, sources] : bundles) {
            // Makes an entry even for a bundle without scenes, which would be missing from the
            // list otherwise.
            scenes[bundle];
            for (const Source& source : sources)
                if (source.File.extension() == ".scene")
                    scenes[bundle].push_back(source.File.stem().string());
        }
        fs::path file = _work / "BundleConfig.xml";
        std::set<std::string> names;
        for (const auto& [bundle, inIt] : scenes) names.insert(bundle);
        std::string text =
            WriteBundleConfig(scenes, ReadBundleTags(_options.Content / "bundles.tags", names));
        // An unchanged file isn't written again. It keeps its time of change, and with it the
        // stamp of the bundle that holds it.
        if (!fs::exists(file) || Engine::ReadFile(file) != text) Write(file, text);
        _configs["Configs/Main/BundleConfig.xml"] = file;
        WriteCalendar();
        WriteVersion(_configs, _work);
        // The companions go into the bundle but not into `_configs`, so `Check` and `Publish`
        // don't get them.
        for (const ConfigFiles& files : {_configs, WriteConfigCompanions(_configs, _work)})
            for (const auto& [path, source] : files) bundles[ConfigBundle].push_back({path, source});
    }

    void WriteCalendar() {
        for (auto& [path, source] : _configs) {
            if (!path.starts_with("Configs/Events/")) continue;
            const fs::path file = _work / path;
            const std::string text = WriteOutEvents(Engine::ReadFile(source), source.string());
            if (!fs::exists(file) || Engine::ReadFile(file) != text) Write(file, text);
            // From here on `_configs` points to the written-out file, so the checks, the bundle
            // and the server all use that one instead of the designer's.
            source = file;
        }
    }

    // Font files come from packages; the descriptions in content/ name them.
    void AddFontFiles(const fs::path& description, std::vector<Source>& sources) {
        // The folders are searched when the first font needs them. `emplace` keeps the first file
        // of a name, so earlier folders in `Fonts` win over later ones.
        if (_fontFiles.empty())
            for (const fs::path& folder : _options.Fonts)
                for (const fs::path& file : FilesBelow(folder))
                    if (Engine::AssetFiles::Knows(file.string()))
                        _fontFiles.emplace(file.stem().string(), file);
        Engine::Outline outline = Engine::Outline::Parse(description.string(), Engine::ReadFile(description));
        const Engine::OutlineValue* files = outline.Root.Find("files");
        if (!files) return;
        for (const Engine::OutlineEntry& entry : files->Entries) {
            fs::path file = FindFontFile(entry.Value.Text);
            if (file.empty()) continue;  // `Check` reports the missing file
            std::string path = "fonts/" + file.filename().string();
            // Several descriptions may name the same font file, which should be in the bundle
            // once.
            if (std::none_of(sources.begin(), sources.end(),
                             [&](const Source& each) { return each.Path == path; }))
                sources.push_back({path, file});
        }
    }

    // "NAME" is a whole font file. "NAME.2.GB2312" is its third face, with only the characters of that
    // standard and of ShownSquares.
    fs::path FindFontFile(const std::string& name) {
        // The whole name is tried first, so a font file that has dots in its own name is found
        // before the name is taken apart. An empty path means that nothing fits.
        auto found = _fontFiles.find(name);
        if (found != _fontFiles.end()) return found->second;
        std::vector<std::string_view> parts = Engine::Split(name, '.');
        int face = 0;
        if (parts.size() != 3 || !Engine::TryParse(parts[1], face)) return {};
        found = _fontFiles.find(std::string(parts[0]));
        if (found == _fontFiles.end()) return {};

        Characters kept = CharactersOf(std::string(parts[2]));
        kept.insert(ShownSquares().begin(), ShownSquares().end());
        Stamp stamp;
        // Covers all that the cut depends on: the name with its face and standard, the font file,
        // and the characters to keep. A new character in any text of the content therefore leads
        // to a new cut.
        stamp.AddFile(name, found->second);
        for (char32_t character : kept) stamp.Add(std::to_string(character));
        fs::path cut = _work / "fonts" / (name + ".otf"), made = _work / "fonts" / (name + ".stamp");
        if (fs::exists(cut) && fs::exists(made) && Engine::ReadFile(made) == stamp.Text()) return cut;
        // The stamp is written after the font. If the run stops in between, the stamp doesn't
        // match and the font is cut again.
        Write(cut, CutFont(Engine::ReadFile(found->second), face, kept));
        Write(made, stamp.Text());
        return cut;
    }

    // The characters in content from `First` on: Chinese, Japanese and Korean ones, above all.
    const Characters& ShownSquares() {
        constexpr char32_t First = 0x2E80;
        if (!_shownSquares.empty()) return _shownSquares;
        // Keeps the set from being empty when the content has no such characters. An empty set
        // would make each call read all the files again.
        _shownSquares.insert(First);
        for (const fs::path& file : FilesBelow(_options.Content)) {
            std::string text = Engine::ReadFile(file);
            // Skips pictures and other files that aren't text.
            if (!Engine::IsUtf8(text)) continue;
            // `NextChar` moves `at` on to the next character, so the loop has no step of its own.
            for (size_t at = 0; at < text.size();)
                if (char32_t character = Engine::NextChar(text, at); character >= First)
                    _shownSquares.insert(character);
        }
        return _shownSquares;
    }

    // ---- Checking ---------------------------------------------------------------------------------------

    // An asset from a file that a person wrote.
    struct Written {
        std::string Bundle, File;
        std::shared_ptr<Engine::AssetEntry> Entry;
    };
    using Homes = std::map<const Engine::AssetEntry*, std::string>;  // the bundle of each asset

    // Checks the configs and the other files that people wrote. Throws an error that lists the mistakes.
    // Returns the manifest, which lists for each bundle the other bundles whose assets it uses.
    std::string Check(const Bundles& bundles) {
        Engine::Runtime runtime({.Headless = true});
        // Gathers what the checks log, so that they can go on after a mistake and all errors come
        // out together at the end.
        Engine::ConsoleCapture console;
        Homes homes;
        // All assets are added before the first one is read, because a file may use assets from a
        // bundle that comes later in the map.
        const std::vector<Written> written = AddAssets(bundles, homes);
        Engine::AudioLevels::Apply();  // so that templates can name the mixer's groups

        std::map<std::string, std::set<std::string>> needs;
        std::string checked;
        // Notes who uses what. The user is the asset that is being read at that moment, or else
        // the file that the loop below checks. If a scene in "a" finds a picture in "common",
        // `needs["a"]` gets "common"; finds within the same bundle are left out.
        Engine::Assets::Current().SetNotice([&](const Engine::AssetEntry& found) {
            const Engine::AssetEntry* reader = Engine::AssetEntry::BeingRead();
            const std::string& user = reader ? homes[reader] : checked;
            if (user != homes[&found]) needs[user].insert(homes[&found]);
        });
        CheckConfigs(_configs);
        KnownNames known = NamesIn(bundles);
        // The names have to be complete before `CheckNames` and `CheckWritten` compare the content
        // with them.
        AddIds(_configs, known);
        CheckNames(_options.Content, _configs, known);
        for (const Written& each : written) {
            checked = each.Bundle;
            CheckWritten(each, known);
        }
        // The notice refers to local variables, so it mustn't outlive this method.
        Engine::Assets::Current().SetNotice({});
        std::string mistakes;
        for (const Engine::ConsoleLine& line : console.Lines())
            if (line.Level == Engine::ConsoleLevel::Error)
                mistakes += (mistakes.empty() ? "" : "\n") + line.Text;
        if (!mistakes.empty()) throw Error(mistakes);

        Engine::Manifest manifest(Engine::Manifest::FixedName);
        // Every bundle gets an entry, even when it needs no other. The sets are sorted, so the
        // same needs give the same text, and the manifest's stamp stays as it was.
        for (const auto& [bundle, sources] : bundles)
            manifest.Set(bundle, {needs[bundle].begin(), needs[bundle].end()});
        return manifest.ToText();
    }

    static std::vector<Written> AddAssets(const Bundles& bundles, Homes& homes) {
        Engine::Assets& assets = Engine::Assets::Current();
        std::vector<Written> written;
        for (const auto& [bundle, sources] : bundles)
            for (const Source& source : sources) {
                // The file is read when the asset is opened, not here. Its path is copied into the
                // function, which doesn't depend on `bundles` then.
                auto open = [file = source.File] {
                    auto bytes = std::make_shared<const std::string>(Engine::ReadFile(file));
                    return Engine::AssetFile{{}, {}, bytes, *bytes};
                };
                std::string path = source.File.string();
                // One file can add several assets. `Collect` gives those that came from this call,
                // so each can be tied to its bundle.
                for (const auto& entry :
                     assets.Collect([&] { Engine::AssetFiles::Add(assets, path, open); })) {
                    homes[entry.get()] = bundle;
                    if (source.IsWritten) written.push_back({bundle, path, entry});
                }
            }
        return written;
    }

    // Logs faults as errors, which Check collects.
    void CheckWritten(const Written& written, const KnownNames& known) const {
        const std::string& file = written.File;
        auto checkObjects = [&](const Engine::Object& root) {
            CheckMovements(root, file);
            CheckWindows(root, file);
            CheckFields(root, file, known);
        };
        // The casts choose the checks by the kind of asset. A kind that fits none of them is just
        // fetched.
        if (auto scene = std::dynamic_pointer_cast<const Engine::SceneFile>(written.Entry->Get())) {
            for (const std::string& fault : scene->Check()) Engine::Console::Error(fault);
            Engine::Faults told;  // not shown, since `scene->Check()` has reported the same faults
            const auto roots = BuildObjects(Engine::Outline::Parse(file, Engine::ReadFile(file)), {}, told);
            for (const auto& root : roots) checkObjects(*root);
            const std::string name = fs::path(file).stem();
            // Passes on what follows the first "_": "A_B_C" gives "B_C". A name without "_" goes
            // through whole, since `npos + 1` is 0.
            if (name.starts_with(Zadodir::SceneName::KitchenScenePrefix))
                CheckDishes(roots, name.substr(name.find('_') + 1), _configs, known);
        }
        if (auto model = std::dynamic_pointer_cast<const Engine::Template>(written.Entry->Get()))
            checkObjects(*model->Root());
        if (auto picture = std::dynamic_pointer_cast<const Engine::Texture>(written.Entry->Get()))
            picture->Decode();  // logs an error if the file is damaged
    }

    static KnownNames NamesIn(const Bundles& bundles) {
        KnownNames names;
        for (const auto& [bundle, sources] : bundles)
            for (const Source& source : sources) {
                // Scenes are known by their name alone, the others together with their bundle:
                // "templates/kitchens_common/Pan.template" becomes "kitchens_common/Pan".
                const std::string name = fs::path(source.Path).stem().string();
                if (source.Path.ends_with(".scene")) names.Scenes.insert(name);
                if (source.Path.starts_with("sounds/")) names.Sounds.insert(bundle + "/" + name);
                if (source.Path.ends_with(".template")) names.Templates.insert(bundle + "/" + name);
                if (source.Path.ends_with(".data")) names.Data.insert(bundle + "/" + name);
            }
        return names;
    }

    // ---- Writing ----------------------------------------------------------------------------------------

    void WriteChanged(const Bundles& bundles, const std::string& manifest) {
        std::vector<std::pair<std::string, std::future<void>>> writing;
        std::map<std::string, std::string> stamps;
        for (const auto& [name, sources] : bundles) {
            Stamp stamp;
            stamp.Add(Maker);
            for (const Source& source : sources) stamp.AddFile(source.Path, source.File);
            stamps[name] = stamp.Text();
            // Both are needed: the same sources as last time, and a bundle that still exists at
            // its present path.
            if (_stamps[name] == stamps[name] && fs::exists(PathOf(name))) continue;
            // The threads hold references into `bundles`. That is sound because the futures of
            // `std::async` wait for their threads when they are destroyed, even if an error ends
            // this method early.
            writing.emplace_back(
                name, std::async(std::launch::async,
                                 [this, &name = name, &sources = sources] { WriteOne(name, sources); }));
        }
        Stamp stamp;
        // The manifest has no source file, so its text is stamped instead.
        stamp.Add(manifest);
        stamps[ManifestBundle] = stamp.Text();
        if (_stamps[ManifestBundle] != stamps[ManifestBundle] || !fs::exists(PathOf(ManifestBundle))) {
            Engine::BundleFile file{std::string(Engine::Manifest::FixedName) + ".manifest", manifest};
            Write(PathOf(ManifestBundle), Engine::WriteBundle({&file, 1}));
        }
        for (auto& [name, done] : writing) {
            // Waits for the thread and throws its error here. The stamps aren't replaced then, and
            // the next run tries again.
            done.get();
            _report.Written.push_back(name);
        }
        for (const fs::path& file : FilesBelow(_shipped / "bundles")) {
            std::string name = file.filename().string();
            // Removes bundles that are no longer made and those at a path that is no longer used.
            // This waits until the new ones are written, so a failed run doesn't delete any.
            if (!stamps.contains(name) || file != PathOf(name)) fs::remove(file);
        }
        // Drops the stamps of vanished bundles, and "inputs" too, which `Run` sets again.
        _stamps = std::move(stamps);
    }

    void Publish() const {
        // Taken from the stamps and not from the bundles, so that the manifest's bundle is
        // published with the rest.
        std::vector<std::string> names;
        for (const auto& [name, stamp] : _stamps) names.push_back(name);
        PublishBundles(_shipped, names, _options.Output / "server");
        PublishConfigs(_configs, _options.Output / "server");
    }

    fs::path PathOf(const std::string& bundle) const { return _shipped / ShippedPath(bundle); }

    void WriteOne(const std::string& name, const std::vector<Source>& sources) const {
        std::vector<Engine::BundleFile> files;
        for (const Source& source : sources) {
            // Painted pages are stored packed, though their path in the bundle still ends with
            // ".png". A picture that a person added goes in as it is.
            bool isPage = !source.IsWritten && source.File.extension() == ".png";
            files.push_back({source.Path, isPage ? ReadPacked(source.File) : Engine::ReadFile(source.File)});
        }
        Write(PathOf(name), Engine::WriteBundle(files));
    }

    // Returns the picture in packed form. Packing is slow, so the result is kept beside the picture.
    static std::string ReadPacked(const fs::path& picture) {
        fs::path packed = fs::path(picture).replace_extension(".page");
        // With equal times the picture may have changed after packing, so it is packed again. A
        // page belongs to one bundle, so no two threads write the same packed file.
        if (fs::exists(packed) && fs::last_write_time(packed) > fs::last_write_time(picture))
            return Engine::ReadFile(packed);
        std::string bytes = Engine::PackPicture(Engine::Picture::Decode(Engine::ReadFile(picture)));
        Write(packed, bytes);
        return bytes;
    }

    // A reference, so the options must live as long as the build. `BuildContent` runs it within
    // one call.
    const ContentOptions& _options;
    const fs::path _work, _shipped;
    // By bundle name, and under "inputs" the stamp of the whole input.
    std::map<std::string, std::string> _stamps;
    std::map<std::string, fs::path> _fontFiles;
    Characters _shownSquares;
    std::vector<BuiltSound> _sounds;
    // From the path in the bundle to the file on disk, which is the designer's or one made in
    // `_work`.
    ConfigFiles _configs;
    ContentReport _report;
};

}  // namespace

ContentReport BuildContent(const ContentOptions& options) {
    return ContentBuild(options).Run();
}

}  // namespace Tools
