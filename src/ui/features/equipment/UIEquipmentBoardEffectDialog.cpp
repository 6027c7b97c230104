#include "UIEquipmentBoardEffectDialog.h"

#include "UIRuneResetConfirmDialog.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIEquipmentBoardEffectDialog);

// The first six are numbers, the others percent.
static std::array<float, 9> ValuesOf(const NorwendData::ArmorParam& param) {
    const auto number = [](std::int32_t value) { return static_cast<float>(value); };
    return {number(param.vitality), number(param.atk),      number(param.def),
            number(param.matk),     number(param.mdef),     number(param.intelligence),
            param.damage_rate,      param.gave_damage_rate, param.summon_status_up_rate};
}

void UIEquipmentBoardEffectDialog::SetUp(const Equipment& equipmentInfo, std::uint32_t wearer) {
    constexpr std::size_t kNumbers = 6;
    equipmentInfo_ = equipmentInfo;
    wearer_ = wearer;
    const auto& data = OrEmpty(equipmentInfo->Data);
    icon->Setup(data);
    nameLabel->text = data.name.Str();
    const auto base = ValuesOf(equipmentInfo->BaseArmorParam), now = ValuesOf(equipmentInfo->NowArmorParam);
    for (std::size_t i = 0; i < stats.size(); ++i) {
        const bool isNumber = i < kNumbers;
        const int before = static_cast<int>(base[i]), more = static_cast<int>(now[i]) - before;
        stats[i].value->text =
            isNumber ? std::to_string(before) : FormatText(TextOf("DIC_CMN_PERCENT_FORMAT1"), before);
        stats[i].added->text = more < 1 ? ""
                                        : FormatText(TextOf(isNumber ? "DIC_EQUIP_CELL_AUXILIARY_ADD_PARAM_FORMAT"
                                                                     : "DIC_EQUIP_BONUS_PERCENTAGE_FORMAT"),
                                                     more);
    }
    UIUtility::EnableButton(runeRemoveButton, wearer && equipmentInfo->equipmentBoardInfo->IsOpenAnySlot());
}

void UIEquipmentBoardEffectDialog::OnClickRemoveRune() {
    WindowManager::CreateAndOpen<UIRuneResetConfirmDialog>(
        WindowIndex::RuneResetConfirmDialog, {},
        [place = OrEmpty(equipmentInfo_->Data).equipSlot, wearer = wearer_](auto& dialog) {
            dialog.SetUp(place, wearer, {});
        });
    Close();
}
