// The items of the current room, with their looks and prices.
#pragma once

#include "framework/bundles/SharedAsset.h"
#include "game/core/state/BaseManager.h"
#include "game/room/improvements/ImprovementController.h"

namespace Zadodir {

struct TaskInfo;

class ImprovementManager final : public SceneManager<ImprovementManager> {
public:
    using Info = std::shared_ptr<const ImprovementInfo>;
    using Infos = ImprovementController::Infos;

    explicit ImprovementManager(const std::string& restaurantName);

    // ---- Items and looks
    Infos GetImprovementsInfos() const { return Controller().GetImprovementsInfos(_restaurantName); }
    Info GetImprovementInfo(const std::string& name) const;
    Infos GetImprovementsByLocation(const std::string& location) const;
    std::vector<std::string> GetImprovementsToHide() const;
    // Null until the previews are loaded, and for a look without a preview.
    std::shared_ptr<const Engine::Sprite> GetImprovementPreview(const ImprovementVariant& variant) const;
    Engine::Promise<> PreviewsLoaded() const { return _previewsLoaded; }

    // ---- The player's choices
    ImprovementRestaurantState* GetCurRestaurantState() const;
    const ImprovementItemState* GetImprovementState(const std::string& name) const;
    bool IsImprovementOpened(const std::string& name) const { return GetImprovementState(name); }

    // Shows a look in the room, and saves it if `isSave` is set.
    void SetupImprovement(const std::string& name, const std::string& variant, bool isSave);
    void SaveImprovement(const std::string& name, const std::string& variant);
    void ApplyImprovement(const ImprovementVariant& chosen) {
        SaveImprovement(chosen.ImprovementName, chosen.Name);
    }
    void ReturnImprovementToState(const std::string& improvementName);  // shows the saved look again
    void ReturnImprovementsToState(const Infos& improvements);
    void TrySetDefaultForLocations(const Infos& improvements);

    bool IsPremiumImprovementBought(const ImprovementVariant& variant) const;
    // False if the look was bought before or is too expensive. `insufficientCount` is the number of missing
    // gems.
    bool TryBuyPremiumItem(const ImprovementVariant& variant, int32_t& insufficientCount);

    // ---- Windows
    void ShowImprovementWindow(const std::shared_ptr<const TaskInfo>& task);
    bool CanShowImprovementWindow() const;
    // Opens the window for the item's look; false if it is open already.
    bool ShowImprovementWindow(const std::string& improvement);
    void ShowStartLevelWindow();

    void Cheat_ResetImprovementProgress(const std::string& name) { SetupImprovement(name, "", true); }
    void Cheat_ResetImprovementsProgress();
    void Cheat_MaxImprovementsProgress();

private:
    static ImprovementController& Controller();
    void LoadImprovementSpriteSetup();

    std::string _restaurantName;
    Tarvik::SharedAsset<ImprovementSpriteSetup> _previews;
    std::shared_ptr<const ImprovementSpriteSetup> _improvementSpriteSetup;
    Engine::Promise<> _previewsLoaded;
};

}  // namespace Zadodir
