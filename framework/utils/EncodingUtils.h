// Encodes texts as Base64 and decodes them.
#pragma once

#include <string>
#include <string_view>

#include "framework/utils/Result.h"

namespace Tarvik {

class MalformedBase64Exception final : public WrapperException {
public:
    MalformedBase64Exception(std::string_view path, int invalidPos, std::string_view textPart,
                             const std::exception& reason);
};

class EncodingResult final : public CustomResult {
public:
    static EncodingResult Encoded(std::string value) { return {true, std::move(value), nullptr}; }
    static EncodingResult Failed(std::exception_ptr exception) { return {false, {}, std::move(exception)}; }

    std::string Value;

private:
    EncodingResult(bool success, std::string value, std::exception_ptr exception)
        : CustomResult(success, std::move(exception)), Value(std::move(value)) {}
};

struct EncodingUtils {
    static std::string StringToBase64(std::string_view text);
    static std::optional<std::string> BytesFromBase64(std::string_view base64);
    // Blanks and line ends are skipped.
    static EncodingResult TryToDecodeStringFromBase64(std::string_view base64);
    // Returns the text unchanged when `tryToDecode` is false, or when the text is no Base64, which is logged.
    static std::string TryToDecodeStringFromBase64(std::string base64, std::string_view context,
                                                   bool tryToDecode);

    static int GetInvalidBase64CharIndex(std::string_view value);  // -1: all are valid
    static bool IsValidBase64Char(char value);
};

}  // namespace Tarvik
