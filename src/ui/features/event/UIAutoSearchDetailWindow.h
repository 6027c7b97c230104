/*
 * Declares the preview window of an automatic search, with a lineup for each kind of find and a
 * cell for each possible one. The window holds two lineups of the same type, and Show takes the
 * lottery code that decides what a lineup lists in its own carousel table. A click on start and a
 * click on close each come in through a handler, and the latter simply closes the window.
 */
#pragma once
#include "core/WindowIndex.h"
#include "masterdata/AutoSearchLotteryData.h"
#include "masterdata/Rows.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;
class UITeamCells;

// Something that a search may find.
class UIAutoSearchDetailCell : public NorwendBehaviour {
public:
    void Setup(const NorwendData::AutoSearchLotteryData& data);

private:
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> pickupObject{"pickupObject"};
};

// All of one kind that it may find; nothing is seen where there is none.
class UIAutoSearchLineup : public NorwendBehaviour {
public:
    void Show(std::uint32_t lotteryCode);

private:
    Bound<Label> numLabel{"numLabel"};
    Bound<CarouselTableView> table{"table"};
    Template<UIAutoSearchDetailCell> cellTemplate{"cellTemplate"};
    // The rows and their cells are kept here, one set for each lineup, so the items and the beasts
    // of the window never share a table.
    TableRows<NorwendData::AutoSearchLotteryData, UIAutoSearchDetailCell> rows_;
};

// What the player's team would find here while he is away, and its way out.
class UIAutoSearchDetailWindow : public WindowBase {
private:
    void OnShown() override;
    void ShowRates(std::uint32_t power);
    void OnClickStartAutoSearch();
    void OnClickClose() { Close(); }

    Bound<Label> areaNameLabel{"areaNameLabel"}, getGoldLabel{"getGoldLabel"}, getExpLabel{"getExpLabel"},
        tryBeastCatchRatioLabel{"tryBeastCatchRatioLabel"}, tryItemCatchRatioExpLabel{"tryItemCatchRatioExpLabel"},
        partyBattlePowerLabel{"partyBattlePowerLabel"};
    Bound<UITeamCells> formation{"formation"};
    // Both are the same component bound to different objects of the layout; they differ only in
    // what they are told to show.
    Bound<UIAutoSearchLineup> items{"items"}, beasts{"beasts"};
    using Me = UIAutoSearchDetailWindow;
    Handler onClickStart_{"OnClickStartAutoSearch", this, &Me::OnClickStartAutoSearch};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};
    WhileShown screen_{this,
                       {ScreenState::EffectBlur, WindowIndex::GameMenu, FieldMenuPart::HideFieldUIElements,
                        FieldMenuPart::ForceCloseFieldMenuBar, FieldMenuPart::SwitchHomeButton}};
};
