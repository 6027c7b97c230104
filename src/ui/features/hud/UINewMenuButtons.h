#pragma once
#include <set>

#include "core/NorwendBehaviour.h"
#include "engine/Routine.h"

// Tells over the field what each button is for that the game menu has from now on.
class UINewMenuButtons : public NorwendBehaviour {
public:
    // Whoever has pressed a button is told of the others only.
    static void Forget(const char* textKey);

private:
    struct MenuButton {
        const char *flag, *name, *text;
    };
    void OnShown() override;
    void Note();
    Routine Tell();
    void TellOfUntold() const;

    static const MenuButton kButtons[];
    std::set<const MenuButton*> hidden_, new_;  // so far; which nobody has told of yet
    std::set<const MenuButton*> untold_;        // which the last news were about
    RoutineHandle telling_;
};
