#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/ParameterLimit.h"
#include "models/formation/BattleFormation.h"
#include "ui/features/formation/TeamPlaceMark.h"

class HoldPressButton;
class Label;
class ProgressBar;
class Sprite;
class UIElementIcon;
class UIItemDataIcon;

// A place of a team, empty or with who stands there. While the team is edited it says what a tap would do.
class UITeamFormationCell : public NorwendBehaviour {
public:
    using Slot = Norwend::Models::BattleFormationSlot;
    using Status = TeamPlaceMark::Status;

    Bound<SceneObject> character{"character"}, baseObject{"baseObject"};  // one of them is seen
    Bound<SceneObject> spriteplusObject{"spriteplusObject", Absent};      // somebody may come here
    Bound<UIItemDataIcon> uiIcon{"uiIcon"};
    Bound<UIElementIcon> elementIcon{"elementIcon", Absent};
    Bound<TeamPlaceMark> mark{"mark"};
    Bound<SceneObject> mercenaryFrame{"mercenaryFrame", Absent}, legendFrame{"legendFrame", Absent},
        noHpObject{"noHpObject", Absent}, statusDownObject{"statusDownObject", Absent},
        formationEffectFrame{"formationEffectFrame", Absent}, bonusObject{"bonusObject", Absent};
    Bound<Label> frontLabel{"frontLabel", Absent}, eventStaminaLabel{"eventStaminaLabel", Absent};
    Bound<Sprite> staminaStatusMask{"staminaStatusMask", Absent};
    Bound<ProgressBar> hpBar{"hpBar", Absent};
    Bound<HoldPressButton> holdPressButton{"holdPressButton", Absent};

    int Index = 0;  // counted from 0
    Slot SlotInfo;
    Callback<int> OnClickCellEvent;

    struct Options {
        bool isLeader = false;
        bool hidesPlus = false;    // nobody else may come
        bool showsStamina = true;  // the tired are marked
        NorwendData::ParameterLimit parameterLimit{};
    };
    void SetUp(int index, const Slot& slot, const Options& options);
    void SetStatus(Status status) { mark->Show(status); }
    void SetupFrontLabel(const std::string& text);  // empty: none
    void SetupHp(float value);                      // 0 to 1
    void ShowNoHpMask(bool active);
    void ShowEventStamina(const std::string& text);
    void ShowArrow(int arrowState);
    void ShowFormationEffect();  // for a moment

private:
    void OnShown() override;
    void OnHidden() override;
    void ShowIcon(const Options& options);
    void ShowStamina();
    Routine FollowStamina();
    void ShowCharacterInfo();
    void OnClickCell() { OnClickCellEvent(Index); }
    Handler onClickCell_{"OnClickCell", this, &UITeamFormationCell::OnClickCell, Absent};

    NorwendData::ParameterLimit parameterLimit_;
    bool showsStamina_ = false;
    RoutineHandle stamina_;
};
