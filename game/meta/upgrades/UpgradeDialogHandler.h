// Lets a character comment on what happens in the upgrades window.
#pragma once

#include <map>

#include "engine/object/Component.h"
#include "engine/time/Promise.h"
#include "framework/events/Subscriptions.h"

namespace Zadodir {

class TextWrapper;
class UpgradeDialogCharacter;
struct UpgradeDialogInfo;
struct UpgradeInfo;
struct UpgradeItem_Selected;
struct UpgradeItem_TapLockItem;
struct Upgrade_DeliveryComplete;
struct Upgrade_DeliveryStart;
struct Upgrade_FilterTabSelected;
enum class UpgradeDialogEventType : int32_t;
enum class UpgradesGroup : int32_t;

class UpgradeDialogHandler final : public Engine::Component {
public:
    using Info = std::shared_ptr<const UpgradeInfo>;
    using Texts = std::vector<std::string>;

    // ---- Set by the template
    Engine::Ref<TextWrapper> DialogText;
    Engine::Ref<Engine::Object> CharacterRoot;

    bool Enabled = false;  // false: the character doesn't comment on events

    UpgradeDialogHandler();

    // Called when the upgrades window opens and closes.
    void Init();
    void DeInit();

    // Shows a phrase for the event, if the restaurant has an `UpgradeDialogInfo` for it.
    void SetupDialog(UpgradeDialogEventType eventType, const Info& upgrade);
    void SetupCurrentFilterTabDialog();
    void SetupEmotion(const std::shared_ptr<const UpgradeDialogInfo>& dialog, int32_t phraseIndex);
    // May resolve with null, for example if the window was closed meanwhile.
    Engine::Promise<Engine::Ref<UpgradeDialogCharacter>> GetUpgradeDialogCharacter();

    Texts FindTextNodes(UpgradeDialogEventType eventType, const Info& upgrade) const;
    static Texts FindTextNodes(const std::string& id);  // the texts `id`.Text_0, `id`.Text_1 …
    static std::string FormatText(std::string text, const Info& upgrade);

    static void Describe(Engine::Fields<UpgradeDialogHandler>& f);

private:
    using Character = Engine::Ref<UpgradeDialogCharacter>;

    void OnItemSelected(const UpgradeItem_Selected& e);
    void OnFilterTabSelected(const Upgrade_FilterTabSelected& e);
    void OnDeliveryStart(const Upgrade_DeliveryStart& e);
    void OnDeliveryComplete(const Upgrade_DeliveryComplete& e);
    void OnTapLockItem(const UpgradeItem_TapLockItem& e);
    void OnPuzzleTabSelected();
    void OnChunksTurned();
    void ForgetTexts() { _texts.clear(); }
    Character AddCharacter(const Character& sample);
    void RemoveCharacter();

    std::map<std::string, Texts> _texts;  // in the present language
    std::string _lastText;
    Character _upgradeDialogCharacter;
    std::shared_ptr<const UpgradeDialogInfo> _lastUpgradeDialogInfo;
    int32_t _lastPhraseIndex = -1;
    Info _lastChosenUpgrade;
    UpgradesGroup _currentFilterTab{};
    bool _isInit = false;
    Tarvik::Subscriptions _subscriptions;
};

}  // namespace Zadodir
