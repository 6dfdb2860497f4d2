/*
 * Finds windows by the name of their class, which is catalogue entry, template name and cache key
 * in one. The catalogue gives a window its type, the type gives the bundle, and the loader gets
 * the template from that bundle through a promise. PreloadToCache does so in advance for windows
 * marked as cached, and WindowCache::Save turns the templates into hidden copies that Load hands
 * out without waiting. PauseForLoading and UnPause belong around a load that the player has to
 * wait for.
 */
#include "game/ui/windows/WindowContentLoader.h"

#include "engine/assets/Template.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/state/GameState.h"
#include "game/core/time/PauseController.h"

namespace Zadodir {

using Engine::Object;
using Engine::Promise;
using Engine::Ref;
using Tarvik::Log;

Ref<Engine::Component> WindowType::In(const Object& object) const {
    // Names are compared exactly, so the name of a base class doesn't find a component of a
    // derived one. Save relies on the null result to reject a template that lacks its window.
    for (const auto& component : object.Components())
        if (component->GetType().Name == Name) return component.get();
    return nullptr;
}

// ---- The catalogue of windows

std::vector<ContentInfo>& WindowContentSetup::All() {
    using enum WindowContentType;
    // Gives the flag in the table a readable name. Rows without it keep the default false, and
    // PreloadToCache passes them over.
    constexpr bool Cached = true;
    // Built on the first call and shared from then on. The name in a new row must be the window's
    // class and also the template's name in the bundle of its type. If a name occurs twice, Find
    // returns the first row.
    static std::vector<ContentInfo> all{
        {"WindowBackground", Embedded, Cached},
        {"EnergyWindow", Embedded},
        {"StartLevelWindow", Embedded, Cached},
        {"BoosterHintWindow", Embedded},
        {"NoticeWindow", Embedded, Cached},
        {"ErrorWindow", Embedded, Cached},
        {"ForceUpdateWindow", Embedded},
        {"BoosterWindow", Embedded, Cached},
        {"UpgradesWindow", Embedded, Cached},
        {"UpgradesDeliveryWindow", Embedded, Cached},
        {"PurchaseConfirmWindow", Embedded, Cached},
        {"ShopWindow", Embedded, Cached},
        {"CommonRewardWindow", Embedded, Cached},
        {"BoxRewardWindow", Embedded, Cached},
        {"PurchaseErrorWindow", Embedded, Cached},
        {"EpisodesWindow", Embedded},
        {"SettingsWindow", Embedded, Cached},
        {"LogoutConfirmWindow", Embedded},
        {"LoginWindow", Embedded},
        {"LoginResultWindow", Embedded},
        {"LanguagesWindow", Embedded},
        {"DialogWindow", Embedded, Cached},
        {"ExitConfirmationWindow", Embedded, Cached},
        {"NameWindow", Embedded},
        {"VanityItemsWindow", Embedded},
        {"VisitorPreviewWindow", Embedded},
        {"SpecialOfferWindow", Embedded},
        {"OfferClosingConfirmationWindow", Embedded},
        {"PurchaseResultWindow", Embedded},
        {"BlogWindow", Embedded, Cached},
        {"BlogEndEpisodeWindow", Embedded},
        {"ProfileDeleteWindow", Embedded},
        {"AuthCertifyWindow", Embedded},
        {"WinWindow", Kitchen, Cached},
        {"PauseWindow", Kitchen, Cached},
        {"LoseLastChanceWindow", Kitchen},
        {"PostLevelBoosterRecommendationWindow", Kitchen},
        {"TripleTapWindow", Kitchen},
        {"EndEpisodeWindow", Room},
        {"TasksWindow", Room, Cached},
        {"ImprovementWindow", Room, Cached},
        {"TaskRewardWindow", Room, Cached},
        {"DailyRewardWindow", Room},
        {"InboxWindow", Room},
        {"EndOfContentWindow", Room},
        {"SubscribersEventWindow", EmbeddedOptional},
        {"StrikeEventWindow", EmbeddedOptional},
        {"StrikeLeaveLevelWindow", EmbeddedOptional},
        {"StrikeHintWindow", EmbeddedOptional},
        {"TournamentHintWindow", EmbeddedOptional},
        {"TournamentStartWindow", EmbeddedOptional},
        {"TournamentRatingWindow", EmbeddedOptional},
        {"TournamentRewardWindow", EmbeddedOptional},
        {"StarTournamentRatingWindow", EmbeddedOptional},
        {"StarTournamentRewardWindow", EmbeddedOptional},
        {"StarTournamentHintWindow", EmbeddedOptional},
        {"StarTournamentStartWindow", EmbeddedOptional},
        {"RateWindow", RoomOptional},
    };
    return all;
}

// The result points into the vector of All(), so it doesn't outlast the adding of rows, which may
// move them.
const ContentInfo* WindowContentSetup::Find(std::string_view identifier) {
    auto found = std::ranges::find(All(), identifier, &ContentInfo::Identifier);
    return found == All().end() ? nullptr : &*found;
}

std::string WindowContentSetup::GetBundleName(WindowContentType type) {
    // SettingsWindow is Embedded and so comes from "common_windows", while RateWindow is
    // RoomOptional and comes from "windows_optional_room". As there is no default case, a compiler
    // can warn about a type without a bundle. At run time, such a type ends at the throw.
    switch (type) {
        case WindowContentType::Embedded:
            return "common_windows";
        case WindowContentType::Room:
            return "common_room_windows";
        case WindowContentType::Kitchen:
            return "common_kitchen_windows";
        case WindowContentType::EmbeddedOptional:
            return "windows_optional";
        case WindowContentType::RoomOptional:
            return "windows_optional_room";
    }
    throw Engine::Error("Not supported type: " + std::to_string(static_cast<int>(type)));
}

// ---- The cache

void WindowCache::Save(const WindowType& type, const Object& windowTemplate) {
    // The first copy stays. Contains looks just at the name, so even an entry whose object was
    // destroyed blocks a new one until Load removes it.
    if (Contains(type)) return;
    // Both checks come before the copy is made, so a wrong template leaves no object behind in the
    // canvas.
    if (!type.In(windowTemplate))
        return Log::TraceErrorFormat(GameLogTag::Window,
                                     "WindowCache.Save: can't find component {0} on '{1}'!", type.Name,
                                     windowTemplate.Name());
    // The background is the one entry that may do without a controller, since it is no window
    // itself.
    if (!windowTemplate.Get<WindowController>() && type.Name != "WindowBackground")
        return Log::TraceErrorFormat(GameLogTag::Window,
                                     "WindowCache.Save: can't find window controller on '{0}'!",
                                     windowTemplate.Name());
    Ref<Object> window = _canvas->InstantiateNew(windowTemplate);
    if (!window) return;
    window->SetActive(false);
    // WindowController::ProcessHide puts a cached window back under this root after it closes.
    if (Ref<WindowController> controller = window->Get<WindowController>())
        controller->CacheRoot = _canvas->GetWindowRoot(*window);
    // The component is looked up again in the copy, as the one found above belongs to the
    // template.
    _items[type.Name] = {window, type.In(*window)};
}

const WindowCache::Item* WindowCache::Load(const WindowType& type) {
    auto found = _items.find(type.Name);
    if (found == _items.end()) return nullptr;
    // The reference is empty once the window has been destroyed elsewhere. The entry is dropped
    // then, so the caller sees a miss and Save can fill the place again. A returned pointer is
    // good only as long as its entry stays in the map.
    if (found->second.SceneObject) return &found->second;
    _items.erase(found);
    return nullptr;
}

void WindowCache::ClearCache() {
    // The map is emptied before the loop, so code that runs during Destroy finds an empty cache
    // and can't disturb the iteration.
    for (const auto& [name, item] : std::exchange(_items, {}))
        if (item.SceneObject) item.SceneObject->Destroy();
}

// ---- Loading

bool WindowContentLoader::IsEmbedded(const WindowType& type) {
    const ContentInfo* info = WindowContentSetup::Find(type.Name);
    // EmbeddedOptional doesn't count as embedded, and neither does an unlisted window.
    return info && info->Type == WindowContentType::Embedded;
}

Promise<WindowContentLoader::TemplatePtr> WindowContentLoader::LoadWindowFromBundle(const WindowType& type) {
    const ContentInfo* info = WindowContentSetup::Find(type.Name);
    if (!info) return Promise<TemplatePtr>::Rejected(ContentNotFoundException(type.Name));
    std::string bundleName = WindowContentSetup::GetBundleName(info->Type);
    // This check keeps the call from starting a download. DownloadBundleForWindow is the one that
    // goes ahead without the bundle on the device.
    if (!_bundlesLoader.IsBundleDownloaded(bundleName))
        return Promise<TemplatePtr>::Rejected(BundleNotReadyException(bundleName));
    // The callback owns a copy of the name, because `info` points into the catalogue, which may
    // have changed when the bundle arrives.
    return _bundlesLoader.DownloadBundle(bundleName)
        .Then([name = info->Identifier](const std::shared_ptr<Tarvik::BundleWrapper>& bundle) {
            return bundle->LoadAssetAsync<Engine::Template>(name);
        });
}

bool WindowContentLoader::IsWindowBundleDownloaded(const WindowType& type) {
    const ContentInfo* info = WindowContentSetup::Find(type.Name);
    return info && _bundlesLoader.IsBundleDownloaded(WindowContentSetup::GetBundleName(info->Type));
}

Tarvik::IBundlesLoader::BundlePromise WindowContentLoader::DownloadBundleForWindow(const WindowType& type) {
    const ContentInfo* info = WindowContentSetup::Find(type.Name);
    // The promise yields the bundle, not the template, so LoadWindowFromBundle has to follow for
    // the window itself.
    if (info) return _bundlesLoader.DownloadBundle(WindowContentSetup::GetBundleName(info->Type));
    return Tarvik::IBundlesLoader::BundlePromise::Rejected(Tarvik::BundleNotFoundException(
        "WindowContentLoader.DownloadBundleForWindow:Cannot find window info for type " + type.Name));
}

void WindowContentLoader::PreloadToCache() {
    // A new round starts only when the last one has ended for all its windows.
    if (!_preloadingTypes.empty()) return;
    Ref<WindowContentLoader> self = this;
    for (const ContentInfo& info : WindowContentSetup::All()) {
        WindowType type{info.Identifier};
        const bool isKnown = Engine::Types::Find(type.Name);
        // Windows whose bundle isn't there yet are skipped without an error, and a later call can
        // pick them up.
        if (!isKnown || !info.IsCached || _cache.Contains(type) || !IsWindowBundleDownloaded(type)) continue;
        // Noted before the load starts. If the promise finished at once, Finally would otherwise
        // erase the name too early, and the late entry would block further rounds.
        _preloadingTypes.insert(type.Name);
        LoadWindowFromBundle(type)
            .Then([self, type](const TemplatePtr& loaded) {
                if (self) self->_cache.Save(type, *loaded->Root());
            })
            .Catch([type](const std::exception& failure) {
                Log::TraceErrorFormat(GameLogTag::Window,
                                      "WindowContentLoader.PreloadWindowsFromBundles({0}): {1}", type.Name,
                                      Tarvik::DescribeException(failure));
            })
            .Finally([self, type] {
                // Runs after a failure as well, so one broken window doesn't stop later
                // preloading.
                if (self) self->_preloadingTypes.erase(type.Name);
            });
    }
}

void WindowContentLoader::PauseForLoading() {
    // A plain flag and no counter: one UnPause clears it, however often this was called. It is set
    // even without a game state, when there is no clock to stop.
    _isWindowLoading = true;
    if (GameState::HasInstance()) GameState::Instance().Get<PauseController>().PauseBy(*this);
}

void WindowContentLoader::UnPause() {
    _isWindowLoading = false;
    if (GameState::HasInstance()) GameState::Instance().Get<PauseController>().UnpauseBy(*this);
}

}  // namespace Zadodir
