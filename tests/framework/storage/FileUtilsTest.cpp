/*
 * Checks Base64 conversion, file writes that keep a backup, the classification of write failures,
 * and readable sizes. The write cases use MemoryFiles as the disk, whose broken paths and limited
 * space provoke failures on demand. Those failures pass through IOExceptionFilter, which also
 * remembers them for later queries.
 */
#include "framework/storage/FileUtils.h"

#include <gtest/gtest.h>

#include "framework/utils/EncodingUtils.h"
#include "tests/support/MemoryFiles.h"

using namespace Tarvik;

TEST(EncodingUtils, WrapTextsAndFindWhatIsWrong) {
    // One, two and three bytes cover both padding lengths and none. The last text has a two-byte
    // letter, four bytes in all, and reaches the slash of the alphabet.
    for (auto [text, wrapped] :
         {std::pair("", ""), {"a", "YQ=="}, {"ab", "YWI="}, {"abc", "YWJj"}, {"Ж?>", "0JY/Pg=="}}) {
        EXPECT_EQ(EncodingUtils::StringToBase64(text), wrapped);
        EXPECT_EQ(EncodingUtils::TryToDecodeStringFromBase64(wrapped).Value, text);
    }
    EXPECT_EQ(EncodingUtils::TryToDecodeStringFromBase64("YW\r\n Jj").Value, "abc");
    for (const char* wrong : {"YQ", "YQ=", "YQ===", "Y=Q=", "{\"a\"}", "YQ==YQ=="})
        EXPECT_FALSE(EncodingUtils::TryToDecodeStringFromBase64(wrong).Success()) << wrong;
    // The result is the index of the first wrong character, or -1. Unlike the decoder, which skips
    // white space, this search counts the space in "ab c" as wrong.
    for (auto [text, place] :
         {std::pair("ab==", -1), {"a=b=", 1}, {"ab===", 2}, {"==", 0}, {"", 0}, {"ab c", 2}})
        EXPECT_EQ(EncodingUtils::GetInvalidBase64CharIndex(text), place) << text;
}

TEST(FileUtils, KeepTheVersionBeforeAndTellAFullDisk) {
    MemoryFiles disk;
    FileUtils::WriteAllText("/data/a", "1", true);
    EXPECT_EQ(disk.Files("/data"), std::vector<std::string>{"a"});
    FileUtils::WriteAllText("/data/a", "2", true);
    EXPECT_EQ(disk.Read("/data/a") + disk.Read("/data/a.bac"), "21");
    // Without a backup the new text replaces the file, but the earlier .bac stays as it was, so it
    // still holds 1 and not 2.
    FileUtils::WriteAllText("/data/a", "3", false);
    EXPECT_EQ(disk.Read("/data/a") + disk.Read("/data/a.bac"), "31");

    // The remembered failures are shared static state, so they are cleared before this case counts
    // on them.
    IOExceptionFilter::Clear();
    // Gives the classified failure, or a null pointer if the write succeeds. Handle is called
    // inside the catch block because the current exception exists just there.
    auto handled = [&](const std::string& path) {
        try {
            FileUtils::WriteAllText(path, std::string(1536, ' '), true);
        } catch (const std::exception&) {
            return IOExceptionFilter::Handle(path, 1536, std::current_exception());
        }
        return std::exception_ptr();
    };
    // Writing goes through a .tmp file next to the target, so breaking that path makes the write
    // of b fail while the disk still has room.
    disk.Broken.insert("/data/b.tmp");
    EXPECT_THROW(std::rethrow_exception(handled("/data/b")), WriteFileException);
    disk.Space = 100;
    try {
        std::rethrow_exception(handled("/data/a"));
    } catch (const NotEnoughDiskSpaceException& full) {
        EXPECT_STREQ(
            full.what(),
            "Write file at '/data/a' failed: Not enough space to save file (1.5 KB is required). Disk full.");
    }
    auto isFull = [](const WriteFileException& e) {
        return dynamic_cast<const NotEnoughDiskSpaceException*>(&e);
    };
    EXPECT_THROW(std::rethrow_exception(IOExceptionFilter::FilterFirst(isFull)), NotEnoughDiskSpaceException);
    // A hundred ordinary failures push the disk-full one out of the limited memory, so the same
    // filter now finds nothing.
    for (int i = 0; i < 100; ++i) handled("/data/b");
    EXPECT_FALSE(IOExceptionFilter::FilterFirst(isFull)) << "only the latest failures are kept";
    // Removes the backup together with the file, since the folder is expected to be empty
    // afterwards.
    FileUtils::DeleteAllFiles("/data/a");
    EXPECT_TRUE(disk.Files("/data").empty());
}

TEST(FileUtils, SizesTakeTheUnitOfTheRoundedNumber) {
    // The unit is chosen after rounding: 1048575 B is 1023.999 KB, which rounds to 1024 KB and is
    // therefore shown as 1 MB.
    for (auto [size, text] : {std::pair(1023, "1023 B"), {1024, "1 KB"}, {1536, "1.5 KB"}, {1048575, "1 MB"}})
        EXPECT_EQ(FileUtils::FormatSize(size, 2), text);
    // 5 * 2^29 is 2684354560, too large for a 32-bit int, so the cast has to come before the
    // shift.
    EXPECT_EQ(FileUtils::FormatSize(uint64_t(5) << 29, 2), "2.5 GB");
}
