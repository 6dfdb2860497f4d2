// A value on a scale that a finger can move, or a bar that only shows it.
#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Control.h"

namespace Engine {

class Slider : public Control, public TakesDrags {
public:
    float Value() const { return _value; }
    void SetValue(float value);
    float Min() const { return _min; }
    float Max() const { return _max; }
    void SetRange(float min, float max);
    Listeners<float> Changed;

    // The parts that show the value, as a share of their parents' widths.
    void SetFill(Ref<Object> fill) { _fill = fill, ShowValue(); }
    void SetHandle(Ref<Object> handle) { _handle = handle, ShowValue(); }

    static void Describe(Fields<Slider>& f);

    void Enabled() override;
    void PointerPressed(const Pointer& pointer) override;
    void Dragged(const Pointer& pointer) override;

private:
    void FollowPointer(const Pointer& pointer);
    void ShowValue();

    float _min = 0, _max = 1, _value = 0;
    Ref<Object> _fill, _handle;
};

}  // namespace Engine
