// Payments through the publisher: the list of what each purchase costs there, orders, orders that were paid while nobody
// listened, and gift codes. It comes with the very first scene.
#pragma once

#include "engine/core/DateTime.h"
#include "framework/app/SingleBehaviour.h"
#include "services/publisher/Publisher.h"

namespace Engine {
struct HttpAnswer;
}

namespace Zadodir {

// What the publisher has to know of a purchase.
struct PayDataInfo {
    int32_t Id = 0;
    int32_t Price = 0;  // in fen, a hundred to the yuan
    std::string Desc;
    int32_t GiftId = 0, GiftNum = 0;
    std::string GiftType;
    int32_t PayId = 0;
    std::string ProductName;  // the purchase's name
    std::string TokenType;
    int32_t HardAdd = 0;  // gems that come on top
};

// What came of a gift code.
NAMED_ENUM(CDKeyState, Success = 200, ParamError = 401, UnOperate = 402, Invalid = 403, NetError = 404,
           Used = 405, UnUse = 406, Repeat = 407, UnExist = 408, Busy = 505)

class PayBridgeManager final : public Tarvik::ImmortalSingleton<PayBridgeManager> {
public:
    static constexpr const char* FeeTableFile = "feedata_ali.xml";

    bool TestPay = false;  // everything costs a fen

    using OrderCallback = Engine::Callback<const Services::PublisherOrder&>;
    // The callback hears whatever the publisher answers, be it late, twice or never. What is paid after whoever asked has
    // gone is granted all the same.
    void OrderPay(const PayDataInfo& info, const std::string& levelId, const std::string& userdata,
                  const OrderCallback& callback);
    static constexpr int64_t LongestOrder = Engine::TicksPerHour;  // until nobody pays it any more
    // An order for it may still be paid, whoever asked, also in an earlier start.
    bool IsUnanswered(const std::string& productName) const;
    using CodeCallback = Engine::Callback<int32_t, const std::string&, const std::string&>;
    // State, pay id and a message. The player hears of a failure, and gets the goods of a good one.
    void UseCDKey(const std::string& code, const CodeCallback& callback);

    // ---- The list of fees. Of two rows for a purchase the later one counts.
    bool HasFees() const { return !_payData.empty(); }
    const PayDataInfo* GetPayData(const std::string& productName) const;  // or none
    const PayDataInfo* GetPayData(int32_t payId) const;                   // or none
    // What is not in the list costs nothing and is empty, which the log tells.
    std::string GetPayPriceString(const std::string& productName) const;  // in yuan: 0.99
    int32_t GetPayHardAdd(const std::string& productName) const;
    int32_t GetPayIdByProductName(const std::string& productName) const;
    std::string GetPayGiftName(const std::string& productName) const;
    bool ReadFees(const std::string& xml);  // false, and nothing changes, when there are none in it

    void GetLoginIdsGmEnable();  // asks once more who is a tester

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
    std::vector<Services::PublisherOrder> _lostOrders;  // until the list is there, and the player's progress
};

}  // namespace Zadodir
