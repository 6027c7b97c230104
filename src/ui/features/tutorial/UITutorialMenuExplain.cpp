#include "UITutorialMenuExplain.h"

#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Tween.h"
#include "engine/WidgetBounds.h"

COMPONENT(UITutorialMenuExplain);

void UITutorialMenuExplain::SetUp(const std::string& message, float positionY) {
    messageLabel->text = message;
    messageWidjet->SetAlpha(0);
    wantedY_ = positionY;
}
void UITutorialMenuExplain::Play() {
    constexpr float kSeconds = 0.25f;
    GetObject().SetActive(true);
    TweenAlpha::Begin(messageWidjet->GetObject(), kSeconds, 1);
}

// Above or below what the player is to press, whichever is nearer and has room. On an upright phone that may be far
// from where a lesson wants it: there it stands right beside it, unless that is a drag across the screen.
void UITutorialMenuExplain::OnLateFrame() {
    constexpr float kGap = 24;
    auto& object = GetObject();
    const SceneObject& parent = *object.GetParent();
    const Bounds own = WidgetBounds(parent, object);
    const float half = own.extents.y, offset = own.center.y - object.LocalPosition().y;
    const float edge = InterfaceRoot::Above(object)->Size().y / 2 - half - kGap;
    float y = std::clamp(wantedY_, -edge, edge);
    auto lit = target ? target->Covered() : std::nullopt;
    const auto way = lit && Display::IsUpright() ? target->Way() : std::vector<Vector2>();
    const bool staysNear = !way.empty() && way.front() == way.back();
    if (!lit && leavesFree)
        lit = leavesFree();
    const bool isBeside = !lit || own.Max().x < lit->x || own.Min().x > lit->x + lit->width;
    const float below = lit ? lit->y - half - kGap : 0, above = lit ? lit->y + lit->height + half + kGap : 0;
    if (!isBeside && staysNear)
        y = std::clamp(y, below, above);
    if (!isBeside && y > below && y < above) {
        const bool hasRoomBelow = below >= -edge, hasRoomAbove = above <= edge;
        const bool isNearerBelow = y - below < above - y;
        y = std::clamp(hasRoomBelow && (isNearerBelow || !hasRoomAbove) ? below : above, -edge, edge);
    }
    object.SetLocalPosition({Display::IsUpright() ? 0 : aside, y - offset, 0});
}
