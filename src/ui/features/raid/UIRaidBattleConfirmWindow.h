/*
 * Holds the widgets and handlers of the window that stands between touching a raid boss and
 * choosing a team. Widgets are bound by name, so each string must match an object of the layout.
 * Setup is the single public entry and fills boss_ and raid_; the private Show methods and OnFrame
 * work from those two, and each button handler leads on from there.
 */
#pragma once
#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ProgressBar;
class UIIcon;
class UIItemDataIcon;

namespace NorwendData {
struct RaidData;
}
namespace Norwend::Zoz {
class FieldObjectData;
}

// Before the boss of a raid, which the player has touched: whether he may fight it, and what that takes.
class UIRaidBattleConfirmWindow : public WindowBase {
public:
    void Setup(Norwend::Zoz::FieldObjectData& boss);

private:
    void OnClickClose() { Close(); }
    // With no second argument the lower label is cleared, so no earlier text stays in it.
    void Refuse(const std::string& main, const std::string& sub = "");
    void ShowJoins();
    void ShowTicket();
    void OnFrame() override;
    void OnClickRaidBattleStart();
    void OnClickHeal();
    void OnClickDisplayScoreBoard();
    void ChooseTeam();

    // These work in pairs, with one of each pair shown: active or refused, battle or heal, normal
    // or ticket labels.
    Bound<SceneObject> objActiveSet{"objActiveSet"}, objNonActiveSet{"objNonActiveSet"},
        objBattleActiveSet{"objBattleActiveSet"}, objHealActiveSet{"objHealActiveSet"},
        objBattleLabelNormalSet{"objBattleLabelNormalSet"}, objBattleLabelTicketSet{"objBattleLabelTicketSet"};
    Bound<UIIcon> raidActiveIcon{"raidActiveIcon"};
    Bound<ProgressBar> barActiveRaidHp{"barActiveRaidHp"};
    Bound<Label> labelActiveRaidName{"labelActiveRaidName"}, labelActiveRaidTime{"labelActiveRaidTime"},
        labelActiveRaidLimitTitle{"labelActiveRaidLimitTitle"}, labelActiveRaidLastCount{"labelActiveRaidLastCount"},
        labelActiveRaidNextCount{"labelActiveRaidNextCount"},
        labelActiveRaidLimitLastCount{"labelActiveRaidLimitLastCount"},
        labelActiveRaidLimitNextCount{"labelActiveRaidLimitNextCount"}, labelBeforeCurrency{"labelBeforeCurrency"},
        labelAfterCurrency{"labelAfterCurrency"}, labelUseTicket{"labelUseTicket"},
        labelNonMainInfo{"labelNonMainInfo"}, labelNonSubInfo{"labelNonSubInfo"};
    Bound<UIItemDataIcon> iconCurrency{"iconCurrency"};
    using Me = UIRaidBattleConfirmWindow;
    Handler onClickStart_{"OnClickRaidBattleStart", this, &Me::OnClickRaidBattleStart};
    Handler onClickHeal_{"OnClickHeal", this, &Me::OnClickHeal};
    Handler onClickScore_{"OnClickDisplayScoreBoard", this, &Me::OnClickDisplayScoreBoard};
    BackHandler onClickClose_{"OnClickClose", this, &UIRaidBattleConfirmWindow::OnClickClose};
    WhileShown screen_{this, {FieldMenuPart::HideFieldUIElements}};

    // The boss may be gone by the time a button is pressed, so test this before use, as ChooseTeam
    // does.
    Ref<Norwend::Zoz::FieldObjectData> boss_;
    // Null until Setup finds the raid; OnFrame does nothing while it is.
    Ptr<const NorwendData::RaidData> raid_;
};
