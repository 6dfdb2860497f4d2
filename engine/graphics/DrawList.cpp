#include "engine/graphics/DrawList.h"

#include "engine/graphics/Effects.h"

namespace Engine {

static constexpr uint32_t MostVertices = 0x10000;  // of a call, as its indices have 16 bits

void DrawList::Begin() {
    _at = 0;
    _changed = false;
}

bool DrawList::End() {
    if (_at < _entries.size()) CutFrom(_at);
    if (_changed) _uploaded = false;
    return _changed;
}

void DrawList::FreezeLooks() {
    for (Call& call : _calls)
        if (call.Look) call.Look = call.Look->Copy();
}

void DrawList::Add(uint64_t stamp, const Geometry& geometry) {
    if (geometry.IsEmpty() || geometry.Vertices.size() > MostVertices) return;
    if (_at < _entries.size()) {
        Entry& entry = _entries[_at];
        if (entry.Stamp != stamp) {
            if (Replace(entry, geometry))
                entry.Stamp = stamp;
            else
                CutFrom(_at);
        }
    }
    if (_at == _entries.size()) Append(stamp, geometry);
    ++_at;
}

// Moved or recoloured things mostly keep their shape, so everything behind them can stay.
bool DrawList::Replace(Entry& entry, const Geometry& geometry) {
    if (!entry.IsSimple || geometry.Parts.size() != 1 || geometry.Vertices.size() != entry.VertexCount ||
        geometry.Indices.size() != entry.IndexCount || geometry.Parts[0].Picture.get() != entry.Picture ||
        geometry.Parts[0].Look.get() != entry.Look)
        return false;
    Vertex* vertex = &_vertices[entry.FirstVertex];
    for (const Vertex& each : geometry.Vertices) (*vertex = each).Slot = entry.Slot, ++vertex;
    uint16_t* index = &_indices[entry.FirstIndex];
    uint32_t shift = entry.FirstVertex - entry.FirstOfCall;
    for (uint32_t each : geometry.Indices) *index++ = static_cast<uint16_t>(each + shift);
    return _changed = true;
}

void DrawList::Append(uint64_t stamp, const Geometry& geometry) {
    Entry entry;
    entry.Stamp = stamp;
    entry.FirstVertex = static_cast<uint32_t>(_vertices.size());
    entry.FirstIndex = static_cast<uint32_t>(_indices.size());
    entry.VertexCount = static_cast<uint32_t>(geometry.Vertices.size());
    entry.IndexCount = static_cast<uint32_t>(geometry.Indices.size());
    entry.CallsBefore = static_cast<int>(_calls.size());
    entry.PicturesBefore = _calls.empty() ? 0 : _calls.back().PictureCount;
    entry.IsSimple = geometry.Parts.size() == 1;

    _vertices.insert(_vertices.end(), geometry.Vertices.begin(), geometry.Vertices.end());
    _indices.resize(_indices.size() + entry.IndexCount);
    uint16_t* index = &_indices[entry.FirstIndex];
    for (const GeometryPart& part : geometry.Parts) {
        if (part.IndexCount == 0) continue;
        entry.Slot = SlotFor(part, entry.FirstVertex, entry.FirstVertex + entry.VertexCount);
        Call& call = _calls.back();
        if (call.IndexCount == 0) call.FirstIndex = static_cast<uint32_t>(index - _indices.data());
        call.IndexCount += part.IndexCount;
        uint32_t shift = entry.FirstVertex - call.FirstVertex;
        for (uint32_t i = part.FirstIndex; i < part.FirstIndex + part.IndexCount; ++i) {
            _vertices[entry.FirstVertex + geometry.Indices[i]].Slot = entry.Slot;
            *index++ = static_cast<uint16_t>(geometry.Indices[i] + shift);
        }
        entry.Picture = part.Picture.get();
        entry.Look = part.Look.get();
        entry.FirstOfCall = call.FirstVertex;
    }
    _indices.resize(static_cast<size_t>(index - _indices.data()));
    _entries.push_back(entry);
    _changed = true;
}

// Opens a new call when the last one can't take the part.
uint8_t DrawList::SlotFor(const GeometryPart& part, uint32_t firstVertex, uint32_t endVertex) {
    const std::shared_ptr<const Material>& look =
        part.Look && !part.Look->GetEffect().IsShared ? part.Look : std::shared_ptr<const Material>();
    Call* call = _calls.empty() ? nullptr : &_calls.back();
    if (call && call->Look == look && endVertex - call->FirstVertex <= MostVertices) {
        if (!look && !part.Picture) return NoPicture;
        for (int slot = 0; slot < call->PictureCount; ++slot)
            if (call->Pictures[slot] == part.Picture) return static_cast<uint8_t>(slot);
        if (look || call->PictureCount == MostPictures) call = nullptr;
    } else {
        call = nullptr;
    }
    if (!call) {
        call = &_calls.emplace_back();
        call->FirstVertex = firstVertex;
        call->Look = look;
        if (!look && !part.Picture) return NoPicture;
    }
    call->Pictures[call->PictureCount] = part.Picture;
    return static_cast<uint8_t>(call->PictureCount++);
}

void DrawList::CutFrom(size_t at) {
    const Entry& entry = _entries[at];
    _vertices.resize(entry.FirstVertex);
    _indices.resize(entry.FirstIndex);
    _calls.resize(static_cast<size_t>(entry.CallsBefore));
    if (!_calls.empty()) {
        Call& last = _calls.back();
        last.IndexCount = entry.FirstIndex - last.FirstIndex;
        while (last.PictureCount > entry.PicturesBefore) last.Pictures[--last.PictureCount] = nullptr;
    }
    _entries.resize(at);
    _changed = true;
}

}  // namespace Engine
