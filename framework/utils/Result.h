// The outcome of a call that can fail, as a value instead of a throw.
#pragma once

#include <exception>
#include <functional>
#include <string_view>
#include <type_traits>

#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

template <class T>
class Result {
public:
    // Null means success; there is no flag beside it.
    std::exception_ptr Exception;

    // This constructor and the next are implicit, so a function can return a plain value or an
    // exception pointer as its Result.
    Result(T value) : _value(std::move(value)) {}
    Result(std::exception_ptr exception) : Exception(std::move(exception)) {}
    static Result Of(T value) { return Result(std::move(value)); }
    static Result Of(std::exception_ptr exception) { return Result(std::move(exception)); }

    bool Success() const { return !Exception; }
    T ValueOrDefault(T fallback) const { return Success() ? _value : fallback; }

private:
    // Stays a default value in a failed result, so T needs a default constructor.
    T _value{};
};

struct EmptyResult {
    std::exception_ptr Exception;

    static EmptyResult Ok() { return {}; }
    static EmptyResult Of(std::exception_ptr exception) { return {std::move(exception)}; }
    bool Success() const { return !Exception; }
};

// Holds success apart from the exception, so a failure can be told without one. Derived classes,
// such as EncodingResult, add the value.
class CustomResult {
public:
    CustomResult(bool success, std::exception_ptr exception)
        : _success(success), _exception(std::move(exception)) {}
    bool Success() const { return _success; }
    const std::exception_ptr& Exception() const { return _exception; }

private:
    bool _success;
    std::exception_ptr _exception;
};

// Calls a function and returns a failed result if it throws. With a method name the failure is logged as well.
class SafeCallWrapper {
public:
    // With an empty method name the failure is not logged. The return type follows from the
    // callable: EmptyResult for void, otherwise a Result of what it returns.
    template <class F>
    static auto Call(F&& act, std::string_view logMethodName) {
        using T = std::invoke_result_t<F>;
        using Answer = std::conditional_t<std::is_void_v<T>, EmptyResult,
                                          Result<std::conditional_t<std::is_void_v<T>, int, T>>>;
        try {
            if constexpr (std::is_void_v<T>)
                return act(), Answer::Ok();
            else
                return Answer::Of(act());
        } catch (...) {
            // Keeps the thrown object alive beyond this block, whatever its type. The log gets it
            // wrapped with the method name, the caller gets the original.
            std::exception_ptr failure = std::current_exception();
            if (!logMethodName.empty())
                Log::TraceException(InvocationException(logMethodName, failure), true);
            return Answer::Of(failure);
        }
    }
};

}  // namespace Tarvik
