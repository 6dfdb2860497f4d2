// Reads and writes Zip archives in memory, such as the packs of configs.
#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

struct ZipEntry {
    std::string Name;  // with its folders: "configs/foods.xml"
    std::string Bytes;
};

// The files of an archive in its order. Throws an Error when the archive is damaged, when a name leads out of
// the archive's own folder, or when the files unpack to more than `limit` bytes.
std::vector<ZipEntry> ReadZip(std::string_view archive, uint64_t limit = 256 << 20);

// The same entries give the same bytes.
std::string WriteZip(std::span<const ZipEntry> entries);

}  // namespace Engine
