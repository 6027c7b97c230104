#include "UIFieldPlate.h"

#include <algorithm>
#include <utility>

#include "core/settings/Config.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Sprite.h"
#include "engine/Tween.h"
#include "engine/WidgetBounds.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldPeople.h"
#include "models/TheField.h"
#include "ui/features/battle/WorldPlace.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/FreeRoom.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Zoz;

COMPONENT(UIFieldPlate);

void UIFieldPlate::Attach(Object& target) {
    m_target = target;
    UIUtility::SetActive(iconActive, false);
    ActionRootObject->SetActive(false);
    GetObject().SetActive(true);
}
void UIFieldPlate::OnShown() {
    if (const auto field = FieldManager::GetInstance())
        Follow(field->People->OnActiveStatus, &UIFieldPlate::OnActive);
}
void UIFieldPlate::OnActive(Object& one) {
    constexpr float kSeconds = 1.2f;
    if (!IsOver(one) || !iconActive)
        return;
    iconActive->GetObject().SetActive(true);
    iconActive->SetAlpha(1);
    TweenAlpha::Begin(iconActive->GetObject(), kSeconds, 0);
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
    const auto self = Norwend::Models::TheField::Self();
    if (!self)
        return false;
    constexpr Rect viewPort{-0.4f, 0, 1.4f, 1};
    const Vector3 feet = m_target->CollisionRootTransform().Position();
    distance_ = Distance(self->GetObject().Position(), feet);
    const bool isSeen = distance_ < range && WorldPlace(feet).IsIn(viewPort);
    if (ActionRootObject->IsActive() != isSeen)
        ActionRootObject->SetActive(isSeen);
    if (!isSeen)
        return false;
    Vector2 place =
        WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject()) + Vector2{uiOffsetX, uiOffsetY};
    float scale = labelMinimumScale + ScaleFactor(range) * labelScaleFactor;
    if (Display::IsUpright())
        scale = std::max(scale, uprightLeast.Get());
    scale *= Config::GetGameConfig().FieldCharacterInfoSizeRate.value() * PlateSize();
    place += aside_ * scale;
    if (const auto* root = InterfaceRoot::Above(GetObject())) {
        const Vector2 half = root->Size() / 2;
        if (Display::IsUpright())
            place.y = std::min(place.y, half.y - uprightTop);
        // His name is whole, or it goes with him.
        constexpr float kBody = 80, kInset = 8;
        isBeside_ = std::abs(place.x) > half.x + kBody;
        if (isBeside_)
            caption->SetActive(false);
        else
            place.x += std::max(kInset - half.x - (place.x + left_ * scale), 0.0f) +
                       std::min(half.x - kInset - (place.x + right_ * scale), 0.0f);
    }
    GetObject().SetLocalPosition({place.x, place.y, 0});
    GetObject().SetLocalScale({scale, scale, 1});
    constexpr int kNearest = -101, kSteps = 99;  // below balloons
    const int depth = kNearest - std::min(static_cast<int>(distance_), kSteps);
    if (auto* panel = GetObject().Find<Panel>(); panel && depth_ != depth)
        panel->depth = depth_ = depth;
    return true;
}

// Once it is hidden itself, what would be seen of it counts, and it wants a little more room: it mustn't come and go
// with each step.
void UIFieldPlate::GiveWay(const std::vector<Rect>& covered) {
    constexpr float kMore = 6, kGap = 10;  // two names aren't read as one
    // Above him, before his hat, then beside it.
    constexpr Vector2 kWays[] = {{0, 0}, {0, 20}, {0, 40}, {0, -40}, {-70, 0}, {70, 0}, {-110, -20}, {110, -20}};
    const Vector2 before = aside_;
    const auto isFreeAt = [&](Vector2 way) {
        MoveAside(way);
        const float more = caption->IsActive() && way == before ? 0 : kMore;
        const auto isCovered = [&](const RectWidget* part) {
            Rect place = FreeRoom::PlaceOf(*part);
            place = {place.x - more - kGap, place.y - more, place.width + 2 * (more + kGap), place.height + 2 * more};
            return std::ranges::any_of(covered, [&](const Rect& one) { return FreeRoom::Overlap(one, place); });
        };
        return std::ranges::none_of(caption->Children(), [&](const SceneObject* part) {
            return std::ranges::any_of(part->FindAllBelow<Widget>(), isCovered);
        });
    };
    const bool isFree = std::ranges::any_of(kWays, isFreeAt);
    if (!isFree)
        MoveAside({});
    caption->SetActive(isFree && !isBeside_);
    if (const Bounds name = WidgetBounds(GetObject(), *caption); !IsEmpty(name)) {
        left_ = name.Min().x;
        right_ = name.Max().x;
    }
}

void UIFieldPlate::MoveAside(Vector2 way) {
    SceneObject& plate = GetObject();
    const Vector2 step = (way - std::exchange(aside_, way)) * plate.LocalScale().y;
    plate.SetLocalPosition(plate.LocalPosition() + Vector3(step));
}

std::optional<Rect> UIFieldPlate::PlaceOfName() const {
    const Bounds name = WidgetBounds(GetObject(), *caption);
    if (!caption->IsActiveInHierarchy() || IsEmpty(name))
        return std::nullopt;
    const Vector3 from = GetObject().ToWorld(name.Min()), size = GetObject().ToWorld(name.Max()) - from;
    return Rect{from.x, from.y, size.x, size.y};
}
// The nearest one, and of two that are as near the one that is there already.
bool UIFieldPlate::IsReadBefore(const UIFieldPlate& other) const {
    constexpr float kLoyalty = 2;
    const auto rank = [](const UIFieldPlate& one) { return one.distance_ + (one.caption->IsActive() ? 0 : kLoyalty); };
    return rank(*this) < rank(other);
}
