/*
 * Moves the two saved states between memory and storage as JSON. The global state comes in as text
 * from the caller and leaves through SaveCallback, while the device state has its own file and
 * also caches the latest remote config with its ETag value. Failures that derive from
 * std::exception are logged here and not passed on, so callers learn of them only through the log.
 * Loading has to come before saving, or the defaults would replace what was stored.
 */
#include "framework/adsystem/AdSystemStateManagers.h"

#include "engine/data/JsonRecord.h"
#include "engine/platform/Files.h"
#include "framework/utils/EncodingUtils.h"

namespace Tarvik {

// ---- The player's -------------------------------------------------------------------------------------

void AdSystemGlobalStateManager::LoadGlobalState(const std::string& json) {
    // With no saved text, State stays as it is and nothing is logged.
    if (json.empty()) return;
    try {
        // Read into a local first, so that a failure halfway through leaves State untouched.
        AdSystemGlobalState state;
        Engine::ReadJson(Engine::Json::Parse(json), state);
        // Called just for its check, with the result dropped. It has to stand before the move, so
        // that a bad day rejects the whole save.
        Engine::DateTime::FromUnix(state.CurrentDay);  // throws for an invalid day
        State = std::move(state);
    } catch (const std::exception& failure) {
        return _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystemGlobalStateManager.LoadGlobalState: failed to load global state from '{0}': {1}",
            json, failure.what());
    }
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemGlobalStateManager.LoadGlobalState: global state successfully loaded from '{0}'",
        json);
}

void AdSystemGlobalStateManager::SaveGlobalState() const {
    // Declared outside the try block because the success message below quotes it too.
    std::string json;
    try {
        json = Engine::ToJsonText(State);
        // Thrown so that a missing callback ends in the same handler as a failed conversion or
        // save.
        if (!_settings.SaveCallback) throw Engine::Error("there is no callback for it");
        _settings.SaveCallback(json);
    } catch (const std::exception& failure) {
        return _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystemGlobalStateManager.SaveGlobalState: failed to save global state: {0}",
            failure.what());
    }
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemGlobalStateManager.SaveGlobalState: global state successfully saved: {0}", json);
}

// ---- The device's -------------------------------------------------------------------------------------

static constexpr const char* DeviceStateFile = "AdSystem/state.json";

static std::string DeviceStatePath() {
    return Engine::JoinPath(Engine::FileSystem::Current().PersistentData(), DeviceStateFile);
}

void AdSystemDeviceStateManager::LoadDeviceState() {
    const std::string path = DeviceStatePath();
    try {
        // A missing file is no error: State keeps its current values. The check is inside the try
        // block so that its own failure is logged as well.
        if (!Engine::FileSystem::Current().Exists(path)) return;
        AdSystemDeviceState state;
        Engine::ReadJson(Engine::Json::Parse(Engine::FileSystem::Current().Read(path)), state);
        State = std::move(state);
    } catch (const std::exception& failure) {
        return _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystemDeviceStateManager.LoadDeviceState: failed to load device state from '{0}': {1}",
            path, failure.what());
    }
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemDeviceStateManager.LoadDeviceState: device state successfully loaded from '{0}'",
        path);
}

void AdSystemDeviceStateManager::SaveDeviceState() const {
    const std::string path = DeviceStatePath();
    try {
        // The file lies in a subfolder of the persistent data, which may not exist before the
        // first save.
        Engine::FileSystem::Current().MakeFolder(std::string(Engine::FolderOf(path)));
        Engine::FileSystem::Current().Write(path, Engine::ToJsonText(State));
    } catch (const std::exception& failure) {
        return _settings.LogFormat(
            LogType::Error,
            "Tarvik.AdSystemDeviceStateManager.SaveDeviceState: failed to save device state to '{0}': {1}",
            path, failure.what());
    }
    _settings.LogFormat(
        LogType::Log,
        "Tarvik.AdSystemDeviceStateManager.SaveDeviceState: device state successfully saved to '{0}'", path);
}

// Replaces both values at once, so the ETag value always belongs to the text beside it. The braces
// fill the members in the order of their declaration, and both are strings, so swapping them in
// the struct would still compile but mix them up. If writing the file fails, the new values still
// hold in memory.
void AdSystemDeviceStateManager::SaveConfigTextToCache(const std::string& etag, const std::string& text) {
    State = {etag, EncodingUtils::StringToBase64(text)};
    SaveDeviceState();
}

std::string AdSystemDeviceStateManager::TryGetCachedConfigText() {
    // An empty string means that nothing is cached. A cached empty text looks the same, as its
    // Base64 form is empty too, whereas "{}" is kept as "e30=".
    if (State.ConfigBase64.empty()) return {};
    try {
        const EncodingResult decoded = EncodingUtils::TryToDecodeStringFromBase64(State.ConfigBase64);
        // The decoder returns its failure instead of throwing it; rethrowing leads it to the
        // handler below.
        if (!decoded.Success()) std::rethrow_exception(decoded.Exception());
        _settings.LogFormat(LogType::Log,
                            "Tarvik.AdSystemDeviceStateManager.TryGetCachedConfigText: value: '{0}'",
                            decoded.Value);
        return decoded.Value;
    } catch (const std::exception& failure) {
        _settings.LogFormat(LogType::Error,
                            "Tarvik.AdSystemDeviceStateManager.TryGetCachedConfigText: failed to get cached "
                            "config text from '{0}': {1}",
                            State.ConfigBase64, failure.what());
        // Comes after the log call, which still quotes the text that could not be decoded. The
        // caller then gets the same empty result as with no cached config.
        ResetCachedConfig();
        return {};
    }
}

// Returns the value just as SaveConfigTextToCache stored it, or an empty string if there is none.
// It does not check that the cached text can still be decoded.
std::string AdSystemDeviceStateManager::TryGetCachedConfigEtagHash() const {
    _settings.LogFormat(LogType::Log,
                        "Tarvik.AdSystemDeviceStateManager.TryGetCachedConfigEtagHash: value: '{0}'",
                        State.ConfigETagHash);
    return State.ConfigETagHash;
}

}  // namespace Tarvik
