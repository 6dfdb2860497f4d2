#include "game/ui/widgets/ImageWrapper.h"

#include "engine/tween/LookTargets.h"
#include "engine/ui/Image.h"

namespace Zadodir {

Engine::Ref<Engine::Image> ImageWrapper::Image() const {
    return Value();
}

Engine::Color ImageWrapper::Color() const {
    return Image()->GetColor();
}

void ImageWrapper::SetColor(Engine::Color color) {
    Image()->SetColor(color);
}

void ImageWrapper::SetupSprite(std::shared_ptr<const Engine::Sprite> sprite, bool setNative) {
    if (!Image()) return;
    Image()->SetSprite(std::move(sprite));
    if (setNative) Image()->SetNativeSize();
}

void AlphaAnimationImageWrapper::Describe(Engine::Fields<AlphaAnimationImageWrapper>& f) {
    f.Value("alpha_from", &AlphaAnimationImageWrapper::AlfaFrom);
    f.Value("alpha_to", &AlphaAnimationImageWrapper::AlfaTo);
    f.Value("duration_from", &AlphaAnimationImageWrapper::DurationFrom);
    f.Value("duration_to", &AlphaAnimationImageWrapper::DurationTo);
}

void AlphaAnimationImageWrapper::RestartAnimationLoop() {
    ResetSequence();
    CreateSequence()
        .Append(FadeTo(Image(), AlfaFrom, 0))
        .Append(FadeTo(Image(), AlfaTo, DurationTo))
        .Append(FadeTo(Image(), AlfaFrom, DurationFrom))
        .Loops(Engine::Endless);
}

void AlphaAnimationImageWrapper::PlayAnimationOnce(Engine::Callback<> callback) {
    ResetSequence();
    CreateSequence()
        .Append(FadeTo(Image(), 0, 0))
        .Append(FadeTo(Image(), AlfaTo, DurationTo))
        .Append(FadeTo(Image(), 0, DurationFrom))
        .Call(std::move(callback));
}

}  // namespace Zadodir
