// A character who comments on what the player does in the upgrades window.
#pragma once

#include "game/room/dialogs/DialogCharactersLayout.h"

namespace Zadodir {

class UpgradeDialogCharacter final : public Engine::Component {
public:
    std::string Character;
    Engine::Ref<Zadodir::DialogCharactersLayout> DialogCharactersLayout;

    void Init();
    void DeInit();
    void SetupEmotion(const UpgradeDialogInfo& upgradeDialogInfo, int32_t phraseIndex);
    void ShowCharacter(const std::string& emotion);

    static void Describe(Engine::Fields<UpgradeDialogCharacter>& f);

private:
    std::string _restaurant;
    bool _isInit = false;
};

}  // namespace Zadodir
