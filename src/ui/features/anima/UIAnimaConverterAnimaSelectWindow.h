#pragma once
#include "masterdata/Views.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Label;
class UIItemDataIcon;

// One place in the list: a character's anima, the heading of a species, or nothing.
class UIAnimaConverterAnimaCell : public NorwendBehaviour {
public:
    using Item = NorwendData::INorwendItemData;
    struct CellContainer {
        Item animaInfo{};
        bool isNumOk = true;  // the player has enough of them
        std::string headerTitle{};
    };
    void Setup(const CellContainer& container, const Callback<const Item&>& onSelectedCharacter);

private:
    void OnClickCharacterCell();
    void OnClickFilter();

    Bound<SceneObject> content{"content"};
    Bound<UIItemDataIcon> icon{"icon"};
    Bound<Label> nameLabel{"nameLabel"}, headerLabel{"headerLabel"};
    Bound<SceneObject> filter{"filter"};  // lies over those that can't be chosen
    Handler onClickCharacterCell_{"OnClickCharacterCell", this, &UIAnimaConverterAnimaCell::OnClickCharacterCell,
                                  Absent},
        onClickFilter_{"OnClickFilter", this, &UIAnimaConverterAnimaCell::OnClickFilter, Absent};
    Item item_;
    Callback<const Item&> onSelected_;
};

// Whose anima are given away, or wanted: those of one rarity, by species.
class UIAnimaConverterAnimaSelectWindow : public WindowBase {
public:
    using Cell = UIAnimaConverterAnimaCell;
    using OnSelected = Callback<const Cell::Item&>;

    // `selectCode`: who stands on the other side, by base code.
    void Setup(const OnSelected& onSetChara, std::uint32_t animaRarity, std::uint32_t animaCount, bool isBefore,
               std::uint64_t selectCode);

    struct Owned {
        std::string whose;
        std::uint32_t count = 0;
    };
    static Owned MostOwned(std::uint32_t rarity);  // of one character, among those that can be given away

private:
    void OnLateFrame() override;
    void Arrange();
    void OnShown() override;
    void OnHidden() override;
    void OnSelectedCharacter(const Cell::Item& item);
    void OnClickClose() { Close(); }

    Bound<SceneObject> noAnimaLabelObj{"noAnimaLabelObj"};
    Bound<CarouselTableView> tableView{"tableView"};
    Template<Cell> cellTemplate{"cellTemplate"};
    BackHandler onClickClose_{"OnClickClose", this, &UIAnimaConverterAnimaSelectWindow::OnClickClose};
    WhileShown screen_{
        this, {ScreenState::EffectBlur, FieldMenuPart::HideFieldUIElements, FieldMenuPart::ForceCloseFieldMenuBar}};

    std::vector<std::pair<std::int32_t, std::vector<Cell::CellContainer>>> species_;
    int columns_ = 0;  // that they were arranged for
    TableRows<Cell::CellContainer, Cell> rows_;
    OnSelected onSetCharacter_;
};
