#include "game/tutorial/TutorialSettings.h"

namespace Zadodir {

using Engine::Fields;

void TutorialCursorState::Describe(Fields<TutorialCursorState>& f) {
    f.Value("enable", &TutorialCursorState::Enable);
    f.Value("at", &TutorialCursorState::Offset);
    f.Value("mirror", &TutorialCursorState::MirrorX);
    f.Value("holds", &TutorialCursorState::Holds);
    f.Value("from_above", &TutorialCursorState::FromAbove);
}

void TutorialHoleScreenState::Describe(Fields<TutorialHoleScreenState>& f) {
    f.Value("scale", &TutorialHoleScreenState::HoleScale);
    f.Value("at", &TutorialHoleScreenState::HoleOffset);
    f.Value("ignores_canvas_scale", &TutorialHoleScreenState::IgnoreCanvasScale);
    f.Value("cursor", &TutorialHoleScreenState::Cursor);
}

void TutorialBubbleState::Describe(Fields<TutorialBubbleState>& f) {
    f.Value("enable", &TutorialBubbleState::Enable);
    f.Value("at", &TutorialBubbleState::AnchoredPosition);
    f.Value("anchor_min", &TutorialBubbleState::AnchorMin);
    f.Value("anchor_max", &TutorialBubbleState::AnchorMax);
    f.Value("mirror", &TutorialBubbleState::MirrorX);
    f.Value("custom_character", &TutorialBubbleState::CustomCharacterSprite);
    f.Value("character", &TutorialBubbleState::CharacterSprite);
    f.Value("goes_with_target", &TutorialBubbleState::GoesWithTarget);
    f.Value("waits", &TutorialBubbleState::WaitsForGame);
}

void TutorialStep::Describe(Fields<TutorialStep>& f) {
    f.Value("use_custom_view", &TutorialStep::UseCustomView);
    f.Value("custom_view", &TutorialStep::CustomTutorialView);
    f.List("holes", &TutorialStep::HoleScreens);
    f.Value("bubble", &TutorialStep::Bubble);
}

void TutorialSettings::Describe(Fields<TutorialSettings>& f) {
    f.Value("character", &TutorialSettings::DefaultCharacterSprite);
    f.List("steps", &TutorialSettings::TutorialSteps);
}

}  // namespace Zadodir
