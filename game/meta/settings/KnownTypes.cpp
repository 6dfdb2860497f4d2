// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"
#include "game/meta/settings/LanguagesWindow.h"
#include "game/meta/settings/NameWindow.h"
#include "game/meta/settings/SettingsUI.h"
#include "game/meta/settings/SettingsWindow.h"
#include "game/meta/settings/StartScreenSettings.h"

namespace Zadodir {

void RegisterMetaSettingsTypes() {
    ADD_TYPES(SettingsWindow, SettingsUI, StartScreenSettings, NameWindow, LanguagesWindow,
              LanguageOptionView);
}

}  // namespace Zadodir
