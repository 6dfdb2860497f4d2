/*
 * Runs work one by one in the order of Add, on a thread of its own or, in the mode AtOnce, inside
 * Add. _lock guards the queue and _ending; _changed signals both new and finished work. Exceptions
 * end in the console, so a caller learns of a failure only if the work records it.
 */
#include "engine/platform/FileQueue.h"

#include "engine/platform/Console.h"

namespace Engine {

static void Do(const std::function<void()>& work) {
    try {
        work();
    } catch (const std::exception& e) {
        Console::Error(std::string("A file could not be written: ") + e.what());
    }
}

FileQueue::FileQueue(Mode mode) {
    if (mode == Mode::InBackground) _thread = std::thread([this] { Work(); });
}

FileQueue::~FileQueue() {
    if (!_thread.joinable()) return;
    {
        std::lock_guard guard(_lock);
        _ending = true;
    }
    _changed.notify_all();
    _thread.join();
}

void FileQueue::Add(std::function<void()> work) {
    if (!_thread.joinable()) return Do(work);
    {
        std::lock_guard guard(_lock);
        _waiting.push_back(std::move(work));
    }
    _changed.notify_all();
}

void FileQueue::Finish() {
    std::unique_lock guard(_lock);
    _changed.wait(guard, [this] { return _waiting.empty(); });
}

void FileQueue::Work() {
    std::unique_lock guard(_lock);
    while (true) {
        _changed.wait(guard, [this] { return _ending || !_waiting.empty(); });
        // _ending alone doesn't stop the thread: the remaining work is done first.
        if (_waiting.empty()) return;
        // The reference stays valid while other threads add work.
        const std::function<void()>& work = _waiting.front();
        guard.unlock();
        Do(work);
        guard.lock();
        // Removed only after the run, so that an empty queue tells Finish that nothing is still
        // running. Work in the background must not call Finish, or it waits for itself.
        _waiting.pop_front();
        _changed.notify_all();
    }
}

}  // namespace Engine
