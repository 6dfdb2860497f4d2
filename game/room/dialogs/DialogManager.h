// Chooses the next dialog in a restaurant, and loads its characters.
#pragma once

#include "game/core/bundles/BundleDownloadManager.h"
#include "game/core/state/BaseManager.h"
#include "game/room/dialogs/DialogsController.h"

namespace Engine {
class Sprite;
}

namespace Zadodir {

class DialogCharacter;
class GroupDialogCharactersSettings;
class TaskManager;

class DialogManager final : public SceneManager<DialogManager> {
public:
    using Info = DialogsController::Info;
    using Infos = DialogsController::Infos;
    using Character = Engine::Ref<DialogCharacter>;  // a template, to be copied
    using GroupSettings = Engine::Ref<GroupDialogCharactersSettings>;
    using OnFinish = std::function<void()>;

    explicit DialogManager(const std::string& restaurantName);

    // ---- Due dialogs: first those for the last task, then those for the count of tasks
    bool ShouldShowNextDialog() const;
    bool TryShowNextDialog(const OnFinish& onFinish = {});
    // The next `TasksCount` at which a dialog comes; -1 if there is none.
    int32_t GetNextDialogTasksCount() const;
    bool IsStartDialogShown() const;
    bool ShowStartDialog();
    // Returns false in a kitchen, which has no window for dialogs, and for a dialog that was seen before,
    // unless the dialog has `IsCustomDialog`.
    bool ShowDialog(const Info& dialog, const OnFinish& onFinish = {});
    bool ShowDialog(const std::string& restaurant, const std::string& name, const OnFinish& onFinish = {});
    bool ShouldShowDialog(const Info& dialog) const;
    bool IsDialogShownAlready(const Info& dialog) const { return Controller().IsDialogWatched(dialog); }
    bool IsDialogShownAlready(const std::string& restaurant, const std::string& dialogName) const;
    void DialogWatched(const DialogInfo& dialog) const;

    // ---- Characters
    // Resolves with null if no bundle has a character of that name with that mood.
    Engine::Promise<Character> GetDialogCharacterAsync(const std::string& restaurantName,
                                                       const std::string& characterName,
                                                       const std::string& emotionName);
    Engine::Promise<GroupSettings> GetGroupDialogCharactersSettingsAsync();
    Engine::Promise<std::shared_ptr<const Engine::Sprite>> GetDialogBackAsync(const std::string& backName);
    int32_t GetDialogCharacterLevel(const DialogInfo& dialog, const std::string& characterName) const;
    static std::string TranslatePhraseText(const DialogInfo& dialog, const PhraseInfo& phrase);
    static std::string TranslateCharacterName(const std::string& characterName);

    void Cheat_ResetDialogsProgress() { Controller().Cheat_ResetDialogsProgress(_restaurantName); }
    void Cheat_ShowRandomDialog();
    void Cheat_ShowNotShownDialog();
    void Cheat_SkipAllDialogs();
    void Cheat_ShowDialogByName(const std::string& dialogName);

private:
    static DialogsController& Controller();
    static Engine::Ref<TaskManager> Tasks();

    Info FindDialogForTask(const std::string& taskName) const;
    Info FindDialogForTasksCount(int32_t tasksCount) const;
    Info DialogByLastTask() const;
    Info DialogByTasksCount() const;
    void OpenWindow(const Info& dialog, const OnFinish& onFinish);

    void PreloadCharacters();
    void PreloadCharacters(const Info& dialog);
    Engine::Promise<> LoadCharacter(const std::string& bundleName, const std::string& characterName);
    Character FindCharacter(const std::string& characterName, const std::string& emotionName) const;

    std::string _restaurantName;
    BundleDownloadManager _bundleDownloadManager;
    Info _startDialogInfo;
    std::vector<Character> _cachedCharacters;
    // Unset until the settings have loaded; null if there is no bundle.
    std::optional<GroupSettings> _dialogCharactersSettings;
};

}  // namespace Zadodir
