#include "tools/bundles/CutFont.h"

#include <hb-subset.h>
#include <iconv.h>

#include <memory>

#include "engine/core/Error.h"

namespace Tools {

using Engine::Error;

Characters CharactersOf(const std::string& standard) {
    iconv_t reader = iconv_open("UTF-32LE", standard.c_str());
    if (reader == iconv_t(-1)) throw Error("there is no character set \"" + standard + "\"");
    Characters found;
    for (int row = 0xA1; row < 0xFF; ++row)
        for (int column = 0xA1; column < 0xFF; ++column) {
            char two[] = {static_cast<char>(row), static_cast<char>(column)};
            char32_t character = 0;
            char *from = two, *to = reinterpret_cast<char*>(&character);
            size_t left = sizeof two, room = sizeof character;
            if (iconv(reader, &from, &left, &to, &room) != size_t(-1) && left == 0) found.insert(character);
            iconv(reader, nullptr, nullptr, nullptr, nullptr);  // resets the converter for the next character
        }
    iconv_close(reader);
    return found;
}

namespace {

struct Free {
    void operator()(hb_blob_t* blob) const { hb_blob_destroy(blob); }
    void operator()(hb_face_t* face) const { hb_face_destroy(face); }
    void operator()(hb_subset_input_t* input) const { hb_subset_input_destroy(input); }
};
template <class T>
using Held = std::unique_ptr<T, Free>;

}  // namespace

std::string CutFont(std::string_view file, int face, const Characters& kept) {
    Held<hb_blob_t> bytes(hb_blob_create(file.data(), static_cast<unsigned>(file.size()),
                                         HB_MEMORY_MODE_READONLY, nullptr, nullptr));
    Held<hb_face_t> whole(hb_face_create(bytes.get(), static_cast<unsigned>(face)));
    Held<hb_subset_input_t> wish(hb_subset_input_create_or_fail());
    for (char32_t character : kept) hb_set_add(hb_subset_input_unicode_set(wish.get()), character);
    // Drops the rules for kerning, vertical writing and alternative forms of characters, to make the file
    // smaller.
    for (const char* table : {"GSUB", "GPOS", "GDEF", "BASE", "VORG", "vhea", "vmtx"})
        hb_set_add(hb_subset_input_set(wish.get(), HB_SUBSET_SETS_DROP_TABLE_TAG),
                   hb_tag_from_string(table, 4));
    hb_subset_input_set_flags(wish.get(), HB_SUBSET_FLAGS_NO_HINTING);
    Held<hb_face_t> cut(hb_face_get_glyph_count(whole.get()) ? hb_subset_or_fail(whole.get(), wish.get())
                                                             : nullptr);
    if (!cut) throw Error("the font can't be cut: it is damaged, or has no such face");
    Held<hb_blob_t> result(hb_face_reference_blob(cut.get()));
    unsigned size = 0;
    const char* data = hb_blob_get_data(result.get(), &size);
    return {data, size};
}

}  // namespace Tools
