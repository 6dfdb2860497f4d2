// Additional views for single tutorial steps, and characters in windows who speak a tutorial's text.
#pragma once

#include "engine/core/Curve.h"
#include "engine/ui/Canvas.h"
#include "game/tutorial/TutorialView.h"

namespace Zadodir {

class MonologueHardLevelCharacter;
class TextWrapper;
class UpgradeDialogHandler;

// ---- Views for single steps

// Replaces the tutorial's bubble by another one with the same text. The cook beside the start window makes room.
class CustomTutorialBubble final : public BaseCustomTutorialView {
public:
    Engine::Ref<Zadodir::TutorialBubbleView> TutorialBubbleView;

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    void DeInit(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<CustomTutorialBubble>& f);

private:
    Engine::Ref<MonologueHardLevelCharacter> _cook;
};

// Hides the bubble, and at the first hole the hand, the ring and the area for taps.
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

// Fades the tutorial out, and ends it WatchSeconds later.
class WaiterTutorialView final : public BaseCustomTutorialView {
public:
    static constexpr float WatchSeconds = 4;

    float FadeDuration = 1;
    Engine::Curve FadeCurve = Engine::Curve::Line();

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    void DeInit(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<WaiterTutorialView>& f);

private:
    Engine::OwnedSequence _sequence;
    float _dark = 1, _words = 1, _ring = 1;  // opacities to restore at the end
};

// Blurs the scene behind the tutorial, and shows SkipText.
class LikeLevelTutorialView final : public BaseCustomTutorialView {
public:
    Engine::Ref<TextWrapper> SkipText;

    void Init(TutorialView& view, BaseTutorialHandler& handler) override;
    void DeInit(TutorialView& view, BaseTutorialHandler& handler) override;
    static void Describe(Engine::Fields<LikeLevelTutorialView>& f);

private:
    Engine::OwnedSequence _sequence;
};

// ---- Parts of windows

// Lifts a part of a window above the tutorial until PutBack is called.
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

// Shows the tutorial's text in the speech bubble of the cook in the start window.
class MonologueHardLevelCharacterTutorialView final : public Engine::Component {
public:
    Engine::Ref<MonologueHardLevelCharacter> Character;

    void Init(std::string_view text);
    void Deinit();

    static void Describe(Engine::Fields<MonologueHardLevelCharacterTutorialView>& f);

private:
    Engine::Ref<TextWrapper> _text;  // the character's text, while the tutorial uses it
    LiftedPart _lifted;
    bool _isActive = false;
};

// Shows the tutorial's text in the speech bubble of the character in the upgrades window.
class UpgradeDialogHandlerTutorialView final : public Engine::Component {
public:
    Engine::Ref<UpgradeDialogHandler> Handler;
    Engine::Ref<Engine::Object> Bubble;
    Engine::Ref<Engine::Object> Stand;  // the character, and the sill in front of it

    bool IsSpeaking() const { return _isActive && Owner().IsActive(); }
    void Init();
    void Deinit();
    void OverwriteDialogCharacterCanvas();  // lifts the character above the tutorial's dark sheet
    void ResetDialogCharacterCanvas() { _liftedCharacter.PutBack(); }
    void SetupText(std::string_view text);
    void SetupEmotion(const std::string& emotion);

    static void Describe(Engine::Fields<UpgradeDialogHandlerTutorialView>& f);

private:
    LiftedPart _liftedCharacter, _liftedBubble;
    bool _isActive = false;
};

}  // namespace Zadodir
