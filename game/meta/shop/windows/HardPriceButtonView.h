// Shows a price in gems on a button. The button looks locked if the player can't pay, and may have another
// look for a price of 0.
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
    Engine::Ref<TextWrapper> Text;
    std::shared_ptr<const Engine::Sprite> DefaultSprite, LockSprite, FreeSprite;
    std::shared_ptr<const Engine::FontMaterial> DefaultFontMaterial, LockFontMaterial, FreeFontMaterial;
    Zadodir::TextId TextId;  // a text with a placeholder for the price; may be empty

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
