// Wrappers that set a text, its colour and its material, or let it fade out and in.
#pragma once

#include <initializer_list>
#include <memory>

#include "game/ui/widgets/BaseWrapper.h"

namespace Engine {
class FontMaterial;
class Text;
}  // namespace Engine

namespace Zadodir {

// The setters do nothing if the object has no Engine::Text.
class TextWrapper : public BaseWrapper<Engine::Text> {
public:
    Engine::Ref<Engine::Text> Text() const;

    void SetupText(std::string_view text);
    void SetupText(std::initializer_list<std::string_view> strings);  // joins the strings
    void SetupText(int32_t number);
    void SetupText(float number);  // uses a decimal point in every language
    void SetupMaterial(std::shared_ptr<const Engine::FontMaterial> material);
    void SetupColor(Engine::Color color);
};

// Fades a text to and fro between two transparencies all the time.
class AlphaAnimationTextWrapper : public TextWrapper {
public:
    float AlphaFrom = 1, AlfaTo = 0.3f;
    // Seconds for the fade to AlfaTo (DurationTo), and for the fade back to AlphaFrom (DurationFrom).
    float DurationFrom = 1, DurationTo = 1;

    void RestartAnimation();

    static void Describe(Engine::Fields<AlphaAnimationTextWrapper>& f);

    void Started() override { RestartAnimation(); }
};

}  // namespace Zadodir
