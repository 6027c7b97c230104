#pragma once
#include <optional>

class NorwendObjectData;

// Who stands before the player lets him be seen.
namespace SeeThrough {

inline constexpr float kFaded = 0.3f;  // what is left of it then

// How far from the camera it hides whom that looks at: half its breadth and length count. None: it stands beside him.
std::optional<float> HidesPlayerAt(const NorwendObjectData& object, float breadth, float length);
void Fade(const NorwendObjectData& object, float alpha);

}  // namespace SeeThrough
