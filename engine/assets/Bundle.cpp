#include "engine/assets/Bundle.h"

#include "engine/core/Error.h"
#include "engine/platform/Console.h"
#include "engine/platform/Files.h"

namespace Engine {

// A bundle's file: `Mark`, the number of files, then for each the length of its path, the path, its place and
// its size; behind that the files' bytes. Numbers have eight bytes, the lowest first, and every file begins
// at a multiple of 16.

namespace {

constexpr std::string_view Mark = "SLB1\r\n\x1a\n";
constexpr size_t Alignment = 16;

void AppendSize(std::string& out, uint64_t value) {
    for (int i = 0; i < 8; ++i) out += static_cast<char>(value >> 8 * i);
}

struct IndexReader {
    std::string_view Bytes;
    size_t At = 0;

    std::string_view Take(uint64_t size) {
        if (size > Bytes.size() - At) throw Error("it is shorter than it should be");
        std::string_view taken = Bytes.substr(At, size);
        At += size;
        return taken;
    }
    uint64_t TakeSize() {
        uint64_t value = 0;
        std::string_view bytes = Take(8);
        for (int i = 8; i-- > 0;) value = value << 8 | static_cast<uint8_t>(bytes[i]);
        return value;
    }
};

}  // namespace

std::string WriteBundle(std::span<const BundleFile> files) {
    size_t place = Mark.size() + 8;
    for (const BundleFile& file : files) place += 24 + file.Path.size();
    auto align = [](size_t at) { return (at + Alignment - 1) / Alignment * Alignment; };

    std::string out(Mark);
    AppendSize(out, files.size());
    for (const BundleFile& file : files) {
        place = align(place);
        AppendSize(out, file.Path.size());
        out += file.Path;
        AppendSize(out, place);
        AppendSize(out, file.Bytes.size());
        place += file.Bytes.size();
    }
    out.reserve(place);
    for (const BundleFile& file : files) {
        out.resize(align(out.size()));
        out += file.Bytes;
    }
    return out;
}

Bundle::Bundle(const std::string& path) : _name(FileName(path)) {
    FileView view = FileSystem::Current().View(path);
    auto addFiles = [&view] {
        IndexReader index{view.Bytes};
        if (index.Take(Mark.size()) != Mark) throw Error("it is no bundle");
        for (uint64_t left = index.TakeSize(); left > 0; --left) {
            std::string inner(index.Take(index.TakeSize()));
            uint64_t place = index.TakeSize(), size = index.TakeSize();
            if (place > view.Bytes.size() || size > view.Bytes.size() - place)
                throw Error("it is shorter than it should be");
            // The bundle may be made for a newer game, which reads more kinds of files.
            if (!AssetFiles::Knows(inner)) continue;
            auto open = [owner = view.Owner, bytes = view.Bytes.substr(place, size)] {
                return AssetFile{{}, {}, owner, bytes};
            };
            AssetFiles::Add(Assets::Current(), std::move(inner), open);
        }
    };
    try {
        _entries = Assets::Current().Collect(addFiles);
    } catch (const std::exception& failure) {
        throw Error("The bundle \"" + path + "\" is damaged: " + failure.what());
    }
}

Bundle::~Bundle() {
    if (Assets::Exists()) Assets::Current().Close(_entries);
}

std::shared_ptr<BundleOpening> Bundle::OpenLater(const std::string& path, BundleHash hash) {
    auto opening = std::make_shared<BundleOpening>(path, hash);
    Assets::Current().Start(opening);
    return opening;
}

std::shared_ptr<const Asset> Bundle::Find(std::type_index kind, std::string_view name) const {
    for (const auto& entry : _entries)
        if (entry->Kind == kind && (entry->Name == name || entry->Path == name)) return entry->Get();
    return nullptr;
}

// Reads the next 4 MB of the file, also when there is no hash to check, so that later uses rarely wait for
// the disk. The last call opens the bundle.
float BundleOpening::Advance() {
    try {
        if (!_owner) {
            FileView view = FileSystem::Current().View(_path);
            _owner = view.Owner, _bytes = view.Bytes;
            _hasher.emplace(_bytes.size());
        }
        std::string_view piece = _bytes.substr(_read, 4 << 20);
        _hasher->Add(piece);
        _read += piece.size();
        if (_read < _bytes.size())
            return 0.99f * static_cast<float>(_read) / static_cast<float>(_bytes.size());
        if (_hash.IsValid() && _hasher->Result() != _hash)
            throw Error("The bundle \"" + _path + "\" is damaged: it is not what was downloaded");
        _bundle = std::make_unique<Bundle>(_path);
    } catch (const std::exception& failure) {
        Console::Error(failure.what());
    }
    _owner = nullptr;
    return 1;
}

std::shared_ptr<AssetReading> AssetReading::Begin(Assets::Entries entries) {
    auto reading = std::make_shared<AssetReading>(std::move(entries));
    Assets::Current().Start(reading);
    return reading;
}

float AssetReading::Advance() {
    if (_next < _entries.size())
        if (std::shared_ptr<const Asset> asset = _entries[_next++]->Get())
            _result.push_back(std::move(asset));
    return _next >= _entries.size() ? 1 : static_cast<float>(_next) / static_cast<float>(_entries.size());
}

}  // namespace Engine
