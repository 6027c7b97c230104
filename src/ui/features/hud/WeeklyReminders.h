#pragma once
#include "engine/Routine.h"

class UINorwendAlertDuvar;

// What the player could still do this week, one thing at a time: to be reborn, the memories, the tower, the bosses.
// Duvar speaks of each once, until it is new again, and of one of them in half a day.
Routine RemindWeeklyContent(Ref<UINorwendAlertDuvar> duvar);
