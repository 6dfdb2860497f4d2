/*
 * Keeps typed settings in memory and writes the whole set to a JSON file after each real change.
 * The getters read only Values, while Set, Delete and DeleteAll change it and call Flush.
 * FilePreferences fills Values once, in its constructor, and its Flush hands a finished text to
 * the FileQueue or, without one, writes it at once.
 */
#include "engine/platform/Preferences.h"

#include "engine/core/Text.h"
#include "engine/platform/Console.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Files.h"
#include "engine/platform/Json.h"

namespace Engine {

namespace {

// The file has an object for each kind of value, because JSON knows only one kind of number.
constexpr const char* Groups[] = {"texts", "numbers", "floats"};

// A value of another kind counts as missing, so GetInt on a stored text gives the fallback.
template <class T, class Values>
const T* Find(const Values& values, const std::string& key) {
    auto found = values.find(key);
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

}  // namespace

std::string Preferences::GetText(const std::string& key, std::string_view fallback) const {
    auto* text = Find<std::string>(Values, key);
    return text ? *text : std::string(fallback);
}

int32_t Preferences::GetInt(const std::string& key, int32_t fallback) const {
    auto* number = Find<int32_t>(Values, key);
    return number ? *number : fallback;
}

float Preferences::GetFloat(const std::string& key, float fallback) const {
    auto* number = Find<float>(Values, key);
    return number ? *number : fallback;
}

void Preferences::Set(const std::string& key, Value value) {
    auto [at, added] = Values.try_emplace(key);
    // A new key starts with a default value that may equal the given one, so only an older entry
    // may skip the write.
    if (!added && at->second == value) return;
    at->second = std::move(value);
    Flush();
}

void Preferences::Delete(const std::string& key) {
    if (Values.erase(key)) Flush();
}

void Preferences::DeleteAll() {
    if (Values.empty()) return;
    Values.clear();
    Flush();
}

FilePreferences::FilePreferences(FileSystem& files, std::string path)
    : _files(files), _path(std::move(path)) {
    if (!_files.Exists(_path)) return;
    try {
        Load();
    } catch (const Error& e) {
        // Load may have stored some entries before it failed; they go, too.
        Values.clear();
        Console::Error(std::string("The preferences are damaged and start anew: ") + e.what());
        try {
            _files.Move(_path, _path + ".damaged");
        } catch (const FileError&) {
            // The next change replaces the damaged file.
        }
    }
}

void FilePreferences::Load() {
    Json json = Json::Parse(_files.Read(_path), _path);
    // Load fills Values directly, so reading does not cause a write. A group with an unknown name
    // is passed over, but must still be an object.
    for (const JsonMember& group : json.GetMembers()) {
        for (const JsonMember& entry : group.Value.GetMembers()) {
            if (group.Key == Groups[0]) Values[entry.Key] = entry.Value.AsText();
            if (group.Key == Groups[1]) Values[entry.Key] = int32_t(entry.Value.AsInteger());
            if (group.Key == Groups[2]) {
                // NaN and infinity are stored as texts.
                float value = 0;
                if (entry.Value.IsNumber())
                    value = float(entry.Value.AsNumber());
                else
                    TryParse(entry.Value.AsText(), value);
                Values[entry.Key] = value;
            }
        }
    }
}

void FilePreferences::Flush() {
    std::string text;
    JsonWriter writer(text, {.Indented = true});
    writer.BeginObject();
    for (size_t kind = 0; kind < std::size(Groups); kind++) {
        writer.Key(Groups[kind]);
        writer.BeginObject();
        for (auto& [key, value] : Values) {
            if (value.index() != kind) continue;
            writer.Key(key);
            std::visit([&](auto& held) { writer.Write(held); }, value);
        }
        writer.EndObject();
    }
    writer.EndObject();

    // The lambda owns its path and text, so later changes to Values cannot alter a waiting write.
    // The FileSystem is held by reference and must outlive it.
    auto write = [&files = _files, path = _path, text = std::move(text)] {
        try {
            // Writing beside the old file first means that a failure halfway leaves the old
            // preferences whole.
            files.Write(path + ".tmp", text);
            files.Replace(path, path + ".tmp");
        } catch (const FileError& e) {
            Console::Error(std::string("The preferences could not be kept: ") + e.what());
        }
    };
    if (FileQueue::Exists())
        FileQueue::Current().Add(write);
    else
        write();
}

}  // namespace Engine
