// Saves and loads XML documents. A document can have a backup, which is used when the document can't be read.
#pragma once

#include <memory>

#include "engine/data/Enum.h"
#include "engine/platform/XmlDocument.h"
#include "framework/utils/Result.h"

namespace Tarvik {

class Crc32MismatchException final : public WrapperException {
public:
    Crc32MismatchException(uint32_t expected, uint32_t actual, std::string_view context,
                           std::string_view content);
};
class MalformedXmlException final : public WrapperException {
public:
    using WrapperException::WrapperException;
};

NAMED_ENUM(XmlLoadResultType, Loaded = 0, Failed = 1, NotFound = 2, InvalidXml = 3)

class XmlLoadResult final : public CustomResult {
public:
    static XmlLoadResult Loaded(Engine::XmlDocument document);
    static XmlLoadResult Failed(std::exception_ptr exception) {
        return {XmlLoadResultType::Failed, std::move(exception)};
    }
    static XmlLoadResult NotFound() { return {XmlLoadResultType::NotFound, nullptr}; }
    static XmlLoadResult InvalidXml(std::exception_ptr exception) {
        return {XmlLoadResultType::InvalidXml, std::move(exception)};
    }

    XmlLoadResultType Type;
    std::shared_ptr<Engine::XmlDocument> Document;

private:
    XmlLoadResult(XmlLoadResultType type, std::exception_ptr exception)
        : CustomResult(type == XmlLoadResultType::Loaded, std::move(exception)), Type(type) {}
};

class XmlSaveResult final : public CustomResult {
public:
    explicit XmlSaveResult(std::exception_ptr exception) : CustomResult(!exception, exception) {}
};

struct XmlUtils {
    static std::string GetDefaultDataDirectory();  // the player's folder

    // `encrypt` wraps the text in Base64. When the disk is full, the result holds a
    // NotEnoughDiskSpaceException.
    static XmlSaveResult SaveXmlDocument(const Engine::XmlDocument& document, const std::string& name,
                                         bool encrypt, bool withBackup,
                                         const std::string& rootPath = GetDefaultDataDirectory());
    static XmlSaveResult SaveXmlContent(std::string contents, const std::string& name, bool encrypt,
                                        bool withBackup,
                                        const std::string& rootPath = GetDefaultDataDirectory());

    // When the document can't be read, its backup is read instead and, if `restores` is true, copied over the
    // document. Pass false while another thread may be writing the document. A `crc32` of 0 is not compared.
    static XmlLoadResult LoadXmlDocument(const std::string& name, bool tryToDecode, uint32_t crc32,
                                         const std::string& rootPath = GetDefaultDataDirectory(),
                                         bool restores = true);
    static XmlLoadResult LoadXmlDocumentFromText(std::string text, std::string_view context, bool tryToDecode,
                                                 uint32_t crc32);
    static std::shared_ptr<Engine::XmlDocument> LoadXmlDocumentFromAssets(std::string_view filename);

    static void DeleteSavedXmlDocument(const std::string& name,
                                       const std::string& rootPath = GetDefaultDataDirectory());
};

}  // namespace Tarvik
