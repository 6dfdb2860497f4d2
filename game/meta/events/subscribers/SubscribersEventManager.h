// Counts won levels for the subscribers event, and opens its windows.
#pragma once

#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/events/subscribers/SubscribersEventController.h"

namespace Zadodir {

struct LevelFinished;
class BoxRewardWindow;
enum class GiftBoxType : int32_t;

class SubscribersEventManager : public SceneManager<SubscribersEventManager> {
public:
    Tarvik::EventBus<> OnEventStarted, OnEventEnded, OnEventCompleted;

    SubscribersEventManager();

    // ---- State
    static SubscribersEventController& Sc();
    virtual bool IsEventActive() const { return Sc().IsEventActive(); }
    // Unlike IsEventActive, can be true while the time isn't known.
    virtual bool IsEventOn() const { return Sc().IsEventOn(); }
    virtual Tarvik::TimeDelta RemainingTime() const { return Sc().GetRemainingTime(); }
    Engine::DateTime StartTime() const;  // DateTime() without an event
    int32_t EventProgress() const { return Sc().EventProgress(); }
    virtual int32_t MaxProgress() const;
    virtual int32_t CurrentStep() const { return Sc().CurrentStep(); }
    int32_t RewardedStep() const { return Sc().RewardedStep(); }
    int32_t LastShownStep() const { return Sc().LastShownStep(); }
    int32_t StepsAmount() const { return Sc().StepsAmount(); }
    virtual bool HasUnrewardedProgress() const { return Sc().HasUnrewardedProgress(); }
    bool ShouldShowStartWindow() const { return Sc().ShouldShowEventStartWindow(); }
    bool ShouldShowEndWindow() const { return Sc().ShouldShowEventEndWindow(); }

    // ---- Steps, from 0 on
    virtual int32_t RewardToShowIndex() const;  // the step that was just reached, or else the next one
    std::vector<RewardItemInfo> GetRewardAtStep(int32_t step) const { return Sc().GetRewardAtStep(step); }
    GiftBoxType GetRewardTypeFromStep(int32_t step) const;
    int32_t GetTotalWinsAtStep(int32_t step) const;
    virtual int32_t GetProgressAtStep(int32_t step) const;  // the wins since that step, up to the next step
    virtual int32_t GetWinsBetweenSteps(int32_t from, int32_t to) const;

    // ---- Windows
    // False if the window can't open now.
    bool TryShowEventWindow(bool fromWindow);
    // Grants and shows all rewards that are due. Returns false if there are none.
    bool TryShowRewardWindow(GiftBoxType boxType, const std::function<void(BoxRewardWindow&)>& action);
    bool TryFinishEvent() { return Sc().TryFinishEvent(); }
    void TryPreloadWindow();

    // ---- For testers
    void Cheat_TryAddProgress(int32_t count);
    void Cheat_FullStateReset() { Sc().FullStateReset(); }

private:
    void OnEventStateChanged(const SubEventStateEnum& newState);
    void OnLevelFinished(const LevelFinished& e);
    static void OnWindowShown();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
