/*
 * Writes the translation of a text id into an Engine::Text and keeps that text's font ready for
 * the current language. UpdateText does the whole job: it runs at the start, after a new id and
 * after each change of language.
 */
#include "game/ui/text/LocaleText.h"

#include "engine/text/Text.h"
#include "framework/events/EventManager.h"
#include "game/core/locale/FontHolder.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"

namespace Zadodir {

void LocaleText::Describe(Engine::Fields<LocaleText>& f) {
    f.Value("id", &LocaleText::Id);
}

void LocaleText::Started() {
    UpdateText();
    Tarvik::EventManager::Subscribe<Settings_LanguageChanged>(this, &LocaleText::UpdateText);
}

void LocaleText::SetupId(std::string_view newId) {
    Id = TextId(newId);
    UpdateText();
}

void LocaleText::UpdateText() {
    // Looked up here rather than in Started, since SetupId may be called earlier.
    if (!_richText) _richText = Get<Engine::Text>();
    if (!_richText) return;
    _richText->SetBold(true);
    // Comes before the check of the id, so that a text without an id gets its fallback fonts too.
    UpdateFallbacks(_richText->GetFont().get());
    if (!Id.IsValid()) return;
    _richText->SetText(LocaleController::Translate(Id.Value()));
}

void LocaleText::UpdateFallbacks(const Engine::Font* fontAsset) {
    Engine::Ref<FontHolder> holder = FontHolder::Instance();
    if (!holder || !fontAsset) return;
    // Fills in the shared list only if the font has no fallbacks yet.
    if (fontAsset->Fallbacks().empty() && !holder->Fonts.empty()) fontAsset->SetFallbacks(holder->Fonts);
    if (!GameState::HasInstance()) return;
    auto name = holder->FontAssetNames.find(GameState::Instance().Get<LocaleController>().CurrentLocale());
    if (name != holder->FontAssetNames.end()) CheckAndMoveUpFallback(fontAsset, name->second);
}

void LocaleText::CheckAndMoveUpFallback(const Engine::Font* font, std::string_view fontAssetName) {
    if (!font) return;
    Engine::Font::List fallbacks = font->Fallbacks();
    auto wanted = std::find_if(fallbacks.begin(), fallbacks.end(),
                               [&](const auto& each) { return each && each->Name == fontAssetName; });
    if (wanted == fallbacks.begin() || wanted == fallbacks.end()) return;
    // Moves the wanted font to the front and keeps the order of the others: A, B, C with C wanted
    // becomes C, A, B.
    std::rotate(fallbacks.begin(), wanted, wanted + 1);
    font->SetFallbacks(fallbacks);
}

}  // namespace Zadodir
