#include "WaitOverlay.h"

#include "ScreenCover.h"
#include "core/LayerUtility.h"
#include "engine/ComponentType.h"
#include "engine/Panel.h"
#include "engine/Tween.h"

COMPONENT(WaitOverlay);

void WaitOverlay::OnDefaultBuild() {
    GetObject().layer = Norwend::Zoz::LayerUtility::GuiCommon.Layer();
    AddScreenCover(GetObject(), 0.4f);
    GetObject().Require<Panel>().depth = ScreenCover::kWaitDepth;
}

void WaitOverlay::Open() {
    for (const auto& [widget, alpha] : std::exchange(faded_, {}))
        if (widget)
            widget->SetAlpha(alpha);
    GetObject().Require<HitBox>();  // of the panel itself: what fades in takes no touches until it is seen
    WindowBase::Open();
    for (auto& tween : tweens) {
        tween.PlayForward();
        tween.ResetToBeginning();
    }
}

void WaitOverlay::Close() {
    if (faded_.empty())
        for (auto& widget : widgets) {
            faded_.push_back({widget, widget.Alpha()});
            widget.SetAlpha(0);
        }
    WindowBase::Close();
}
