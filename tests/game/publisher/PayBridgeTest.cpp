#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "game/core/configs/Configs.h"
#include "game/core/state/GameState.h"
#include "game/meta/shop/PurchasesController.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"
#include "services/publisher/LocalPublisher.h"
#include "tests/support/PlainGame.h"
#include "tests/support/ScriptedHttp.h"
#include "tests/support/ShippedKitchen.h"

using namespace Zadodir;
using Services::LocalPublisher;
using testing::ElementsAre;

namespace {

std::string Fee(int payId, const std::string& product, int price, int hardAdd = 0) {
    return Engine::Format(
        "<feeinfo><ID>{0}</ID><price>{1}</price><desc>Name of "
        "{2}</desc><giftId>7</giftId><giftNum>1</giftNum>"
        "<giftType>x</giftType><payId>{0}</payId><productName>{2}</productName><tokenType>1</tokenType>"
        "<hardAdd>{3}</hardAdd></feeinfo>",
        payId, price, product, hardAdd);
}

struct OfFees : PlainGame {
    ScriptedHttp Http;
    LocalPublisher Sdk;
    Engine::Ref<PayBridgeManager> Payments;

    void Open(const std::string& address = "") {
        Engine::Device::Current().IsEditor = false;
        ConfigSettings settings = Configs::Create();
        settings.PublisherConfigsAddress = address;
        Configs::Use(settings);
        Sdk.ChannelName = "oppo";
        ShipConfig(
            "Main/PurchasesConfig",
            "<root><purchases><purchase name='Sack' reward_name='Gems' price_tier='5'>"
            "<views><view name='Card'/></views></purchase></purchases>"
            "<purchase_views><purchase_view name='Card'/></purchase_views>"
            "<special_offers><offers_wave name='spring'><special_offer name='sale'/></offers_wave>"
            "</special_offers><rewards><reward_pack name='Gems'><rewards><reward name='Hard' type='Currency' "
            "value='5'/></rewards></reward_pack></rewards></root>");
        Engine::AssetFiles::AddText(
            Engine::Assets::Current(), "feedata_ali.xml",
            "<fees>" + Fee(1, "Sack", 600) + Fee(2, "Sack", 99, 20) + Fee(3, "Box", 30) + "</fees>");
        GameState::TryCreate();
        Engine::Object& bridge = *Engine::Object::Create("Publisher");
        bridge.Add<VelkManager>();
        Payments = &bridge.Add<PayBridgeManager>();
        Run(0.1f);
    }
    static PurchasesController& Shop() { return GameState::Instance().Get<PurchasesController>(); }
    // The statistics of how payments have ended, each such as "pay_skip_fail gift_id=7 …".
    std::vector<std::string> Sent() {
        std::vector<std::string> sent;
        for (const auto& [id, parameters] : Sdk.Statistics) {
            if (!id.starts_with("pay_skip")) continue;
            std::string text = id;
            for (const auto& [key, value] : parameters)
                if (key != "appid" && key != "pid" && key != "level_id") text += " " + key + "=" + value;
            sent.push_back(text);
        }
        return sent;
    }
};

}  // namespace

TEST_F(OfFees, AreLookedUpByProduct) {
    Open();
    EXPECT_EQ(Payments->GetPayData("Sack")->PayId, 2) << "the later one counts";
    EXPECT_EQ(Payments->GetPayData(1)->Price, 600);
    EXPECT_EQ(Payments->GetPayHardAdd("Sack"), 20);
    EXPECT_EQ(Payments->GetPayGiftName("Sack"), "Name of Sack");
    const std::pair<int, const char*> prices[] = {
        {600, "6"}, {99, "0.99"}, {30, "0.3"}, {105, "1.05"}, {0, "0"}};
    for (const auto& [fen, text] : prices) {
        ASSERT_TRUE(Payments->ReadFees("<fees>" + Fee(1, "Sack", fen) + "</fees>"));
        EXPECT_EQ(Payments->GetPayPriceString("Sack"), text);
    }
    EXPECT_EQ(Payments->GetPayIdByProductName("Nobody"), 0) << "and nothing fails";
    const auto tap = [](const SharedPurchase& purchase) {
        return Shop().TryStartPurchase(purchase, PlacementType::Shop, nullptr);
    };
    EXPECT_FALSE(tap(std::make_shared<PurchaseInfo>(PurchaseInfo{.Name = "Nobody"})));
    ASSERT_TRUE(Payments->ReadFees("<fees>" + Fee(3, "Box", 30) + "</fees>"));
    EXPECT_FALSE(tap(Shop().FindPurchase("Sack"))) << "nobody knows what it costs";
}

TEST_F(OfFees, ComeWithTheGameWhenTheServerSendsSomethingElse) {
    Open("https://example.org/fees");
    EXPECT_FALSE(Payments->HasFees());
    Http.Answer = [](Engine::HttpCall&) {
        return Engine::HttpAnswer{.Status = 200, .Body = "<html><body>Please sign in</body></html>"};
    };
    Http.Pump();
    EXPECT_EQ(Payments->GetPayPriceString("Sack"), "0.99");
}

TEST_F(OfFees, OrdersSayWhatIsBought) {
    Open();
    const SharedOffer offer = std::make_shared<SpecialOfferInfo>(*Shop().Config()->SpecialOffers()[0]);
    const auto buy = [&](Services::PayStatus status) {
        Sdk.Payments = status;
        EXPECT_TRUE(Shop().TryStartPurchase(Shop().FindPurchase("Sack"), PlacementType::SpecialOffer, offer));
        Run(0.2f);
    };
    buy(Services::PayStatus::PayCancel);
    buy(Services::PayStatus::PayFail);
    buy(Services::PayStatus::PaySuccess);
    EXPECT_THAT(Sent(),
                ElementsAre("pay_skip_fail gift_id=7 gift_type=spring gift_price=99 token_type=1 code=403 "
                            "reason=支付取消 offers_wave=spring",
                            "pay_skip_fail gift_id=7 gift_price=99 token_type=1 code=404 reason=支付失败 "
                            "offers_wave=spring",
                            "pay_skip_succ gift_id=7 gift_price=99 token_type=1 offers_wave=spring"));
    ASSERT_EQ(Shop().Record().PlayerInfo.Purchases.size(), 1u);
    const PaymentInfo& payment = Shop().Record().PlayerInfo.Purchases[0];
    EXPECT_EQ(payment.SpecialOffer, "sale");
    EXPECT_EQ(payment.SpecialOffersWave, "spring");
    EXPECT_EQ(Shop().Record().PurchasesInOfferCount["sale"], 1);
}

// A game that fails over an answer isn't asked again, and whoever has ordered doesn't fail with it.
TEST_F(OfFees, OrdersAreAnsweredOnceThoughTheAnswerComesAtOnceAndTheGameFails) {
    Open();
    struct : LocalPublisher {
        void Pay(const Parameters&, const Engine::Callback<const Services::PublisherOrder&>& reply) override {
            reply({Services::PayStatus::PayCancel});
        }
    } hasty;
    std::vector<Services::PayStatus> answers;
    Engine::ConsoleCapture failure;
    Payments->OrderPay(*Payments->GetPayData("Sack"), "", "", [&](const Services::PublisherOrder& answer) {
        answers.push_back(answer.Status);
        throw Engine::Error("nobody is here");
    });
    EXPECT_THAT(answers, ElementsAre(Services::PayStatus::PayCancel));
}

TEST_F(OfFees, GiftCodesAreGoodForOneGift) {
    Open();
    std::vector<int32_t> heard;
    const auto use = [&](const std::string& code) {
        Payments->UseCDKey(
            code, [&](int32_t state, const std::string&, const std::string&) { heard.push_back(state); });
        Run(0.2f);
    };
    Sdk.GiftCodes["HELLO"] = 2;
    Sdk.AnswerCount = 2;
    use("HELLO");
    use("HELLO");
    use("HULLO");
    EXPECT_THAT(heard, ElementsAre(200, 407, 408));
    EXPECT_EQ(Shop().Record().PlayerInfo.Purchases.size(), 1u);
    EXPECT_FALSE(Shop().IsPayer());
}

TEST_F(OfFees, GiftsComeThoughTheAnswerToTheirCodeIsLost) {
    Open();
    Sdk.GiftCodes["HELLO"] = 2;
    Sdk.Answers = LocalPublisher::Mood::Silent;
    Payments->UseCDKey("HELLO", {});
    Run(1);
    Sdk.Answers = LocalPublisher::Mood::Fine;
    for (int i = 0; i < 2; ++i) {
        Payments->UseCDKey("HELLO", {});
        Run(1);
        EXPECT_EQ(Shop().Record().PlayerInfo.Purchases.size(), 1u);
    }
    EXPECT_EQ(LocalPublisher::CountUnconfirmed(), 0u);
}

TEST_F(OfFees, GiftsOfAnEarlierStartMakeNobodyAPayer) {
    Sdk.GiftCodes["HELLO"] = 2;
    Sdk.RedeemGiftCode("HELLO", {});
    Open();
    ASSERT_EQ(Shop().Record().PlayerInfo.Purchases.size(), 1u);
    EXPECT_FALSE(Shop().IsPayer());
}

TEST_F(OfFees, GiftsWaitForThem) {
    Open("https://example.org/fees");
    Sdk.GiftCodes["HELLO"] = 2;
    Payments->UseCDKey("HELLO", {});
    Run(0.2f);
    EXPECT_TRUE(Shop().Record().PlayerInfo.Purchases.empty());
    Http.Answer = [](Engine::HttpCall&) { return Engine::HttpAnswer{.Error = "no network"}; };
    Http.Pump();
    Run(0.2f);
    EXPECT_EQ(Shop().Record().PlayerInfo.Purchases.size(), 1u);
}
