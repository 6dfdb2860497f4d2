/*
 * Shows one improvement's look on every view below its object, with effects before and after the
 * change. `Init` collects views and effects and has to run first, because `PostInit` already sets
 * up the look from the manager's state. Later changes arrive as events for any improvement, and
 * each handler first checks whether its own is meant. A saved change may wait for an effect to
 * end; `_currentVariant` holds the look until then. The modifiers at the end decide from other
 * improvements whether the views are shown or hidden.
 */
#include "game/room/items/RoomItemController.h"

#include "engine/object/Object.h"
#include "framework/events/EventManager.h"
#include "game/messages/RoomEvents.h"
#include "game/room/improvements/ImprovementManager.h"

namespace Zadodir {

using Engine::Ref;
using enum ImprovementEffectPlayingType;

void RoomItemController::Describe(Engine::Fields<RoomItemController>& f) {
    f.Value("improvement", &RoomItemController::Improvement).Required();
}

// Room item effects go into `_improvementEffects` by playing type, the other effects into
// `_baseImprovementEffects`; the cast keeps an effect out of both lists. The sort decides which
// effect is `front()`, the one that `OnSetup` waits for, and effects of equal priority keep the
// order in which they were found.
void RoomItemController::Init(RoomStarter&) {
    _views = Owner().AllBelow<IRoomItemView>();
    for (const Ref<BaseRoomItemImprovementEffect>& effect : Owner().AllBelow<BaseRoomItemImprovementEffect>())
        _improvementEffects[effect->PlayingType].push_back(effect);
    for (const Ref<BaseImprovementEffect>& effect : Owner().AllBelow<BaseImprovementEffect>())
        if (!dynamic_cast<BaseRoomItemImprovementEffect*>(effect.Get()))
            _baseImprovementEffects.push_back(effect);
    for (auto& [type, effects] : _improvementEffects)
        std::stable_sort(effects.begin(), effects.end(),
                         [](auto& a, auto& b) { return a->Priority > b->Priority; });
    using Tarvik::EventManager;
    EventManager::Subscribe<Improvement_SetupImprovement>(this, &RoomItemController::OnSetup);
    EventManager::Subscribe<Improvement_ReturnRoomItemsToState>(this, &RoomItemController::OnReturn);
    EventManager::Subscribe<RoomItems_Default>(this, &RoomItemController::OnDefault);
}

const ImprovementItemState* RoomItemController::State() const {
    const auto manager = ImprovementManager::Instance();
    return manager ? manager->GetImprovementState(Improvement) : nullptr;
}

// Without a state the variant is empty, which views treat as the look before set-up.
// `_currentVariant` stays as it is, since only a waiting change reads it.
void RoomItemController::ReturnToState() {
    const ImprovementItemState* state = State();
    Setup(state ? state->SelectedVariant : "");
}

// ---- Looks -------------------------------------------------------------------------------------------

template <class Use>
void RoomItemController::ForViews(const Use& use) {
    for (const Ref<IRoomItemView>& view : _views)
        if (view) use(*view);
}

// A type without effects gets an empty list from `operator[]`, so nothing is played.
void RoomItemController::Play(ImprovementEffectPlayingType type, const std::string& variant, bool force) {
    for (const auto& effect : _improvementEffects[type])
        if (effect) effect->Play(variant, force);
}

// An item without modifiers counts as met and is shown.
bool RoomItemController::CheckImprovementModifiers() const {
    return std::ranges::all_of(Owner().All<IRoomItemViewModifier>(),
                               [](const auto& modifier) { return modifier->IsConditionsMet(); });
}

// Stops waiting for the effect that plays before a change; its end would set the look again.
void RoomItemController::EndChange() {
    // `OnSetup` subscribes to the front effect only, and the lists are not sorted again after
    // `Init`, so this is the one place to unsubscribe.
    const ItemEffects& before = _improvementEffects[BeforeImprovement];
    if (!before.empty() && before.front())
        before.front()->OnComplete.Unsubscribe(this, &RoomItemController::OnFirstEffectComplete);
}

void RoomItemController::Setup(const std::string& variant) {
    EndChange();
    Play(BeforeImprovement, variant, true);
    // Asked once, so that all views agree on being shown or hidden.
    const bool isThere = CheckImprovementModifiers();
    ForViews([&](IRoomItemView& view) { isThere ? view.SetupVariant(variant) : view.HideView(); });
    Play(AfterImprovement, variant, true);
}

// Also runs when the awaited effect ends, with `_currentVariant` itself as the argument.
// `EndChange` has to come before `Play`: if the forced effect reports its end, that must not lead
// back here.
void RoomItemController::SetupVariant(const std::string& variant, bool showAfterAnimations) {
    _currentVariant = variant;
    EndChange();
    Play(BeforeImprovement, variant, true);
    const bool isThere = CheckImprovementModifiers();
    ForViews([&](IRoomItemView& view) {
        if (!isThere) return view.HideView();
        view.SetupVariant(variant);
        view.ShowVariant(variant);
    });
    if (showAfterAnimations) Play(AfterImprovement, variant, false);
}

// Ignores the modifiers and plays no effects afterwards, unlike `Setup` with an empty variant.
void RoomItemController::ShowDefault() {
    EndChange();
    Play(BeforeImprovement, "", true);
    ForViews([](IRoomItemView& view) { view.SetupVariant(""); });
}

// ---- Events ------------------------------------------------------------------------------------------

void RoomItemController::OnSetup(const Improvement_SetupImprovement& e) {
    if (e.Name != Improvement) return;
    // Kept as a copy, because the event's own string can't be relied on once the awaited effect
    // ends.
    _currentVariant = e.Variant;
    const ItemEffects& before = _improvementEffects[BeforeImprovement];
    // A change that isn't saved is shown at once without the effects after it. A saved one with
    // nothing to wait for is also shown at once, but with them.
    if (!e.IsSave || before.empty()) return SetupVariant(e.Variant, e.IsSave);
    // The new look waits until `before.front()` has ended.
    for (const Ref<BaseImprovementEffect>& effect : _baseImprovementEffects)
        if (effect) effect->DelayEffectStart();
    // Unsubscribing first keeps a second save during the wait from adding a second subscription.
    // Subscribing before `Play` catches an effect that ends immediately.
    EndChange();
    before.front()->OnComplete.Subscribe(this, &RoomItemController::OnFirstEffectComplete);
    Play(BeforeImprovement, e.Variant, false);
}

// Null entries are skipped, and an empty list names nothing.
static bool Names(const ImprovementInfos& infos, const std::string& improvement) {
    return std::ranges::any_of(infos, [&](auto& info) { return info && info->Equals(improvement); });
}
void RoomItemController::OnReturn(const Improvement_ReturnRoomItemsToState& e) {
    if (e.ReturnAllItems || Names(e.ItemsToReturn, Improvement)) ReturnToState();
}
void RoomItemController::OnDefault(const RoomItems_Default& e) {
    if (Names(e.ImprovementsToHide, Improvement)) ShowDefault();
}

// ---- Items that depend on others ---------------------------------------------------------------------

void OtherImprovementsSetModifier::Describe(Engine::Fields<OtherImprovementsSetModifier>& f) {
    f.Value("needs", &OtherImprovementsSetModifier::ConditionType);
    f.Value("direction", &OtherImprovementsSetModifier::ConditionDirection);
    f.List("improvements", &OtherImprovementsSetModifier::CheckImprovements);
}

// Needs an `ImprovementManager`; `IsConditionsMet` checks for it before calling.
bool OtherImprovementsSetModifier::IsImprovementConditionsMet(size_t index) const {
    return ImprovementManager::Instance()->IsImprovementOpened(CheckImprovements[index]);
}

// Counts the improvements that meet the condition, then compares. With two of three met, `All`
// fails (2 == 3), `Any` holds (2 > 0) and the remaining type fails (2 == 1). An empty list meets
// `All` but not `Any`. The direction is applied last, so without a manager a negative condition is
// met.
bool OtherImprovementsSetModifier::IsConditionsMet() const {
    bool isMet = false;
    if (ImprovementManager::Instance()) {
        size_t met = 0;
        for (size_t i = 0; i < CheckImprovements.size(); ++i) met += IsImprovementConditionsMet(i);
        isMet = ConditionType == Room::ConditionType::All   ? met == CheckImprovements.size()
                : ConditionType == Room::ConditionType::Any ? met > 0
                                                            : met == 1;
    }
    return isMet != (ConditionDirection == Room::ConditionDirection::Negative);
}

void OtherImprovementsVariantsSetModifier::Describe(Engine::Fields<OtherImprovementsVariantsSetModifier>& f) {
    f.Base<OtherImprovementsSetModifier>();
    f.List("variants", &OtherImprovementsVariantsSetModifier::ImprovementsVariants);
}
// Pairs both lists by position, so reordering one means reordering the other. An improvement
// without a state or without a paired variant counts as not met.
bool OtherImprovementsVariantsSetModifier::IsImprovementConditionsMet(size_t index) const {
    const ImprovementItemState* state =
        ImprovementManager::Instance()->GetImprovementState(CheckImprovements[index]);
    return state && index < ImprovementsVariants.size() &&
           state->SelectedVariant == ImprovementsVariants[index];
}

}  // namespace Zadodir
