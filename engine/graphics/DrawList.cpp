/*
 * Packs geometry into common vertex and index arrays, joins neighbours into shared draw calls, and
 * keeps what hasn't changed since the previous pass. A pass is Begin, then Add for each piece in
 * drawing order, then End, which tells whether anything changed. Add compares the stamp at the
 * same position in the list. On a mismatch, Replace overwrites the entry in place, or CutFrom
 * drops it with everything behind it and Append builds the list up again from there.
 */
#include "engine/graphics/DrawList.h"

#include "engine/graphics/Effects.h"

namespace Engine {

static constexpr uint32_t MostVertices = 0x10000;  // in one call, because indices have 16 bits

void DrawList::Begin() {
    _at = 0;
    _changed = false;
}

bool DrawList::End() {
    // Entries that this pass didn't reach are left over from a longer one.
    if (_at < _entries.size()) CutFrom(_at);
    if (_changed) _uploaded = false;
    return _changed;
}

void DrawList::FreezeLooks() {
    for (Call& call : _calls)
        if (call.Look) call.Look = call.Look->Copy();
}

void DrawList::Add(uint64_t stamp, const Geometry& geometry) {
    // A skipped piece doesn't advance _at, so the next piece is compared with the same entry.
    if (geometry.IsEmpty() || geometry.Vertices.size() > MostVertices) return;
    if (_at < _entries.size()) {
        Entry& entry = _entries[_at];
        // An equal stamp means the geometry isn't looked at, so callers must pass a new stamp
        // whenever it changes.
        if (entry.Stamp != stamp) {
            if (Replace(entry, geometry))
                entry.Stamp = stamp;
            else
                CutFrom(_at);
        }
    }
    // Also true right after CutFrom(_at), so a piece that couldn't be replaced is appended here.
    if (_at == _entries.size()) Append(stamp, geometry);
    ++_at;
}

// Writes the new geometry over the entry, so that the entries behind it can stay. Returns false when it
// doesn't fit there: both need a single part, as many vertices and indices, and the same texture, material
// and IsOpaque.
bool DrawList::Replace(Entry& entry, const Geometry& geometry) {
    if (!entry.IsSimple || geometry.Parts.size() != 1 || geometry.Vertices.size() != entry.VertexCount ||
        geometry.Indices.size() != entry.IndexCount || geometry.Parts[0].Picture.get() != entry.Picture ||
        geometry.Parts[0].Look.get() != entry.Look || geometry.IsOpaque() != entry.IsOpaque)
        return false;
    Vertex* vertex = &_vertices[entry.FirstVertex];
    uint8_t slot = entry.Picture ? 0 : NoPicture;
    for (const Vertex& each : geometry.Vertices) (*vertex = each).Slot = slot, ++vertex;
    uint16_t* index = &_indices[entry.FirstIndex];
    // Indices count from the first vertex of the call, not of the entry. For an entry at vertex
    // 100 in a call that starts at 60, index 3 becomes 43.
    uint32_t shift = entry.FirstVertex - entry.FirstOfCall;
    for (uint32_t each : geometry.Indices) *index++ = static_cast<uint16_t>(each + shift);
    Call& call = _calls[entry.Call];
    // Only ever raised, since other entries in the same call may need the higher value.
    call.Detail = std::max(call.Detail, geometry.Parts[0].Detail);
    return _changed = true;
}

void DrawList::Append(uint64_t stamp, const Geometry& geometry) {
    Entry entry;
    entry.Stamp = stamp;
    entry.FirstVertex = static_cast<uint32_t>(_vertices.size());
    entry.FirstIndex = static_cast<uint32_t>(_indices.size());
    entry.VertexCount = static_cast<uint32_t>(geometry.Vertices.size());
    entry.IndexCount = static_cast<uint32_t>(geometry.Indices.size());
    entry.CallsBefore = _calls.size();
    // A call that began without a picture may receive one from this entry, and CutFrom has to know
    // that to take it back.
    entry.HadPicture = !_calls.empty() && _calls.back().Picture;
    entry.IsSimple = geometry.Parts.size() == 1;
    entry.IsOpaque = geometry.IsOpaque();

    _vertices.insert(_vertices.end(), geometry.Vertices.begin(), geometry.Vertices.end());
    _indices.resize(_indices.size() + entry.IndexCount);
    uint16_t* index = &_indices[entry.FirstIndex];
    // Once a call isn't opaque, no later one is marked opaque, so the opaque calls always form the
    // front of the list.
    const bool isOpaque = entry.IsOpaque && (_calls.empty() || _calls.back().IsOpaque);
    for (const GeometryPart& part : geometry.Parts) {
        if (part.IndexCount == 0) continue;
        Call& call = CallFor(part, isOpaque, entry.FirstVertex, entry.FirstVertex + entry.VertexCount);
        if (call.IndexCount == 0) call.FirstIndex = static_cast<uint32_t>(index - _indices.data());
        call.IndexCount += part.IndexCount;
        uint32_t shift = entry.FirstVertex - call.FirstVertex;
        for (uint32_t i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; ++i) {
            // Marks the vertices as having no picture, which lets them share a call with textured
            // ones.
            if (!part.Picture) _vertices[entry.FirstVertex + geometry.Indices[i]].Slot = NoPicture;
            *index++ = static_cast<uint16_t>(geometry.Indices[i] + shift);
        }
        // With several parts the last one wins here, which does no harm because Replace only
        // accepts entries with a single part.
        entry.Picture = part.Picture.get();
        entry.Look = part.Look.get();
        entry.FirstOfCall = call.FirstVertex;
        entry.Call = _calls.size() - 1;
        call.Detail = std::max(call.Detail, part.Detail);
    }
    // Drops the room for indices that no part used.
    _indices.resize(static_cast<size_t>(index - _indices.data()));
    _entries.push_back(entry);
    _changed = true;
}

// Returns the last call, or a new one when the last can't take the part.
DrawList::Call& DrawList::CallFor(const GeometryPart& part, bool isOpaque, uint32_t firstVertex,
                                  uint32_t endVertex) {
    // A material whose effect IsShared counts as none, so it doesn't split calls.
    const std::shared_ptr<const Material>& look =
        part.Look && !part.Look->GetEffect().IsShared ? part.Look : std::shared_ptr<const Material>();
    Call* last = _calls.empty() ? nullptr : &_calls.back();
    // Without a material, a part lacking a picture fits any call, and a call lacking one takes the
    // part's. Pictures A, none, A share one call, and B then starts another. With a material the
    // pictures must be equal.
    bool isPlain = !look && (!part.Picture || !last || !last->Picture);
    if (!last || last->Look != look || last->IsOpaque != isOpaque ||
        endVertex - last->FirstVertex > MostVertices || !(isPlain || last->Picture == part.Picture)) {
        last = &_calls.emplace_back();
        last->FirstVertex = firstVertex;
        last->Look = look;
        last->IsOpaque = isOpaque;
    }
    if (part.Picture) last->Picture = part.Picture;
    return *last;
}

void DrawList::CutFrom(size_t at) {
    const Entry& entry = _entries[at];
    _vertices.resize(entry.FirstVertex);
    _indices.resize(entry.FirstIndex);
    _calls.resize(entry.CallsBefore);
    if (!_calls.empty()) {
        Call& last = _calls.back();
        // The last remaining call may reach into the entries being cut. If it starts at index 30
        // and the cut is at 90, it keeps 60.
        last.IndexCount = entry.FirstIndex - last.FirstIndex;
        if (!entry.HadPicture) last.Picture = nullptr;
    }
    // Has to come last, because `entry` refers into _entries.
    _entries.resize(at);
    _changed = true;
}

}  // namespace Engine
