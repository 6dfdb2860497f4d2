#include "engine/platform/StackTrace.h"

#include <dlfcn.h>
#include <execinfo.h>
#include <signal.h>
#include <unistd.h>

#include <iterator>
#include <mutex>

#include "engine/core/Referable.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"

namespace Engine {

[[gnu::noinline]] std::vector<void*> PresentCalls(int skip) {
    void* calls[48];
    int count = backtrace(calls, std::size(calls));
    return std::vector<void*>(calls + std::min(skip + 1, count), calls + count);
}

static std::string WorkOutName(void* place) {
    Dl_info found{};
    char* inside = static_cast<char*>(place) - 1;  // the return address may already lie in the next function
    if (!dladdr(inside, &found) || !found.dli_fname) return "unknown";
    if (found.dli_sname) return ReadableName(found.dli_sname);
    return Format("{0}+0x{1:X}", FileName(found.dli_fname),
                  static_cast<int64_t>(inside - static_cast<char*>(found.dli_fbase)));
}

const std::string& NameOfPlace(void* place) {
    static std::mutex lock;
    static auto* names = new std::unordered_map<void*, std::string>;
    std::lock_guard guard(lock);
    auto [at, isNew] = names->try_emplace(place);
    if (isNew) at->second = WorkOutName(place);
    return at->second;
}

namespace {

struct DeadlySignal {
    int Number;
    std::string_view Message;
};
constexpr DeadlySignal DeadlySignals[] = {
    {SIGSEGV, "Crash: SIGSEGV, memory that is not there\n"}, {SIGBUS, "Crash: SIGBUS, a wrong address\n"},
    {SIGFPE, "Crash: SIGFPE, an impossible calculation\n"},  {SIGILL, "Crash: SIGILL, no instruction\n"},
    {SIGABRT, "Crash: SIGABRT, the program gave up\n"},
};

// Allocates no memory, as the heap may be damaged. raise() then ends the program, because SA_RESETHAND has
// taken this handler away.
[[maybe_unused]] void TellCrash(int signal) {
    for (const DeadlySignal& deadly : DeadlySignals)
        if (deadly.Number == signal && write(STDERR_FILENO, deadly.Message.data(), deadly.Message.size()) < 0)
            break;
    void* calls[16];
    backtrace_symbols_fd(calls, backtrace(calls, std::size(calls)), STDERR_FILENO);
    raise(signal);
}

}  // namespace

void TellCrashes() {
#ifndef __SANITIZE_ADDRESS__  // AddressSanitizer has a crash report of its own
    void* first;
    backtrace(&first, 1);  // the first call loads a library, which a crash handler must not do

    static char stack[1 << 16];  // after an endless recursion the usual stack is full
    stack_t other{};
    other.ss_sp = stack;
    other.ss_size = sizeof(stack);
    sigaltstack(&other, nullptr);

    struct sigaction action {};
    action.sa_handler = TellCrash;
    action.sa_flags = static_cast<int>(SA_RESETHAND | SA_ONSTACK);
    for (const DeadlySignal& deadly : DeadlySignals) sigaction(deadly.Number, &action, nullptr);
#endif
}

}  // namespace Engine
