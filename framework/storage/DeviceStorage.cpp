#include "framework/storage/DeviceStorage.h"

#include "engine/platform/Preferences.h"

namespace Tarvik {

using Engine::Preferences;

std::string PreferencesStorage::GetString(std::string_view key, std::string_view defaultValue) {
    return Preferences::Current().GetText(std::string(key), defaultValue);
}
void PreferencesStorage::SetString(std::string_view key, std::string_view value) {
    Preferences::Current().SetText(std::string(key), value);
}
bool PreferencesStorage::GetBool(std::string_view key, bool defaultValue) {
    return Preferences::Current().GetInt(std::string(key), defaultValue) != 0;
}
void PreferencesStorage::SetBool(std::string_view key, bool value) {
    Preferences::Current().SetInt(std::string(key), value);
}
float PreferencesStorage::GetFloat(std::string_view key, float defaultValue) {
    return Preferences::Current().GetFloat(std::string(key), defaultValue);
}
void PreferencesStorage::SetFloat(std::string_view key, float value) {
    Preferences::Current().SetFloat(std::string(key), value);
}
bool PreferencesStorage::HasKey(std::string_view key) {
    return Preferences::Current().Has(std::string(key));
}
void PreferencesStorage::DeleteKey(std::string_view key) {
    Preferences::Current().Delete(std::string(key));
}
void PreferencesStorage::DeleteAll() {
    Preferences::Current().DeleteAll();
}

std::string InMemoryStorage::GetString(std::string_view key, std::string_view defaultValue) {
    return Read(key, std::string(defaultValue));
}
void InMemoryStorage::SetString(std::string_view key, std::string_view value) {
    _units[std::string(key)] = std::string(value);
}
bool InMemoryStorage::GetBool(std::string_view key, bool defaultValue) {
    return Read(key, defaultValue);
}
void InMemoryStorage::SetBool(std::string_view key, bool value) {
    _units[std::string(key)] = value;
}
float InMemoryStorage::GetFloat(std::string_view key, float defaultValue) {
    return Read(key, defaultValue);
}
void InMemoryStorage::SetFloat(std::string_view key, float value) {
    _units[std::string(key)] = value;
}
bool InMemoryStorage::HasKey(std::string_view key) {
    return _units.contains(std::string(key));
}
void InMemoryStorage::DeleteKey(std::string_view key) {
    _units.erase(std::string(key));
}

}  // namespace Tarvik
