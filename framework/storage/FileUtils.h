// Files that survive an interrupted write: new text is first written to another file beside the old one, and the old
// version can stay as a backup. Everything here may be called from any thread.
#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "framework/utils/WrapperException.h"

namespace Tarvik {

class WriteFileException : public WrapperException {
public:
    WriteFileException(const std::string& message, std::string path, std::exception_ptr inner);

    std::string TargetPath;
    std::string TargetFileName() const;
};

class NotEnoughDiskSpaceException final : public WriteFileException {
public:
    NotEnoughDiskSpaceException(std::string path, int64_t requiredSize, std::exception_ptr inner);

    int64_t RequiredSize;  // in bytes
};

class BackupRestoreException final : public WrapperException {
public:
    BackupRestoreException(const std::string& dstPath, const std::string& backupPath,
                           std::exception_ptr inner)
        : WrapperException("Failed to restore to '" + dstPath + "' from '" + backupPath + "'.",
                           std::move(inner)) {}
};

struct FileUtils {
    static constexpr std::string_view TempExt = ".tmp", BackupExt = ".bac";

    // Returns the failure, if any, as IOExceptionFilter::Handle makes it. `encrypt` wraps the text in Base64.
    static std::exception_ptr SaveDocument(const std::string& path, std::string text, bool encrypt,
                                           bool withBackup);
    // Copies the backup over the document. A failure is only logged.
    static void RestoreFromBackup(const std::string& path);

    static void WriteAllText(const std::string& dstPath, std::string_view contents, bool withBackup);
    static void Copy(const std::string& srcPath, const std::string& dstPath, bool withBackup);
    // Moves the temporary file to `dstPath`. With `withBackup` the old document stays as the backup.
    static void ReplaceOrMove(const std::string& dstPath, const std::string& tmpPath, bool withBackup);
    static void DeleteIfExists(const std::string& path);
    static void DeleteAllFiles(const std::string& path);  // the document, its temporary file and its backup

    static std::string FormatSize(uint64_t sizeInBytes, int digits);  // "1.5 KB"
};

// Tells a full disk from other failures to write, and remembers the latest failures.
class IOExceptionFilter {
public:
    // Turns an Engine::FileError into a WriteFileException or NotEnoughDiskSpaceException; other exceptions
    // come back unchanged.
    static std::exception_ptr Handle(const std::string& path, int64_t requiredSize,
                                     std::exception_ptr exception);
    static std::exception_ptr FilterFirst(const std::function<bool(const WriteFileException&)>& condition);
    static void Clear();
};

}  // namespace Tarvik
