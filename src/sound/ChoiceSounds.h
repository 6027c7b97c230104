#pragma once

// What is heard when the player orders or narrows a list: its menu closes, and the choice is taken.
void PlayChoiceSounds();
