/*
 * Shows one Norwend part: its level and five values, the lines about its skill, and buttons that
 * are greyed with a reason when an action isn't open. Initialize fills everything for a new item,
 * and ShowButtons is run again alone when the favourite mark of the shown part changes. The part
 * isn't stored apart: Part() casts the base panel's itemInfo_ anew each time. Evolution and
 * dismantling are handed to windows of their own.
 */
#include "UINorwendPartsDetailPanel.h"

#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "masterdata/lookups/Skills.h"
#include "models/hud/BadgeManager.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/OwnedNorwend.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "models/synthesis/SynthesisModel.h"
#include "ui/features/anima/UIAnimaConverterSetWindow.h"
#include "ui/features/norwend/parts/UINorwendPartsEvolutionConfirmation.h"
#include "ui/features/skill/UISkillParameterCell.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIUtility.h"
#include "ui/widgets/WidgetExtensions.h"
#include "ui/windows/WhyGrey.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UINorwendPartsDetailPanel);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

bool UINorwendPartsDetailPanel::Shows(const ItemInventoryInfo& item) const {
    return dynamic_cast<const NorwendPartsInventoryInfo*>(&item) != nullptr;
}
Shared<NorwendPartsInventoryInfo> UINorwendPartsDetailPanel::Part() const {
    // Gives null for an item of another kind. Callers dereference the result at once, so they
    // count on an item that Shows has accepted.
    return std::dynamic_pointer_cast<NorwendPartsInventoryInfo>(itemInfo_);
}

void UINorwendPartsDetailPanel::OnShown() {
    Follow(InventoryRequests::Get().OnUpdateNorwendPartsFavorite, &Me::OnUpdateFavorite);
}
void UINorwendPartsDetailPanel::OnUpdateFavorite(std::uint32_t serial) {
    // The signal carries the serial of whichever part changed, so others are ignored, as is a
    // signal that comes while no item is set.
    if (itemInfo_ && itemInfo_->Serial == serial)
        ShowButtons();
}

void UINorwendPartsDetailPanel::Initialize(const ItemInfo& item) {
    // Comes first because Part() reads itemInfo_, which nothing in this class sets.
    UIItemDetailPanel::Initialize(item);
    BadgeManager::CheckNorwendPart(item->Serial);
    const auto data = Part()->Data;
    // ShowButtons dereferences Data, so a part without it stops here, and the level, values, skill
    // and buttons keep what they showed.
    if (!data)
        return;
    itemLevelLabel->text = std::to_string(data->level);
    // The order must match the labels bound in values, and there must be as many amounts as
    // labels, since the loop below runs over the labels.
    const std::int64_t amounts[] = {data->hp, data->physicsAttack, data->physicsDefense, data->magicAttack,
                                    data->magicDefense};
    for (std::size_t i = 0; i < values.size(); ++i)
        values[i].text = AmountText(amounts[i]);
    UIUtility::SetVisibleBadge(evolutionNotificaitonBadge,
                               OwnedNorwend::IsCanEvolutionNorwendParts(data->evolutionCostCode, item->Serial, 100));
    ShowSkill(*skillGrid, skillParameterCell, data->extensionSkill1);
    ShowButtons();
}

template <class T, class... A>
static SkillParameterList::value_type Row(const A&... arguments) {
    // Builds one line as a shared pointer to const; with no arguments the line type's default
    // constructor gives its empty form.
    return std::make_shared<const T>(arguments...);
}
// Without a skill the same lines are empty.
static SkillParameterList LinesOf(Ptr<const NorwendData::SkillData> skill) {
    // Both returns list the same seven types in the same order, so the table keeps its shape
    // whether there is a skill or not. A line added to one belongs in the other too.
    if (!skill)
        return {Row<SkillParameterRangeType>(),     Row<SkillParameterTargetRange>(), Row<SkillParameterDamageType>(),
                Row<SkillParameterConditionType>(), Row<SkillParameterHitType>(),     Row<SkillParameterDamageParam>(),
                Row<SkillParameterCoolTime>()};
    // Each lookup feeds the next: the skill gives its actions, these give the conditions, and
    // those give the effects.
    const auto actions = SkillActionTableHelper::GetAllSkillActionData(skill);
    const auto conditions = ConditionTableHelper::GetAllConditionData(actions);
    const auto effects = ConditionTableHelper::GetConditionEffects(conditions);
    return {Row<SkillParameterRangeType>(skill),        Row<SkillParameterTargetRange>(skill),
            Row<SkillParameterDamageType>(actions),     Row<SkillParameterConditionType>(conditions, effects),
            Row<SkillParameterHitType>(skill, actions), Row<SkillParameterDamageParam>(skill, actions),
            Row<SkillParameterCoolTime>(skill)};
}
void UINorwendPartsDetailPanel::ShowSkill(Table& grid, Template<UISkillParameterCell>& cell, std::uint64_t skillCode) {
    // Clears the rows of the skill shown before, since each call adds a full set.
    UIUtility::DeleteChildren(grid, true);
    for (const auto& line : LinesOf(skillCode ? SkillTableHelper::GetSkillData(skillCode) : nullptr)) {
        auto& made = *UIUtility::Instantiate(grid, cell);
        UIUtility::SetActive(made, true);
        made.SetUp(*line);
    }
    // Asked for after the rows are in, so that the layout takes them into account.
    grid.repositionNow = true;
}

// Nothing that the player likes or uses is given away.
void UINorwendPartsDetailPanel::ShowButtons() {
    const auto part = Part();
    const auto& data = *part->Data;
    const bool isInstalled = OwnedNorwend::NorwendPartsInstalledCheck(*part);
    const bool isPicking = SynthesisModel::Get().IsInventorySynthesisMode();
    // Leaves out IsEquipKVB, which selling and merging test as well but dismantling doesn't.
    const bool isFree = !part->IsFavorite && !isInstalled;
    constexpr std::uint32_t kNoMaterial = 1;
    UIUtility::SetActive(lockedFavoriteButton, part->IsFavorite);
    UIUtility::SetActive(unlockedFavoriteButton, !part->IsFavorite);
    UIUtility::SetActive(battleSetLabel, part->IsEquipKVB);
    // What can't be sold at all is named first: an unsellable favourite gives DIC_WHY_NOT_SOLD, a
    // sellable one DIC_WHY_KEPT.
    WhyGrey::EnableButton(sellButton, data.sellable && isFree && !part->IsEquipKVB,
                          data.sellable ? "DIC_WHY_KEPT" : "DIC_WHY_NOT_SOLD");
    // The reasons follow the order of the tests, so an installed part says it is in use even while
    // parts are being picked for synthesis.
    WhyGrey::EnableButton(buildButton, !isInstalled && !isPicking && OwnedNorwend::CanEquipParts(part->ItemCode),
                          isInstalled ? "DIC_WHY_IN_USE"
                          : isPicking ? "DIC_WHY_NOT_NOW"
                                      : "DIC_WHY_NO_PLACE");
    buildButtonLabel->text =
        TextOf(isInstalled ? "DIC_INVENTORY_CELL_BUTTON_BUILD_ALREADY" : "DIC_INVENTORY_CELL_BUTTON_BUILD");
    // Hidden, not greyed, when the part can't be converted at all; an optionFlag of 1 is enough
    // for that.
    UIUtility::SetActive(mergeItemButton, data.optionFlag != kNoMaterial &&
                                              NorwendPartsConvertTableHelper::IsConvertableItem(data.groupId));
    WhyGrey::EnableButton(mergeItemButton, isFree && !part->IsEquipKVB, "DIC_WHY_KEPT");
    // Only the colour turns grey here, while the button stays enabled. It has to come after
    // EnableButton, and it repeats that condition so that a button which is really disabled is
    // left alone.
    if (isFree && !part->IsEquipKVB && !SynthesisModel::ValidateNorwendPartsSynthesisFacilityFunction(data, false))
        WidgetExtensions::SetColorState(*mergeItemButton, Button::State::Disabled,
                                        true);  // a touch tells what is missing
    // A zero evolutionCode means that there is no next form, but picking for synthesis is given as
    // the reason first.
    WhyGrey::EnableButton(evolutionButton, !isPicking && data.evolutionCode,
                          isPicking ? "DIC_WHY_NOT_NOW" : "DIC_WHY_NO_NEXT_FORM");
    // Level 1 is too low: a free part of level 2 passes, one of level 1 gets DIC_WHY_NOT_APART.
    WhyGrey::EnableButton(dismantleButton, isFree && data.level > 1, isFree ? "DIC_WHY_NOT_APART" : "DIC_WHY_KEPT");
}

void UINorwendPartsDetailPanel::ChangeFavorite(bool isFavorite) {
    // The buttons aren't changed here; they follow when the favourite signal names this serial.
    Start(TellIfRefused(InventoryRequests::Get().RequestNorwendPartsFavorite(Part(), isFavorite)));
}
void UINorwendPartsDetailPanel::OnClickEvolutionButton() {
    using Window = UINorwendPartsEvolutionConfirmation;
    // The capture holds its own shared pointer, so the window gets the item that was tapped even
    // if the panel has moved on to another.
    WindowManager::CreateAndOpen<Window>([item = itemInfo_](Window& window) {
        window.Set(item->Serial, item->ItemCode, OwnedNorwend::IsEquipmentParts(item->Serial));
    });
}
void UINorwendPartsDetailPanel::OnClickDismantleButton() {
    WindowManager::CreateAndOpen<UIAnimaConverterSetWindow>(
        [part = Part()](UIAnimaConverterSetWindow& window) { window.SetUpDismantle(part); });
}
