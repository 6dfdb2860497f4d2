// Work that goes on over many frames, written as one function:
//
//     Task TreasureChest::Open() {
//         _lid->SetActive(false);
//         co_await Seconds(0.4f);
//         _reward->SetActive(true);
//     }
//
// Write `co_await …;` or `v = co_await …;`, with lambdas and braced records named on the line before:
// g++ 12 gets some other forms wrong.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <list>
#include <memory>
#include <utility>

#include "engine/core/Callback.h"
#include "engine/core/Referable.h"
#include "engine/core/Service.h"
#include "engine/time/Promise.h"

namespace Engine {

class RunningTask;

// What a waiting task waits for. IsOver is called once a frame.
struct TaskWait {
    enum class Moment { Frame, EndOfFrame };
    Moment When = Moment::Frame;
    virtual bool IsOver() = 0;

protected:
    ~TaskWait() = default;
};

// Does nothing until it is given to Component::Run or Tasks::Start, or awaited.
class [[nodiscard]] Task {
public:
    struct promise_type {
        RunningTask* Runner = nullptr;
        std::coroutine_handle<promise_type> Caller;
        std::exception_ptr Failure;

        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { Failure = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Task(Task&& o) noexcept : _handle(std::exchange(o._handle, {})) {}
    Task& operator=(Task&& o) noexcept {
        std::swap(_handle, o._handle);
        return *this;
    }
    ~Task() {
        if (_handle) _handle.destroy();
    }

    // Runs the task `Inner` inside the task that waits for it. A failure of `Inner` comes out of the
    // `co_await`.
    struct Awaiter {
        Handle Inner;
        bool await_ready() const { return !Inner || Inner.done(); }
        void await_suspend(Handle caller);
        void await_resume() {
            if (Inner && Inner.promise().Failure) std::rethrow_exception(Inner.promise().Failure);
        }
    };
    Awaiter operator co_await() const { return {_handle}; }

private:
    friend class RunningTask;
    explicit Task(Handle handle) : _handle(handle) {}
    Handle _handle;
};

class TaskHandle {
public:
    TaskHandle() = default;
    explicit TaskHandle(Ref<RunningTask> task) : _task(std::move(task)) {}

    bool IsRunning() const { return _task.IsAlive(); }
    // A task that stops itself runs on until a `co_await` suspends it.
    void Stop();

private:
    Ref<RunningTask> _task;
};

struct WaitBase : TaskWait {
    bool await_ready() const { return false; }
    void await_suspend(Task::Handle caller);
    void await_resume() const {}
};

struct NextFrame final : WaitBase {
    NextFrame();
    bool IsOver() override;

private:
    int64_t _frame;
};
// Goes on after the frame is laid out and drawn.
struct EndOfFrame final : WaitBase {
    EndOfFrame() { When = Moment::EndOfFrame; }
    bool IsOver() override { return true; }
};
// Waits at least this long, in scaled time.
struct Seconds final : WaitBase {
    explicit Seconds(float seconds);
    bool IsOver() override;

private:
    float _end;
};
struct Until final : WaitBase {
    explicit Until(std::function<bool()> condition) : _condition(std::move(condition)) {}
    bool IsOver() override { return _condition(); }

private:
    std::function<bool()> _condition;
};
struct Ended final : WaitBase {
    explicit Ended(TaskHandle task) : _task(std::move(task)) {}
    bool IsOver() override { return !_task.IsRunning(); }

private:
    TaskHandle _task;
};

template <class T>
struct PromiseWait final : WaitBase {
    explicit PromiseWait(Promise<T> promise) : _promise(std::move(promise)) {}
    bool await_ready() const { return !_promise.IsPending(); }
    bool IsOver() override { return !_promise.IsPending(); }
    T await_resume() const { return static_cast<T>(_promise.Result()); }

private:
    Promise<T> _promise;
};
template <class T>
PromiseWait<T> operator co_await(const Promise<T>& promise) {
    return PromiseWait<T>(promise);
}

enum class TimeKind { Scaled, Real };

// Steps tasks in the order in which they were started.
class Tasks : public Service<Tasks> {
public:
    Tasks();
    ~Tasks();

    // The first step runs inside this call. The task is stopped when `host` is destroyed.
    TaskHandle Start(const Referable* host, Task task);
    void StopAllOf(const Referable* host);
    // With 0 seconds of TimeKind::Real, `call` runs at once.
    TaskHandle CallAfter(const Referable* host, float seconds, Callback<> call,
                         TimeKind kind = TimeKind::Scaled);

    void Step(TaskWait::Moment moment);
    size_t Count() const { return _tasks.size(); }

private:
    std::list<Owned<RunningTask>> _tasks;
};

}  // namespace Engine
