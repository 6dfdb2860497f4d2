// A label in the player's language. It changes with the language.
#pragma once

#include "engine/text/Font.h"
#include "game/core/basics/GameComponent.h"
#include "game/core/locale/TextId.h"

namespace Engine {
class Text;
}

namespace Zadodir {

class LocaleText : public GameComponent {
public:
    TextId Id;  // none: the text stays as the file has it

    void SetupId(std::string_view newId);
    void UpdateText();  // also after a change of what the id means

    // Lets the font ask the one first that has the letters of the present language. Counts for every text of
    // that font.
    static void UpdateFallbacks(const Engine::Font* fontAsset);
    static void CheckAndMoveUpFallback(const Engine::Font* font, std::string_view fontAssetName);

    static void Describe(Engine::Fields<LocaleText>& f);

    void Started() override;

private:
    Engine::Ref<Engine::Text> _richText;
};

}  // namespace Zadodir
