// Work that is shared out among processes, since a game begins only once in each.
#pragma once

#include <sys/mman.h>

#include <functional>
#include <span>

#include "engine/core/Error.h"

// Records that all processes write to and read. They start as bytes of zero.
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

// Does the work for 0, 1, 2 … on all processors, or with as many processes as JOBS says. Each of them begins once.
void ShareOut(size_t count, const std::function<Work()>& begin);
