// Animates a vessel that fills several cups: it rises, goes from cup to cup, and returns.
#pragma once

#include <deque>

#include "game/kitchen/views/CookingAnimation.h"

namespace Zadodir {

class PlaceGroup;
struct PlaceBase_PlaceReceivedFood;

NAMED_ENUM(PouringAnimationType, TeapotUp = 0, MoveToNextCup = 1, PourDrink = 2, TeapotDown = 3)

struct PouringAnimationStepInfo {
    PouringAnimationType Type;
    int CupIndex;  // the cup that is being filled, if Type is PourDrink
};

// The vessel's animations at one upgrade level.
struct PouringAnimationData {
    std::string RaiseAnimationName, PourAnimationName, LowerAnimationName;
    // When a cup begins to fill and when it is full, as fractions of the pour animation.
    Engine::Vec2 CupStartEndAnimTime{0, 1};
    Engine::Vec3 PourAnimOffset;  // where the vessel pours, relative to the cup
    static void Describe(Engine::Fields<PouringAnimationData>& f);
};

// Plays the animation in which a cup fills.
class ComplexDrinkCupAnimation final : public Engine::Component {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // by default the first animation on this object or below it

    void Init(float startTime, float endTime, float expectedTime);
    void SetTimescale(float timescale);
    void Play();  // begins after the delay that Init has computed from `startTime`
    void Reset();

    static void Describe(Engine::Fields<ComplexDrinkCupAnimation>& f);
    void Step() override;

private:
    void StartPlaying();

    float _delayBeforePouring = 0;
    float _localTimescale = 1, _timeScaleMultiplier = 1;
    float _timeLeft = 0;
    KitchenMotion _motion;
};

// Moves the vessel, which is the component's own object, and plays its animations.
class ComplexPouringAnimationBehaviour final : public Engine::Component {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // by default the first animation on this object or below it
    bool AdaptiveAnimationSpeed = false;          // fits the speed to the pouring duration
    // ComplexDrinkPouringAnimation fills an empty list with the cups in its cooking places.
    std::vector<Engine::Ref<ComplexDrinkCupAnimation>> CupsAnimWrappers;
    UpgradeModel Upgrade;
    std::vector<PouringAnimationData> TeapotAnimations;
    bool RaiseBeforeMovingToCup = false;  // passes RaisePoint on the ways from and to the start position
    Engine::Ref<Engine::Object> RaisePoint;

    Tarvik::EventBus<PouringAnimationStepInfo> OnAnimationStepChanged;

    void Init(float pouringDuration);
    void AddCupToFill(int cupIndex);
    void RemoveCupToFill(int cupIndex);
    void StopPouring();  // rewinds all cups and returns the vessel

    static float GetAnimationExpectedTime(PouringAnimationType type);  // in seconds at normal speed
    static void Describe(Engine::Fields<ComplexPouringAnimationBehaviour>& f);

private:
    void MoveToNextStep();
    void RecalculateTimescale();
    float CurrentAnimLength() const;
    void PlayAnimation(const std::string& name);
    Engine::Vec3 TargetCupPosition() const;
    void MoveVessel(Engine::Vec3 position, float seconds, bool pastRaisePoint, Engine::Callback<> onEnd = {});
    Engine::Ref<ComplexDrinkCupAnimation> Cup(int index) const;

    std::deque<PouringAnimationType> _animationSteps;  // the steps after `_currentAnimStep`
    std::deque<int> _cupsToFill;
    std::array<float, 4> _animLocalTimescales{1, 1, 1, 1};
    int _currentCupIndex = 0;
    PouringAnimationType _currentAnimStep = PouringAnimationType::TeapotDown;
    PouringAnimationData _currentTeapotAnimations;
    bool _isPlaying = false;
    float _timescale = 1, _localTimescale = 1;
    float _pouringDuration = 0;
    Engine::Vec3 _startPosition, _pourAnimOffset;
    Engine::OwnedTween _tween;
    KitchenMotion _motion;
};

// Pours into the cup of each place that begins to cook.
class ComplexDrinkPouringAnimation final : public CookingAnimation {
public:
    Engine::Ref<ComplexPouringAnimationBehaviour> Behaviour;

    static void Describe(Engine::Fields<ComplexDrinkPouringAnimation>& f);
    void Init(KitchenStarter& starter) override;

protected:
    void OnStartCooking(Engine::Ref<BaseCookingPlace> place) override;
    void OnStopCooking() override {}  // the pouring ends by itself
    void OnBoosterActivate() override;
};

// Pours an extra ingredient into the cups that get it.
class ComplexAddingPouringAnimation final : public BaseKitchenComponent {
public:
    Engine::Ref<PlaceGroup> Places;
    FoodModel AddingFoodModel;
    Engine::Ref<ComplexPouringAnimationBehaviour> Behaviour;
    int InitialSortingOrder = 0, PouringSortingOrder = 0;
    std::vector<int> CupDependingSortingOrders;
    float AddingRaiseDuration = 0, AddingLowerDuration = 0;

    static void Describe(Engine::Fields<ComplexAddingPouringAnimation>& f);
    void Init(KitchenStarter& starter) override;
    void PostInit(KitchenStarter&) override {}

private:
    void OnReceivedFood(const PlaceBase_PlaceReceivedFood& e);
    void OnPlaceEmptied(Engine::Ref<FoodPlace> place);
    void OnStepChanged(const PouringAnimationStepInfo& step);
    void SetupSortingOrder(int order);
    void SetupSortingOrderLater(int order, float seconds);

    int _currentSortingOrder = INT_MIN;
    Engine::OwnedSequence _seq;
    KitchenMotion _motion;
};

}  // namespace Zadodir
