#include "game/core/state/StateDataComparator.h"

#include <array>
#include <map>

#include "engine/core/Hash.h"
#include "engine/core/Text.h"
#include "engine/data/Changes.h"
#include "engine/data/JsonRecord.h"
#include "framework/utils/Collections.h"
#include "game/core/player/CurrencyController.h"
#include "game/core/player/ProgressController.h"
#include "game/core/state/StateData.h"
#include "game/kitchen/boosters/BoostersController.h"
#include "game/kitchen/level/LevelController.h"
#include "game/meta/blog/BlogController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using Engine::Json;

static int32_t FinishedLevels(const StateData* copy) {
    const auto progress = copy ? copy->Record<ProgressControllerState>("progress") : nullptr;
    return progress ? progress->FinishedLevelsCount() : -1;
}

static size_t CompletedTasks(const StateData& copy) {
    size_t count = 0;
    if (const auto tasks = copy.Record<TasksControllerState>("tasks"))
        for (const auto& [name, restaurant] : tasks->RestaurantStatesByName)
            count += restaurant->CompletedTasks.size();
    return count;
}

static float MoneySpent(const StateData& copy) {
    const auto purchases = copy.Record<PurchasesControllerState>("purchases");
    return purchases ? purchases->TotalMoneySpent() : 0;
}

static int32_t CountOf(const StateData& copy, CurrencyType currency) {
    const auto wallet = copy.Record<CurrencyControllerState>("currency");
    const int32_t* count = wallet ? wallet->Currencies.Find(currency) : nullptr;
    return count ? *count : 0;
}

bool StateDataComparator::HasMoreLevels(const StateData& copy, const StateData* than) {
    return FinishedLevels(&copy) > FinishedLevels(than);
}

StateCompareResult StateDataComparator::Compare(const StateData& present, const StateData& remote,
                                                StateCompareResult successor, bool byGems) {
    using enum StateCompareResult;
    if (remote.ControllerStates.empty()) return Local;
    if (remote.ChangedExternally) return Remote;
    const auto byMore = [](auto here, auto there) {
        return here == there ? Unspecified : there > here ? Remote : Local;
    };
    if (const auto further = byMore(FinishedLevels(&present), FinishedLevels(&remote));
        further != Unspecified)
        return further;
    if (!remote.Record<PurchasesControllerState>("purchases")) return Local;
    if (successor != Unspecified) return successor;
    if (const auto further = byMore(MoneySpent(present), MoneySpent(remote)); further != Unspecified)
        return further;
    if (const auto further = byMore(CompletedTasks(present), CompletedTasks(remote)); further != Unspecified)
        return further;
    return byGems && CountOf(remote, CurrencyType::Hard) > CountOf(present, CurrencyType::Hard) ? Remote
                                                                                                : Local;
}

// Medals and stars aren't listed, as the game also changes them on its own.
std::string StateDataComparator::DeedsOf(const StateData& copy) {
    const auto progress = copy.Record<ProgressControllerState>("progress");
    std::string deeds =
        Engine::Format("{0}+{1} levels, {2} tasks, {3} gems, {4} coins", FinishedLevels(&copy),
                       progress ? progress->FinishedPrestigeLevelsCount() : 0, CompletedTasks(copy),
                       CountOf(copy, CurrencyType::Hard), CountOf(copy, CurrencyType::Soft));
    if (const auto boosters = copy.Record<BoostersControllerState>("boosters"))
        for (const auto& [type, parts] :
             std::map(boosters->BoostersPartsAmount.begin(), boosters->BoostersPartsAmount.end()))
            if (parts > 0) deeds += Engine::Format(", {0} {1}", parts, Engine::EnumName(type));
    // A level that was won, but isn't counted among the finished ones yet.
    const auto level = copy.Record<LevelControllerState>("level");
    if (level && level->Won.Level.IsValid()) deeds += ", a level on top";
    return deeds;
}

static constexpr std::array Belongings{"progress", "currency",    "rewards", "upgrades",
                                       "tasks",    "improvement", "vanity"};

std::string StateDataComparator::MarkOf(const StateData& copy) {
    StateData belongings;
    for (const char* controller : Belongings)
        if (const std::shared_ptr<BaseState>* record = copy.ControllerStates.Find(controller))
            belongings.ControllerStates.Set(controller, *record);
    // TotalLevelCount isn't compared, as an update may add levels.
    if (const auto progress = copy.Record<ProgressControllerState>("progress")) {
        const auto reached = std::make_shared<ProgressControllerState>(*progress);
        for (auto& [name, episode] : reached->Episodes) episode.TotalLevelCount = 0;
        belongings.ControllerStates.Set("progress", reached);
    }
    // Of "purchases", only the payments count.
    if (const auto purchases = copy.Record<PurchasesControllerState>("purchases")) {
        const auto paid = std::make_shared<PurchasesControllerState>();
        paid->PlayerInfo = purchases->PlayerInfo;
        belongings.ControllerStates.Set("purchases", paid);
    }
    // Endless boosters and blog tasks don't count, as they change with time even if nobody plays.
    if (const auto boosters = copy.Record<BoostersControllerState>("boosters")) {
        const auto owned = std::make_shared<BoostersControllerState>(*boosters);
        owned->EndlessBoostersTimes = {};
        belongings.ControllerStates.Set("boosters", owned);
    }
    if (const auto blog = copy.Record<BlogControllerState>("blog")) {
        const auto reached = std::make_shared<BlogControllerState>();
        reached->CurrentLevelId = blog->CurrentLevelId;
        reached->RemainingBlogXp = blog->RemainingBlogXp;
        belongings.ControllerStates.Set("blog", reached);
    }
    return std::to_string(Engine::HashOf(Engine::ChangesOf(belongings)));
}

// A copy of the record in which only the members in `kept` have their own values. The others have those of `fresh`, and
// are left out if `fresh` lacks them.
static Json Reduce(const Json& record, const Json& fresh, const std::vector<std::string>& kept) {
    Json reduced = Json::NewObject();
    for (const auto& [key, value] : record.GetMembers())
        if (const Json* member = Tarvik::Contains(kept, key) ? &value : fresh.Find(key))
            reduced[key] = *member;
    return reduced;
}

std::string StateDataComparator::OldMarkOf(const Json& document) {
    Json belongings = Engine::WriteJson(StateData());
    Json& owned = belongings["states"];
    const Json* const states = document.Find("states");
    const auto find = [&](const char* controller) { return states ? states->Find(controller) : nullptr; };
    for (const char* controller : Belongings)
        if (const Json* record = find(controller)) owned[controller] = *record;
    if (const Json* record = find("purchases")) {
        Json fresh = Engine::WriteJson(PurchasesControllerState());
        // New records no longer have `LastAnnouncement`. In older ones, it was a date that was unset at
        // first, as `StarterPackShowDate` still is.
        fresh["LastAnnouncement"] = fresh["StarterPackShowDate"];
        owned["purchases"] = Reduce(*record, fresh, {"$type", "PlayerInfo"});
    }
    if (const Json* record = find("boosters")) {
        Json& boosters = owned["boosters"] = *record;
        if (Json* times = boosters.Find("EndlessBoostersTimes")) *times = Json::NewObject();
    }
    if (const Json* record = find("blog"))
        owned["blog"] = Reduce(*record, Engine::WriteJson(BlogControllerState()),
                               {"$type", "CurrentLevelId", "RemainingBlogXp"});
    return std::to_string(Engine::HashOf(belongings.ToText()));
}

}  // namespace Zadodir
