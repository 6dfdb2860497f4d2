/*
 * Runs one script of writes and reads against the preference-backed and the in-memory storage, so
 * that they stay interchangeable behind IDeviceStorage. It then follows a secret from the plain
 * preferences into the credential storage, checking memory, the saved preferences and the access
 * rights on disk.
 */
#include "framework/storage/DeviceStorage.h"

#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"
#include "framework/storage/CredentialStorage.h"
#include "tests/support/TempFolder.h"

using namespace Tarvik;

TEST(DeviceStorage, BothKindsReadAnotherKindAsTheDefault) {
    Engine::Preferences preferences;
    PreferencesStorage kept;
    InMemoryStorage inMemory;
    for (IDeviceStorage* storage :
         {static_cast<IDeviceStorage*>(&kept), static_cast<IDeviceStorage*>(&inMemory)}) {
        storage->SetBool("flag", true);
        EXPECT_TRUE(storage->GetBool("flag", false));
        // A key holds one kind of value at a time, and asking for another kind gives the caller's
        // default instead of a conversion.
        EXPECT_EQ(storage->GetString("flag", "none"), "none");
        storage->SetFloat("flag", 2.5f);
        EXPECT_TRUE(storage->GetBool("flag", true));
        EXPECT_EQ(storage->GetFloat("flag"), 2.5f);
        storage->SetString("flag", "text");
        EXPECT_EQ(storage->GetFloat("flag", 7), 7);
        // Deleting a key that was not set must pass quietly and leave the others alone.
        storage->DeleteKey("other");
        storage->DeleteKey("flag");
        EXPECT_FALSE(storage->HasKey("flag"));
        EXPECT_EQ(storage->GetString("flag"), "");
    }
    kept.SetBool("flag", true);
    // The preferences have the flag as the integer 1, so reading it there takes GetInt.
    EXPECT_EQ(preferences.GetInt("flag"), 1);
}

TEST(CredentialStorage, TakesSecretsOutOfThePreferences) {
    // Declared before the runtime so that it is destroyed after it, and the data folder outlives
    // the game that uses it.
    TempFolder folder;
    Engine::Runtime game({.Headless = true, .DataFolder = folder.Path});
    Engine::Preferences& plain = Engine::Preferences::Current();
    plain.SetText("Token", "secret");
    // This read also moves the secret: the lines below expect it gone from the preferences in
    // memory and on disk.
    EXPECT_EQ(CredentialStorage::GetString("Token"), "secret");
    EXPECT_FALSE(plain.Has("Token"));
    EXPECT_EQ(Engine::FileSystem::Current().Read(folder / "preferences").find("secret"), std::string::npos);
    EXPECT_EQ(std::filesystem::status(folder / "credentials").permissions(),
              std::filesystem::perms::owner_all);

    CredentialStorage::SetString("Token", "newer");
    plain.SetText("Token", "older");
    // When both places hold the key, the credential storage wins. The older text must be dropped
    // as well, or the read after DeleteKey would bring it back.
    EXPECT_EQ(CredentialStorage::GetString("Token"), "newer");
    CredentialStorage::DeleteKey("Token");
    EXPECT_EQ(CredentialStorage::GetString("Token"), "");
}
