// Runs the steps of a ConfigsTaskQueue, on a thread of its own or, where needed, on the main thread.
#pragma once

#include <thread>

#include "framework/app/AsyncUpdater.h"
#include "framework/configs/ConfigsTaskQueue.h"

namespace Tarvik {

class ConfigsProcessor {
public:
    static constexpr float MainThreadInterval = 0.33f;  // seconds between two steps on the main thread

    // `finish` is called on the processor's thread once the queue is over.
    ConfigsProcessor(std::shared_ptr<ConfigsTaskQueue> queue, std::function<void(ConfigsTaskQueue&)> finish);
    ~ConfigsProcessor() { Stop(); }

    void ProcessOnMainThread();  // call it once a frame
    void Stop();                 // ends the processor's thread and waits for it

    bool IsFinished() const { return _isFinished.load(std::memory_order_acquire); }
    bool IsWorking() const { return !IsFinished() && _queue->HasBackgroundWork(); }

private:
    void Work();
    void Wake();

    std::shared_ptr<ConfigsTaskQueue> _queue;
    std::function<void(ConfigsTaskQueue&)> _finish;
    CustomTimer _mainThreadTimer{MainThreadInterval};
    std::atomic<bool> _isStopped = false, _isFinished = false;
    std::atomic<int> _wakes = 0;
    std::thread _thread;
};

}  // namespace Tarvik
