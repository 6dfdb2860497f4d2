// Views of a tournament's state, such as the remaining time or a waiting reward.
#pragma once

#include "engine/graphics/Sprite.h"
#include "engine/object/Component.h"
#include "framework/events/Subscriptions.h"
#include "framework/utils/TimeDelta.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class LocaleText;
class TimerView;

class BaseTournamentTimerView : public Engine::Component {
public:
    using Picture = std::shared_ptr<const Engine::Sprite>;

    Engine::Ref<TimerView> Timer;
    Engine::Ref<Engine::Image> TimerBack, StateIcon;
    Engine::Ref<Engine::Image> Sign;  // beside the time, unless `StateIcon` is there
    Engine::Ref<Engine::Object> TimerBlock;
    Engine::Ref<LocaleText> StateText;
    Engine::Color NormalBackColor, NoConnectionColor;
    Picture ScoringSprite, RewardSprite, NoConnectionSprite;
    bool ShowRewardIcon = true;  // true: a waiting reward has its icon even while there is time left

    void Init();  // runs again when the connection or the tournament's state changes
    // Called when a reward or points fly to the tournament's icon. Shows `RewardSprite` until the next
    // `Init`.
    virtual void SetupRewardedView();

    static void Describe(Engine::Fields<BaseTournamentTimerView>& f);

protected:
    virtual bool HasTournament() const = 0;  // whether the scene has the tournament's manager
    virtual bool IsEventActive() const = 0;
    virtual Tarvik::TimeDelta RemainingTime() const = 0;
    virtual bool HasReward() const = 0;
    virtual void ShowReward(Tarvik::TimeDelta remaining);
    virtual void Watch(Tarvik::Subscriptions& subscriptions) = 0;

    void ShowState(const char* textId, const Picture& icon);
    void ShowTime(Tarvik::TimeDelta remaining);

private:
    void SetupIconAndText();
    void ShowIcon(bool isShown);

    Tarvik::Subscriptions _subscriptions;
};

class TournamentTimerView final : public BaseTournamentTimerView {
public:
    static void Describe(Engine::Fields<TournamentTimerView>& f) { f.Base<BaseTournamentTimerView>(); }

protected:
    bool HasTournament() const override;
    bool IsEventActive() const override;
    Tarvik::TimeDelta RemainingTime() const override;
    bool HasReward() const override;
    void Watch(Tarvik::Subscriptions& subscriptions) override;
};

}  // namespace Zadodir
