#include "framework/logger/FileTraceHandler.h"

#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "engine/object/Object.h"
#include "engine/platform/Files.h"
#include "engine/time/Clock.h"
#include "framework/app/AsyncUpdater.h"
#include "framework/logger/Log.h"
#include "framework/utils/WrapperException.h"

namespace Tarvik {

using Engine::FileSystem;

namespace {

// Writes the queued lines to the file every 3 s, and ends the log when the game ends.
class FileTraceKeeper final : public Engine::Component {
public:
    void Init(std::shared_ptr<FileTraceHandler> handler) { _handler = std::move(handler); }
    void Created() override { Owner().SurviveSceneLoads(); }
    void Step() override {
        if (_timer.UnscaledDeltaTick()) _handler->TryToWriteAll();
    }
    void Destroyed() override { _handler->DeInit(); }

private:
    std::shared_ptr<FileTraceHandler> _handler;
    CustomTimer _timer{3};
};

std::string TimeOfDay() {
    return Engine::Clock::Current().Local().ToText("HH:mm:ss");
}

}  // namespace

FileTraceHandler::FileTraceHandler(const LogTagUtility& utility, std::string version)
    : _utility(utility), _version(std::move(version)), _path(GetDefaultPath(_version)) {
    _line.reserve(1000);
}

std::string FileTraceHandler::GetDefaultPath(std::string_view version) {
    Engine::DateParts now = Engine::Clock::Current().Local().Parts();
    return Engine::JoinPath(
        FileSystem::Current().PersistentData(),
        Engine::Format("Zebb_Log_{0}_{1}_{2}_{3}.log", version, now.Hour, now.Minute, now.Second));
}

void FileTraceHandler::Init() {
    {
        std::lock_guard guard(_lock);
        _line = "\n";
        Append();
        WriteSessionLine("START SESSION. v" + _version);
    }
    Engine::Object::Create("[FileLogger]")->Add<FileTraceKeeper>().Init(shared_from_this());
}

void FileTraceHandler::DeInit() {
    std::lock_guard guard(_lock);
    WriteAll();
    WriteSessionLine("END SESSION");
}

void FileTraceHandler::Process(int tag, LogType type, std::string_view message) {
    std::lock_guard guard(_lock);
    LogItem item{tag, type, std::string(message), TimeOfDay()};
    if (type == LogType::Log) return _items.push_back(std::move(item));
    WriteAll();
    WriteEntry(item);
}

void FileTraceHandler::TraceException(const std::exception& exception, bool important) {
    Process(LogTag::Utils, LogType::Exception,
            Engine::Format("Exception (important: {0}): '{1}'", important, DescribeException(exception)));
}

void FileTraceHandler::TryToWriteAll() {
    std::lock_guard guard(_lock);
    WriteAll();
}

void FileTraceHandler::WriteAll() {
    while (!_items.empty()) {
        WriteEntry(_items.front());
        _items.pop_front();
    }
}

void FileTraceHandler::WriteEntry(const LogItem& item) {
    _line = "[D:] " + item.Time + "; [Tg:] " + _utility.GetName(item.Tag) + "; [Tp:] " +
            Engine::EnumName(item.Type) + "; [M:] " + item.Message + "\n";
    Append();
}

void FileTraceHandler::WriteSessionLine(std::string_view text) {
    _line = "[D:] " + Engine::Clock::Current().Local().ToText("MM/dd/yyyy HH:mm:ss") + "; [M:] " +
            std::string(text) + "\n";
    Append();
}

void FileTraceHandler::Append() {
    FileSystem::Current().Append(_path, _line);
}

}  // namespace Tarvik
