#include "game/room/dialogs/DialogManager.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/graphics/Sprite.h"
#include "game/core/bundles/BundleController.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/state/GameState.h"
#include "game/room/RoomWindowsHelper.h"
#include "game/room/dialogs/DialogCharacter.h"
#include "game/room/tasks/TaskManager.h"

namespace Zadodir {

using Engine::Promise;

static constexpr const char* DialogBacksBundle = "dialogs_common_backs";

static bool HasWindows() {
    return RoomWindowsHelper::Instance().IsAlive();
}

DialogManager::DialogManager(const std::string& restaurantName)
    : _restaurantName(restaurantName), _bundleDownloadManager(Tarvik::IBundlesLoader::Current()) {
    Controller().LoadConfig(restaurantName);
    _startDialogInfo = FindDialogForTasksCount(0);
    PreloadCharacters(_startDialogInfo);
    PreloadCharacters();
    GetGroupDialogCharactersSettingsAsync();
}

DialogsController& DialogManager::Controller() {
    return GameState::Instance().Get<DialogsController>();
}
Engine::Ref<TaskManager> DialogManager::Tasks() {
    return TaskManager::Instance();
}

// ---- Due dialogs -------------------------------------------------------------------------------------

template <class Fits>
static DialogManager::Info FirstUnseen(const std::string& restaurantName, const Fits& fits) {
    DialogsController& dialogs = GameState::Instance().Get<DialogsController>();
    for (const DialogManager::Info& dialog : dialogs.GetDialogsInfo(restaurantName))
        if (fits(*dialog) && !dialogs.IsDialogWatched(dialog)) return dialog;
    return nullptr;
}

DialogManager::Info DialogManager::FindDialogForTask(const std::string& taskName) const {
    return FirstUnseen(_restaurantName, [&](auto& dialog) { return dialog.TaskName == taskName; });
}
// A dialog that was not shown when it became due stays due.
DialogManager::Info DialogManager::FindDialogForTasksCount(int32_t tasksCount) const {
    return FirstUnseen(_restaurantName, [&](auto& dialog) {
        return dialog.TasksCount >= 0 && dialog.TasksCount <= tasksCount;
    });
}

DialogManager::Info DialogManager::DialogByLastTask() const {
    const Engine::Ref<TaskManager> tasks = Tasks();
    const std::string last = tasks ? tasks->LastCompletedTask() : "";
    return last.empty() ? nullptr : FindDialogForTask(last);
}
DialogManager::Info DialogManager::DialogByTasksCount() const {
    const Engine::Ref<TaskManager> tasks = Tasks();
    return tasks ? FindDialogForTasksCount(static_cast<int32_t>(tasks->CompletedTasks().size())) : nullptr;
}

bool DialogManager::ShouldShowNextDialog() const {
    return ShouldShowDialog(DialogByLastTask()) || ShouldShowDialog(DialogByTasksCount());
}
bool DialogManager::TryShowNextDialog(const OnFinish& onFinish) {
    return ShowDialog(DialogByLastTask(), onFinish) || ShowDialog(DialogByTasksCount(), onFinish);
}

int32_t DialogManager::GetNextDialogTasksCount() const {
    const Engine::Ref<TaskManager> tasks = Tasks();
    const int32_t done = tasks ? static_cast<int32_t>(tasks->CompletedTasks().size()) : 0;
    int32_t next = DialogInfo::NotByCount;
    for (const Info& dialog : Controller().GetDialogsInfo(_restaurantName))
        if (dialog->TasksCount >= done && !IsDialogShownAlready(dialog) &&
            (next < 0 || dialog->TasksCount < next))
            next = dialog->TasksCount;
    return next;
}

bool DialogManager::IsStartDialogShown() const {
    return !_startDialogInfo || IsDialogShownAlready(_startDialogInfo);
}
bool DialogManager::ShowStartDialog() {
    return !_startDialogInfo || ShowDialog(_startDialogInfo);
}

bool DialogManager::ShouldShowDialog(const Info& dialog) const {
    return dialog && (dialog->IsCustomDialog || !IsDialogShownAlready(dialog)) && HasWindows();
}
bool DialogManager::ShowDialog(const Info& dialog, const OnFinish& onFinish) {
    if (!ShouldShowDialog(dialog)) return false;
    OpenWindow(dialog, onFinish);
    return true;
}
bool DialogManager::ShowDialog(const std::string& restaurant, const std::string& name,
                               const OnFinish& onFinish) {
    return ShowDialog(Controller().GetDialogInfo(restaurant, name), onFinish);
}
void DialogManager::OpenWindow(const Info& dialog, const OnFinish& onFinish) {
    RoomWindowsHelper::TryShowDialogWindow(dialog, onFinish);
}

bool DialogManager::IsDialogShownAlready(const std::string& restaurant, const std::string& dialogName) const {
    return IsDialogShownAlready(Controller().GetDialogInfo(restaurant, dialogName));
}
void DialogManager::DialogWatched(const DialogInfo& dialog) const {
    Controller().DialogShown(dialog.RestaurantName, dialog);
}

// ---- Characters --------------------------------------------------------------------------------------

void DialogManager::PreloadCharacters(const Info& dialog) {
    if (!dialog || IsDialogShownAlready(dialog)) return;
    if (!dialog->CustomBack.empty()) GetDialogBackAsync(dialog->CustomBack);
    for (const PhraseInfo& phrase : dialog->Phrases)
        for (const GameCharacterInfo& character : phrase.Characters)
            GetDialogCharacterAsync(dialog->RestaurantName, character.Name, character.Emotion);
}

void DialogManager::PreloadCharacters() {
    const Engine::Ref<TaskManager> tasks = Tasks();
    if (!tasks) return;
    const size_t all = tasks->Tasks().size();
    size_t count = tasks->CompletedTasks().size() + 1;
    Info next = FindDialogForTasksCount(static_cast<int32_t>(count));
    while (!next && ++count <= all) next = FindDialogForTasksCount(static_cast<int32_t>(count));
    PreloadCharacters(next);
    for (const TaskManager::Info& task : tasks->GetActiveTasks(false))
        PreloadCharacters(FindDialogForTask(task->Name));
}

DialogManager::Character DialogManager::FindCharacter(const std::string& characterName,
                                                      const std::string& emotionName) const {
    for (const Character& character : _cachedCharacters)
        if (character && character->CharacterName() == characterName &&
            character->IsEmotionExists(emotionName))
            return character;
    return {};
}

Promise<> DialogManager::LoadCharacter(const std::string& bundleName, const std::string& characterName) {
    Engine::Ref<DialogManager> self = this;
    const auto remember = [self](const Character& character) {
        if (!self || !character) return;
        for (const Character& known : self->_cachedCharacters)
            if (known && known->Compare(*character)) return;
        self->_cachedCharacters.push_back(character);
    };
    // `over` also resolves if the bundle can't be loaded, because another bundle may have the character.
    Promise<> over;
    const auto tell = [bundleName](const std::exception& failure) {
        Tarvik::Log::TraceWarningFormat(GameLogTag::Manager, "Nobody comes from {0}: {1}", bundleName,
                                        failure.what());
    };
    _bundleDownloadManager.LoadAssetFromBundleAsync<DialogCharacter>(bundleName, characterName)
        .Then(remember)
        .Catch(tell)
        .Finally([over] { over.Resolve(); });
    return over;
}

// A character may have a bundle for all restaurants and another one for `restaurantName`.
Promise<DialogManager::Character> DialogManager::GetDialogCharacterAsync(const std::string& restaurantName,
                                                                         const std::string& characterName,
                                                                         const std::string& emotionName) {
    if (Character known = FindCharacter(characterName, emotionName))
        return Promise<Character>::Resolved(known);
    std::vector<Promise<>> loads;
    for (const std::string& set : {std::string("common"), restaurantName}) {
        const std::string bundle = Engine::ToLower("dialogscharacters_" + set + "_" + characterName);
        if (GameState::Instance().Get<BundleController>().HasBundle(bundle))
            loads.push_back(LoadCharacter(bundle, characterName));
    }
    Engine::Ref<DialogManager> self = this;
    return Engine::All(loads).Then([self, characterName, emotionName] {
        return self ? self->FindCharacter(characterName, emotionName) : Character();
    });
}

Promise<DialogManager::GroupSettings> DialogManager::GetGroupDialogCharactersSettingsAsync() {
    const std::string bundle = "dialogscharacters_" + Engine::ToLower(_restaurantName);
    if (!_dialogCharactersSettings && !GameState::Instance().Get<BundleController>().HasBundle(bundle))
        _dialogCharactersSettings = GroupSettings();
    if (_dialogCharactersSettings) return Promise<GroupSettings>::Resolved(*_dialogCharactersSettings);
    Engine::Ref<DialogManager> self = this;
    const auto keep = [self](const GroupSettings& settings) {
        if (self) self->_dialogCharactersSettings = settings;
        return settings;
    };
    Promise<GroupSettings> answer;
    const auto doWithout = [answer](const std::exception&) { answer.Resolve(); };
    _bundleDownloadManager
        .LoadAssetFromBundleAsync<GroupDialogCharactersSettings>(bundle, "GroupDialogCharactersSettings")
        .Then(keep)
        .Catch(doWithout)
        .PassTo(answer);
    return answer;
}

Promise<std::shared_ptr<const Engine::Sprite>> DialogManager::GetDialogBackAsync(
    const std::string& backName) {
    Tarvik::Log::Trace(GameLogTag::Window, std::string("Download bundle ") + DialogBacksBundle);
    return _bundleDownloadManager.LoadAssetFromBundleAsync<Engine::Sprite>(DialogBacksBundle, backName);
}

int32_t DialogManager::GetDialogCharacterLevel(const DialogInfo& dialog,
                                               const std::string& characterName) const {
    return Controller().GetDialogCharacterLevel(characterName, dialog.RestaurantName);
}

std::string DialogManager::TranslatePhraseText(const DialogInfo& dialog, const PhraseInfo& phrase) {
    const char* format =
        dialog.IsCustomDialog ? "CustomDialogs.{0}.{1}.{2}" : "Restaurants.{0}.Dialogs.{1}.{2}";
    return LocaleController::Translate(
        Engine::Format(format, dialog.RestaurantName, dialog.Name, dialog.GetPhraseIndex(phrase)));
}
std::string DialogManager::TranslateCharacterName(const std::string& characterName) {
    return LocaleController::Translate("Characters." + characterName);
}

// ---- For the debug panel -----------------------------------------------------------------------------

void DialogManager::Cheat_ShowRandomDialog() {
    const Infos dialogs = Controller().GetDialogsInfo(_restaurantName);
    if (HasWindows() && !dialogs.empty())
        OpenWindow(dialogs[Engine::Random::Current().Int(0, static_cast<int>(dialogs.size()))], {});
}
void DialogManager::Cheat_ShowNotShownDialog() {
    for (const Info& dialog : Controller().GetDialogsInfo(_restaurantName))
        if (ShowDialog(dialog)) return;
}
void DialogManager::Cheat_SkipAllDialogs() {
    for (const Info& dialog : Controller().GetDialogsInfo(_restaurantName)) DialogWatched(*dialog);
}
void DialogManager::Cheat_ShowDialogByName(const std::string& dialogName) {
    if (dialogName.empty() || CommonWindowsHelper::HasAnyWindows()) return;
    const Info dialog = Controller().GetDialogInfo(_restaurantName, dialogName);
    if (dialog && HasWindows()) OpenWindow(dialog, {});
}

}  // namespace Zadodir
