// The room's button that opens the blog. Its mark tells of rewards that wait there, for tasks or for the blog's
// progress. Experience for the blog flies to the button.
#pragma once

#include "engine/core/Curve.h"
#include "game/ui/hud/BaseLayoutUI.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class BlogManager;
class ButtonWrapper;
struct Window_Hide;

class BlogButton final : public BaseLayoutElementUI {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Object> AttentionIcon;

    void Init() override;
    void SetInteractable(bool enable) override;
    void UpdateButtonVisibility(bool visible);
    void UpdateAttention();

    static void Describe(Engine::Fields<BlogButton>& f);

private:
    static Engine::Ref<BlogManager> GetBlogManager(bool traceWarningIfNotFound);
    void OnWindowHide(const Window_Hide& e);
    void OnButtonClick();
};

class BlogXpRewardTarget final : public FlyingRewardTarget {
public:
    Engine::Ref<Zadodir::BlogButton> BlogButton;
    Engine::Curve TargetScaleEase = Engine::Curve::Flat();
    float TargetAnimDuration = 0.05f;

    RewardItemType Type() const override { return RewardItemType::BlogXp; }
    Engine::Vec3 RewardTargetPosition() const override;
    void Show(bool force) override { BlogButton->Show(force); }
    void Hide(bool force) override { BlogButton->Hide(force); }
    void SetInteractable(bool enable) override { BlogButton->SetInteractable(enable); }
    void OnFlyingItemAcquired() override;

    static void Describe(Engine::Fields<BlogXpRewardTarget>& f);

private:
    Engine::OwnedSequence _sequence;
};

}  // namespace Zadodir
