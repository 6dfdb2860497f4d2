#include "game/room/dialogs/DialogsController.h"

#include "framework/configs/IConfigsLoader.h"
#include "framework/logger/Log.h"
#include "framework/utils/Collections.h"
#include "game/core/configs/DefsController.h"
#include "game/core/state/GameState.h"
#include "game/room/tasks/TasksController.h"

namespace Zadodir {

using Tarvik::AddOnce;
using Tarvik::Contains;
using Tarvik::Log;

void DialogsRestaurantState::Describe(Engine::Fields<DialogsRestaurantState>& f) {
    f.List("DialogWatched", &DialogsRestaurantState::DialogWatched);
}

void DialogsController::Init() {
    StateControllerOf::Init();
    TryRefreshConfig();
}

void DialogsController::TryRefreshConfig() {
    _configByName.clear();
    for (const RestaurantInfo& restaurant : Owner().Get<DefsController>().RestaurantInfos())
        LoadConfig(restaurant.Name);
}

void DialogsController::LoadConfig(const std::string& variant) {
    if (!Tarvik::IConfigsLoader::Exists()) return;
    const Config found = Tarvik::IConfigsLoader::Current().GetLatest<DialogsConfig>(variant);
    if (!found)
        return Log::TraceErrorFormat(Tarvik::LogTag::Configs,
                                     "Loading embedded DialogsConfig for '{0}' failed!", variant);
    const auto& restaurants = Owner().Get<DefsController>().RestaurantInfos();
    const bool isRestaurant = Contains(restaurants, variant, &RestaurantInfo::Name);
    auto config = std::make_shared<DialogsConfig>(*found);
    for (DialogInfo& dialog : config->Dialogs) {
        dialog.RestaurantName = variant;
        dialog.IsCustomDialog = !isRestaurant;
    }
    _configByName[variant] = config;
}

// ---- Dialogs -----------------------------------------------------------------------------------------

DialogsController::Config DialogsController::TryGetConfig(const std::string& restaurantName,
                                                          bool logError) const {
    if (auto found = _configByName.find(restaurantName); found != _configByName.end()) return found->second;
    if (logError)
        Log::TraceErrorFormat(GameLogTag::State,
                              "DialogsController.TryGetRoomConfig: Restaurant \"{0}\" not found",
                              restaurantName);
    return nullptr;
}

DialogsController::Infos DialogsController::GetDialogsInfo(const std::string& restaurantName,
                                                           bool logError) const {
    if (restaurantName.empty()) {
        if (logError)
            Log::TraceError(GameLogTag::State,
                            "DialogsController.GetDialogsInfo: can't get task infos: input is invalid");
        return {};
    }
    Infos infos;
    if (Config config = TryGetConfig(restaurantName, logError))
        for (const DialogInfo& dialog : config->Dialogs) infos.emplace_back(config, &dialog);
    return infos;
}

DialogsController::Info DialogsController::GetDialogInfo(const std::string& restaurantName,
                                                         const std::string& dialogName) {
    Infos infos = GetDialogsInfo(restaurantName, false);
    if (infos.empty() && !restaurantName.empty()) {
        LoadConfig(restaurantName);
        infos = GetDialogsInfo(restaurantName);
    }
    if (infos.empty() || dialogName.empty()) {
        Log::TraceError(GameLogTag::State,
                        "DialogsController.GetDialogInfo: can't get dialog info: input is invalid");
        return nullptr;
    }
    auto found =
        std::find_if(infos.begin(), infos.end(), [&](auto& dialog) { return dialog->Equals(dialogName); });
    return found == infos.end() ? nullptr : *found;
}

template <class T>
static std::vector<T> ListOf(const DialogsController& dialogs, const std::string& restaurantName,
                             std::vector<T> DialogsConfig::*list, std::string_view name) {
    if (restaurantName.empty())
        Log::TraceErrorFormat(GameLogTag::State,
                              "DialogsController.GetUpgradeDialogs: can't get {0}: input is invalid", name);
    else if (DialogsController::Config config = dialogs.TryGetConfig(restaurantName, true))
        return (*config).*list;
    return {};
}
std::vector<UpgradeDialogInfo> DialogsController::GetUpgradeDialogs(const std::string& restaurantName) const {
    return ListOf(*this, restaurantName, &DialogsConfig::UpgradeDialogs, "UpgradeDialogInfo");
}
std::vector<CharacterStatesInfo> DialogsController::GetCharacterStatesInfo(
    const std::string& restaurantName) const {
    return ListOf(*this, restaurantName, &DialogsConfig::Characters, "CharacterStatesInfo");
}

// ---- What the player has seen ------------------------------------------------------------------------

bool DialogsController::IsDialogWatched(const Info& dialog) const {
    if (!dialog) return false;
    const auto* state = State->RestaurantStatesByName.Find(dialog->RestaurantName);
    return state && Contains((*state)->DialogWatched, dialog->Name);
}

void DialogsController::DialogShown(const std::string& restaurantName, const DialogInfo& dialog) {
    DialogsRestaurantState* state = State->GetOrCreateState(restaurantName);
    if (!state) return;
    AddOnce(state->DialogWatched, dialog.Name);
    Owner().Save(true);
}

int32_t DialogsController::GetDialogCharacterLevel(const std::string& characterName,
                                                   const std::string& restaurantName) const {
    const auto characters = GetCharacterStatesInfo(restaurantName);
    const auto character = std::ranges::find(characters, characterName, &CharacterStatesInfo::Name);
    if (character == characters.end()) return 0;
    const auto done =
        static_cast<int32_t>(Owner().Get<TasksController>().GetCompletedTasks(restaurantName).size());
    const CharacterLevelInfo* best = nullptr;
    for (const CharacterLevelInfo& level : character->Levels)
        if (level.TasksCount >= 0 && level.TasksCount <= done &&
            (!best || level.TasksCount > best->TasksCount))
            best = &level;
    return best ? best->Index : 0;
}

void DialogsController::Cheat_ResetDialogsProgress(const std::string& restaurantName) {
    if (DialogsRestaurantState* state = State->GetOrCreateState(restaurantName)) state->DialogWatched.clear();
}

}  // namespace Zadodir
