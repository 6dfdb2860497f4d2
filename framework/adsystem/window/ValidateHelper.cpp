#include "framework/adsystem/window/ValidateHelper.h"

namespace Tarvik {

bool ValidateHelper::ValidateReference(const Engine::Component& ctx, const IInternalAdSystem& adSystem,
                                       const Engine::AnyRef& reference, std::string_view referenceName) {
    if (reference) return true;
    adSystem.LogFormat(
        LogType::Error,
        "Tarvik.AdSystem.ValidateHelper.ValidateReference '{0}': no reference provided for '{1}'",
        ctx.Owner().Name(), referenceName);
    return false;
}

}  // namespace Tarvik
