#include "framework/utils/EncodingUtils.h"

#include "engine/core/Text.h"
#include "framework/logger/Log.h"
#include "framework/utils/StringTools.h"

namespace Tarvik {

constexpr std::string_view Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

MalformedBase64Exception::MalformedBase64Exception(std::string_view path, int invalidPos,
                                                   std::string_view textPart, const std::exception& reason)
    : WrapperException(Engine::Format("Invalid base64 string at {0} {1} in '{2}', exception: {3}", invalidPos,
                                      textPart, path, std::string(reason.what()))) {}

std::string EncodingUtils::StringToBase64(std::string_view text) {
    std::string out;
    out.reserve((text.size() + 2) / 3 * 4);
    for (size_t i = 0; i < text.size(); i += 3) {
        uint32_t bits = 0;
        for (size_t j = 0; j < 3; ++j)
            bits = bits << 8 | (i + j < text.size() ? static_cast<unsigned char>(text[i + j]) : 0);
        for (size_t j = 0; j < 4; ++j) out += i + j > text.size() ? '=' : Alphabet[bits >> (18 - 6 * j) & 63];
    }
    return out;
}

static std::string Decode(std::string_view base64) {
    std::string out;
    uint32_t bits = 0;
    int count = 0, padding = 0;
    for (char c : base64) {
        if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
        size_t digit = c == '=' ? 0 : Alphabet.find(c);
        if (digit == Alphabet.npos) throw Engine::Error("a character is not one of the 64");
        if (c == '=')
            ++padding;
        else if (padding)
            throw Engine::Error("the text goes on after its end");
        bits = bits << 6 | uint32_t(digit);
        if (++count % 4) continue;
        for (int shift = 16; shift >= 0; shift -= 8) out += char(bits >> shift & 255);
    }
    if (count % 4 || padding > 2) throw Engine::Error("the length is wrong");
    out.resize(out.size() - size_t(padding));
    return out;
}

std::optional<std::string> EncodingUtils::BytesFromBase64(std::string_view base64) try {
    return Decode(base64);
} catch (const Engine::Error&) {
    return {};
}

EncodingResult EncodingUtils::TryToDecodeStringFromBase64(std::string_view base64) {
    try {
        return EncodingResult::Encoded(Engine::ToValidUtf8(Decode(base64)));
    } catch (const std::exception&) {
        return EncodingResult::Failed(std::current_exception());
    }
}

std::string EncodingUtils::TryToDecodeStringFromBase64(std::string base64, std::string_view context,
                                                       bool tryToDecode) {
    if (!tryToDecode) return base64;
    EncodingResult decoded = TryToDecodeStringFromBase64(base64);
    if (decoded.Success()) return decoded.Value;
    int place = GetInvalidBase64CharIndex(base64);
    std::string around = StringFormatter::GetPartAround(base64, place, 50);
    try {
        std::rethrow_exception(decoded.Exception());
    } catch (const std::exception& reason) {
        Log::TraceException(MalformedBase64Exception(context, place, around, reason), true);
    }
    return base64;
}

int EncodingUtils::GetInvalidBase64CharIndex(std::string_view value) {
    for (int i = 0; i < 2 && value.ends_with('='); ++i) value.remove_suffix(1);
    if (value.empty()) return 0;
    auto wrong = std::find_if_not(value.begin(), value.end(), &IsValidBase64Char);
    return wrong == value.end() ? -1 : int(wrong - value.begin());
}

bool EncodingUtils::IsValidBase64Char(char value) {
    return Alphabet.find(value) != Alphabet.npos;
}

}  // namespace Tarvik
