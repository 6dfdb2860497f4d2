// Draws with OpenGL ES 2. Only this class calls that library.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/DeviceName.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Effects.h"
#include "engine/graphics/pictures/Picture.h"
#include "engine/graphics/pictures/PixelRect.h"

namespace Engine {

// How a camera sees the world: the dot products of X and Y with (x, y, 1) are the place in the view, from -1 to 1.
struct View {
    Vec3 X{1, 0, 0}, Y{0, 1, 0};
    float Pixel = 1;        // the length of a pixel in the world
    bool GetsSoft = false;  // the view gets blurred, so textures need no mipmaps for it
    bool operator==(const View&) const = default;
};

struct Target {
    DeviceName Texture{DeviceName::Kind::Texture}, Frame{DeviceName::Kind::Frame};
    int Width = 0, Height = 0;
};

// The render targets for a camera that blurs. The picture is halved from level to level, and then enlarged
// again by the same steps.
struct BlurLevels {
    // The picture is drawn into the first level.
    std::vector<std::unique_ptr<Target>> Levels;
    float Depth = 0;  // how many times the first level is halved; a fraction is a weaker last step
};

class GraphicsDevice {
public:
    GraphicsDevice();
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;

    // Chooses where to draw: into a part of the target, or of the window if `target` is nullptr.
    void DrawInto(const Target* target, PixelRect part);
    std::pair<const Target*, PixelRect> DrawsInto() const { return {_target, _part}; }
    void Clear(Color color);
    void Draw(DrawList& list, const View& view);
    // Reads a picture from the lower left corner of the present target. `isOpaque` makes every pixel opaque.
    Picture Read(int width, int height, bool isOpaque = true);

    void Resize(Target& target, int width, int height);
    // To blur a picture, draw it into the target that PrepareBlur returns, which is smaller than the picture,
    // and call Blur. Then choose the target for the result with DrawInto, and call ShowBlurred. `strength`
    // goes from 0 to 1.
    const Target& PrepareBlur(BlurLevels& blur, int width, int height, float strength);
    void Blur(BlurLevels& blur);
    void ShowBlurred(const BlurLevels& blur, Color tint, Color added);

    // Uploads the texture's pixels now, so that the frame that first shows them needn't.
    void Upload(const Texture& texture);

private:
    struct Program;

    void Free();
    void Prepare(const DrawList& list);
    void UploadCollage(const Texture& texture);
    Program& Build(std::string_view name, const std::string& vertex, const std::string& fragment);
    Program& Known(std::string_view name, const char* vertex, const char* fragment);
    Program& ProgramFor(const Effect& effect);
    void Bind(const Texture* texture, int unit, bool isMadeSmaller = true, bool mayCopy = true);
    void Upload(DrawList& list);
    void Fill(uint32_t kind, DeviceName& room, const void* data, size_t size);
    void Fill(DeviceName& room, uint32_t format, int width, int height, const uint8_t* pixels);
    void SetLook(const Program& program, const Material& look, int firstUnit);
    void DrawWhole();
    bool Knows(const DeviceName& name) const;
    uint32_t& Adopt(DeviceName& name);

    uint32_t _number;  // tells this device from others
    std::map<std::string, std::unique_ptr<Program>, std::less<>> _programs;
    const Target* _target = nullptr;
    PixelRect _part;
    std::shared_ptr<Texture> _white, _clear;
    DeviceName _corners{DeviceName::Kind::Buffer};
    bool _anySizeHasMipmaps = false, _hasDerivatives = false;
    int _mostPixels = 2048;
};

}  // namespace Engine
