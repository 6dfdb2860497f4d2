#include "game/meta/shop/windows/ShopItem.h"

#include <gtest/gtest.h>

#include "engine/graphics/Sprite.h"
#include "engine/platform/Console.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/core/player/CurrencyController.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/meta/shop/windows/HardPriceButtonView.h"
#include "game/meta/shop/windows/PurchaseWindows.h"
#include "game/meta/shop/windows/ShopAdItems.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/ImageWrapper.h"
#include "game/ui/widgets/TextFormatHelper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/RestaurantGame.h"

using namespace Zadodir;

TEST(ShopItems, WriteAmountsInGroups) {
    const std::pair<int32_t, const char*> cases[] = {{950, "950"},          {1000, "1000"},
                                                     {1001, "1 001"},       {250000, "250 000"},
                                                     {1000000, "1000 000"}, {12345678, "12 345 678"}};
    for (const auto& [amount, text] : cases) EXPECT_EQ(TextFormatHelper::Grouped(amount), text);
}

struct OfShopCards : RestaurantGame {
    static std::string Purchase(const std::string& name) {
        return "<purchase name='" + name + "' product_id='" + name + "' pack_type='bundle' reward_name='" +
               name + "' price_tier='1'><views><view name='Card'/></views></purchase>";
    }
    static std::string Pack(const std::string& name, const std::string& rewards) {
        return "<reward_pack name='" + name + "'><rewards>" + rewards + "</rewards></reward_pack>";
    }
};

TEST_F(OfShopCards, SayWhetherPeaceFromAdvertsComesAlone) {
    const std::string peace = "<reward name='NoAds' type='NoAds' value='1'/>";
    Configs.push_back(
        {"Configs/Main/PurchasesConfig.xml",
         "<root><purchases>" + Purchase("Peace") + Purchase("PeaceAndGems") + Purchase("PeaceAndCoins") +
             "</purchases><purchase_views><purchase_view name='Card'/></purchase_views><rewards>" +
             Pack("Peace", peace) +
             Pack("PeaceAndGems", peace + "<reward name='Hard' type='Currency' value='5'/>") +
             Pack("PeaceAndCoins", peace + "<reward name='Soft' type='Currency' value='5'/>") +
             "</rewards></root>"});
    OpenRoom("Chair",
             "Card size=100 + NoAdsBundleView PriceText=Price\n"
             "  BuyButton size=10 + Button + ButtonWrapper\n"
             "    Price + Text + TextWrapper\n"
             "  Rewards size=90 + Lines + RewardItemViewsHolder ItemView=Reward\n"
             "    Reward size=20 + RewardItemView + FlyingRewardBehaviour\n"
             "      Picture size=10 + Image\n"
             "  ChestView\n  NotChestView\n  NoAdsText\n");
    const auto card = Find("Card")->Get<NoAdsBundleView>();
    const PurchasesController& shop = GameState::Instance().Get<PurchasesController>();
    const auto shown = [&](const std::string& name) {
        const SharedPurchase purchase = shop.GetPurchaseInfo(name);
        card->Init(purchase, shop.GetViewForPurchase(purchase, PlacementType::Shop), nullptr);
        std::string parts;
        for (const auto& part : {card->ChestView, card->NotChestView, card->NoAdsText})
            if (part->IsActiveSelf()) parts += part->Name() + " ";
        return parts;
    };
    EXPECT_EQ(shown("Peace"), "NotChestView NoAdsText ");
    EXPECT_EQ(shown("PeaceAndGems"), "ChestView ");
    EXPECT_EQ(shown("PeaceAndCoins"), "NotChestView ");
}

// The catalogue has no rewards for the purchase "Nothing".
TEST_F(OfShopCards, CountNoAdvertThatHasEarnedNothing) {
    const Engine::ConsoleCapture missing;
    Services::LocalPublisher publisher;
    Configs.push_back(
        {"Configs/Main/PurchasesConfig.xml",
         "<root><purchases>" + Purchase("Gems") + Purchase("Nothing") +
             "</purchases><purchase_views><purchase_view name='Card'/></purchase_views><rewards>" +
             Pack("Gems", "<reward name='Hard' type='Currency' value='5'/>") + "</rewards></root>"});
    OpenRoom("Chair",
             "Card + ShopAdItem AdButton=Watch AdText=Left\n"
             "  Watch size=100 + Image + Button + ButtonWrapper\n  Left + Text + TextWrapper\n");
    Engine::Object::Create("Publisher")->Add<VelkManager>();
    const auto card = Find("Card")->Get<ShopAdItem>();
    const auto watch = [&](const char* name) {
        card->InitData(GameState::Instance().Get<PurchasesController>().FindPurchase(name), nullptr);
        Run(0.1f);
        card->OnAdClick();
        Run(0.1f);
        return card->AdCount - VelkManager::Instance()->BrainCloudData.HardAdCount;
    };
    EXPECT_EQ(watch("Nothing"), 0);
    EXPECT_EQ(watch("Gems"), 1);
}

TEST_F(OfShopCards, LookLockedWhileTheirPriceCannotBePaid) {
    OpenRoom("Chair", "Buy size=100 + Image + ImageWrapper + HardPriceButtonView Image=Buy\n");
    const auto buy = Find("Buy")->Get<HardPriceButtonView>();
    buy->DefaultSprite = std::make_shared<const Engine::Sprite>();
    buy->LockSprite = std::make_shared<const Engine::Sprite>();
    CurrencyController& purse = GameState::Instance().Get<CurrencyController>();
    const auto isLocked = [&] { return buy->Image->Image()->GetSprite() == buy->LockSprite; };
    buy->Setup(purse.GetCurrencyValue(CurrencyType::Hard) + 3);
    EXPECT_TRUE(isLocked());
    purse.AddCurrency(CurrencyType::Hard, 3, "test");
    EXPECT_FALSE(isLocked()) << "nobody has to set it up again";
}

// The catalogue may change during a payment.
TEST_F(OfShopCards, SayWhatWentWrongWithWhatIsNoLongerSold) {
    const Engine::ConsoleCapture untranslated;
    Configs.push_back({"Configs/Locales/LocaleConfig_English.xml",
                       "<root><group name='Windows'><group name='PurchaseResultWindow'>"
                       "<text name='PurchaseDeclinedDesc' text='Declined'/></group></group></root>"});
    OpenRoom("Chair",
             "Failure + PurchaseErrorWindow default_image=white\n"
             "  PackImage size=10 + Image + ImageWrapper\n"
             "  SupportButton size=10 + Button + ButtonWrapper\n"
             "  Title + Text + TextWrapper\n  Desc + Text + TextWrapper\n");
    const auto window = Find("Failure")->Get<PurchaseErrorWindow>();
    window->Setup(nullptr, PurchaseFailReason::PaymentDeclined);
    EXPECT_EQ(window->Desc->Text()->GetText(), "Declined");
}
