// The upgrades of the scene's restaurant: levels, prices and deliveries. The level of a bought upgrade rises
// when its delivery is completed:
//
//     upgrades.TryBuyUpgrade(upgrade, price);  // fires Upgrade_DeliveryStart
//     ...                                      // Upgrade_DeliveryTick, then Upgrade_DeliveryTimerComplete
//     upgrades.CompleteDelivery(upgrade, 0);   // raises the level and fires Upgrade_DeliveryComplete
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

class UpgradeManager final : public SceneManager<UpgradeManager> {
public:
    using Info = std::shared_ptr<const UpgradeInfo>;
    using Infos = std::vector<Info>;
    using LevelInfo = std::shared_ptr<const UpgradeLevelInfo>;

    using Names = std::vector<std::string>;
    using Sprite = std::shared_ptr<const Engine::Sprite>;
    using TemplateAsset = std::shared_ptr<const Engine::Template>;

    // With `isKitchen`, the deliveries are checked once, and every second only after a `StartLevelWindow` has
    // opened.
    explicit UpgradeManager(const LevelId& targetLevelId, bool isKitchen = false);

    std::string RestaurantName() const { return _targetLevelId.RestaurantName(); }

    // ---- Upgrades ------------------------------------------------------------------------------------
    Infos GetUpgradesInfo() const;
    Infos GetUpgradesInfo(UpgradesGroup upgradesGroup) const;
    Infos GetUpgradesInfo(const std::string& episodeName) const;
    Info GetUpgradeInfo(const std::string& upgradeName) const;
    Info GetUpgradeInfo(const MachineModel& machine) const;
    std::string GetFoodUpgrade(const std::string& foodName) const;  // empty if the food has no upgrade

    bool IsUpgradeOpened(const std::string& upgradeName) const;
    bool IsUpgradeOpened(const Info& upgrade) const;
    bool IsMachineOpened(const std::string& machineName) const;  // false if the machine has no upgrade

    // ---- Levels --------------------------------------------------------------------------------------
    int32_t GetCurrentUpgradeLevel(const std::string& upgradeName) const;
    int32_t GetMaxUpgradeLevel(const Info& upgrade) const { return upgrade ? upgrade->MaxLevel() : 0; }
    int32_t GetMaxUpgradeLevel(const std::string& upgradeName) const;
    bool IsMaxUpgradeLevel(const std::string& upgradeName) const;
    LevelInfo GetUpgradeLevelInfo(const Info& upgrade, int32_t level) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const Info& upgrade) const;
    LevelInfo GetCurrentUpgradeLevelInfo(const FoodModel& food) const;
    LevelInfo GetNextUpgradeLevelInfo(const Info& upgrade) const;  // the last level's if there is no next
    LevelInfo GetMaxUpgradeLevelInfo(const Info& upgrade) const;
    std::string GetLocaleUpgradeName(const std::string& name) const;

    // ---- Recommendations -----------------------------------------------------------------------------
    bool IsRecommended(const Info& upgrade) const;
    bool HaveRecommendedUpgrades() const;
    bool CanShowUpgradeAttention() const;
    bool AreUpgradesUnlocked() const;  // true one kitchen level earlier than `ShowUpgradesIcon`
    bool ShowUpgradesIcon() const;
    // At its last level, an upgrade is still in `Money` or `Time`, but not in `Recommended`.
    bool CheckGroup(const Info& upgrade, UpgradesGroup group) const;
    bool IsAllUpgraded(UpgradesGroup group) const { return IsAllUpgraded(GetUpgradesInfo(), group); }
    bool IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const;
    bool IsEpisodeHasAllUpgrades(const std::string& episodeName) const;

    // ---- Prices --------------------------------------------------------------------------------------
    CurrencyPrice GetUpgradePrice(const Info& upgrade) const;
    // The price, with gems in place of the coins that the player lacks. Empty without a `CurrencyManager`.
    std::optional<CurrencyPrice> GetConvertedUpgradePrice(const Info& upgrade) const;
    int32_t GetCompleteDeliveryPrice(const Info& upgrade) const;
    bool IsEnoughMoney(const CurrencyPrice& price) const;
    bool HasAnyPurchasableRecommendedUpgrades() const;

    // ---- Buying --------------------------------------------------------------------------------------
    // If the player agrees to pay gems for missing coins, tries to buy the upgrade for `convertedPrice`.
    void TryShowUpgradeConfirmWindow(const Info& upgrade, const CurrencyPrice& price,
                                     const CurrencyPrice& convertedPrice);
    // If the player can't pay `price`, opens the shop and returns false.
    bool TryBuyUpgrade(const Info& upgrade, const CurrencyPrice& price);
    void StartDelivery(const Info& upgrade);

    // ---- Deliveries ----------------------------------------------------------------------------------
    // false while a delivery is running or due
    bool IsCompleteDelivery(const std::string& upgradeName) const;
    bool IsDelivering(const std::string& upgradeName) const {  // false once the delivery is due
        return !GetDeliveryTimeDelta(upgradeName).IsZero();
    }
    Engine::DateTime GetDeliveryTime(const std::string& upgradeName) const;
    Tarvik::TimeDelta GetDeliveryTimeDelta(const std::string& upgradeName) const;  // the time left
    // The time from the delivery's start to its end; zero if no time is left.
    Tarvik::TimeDelta GetDeliveryFullTimeDelta(const std::string& upgradeName) const;
    Tarvik::TimeDelta GetDeliveryDuration(const Info& upgrade) const;  // for the next level
    // The upgrades with a running or due delivery, sorted by the seconds left.
    Infos GetDeliverableUpgrades() const;
    bool HasArrivals() const;  // true if a delivery is due

    // Raises the upgrade's level by one, even without a delivery. Does nothing at the last level.
    void CompleteDelivery(const Info& upgrade, int32_t priceHard);
    void ChangeDeliveryTime(const std::string& upgradeName, Engine::DateTime newTime);
    void StartCheckUpgradeDeliveryTimers();  // checks the deliveries every second from now on
    void CheckUpgradeDeliveryTimers();

    // An advert halves the time left, or ends the delivery if less than `UpgradeAdSkipThreshold` is left.
    bool UpgradeInfoIsComplete(const Info& upgrade) const;  // true if an advert would end the delivery
    // Half the time left, in minutes, or `UpgradeAdSkipThreshold` if less than that is left.
    int32_t GetUpgradeAdSkipTime(const Info& upgrade) const;
    void AdSpeedupOrCompleteDelivery(const std::string& upgradeName);
    void AdSpeedupOrCompleteDelivery(const Info& upgrade);

    // ---- What the player has seen --------------------------------------------------------------------
    bool IsShown(UpgradeMark mark, const std::string& upgradeName) const;
    void AddShown(UpgradeMark mark, const std::string& upgradeName);
    bool CanShowPuzzleChunk(const std::string& upgradeName) const;
    Names GetShownPuzzleChunks() const;
    bool IsAllPuzzleChunksWasShown() const;
    bool TryShowPuzzleRewardWindow();  // gives the reward, too, once for each restaurant

    // ---- Dialogs and windows -------------------------------------------------------------------------
    // `upgrade` only matters for the event `ConcreteUpgradeItemClick`.
    std::shared_ptr<const UpgradeDialogInfo> GetUpgradeDialogInfo(UpgradeDialogEventType eventType,
                                                                  const Info& upgrade) const;
    int32_t GetDialogCharacterLevel(const std::string& characterName) const;
    bool ShowUpgradesWindow();
    bool ShowDeliveryUpgradesWindow();

    // ---- The restaurant's artwork; null if it can't be loaded ----------------------------------------
    Engine::Promise<std::shared_ptr<const UpgradesSpriteSetup>> GetUpgradesSpriteSetupAsync();
    Engine::Promise<TemplateAsset> GetUpgradesPuzzlePrefabAsync();  // contains an UpgradesPuzzle
    // Contains an UpgradeDialogCharacter.
    Engine::Promise<TemplateAsset> GetUpgradeDialogCharacterPrefabAsync();
    // The upgrade's picture at its present level, and at the level before.
    Sprite GetPreview(const std::string& upgradeName) const;  // null while the pictures aren't loaded
    Sprite GetPreviousPreview(const std::string& upgradeName) const;
    Engine::Promise<Sprite> GetPreviewAsync(const std::string& upgradeName);
    Engine::Promise<Sprite> GetPreviousPreviewAsync(const std::string& upgradeName);

    // ---- For the debug panel -------------------------------------------------------------------------
    void Cheat_ResetUpgrade(const Info& upgrade);
    void Cheat_ResetAllDeliveryTimes();
    void Cheat_CompleteAllDelivery();

private:
    // Keeps an asset in memory, which `Source` alone doesn't do.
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
