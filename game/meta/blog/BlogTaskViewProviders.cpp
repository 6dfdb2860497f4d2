/*
 * Fills the view of a task with its icon and its description. MakeBlogTaskViewProvider picks a
 * provider by task type, and Apply in the base class runs the same steps for each of them, while
 * the subclasses replace the parts that find the picture, the target's name or the restaurant's
 * name. The text is set at once, but the icon comes through a promise that may resolve later, with
 * a null sprite if there is none.
 */
#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/Plurals.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/visitors/CommonVisitorsManager.h"
#include "game/meta/blog/BlogTasksSubManager.h"
#include "game/meta/blog/DishSpriteCreator.h"
#include "game/meta/blog/IBlogTaskViewProvider.h"
#include "game/meta/blog/windows/BlogTaskIconsGroup.h"
#include "game/meta/blog/windows/BlogTaskItemView.h"
#include "game/meta/episodes/EpisodesManager.h"
#include "game/meta/events/tournaments/TournamentsManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;

namespace {

using Sprite = BlogTaskIcon::Sprite;
using Sprites = BlogTasksSpriteSetup;

// Picks a sprite from the setup, which may still have to be loaded. The callback can run after the
// caller has returned, so `choose` is copied and must itself capture by value. Without a manager
// or a setup the result is a null sprite.
template <class Choose>
Promise<Sprite> FromSetup(Choose choose) {
    const Ref<BlogTasksSubManager> tasks = BlogTaskItemView::Tasks();
    if (!tasks) return Promise<Sprite>::Resolved(nullptr);
    return tasks->GetOrLoadSpriteSetup().Then(
        [choose](const std::shared_ptr<const Sprites>& setup) { return setup ? choose(*setup) : nullptr; });
}

class DefaultBlogTaskViewProvider : public IBlogTaskViewProvider {
public:
    // The view's TaskItem, IconsGroup, Icon and TaskDescription must be set, as they are used
    // without a check.
    void Apply(BlogTaskItemView& itemView) override {
        const ActiveBlogTaskItem& task = *itemView.TaskItem;
        itemView.IconsGroup->Icon->ShowWhenLoaded(GetPreview(task));
        // The key ends in the name of the enum value, such as "ServeDish", so renaming a value
        // also changes the key.
        std::string text =
            LocaleController::Translate("Windows.BlogWindow.Tasks." + Engine::EnumName(task.TaskType));
        text = Engine::Replace(text, "{task_episode}", GetTaskEpisodeName(task.Target));
        text = Engine::Replace(text, "{task_target}", GetTaskTargetName(task.Target));
        text = Engine::Replace(text, "{max_progress}", std::to_string(task.MaxProgress));
        // Plurals come last: ChoosePlurals gets only the text and the language, so the number must
        // already be in the text.
        itemView.TaskDescription->SetupText(ChoosePlurals(text, LocaleController::CurrentLanguage()));
    }

protected:
    virtual Promise<Sprite> GetPreview(const ActiveBlogTaskItem& task) {
        return FromSetup([type = task.TaskType](const Sprites& setup) { return setup.GetTaskPreview(type); });
    }
    // Returns the marker itself, so the replacement in Apply leaves the text as it was.
    virtual std::string GetTaskTargetName(const BlogTaskTarget&) { return "{task_target}"; }
    virtual std::string GetTaskEpisodeName(const BlogTaskTarget& target) {
        return target.IsEpisodeEmpty()
                   ? ""
                   : EpisodesManager::GetLocaleCardTextNode(target.Episode, "EpisodeName");
    }
};

// Shows the picture of the restaurant in the target. The overrides are private, since they are
// only called through the base class.
class ServeCustomersInEpisodeBlogTaskViewProvider final : public DefaultBlogTaskViewProvider {
    Promise<Sprite> GetPreview(const ActiveBlogTaskItem& task) override {
        const Ref<EpisodesManager> episodes = EpisodesManager::Instance();
        return episodes ? episodes->GetItemBackAsync(task.Target.Episode, EpisodeStatus::Active)
                        : Promise<Sprite>::Resolved(nullptr);
    }
};

// Prefers the visitor's own icon and falls back to the setup's picture if the manager is missing
// or has no icon.
class ServeConcreteCustomerInEpisodeBlogTaskViewProvider final : public DefaultBlogTaskViewProvider {
    Promise<Sprite> GetPreview(const ActiveBlogTaskItem& task) override {
        const std::string visitor = task.Target.TargetItem;
        // Copies the name, because this may run once the icon's promise has resolved, when `task`
        // could be gone.
        const auto fromSetup = [visitor] {
            return FromSetup([visitor](const Sprites& setup) { return setup.GetVisitorPreview(visitor); });
        };
        const Ref<CommonVisitorsManager> visitors = CommonVisitorsManager::Instance();
        if (!visitors) return fromSetup();
        return visitors->GetVisitorIcon(visitor).Then(
            [fromSetup](const Sprite& icon) { return icon ? Promise<Sprite>::Resolved(icon) : fromSetup(); });
    }
};

class ServeConcreteDishBlogTaskViewProvider final : public DefaultBlogTaskViewProvider {
    // EachDish only offers dishes that this same lookup finds. Apply needs the result for the icon
    // and again for the text, so a missing dish is logged twice.
    static auto DishName(const BlogTaskTarget& target) {
        auto found = GameState::Instance().Get<BlogController>().GetDishNameLocaleId(target.Episode,
                                                                                     target.TargetItem);
        if (!found)
            Tarvik::Log::TraceErrorFormat(GameLogTag::Blog,
                                          "ServeConcreteDishBlogTaskViewProvider.GetTaskTargetName: "
                                          "DishNameInfo not found for target ({0}, {1})",
                                          target.Episode, target.TargetItem);
        return found;
    }
    Promise<Sprite> GetPreview(const ActiveBlogTaskItem& task) override {
        const auto dish = DishName(task.Target);
        // TargetItem has lost its digits and may stand for several dishes, so AliasToShow says
        // which one to draw.
        return dish ? DishSpriteCreator::Instance().GetOrCreateDishSprite(task.Target.Episode,
                                                                          dish->AliasToShow)
                    : Promise<Sprite>::Resolved(nullptr);
    }
    std::string GetTaskTargetName(const BlogTaskTarget& target) override {
        const auto dish = DishName(target);
        return dish ? LocaleController::Translate("Restaurants." + dish->Restaurant + "." + dish->LocaleId)
                    : DefaultBlogTaskViewProvider::GetTaskTargetName(target);
    }
};

class PlayEventBlogTaskViewProvider final : public DefaultBlogTaskViewProvider {
    Promise<Sprite> GetPreview(const ActiveBlogTaskItem& task) override {
        return FromSetup(
            [event = task.Target.TargetItem](const Sprites& setup) { return setup.GetEventPreview(event); });
    }
    std::string GetTaskTargetName(const BlogTaskTarget& target) override {
        // Two events borrow the titles of their own windows, the tournament is handled last, and
        // others use their name as the key, as in "EventNames.event_strike".
        const std::string& event = target.TargetItem;
        if (event == "subscribers_event")
            return LocaleController::Translate("Windows.Events.SubscribersEventWindow.Header");
        if (event == "star_tournament")
            return LocaleController::Translate("Windows.Events.StarTournamentRatingWindow.TitleTournament");
        if (event != "tournament")
            return LocaleController::Translate("Windows.BlogWindow.Tasks.EventNames." + event);
        const Ref<TournamentsManager> tournaments = TournamentsManager::Instance();
        // An empty name removes the marker from the text.
        if (!tournaments) return "";
        // An unknown goal is shown as Dishes, so that the key below always names a goal.
        const TournamentTarget goal = tournaments->TournamentTarget() == TournamentTarget::Unknown
                                          ? TournamentTarget::Dishes
                                          : tournaments->TournamentTarget();
        return LocaleController::Translate("Windows.Events.TournamentStartWindow." + Engine::EnumName(goal) +
                                           ".Title");
    }
    // For "event_strike" the target's Episode holds the event's name and not a restaurant, so the
    // lookup of the base class doesn't fit.
    std::string GetTaskEpisodeName(const BlogTaskTarget&) override { return ""; }
};

}  // namespace

std::unique_ptr<IBlogTaskViewProvider> MakeBlogTaskViewProvider(BlogTaskType taskType) {
    using enum BlogTaskType;
    switch (taskType) {
        case ServeCustomersInEpisode:
            return std::make_unique<ServeCustomersInEpisodeBlogTaskViewProvider>();
        case ServeConcreteCustomerInEpisode:
            return std::make_unique<ServeConcreteCustomerInEpisodeBlogTaskViewProvider>();
        case ServeConcreteDish:
            return std::make_unique<ServeConcreteDishBlogTaskViewProvider>();
        case PlayEvent:
            return std::make_unique<PlayEventBlogTaskViewProvider>();
        case Unknown:
            return std::make_unique<DefaultBlogTaskViewProvider>();
        default:
            // The caller must check for null. WinLevels, for instance, ends up here, while the
            // general provider is only returned for Unknown.
            return nullptr;
    }
}

}  // namespace Zadodir
