#include "framework/logger/Log.h"

#include "engine/platform/Console.h"
#include "framework/logger/LogUtility.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

// Catches failures of the log itself, so that the code that logs can go on.
template <class F>
static void Guarded(const F& write) {
    try {
        write();
    } catch (const std::exception& failure) {
        Engine::Console::Error(std::string("The log failed: ") + failure.what());
    }
}

bool Log::IsTraceRequired(LogType type, int tag) {
    return IsMandatoryType(type) || (LogUtility::IsTypeRequired(type) && LogUtility::IsTagRequired(tag));
}

void Log::Trace(int tag, LogType type, std::string_view message) {
    Guarded([&] {
        if (IsTraceRequired(type, tag)) LogUtility::Handler()->Trace(tag, type, message);
    });
}

void Log::Trace(int tag, LogType type, const LogContext& context, std::string_view message) {
    Guarded([&] {
        if (IsTraceRequired(type, tag)) LogUtility::Handler()->Trace(tag, type, context, message);
    });
}

void Log::Write(const std::exception& exception, bool important) {
    Guarded([&] { LogUtility::Handler()->TraceException(exception, important); });
}

std::exception_ptr Log::TraceException(std::exception_ptr exception, bool important) {
    if (exception) try {
            std::rethrow_exception(exception);
        } catch (const std::exception& failure) {
            Write(failure, important);
        } catch (...) {
            Write(WrapperException("A failure of an unknown kind"), important);
        }
    return exception;
}

void Log::TraceErrorIfNull(int tag, std::string_view objectName, const Engine::AnyRef& object,
                           const LogContext& context) {
    if (!object) TraceErrorFormat(tag, context, "Missing {0}", objectName);
}

std::string Log::FillText(std::string_view format, std::span<const Engine::TextArgument> arguments) {
    try {
        return Engine::FormatText(format, arguments);
    } catch (const std::exception& failure) {
        return Unfilled(format, failure);
    }
}

std::string Log::Unfilled(std::string_view format, const std::exception& failure) {
    Engine::Console::Error(std::string("A log line does not fit its values: ") + failure.what());
    return std::string(format);
}

}  // namespace Tarvik
