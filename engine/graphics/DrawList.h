// The triangles that one camera shows, in their order, gathered into few draw calls.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/graphics/DeviceName.h"
#include "engine/graphics/Geometry.h"

namespace Engine {

class DrawList {
public:
    static constexpr uint8_t NoPicture = 255;  // Vertex::Slot of parts without a texture; others have 0

    // Parts with different textures never share a call.
    struct Call {
        uint32_t FirstVertex = 0;  // indices count from here
        uint32_t FirstIndex = 0, IndexCount = 0;
        std::shared_ptr<const Material> Look;    // nullptr: the usual shader for sprites or texts
        std::shared_ptr<const Texture> Picture;  // nullptr: no part has a texture
        float Detail = 0;
        // This call and all before it draw only opaque sprites, so they need no blending.
        bool IsOpaque = false;
    };

    // Starts the list again from its first entry. Add then keeps an entry whose stamp is still the same.
    void Begin();
    // `stamp` identifies the content: an equal stamp means that nothing has changed.
    void Add(uint64_t stamp, const Geometry& geometry);
    bool End();  // drops the entries that were not added again; returns whether the list was changed
    // Copies the materials, so that later changes to them don't change what this list draws.
    void FreezeLooks();

    const std::vector<Vertex>& Vertices() const { return _vertices; }
    const std::vector<uint16_t>& Indices() const { return _indices; }
    const std::vector<Call>& Calls() const { return _calls; }

private:
    friend class GraphicsDevice;

    struct Entry {
        uint64_t Stamp = 0;
        uint32_t FirstVertex = 0, FirstIndex = 0;
        uint32_t VertexCount = 0, IndexCount = 0;
        size_t CallsBefore = 0;
        // For CutFrom: whether the last call had a Picture before this entry was added.
        bool HadPicture = false;
        // For Replace: whether the entry has only one part, and the properties of that part.
        bool IsSimple = false, IsOpaque = false;
        const Texture* Picture = nullptr;
        const Material* Look = nullptr;
        uint32_t FirstOfCall = 0;
        size_t Call = 0;
    };

    bool Replace(Entry& entry, const Geometry& geometry);
    void Append(uint64_t stamp, const Geometry& geometry);
    void CutFrom(size_t entry);
    Call& CallFor(const GeometryPart& part, bool isOpaque, uint32_t firstVertex, uint32_t endVertex);

    std::vector<Vertex> _vertices;
    std::vector<uint16_t> _indices;
    std::vector<Call> _calls;
    std::vector<Entry> _entries;
    size_t _at = 0;
    bool _changed = false;

    // A pair of buffers on the device. Each upload takes the next pair, because the device may still be
    // drawing from the last one.
    struct Room {
        DeviceName Vertices{DeviceName::Kind::Buffer}, Indices{DeviceName::Kind::Buffer};
    };
    Room _rooms[3];
    size_t _room = 0;
    bool _uploaded = false;
};

}  // namespace Engine
