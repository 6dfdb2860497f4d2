// The strike event as a scene sees it: its windows, its own scene, and what comes of the levels.
#pragma once

#include "engine/time/Promise.h"
#include "framework/events/EventBus.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/basics/KitchenTypes.h"
#include "game/core/state/BaseManager.h"

namespace Engine {
class DateTime;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ILoseByLimitFixable;
class RewardItem;
class StrikeEventController;
class StrikeEventSpriteSetup;
enum class StrikeEventStateEnum : int32_t;
struct LevelFinished;

class StrikeEventManager : public SceneManager<StrikeEventManager> {
public:
    using SpriteSetup = std::shared_ptr<const StrikeEventSpriteSetup>;
    using Sprite = std::shared_ptr<const Engine::Sprite>;

    static constexpr const char* EventSceneName = "Event_Strike";
    static constexpr int32_t MaxProgress = 5;

    Tarvik::EventBus<> OnEventStarted, OnEventEnded, OnEventCompleted;

    // `isEventScene`: it belongs to the event's own scene, or to a kitchen with one of its levels.
    explicit StrikeEventManager(bool isEventScene);
    void DeInit() override;

    // ---- State
    static StrikeEventController& Controller();
    virtual bool IsEventActive() const;
    bool CanStartEvent() const;
    bool IsContentReady() const;
    virtual int32_t Progress() const;  // levels won in a row
    int32_t LastProgress() const;
    bool CanStartLevel() const;
    bool HasRewardToReceive() const;
    bool ShouldShowStartWindow() const;
    bool IsEventIntroductionShown() const;
    Engine::DateTime StartTime() const;
    virtual Tarvik::TimeDelta RemainingTime() const;
    std::vector<std::shared_ptr<RewardItem>> GetEventRewards() const;
    Engine::Promise<Sprite> GetSprite();  // the event's picture; none when it can't be had

    // ---- Windows. The methods return false if theirs can't open now.
    bool ShowEventStartWindow();  // after its introduction, when that is due
    void ShowHintWindow();
    bool TryReceiveReward();
    void OpenLevelStartWindow();
    bool TryShowLeaveLevelWindow(BoosterType booster, Engine::Ref<ILoseByLimitFixable> fixable,
                                 LevelLimitType limit);

    // ---- The event's scene
    bool CanOpenEventScene() const;
    bool TryOpenEventScene();
    void ReturnFromEventScene();
    void UpdateLastProgress();

private:
    bool ShouldShowIntroductionDialog() const;
    void OpenStartWindowAfterDialog();
    Engine::Promise<SpriteSetup> GetEventSpriteSetup();
    void BeginEventScene();
    void OnSceneOpened();
    void OnEventStateChanged(StrikeEventStateEnum newState);
    void OnLevelFinished(const LevelFinished&);

    bool _isEventScene, _isEventMetaScene = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
