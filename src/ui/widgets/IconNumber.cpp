#include <algorithm>

#include "core/NorwendBehaviour.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"

// A number on an icon. On a phone in the hand, that of a small icon is larger than the icon would have it, as far as
// there is room from side to side; it grows upwards.
class IconNumber : public NorwendBehaviour {
private:
    void OnWake() override;
    void OnFrame() override;
    float height_ = 0, width_ = 0, bottom_ = 0;  // as the layout has them
    float larger_ = 1;
};
COMPONENT(IconNumber);

void IconNumber::OnWake() {
    const auto& label = GetObject().Get<Label>();
    width_ = static_cast<float>(label.Width());
    height_ = static_cast<float>(label.Height());
    bottom_ = GetObject().LocalPosition().y - height_ / 2;
}

void IconNumber::OnFrame() {
    constexpr float kReadable = 0.85f, kMost = 1.6f;  // of the size that it has on an icon of 100 virtual pixels
    const auto* root = InterfaceRoot::Above(GetObject());
    const float icon = root ? GetObject().GetParent()->WorldScale().x / root->GetObject().WorldScale().x : 0;
    const float larger = Display::IsUpright() && icon > 0 ? std::clamp(kReadable / icon, 1.0f, kMost) : 1;
    if (std::abs(larger - larger_) < 0.01f)
        return;
    larger_ = larger;
    GetObject().Get<Label>().SetSize(static_cast<int>(width_ / larger), static_cast<int>(height_));
    GetObject().SetLocalScale({larger, larger, 1});
    Vector3 place = GetObject().LocalPosition();
    place.y = bottom_ + height_ / 2 * larger;
    GetObject().SetLocalPosition(place);
}
