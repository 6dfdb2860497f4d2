// A queue of work on files, so that frames need not wait for the disk.
#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

#include "engine/core/Service.h"

namespace Engine {

class FileQueue : public Service<FileQueue> {
public:
    enum class Mode { InBackground, AtOnce };  // AtOnce: Add itself does the work

    explicit FileQueue(Mode mode);
    ~FileQueue();  // waits until everything added is done

    void Add(std::function<void()> work);
    void Finish();  // waits until all added work is done

private:
    void Work();

    std::mutex _lock;
    std::condition_variable _changed;
    std::deque<std::function<void()>> _waiting;  // each function is removed after it has run
    bool _ending = false;
    std::thread _thread;
};

}  // namespace Engine
