// Repeats a failed attempt after longer and longer waits.
#pragma once

#include <cmath>
#include <functional>

#include "engine/time/Task.h"
#include "framework/app/EngineContext.h"

namespace Tarvik {

// Receives the result of an attempt.
template <class T>
class IRunner {
public:
    virtual ~IRunner() = default;
    virtual void OnIterationFinished(T iterationResult) = 0;
    virtual void ForceFinish(T result) = 0;  // like OnIterationFinished, but no further attempt follows
};

template <class T>
class RetryRunner final : public Engine::Referable {
public:
    using Attempt = std::function<void(std::shared_ptr<IRunner<T>>)>;
    using Check = std::function<bool(const T&)>;
    using ResultCallback = std::function<void(const T&)>;

    explicit RetryRunner(EngineContext& host) : _host(&host) {}

    // Without `alwaysTriggerLastIteration`, `resultCallback` isn't called if all attempts fail.
    void Handle(Attempt runner, Check check, ResultCallback resultCallback,
                bool alwaysTriggerLastIteration = true, int retryCount = 4) {
        Reset();
        _runner = std::move(runner);
        _check = std::move(check);
        _resultCallback = std::move(resultCallback);
        _alwaysTriggerLastIteration = alwaysTriggerLastIteration;
        _retryCount = retryCount;
        Run();
    }

    void Reset() {
        _retryIteration = -1;
        _finished = true;
        ++_attempt;
        _wait.Stop();
    }
    bool IsFinished() const { return _finished; }

private:
    // Passes on the result of an attempt, unless RetryRunner's `_attempt` has changed since the attempt
    // began.
    class Report final : public IRunner<T> {
    public:
        Report(RetryRunner& owner, int attempt) : _owner(&owner), _attempt(attempt) {}
        void OnIterationFinished(T result) override { Tell(result, false); }
        void ForceFinish(T result) override { Tell(result, true); }

    private:
        void Tell(const T& result, bool force) {
            if (_owner && _owner->_attempt == _attempt) _owner->OnResult(result, force);
        }
        Engine::Ref<RetryRunner> _owner;
        int _attempt;
    };

    void Run() {
        _finished = false;
        ++_attempt;
        Attempt runner = _runner;  // a copy, because the attempt may call Handle, which replaces `_runner`
        runner(std::make_shared<Report>(*this, _attempt));
    }

    void OnResult(const T& result, bool force) {
        if (_check(result)) return Finish(result);
        ++_retryIteration;
        if (!force && _retryIteration < _retryCount) {
            ++_attempt;  // further reports of this attempt are ignored
            _wait = Engine::Tasks::Current().CallAfter(
                _host.Get(), std::exp(static_cast<float>(_retryIteration)), {this, &RetryRunner::Run});
        } else if (_alwaysTriggerLastIteration) {
            Finish(result);
        }
    }

    void Finish(const T& result) {
        ResultCallback callback = _resultCallback;
        Reset();
        callback(result);
    }

    Engine::Ref<EngineContext> _host;
    Attempt _runner;
    Check _check;
    ResultCallback _resultCallback;
    bool _alwaysTriggerLastIteration = true;
    int _retryCount = 4;
    int _retryIteration = -1;
    int _attempt = 0;
    bool _finished = true;
    Engine::TaskHandle _wait;
};

}  // namespace Tarvik
