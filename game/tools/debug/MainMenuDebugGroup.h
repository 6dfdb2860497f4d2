// Testers' options for the title screen: the A/B tests.
#pragma once

#include "game/tools/debug/BaseDebugOptionsGroup.h"

namespace Zadodir {

class MainMenuDebugGroup final : public BaseDebugOptionsGroup {
public:
    static constexpr const char* CategoryName = "A/B Tests";

    List Options() override;
    void Init() override;

private:
    void PrintAbTestInfo() const;
    void OnTestIdChanged();
    void Refresh();
};

}  // namespace Zadodir
