#include "engine/graphics/GraphicsDevice.h"

#include <GLES2/gl2.h>

#include "engine/core/Error.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Console.h"

namespace Engine {

// ---- Names on the device -----------------------------------------------------------------------------

namespace {

struct Abandoned {
    DeviceName::Kind Kind;
    uint32_t Name, GraphicsDevice;
};

std::vector<Abandoned>& Waiting() {
    static auto* waiting = new std::vector<Abandoned>;  // owners may go after everything else
    return *waiting;
}

uint32_t LastDevice = 0;

}  // namespace

void DeviceName::Free() {
    if (_name) Waiting().push_back({_kind, _name, _device});
    _name = 0;
}

bool GraphicsDevice::Knows(const DeviceName& name) const {
    return name._name && name._device == _number;
}

// The name, or a place to write a new one into when it came from an earlier device.
uint32_t& GraphicsDevice::Adopt(DeviceName& name) {
    if (!Knows(name)) name._name = 0, name._device = _number;
    return name._name;
}

void GraphicsDevice::Free() {
    for (const Abandoned& each : Waiting()) {
        if (each.GraphicsDevice != _number) continue;  // went with its device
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

// Places on large textures need more than the ten bits that a phone's fragment shader may count with.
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
    kind = vec4(a_kind.x, a_kind.yzw / 255.0);
    vec3 place = vec3(a_position, 1.0);
    gl_Position = vec4(dot(u_viewX.xyz, place), dot(u_viewY.xyz, place), 0.0, 1.0);
}
)";

// Sprites and letters together. A letter's texture holds how far each place lies inside the letter.
static constexpr char SharedFragment[] = R"(
void main() {
    vec4 texel = Texel();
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

// Reads from the texture that the vertex asks for, out of `count`: the fewer, the faster.
static std::string PictureChoice(int count) {
    std::string uniforms, choice;
    for (int slot = 0; slot < count; ++slot) {
        std::string number = std::to_string(slot);
        uniforms += "uniform sampler2D u_picture" + number + ";\n";
        choice +=
            "    if (kind.x < " + number + ".5) return texture2D(u_picture" + number + ", uv, sharper);\n";
    }
    return "varying vec2 uv;\nvarying vec4 tint;\nvarying vec4 kind;\n" + uniforms +
           "vec4 Texel() {\n    float sharper = kind.y > 0.0 ? SHARPER : SHARPER - 16.0 * kind.z;\n" +
           choice + "    return vec4(1.0);\n}\n";
}

// A call with this many pictures uses the first that is large enough.
static constexpr struct {
    int Pictures;
    const char* Name;
} SharedPrograms[] = {{1, "shared 1"}, {2, "shared 2"}, {4, "shared 4"}, {8, "shared 8"}};

static constexpr char EffectFragment[] = R"(
varying vec2 uv;
varying vec2 world;
varying vec4 tint;
varying vec4 kind;
uniform sampler2D u_picture;
uniform float pixel;
vec4 Sprite() { return texture2D(u_picture, uv, SHARPER); }
float Hole(sampler2D hole, vec4 place) {
    vec2 at = uv * place.xy + place.zw;
    float there = texture2D(hole, at).a;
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

// Half the size, from overlapping squares so that nothing shimmers when it moves.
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

// Twice the size, through a round tent that leaves no squares behind.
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
uniform sampler2D u_sharp;
uniform float u_share;
uniform vec4 u_tint, u_added;
void main() {
    vec4 color = mix(texture2D(u_sharp, uv), Enlarged(), u_share);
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
    // Icons drawn smaller than they are would look washed out with the level that the device picks.
    head += "#define SHARPER -0.7\n";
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

GraphicsDevice::Program& GraphicsDevice::SharedProgram(int pictures) {
    auto* kind = SharedPrograms;
    while (kind->Pictures < pictures) ++kind;
    if (auto made = _programs.find(kind->Name); made != _programs.end() && made->second) return *made->second;
    return Build(kind->Name, WorldVertex, PictureChoice(kind->Pictures) + SharedFragment);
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
        return *(_programs[std::string(effect.Name)] = std::make_unique<Program>());  // draws nothing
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

void GraphicsDevice::Upload(const Texture& texture) {
    bool fresh = !Knows(texture._onDevice);
    if (fresh && std::max(texture.Width(), texture.Height()) > _mostPixels) {
        Console::Error("The texture \"" + texture.Name + "\" is too large for this device");
        texture.Destroy();
        return Upload(*_clear);
    }
    uint32_t& name = Adopt(texture._onDevice);
    if (fresh) {
        texture.Decode();
        texture._firstNewRow = 0, texture._endNewRow = texture._height;
        glGenTextures(1, &name);
    }
    glBindTexture(GL_TEXTURE_2D, name);
    if (texture._firstNewRow >= texture._endNewRow) return;

    bool color = texture._format == Texture::Format::Color;
    uint32_t format = color ? GL_RGBA : GL_ALPHA;
    size_t row = static_cast<size_t>(texture._width) * (color ? 4 : 1);
    int first = texture._firstNewRow, count = texture._endNewRow - first;
    const uint8_t* pixels = texture._pixels.data() + row * first;
    std::vector<uint8_t> multiplied;
    if (color) {
        multiplied = MultipliedByAlpha({pixels, row * count});
        pixels = multiplied.data();
    }
    auto isPower = [](int n) { return (n & (n - 1)) == 0; };
    // Distances are true at any size, and smaller copies would only round the letters off.
    bool mipmaps = color && (_anySizeHasMipmaps || (isPower(texture._width) && isPower(texture._height)));
    if (fresh) {
        glTexImage2D(GL_TEXTURE_2D, 0, static_cast<int>(format), texture._width, texture._height, 0, format,
                     GL_UNSIGNED_BYTE, pixels);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    } else {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, texture._width, count, format, GL_UNSIGNED_BYTE, pixels);
    }
    if (mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
    texture._firstNewRow = texture._endNewRow = 0;
    if (!texture._file.empty()) texture._pixels = {};  // can be decoded again
}

void GraphicsDevice::Bind(const Texture* texture, int unit) {
    if (!texture) texture = _white.get();
    if (texture->IsDestroyed()) texture = _clear.get();
    glActiveTexture(GL_TEXTURE0 + static_cast<uint32_t>(unit));
    Upload(*texture);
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

void GraphicsDevice::Upload(DrawList& list) {
    bool known = Knows(list._vertexBuffer);
    if (!known) {
        glGenBuffers(1, &Adopt(list._vertexBuffer));
        glGenBuffers(1, &Adopt(list._indexBuffer));
    }
    glBindBuffer(GL_ARRAY_BUFFER, list._vertexBuffer._name);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, list._indexBuffer._name);
    if (known && list._uploaded) return;
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list._vertices.size() * sizeof(Vertex)),
                 list._vertices.data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list._indices.size() * sizeof(uint16_t)),
                 list._indices.data(), GL_STREAM_DRAW);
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

// Some textures are drawings themselves and made at first need, which must not happen halfway through a call.
void GraphicsDevice::Prepare(const DrawList& list) {
    for (const DrawList::Call& call : list._calls) {
        for (int slot = 0; slot < call.PictureCount; ++slot) Bind(call.Pictures[slot].get(), 0);
        if (!call.Look) continue;
        for (std::string_view name : call.Look->GetEffect().Textures)
            Bind(call.Look->GetTexture(name).get(), 0);
    }
}

void GraphicsDevice::Draw(DrawList& list, const View& view) {
    if (list._calls.empty()) return;
    Prepare(list);
    Upload(list);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (uint32_t i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    for (const DrawList::Call& call : list._calls) {
        Program& program = call.Look ? ProgramFor(call.Look->GetEffect()) : SharedProgram(call.PictureCount);
        if (!program.Name) continue;
        glUseProgram(program.Name);
        program.Set("u_viewX", {view.X.X, view.X.Y, view.X.Z});
        program.Set("u_viewY", {view.Y.X, view.Y.Y, view.Y.Z});
        if (call.Look) {
            Bind(call.Pictures[0].get(), 0);
            glUniform1i(program.Place("u_picture"), 0);
            glUniform1f(program.Place("pixel"), view.Pixel);
            SetLook(program, *call.Look, 1);
        } else {
            for (int slot = 0; slot < call.PictureCount; ++slot) {
                Bind(call.Pictures[slot].get(), slot);
                char name[] = "u_picture0";
                name[9] = static_cast<char>('0' + slot);
                glUniform1i(program.Place(name), slot);
            }
        }
        auto at = [&](size_t offset) {
            return reinterpret_cast<const void*>(call.FirstVertex * sizeof(Vertex) + offset);
        };
        glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, Position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, TexCoord)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, Color)));
        glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, Slot)));
        glDrawElements(GL_TRIANGLES, static_cast<int>(call.IndexCount), GL_UNSIGNED_SHORT,
                       reinterpret_cast<const void*>(call.FirstIndex * sizeof(uint16_t)));
    }
}

Picture GraphicsDevice::Read(int width, int height) {
    Picture picture(width, height);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
    for (size_t i = 3; i < picture.Pixels.size(); i += 4) picture.Pixels[i] = 255;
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

// At full strength this many times halved, so that it looks the same on every screen.
static float Depth(const Target& sharp, float strength) {
    return strength * std::max(std::log2(static_cast<float>(sharp.Height) / 64), 1.f);
}

void GraphicsDevice::Blur(BlurLevels& blur, float strength) {
    float depth = Depth(*blur.Levels[0], strength);
    auto count = static_cast<size_t>(std::ceil(depth)) + 1;
    auto from = [&](Program& program, const Target& target) {
        glUseProgram(program.Name);
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, target.Texture._name);
        glUniform1i(program.Place("u_from"), 0);
        program.Set("u_texel",
                    {0.5f / static_cast<float>(target.Width), 0.5f / static_cast<float>(target.Height)});
    };

    while (blur.Levels.size() < count) blur.Levels.push_back(std::make_unique<Target>());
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
    for (size_t i = count - 1; i > 1; --i) {
        const Target& level = *blur.Levels[i - 1];
        float share = Clamp01(depth - static_cast<float>(i - 1));
        DrawInto(&level, {0, 0, level.Width, level.Height});
        from(enlarge, *blur.Levels[i]);
        glUniform1f(enlarge.Place("u_share"), share);
        glBlendColor(0, 0, 0, share);
        DrawWhole();
    }
}

void GraphicsDevice::ShowBlurred(const BlurLevels& blur, float strength, Color tint, Color added) {
    Program& show = Build("show blurred", WholeVertex, std::string(Enlarge) + ShowFragment);
    const Target& sharp = *blur.Levels[0];
    const Target& soft = *blur.Levels[std::min<size_t>(1, blur.Levels.size() - 1)];
    glUseProgram(show.Name);
    glActiveTexture(GL_TEXTURE1);
    glBindTexture(GL_TEXTURE_2D, sharp.Texture._name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, soft.Texture._name);
    glUniform1i(show.Place("u_from"), 0);
    glUniform1i(show.Place("u_sharp"), 1);
    show.Set("u_texel", {0.5f / static_cast<float>(soft.Width), 0.5f / static_cast<float>(soft.Height)});
    show.Set("u_tint", {tint.R, tint.G, tint.B, tint.A});
    show.Set("u_added", {added.R, added.G, added.B, added.A});
    glUniform1f(show.Place("u_share"), Clamp01(Depth(sharp, strength)));
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    DrawWhole();
}

}  // namespace Engine
