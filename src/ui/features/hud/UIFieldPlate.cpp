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
    place_ = WorldPlace(feet + Vector3(0, m_target->UIHeight, 0)).At(GetObject()) + Vector2{uiOffsetX, uiOffsetY};
    float scale = labelMinimumScale + ScaleFactor(range) * labelScaleFactor;
    if (Display::IsUpright())
        scale = std::max(scale, uprightLeast.Get());
    scale *= Config::GetGameConfig().FieldCharacterInfoSizeRate.value() * PlateSize();
    GetObject().SetLocalScale({scale, scale, 1});
    constexpr float kBody = 80;
    const auto* root = InterfaceRoot::Above(GetObject());
    isBeside_ = root && std::abs(place_.x) > root->Size().x / 2 + kBody;
    if (isBeside_)
        caption->SetActive(false);
    MoveAside(aside_);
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
    left_ = right_ = 0;
    for (const SceneObject* part : caption->Children())
        if (const Bounds bounds = WidgetBounds(GetObject(), *part); !IsEmpty(bounds)) {
            left_ = std::min(left_, bounds.Min().x);
            right_ = std::max(right_, bounds.Max().x);
        }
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
}

void UIFieldPlate::HideSignsBehind(const std::vector<Rect>& buttons) {
    if (!signs)
        return;
    const auto isBehind = [&](const RectWidget* part) {
        const Rect place = FreeRoom::PlaceOf(*part);
        return std::ranges::any_of(buttons, [&](const Rect& one) { return FreeRoom::Overlap(one, place); });
    };
    signs->SetActive(std::ranges::none_of(signs->Children(), [&](const SceneObject* sign) {
        return std::ranges::any_of(sign->FindAllBelow<Widget>(), isBehind);
    }));
}

void UIFieldPlate::MoveAside(Vector2 way) {
    aside_ = way;
    GetObject().SetLocalPosition(Vector3(PlaceBeside(way)));
}
// His name is whole, or it goes with him.
Vector2 UIFieldPlate::PlaceBeside(Vector2 way) const {
    constexpr float kInset = 8;
    const float scale = GetObject().LocalScale().y;
    Vector2 place = place_ + way * scale;
    const auto* root = InterfaceRoot::Above(GetObject());
    if (!root)
        return place;
    const Vector2 half = root->Size() / 2;
    if (Display::IsUpright())
        place.y = std::min(place.y, half.y - uprightTop);
    if (!isBeside_)
        place.x += std::max(kInset - half.x - (place.x + left_ * scale), 0.0f) +
                   std::min(half.x - kInset - (place.x + right_ * scale), 0.0f);
    return place;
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
