// Small values that stay on the device: one text, whole number or float for each key.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <variant>

#include "engine/core/Service.h"

namespace Engine {

class FileSystem;

// This base class keeps the values in memory only. Reading another kind than the one that was set gives the
// fallback.
class Preferences : public Service<Preferences> {
public:
    virtual ~Preferences() = default;

    std::string GetText(const std::string& key, std::string_view fallback = {}) const;
    int32_t GetInt(const std::string& key, int32_t fallback = 0) const;
    float GetFloat(const std::string& key, float fallback = 0) const;

    void SetText(const std::string& key, std::string_view value) { Set(key, std::string(value)); }
    void SetInt(const std::string& key, int32_t value) { Set(key, value); }
    void SetFloat(const std::string& key, float value) { Set(key, value); }

    bool Has(const std::string& key) const { return Values.contains(key); }
    void Delete(const std::string& key);
    void DeleteAll();

    // Every change calls this already.
    virtual void Flush() {}

protected:
    using Value = std::variant<std::string, int32_t, float>;
    void Set(const std::string& key, Value value);

    std::map<std::string, Value> Values;  // sorted, so that equal values make equal files
};

// Keeps the values in one file. A game that is killed leaves the old file or the new one, never half of it.
class FilePreferences : public Preferences {
public:
    static constexpr const char* UsualName = "preferences";  // in the player's folder

    // A damaged file is set aside as "….damaged", with one line in the console.
    FilePreferences(FileSystem& files, std::string path);

    void Flush() override;

private:
    void Load();

    FileSystem& _files;
    std::string _path;
};

}  // namespace Engine
