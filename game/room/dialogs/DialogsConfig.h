// The file with the dialogs of a restaurant or an event.
#pragma once

#include "framework/configs/IConfig.h"
#include "game/core/basics/StringModel.h"
#include "game/core/version/VersionConfig.h"
#include "game/meta/upgrades/UpgradeTypes.h"
#include "game/room/RoomTypes.h"

namespace Zadodir {

struct DialogInfo;
struct PhraseInfo;

class CharacterModel final : public StringModel {
public:
    CharacterModel() = default;
    explicit CharacterModel(std::string name) : StringModel(std::move(name)) {}
};
class CharacterEmotionModel final : public StringModel {
public:
    CharacterEmotionModel() = default;
    explicit CharacterEmotionModel(std::string name) : StringModel(std::move(name)) {}
};

// ---- The levels of characters, whose looks improve along with the room

struct CharacterLevelInfo {
    // The number of completed tasks that the level needs; below 0: the level is never reached.
    int32_t TasksCount = 0;
    int32_t Index = 0;  // the index of the character's skin

    static void Describe(Engine::Fields<CharacterLevelInfo>& f);
};
struct CharacterStatesInfo {
    std::string Name;
    std::vector<CharacterLevelInfo> Levels;

    static void Describe(Engine::Fields<CharacterStatesInfo>& f);
    void OnAfterParsing();
};

// ---- Dialogs

struct GameCharacterInfo {
    std::string Name = "None";
    bool Active = true;  // the first active character of a phrase speaks
    std::string Emotion;
    CharacterPosition Position = CharacterPosition::None;

    static void Describe(Engine::Fields<GameCharacterInfo>& f);
    void OnAfterParsing();  // replaces the second and central positions by `Left` or `Right`
};

struct PhraseInfo {
    std::vector<GameCharacterInfo> Characters;
    bool Thought = false;

    static void Describe(Engine::Fields<PhraseInfo>& f);
};

struct DialogInfo {
    static constexpr int32_t NotByCount = -1;

    std::string Name = "None";
    std::string CustomBack;           // the name of a picture behind the dialog; empty: the room is seen
    std::string TaskName;             // the dialog comes right after this task
    int32_t TasksCount = NotByCount;  // the dialog comes when this many tasks are completed
    std::vector<PhraseInfo> Phrases;

    std::string RestaurantName;  // the restaurant or event whose file has the dialog
    bool IsCustomDialog = false;

    bool Equals(const std::string& name) const { return Name == name; }
    int32_t GetPhraseIndex(const PhraseInfo& phrase) const;  // -1 if the phrase belongs to another dialog
    static void Describe(Engine::Fields<DialogInfo>& f);
};

// ---- Comments on upgrades

struct UpgradeEmotionInfo {
    std::string Type;

    static void Describe(Engine::Fields<UpgradeEmotionInfo>& f);
};
struct UpgradeDialogInfo {
    UpgradeDialogEventType Event = UpgradeDialogEventType::RecommendedTabClick;
    std::string UpgradeItem;  // for the event `ConcreteUpgradeItemClick`: the upgrade that was tapped
    std::vector<UpgradeEmotionInfo> Emotions;  // the character's mood for each phrase about the event

    static void Describe(Engine::Fields<UpgradeDialogInfo>& f);
};

struct DialogsConfig final : Tarvik::Config<DialogsConfig> {
    VersionInfo Version;
    std::vector<CharacterStatesInfo> Characters;
    std::vector<DialogInfo> Dialogs;
    std::vector<UpgradeDialogInfo> UpgradeDialogs;

    static void Describe(Engine::Fields<DialogsConfig>& f);
    void OnAfterParsing();  // lets the first character of a phrase speak if none is `Active`
};

}  // namespace Zadodir
