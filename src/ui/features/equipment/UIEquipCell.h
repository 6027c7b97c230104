/*
 * Declares the cell for one piece of equipment, which other cells extend. SetUp stores the piece,
 * the character and the slot, and a click passes the piece and slot on together with the cell's
 * number. The value rows are tied to kStats by position, so the array and the label groups have to
 * be changed together.
 */
#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/STATUS.h"
#include "models/equipment/EquipmentInventoryInfo.h"

class Label;
class Sprite;
class UIItemDataIcon;

namespace Norwend::Models {
// A declaration is enough because the cell holds the character through Shared; code that uses its
// members has to include the full header.
class CharacterInventoryInfo;
}

// A piece of equipment with its values, and how much more or less they would be.
class UIEquipCell : public NorwendBehaviour {
public:
    using Equipment = Shared<Norwend::Models::EquipmentInventoryInfo>;
    using Character = Shared<Norwend::Models::CharacterInventoryInfo>;
    using OnTap = Callback<const Equipment&, int, std::uint8_t>;  // the piece, the cell's number, the slot

    struct StatusLabels {  // in the order of kStats
        Bound<Label> value{"value"}, added{"added", Absent};
        Bound<Sprite> arrow{"arrow", Absent};
    };
    // The position decides which row shows a value: ATK is at 1 and so uses the second group. The
    // length of stats comes from this array, now seven.
    static constexpr NorwendData::STATUS kStats[] = {
        NorwendData::STATUS::MAX_HP, NorwendData::STATUS::ATK, NorwendData::STATUS::DEF, NorwendData::STATUS::MATK,
        NorwendData::STATUS::MDEF,   NorwendData::STATUS::AGI, NorwendData::STATUS::INT};

    // Nothing in this class sets it after the start; whoever owns several cells has to number them
    // to tell their taps apart.
    int equipCellNo = 0;
    OnTap onTapChangeEquipment, onTapLimitBreak;

    // SetUpByEquipmentBoard calls this too, with slot 0, so an override also takes effect there.
    virtual void SetUp(const Equipment& equipInfo, const Character& characterInfo, std::uint8_t slot);
    // With what would grow by new runes.
    void SetUpByEquipmentBoard(const Equipment& equipInfo, const Character& characterInfo,
                               const std::optional<NorwendData::ArmorParam>& newArmorParam);
    void SetCharacterParameterLabel(const NorwendData::ArmorParam& param);
    void SetEquipmentParameterLabel(const NorwendData::ArmorParam& param);  // with signs and colours
    void HideEquipmentParameterLabel();
    void HideRowsWithout(std::initializer_list<NorwendData::ArmorParam> params);  // values that none of them has
    // Refers to the member itself, so it shows another piece after the next SetUp; copy it to keep
    // the old one.
    const Equipment& equipInfo() const { return equipInfo_; }

protected:
    virtual void OnClickChangeEquipment() { onTapChangeEquipment(equipInfo_, equipCellNo, slot_); }
    virtual void OnClickLimitBreak() { onTapLimitBreak(equipInfo_, equipCellNo, slot_); }

    Equipment equipInfo_;
    // May be null even after SetUp, since the selection list passes no character.
    Character characterInfo_;
    std::uint8_t slot_ = 0;

private:
    // The row is an index into both kStats and stats and isn't checked here.
    void UpdateLabelByParameter(std::size_t row, int value);

    Bound<UIItemDataIcon> equipIcon{"equipIcon"};
    Bound<SceneObject> awakeningRoot{"awakeningRoot", Absent};  // there are pieces that nothing awakens
    Bound<Label> nameLabel{"nameLabel"}, nowLevelLabel{"nowLevelLabel", Absent}, maxLevelLabel{"maxLevelLabel", Absent};
    GroupList<StatusLabels, std::size(kStats)> stats{"stats"};
    Setting<Color> parameterUpColor{"parameterUpColor", {0, 0, 1, 1}},
        parameterDownColor{"parameterDownColor", {1, 0, 0, 1}},
        parameterUpByEquipmentBoardColor{"parameterUpByEquipmentBoardColor", {1, 0.92156863f, 0.015686275f, 1}};
    Setting<std::string> arrowUpSpriteName{"arrowUpSpriteName", "status_Plusarrow"},
        arrowDownSpriteName{"arrowDownSpriteName", "status_Minusarrow"};
    // The method is virtual, so the click reaches the override of a derived cell without a handler
    // of its own.
    Handler onClickChangeEquipment_{"OnClickChangeEquipment", this, &UIEquipCell::OnClickChangeEquipment, Absent};
};
