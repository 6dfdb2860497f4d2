/*
 * Sends the log's lines and exceptions to the console and repeats them for several handlers at
 * once. The console handler builds one text from tag name and message, writes it with a level
 * chosen from the line's type, and then hands the crash-report logger its copy if there is one.
 * The composite handler passes each call on to its handlers in list order.
 */
#include "framework/logger/TraceHandlers.h"

#include "engine/core/Join.h"
#include "engine/platform/Console.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

// Types without a case of their own count as errors, so a new LogType shows as an error until it
// gets a case here.
static Engine::ConsoleLevel LevelOf(LogType type) {
    switch (type) {
        case LogType::Log:
            return Engine::ConsoleLevel::Plain;
        case LogType::Warning:
            return Engine::ConsoleLevel::Warning;
        default:
            return Engine::ConsoleLevel::Error;
    }
}

void ConsoleTraceHandler::Trace(int tag, LogType type, const LogContext& context, std::string_view message) {
    if (tag == LogTag::System) return;
    std::string line = _utility.GetName(tag);
    // A tag with an empty name adds no colon: "Utils" and "done" give "Utils: done", an empty name
    // gives "done".
    if (!line.empty()) line += ": ";
    line += message;
    Engine::Console::Write({LevelOf(type), std::move(line), context.Name()});
    // The copy is the bare message, without the tag's name.
    if (_extendedLogger) _extendedLogger->TraceMessage(type, message);
}

// The second call gets the wrapper, which passes the check, so the recursion ends after one step.
void ConsoleTraceHandler::TraceException(const std::exception& exception, bool important) {
    // Only a WrapperException has a stack, so other exceptions are wrapped.
    if (!dynamic_cast<const WrapperException*>(&exception))
        return TraceException(WrapperException::Wrap(exception), important);
    LoggedException logged{ShortTypeName(typeid(exception)), exception.what(), DescribeException(exception)};
    Engine::Console::Error(logged.Text);
    if (_extendedLogger) _extendedLogger->TraceException(logged, important);
}

void CompositeTraceHandler::Init() {
    for (auto& handler : _handlers) handler->Init();
}
void CompositeTraceHandler::Trace(int tag, LogType type, std::string_view message) {
    for (auto& handler : _handlers) handler->Trace(tag, type, message);
}
void CompositeTraceHandler::Trace(int tag, LogType type, const LogContext& context,
                                  std::string_view message) {
    for (auto& handler : _handlers) handler->Trace(tag, type, context, message);
}
void CompositeTraceHandler::TraceException(const std::exception& exception, bool important) {
    for (auto& handler : _handlers) handler->TraceException(exception, important);
}
std::string CompositeTraceHandler::ToString() const {
    return "[" + Engine::Join(_handlers, ", ", &ITraceHandler::ToString) + "]";
}

}  // namespace Tarvik
