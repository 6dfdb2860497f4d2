// Notes whether the player's progress reaches the disk, and when the player should be told that it doesn't.
#pragma once

#include <set>
#include <string>

#include "framework/app/SingleInstance.h"

namespace Zadodir {

class SavingWatch final : public Tarvik::SingleInstance<SavingWatch> {
public:
    bool IsPlayerToBeTold = false;

    void Note(const std::string& document, bool isWritten);
    bool IsFailing() const { return !_unwritten.empty(); }

private:
    std::set<std::string> _unwritten;  // documents whose last write has failed
};

}  // namespace Zadodir
