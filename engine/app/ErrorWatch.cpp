#include "engine/app/ErrorWatch.h"

#include "engine/platform/Console.h"

namespace Engine {

ErrorWatch::ErrorWatch() {
    Console::SetNotice([this](const ConsoleLine& line) {
        std::lock_guard guard(_lock);
        if (line.Level == ConsoleLevel::Error) _errors.push_back(line.Text);
    });
}

ErrorWatch::~ErrorWatch() {
    Console::SetNotice({});
}

void ErrorWatch::Announce(std::string part) {
    std::lock_guard guard(_lock);
    _announced.push_back(std::move(part));
}

static bool Fits(const std::string& error, const std::string& part) {
    return error.find(part) != error.npos;
}

std::string ErrorWatch::Surprise() const {
    std::lock_guard guard(_lock);
    for (const std::string& error : _errors)
        if (std::ranges::none_of(_announced, [&](auto& part) { return Fits(error, part); })) return error;
    return {};
}

std::string ErrorWatch::Missing() const {
    std::lock_guard guard(_lock);
    for (const std::string& part : _announced)
        if (std::ranges::none_of(_errors, [&](auto& error) { return Fits(error, part); })) return part;
    return {};
}

}  // namespace Engine
