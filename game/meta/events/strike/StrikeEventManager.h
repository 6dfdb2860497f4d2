// Opens the windows and the scene of the strike event, and gives other objects the event's state.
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

    // `isEventScene`: true in the event's own scene, and in a kitchen with one of its levels.
    explicit StrikeEventManager(bool isEventScene);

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
    Engine::Promise<Sprite> GetSprite();  // the picture of the event's restaurant, or null

    // ---- Windows
    bool ShowEventStartWindow();  // may show the introduction dialog first
    void ShowHintWindow();
    bool TryReceiveReward();
    void OpenLevelStartWindow();  // if the event is over, leaves its scene instead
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
