#include "game/publisher/PayBridgeManager.h"

#include <algorithm>

#include "engine/assets/Asset.h"
#include "engine/assets/TextAsset.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/platform/XmlDocument.h"
#include "engine/time/Clock.h"
#include "framework/app/ProjectContext.h"
#include "framework/events/EventManager.h"
#include "framework/logger/Log.h"
#include "game/cloud/PlayerStateController.h"
#include "game/core/bundles/NetUtils.h"
#include "game/core/configs/Configs.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/messages/ShopEvents.h"
#include "game/meta/shop/PurchaseManager.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/windows/CommonWindowsHelper.h"
#include "game/ui/windows/MessageWindow.h"

namespace Zadodir {

using Engine::ToText;
using Services::PayStatus;
using Services::Publisher;
using Services::PublisherOrder;
using Tarvik::Log;
using Tarvik::LogTag;

static Tarvik::IDeviceStorage& DeviceStorage() {
    return Tarvik::ProjectContextResolver::DeviceStorage();
}

void PayBridgeManager::Created() {
    ImmortalSingleton::Created();
    if (Instance().Get() != this) return;
    LoadFees();
    Publisher::Current().OnLostOrder({this, &PayBridgeManager::OnLostOrder});
}

// While a reset of the progress is due, delivered goods would be lost with it.
bool PayBridgeManager::CanDeliver() const {
    return HasFees() && GameState::HasInstance() && !PlayerStateController::IsResetDue();
}

void PayBridgeManager::Step() {
    if (_lostOrders.empty() || !CanDeliver()) return;
    for (const PublisherOrder& order : std::exchange(_lostOrders, {})) Deliver(order);
}

// ---- The price list ----------------------------------------------------------------------------------

void PayBridgeManager::LoadFees() {
    const std::string& folder = Configs::Current().PublisherConfigsAddress;
    if (folder.empty()) return UsePackagedFees();
    Engine::HttpClient::Current().Send(
        {.Url = Engine::JoinPath(folder, FeeTableFile), .Timeout = NetUtils::WWWTimeTimeout},
        {this, &PayBridgeManager::OnFees});
}

// A successful answer may still be another page, such as a hotel's login, so the prices must be readable.
void PayBridgeManager::OnFees(const Engine::HttpAnswer& answer) {
    if (answer.Error.empty() && !answer.HttpError && ReadFees(answer.Body)) return;
    Log::TraceError(LogTag::IAP, "更新feedata_ali.xml文件失败：" + answer.Error);
    UsePackagedFees();
}

void PayBridgeManager::UsePackagedFees() {
    const auto packaged = Engine::Assets::Current().Find<Engine::TextAsset>("feedata_ali");
    if (!packaged || !ReadFees(std::string(packaged->Text())))
        Log::TraceError(LogTag::IAP, "The game's own list of fees can't be read");
}

bool PayBridgeManager::ReadFees(const std::string& xml) {
    std::vector<PayDataInfo> rows;
    try {
        const Engine::XmlDocument document = Engine::XmlDocument::Parse(xml, FeeTableFile);
        for (const Engine::XmlMatch& match : document.Root().Select("//feeinfo")) {
            const auto text = [&](const char* name) { return std::string(match.Node.Child(name).Text()); };
            const auto number = [&](const char* name) {
                int32_t value = 0;
                if (!Engine::TryParse(Engine::Trim(text(name)), value))
                    throw Engine::Error(
                        Engine::Format("{0}:{1}: {2} is no number", FeeTableFile, match.Node.Line(), name));
                return value;
            };
            rows.push_back({.Id = number("ID"),
                            .Price = number("price"),
                            .Desc = text("desc"),
                            .GiftId = number("giftId"),
                            .GiftNum = number("giftNum"),
                            .GiftType = text("giftType"),
                            .PayId = number("payId"),
                            .ProductName = text("productName"),
                            .TokenType = text("tokenType"),
                            .HardAdd = number("hardAdd")});
        }
    } catch (const Engine::Error& fault) {
        Log::TraceError(LogTag::IAP, fault.what());
        return false;
    }
    if (rows.empty()) return false;
    _payData = std::move(rows);
    Tarvik::EventManager::Fire(Prices_Changed());
    return true;
}

const PayDataInfo* PayBridgeManager::GetPayData(const std::string& productName) const {
    const auto row =
        std::ranges::find(_payData.rbegin(), _payData.rend(), productName, &PayDataInfo::ProductName);
    return row == _payData.rend() || productName.empty() ? nullptr : &*row;
}
const PayDataInfo* PayBridgeManager::GetPayData(int32_t payId) const {
    const auto row = std::ranges::find(_payData, payId, &PayDataInfo::PayId);
    return row == _payData.end() ? nullptr : &*row;
}

const PayDataInfo& PayBridgeManager::FeeOf(const std::string& productName) const {
    static const PayDataInfo none;
    if (const PayDataInfo* row = GetPayData(productName)) return *row;
    Log::TraceWarning(LogTag::IAP, "请检查配置表是否有：" + productName);
    return none;
}
std::string PayBridgeManager::GetPayPriceString(const std::string& productName) const {
    return Engine::Format("{0:0.##}", FeeOf(productName).Price / 100.0);
}
int32_t PayBridgeManager::GetPayHardAdd(const std::string& productName) const {
    return FeeOf(productName).HardAdd;
}
int32_t PayBridgeManager::GetPayIdByProductName(const std::string& productName) const {
    return FeeOf(productName).PayId;
}
std::string PayBridgeManager::GetPayGiftName(const std::string& productName) const {
    return FeeOf(productName).Desc;
}

void PayBridgeManager::GetLoginIdsGmEnable() {
    if (auto publisher = VelkManager::Instance()) publisher->LoadTesters();
}

// ---- Orders ------------------------------------------------------------------------------------------

// The key under which the device stores when an order was started.
static std::string OpenOrder(const std::string& productName) {
    return "open_order_" + productName;
}

// Uses the absolute difference of the times, so that a corrected clock can't block a purchase for long.
bool PayBridgeManager::IsUnanswered(const std::string& productName) const {
    int64_t since = 0;
    return Engine::TryParse(DeviceStorage().GetString(OpenOrder(productName)), since) &&
           std::abs(Engine::Clock::Current().UtcTicks() - since) < LongestOrder;
}

void PayBridgeManager::OrderPay(const PayDataInfo& info, const std::string& levelId,
                                const std::string& userdata, const OrderCallback& callback) {
    const Publisher::Parameters order{{"id", ToText(info.PayId)},
                                      {"price", TestPay ? "1" : ToText(info.Price)},
                                      {"payCode", ToText(info.Id)},
                                      {"payDesc", info.Desc},
                                      {"giftId", ToText(info.GiftId)},
                                      {"giftType", info.GiftType},
                                      {"giftNum", ToText(info.GiftNum)},
                                      {"levelId", levelId},
                                      {"tokenType", info.TokenType},
                                      {"userdata", userdata},
                                      {"custom", ""},
                                      {"value1", ""},
                                      {"value2", ""}};
    std::string line = "OrderPay";
    for (const auto& [key, value] : order) line += " " + key + "=" + value;
    Log::Trace(LogTag::IAP, line);
    const std::string openOrder = OpenOrder(info.ProductName);
    DeviceStorage().SetString(openOrder, ToText(Engine::Clock::Current().UtcTicks()));
    const auto isAnswered = std::make_shared<bool>();
    const auto onAnswer = [=, this](const PublisherOrder& answer) {
        *isAnswered = true;
        DeviceStorage().DeleteKey(openOrder);
        OnOrderAnswered(answer, callback);
    };
    try {
        Publisher::Current().Pay(order, {this, onAnswer});
    } catch (const std::exception& failure) {  // counts as unpaid, unless the answer has come at once
        Log::TraceException(failure, true);
        if (!*isAnswered) onAnswer({Services::PayStatus::PayNetError});
    }
}

void PayBridgeManager::OnOrderAnswered(const PublisherOrder& answer, const OrderCallback& callback) {
    const bool isPaid = answer.Status == PayStatus::PaySuccess;
    if (isPaid && (!callback.IsAlive() || PlayerStateController::IsResetDue())) OnLostOrder(answer);
    callback(answer);
    if (!isPaid) return;
    if (auto publisher = VelkManager::Instance()) publisher->LoadOrSaveData("WeiChatSuport", "1");
    Log::Trace(LogTag::IAP, "支付成功");
    ConfirmWhenSaved(answer.TradeId);
}

// Until an order is confirmed, the publisher delivers it again with each start.
void PayBridgeManager::ConfirmWhenSaved(const std::string& tradeId) {
    if (!GameState::HasInstance() || !GameState::Instance().Get<PurchasesController>().IsGranted(tradeId))
        return;
    GameState::Instance().WhenSaved({this, [tradeId] { Publisher::Current().ConfirmOrder(tradeId); }});
}

// Lost orders were paid, so they are delivered whatever their status says.
void PayBridgeManager::OnLostOrder(const PublisherOrder& order) {
    Log::TraceFormat(LogTag::IAP, "pay 补单回调 status = {0}, payId = {1}, userData = {2}, orderId = {3}",
                     Engine::EnumName(order.Status), order.PayId, order.UserData, order.TradeId);
    _lostOrders.push_back(order);
}

void PayBridgeManager::Deliver(const PublisherOrder& order) {
    const PayDataInfo* row = GetPayData(order.PayId);
    if (!row) return Log::TraceError(LogTag::IAP, "找不到补单数据PayId:" + ToText(order.PayId));
    DeviceStorage().DeleteKey(OpenOrder(row->ProductName));
    PurchasesController& purchases = GameState::Instance().Get<PurchasesController>();
    if (order.UserData == PublisherOrder::GiftCode)
        purchases.GiveGift(row->ProductName, order.TradeId);
    else
        purchases.ProcessPurchase(row->ProductName, order.UserData, {}, false, order.TradeId);
    ConfirmWhenSaved(order.TradeId);
}

// ---- Gift codes --------------------------------------------------------------------------------------

static void ShowCodeError(const char* reason) {
    CommonWindowsHelper::ShowErrorWindow(ErrorWindowType::GameError,
                                         LocaleController::Translate(std::string("GiftCodes.") + reason));
}

void PayBridgeManager::UseCDKey(const std::string& code, const CodeCallback& callback) {
    if (!Publisher::Current().HasGiftCodes()) return ShowCodeError("Unsupported");
    const auto isAnswered = std::make_shared<bool>();
    const auto onAnswer = [=, this](int32_t state, const std::string& payId, const std::string& message) {
        if (std::exchange(*isAnswered, true)) return;
        callback(state, payId, message);
        OnCodeUsed(state, payId, message);
    };
    try {
        Publisher::Current().RedeemGiftCode(code, {this, onAnswer});
    } catch (const std::exception& failure) {
        Log::TraceException(failure, true);
        onAnswer(static_cast<int32_t>(CDKeyState::NetError), "", "");
    }
}

void PayBridgeManager::OnCodeUsed(int32_t state, const std::string& payId, const std::string& message) {
    using enum CDKeyState;
    if (state == static_cast<int32_t>(UnExist)) return ShowCodeError("Unknown");
    if (state == static_cast<int32_t>(Repeat)) return ShowCodeError("Used");
    int32_t id = 0;
    if (state != static_cast<int32_t>(Success) || !Engine::TryParse(Engine::Trim(payId), id))
        return ShowCodeError("Failed");
    // Until the gift can be delivered, it waits like a lost order.
    const PublisherOrder gift{PayStatus::PaySuccess, id, PublisherOrder::GiftCode, message};
    if (!CanDeliver()) return _lostOrders.push_back(gift);
    if (!GetPayData(id)) return ShowCodeError("Failed");
    Deliver(gift);
    if (auto purchases = PurchaseManager::Instance()) purchases->ShowPurchaseResultWindow();
}

}  // namespace Zadodir
