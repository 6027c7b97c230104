#pragma once
#include "Members.h"

// Layouts write the values of the engine's enumerations by their names, in any case: "pivot=topleft". False when the
// setting is of another kind, or has no such value.
bool ParseName(const SettingMember& setting, std::string_view name);
