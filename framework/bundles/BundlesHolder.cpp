/*
 * Keeps bundles open by name and reads assets out of them. BundlesHolder owns the bundles and
 * hands out a shared wrapper, while the wrapper points back only weakly: a live wrapper marks its
 * bundle as used, but can't stop an explicit unload. Asynchronous loads choose the entries, start
 * a reading and resolve a promise once it is done.
 */
#include "framework/bundles/BundlesHolder.h"

#include "framework/app/EngineContext.h"

namespace Tarvik {

std::shared_ptr<const Engine::Asset> BundleWrapper::Find(std::type_index kind, std::string_view name) const {
    std::shared_ptr<Engine::Bundle> bundle = _bundle.lock();
    return bundle ? bundle->Find(kind, name) : nullptr;
}

// A closed bundle gives an empty list, which LoadAssetAsync turns into an exception and
// LoadAllAssetAsync into an empty result.
Engine::Assets::Entries BundleWrapper::EntriesOf(std::type_index kind, std::string_view name) const {
    Engine::Assets::Entries fitting;
    if (std::shared_ptr<Engine::Bundle> bundle = _bundle.lock())
        for (const auto& entry : bundle->Entries())
            if (entry->Kind == kind && (name.empty() || entry->Name == name || entry->Path == name))
                fitting.push_back(entry);
    return fitting;
}

Engine::Promise<BundleWrapper::Assets> BundleWrapper::Read(Engine::Assets::Entries entries) {
    Engine::Promise<Assets> promise;
    EngineContext::Instance().Run(Await(Engine::AssetReading::Begin(std::move(entries)), promise));
    return promise;
}

// Both parameters are taken by value so that they live in the coroutine while it waits; `isDone`
// refers to that copy of `reading`.
Engine::Task BundleWrapper::Await(std::shared_ptr<Engine::AssetReading> reading,
                                  Engine::Promise<Assets> promise) {
    auto isDone = [&reading] { return reading->IsDone(); };
    co_await Engine::Until(isDone);
    promise.Resolve(reading->Result());
}

BundlesHolder::BundlesHolder(bool autoClearBundleHolders) {
    if (autoClearBundleHolders) Engine::Tasks::Current().Start(this, ClearUnused());
}

// If the name is taken, the bundle passed in is destroyed and the caller gets the wrapper of the
// one already held.
std::shared_ptr<BundleWrapper> BundlesHolder::Hold(const std::string& bundleName,
                                                   std::unique_ptr<Engine::Bundle> bundle) {
    if (!Contains(bundleName)) _bundles[bundleName].Bundle = std::move(bundle);
    return Find(bundleName);
}

std::shared_ptr<BundleWrapper> BundlesHolder::Find(const std::string& bundleName) {
    auto held = _bundles.find(bundleName);
    if (held == _bundles.end()) return nullptr;
    std::shared_ptr<BundleWrapper> wrapper = held->second.Wrapper.lock();
    // The last user has gone but the bundle is still open. The new wrapper starts with an empty
    // CustomHandle.
    if (!wrapper) {
        wrapper = std::make_shared<BundleWrapper>(held->second.Bundle, bundleName);
        held->second.Wrapper = wrapper;
    }
    return wrapper;
}

// A dying wrapper lets go of the wrappers in its CustomHandle at once, so one pass can close a
// bundle together with dependencies that nobody else uses.
void BundlesHolder::UnloadUnusedBundles() {
    std::erase_if(_bundles, [](const auto& held) { return held.second.Wrapper.expired(); });
}

Engine::Task BundlesHolder::ClearUnused() {
    while (true) {
        co_await Engine::Seconds(1);
        UnloadUnusedBundles();
    }
}

}  // namespace Tarvik
