#pragma once
#include <vector>

#include "engine/Maths.h"

class NorwendObjectData;

// Fades an object while some of it is between the camera and whom that looks at. Half its breadth and length count. All
// of a large one goes where it would fill the picture, also a lower corner beside him. `others` stand near him, and
// are seen, too.
void LetPlayerBeSeen(const NorwendObjectData& object, float breadth, float length, bool isLarge = false,
                     const std::vector<Vector3>& others = {});
