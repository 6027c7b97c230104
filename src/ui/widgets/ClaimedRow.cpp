/*
 * Clears a row out of a list with position and alpha tweens on the cells themselves. RowsBelow
 * picks the cells that PullUp moves, both by local y, where smaller means lower. Reset stops these
 * tweens, so a cell can be filled again.
 */
#include "ClaimedRow.h"

#include <algorithm>

#include "engine/Tween.h"

std::vector<SceneObject*> ClaimedRow::RowsBelow(const SceneObject& row, const std::vector<SceneObject*>& cells) {
    std::vector<SceneObject*> below;
    std::copy_if(cells.begin(), cells.end(), std::back_inserter(below),
                 [&](const SceneObject* cell) { return cell->LocalPosition().y < row.LocalPosition().y; });
    return below;
}

static void MoveTo(SceneObject& cell, Vector3 place, float seconds) {
    TweenPosition::Begin(cell, seconds, place).method = Tween::Method::EaseIn;
}
void ClaimedRow::SlideOut(SceneObject& row, float seconds) {
    const auto width = static_cast<float>(row.Get<Widget>().Width());
    TweenAlpha::Begin(row, seconds, 0).method = Tween::Method::EaseIn;
    // Half of its own width is far enough, as the fade takes the same time and ends with the move.
    MoveTo(row, row.LocalPosition() + Vector3(width / 2, 0, 0), seconds);
}
void ClaimedRow::PullUp(const SceneObject& row, const std::vector<SceneObject*>& rowsBelow) {
    constexpr float kSeconds = 0.22f;
    float height = 0;  // between the row and the next one
    for (const SceneObject* cell : rowsBelow) {
        const float distance = row.LocalPosition().y - cell->LocalPosition().y;
        // The smallest distance wins, whatever the order of the cells: distances of 200 and 100
        // give 100. Zero stands for none seen yet.
        height = height ? std::min(height, distance) : distance;
    }
    for (SceneObject* cell : rowsBelow)
        MoveTo(*cell, cell->LocalPosition() + Vector3(0, height, 0), kSeconds);
}

// Restores the alpha but not the position: placing the cell is left to whoever lays out the list.
void ClaimedRow::Reset(SceneObject& cell) {
    if (auto* move = cell.Find<TweenPosition>())
        move->SetEnabled(false);
    if (auto* fade = cell.Find<TweenAlpha>()) {
        fade->SetEnabled(false);
        fade->Set(1);
    }
}
