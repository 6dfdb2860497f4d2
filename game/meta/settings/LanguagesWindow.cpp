#include "game/meta/settings/LanguagesWindow.h"

#include "engine/platform/Device.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/windows/WindowController.h"

namespace Zadodir {

using Engine::SystemLanguage;

// ---- A language

void LanguageOptionView::Describe(Engine::Fields<LanguageOptionView>& f) {
    PARTS(f, Button);
    f.Value("Background", &LanguageOptionView::BackgroundImage).Required();
    f.Value("Label", &LanguageOptionView::LanguageText).Required();
    f.Value("language", &LanguageOptionView::Language);
}

void LanguageOptionView::Init(const std::function<void(SystemLanguage)>& onClickAction) {
    Button->RemoveAllAndAddListener({this, [this, onClickAction] { onClickAction(Language); }});
}
void LanguageOptionView::DeInit() {
    Button->RemoveAllListeners();
}
void LanguageOptionView::UpdateView(const std::shared_ptr<const Engine::Sprite>& sprite,
                                    const std::shared_ptr<const Engine::FontMaterial>& textMaterial) {
    BackgroundImage->SetSprite(sprite);
    LanguageText->SetMaterial(textMaterial);
}

// ---- The window

void LanguagesWindow::Describe(Engine::Fields<LanguagesWindow>& f) {
    f.List("Languages", &LanguagesWindow::LanguageOptionViews);
    f.Value("selected", &LanguagesWindow::SelectedLanguageSprite);
    f.Value("inactive", &LanguagesWindow::InactiveLanguageSprite);
    f.Value("selected_text", &LanguagesWindow::SelectedLangTextMaterial);
    f.Value("inactive_text", &LanguagesWindow::InactiveLangTextMaterial);
}

void LanguagesWindow::Init() {
    Engine::Ref<LanguagesWindow> self = this;
    const auto choose = [self](SystemLanguage language) {
        if (self) self->SetLanguage(language);
    };
    for (const auto& option : LanguageOptionViews) option->Init(choose);
    ShowSelectedLanguage();
}
void LanguagesWindow::DeInit() {
    for (const auto& option : LanguageOptionViews) option->DeInit();
}

void LanguagesWindow::SetLanguage(SystemLanguage language) {
    GameState::Instance().Get<LocaleController>().SetCurrentLocale(language);
    ShowSelectedLanguage();
    Controller()->Hide();
}

void LanguagesWindow::ShowSelectedLanguage() {
    const SystemLanguage current = GameState::Instance().Get<LocaleController>().CurrentLocale();
    for (const auto& option : LanguageOptionViews)
        if (option->Language == current)
            option->UpdateView(SelectedLanguageSprite, SelectedLangTextMaterial);
        else
            option->UpdateView(InactiveLanguageSprite, InactiveLangTextMaterial);
}

}  // namespace Zadodir
