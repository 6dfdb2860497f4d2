/*
 * Unpacks Zip archives from memory and packs them into memory through libzip, and reports failures
 * as an Error whose text begins with "Zip archive: ". Reading and writing both get their archive
 * from Open and put names through CheckName. A source belongs to the caller until an archive is
 * opened on it or it is added to one, and the release, keep and free calls follow these
 * hand-overs. The buffers of bytes are lent to libzip, not copied, so they must outlive the
 * archive.
 */
#include "engine/platform/Zip.h"

#include <zip.h>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

namespace {

// Closes without writing: when an exception leaves WriteZip halfway, zip_discard drops the
// changes.
struct Discard {
    void operator()(zip_t* archive) const { zip_discard(archive); }
    void operator()(zip_file_t* file) const { zip_fclose(file); }
    void operator()(zip_source_t* source) const { zip_source_free(source); }
};
using Archive = std::unique_ptr<zip_t, Discard>;
using Source = std::unique_ptr<zip_source_t, Discard>;

[[noreturn]] void Fail(const std::string& why) {
    throw Error("Zip archive: " + why);
}

Archive Open(Source& source, int flags) {
    zip_error_t error;
    zip_error_init(&error);
    Archive archive(source ? zip_open_from_source(source.get(), flags, &error) : nullptr);
    // The message belongs to `error`, so it is copied before zip_error_fini frees it.
    std::string why = archive ? "" : zip_error_strerror(&error);
    zip_error_fini(&error);
    if (!archive) Fail(why);
    return archive;
}

// Refuses an empty name, a leading slash, a backslash or colon anywhere, and a part that is
// exactly "..": "a/../b" fails, "a..b" passes.
void CheckName(std::string_view name) {
    bool leadsOut = name.empty() || name.starts_with('/') || name.find_first_of("\\:") != name.npos;
    for (std::string_view part : Split(name, '/')) leadsOut |= part == "..";
    if (leadsOut) Fail("the name \"" + std::string(name) + "\" is not allowed");
}

// Grows the result by 64 KiB, reads into the new part and cuts it to what came, until a read gives
// 0. A file of 100,000 bytes can come as 65,536, then 34,464, then 0. Since `left` is checked
// after each read, an entry that is too large is stopped at most one step beyond it.
std::string ReadEntry(zip_t* archive, zip_uint64_t index, const std::string& name, uint64_t left) {
    std::unique_ptr<zip_file_t, Discard> file(zip_fopen_index(archive, index, 0));
    if (!file) Fail("\"" + name + "\": " + zip_strerror(archive));
    std::string bytes;
    while (true) {
        // Counts the bytes that really come out: the size that the archive tells may be wrong.
        constexpr size_t Step = 64 * 1024;
        size_t filled = bytes.size();
        bytes.resize(filled + Step);
        zip_int64_t got = zip_fread(file.get(), bytes.data() + filled, Step);
        if (got < 0) Fail("\"" + name + "\" is damaged");
        bytes.resize(filled + size_t(got));
        if (bytes.size() > left) Fail("it unpacks to more than is allowed");
        if (got == 0) return bytes;
    }
}

}  // namespace

std::vector<ZipEntry> ReadZip(std::string_view bytes, uint64_t limit) {
    if (bytes.empty()) Fail("there is none");  // libzip would take it for an archive without files
    Source source(zip_source_buffer_create(bytes.data(), bytes.size(), 0, nullptr));
    Archive archive = Open(source, ZIP_RDONLY | ZIP_CHECKCONS);
    source.release();  // the archive owns it now

    std::vector<ZipEntry> entries;
    zip_int64_t count = zip_get_num_entries(archive.get(), 0);
    for (zip_uint64_t i = 0; i < zip_uint64_t(count); i++) {
        const char* found = zip_get_name(archive.get(), i, ZIP_FL_ENC_GUESS);
        std::string name = found ? found : "";
        std::ranges::replace(name, '\\', '/');  // some programs write backslashes
        // Comes after the replacement, so that "..\a" is seen as "../a", and before folders are
        // skipped, so that their names are checked too.
        CheckName(name);
        if (name.ends_with('/')) continue;
        std::string content = ReadEntry(archive.get(), i, name, limit);
        // Can't wrap below zero, because ReadEntry returns at most `limit` bytes. With 100 allowed
        // and a first file of 60, 40 remain for the others.
        limit -= content.size();
        entries.push_back({std::move(name), std::move(content)});
    }
    return entries;
}

std::string WriteZip(std::span<const ZipEntry> entries) {
    // libzip writes nothing at all for an archive without files.
    if (entries.empty()) return "PK\x05\x06" + std::string(18, '\0');

    Source target(zip_source_buffer_create(nullptr, 0, 0, nullptr));
    Archive archive = Open(target, ZIP_TRUNCATE);
    // zip_close releases `target`, from which the result is read below.
    zip_source_keep(target.get());

    for (const ZipEntry& entry : entries) {
        CheckName(entry.Name);
        zip_source_t* content = zip_source_buffer(archive.get(), entry.Bytes.data(), entry.Bytes.size(), 0);
        zip_int64_t index = zip_file_add(archive.get(), entry.Name.c_str(), content, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            // zip_file_add takes the source over only when it succeeds.
            zip_source_free(content);
            Fail("\"" + entry.Name + "\": " + zip_strerror(archive.get()));
        }
        constexpr zip_uint16_t FirstDay = 1 << 5 | 1;  // 1 January 1980, where the format's dates begin
        // libzip would otherwise record the current time, and the same entries would give
        // different bytes.
        zip_file_set_dostime(archive.get(), zip_uint64_t(index), 0, FirstDay, 0);
    }
    if (zip_close(archive.get()) != 0) Fail(zip_strerror(archive.get()));
    // A successful zip_close has already freed the archive; after a failed one the pointer still
    // has to discard it.
    archive.release();

    if (zip_source_open(target.get()) != 0) Fail("it can't be read back");
    zip_source_seek(target.get(), 0, SEEK_END);
    std::string bytes(size_t(zip_source_tell(target.get())), '\0');
    zip_source_seek(target.get(), 0, SEEK_SET);
    zip_int64_t got = zip_source_read(target.get(), bytes.data(), bytes.size());
    zip_source_close(target.get());
    if (got != zip_int64_t(bytes.size())) Fail("it can't be read back");
    return bytes;
}

}  // namespace Engine
