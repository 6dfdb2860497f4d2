// A chest that is buried in a room. When the item beside the chest is improved, the player digs it out in a
// tutorial, once. If the game ends during the tutorial, the chest is open the next time, and its reward is
// granted.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

struct Tutorial_Complete;

// A part of the scene that changes with each tap, such as the sand or the chest.
class TreasureGameAnimation final : public Engine::Component {
public:
    struct StepSettings {
        std::string AnimationName;
        bool IsLoop = false;
        bool IsPlayEffect = false;
        SoundId Sound;

        static void Describe(Engine::Fields<StepSettings>& f);
    };

    Engine::Ref<SceneSkeletonWrapper> Animation;
    std::vector<StepSettings> Steps;                  // one step per tap; the last one is the final look
    Engine::Ref<Engine::ParticleEffect> ChestEffect;  // may be absent
    bool FadeWhenCompleted = false;                   // hides the object after the last step
    std::string FadeAnimation;  // played before the object is hidden; empty: the object is hidden at once

    void PlayStepAnimation(int32_t stepNumber);
    void SetupCompleteState(bool rewindToEnd);
    void SetupStartState();

    static void Describe(Engine::Fields<TreasureGameAnimation>& f);

private:
    void Play(const std::string& animation, bool loops);
};

class TreasureGameViewController final : public BaseRoomItemImprovementEffect {
public:
    static constexpr const char *TutorialName = "TreasureGame", *RewardName = "terrace_treasure_game";
    // Saved when the tutorial begins, so that it runs only once.
    static constexpr const char* FakeImprovName = "Extra_Treasure_Game";
    static constexpr const char *DialogAfterTutorial = "Milestone11-2", *Restaurant = "SandTerrace";

    std::vector<Engine::Ref<TreasureGameAnimation>> Animations;
    std::vector<Engine::Ref<Engine::Object>> Targets;  // one target for each tap

    void SetupStepAnimation(int32_t stepIndex);

    void Hide() override {}  // sand and chest don't depend on the look of the item beside them
    void Init(RoomStarter& starter) override;
    void PlayEffect(bool force) override;
    void StopEffect() override;
    void RewindToStart() override;

    static void Describe(Engine::Fields<TreasureGameViewController>& f);

private:
    static bool IsHiddenImprovementOpened();
    static void OpenHiddenImprovement();
    void ShowComplete(bool rewindToEnd);
    void OnWindowHide();
    void OnTutorialComplete(const Tutorial_Complete& e);
    void GrantReward();
    void ShowDialog();

    std::string _improvement;  // the item beside the chest
    bool _isForced = false;
    bool _isLongDone = false;  // the chest was opened on an earlier visit
};

}  // namespace Zadodir
