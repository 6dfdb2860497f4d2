// A bar that shows a progress, with or without a text.
#pragma once

#include "engine/object/Component.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace Zadodir {

class ProgressBar : public Engine::Component {
public:
    Engine::Ref<Engine::Text> ProgressBarText;
    Engine::Ref<Engine::Image> Bar, BarSliced;  // one of them is enough
    float MinValue = 0, MaxValue = 1;

    float Progress() const { return _progressNormalized; }  // the filled part, 0 to 1
    void SetProgress(float progress);                       // a value between MinValue and MaxValue
    void SetText(std::string_view text);
    void Setup(float progress);  // calls SetProgress, and shows `progress` times 100 as percents

    void CheckDescription() const;

    static void Describe(Engine::Fields<ProgressBar>& f);

    void Created() override { CheckDescription(); }

private:
    float _progressNormalized = 0;
};

}  // namespace Zadodir
