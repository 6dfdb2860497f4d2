#include <gmock/gmock.h>

#include "engine/platform/Device.h"
#include "game/cloud/ApiCallRunner.h"
#include "game/meta/shop/PurchaseWrapper.h"
#include "services/cloud/LocalCloud.h"
#include "services/store/LocalStore.h"
#include "services/store/ReceiptSignature.h"
#include "tests/support/PlainGame.h"

using namespace Zadodir;
using Services::CloudAnswers;
using Services::LocalStore;
using Services::StoreFailure;
using Services::StoreMood;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct ScriptedShop final : IPurchaseDataProvider {
    bool IsOnline = true, IsOnServer = false;
    std::string Key = LocalStore().ReceiptKey();
    std::set<std::string> Granted;

    bool HasInternetConnection() const override { return IsOnline; }
    bool ChecksReceiptsOnServer() const override { return IsOnServer; }
    std::string ReceiptKey() const override { return Key; }
    std::vector<Services::StoreProduct> GetProducts() const override { return {{"gems.id", 4.99}}; }
    std::string GetProductIdByPurchaseName(const std::string& name) const override {
        return name == "Gems" ? "gems.id" : name == "Unsold" ? "unsold.id" : "";
    }
    std::string GetPurchaseNameByProductId(const std::string& id) const override {
        return id == "gems.id" ? "Gems" : "";
    }
    bool IsGranted(const std::string& id) const override { return Granted.contains(id); }
    void WhenSaved(const Engine::Callback<>& action) const override { action(); }
};

struct OfReceipts : PlainGame {
    LocalStore Store;
    ScriptedShop Shop;
    std::unique_ptr<PurchaseWrapper> Wrapper;
    std::vector<std::string> Heard;

    void SetUp() override { Begin(); }
    void Begin() {
        Wrapper = std::make_unique<PurchaseWrapper>(Store, Shop);
        Wrapper->OnPurchaseResult.Subscribe(&Shop, [this](const TransactionData& done) {
            const bool isBought = done.CurrentState == TransactionState::COMPLETED;
            Heard.push_back(isBought          ? "bought by " + done.Offer
                            : done.IsDeferred ? "deferred"
                                              : Engine::EnumName(done.FailureReason));
            if (isBought) Shop.Granted.insert(done.TransactionId);
        });
        Wrapper->IsReady();
        Run(0.2f);
    }
    std::string Buy(const std::string& name = "Gems") {
        StoreFailure whyNot{};
        return Wrapper->TryStartBuyProduct(name, "sale", "Shop", whyNot) ? "started"
                                                                         : Engine::EnumName(whyNot);
    }
};

}  // namespace

TEST_F(OfReceipts, CountWhenTheStoreHasSignedThem) {
    EXPECT_EQ(Wrapper->GetPrice("gems.id"), "$4.99");
    EXPECT_EQ(Buy("Nobody"), "ProductUnavailable");
    EXPECT_EQ(Buy("Unsold"), "ProductUnavailable");
    EXPECT_EQ(Buy(), "started");
    EXPECT_EQ(Buy(), "ExistingPurchasePending");
    Run(0.2f);
    Store.Payments = StoreMood::Forged;
    EXPECT_EQ(Buy(), "started");
    Run(0.2f);
    EXPECT_THAT(Heard, ElementsAre("bought by sale", "SignatureInvalid"));
    EXPECT_EQ(Store.CountUnconfirmed(), 1u) << "the store knows that nobody got anything for it";

    Shop.Key = "";
    EXPECT_EQ(Buy(), "PurchasingUnavailable") << "who can't check takes no money";
}

TEST_F(OfReceipts, AreGoodForThePurchaseThatTheyName) {
    const Services::ReceiptSigner signer;
    Shop.Key = signer.PublicKey();
    const auto deliver = [&](const std::string& product, const std::string& order) {
        Engine::Json receipt, payload, whole;
        receipt["productId"] = product;
        receipt["orderId"] = order;
        payload["json"] = receipt.ToText();
        payload["signature"] = signer.Sign(receipt.ToText());
        whole["Store"] = "GooglePlay";
        whole["Payload"] = payload.ToText();
        Wrapper->OnPurchased({"gems.id", "new", whole.ToText()});
    };
    deliver("cheap.id", "new");
    deliver("gems.id", "old");
    EXPECT_THAT(Shop.Granted, IsEmpty());
    deliver("gems.id", "new");
    EXPECT_THAT(Shop.Granted, ElementsAre("new"));
}

TEST_F(OfReceipts, OfDeferredPurchasesComeLater) {
    Store.Payments = StoreMood::Deferred;
    Buy();
    Run(0.2f);
    Store.AllowDeferred();
    Run(0.2f);
    EXPECT_THAT(Heard, ElementsAre("deferred", "bought by sale"));
}

TEST_F(OfReceipts, AreAskedForAgainWhereTheStoreWantsThat) {
    const auto restore = [this] {
        const Engine::Promise<bool> restored = Wrapper->TryRestorePurchases();
        Run(0.2f);
        return restored.Result();
    };
    Store.Answers = LocalStore::Mood::Silent;
    Buy();
    Store.Answers = LocalStore::Mood::Fine;
    EXPECT_FALSE(restore());
    Engine::Device::Current().Platform = Engine::DevicePlatform::IPhone;
    EXPECT_TRUE(restore());
    EXPECT_THAT(Heard, ElementsAre("bought by sale"));
}

TEST_F(OfReceipts, WaitForANetwork) {
    Shop.IsOnline = false;
    Begin();
    EXPECT_EQ(Buy(), "PurchasingUnavailable");
    Shop.IsOnline = true;
    EXPECT_EQ(Buy(), "PurchasingUnavailable") << "but now it begins to connect";
    Run(0.2f);
    EXPECT_EQ(Buy(), "started");

    Store.Answers = LocalStore::Mood::Silent;
    Begin();
    Run(31);
    Store.Answers = LocalStore::Mood::Fine;
    EXPECT_EQ(Buy(), "PurchasingUnavailable");
    Run(0.2f);
    EXPECT_EQ(Buy(), "started") << "a store that never answered is asked again";
}

TEST_F(OfReceipts, ThatNobodySignsAreCheckedByTheServer) {
    Services::LocalCloud cloud;
    Shop.IsOnServer = true;
    Store.Kind = "AmazonApps";
    EXPECT_EQ(Buy(), "PurchasingUnavailable") << "there is no session";
    cloud.Call(
        "BrainCloudWrapper", "AuthenticateAnonymous", {}, [](auto&) {}, [](auto...) {});
    Run(0.5f);
    EXPECT_EQ(Buy(), "started");
    Run(0.5f);
    EXPECT_THAT(Heard, ElementsAre("bought by sale"));
    EXPECT_EQ(Store.CountUnconfirmed(), 0u);

    Heard.clear();
    cloud.Moods["BrainCloudAppStore"].Answers = CloudAnswers::Garbled;
    Buy();
    Run(0.5f);
    EXPECT_THAT(Heard, ElementsAre("SignatureInvalid")) << "what can't be read proves nothing";
    EXPECT_EQ(Store.CountUnconfirmed(), 1u);

    Heard.clear();
    cloud.Moods["BrainCloudAppStore"].Answers = CloudAnswers::Failing;
    Buy();
    Run(3);
    EXPECT_THAT(Heard, IsEmpty());
    cloud.Moods.clear();
    Run(5);
    EXPECT_THAT(Heard, ElementsAre("bought by sale")) << "it is tried again";

    Heard.clear();
    Shop.Granted.clear();
    const auto deliver = [this](const std::string& transaction) {
        Wrapper->OnPurchased({"gems.id", transaction, R"({"Store":"AmazonApps"})"});
    };
    cloud.Moods["BrainCloudAppStore"].Delay = 1;
    deliver("good");
    cloud.Moods["BrainCloudAppStore"] = {.Answers = CloudAnswers::Garbled, .Delay = 2};
    deliver("bad");
    Run(3);
    EXPECT_THAT(Shop.Granted, IsEmpty()) << "what is said of one purchase is true of no other";
}
