// Shows a text in the player's language, and changes the text with the language.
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
    TextId Id;  // none: keeps the text of the template

    void SetupId(std::string_view newId);
    void UpdateText();

    // Changes the fallbacks of the font itself, and so all texts that use it.
    static void UpdateFallbacks(const Engine::Font* fontAsset);
    static void CheckAndMoveUpFallback(const Engine::Font* font, std::string_view fontAssetName);

    static void Describe(Engine::Fields<LocaleText>& f);

    void Started() override;

private:
    Engine::Ref<Engine::Text> _richText;
};

}  // namespace Zadodir
