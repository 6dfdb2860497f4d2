#include "game/meta/upgrades/UpgradeDialogHandler.h"

#include "engine/core/Random.h"
#include "game/core/basics/ObjectTools.h"
#include "game/core/locale/LocaleController.h"
#include "game/core/locale/Plurals.h"
#include "game/core/state/GameState.h"
#include "game/messages/AppEvents.h"
#include "game/messages/UpgradeEvents.h"
#include "game/meta/upgrades/UpgradeManager.h"
#include "game/room/dialogs/DialogsConfig.h"
#include "game/room/dialogs/UpgradeDialogCharacter.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

using Engine::Promise;
using Engine::Ref;
using Event = UpgradeDialogEventType;
using Texts = UpgradeDialogHandler::Texts;

void UpgradeDialogHandler::Describe(Engine::Fields<UpgradeDialogHandler>& f) {
    PARTS(f, DialogText, CharacterRoot);
}

// ---- As the window opens and closes ------------------------------------------------------------------

UpgradeDialogHandler::UpgradeDialogHandler() = default;

void UpgradeDialogHandler::Init() {
    _subscriptions.When<UpgradeItem_Selected>(this, &UpgradeDialogHandler::OnItemSelected);
    _subscriptions.When<Upgrade_FilterTabSelected>(this, &UpgradeDialogHandler::OnFilterTabSelected);
    _subscriptions.When<Upgrade_DeliveryStart>(this, &UpgradeDialogHandler::OnDeliveryStart);
    _subscriptions.When<UpgradeItem_TapLockItem>(this, &UpgradeDialogHandler::OnTapLockItem);
    _subscriptions.When<Upgrade_DeliveryComplete>(this, &UpgradeDialogHandler::OnDeliveryComplete);
    _subscriptions.When<Upgrade_PuzzleTabSelected>(this, &UpgradeDialogHandler::OnPuzzleTabSelected);
    _subscriptions.When<Upgrade_CompleteChunksAnimation>(this, &UpgradeDialogHandler::OnChunksTurned);
    _subscriptions.When<Settings_LanguageChanged>(this, &UpgradeDialogHandler::ForgetTexts);
    _isInit = Enabled = true;
    RemoveCharacter();
    if (_lastUpgradeDialogInfo) SetupEmotion(_lastUpgradeDialogInfo, _lastPhraseIndex);
}

void UpgradeDialogHandler::DeInit() {
    _lastText.clear();
    _isInit = Enabled = false;
    _subscriptions.End();
    RemoveCharacter();
    ForgetTexts();  // the language may change before the window opens again
}

// ---- The character -----------------------------------------------------------------------------------

void UpgradeDialogHandler::RemoveCharacter() {
    if (!_upgradeDialogCharacter) return;
    _upgradeDialogCharacter->DeInit();
    _upgradeDialogCharacter->Owner().Destroy();
    _upgradeDialogCharacter = nullptr;
}

UpgradeDialogHandler::Character UpgradeDialogHandler::AddCharacter(const Character& sample) {
    if (!_isInit) return nullptr;
    if (!_upgradeDialogCharacter && sample) {
        _upgradeDialogCharacter = &CreateInstance(*sample, CharacterRoot);
        _upgradeDialogCharacter->Init();
    }
    return _upgradeDialogCharacter;
}

Promise<UpgradeDialogHandler::Character> UpgradeDialogHandler::GetUpgradeDialogCharacter() {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (_upgradeDialogCharacter || !upgrades) return Promise<Character>::Resolved(_upgradeDialogCharacter);
    const Ref<UpgradeDialogHandler> self = this;
    return upgrades->GetUpgradeDialogCharacterPrefabAsync().Then(
        [self](const UpgradeManager::TemplateAsset& sample) {
            return self ? self->AddCharacter(sample ? sample->Get<UpgradeDialogCharacter>() : Character())
                        : Character();
        });
}

void UpgradeDialogHandler::SetupEmotion(const std::shared_ptr<const UpgradeDialogInfo>& dialog,
                                        int32_t phraseIndex) {
    _lastUpgradeDialogInfo = dialog;
    _lastPhraseIndex = phraseIndex;
    const Ref<UpgradeDialogHandler> self = this;
    GetUpgradeDialogCharacter().Then([self, dialog, phraseIndex](const Character& character) {
        if (character)
            character->SetupEmotion(*dialog, phraseIndex);
        else if (self && self->_isInit)
            Tarvik::Log::TraceError(GameLogTag::Window, "UpgradeDialogHandler: character not found");
    });
}

// ---- Phrases -----------------------------------------------------------------------------------------

static std::string KeyOf(Event eventType, const UpgradeDialogHandler::Info& upgrade) {
    const std::string name = Engine::EnumName(eventType);
    return eventType == Event::ConcreteUpgradeItemClick && upgrade ? name + "_" + upgrade->Name : name;
}

Texts UpgradeDialogHandler::FindTextNodes(const std::string& id) {
    Texts texts;
    for (std::string node;
         LocaleController::CanTranslate(node = id + ".Text_" + std::to_string(texts.size()));)
        texts.push_back(LocaleController::Translate(node));
    return texts;
}

Texts UpgradeDialogHandler::FindTextNodes(Event eventType, const Info& upgrade) const {
    const std::string key = "." + KeyOf(eventType, upgrade);
    Texts texts = FindTextNodes("Restaurants.Common.UpgradeDialogs" + key);
    if (const Ref<UpgradeManager> upgrades = UpgradeManager::Instance(); upgrades && texts.empty())
        texts =
            FindTextNodes(Engine::Format("Restaurants.{0}.UpgradeDialogs", upgrades->RestaurantName()) + key);
    return texts;
}

static int64_t WholeSeconds(const UpgradeLevelInfo& level) {
    return level.CookingTime.Span / Engine::TicksPerSecond;
}

std::string UpgradeDialogHandler::FormatText(std::string text, const Info& upgrade) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return LocaleController::NoText;
    if (!upgrade) return text;
    const UpgradeManager::LevelInfo now = upgrades->GetCurrentUpgradeLevelInfo(upgrade),
                                    next = upgrades->GetNextUpgradeLevelInfo(upgrade);
    const auto fill = [&](const char* place, const std::string& value) {
        text = Engine::Replace(text, place, value);
    };
    fill("{upgrade_name}", upgrades->GetLocaleUpgradeName(upgrade->Name));
    if (upgrades->CheckGroup(upgrade, UpgradesGroup::Time)) {
        fill("{Speed_now}", std::to_string(WholeSeconds(*now)));
        fill("{Speed_new}", std::to_string(WholeSeconds(*next)));
    } else {
        fill("{Cost_now}", std::to_string(now->FoodPrice));
        fill("{Cost_new}", std::to_string(next->FoodPrice));
    }
    return ChoosePlurals(text, LocaleController::CurrentLanguage());
}

// True if a phrase can tell how many seconds the upgrade saves: with the next level, and after a delivery also with the
// present one, which may only have brought more portions.
static bool SavesSeconds(Event eventType, const UpgradeDialogHandler::Info& upgrade) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades->CheckGroup(upgrade, UpgradesGroup::Time)) return true;
    const int32_t level = upgrades->GetCurrentUpgradeLevel(upgrade->Name);
    const auto seconds = [&](int32_t at) {
        return WholeSeconds(*upgrades->GetUpgradeLevelInfo(upgrade, at));
    };
    return seconds(level + 1) < seconds(level) &&
           (eventType != Event::CompleteUpgradeMachine || seconds(level) < seconds(level - 1));
}

// The phrase `last` is only repeated if no other one fits.
static int32_t ChoosePhrase(const Texts& texts, const std::string& last, bool withFigures) {
    std::vector<int32_t> fitting;
    for (size_t i = 0; i < texts.size(); ++i)
        if (withFigures || texts[i].find("_new}") == std::string::npos)
            fitting.push_back(static_cast<int32_t>(i));
    if (fitting.size() > 1) std::erase_if(fitting, [&](int32_t i) { return texts[i] == last; });
    return fitting.empty() ? 0
                           : fitting[Engine::Random::Current().Int(0, static_cast<int32_t>(fitting.size()))];
}

void UpgradeDialogHandler::SetupDialog(Event eventType, const Info& upgrade) {
    Texts& texts = _texts[KeyOf(eventType, upgrade)];
    if (texts.empty()) texts = FindTextNodes(eventType, upgrade);
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    const auto dialog = upgrades ? upgrades->GetUpgradeDialogInfo(eventType, upgrade) : nullptr;
    if (!dialog) return;
    if (texts.empty()) return DialogText->SetupText(LocaleController::NoText);
    // Phrases with numbers are avoided if `upgrade` isn't the selected one.
    const bool isShown = upgrade && _lastChosenUpgrade && _lastChosenUpgrade->Name == upgrade->Name;
    const int32_t phrase = ChoosePhrase(texts, _lastText, isShown && SavesSeconds(eventType, upgrade));
    _lastText = texts[phrase];
    DialogText->SetupText(FormatText(_lastText, upgrade));
    SetupEmotion(dialog, phrase);
}

// ---- Events ------------------------------------------------------------------------------------------

void UpgradeDialogHandler::OnItemSelected(const UpgradeItem_Selected& e) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!Enabled || !upgrades || !e.Info) return;
    _lastChosenUpgrade = e.Info;
    if (e.Force) return;
    const std::string& name = e.Info->Name;
    if (upgrades->IsDelivering(name)) return SetupDialog(Event::DeliveredUpgradeItemClick, e.Info);

    Event event = Event::Unknown;
    if (upgrades->IsMaxUpgradeLevel(name))
        event = upgrades->CheckGroup(e.Info, UpgradesGroup::Money) ? Event::MaxUpgradeFood
                                                                   : Event::MaxUpgradeMachine;
    else if (upgrades->GetUpgradeDialogInfo(Event::ConcreteUpgradeItemClick, e.Info))
        event = Event::ConcreteUpgradeItemClick;
    if (upgrades->GetUpgradeDialogInfo(event, e.Info))
        SetupDialog(event, e.Info);
    else
        SetupCurrentFilterTabDialog();
}

void UpgradeDialogHandler::OnFilterTabSelected(const Upgrade_FilterTabSelected& e) {
    if (!Enabled) return;
    _currentFilterTab = e.UpgradesGroup;
    SetupCurrentFilterTabDialog();
}

void UpgradeDialogHandler::SetupCurrentFilterTabDialog() {
    using enum UpgradesGroup;
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!upgrades) return;
    const auto say = [this](Event event) { SetupDialog(event, _lastChosenUpgrade); };
    const UpgradesGroup tab = _currentFilterTab;
    if (upgrades->IsAllUpgraded(None)) return say(Event::UpgradeAll);
    if (upgrades->IsAllUpgraded(tab)) {
        if (tab != Recommended) say(tab == Time ? Event::UpgradeAllMachines : Event::UpgradeAllFoods);
        return;
    }
    if (tab == Recommended) say(Event::RecommendedTabClick);
    if (tab == Money) say(Event::MoneyTabClick);
    if (tab == Time) say(Event::TimeTabClick);
}

void UpgradeDialogHandler::OnDeliveryStart(const Upgrade_DeliveryStart& e) {
    if (const Ref<UpgradeManager> upgrades = UpgradeManager::Instance(); Enabled && upgrades && e.UpgradeInfo)
        SetupDialog(Event::DeliveredUpgradeItemClick, upgrades->GetUpgradeInfo(e.UpgradeInfo->Name));
}
void UpgradeDialogHandler::OnTapLockItem(const UpgradeItem_TapLockItem& e) {
    if (Enabled) SetupDialog(Event::LockUpgradeItemClick, e.Info);
}

void UpgradeDialogHandler::OnDeliveryComplete(const Upgrade_DeliveryComplete& e) {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!Enabled || !upgrades || !e.UpgradeInfo) return;
    const Info upgrade = upgrades->GetUpgradeInfo(e.UpgradeInfo->Name);
    if (!upgrade) return;
    const bool isTime = upgrades->CheckGroup(upgrade, UpgradesGroup::Time),
               isMoney = upgrades->CheckGroup(upgrade, UpgradesGroup::Money);
    const bool isLast = upgrades->IsMaxUpgradeLevel(upgrade->Name);
    if (isTime && upgrades->IsAllUpgraded(UpgradesGroup::Time))
        SetupDialog(Event::UpgradeAllMachines, upgrade);
    else if (isMoney && upgrades->IsAllUpgraded(UpgradesGroup::Money))
        SetupDialog(Event::UpgradeAllFoods, upgrade);
    else if (isTime)
        SetupDialog(isLast ? Event::MaxUpgradeMachine : Event::CompleteUpgradeMachine, upgrade);
    else if (!isLast)
        SetupDialog(Event::CompleteUpgrade, upgrade);
    else if (isMoney)
        SetupDialog(Event::MaxUpgradeFood, upgrade);
}

void UpgradeDialogHandler::OnPuzzleTabSelected() {
    if (const Ref<UpgradeManager> upgrades = UpgradeManager::Instance(); Enabled && upgrades)
        SetupDialog(upgrades->IsAllPuzzleChunksWasShown() ? Event::PuzzleComplete : Event::PuzzleTabClick,
                    nullptr);
}

void UpgradeDialogHandler::OnChunksTurned() {
    const Ref<UpgradeManager> upgrades = UpgradeManager::Instance();
    if (!Enabled || !upgrades) return;
    const size_t turned = upgrades->GetShownPuzzleChunks().size(), all = upgrades->GetUpgradesInfo().size();
    if (turned <= 1) SetupDialog(Event::OpenFirstPuzzleChunk, nullptr);
    if (turned + 1 == all) SetupDialog(Event::OpenPenultimatePuzzleChunk, nullptr);
    if (turned >= all) SetupDialog(Event::PuzzleComplete, nullptr);
}

}  // namespace Zadodir
