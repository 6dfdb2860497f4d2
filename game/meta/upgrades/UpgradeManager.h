// The upgrades of a scene's restaurant, as seen from one of its levels: which there are, what the next level of each
// costs and brings, and those on their way. Whoever buys one gets it when its delivery has been completed:
//
//     upgrades.TryBuyUpgrade(upgrade, price);            // tells Upgrade_DeliveryStart
//     ...                                                // Upgrade_DeliveryTick, then Upgrade_DeliveryTimerComplete
//     upgrades.CompleteDelivery(upgrade, 0);             // Upgrade_DeliveryComplete; only now the level is higher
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

// Nothing is known of what has no upgrade: there is no record, and it is neither open nor recommended.
class UpgradeManager final : public SceneManager<UpgradeManager> {
public:
    using Info = std::shared_ptr<const UpgradeInfo>;
    using Infos = std::vector<Info>;
    using LevelInfo = std::shared_ptr<const UpgradeLevelInfo>;

    using Names = std::vector<std::string>;
    using Sprite = std::shared_ptr<const Engine::Sprite>;
    using TemplateAsset = std::shared_ptr<const Engine::Template>;

    // In a kitchen time passes unseen until the window before the level shows.
    explicit UpgradeManager(const LevelId& targetLevelId, bool isKitchen = false);
    void DeInit() override;

    std::string RestaurantName() const { return _targetLevelId.RestaurantName(); }

    // ---- Which there are -----------------------------------------------------------------------------
    Infos GetUpgradesInfo() const;
    Infos GetUpgradesInfo(UpgradesGroup upgradesGroup) const;
    Infos GetUpgradesInfo(const std::string& episodeName) const;
    Info GetUpgradeInfo(const std::string& upgradeName) const;
    Info GetUpgradeInfo(const MachineModel& machine) const;
    std::string GetFoodUpgrade(const std::string& foodName) const;  // empty for a food without one

    bool IsUpgradeOpened(const std::string& upgradeName) const;
    bool IsUpgradeOpened(const Info& upgrade) const;
    bool IsMachineOpened(const std::string& machineName) const;

    // ---- Their levels; a level beyond the last one is the last one -------------------------------------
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

    // ---- What to buy next ----------------------------------------------------------------------------
    bool IsRecommended(const Info& upgrade) const;
    bool HaveRecommendedUpgrades() const;
    bool CanShowUpgradeAttention() const;
    bool AreUpgradesUnlocked() const;  // a level before their icon shows
    bool ShowUpgradesIcon() const;
    bool CheckGroup(const Info& upgrade, UpgradesGroup group) const;  // by what its next level brings
    bool IsAllUpgraded(UpgradesGroup group) const { return IsAllUpgraded(GetUpgradesInfo(), group); }
    bool IsAllUpgraded(const Infos& upgrades, UpgradesGroup group) const;
    bool IsEpisodeHasAllUpgrades(const std::string& episodeName) const;

    // ---- What it costs -------------------------------------------------------------------------------
    CurrencyPrice GetUpgradePrice(const Info& upgrade) const;
    // With the missing soft currency paid in hard; none in a scene without a wallet.
    std::optional<CurrencyPrice> GetConvertedUpgradePrice(const Info& upgrade) const;
    int32_t GetCompleteDeliveryPrice(const Info& upgrade) const;
    bool IsEnoughMoney(const CurrencyPrice& price) const;
    bool HasAnyPurchasableRecommendedUpgrades() const;

    // ---- Buying. Only what is below its last level and not on its way is to be offered. --------------
    // For a price of which a part would be paid in hard currency instead: asks first.
    void TryShowUpgradeConfirmWindow(const Info& upgrade, const CurrencyPrice& price,
                                     const CurrencyPrice& convertedPrice);
    // Where something is missing, nothing is spent, and the player is shown where to get it.
    bool TryBuyUpgrade(const Info& upgrade, const CurrencyPrice& price);
    void StartDelivery(const Info& upgrade);

    // ---- On their way --------------------------------------------------------------------------------
    bool IsCompleteDelivery(const std::string& upgradeName) const;  // none runs
    Engine::DateTime GetDeliveryTime(const std::string& upgradeName) const;
    Tarvik::TimeDelta GetDeliveryTimeDelta(const std::string& upgradeName) const;      // that is left
    Tarvik::TimeDelta GetDeliveryFullTimeDelta(const std::string& upgradeName) const;  // zero when it is due
    Tarvik::TimeDelta GetDeliveryDuration(const Info& upgrade) const;                  // of the next level
    Infos GetDeliverableUpgrades() const;  // that were paid for, the nearest first, with those that are due

    // Raises the level, whether or not a delivery runs, up to the last one.
    void CompleteDelivery(const Info& upgrade, int32_t priceHard);
    void ChangeDeliveryTime(const std::string& upgradeName, Engine::DateTime newTime);
    void StartCheckUpgradeDeliveryTimers();  // every second from now on
    void CheckUpgradeDeliveryTimers();       // tells all views the time that is left

    // An advert halves the time, or ends a short delivery.
    bool UpgradeInfoIsComplete(const Info& upgrade) const;    // it would end it now
    int32_t GetUpgradeAdSkipTime(const Info& upgrade) const;  // minutes that it saves
    void AdSpeedupOrCompleteDelivery(const std::string& upgradeName);
    void AdSpeedupOrCompleteDelivery(const Info& upgrade);

    // ---- What the player has seen --------------------------------------------------------------------
    bool IsShown(UpgradeMark mark, const std::string& upgradeName) const;
    void AddShown(UpgradeMark mark, const std::string& upgradeName);
    bool CanShowPuzzleChunk(const std::string& upgradeName) const;
    Names GetShownPuzzleChunks() const;
    bool IsAllPuzzleChunksWasShown() const;
    bool TryShowPuzzleRewardWindow();  // once a restaurant

    // ---- What somebody says about it, and windows ----------------------------------------------------
    std::shared_ptr<const UpgradeDialogInfo> GetUpgradeDialogInfo(UpgradeDialogEventType eventType,
                                                                  const Info& upgrade) const;  // or none
    int32_t GetDialogCharacterLevel(const std::string& characterName) const;
    bool ShowUpgradesWindow();
    bool ShowDeliveryUpgradesWindow();

    // ---- The restaurant's artwork: fetched once, kept as long as the scene; none when it can't be had -----
    Engine::Promise<std::shared_ptr<const UpgradesSpriteSetup>> GetUpgradesSpriteSetupAsync();
    Engine::Promise<TemplateAsset> GetUpgradesPuzzlePrefabAsync();          // with an UpgradesPuzzle
    Engine::Promise<TemplateAsset> GetUpgradeDialogCharacterPrefabAsync();  // with an UpgradeDialogCharacter
    // The upgrade at its present level, and at the one before.
    Sprite GetPreview(const std::string& upgradeName) const;  // none until the sprites are there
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
