#include "game/meta/shop/windows/HardPriceButtonView.h"

#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "engine/text/FontMaterial.h"
#include "engine/text/Text.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/GameState.h"
#include "game/messages/EconomyEvents.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TapGuard.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void HardPriceButtonView::Describe(Engine::Fields<HardPriceButtonView>& f) {
    PARTS(f, Image);
    f.Value("Text", &HardPriceButtonView::Text);
    f.Value("default_sprite", &HardPriceButtonView::DefaultSprite);
    f.Value("lock_sprite", &HardPriceButtonView::LockSprite);
    f.Value("free_sprite", &HardPriceButtonView::FreeSprite);
    f.Value("default_font_material", &HardPriceButtonView::DefaultFontMaterial);
    f.Value("lock_font_material", &HardPriceButtonView::LockFontMaterial);
    f.Value("free_font_material", &HardPriceButtonView::FreeFontMaterial);
    f.Value("text_id", &HardPriceButtonView::TextId);
}

void HardPriceButtonView::Setup(int32_t price) {
    const std::string text = Engine::Format("<size=50>{0}</size>  {1} ", TextFormatHelper::Hard, price);
    if (Text)
        Text->SetupText(TextId.IsValid() ? LocaleController::TranslateFormat(TextId.Value(), text) : text);
    // What was free a moment ago may still be tapped for that.
    if (_price == 0 && price > 0) Owner().GetOrAdd<TapGuard>()->IgnoreTaps();
    _price = price;
    ShowWhetherPayable();
}

void HardPriceButtonView::Enabled() {
    _subscriptions.When<CurrencyChanged>(this, &HardPriceButtonView::ShowWhetherPayable);
    ShowWhetherPayable();
}
void HardPriceButtonView::Disabled() {
    _subscriptions.End();
}

void HardPriceButtonView::ShowWhetherPayable() {
    const auto wallet = CurrencyManager::Instance();
    const bool locked = wallet && !wallet->IsEnough(CurrencyType::Hard, _price);
    const bool free = _price == 0 && FreeSprite;
    if (const auto& sprite = locked ? LockSprite : free ? FreeSprite : DefaultSprite)
        Image->SetupSprite(sprite);
    if (const auto& material = locked ? LockFontMaterial : free ? FreeFontMaterial : DefaultFontMaterial)
        for (const auto& letters : Owner().AllBelow<Engine::Text>(Engine::Inactive::Include))
            letters->SetMaterial(material);
}

}  // namespace Zadodir
