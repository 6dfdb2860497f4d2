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
#include "game/core/sound/SoundId.h"
#include "game/kitchen/food/FoodController.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/inbox/InboxSpriteSetup.h"
#include "game/meta/upgrades/UpgradesSpriteSetup.h"
#include "game/meta/vanity/VanityItemsSpriteSetup.h"
#include "game/room/improvements/ImprovementsConfig.h"
#include "game/room/tasks/TaskItem.h"
#include "game/room/tasks/TasksConfig.h"

namespace Tools {

namespace fs = std::filesystem;
using Engine::XmlNode;
using Names = std::set<std::string>;

static std::string Read(const fs::path& file) {
    return Engine::DiskFiles(file.parent_path(), file.parent_path()).Read(file);
}

// Rows of a config, with the place of each for messages.
template <class Act>
static void ForRows(const ConfigFiles& configs, const std::string& config, const std::string& path,
                    const Act& act) {
    const auto found = configs.find("Configs/" + config);
    if (found == configs.end()) return;
    const std::string file = found->second.string();
    const Engine::XmlDocument document = Engine::XmlDocument::Parse(Read(file), file);
    for (const Engine::XmlMatch& match : document.Root().Select(path))
        act(match.Node, Engine::Format("{0}:{1}", file, match.Node.Line()));
}

static void AddTexts(XmlNode node, const std::string& prefix, Names& ids) {
    for (XmlNode child : node.Children()) {
        const std::string id = prefix + std::string(child.Attribute("name").value_or(""));
        if (!child.Attribute("text").value_or("").empty()) ids.insert(id);
        AddTexts(child, id + ".", ids);
    }
}

namespace {

std::string Value(XmlNode row, std::string_view name) {
    return std::string(row.Attribute(name).value_or(""));
}

// What these attributes name has a text. A config that ends with "_" is one of many: {0} is its restaurant, {1} the
// name.
constexpr struct {
    const char *Config, *Path, *Attribute, *TextId;
} NamedTexts[] = {
    {"Main/InboxConfig", "//message", "from", "Inbox.Senders.{1}"},
    {"Main/InboxConfig", "//message", "title_id", "Inbox.MessageTitles.{1}"},
    {"Main/InboxConfig", "//message", "message_body_id", "Inbox.MessageBodies.{1}"},
    {"Main/VanityItemConfig", "//avatar", "name", "Windows.VanityItemsWindow.Avatars.Names.{1}"},
    {"Main/VanityItemConfig", "//frame", "name", "Windows.VanityItemsWindow.AvatarFrames.Names.{1}"},
    {"Room/TasksConfig_", "/root/tasks/task", "name", "Restaurants.{0}.Tasks.{1}"},
    {"Room/DialogsConfig_", "//phrase/character", "name", "Characters.{1}"},
    {"Balance/KitchenBalanceConfig_", "//upgrades/upgrade", "name", "Restaurants.{0}.Upgrades.{1}"},
};

template <class T>
const T& Holder(const std::string& name) {
    static const T none;
    auto found = Engine::Assets::Current().Find<T>(name);  // stays among the assets while they are checked
    return found ? *found : none;
}

// And these have a picture.
const struct {
    const char *Config, *Path, *Attribute;
    bool (*HasPicture)(const std::string& name, const std::string& restaurant, XmlNode row);
} NamedPictures[] = {
    {"Main/VanityItemConfig", "//avatar", "name",
     [](auto& name, auto&, auto) {
         return Holder<Zadodir::VanityItemsSpriteSetup>("VanityItemsSpriteSetup").GetAvatarSprite(name) !=
                nullptr;
     }},
    {"Main/VanityItemConfig", "//frame", "name",
     [](auto& name, auto&, auto) {
         return Holder<Zadodir::VanityItemsSpriteSetup>("VanityItemsSpriteSetup")
                    .GetAvatarFrameSprite(name) != nullptr;
     }},
    {"Main/InboxConfig", "//message", "icon",  // an avatar writes
     [](auto& name, auto&, auto) {
         return Holder<Zadodir::VanityItemsSpriteSetup>("VanityItemsSpriteSetup").GetAvatarSprite(name) !=
                nullptr;
     }},
    {"Main/InboxConfig", "//message", "inner_image",
     [](auto& name, auto&, auto) {
         return Holder<Zadodir::InboxSpriteSetup>("InboxSpriteSetup").GetInMessageImage(name) != nullptr;
     }},
    {"Room/TasksConfig_", "//task", "task_icon",
     [](auto& name, auto&, auto) {
         Zadodir::TaskInfo task;
         task.TaskIcon = name;
         return Holder<Zadodir::TasksIconsHolder>("TasksIconsHolder").GetIcon(task) != nullptr;
     }},
    {"Room/ImprovementsConfig_", "//improvement[count(variant)>1]/variant", "name",
     [](auto& name, auto& restaurant, auto row) {
         return Holder<Zadodir::ImprovementSpriteSetup>(restaurant + "_ImprovementsSpriteSetup")
                    .GetImprovementPreview(Value(row.Parent(), "name"), name) != nullptr;
     }},
    {"Balance/KitchenBalanceConfig_", "//upgrades/upgrade", "name",
     [](auto& name, auto& restaurant, auto) {
         return Holder<Zadodir::UpgradesSpriteSetup>(restaurant + "_UpgradesSpriteSetup").Find(name) !=
                nullptr;
     }},
};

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

    void CheckNamed() {
        for (const auto& row : NamedTexts)
            ForNames(row, [&](auto& name, auto& restaurant, XmlNode, auto& place) {
                const std::string id = Engine::Format(row.TextId, restaurant, name);
                if (!_texts.contains(id)) Tell(place, "there is no text \"" + id + "\"");
            });
        for (const auto& row : NamedPictures)
            ForNames(row, [&](auto& name, auto& restaurant, XmlNode node, auto& place) {
                if (!row.HasPicture(name, restaurant, node))
                    Tell(place, "there is no picture of \"" + name + "\"");
            });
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
    template <class Row, class Act>
    void ForNames(const Row& row, const Act& act) const {
        const std::string config = row.Config;
        for (const auto& [path, file] : _configs) {
            const size_t start = path.find('/') + 1;
            if (path.compare(start, config.size(), config) != 0) continue;
            const std::string restaurant =
                path.substr(start + config.size(), path.size() - 4 - start - config.size());
            if (config.ends_with('_') == restaurant.empty()) continue;
            ForRows(path.substr(start), row.Path, [&](XmlNode node, const std::string& place) {
                if (const std::string name = Value(node, row.Attribute); !name.empty())
                    act(name, restaurant, node, place);
            });
        }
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
    void ForRows(const std::string& config, const std::string& path, const Act& act) const {
        Tools::ForRows(_configs, config, path, act);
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
    check.CheckNamed();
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

Names SoundIdsIn(const ConfigFiles& configs) {
    Names ids;
    ForRows(configs, "Main/SoundConfig.xml", "//sound",
            [&](XmlNode row, const auto&) { ids.insert(Value(row, "id")); });
    return ids;
}

namespace {

// Everything of one class that a described value holds.
template <class T>
void ForEachHeld(const Engine::ValueType& type, const void* value, const std::function<void(const T&)>& act);

template <class T>
void ForEachHeld(const Engine::Type& record, const void* at, const std::function<void(const T&)>& act) {
    for (const Engine::Field& field : record.Fields) ForEachHeld<T>(*field.Value, field.In(at), act);
}
template <class T>
void ForEachHeld(const Engine::ValueType& type, const void* value, const std::function<void(const T&)>& act) {
    if (type.Id == typeid(T)) return act(*static_cast<const T*>(value));
    if (type.Kind == Engine::ValueKind::Record) return ForEachHeld<T>(*type.RecordType(value), value, act);
    if (type.Item())
        type.ForEach(value, [&](const void*, const void* item) {
            if (type.Kind == Engine::ValueKind::Owner)
                ForEachHeld<T>(*type.RecordType(value), item, act);
            else
                ForEachHeld<T>(*type.Item(), item, act);
        });
}

// A component that points at skeletons and names animations means theirs.
void CheckAnimations(const Engine::Component& component, const std::string& file) {
    const void* whole = dynamic_cast<const void*>(&component);
    std::vector<std::shared_ptr<const Engine::SkeletonData>> skeletons;
    Names animations;
    for (const Engine::Field& field : component.GetType().Fields) {
        const void* value = field.In(whole);
        if (field.Value->Kind == Engine::ValueKind::Reference) {
            auto* target = dynamic_cast<const Engine::Component*>(field.Value->Target(value));
            Engine::Ref<Engine::Skeleton> skeleton = target ? target->Get<Engine::Skeleton>() : nullptr;
            if (skeleton && skeleton->Data()) skeletons.push_back(skeleton->Data());
        } else if (field.Value->Id == typeid(std::string) &&
                   Engine::ToLower(field.Name).find("anim") != std::string::npos) {
            animations.insert(*static_cast<const std::string*>(value));
        }
    }
    if (skeletons.empty()) return;
    for (const std::string& name : animations)
        if (!name.empty() &&
            std::ranges::none_of(skeletons, [&](auto& each) { return each->FindAnimation(name); }))
            Engine::Console::Error(file + ": " + component.GetType().Name + " plays \"" + name +
                                   "\", and its skeleton has no such animation");
}

}  // namespace

void CheckPlayed(const Engine::Object& root, const std::string& file, const Names& soundIds) {
    for (const auto& component : root.AllBelow<Engine::Component>(Engine::Inactive::Include)) {
        CheckAnimations(*component, file);
        const void* whole = dynamic_cast<const void*>(component.Get());
        if (soundIds.empty()) continue;  // without a config of them there is nothing to compare
        ForEachHeld<Zadodir::SoundId>(component->GetType(), whole, [&](const Zadodir::SoundId& sound) {
            if (sound.IsValid() && !soundIds.contains(sound.Value()))
                Engine::Console::Error(file + ": " + component->GetType().Name + " plays \"" + sound.Value() +
                                       "\", and there is no such sound");
        });
    }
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
