// Lets the player choose the game's language, and closes after the choice.
#pragma once

#include "game/ui/windows/BaseWindow.h"

namespace Engine {
class FontMaterial;
class Image;
class Sprite;
class Text;
enum class SystemLanguage;
}  // namespace Engine

namespace Zadodir {

class ButtonWrapper;

class LanguageOptionView final : public GameComponent {
public:
    Engine::Ref<ButtonWrapper> Button;
    Engine::Ref<Engine::Image> BackgroundImage;
    Engine::Ref<Engine::Text> LanguageText;
    Engine::SystemLanguage Language{};

    void Init(const std::function<void(Engine::SystemLanguage)>& onClickAction);
    void DeInit();
    void UpdateView(const std::shared_ptr<const Engine::Sprite>& sprite,
                    const std::shared_ptr<const Engine::FontMaterial>& textMaterial);

    static void Describe(Engine::Fields<LanguageOptionView>& f);
};

class LanguagesWindow final : public BaseWindow {
public:
    std::vector<Engine::Ref<LanguageOptionView>> LanguageOptionViews;
    std::shared_ptr<const Engine::Sprite> SelectedLanguageSprite, InactiveLanguageSprite;
    std::shared_ptr<const Engine::FontMaterial> SelectedLangTextMaterial, InactiveLangTextMaterial;

    void Init() override;
    void DeInit() override;

    static void Describe(Engine::Fields<LanguagesWindow>& f);

private:
    void SetLanguage(Engine::SystemLanguage language);
    void ShowSelectedLanguage();
};

}  // namespace Zadodir
