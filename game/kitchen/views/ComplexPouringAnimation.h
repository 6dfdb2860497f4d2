// One vessel that fills several cups: it rises, goes from cup to cup, and returns to where it stands. Cups can come and
// go at any moment.
#pragma once

#include <deque>

#include "game/kitchen/views/CookingAnimation.h"

namespace Zadodir {

class PlaceGroup;
struct PlaceBase_PlaceReceivedFood;

NAMED_ENUM(PouringAnimationType, TeapotUp = 0, MoveToNextCup = 1, PourDrink = 2, TeapotDown = 3)

struct PouringAnimationStepInfo {
    PouringAnimationType Type;
    int CupIndex;  // the last one that was filled
};

// The movements of a vessel at one upgrade level.
struct PouringAnimationData {
    std::string RaiseAnimationName, PourAnimationName, LowerAnimationName;
    Engine::Vec2 CupStartEndAnimTime{0, 1};  // when a cup begins and ends to fill, as parts of the pouring
    Engine::Vec3 PourAnimOffset;             // where the vessel is then, seen from the cup
    static void Describe(Engine::Fields<PouringAnimationData>& f);
};

// A cup that fills by an animation of its own.
class ComplexDrinkCupAnimation final : public Engine::Component {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // else the first one below

    void Init(float startTime, float endTime, float expectedTime);
    void SetTimescale(float timescale);
    void Play();   // as much later as the stream needs to arrive
    void Reset();  // empty

    static void Describe(Engine::Fields<ComplexDrinkCupAnimation>& f);
    void Step() override;

private:
    void StartPlaying();

    float _delayBeforePouring = 0;
    float _localTimescale = 1, _timeScaleMultiplier = 1;
    float _timeLeft = 0;
    KitchenMotion _motion;
};

// Moves its own object.
class ComplexPouringAnimationBehaviour final : public Engine::Component {
public:
    Engine::Ref<BaseAnimationWrapper> Animation;  // else the first one below
    bool AdaptiveAnimationSpeed = false;          // all cups are full when the pouring duration is over
    std::vector<Engine::Ref<ComplexDrinkCupAnimation>> CupsAnimWrappers;  // else those in the cooking places
    UpgradeModel Upgrade;
    std::vector<PouringAnimationData> TeapotAnimations;  // by upgrade level
    bool RaiseBeforeMovingToCup = false;                 // on its ways from and to its rest it passes here:
    Engine::Ref<Engine::Object> RaisePoint;

    Tarvik::EventBus<PouringAnimationStepInfo> OnAnimationStepChanged;

    void Init(float pouringDuration);
    void AddCupToFill(int cupIndex);
    void RemoveCupToFill(int cupIndex);  // it was taken away
    void StopPouring();                  // all cups are filled by other means

    static float GetAnimationExpectedTime(PouringAnimationType type);  // seconds at normal speed
    static void Describe(Engine::Fields<ComplexPouringAnimationBehaviour>& f);

private:
    void MoveToNextStep();
    void RecalculateTimescale();
    float CurrentAnimLength() const;
    void PlayAnimation(const std::string& name);
    Engine::Vec3 TargetCupPosition() const;
    void MoveVessel(Engine::Vec3 position, float seconds, bool pastRaisePoint, Engine::Callback<> onEnd = {});
    Engine::Ref<ComplexDrinkCupAnimation> Cup(int index) const;

    std::deque<PouringAnimationType> _animationSteps;  // still to come
    std::deque<int> _cupsToFill;
    std::array<float, 4> _animLocalTimescales{1, 1, 1, 1};
    int _currentCupIndex = 0;
    PouringAnimationType _currentAnimStep = PouringAnimationType::TeapotDown;
    PouringAnimationData _currentTeapotAnimations;
    bool _isPlaying = false;
    float _timescale = 1, _localTimescale = 1;
    float _pouringDuration = 0;
    Engine::Vec3 _startPosition, _pourAnimOffset;
    Engine::Tween _tween;
    KitchenMotion _motion;
};

// Pours for every place that begins to cook, so that it is done when the cooking is.
class ComplexDrinkPouringAnimation final : public CookingAnimation {
public:
    Engine::Ref<ComplexPouringAnimationBehaviour> Behaviour;

    static void Describe(Engine::Fields<ComplexDrinkPouringAnimation>& f);
    void Init(KitchenStarter& starter) override;

protected:
    void OnStartCooking(Engine::Ref<BaseCookingPlace> place) override;
    void OnStopCooking() override {}  // it ends by itself
    void OnBoosterActivate() override;
};

// Pours an extra ingredient into the cups that get it, before or behind which the vessel goes.
class ComplexAddingPouringAnimation final : public BaseKitchenComponent {
public:
    Engine::Ref<PlaceGroup> Places;
    FoodModel AddingFoodModel;
    Engine::Ref<ComplexPouringAnimationBehaviour> Behaviour;  // without adaptive speed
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
    Engine::Sequence _seq;
    KitchenMotion _motion;
};

}  // namespace Zadodir
