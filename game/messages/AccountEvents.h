// Events for logins and logouts, uploads of the player's progress, the player's A/B tests, and new scores in
// tournaments.
#pragma once

#include <string>

#include "game/cloud/CloudTypes.h"

namespace Zadodir {

struct Login_LoggedIn {
    LoginResultState Result;
    bool Authorized;  // with an account, not anonymously
    bool IsPlayerRequest;
    std::string AuthType;  // "facebook", "apple", "google" or empty

    bool Success() const { return Result == LoginResultState::Success; }
    bool Cancelled() const { return Result == LoginResultState::Cancelled; }
};
struct Login_LoggedOut {
    bool Authorized;
    std::string AuthType;
};

struct State_UploadResult {
    bool IsSuccess;
    StateUploadStatus UploadStatus;
};

struct ABTest_Started {
    std::string TestName;
    std::string TestGroup;
    std::string Reason;  // for reports: "test_start", "test_migrate"
};
struct ABTest_Removed {
    std::string TestName;
    std::string TestGroup;
    std::string Reason;  // "test_removed", "test_migrate", "force"
};

struct Tournament_ScoresUpdated {
    std::string TournamentName;
    std::string TournamentType;  // "simple", "star"
};

}  // namespace Zadodir
