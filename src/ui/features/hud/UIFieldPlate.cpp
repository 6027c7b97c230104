#include "UIFieldPlate.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "field/scene/FieldManager.h"
#include "ui/features/battle/WorldPlace.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldPlate);

void UIFieldPlate::Attach(Object& target) {
    m_target = target;
    ActionRootObject->SetActive(false);
    GetObject().SetActive(true);
}

// As the player wants names: large, middle or small.
static float PlateSize() {
    static constexpr float kSizes[] = {1.5f, 1, 0.8f};
    const auto size = static_cast<std::size_t>(Config::GetGameConfig().NamePlateSizeType.value());
    return size < std::size(kSizes) ? kSizes[size] : 1;
}

bool UIFieldPlate::Hang(float range) {
    if (!m_target || m_target->IsInPool()) {
        GetObject().SetActive(false);
        return false;
    }
    const auto field = FieldManager::GetInstance();
    if (!field || !field->Self)
        return false;
    constexpr Rect viewPort{-0.4f, 0, 1.4f, 1};
    const Vector3 feet = m_target->CollisionRootTransform().Position();
    distance_ = Distance(field->Self->GetObject().Position(), feet);
    const bool isSeen = distance_ < range && WorldPlace(feet).IsIn(viewPort);
    if (ActionRootObject->IsActive() != isSeen)
        ActionRootObject->SetActive(isSeen);
    if (!isSeen)
        return false;
    Vector2 place =
        WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject()) + Vector2{uiOffsetX, uiOffsetY};
    if (const auto* root = InterfaceRoot::Above(GetObject()); root && Display::IsUpright())
        place.y = std::min(place.y, root->Size().y / 2 - uprightTop);
    GetObject().SetLocalPosition({place.x, place.y, 0});
    const float scale = (labelMinimumScale + ScaleFactor(range) * labelScaleFactor) *
                        Config::GetGameConfig().FieldCharacterInfoSizeRate.value() * PlateSize();
    GetObject().SetLocalScale({scale, scale, 1});
    constexpr int kNearest = -101, kSteps = 99;  // below balloons
    const int depth = kNearest - std::min(static_cast<int>(distance_), kSteps);
    if (auto* panel = GetObject().Find<Panel>(); panel && depth_ != depth)
        panel->depth = depth_ = depth;
    return true;
}

Rect UIFieldPlate::PlaceOf(const RectWidget& widget) {
    const auto corners = widget.WorldCorners();
    const Vector2 from(corners[0]), size = Vector2(corners[2]) - from;
    return {from.x, from.y, size.x, size.y};
}

static bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}
// Once it is hidden itself, what would be seen of it counts.
void UIFieldPlate::GiveWay(const std::vector<Rect>& covered) {
    const auto isCovered = [&](const RectWidget* part) {
        return std::ranges::any_of(covered, [place = PlaceOf(*part)](const Rect& one) { return Overlap(one, place); });
    };
    bool isHidden = false;
    for (const auto* part : caption->Children())
        isHidden |= std::ranges::any_of(part->FindAllBelow<RectWidget>(), isCovered);
    caption->SetActive(!isHidden);
}
