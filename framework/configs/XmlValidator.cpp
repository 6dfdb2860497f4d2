/*
 * Checks a parsed config file against its schema in two stages: the schema texts are read from the
 * game's assets ahead of time, and compiled when a document first needs them. The compiled schema
 * then stays in _schemas for later documents. A document passes when no schema can be built, so
 * only faults found by a compiled schema reject a file.
 */
#include "framework/configs/XmlValidator.h"

#include "engine/assets/TextAsset.h"
#include "framework/configs/ConfigExceptions.h"
#include "framework/configs/ConfigsSettings.h"
#include "framework/logger/Log.h"

namespace Tarvik {

static std::string TextOf(std::string_view path) {
    auto asset = Engine::Assets::Current().Find<Engine::TextAsset>(path);
    return asset ? std::string(asset->Text()) : "";
}

void XmlValidator::PreloadSchemaSet(const std::string& schemaPath) {
    if (_schemas.contains(schemaPath)) return;
    _schemas[schemaPath] = {TextOf(ConfigsUtils::BaseSchemaPath), TextOf(schemaPath), {}};
}

const Engine::XmlSchema* XmlValidator::LoadSchemaSet(Item& item) {
    if (item.Set) return &*item.Set;
    if (item.BaseContent.empty() || item.Content.empty()) return nullptr;
    // A schema that fails to compile leaves Set empty, so the next document tries again and logs
    // again.
    try {
        return &item.Set.emplace(item.Content, item.BaseContent);
    } catch (const Engine::Error& failure) {
        Log::TraceException(failure, true);
        return nullptr;
    }
}

bool XmlValidator::ValidateXmlDocument(const std::string& fileName, const Engine::XmlDocument& document,
                                       const std::string& schemaPath) {
    const Engine::XmlSchema* set = LoadSchemaSet(_schemas[schemaPath]);
    if (!set) return true;
    std::vector<std::string> faults = set->FaultsOf(document);
    if (faults.empty()) return true;
    constexpr size_t Told = 10;  // at most this many faults are logged
    // Of 14 faults the first 10 are logged, of 3 all 3.
    faults.resize(std::min(faults.size(), Told));
    std::string list;
    for (const std::string& fault : faults) list += "\n" + fault;
    Log::TraceException(
        ConfigValidateException(fileName, std::make_exception_ptr(Engine::Error("Faults:" + list))), true);
    return false;
}

}  // namespace Tarvik
