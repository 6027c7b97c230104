/*
 * Fills a panel that puts the equipped part, base or cover beside the one being chosen. Each side
 * is a UINorwendBattlePartParameter, whose Setup methods call Begin to switch the sub-objects,
 * stop there on null, and otherwise build lines of text for Show. For parts, the view also reduces
 * the table data to five values between 0 and 1, which feed both the radar charts and the
 * comparison arrows. Bases and covers go through HideCharts first, since ValuesOf works on parts
 * only.
 */
#include "UINorwendBattlePartParameterView.h"

#include <cmath>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendBattleBulletType.h"
#include "masterdata/NorwendBattleCoverData.h"
#include "masterdata/NorwendBattlePartsCategory.h"
#include "masterdata/NorwendBattlePartsData.h"
#include "masterdata/NorwendBattleRoleData.h"
#include "masterdata/NorwendBattleSkillData.h"
#include "masterdata/NorwendCoverData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIStatusTweenFaderController.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Zoz;
using NorwendData::NorwendBattlePartsCategory;

COMPONENT(UINorwendBattlePartParameter);
COMPONENT(UINorwendBattlePartParameterView);

static constexpr const char *kHp = "DIC_KVB_NORWEND_PARAM_HP_LABEL", *kDefence = "DIC_KVB_NORWEND_PARAM_DEF_LABEL",
                            *kSpeed = "DIC_KVB_SKILL_PARAM_SPD_COR_LABEL",
                            *kAction = "DIC_KVB_SKILL_PARAM_ACT_COR_LABEL";

template <class T>
static std::string Text(T value) {
    return FormatText("{0}", value);
}

// ---- One of them

void UINorwendBattlePartParameter::Begin(bool exists, bool hasLevel, bool isEquiping) {
    // Each switch also requires exists, so an empty side shows no equipped mark even when
    // isEquiping is true. The switches run before the early return, so a side that was empty last
    // time comes back.
    UIUtility::SetActive(partLvRootObj, exists && hasLevel);
    UIUtility::SetActive(paramRootObj, exists);
    UIUtility::SetActive(equipingRootObj, exists && isEquiping);
    if (exists)
        return;
    // The caller returns right after this when there is no item, so nothing else would overwrite
    // the icon and name of the previous one.
    icon->Clear();
    partNameLabel->text = "";
}

void UINorwendBattlePartParameter::Show(const std::string& name, const Lines& lines) {
    partNameLabel->text = name;
    std::string names, values;
    // Both strings grow in step, so the nth name stands beside the nth value. The break goes
    // before each row but the first: values 100 and 20 become "100\n20". A text with a break of
    // its own would shift the two columns against each other.
    for (const auto& [key, value] : lines) {
        names += (names.empty() ? "" : "\n") + TextOf(key);
        values += (values.empty() ? "" : "\n") + value;
    }
    paramColumLabel->text = names;
    paramValueLabel->text = values;
}

void UINorwendBattlePartParameter::SetupPartData(const Part& part, bool isEquiping) {
    Begin(static_cast<bool>(part), true, isEquiping);
    if (!part)
        return;
    // Both table rows must be present whenever the part itself is.
    const auto& item = *part->ExtendData.NorwendPartData;
    const auto& battle = *part->ExtendData.NorwendBattlePartData;
    icon->Setup(item);
    partLvLabel->text = std::to_string(item.level);
    Lines lines;
    const bool isWeapon = battle.partsCategory == NorwendBattlePartsCategory::Weapon;
    if (isWeapon)
        lines = {{"DIC_KVB_NORWEND_PARAM_MAG_SIZE_LABEL", Text(battle.magazineSize)}};
    else if (battle.partsCategory == NorwendBattlePartsCategory::Accessory)
        lines = {{kHp, Text(battle.hp)}, {kDefence, Text(battle.defense)}};
    // A correction of zero gets no line, whatever the category. A weapon with a magazine of 30, a
    // speed correction of 5 and no action correction therefore shows two lines.
    if (battle.charaSpeedCorretcion != 0)
        lines.emplace_back(kSpeed, Text(battle.charaSpeedCorretcion));
    if (battle.actionSkillCorretion != 0)
        lines.emplace_back(kAction, Text(battle.actionSkillCorretion));
    // The range appears only for weapons whose skill fires in a parabola. The skill may be null,
    // so it is tested before its bulletType is read. F2 keeps two decimals: 3.5 is shown as 3.50.
    const auto skill = part->ExtendData.NorwendBattleSkillData;
    if (isWeapon && skill && skill->bulletType == NorwendData::NorwendBattleBulletType::Parabola)
        lines.emplace_back("DIC_KVB_NORWEND_PARAM_EXPLO_RANGE_LABEL", FormatText("{0:F2}", skill->damageRange));
    Show(battle.name.Str(), lines);
}

void UINorwendBattlePartParameter::SetupBaseData(Base base, bool isEquiping) {
    Begin(static_cast<bool>(base), false, isEquiping);
    if (!base)
        return;
    const auto& role = *base->RoleData;
    icon->SetupOnlyIcon(OrEmpty(role.inventoryIconData));
    Lines lines{{kHp, Text(role.baseHp)}, {"DIC_KVB_NORWEND_PARAM_ATK_LABEL", Text(role.baseAttack)}};
    // The skill is named only if the lookup finds a row and its type is 3; otherwise the base
    // keeps just its HP and attack lines.
    constexpr std::uint32_t kActionSkill = 3;
    const auto skill = NorwendBattleTableHelper::GetNorwendBattleSkillData(role.actionSkillCode);
    if (skill && skill->skillType == kActionSkill)
        lines.emplace_back("DIC_KVB_NORWEND_PARAMACT_SKILL_LABEL", skill->name.Str());
    Show(role.name.Str(), lines);
}

void UINorwendBattlePartParameter::SetupCoverData(const Cover& cover, bool isEquiping) {
    Begin(static_cast<bool>(cover), false, isEquiping);
    if (!cover)
        return;
    const auto& battle = *cover->ExtendData.NorwendBattleCoverData;
    icon->SetupOnlyIcon(OrEmpty(cover->ExtendData.NorwendTableData->icon));
    // Unlike a part, a cover lists speed and action even when they are zero.
    Show(battle.name.Str(), {{kHp, Text(battle.hp)},
                             {kDefence, Text(battle.defense)},
                             {kSpeed, Text(battle.speed)},
                             {kAction, Text(battle.action)}});
}

// ---- Both

static void ShowObjects(const ListMember& objects, bool show) {
    UIUtility::SetActiveObjects(objects, show);
}

void UINorwendBattlePartParameterView::SetupInventoryData(const Part& equipingPart, const Part& selectingPart,
                                                          bool openRadarChart) {
    // OnClickClose switches this object off, so each setup has to switch it on again.
    GetObject().SetActive(true);
    if (equipingParam)
        equipingParam->SetupPartData(equipingPart, true);
    if (selectingParam)
        selectingParam->SetupPartData(selectingPart, false);
    // One part is enough for the common objects, while the arrows further down need both.
    ShowObjects(radarChartCommonObjects, openRadarChart && (equipingPart || selectingPart));
    ShowChart(equipingPart, openRadarChart, radarChartEquiping, radarChartEquipingObjects);
    ShowChart(selectingPart, openRadarChart, radarChartSelecting, radarChartSelectingObjects);
    // This also guards the dereferences below: past the early return both parts are known to
    // exist.
    const bool isCompared = openRadarChart && equipingPart && selectingPart;
    UIUtility::SetActive(compareArrowRootObj, isCompared);
    if (!isCompared)
        return;
    const Values before = ValuesOf(equipingPart->ExtendData), after = ValuesOf(selectingPart->ExtendData);
    // There may be fewer arrows than values, or none at all, so the shorter of the two sets the
    // limit.
    for (std::size_t i = 0; i < std::min(before.size(), statusArrowList.size()); ++i) {
        // Level 0 is the largest difference and 3 means none; the sign only sets the direction.
        // With the default limits, going from 0.5 to 0.8 is a change of 0.3, above 0.25, so level
        // 0 upwards; going from 0.5 to 0.45 gives level 2 downwards. A difference exactly on a
        // limit falls into the smaller class.
        const float change = after[i] - before[i], size = std::abs(change);
        statusArrowList[i].SetupUpLevel(change >= 0, size > paramDiffHigh     ? 0
                                                     : size > paramDiffMedium ? 1
                                                     : change != 0            ? 2
                                                                              : 3);
    }
}

// The objects are switched in either case, so a chart left from an earlier part disappears when
// there is no part now. The shape is recomputed only when it will be seen.
void UINorwendBattlePartParameterView::ShowChart(const Part& part, bool show, OrNull<UINorwendBattleRadarChart> chart,
                                                 const ListMember& objects) {
    ShowObjects(objects, part && show);
    if (part && show && chart)
        chart->Setup(ValuesOf(part->ExtendData));
}

UINorwendBattlePartParameterView::Values UINorwendBattlePartParameterView::ValuesOf(
    const Norwend::Models::NorwendBattlePartExtendData& part) {
    using Settings = GameSettingsHelper;
    // The part row is required, whereas OrEmpty covers a part that has no skill row. Reload time
    // and cool-down are subtracted from 1 because shorter is better: a reload of 2 against a
    // maximum of 8 gives 0.75. Thus a larger value is an improvement in all five, which the arrows
    // rely on.
    const auto& battle = *part.NorwendBattlePartData;
    Values values{
        OrEmpty(part.NorwendBattleSkillData).damageGraphRatePvE / Settings::NorwendBattleCharaParamMaxAtkPvE(),
        battle.GetSkillFireRange() / Settings::NorwendBattleCharaParamMaxSkillRange(),
        battle.GetBulletSpeed() / Settings::NorwendBattleCharaParamMaxSPD(),
        1 - battle.reloadTime / Settings::NorwendBattleCHaraParamMaxReload(),
        1 - battle.GetSkillCT() / Settings::NorwendBattleCharaParamMaxCT()};
    // Items beyond the configured maximum end at 1, and a reload longer than its maximum ends at 0
    // instead of going negative. Two parts that both exceed a maximum therefore compare as equal.
    for (float& value : values)
        value = Maths::Clamp01(value);
    return values;
}

// Despite its name this also switches the whole view on, which both SetupData overloads depend on.
// It clears whatever an earlier SetupInventoryData left visible.
void UINorwendBattlePartParameterView::HideCharts() {
    GetObject().SetActive(true);
    for (const auto* objects : {&radarChartCommonObjects, &radarChartEquipingObjects, &radarChartSelectingObjects})
        ShowObjects(*objects, false);
    UIUtility::SetActive(compareArrowRootObj, false);
}
void UINorwendBattlePartParameterView::SetupData(Base equipingBase, Base selectingBase) {
    HideCharts();
    if (equipingParam)
        equipingParam->SetupBaseData(equipingBase, true);
    if (selectingParam)
        selectingParam->SetupBaseData(selectingBase, false);
}
void UINorwendBattlePartParameterView::SetupData(const Cover& equippedCover, const Cover& selectedCover) {
    HideCharts();
    if (equipingParam)
        equipingParam->SetupCoverData(equippedCover, true);
    if (selectingParam)
        selectingParam->SetupCoverData(selectedCover, false);
}

void UINorwendBattlePartParameterView::OnClickClose() {
    // The view is already off when the listener hears of it, so a listener that sets it up again
    // is not undone.
    GetObject().SetActive(false);
    onParamViewOff();
}
