/*
 * Reads an indented text into a tree of lines. Outline::Parse cuts the text into lines, finds for
 * each the line it stands below and gives it a LineReader of its own, which splits it into mark,
 * name, kind, "key=value" entries and components after " + ". A line that has nothing but entries
 * is merged into the one it stands below; the others are added there as new lines. AsValue turns a
 * line and what is below it into one nested value, and ToText writes such a value in brackets.
 */
#include "engine/data/Outline.h"

#include "engine/core/Text.h"

namespace Engine {

namespace {

bool IsBlank(char c) {
    return c == ' ' || c == '\t';
}

// Each method reads from `_at` and leaves it behind what it has taken. Where a word turns out to
// be a key, `_at` goes back so that ReadEntry can read it again.
class LineReader {
public:
    LineReader(const Outline& file, std::string_view text, int number)
        : _file(file), _text(text), _number(number) {}

    [[noreturn]] void Fail(const std::string& what) const { throw Error(_file.Where(_number) + what); }

    // "Button : Control size=3 + Image sprite=coin" gives a line "Button" of kind "Control" with
    // the entry "size" and, below it, a line "Image" with the mark "+" and the entry "sprite".
    OutlineLine Read() {
        OutlineLine line;
        line.Number = _number;
        ReadHead(line);
        OutlineLine* current = &line;
        // One for each " + Image sprite=coin" in the line.
        std::vector<OutlineLine> components;
        while (SkipBlanks()) {
            if (Next() == '+' && IsBlankAt(_at + 1)) {
                // The pointer is taken anew each time, as a growing vector may move its elements.
                current = &components.emplace_back();
                current->Number = _number;
                ReadHead(*current);
            } else {
                ReadEntry(current->Entries);
            }
        }
        line.Below = std::move(components);
        return line;
    }

private:
    char Next() const { return _at < _text.size() ? _text[_at] : '\0'; }
    bool IsBlankAt(size_t at) const { return at >= _text.size() || IsBlank(_text[at]); }

    // False at the end of the line or at a comment.
    bool SkipBlanks() {
        while (_at < _text.size() && IsBlank(_text[_at])) ++_at;
        return _at < _text.size() && !(_text[_at] == '#' && IsBlankAt(_at + 1));
    }

    void ReadHead(OutlineLine& line) {
        // A blank must follow, so that "-5" is a name and no mark. A "-" alone is an empty item.
        if ((Next() == '+' || Next() == '-') && IsBlankAt(_at + 1)) {
            line.Mark = _text[_at++];
            if (!SkipBlanks()) {
                if (line.Mark == '+') Fail("a name is missing after the \"+\"");
                return;
            }
        } else if (Next() == '.') {
            line.Mark = _text[_at++];
        }
        if (Next() == '[' || Next() == '{') {
            if (line.Mark != '-') Fail("a line can't begin with a bracket");
            // The empty key tells AsValue that the item is a bare value.
            line.Entries.push_back({{}, ReadValue(0)});
            return;
        }
        size_t start = _at;
        // In an item, ":" doesn't end the word, so "- 12:30" keeps its text whole.
        std::string name = ReadWord(line.Mark == '-' ? "=" : "=:");
        if (Next() == '=' && (line.Mark == 0 || line.Mark == '-')) {
            _at = start;  // a key: the line has no name
            return;
        }
        line.Name = std::move(name);
        if (!SkipBlanks() || Next() != ':') return;
        ++_at;
        if (!SkipBlanks()) Fail("a name is missing after the \":\"");
        line.Kind = ReadWord("=");
    }

    void ReadEntry(std::vector<OutlineEntry>& entries, char closing = 0) {
        size_t start = _at;
        std::string key = ReadWord("=]}");
        if (Next() != '=' || key.empty()) {
            size_t end = std::min(_text.find(' ', start), _text.size());
            Fail("\"" + std::string(_text.substr(start, end - start)) + "\" should be \"key=value\"");
        }
        ++_at;
        for (const OutlineEntry& entry : entries)
            if (entry.Key == key) Fail("\"" + key + "\" is given twice");
        OutlineValue value = ReadValue(closing);
        entries.push_back({std::move(key), std::move(value)});
    }

    OutlineValue ReadValue(char closing) {
        OutlineValue value;
        value.Line = _number;
        // Bounds the recursion, since a value in brackets calls ReadValue again.
        if (_depth == Outline::DeepestNesting) Fail("too many brackets stand in each other");
        ++_depth;
        if (Next() == '[') {
            ++_at;
            value.Is = OutlineValue::Kind::List;
            while (!Closes(']')) value.Entries.push_back({{}, ReadValue(']')});
        } else if (Next() == '{') {
            ++_at;
            value.Is = OutlineValue::Kind::Record;
            while (!Closes('}')) {
                size_t start = _at;
                std::string word = ReadWord("=]}");
                // A bare word at the beginning is the record's own text: "{Sprite size=3}" has the
                // text "Sprite" and one entry. A bare word further on goes to ReadEntry, which
                // fails.
                if (Next() != '=' && value.Text.empty() && value.Entries.empty() && !word.empty()) {
                    value.Text = std::move(word);
                    continue;
                }
                _at = start;
                ReadEntry(value.Entries, '}');
            }
        } else {
            bool quoted = Next() == '"';
            value.Text = ReadWord({&closing, closing ? 1u : 0u});
            // A comma ends no word, so the "1," in "[1, 2]" loses it here, whereas "[1,2]" holds
            // the one text "1,2". In quotes a comma belongs to the text.
            if (!quoted && closing && value.Text.ends_with(',')) value.Text.pop_back();
        }
        --_depth;
        return value;
    }

    // Whether `bracket` comes next, after blanks and perhaps a comma. If so, it is skipped.
    bool Closes(char bracket) {
        SkipBlanks();
        if (Next() == ',') ++_at, SkipBlanks();
        // A bracket must close on its own line, as the reader sees no other.
        if (_at >= _text.size()) Fail(std::string("the \"") + bracket + "\" is missing");
        if (Next() != bracket) return false;
        ++_at;
        return true;
    }

    // Reads a quoted text, or a word up to the next blank or one of `ends`.
    std::string ReadWord(std::string_view ends) {
        std::string word;
        if (Next() != '"') {
            size_t start = _at;
            while (!IsBlankAt(_at) && ends.find(_text[_at]) == std::string_view::npos) ++_at;
            return std::string(_text.substr(start, _at - start));
        }
        for (++_at; Next() != '"'; ++_at) {
            // At the end Next() gives '\0', which is no quote, so the loop still gets here.
            if (_at >= _text.size()) Fail("the closing quote is missing");
            if (_text[_at] != '\\') {
                word += _text[_at];
                continue;
            }
            switch (++_at, Next()) {
                case 'n':
                    word += '\n';
                    break;
                case '"':
                case '\\':
                    word += Next();
                    break;
                default:
                    Fail("only \\n, \\\" and \\\\ can stand in quotes");
            }
        }
        ++_at;
        if (!IsBlankAt(_at) && std::string_view("=:,]}").find(Next()) == std::string_view::npos)
            Fail("a blank is missing after the closing quote");
        return word;
    }

    const Outline& _file;
    std::string_view _text;
    int _number;
    size_t _at = 0;
    int _depth = 0;
};

}  // namespace

Outline Outline::Parse(std::string source, std::string_view text) {
    Outline file;
    file.Source = std::move(source);
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);

    // A line that can still get lines below it; the root stays at the bottom of the stack. The
    // pointers hold because a `Below` grows only when none of its lines is on the stack any more.
    struct Open {
        OutlineLine* Line;
        size_t Indent;
        size_t BelowIndent = 0;  // indentation of the first line below, plus 1; 0: none yet
    };
    std::vector<Open> open{{&file.Root, 0}};

    for (int number = 1; !text.empty(); ++number) {
        size_t end = std::min(text.find('\n'), text.size());
        std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        if (line.ends_with('\r')) line.remove_suffix(1);

        size_t indent = std::min(line.find_first_not_of(' '), line.size());
        line.remove_prefix(indent);
        if (line.empty() || line[0] == '#') continue;
        LineReader reader(file, line, number);
        if (line[0] == '\t') reader.Fail("use blanks, not tabs, at the beginning of a line");
        if (!IsUtf8(line)) reader.Fail("this line is not UTF-8 text");

        while (open.size() > 1 && open.back().Indent >= indent) open.pop_back();
        if (open.size() > size_t{Outline::DeepestNesting})
            reader.Fail("too many lines stand below each other");
        Open& above = open.back();
        OutlineLine made = reader.Read();
        if (made.Name.empty() && made.Mark == 0) {
            if (!made.Below.empty() || !made.Kind.empty()) reader.Fail("a name is missing at the beginning");
            for (OutlineEntry& entry : made.Entries) {
                // Duplicates are sought again here, since ReadEntry compares only the entries of a
                // single line.
                if (above.Line->Find(entry.Key)) reader.Fail("\"" + entry.Key + "\" is given twice");
                above.Line->Entries.push_back(std::move(entry));
            }
            continue;
        }
        // With the 1 added, an indentation of 0 differs from "none yet". A first line at 2 blanks
        // stores 3, and a later neighbour at 1 blank gives 2 and fails.
        if (!above.BelowIndent) above.BelowIndent = indent + 1;
        if (above.BelowIndent != indent + 1)
            reader.Fail("this line is indented by " + std::to_string(indent) + " blanks, its neighbours by " +
                        std::to_string(above.BelowIndent - 1));
        // Components count too: a line with " + Image" can't have "-" lines below it.
        if (!above.Line->Below.empty() && (above.Line->Below[0].Mark == '-') != (made.Mark == '-'))
            reader.Fail("either all lines of a list begin with \"-\" or none");
        OutlineLine& added = above.Line->Below.emplace_back(std::move(made));
        open.push_back({&added, indent});
    }
    return file;
}

const OutlineValue* OutlineLine::Find(std::string_view key) const {
    for (const OutlineEntry& entry : Entries)
        if (entry.Key == key) return &entry.Value;
    return nullptr;
}

OutlineValue OutlineLine::AsValue() const {
    if (Entries.size() == 1 && Entries[0].Key.empty()) return Entries[0].Value;
    OutlineValue value;
    value.Line = Number;
    bool isItem = Mark == '-';
    // An item's name is its content, while the name of another line becomes its key in the value
    // above.
    value.Text = isItem ? Name : Kind;
    if (isItem && Entries.empty() && Below.empty()) return value;

    // "prices" with "- 3" and "- 5" below it becomes the list "[3 5]". A kind or an entry of its
    // own makes it a record.
    bool isList = !Below.empty() && Below[0].Mark == '-' && Entries.empty() && value.Text.empty();
    value.Is = isList ? OutlineValue::Kind::List : OutlineValue::Kind::Record;
    value.Entries = Entries;
    for (const OutlineLine& line : Below) value.Entries.push_back({isList ? "" : line.Name, line.AsValue()});
    return value;
}

std::string OutlineValue::ToText() const {
    if (Is == Kind::Text) return Text;
    std::string text(Is == Kind::List ? "[" : "{");
    text += Text;
    for (const OutlineEntry& entry : Entries) {
        // The opening bracket is the first character, so a blank is added only when something
        // stands behind it.
        if (text.size() > 1) text += ' ';
        if (!entry.Key.empty()) text += entry.Key + "=";
        text += entry.Value.ToText();
    }
    return text += Is == Kind::List ? ']' : '}';
}

}  // namespace Engine
