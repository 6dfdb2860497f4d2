/*
 * Checks that FilePreferences keeps texts, whole numbers and floats through a file, using
 * MemoryFiles as the disk. To see what was really stored, the tests open a second FilePreferences
 * on the same path, which has only the file to go by.
 */
#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>

#include "engine/platform/Console.h"
#include "tests/support/MemoryFiles.h"

using namespace Engine;

struct PreferencesTest : testing::Test {
    ConsoleCapture Lines;
    MemoryFiles Disk;
    const std::string Path = "/data/preferences.json";
};

TEST_F(PreferencesTest, EveryKindComesBackAndOnlyAsItself) {
    {
        // The scope ends this object before the next one reads the file.
        FilePreferences preferences(Disk, Path);
        preferences.SetText("text", "5\n\x01Ж");
        preferences.SetInt("number", 5);
        preferences.SetFloat("float", 5);
        preferences.SetFloat("tenth", 0.1f);
        preferences.SetFloat("endless", -std::numeric_limits<float>::infinity());
        preferences.SetText("changed", "x");
        // Setting a key as another kind replaces its value.
        preferences.SetInt("changed", INT32_MIN);
        preferences.SetInt("gone", 1);
        preferences.Delete("gone");
    }
    FilePreferences preferences(Disk, Path);
    EXPECT_EQ(preferences.GetText("text"), "5\n\x01Ж");
    EXPECT_EQ(preferences.GetInt("number"), 5);
    EXPECT_EQ(preferences.GetFloat("float"), 5);
    EXPECT_EQ(preferences.GetFloat("tenth"), 0.1f);
    EXPECT_EQ(preferences.GetFloat("endless"), -std::numeric_limits<float>::infinity());
    EXPECT_EQ(preferences.GetInt("changed"), INT32_MIN);
    EXPECT_FALSE(preferences.Has("gone"));
    // Kinds are not converted: "number" was set as a whole number, so asking for a float gives the
    // fallback, 7.
    EXPECT_EQ(preferences.GetFloat("number", 7), 7);
    EXPECT_EQ(preferences.GetInt("float", 7), 7);
    EXPECT_EQ(preferences.GetText("number", "none"), "none");

    preferences.DeleteAll();
    EXPECT_FALSE(FilePreferences(Disk, Path).Has("text"));
}

TEST_F(PreferencesTest, ADamagedFileIsSetAside) {
    // A text cut short, a list instead of an object, a value of the wrong kind and an empty file.
    // Each one loads as no preferences, its bytes are kept beside it under ".damaged", replacing
    // those of the round before, and the path can be written again.
    for (const char* damaged : {"{\"texts\":{\"a\":", "[]", "{\"numbers\":{\"a\":\"b\"}}", ""}) {
        Lines.Clear();
        Disk.Write(Path, damaged);
        FilePreferences preferences(Disk, Path);
        EXPECT_FALSE(preferences.Has("a"));
        EXPECT_EQ(Lines.Count(ConsoleLevel::Error), 1) << damaged;
        EXPECT_EQ(Disk.Read(Path + ".damaged"), damaged);
        preferences.SetInt("a", 1);
        EXPECT_EQ(FilePreferences(Disk, Path).GetInt("a"), 1);
    }
}

TEST_F(PreferencesTest, AFullDiskCostsNoValueAndASameValueNoWrite) {
    FilePreferences preferences(Disk, Path);
    preferences.SetInt("a", 1);
    int writes = Disk.Writes;
    preferences.SetInt("a", 1);
    EXPECT_EQ(Disk.Writes, writes);

    // With no space left the new value lives in memory only and the file keeps the old one, 1.
    // Flush writes the value once there is space again.
    Disk.Space = 0;
    preferences.SetInt("a", 2);
    EXPECT_EQ(Lines.Count(ConsoleLevel::Error), 1);
    EXPECT_EQ(preferences.GetInt("a"), 2);
    EXPECT_EQ(FilePreferences(Disk, Path).GetInt("a"), 1);
    Disk.Space = UINT64_MAX;
    preferences.Flush();
    EXPECT_EQ(FilePreferences(Disk, Path).GetInt("a"), 2);
}
