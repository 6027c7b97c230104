#pragma once
#include <vector>

#include "engine/SceneObject.h"

// How a row leaves its list once the player has claimed what it is worth: it slides out, and those below it move up.
// Whoever lets it do so shows the list anew afterwards, and calls Reset for each cell that he fills.
namespace ClaimedRow {

std::vector<SceneObject*> RowsBelow(const SceneObject& row, const std::vector<SceneObject*>& cells);
void SlideOut(SceneObject& row, float seconds);
void PullUp(const SceneObject& row, const std::vector<SceneObject*>& rowsBelow);  // into its place
void Reset(SceneObject& cell);

}  // namespace ClaimedRow
