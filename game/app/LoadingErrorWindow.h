// Shown when a scene could not open. `RetryButton` goes to the entry scene.
#pragma once

#include "engine/object/Component.h"

namespace Zadodir {

class ButtonWrapper;
class TextWrapper;

class LoadingErrorWindow final : public Engine::Component {
public:
    Engine::Ref<ButtonWrapper> RetryButton;
    Engine::Ref<Engine::Object> Usual, DiskFull;  // what the window says, by the error's kind
    Engine::Ref<TextWrapper> ErrorText;           // the error for developers; not filled in released builds

    static bool Open(const std::string& errorText, bool isDiskFull);

    void Started() override;

    static void Describe(Engine::Fields<LoadingErrorWindow>& f);

private:
    void Retry();
};

}  // namespace Zadodir
