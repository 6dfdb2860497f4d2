/*
 * Writes the translated version text, filled with the publisher's version, into the label once at
 * the start; without a VelkManager the label is left as it is.
 */
#include "game/ui/text/VersionLabel.h"

#include "game/core/locale/LocaleController.h"
#include "game/publisher/VelkManager.h"
#include "game/ui/widgets/TextWrapper.h"

namespace Zadodir {

void VersionLabel::Describe(Engine::Fields<VersionLabel>& f) {
    f.Value("Label", &VersionLabel::TextWrapper).Required();
}

void VersionLabel::Started() {
    if (Engine::Ref<VelkManager> publisher = VelkManager::Instance())
        TextWrapper->SetupText(
            LocaleController::TranslateFormat("UI.Common.Version", publisher->GetVersion()));
}

}  // namespace Zadodir
