// Payments through the publisher: the price list, orders, gift codes, and the later delivery of lost orders,
// which were paid but not confirmed. Created with the first scene.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/app/SingleBehaviour.h"
#include "services/publisher/Publisher.h"

namespace Engine {
struct HttpAnswer;
}

namespace Zadodir {

// A row of the publisher's price list.
struct PayDataInfo {
    int32_t Id = 0;
    int32_t Price = 0;  // in fen, a hundredth of a yuan
    std::string Desc;
    int32_t GiftId = 0, GiftNum = 0;
    std::string GiftType;
    int32_t PayId = 0;
    std::string ProductName;
    std::string TokenType;
    int32_t HardAdd = 0;  // the part of the pack's gems that the shop shows as a bonus
};

// The result of a gift code.
NAMED_ENUM(CDKeyState, Success = 200, ParamError = 401, UnOperate = 402, Invalid = 403, NetError = 404,
           Used = 405, UnUse = 406, Repeat = 407, UnExist = 408, Busy = 505)

class PayBridgeManager final : public Tarvik::ImmortalSingleton<PayBridgeManager> {
public:
    static constexpr const char* FeeTableFile = "feedata_ali.xml";

    bool TestPay = false;  // each order costs one fen

    using OrderCallback = Engine::Callback<const Services::PublisherOrder&>;
    // `callback` is called with each answer of the publisher, which may come late, twice or never. A payment
    // is granted even if the caller is gone by then.
    void OrderPay(const PayDataInfo& info, const std::string& levelId, const std::string& userdata,
                  const OrderCallback& callback);
    // After this time without an answer, `IsUnanswered` is false.
    static constexpr int64_t LongestOrder = Engine::TicksPerHour;
    // True if an order may still be paid, even one from before the last start.
    bool IsUnanswered(const std::string& productName) const;
    using CodeCallback = Engine::Callback<int32_t, const std::string&, const std::string&>;
    // Grants the goods of a valid code, and shows a failure to the player. `callback` gets the publisher's
    // answer: the state, the pay id and a message.
    void UseCDKey(const std::string& code, const CodeCallback& callback);

    // ---- The price list. If a `productName` is listed twice, the later entry counts.
    bool HasFees() const { return !_payData.empty(); }
    const PayDataInfo* GetPayData(const std::string& productName) const;
    const PayDataInfo* GetPayData(int32_t payId) const;
    // For an unknown product, the next four methods log a warning and return 0 or an empty text.
    std::string GetPayPriceString(const std::string& productName) const;  // in yuan, such as 0.99
    int32_t GetPayHardAdd(const std::string& productName) const;
    int32_t GetPayIdByProductName(const std::string& productName) const;
    std::string GetPayGiftName(const std::string& productName) const;
    bool ReadFees(const std::string& xml);  // false if no prices can be read; the old ones are then kept

    void GetLoginIdsGmEnable();  // loads the list of testers again

    void CheckDescription() override {}
    void AfterLevelStarted() override {}
    void Created() override;
    void Step() override;

private:
    const PayDataInfo& FeeOf(const std::string& productName) const;
    void LoadFees();
    void OnFees(const Engine::HttpAnswer& answer);
    void UsePackagedFees();
    void OnOrderAnswered(const Services::PublisherOrder& answer, const OrderCallback& callback);
    void OnLostOrder(const Services::PublisherOrder& order);
    bool CanDeliver() const;
    void Deliver(const Services::PublisherOrder& order);
    void ConfirmWhenSaved(const std::string& tradeId);
    void OnCodeUsed(int32_t state, const std::string& payId, const std::string& message);

    std::vector<PayDataInfo> _payData;
    // Paid orders that aren't confirmed yet, and gifts from codes. They wait for `CanDeliver`.
    std::vector<Services::PublisherOrder> _lostOrders;
};

}  // namespace Zadodir
