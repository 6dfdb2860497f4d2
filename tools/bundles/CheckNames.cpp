/*
 * Compares the names that configs, scenes and templates use with those that exist, and logs the
 * ones that lead nowhere. AddIds has to run first, since it fills in ids that CheckNames and
 * CheckFields compare with. ForRows is the common way into a config: it selects rows by an XPath
 * and hands each on with its file and line for the messages. CheckNames looks at the configs
 * together, while CheckMovements, CheckWindows and CheckFields take one loaded object tree at a
 * time. These checks log and go on, but ReadBundleTags throws at the first mistake in the list of
 * tags.
 */
#include "tools/bundles/CheckNames.h"

#include <regex>

#include "engine/animation/Animator.h"
#include "engine/assets/Template.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Text.h"
#include "engine/data/JsonRecord.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"
#include "engine/skeleton/Skeleton.h"
#include "framework/adsystem/AdSystemResourceManager.h"
#include "game/core/bundles/BundleConfig.h"
#include "game/core/locale/TextId.h"
#include "game/core/sound/SoundId.h"
#include "game/kitchen/food/FoodViewBase.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/kitchen/visitors/VisitorsController.h"
#include "game/meta/blog/BlogTasksSpriteSetup.h"
#include "game/meta/blog/IBlogTaskViewProvider.h"
#include "game/meta/inbox/InboxSpriteSetup.h"
#include "game/meta/shop/ShopSpriteSetup.h"
#include "game/meta/upgrades/UpgradesSpriteSetup.h"
#include "game/meta/vanity/VanityItemsSpriteSetup.h"
#include "game/room/improvements/ImprovementsConfig.h"
#include "game/room/tasks/TaskItem.h"
#include "game/room/tasks/TasksConfig.h"
#include "game/tutorial/TutorialsController.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/windows/BaseWindow.h"
#include "game/ui/windows/WindowContentLoader.h"
#include "tools/bundles/Held.h"

namespace Tools {

namespace fs = std::filesystem;
using Engine::XmlNode;
using Names = std::set<std::string>;

// Calls `act` for each row that the XPath `path` selects. If there is no such config, nothing is
// called, so callers see a missing file as one without rows. The document lives only during the
// call, so `act` mustn't keep `row`. Each call parses the file anew, and a call inside `act` has a
// document of its own.
void ForRows(const ConfigFiles& configs, const std::string& config, const std::string& path,
             const std::function<void(XmlNode row, const std::string& place)>& act) {
    const auto found = configs.find("Configs/" + config);
    if (found == configs.end()) return;
    const std::string file = found->second.string();
    const Engine::XmlDocument document = Engine::XmlDocument::Parse(Engine::ReadFile(file), file);
    for (const Engine::XmlMatch& match : document.Root().Select(path))
        act(match.Node, Engine::Format("{0}:{1}", file, match.Node.Line()));
}

// Collects the ids of the texts under the node. Nested names are joined by dots: "Title" in
// "Diner" in "Restaurants" gives "Restaurants.Diner.Title". An element may have both a text and
// children. One with an empty text adds no id but still lends its name to those below.
static void AddTexts(XmlNode node, const std::string& prefix, Names& ids) {
    for (XmlNode child : node.Children()) {
        const std::string id = prefix + std::string(child.Attribute("name").value_or(""));
        if (!child.Attribute("text").value_or("").empty()) ids.insert(id);
        AddTexts(child, id + ".", ids);
    }
}

// Returns the ids in each locale file, under the file's path. A file without texts gets an empty
// set rather than no entry, so CheckTexts can report all that it lacks.
static std::map<std::string, Names> TextsIn(const ConfigFiles& configs) {
    std::map<std::string, Names> languages;
    for (const auto& [path, file] : configs)
        if (path.starts_with("Configs/Locales/LocaleConfig"))
            AddTexts(Engine::XmlDocument::Parse(Engine::ReadFile(file), file.string()).Root(), "",
                     languages[file.string()]);
    return languages;
}

// Calls `act` with each restaurant that has a kitchen, and with the path of the kitchen's config.
static void ForKitchens(const ConfigFiles& configs,
                        const std::function<void(const std::string&, const std::string&)>& act) {
    // From "Configs/Balance/KitchenBalanceConfig_Diner.xml" come the restaurant "Diner" and the
    // config "Balance/KitchenBalanceConfig_Diner.xml". The first folder is cut off because ForRows
    // puts "Configs/" in front again.
    constexpr std::string_view Start = "Configs/Balance/KitchenBalanceConfig_";
    for (const auto& [path, file] : configs)
        if (path.starts_with(Start))
            act(fs::path(path.substr(Start.size())).stem(), path.substr(path.find('/') + 1));
}

// Returns an XPath for the upgrade that the machine's `upgrade` attribute names. The machine's
// name is put between single quotes, so it can't have one itself.
std::string UpgradeOfMachine(const std::string& machine) {
    return "//upgrade[@name=//machine[@name='" + machine + "']/@upgrade]";
}

// Adds to `known` the names that the configs define. A restaurant gets its entry in `Kitchens`
// even if its config lists no machines, and CheckDishes and CheckFields go by that entry.
void AddIds(const ConfigFiles& configs, KnownNames& known) {
    ForKitchens(configs, [&](const std::string& restaurant, const std::string& config) {
        const auto add = [&](const char* path, Names& names) {
            ForRows(configs, config, path, [&](XmlNode row, const auto&) {
                names.insert(std::string(row.Attribute("name").value_or("")));
            });
        };
        add("//machines/machine", known.Kitchens[restaurant].Machines);
        add("//upgrades/upgrade", known.Kitchens[restaurant].Upgrades);
    });
    // The texts of all languages go into one set. So an id that only one language has counts as
    // known, and CheckTexts reports it for the others.
    for (const auto& [file, ids] : TextsIn(configs)) known.TextIds.insert(ids.begin(), ids.end());
    ForRows(configs, "Main/SoundConfig.xml", "//sound", [&](XmlNode row, const auto&) {
        known.SoundIds.insert(std::string(row.Attribute("id").value_or("")));
    });
}

namespace {

std::string Value(XmlNode row, std::string_view name) {
    return std::string(row.Attribute(name).value_or(""));
}

// Config attributes whose values need a text. In the text's id, {0} is the restaurant in the config's file
// name, and {1} the value.
constexpr struct {
    // `Config` is the beginning of a file's name. With "_" at its end it means one file for each
    // restaurant: for the task "Sweep" in "Room/TasksConfig_Diner.xml", the text has to be
    // "Restaurants.Diner.Tasks.Sweep".
    const char *Config, *Path, *Attribute, *TextId;
} NamedTexts[] = {
    {"Main/InboxConfig", "//message", "from", "Inbox.Senders.{1}"},
    {"Main/InboxConfig", "//message", "title_id", "Inbox.MessageTitles.{1}"},
    {"Main/InboxConfig", "//message", "message_body_id", "Inbox.MessageBodies.{1}"},
    {"Main/BlogConfig", "//task", "type", "Windows.BlogWindow.Tasks.{1}"},
    {"Main/VanityItemConfig", "//avatar", "name", "Windows.VanityItemsWindow.Avatars.Names.{1}"},
    {"Main/VanityItemConfig", "//frame", "name", "Windows.VanityItemsWindow.AvatarFrames.Names.{1}"},
    {"Main/PurchasesConfig", "/root/purchases/purchase", "name", "Windows.ShopWindow.PackTitles.{1}"},
    {"Main/PurchasesConfig", "//special_offer_view", "title", "Windows.SpecialOfferWindow.Titles.{1}"},
    {"Main/PurchasesConfig", "//special_offer_view", "phrase_type",
     "Windows.SpecialOfferWindow.RegularOffer.Phrases.{1}"},
    {"Room/TasksConfig_", "/root/tasks/task", "name", "Restaurants.{0}.Tasks.{1}"},
    {"Room/DialogsConfig_", "//phrase/character", "name", "Characters.{1}"},
    {"Balance/KitchenBalanceConfig_", "//upgrades/upgrade", "name", "Restaurants.{0}.Upgrades.{1}"},
};

// Finds an asset by its type and name. If it isn't there, the result is a default object, so
// callers can ask it for a picture without a check for null.
template <class T>
const T& Holder(const std::string& name) {
    static const T none;
    // `Assets` keeps the object, so the returned reference stays valid.
    auto found = Engine::Assets::Current().Find<T>(name);
    return found ? *found : none;
}

// Whether the blog has a picture for the task. Some tasks need none of their own, since they show a dish or a
// guest, for example.
bool HasBlogPicture(const std::string& task) {
    // A name that the table of BlogTaskType doesn't have is looked up as the type with the value
    // 0.
    const auto type =
        static_cast<Zadodir::BlogTaskType>(Engine::TableOf<Zadodir::BlogTaskType>().Read(task).value_or(0));
    return Zadodir::MakeBlogTaskViewProvider(type) ||
           Holder<Zadodir::BlogTasksSpriteSetup>("BlogTasksSpriteSetup").GetTaskPreview(type);
}

bool HasShopPicture(const std::string& name) {
    return Holder<Zadodir::ShopSpriteSetup>("ShopIconSetup").GetIcon(name) != nullptr;
}

// Config attributes whose values need a picture.
const struct {
    // `Config` works as in NamedTexts. HasPicture also gets the restaurant, for assets that belong
    // to one, and the row, for pictures that depend on more than the value.
    const char *Config, *Path, *Attribute;
    bool (*HasPicture)(const std::string& name, const std::string& restaurant, XmlNode row);
} NamedPictures[] = {
    {"Main/BlogConfig", "//task", "type", [](auto& name, auto&, auto) { return HasBlogPicture(name); }},
    {"Main/PurchasesConfig", "//purchase_view", "image",
     [](auto& name, auto&, auto) { return HasShopPicture(name); }},
    {"Main/DefsConfig", "//soft_currency_package", "image",
     [](auto& name, auto&, auto) { return HasShopPicture(name); }},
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
    {"Main/InboxConfig", "//message", "icon",  // the sender's avatar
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
         // GetIcon takes a whole task, so one is made up here that has only the icon's name.
         Zadodir::TaskInfo task;
         task.TaskIcon = name;
         return Holder<Zadodir::TasksIconsHolder>("TasksIconsHolder").GetIcon(task) != nullptr;
     }},
    {"Room/ImprovementsConfig_", "//improvement[count(variant)>1]/variant", "name",
     [](auto& name, auto& restaurant, auto row) {
         // A preview is found by the improvement and the variant together, so the name of the
         // row's parent is needed. The path selects only improvements with two or more variants.
         return Holder<Zadodir::ImprovementSpriteSetup>(restaurant + "_ImprovementsSpriteSetup")
                    .GetImprovementPreview(Value(row.Parent(), "name"), name) != nullptr;
     }},
    {"Balance/KitchenBalanceConfig_", "//upgrades/upgrade", "name",
     [](auto& name, auto& restaurant, auto) {
         return Holder<Zadodir::UpgradesSpriteSetup>(restaurant + "_UpgradesSpriteSetup").Find(name) !=
                nullptr;
     }},
};

// Checks the configs against the known names. It keeps references to both, so they have to outlive
// it, and AddIds must have filled `known` before the first check.
class NameCheck {
public:
    NameCheck(const ConfigFiles& configs, const KnownNames& known) : _configs(configs), _known(known) {}

    // Compares each language with the ids of all languages together. If the English file has "A"
    // and "B" and the French one only "A", the French file is reported for "B".
    void CheckTexts() {
        for (const auto& [file, ids] : TextsIn(_configs))
            for (const std::string& id : _known.TextIds)
                if (!ids.contains(id)) Tell(file, "the text \"" + id + "\" is missing");
    }

    void CheckSounds() {
        ForRows("Main/SoundConfig.xml", "//sound", [&](XmlNode row, const std::string& place) {
            const std::string sound = Value(row, "bundle_name") + "/" + Value(row, "asset_name");
            if (!_known.Sounds.contains(sound)) Tell(place, "there is no sound " + sound);
        });
        ForRows("Main/MusicConfig.xml", "//track", [&](XmlNode row, const std::string& place) {
            if (const std::string id = Value(row, "id"); !_known.SoundIds.contains(id))
                Tell(place, "SoundConfig has no \"" + id + "\"");
        });
    }

    void CheckVisitors() {
        using Zadodir::CommonVisitorsManager;
        auto icons = Engine::Assets::Current().Find<Zadodir::VisitorsAssetsHolder>(
            CommonVisitorsManager::AssetHolderAssetName);
        ForRows("Main/VisitorsConfig.xml", "/root/visitors/visitor", [&](XmlNode row, const auto& place) {
            const std::string name = Value(row, "name");
            const std::string figure = Zadodir::VisitorsController::VisitorBundleName(name);
            // The bundle is looked up in lower case, while the template keeps its capitals: the
            // figure "Visitor_Chef" has to be at "visitor_chef/Visitor_Chef".
            const std::string path = Engine::ToLower(figure) + "/" + figure;
            if (!_known.Templates.contains(path)) Tell(place, "there is no template " + path);
            if (!icons || !icons->GetVisitorSprite(name)) Tell(place, "there is no icon of " + name);
        });
    }

    void CheckFoods() {
        ForKitchens(_configs, [&](const std::string& restaurant, const std::string& config) {
            const std::string bundle =
                Engine::Format(Zadodir::BundlesHelper::KitchenPrefabsFormat, Engine::ToLower(restaurant));
            const Names foods = FoodsIn(bundle + "/");
            ForRows(config, "//foods/food", [&](XmlNode row, const auto& place) {
                const std::string food = Value(row, "name");
                if (!foods.contains(food)) Tell(place, bundle + " has no template of " + food);
            });
        });
    }

    void CheckNamed() {
        for (const auto& row : NamedTexts)
            ForNames(row, [&](auto& name, auto& restaurant, XmlNode, auto& place) {
                const std::string id = Engine::Format(row.TextId, restaurant, name);
                if (!_known.TextIds.contains(id)) Tell(place, "there is no text \"" + id + "\"");
            });
        for (const auto& row : NamedPictures)
            ForNames(row, [&](auto& name, auto& restaurant, XmlNode node, auto& place) {
                if (!row.HasPicture(name, restaurant, node))
                    Tell(place, "there is no picture of \"" + name + "\"");
            });
    }

    // The list of adverts is itself an asset, in JSON. Without it there is nothing to check, and
    // an advert that names no image is passed over. The messages have the asset's path as their
    // place, without a line.
    void CheckAdverts() {
        const std::string path = Tarvik::AdSystemResourceManager::EmbeddedConfigPath;
        const auto file = Engine::Assets::Current().Find<Engine::TextAsset>(path);
        if (!file) return;
        Tarvik::AdConfig config;
        Engine::ReadJson(Engine::Json::Parse(file->Text(), path), config);
        for (const auto& ad : config.Interstitials) {
            const std::string picture = Tarvik::AdSystemResourceManager::GetEmbeddedAssetPath(ad.Image);
            if (!ad.Image.empty() && !Engine::Assets::Current().Find<Engine::Sprite>(picture))
                Tell(path, "there is no picture \"" + ad.Image + "\"");
        }
    }

    // Checks both directions: each dish_name has to lead to a dish and a text, and each dish of a
    // kitchen needs a dish_name that covers it.
    void CheckBlog() {
        const char* config = "Main/BlogConfig.xml";
        ForRows(config, "//dish_name", [&](XmlNode row, const auto& place) {
            const std::string restaurant = Value(row, "restaurant"), dish = Value(row, "alias_to_show");
            const std::string text = "Restaurants." + restaurant + "." + Value(row, "locale_id");
            CheckHas(restaurant, "alias", dish, place);
            if (!_known.TextIds.contains(text)) Tell(place, "there is no text \"" + text + "\"");
        });
        // Without any dish_name in the config the second direction is left out, or each dish of
        // each kitchen would be reported.
        if (!Has(config, "//dish_name")) return;
        ForKitchens(_configs, [&](const std::string& restaurant, const std::string& kitchen) {
            ForRows(kitchen, "//aliases/alias", [&](XmlNode row, const auto& place) {
                // The dish's name has to begin with the `alias` of a dish_name for the same
                // restaurant, so alias="Burger" covers "BurgerCheese" as well. In XPath each text
                // starts with the empty one, so a dish_name without `alias` covers all dishes of
                // its restaurant.
                const std::string name =
                    Engine::Format("//dish_name[@restaurant='{0}'][starts-with('{1}',@alias)]", restaurant,
                                   Value(row, "name"));
                if (!Has(config, name))
                    Tell(place, "the blog can't ask for this dish: it needs a dish_name in BlogConfig");
            });
        });
    }

    void CheckLessons() {
        using Zadodir::TutorialSettings, Zadodir::TutorialsController, Zadodir::TutorialsManager;
        const char* config = "Tutorials/TutorialsConfig.xml";
        ForRows(config, "//tutorial", [&](XmlNode row, const auto& place) {
            const std::string restaurant = Value(row, "restaurant"), name = Value(row, "name");
            const std::string data = Engine::Format(TutorialsController::TutorialSettingsBundleNameFormat,
                                                    Engine::ToLower(restaurant), Engine::ToLower(name)) +
                                     "/" + name;
            if (!_known.Data.contains(data)) Tell(place, "there is no content/data/" + data + ".data");
            const std::vector<Zadodir::TutorialStep>& steps = Holder<TutorialSettings>(name).TutorialSteps;
            for (size_t i = 0; i < steps.size(); ++i) {
                const std::string text =
                    Engine::Format(TutorialsManager::LocaleIdFormat, restaurant, name, i);
                // A step that can have several texts adds to this name, as in "Step_0_DoubleTap".
                const auto first = _known.TextIds.lower_bound(text);
                // The set is sorted, so ids that begin with `text` follow each other, and
                // lower_bound gives the first of them if there is one. Looking at that id alone is
                // enough. Steps without a bubble need no text.
                if (steps[i].Bubble.Enable && (first == _known.TextIds.end() || !first->starts_with(text)))
                    Tell(place, "there is no text \"" + text + "\"");
            }
            const std::string machine = Value(row, "machine");
            if (machine.empty()) return;
            CheckHas(restaurant, "machine", machine, place);
            CheckHas(restaurant, "alias", Value(row, "dish"), place);
            const std::string others = Engine::Format(
                "//tutorial[@scene_type='Kitchen'][@restaurant='{0}'][@name!='{1}']", restaurant, name);
            ForRows(config, others, [&](XmlNode other, const auto&) {
                if (LevelOf(other) == LevelOf(row))
                    Tell(place, "the same level has the lesson " + Value(other, "name"));
            });
        });
    }

    // Checks that the publisher's list of products has every purchase, and each pay id only once.
    void CheckFees(const fs::path& file) {
        if (!fs::exists(file)) return;
        Names products, payIds;
        const Engine::XmlDocument fees = Engine::XmlDocument::Parse(Engine::ReadFile(file), file.string());
        // Both sets are complete before the purchases are looked up, so the order of the rows
        // doesn't matter. Products that no purchase uses aren't reported.
        for (const Engine::XmlMatch& row : fees.Root().Select("//feeinfo")) {
            products.insert(std::string(row.Node.Child("productName").Text()));
            const std::string payId(row.Node.Child("payId").Text());  // lost orders are delivered by this id
            if (!payIds.insert(payId).second)
                Tell(Engine::Format("{0}:{1}", file.string(), row.Node.Line()),
                     "another row has the pay id " + payId);
        }
        ForRows("Main/PurchasesConfig.xml", "/root/purchases/purchase", [&](XmlNode row, const auto& place) {
            if (const std::string name = Value(row, "name"); !products.contains(name))
                Tell(place, file.filename().string() + " has no row for \"" + name + "\"");
        });
    }

    // Checks the names of scenes that follow "scene=" in the file.
    void CheckScenes(const fs::path& file) {
        // Takes names with or without a quotation mark, as in scene="Kitchen_{0}" and scene=Room.
        // They begin with a letter, so a bare {0} isn't taken, and \b keeps out longer words that
        // end in "scene". The expression is static because building it is slow and this method
        // runs for each file.
        static const std::regex named(R"re(\bscene="?([A-Za-z][\w.]*(\{0\})?))re");
        const std::string text = Engine::ReadFile(file);
        int number = 0;
        for (std::string_view raw : Engine::Split(text, '\n')) {
            ++number;
            // The iterators of the regex need a std::string and point into it, so it has to live
            // as long as they do.
            const std::string line(raw);
            if (Engine::Trim(line).starts_with("#")) continue;
            for (std::sregex_iterator at(line.begin(), line.end(), named), end; at != end; ++at)
                if (const std::string name = (*at)[1]; !HasScene(name))
                    Tell(Engine::Format("{0}:{1}", file.string(), number),
                         "there is no scene \"" + name + "\"");
        }
    }

private:
    // A machine's lesson without a level comes with its machine.
    std::string LevelOf(XmlNode lesson) const {
        // A lesson's own level is returned as it is, such as "3". For a machine whose upgrade
        // opens at 3 the result is "3+", so it clashes with another machine's lesson of that kind
        // but not with a lesson that has level="3". If the config has no such upgrade, the result
        // is empty.
        std::string level = Value(lesson, "level");
        if (level.empty())
            ForRows("Balance/KitchenBalanceConfig_" + Value(lesson, "restaurant") + ".xml",
                    UpgradeOfMachine(Value(lesson, "machine")),
                    [&](XmlNode row, const auto&) { level = Value(row, "open_level") + "+"; });
        return level;
    }
    void CheckHas(const std::string& restaurant, const std::string& kind, const std::string& name,
                  const std::string& place) {
        if (!Has("Balance/KitchenBalanceConfig_" + restaurant + ".xml",
                 "//" + kind + "[@name='" + name + "']"))
            Tell(place, restaurant + " has no " + kind + " " + name);
    }
    bool Has(const std::string& config, const std::string& path) const {
        bool isThere = false;
        ForRows(config, path, [&](XmlNode, const auto&) { isThere = true; });
        return isThere;
    }
    // Logs and returns, so the checks go on after a mistake.
    static void Tell(const std::string& place, const std::string& mistake) {
        Engine::Console::Error(place + ": " + mistake);
    }
    template <class Row, class Act>
    void ForNames(const Row& row, const Act& act) const {
        const std::string config = row.Config;
        for (const auto& [path, file] : _configs) {
            const size_t start = path.find('/') + 1;
            if (path.compare(start, config.size(), config) != 0) continue;
            // In "Configs/Room/TasksConfig_Diner.xml", `start` is 8, the prefix has 17 characters
            // and ".xml" has 4. Of the 34 characters 5 are left: "Diner".
            const std::string restaurant =
                path.substr(start + config.size(), path.size() - 4 - start - config.size());
            // A prefix with "_" needs a restaurant after it, and one without mustn't be followed
            // by anything. Otherwise "Main/BlogConfig" would also fit a file
            // "Main/BlogConfigOld.xml".
            if (config.ends_with('_') == restaurant.empty()) continue;
            ForRows(path.substr(start), row.Path, [&](XmlNode node, const std::string& place) {
                if (const std::string name = Value(node, row.Attribute); !name.empty())
                    act(name, restaurant, node, place);
            });
        }
    }
    // {0} stands for a restaurant. Of such a name, only the part before {0} is compared.
    bool HasScene(const std::string& name) const {
        const size_t open = name.find('{');
        if (open == name.npos) return _known.Scenes.contains(name);
        return std::ranges::any_of(_known.Scenes,
                                   [&](auto& scene) { return scene.starts_with(name.substr(0, open)); });
    }
    // Returns the foods that the bundle's templates have at their root, and logs those that
    // nothing shows. `bundle` has to end with a slash, as the rest of the path is taken as the
    // template's name. Templates that aren't found or have no FoodController are passed over.
    Names FoodsIn(const std::string& bundle) {
        Names foods;
        for (const std::string& path : _known.Templates) {
            if (!path.starts_with(bundle)) continue;
            auto found = Engine::Assets::Current().Find<Engine::Template>(path.substr(bundle.size()));
            if (!found) continue;
            const auto food = found->Root()->Get<Zadodir::FoodController>();
            if (!food) continue;
            foods.insert(food->Food.Name);
            if (food->Owner().AllBelow<Zadodir::IFoodViewBase>(Engine::Inactive::Include).empty())
                Tell(path, "nothing shows this food on a place, as a SpriteFoodView does");
        }
        return foods;
    }
    template <class Act>
    void ForRows(const std::string& config, const std::string& path, const Act& act) const {
        Tools::ForRows(_configs, config, path, act);
    }

    const ConfigFiles& _configs;
    const KnownNames& _known;
};

}  // namespace

void CheckNames(const fs::path& content, const ConfigFiles& configs, const KnownNames& known) {
    NameCheck check(configs, known);
    check.CheckTexts();
    check.CheckSounds();
    check.CheckVisitors();
    check.CheckFoods();
    check.CheckAdverts();
    check.CheckBlog();
    check.CheckLessons();
    check.CheckNamed();
    check.CheckFees(content / "data" / "feedata_ali.xml");
    // Templates are searched for names of scenes, too. The iterator throws if its folder doesn't
    // exist, so that is asked first.
    for (const char* folder : {"scenes", "templates"})
        if (fs::exists(content / folder))
            for (const auto& entry : fs::recursive_directory_iterator(content / folder))
                if (entry.is_regular_file()) check.CheckScenes(entry.path());
}

// Skeletons and animators log their faults as in the game. CheckMovements adds the file's name.
void CheckMovements(const Engine::Object& root, const std::string& file) {
    // Outside the block, since the lines are logged again only after the capture has ended. Within
    // it, they would be captured once more.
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

namespace {

// Checks the animations that a component names against the skeletons that it points at.
void CheckAnimations(const Engine::Component& component, const std::string& file) {
    // The fields are looked up from the address of the whole object, which a pointer to its base
    // Component needn't have.
    const void* whole = dynamic_cast<const void*>(&component);
    std::vector<std::shared_ptr<const Engine::SkeletonData>> skeletons;
    Names animations;
    // Collects the skeletons behind the component's references, and the strings in fields whose
    // names contain "anim" in upper or lower case. A reference counts if a Skeleton with data is
    // found through the component it points at. Fields of other types are passed over.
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
    // Without a skeleton there is nothing to compare. With several, it's enough that one has the
    // animation, as the fields don't tell which of them plays it.
    if (skeletons.empty()) return;
    for (const std::string& name : animations)
        if (!name.empty() &&
            std::ranges::none_of(skeletons, [&](auto& each) { return each->FindAnimation(name); }))
            Engine::Console::Error(file + ": " + component.GetType().Name + " plays \"" + name +
                                   "\", and its skeleton has no such animation");
}

}  // namespace

static std::string PlaceOf(const std::string& name, const std::string& file) {
    const std::string text = Engine::ReadFile(file);
    const size_t at = text.find(name);
    return at == text.npos
               ? file
               : Engine::Format("{0}:{1}", file, std::ranges::count(text.substr(0, at), '\n') + 1);
}

static bool CanOpen(const Zadodir::WindowType& window, const KnownNames& known) {
    using Catalogue = Zadodir::WindowContentSetup;
    const Zadodir::ContentInfo* info = Catalogue::Find(window.Name);
    return info && known.Templates.contains(Catalogue::GetBundleName(info->Type) + "/" + window.Name);
}

void CheckWindows(const Engine::Object& root, const std::string& file) {
    // Get gives the first window of an object, so each further one that AllBelow finds there is
    // reported.
    for (const auto& window : root.AllBelow<Zadodir::BaseWindow>(Engine::Inactive::Include))
        if (const auto first = window->Get<Zadodir::BaseWindow>(); first != window) {
            const std::string& name = window->GetType().Name;
            Engine::Console::Error(
                Engine::Format("{0}: {1} and {2} are windows of one object, and only the first would answer",
                               PlaceOf(name, file), first->GetType().Name, name));
        }
}

// The two overloads let `checkIds` get a name from ids and from models alike. An empty name counts
// as a field that isn't set, and it's passed over.
static std::string NameOf(const Zadodir::ContentId& id) {
    return id.Value();
}
static std::string NameOf(const Zadodir::StringModel& model) {
    return model.IsEmpty() ? "" : model.Name;
}

void CheckFields(const Engine::Object& root, const std::string& file, const KnownNames& known) {
    // As in "kitchens_diner_prefabs/Oven.template" and "Kitchen_Diner.scene"
    const auto kitchen = std::ranges::find_if(known.Kitchens, [path = Engine::ToLower(file)](auto& each) {
        // Both sides are in lower case. The first restaurant that fits is taken, and if none does,
        // the names of machines and upgrades aren't checked.
        return path.find("_" + Engine::ToLower(each.first)) != path.npos;
    });
    for (const auto& component : root.AllBelow<Engine::Component>(Engine::Inactive::Include)) {
        CheckAnimations(*component, file);
        const Engine::Type& type = component->GetType();
        const void* whole = dynamic_cast<const void*>(component.Get());
        const auto tell = [&](const std::string& name, const char* kind) {
            Engine::Console::Error(Engine::Format("{0}: {1} names \"{2}\", and there is no such {3}",
                                                  PlaceOf(name, file), type.Name, name, kind));
        };
        // Without a config of these ids there is nothing to compare.
        const auto checkIds = [&]<class T>(std::type_identity<T>, const Names& ids, const char* kind) {
            if (ids.empty()) return;
            ForEachHeld<T>(type, whole, [&](const T& id) {
                if (const std::string name = NameOf(id); !name.empty() && !ids.contains(name))
                    tell(name, kind);
            });
        };
        checkIds(std::type_identity<Zadodir::SoundId>(), known.SoundIds, "sound");
        checkIds(std::type_identity<Zadodir::TextId>(), known.TextIds, "text");
        if (kitchen != known.Kitchens.end()) {
            checkIds(std::type_identity<Zadodir::MachineModel>(), kitchen->second.Machines, "machine");
            checkIds(std::type_identity<Zadodir::UpgradeModel>(), kitchen->second.Upgrades, "upgrade");
        }
        ForEachHeld<Zadodir::WindowType>(type, whole, [&](const Zadodir::WindowType& window) {
            if (!CanOpen(window, known)) tell(window.Name, "window");
        });
    }
}

// Reads lines like "TAG: BUNDLE BUNDLE" into a map from bundle to tag. Without the file the map is
// empty. Bundles that no line names are left out of it, and they get their own names as tags in
// WriteBundleConfig. Empty lines and those that begin with # are skipped.
std::map<std::string, std::string> ReadBundleTags(const fs::path& file, const Names& bundles) {
    std::map<std::string, std::string> tags;
    if (!fs::exists(file)) return tags;
    const std::string text = Engine::ReadFile(file);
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
                // "kitchens_*" fits each bundle that begins with "kitchens_", and "*" alone fits
                // all of them.
                const bool fits = bundle.ends_with('*')
                                      ? name.starts_with(bundle.substr(0, bundle.size() - 1))
                                      : name == bundle;
                if (!fits) continue;
                isThere = true;
                // A bundle has one tag. Naming it twice is an error even if the tag is the same,
                // or if a pattern fits a bundle that was named before.
                if (!tags.emplace(name, line.substr(0, colon)).second)
                    throw fail(name + " has a tag already");
            }
            // A pattern that fits no bundle ends here as well, just like a misspelt name.
            if (!isThere) throw fail("there is no bundle \"" + bundle + "\"");
        }
    }
    return tags;
}

}  // namespace Tools
