/*
 * Fills nine rows with the base stats of a piece and, beside each, what its current stats have
 * beyond them. SetUp also keeps the piece and the wearer, because a click on the remove button
 * hands the place of the piece and the wearer on to UIRuneResetConfirmDialog. SetUp therefore has
 * to come before any click.
 */
#include "UIEquipmentBoardEffectDialog.h"

#include "UIRuneResetConfirmDialog.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/ArmorParam.h"
#include "masterdata/ItemData.h"
#include "masterdata/STATUS.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIEquipmentBoardEffectDialog);

using enum NorwendData::STATUS;
// The first six are numbers, the others percent.
static constexpr NorwendData::STATUS kStats[] = {
    MAX_HP, ATK, DEF, MATK, MDEF, INT, DAMAGE_RATE, GAVE_DAMAGE_RATE, SUMMON_STATUS_UP_RATE};

void UIEquipmentBoardEffectDialog::SetUp(const Equipment& equipmentInfo, std::uint32_t wearer) {
    // Indices 0 to 5 of kStats are shown as amounts, 6 to 8 as percent, so this has to change
    // along with the order of that table.
    constexpr std::size_t kNumbers = 6;
    equipmentInfo_ = equipmentInfo;
    wearer_ = wearer;
    const auto& data = OrEmpty(equipmentInfo->Data);
    icon->Setup(data);
    nameLabel->text = data.name.Str();
    // Row i shows kStats[i]. Both have nine entries, and a tenth row would read past the table.
    for (std::size_t i = 0; i < stats.size(); ++i) {
        const bool isNumber = i < kNumbers;
        // A base of 100 and a current value of 130 show 100 and an added 30. A difference of zero
        // or less leaves the added label empty.
        const int before = equipmentInfo->BaseArmorParam.Get(kStats[i]),
                  more = equipmentInfo->NowArmorParam.Get(kStats[i]) - before;
        stats[i].value->text = isNumber ? AmountText(before) : FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), before);
        stats[i].added->text = more < 1 ? ""
                                        : FormatText(TextOf(isNumber ? "DIC_EQUIP_CELL_AUXILIARY_ADD_PARAM_FORMAT"
                                                                     : "DIC_EQUIP_BONUS_PERCENTAGE_FORMAT"),
                                                     more);
    }
    WhyGrey::EnableButton(runeRemoveButton, wearer && equipmentInfo->equipmentBoardInfo->IsOpenAnySlot(),
                          wearer ? "DIC_WHY_NO_RUNES" : "DIC_WHY_RUNES_NOT_WORN");
}

void UIEquipmentBoardEffectDialog::OnClickRemoveRune() {
    // Place and wearer are copied into the lambda, so it needs nothing from this window, which
    // closes right after.
    WindowManager::CreateAndOpen<UIRuneResetConfirmDialog>(
        [place = OrEmpty(equipmentInfo_->Data).equipSlot, wearer = wearer_](auto& dialog) {
            dialog.SetUp(place, wearer, {});
        });
    Close();
}
