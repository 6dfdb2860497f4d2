#include "game/core/locale/TimeTexts.h"

#include "game/core/locale/LocaleController.h"

namespace Zadodir {

TimeText GetTimeText(Tarvik::TimeDelta time, int fieldsAmount, TimePrecision precision) {
    constexpr const char* Names[] = {"Days", "Hours", "Minutes", "Seconds"};
    Tarvik::TimeDelta::Parts parts = time.GetParts();
    const int values[] = {parts.Days, parts.Hours, parts.Minutes, parts.Seconds};
    int first = 0;
    while (first < 3 && values[first] <= 0) ++first;
    int most = std::clamp(int(precision) + 1 - first, 1, std::max(fieldsAmount, 1));

    TimeText text;
    for (int i = first; i < 4 && i < first + most && (i == first || values[i] > 0); ++i) {
        // The id names the smallest unit first, as "UI.Time.MinutesHours", but the numbers begin with the largest.
        text.Id = Names[i] + text.Id;
        text.Numbers.push_back(values[i]);
    }
    text.Id = "UI.Time." + text.Id;
    return text;
}

std::string GetTimeString(Tarvik::TimeDelta time, int fieldsAmount, TimePrecision precision) {
    TimeText text = GetTimeText(time, fieldsAmount, precision);
    std::vector<Engine::TextArgument> numbers(text.Numbers.begin(), text.Numbers.end());
    return LocaleController::TranslateFormat(text.Id, numbers);
}

}  // namespace Zadodir
