// The look of a tutorial's steps. Each tutorial has a file in a bundle of its own:
//
//     TutorialSettings  character=guide-happy
//       steps
//         - {holes=[{scale=1.4,1.4 cursor={enable=true}}] bubble={enable=true at=0,200}}
#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/assets/Template.h"
#include "engine/graphics/Sprite.h"

namespace Zadodir {

// The hand at a hole. Without a hand, taps don't go through the hole.
struct TutorialCursorState {
    bool Enable = false;
    Engine::Vec2 Offset;  // the hand's offset from the middle of the hole
    bool MirrorX = false;
    bool Holds = false;      // the hand shows that the finger must be held down
    bool FromAbove = false;  // the hand points downwards

    static void Describe(Engine::Fields<TutorialCursorState>& f);
};

struct TutorialHoleScreenState {
    Engine::Vec2 HoleScale;
    Engine::Vec2 HoleOffset;  // the hole's offset from its target
    bool IgnoreCanvasScale = false;
    TutorialCursorState Cursor;

    static void Describe(Engine::Fields<TutorialHoleScreenState>& f);
};

struct TutorialBubbleState {
    bool Enable = false;
    Engine::Vec2 AnchoredPosition;
    Engine::Vec2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f};
    bool MirrorX = false;
    bool CustomCharacterSprite = false;
    std::shared_ptr<const Engine::Sprite> CharacterSprite;
    bool GoesWithTarget = false;  // a window that takes the target away needs the bubble's place, too
    bool WaitsForGame = false;    // the step ends by itself, so the bubble doesn't invite the player to tap

    static void Describe(Engine::Fields<TutorialBubbleState>& f);
};

struct TutorialStep {
    bool UseCustomView = false;
    std::shared_ptr<const Engine::Template> CustomTutorialView;
    std::vector<TutorialHoleScreenState> HoleScreens;  // one per target, in the same order
    TutorialBubbleState Bubble;

    static void Describe(Engine::Fields<TutorialStep>& f);
};

class TutorialSettings final : public Engine::DataAsset {
public:
    std::shared_ptr<const Engine::Sprite> DefaultCharacterSprite;
    std::vector<TutorialStep> TutorialSteps;

    const std::string& TutorialName() const { return Name; }
    int32_t StepCount() const { return static_cast<int32_t>(TutorialSteps.size()); }

    static void Describe(Engine::Fields<TutorialSettings>& f);
};

}  // namespace Zadodir
