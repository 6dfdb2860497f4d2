/*
 * Logs a text that can't be read as an enum value, without throwing.
 */
#include "framework/utils/EnumFactory.h"

#include "framework/logger/Log.h"

namespace Tarvik {

void EnumParseException::Trace(std::string_view text, std::type_index enumType) {
    Log::TraceException(EnumParseException(text, ShortTypeName(enumType)), true);
}

}  // namespace Tarvik
