/*
 * Places the chat on the screen and lets the player drag and resize it. Rectangles count from the
 * top left with y downwards, while scene positions count from the middle with y upwards; MiddleOf
 * and CornerOf translate. ShowStored fits the saved place into the screen as now_, and ShowChat
 * lays it out. Begin copies it to changed_, OnFrame follows the fingers, and only OnClickOk saves.
 */
#include "UIChatWindowSizeSetting.h"

#include <algorithm>

#include "core/settings/ChatSettings.h"
#include "core/settings/Config.h"
#include "engine/Box.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Widget.h"
#include "ui/features/battle/UIActionPallet.h"
#include "ui/windows/FreeRoom.h"

COMPONENT(UIChatWindowSizeSetting);

static auto& StoredChat() {
    return Norwend::Zoz::Config::GetGameConfig().ChatSetting;
}

// ---- Places on the screen

Vector2 UIChatWindowSizeSetting::ScreenSize() const {
    const auto* root = InterfaceRoot::Above(GetObject());
    return root ? root->Size() : Vector2{1920, 1080};
}
// From the top: wherever the chat has been put, whoever fights sees his skills.
float UIChatWindowSizeSetting::Room() const {
    const float height = ScreenSize().y;
    float room = height;
    if (const auto battle = UIBattleMain::GetInstance())
        for (const auto* skills : battle->GetObject().FindAllBelow<UIActionSkillPallet>()) {
            const Rect place = FreeRoom::PlaceOf(skills->GetObject().Get<Widget>());
            // The distance from the top of the screen to the top of the skills. At a height of
            // 1080, skills at y -500 and 200 high leave 540 + 500 - 200 = 840; the smallest result
            // wins.
            room = std::min(room, height / 2 - place.y - place.height);
        }
    return std::max(room, static_cast<float>(minWindowHeight));
}
Rect UIChatWindowSizeSetting::Within(Rect place) const {
    const Vector2 screen{ScreenSize().x, std::min(Room(), ScreenSize().y)};
    // Size before position: once it fits, the upper bounds of the clamps can't fall below 0. The
    // screen also wins over the minimum. On 1920, a width of 600 at x 1700 moves to x 1320.
    place.width = std::min(std::max(place.width, static_cast<float>(minWindowWidth)), screen.x);
    place.height = std::min(std::max(place.height, static_cast<float>(minWindowHeight)), screen.y);
    place.x = std::clamp(place.x, 0.0f, screen.x - place.width);
    place.y = std::clamp(place.y, 0.0f, screen.y - place.height);
    return place;
}
Vector2 UIChatWindowSizeSetting::MiddleOf(const Rect& place) const {
    return (CornerOf(place) + CornerOf({place.x, place.y, 0, 0})) / 2;
}
Vector2 UIChatWindowSizeSetting::CornerOf(const Rect& place) const {
    const Vector2 screen = ScreenSize();
    // On 1920 x 1080, a place at 100, 50 of 600 x 400 has its lower right corner at -260, 90.
    // MiddleOf averages that with the upper left, -860, 490, and gets -560, 290.
    return {place.x + place.width - screen.x / 2, screen.y / 2 - place.y - place.height};
}
void UIChatWindowSizeSetting::ShowChat() {
    screen_ = ScreenSize();
    room_ = Room();
    beside->least = Vector2{now_.x, 0};
    above->least = Vector2{1, now_.y};
    below->least = Vector2{1, isChosen_ ? screen_.y - now_.y - now_.height : 0};
    chatWindowContents->size = Vector2{now_.width, now_.height};
    chatWindowContents->Reposition();
}

void UIChatWindowSizeSetting::ShowStored() {
    const auto setting = StoredChat().Value();
    Rect wanted = place;
    // Both sizes must be above 0 to count as chosen; otherwise the default place is used.
    isChosen_ = setting.ChatWindowWidth > 0 && setting.ChatWindowHeight > 0;
    if (isChosen_)
        wanted = {setting.ChatWindowPosition.x, -setting.ChatWindowPosition.y,
                  static_cast<float>(setting.ChatWindowWidth), static_cast<float>(setting.ChatWindowHeight)};
    now_ = Within(wanted);
    ShowChat();
}

void UIChatWindowSizeSetting::FollowScreen() {
    // Starts from the stored place, not from now_, so a chat squeezed by a small screen gets its
    // size back when there is room again.
    if (screen_ != ScreenSize() || room_ != Room())
        ShowStored();
}

// ---- Changing them

void UIChatWindowSizeSetting::Begin() {
    const auto& chat = chatWindowContents->GetObject().Get<Widget>();
    // The size is taken from the widget, since what is laid out may differ from now_.
    changed_ = {now_.x, now_.y, static_cast<float>(chat.Width()), static_cast<float>(chat.Height())};
    chatWindowContents->GetObject().SetActive(false);
    GetObject().SetActive(true);
    ShowFrame();
}
void UIChatWindowSizeSetting::ShowFrame() {
    background->size = Vector2{changed_.width, changed_.height};
    background->Reposition();
    background->GetObject().SetLocalPosition(MiddleOf(changed_));
    sizeDragObject->SetLocalPosition(CornerOf(changed_));
}
void UIChatWindowSizeSetting::Finish() {
    GetObject().SetActive(false);
    chatWindowContents->GetObject().SetActive(true);
}

// Fingers move the frame and its corner.
void UIChatWindowSizeSetting::OnFrame() {
    // A drag is the difference from where ShowFrame last put things. Upwards is positive here, so
    // y is subtracted: pulling the corner down by 30 gives -30 and adds 30 to the height.
    const Vector2 moved = Vector2(background->GetObject().LocalPosition()) - MiddleOf(changed_);
    const Vector2 pulled = Vector2(sizeDragObject->LocalPosition()) - CornerOf(changed_);
    if (moved == Vector2{} && pulled == Vector2{})
        return;
    const Rect wanted{changed_.x + moved.x, changed_.y - moved.y, changed_.width + pulled.x,
                      changed_.height - pulled.y};
    changed_ = Within(wanted);
    // Puts frame and corner back on the fitted place, so the next frame measures from there even
    // if Within held the drag back.
    ShowFrame();
}

void UIChatWindowSizeSetting::OnClickOk() {
    now_ = changed_;
    isChosen_ = true;
    auto setting = StoredChat().Value();
    // y is stored negated, and ShowStored turns it back: 50 from the top is saved as -50.
    setting.ChatWindowPosition = {now_.x, -now_.y};
    setting.ChatWindowWidth = static_cast<int>(now_.width);
    setting.ChatWindowHeight = static_cast<int>(now_.height);
    StoredChat().SetValue(setting);
    Finish();
    ShowChat();
}
