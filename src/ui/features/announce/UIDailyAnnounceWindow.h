#pragma once
#include "core/WindowIndex.h"
#include "ui/widgets/CellList.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class ScrollView;
class UIIcon;

namespace Norwend::Models {
struct ItemAnnouce;
}

// Something that the player has been given.
class UIDailyAnnounceItemCell : public NorwendBehaviour {
public:
    void Setup(const Norwend::Models::ItemAnnouce& item);

private:
    Bound<UIIcon> icon{"icon"};
    Bound<Label> itemNameLabel{"itemNameLabel"}, messageLabel{"messageLabel"}, quantityLabel{"quantityLabel"};
};

// What the player is told once a day: a text, or what he has been given.
class UIDailyAnnounceWindow : public WindowBase {
public:
    void SetInformationText(const std::string& text);
    void SetItemAnnouncement(const std::vector<Norwend::Models::ItemAnnouce>& items);

private:
    void ShowKind(bool isText);
    void OnClickClose() { Close(); }

    Bound<ScrollView> scrollView{"scrollView"};
    Bound<Label> announceTitleLabel{"announceTitleLabel"}, itemAnnounceTitleLabel{"itemAnnounceTitleLabel"},
        announceText{"announceText"};
    Bound<SceneObject> contentContainer{"contentContainer"}, itemContainer{"itemContainer"},
        itemAnnounceTable{"itemAnnounceTable"};
    Template<UIDailyAnnounceItemCell> itemAnnounceCellTemplate{"itemAnnounceCellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIDailyAnnounceWindow::OnClickClose};
    WhileShown screen_{this, {WindowIndex::ColosseumMenu}};
    CellList<UIDailyAnnounceItemCell> cells_;
};
