#include "DebugUIControl.h"

#include "engine/ComponentType.h"
#include "engine/SceneObject.h"

COMPONENT(DebugUIControl);

static std::vector<DebugUIControl*> all;

void DebugUIControl::OnWake() {
    all.push_back(this);
}
void DebugUIControl::OnRemoved() {
    std::erase(all, this);
}
void DebugUIControl::OnShown() {
    if (!m_enable) {
        isHidden_ = true;
        GetObject().SetActive(false);
    }
}
void DebugUIControl::SetEnable(bool enable) {
    if (std::exchange(m_enable, enable) == enable)
        return;
    for (DebugUIControl* one : std::vector(all))
        if (!enable && one->IsShown()) {
            one->isHidden_ = true;
            one->GetObject().SetActive(false);
        } else if (enable && std::exchange(one->isHidden_, false)) {
            one->GetObject().SetActive(true);
        }
}
