/*
 * Checks that WriteZip and ReadZip are each other's inverse, and that ReadZip refuses archives
 * that are damaged, too large or hold names leading out of the target folder. Most bad archives
 * are made by changing the bytes of a good one.
 */
#include "engine/platform/Zip.h"

#include <gtest/gtest.h>

#include "engine/core/Text.h"
#include "tests/support/Expect.h"

using namespace Engine;

TEST(Zip, FilesComeBackInTheirOrder) {
    std::vector<ZipEntry> entries = {
        {"b.xml", std::string(200'000, 'x')}, {"a/Суп.xml", "two"}, {"empty", ""}};
    std::string archive = WriteZip(entries);
    // 200,000 equal bytes fit only if they are compressed.
    EXPECT_LT(archive.size(), 2000u);
    // The same entries give the same bytes, so nothing like the time of writing may get in.
    EXPECT_EQ(archive, WriteZip(entries));

    std::vector<ZipEntry> read = ReadZip(archive);
    ASSERT_EQ(read.size(), entries.size());
    for (size_t i = 0; i < read.size(); i++) {
        EXPECT_EQ(read[i].Name, entries[i].Name);
        EXPECT_EQ(read[i].Bytes, entries[i].Bytes);
    }
    EXPECT_TRUE(ReadZip(WriteZip({})).empty());
}

TEST(Zip, DamagedOversizedAndEscapingArchivesAreRefused) {
    std::vector<ZipEntry> entries = {{"a.xml", std::string(5000, 'x')}, {"b.xml", std::string(5000, 'y')}};
    std::string archive = WriteZip(entries);
    // The limit is for all files together, unpacked: 5000 + 5000 bytes pass at 10000 and fail at
    // 9999.
    ExpectError([&] { ReadZip(archive, 9999); }, "more than is allowed");
    EXPECT_EQ(ReadZip(archive, 10000).size(), 2u);
    ExpectError([&] { ReadZip("no archive"); }, "Zip archive");
    ExpectError([&] { ReadZip(archive.substr(0, archive.size() / 2)); }, "Zip archive");
    std::string flipped = archive;
    // The first file's header takes 30 bytes and its name 5, so byte 40 lies behind the name.
    flipped[40] ^= 1;
    ExpectError([&] { ReadZip(flipped); }, "a.xml");

    // Reads an archive that holds a file of this name, as another program may write it.
    auto read = [](const std::string& name) {
        const std::string place(name.size(), 'n');
        return ReadZip(Replace(WriteZip(std::vector<ZipEntry>{{place, "x"}}), place, name));
    };
    for (std::string name : {"/abs.x", "../up.x", "a/../x", "C:\\x.x", "..\\b.x"}) {
        std::vector<ZipEntry> bad = {{name, "x"}};
        ExpectError([&] { WriteZip(bad); }, "is not allowed");
        ExpectError([&] { read(name); }, "is not allowed");
    }
    EXPECT_EQ(read("a\\b.xml")[0].Name, "a/b.xml");
}
