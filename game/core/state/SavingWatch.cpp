#include "game/core/state/SavingWatch.h"

namespace Zadodir {

void SavingWatch::Note(const std::string& document, bool isWritten) {
    const bool wasGood = _unwritten.empty();
    if (isWritten)
        _unwritten.erase(document);
    else
        _unwritten.insert(document);
    if (_unwritten.empty()) IsPlayerToBeTold = false;
    if (wasGood && !isWritten) IsPlayerToBeTold = true;
}

}  // namespace Zadodir
