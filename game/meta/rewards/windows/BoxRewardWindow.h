// A reward window that shows a closed box first. The rewards appear when the player opens the box.
#pragma once

#include "engine/data/Enum.h"
#include "framework/events/EventBus.h"
#include "game/meta/rewards/windows/BaseRewardWindow.h"

namespace Zadodir {

class UiSkeletonWrapper;

NAMED_ENUM(GiftBoxType, Small = 0, Medium = 1, Big = 2)

// A title that falls back to `DefaultTitle` if its id has no translation.
class RewardItemTitleView final : public Engine::Component {
public:
    static constexpr const char* DefaultTitle = "Windows.BaseRewardWindow.Title";

    void Setup(const std::string& localeId);
};

class BoxRewardWindow : public BaseRewardWindow, public GoesBack {
public:
    SoundId BoxRewardSound{"Package"};
    Tarvik::EventBus<Engine::Ref<BoxRewardWindow>> OnHideWindow;
    Engine::Ref<Engine::Object> BoxAnimationRoot;
    // Opens the box. Once the rewards have appeared, it collects them.
    Engine::Ref<ButtonWrapper> CollectRewardButton;
    Engine::Ref<Zadodir::RewardItemTitleView> RewardItemTitleView;
    std::string CurrentSkin;

    void GoBack() override;
    void Init() override;
    // Call this after `Init`, which sets up a small box.
    virtual void Setup(const std::string& localeId, GiftBoxType boxType);
    void ShowRewardsAnimation(bool fireEndEvent) override;
    void PlayRewardsAnimation(bool replaceSequence, bool fireEndEvent) override;
    void OnShow() override;
    void OnHidden() override;

    static void Describe(Engine::Fields<BoxRewardWindow>& f);

protected:
    Engine::Ref<UiSkeletonWrapper> Box();
    void OfferOpening();

private:
    void OfferButton(const std::string& localeId);
    void OpenBox();
    void OnBoxOpened();
    void AllowCollecting();
    void Collect() { PlayRewardsAnimation(false, true); }
    void End(bool fireEndEvent);

    Engine::Ref<UiSkeletonWrapper> _boxAnimation;
};

}  // namespace Zadodir
