#include "game/meta/daily/DailyRewardAvatarView.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/Image.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/GameState.h"
#include "game/meta/daily/DailyRewardManager.h"
#include "game/meta/vanity/PlayerAppearance.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"

namespace Zadodir {

void DailyRewardAvatarView::Describe(Engine::Fields<DailyRewardAvatarView>& f) {
    f.Value("Back", &DailyRewardAvatarView::AvatarBack).Required();
    PARTS(f, Player);
    f.Value("Crown", &DailyRewardAvatarView::CrownAnimation).Required();
    f.List("back_colors", &DailyRewardAvatarView::BackColors);
    f.Value("sound", &DailyRewardAvatarView::ShowCrownOnPlayerSound);
}

Engine::Color DailyRewardAvatarView::BackColor(int32_t level) const {
    if (BackColors.empty()) return AvatarBack->GetColor();
    return BackColors[static_cast<size_t>(std::clamp<int64_t>(level + 1, 0, std::ssize(BackColors) - 1))];
}

void DailyRewardAvatarView::PlayCrown(int32_t level) {
    const std::string state = "state_" + std::to_string(level + 1);
    CrownAnimation->Owner().SetActive(true);
    CrownAnimation->SetupSkin(state);
    CrownAnimation->SetupAnimation("crown_appears_" + state, false);
    _level = level;
}

void DailyRewardAvatarView::SetupCrown(int32_t level) {
    DeInit();
    Player->SetupForPlayer();
    AvatarBack->SetColor(BackColor(level));
    CrownAnimation->Owner().SetActive(level >= 0);
    if (level < 0) return;
    PlayCrown(level);
    CrownAnimation->RewindToEndFrame();
    CrownAnimation->SetupTimeScale(0);
}

void DailyRewardAvatarView::AdvanceCrownLevel(float timeScaleMultiplier, Engine::Callback<> onComplete) {
    const auto daily = DailyRewardManager::Instance();
    const int32_t level = daily ? daily->AdvanceCrownLevel() : -1;
    if (level < 0) return onComplete();
    _onComplete = std::move(onComplete);
    _timeScaleMultiplier = timeScaleMultiplier;
    PlayCrown(level);
    CrownAnimation->RewindToStartFrame();
    CrownAnimation->SetupTimeScale(timeScaleMultiplier);
    _subscriptions.When(CrownAnimation->OnCompleteAnimation, this, &DailyRewardAvatarView::OnCrownShown);
    SoundHelper::PlaySound(ShowCrownOnPlayerSound);
}

void DailyRewardAvatarView::OnCrownShown() {
    _subscriptions.End();
    TweenHelper::ReplaceSequence(this, _sequence)
        .TimeScale(_timeScaleMultiplier)
        .Append(ColorTo(AvatarBack, BackColor(_level), BackColorChangeDuration))
        .Wait(0.5f)
        .Call({this, [this] { std::exchange(_onComplete, nullptr)(); }});
}

void DailyRewardAvatarView::SetTimeScale(float multiplier) {
    _timeScaleMultiplier = multiplier;
    _sequence.SetTimeScale(multiplier);
    if (_onComplete) CrownAnimation->SetupTimeScale(multiplier);
}

void DailyRewardAvatarView::SetPaused(bool paused) {
    TweenHelper::SetPaused(_sequence, paused);
}

void DailyRewardAvatarView::DeInit() {
    _sequence.Kill();
    _onComplete = nullptr;
    _subscriptions.End();
}

}  // namespace Zadodir
