/*
 * Writes a level on a label and hangs it over one of several squares. Set puts the squares in the
 * order in which they are tried; FindSquare goes through them until the label fits and moves the
 * one it found to the front, so the label doesn't jump about between calls.
 */
#include "UINorwendFacilityBoardsInfo.h"

#include <algorithm>

#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "ui/widgets/UIModelView.h"
#include "ui/windows/FreeRoom.h"

COMPONENT(UINorwendFacilityBoardsInfo);

// The middle one is tried first.
void UINorwendFacilityBoardsInfo::Set(std::uint32_t level, const Squares& squares, const UIModelView& view) {
    levelLabel->text = FormatText("Opens at wagon Lv. {0}", level);
    TargetCamera = view.GetCamera();
    squares_ = squares;
    // Squares 0 1 2 3 4 become 2 3 4 0 1.
    std::rotate(squares_.begin(), squares_.begin() + static_cast<std::ptrdiff_t>(squares_.size() / 2), squares_.end());
}

void UINorwendFacilityBoardsInfo::FindSquare(const std::function<bool(const Rect& place)>& take) {
    constexpr Vector2 kMargin{20, 8};
    const Vector2 size = levelLabel->PrintedSize() + kMargin;
    const auto isSeen = [screen = FreeRoom::ScreenOf(GetObject())](const Rect& place) {
        return FreeRoom::WayInside(place, screen) == Vector2();
    };
    const auto found = std::ranges::find_if(squares_, [&](const Ref<SceneObject>& square) {
        TargetObject = square;
        const auto middle = PlaceOver(UIHeight);
        const Rect place = middle ? Rect{middle->x - size.x / 2, middle->y - size.y / 2, size.x, size.y} : Rect{};
        // The caller is asked last, so it isn't offered a place that is off the screen.
        return middle && isSeen(place) && take(place);
    });
    // Just the found one moves: A B C D with C found becomes C A B D.
    if (found == squares_.end())
        TargetObject = nullptr;
    else
        std::rotate(squares_.begin(), found, found + 1);
}
