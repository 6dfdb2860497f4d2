// The buttons of a blog task: collect its reward, double it with an advert, replace the task, or skip its
// cooldown. The number of adverts per day is limited.
#pragma once

#include "game/core/basics/GameComponent.h"
#include "game/publisher/AdAllowance.h"

namespace Zadodir {

class BlogTaskItemView;
class ButtonWrapper;
class TextWrapper;

class BlogTaskButtonsGroup final : public GameComponent {
public:
    static constexpr const char *SkipButtonLocaleId = "Windows.BlogWindow.SkipTaskButton",
                                *GetButtonLocaleId = "Windows.BlogWindow.DoubleRewardButton";
    static constexpr const char *GetX2RewardButtonTextFormat =
                                    "{0}{1}<sprite=\"icon_play_video\" index=\"2\">x2",
                                *SkipByAdButtonTextFormat = "<sprite=\"icon_play_video\" index=\"2\"> {0}",
                                *SkipByHardButtonTextFormat =
                                    "{0} <sprite=\"icon_resource_hard\" index=\"2\"> {1}";

    Engine::Ref<ButtonWrapper> GetX2RewardButton, GetRewardButton, SkipByAdButton, SkipByHardButton;
    Engine::Ref<TextWrapper> GetX2RewardButtonText, SkipByAdButtonText, SkipByHardButtonText;
    int32_t SkipByAdCount = 3, GetX2RewardAdCount = 3;  // adverts a day

    void OnCreate(BlogTaskItemView& owner);
    void UpdateButtonsState();
    void UpdateButtonTexts();
    void MakeButtonsInteractable(bool interactable);
    // Hides the buttons whose adverts are no longer offered. All rows share the day's adverts.
    void HideSpentAdverts();

    static void Describe(Engine::Fields<BlogTaskButtonsGroup>& f);

    void Enabled() override;

private:
    AdAllowance SkipAdverts() const { return {AdKind::SkipByAd, SkipByAdCount, SkipPlacement()}; }
    AdAllowance DoublingAdverts() const {
        return {AdKind::GetX2Reward, GetX2RewardAdCount, AdPlacementType::BlogTaskGetX2Reward};
    }
    AdPlacementType SkipPlacement() const;
    bool CanSkipByAds() const;
    int32_t GetSkipPrice() const;
    bool IsSkipOffered() const;
    void RefreshSkipByAdTime();
    void RefreshGetX2RewardAdTime();
    void UpdateSkipByAdButtonState();
    void UpdateX2RewardButtonState();
    void UpdateSkipByHardButtonText();
    void OnSkipByAd();
    void OnGetX2Reward();

    Engine::Ref<BlogTaskItemView> _owner;
    bool _canSkipCooldownByAds = false;
    int32_t _cooldownSkipPrice = 0;
};

}  // namespace Zadodir
