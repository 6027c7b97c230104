#include "PopupMessage.h"

#include "FreeRoom.h"
#include "ReadingTime.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"

COMPONENT(PopupMessage);

void PopupMessage::OnWake() {
    if (anim->clips->empty())
        anim->clips = std::vector<std::string>{"UI/Parts_Common/Animation/Message.anim"};
}

void PopupMessage::Play(const std::string& text) {
    label->text = text;
    hasPlayed_ = true;
    FindRoom();
    SetReadingSpeed(*anim, text);
    anim->Play();
}
// Names and lists near it stay readable. Where a page is full, it lies over that.
void PopupMessage::FindRoom() {
    constexpr float kMost = 500;
    const Rect screen = FreeRoom::ScreenOf(GetObject());
    Rect wanted = FreeRoom::PlaceOf(*band);
    if (wanted.width > screen.width)
        wanted = {screen.x, wanted.y, screen.width, wanted.height};
    const Vector2 way =
        FreeRoom::WayToRoom(wanted, {.taken = FreeRoom::CoveredInFront(GetObject()), .screen = screen, .most = kMost});
    GetObject().SetLocalPosition(GetObject().LocalPosition() + Vector3(way));
}

void PopupMessage::OnFrame() {
    if (hasPlayed_ && !anim->IsPlaying())
        DeleteThisObject();
}

void PopupMessage::OnHidden() {
    if (hasPlayed_)
        GetObject().Destroy();
}
