#pragma once
#include "core/NorwendBehaviour.h"
#include "ui/windows/ScreenHold.h"

// Leads the player through his first battle: somebody explains how to drive, then a line on the ground leads him to a
// place, and on to an area that he conquers.
class NorwendBattleTutorialManager : public NorwendBehaviour {
public:
    static void Initialize();           // he is there
    static void UnInitializeManager();  // the battle is over, of whatever kind it was
    static void Agree();                // the player wants to be taught, before his first battle

private:
    void OnShown() override;
    void OnHidden() override;
    void OnRoundStart();
    Routine TeachAll();
    Routine Teach();
    Routine PracticeDriving();
    static void ShowControls(bool on);          // by rings around them
    static void ShowAim(const char* key = "");  // what he shall do next
    Routine PlayDrama(int code, int index);
    Routine AskForPractice();
    void SetLine(Vector3 target);
    void ClearLine();

    static inline Ref<NorwendBattleTutorialManager> instance_;
    ScreenHold screen_;
    bool practices_ = false, isTeaching_ = false, isAsking_ = false;
};
