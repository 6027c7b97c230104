#pragma once
#include "engine/OrNull.h"

class Sprite;

// Colours a picture by how tired somebody is who has this much of his stamina, from 0 to 1. Who isn't has no mask.
void ShowStaminaMask(OrNull<Sprite> mask, float stamina);
