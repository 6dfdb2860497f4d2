/*
 * Saves and loads XML documents by name on an in-memory disk and checks what happens when they are
 * damaged, malformed, wrapped in Base64 or too large for the disk. Loading compares the text with
 * an expected checksum and can fall back to the backup left by the previous save. Failures come
 * back inside a result object, and the tests rethrow the exception it holds to check the message.
 */
#include "framework/storage/XmlUtils.h"

#include "engine/platform/Console.h"
#include "engine/platform/Preferences.h"
#include "framework/utils/HashUtils.h"
#include "tests/support/Expect.h"
#include "tests/support/MemoryFiles.h"

using namespace Tarvik;

namespace {

// A failed load and a document without the attribute both give an empty text, so tests that care
// about the reason look at the result type instead.
std::string TextOf(const XmlLoadResult& result) {
    return result.Success() ? std::string(result.Document->Root().Attribute("a").value_or("")) : "";
}

struct XmlUtilsTest : testing::Test {
    Engine::Preferences Preferences;
    MemoryFiles Disk;
    Engine::ConsoleCapture Console;

    // The two flags are in the opposite order to those of SaveXmlContent, so that callers can
    // leave out encrypt, the rarer one.
    XmlSaveResult Save(const std::string& text, bool withBackup = true, bool encrypt = false) {
        return XmlUtils::SaveXmlContent(text, "a.xml", encrypt, withBackup);
    }
};

TEST(HashUtils, TextsHaveTheChecksumsOfTheirUtf16Units) {
    EXPECT_EQ(HashUtils::Crc32String(""), 0u);
    EXPECT_EQ(HashUtils::Crc32String("abc"), 515302078u);
    // The checksums are those of the bytes DE 00 D8 3D 04 16 (the last UTF-16 unit first), and 00 E9.
    EXPECT_EQ(HashUtils::Crc32String("Ж\U0001F600"), 0xC61D4B1Cu);
    EXPECT_EQ(HashUtils::Crc32String("é"), 0x980F4823u);
}

TEST_F(XmlUtilsTest, ABackupTakesThePlaceOfADamagedDocument) {
    const std::string old = "<root a='old'/>", fresh = "<root a='new'/>";
    Save(old);
    // The second save moves the old document into the backup, so from here the two copies have
    // different checksums.
    Save(fresh);
    uint32_t oldSum = HashUtils::Crc32String(old);
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", false, HashUtils::Crc32String(fresh))), "new");
    // The main document does not match this sum but the backup does. The last argument, false,
    // keeps the load from repairing the main document; the default call below does write the
    // backup over it.
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", false, oldSum, "/data", false)), "old");
    EXPECT_EQ(Disk.Read("/data/a.xml"), fresh);
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", false, oldSum)), "old");
    EXPECT_EQ(Disk.Read("/data/a.xml"), old);

    // Neither copy has the checksum 5, so the load fails, which is a different result from a
    // document that does not exist.
    XmlLoadResult neither = XmlUtils::LoadXmlDocument("a.xml", false, 5);
    EXPECT_EQ(neither.Type, XmlLoadResultType::Failed);
    ExpectError([&] { std::rethrow_exception(neither.Exception()); },
                "Crc32 mismatch: expectedCrc32: 5, actualCrc32: ");
    EXPECT_EQ(XmlUtils::LoadXmlDocument("b.xml", false, 0).Type, XmlLoadResultType::NotFound);
}

TEST_F(XmlUtilsTest, AFaultIsToldWithItsPlace) {
    Save("<root>\n  <food name=tea/>\n</root>");
    XmlLoadResult result = XmlUtils::LoadXmlDocument("a.xml", false, 0);
    EXPECT_EQ(result.Type, XmlLoadResultType::InvalidXml);
    // The message quotes the faulty line alone and counts from its start: after two spaces and
    // "<food name=", index 13 is the t where a quote was expected.
    ExpectError([&] { std::rethrow_exception(result.Exception()); },
                "Invalid XML at 13 in [0-17]: '  <food name=tea/>'");
}

TEST_F(XmlUtilsTest, WrappedAndPlainDocumentsAreBothRead) {
    Save("<root a='ö'/>", false, true);
    EXPECT_EQ(Disk.Read("/data/a.xml"), "PHJvb3QgYT0nw7YnLz4=");
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", true, 0)), "ö");
    EXPECT_TRUE(Console.Lines().empty());
    // This document is saved without wrapping but loaded as wrapped. Its first character is not
    // Base64, so the text is read as it stands and the console is told.
    Save("<root a='plain'/>");
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", true, 0)), "plain");
    EXPECT_TRUE(Console.Has("Invalid base64 string at 0"));
}

TEST_F(XmlUtilsTest, AFullDiskKeepsTheOldDocument) {
    Save("<root a='old'/>");
    // Both documents are 15 bytes long, so the new one does not fit beside the old one within 20.
    Disk.Space = 20;
    XmlSaveResult result = Save("<root a='new'/>");
    ExpectError([&] { std::rethrow_exception(result.Exception()); }, "(15 B is required). Disk full.");
    EXPECT_EQ(TextOf(XmlUtils::LoadXmlDocument("a.xml", false, 0)), "old");
}

}  // namespace
