// The first card of the tasks window: a gift for an advert, a few times a day.
#pragma once

#include "engine/object/Component.h"
#include "framework/events/Subscriptions.h"
#include "game/publisher/AdAllowance.h"

namespace Zadodir {

class ButtonWrapper;
class RewardItemView;
class TextWrapper;

class TaskAdItem final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> AdButton;
    Engine::Ref<Zadodir::RewardItemView> RewardItemView;
    Engine::Ref<TextWrapper> Count;
    Engine::Ref<Engine::Object> Later;  // replaces the button while no advert can be watched; may be absent
    int32_t AdCount = 5;                // adverts per day

    void Setup();
    void SetInteractable(bool interactable);
    void DeInit();

    static void Describe(Engine::Fields<TaskAdItem>& f);

private:
    AdAllowance Adverts() const { return {AdKind::Task, AdCount, AdPlacementType::TaskWindowReward}; }
    void UpdateView();
    void ShowAdverts();
    void OnClick();

    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
