#pragma once
#include "engine/Component.h"

// On the stalls of markets: whoever taps one means the nearest person with the sign of a shop.
class Stall : public Component {};
