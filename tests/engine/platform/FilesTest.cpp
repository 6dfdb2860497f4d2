/*
 * Checks file access on the real disk, in a temporary folder per test. The main concern is
 * Replace, which puts a freshly written file in the place of the save and keeps the old save as a
 * backup. A game killed at any moment must leave complete files behind, which one test tries out
 * by killing a child process. The others cover errors, folders and path names.
 */
#include "engine/platform/Files.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tests/support/TempFolder.h"

using namespace Engine;

struct FilesTest : testing::Test {
    TempFolder Folder;
    DiskFiles Disk{Folder.Path, Folder.Path};
    std::string Save = Folder / "save.json", Fresh = Folder / "save.json.tmp",
                Backup = Folder / "save.json.bac";
};

TEST_F(FilesTest, ReplacingKeepsTheOldFileOnlyUnderTheBackupName) {
    // The first round has no save to back up yet. After the third, the backup holds the save from
    // the second.
    for (std::string text : {"one", "two", "three"}) {
        Disk.Write(Fresh, text);
        Disk.Replace(Save, Fresh, Backup);
    }
    EXPECT_EQ(Disk.Read(Save), "three");
    EXPECT_EQ(Disk.Read(Backup), "two");
    EXPECT_EQ(Disk.Files(Folder.Path), (std::vector<std::string>{"save.json", "save.json.bac"}));

    Disk.Write(Fresh, "four");
    // Without a backup name the old save is dropped and the existing backup stays as it was.
    Disk.Replace(Save, Fresh);
    EXPECT_EQ(Disk.Read(Save), "four");
    EXPECT_EQ(Disk.Read(Backup), "two");

    EXPECT_THROW(Disk.Replace(Save, Fresh, Backup), FileError);  // the file `Fresh` doesn't exist
    EXPECT_EQ(Disk.Read(Save), "four");
    EXPECT_EQ(Disk.Read(Backup), "two");
}

// A game killed inside Replace can leave the save and its backup as one file with two names.
TEST_F(FilesTest, TheBackupSurvivesWritesAfterAKilledReplace) {
    Disk.Write(Save, "old");
    ASSERT_EQ(link(Save.c_str(), Backup.c_str()), 0);
    // Both names are one file here, so emptying the target before reading the source would lose
    // the text.
    Disk.Copy(Backup, Save);
    EXPECT_EQ(Disk.Read(Save), "old");

    // `link` fails if the new name exists, so the backup has to go first.
    Disk.Delete(Backup);
    ASSERT_EQ(link(Save.c_str(), Backup.c_str()), 0);
    // Must put a new file under the name. Writing into the old one would change the backup too.
    Disk.Write(Save, "new");
    EXPECT_EQ(Disk.Read(Backup), "old");

    Disk.Delete(Backup);
    ASSERT_EQ(link(Save.c_str(), Backup.c_str()), 0);
    Disk.Write(Fresh, "newer");
    Disk.Replace(Save, Fresh, Backup);
    EXPECT_EQ(Disk.Read(Save), "newer");
    EXPECT_EQ(Disk.Read(Backup), "new");
}

TEST_F(FilesTest, AKilledGameAlwaysLeavesACompleteFile) {
    std::string text(200'000, 'a');
    Disk.Write(Save, text);
    for (int round = 0; round < 20; round++) {
        pid_t child = fork();
        if (child == 0) {
            // Never leaves the loop, so the child can't run on into the rest of the test. It
            // begins with 'b' because the save starts out full of 'a'.
            for (char letter = 'b';; letter = letter == 'z' ? 'a' : char(letter + 1)) {
                Disk.Write(Fresh, std::string(text.size(), letter));
                Disk.Replace(Save, Fresh, Backup);
            }
        }
        // From 1 ms in the first round to 14.3 ms in the last, to hit different moments of the
        // writing.
        usleep(useconds_t(1000 + 700 * round));
        kill(child, SIGKILL);
        // The child must be gone before the files are read.
        waitpid(child, nullptr, 0);
        for (const std::string& path : {Save, Backup}) {
            // A child killed early may not have finished a Replace yet.
            if (path == Backup && !Disk.Exists(path)) continue;
            std::string left = Disk.Read(path);
            // A complete file is one letter repeated 200,000 times. A mix of two writes, a short
            // file or an empty one all differ from that.
            ASSERT_EQ(left, std::string(text.size(), left[0])) << path;
        }
    }
}

TEST_F(FilesTest, ErrorsNameThePathAndTellAFullDisk) {
    try {
        // On Linux, writes to this device fail as if the disk were full.
        Disk.Append("/dev/full", "x");
        ADD_FAILURE();
    } catch (const FileError& e) {
        EXPECT_TRUE(e.DiskFull());
        EXPECT_EQ(e.Path(), "/dev/full");
        EXPECT_NE(std::string(e.what()).find("Disk full"), std::string::npos);
    }
    try {
        Disk.Write(Folder / "nowhere/file", "x");
        ADD_FAILURE();
    } catch (const FileError& e) {
        EXPECT_FALSE(e.DiskFull());
        EXPECT_EQ(e.Path(), Folder / "nowhere/file");
    }
    EXPECT_THROW(Disk.Read(Folder / "none"), FileError);
    // A folder can't be read as a file.
    EXPECT_THROW(Disk.Read(Folder.Path), FileError);
    EXPECT_THROW(Disk.Files(Folder / "none"), FileError);
    // Deleting what isn't there is no error, unlike reading or listing it.
    EXPECT_NO_THROW(Disk.Delete(Folder / "none"));
    EXPECT_NO_THROW(Disk.DeleteFolder(Folder / "none"));
}

TEST_F(FilesTest, FoldersAndTheRest) {
    Disk.MakeFolder(Folder / "a/b");
    Disk.Append(Folder / "a/2", "x");
    Disk.Append(Folder / "a/2", "y");
    Disk.Write(Folder / "a/1", "");
    // Sorted by name, though "2" was made first, and without the folder "b".
    EXPECT_EQ(Disk.Files(Folder / "a"), (std::vector<std::string>{"1", "2"}));
    EXPECT_EQ(Disk.Folders(Folder / "a"), (std::vector<std::string>{"b"}));
    EXPECT_EQ(Disk.Size(Folder / "a/2"), 2u);
    EXPECT_FALSE(Disk.Exists(Folder / "a"));

    // Moving replaces a file that already has the target name.
    Disk.Move(Folder / "a/2", Folder / "a/1");
    EXPECT_EQ(Disk.Read(Folder / "a/1"), "xy");
    EXPECT_FALSE(Disk.Exists(Folder / "a/2"));
    Disk.DeleteFolder(Folder / "a");
    EXPECT_FALSE(Disk.FolderExists(Folder / "a"));
}

TEST(Paths, NamesAndFolders) {
    EXPECT_EQ(JoinPath("a/", "b"), "a/b");
    EXPECT_EQ(JoinPath("", "b"), "b");
    EXPECT_EQ(FileName("a/b.txt"), "b.txt");
    EXPECT_EQ(FolderOf("/b"), "/");
    // A dot in a folder's name starts no extension, nor does one at the start of a file's name.
    EXPECT_EQ(WithoutExtension("a.b/c"), "a.b/c");
    EXPECT_EQ(WithoutExtension("a/.c"), "a/.c");
}
