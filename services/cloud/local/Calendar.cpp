#include "services/cloud/local/Calendar.h"

#include <map>

#include "engine/app/Runtime.h"

namespace Services {

static std::map<std::string, std::vector<CloudCalendar::Window>> Windows;

void CloudCalendar::Set(const std::string& name, std::vector<Window> windows) {
    if (Windows.empty()) Engine::Runtime::Current().AtEnd([] { Windows.clear(); });
    std::ranges::sort(windows, {}, &Window::Start);
    Windows[name] = std::move(windows);
}

bool CloudCalendar::Has(const std::string& name) {
    return Windows.contains(name);
}

std::optional<CloudCalendar::Window> CloudCalendar::StartingAt(const std::string& name, int64_t start) {
    if (const auto known = Windows.find(name); known != Windows.end())
        for (const Window& window : known->second)
            if (window.Start == start) return window;
    return std::nullopt;
}

std::optional<CloudCalendar::Window> CloudCalendar::Latest(const std::string& name, int64_t now) {
    std::optional<Window> latest;
    if (const auto known = Windows.find(name); known != Windows.end())
        for (const Window& window : known->second)
            if (window.Start <= now && !(latest && now < latest->End)) latest = window;
    return latest;
}

}  // namespace Services
