// A bar that fills up, with its percentage on it if wanted.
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
    Engine::Ref<Engine::Image> Bar, BarSliced;  // at least one of them
    float MinValue = 0, MaxValue = 1;

    float Progress() const { return _progressNormalized; }  // the part that is filled
    void SetProgress(float progress);                       // limited to the range
    void SetText(std::string_view text);
    void Setup(float progress);  // the bar, and its label in whole percents

    void CheckDescription() const;

    static void Describe(Engine::Fields<ProgressBar>& f);

    void Created() override { CheckDescription(); }

private:
    float _progressNormalized = 0;
};

}  // namespace Zadodir
