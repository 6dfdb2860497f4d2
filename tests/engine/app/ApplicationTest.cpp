#include "engine/app/Application.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/platform/Device.h"

using namespace Engine;

TEST(ApplicationOptions, NameWhatWouldBeRight) {
    const struct {
        std::vector<const char*> Words;
        const char* Answer;
    } cases[] = {
        {{"--language", "Klingon"}, "--language can't be \"Klingon\", but English or German"},
        {{"--size", "large"}, "--size can't be \"large\", but one like 2340x1080"},
        {{"--seed"}, "--seed lacks its value: a number"},
        {{"--colour"}, "There is no option \"--colour\"; \"./play --help\" lists all"},
    };
    const ApplicationSetup setup{.Languages = {SystemLanguage::English, SystemLanguage::German}};
    for (const auto& [words, answer] : cases) {
        std::vector<const char*> all{"simmerloft"};
        all.insert(all.end(), words.begin(), words.end());
        try {
            ApplicationOptions::Read(static_cast<int>(all.size()), all.data(), setup);
            ADD_FAILURE() << answer;
        } catch (const Error& failure) {
            EXPECT_STREQ(failure.what(), answer);
        }
    }
}
