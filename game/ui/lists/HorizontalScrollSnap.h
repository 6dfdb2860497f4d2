// Divides a horizontal list into pages, and lets it come to rest on one of them.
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

// Each active child of the content is a page, and must be as wide as the view.
class HorizontalScrollSnap final : public Engine::Component,
                                   public Engine::TakesDragStarts,
                                   public Engine::TakesDragEnds,
                                   public Engine::TakesWheel {
public:
    Engine::Ref<PaginationCreator> Dots;

    int PageCount() const;
    void GoToPage(int page, bool force = false);  // beyond the ends, goes to the first or last page
    // Must be called after pages were added or removed.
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
    Engine::OwnedSequence _seq;
    int _page = 0;
};

}  // namespace Zadodir
