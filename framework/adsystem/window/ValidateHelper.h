// Logs the parts that the window's template lacks.
#pragma once

#include "engine/object/Component.h"
#include "framework/adsystem/IInternalAdSystem.h"

namespace Tarvik::ValidateHelper {

bool ValidateReference(const Engine::Component& ctx, const IInternalAdSystem& adSystem,
                       const Engine::AnyRef& reference, std::string_view referenceName);

}  // namespace Tarvik::ValidateHelper
