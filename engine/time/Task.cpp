/*
 * Runs coroutines over many frames, resuming them from a loop. Tasks::Start wraps a Task in a
 * RunningTask and steps it once; from then on Tasks::Step steps it until it is over and erases it.
 * A `co_await` reports back through the promise's Runner: a wait parks the task until its IsOver
 * is true, and an inner Task becomes the next coroutine to resume. Stopping a task that is
 * executing leaves its frames in place until it has suspended and is stopped again from outside.
 */
#include "engine/time/Task.h"

#include "engine/platform/Console.h"
#include "engine/time/Clock.h"

namespace Engine {

// A started task, with the tasks that it awaits.
class RunningTask final : public Referable {
public:
    RunningTask(const Referable* host, Task task) : _root(std::move(task)), _host(host) {
        _root._handle.promise().Runner = this;
        _next = _root._handle;
    }

    bool BelongsTo(const Referable* host) const { return _host.Identity() == host->GetLifeline(); }
    // `_stopped` is tested first because Release leaves `_root` without a handle, and done() needs
    // one.
    bool IsOver() const { return _stopped || !_host || _root._handle.done(); }
    bool IsInside() const { return _inside; }

    void Stop() {
        _stopped = true;
        EndReferences();
        if (!_inside) Release();
    }
    // Destroys the coroutines with all they own.
    void Release() { _root = Task(Task::Handle()); }

    void Step(TaskWait::Moment moment) {
        if (_inside || (_wait && _wait->When != moment)) return;
        _inside = true;
        try {
            if (!_wait || _wait->IsOver()) {
                // Cleared before resuming, since Advance runs only while there is no wait, and the
                // awaiter may die as the coroutine goes on.
                _wait = nullptr;
                Advance();
            }
        } catch (const std::exception& failure) {  // thrown by the task or by `_wait`
            Console::Error(std::string("A task failed: ") + failure.what());
            _stopped = true;
        }
        _inside = false;
    }

    void WaitFor(TaskWait* wait, Task::Handle waiting) { _wait = wait, _next = waiting; }
    void Enter(Task::Handle inner, Task::Handle caller) {
        inner.promise().Runner = this;
        inner.promise().Caller = caller;
        _next = inner;
    }

private:
    // Resumes until there is something to wait for. A finished inner task hands over to its
    // caller, whose await_resume rethrows the failure; the root has no caller, so its failure is
    // thrown from here for Step to log.
    void Advance() {
        while (!_wait && !IsOver()) {
            Task::Handle now = _next;
            now.resume();
            if (!now.done()) continue;
            if (now.promise().Caller)
                _next = now.promise().Caller;
            else if (now.promise().Failure)
                std::rethrow_exception(now.promise().Failure);
        }
    }

    Task _root;
    AnyRef _host;
    Task::Handle _next;
    TaskWait* _wait = nullptr;
    bool _inside = false;
    bool _stopped = false;
};

void Task::Awaiter::await_suspend(Handle caller) {
    caller.promise().Runner->Enter(Inner, caller);
}
void WaitBase::await_suspend(Task::Handle caller) {
    caller.promise().Runner->WaitFor(this, caller);
}

void TaskHandle::Stop() {
    if (_task) _task->Stop();
}

NextFrame::NextFrame() : _frame(Clock::Current().Frame()) {}
bool NextFrame::IsOver() {
    return Clock::Current().Frame() > _frame;
}

// The end is fixed when the object is made, not when it is awaited.
Seconds::Seconds(float seconds) : _end(Clock::Current().Now() + seconds) {}
bool Seconds::IsOver() {
    return Clock::Current().Now() >= _end;
}

Tasks::Tasks() = default;
Tasks::~Tasks() = default;

TaskHandle Tasks::Start(const Referable* host, Task task) {
    RunningTask* running = _tasks.emplace_back(MakeOwned<RunningTask>(host, std::move(task))).get();
    TaskHandle handle{Ref<RunningTask>(running)};
    running->Step(TaskWait::Moment::Frame);
    // A task that ends in its first step stays in the list, already stopped, until Tasks::Step
    // erases it.
    if (running->IsOver()) running->Stop();
    return handle;
}

void Tasks::StopAllOf(const Referable* host) {
    for (auto& task : _tasks)
        if (task->BelongsTo(host)) task->Stop();
}

static Task CallLater(float seconds, Callback<> call, TimeKind kind) {
    if (kind == TimeKind::Scaled) {
        co_await Seconds(seconds);
    } else {
        double end = Clock::Current().RealTime() + seconds;
        auto over = [end] { return Clock::Current().RealTime() >= end; };
        co_await Until(over);
    }
    call();
}

TaskHandle Tasks::CallAfter(const Referable* host, float seconds, Callback<> call, TimeKind kind) {
    // Scaled time with 0 seconds still waits for a later step, because Seconds suspends first.
    if (kind == TimeKind::Real && seconds <= 0) return call(), TaskHandle();
    return Start(host, CallLater(seconds, std::move(call), kind));
}

void Tasks::Step(TaskWait::Moment moment) {
    // Tasks that are started during this loop have had their first step already.
    size_t count = _tasks.size();
    for (auto at = _tasks.begin(); count-- > 0;) {
        RunningTask& task = **at;
        if (!task.IsOver()) task.Step(moment);
        if (task.IsOver() && !task.IsInside()) {
            task.Stop();
            at = _tasks.erase(at);
        } else {
            ++at;
        }
    }
}

}  // namespace Engine
