#include "EquipmentBoardDecorations.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "engine/Time.h"
#include "masterdata/ItemData.h"
#include "ui/widgets/UILongTapComponent.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(EquipmentBoardSpline);
COMPONENT(UIEffectLabel);
COMPONENT(EquipIcon);

// ---- The line

Vector3 EquipmentBoardSpline::GetCurvePoint(Vector3 from, Vector3 first, Vector3 second, Vector3 to, float t) {
    const float u = 1 - t;
    return from * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + to * (t * t * t);
}
EquipmentBoardSpline::Points EquipmentBoardSpline::CreateCurvePoint(Vector3 from, Vector3 first, Vector3 second,
                                                                    Vector3 to, float SplitNum) {
    Points points;
    for (int i = 0; static_cast<float>(i) < SplitNum; ++i)
        points.push_back(GetCurvePoint(from, first, second, to, static_cast<float>(i) / SplitNum));
    return points;
}

EquipmentBoardSpline::Points EquipmentBoardSpline::Curve() const {
    const auto place = [this](std::size_t i) { return positionList.Get(i)->Position(); };
    return CreateCurvePoint(place(0), place(1), place(2), place(3), Split);
}
void EquipmentBoardSpline::Initialize() {
    growth_.Stop();
    isDrawLine_ = false;
    DrawCurveLine(Curve());
}
void EquipmentBoardSpline::LineAnimation() {
    growth_ = Start(StartLineAnimation(Curve(), LineAnimationCount));
}
void EquipmentBoardSpline::DrawCurveLine(Points points) {
    if (!points.empty())
        Line->positions = std::move(points);
}
Routine EquipmentBoardSpline::StartLineAnimation(Points points, float seconds) {
    isDrawLine_ = false;
    for (float timer = 0; timer < seconds; timer += Time::Delta()) {
        const auto count = static_cast<std::ptrdiff_t>(timer / seconds * static_cast<float>(points.size()));
        DrawCurveLine({points.begin(), points.begin() + count});
        co_await NextFrame();
    }
    DrawCurveLine(points);
    isDrawLine_ = true;
}

// ---- The text

void UIEffectLabel::SetLabelText(const std::string& text) {
    UIUtility::SetLabelText(messageLabel, text);
}
void UIEffectLabel::Hide() {
    GetObject().SetActive(false);
}
void UIEffectLabel::UpdatePosition() {
    const auto parent = GetObject().GetParent();
    if (!Object3D || !ViewCamera || !parent)
        return;
    const Vector2 pixels = Vector2(ViewCamera->WorldToScreenPoint(Object3D->Position()));
    const Vector2 place = Vector2(Interface::FromScreen(*parent, pixels));
    const float zoom = FieldOfViewMax != 0 ? std::clamp(1 - ViewCamera->fieldOfView / FieldOfViewMax, 0.0f, 1.0f) : 0;
    const float scale = labelMinimumScale + zoom * labelScaleFactor;
    GetObject().SetLocalPosition({place.x + scale * OffsetX, place.y + scale * OffsetY, 0});
    GetObject().SetLocalScale(Vector3::One() * scale);
}

// ---- The icon

void EquipIcon::OnWake() {
    longTap->LongTapped.Add(this, &EquipIcon::OnLongPress);
}
void EquipIcon::SetupEquipIcon(const NorwendData::ItemData& item, const Action& onTapped, const Action& onLongPressed,
                               bool selected) {
    static const std::string EQUIP_SPRITE_NAME = "item0";
    equipItem = &item;
    onIconTapped_ = onTapped;
    onIconLongPressed_ = onLongPressed;
    equipIcon->spriteName = EQUIP_SPRITE_NAME + std::to_string(item.rarity);
    UIUtility::SetActive(equipIcon, true);
    SetSelected(selected);
}
void EquipIcon::SetupEmptyIcon(const Action& onTapped) {
    UIUtility::SetActive(equipIcon, false);
    onIconTapped_ = onTapped;
}
void EquipIcon::SetSelected(bool selected) {
    isSelected_ = selected;
    UIUtility::SetActive(iconOverlay, selected);
}
