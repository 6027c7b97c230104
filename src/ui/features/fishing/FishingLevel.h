#pragma once

class Label;
class ProgressBar;

// How far the player has come on his level of fishing: as a number, and as a part of the way to the next one.
void ShowFishingExperience(Label& rate, ProgressBar& bar);
