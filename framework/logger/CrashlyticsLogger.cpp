/*
 * Passes log messages and exceptions to Crashlytics by way of a queue, so that any thread can log
 * while the service is called from ProcessOnMainThread alone. Each entry takes along the keys that
 * held when it was logged, and these are set again just before the entry is sent. Until the
 * service is initialized, entries wait in the queue.
 */
#include "framework/logger/CrashlyticsLogger.h"

#include "engine/data/Enum.h"
#include "engine/platform/Console.h"
#include "engine/time/Clock.h"

namespace Tarvik {

static bool IsReady() {
    return CrashlyticsPlugin::Exists() && CrashlyticsPlugin::Current().IsInitialized();
}

// ---- Into the queue

void CrashlyticsLogger::TraceMessage(LogType type, std::string_view message) {
    if (_options.TraceFilter.contains(type))
        Enqueue({.Type = type, .Message = std::string(message), .Exception = {}, .Info = TakeInfo()});
}

void CrashlyticsLogger::TraceException(const LoggedException& exception, bool important) {
    if (important || !_options.RecordOnlyImportantExceptions)
        Enqueue({.Type = LogType::Log, .Message = {}, .Exception = exception, .Info = TakeInfo()});
}

// When the queue is full the new entry is dropped and the older ones stay. The arguments, TakeInfo
// included, are evaluated before the lock is taken, so messages logged while collecting keys can
// be queued.
void CrashlyticsLogger::Enqueue(Entry entry) {
    {
        const std::lock_guard guard(_lock);
        if (_queue.size() < LongestQueue) {
            _queue.push_back(std::move(entry));
            return;
        }
    }
    Engine::Console::Error("Failed to enqueue last message, queue is full.");
}

// Returns the keys for a report. A message that is logged by collecting them gets no keys itself, or the
// recursion would never end.
ExtendedInfo CrashlyticsLogger::TakeInfo() {
    // One flag per thread: a nested call on this thread gets no keys, while other threads still
    // collect theirs.
    static thread_local bool isAsking = false;
    if (isAsking) return {};
    isAsking = true;
    ExtendedInfo info;
    try {
        info = TryConvertOnMainThread(UpdateInfo());
    } catch (const std::exception& failure) {
        Engine::Console::Error(failure.what());
    }
    isAsking = false;
    return info;
}

ExtendedInfo CrashlyticsLogger::TryConvertOnMainThread(const ExtendedInfo& info) const {
    // Before the first ProcessOnMainThread the stored id matches no running thread, so the keys
    // are returned as they are.
    if (std::this_thread::get_id() != _mainThread.load()) return info;
    if (IsReady()) return ExtendedInfo::ApplyMainThreadKeys(info);
    if (Engine::Clock::Current().RealTime() > 5)
        Engine::Console::Warning("Firebase Crashlytics: TryConvertOnMainThread: not yet initialized");
    return info;
}

// ---- And on to the service

void CrashlyticsLogger::ProcessOnMainThread() {
    // The first thread to call this counts as the main thread from then on.
    if (_mainThread.load() == std::thread::id()) _mainThread = std::this_thread::get_id();
    if (!IsReady()) {
        Engine::Console::Warning("Firebase Crashlytics: ProcessOnMainThread: not yet initialized");
        return;
    }
    CrashlyticsPlugin& service = CrashlyticsPlugin::Current();
    // Dequeue has released the lock by the time the loop body runs, so a service call that logs
    // can queue a new entry.
    for (const Entry& entry : Dequeue()) {
        if (!entry.Message.empty()) {
            RefreshInfo(entry.Info);
            service.Log(Engine::EnumName(entry.Type) + ": " + entry.Message);
        } else if (entry.Exception) {
            service.Log(entry.Exception->Text);
            RefreshInfo(entry.Info);
            service.LogException(*entry.Exception);
        }
    }
}

std::vector<CrashlyticsLogger::Entry> CrashlyticsLogger::Dequeue() {
    std::vector<Entry> taken;
    const std::lock_guard guard(_lock);
    // A limit of 0 means no limit. With a limit of 3 and 10 entries waiting, 3 are taken and 7
    // stay for the next call, oldest first.
    while (!_queue.empty() && (_options.MaxCallsPerFrame == 0 || taken.size() < _options.MaxCallsPerFrame)) {
        taken.push_back(std::move(_queue.front()));
        _queue.pop_front();
    }
    return taken;
}

void CrashlyticsLogger::RefreshInfo(const ExtendedInfo& info) const {
    // Entries from other threads get their main thread keys only here. The try is inside the loop,
    // so one failing key doesn't keep the rest from being set.
    for (const auto& [key, value] : ExtendedInfo::ApplyMainThreadKeys(info).IndependentKeyValues) try {
            SetKey(key, value);
        } catch (const std::exception& failure) {
            Engine::Console::Error(failure.what());
        }
}

void CrashlyticsLogger::SetKey(const std::string& key, const std::string& value) const {
    if (key.empty() || !CrashlyticsPlugin::Exists()) return;
    // The user id has its own call in the service. An empty id is skipped, which leaves the
    // previous one in place.
    if (key != _options.UserIdKey)
        CrashlyticsPlugin::Current().SetCustomKey(key, value);
    else if (!value.empty())
        CrashlyticsPlugin::Current().SetUserId(value);
}

}  // namespace Tarvik
