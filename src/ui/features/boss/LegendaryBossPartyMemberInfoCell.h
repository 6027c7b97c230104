#pragma once
#include "LegendaryBossDisplayFormationInfo.h"
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"

class Button;
class Label;
class UIIcon;
class UIItemDataIcon;

// A place in the party against a boss: who has it, whom he brings, and whether he is ready.
class LegendaryBossPartyMemberInfoCell : public NorwendBehaviour {
public:
    using Info = LegendaryBossDisplayFormationInfo;
    Callback<> onReady, onChangeFormation;  // the player's own place only

    // False when his team breaks the rules of the battle (0: there are none).
    bool SetUpCell(const Info& teamInfo, std::uint64_t regulationCode);
    void SetUpEmptyCell(bool isFree = true);  // else nobody can come there

private:
    void ShowGuild(const Info& teamInfo);
    bool ShowFormation(const Info& teamInfo, std::uint64_t regulationCode);
    void OnClickReadyButton() { onReady(); }
    void OnClickChangeFormationButton() { onChangeFormation(); }

    Bound<SceneObject> characterCellObj{"characterCellObj"}, characterEmptyObj{"characterEmptyObj"},
        isLeaderSprObj{"isLeaderSprObj"}, readyButtonObj{"readyButtonObj"}, formationInfoRoot{"formationInfoRoot"};
    Bound<Label> characterLvLabel{"characterLvLabel"}, characterNameLabel{"characterNameLabel"},
        characterGuildNameLabel{"characterGuildNameLabel"}, readyButtonLabel{"readyButtonLabel"},
        statusLabel{"statusLabel"}, formationNameLabel{"formationNameLabel"},
        formationLevelLabel{"formationLevelLabel"};
    Bound<Button> changeFormationButton{"changeFormationButton"};
    Bound<UIIcon> guildFlagIcon{"guildFlagIcon"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    BoundList<UIItemDataIcon> formationMemberIcon{"formationMemberIcon", 6};
    Bound<SceneObject> formationWarning{"formationWarning"};
    Handler onClickReady_{"OnClickReadyButton", this, &LegendaryBossPartyMemberInfoCell::OnClickReadyButton},
        onClickFormation_{"OnClickChangeFormationButton", this,
                          &LegendaryBossPartyMemberInfoCell::OnClickChangeFormationButton};
};
