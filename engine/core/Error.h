// Error, the base class of the engine's exceptions, and ParseError.
#pragma once

#include <stdexcept>
#include <string>

namespace Engine {

class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// A text that can't be read. Shows as "foods.xml:12:5: what is wrong"; lines and columns count from 1.
class ParseError : public Error {
public:
    ParseError(const std::string& source, int line, int column, const std::string& what)
        : Error(source + ":" + std::to_string(line) + ":" + std::to_string(column) + ": " + what),
          _line(line),
          _column(column) {}

    int Line() const { return _line; }
    int Column() const { return _column; }

private:
    int _line, _column;
};

}  // namespace Engine
