#include "UIFieldPlate.h"

#include <algorithm>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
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
    const Vector3 feet = m_target->CollisionRootTransform().Position();
    distance_ = Distance(field->Self->GetObject().Position(), feet);
    const bool isSeen = distance_ < range && WorldPlace(feet).IsSeen(margins);
    if (ActionRootObject->IsActive() != isSeen)
        ActionRootObject->SetActive(isSeen);
    if (!isSeen)
        return false;
    Vector2 place =
        WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject()) + Vector2{uiOffsetX, uiOffsetY};
    if (const auto* root = InterfaceRoot::Above(GetObject()); root && root->Size().y > root->Size().x)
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
