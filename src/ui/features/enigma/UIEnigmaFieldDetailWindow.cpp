/*
 * Fills the window from two sources: the members' names and scores come from the caller,
 * everything else from EnigmaModel. Setup takes a picture of that moment, so it must be called
 * again to show later changes. The passive effects and the favoured characters are left to
 * UIEnigmaEffectiveInfo.
 */
#include "UIEnigmaFieldDetailWindow.h"

#include <algorithm>

#include "UIEnigmaEffectiveInfo.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "masterdata/EnigmaData.h"
#include "masterdata/MobData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "models/enigma/EnigmaModel.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIEnigmaFieldDetailMemberCell);
COMPONENT(UIEnigmaFieldDetailWindow);

using namespace Norwend::Zoz;

void UIEnigmaFieldDetailWindow::Setup(
    const std::vector<Norwend::Network::mission_protocol::enigma_ally_information_struct>& datas) {
    const auto& model = Norwend::Models::EnigmaModel::Get();
    memberCells.Show(memberGrid, memberCellTemplate, datas,
                     [](UIEnigmaFieldDetailMemberCell& cell, const auto& member) {
                         cell.nameLabel->text = member.name;
                         cell.scoreLabel->text = AmountText(member.score);
                     });
    scrollView->ResetPosition();
    titleLabel->text = OrEmpty(EnigmaTableHelper::GetEnigmaData(model.CurrentEnigmaCode)).name.Str();
    // Counts the model's list of allies and not the rows above, so the two numbers can differ.
    allyCountLabel->text = FormatText(TextOf("DIC_CMN_PEOPLE_FORMAT"), model.AllyPlayerList.size());
    const auto bosses = model.GetFieldEnigmaBossList();
    // The bar follows the first boss that is the core, while name and icon come from
    // DisplayBossData. Without a core the bar is empty.
    const auto core = std::find_if(bosses.begin(), bosses.end(), [](const auto& boss) { return boss.IsCore(); });
    bossHpBar->SetValue(core == bosses.end() ? 0 : core->CurrentHpRate());
    const auto boss = model.DisplayBossData;
    const auto icon = boss ? boss->Icon() : nullptr;
    bossNameLabel->text = OrEmpty(boss).name.Str();
    // Without a boss or an icon the picture is hidden, so an earlier one doesn't stay.
    bossIcon->GetObject().SetActive(icon != nullptr);
    if (icon)
        bossIcon->SetupOnlyIcon(*icon);
    effectiveInfo->Setup(model.CurrentEnigmaCode, model.AllyPassiveCodeList, model.EnemyPassiveCodeList);
}
