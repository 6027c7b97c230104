#pragma once
#include <vector>

#include "Maths.h"

// A value over time: a line through points of time and value, in a layout "0/1,60/0.5". Its ends go on for ever.
using Curve = std::vector<Vector2>;
float ValueAt(const Curve& curve, float time, float ofNone);
