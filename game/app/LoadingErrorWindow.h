// Shown when a scene could not open. Closing the window restarts at the entry scene.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class LoadingErrorWindow final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> RetryButton;
    Engine::Ref<TextWrapper> ErrorText;  // the error for developers

    static bool Open(const std::string& errorText);

    void Started() override;

    static void Describe(Engine::Fields<LoadingErrorWindow>& f);

private:
    void Retry();
};

}  // namespace Zadodir
