// Notes whether the player's progress reaches the disk, which may be full or read-only. The player should be told once,
// and again if saving had worked in between.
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
