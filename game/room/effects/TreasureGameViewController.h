// A chest that lies buried in a room. When the thing beside it is improved, the player digs it out, once. Who is called
// away from that finds it open, and gets what was in it.
#pragma once

#include "game/core/sound/SoundId.h"
#include "game/room/effects/ImprovementEffects.h"

namespace Zadodir {

struct Tutorial_Complete;

// One of the things that move with each tap: the sand, the chest.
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
    std::vector<StepSettings> Steps;                  // the last one is how it stays
    Engine::Ref<Engine::ParticleEffect> ChestEffect;  // or none
    bool FadeWhenCompleted = false;                   // it leaves at the end …
    std::string FadeAnimation;                        // … like this, or at once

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
    static constexpr const char* FakeImprovName = "Extra_Treasure_Game";  // is there from the first tap on
    static constexpr const char *DialogAfterTutorial = "Milestone11-2", *Restaurant = "SandTerrace";

    std::vector<Engine::Ref<TreasureGameAnimation>> Animations;
    std::vector<Engine::Ref<Engine::Object>> Targets;  // one for each tap

    void SetupStepAnimation(int32_t stepIndex);

    void Hide() override {}  // sand and chest lie there whatever the thing beside them looks like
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

    std::string _improvement;  // the thing beside it
    bool _isForced = false;
    bool _isLongDone = false;  // before the player came
};

}  // namespace Zadodir
