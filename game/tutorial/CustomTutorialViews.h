// What some steps need beside dark, holes and a bubble; and people in windows who speak for a tutorial.
#pragma once

#include "engine/core/Curve.h"
#include "engine/ui/Canvas.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

class MonologueHardLevelCharacter;
class TextWrapper;
class UpgradeDialogHandler;

// ---- Made for a single step

// Says it in a bubble of its own.
class CustomTutorialBubble final : public BaseCustomTutorialView {
public:
    Engine::Ref<Zadodir::TutorialBubbleView> TutorialBubbleView;

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<CustomTutorialBubble>& f);
};

// Leaves only the dark and its holes.
class EmptyTutorialView final : public BaseCustomTutorialView {
public:
    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
};

class SponsorRewardTutorialView final : public BaseCustomTutorialView {
public:
    Engine::Ref<TextWrapper> Text;

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<SponsorRewardTutorialView>& f);
};

// Gives way by itself, so that the waiter is seen.
class WaiterTutorialView final : public BaseCustomTutorialView {
public:
    static constexpr float WatchSeconds = 4;

    float FadeDuration = 1;
    Engine::Curve FadeCurve = Engine::Curve::Line();

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    void DeInit(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<WaiterTutorialView>& f);

private:
    Engine::Sequence _sequence;
    float _dark = 1, _words = 1, _ring = 1;  // as they were
};

// Blurs all but what counts, and says later that a tap goes on.
class LikeLevelTutorialView final : public BaseCustomTutorialView {
public:
    Engine::Ref<TextWrapper> SkipText;

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    void DeInit(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<LikeLevelTutorialView>& f);

private:
    Engine::Sequence _sequence;
};

// ---- On windows

// Lifts a part of a window over the tutorial, and puts it back.
class LiftedPart {
public:
    static constexpr int TutorialSortingOrder = 11000;

    void Lift(Engine::Object& part, int order = TutorialSortingOrder);
    void PutBack();

private:
    Engine::Ref<Engine::Canvas> _canvas;
    bool _wasOverriding = false, _wasBlocking = true;
    Engine::Sorting _sorting;
};

// Beside the character of hard levels.
class MonologueHardLevelCharacterTutorialView final : public Engine::Component {
public:
    Engine::Ref<MonologueHardLevelCharacter> Character;

    void Init(std::string_view text);
    void Deinit();

    static void Describe(Engine::Fields<MonologueHardLevelCharacterTutorialView>& f);

private:
    Engine::Ref<TextWrapper> _text;  // the character's, while the tutorial speaks
    LiftedPart _lifted;
    bool _isActive = false;
};

// Beside whoever comments on upgrades.
class UpgradeDialogHandlerTutorialView final : public Engine::Component {
public:
    Engine::Ref<UpgradeDialogHandler> Handler;
    Engine::Ref<Engine::Object> Bubble;
    Engine::Ref<Engine::Object> Stand;  // the character, and what hides their legs

    bool IsSpeaking() const { return _isActive && Owner().IsActive(); }
    void Init();
    void Deinit();
    void OverwriteDialogCharacterCanvas();  // the character stands before the tutorial, too
    void ResetDialogCharacterCanvas() { _liftedCharacter.PutBack(); }
    void SetupText(std::string_view text);
    void SetupEmotion(const std::string& emotion);

    static void Describe(Engine::Fields<UpgradeDialogHandlerTutorialView>& f);

private:
    LiftedPart _liftedCharacter, _liftedBubble;
    bool _isActive = false;
};

}  // namespace Zadodir
