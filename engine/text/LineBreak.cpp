#include "engine/text/LineBreak.h"

namespace Engine {

// Closing marks, and characters that belong to the one before.
static constexpr std::u32string_view NeverFirst =
    U"!%),.:;?]}¢°·’”†‡›»℃‰、。〃々〉》」』】〕〗〙〛〞〟ー゠・ヽヾゝゞ！％），．：；？］｝～｡｣､･…‥—–"
    U"ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶㇰㇱㇲㇳㇴㇵㇶㇷㇸㇹㇺㇻㇼㇽㇾㇿ";
// Opening marks, and characters that belong to the one after.
static constexpr std::u32string_view NeverLast = U"$([{£¥‘“‹«〈《「『【〔〖〘〚〝（［｛｢＄￡￥＃№";

static bool Has(std::u32string_view list, char32_t c) {
    return list.find(c) != list.npos;
}

// Chinese and Japanese characters, beside which a line may break. Korean isn't among them, as it has blanks
// between words.
static bool StandsAlone(char32_t c) {
    return (c >= 0x2E80 && c < 0xA4D0 && !(c >= 0x3130 && c < 0x3190)) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFF70) || (c >= 0x20000 && c < 0x40000);
}

bool CanBreakBetween(char32_t left, char32_t right) {
    if (IsBlank(right)) return false;  // blanks stay at the end of the line
    // A line isn't broken before a dash, nor before a mark that French sets after a blank.
    if (IsBlank(left)) return !Has(U"—–!?:;»", right);
    if (Has(NeverFirst, right) || Has(NeverLast, left)) return false;
    if (left == '-' || left == U'–' || left == U'—') return !(right >= '0' && right <= '9');
    return StandsAlone(left) || StandsAlone(right);
}

}  // namespace Engine
