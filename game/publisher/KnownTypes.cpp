// Registers classes that files in `content/` can name.
#include "engine/data/Type.h"

#include "game/publisher/AuthCertifyWindow.h"
#include "game/publisher/PayBridgeManager.h"
#include "game/publisher/VelkManager.h"

namespace Zadodir {

void RegisterPublisherTypes() {
    ADD_TYPES(AuthCertifyWindow, PayBridgeManager, VelkManager);
}

}  // namespace Zadodir
