#pragma once

// Characters, movements, effects and sounds for whatever neither the program nor a bundle brings. They are plain, but
// they have the bones, the names and the lengths that the game looks for and waits for. Called once, at the start.
void AddStandIns();

// A picture for each icon and banner. Tests go without: they look at what a missing one does.
void AddIconStandIns();
