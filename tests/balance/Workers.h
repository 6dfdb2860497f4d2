// Shares work out among several processes.
#pragma once

#include <sys/mman.h>

#include <functional>
#include <span>

#include "engine/core/Error.h"

// Records that this process shares with those that it forks later. Their bytes begin as zeros.
template <class Record>
class SharedRecords {
public:
    explicit SharedRecords(size_t count)
        : _bytes(std::max<size_t>(count, 1) * sizeof(Record)),
          _memory(mmap(nullptr, _bytes, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0)),
          All(static_cast<Record*>(_memory), count) {
        if (_memory == MAP_FAILED) throw Engine::Error("No memory for the results");
    }
    SharedRecords(const SharedRecords&) = delete;
    SharedRecords& operator=(const SharedRecords&) = delete;
    ~SharedRecords() { munmap(_memory, _bytes); }

private:
    size_t _bytes;
    void* _memory;

public:
    std::span<Record> All;
};

using Work = std::function<void(size_t)>;

// Calls a `Work` for each number from 0 to `count` - 1, in other processes. Each process calls `begin` once to get its
// `Work`, and makes each call in a copy of itself. So no call's results depend on the calls before: even the game's
// clock, whose seconds are rounded more coarsely as they grow, begins anew.
void ShareOut(size_t count, const std::function<Work()>& begin);
