/*
 * Builds exceptions that remember both the failure behind them and the calls present at their
 * making, and turns such chains into text. The constructors store the inner failure and the frames
 * once; the frames become readable lines only when a trace is asked for. `DescribeException` then
 * walks from wrapper to inner failure by rethrowing each stored pointer. Rethrowing is also how
 * the other functions here look into a `std::exception_ptr`, which gives no direct access to its
 * object.
 */
#include "framework/utils/WrapperException.h"

#include "engine/core/Referable.h"
#include "engine/core/Text.h"
#include "engine/platform/StackTrace.h"

namespace Tarvik {

// Must catch by reference, so that `typeid` sees the class that was really thrown and not
// `std::exception`. A null pointer and a thrown value outside `std::exception` both end as
// "unknown".
static std::string NameOfInner(const std::exception_ptr& inner) {
    try {
        if (inner) std::rethrow_exception(inner);
    } catch (const std::exception& failure) {
        return ShortTypeName(typeid(failure));
    } catch (...) {
    }
    return "unknown";
}

WrapperException::WrapperException(const std::string& message, std::exception_ptr inner)
    : Error(message), _inner(std::move(inner)), _frames(Engine::PresentCalls(1)) {}

// The base class is built first, so the name is taken from the parameter `inner`, not from
// `_inner`, which doesn't exist yet at that point.
WrapperException::WrapperException(std::exception_ptr inner)
    : Error(Engine::Format("Exception of type '{0}' with missing stacktrace (trace frames recorded).",
                           NameOfInner(inner))),
      _inner(inner),
      _frames(Engine::PresentCalls(1)) {}

// Carries the message of an exception that was made but not thrown, and so has no std::exception_ptr.
class NeverThrown : public Engine::Error {
public:
    using Error::Error;
};

WrapperException WrapperException::Wrap(const std::exception& failure) {
    // Rethrows the exception now being handled, just to learn its address. Without a `catch` block
    // at work there is nothing to rethrow, and the message alone is kept.
    if (std::exception_ptr caught = std::current_exception()) try {
            std::rethrow_exception(caught);
        } catch (const std::exception& same) {
            // Equal addresses prove that `failure` is the exception being handled. One that was
            // built inside the `catch` block of another has a different address and must not be
            // mistaken for it.
            if (&same == &failure) return WrapperException(caught);
        } catch (...) {
        }
    // The outer text names the real type of `failure`, since the stored inner exception is a
    // `NeverThrown` that carries only its message.
    WrapperException wrapped(
        Engine::Format("Exception of type '{0}' with missing stacktrace (trace frames recorded).",
                       ShortTypeName(typeid(failure))),
        std::make_exception_ptr(NeverThrown(failure.what())));
    return wrapped;
}

// Gives one line for each frame, each with its own line end; without frames the text is empty.
std::string WrapperException::StackTrace() const {
    std::string trace;
    for (void* frame : _frames) trace += "   at " + Engine::NameOfPlace(frame) + "\n";
    return trace;
}

InvocationException::InvocationException(std::string_view methodName, std::exception_ptr inner)
    : WrapperException("Failed to call '" + std::string(methodName) + "'", std::move(inner)) {}

// `FormatMessage` is static, so it can run before the base class exists. No inner failure is
// passed, so `Inner` is null here.
InvalidArgumentException::InvalidArgumentException(std::string_view argument, std::string_view reason,
                                                   std::string_view context)
    : WrapperException(FormatMessage(argument, reason, context)) {}

InvalidArgumentException InvalidArgumentException::Null(std::string_view argument, std::string_view context) {
    return {argument, "null", context};
}
InvalidArgumentException InvalidArgumentException::Empty(std::string_view argument,
                                                         std::string_view context) {
    return {argument, "empty", context};
}

// For "id" and "null" this gives "Argument 'id' is null.", and with the context "Load" it gives
// "Argument 'id' is null for 'Load'."
std::string InvalidArgumentException::FormatMessage(std::string_view argument, std::string_view reason,
                                                    std::string_view context) {
    if (context.empty()) return Engine::Format("Argument '{0}' is {1}.", argument, reason);
    return Engine::Format("Argument '{0}' is {1} for '{2}'.", argument, reason, context);
}

std::string ShortTypeName(std::type_index type) {
    std::string name = Engine::ReadableName(type.name());
    // Template arguments may contain "::", too, so the search begins before them.
    size_t arguments = name.find('<');
    // For "A::B<C::D>" the "<" is at 4, the last "::" up to there is at 1, and "B<C::D>" remains.
    // Without a "<", `arguments` is `npos` and the whole name is searched.
    size_t scope = name.rfind("::", arguments);
    return scope == name.npos ? name : name.substr(scope + 2);
}

// Calls itself for the inner failure, so a chain of wrappers is followed down to a failure that
// isn't a wrapper or has no inner one. Each wrapper's stack comes after the text of its inner
// failure, so the stack of the innermost wrapper is printed first.
std::string DescribeException(const std::exception& failure) {
    std::string text = ShortTypeName(typeid(failure)) + ": " + failure.what();
    auto* wrapper = dynamic_cast<const WrapperException*>(&failure);
    if (!wrapper) return text;
    if (wrapper->Inner()) try {
            std::rethrow_exception(wrapper->Inner());
        } catch (const std::exception& inner) {
            text += "\n ---> " + DescribeException(inner);
        } catch (...) {
            text += "\n ---> unknown";
        }
    return text + "\n" + wrapper->StackTrace();
}

}  // namespace Tarvik
