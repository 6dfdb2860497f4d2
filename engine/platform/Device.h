// The machine that the game runs on: its features, its system, and requests to it.
#pragma once

#include <cstdint>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Service.h"

namespace Engine {

struct EnumTable;
class FileSystem;

enum class DevicePlatform { MacOs = 1, IPhone = 8, Android = 11, WindowsStore = 19 };
const EnumTable& NamesOf(DevicePlatform*);

enum class Reachability { None = 0, CarrierData = 1, LocalNetwork = 2 };

// Saved games and file names such as "LocaleConfig_Russian.xml" contain these names, so don't change them.
enum class SystemLanguage {
    Arabic = 0,
    Chinese = 6,
    English = 10,
    French = 14,
    German = 15,
    Italian = 16,
    Japanese = 22,
    Korean = 23,
    Portuguese = 24,
    Russian = 30,
    Spanish = 31,
    Turkish = 32,
    ChineseSimplified = 40,
    ChineseTraditional = 41,
    Unknown = 42,
};
const EnumTable& NamesOf(SystemLanguage*);
SystemLanguage LanguageOfLocale(std::string_view locale);  // "zh_TW.UTF-8" is ChineseTraditional

// The base class itself is for tests and headless runs: it only records links, vibrations and copied texts.
class Device : public Service<Device> {
public:
    static constexpr uint64_t UnknownStorage = UINT64_MAX;

    virtual ~Device() = default;

    // Android on a computer, too; the start option `--platform` changes it.
    DevicePlatform Platform = DevicePlatform::Android;
    SystemLanguage Language = SystemLanguage::English;
    // True while the start option `--language` overrules the language of the saved game.
    bool IsLanguageTold = false;
    std::string UniqueId = "00000000000000000000000000000001";
    std::string Maker = "Simmerloft", Model = "Test device";
    std::string OperatingSystem = "Test system 1.0";
    int MemoryMegabytes = 4096;
    int Processors = 8;
    bool IsEditor = true;   // the game uses embedded configs and bundles, and no cloud
    bool IsRunning = true;  // false while the game shuts down

    Reachability Network = Reachability::LocalNetwork;
    uint64_t FreeBytes = UnknownStorage;
    std::set<std::string> InstalledApps;
    std::vector<std::string> OpenedLinks;
    int Vibrations = 0;
    std::string Clipboard;

    virtual Reachability GetReachability() const { return Network; }
    bool IsOnline() const { return GetReachability() != Reachability::None; }
    virtual uint64_t GetFreeStorage() const { return FreeBytes; }
    virtual void OpenLink(const std::string& url) { OpenedLinks.push_back(url); }
    virtual bool IsHandheld() const { return true; }
    virtual void Vibrate() { Vibrations++; }
    virtual void CopyText(const std::string& text) { Clipboard = text; }
    virtual bool IsAppInstalled(const std::string& app) const { return InstalledApps.contains(app); }

    // The game ends between two frames, not inside this call.
    void RequestQuit() { _quitRequested = true; }
    bool IsQuitRequested() const { return _quitRequested; }

private:
    bool _quitRequested = false;
};

// A computer. Its UniqueId is kept in the player's folder.
class DesktopDevice : public Device {
public:
    explicit DesktopDevice(FileSystem& files);

    Reachability GetReachability() const override;
    uint64_t GetFreeStorage() const override;
    void OpenLink(const std::string& url) override;
    bool IsHandheld() const override { return false; }
    void CopyText(const std::string& text) override;

private:
    std::string _dataFolder;
};

}  // namespace Engine
