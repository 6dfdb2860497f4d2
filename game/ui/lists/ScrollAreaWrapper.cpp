#include "game/ui/lists/ScrollAreaWrapper.h"

#include "engine/ui/ScrollView.h"
#include "framework/app/DeviceTools.h"
#include "framework/logger/Log.h"
#include "game/core/basics/GameLogTag.h"

namespace Zadodir {

using namespace Engine;

void ScrollAreaWrapper::Setup(Ref<ScrollView> scrollView) {
    if (Tarvik::PlatformDetector::IsMobileRuntimePlatform()) return;
    if (!scrollView)
        return Tarvik::Log::TraceError(GameLogTag::Ui, "ScrollAreaWrapper.Setup: no scroll area provided");
    scrollView->SetWheelSensitivity(DesktopScrollSensitivity);
}

void ScrollAreaWrapper::TrySetupForChildren(const Object& owner) {
    for (const Ref<ScrollView>& view : owner.AllBelow<ScrollView>(Inactive::Include)) Setup(view);
}

void ScrollAreaWrapper::Started() {
    Setup(Get<ScrollView>());
}

float ScrollAreaWrapper::VerticalScrollPosition() const {
    return Get<ScrollView>()->VerticalPosition();
}

void ScrollAreaWrapper::SetVerticalScrollPosition(float position) {
    Get<ScrollView>()->SetVerticalPosition(position);
}

}  // namespace Zadodir
