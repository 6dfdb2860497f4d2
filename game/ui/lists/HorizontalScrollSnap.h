// Divides a horizontal list into pages: when it is let go, it comes to rest on one. Dots below show which one.
//
//     Pages  + ScrollView horizontal=true vertical=false wheel_sensitivity=0 + HorizontalScrollSnap dots=Dots
#pragma once

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"

namespace Engine {
class ScrollView;
}

namespace Zadodir {

class PaginationCreator;

// Each child of the content is a page, as wide as the view.
class HorizontalScrollSnap final : public Engine::Component,
                                   public Engine::TakesDragStarts,
                                   public Engine::TakesDragEnds,
                                   public Engine::TakesWheel {
public:
    Engine::Ref<PaginationCreator> Dots;  // may be absent

    int PageCount() const;
    void GoToPage(int page, bool force = false);  // or to the nearest existing one
    // Call it when pages were added or removed. A single page can't be moved.
    void UpdateLayout();

    static void Describe(Engine::Fields<HorizontalScrollSnap>& f);

    void Created() override;
    void Disabled() override;
    void DragStarted(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer& pointer) override;
    void WheelTurned(const Engine::Pointer& pointer) override;

private:
    float Place() const;  // the scroll position, in pages
    void SetPlace(float place);

    Engine::Ref<Engine::ScrollView> _view;
    Engine::Sequence _seq;
    int _page = 0;
};

}  // namespace Zadodir
