// Shows a step of a tutorial: a dark sheet with holes, markers at the holes, and a bubble with text.
#pragma once

#include <optional>

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"
#include "engine/ui/TouchArea.h"
#include "game/core/basics/GameComponent.h"
#include "game/tutorial/HoleScreenView.h"
#include "game/tutorial/TutorialSettings.h"

namespace Engine {
class CanvasGroup;
}  // namespace Engine

namespace Zadodir {

class BaseCustomTutorialView;
class BaseTutorialHandler;
class ButtonWrapper;
class TextWrapper;

class TutorialBubbleView final : public Engine::Component {
public:
    Engine::Ref<Engine::Image> CharacterImage;
    Engine::Ref<TextWrapper> Text;
    Engine::Ref<Engine::Object> GoOn;  // invites the player to tap anywhere

    void Setup(const TutorialBubbleState& state);
    void Place();  // puts the bubble where its step wants it
    void SetupFromOtherBubble(const TutorialBubbleView& other);
    void SetupSprite(std::shared_ptr<const Engine::Sprite> sprite);  // null hides the picture
    void SetupText(std::string_view text);
    void SetupMirrorByX(bool mirror);
    void Hide() { Owner().SetActive(false); }
    Engine::Ref<Engine::CanvasGroup> FadeGroup() const;

    static void Describe(Engine::Fields<TutorialBubbleView>& f);

private:
    TutorialBubbleState _state;
    bool _isMirrored = false;
};

// Base of the markers at a hole: the hand, the ring, and the area for taps.
class BaseTutorialCursorView : public Engine::Component {
public:
    bool IsMarking() const { return Owner().IsActive(); }
    void Hide() { Owner().SetActive(false); }
    virtual void SetupRectState(const HoleScreenState& hole, Engine::Vec2 offset = {});

protected:
    void SetupScale(Engine::Vec2 scale);
};

// The hand at a hole. Near the screen's edge it points from the other side.
class TutorialCursorView final : public BaseTutorialCursorView {
public:
    void Setup(const TutorialCursorState& cursor, const HoleScreenState& hole);
    void SetupRectState(const HoleScreenState& hole, Engine::Vec2 offset = {}) override;

private:
    bool _isMirrored = false, _isAbove = false;
};

// The ring that closes round a hole.
class TutorialCircleView final : public BaseTutorialCursorView {
public:
    static constexpr float FillSeconds = 1;
    static constexpr float InnerShare = 0.885f;  // the hole's width as a fraction of the ring's

    void Setup(const HoleScreenState& hole);
    void Beckon();

private:
    void Fill(float share);

    std::shared_ptr<Engine::Material> _material;
    Engine::OwnedSequence _sequence;
};

// The area in which taps go through the dark sheet.
class TutorialClickRect final : public BaseTutorialCursorView {
public:
    void Setup(const HoleScreenState& hole);
    bool IsClickInRect(Engine::Vec3 world) const;
};

class TutorialView final : public Engine::TouchArea, public Engine::TakesClicks {
public:
    using Targets = std::vector<Engine::Ref<Engine::Object>>;

    Engine::Ref<HoleScreenView> HoleScreen;
    Engine::Ref<TutorialCursorView> Cursor;
    Engine::Ref<TutorialCircleView> Circle;
    Engine::Ref<TutorialClickRect> ClickRect;
    Engine::Ref<TutorialBubbleView> Bubble;
    Engine::Ref<ButtonWrapper> SkipButton;
    Engine::Ref<Engine::CanvasGroup> SkipButtonFadeGroup;

    void Show(BaseTutorialHandler& handler, const Targets& targets);  // shows the handler's current step
    void Hide();
    void PointAgain();  // draws attention to the holes
    void ShowSkipButton();
    void HideSkipButton();

    bool Covers(Engine::Vec2 local) const override;
    void PointerClicked(const Engine::Pointer& pointer) override;
    void LateStep() override;

    static void Describe(Engine::Fields<TutorialView>& f);

private:
    struct Marker {
        Engine::Ref<BaseTutorialCursorView> View;
        size_t Hole;
        Engine::Vec2 Offset;
    };

    void ShowBubble(BaseTutorialHandler& handler, const TutorialStep& step);
    void ShowHoles(const Targets& targets, const TutorialStep& step);
    void ShowHole(Engine::Ref<Engine::Object> target, const TutorialHoleScreenState& state);
    bool IsOnButton(Engine::Vec3 world) const;
    void KeepRingsInSight();
    void WaitForShutter();
    void PutMarkersAway();
    void EndCustomView();
    void PlaceSkipButton();
    void Skip();

    Targets _copies;  // copies of the markers, made for the present step
    std::vector<Marker> _markers;
    std::vector<Engine::Ref<Engine::Graphic>> _buttons;  // buttons at which a hand points
    Engine::Ref<BaseCustomTutorialView> _customView;
    std::shared_ptr<const TutorialSettings> _settings;
    Engine::Ref<BaseTutorialHandler> _handler;
    Engine::OwnedTween _skipFade;
    std::optional<Engine::Vec2> _usualSkipPlace;
};

// Base of additional views, each made from the CustomTutorialView of a step.
class BaseCustomTutorialView : public Engine::Component {
public:
    virtual void Init(TutorialView& view, BaseTutorialHandler& handler) = 0;
    virtual void DeInit(TutorialView& /*view*/, BaseTutorialHandler& /*handler*/) {}
};

}  // namespace Zadodir
