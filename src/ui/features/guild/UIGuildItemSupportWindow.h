#pragma once
#include "UIGuildItemSupportCell.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class PopupList;
class Toggle;

// What the player can ask his guild for, by kinds; materials by their rarity and anima by the species of their beasts.
class UIGuildItemSupportWindow : public WindowBase {
public:
    void Open() override;

private:
    enum Group { Recommended, EquipMaterial, Rune, NorwendMaterial, Anima };
    void OnShown() override;
    void TellUnlocked();
    void OnChangeGroup();
    void Show(Group group);
    void ShowItems();
    int Choice() const;
    void Choose(int choice);
    int Choices() const;
    void OnChangeChoice();
    void OnScreenDragged(SceneObject* start, SceneObject* hover, Vector2 delta);
    void OnScreenPressed(SceneObject* ui, bool pressed);
    void OnCilckArrowLeft() { Choose(Choice() - 1); }
    void OnCilckArrowRight() { Choose(Choice() + 1); }
    void OnCilckCharaFilter();
    void OnClickNameSearch();
    void OnClickClose();

    BoundList<Toggle> tabs{"tabs", 5};  // in the order of Group
    Bound<SceneObject> filterRoot{"filterRoot"}, charaFilterButton{"charaFilterButton"},
        nameSearchButton{"nameSearchButton"};
    Bound<PopupList> filterPopup{"filterPopup"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<UIGuildItemSupportCell> inventoryCell{"inventoryCell"};
    using Me = UIGuildItemSupportWindow;
    Handler onChangeGroup_{"OnChangeGroup", this, &Me::OnChangeGroup, Absent},
        onChangeChoice_{"OnChangeChoice", this, &Me::OnChangeChoice, Absent},
        onLeft_{"OnCilckArrowLeft", this, &Me::OnCilckArrowLeft, Absent},
        onRight_{"OnCilckArrowRight", this, &Me::OnCilckArrowRight, Absent},
        onFilter_{"OnCilckCharaFilter", this, &Me::OnCilckCharaFilter, Absent},
        onSearch_{"OnClickNameSearch", this, &Me::OnClickNameSearch, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    Group currentGroupType = Recommended;
    bool dragCheckFlag = false;  // a finger has begun on the list, and not turned it yet
    TableRows<GuildItemSupportData, UIGuildItemSupportCell> rows_;
};
