// The HUD's button for the next level, with its number and difficulty. Earned boosters fly to it.
#pragma once

#include "game/core/basics/LevelId.h"
#include "game/ui/hud/FlyingRewardTarget.h"

namespace Zadodir {

class BaseDifficultyGradeView;
class BaseLevelManager;
class ButtonWrapper;
class TextWrapper;
struct PrestigeLevelChanged;

class NextLevelButton : public FlyingRewardTarget {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Zadodir::TextWrapper> TextWrapper;
    Engine::Ref<Engine::Object> NormalState, PrestigeState;
    // Active while the level's restaurant is the target of a star tournament.
    Engine::Ref<Engine::Object> DoublePrestigeImage;
    Engine::Ref<BaseDifficultyGradeView> DifficultyGradeView;

    void Init() override;
    RewardItemType Type() const override { return RewardItemType::Booster; }
    void UpdateView();
    void UpdateView(const LevelId& levelId);

    static void Describe(Engine::Fields<NextLevelButton>& f);

    void Destroyed() override;

protected:
    Engine::Ref<BaseLevelManager> LevelManager() const;

private:
    void OnProgressUpdate() { UpdateView(); }
    void OnStarTournamentChanged() { UpdateView(); }
    void OnLanguageChanged() { UpdateView(); }
    void OnPrestigeModeStarted();
    void OnPrestigeLevelChanged(const PrestigeLevelChanged& e);
};

}  // namespace Zadodir
