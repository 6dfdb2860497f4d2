#include "engine/app/LinePipe.h"

#include <fcntl.h>
#include <poll.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/core/Error.h"

namespace Engine {

bool LinePipe::IsPipe(const std::string& path) {
    struct stat info;
    return stat(path.c_str(), &info) == 0 && S_ISFIFO(info.st_mode);
}

// A named pipe is opened for writing, too. Otherwise it would end when its last writer closes it.
static int OpenMode(const std::string& path) {
    const bool hasName = !path.starts_with("/dev/") && !path.starts_with("/proc/");
    return hasName ? O_RDWR : O_RDONLY;
}

LinePipe::LinePipe(const std::string& path) : _file(open(path.c_str(), OpenMode(path) | O_CLOEXEC)) {
    if (_file < 0) throw Error("The pipe \"" + path + "\" can't be opened");
}

LinePipe::~LinePipe() {
    close(_file);
}

std::optional<std::string> LinePipe::Next(bool waits) {
    while (true) {
        const size_t end = _text.find('\n');
        if (end != _text.npos || (_ended && !_text.empty())) {
            std::string line = _text.substr(0, end);
            _text.erase(0, end == _text.npos ? end : end + 1);
            return line;
        }
        pollfd place{_file, POLLIN, 0};
        if (_ended || poll(&place, 1, waits ? -1 : 0) <= 0) return {};
        char bytes[4096];
        const ssize_t count = read(_file, bytes, sizeof bytes);
        if (count > 0)
            _text.append(bytes, static_cast<size_t>(count));
        else
            _ended = true;
    }
}

}  // namespace Engine
