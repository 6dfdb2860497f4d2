// Controls an item of the room: shows the look that the player has chosen, and animates its change.
#pragma once

#include "game/room/RoomTypes.h"
#include "game/room/effects/ImprovementEffects.h"
#include "game/room/items/RoomItemView.h"

namespace Zadodir {

struct Improvement_ReturnRoomItemsToState;
struct ImprovementItemState;
struct RoomItems_Default;

// A condition for an item to be shown.
struct IRoomItemViewModifier {
    virtual bool IsConditionsMet() const = 0;

protected:
    ~IRoomItemViewModifier() = default;
};

class RoomItemController final : public BaseRoomComponent {
public:
    std::string Improvement;

    const ImprovementItemState* State() const;

    void Init(RoomStarter&) override;
    void PostInit(RoomStarter&) override { ReturnToState(); }

    void Setup(const std::string& variant);  // skips `IRoomItemView::ShowVariant`
    void SetupVariant(const std::string& variant, bool showAfterAnimations);
    void ShowDefault();  // the item's look before it is set up
    bool CheckImprovementModifiers() const;

    static void Describe(Engine::Fields<RoomItemController>& f);

private:
    using ItemEffects = std::vector<Engine::Ref<BaseRoomItemImprovementEffect>>;

    void OnSetup(const Improvement_SetupImprovement& e);
    void OnReturn(const Improvement_ReturnRoomItemsToState& e);
    void OnDefault(const RoomItems_Default& e);
    void OnFirstEffectComplete() { SetupVariant(_currentVariant, true); }
    void EndChange();
    void ReturnToState();
    void Play(ImprovementEffectPlayingType type, const std::string& variant, bool force);
    template <class Use>
    void ForViews(const Use& use);

    std::string _currentVariant;
    std::vector<Engine::Ref<IRoomItemView>> _views;
    std::vector<Engine::Ref<BaseImprovementEffect>> _baseImprovementEffects;
    // Each list is sorted by priority, the highest first.
    std::map<ImprovementEffectPlayingType, ItemEffects> _improvementEffects;
};

// ---- Items that depend on others

class OtherImprovementsSetModifier : public Engine::Component, public IRoomItemViewModifier {
public:
    Room::ConditionType ConditionType = Room::ConditionType::Any;
    Room::ConditionDirection ConditionDirection = Room::ConditionDirection::Positive;
    std::vector<std::string> CheckImprovements;

    bool IsConditionsMet() const override;

    static void Describe(Engine::Fields<OtherImprovementsSetModifier>& f);

protected:
    virtual bool IsImprovementConditionsMet(size_t index) const;
};

class OtherImprovementsVariantsSetModifier final : public OtherImprovementsSetModifier {
public:
    std::vector<std::string> ImprovementsVariants;  // one for each improvement in `CheckImprovements`

    static void Describe(Engine::Fields<OtherImprovementsVariantsSetModifier>& f);

protected:
    bool IsImprovementConditionsMet(size_t index) const override;
};

}  // namespace Zadodir
