#pragma once
#include "UIGuildItemSupportCell.h"
#include "models/character/CharacterInventoryInfo.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class PopupList;
class Toggle;

// One of the player's characters, whose equipment needs materials.
class UIGuildItemSupportFilterCharaCell : public NorwendBehaviour {
public:
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;
    void Setup(const Character& character, bool isChosen, const Callback<const Character&>& onClick);

private:
    void onClickCell() { OnClickCellEvent(characterInventoryInfo); }
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<SceneObject> chosenMark{"chosenMark"};
    Handler onClickCell_{"onClickCell", this, &UIGuildItemSupportFilterCharaCell::onClickCell, Absent};
    Character characterInventoryInfo;
    Callback<const Character&> OnClickCellEvent;
};

// What the guild can be asked for to make the equipment of one character.
class UIGuildItemSupportFilterWindow : public WindowBase {
public:
    void Open() override;

private:
    using Character = UIGuildItemSupportFilterCharaCell::Character;
    enum PopupType { hero, beast };
    void OnChangeFilterType();
    void OnChangeFilterSpecies();
    void ShowSpecies();
    void ShowCharaList();
    void DrawCharaList(bool fromStart);
    void SetEquipMaterialList(const Character& character);
    void OnClickClose() { Close(); }

    BoundList<Toggle> types{"types", 2};  // in the order of PopupType
    Bound<PopupList> speciesPopupList{"speciesPopupList"};
    Bound<CarouselTableView> charaTableView{"charaTableView"}, itemTableView{"itemTableView"};
    Bound<SceneObject> charaEmptyLabel{"charaEmptyLabel"}, itemEmptyLabel{"itemEmptyLabel"};
    Template<UIGuildItemSupportFilterCharaCell> CharaCell{"CharaCell"};
    Template<UIGuildItemSupportCell> inventoryCell{"inventoryCell"};
    using Me = UIGuildItemSupportFilterWindow;
    Handler onType_{"OnChangeFilterType", this, &Me::OnChangeFilterType, Absent};
    Handler onSpecies_{"OnChangeFilterSpecies", this, &Me::OnChangeFilterSpecies, Absent};
    BackHandler onClickClose_{"OnClickClose", this, &Me::OnClickClose};

    std::vector<Character> characterList;
    Character chosen_;
    TableRows<Character, UIGuildItemSupportFilterCharaCell> characters_;
    TableRows<GuildItemSupportData, UIGuildItemSupportCell> items_;
};
