// Logs what the template of the advert window lacks.
#pragma once

#include "engine/object/Component.h"
#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik::ValidateHelper {

bool ValidateReference(const Engine::Component& ctx, const IInternalAdSystem& adSystem,
                       const Engine::AnyRef& reference, std::string_view referenceName);

}  // namespace Tarvik::ValidateHelper
