/*
 * Turns the object tree into pictures. Update gathers the drawables of all open scenes from back
 * to front and fills a draw list for each active camera; Frame then tells components about their
 * visibility and draws into the window only if something has changed. ReadFrame sends the same
 * lists to a render target, while Snapshot fills a list of its own. Without a window, a hidden
 * device does the drawing. The items are raw pointers, so SortItems has to run before anything
 * walks them.
 */
#include "engine/graphics/Renderer.h"

#include <fstream>

#include "engine/graphics/Screen.h"
#include "engine/graphics/Sight.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/Window.h"
#include "engine/graphics/pictures/SpritePages.h"
#include "engine/object/Scene.h"
#include "engine/platform/Console.h"

namespace Engine {

Renderer::Renderer() = default;
Renderer::~Renderer() {
    if (_window) Texture::DecodeAhead(false);
    SpritePages::Current().GiveUpAll();
}

void Renderer::OpenWindow(const std::string& title, int width, int height) {
    _device = nullptr;  // the old device belongs to the previous window
    _window = nullptr;
    _window = Window::Open(title, width, height);
    _window->Measure(Screen::Current());
    Texture::DecodeAhead(true);
}

void Renderer::SetIcon(const Picture& icon) {
    if (_window) _window->SetIcon(icon);
}

// The set may get a null pointer from a part without a picture. That does no harm, as KeepOnDevice
// only looks textures up in it.
static void AddTextures(const GeometryPart& part, std::set<const Texture*>& all) {
    all.insert(part.Picture.get());
    if (!part.Look) return;
    for (std::string_view name : part.Look->GetEffect().Textures)
        all.insert(part.Look->GetTexture(name).get());
}

void Renderer::Frame() {
    // With LooksEvery at 6, calls 1 to 5 return here and call 6 goes on. LooksEvery must not be 0,
    // as it divides.
    if (!_window && ++_framesUnseen % LooksEvery != 0) return;
    if (_window) _window->Measure(Screen::Current());
    // Textures that are being decoded may belong to a scene that is not open yet. They are kept, though
    // nothing shows them.
    const bool isPreparing = Texture::IsAnyDecoding();
    SpritePages& pages = SpritePages::Current();
    if (!isPreparing) pages.HasArrived();
    Update();
    // The order of the operands matters: while textures are being prepared the wish isn't taken,
    // so it waits for a later frame.
    const bool isWished = !isPreparing && Texture::TakeWishToFree();
    if (isWished || (_counts.Changed && pages.IsTimeToTidy())) {
        pages.AskAgain();
        std::set<const Texture*> shown;
        for (const Item& item : _items)
            for (const GeometryPart& part : item.What->GetGeometry().Parts) AddTextures(part, shown);
        if (isPreparing) {
            pages.GiveUpGone();
        } else {
            pages.GiveUpUnseen();
            Texture::KeepOnDevice(shown);
        }
        Update();
    }
    // Has to follow the last Update, which sets the Seen marks anew.
    TellWatchers();
    if (!_window) return;
    // At most one texture is uploaded ahead in each frame, since a large one takes its time.
    if (std::shared_ptr<const Texture> next = Texture::TakeDecoded()) GetDevice().Upload(*next);
    bool exposed = _window->TakeExposed();
    if (_counts.Changed || exposed || std::exchange(_drawAgain, false)) {
        Draw(nullptr);
        _window->Show(Screen::Current());
    } else {
        _window->Wait(Screen::Current());
    }
}

// ---- What is where -----------------------------------------------------------------------------------

// Brings the cameras' draw lists up to date. Needs no graphics device.
void Renderer::Update() {
    SpritePages::Current().GiveUpTooCoarse();
    SortItems();
    static std::vector<Camera*> order;  // static, so that its memory is reused in every frame
    order.clear();
    auto before = [](Camera* a, Camera* b) { return a->Depth < b->Depth; };
    // upper_bound puts a camera behind those of equal depth, so equals keep the order in which
    // they were switched on: depths 0, 1, 0 give the first, third and second camera.
    for (Camera* camera : _cameras)
        order.insert(std::upper_bound(order.begin(), order.end(), camera, before), camera);
    uint32_t materials = std::exchange(_materialChanges, MaterialValues::Changes());
    uint32_t textures = std::exchange(_textureChanges, Texture::Changes());
    _pixelsChanged = materials != _materialChanges || textures != _textureChanges;

    _counts = {.Changed = _pixelsChanged || order != _inOrder};
    _inOrder.swap(order);
    for (Item& item : _items) {
        // Called for its effect: List reads `_geometry` and `_extent` directly, so both must be up
        // to date before the first Look.
        item.What->GetGeometry();
        item.Seen = false;
        _counts.Drawables += item.Draws;
    }
    for (Camera* camera : _inOrder)
        if (Look(*camera)) _counts.Changed = true;
}

void Renderer::SortItems() {
    if (_treeVersion == Object::TreeVersion() && _sortingVersion == Drawable::_sortingVersion) return;
    _treeVersion = Object::TreeVersion();
    _sortingVersion = Drawable::_sortingVersion;
    _items.clear();
    for (const Ref<Scene>& scene : Scenes::Current().Open())
        for (const auto& root : scene->Roots()) Collect(*root);
    for (const auto& root : Scenes::Current().Survivors().Roots()) Collect(*root);

    auto behind = [](const Item& a, const Item& b) { return a.Place < b.Place; };
    // The sort is stable, so drawables of equal place stay in the order in which Collect met them,
    // later ones in front.
    if (!std::is_sorted(_items.begin(), _items.end(), behind))
        std::stable_sort(_items.begin(), _items.end(), behind);
}

// Visits a parent before its children, so at equal places a child is drawn over its parent. An
// inactive object hides everything below it.
void Renderer::Collect(Object& object) {
    if (!object.IsActive()) return;
    uint32_t hooks = 0;
    for (const auto& component : object.Components()) hooks |= component->GetType().Hooks;
    if (hooks & Drawable::IsDrawable) {
        bool watched = hooks & Component::HasVisibleChanged;
        for (const auto& component : object.Components()) {
            if (!(component->GetType().Hooks & Drawable::IsDrawable)) continue;
            if (!component->IsActive() && (!watched || component->IsDestroyed())) continue;
            auto* drawable = static_cast<Drawable*>(component.get());
            Sorting sorting = drawable->GetSorting();
            // The layer fills the upper half and the order the lower. Flipping the order's top bit
            // lets negative orders come first as unsigned numbers: -1 becomes 0x7FFFFFFF and 0
            // becomes 0x80000000.
            uint64_t place = static_cast<uint64_t>(sorting.Layer) << 32 |
                             (static_cast<uint32_t>(sorting.Order) ^ 0x80000000u);
            _items.push_back({drawable, &object, place, component->IsActive(), watched, false});
        }
    }
    for (const auto& child : object.Children()) Collect(*child);
}

// Gives two rows that take a world point to -1 to 1 across the view, and the world length of a
// pixel. Camera.Size is half the visible height. With Size 5, aspect 2 and an unturned camera at
// (10, 0), x is 0.1, so a point at 20 lands on 0.1 * 20 - 1 = 1, the right edge. With 1000 rows a
// pixel is 2 * 5 / 1000 = 0.01 units.
static View ViewOf(const Camera& camera, float aspect, int pixelHeight) {
    Vec2 middle = camera.Owner().Position().XY();
    float turn = camera.Owner().Rotation() * DegreesToRadians;
    float s = turn == 0 ? 0 : std::sin(turn), c = turn == 0 ? 1 : std::cos(turn);
    float y = 1 / std::max(camera.Size, 1e-6f), x = y / std::max(aspect, 1e-6f);
    return {{c * x, s * x, -(c * middle.X + s * middle.Y) * x},
            {-s * y, c * y, (s * middle.X - c * middle.Y) * y},
            2 * camera.Size / static_cast<float>(std::max(pixelHeight, 1))};
}

// Updates the camera's draw list, and returns whether the list or the camera's settings have changed.
bool Renderer::Look(Camera& camera) {
    Camera::Sight& sight = *camera._sight;
    _counts.Shown += List(camera, camera.WorldRect(), sight.List);
    bool changed = sight.List.End();
    _counts.Vertices += sight.List.Vertices().size();
    _counts.DrawCalls += sight.List.Calls().size();

    Rect part = camera.PixelViewport();
    int left = RoundToInt(part.Left()), bottom = RoundToInt(part.Bottom());
    Camera::Sight::Settings now;
    // The sizes come from the rounded edges, so that neighbouring viewports meet without a gap:
    // edges at 0, 33.4 and 66.8 become 0, 33 and 67, and the widths 33 and 34.
    now.Part = {left, bottom, RoundToInt(part.Right()) - left, RoundToInt(part.Top()) - bottom};
    now.Look = ViewOf(camera, camera.Aspect(), now.Part.Height);
    now.Clears = camera.Clears;
    now.Background = camera.Background;
    Camera::Sight::BlurSettings blur{camera.Blurs && camera.BlurStrength > 0, Clamp01(camera.BlurStrength),
                                     camera.BlurTint, camera.BlurAdded};

    changed = changed || !(now == sight.Present);
    // New content makes the blurred picture stale. A new tint or added colour only needs another
    // draw, as ShowBlurred applies them to the finished picture, and DrawBlurred itself notices a
    // new strength.
    if (changed || _pixelsChanged) sight.BlurredBy = -1;
    if (!blur.On) sight.Blur.Levels.clear();
    if (!(blur == sight.Softness)) changed = true;
    sight.Present = now;
    sight.Softness = blur;
    return changed;
}

size_t Renderer::List(Camera& camera, Rect seen, DrawList& list) {
    size_t shown = 0;
    list.Begin();
    for (Item& item : _items) {
        if (!camera.Mask.Has(item.Owner->Layer())) continue;
        const Rect& extent = item.What->_extent;
        if (extent.X > seen.Right() || extent.Y > seen.Top() || extent.Right() < seen.X ||
            extent.Top() < seen.Y)
            continue;
        if (item.What->_geometry.IsEmpty()) continue;
        // Marked before Draws is tested, so that TellWatchers also learns where a switched-off
        // drawable would be visible.
        item.Seen = true;
        if (!item.Draws) continue;
        ++shown;
        list.Add(item.What->_stamp, item.What->_geometry);
    }
    return shown;
}

// Gathers the notices first and calls the components afterwards, since VisibleChanged may alter
// the very lists that are walked here. A Ref is empty if an earlier call has destroyed its
// component. The try covers one notice at a time, so after a failure the others are still told.
void Renderer::TellWatchers() {
    std::vector<std::pair<Ref<Component>, bool>> notices;
    for (const Item& item : _items) {
        if (!item.Watched || item.Seen == item.What->_visible) continue;
        item.What->_visible = item.Seen;
        for (const auto& component : item.Owner->Components())
            if (component->GetType().Hooks & Component::HasVisibleChanged)
                notices.emplace_back(component.get(), item.Seen);
    }
    for (auto& [component, visible] : notices) try {
            if (component) component->VisibleChanged(visible);
        } catch (const std::exception& failure) {
            Console::Error(std::string("A component could not take that its view changed: ") +
                           failure.what());
        }
}

// ---- Drawing -----------------------------------------------------------------------------------------

// One hidden device for the whole process, since setting one up takes long.
static GraphicsDevice& HiddenDevice() {
    struct Stage {
        // Members are made in the order of their declaration, so the window exists before the
        // device.
        std::unique_ptr<Window> Place = Window::Hidden();
        GraphicsDevice Device;
    };
    static auto* stage = new Stage;
    stage->Place->Activate();
    return stage->Device;
}

GraphicsDevice& Renderer::GetDevice() {
    if (!_window) return HiddenDevice();
    _window->Activate();
    if (!_device) _device = std::make_unique<GraphicsDevice>();
    return *_device;
}

// Relies on the lists of the last Update. A null target means the window. Black comes first, since
// the viewports need not cover the whole screen.
void Renderer::Draw(const Target* target) {
    GraphicsDevice& device = GetDevice();
    device.DrawInto(target, {0, 0, Screen::Current().Width(), Screen::Current().Height()});
    device.Clear(Color::Black());
    for (Camera* camera : _inOrder) {
        Camera::Sight& sight = *camera->_sight;
        if (sight.Present.Part.Width <= 0 || sight.Present.Part.Height <= 0) continue;
        if (sight.Softness.On) {
            DrawBlurred(*camera, target);
            continue;
        }
        device.DrawInto(target, sight.Present.Part);
        if (sight.Present.Clears) device.Clear(sight.Present.Background);
        device.Draw(sight.List, sight.Present.Look);
    }
}

void Renderer::DrawBlurred(Camera& camera, const Target* target) {
    GraphicsDevice& device = GetDevice();
    Camera::Sight& sight = *camera._sight;
    PixelRect part = sight.Present.Part;
    if (sight.Blur.Levels.empty() || sight.BlurredBy != sight.Softness.Strength) {
        const Target& drawn =
            device.PrepareBlur(sight.Blur, part.Width, part.Height, sight.Softness.Strength);
        device.DrawInto(&drawn, {0, 0, drawn.Width, drawn.Height});
        device.Clear(sight.Present.Clears ? sight.Present.Background : Color::Clear());
        View view = sight.Present.Look;
        // The blur's target may be lower than the viewport, and each of its pixels then covers
        // more of the world: 1000 rows drawn as 250 make Pixel 4 times as large.
        view.Pixel *= static_cast<float>(part.Height) / static_cast<float>(drawn.Height);
        view.GetsSoft = true;
        device.Draw(sight.List, view);
        device.Blur(sight.Blur);
        sight.BlurredBy = sight.Softness.Strength;
    }
    device.DrawInto(target, part);
    device.ShowBlurred(sight.Blur, sight.Softness.Tint, sight.Softness.Added);
}

Picture Renderer::ReadFrame() {
    Update();
    // The Update above has used up changes that the next Frame would otherwise have seen, so the
    // window must be told to draw again.
    _drawAgain |= _counts.Changed;
    GraphicsDevice& device = GetDevice();
    int width = Screen::Current().Width(), height = Screen::Current().Height();
    if (!_page) _page = std::make_unique<Target>();
    device.Resize(*_page, width, height);
    Draw(_page.get());
    Picture picture = device.Read(width, height);
    device.DrawInto(nullptr, {});  // so that the device keeps no pointer to `_page`
    return picture;
}

void Renderer::Shot(const std::string& path) {
    // Made before the file is opened, so that a failure in drawing leaves an older file as it was.
    std::string png = ReadFrame().ToPng();
    std::ofstream file(path, std::ios::binary);
    file.write(png.data(), static_cast<std::streamsize>(png.size()));
    if (!file) throw Error("The picture \"" + path + "\" can't be written");
}

// Settles now what the picture shows, and leaves the drawing to a function that the texture calls
// when it needs the pixels. That function holds copies of the view and the settings, not the
// camera, which may be gone by then.
std::shared_ptr<Sprite> Renderer::Snapshot(Camera& camera, int width, int height) {
    SortItems();
    for (Item& item : _items) item.What->GetGeometry();
    auto list = std::make_shared<DrawList>();
    float aspect = static_cast<float>(width) / static_cast<float>(std::max(height, 1));
    List(camera, camera.WorldRect(aspect), *list);
    list->End();
    list->FreezeLooks();

    View view = ViewOf(camera, aspect, height);
    Color background = camera.Clears ? camera.Background : Color::Black();
    const float softness = camera.Blurs ? Clamp01(camera.BlurStrength) : 0;
    auto draw = [=] {
        GraphicsDevice& device = Current().GetDevice();
        Target target;
        device.Resize(target, width, height);
        // The pixels may be asked for in the midst of another drawing, so the device's target is
        // noted here and put back at the end.
        auto [before, part] = device.DrawsInto();
        BlurLevels blur;
        const Target& drawn = softness > 0 ? device.PrepareBlur(blur, width, height, softness) : target;
        device.DrawInto(&drawn, {0, 0, drawn.Width, drawn.Height});
        device.Clear(background);
        View near = view;
        near.Pixel *= static_cast<float>(height) / static_cast<float>(drawn.Height);
        device.Draw(*list, near);
        if (softness > 0) {
            device.Blur(blur);
            device.DrawInto(&target, {0, 0, width, height});
            device.ShowBlurred(blur, Color::White(), Color::Clear());
        }
        Picture picture = device.Read(width, height, background.A >= 1);
        device.DrawInto(before, part);
        return picture;
    };
    auto texture = Texture::FromDrawing("Snapshot", width, height, draw);
    // With a window the snapshot is drawn now; without one, only when something needs its pixels.
    if (_window) texture->Decode();
    return Sprite::Whole(std::move(texture));
}

}  // namespace Engine
