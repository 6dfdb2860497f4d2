// Holds the dialogs of all restaurants, and which of them the player has seen.
#pragma once

#include <map>

#include "game/core/state/BaseStateController.h"
#include "game/room/dialogs/DialogsConfig.h"

namespace Zadodir {

struct DialogsRestaurantState {
    std::vector<std::string> DialogWatched;  // in the order in which they were opened

    static void Describe(Engine::Fields<DialogsRestaurantState>& f);
};
class DialogsControllerState final : public RestaurantDependentState<DialogsRestaurantState> {};

class DialogsController final : public StateControllerOf<DialogsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Config = std::shared_ptr<const DialogsConfig>;
    using Info = std::shared_ptr<const DialogInfo>;
    using Infos = std::vector<Info>;

    // Loads a set of dialogs: that of a restaurant, or one that is asked for by name.
    void LoadConfig(const std::string& variant);
    Config TryGetConfig(const std::string& restaurantName, bool logError) const;
    Infos GetDialogsInfo(const std::string& restaurantName, bool logError = true) const;
    Info GetDialogInfo(const std::string& restaurantName, const std::string& dialogName);
    std::vector<UpgradeDialogInfo> GetUpgradeDialogs(const std::string& restaurantName) const;
    std::vector<CharacterStatesInfo> GetCharacterStatesInfo(const std::string& restaurantName) const;

    bool IsDialogWatched(const Info& dialog) const;
    void DialogShown(const std::string& restaurantName, const DialogInfo& dialog);  // saves at once
    // The character's level, an index in the list of its pictures. It rises with the completed tasks.
    int32_t GetDialogCharacterLevel(const std::string& characterName,
                                    const std::string& restaurantName) const;

    void Cheat_ResetDialogsProgress(const std::string& restaurantName);

    void Init() override;
    void TryRefreshConfig() override;

private:
    std::map<std::string, Config> _configByName;
};

}  // namespace Zadodir
