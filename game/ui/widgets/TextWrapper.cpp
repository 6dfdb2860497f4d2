#include "game/ui/widgets/TextWrapper.h"

#include "engine/core/Text.h"
#include "engine/text/Text.h"
#include "engine/tween/LookTargets.h"

namespace Zadodir {

Engine::Ref<Engine::Text> TextWrapper::Text() const {
    return Value();
}

void TextWrapper::SetupText(std::string_view text) {
    if (Text()) Text()->SetText(text);
}

void TextWrapper::SetupText(std::initializer_list<std::string_view> strings) {
    std::string all;
    for (std::string_view each : strings) all += each;
    SetupText(all);
}

void TextWrapper::SetupText(int32_t number) {
    SetupText(Engine::ToText(number));
}

void TextWrapper::SetupText(float number) {
    SetupText(Engine::ToText(number));
}

void TextWrapper::SetupMaterial(std::shared_ptr<const Engine::FontMaterial> material) {
    if (Text()) Text()->SetMaterial(std::move(material));
}

void TextWrapper::SetupColor(Engine::Color color) {
    if (Text()) Text()->SetColor(color);
}

void AlphaAnimationTextWrapper::Describe(Engine::Fields<AlphaAnimationTextWrapper>& f) {
    f.Value("alpha_from", &AlphaAnimationTextWrapper::AlphaFrom);
    f.Value("alpha_to", &AlphaAnimationTextWrapper::AlfaTo);
    f.Value("duration_from", &AlphaAnimationTextWrapper::DurationFrom);
    f.Value("duration_to", &AlphaAnimationTextWrapper::DurationTo);
}

void AlphaAnimationTextWrapper::RestartAnimation() {
    ResetSequence();
    CreateSequence()
        .Append(FadeTo(Text(), AlphaFrom, 0))
        .Append(FadeTo(Text(), AlfaTo, DurationTo))
        .Append(FadeTo(Text(), AlphaFrom, DurationFrom))
        .Loops(Engine::Endless);
}

}  // namespace Zadodir
