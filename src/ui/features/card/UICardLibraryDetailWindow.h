/*
 * Declares the detail window of the card collection and the view inside it that lists where a card
 * is found. The window keeps its own copy of the displayed list and an index into it; the entry
 * shown, the paging buttons and the blessings all follow from these. UICardAcquisition knows
 * nothing of the list and is given just the codes it needs.
 */
#pragma once
#include "UICardLibraryTableCell.h"
#include "masterdata/Rows.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/WindowBase.h"

class CardBlessingIcon;
class Label;
class ScrollView;
class Toggle;
class UIMaterialLibraryHabitatWarpPoint;
class UIWaitingPresents;

// Where a card is found.
class UICardAcquisition : public NorwendBehaviour {
public:
    // The message is seen when there are no places.
    Bound<SceneObject> emptyWarningMessageObject{"emptyWarningMessageObject"}, table{"table"};
    Bound<ScrollView> scrollView{"scrollView"};
    Template<UIMaterialLibraryHabitatWarpPoint> warpPointCell{"warpPointCell"};
    void Set(std::uint64_t code, std::uint32_t rarity, std::uint32_t personCode = 0);  // who is looked for there

private:
    CellList<UIMaterialLibraryHabitatWarpPoint> places_;
};

// A card of the collection: what it says, what blessings it may have, where it comes from. It turns the pages of the
// list that the collection shows.
class UICardLibraryDetailWindow : public WindowBase {
public:
    using Entry = UICardLibraryTableCell::Entry;
    using Entries = std::vector<Entry>;

    static void Open(const Entry& data, const Entries& displayingList);
    // Also called on an open window, when the picture has moved on to another card.
    void Initialize(const Entry& data, const Entries& displayingList);
    bool ExistPrevCard() const { return currentIndex_ > 0; }
    // The first check matters: with an index of -1 the second would hold for any list that isn't
    // empty.
    bool ExistNextCard() const { return currentIndex_ >= 0 && currentIndex_ + 1 < static_cast<int>(list_.size()); }

private:
    using WindowBase::Open;
    void Setup();
    void SetBlessingText(std::size_t variation);
    // -1 or 1; does nothing at either end.
    void Turn(int step);
    void OnClickPrev() { Turn(-1); }
    void OnClickNext() { Turn(1); }
    void OnClickSelectBlessingToggle();
    void OnClickShowIllust(const Entry& entry);
    void OnChange(Ptr<const NorwendData::CardData> card);
    void OnClickClose() { Close(); }

    Bound<SceneObject> rootContainer{"rootContainer"};
    Bound<Label> cardNameLabel{"cardNameLabel"}, cardDescriptionLabel{"cardDescriptionLabel"},
        howToGetDescriptionLabel{"howToGetDescriptionLabel"}, mainBlessingNameLabel{"mainBlessingNameLabel"},
        mainBlessingDescriptionLabel{"mainBlessingDescriptionLabel"};
    Bound<UICardLibraryTableCell> cardCell{"cardCell"};
    Bound<SceneObject> prevButtonRoot{"prevButtonRoot"}, nextButtonRoot{"nextButtonRoot"};
    BoundList<::Toggle> selectBlessingGroup{"selectBlessingGroup", 4};  // one for each blessing that the card may have
    // In step with the toggles: the same index means the same blessing.
    BoundList<CardBlessingIcon> cardBlessingIcons{"cardBlessingIcons", 4};
    Bound<UICardAcquisition> cardAcquisitionView{"cardAcquisitionView"};
    Bound<UIWaitingPresents> presents{"presents"};

    Handler onClickPrev_{"OnClickPrev", this, &UICardLibraryDetailWindow::OnClickPrev, Absent};
    Handler onClickNext_{"OnClickNext", this, &UICardLibraryDetailWindow::OnClickNext, Absent};
    Handler onClickBlessing_{"OnClickSelectBlessingToggle", this,
                             &UICardLibraryDetailWindow::OnClickSelectBlessingToggle, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &UICardLibraryDetailWindow::OnClickClose};

    // The entry that is seen; it may be missing from list_.
    Entry data_;
    Entries list_;
    // Place of data_ in list_, or -1 if it isn't there.
    int currentIndex_ = -1;
    // Those of the present card, in the order of the toggles; Setup replaces them for each card.
    Norwend::Zoz::Rows<NorwendData::CardBlessingData> blessings_;
};
