/*
 * Checks that a folder admits one lock at a time, even within one process, and is free again
 * afterwards.
 */
#include "engine/platform/FolderLock.h"

#include <gtest/gtest.h>

#include "tests/support/TempFolder.h"

using namespace Engine;

TEST(FolderLock, LetsOneGameIn) {
    TempFolder parent;
    const std::string folder = parent / "player";
    {
        FolderLock first(folder);
        EXPECT_THROW(FolderLock second(folder), AlreadyRunning);
        FolderLock elsewhere(parent / "other");
    }
    FolderLock again(folder);
}
