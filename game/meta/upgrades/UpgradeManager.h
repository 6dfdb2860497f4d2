// The upgrades of the scene's restaurant: their levels and prices, and their deliveries. A bought upgrade is
// delivered first, and its level rises when the delivery is completed:
//
//     upgrades.TryBuyUpgrade(upgrade, price);  // fires Upgrade_DeliveryStart
//     ...                                      // Upgrade_DeliveryTick, then Upgrade_DeliveryTimerComplete
//     upgrades.CompleteDelivery(upgrade, 0);   // fires Upgrade_DeliveryComplete and raises the level
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "framework/app/AsyncUpdater.h"
#include "framework/bundles/SharedAsset.h"
#include "framework/events/Subscriptions.h"
#include "game/core/basics/LevelId.h"
#include "game/core/player/CurrencyManager.h"
#include "game/core/state/BaseManager.h"
#include "game/meta/upgrades/UpgradesInfo.h"
#include "game/meta/upgrades/UpgradesSpriteSetup.h"

namespace Zadodir {

struct FoodModel;
struct MachineModel;
struct UpdateProgress;
struct UpgradeDialogInfo;
struct UpgradeItem_Selected;
struct Window_Show;
class UpgradesController;
enum class UpgradeDialogEventType : int32_t;
enum class UpgradeMark : int32_t;
enum class UpgradesGroup : int32_t;

// Foods and machines without an upgrade have a null record, and are neither open nor recommended.
class UpgradeManager final : public SceneManager<UpgradeManager> {
public:
    using Info = std::shared_ptr<const UpgradeInfo>;
    using Infos = std::vector<Info>;
    using LevelInfo = std::shared_ptr<const UpgradeLevelInfo>;

    using Names = std::vector<std::string>;
    using Sprite = std::shared_ptr<const Engine::Sprite>;
    using TemplateAsset = std::shared_ptr<const Engine::Template>;

    // A room checks the deliveries every second. A kitchen checks them once, and every second only from the
    // time when the window before a level opens.
    explicit UpgradeManager(const LevelId& targetLevelId, bool isKitchen = false);
    void DeInit() override;

    std::string RestaurantName() const { return _targetLevelId.RestaurantName(); }

    // ---- Upgrades ------------------------------------------------------------------------------------
    Infos GetUpgradesInfo() const;
    Infos GetUpgradesInfo(UpgradesGroup upgradesGroup) const;
    Infos GetUpgradesInfo(const std::string& episodeName) const;
    Info GetUpgradeInfo(const std::string& upgradeName) const;
    Info GetUpgradeInfo(const MachineModel& machine) const;
    std::string GetFoodUpgrade(const std::string& foodName) const;  // empty if there is none

    bool IsUpgradeOpened(const std::string& upgradeName) const;
    bool IsUpgradeOpened(const Info& upgrade) const;
    bool IsMachineOpened(const std::string& machineName) const;

    // ---- Levels. A level beyond the last one stands for the last one. ----------------------------------
    int32_t GetCurrentUpgradeLevel(const std::string& upgradeName) const;
    int32_t GetMaxUpgradeLevel(const Info& upgrade) const { return upgrade ? upgrade->MaxLevel() : 0; }
    int32_t GetMaxUpgradeLevel(const std::string& upgradeName) const;
    bool IsMaxUpgradeLevel(const std::string& upgradeName) const;
    LevelInfo GetUpgradeLevelInfo(const Info& upgrade, int32_t level) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const Info& upgrade) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const FoodModel& food) const;
    LevelInfo GetNextUpgradeLevelInfo(const Info& upgrade) const;
    LevelInfo GetMaxUpgradeLevelInfo(const Info& upgrade) const;
    std::string GetLocaleUpgradeName(const std::string& name) const;

    // ---- Recommendations -----------------------------------------------------------------------------
    bool IsRecommended(const Info& upgrade) const;
    bool HaveRecommendedUpgrades() const;
    bool CanShowUpgradeAttention() const;
    bool AreUpgradesUnlocked() const;  // true one level earlier than `ShowUpgradesIcon`
    bool ShowUpgradesIcon() const;
    // True if the upgrade's next level belongs to the group.
    bool CheckGroup(const Info& upgrade, UpgradesGroup group) const;
    bool IsAllUpgraded(UpgradesGroup group) const { return IsAllUpgraded(GetUpgradesInfo(), group); }
    bool IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const;
    bool IsEpisodeHasAllUpgrades(const std::string& episodeName) const;

    // ---- Prices --------------------------------------------------------------------------------------
    CurrencyPrice GetUpgradePrice(const Info& upgrade) const;
    // The price with the missing coins paid in gems. Empty in a scene without a `CurrencyManager`.
    std::optional<CurrencyPrice> GetConvertedUpgradePrice(const Info& upgrade) const;
    int32_t GetCompleteDeliveryPrice(const Info& upgrade) const;
    bool IsEnoughMoney(const CurrencyPrice& price) const;
    bool HasAnyPurchasableRecommendedUpgrades() const;

    // ---- Buying. Only offer upgrades that are below their last level and not being delivered. ------------
    // Asks the player whether to pay the missing part of `price` in gems, as in `convertedPrice`.
    void TryShowUpgradeConfirmWindow(const Info& upgrade, const CurrencyPrice& price,
                                     const CurrencyPrice& convertedPrice);
    // False if the player can't pay it. Nothing is spent then, and the shop opens.
    bool TryBuyUpgrade(const Info& upgrade, const CurrencyPrice& price);
    void StartDelivery(const Info& upgrade);

    // ---- Deliveries ----------------------------------------------------------------------------------
    bool IsCompleteDelivery(const std::string& upgradeName) const;  // true if no delivery is running
    Engine::DateTime GetDeliveryTime(const std::string& upgradeName) const;
    Tarvik::TimeDelta GetDeliveryTimeDelta(const std::string& upgradeName) const;  // the time left
    // The whole duration from start to end; zero if the delivery is due.
    Tarvik::TimeDelta GetDeliveryFullTimeDelta(const std::string& upgradeName) const;
    Tarvik::TimeDelta GetDeliveryDuration(const Info& upgrade) const;  // for the next level
    // Upgrades with a delivery, due ones included; the next to arrive comes first.
    Infos GetDeliverableUpgrades() const;

    // Raises the level by one, whether or not there is a delivery. Stops at the last level.
    void CompleteDelivery(const Info& upgrade, int32_t priceHard);
    void ChangeDeliveryTime(const std::string& upgradeName, Engine::DateTime newTime);
    void StartCheckUpgradeDeliveryTimers();  // checks the deliveries every second from now on
    void CheckUpgradeDeliveryTimers();       // fires events with the remaining times

    // An advert halves the remaining time, or ends the delivery if that is short.
    bool UpgradeInfoIsComplete(const Info& upgrade) const;    // true if an advert would end the delivery
    int32_t GetUpgradeAdSkipTime(const Info& upgrade) const;  // the minutes that an advert saves
    void AdSpeedupOrCompleteDelivery(const std::string& upgradeName);
    void AdSpeedupOrCompleteDelivery(const Info& upgrade);

    // ---- What the player has seen --------------------------------------------------------------------
    bool IsShown(UpgradeMark mark, const std::string& upgradeName) const;
    void AddShown(UpgradeMark mark, const std::string& upgradeName);
    bool CanShowPuzzleChunk(const std::string& upgradeName) const;
    Names GetShownPuzzleChunks() const;
    bool IsAllPuzzleChunksWasShown() const;
    bool TryShowPuzzleRewardWindow();  // once for each restaurant

    // ---- Dialogs and windows -------------------------------------------------------------------------
    // Null if the restaurant has no dialog for this event.
    std::shared_ptr<const UpgradeDialogInfo> GetUpgradeDialogInfo(UpgradeDialogEventType eventType,
                                                                  const Info& upgrade) const;
    int32_t GetDialogCharacterLevel(const std::string& characterName) const;
    bool ShowUpgradesWindow();
    bool ShowDeliveryUpgradesWindow();

    // ---- The restaurant's pictures: loaded once and kept with the scene; null if they can't be loaded -----
    Engine::Promise<std::shared_ptr<const UpgradesSpriteSetup>> GetUpgradesSpriteSetupAsync();
    Engine::Promise<TemplateAsset> GetUpgradesPuzzlePrefabAsync();  // contains an UpgradesPuzzle
    // Contains an UpgradeDialogCharacter.
    Engine::Promise<TemplateAsset> GetUpgradeDialogCharacterPrefabAsync();
    // The pictures for the present level and for the previous level.
    Sprite GetPreview(const std::string& upgradeName) const;  // null until they are loaded
    Sprite GetPreviousPreview(const std::string& upgradeName) const;
    Engine::Promise<Sprite> GetPreviewAsync(const std::string& upgradeName);
    Engine::Promise<Sprite> GetPreviousPreviewAsync(const std::string& upgradeName);

    // ---- For the debug panel -------------------------------------------------------------------------
    void Cheat_ResetUpgrade(const Info& upgrade);
    void Cheat_ResetAllDeliveryTimes();
    void Cheat_CompleteAllDelivery();

private:
    // An asset of the restaurant's bundle.
    template <class T>
    struct Kept {
        Tarvik::SharedAsset<T> Source;
        std::shared_ptr<const T> Asset;
    };

    std::string BundleName() const;
    static UpgradesController& Saved();
    static Engine::DateTime CurrentTime();
    void OnUpdateProgress(const UpdateProgress& e);
    void OnWindowShow(const Window_Show& e);
    void OnUpgradeSelected(const UpgradeItem_Selected& e);
    bool IsOnItsWay(const Info& upgrade) const;
    void KeepWithinTime(const std::string& upgradeName);
    template <class T>
    Engine::Promise<std::shared_ptr<const T>> Load(Kept<T> UpgradeManager::*kept, const char* complaint);
    Sprite PreviewAt(const std::string& upgradeName, int32_t levelsBefore) const;
    Engine::Promise<Sprite> PreviewAtAsync(const std::string& upgradeName, int32_t levelsBefore);

    LevelId _targetLevelId;
    Kept<UpgradesSpriteSetup> _upgradesSpriteSetup;
    Kept<Engine::Template> _upgradesPuzzlePrefab;
    Kept<Engine::Template> _upgradeDialogCharacterPrefab;
    Tarvik::IntervalAsyncUpdater _deliveryTimer;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
