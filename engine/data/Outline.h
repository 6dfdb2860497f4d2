// The text format of scenes, templates and data: indented lines of names, keys and values.
//
//     # this line is a comment; further on in a line, " # " begins one
//     Title : TitleBar  text="Pause" at=0,-20      # a name, its kind, and keys with values
//       + Image  sprite=panel colors=[#fff #000]   # "+", "-" or "." can stand at the beginning
//       Rewards                                    # deeper lines belong to the one above them
//         - {kind=coin count=5}
//         - {kind=gem count=1}
//       width=300                                  # without a name: one more key of Title
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Error.h"

namespace Engine {

struct OutlineEntry;

// A text, a list "[a b c]" or a record "{Class key=value}". A record may lack its class or its keys.
struct OutlineValue {
    enum class Kind { Text, List, Record };

    Kind Is = Kind::Text;
    std::string Text;                   // for a record, the name of its class
    std::vector<OutlineEntry> Entries;  // those of a list have no keys
    int Line = 0;

    std::string ToText() const;
};

struct OutlineEntry {
    std::string Key;
    OutlineValue Value;
};

struct OutlineLine {
    char Mark = 0;     // '+', '-', '.' or 0
    std::string Name;  // may be empty behind a "-"
    std::string Kind;  // the name after ":"
    std::vector<OutlineEntry> Entries;
    std::vector<OutlineLine> Below;
    int Number = 0;

    const OutlineValue* Find(std::string_view key) const;
    // The value that the line and those below it describe.
    OutlineValue AsValue() const;
};

// A whole file. `Root.Entries` holds its unindented keys, `Root.Below` its other unindented lines.
struct Outline {
    static constexpr int DeepestNesting = 100;  // limit for brackets, and for lines below lines

    std::string Source;
    OutlineLine Root;

    // Throws an Error "file:line: what is wrong".
    static Outline Parse(std::string source, std::string_view text);
    std::string Where(int line) const { return Source + ":" + std::to_string(line) + ": "; }
};

}  // namespace Engine
