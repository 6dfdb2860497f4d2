// Turns a list that moves sideways into pages: let go, it comes to rest on one, and the dots below say on which.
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
    void GoToPage(int page, bool force = false);  // the nearest one that there is
    // When pages have come or gone. A single one can't be moved.
    void UpdateLayout();

    static void Describe(Engine::Fields<HorizontalScrollSnap>& f);

    void Created() override;
    void Disabled() override;
    void DragStarted(const Engine::Pointer& pointer) override;
    void DragEnded(const Engine::Pointer& pointer) override;
    void WheelTurned(const Engine::Pointer& pointer) override;

private:
    float Place() const;  // in pages
    void SetPlace(float place);

    Engine::Ref<Engine::ScrollView> _view;
    Engine::Sequence _seq;
    int _page = 0;
};

}  // namespace Zadodir
