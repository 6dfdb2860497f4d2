// Introduces a league tournament: its target, and the score and the reward for taking part.
#pragma once

#include "framework/events/Subscriptions.h"
#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class AnimatedGiftboxView;
class ButtonWrapper;
class RewardHint;
class SliderWrapper;
class TextWrapper;
class TournamentTimerView;
class TournamentsManager;

class TournamentStartWindow final : public BaseWindow {
public:
    Engine::Ref<Engine::Image> TitleIcon, TargetIcon, TargetImage;
    Engine::Ref<TournamentTimerView> Timer;
    Engine::Ref<Engine::Object> BackgroundHolder;
    Engine::Ref<Zadodir::RewardHint> RewardHint;
    Engine::Ref<TextWrapper> TitleText, DescriptionText, TargetCounter;
    Engine::Ref<ButtonWrapper> PlayButton, HintButton;
    Engine::Ref<AnimatedGiftboxView> GiftboxView;
    Engine::Ref<SliderWrapper> ProgressBar;
    Engine::Ref<Engine::Object> Reached;  // shown when the player has the score needed to take part

    void Init() override { Setup(); }
    void Setup();
    void DeInit() override;
    void UpdateProgress(int32_t progress, int32_t maxProgress);

    static void Describe(Engine::Fields<TournamentStartWindow>& f);

private:
    void ShowWords(const TournamentsManager& tournament);
    void ShowPictures(TournamentsManager& tournament);
    void SetupGift(const TournamentsManager& tournament);
    void OnClickPlay();
    void OnClickHint();
    void ApplyEntryReward();
    void OnEventCompleted();
};

}  // namespace Zadodir
