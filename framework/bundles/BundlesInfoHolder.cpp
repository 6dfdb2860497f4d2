/*
 * Reads and writes the list of bundles as XML and looks bundles up in it. TryLoad reads a file and
 * passes its text to TryParse, which builds the holder through Load; Save writes the same
 * attributes back. Load lets exceptions through, whereas the two Try functions trace those they
 * catch and return an empty optional.
 */
#include "framework/bundles/BundlesInfoHolder.h"

#include "engine/platform/Files.h"
#include "framework/logger/Log.h"
#include "framework/serializer/XmlExtensions.h"

namespace Tarvik {

void AssetBundleInfo::Load(Engine::XmlNode node) {
    Name = GetNotEmptyStringAttr(node, "name");
    TryGetAttrValue(node, "size", Size);
    Hash = Engine::BundleHash::Parse(GetNotEmptyStringAttr(node, "hash"));
}

void AssetBundleInfo::Save(Engine::XmlNode elem) const {
    AddAttrValue(elem, "name", Name);
    AddAttrValue(elem, "size", Size);
    AddAttrValue(elem, "hash", Hash.ToText());
}

void BundlesInfoHolder::Load(Engine::XmlNode node) {
    Version = GetNotEmptyStringAttr(node, "version");
    AssetBundles = LoadNodeList(node, "bundle", [](size_t) { return AssetBundleInfo(); });
}

void BundlesInfoHolder::Save(Engine::XmlNode elem) const {
    AddAttrValue(elem, "version", Version);
    SaveNodeList(elem, "bundle", AssetBundles);
}

// With duplicate names the first one wins. The pointer leads into AssetBundles, so it must not be
// used after that vector has changed.
const AssetBundleInfo* BundlesInfoHolder::Find(std::string_view name) const {
    for (const AssetBundleInfo& bundle : AssetBundles)
        if (bundle.Name == name) return &bundle;
    return nullptr;
}

std::string BundlesInfoHolder::PathOf(const std::string& bundlesFilename) {
    return Engine::JoinPath(Engine::FileSystem::Current().PersistentData(), bundlesFilename);
}

// An empty optional means that the text could not be read as a list. A document with another root
// still gives a holder, only without bundles, so callers can tell the two cases apart.
std::optional<BundlesInfoHolder> BundlesInfoHolder::TryParse(const std::string& text,
                                                             const std::string& origin) try {
    Engine::XmlDocument document = Engine::XmlDocument::Parse(text, origin);
    if (document.Root().Name() != "root") return BundlesInfoHolder();  // an empty list without a version
    return LoadAs<BundlesInfoHolder>(document);
} catch (const std::exception& failure) {
    Log::TraceException(failure, true);
    return {};
}

// A file that doesn't exist is an ordinary case and isn't traced. Catching FileError is enough
// here, because TryParse handles the failures of parsing itself.
std::optional<BundlesInfoHolder> BundlesInfoHolder::TryLoad(const std::string& path) try {
    Engine::FileSystem& files = Engine::FileSystem::Current();
    if (!files.Exists(path)) return {};
    return TryParse(files.Read(path), path);
} catch (const Engine::FileError& failure) {
    Log::TraceException(failure, true);
    return {};
}

}  // namespace Tarvik
