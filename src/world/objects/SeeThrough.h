#pragma once
#include <vector>

#include "engine/Maths.h"

class NorwendObjectData;

// Fades an object while some of it is between the camera and whom that looks at. Half its breadth and length count. A
// large one would be a ghost all over the picture: it goes, also where it only fills the lower part of that. `others`
// stand near him, and are seen, too.
void LetPlayerBeSeen(const NorwendObjectData& object, float breadth, float length, bool isLarge = false,
                     const std::vector<Vector3>& others = {});
