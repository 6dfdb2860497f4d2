// Stores single values by key on this device: texts, flags and floats.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>

namespace Tarvik {

// A missing entry, or one of another kind, reads as the default.
class IDeviceStorage {
public:
    virtual ~IDeviceStorage() = default;

    std::string GetString(std::string_view key) { return GetString(key, {}); }
    virtual std::string GetString(std::string_view key, std::string_view defaultValue) = 0;
    virtual void SetString(std::string_view key, std::string_view value) = 0;
    bool GetBool(std::string_view key) { return GetBool(key, false); }
    virtual bool GetBool(std::string_view key, bool defaultValue) = 0;
    virtual void SetBool(std::string_view key, bool value) = 0;
    float GetFloat(std::string_view key) { return GetFloat(key, 0); }
    virtual float GetFloat(std::string_view key, float defaultValue) = 0;
    virtual void SetFloat(std::string_view key, float value) = 0;

    virtual bool HasKey(std::string_view key) = 0;
    virtual void DeleteKey(std::string_view key) = 0;
    virtual void DeleteAll() = 0;
};

// Keeps the entries in the engine's preferences, which are written to the disk after every change.
class PreferencesStorage final : public IDeviceStorage {
public:
    std::string GetString(std::string_view key, std::string_view defaultValue) override;
    void SetString(std::string_view key, std::string_view value) override;
    bool GetBool(std::string_view key, bool defaultValue) override;
    void SetBool(std::string_view key, bool value) override;
    float GetFloat(std::string_view key, float defaultValue) override;
    void SetFloat(std::string_view key, float value) override;
    bool HasKey(std::string_view key) override;
    void DeleteKey(std::string_view key) override;
    void DeleteAll() override;
};

class InMemoryStorage final : public IDeviceStorage {
public:
    std::string GetString(std::string_view key, std::string_view defaultValue) override;
    void SetString(std::string_view key, std::string_view value) override;
    bool GetBool(std::string_view key, bool defaultValue) override;
    void SetBool(std::string_view key, bool value) override;
    float GetFloat(std::string_view key, float defaultValue) override;
    void SetFloat(std::string_view key, float value) override;
    bool HasKey(std::string_view key) override;
    void DeleteKey(std::string_view key) override;
    void DeleteAll() override { _units.clear(); }

private:
    using Unit = std::variant<std::string, bool, float>;
    template <class T>
    T Read(std::string_view key, T defaultValue) const {
        auto unit = _units.find(std::string(key));
        const T* value = unit == _units.end() ? nullptr : std::get_if<T>(&unit->second);
        return value ? *value : defaultValue;
    }

    std::unordered_map<std::string, Unit> _units;
};

}  // namespace Tarvik
