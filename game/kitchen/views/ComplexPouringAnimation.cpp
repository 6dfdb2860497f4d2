#include "game/kitchen/views/ComplexPouringAnimation.h"

#include "engine/skeleton/Skeleton.h"
#include "engine/time/Clock.h"
#include "engine/tween/Targets.h"
#include "framework/events/EventManager.h"
#include "game/core/basics/AtLevel.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/state/GameState.h"
#include "game/kitchen/places/CookingPlace.h"
#include "game/kitchen/places/PlaceGroup.h"
#include "game/messages/KitchenEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

using Engine::Ref;
using Engine::Vec3;
using Pouring = PouringAnimationType;
using Behaviour = ComplexPouringAnimationBehaviour;

void PouringAnimationData::Describe(Engine::Fields<PouringAnimationData>& f) {
    f.Value("raise", &PouringAnimationData::RaiseAnimationName);
    f.Value("pour", &PouringAnimationData::PourAnimationName);
    f.Value("lower", &PouringAnimationData::LowerAnimationName);
    f.Value("cup_fills", &PouringAnimationData::CupStartEndAnimTime);
    f.Value("offset", &PouringAnimationData::PourAnimOffset);
}

// ---- ComplexDrinkCupAnimation

void ComplexDrinkCupAnimation::Describe(Engine::Fields<ComplexDrinkCupAnimation>& f) {
    f.Value("animation", &ComplexDrinkCupAnimation::Animation);
}

void ComplexDrinkCupAnimation::Init(float startTime, float endTime, float expectedTime) {
    if (!Animation) Animation = Owner().GetBelow<BaseAnimationWrapper>(Engine::Inactive::Include);
    if (!Animation) throw Engine::Error("The cup " + Owner().Name() + " has no skeleton");
    _delayBeforePouring = startTime * expectedTime;
    const float fillTime = expectedTime * (endTime - startTime);
    _localTimescale = fillTime > 0 ? Animation->GetMaxTime() / fillTime : 1;
    _motion.Hold(Animation->Animation());
    Reset();
}

void ComplexDrinkCupAnimation::SetTimescale(float timescale) {
    _timeScaleMultiplier = timescale;
    if (auto state = Animation->PlaybackState()) state->SetTimeScale(timescale * _localTimescale);
}

void ComplexDrinkCupAnimation::Play() {
    _timeLeft = _delayBeforePouring;
    if (_timeLeft <= 0) StartPlaying();
}

void ComplexDrinkCupAnimation::StartPlaying() {
    Animation->SetupPause(false);
}

void ComplexDrinkCupAnimation::Reset() {
    _timeLeft = 0;
    Animation->RewindToStartFrame();
    Animation->SetupPause(true);
}

void ComplexDrinkCupAnimation::Step() {
    if (_timeLeft <= 0 || _motion.IsPaused()) return;
    _timeLeft -= Engine::Clock::Current().Delta() * _timeScaleMultiplier;
    if (_timeLeft <= 0) StartPlaying();
}

// ---- ComplexPouringAnimationBehaviour

void Behaviour::Describe(Engine::Fields<Behaviour>& f) {
    f.Value("animation", &Behaviour::Animation);
    f.Value("adaptive", &Behaviour::AdaptiveAnimationSpeed);
    f.List("cups", &Behaviour::CupsAnimWrappers);
    f.Value("upgrade", &Behaviour::Upgrade);
    f.List("levels", &Behaviour::TeapotAnimations);
    f.Value("rises_first", &Behaviour::RaiseBeforeMovingToCup);
    f.Value("raise_point", &Behaviour::RaisePoint);
}

float Behaviour::GetAnimationExpectedTime(Pouring type) {
    switch (type) {
        case Pouring::TeapotUp:
            return 0.2f;
        case Pouring::MoveToNextCup:
            return 0.1f;
        case Pouring::PourDrink:
            return 0.5f;
        case Pouring::TeapotDown:
            return 0.2f;
    }
    return 0;
}

void Behaviour::Init(float pouringDuration) {
    if (!Animation) Animation = Owner().GetBelow<BaseAnimationWrapper>(Engine::Inactive::Include);
    if (!Animation) throw Engine::Error("The vessel " + Owner().Name() + " has no skeleton");
    auto upgrades = UpgradeManager::Instance();
    _currentTeapotAnimations =
        AtLevel(TeapotAnimations, upgrades ? upgrades->GetCurrentUpgradeLevel(Upgrade.Name) : 0);
    _pourAnimOffset = _currentTeapotAnimations.PourAnimOffset * Owner().Scale().X;
    _pouringDuration = pouringDuration;
    _startPosition = Owner().Position();

    const PouringAnimationData& names = _currentTeapotAnimations;
    float cupTime = GetAnimationExpectedTime(Pouring::PourDrink);
    if (AdaptiveAnimationSpeed) {
        auto fit = [this](Pouring step, const std::string& name) {
            Animation->SetupAnimation(name, false);
            _animLocalTimescales[static_cast<int>(step)] =
                CurrentAnimLength() / GetAnimationExpectedTime(step);
        };
        fit(Pouring::TeapotUp, names.RaiseAnimationName);
        fit(Pouring::TeapotDown, names.LowerAnimationName);
        fit(Pouring::PourDrink, names.PourAnimationName);
    } else {
        _timescale = Animation->TimeScale() > 0 ? Animation->TimeScale() : 1;
        Animation->SetupAnimation(names.PourAnimationName, false);
        Animation->SetupTimeScale(_timescale);
        cupTime = CurrentAnimLength();
    }
    for (const Ref<ComplexDrinkCupAnimation>& cup : CupsAnimWrappers)
        cup->Init(names.CupStartEndAnimTime.X, names.CupStartEndAnimTime.Y, cupTime);

    Animation->SetupAnimation(names.RaiseAnimationName, false);
    Animation->RewindToStartFrame();
    Animation->SetupPause(true);
    _motion.Hold(Animation->Animation());
    Animation->OnCompleteAnimation.Subscribe(this, &Behaviour::MoveToNextStep);
}

float Behaviour::CurrentAnimLength() const {
    return Animation->GetMaxTime() / _timescale / _localTimescale;
}

Ref<ComplexDrinkCupAnimation> Behaviour::Cup(int index) const {
    return index >= 0 && index < std::ssize(CupsAnimWrappers) ? CupsAnimWrappers[index] : nullptr;
}

Vec3 Behaviour::TargetCupPosition() const {
    Ref<ComplexDrinkCupAnimation> cup = _cupsToFill.empty() ? nullptr : Cup(_cupsToFill.front());
    return cup ? cup->Owner().Position() + _pourAnimOffset : Owner().Position();
}

void Behaviour::AddCupToFill(int cupIndex) {
    Ref<ComplexDrinkCupAnimation> cup = Cup(cupIndex);
    if (!cup) throw Engine::Error("The vessel " + Owner().Name() + " doesn't know so many cups");
    _isPlaying = true;
    _cupsToFill.push_back(cupIndex);
    cup->Reset();
    if (_animationSteps.empty()) {
        _animationSteps = {Pouring::TeapotUp, Pouring::PourDrink, Pouring::TeapotDown};
        MoveToNextStep();
    } else {
        _animationSteps.pop_back();  // removes TeapotDown, which must stay the last step
        for (Pouring step : {Pouring::MoveToNextCup, Pouring::PourDrink, Pouring::TeapotDown})
            _animationSteps.push_back(step);
    }
    if (AdaptiveAnimationSpeed) RecalculateTimescale();
}

// `remaining` doesn't include TeapotDown, as the vessel may return after the cooking.
void Behaviour::RecalculateTimescale() {
    const float length = Animation->GetMaxTime();
    const float done = length > 0 ? Animation->GetCurrentTime() / length : 1;
    float remaining = (1 - done) * GetAnimationExpectedTime(_currentAnimStep);
    for (Pouring step : _animationSteps) remaining += GetAnimationExpectedTime(step);
    remaining -= GetAnimationExpectedTime(Pouring::TeapotDown);
    _timescale = _pouringDuration > 0 && remaining > 0 ? remaining / _pouringDuration : 1;
    Animation->SetupTimeScale(_timescale);
}

void Behaviour::PlayAnimation(const std::string& name) {
    Animation->SetupAnimation(name, false);
    Animation->SetupPause(false);
}

void Behaviour::MoveVessel(Vec3 position, float seconds, bool pastRaisePoint, Engine::Callback<> onEnd) {
    Ref<Engine::Object> vessel = &Owner();
    _tween = pastRaisePoint && RaisePoint ? MoveAlong(vessel, {RaisePoint->Position(), position}, seconds)
                                          : MoveTo(vessel, position, seconds);
    _tween.Ease(Engine::Ease::InOutQuad).OnComplete(std::move(onEnd));
    _motion.Hold(_tween);
}

void Behaviour::MoveToNextStep() {
    if (_animationSteps.empty()) {
        _isPlaying = false;
        return;
    }
    _currentAnimStep = _animationSteps.front();
    _animationSteps.pop_front();
    if (AdaptiveAnimationSpeed) {
        _localTimescale = _animLocalTimescales[static_cast<int>(_currentAnimStep)];
        Animation->PlaybackState()->SetTimeScale(_localTimescale);
    }
    _tween.Complete();

    switch (_currentAnimStep) {
        case Pouring::TeapotUp:
            PlayAnimation(_currentTeapotAnimations.RaiseAnimationName);
            MoveVessel(TargetCupPosition(), CurrentAnimLength(), RaiseBeforeMovingToCup);
            break;
        case Pouring::MoveToNextCup:
            MoveVessel(TargetCupPosition(), GetAnimationExpectedTime(_currentAnimStep) / _timescale, false,
                       {this, &Behaviour::MoveToNextStep});
            break;
        case Pouring::PourDrink:
            PlayAnimation(_currentTeapotAnimations.PourAnimationName);
            _currentCupIndex = _cupsToFill.front();
            _cupsToFill.pop_front();
            Cup(_currentCupIndex)->SetTimescale(_timescale);
            Cup(_currentCupIndex)->Play();
            break;
        case Pouring::TeapotDown:
            PlayAnimation(_currentTeapotAnimations.LowerAnimationName);
            MoveVessel(_startPosition, CurrentAnimLength() / 2, RaiseBeforeMovingToCup);
            break;
    }
    OnAnimationStepChanged.Fire({_currentAnimStep, _currentCupIndex});
}

void Behaviour::RemoveCupToFill(int cupIndex) {
    if (_isPlaying && _currentAnimStep == Pouring::PourDrink && _currentCupIndex == cupIndex) {
        Animation->RewindToEndFrame();  // lets OnCompleteAnimation begin the next step
        Cup(cupIndex)->Reset();
        return;
    }
    auto queued = std::find(_cupsToFill.begin(), _cupsToFill.end(), cupIndex);
    if (queued == _cupsToFill.end()) return;
    if (_currentAnimStep == Pouring::MoveToNextCup && queued == _cupsToFill.begin()) {
        _tween.Kill();
        _cupsToFill.pop_front();
        _animationSteps.pop_front();
        return MoveToNextStep();
    }
    auto pour = _animationSteps.begin();
    for (auto before = queued - _cupsToFill.begin();; ++pour)
        if (*pour == Pouring::PourDrink && before-- == 0) break;
    if (pour != _animationSteps.begin() && *(pour - 1) == Pouring::MoveToNextCup)
        pour = _animationSteps.erase(pour - 1);
    _animationSteps.erase(pour);
    _cupsToFill.erase(queued);
}

void Behaviour::StopPouring() {
    for (const Ref<ComplexDrinkCupAnimation>& cup : CupsAnimWrappers) cup->Reset();
    _cupsToFill.clear();
    if (!_isPlaying) return;
    _tween.Complete();
    _animationSteps = {Pouring::TeapotDown};
    MoveToNextStep();
}

// ---- ComplexDrinkPouringAnimation

void ComplexDrinkPouringAnimation::Describe(Engine::Fields<ComplexDrinkPouringAnimation>& f) {
    f.Base<CookingAnimation>();
    f.Value("behaviour", &ComplexDrinkPouringAnimation::Behaviour);
}

void ComplexDrinkPouringAnimation::Init(KitchenStarter& starter) {
    CookingAnimation::Init(starter);
    if (!Behaviour) Behaviour = Owner().GetBelow<ComplexPouringAnimationBehaviour>();
    auto upgrades = UpgradeManager::Instance();
    if (!upgrades || !Behaviour) return;
    if (Behaviour->CupsAnimWrappers.empty())
        for (const Ref<BaseCookingPlace>& place : CookingPlaces)
            Behaviour->CupsAnimWrappers.push_back(place->Owner().GetBelow<ComplexDrinkCupAnimation>());
    auto level = upgrades->GetCurrentUpgradeLevelInfo(upgrades->GetUpgradeInfo(Behaviour->Upgrade.Name));
    Behaviour->Init(level ? level->CookingTime.Sec() : 0);
    if (IsInstaCookActive) OnBoosterActivate();
}

void ComplexDrinkPouringAnimation::OnStartCooking(Ref<BaseCookingPlace> place) {
    if (!ActiveInHierarchy() || IsInstaCookActive || !Behaviour) return;
    const auto found = std::find(CookingPlaces.begin(), CookingPlaces.end(), place);
    Behaviour->AddCupToFill(static_cast<int>(found - CookingPlaces.begin()));
}

void ComplexDrinkPouringAnimation::OnBoosterActivate() {
    CookingAnimation::OnBoosterActivate();
    if (Behaviour) Behaviour->StopPouring();
}

// ---- ComplexAddingPouringAnimation

using Adding = ComplexAddingPouringAnimation;

void Adding::Describe(Engine::Fields<Adding>& f) {
    f.Value("places", &Adding::Places);
    f.Value("food", &Adding::AddingFoodModel);
    f.Value("behaviour", &Adding::Behaviour);
    f.Value("order", &Adding::InitialSortingOrder);
    f.Value("pouring_order", &Adding::PouringSortingOrder);
    f.List("cup_orders", &Adding::CupDependingSortingOrders);
    f.Value("raise_time", &Adding::AddingRaiseDuration);
    f.Value("lower_time", &Adding::AddingLowerDuration);
}

void Adding::Init(KitchenStarter&) {
    if (!Behaviour) Behaviour = Owner().GetBelow<ComplexPouringAnimationBehaviour>();
    if (!Behaviour || !Places) throw Engine::Error(Owner().Name() + " lacks its vessel or its cups");
    Behaviour->Init(0);
    Behaviour->OnAnimationStepChanged.Subscribe(this, &Adding::OnStepChanged);
    Places->OnPlaceEmptied.Subscribe(this, &Adding::OnPlaceEmptied);
    Tarvik::EventManager::Subscribe<PlaceBase_PlaceReceivedFood>(this, &Adding::OnReceivedFood);
}

static int IndexOf(const PlaceGroup& group, const IPlace* place) {
    for (size_t i = 0; i < group.AllPlaces.size(); ++i)
        if (place && group.AllPlaces[i].Get() == place) return static_cast<int>(i);
    return -1;
}

void Adding::OnReceivedFood(const PlaceBase_PlaceReceivedFood& e) {
    const int index = IndexOf(*Places, e.Place.Get());
    if (index >= 0 && FoodModelUtils::FoodsContains(e.Foods, AddingFoodModel)) Behaviour->AddCupToFill(index);
}

void Adding::OnPlaceEmptied(Ref<FoodPlace> place) {
    const int index = IndexOf(*Places, place.Get());
    if (index < 0) return;
    Behaviour->RemoveCupToFill(index);
    if (index < std::ssize(Behaviour->CupsAnimWrappers)) Behaviour->CupsAnimWrappers[index]->Reset();
}

void Adding::OnStepChanged(const PouringAnimationStepInfo& step) {
    switch (step.Type) {
        case Pouring::TeapotUp:
            SetupSortingOrder(InitialSortingOrder);
            SetupSortingOrderLater(PouringSortingOrder, AddingRaiseDuration);
            break;
        case Pouring::MoveToNextCup:
            SetupSortingOrder(PouringSortingOrder);
            break;
        case Pouring::PourDrink:
            if (!CupDependingSortingOrders.empty())
                SetupSortingOrder(AtLevel(CupDependingSortingOrders, step.CupIndex));
            break;
        case Pouring::TeapotDown:
            SetupSortingOrder(PouringSortingOrder);
            SetupSortingOrderLater(InitialSortingOrder, AddingLowerDuration);
            break;
    }
}

void Adding::SetupSortingOrderLater(int order, float seconds) {
    TweenHelper::ReplaceSequence(this, _seq);
    _seq.Wait(seconds).Call({this, [this, order] { SetupSortingOrder(order); }});
    _motion.Hold(_seq);
}

void Adding::SetupSortingOrder(int order) {
    if (std::exchange(_currentSortingOrder, order) == order) return;
    Behaviour->Animation->SetupSortingLayer("Kitchen/Front", order);
}

}  // namespace Zadodir
