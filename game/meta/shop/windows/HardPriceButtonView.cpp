#include "game/meta/shop/windows/HardPriceButtonView.h"

#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/FontMaterial.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void HardPriceButtonView::Describe(Engine::Fields<HardPriceButtonView>& f) {
    f.Value("Image", &HardPriceButtonView::Image).Required();
    f.Value("Text", &HardPriceButtonView::Text).Required();
    f.Value("default_sprite", &HardPriceButtonView::DefaultSprite);
    f.Value("lock_sprite", &HardPriceButtonView::LockSprite);
    f.Value("default_font_material", &HardPriceButtonView::DefaultFontMaterial);
    f.Value("lock_font_material", &HardPriceButtonView::LockFontMaterial);
    f.Value("text_id", &HardPriceButtonView::TextId);
}

void HardPriceButtonView::Setup(int32_t price) {
    const std::string text = Engine::Format("<size=50>{0}</size>  {1} ", TextFormatHelper::Hard, price);
    Text->SetupText(TextId.IsValid() ? LocaleController::TranslateFormat(TextId.Value(), text) : text);
    auto wallet = CurrencyManager::Instance();
    const bool locked = wallet && !wallet->IsEnough(CurrencyType::Hard, price);
    if (const auto& sprite = locked ? LockSprite : DefaultSprite) Image->SetupSprite(sprite);
    if (const auto& material = locked ? LockFontMaterial : DefaultFontMaterial) Text->SetupMaterial(material);
}

}  // namespace Zadodir
