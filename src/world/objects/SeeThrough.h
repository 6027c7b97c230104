#pragma once

class NorwendObjectData;

// Whatever stands between the camera and whom that looks at lets him be seen: all of it fades that is nearer to the
// camera than `close`, since it would fill the picture. Half its breadth and length count.
void LetPlayerBeSeen(const NorwendObjectData& object, float breadth, float length, float close = 0);
