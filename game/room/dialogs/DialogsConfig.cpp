#include "game/room/dialogs/DialogsConfig.h"

namespace Zadodir {

using Engine::Fields;

void CharacterLevelInfo::Describe(Fields<CharacterLevelInfo>& f) {
    f.Value("tasks_count", &CharacterLevelInfo::TasksCount);
}
void CharacterStatesInfo::Describe(Fields<CharacterStatesInfo>& f) {
    f.Value("name", &CharacterStatesInfo::Name);
    f.List("level", &CharacterStatesInfo::Levels);
}
void CharacterStatesInfo::OnAfterParsing() {
    for (size_t i = 0; i < Levels.size(); ++i) Levels[i].Index = static_cast<int32_t>(i);
}

void GameCharacterInfo::Describe(Fields<GameCharacterInfo>& f) {
    f.Value("name", &GameCharacterInfo::Name);
    f.Value("active", &GameCharacterInfo::Active);
    f.Value("emotion", &GameCharacterInfo::Emotion);
    f.Value("position", &GameCharacterInfo::Position);
}
void GameCharacterInfo::OnAfterParsing() {
    using enum CharacterPosition;
    if (Position == LeftSecond || Position == CenterRight) Position = Left;
    if (Position == RightSecond || Position == CenterLeft) Position = Right;
}

void PhraseInfo::Describe(Fields<PhraseInfo>& f) {
    f.List("character", &PhraseInfo::Characters);
    f.Value("thought", &PhraseInfo::Thought);
}

void DialogInfo::Describe(Fields<DialogInfo>& f) {
    f.Value("name", &DialogInfo::Name);
    f.Value("custom_back", &DialogInfo::CustomBack);
    f.Value("task_name", &DialogInfo::TaskName);
    f.Value("tasks_count", &DialogInfo::TasksCount).SkipDefault(NotByCount);
    f.List("phrase", &DialogInfo::Phrases);
}
int32_t DialogInfo::GetPhraseIndex(const PhraseInfo& phrase) const {
    for (size_t i = 0; i < Phrases.size(); ++i)
        if (&Phrases[i] == &phrase) return static_cast<int32_t>(i);
    return -1;
}

void UpgradeEmotionInfo::Describe(Fields<UpgradeEmotionInfo>& f) {
    f.Value("type", &UpgradeEmotionInfo::Type);
}
void UpgradeDialogInfo::Describe(Fields<UpgradeDialogInfo>& f) {
    f.Value("event", &UpgradeDialogInfo::Event);
    f.Value("upgrade_item", &UpgradeDialogInfo::UpgradeItem);
    f.List("emotion", &UpgradeDialogInfo::Emotions);
}

void DialogsConfig::Describe(Fields<DialogsConfig>& f) {
    f.Element("root");
    f.Value("version", &DialogsConfig::Version);
    f.List("character", &DialogsConfig::Characters).Parent("character_states");
    f.List("dialog", &DialogsConfig::Dialogs).Parent("dialogs");
    f.List("upgrade_dialog", &DialogsConfig::UpgradeDialogs).Parent("upgrade_dialogs");
}
void DialogsConfig::OnAfterParsing() {
    for (DialogInfo& dialog : Dialogs)
        for (PhraseInfo& phrase : dialog.Phrases)
            if (std::ranges::none_of(phrase.Characters, &GameCharacterInfo::Active) &&
                !phrase.Characters.empty())
                phrase.Characters.front().Active = true;
}

}  // namespace Zadodir
