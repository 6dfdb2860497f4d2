// Base of the framework's exceptions: a message, the failure that caused it, and the stack.
#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/Error.h"

namespace Tarvik {

class WrapperException : public Engine::Error {
public:
    explicit WrapperException(const std::string& message, std::exception_ptr inner = nullptr);
    explicit WrapperException(std::exception_ptr inner);

    // Wraps a failure that has no stack of its own, and stores the present stack. If the `catch` block of
    // `failure` calls this, `Inner` holds the exception itself, otherwise only its message.
    static WrapperException Wrap(const std::exception& failure);

    const std::exception_ptr& Inner() const { return _inner; }
    std::string StackTrace() const;

private:
    std::exception_ptr _inner;
    std::vector<void*> _frames;
};

class InvocationException : public WrapperException {
public:
    InvocationException(std::string_view methodName, std::exception_ptr inner);
};

class InvalidArgumentException : public WrapperException {
public:
    InvalidArgumentException(std::string_view argument, std::string_view reason,
                             std::string_view context = {});
    static InvalidArgumentException Null(std::string_view argument, std::string_view context = {});
    static InvalidArgumentException Empty(std::string_view argument, std::string_view context = {});
    static std::string FormatMessage(std::string_view argument, std::string_view reason,
                                     std::string_view context);
};

// The class name without its namespace.
std::string ShortTypeName(std::type_index type);

// Type and message; for a WrapperException also the failure that caused it, and the stack.
std::string DescribeException(const std::exception& failure);

}  // namespace Tarvik
