// A buried chest, which the player digs out in a tutorial after the item beside the chest was set up.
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
    // The first step is played when the tutorial begins, each further one with a tap.
    std::vector<StepSettings> Steps;
    Engine::Ref<Engine::ParticleEffect> ChestEffect;
    // true: completing the tutorial plays `FadeAnimation`; false: the last step
    bool FadeWhenCompleted = false;
    std::string FadeAnimation;  // if empty, `FadeWhenCompleted` hides the object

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
    // This improvement is saved when the tutorial begins. If the player doesn't complete the tutorial, the
    // reward is granted on the next visit to the room.
    static constexpr const char* FakeImprovName = "Extra_Treasure_Game";
    static constexpr const char *DialogAfterTutorial = "Milestone11-2", *Restaurant = "SandTerrace";

    std::vector<Engine::Ref<TreasureGameAnimation>> Animations;
    std::vector<Engine::Ref<Engine::Object>> Targets;  // what the player taps, one object for each tap

    void SetupStepAnimation(int32_t stepIndex);

    void Hide() override {}  // the sand and the chest stay visible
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
