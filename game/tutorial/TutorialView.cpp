#include "game/tutorial/TutorialView.h"

#include "engine/input/Input.h"
#include "engine/text/Text.h"
#include "engine/time/Clock.h"
#include "engine/tween/LookTargets.h"
#include "engine/tween/Targets.h"
#include "engine/tween/TweenNode.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"
#include "game/core/basics/TweenHelper.h"
#include "game/core/scenes/LoadingService.h"
#include "game/core/sound/SoundHelper.h"
#include "game/core/state/BrothwickContext.h"
#include "game/core/state/GameState.h"
#include "game/tutorial/BaseTutorialHandler.h"
#include "game/tutorial/TutorialsManager.h"
#include "game/ui/widgets/BaseAnimationWrapper.h"
#include "game/ui/widgets/ButtonWrapper.h"
#include "game/ui/widgets/TextWrapper.h"
#include "game/ui/windows/WindowCanvas.h"
#include "game/ui/windows/WindowController.h"
#include "game/ui/windows/WindowScale.h"

namespace Zadodir {

using namespace Engine;

// ---- The bubble --------------------------------------------------------------------------------------

void TutorialBubbleView::Describe(Fields<TutorialBubbleView>& f) {
    f.Value("Character", &TutorialBubbleView::CharacterImage).Required();
    f.Value("Words", &TutorialBubbleView::Text).Required();
    f.Value("GoOn", &TutorialBubbleView::GoOn);
}

Ref<CanvasGroup> TutorialBubbleView::FadeGroup() const {
    return Get<CanvasGroup>();
}

void TutorialBubbleView::Setup(const TutorialBubbleState& state) {
    Owner().SetActive(state.Enable);
    _state = state;
    Place();
    SetupMirrorByX(state.MirrorX);
}

void TutorialBubbleView::Place() {
    Anchors anchors = Owner().GetAnchors();
    anchors.Min = _state.AnchorMin;
    anchors.Max = _state.AnchorMax;
    anchors.Position = _state.AnchoredPosition;
    Owner().SetAnchors(anchors);
}

static void Mirror(Object& object, bool mirror) {
    Vec3 scale = object.LocalScale();
    scale.X = mirror ? -std::abs(scale.X) : std::abs(scale.X);
    object.SetLocalScale(scale);
}

void TutorialBubbleView::SetupMirrorByX(bool mirror) {
    _isMirrored = mirror;
    Mirror(Owner(), mirror);
    Mirror(Text->Owner(), mirror);  // mirrored again, so that the text is readable
}

void TutorialBubbleView::SetupFromOtherBubble(const TutorialBubbleView& other) {
    if (&other == this) return;
    SetupSprite(other.CharacterImage->GetSprite());
    SetupText(other.Text->Text()->GetText());
    Anchors anchors = Owner().GetAnchors();
    anchors.Min = other.Owner().GetAnchors().Min;
    anchors.Max = other.Owner().GetAnchors().Max;
    anchors.Position = other.Owner().AnchoredPosition();
    Owner().SetAnchors(anchors);
    SetupMirrorByX(other._isMirrored);
}

void TutorialBubbleView::SetupSprite(std::shared_ptr<const Sprite> sprite) {
    CharacterImage->Owner().SetActive(sprite != nullptr);
    CharacterImage->SetSprite(std::move(sprite));
}
void TutorialBubbleView::SetupText(std::string_view text) {
    Text->SetupText(text);
}

// ---- Markers -----------------------------------------------------------------------------------------

static Vec2 AnchorPoint(HoleAnchor anchor) {
    switch (anchor) {
        case HoleAnchor::Center:
            return {0.5f, 0.5f};
        case HoleAnchor::Left:
            return {0, 0.5f};
        case HoleAnchor::Right:
            return {1, 0.5f};
    }
    return {};
}

void BaseTutorialCursorView::SetupRectState(const HoleScreenState& hole, Vec2 offset) {
    Anchors anchors = Owner().GetAnchors();
    anchors.Min = anchors.Max = AnchorPoint(hole.Anchor);
    anchors.Position = hole.AnchoredPosition + offset;
    Owner().SetAnchors(anchors);
}
void BaseTutorialCursorView::SetupScale(Vec2 scale) {
    Owner().SetLocalScale({scale.X, Approximately(scale.Y, 0) ? scale.X : scale.Y, 1});
}

static bool HasSize(const HoleScreenState& hole) {
    return !Approximately(hole.Scale.X, 0) || !Approximately(hole.Scale.Y, 0);
}

void TutorialCursorView::Setup(const TutorialCursorState& cursor, const HoleScreenState& hole) {
    Owner().SetActive(cursor.Enable && HasSize(hole));
    _isMirrored = cursor.MirrorX;
    _isAbove = cursor.FromAbove;
    SetupRectState(hole, cursor.Offset);
    if (const Ref<UiSkeletonWrapper> hand = Owner().GetBelow<UiSkeletonWrapper>())
        hand->SetupAnimation(cursor.Holds ? "hold" : "tap", true);
}

void TutorialCursorView::SetupRectState(const HoleScreenState& hole, Vec2 offset) {
    const Vec2 edge = Owner().Parent()->Size() / 2, point = hole.AnchoredPosition + offset;
    const Rect room = Owner().LocalRect();
    const float reach = _isMirrored ? -room.Right() : room.Right();
    // At most 60 units of the offset are mirrored with the hand: the rest leads to a point in a long hole.
    const auto acrossTarget = [](float from) { return from - 2 * std::clamp(from, -60.f, 60.f); };
    Vec3 scale{_isMirrored ? -1.f : 1.f, _isAbove ? -1.f : 1.f, 1};
    if (std::abs(point.X + reach) > edge.X) scale.X = -scale.X, offset.X = acrossTarget(offset.X);
    if (!_isAbove && point.Y + room.Bottom() < -edge.Y) scale.Y = -1, offset.Y = acrossTarget(offset.Y);
    Owner().SetLocalScale(scale);
    BaseTutorialCursorView::SetupRectState(hole, offset);
}

// A long ring is stretched by its size, as different scales for X and Y would distort its line.
void TutorialCircleView::Setup(const HoleScreenState& hole) {
    TweenHelper::ReplaceSequence(this, _sequence);  // first, as the end of a pulse sets the ring's scale back
    const Vec2 scale = {hole.Scale.X, Approximately(hole.Scale.Y, 0) ? hole.Scale.X : hole.Scale.Y};
    const float least = std::min(scale.X, scale.Y), corner = std::min(least, HoleScreenView::LargestCorner);
    const std::shared_ptr<const Sprite> ring = Get<Image>()->GetSprite();
    const Vec2 round = ring ? ring->Size : Owner().Size();
    const bool isLong = least > 0 && std::max(scale.X, scale.Y) >= 1.12f * least;
    SetupScale(isLong ? Vec2{corner, corner} : scale);
    Owner().SetSize(isLong ? round + (scale / corner - Vec2{1, 1}) * round * InnerShare : round);
    SetupRectState(hole);
    if (!HasSize(hole)) return;
    Owner().SetActive(true);
    Fill(0);
    const auto from = [](TutorialCircleView&) { return 0.f; };
    _sequence.Append(TweenTo(Ref<TutorialCircleView>(this), from, &TutorialCircleView::Fill, 1, FillSeconds));
}

void TutorialCircleView::Fill(float share) {
    if (!_material) Get<Image>()->SetMaterial(_material = std::make_shared<Material>("radial fill"));
    const Vec3 middle = Owner().Position();
    _material->SetVector("_CenterPos", {middle.X, middle.Y});
    _material->SetFloat("_Fill", share);
}

void TutorialCircleView::Beckon() {
    TweenHelper::ReplaceSequence(this, _sequence);
    _sequence.Append(PunchScale(&Owner(), {0.15f, 0.15f}, 0.4f, {.Swings = 2}));
}

void TutorialClickRect::Setup(const HoleScreenState& hole) {
    Owner().SetActive(true);
    SetupRectState(hole);
    SetupScale(hole.Scale);
}

bool TutorialClickRect::IsClickInRect(Vec3 world) const {
    const Vec3 scale = Owner().LocalScale();
    if (!IsMarking() || scale.X == 0 || scale.Y == 0) return false;
    const Vec3 local = Owner().PointFromWorld(world);
    return Owner().LocalRect().Contains({local.X, local.Y});
}

// ---- A step ------------------------------------------------------------------------------------------

void TutorialView::Describe(Fields<TutorialView>& f) {
    f.Base<TouchArea>();
    f.Value("Dark", &TutorialView::HoleScreen).Required();
    f.Value("Hand", &TutorialView::Cursor).Required();
    f.Value("Ring", &TutorialView::Circle).Required();
    f.Value("Gap", &TutorialView::ClickRect).Required();
    PARTS(f, Bubble, SkipButton);
    f.Value("SkipGroup", &TutorialView::SkipButtonFadeGroup).Required();
}

// Returns the original if no hole uses it yet, or else a copy.
template <class T>
static Ref<T> Take(const Ref<T>& original, TutorialView::Targets& copies) {
    if (!original->Owner().IsActiveSelf()) return original;
    Ref<Object> copy = original->Owner().Copy(original->Owner().Parent());
    copies.push_back(copy);
    return copy->Get<T>();
}

void TutorialView::Show(BaseTutorialHandler& handler, const Targets& targets) {
    const std::shared_ptr<const TutorialSettings> settings = handler.TutorialSettings;
    const int32_t index = handler.CurrentStepIndex;
    if (!settings || index < 0 || index >= settings->StepCount()) return;
    const TutorialStep& step = settings->TutorialSteps[index];
    EndCustomView();
    _handler = &handler;
    _settings = settings;
    PutMarkersAway();
    // The template's canvas has no camera: the one of the windows shows the tutorial, too.
    if (Ref<Canvas> canvas = Get<Canvas>(); canvas && WindowCanvas::UICamera())
        canvas->SetCamera(WindowCanvas::UICamera());
    Owner().SetActive(true);

    ShowBubble(handler, step);
    if (targets.empty() && step.Bubble.GoesWithTarget) Bubble->Hide();
    ShowHoles(targets, step);
    KeepRingsInSight();
    HideSkipButton();
    if (!step.UseCustomView || !step.CustomTutorialView) return;
    _customView = step.CustomTutorialView->Copy(&Owner())->Get<BaseCustomTutorialView>();
    if (_customView) _customView->Init(*this, handler);
}

void TutorialView::ShowBubble(BaseTutorialHandler& handler, const TutorialStep& step) {
    Bubble->Setup(step.Bubble);
    if (step.Bubble.Enable) {
        Bubble->SetupText(handler.GetTextForBubble());
        Bubble->SetupSprite(step.Bubble.CustomCharacterSprite ? step.Bubble.CharacterSprite
                                                              : _settings->DefaultCharacterSprite);
    }
    const bool hasHand = std::ranges::any_of(step.HoleScreens, [](auto& hole) { return hole.Cursor.Enable; });
    if (Bubble->GoOn) Bubble->GoOn->SetActive(!hasHand && !step.Bubble.WaitsForGame);
}

void TutorialView::ShowHoles(const Targets& targets, const TutorialStep& step) {
    HoleScreen->ClearHoles();
    for (size_t i = 0; i < targets.size(); ++i) {
        const bool isDescribed = i < step.HoleScreens.size();
        if (!isDescribed)
            Tarvik::Log::TraceErrorFormat(
                GameLogTag::Tutorial, "[{0}][Step[{1}]] TutorialHoleScreenState not found for target[{2}] ",
                _settings->Name, _handler->CurrentStepIndex, i);
        ShowHole(targets[i], isDescribed ? step.HoleScreens[i] : TutorialHoleScreenState());
    }
}

// Targets in windows are larger on tablets, as the windows are.
static float ScaleOfWindow(const Ref<Object>& target) {
    const Ref<WindowController> window = target ? target->GetAbove<WindowController>() : nullptr;
    return window ? WindowScale(window->Owner()) : 1;
}

void TutorialView::ShowHole(Ref<Object> target, const TutorialHoleScreenState& state) {
    const float scale = ScaleOfWindow(target);
    const HoleScreenState hole = HoleScreen->SetupHole(target, state.HoleScale * scale,
                                                       state.HoleOffset * scale, state.IgnoreCanvasScale);
    const size_t index = HoleScreen->HoleScreens.size() - 1;
    const Ref<TutorialCircleView> ring = Take(Circle, _copies);
    ring->Setup(hole);
    _markers.push_back({ring, index, {}});
    if (!state.Cursor.Enable) return;
    TutorialCursorState cursor = state.Cursor;
    cursor.Offset = cursor.Offset * scale;
    const Ref<TutorialCursorView> hand = Take(Cursor, _copies);
    hand->Setup(cursor, hole);
    _markers.push_back({hand, index, cursor.Offset});
    const Ref<TutorialClickRect> gap = Take(ClickRect, _copies);
    gap->Setup(hole);
    _markers.push_back({gap, index, {}});
    if (!target) return;
    const auto buttons = target->AllBelow<Button>();
    const Ref<Button> button = buttons.size() == 1 ? buttons.front() : target->Get<Button>();
    if (button) _buttons.push_back(button->Get<Graphic>());
}

// Moves a bubble that covers the middle of a ring to the mirrored height.
void TutorialView::KeepRingsInSight() {
    if (!Bubble->Owner().IsActiveSelf()) return;
    const Object& words = Bubble->Owner();
    const auto isHidden = [&](const Marker& marker) {
        const Ref<TutorialCircleView> ring = marker.View.As<TutorialCircleView>();
        if (!ring || !ring->IsMarking()) return false;
        const Vec3 middle = words.PointFromWorld(ring->Owner().Position());
        return words.LocalRect().Contains({middle.X, middle.Y});
    };
    if (!std::ranges::any_of(_markers, isHidden)) return;
    Anchors place = words.GetAnchors();
    place.Position.Y = -place.Position.Y;
    std::tie(place.Min.Y, place.Max.Y) = std::pair(1 - place.Max.Y, 1 - place.Min.Y);
    Bubble->Owner().SetAnchors(place);
}

// Hides the tutorial while a scene is loading, and fades it in afterwards.
void TutorialView::WaitForShutter() {
    const Ref<CanvasGroup> all = Get<CanvasGroup>();
    if (!all) return;
    const bool isOpening = BrothwickContext::Instance().LoadingService().LoadingInProcess();
    constexpr float FadeSeconds = 0.2f;
    all->SetAlpha(isOpening ? 0 : std::min(all->Alpha() + Clock::Current().Delta() / FadeSeconds, 1.f));
}

void TutorialView::LateStep() {
    WaitForShutter();
    if (HoleScreen->FollowTargets()) {
        for (const Marker& marker : _markers)
            if (marker.View) marker.View->SetupRectState(HoleScreen->HoleScreens[marker.Hole], marker.Offset);
        Bubble->Place();
        KeepRingsInSight();
    }
}

void TutorialView::PutMarkersAway() {
    for (const Ref<Object>& copy : std::exchange(_copies, {}))
        if (copy) copy->Destroy();
    _markers.clear();
    _buttons.clear();
    Cursor->Hide();
    Circle->Hide();
    ClickRect->Hide();
}

void TutorialView::EndCustomView() {
    const Ref<BaseCustomTutorialView> view = std::exchange(_customView, nullptr);
    if (!view) return;
    if (_handler) view->DeInit(*this, *_handler);
    view->Owner().Destroy();
}

void TutorialView::Hide() {
    PutMarkersAway();
    Bubble->SetupSprite(nullptr);
    Bubble->Hide();
    Owner().SetActive(false);
    EndCustomView();
    _settings.reset();
    _handler = nullptr;
    HideSkipButton();
}

// ---- Touches -----------------------------------------------------------------------------------------

bool TutorialView::Covers(Vec2 local) const {
    const Vec3 world = Owner().PointToWorld(Vec3(local));
    if (ClickRect->IsClickInRect(world) || IsOnButton(world)) return false;
    for (const Ref<Object>& copy : _copies)
        if (const Ref<TutorialClickRect> gap = copy ? copy->Get<TutorialClickRect>() : nullptr)
            if (gap->IsClickInRect(world)) return false;
    return TouchArea::Covers(local);
}

// A button at which the hand points can be tapped everywhere, not only inside the hole.
bool TutorialView::IsOnButton(Vec3 world) const {
    const Ref<Canvas> canvas = Get<Canvas>();
    const Ref<Camera> camera = canvas ? canvas->GetCamera() : nullptr;
    return camera && std::ranges::any_of(_buttons, [&](const Ref<Graphic>& face) {
               return face && face->IsUnder(camera->WorldToScreen(world));
           });
}

void TutorialView::PointerClicked(const Pointer&) {
    const Ref<BaseTutorialHandler> asked = _handler;
    if (!asked) return;
    const int32_t step = asked->CurrentStepIndex;
    asked->OnTutorialScreenTap();
    if (asked && _handler == asked && asked->CurrentStepIndex == step && !_markers.empty()) PointAgain();
}

void TutorialView::PointAgain() {
    for (const Marker& marker : _markers)
        if (const Ref<TutorialCircleView> ring = marker.View.As<TutorialCircleView>()) ring->Beckon();
    SoundHelper::PlaySound(SoundId("Button_Deactivation"));
}

static Bounds BoundsOf(const Object& object) {
    const Rect rect = object.LocalRect();
    return Bounds::FromCorners(object.PointToWorld({rect.Left(), rect.Bottom()}),
                               object.PointToWorld({rect.Right(), rect.Top()}));
}

// Moves the button below a marker that it would cover, unless that is more than half a screen away.
void TutorialView::PlaceSkipButton() {
    constexpr float Gap = 50;
    Object& skip = SkipButtonFadeGroup->Owner();
    if (!_usualSkipPlace) _usualSkipPlace = skip.AnchoredPosition();
    skip.SetAnchoredPosition(*_usualSkipPlace);
    for (const Marker& marker : _markers) {
        if (!marker.View) continue;
        const Bounds covered = BoundsOf(marker.View->Owner());
        if (!covered.Intersects(BoundsOf(skip))) continue;
        const float down = skip.LocalRect().Top() - skip.PointFromWorld(covered.Min()).Y + Gap;
        if (down < Owner().Size().Y / 2) skip.SetAnchoredPosition(skip.AnchoredPosition() - Vec2{0, down});
    }
}

void TutorialView::ShowSkipButton() {
    _skipFade.Kill();
    PlaceSkipButton();
    SkipButton->Owner().SetActive(true);
    SkipButton->RemoveAllAndAddListener({this, &TutorialView::Skip});
    _skipFade = FadeTo(SkipButtonFadeGroup, 1, 0.5f);
}

void TutorialView::Skip() {
    if (_handler) _handler->SkipTutorial();
    if (const Ref<TutorialsManager> manager = TutorialsManager::Instance()) manager->KillOtherViews();
}

void TutorialView::HideSkipButton() {
    _skipFade.Kill();
    SkipButton->Owner().SetActive(false);
    SkipButtonFadeGroup->SetAlpha(0);
    SkipButton->RemoveAllListeners();
}

}  // namespace Zadodir
