// Writes to the log. Plain messages are dropped unless their type and tag are switched on.
#pragma once

#include <string>
#include <string_view>
#include <type_traits>

#include "engine/core/Text.h"
#include "framework/logger/LogTypes.h"

namespace Tarvik {

namespace Detail {
inline std::string FillOne(const Engine::TextArgument& value) {
    std::string text;
    value.AppendTo(text, {});
    return text;
}
template <class T>
auto LogArgument(const T& value) {
    if constexpr (requires { Engine::TextArgument(value); })
        return Engine::TextArgument(value);
    else if constexpr (requires { value.ToString(); })
        return std::string(value.ToString());
    else if constexpr (std::is_enum_v<T>)
        return Engine::EnumName(value);
    else  // optional values and pointers
        return value ? std::string(FillOne(LogArgument(*value))) : std::string();
}
}  // namespace Detail

class Log {
public:
    static void Trace(int tag, std::string_view message) { Trace(tag, LogType::Log, message); }
    static void Trace(int tag, LogType type, std::string_view message);
    static void Trace(int tag, LogType type, const LogContext& context, std::string_view message);
    static void TraceWarning(int tag, std::string_view message) { Trace(tag, LogType::Warning, message); }
    static void TraceWarning(int tag, const LogContext& context, std::string_view message) {
        Trace(tag, LogType::Warning, context, message);
    }
    static void TraceError(int tag, std::string_view message) { Trace(tag, LogType::Error, message); }
    static void TraceError(int tag, const LogContext& context, std::string_view message) {
        Trace(tag, LogType::Error, context, message);
    }

    // "{0}" to "{n}" stand for the values, which are turned into text only when the line is wanted.
    template <class... Args>
    static void TraceFormat(int tag, LogType type, std::string_view format, const Args&... args) {
        if (IsTraceRequired(type, tag)) Trace(tag, type, Fill(format, args...));
    }
    template <class... Args>
    static void TraceFormat(int tag, LogType type, const LogContext& context, std::string_view format,
                            const Args&... args) {
        if (IsTraceRequired(type, tag)) Trace(tag, type, context, Fill(format, args...));
    }
    template <class... Args>
    static void TraceFormat(int tag, std::string_view format, const Args&... args) {
        TraceFormat(tag, LogType::Log, format, args...);
    }
    template <class... Args>
    static void TraceFormat(int tag, const LogContext& context, std::string_view format,
                            const Args&... args) {
        TraceFormat(tag, LogType::Log, context, format, args...);
    }
    template <class... Args>
    static void TraceWarningFormat(int tag, std::string_view format, const Args&... args) {
        TraceFormat(tag, LogType::Warning, format, args...);
    }
    template <class... Args>
    static void TraceWarningFormat(int tag, const LogContext& context, std::string_view format,
                                   const Args&... args) {
        TraceFormat(tag, LogType::Warning, context, format, args...);
    }
    template <class... Args>
    static void TraceErrorFormat(int tag, std::string_view format, const Args&... args) {
        TraceFormat(tag, LogType::Error, format, args...);
    }
    template <class... Args>
    static void TraceErrorFormat(int tag, const LogContext& context, std::string_view format,
                                 const Args&... args) {
        TraceFormat(tag, LogType::Error, context, format, args...);
    }

    // Writes the exception, whichever types and tags are switched on, and returns it so that a caller can
    // throw it.
    template <class E>
    requires std::is_base_of_v<std::exception, E>
    static const E& TraceException(const E& exception, bool important) {
        Write(exception, important);
        return exception;
    }
    static std::exception_ptr TraceException(std::exception_ptr exception, bool important);
    static void TracePromiseException(const std::exception& exception) { Write(exception, true); }

    static void TraceErrorIfNull(int tag, std::string_view objectName, const Engine::AnyRef& object,
                                 const LogContext& context = {});
    template <class C>
    static void TraceErrorIfNullOrEmpty(int tag, const LogContext& context, std::string_view name,
                                        const C* collection) {
        if (!collection || collection->empty())
            TraceErrorFormat(tag, context, "Collection {0} is {1}", name, collection ? "empty" : "null");
    }

    static bool IsTraceRequired(int tag) { return IsTraceRequired(LogType::Log, tag); }
    static bool IsTraceRequired(LogType type, int tag);
    static constexpr bool IsMandatoryType(LogType type) { return type < LogType::Log; }

    // Returns `format` itself when it doesn't fit the values, so that the line is not lost.
    static std::string FillText(std::string_view format, std::span<const Engine::TextArgument> arguments);

private:
    template <class... Args>
    static std::string Fill(std::string_view format, const Args&... args) {
        try {
            return FillWith(format, Detail::LogArgument(args)...);
        } catch (const std::exception& failure) {
            return Unfilled(format, failure);
        }
    }
    template <class... Texts>
    static std::string FillWith(std::string_view format, const Texts&... texts) {
        if constexpr (sizeof...(texts) == 0) return FillText(format, {});
        const Engine::TextArgument list[] = {Engine::TextArgument(texts)..., ""};
        return FillText(format, {list, sizeof...(texts)});
    }
    static std::string Unfilled(std::string_view format, const std::exception& failure);
    static void Write(const std::exception& exception, bool important);
};

}  // namespace Tarvik
