// What a restaurant's characters have to say, and when. One file for each restaurant, and for each set that something
// else asks for.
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

// ---- Characters look better as their room does

struct CharacterLevelInfo {
    int32_t TasksCount = 0;  // completed ones from which on it counts; below 0 it never does
    int32_t Index = 0;       // its place in the list

    static void Describe(Engine::Fields<CharacterLevelInfo>& f);
};
struct CharacterStatesInfo {
    std::string Name;
    std::vector<CharacterLevelInfo> Levels;

    static void Describe(Engine::Fields<CharacterStatesInfo>& f);
    void OnAfterParsing();
};

// ---- Dialogs

// Somebody on the screen during a phrase.
struct GameCharacterInfo {
    std::string Name = "None";
    bool Active = true;  // who speaks
    std::string Emotion;
    CharacterPosition Position = CharacterPosition::None;

    static void Describe(Engine::Fields<GameCharacterInfo>& f);
    void OnAfterParsing();  // only two sides are left
};

struct PhraseInfo {
    std::vector<GameCharacterInfo> Characters;
    bool Thought = false;

    static void Describe(Engine::Fields<PhraseInfo>& f);
};

struct DialogInfo {
    static constexpr int32_t NotByCount = -1;

    std::string Name = "None";
    std::string CustomBack;           // a picture behind it all
    std::string TaskName;             // right after this one
    int32_t TasksCount = NotByCount;  // or when so many are done
    std::vector<PhraseInfo> Phrases;

    std::string RestaurantName;  // or the set's
    bool IsCustomDialog = false;

    bool Equals(const std::string& name) const { return Name == name; }
    int32_t GetPhraseIndex(const PhraseInfo& phrase) const;  // -1 for one of another dialog
    static void Describe(Engine::Fields<DialogInfo>& f);
};

// ---- What somebody says about upgrades

struct UpgradeEmotionInfo {
    std::string Type;

    static void Describe(Engine::Fields<UpgradeEmotionInfo>& f);
};
struct UpgradeDialogInfo {
    UpgradeDialogEventType Event = UpgradeDialogEventType::RecommendedTabClick;
    std::string UpgradeItem;                   // if it is about one
    std::vector<UpgradeEmotionInfo> Emotions;  // one a phrase

    static void Describe(Engine::Fields<UpgradeDialogInfo>& f);
};

struct DialogsConfig final : Tarvik::Config<DialogsConfig> {
    VersionInfo Version;
    std::vector<CharacterStatesInfo> Characters;
    std::vector<DialogInfo> Dialogs;
    std::vector<UpgradeDialogInfo> UpgradeDialogs;

    static void Describe(Engine::Fields<DialogsConfig>& f);
    void OnAfterParsing();  // nobody speaks: the first one does
};

}  // namespace Zadodir
