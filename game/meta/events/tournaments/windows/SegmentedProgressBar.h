// A progress bar with segments of different scales.
//
//     Bar  + SegmentedProgressBar BarImage=Fill in=[0,10 10,50 50,100] out=[0,0.3 0.3,0.6 0.6,1]
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class Image;
}

namespace Zadodir {

class SegmentedProgressBar final : public Engine::Component {
public:
    using Segment = Engine::Vec2;  // from X to Y

    std::vector<Segment> SegmentsIn;   // ranges of `progress`
    std::vector<Segment> SegmentsOut;  // the part of the bar for each range, from 0 to 1
    Engine::Ref<Engine::Image> BarImage;

    void Setup(float progress);
    // A value outside all segments fills the whole bar.
    static float FillAt(float progress, const std::vector<Segment>& in, const std::vector<Segment>& out);

    static void Describe(Engine::Fields<SegmentedProgressBar>& f);
};

}  // namespace Zadodir
