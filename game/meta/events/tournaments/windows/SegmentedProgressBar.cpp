#include "game/meta/events/tournaments/windows/SegmentedProgressBar.h"

#include "engine/ui/Image.h"

namespace Zadodir {

void SegmentedProgressBar::Describe(Engine::Fields<SegmentedProgressBar>& f) {
    f.List("in", &SegmentedProgressBar::SegmentsIn);
    f.List("out", &SegmentedProgressBar::SegmentsOut);
    PARTS(f, BarImage);
}

float SegmentedProgressBar::FillAt(float progress, const std::vector<Segment>& in,
                                   const std::vector<Segment>& out) {
    for (size_t i = 0; i < in.size() && i < out.size(); ++i)
        if (progress >= in[i].X && progress < in[i].Y)
            return out[i].X + (progress - in[i].X) / (in[i].Y - in[i].X) * (out[i].Y - out[i].X);
    return 1;
}

void SegmentedProgressBar::Setup(float progress) {
    BarImage->SetFill(FillAt(progress, SegmentsIn, SegmentsOut));
}

}  // namespace Zadodir
