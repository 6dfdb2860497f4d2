// A price in gems on a button, which looks locked while the player can't pay it, and may have a look for what is free.
#pragma once

#include "engine/object/Component.h"
#include "framework/events/Subscriptions.h"
#include "game/core/locale/TextId.h"

namespace Engine {
class FontMaterial;
class Sprite;
}  // namespace Engine

namespace Zadodir {

class ImageWrapper;
class TextWrapper;

class HardPriceButtonView final : public Engine::Component {
public:
    Engine::Ref<ImageWrapper> Image;
    Engine::Ref<TextWrapper> Text;  // none: somebody else writes the price
    std::shared_ptr<const Engine::Sprite> DefaultSprite, LockSprite,
        FreeSprite;  // none: the button keeps its own
    // The same for all letters on it.
    std::shared_ptr<const Engine::FontMaterial> DefaultFontMaterial, LockFontMaterial, FreeFontMaterial;
    Zadodir::TextId TextId;  // of words round the price; may be empty

    void Setup(int32_t price);

    static void Describe(Engine::Fields<HardPriceButtonView>& f);

    void Enabled() override;
    void Disabled() override;

private:
    void ShowWhetherPayable();

    int32_t _price = 0;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
