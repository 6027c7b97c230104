/*
 * Declares the list of other players' offers for one beast, the cell for an offer and the
 * TradeOffer that passes between them. The window keeps the full list and gives the table filtered
 * copies. A cell reports a click through its public callback, so it needs to know nothing about
 * the window.
 */
#pragma once
#include "models/character/CharacterInventoryInfo.h"
#include "models/character/CharacterTradeModel.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class TradeCountdown;
class UIFilterButton;
class UIItemDataIcon;

// An offer of another player: the beast that he wants.
struct TradeOffer {
    Norwend::Models::CharacterTradeModel::Offer offer;
    // Built from the master data for display, not taken from an inventory. The cell dereferences
    // both this and its Data, so neither may be null.
    Shared<Norwend::Models::CharacterInventoryInfo> wanted;
};

class UICharacterTradeRequestCell : public NorwendBehaviour {
public:
    // The window sets this before it calls Setup on the cell.
    Callback<const TradeOffer&> OnChosen;
    void Setup(const TradeOffer& offer);

private:
    void OnClickCell();
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> sellerNameLabel{"sellerNameLabel"};
    Bound<TradeCountdown> limitTime{"limitTime"};
    Handler onClickCell_{"OnClickCell", this, &UICharacterTradeRequestCell::OnClickCell, Absent};
    TradeOffer offer_;
};

// Who offers a certain beast, and what he wants for it.
class UICharacterTradeRequestWindow : public WindowBase {
public:
    using Character = Ptr<const NorwendData::CharacterData>;
    void Setup(std::uint32_t eventCode, Character target);

private:
    using Model = Norwend::Models::CharacterTradeModel;

    void OnShown() override;
    void OnOffers(const std::vector<Model::Offer>& offers);
    std::vector<TradeOffer> Passing() const;
    void Show(std::vector<TradeOffer> offers);
    void OnChosen(const TradeOffer& offer);
    void OnClickOpenFilter();
    void OnFilterClosed(WindowBase& window);
    void OnClickClose() { Close(); }

    Bound<CarouselTableView> tableView{"tableView"};
    Template<UICharacterTradeRequestCell> cellPrefab{"cellPrefab"};
    Bound<UIFilterButton> filterButton{"filterButton"};
    Bound<SceneObject> emptyMessage{"emptyMessage", Absent};
    using Me = UICharacterTradeRequestWindow;
    Handler onClickFilter_{"OnClickOpenFilter", this, &Me::OnClickOpenFilter, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::uint32_t eventCode_ = 0;
    // Also handed on to the negotiation, as the beast that the player would get.
    Character target_;                // who is looked for
    // Holds the offers before filtering, so a changed filter needs no new request.
    std::vector<TradeOffer> offers_;  // those that end first in front
    TableRows<TradeOffer, UICharacterTradeRequestCell> rows_;
};
