/*
 * Declares the part that founds a party from the chosen settings, with the player himself shown as
 * its first member.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class UIFieldPartyMemberInfo;
class UIFieldPartySettings;

// Founds a party.
class UIFieldPartyPartCreate : public NorwendBehaviour {
private:
    void OnShown() override;
    void OnHidden() override;
    void OnClickCreateParty();
    Routine IECreateParty();
    void OnClickHelpUri();

    Bound<UIFieldPartySettings> settings{"settings"};
    Bound<UIFieldPartyMemberInfo> charaInfo{"charaInfo", Absent};  // the player, who will lead it
    // On while the server is asked; OnClickCreateParty refuses as long as it is active.
    Bound<SceneObject> frontFilterObj{"frontFilterObj"};
    Setting<std::string> helpUri{"helpUri"};
    Handler onCreate_{"OnClickCreateParty", this, &UIFieldPartyPartCreate::OnClickCreateParty};
    Handler onHelp_{"OnClickHelpUri", this, &UIFieldPartyPartCreate::OnClickHelpUri};
    // The first OnShown clears it, so the default options are set just once.
    bool isFirst_ = true;  // nothing was chosen yet
};
