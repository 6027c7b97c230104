#pragma once

// Leads the player through his first battle.
struct NorwendBattleTutorialManager {
    static void Initialize();          // he is there
    static void UnInitializeManager();  // the battle is over, of whatever kind it was
};
