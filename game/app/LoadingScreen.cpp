#include "game/app/LoadingScreen.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/skeleton/SkeletonData.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/tween/LookTargets.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/tasks/TasksController.h"
#include "game/ui/text/LocaleText.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/RestaurantPicture.h"

namespace Zadodir {

using Engine::NextFrame;
using Engine::Seconds;

static size_t AnyOf(size_t count) {
    return Engine::Random::Current().Int(0, static_cast<int>(count));
}

// ---- LoadingAdviceSwapper ------------------------------------------------------------------------------

void LoadingAdviceSwapper::Describe(Engine::Fields<LoadingAdviceSwapper>& f) {
    PARTS(f, AdviceText);
    f.Value("first_delay", &LoadingAdviceSwapper::DelayBeforeFirstAdvice);
    f.Value("duration", &LoadingAdviceSwapper::AdviceDuration);
    f.Value("swap_duration", &LoadingAdviceSwapper::AdviceSwapDuration);
}

void LoadingAdviceSwapper::Init() {
    for (int n = 0;; ++n) {
        std::string id = Engine::Format(AdviceLocalePath, n);
        if (!LocaleController::CanTranslate(id)) break;
        _advices.push_back(LocaleController::Translate(id));
    }
    AdviceText->SetText("");
    AdviceText->SetAlpha(0);
    if (!_advices.empty()) Run(ShowAdvices());
}

Engine::Task LoadingAdviceSwapper::ShowAdvices() {
    co_await Seconds(DelayBeforeFirstAdvice);
    while (true) {
        AdviceText->SetText(NextAdvice());
        FadeTo(AdviceText, 1, AdviceSwapDuration * 0.25f);
        co_await NextFrame();
        co_await Seconds(AdviceDuration);
        FadeTo(AdviceText, 0, AdviceSwapDuration * 0.25f);
        co_await NextFrame();
        co_await Seconds(AdviceSwapDuration * 0.5f);
    }
}

std::string LoadingAdviceSwapper::NextAdvice() {
    if (_currentAdvices.empty()) _currentAdvices = _advices;
    auto chosen = _currentAdvices.begin() + static_cast<ptrdiff_t>(AnyOf(_currentAdvices.size()));
    std::string advice = *chosen;
    _currentAdvices.erase(chosen);
    return advice;
}

// ---- LoadingAnim ---------------------------------------------------------------------------------------

void LoadingAnim::Describe(Engine::Fields<LoadingAnim>& f) {
    PARTS(f, Animation);
    f.Value("animation_name", &LoadingAnim::AnimationName).Required();
    f.Value("WarningObject", &LoadingAnim::WarningObject);
    f.Value("warning_delay", &LoadingAnim::WarningDelay);
    f.Value("hide_instead_of_warning", &LoadingAnim::HideInsteadOfWarning);
}

void LoadingAnim::Enabled() {
    _warningDelay = WarningDelay;
    Animation->SetupAnimation(AnimationName, false);
}

void LoadingAnim::Step() {
    _warningDelay -= Engine::Clock::Current().Delta();
    if (_warningDelay > 0) return;
    if (HideInsteadOfWarning)
        Owner().SetActive(false);
    else
        ShowWarning();
}

void LoadingAnim::SetWarning(bool on) {
    if (WarningObject) WarningObject->SetActive(on);
}

// ---- LoadingImageRandomizer ----------------------------------------------------------------------------

void LoadingImageRandomizer::Describe(Engine::Fields<LoadingImageRandomizer>& f) {
    PARTS(f, MainImage);
    f.List("default_images", &LoadingImageRandomizer::DefaultLoadingImages).Count(1);
    f.List("restaurant_images", &LoadingImageRandomizer::RestaurantImages);
    f.List("episode_images", &LoadingImageRandomizer::EpisodeCompletionSprites);
}

void LoadingImageRandomizer::Setup() {
    auto candidates = DefaultLoadingImages;
    for (const NamedSprite& own : RestaurantImages)
        if (RestaurantPicture::IsPlayerIn(own.Name)) candidates = {own.Sprite};
    if (Engine::Ref<UpgradeManager> upgrades = UpgradeManager::Instance())
        for (const NamedSprite& episode : EpisodeCompletionSprites)
            if (episode.Sprite && upgrades->IsEpisodeHasAllUpgrades(episode.Name))
                candidates.push_back(episode.Sprite);
    if (!candidates.empty()) MainImage->SetSprite(candidates[AnyOf(candidates.size())]);
}

// ---- PhotoCaption --------------------------------------------------------------------------------------

void PhotoCaption::Started() {
    const std::string restaurant =
        BrothwickContext::Instance().LoadingService().LastTargetScene().GetRestaurantName();
    const TasksController& tasks = GameState::Instance().Get<TasksController>();
    const char* state = tasks.GetCompletedTasks(restaurant).empty() ? "Before"
                        : tasks.IsAllTasksCompleted(restaurant)     ? "Finished"
                                                                    : "Between";
    const auto written = [&](size_t number) { return Engine::Format(LocalePath, restaurant, state, number); };
    size_t count = 0;
    while (LocaleController::CanTranslate(written(count))) ++count;
    if (count) Get<LocaleText>()->SetupId(written(AnyOf(count)));
}

// ---- The clapperboard ----------------------------------------------------------------------------------

void ClapperboardController::Describe(Engine::Fields<ClapperboardController>& f) {
    PARTS(f, AnimationWrapper);
}

void ClapperboardController::Started() {
    for (const Engine::SkeletonData::Skin& skin : AnimationWrapper->SkeletonAsset()->Skins)
        if (RestaurantPicture::IsPlayerIn(skin.Name)) AnimationWrapper->SetupSkin(skin.Name);
}

void ClapperboardController::SetAnimation(std::string_view animName) {
    Show();
    AnimationWrapper->SetupAnimation(animName, false);
}

void ClapperboardLoading::Play(std::string_view animation) {
    for (const Engine::Ref<ClapperboardController>& board :
         Owner().AllBelow<ClapperboardController>(Engine::Inactive::Include))
        board->SetAnimation(animation);
}

}  // namespace Zadodir
