#include "services/cloud/local/Calendar.h"

#include <map>

#include "engine/app/Runtime.h"

namespace Services {

using Windows = CloudCalendar::Windows;

static CloudCalendar::Source Asked;
static std::map<std::string, Windows> Told;

static void ForgetAtEnd() {
    Engine::Runtime::Current().AtEnd([] {
        Asked = nullptr;
        Told.clear();
    });
}

void CloudCalendar::Use(const Source& source) {
    ForgetAtEnd();
    Asked = source;
}

void CloudCalendar::Set(const std::string& name, Windows windows) {
    if (Told.empty()) ForgetAtEnd();
    Told[name] = std::move(windows);
}

static std::optional<Windows> Find(const std::string& name) {
    const auto told = Told.find(name);
    std::optional<Windows> windows;
    if (told != Told.end())
        windows = told->second;
    else if (Asked)
        windows = Asked(name);
    if (windows) std::ranges::sort(*windows, {}, &CloudCalendar::Window::Start);
    return windows;
}

bool CloudCalendar::Has(const std::string& name) {
    return Find(name).has_value();
}

std::optional<CloudCalendar::Window> CloudCalendar::StartingAt(const std::string& name, int64_t start) {
    for (const Window& window : Find(name).value_or(Windows()))
        if (window.Start == start) return window;
    return std::nullopt;
}

std::optional<CloudCalendar::Window> CloudCalendar::Latest(const std::string& name, int64_t now) {
    std::optional<Window> latest;
    for (const Window& window : Find(name).value_or(Windows()))
        if (window.Start <= now && !(latest && now < latest->End)) latest = window;
    return latest;
}

}  // namespace Services
