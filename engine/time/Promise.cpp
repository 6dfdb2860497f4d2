/*
 * Runs the handlers of a settled promise, logs handler failures that stayed unheard, and joins
 * many promises into one.
 */
#include "engine/time/Promise.h"

#include "engine/platform/Console.h"

namespace Engine {

PromiseCore::~PromiseCore() {
    if (IsUnheard) try {
            std::rethrow_exception(Failure);
        } catch (const std::exception& failure) {
            Console::Error(std::string("A promise's handler failed: ") + failure.what());
        } catch (...) {
            Console::Error("A promise's handler failed");
        }
}

void PromiseCore::WhenSettled(std::function<void()> handler) {
    if (State == PromiseState::Pending)
        _handlers.push_back(std::move(handler));
    else
        handler();
}

void PromiseCore::Settle(PromiseState state) {
    State = state;
    // The list is emptied before the loop: a handler that adds another finds State settled, so
    // WhenSettled runs it at once and the vector being walked stays unchanged.
    auto handlers = std::exchange(_handlers, {});
    for (auto& handler : handlers) handler();
}

Promise<> All(const std::vector<Promise<>>& promises) {
    Promise<> all;
    auto left = std::make_shared<size_t>(promises.size());
    if (promises.empty()) all.Resolve();
    for (const Promise<>& each : promises) {
        each.Then([all, left] {
                if (--*left == 0) all.Resolve();
            })
            .Catch([](const std::exception&) {});
        // Catch calls this inside its catch block, so std::current_exception() is the failure
        // itself. Later failures find `all` settled and change nothing.
        each.Catch([all](const std::exception&) { all.Reject(std::current_exception()); });
    }
    return all;
}

}  // namespace Engine
