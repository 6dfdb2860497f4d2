// Places its children side by side in several lines that share them evenly, each line in the middle.
//
//     Gifts  size=1200,700 + Lines count=2 spacing=10
#pragma once

#include "engine/ui/Layout.h"

namespace Engine {

class Lines : public LayoutRule, public LayoutElement {
public:
    int Count() const { return _count; }
    void SetCount(int count) { Set(_count, std::max(count, 1)); }

    float PreferredWidth() override { return SizeIn(_count).X; }
    float PreferredHeight(float) override { return SizeIn(_count).Y; }
    Vec2 SizeIn(int count) const;

    static void Describe(Fields<Lines>& f);

private:
    using Line = std::vector<Object*>;

    void Arrange(Axis axis) override;
    std::vector<Line> Split(int count) const;
    Vec2 SizeOf(const Line& line) const;

    int32_t _count = 1;
    float _spacing = 0, _lineSpacing = 0;
};

}  // namespace Engine
