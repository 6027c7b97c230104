#pragma once
#include <string>
#include <vector>

#include "engine/Maths.h"

class Label;
class SceneObject;

namespace LayoutCheck {

// What a player would complain of in a window that is open: texts and controls that lie over each other or can't be
// read, and whatever is cut off or lies outside of the screen, pictures too. Below an object with the tag "Overlaps" it
// is meant so.
std::vector<std::string> Problems(const SceneObject& window);

// Brings all boxes up to date. Labels tell of a new text when they are drawn, which happens without a display only for
// pictures.
void Arrange(const SceneObject& top);

Rect Common(const Rect& a, const Rect& b);
Rect PrintedRect(const Label& label);  // where the letters are, within a label that may be larger

}  // namespace LayoutCheck
