// Downloaded bundles on the disk, each version under the bundle's name and the version's hash.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Referable.h"
#include "engine/core/Service.h"

namespace Engine {

class FileSystem;
class HttpClient;
struct HttpAnswer;
struct HttpCall;

// Tells the versions of a bundle apart. Written as 32 hexadecimal digits; all zeros stand for no version.
struct BundleHash {
    uint64_t High = 0, Low = 0;

    bool IsValid() const { return High || Low; }
    bool operator==(const BundleHash&) const = default;

    std::string ToText() const;
    static BundleHash Parse(std::string_view text);
    static BundleHash Of(std::string_view bytes);
};

// Calculates a hash from bytes that come in pieces. Each piece but the last must be a multiple of eight bytes
// long.
class BundleHasher {
public:
    explicit BundleHasher(uint64_t size) : _hash{0x9e3779b97f4a7c15u ^ size, 0xc2b2ae3d27d4eb4fu} {}
    void Add(std::string_view piece);
    BundleHash Result() const;

private:
    BundleHash _hash;
};

class DownloadCache : public Service<DownloadCache> {
public:
    DownloadCache(FileSystem& files, std::string folder);

    bool IsReady() const { return true; }

    // The bundle's name is the last part of its address, so it does not matter from which server it came.
    static std::string NameOf(std::string_view url);
    // False for a name that could lead to another folder or change its meaning in a web address.
    static bool IsName(std::string_view name);

    bool Has(std::string_view url, BundleHash hash) const;
    std::string PathOf(std::string_view url, BundleHash hash) const;
    // Writes the version as a whole or not at all, even if the game is killed meanwhile.
    void Store(std::string_view url, BundleHash hash, std::string_view bytes) {
        Store(_files, PathOf(url, hash), bytes);
    }
    // May be called from any thread.
    static void Store(FileSystem& files, const std::string& path, std::string_view bytes);
    FileSystem& Files() const { return _files; }

    // The functions below take a bundle's name instead of its address. Like PathOf, they throw an Error if
    // IsName refuses the name.
    std::vector<BundleHash> VersionsOf(std::string_view name) const;
    void RemoveAll(std::string_view name);
    void RemoveOthers(std::string_view name, BundleHash keep);

private:
    std::string FolderFor(std::string_view name) const;

    FileSystem& _files;
    std::string _folder;
};

// Downloads one version of a bundle into the cache, unless the cache has it already.
class BundleDownload : public Referable {
public:
    static constexpr uint64_t LargestBundle = 512 << 20;

    BundleDownload(HttpClient& http, DownloadCache& cache, std::string url, BundleHash hash);
    ~BundleDownload() override;

    void Send();
    void Abort();

    bool IsDone() const { return _isDone || (_storing && _storing->IsDone); }
    float Progress() const;
    uint64_t BytesReceived() const;
    const std::string& Url() const { return _url; }

    // Valid once IsDone() is true:
    std::string Path() const { return Error().empty() ? _path : ""; }
    const std::string& Error() const { return _storing ? _storing->Error : _error; }
    int Status() const { return _status; }  // also 200 for a bundle from the cache; -1 without an answer
    bool IsConnectionError() const { return _isConnectionError; }
    bool IsHttpError() const { return _isHttpError; }
    // The downloaded bytes don't match the hash.
    bool HasOtherBytes() const { return _storing && _storing->HasOtherBytes; }

private:
    // Shared with the work in the FileQueue that writes the file.
    struct Storing {
        std::atomic<bool> IsDone = false;
        std::string Error;  // read `Error` and `HasOtherBytes` only when IsDone is set
        bool HasOtherBytes = false;
    };

    void OnAnswer(const HttpAnswer& answer);

    HttpClient& _http;
    DownloadCache& _cache;
    std::string _url;
    BundleHash _hash;
    std::shared_ptr<HttpCall> _call;
    std::shared_ptr<Storing> _storing;

    bool _isDone = false;
    std::string _path, _error;
    int _status = -1;
    bool _isConnectionError = false;
    bool _isHttpError = false;
};

}  // namespace Engine
