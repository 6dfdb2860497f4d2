/*
 * Keeps downloaded bundles as files under folder/name/hash and fetches those that are absent. A
 * BundleDownload first asks the cache; on a miss, OnAnswer hands the received bytes to the
 * FileQueue, where they are compared with the hash and stored. The download and that work share a
 * Storing record, whose IsDone flag tells when the result may be read. A name from an address must
 * pass IsName before it becomes part of a path.
 */
#include "engine/platform/DownloadCache.h"

#include <charconv>
#include <cstring>

#include "engine/core/Text.h"
#include "engine/platform/FileQueue.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"

namespace Engine {

std::string BundleHash::ToText() const {
    return ToLower(Format("{0:X16}{1:X16}", High, Low));
}

// Accepts exactly 32 hexadecimal digits. A leftover file with ".tmp" after its digits fails the
// length check and gives the invalid all-zero hash, so VersionsOf skips it.
BundleHash BundleHash::Parse(std::string_view text) {
    BundleHash hash;
    const char* start = text.data();
    if (text.size() != 32 || std::from_chars(start, start + 16, hash.High, 16).ptr != start + 16 ||
        std::from_chars(start + 16, start + 32, hash.Low, 16).ptr != start + 32) {
        return {};
    }
    return hash;
}

// The hash shows damage, but no forgery: it isn't a cryptographic one.
void BundleHasher::Add(std::string_view piece) {
    for (size_t at = 0; at < piece.size(); at += 8) {
        uint64_t word = 0;
        // A 12-byte piece gives two words, the second with four zero bytes at its end. The size
        // mixed in by the constructor tells such padding from real zeros.
        std::memcpy(&word, piece.data() + at, std::min<size_t>(8, piece.size() - at));
        _hash.High = (_hash.High ^ word) * 0xff51afd7ed558ccdu;
        _hash.High ^= _hash.High >> 32;
        _hash.Low = (_hash.Low + word) * 0xc4ceb9fe1a85ec53u;
        _hash.Low ^= _hash.Low >> 29;
    }
}

BundleHash BundleHasher::Result() const {
    // All zeros stand for no version, so a real result must differ from them.
    return _hash.IsValid() ? _hash : BundleHash{0, 1};
}

BundleHash BundleHash::Of(std::string_view bytes) {
    BundleHasher hasher(bytes.size());
    hasher.Add(bytes);
    return hasher.Result();
}

DownloadCache::DownloadCache(FileSystem& files, std::string folder)
    : _files(files), _folder(std::move(folder)) {}

std::string DownloadCache::NameOf(std::string_view url) {
    // "host/a/b%20c?v=1" gives "b c". Decoding comes last, so an encoded slash stays in the name,
    // where IsName refuses it.
    url = url.substr(0, url.find_first_of("?#"));
    return UrlDecode(FileName(url));
}

bool DownloadCache::IsName(std::string_view name) {
    auto isOdd = [](char c) {
        return (c >= 0 && c < ' ') || std::string_view("/\\:%?#\x7f").find(c) != std::string_view::npos;
    };
    return !name.empty() && name != "." && name != ".." && std::ranges::none_of(name, isOdd);
}

std::string DownloadCache::FolderFor(std::string_view name) const {
    if (!IsName(name)) {
        throw Error("No bundle can have the name \"" + std::string(name) + "\"");
    }
    return JoinPath(_folder, name);
}

std::string DownloadCache::PathOf(std::string_view url, BundleHash hash) const {
    return JoinPath(FolderFor(NameOf(url)), hash.ToText());
}

bool DownloadCache::Has(std::string_view url, BundleHash hash) const {
    return hash.IsValid() && _files.Exists(PathOf(url, hash));
}

void DownloadCache::Store(FileSystem& files, const std::string& path, std::string_view bytes) {
    // The temporary file lies in the same folder, so that Replace can rename it within one file
    // system.
    std::string fresh = path + ".tmp";
    files.MakeFolder(std::string(FolderOf(path)));
    try {
        files.Write(fresh, bytes);
        files.Replace(path, fresh);
    } catch (const FileError&) {
        files.Delete(fresh);
        throw;
    }
}

void DownloadCache::RemoveAll(std::string_view name) {
    _files.DeleteFolder(FolderFor(name));
}

std::vector<BundleHash> DownloadCache::VersionsOf(std::string_view name) const {
    std::vector<BundleHash> versions;
    std::string folder = FolderFor(name);
    // DiskFiles::Files throws for a missing folder, but a bundle that was never stored just has no
    // versions.
    if (!_files.FolderExists(folder)) return versions;
    for (const std::string& file : _files.Files(folder))
        if (BundleHash hash = BundleHash::Parse(file); hash.IsValid()) versions.push_back(hash);
    return versions;
}

void DownloadCache::RemoveOthers(std::string_view name, BundleHash keep) {
    std::string folder = FolderFor(name);
    if (!_files.FolderExists(folder)) return;
    for (const std::string& version : _files.Files(folder)) {
        // Compares names, not parsed hashes, so leftover ".tmp" files go, too.
        if (version != keep.ToText()) _files.Delete(JoinPath(folder, version));
    }
}

BundleDownload::BundleDownload(HttpClient& http, DownloadCache& cache, std::string url, BundleHash hash)
    : _http(http), _cache(cache), _url(std::move(url)), _hash(hash) {}

BundleDownload::~BundleDownload() {
    // The call holds a callback to this object. Storing that is already queued goes on, as its
    // work doesn't capture `this`.
    Abort();
}

void BundleDownload::Send() {
    // _call stays set after a failure, so another try needs a new BundleDownload.
    if (_call || _isDone) return;
    if (_cache.Has(_url, _hash)) {
        _path = _cache.PathOf(_url, _hash);
        _status = 200;
        _isDone = true;
        return;
    }
    _call = _http.Send({.Url = _url, .LargestAnswer = LargestBundle}, {this, &BundleDownload::OnAnswer});
}

void BundleDownload::Abort() {
    if (_call) _call->Abort();
}

float BundleDownload::Progress() const {
    return IsDone() ? 1 : _call ? _call->Progress() : 0;
}

uint64_t BundleDownload::BytesReceived() const {
    return _call ? _call->BytesReceived : 0;
}

void BundleDownload::OnAnswer(const HttpAnswer& answer) {
    _status = answer.Status;
    _error = answer.Error;
    _isConnectionError = answer.ConnectionError;
    _isHttpError = answer.HttpError;
    if (_error.empty() && _status != 200)
        _error = "the server answered with " + ToText(_status) + " instead of the bundle";
    if (!_error.empty()) {
        // No Storing record exists here, so IsDone() and Error() use this object's own fields.
        _isDone = true;
        return;
    }
    _path = _cache.PathOf(_url, _hash);
    _storing = std::make_shared<Storing>();
    // The captured call keeps the downloaded bytes alive.
    FileQueue::Current().Add(
        [storing = _storing, call = _call, hash = _hash, path = _path, files = &_cache.Files()] {
            try {
                const std::string& bytes = call->Answer.Body;
                // An invalid hash switches the comparison off. The file then gets a name of 32
                // zeros, and Has never reports it.
                storing->HasOtherBytes = hash.IsValid() && BundleHash::Of(bytes) != hash;
                if (storing->HasOtherBytes)
                    throw Engine::Error("the server sent something else than the bundle");
                DownloadCache::Store(*files, path, bytes);
            } catch (const std::exception& failure) {
                storing->Error = failure.what();
            }
            // Must be set last: a thread that sees it set may read Error and HasOtherBytes without
            // a lock.
            storing->IsDone = true;
        });
}

}  // namespace Engine
