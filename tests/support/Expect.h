// Checks that an action fails with an expected error.
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/core/Error.h"

template <class Action>
void ExpectError(Action action, const std::string& part) {
    try {
        action();
        ADD_FAILURE() << "no error, although expected: " << part;
    } catch (const Engine::Error& e) {
        EXPECT_NE(std::string(e.what()).find(part), std::string::npos) << e.what();
    }
}
