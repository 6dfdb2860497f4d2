/*
 * Works through the queue on one background thread, which sleeps while it has no step to do and
 * calls _finish if the queue is over before a stop.
 */
#include "framework/configs/ConfigsProcessor.h"

namespace Tarvik {

ConfigsProcessor::ConfigsProcessor(std::shared_ptr<ConfigsTaskQueue> queue,
                                   std::function<void(ConfigsTaskQueue&)> finish)
    : _queue(std::move(queue)), _finish(std::move(finish)), _thread([this] { Work(); }) {}

void ConfigsProcessor::Work() {
    while (!_isStopped) {
        int wakes = _wakes;  // read first, so that a call of Wake from here on ends the wait below
        if (_queue->ProcessOnBackgroundThread()) continue;
        if (_queue->IsOver()) {
            _finish(*_queue);
            break;
        }
        _wakes.wait(wakes);
    }
    _isFinished.store(true, std::memory_order_release);
}

void ConfigsProcessor::ProcessOnMainThread() {
    // A step here may leave work for the background thread, so it is woken.
    if (_mainThreadTimer.UnscaledDeltaTick() && _queue->ProcessOnMainThread()) Wake();
}

void ConfigsProcessor::Wake() {
    ++_wakes;
    _wakes.notify_all();
}

void ConfigsProcessor::Stop() {
    // Set before waking, or the thread could fall asleep again and never be joined.
    _isStopped = true;
    Wake();
    if (_thread.joinable()) _thread.join();
}

}  // namespace Tarvik
