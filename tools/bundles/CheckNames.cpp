#include "tools/bundles/CheckNames.h"

#include <regex>

#include "engine/animation/Animator.h"
#include "engine/assets/Template.h"
#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "engine/platform/XmlDocument.h"
#include "engine/skeleton/Skeleton.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/visitors/VisitorsController.h"

namespace Tools {

namespace fs = std::filesystem;
using Engine::XmlNode;
using Names = std::set<std::string>;

static std::string Read(const fs::path& file) {
    return Engine::DiskFiles(file.parent_path(), file.parent_path()).Read(file);
}

static void AddTexts(XmlNode node, const std::string& prefix, Names& ids) {
    for (XmlNode child : node.Children()) {
        const std::string id = prefix + std::string(child.Attribute("name").value_or(""));
        if (!child.Attribute("text").value_or("").empty()) ids.insert(id);
        AddTexts(child, id + ".", ids);
    }
}

namespace {

class NameCheck {
public:
    NameCheck(const ConfigFiles& configs, const KnownNames& known) : _configs(configs), _known(known) {}

    // What one language says, all have to say.
    void CheckTexts() {
        std::map<std::string, Names> languages;
        for (const auto& [path, file] : _configs)
            if (path.starts_with("Configs/Locales/LocaleConfig"))
                AddTexts(Engine::XmlDocument::Parse(Read(file), file.string()).Root(), "",
                         languages[file.string()]);
        for (const auto& [file, ids] : languages) _texts.insert(ids.begin(), ids.end());
        for (const auto& [file, ids] : languages)
            for (const std::string& id : _texts)
                if (!ids.contains(id)) Tell(file, "the text \"" + id + "\" is missing");
    }

    void CheckSounds() {
        Names ids;
        ForRows("Main/SoundConfig.xml", "//sound", [&](XmlNode row, const std::string& place) {
            const std::string sound = Value(row, "bundle_name") + "/" + Value(row, "asset_name");
            ids.insert(Value(row, "id"));
            if (!_known.Sounds.contains(sound)) Tell(place, "there is no sound " + sound);
        });
        ForRows("Main/MusicConfig.xml", "//track", [&](XmlNode row, const std::string& place) {
            if (const std::string id = Value(row, "id"); !ids.contains(id))
                Tell(place, "SoundConfig has no \"" + id + "\"");
        });
    }

    // Who can come has a figure in a bundle of their own, and an icon for windows.
    void CheckVisitors() {
        using Zadodir::CommonVisitorsManager;
        auto icons = Engine::Assets::Current().Find<Zadodir::VisitorsAssetsHolder>(
            CommonVisitorsManager::AssetHolderAssetName);
        ForRows("Main/VisitorsConfig.xml", "/root/visitors/visitor", [&](XmlNode row, const auto& place) {
            const std::string name = Value(row, "name");
            const std::string figure = Zadodir::VisitorsController::VisitorBundleName(name);
            const std::string path = Engine::ToLower(figure) + "/" + figure;
            if (!_known.Templates.contains(path)) Tell(place, "there is no template " + path);
            if (!icons || !icons->GetVisitorSprite(name)) Tell(place, "there is no icon of " + name);
        });
    }

    void CheckFoods() {
        for (const auto& [path, file] : _configs) {
            const std::string name = fs::path(path).stem();
            if (!name.starts_with("KitchenBalanceConfig_")) continue;
            const std::string kitchen = Engine::ToLower(name.substr(name.find('_') + 1));
            const std::string bundle = Engine::Format(Zadodir::BundlesHelper::KitchenPrefabsFormat, kitchen);
            const Names foods = FoodsIn(bundle + "/");
            ForRows(path.substr(path.find('/') + 1), "//foods/food", [&](XmlNode row, const auto& place) {
                const std::string food = Value(row, "name");
                if (!foods.contains(food)) Tell(place, bundle + " has no template of " + food);
            });
        }
    }

    // The dishes that tasks ask for.
    void CheckBlog() {
        ForRows("Main/BlogConfig.xml", "//dish_name", [&](XmlNode row, const auto& place) {
            const std::string restaurant = Value(row, "restaurant"), dish = Value(row, "alias_to_show");
            const std::string text = "Restaurants." + restaurant + "." + Value(row, "locale_id");
            bool isThere = false;
            ForRows("Balance/KitchenBalanceConfig_" + restaurant + ".xml", "//aliases/alias",
                    [&](XmlNode alias, const auto&) { isThere |= Value(alias, "name") == dish; });
            if (!isThere) Tell(place, restaurant + " has no dish " + dish);
            if (!_texts.contains(text)) Tell(place, "there is no text \"" + text + "\"");
        });
    }

    // Names that templates hand on, such as $id, are checked where they are given.
    void CheckScreen(const fs::path& file) {
        static const std::regex named(R"re(\b(id|scene)="?([A-Za-z][\w.]*(\{0\})?))re");
        const std::string text = Read(file);
        int number = 0;
        for (std::string_view raw : Engine::Split(text, '\n')) {
            ++number;
            const std::string line(raw);
            if (Engine::Trim(line).starts_with("#")) continue;
            for (std::sregex_iterator at(line.begin(), line.end(), named), end; at != end; ++at) {
                const std::string name = (*at)[2], place = Engine::Format("{0}:{1}", file.string(), number);
                if ((*at)[1] == "scene" && !HasScene(name)) Tell(place, "there is no scene \"" + name + "\"");
                if ((*at)[1] == "id" && name.find('.') != name.npos && !_texts.contains(name))
                    Tell(place, "there is no text \"" + name + "\"");
            }
        }
    }

    std::string Mistakes;

private:
    void Tell(const std::string& place, const std::string& mistake) {
        Mistakes += (Mistakes.empty() ? "" : "\n") + place + ": " + mistake;
    }
    static std::string Value(XmlNode row, std::string_view name) {
        return std::string(row.Attribute(name).value_or(""));
    }
    // {0} stands for any restaurant.
    bool HasScene(const std::string& name) const {
        const size_t open = name.find('{');
        if (open == name.npos) return _known.Scenes.contains(name);
        return std::ranges::any_of(_known.Scenes,
                                   [&](auto& scene) { return scene.starts_with(name.substr(0, open)); });
    }
    Names FoodsIn(const std::string& bundle) const {
        Names foods;
        for (const std::string& path : _known.Templates) {
            if (!path.starts_with(bundle)) continue;
            auto found = Engine::Assets::Current().Find<Engine::Template>(path.substr(bundle.size()));
            if (!found) continue;
            if (auto food = found->Root()->Get<Zadodir::FoodController>()) foods.insert(food->Food.Name);
        }
        return foods;
    }
    template <class Act>
    void ForRows(const std::string& config, const std::string& path, const Act& act) {
        const auto found = _configs.find("Configs/" + config);
        if (found == _configs.end()) return;
        const std::string file = found->second.string();
        const Engine::XmlDocument document = Engine::XmlDocument::Parse(Read(file), file);
        for (const Engine::XmlMatch& match : document.Root().Select(path))
            act(match.Node, Engine::Format("{0}:{1}", file, match.Node.Line()));
    }

    const ConfigFiles& _configs;
    const KnownNames& _known;
    Names _texts;
};

}  // namespace

std::string CheckNames(const fs::path& content, const ConfigFiles& configs, const KnownNames& known) {
    NameCheck check(configs, known);
    check.CheckTexts();
    check.CheckSounds();
    check.CheckVisitors();
    check.CheckFoods();
    check.CheckBlog();
    for (const char* folder : {"scenes", "templates"})
        if (fs::exists(content / folder))
            for (const auto& entry : fs::recursive_directory_iterator(content / folder))
                if (entry.is_regular_file()) check.CheckScreen(entry.path());
    return check.Mistakes;
}

// They tell by themselves, as in the game, but not in which file.
void CheckMovements(const Engine::Object& root, const std::string& file) {
    std::vector<Engine::ConsoleLine> told;
    {
        Engine::ConsoleCapture console;
        for (const auto& skeleton : root.AllBelow<Engine::Skeleton>(Engine::Inactive::Include))
            skeleton->Initialize(true);
        for (const auto& animator : root.AllBelow<Engine::Animator>(Engine::Inactive::Include))
            animator->Created();
        told = console.Lines();
    }
    for (const Engine::ConsoleLine& line : told) Engine::Console::Error(file + ": " + line.Text);
}

std::map<std::string, std::string> ReadBundleTags(const fs::path& file, const Names& bundles) {
    std::map<std::string, std::string> tags;
    if (!fs::exists(file)) return tags;
    const std::string text = Read(file);
    int number = 0;
    for (std::string_view raw : Engine::Split(text, '\n')) {
        ++number;
        const std::string_view line = Engine::Trim(raw);
        if (line.empty() || line[0] == '#') continue;
        const size_t colon = line.find(':');
        auto fail = [&](const std::string& why) {
            return Engine::Error(Engine::Format("{0}:{1}: {2}", file.string(), number, why));
        };
        if (colon == line.npos) throw fail("a line reads \"TAG: BUNDLE BUNDLE\"");
        for (std::string_view word : Engine::Split(line.substr(colon + 1), ' ')) {
            const std::string bundle(Engine::Trim(word));
            if (bundle.empty()) continue;
            bool isThere = false;
            for (const std::string& name : bundles) {
                const bool fits = bundle.ends_with('*')
                                      ? name.starts_with(bundle.substr(0, bundle.size() - 1))
                                      : name == bundle;
                if (!fits) continue;
                isThere = true;
                if (!tags.emplace(name, line.substr(0, colon)).second)
                    throw fail(name + " has a tag already");
            }
            if (!isThere) throw fail("there is no bundle \"" + bundle + "\"");
        }
    }
    return tags;
}

}  // namespace Tools
