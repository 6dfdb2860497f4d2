// Sends an event for each error that the main thread logs, without the error's text.
#pragma once

#include "engine/object/Component.h"
#include "engine/platform/ConsoleWatch.h"

namespace Zadodir {

class GAManager final : public Engine::Component {
public:
    void Created() override;
    void Started() override;

private:
    static void TrackExceptionEvent(const Engine::ConsoleLine& line);

    std::unique_ptr<Engine::ConsoleWatch> _watch;
};

}  // namespace Zadodir
