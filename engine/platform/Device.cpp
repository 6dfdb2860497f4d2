/*
 * Tells the engine about the desktop machine it runs on, through POSIX calls, Linux system files
 * and SDL. The constructor collects what is fixed for the run, such as model, language and id,
 * while network and free storage are asked for later, when callers want them. A fact that can't be
 * found gets a fallback, and failures that matter to developers go to the console. The tables at
 * the top give enum values their names.
 */
#include "engine/platform/Device.h"

#include <SDL_clipboard.h>
#include <SDL_misc.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/statvfs.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <chrono>
#include <fstream>
#include <random>

#include "engine/core/Text.h"
#include "engine/data/Value.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"

namespace Engine {

const EnumTable& NamesOf(DevicePlatform*) {
    static const EnumTable table{{{"MacOS", 1}, {"IPhone", 8}, {"Android", 11}, {"WindowsStore", 19}}, 11};
    return table;
}

const EnumTable& NamesOf(SystemLanguage*) {
    static const EnumTable table{{{"Arabic", 0},
                                  {"Chinese", 6},
                                  {"English", 10},
                                  {"French", 14},
                                  {"German", 15},
                                  {"Italian", 16},
                                  {"Japanese", 22},
                                  {"Korean", 23},
                                  {"Portuguese", 24},
                                  {"Russian", 30},
                                  {"Spanish", 31},
                                  {"Turkish", 32},
                                  {"ChineseSimplified", 40},
                                  {"ChineseTraditional", 41},
                                  {"Unknown", 42}},
                                 0};
    return table;
}

SystemLanguage LanguageOfLocale(std::string_view locale) {
    struct Row {
        std::string_view Code;
        SystemLanguage Language;
    };
    using enum SystemLanguage;
    // The first fitting row wins, so the rows for zh_TW and zh_HK must stand before the general
    // zh.
    constexpr Row Rows[] = {{"zh_TW", ChineseTraditional},
                            {"zh_HK", ChineseTraditional},
                            {"zh", ChineseSimplified},
                            {"ar", Arabic},
                            {"de", German},
                            {"en", English},
                            {"es", Spanish},
                            {"fr", French},
                            {"it", Italian},
                            {"ja", Japanese},
                            {"ko", Korean},
                            {"pt", Portuguese},
                            {"ru", Russian},
                            {"tr", Turkish},
                            {"C", English},
                            {"POSIX", English}};
    for (const Row& row : Rows) {
        // A code fits only if the locale ends there or goes on with a region, an encoding or a
        // modifier. "de_AT.UTF-8" leaves "_AT.UTF-8" and is German, while "english" leaves "glish"
        // and isn't English. The "x" stands for a row that doesn't fit, as it passes none of the
        // tests below.
        std::string_view behind = locale.starts_with(row.Code) ? locale.substr(row.Code.size()) : "x";
        if (behind.empty() || behind[0] == '_' || behind[0] == '.' || behind[0] == '@') return row.Language;
    }
    return Unknown;
}

namespace {

SystemLanguage LanguageOfUser() {
    // This is the order of precedence in POSIX. An empty variable counts as unset, and the first
    // one with a value decides, even if its language turns out to be Unknown.
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* locale = std::getenv(variable);
        if (locale && *locale) return LanguageOfLocale(locale);
    }
    return SystemLanguage::English;
}

std::string ReadOrMakeId(FileSystem& files) {
    std::string path = JoinPath(files.PersistentData(), "device-id");
    try {
        // A file of any other length is not taken for an id and gets replaced.
        if (files.Exists(path) && files.Size(path) == 32) return files.Read(path);
    } catch (const FileError& e) {
        Console::Error(std::string("The device gets a new id: ") + e.what());
    }

    std::random_device chance;
    // Four random numbers of 8 hexadecimal digits each make up the 32 characters that the check
    // above expects.
    std::string id;
    while (id.size() < 32) id += Format("{0:X8}", chance());
    try {
        // If this fails, the id is still returned, but the next start will make another one.
        files.Write(path, id);
    } catch (const FileError& e) {
        Console::Error(std::string("The device's id will not last: ") + e.what());
    }
    return id;
}

}  // namespace

// Reads the first line of the file. If the file is missing or can't be read, the text stays empty
// and "PC" is returned.
static std::string ReadAboutMachine(const char* what) {
    std::string text;
    std::getline(std::ifstream(std::string("/sys/class/dmi/id/") + what), text);
    return text.empty() ? "PC" : text;
}

DesktopDevice::DesktopDevice(FileSystem& files) : _dataFolder(files.PersistentData()) {
    Maker = ReadAboutMachine("sys_vendor");
    Model = ReadAboutMachine("product_name");
    Language = LanguageOfUser();
    UniqueId = ReadOrMakeId(files);
    utsname system{};
    if (uname(&system) == 0) OperatingSystem = std::string(system.sysname) + " " + system.release;
    // The product is computed in 64 bits, as the number of bytes exceeds an int on common
    // machines: 4194304 pages of 4096 bytes are 2^34 bytes, and the shift by 20 turns them into
    // 16384 megabytes.
    MemoryMegabytes = int(int64_t(sysconf(_SC_PHYS_PAGES)) * sysconf(_SC_PAGESIZE) >> 20);
    Processors = int(sysconf(_SC_NPROCESSORS_ONLN));
}

// Looks for a network interface that is running and has an IP address. That shows a connection to
// some network, not that the internet can be reached.
static Reachability AskForNetwork() {
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return Reachability::None;
    bool connected = false;
    for (ifaddrs* at = all; at; at = at->ifa_next) {
        // The address can be null for an interface that has none, so it is tested before its
        // family is read.
        bool hasAddress =
            at->ifa_addr && (at->ifa_addr->sa_family == AF_INET || at->ifa_addr->sa_family == AF_INET6);
        // The loopback interface is left out, since it usually runs without any network and would
        // make every machine seem connected.
        connected |= hasAddress && (at->ifa_flags & IFF_RUNNING) && !(at->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return connected ? Reachability::LocalNetwork : Reachability::None;
}

// Keeps the system's answer for a second, so that callers may ask in every frame.
Reachability DesktopDevice::GetReachability() const {
    using Clock = std::chrono::steady_clock;
    // Both statics are set in the first call, which therefore returns a fresh answer. They are
    // shared by all DesktopDevice objects.
    static Reachability answer = AskForNetwork();
    static Clock::time_point asked = Clock::now();
    if (Clock::now() - asked < std::chrono::seconds(1)) return answer;
    asked = Clock::now();
    return answer = AskForNetwork();
}

uint64_t DesktopDevice::GetFreeStorage() const {
    struct statvfs disk;
    // f_bavail counts the blocks open to ordinary users, without those reserved for root, in units
    // of f_frsize. The cast makes the product 64 bits wide.
    return statvfs(_dataFolder.c_str(), &disk) == 0 ? uint64_t(disk.f_bavail) * disk.f_frsize
                                                    : UnknownStorage;
}

void DesktopDevice::OpenLink(const std::string& url) {
    // SDL returns 0 on success. A failure is only logged, so callers don't learn of it.
    if (SDL_OpenURL(url.c_str()) != 0) Console::Warning("The link can't be opened: " + url);
}

void DesktopDevice::CopyText(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0) Console::Warning("The text can't be copied");
}

}  // namespace Engine
