/*
 * Checks that a device keeps its id on disk between runs, and that locale names lead to the right
 * language.
 */
#include "engine/platform/Device.h"

#include <gtest/gtest.h>

#include "engine/data/Value.h"
#include "engine/platform/Console.h"
#include "tests/support/MemoryFiles.h"

using namespace Engine;

TEST(Device, TheIdIsMadeOnce) {
    MemoryFiles disk;
    // A new device each time stands for a new run, so the id can come back only from the disk.
    std::string id = DesktopDevice(disk).UniqueId;
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(DesktopDevice(disk).UniqueId, id);

    disk.Write("/data/device-id", "");  // damaged
    std::string next = DesktopDevice(disk).UniqueId;
    EXPECT_EQ(next.size(), 32u);
    EXPECT_NE(next, id);

    ConsoleCapture lines;
    // With the file out of reach there is still an id to use, and the failure is logged.
    disk.Broken = {"/data/device-id"};
    EXPECT_EQ(DesktopDevice(disk).UniqueId.size(), 32u);
    EXPECT_GT(lines.Count(ConsoleLevel::Error), 0);
}

TEST(Device, LocalesNameTheLanguage) {
    using enum SystemLanguage;
    EXPECT_EQ(LanguageOfLocale("ru_RU.UTF-8"), Russian);
    EXPECT_EQ(LanguageOfLocale("zh_TW"), ChineseTraditional);
    EXPECT_EQ(LanguageOfLocale("zh_CN.UTF-8"), ChineseSimplified);
    EXPECT_EQ(LanguageOfLocale("de"), German);
    EXPECT_EQ(LanguageOfLocale("C.UTF-8"), English);
    // Begins like "de", but the language part must match as a whole.
    EXPECT_EQ(LanguageOfLocale("den_XX"), Unknown);
    EXPECT_EQ(ReadEnum<SystemLanguage>(EnumName(ChineseTraditional)), ChineseTraditional);
}
