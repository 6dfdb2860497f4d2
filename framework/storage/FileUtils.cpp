#include "framework/storage/FileUtils.h"

#include <mutex>

#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "framework/logger/Log.h"
#include "framework/utils/EncodingUtils.h"
#include "framework/utils/Numbers.h"

namespace Tarvik {

using Engine::FileSystem;

WriteFileException::WriteFileException(const std::string& message, std::string path, std::exception_ptr inner)
    : WrapperException("Write file at '" + path + "' failed: " + message, std::move(inner)),
      TargetPath(std::move(path)) {}

std::string WriteFileException::TargetFileName() const {
    return std::string(Engine::FileName(TargetPath));
}

NotEnoughDiskSpaceException::NotEnoughDiskSpaceException(std::string path, int64_t requiredSize,
                                                         std::exception_ptr inner)
    : WriteFileException("Not enough space to save file (" + FileUtils::FormatSize(requiredSize, 2) +
                             " is required). Disk full.",
                         std::move(path), std::move(inner)),
      RequiredSize(requiredSize) {}

static std::string Sibling(const std::string& path, std::string_view extension) {
    return path + std::string(extension);
}

std::exception_ptr FileUtils::SaveDocument(const std::string& path, std::string text, bool encrypt,
                                           bool withBackup) {
    if (encrypt) text = EncodingUtils::StringToBase64(text);
    try {
        WriteAllText(path, text, withBackup);
        return nullptr;
    } catch (...) {
        return IOExceptionFilter::Handle(path, static_cast<int64_t>(text.size()), std::current_exception());
    }
}

void FileUtils::RestoreFromBackup(const std::string& path) {
    std::string backup = Sibling(path, BackupExt);
    try {
        FileSystem::Current().Copy(backup, path);
    } catch (...) {
        Log::TraceException(BackupRestoreException(path, backup, std::current_exception()), false);
    }
}

void FileUtils::WriteAllText(const std::string& dstPath, std::string_view contents, bool withBackup) {
    FileSystem::Current().Write(Sibling(dstPath, TempExt), contents);
    ReplaceOrMove(dstPath, Sibling(dstPath, TempExt), withBackup);
}

void FileUtils::Copy(const std::string& srcPath, const std::string& dstPath, bool withBackup) {
    FileSystem::Current().Copy(srcPath, Sibling(dstPath, TempExt));
    ReplaceOrMove(dstPath, Sibling(dstPath, TempExt), withBackup);
}

void FileUtils::ReplaceOrMove(const std::string& dstPath, const std::string& tmpPath, bool withBackup) {
    FileSystem::Current().Replace(dstPath, tmpPath, withBackup ? Sibling(dstPath, BackupExt) : "");
}

void FileUtils::DeleteIfExists(const std::string& path) {
    FileSystem::Current().Delete(path);
}

void FileUtils::DeleteAllFiles(const std::string& path) {
    for (std::string_view extension : {std::string_view(), TempExt, BackupExt})
        DeleteIfExists(Sibling(path, extension));
}

std::string FileUtils::FormatSize(uint64_t sizeInBytes, int digits) {
    if (sizeInBytes < 1024) return Engine::ToText(int64_t(sizeInBytes)) + " B";
    double size = double(sizeInBytes);
    for (const char* unit : {" KB", " MB"}) {
        size /= 1024;
        if (RoundToPlaces(size, digits) < 1024) return Engine::ToText(RoundToPlaces(size, digits)) + unit;
    }
    return Engine::ToText(RoundToPlaces(size / 1024, digits)) + " GB";
}

namespace {
constexpr size_t MostFailures = 50;  // only the latest failures are kept, because a full disk can cause many
std::mutex FailuresLock;
std::vector<std::exception_ptr> Failures;
}  // namespace

std::exception_ptr IOExceptionFilter::Handle(const std::string& path, int64_t requiredSize,
                                             std::exception_ptr exception) {
    if (!exception) return nullptr;
    try {
        std::rethrow_exception(exception);
    } catch (const Engine::FileError& failure) {
        std::exception_ptr handled =
            failure.DiskFull()
                ? std::make_exception_ptr(NotEnoughDiskSpaceException(path, requiredSize, exception))
                : std::make_exception_ptr(WriteFileException(failure.what(), path, exception));
        std::lock_guard guard(FailuresLock);
        if (Failures.size() == MostFailures) Failures.erase(Failures.begin());
        Failures.push_back(handled);
        return handled;
    } catch (...) {
        return exception;
    }
}

std::exception_ptr IOExceptionFilter::FilterFirst(
    const std::function<bool(const WriteFileException&)>& condition) {
    std::lock_guard guard(FailuresLock);
    for (const std::exception_ptr& each : Failures) try {
            std::rethrow_exception(each);
        } catch (const WriteFileException& failure) {
            if (condition && condition(failure)) return each;
        }
    return nullptr;
}

void IOExceptionFilter::Clear() {
    std::lock_guard guard(FailuresLock);
    Failures.clear();
}

}  // namespace Tarvik
