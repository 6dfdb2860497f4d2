// Holds the dialogs of restaurants and events, and which of them the player has seen.
#pragma once

#include <map>

#include "game/core/state/BaseStateController.h"
#include "game/room/dialogs/DialogsConfig.h"

namespace Zadodir {

struct DialogsRestaurantState {
    std::vector<std::string> DialogWatched;

    static void Describe(Engine::Fields<DialogsRestaurantState>& f);
};
class DialogsControllerState final : public RestaurantDependentState<DialogsRestaurantState> {};

class DialogsController final : public StateControllerOf<DialogsControllerState, BaseState> {
public:
    using StateControllerOf::StateControllerOf;
    using Config = std::shared_ptr<const DialogsConfig>;
    using Info = std::shared_ptr<const DialogInfo>;
    using Infos = std::vector<Info>;

    // Loads the dialogs of `variant`, which is a restaurant or an event.
    void LoadConfig(const std::string& variant);
    Config TryGetConfig(const std::string& restaurantName, bool logError) const;
    Infos GetDialogsInfo(const std::string& restaurantName, bool logError = true) const;
    Info GetDialogInfo(const std::string& restaurantName, const std::string& dialogName);
    std::vector<UpgradeDialogInfo> GetUpgradeDialogs(const std::string& restaurantName) const;
    std::vector<CharacterStatesInfo> GetCharacterStatesInfo(const std::string& restaurantName) const;

    bool IsDialogWatched(const Info& dialog) const;
    void DialogShown(const std::string& restaurantName, const DialogInfo& dialog);
    // The index of the character's skin, which depends on the number of completed tasks.
    int32_t GetDialogCharacterLevel(const std::string& characterName,
                                    const std::string& restaurantName) const;

    void Cheat_ResetDialogsProgress(const std::string& restaurantName);

    void Init() override;
    void TryRefreshConfig() override;

private:
    std::map<std::string, Config> _configByName;
};

}  // namespace Zadodir
