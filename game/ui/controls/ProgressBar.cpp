/*
 * Maps a value from the range MinValue to MaxValue to a fill of 0 to 1 and gives it to whichever
 * bar images are set.
 */
#include "game/ui/controls/ProgressBar.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

void ProgressBar::Describe(Engine::Fields<ProgressBar>& f) {
    f.Value("Label", &ProgressBar::ProgressBarText);
    f.Value("Bar", &ProgressBar::Bar);
    f.Value("BarSliced", &ProgressBar::BarSliced);
    f.Value("min_value", &ProgressBar::MinValue);
    f.Value("max_value", &ProgressBar::MaxValue);
}

void ProgressBar::CheckDescription() const {
    if (!Bar && !BarSliced) Tarvik::Log::TraceError(GameLogTag::Utils, "Progress bar: no Bar set");
}

void ProgressBar::SetProgress(float progress) {
    const float range = MaxValue - MinValue;
    // With a range of 10 to 30, a progress of 15 fills 5 / 20 = 0.25. An empty range would divide
    // by zero, so it shows an empty bar.
    _progressNormalized = range == 0 ? 0 : Engine::Clamp01((progress - MinValue) / range);
    if (Bar) Bar->SetFill(_progressNormalized);
    if (BarSliced) BarSliced->SetFill(_progressNormalized);
}

void ProgressBar::SetText(std::string_view text) {
    if (ProgressBarText) ProgressBarText->SetText(text);
}

void ProgressBar::Setup(float progress) {
    SetProgress(progress);
    // The text ignores the range and the clamping, and the cast drops decimals: 0.5 reads 50%, 1.5
    // reads 150%.
    SetText(Engine::Format("{0}%", static_cast<int>(progress * 100)));
}

}  // namespace Zadodir
