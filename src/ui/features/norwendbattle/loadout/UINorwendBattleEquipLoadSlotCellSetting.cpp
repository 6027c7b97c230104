/*
 * Draws one place of the loadout from a preset. Setup picks the lookup by the cell's category, and
 * Show puts the result on the icon and the label. Base, body and cover are found by their code,
 * the other parts by the serial stored under the cell's slot. The preset isn't kept, so the cell
 * has to be set up again after a change to it.
 */
#include "UINorwendBattleEquipLoadSlotCellSetting.h"

#include "UINorwendBattleInventoryView.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/Views.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Models::NorwendBattleModel;

COMPONENT(UINorwendBattleEquipLoadSlotCellSetting);

void UINorwendBattleEquipLoadSlotCellSetting::Setup(const Preset& preset) {
    const auto& model = NorwendBattleModel::Get();
    // Hidden before the lookup, as only SetupPartInfo hands the sprite on again. Otherwise a cell
    // that loses its part would keep the old type.
    UIUtility::SetActive(typeIcon, false);
    switch (partsCategory) {
        case Category::Base: {
            const auto base = model.GetExtendInventoryBaseInfoByCode(preset.NorwendBaseCode);
            return base ? Show(base->RoleData->inventoryIconData, base->RoleData->name.Str()) : Show(nullptr, "");
        }
        case Category::Body: {
            const auto body = model.GetExtendInventoryBodyInfoByCode(preset.NorwendBodyCode);
            const auto row = body ? NorwendData::INorwendItemData(*body->ExtendData.NorwendTableData)
                                  : NorwendData::INorwendItemData();
            return Show(row.Icon, row.Name.Str());
        }
        case Category::Cover: {
            const auto cover = model.GetExtendInventoryCoverInfoByCode(preset.NorwendCoverCode);
            return cover
                       ? Show(cover->ExtendData.NorwendTableData->icon, cover->ExtendData.NorwendTableData->name.Str())
                       : Show(nullptr, "");
        }
        default: {
            // A slot without an entry is looked up as serial 0, so end() is not read.
            const auto part = preset.EquipSetDataDict.find(slotId);
            SetupPartInfo(part == preset.EquipSetDataDict.end() ? 0 : part->second.Serial);
        }
    }
}

// The icon decides: without one the place counts as empty and the name is ignored, so callers pass
// "" with a null icon.
void UINorwendBattleEquipLoadSlotCellSetting::Show(Ptr<const NorwendData::IconData> icon, const std::string& name) {
    if (icon)
        itemDataIcon->SetupOnlyIcon(*icon);
    else
        itemDataIcon->Clear();
    UIUtility::SetLabelText(itemNameLabel, icon ? name : Norwend::Zoz::TextOf("DIC_CMN_EMPTY_NUM"));
}

// What the player no longer owns isn't there.
void UINorwendBattleEquipLoadSlotCellSetting::SetupPartInfo(std::uint32_t serial) {
    const auto part = NorwendBattleModel::Get().GetExtendInventoryPartInfoBySerial(serial);
    if (!part)
        return Show(nullptr, "");
    const auto& row = *part->ExtendData.NorwendPartData;
    Show(row.icon, row.name.Str());
    // Has to follow Show, which sets the plain icon on the same widget and would replace the one
    // with the level.
    itemDataIcon->SetupWithLevel(row, static_cast<int>(row.level));
    UINorwendBattleEqiupLoadInventoryCell::ShowBulletType(typeIcon, part->ExtendData);
}
