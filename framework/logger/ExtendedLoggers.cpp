#include "framework/logger/ExtendedLoggers.h"

#include "engine/platform/Console.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

ExtendedInfo ExtendedInfo::ApplyMainThreadKeys(const ExtendedInfo& info) {
    ExtendedInfo applied{info.IndependentKeyValues, {}};
    for (const auto& [key, getter] : info.MainThreadKeyValues) try {
            if (!applied.IndependentKeyValues.try_emplace(key, getter()).second)
                throw WrapperException("The key '" + key + "' is there already");
        } catch (const std::exception& failure) {
            Engine::Console::Error(DescribeException(failure));
        }
    return applied;
}

void CompositeExtendedLogger::TraceMessage(LogType type, std::string_view message) {
    for (const auto& logger : _loggers) logger->TraceMessage(type, message);
}
void CompositeExtendedLogger::TraceException(const LoggedException& exception, bool important) {
    for (const auto& logger : _loggers) logger->TraceException(exception, important);
}

LogInitializer::MessageCallback LogInitializer::LogCallback(int logTag) {
    return [logTag](LogType type, std::string_view message) {
        if (type == LogType::Error) Log::TraceError(logTag, message);
    };
}
LogInitializer::FormatCallback LogInitializer::LogFormatCallback(int logTag) {
    return [logTag](LogType type, std::string_view format, std::span<const Engine::TextArgument> values) {
        if (type == LogType::Error) Log::TraceError(logTag, Log::FillText(format, values));
    };
}
LogInitializer::ExceptionCallback LogInitializer::LogExceptionCallback() {
    return [](const std::exception& exception) { Log::TraceException(exception, true); };
}

}  // namespace Tarvik
