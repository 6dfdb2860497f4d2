#include "framework/storage/XmlUtils.h"

#include "engine/assets/TextAsset.h"
#include "engine/core/Text.h"
#include "engine/platform/Files.h"
#include "framework/storage/FileUtils.h"
#include "framework/utils/EncodingUtils.h"
#include "framework/utils/HashUtils.h"
#include "framework/utils/StringTools.h"

namespace Tarvik {

using Engine::FileSystem;
using Engine::XmlDocument;

Crc32MismatchException::Crc32MismatchException(uint32_t expected, uint32_t actual, std::string_view context,
                                               std::string_view content)
    : WrapperException(Engine::Format(
          "Crc32 mismatch: expectedCrc32: {0}, actualCrc32: {1}, context: '{2}' content (part of) {3}",
          expected, actual, context, StringFormatter::GetPartAtStart(content, 100))) {}

XmlLoadResult XmlLoadResult::Loaded(XmlDocument document) {
    XmlLoadResult result(XmlLoadResultType::Loaded, nullptr);
    result.Document = std::make_shared<XmlDocument>(std::move(document));
    return result;
}

std::string XmlUtils::GetDefaultDataDirectory() {
    return FileSystem::Current().PersistentData();
}

// ---- Saving ------------------------------------------------------------------------------------------

XmlSaveResult XmlUtils::SaveXmlDocument(const XmlDocument& document, const std::string& name, bool encrypt,
                                        bool withBackup, const std::string& rootPath) {
    if (document.Root().Name() != "root")
        Log::TraceException(MalformedXmlException("No root inside XmlDocument in " + name), true);
    return SaveXmlContent(document.ToText(), name, encrypt, withBackup, rootPath);
}

XmlSaveResult XmlUtils::SaveXmlContent(std::string contents, const std::string& name, bool encrypt,
                                       bool withBackup, const std::string& rootPath) {
    return XmlSaveResult(
        FileUtils::SaveDocument(Engine::JoinPath(rootPath, name), std::move(contents), encrypt, withBackup));
}

void XmlUtils::DeleteSavedXmlDocument(const std::string& name, const std::string& rootPath) {
    FileUtils::DeleteAllFiles(Engine::JoinPath(rootPath, name));
}

// ---- Loading -----------------------------------------------------------------------------------------

static XmlLoadResult LoadFile(const std::string& path, bool tryToDecode, uint32_t crc32) {
    try {
        if (!FileSystem::Current().Exists(path)) return XmlLoadResult::NotFound();
        return XmlUtils::LoadXmlDocumentFromText(FileSystem::Current().Read(path), path, tryToDecode, crc32);
    } catch (...) {
        return XmlLoadResult::Failed(std::current_exception());
    }
}

XmlLoadResult XmlUtils::LoadXmlDocument(const std::string& name, bool tryToDecode, uint32_t crc32,
                                        const std::string& rootPath, bool restores) {
    std::string path = Engine::JoinPath(rootPath, name);
    XmlLoadResult result = LoadFile(path, tryToDecode, crc32);
    if (result.Success()) return result;
    XmlLoadResult backup = LoadFile(path + std::string(FileUtils::BackupExt), tryToDecode, crc32);
    if (backup.Success() && restores) FileUtils::RestoreFromBackup(path);
    return backup.Type == XmlLoadResultType::NotFound ? result : backup;
}

static std::exception_ptr Explain(const Engine::ParseError& fault, std::string_view text) {
    std::vector<std::string_view> lines = Engine::Split(text, '\n');
    size_t index = static_cast<size_t>(fault.Line()) - 1;
    if (index >= lines.size()) return std::current_exception();
    int column = fault.Column() - 1;
    return std::make_exception_ptr(MalformedXmlException(
        Engine::Format("Invalid XML at {0} in {1}: {2}", column,
                       StringFormatter::GetPartAround(lines[index], column, 50), fault.what())));
}

XmlLoadResult XmlUtils::LoadXmlDocumentFromText(std::string text, std::string_view context, bool tryToDecode,
                                                uint32_t crc32) {
    std::string content = EncodingUtils::TryToDecodeStringFromBase64(std::move(text), context, tryToDecode);
    uint32_t actual = crc32 ? HashUtils::Crc32String(content) : 0;
    if (actual != crc32)
        return XmlLoadResult::Failed(
            std::make_exception_ptr(Crc32MismatchException(crc32, actual, context, content)));
    try {
        return XmlLoadResult::Loaded(XmlDocument::Parse(content, context));
    } catch (const Engine::ParseError& fault) {
        return XmlLoadResult::InvalidXml(Explain(fault, content));
    } catch (...) {
        return XmlLoadResult::Failed(std::current_exception());
    }
}

std::shared_ptr<XmlDocument> XmlUtils::LoadXmlDocumentFromAssets(std::string_view filename) {
    auto asset = Engine::Assets::Current().Find<Engine::TextAsset>(filename);
    if (!asset || asset->Text().empty()) return nullptr;
    return LoadXmlDocumentFromText(std::string(asset->Text()), filename, false, 0).Document;
}

}  // namespace Tarvik
