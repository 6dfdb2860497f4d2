#include "engine/graphics/GraphicsDevice.h"

#include <GLES2/gl2.h>

#include "engine/core/Error.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/pictures/Collage.h"
#include "engine/platform/Console.h"

namespace Engine {

// ---- Names on the device -----------------------------------------------------------------------------

namespace {

struct Abandoned {
    DeviceName::Kind Kind;
    uint32_t Name, GraphicsDevice;
};

std::vector<Abandoned>& Waiting() {
    // Never destroyed, because DeviceNames in other statics may be destroyed later.
    static auto* waiting = new std::vector<Abandoned>;
    return *waiting;
}

uint32_t LastDevice = 0;

}  // namespace

void DeviceName::Free() {
    Takes(0);
    if (_name) Waiting().push_back({_kind, _name, _device});
    _name = 0;
}

bool GraphicsDevice::Knows(const DeviceName& name) const {
    return name._name && name._device == _number;
}

// Returns the handle that `name` has on this device, or 0 for the caller to fill in.
uint32_t& GraphicsDevice::Adopt(DeviceName& name) {
    if (!Knows(name)) name._name = 0, name._device = _number;
    return name._name;
}

void GraphicsDevice::Free() {
    for (const Abandoned& each : Waiting()) {
        if (each.GraphicsDevice != _number) continue;  // a handle is valid only on its own device
        if (each.Kind == DeviceName::Kind::Texture) glDeleteTextures(1, &each.Name);
        if (each.Kind == DeviceName::Kind::Buffer) glDeleteBuffers(1, &each.Name);
        if (each.Kind == DeviceName::Kind::Frame) glDeleteFramebuffers(1, &each.Name);
    }
    Waiting().clear();
}

// ---- Shaders -----------------------------------------------------------------------------------------

struct GraphicsDevice::Program {
    uint32_t Name = 0;
    std::map<std::string, int, std::less<>> Places;

    int Place(std::string_view uniform) {
        auto at = Places.find(uniform);
        if (at == Places.end())
            at = Places.emplace(uniform, glGetUniformLocation(Name, std::string(uniform).c_str())).first;
        return at->second;
    }
    void Set(std::string_view uniform, Vec4 v) { glUniform4f(Place(uniform), v.X, v.Y, v.Z, v.W); }
};

// mediump may have only ten bits, too few for places on large textures.
static constexpr char Precision[] = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
)";

static constexpr char WorldVertex[] = R"(
attribute vec2 a_position;
attribute vec2 a_uv;
attribute vec4 a_color;
attribute vec4 a_kind;  // slot, edge, softness, glow
uniform vec4 u_viewX, u_viewY;
varying vec2 uv;
varying vec2 world;
varying vec4 tint;
varying vec4 kind;
void main() {
    uv = a_uv;
    world = a_position;
    tint = vec4(a_color.rgb * a_color.a, a_color.a);
    kind = a_kind / 255.0;
    vec3 place = vec3(a_position, 1.0);
    gl_Position = vec4(dot(u_viewX.xyz, place), dot(u_viewY.xyz, place), 0.0, 1.0);
}
)";

// kind.x is 1 in a GeometryPart without a texture, else 0.
static constexpr char PictureFragment[] = R"(
varying vec2 uv;
varying vec4 tint;
varying vec4 kind;
uniform sampler2D u_picture;
void main() {
    vec4 texel = max(texture2D(u_picture, uv, SHARPER - 16.0 * kind.z), vec4(kind.x));
    gl_FragColor = texel * tint;
    gl_FragColor.a *= 1.0 - kind.w;
}
)";

// The texture of glyphs is a distance field: it tells how far each pixel lies inside or outside a glyph.
static constexpr char LetterFragment[] = R"(
varying vec2 uv;
varying vec4 tint;
varying vec4 kind;
uniform sampler2D u_picture;
uniform float u_rows;  // the full height of the texture, divided by its height on the device
void main() {
    vec4 texel = max(texture2D(u_picture, vec2(uv.x, uv.y * u_rows)), vec4(kind.x));
#ifdef GL_OES_standard_derivatives
    float pixel = 0.5 * (length(dFdx(uv)) + length(dFdy(uv))) * DISTANCES;
#else
    float pixel = 0.08;
#endif
    if (kind.y > 0.0) texel = vec4(clamp((texel.a - kind.y) / (pixel + 2.0 * kind.z) + 0.5, 0.0, 1.0));
    gl_FragColor = texel * tint;
    gl_FragColor.a *= 1.0 - kind.w;
}
)";

static constexpr char EffectFragment[] = R"(
varying vec2 uv;
varying vec2 world;
varying vec4 tint;
varying vec4 kind;
uniform sampler2D u_picture;
uniform float pixel;
vec4 Sprite() { return texture2D(u_picture, uv, SHARPER); }
// A nearly square hole shows the whole texture, a longer one a quarter of it in each corner.
float Hole(sampler2D hole, vec4 place, vec2 shape) {
    vec2 at = uv * place.xy + place.zw;
    vec2 half_size = 0.5 * vec2(shape.x, 1.0) / max(place.xy, vec2(0.0001));
    float least = min(half_size.x, half_size.y), most = max(half_size.x, half_size.y);
    vec2 corner = most < 1.12 * least ? half_size : vec2(min(least, shape.y));
    vec2 off = (2.0 * at - 1.0) * half_size;
    vec2 end = sign(off) * max(vec2(0.0), abs(off) - half_size + corner) / corner;
    float there = texture2D(hole, 0.5 + 0.5 * end).a;
    vec2 inside = step(vec2(0.0), at) * step(at, vec2(1.0));
    return place.x == 0.0 ? 0.0 : there * inside.x * inside.y;
}
)";

static constexpr char WholeVertex[] = R"(
attribute vec2 a_position;
varying vec2 uv;
void main() {
    uv = a_position;
    gl_Position = vec4(a_position * 2.0 - 1.0, 0.0, 1.0);
}
)";

static constexpr char HalveFragment[] = R"(
varying vec2 uv;
uniform sampler2D u_from;
uniform vec4 u_texel;
void main() {
    vec4 sum = texture2D(u_from, uv) * 4.0;
    sum += texture2D(u_from, uv + u_texel.xy);
    sum += texture2D(u_from, uv - u_texel.xy);
    sum += texture2D(u_from, uv + vec2(u_texel.x, -u_texel.y));
    sum += texture2D(u_from, uv + vec2(-u_texel.x, u_texel.y));
    gl_FragColor = sum / 8.0;
}
)";

// Doubles the picture's size and smooths it.
static constexpr char Enlarge[] = R"(
varying vec2 uv;
uniform sampler2D u_from;
uniform vec4 u_texel;
vec4 Enlarged() {
    vec2 t = u_texel.xy;
    vec4 sum = texture2D(u_from, uv + vec2(-t.x * 2.0, 0.0)) + texture2D(u_from, uv + vec2(t.x * 2.0, 0.0));
    sum += texture2D(u_from, uv + vec2(0.0, -t.y * 2.0)) + texture2D(u_from, uv + vec2(0.0, t.y * 2.0));
    sum += 2.0 * (texture2D(u_from, uv + t) + texture2D(u_from, uv - t));
    sum += 2.0 * (texture2D(u_from, uv + vec2(t.x, -t.y)) + texture2D(u_from, uv + vec2(-t.x, t.y)));
    return sum / 12.0;
}
)";
static constexpr char EnlargeFragment[] = R"(
uniform float u_share;
void main() { gl_FragColor = Enlarged() * u_share; }
)";
static constexpr char ShowFragment[] = R"(
varying vec2 uv;
uniform sampler2D u_from;
uniform vec4 u_tint, u_added;
void main() {
    vec4 color = texture2D(u_from, uv);
    gl_FragColor = vec4(color.rgb * u_tint.rgb + u_added.rgb * u_added.a * color.a, color.a) * u_tint.a;
}
)";

static uint32_t Compile(uint32_t kind, const std::string& source, std::string_view name) {
    uint32_t shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (fine) return shader;
    char report[1000] = "";
    glGetShaderInfoLog(shader, sizeof report, nullptr, report);
    throw Error("The shader \"" + std::string(name) + "\" can't be built: " + report);
}

GraphicsDevice::Program& GraphicsDevice::Build(std::string_view name, const std::string& vertex,
                                               const std::string& fragment) {
    std::unique_ptr<Program>& made = _programs[std::string(name)];
    if (made) return *made;
    std::string head;
    if (_hasDerivatives) head += "#extension GL_OES_standard_derivatives : enable\n";
    // SHARPER is added to the mipmap level that the device would choose.
    head += "#define SHARPER -0.5\n";
    head += "#define DISTANCES " + std::to_string(DistancesPerTexture) + "\n";
    uint32_t program = glCreateProgram();
    glAttachShader(program, Compile(GL_VERTEX_SHADER, vertex, name));
    glAttachShader(program, Compile(GL_FRAGMENT_SHADER, head + Precision + fragment, name));
    const char* attributes[] = {"a_position", "a_uv", "a_color", "a_kind"};
    for (uint32_t i = 0; i < 4; ++i) glBindAttribLocation(program, i, attributes[i]);
    glLinkProgram(program);
    int fine = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &fine);
    if (!fine) throw Error("The shader \"" + std::string(name) + "\" can't be linked");
    made = std::make_unique<Program>();
    made->Name = program;
    return *made;
}

GraphicsDevice::Program& GraphicsDevice::Known(std::string_view name, const char* vertex,
                                               const char* fragment) {
    auto made = _programs.find(name);
    return made != _programs.end() && made->second ? *made->second : Build(name, vertex, fragment);
}

GraphicsDevice::Program& GraphicsDevice::ProgramFor(const Effect& effect) {
    if (auto made = _programs.find(effect.Name); made != _programs.end() && made->second)
        return *made->second;
    std::string fragment = EffectFragment;
    for (const Effect::Number& number : effect.Numbers)
        fragment += "uniform vec4 " + std::string(number.Name) + ";\n";
    for (std::string_view texture : effect.Textures) {
        std::string name(texture);
        fragment += "uniform sampler2D " + name + ";\nuniform vec4 " + name + "_Place;\n";
    }
    fragment += "vec4 Shade() {" + std::string(effect.Shade) +
                "}\nvoid main() { gl_FragColor = Shade(); gl_FragColor.a *= 1.0 - kind.w; }\n";
    try {
        return Build(effect.Name, WorldVertex, fragment);
    } catch (const Error& failure) {
        Console::Error(failure.what());
        // Draw skips a Program without a Name.
        return *(_programs[std::string(effect.Name)] = std::make_unique<Program>());
    }
}

// ---- Set-up ------------------------------------------------------------------------------------------

GraphicsDevice::GraphicsDevice() : _number(++LastDevice) {
    auto* extensions = reinterpret_cast<const char*>(glGetString(GL_EXTENSIONS));
    if (!extensions) throw Error("OpenGL ES 2 does not answer");
    std::string_view known = extensions;
    _anySizeHasMipmaps = known.find("GL_OES_texture_npot") != known.npos;
    _hasDerivatives = known.find("GL_OES_standard_derivatives") != known.npos;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &_mostPixels);

    _white = Texture::FromPicture("white", Picture(1, 1, Color::White()));
    _clear = Texture::FromPicture("clear", Picture(1, 1));
    glGenBuffers(1, &Adopt(_corners));
    glBindBuffer(GL_ARRAY_BUFFER, _corners._name);
    const float corners[] = {0, 0, 1, 0, 0, 1, 1, 1};
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);

    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);  // mirrored things are seen from behind
    glDisable(GL_DITHER);
    glEnable(GL_BLEND);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
}

GraphicsDevice::~GraphicsDevice() {
    for (auto& [name, program] : _programs)
        if (program) glDeleteProgram(program->Name);
}

// ---- Textures ----------------------------------------------------------------------------------------

// Halves the picture's size; a last odd row or column is left out.
static std::vector<uint8_t> Halved(const std::vector<uint8_t>& pixels, int& width, int& height,
                                   int channels) {
    const int from = width * channels;
    const int right = width > 1 ? channels : 0, up = height > 1 ? from : 0;
    width = std::max(width / 2, 1), height = std::max(height / 2, 1);
    std::vector<uint8_t> half(static_cast<size_t>(width) * height * channels);
    uint8_t* out = half.data();
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width * channels; ++x) {
            const uint8_t* in = &pixels[static_cast<size_t>(2 * y) * from + x / channels * channels + x];
            *out++ = static_cast<uint8_t>((in[0] + in[right] + in[up] + in[up + right] + 2) / 4);
        }
    return half;
}

static bool IsPower(int n) {
    return (n & (n - 1)) == 0;
}

void GraphicsDevice::Fill(DeviceName& room, uint32_t format, int width, int height, const uint8_t* pixels) {
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<int>(format), width, height, 0, format, GL_UNSIGNED_BYTE,
                 pixels);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    room.Takes(static_cast<size_t>(width) * height * (format == GL_RGBA ? 4 : 1));
}

void GraphicsDevice::Upload(const Texture& texture) {
    if (texture._collage) return UploadCollage(texture);
    const bool isNew = !Knows(texture._onDevice);
    const bool hasGrown = texture._fillsFromBelow && texture._filledRows > texture._deviceRows;
    bool fresh = isNew || texture.IsTooCoarse() || hasGrown;
    uint32_t& name = Adopt(texture._onDevice);
    if (fresh) {
        texture.Decode(texture.NeededDetail());
        texture._firstNewRow = 0, texture._endNewRow = texture.Kept(texture._height);
        Texture::OnDevice().insert(&texture);
    }
    if (isNew) glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    if (texture._firstNewRow >= texture._endNewRow) return;

    bool color = texture._format == Texture::Format::Color;
    uint32_t format = color ? GL_RGBA : GL_ALPHA;
    int width = texture.Kept(texture._width), height = texture.Kept(texture._height);
    if (texture._fillsFromBelow) {
        constexpr int Step = 256;
        if (fresh) texture._deviceRows = std::min((texture._filledRows / Step + 1) * Step, height);
        height = texture._deviceRows;
    }
    int channels = color ? 4 : 1;
    int first = texture._firstNewRow, count = texture._endNewRow - first;
    const uint8_t* pixels = texture._pixels.data() + static_cast<size_t>(first) * width * channels;
    std::vector<uint8_t> smaller;  // a texture that is too large for the device is shown less sharp
    while (std::max(width, height) > _mostPixels) {
        smaller = Halved(smaller.empty() ? texture._pixels : smaller, width, height, channels);
        pixels = smaller.data(), fresh = true;
    }
    if (fresh) {
        Fill(texture._onDevice, format, width, height, pixels);
        texture._hasMipmaps = texture._readsMipmaps = false;
        // Mipmaps of a distance field would round the glyphs off.
        texture._canHaveMipmaps =
            color && texture._hasSmallerCopies && (_anySizeHasMipmaps || (IsPower(width) && IsPower(height)));
    } else {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, width, count, format, GL_UNSIGNED_BYTE, pixels);
    }
    if (texture._hasMipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    texture._firstNewRow = texture._endNewRow = 0;
    if (!texture._file.empty()) texture._pixels = {};  // the pixels can be decoded again from the file
}

void GraphicsDevice::UploadCollage(const Texture& texture) {
    const bool isNew = !Knows(texture._onDevice);
    const int width = texture._width, height = texture._height;
    uint32_t& name = Adopt(texture._onDevice);
    if (isNew) glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    if (isNew) {
        texture._collage->DeviceHasLost();
        const std::vector<uint8_t> clear(static_cast<size_t>(width) * height * 4);
        Fill(texture._onDevice, GL_RGBA, width, height, clear.data());
        texture._hasMipmaps = texture._readsMipmaps = false;
        texture._canHaveMipmaps = _anySizeHasMipmaps || (IsPower(width) && IsPower(height));
    }
    if (!texture._collage->HasNews()) return;
    for (const auto& [place, picture] : texture._collage->TakeNews())
        glTexSubImage2D(GL_TEXTURE_2D, 0, place.X, place.Y, place.Width, place.Height, GL_RGBA,
                        GL_UNSIGNED_BYTE, picture.Pixels.data());
    if (texture._hasMipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

// `mayCopy` allows mipmaps to be made, which take a third more memory. They are read only when
// `isMadeSmaller`.
void GraphicsDevice::Bind(const Texture* texture, int unit, bool isMadeSmaller, bool mayCopy) {
    if (!texture) texture = _white.get();
    if (texture->IsDestroyed()) texture = _clear.get();
    glActiveTexture(GL_TEXTURE0 + static_cast<uint32_t>(unit));
    Upload(*texture);
    if (isMadeSmaller && mayCopy && texture->_canHaveMipmaps && !texture->_hasMipmaps) {
        glGenerateMipmap(GL_TEXTURE_2D);
        texture->_onDevice.Takes(texture->_onDevice._bytes * 4 / 3);
        texture->_hasMipmaps = true;
    }
    if (!texture->_hasMipmaps || texture->_readsMipmaps == isMadeSmaller) return;
    texture->_readsMipmaps = isMadeSmaller;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    isMadeSmaller ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
}

// ---- Drawing -----------------------------------------------------------------------------------------

void GraphicsDevice::DrawInto(const Target* target, PixelRect part) {
    Free();
    _target = target, _part = part;
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->Frame._name : 0);
    glViewport(part.X, part.Y, part.Width, part.Height);
    glScissor(part.X, part.Y, part.Width, part.Height);
    glEnable(GL_SCISSOR_TEST);
}

void GraphicsDevice::Clear(Color color) {
    glClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
    glClear(GL_COLOR_BUFFER_BIT);
}

void GraphicsDevice::Fill(uint32_t kind, DeviceName& room, const void* data, size_t size) {
    if (!Knows(room)) {
        room.Takes(0);
        glGenBuffers(1, &Adopt(room));
    }
    glBindBuffer(kind, room._name);
    if (room._bytes < size) {
        room.Takes(size + size / 2);
        glBufferData(kind, static_cast<GLsizeiptr>(room._bytes), nullptr, GL_DYNAMIC_DRAW);
    }
    glBufferSubData(kind, 0, static_cast<GLsizeiptr>(size), data);
}

void GraphicsDevice::Upload(DrawList& list) {
    if (list._uploaded && Knows(list._rooms[list._room].Vertices)) {
        glBindBuffer(GL_ARRAY_BUFFER, list._rooms[list._room].Vertices._name);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, list._rooms[list._room].Indices._name);
        return;
    }
    list._room = (list._room + 1) % std::size(list._rooms);
    DrawList::Room& room = list._rooms[list._room];
    Fill(GL_ARRAY_BUFFER, room.Vertices, list._vertices.data(), list._vertices.size() * sizeof(Vertex));
    Fill(GL_ELEMENT_ARRAY_BUFFER, room.Indices, list._indices.data(),
         list._indices.size() * sizeof(uint16_t));
    list._uploaded = true;
}

void GraphicsDevice::SetLook(const Program& program, const Material& look, int unit) {
    auto& set = const_cast<Program&>(program);
    const Effect& effect = look.GetEffect();
    for (const Effect::Number& number : effect.Numbers) {
        const MaterialValue* value = look.Find(number.Name);
        set.Set(number.Name, value ? value->Numbers : number.Default);
    }
    for (std::string_view name : effect.Textures) {
        const MaterialValue* value = look.Find(name);
        bool given = value && value->Picture;
        Bind(given ? value->Picture.get() : nullptr, unit);
        glUniform1i(set.Place(name), unit++);
        set.Set(std::string(name) + "_Place",
                given ? Vec4{value->Tiling.X, value->Tiling.Y, value->Offset.X, value->Offset.Y} : Vec4());
    }
}

// Uploads the list's textures before the first draw call, because drawing one of them (Texture::FromDrawing)
// would disturb a call that has begun.
void GraphicsDevice::Prepare(const DrawList& list) {
    auto prepare = [this](const std::shared_ptr<const Texture>& texture) {
        if (texture && !texture->IsDestroyed()) Upload(*texture);
    };
    for (const DrawList::Call& call : list._calls) {
        prepare(call.Picture);
        if (!call.Look) continue;
        for (std::string_view name : call.Look->GetEffect().Textures) prepare(call.Look->GetTexture(name));
    }
}

void GraphicsDevice::Draw(DrawList& list, const View& view) {
    if (list._calls.empty()) return;
    Prepare(list);
    Upload(list);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (uint32_t i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    for (const DrawList::Call& call : list._calls) {
        bool isText = call.Picture && call.Picture->GetFormat() == Texture::Format::Alpha;
        Program& program = call.Look ? ProgramFor(call.Look->GetEffect())
                           : isText  ? Known("letters", WorldVertex, LetterFragment)
                                     : Known("pictures", WorldVertex, PictureFragment);
        if (!program.Name) continue;
        glUseProgram(program.Name);
        program.Set("u_viewX", {view.X.X, view.X.Y, view.X.Z});
        program.Set("u_viewY", {view.Y.X, view.Y.Y, view.Y.Z});
        // Below 1.4 texture pixels per screen pixel, mipmaps would change nothing, because of SHARPER. Below
        // 1.7 they are not worth their memory.
        const float pixels = call.Detail * view.Pixel * view.Pixel;  // squared
        Bind(call.Picture.get(), 0, call.Look || pixels > 2, pixels > 3 && !view.GetsSoft);
        glUniform1i(program.Place("u_picture"), 0);
        if (isText && !call.Look)
            glUniform1f(program.Place("u_rows"), call.Picture->_fillsFromBelow
                                                     ? static_cast<float>(call.Picture->_height) /
                                                           static_cast<float>(call.Picture->_deviceRows)
                                                     : 1);
        if (call.Look) {
            glUniform1f(program.Place("pixel"), view.Pixel);
            SetLook(program, *call.Look, 1);
        }
        // An opaque sprite needs no blending, which would read what lies behind for nothing.
        const bool hidesAll = call.IsOpaque && !call.Picture->IsDestroyed();
        if (hidesAll) glDisable(GL_BLEND);
        auto at = [&](size_t offset) {
            return reinterpret_cast<const void*>(call.FirstVertex * sizeof(Vertex) + offset);
        };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, Position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, TexCoord)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, Color)));
        glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, Slot)));
        glDrawElements(GL_TRIANGLES, static_cast<int>(call.IndexCount), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(call.FirstIndex * sizeof(uint16_t)));
        if (hidesAll) glEnable(GL_BLEND);
    }
}

// Unless `isOpaque`, divides the premultiplied colours by alpha.
Picture GraphicsDevice::Read(int width, int height, bool isOpaque) {
    Picture picture(width, height);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
    for (size_t i = 0; i < picture.Pixels.size(); i += 4) {
        uint8_t* pixel = &picture.Pixels[i];
        const int alpha = pixel[3];
        if (!isOpaque && alpha > 0)
            for (int c = 0; c < 3; ++c)
                pixel[c] = static_cast<uint8_t>(std::min(255, (pixel[c] * 255 + alpha / 2) / alpha));
        if (isOpaque) pixel[3] = 255;
    }
    return picture;
}

// ---- Targets and blur --------------------------------------------------------------------------------

void GraphicsDevice::Resize(Target& target, int width, int height) {
    width = Clamp(width, 1, _mostPixels), height = Clamp(height, 1, _mostPixels);
    if (Knows(target.Texture) && target.Width == width && target.Height == height) return;
    target.Width = width, target.Height = height;
    if (!Knows(target.Texture)) glGenTextures(1, &Adopt(target.Texture));
    if (!Knows(target.Frame)) glGenFramebuffers(1, &Adopt(target.Frame));
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, target.Texture._name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    target.Texture.Takes(static_cast<size_t>(width) * height * 4);
    for (uint32_t side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    for (uint32_t filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    glBindFramebuffer(GL_FRAMEBUFFER, target.Frame._name);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, target.Texture._name, 0);
    if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw Error("The device can't draw into a picture of " + std::to_string(width) + " x " +
                    std::to_string(height));
}

void GraphicsDevice::DrawWhole() {
    glBindBuffer(GL_ARRAY_BUFFER, _corners._name);
    for (uint32_t i = 1; i < 4; ++i) glDisableVertexAttribArray(i);
    glEnableVertexAttribArray(0);
    glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, 0, nullptr);
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
}

const Target& GraphicsDevice::PrepareBlur(BlurLevels& blur, int width, int height, float strength) {
    // A taller picture is halved more often, so that the blur looks alike on all screens.
    blur.Depth = strength * std::max(std::log2(static_cast<float>(height) / 128), 1.f);
    while (blur.Levels.size() < static_cast<size_t>(std::ceil(blur.Depth)) + 1)
        blur.Levels.push_back(std::make_unique<Target>());
    // A strong blur can start from a smaller picture.
    const int parts = blur.Depth >= 2 ? 4 : 2;
    if (parts == 4) blur.Depth -= 1;
    Resize(*blur.Levels[0], width / parts, height / parts);
    return *blur.Levels[0];
}

void GraphicsDevice::Blur(BlurLevels& blur) {
    auto count = static_cast<size_t>(std::ceil(blur.Depth)) + 1;
    auto from = [&](Program& program, const Target& target) {
        glUseProgram(program.Name);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, target.Texture._name);
        glUniform1i(program.Place("u_from"), 0);
        program.Set("u_texel",
                    {0.5f / static_cast<float>(target.Width), 0.5f / static_cast<float>(target.Height)});
    };

    glDisable(GL_BLEND);
    Program& halve = Build("halve", WholeVertex, HalveFragment);
    for (size_t i = 1; i < count; ++i) {
        const Target& larger = *blur.Levels[i - 1];
        Target& level = *blur.Levels[i];
        Resize(level, larger.Width / 2, larger.Height / 2);
        DrawInto(&level, {0, 0, level.Width, level.Height});
        from(halve, larger);
        DrawWhole();
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_CONSTANT_ALPHA);
    Program& enlarge = Build("enlarge", WholeVertex, std::string(Enlarge) + EnlargeFragment);
    for (size_t i = count - 1; i > 0; --i) {
        const Target& level = *blur.Levels[i - 1];
        float share = Clamp01(blur.Depth - static_cast<float>(i - 1));
        DrawInto(&level, {0, 0, level.Width, level.Height});
        from(enlarge, *blur.Levels[i]);
        glUniform1f(enlarge.Place("u_share"), share);
        glBlendColor(0, 0, 0, share);
        DrawWhole();
    }
}

void GraphicsDevice::ShowBlurred(const BlurLevels& blur, Color tint, Color added) {
    Program& show = Known("show blurred", WholeVertex, ShowFragment);
    glUseProgram(show.Name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, blur.Levels[0]->Texture._name);
    glUniform1i(show.Place("u_from"), 0);
    show.Set("u_tint", {tint.R, tint.G, tint.B, tint.A});
    show.Set("u_added", {added.R, added.G, added.B, added.A});
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawWhole();
}

}  // namespace Engine
