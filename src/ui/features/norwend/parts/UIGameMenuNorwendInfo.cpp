/*
 * Keeps a panel with the Norwend's experience, its mana and the player's rank up to date while it
 * is shown. OnShown follows the field's notices and draws the first state; after that each notice
 * redraws what it concerns. Experience and mana are animated by a routine each, and workExp and
 * workManaNow hold where these start from. A routine is stopped before it is started anew, or two
 * would write to the same bar.
 */
#include "UIGameMenuNorwendInfo.h"

#include <cmath>

#include "ManaDisplay.h"
#include "NorwendExpGauge.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "masterdata/ExplorerRankData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/ExplorerRanks.h"
#include "masterdata/lookups/Norwend.h"
#include "models/TheField.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "ui/widgets/Badges.h"
#include "ui/widgets/UIExplorerRankCell.h"
#include "ui/widgets/UIRarityStars.h"
#include "ui/widgets/UIUtility.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIGameMenuNorwendInfo);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIGameMenuNorwendInfo::OnShown() {
    const auto field = FieldManager::GetInstance();
    if (!field || !field->Self)
        return;
    Follow(field->Norwends->NotifyUpdateSelfNorwend, &UIGameMenuNorwendInfo::OnSelfNorwend);
    Follow(field->Norwends->NotifyUpdateNorwendMana, &UIGameMenuNorwendInfo::UpdateMana);
    Follow(field->NotifyUpdateNorwendExp, &UIGameMenuNorwendInfo::UpdateInfo);
    Follow(field->Battles->NotifyUpdateExplorerrank, &UIGameMenuNorwendInfo::UpdateExplorerRank);
    // Set before UpdateInfo, which then finds no difference and starts no fill: on opening, the
    // bar stands at the current value at once.
    workExp = field->Self->NorwendExp();
    UIUtility::SetProgressBarValue(expBar, NorwendExpGauge::ShareOf(workExp));
    // Also sets workManaNow, from which UpdateMana redraws and FollowMana counts.
    ShowMana(SelfMana().Now());
    UpdateInfo();
    UpdateMana();
    UpdateExplorerRank();
}
// FollowMana has no end of its own, so it has to be stopped here.
void UIGameMenuNorwendInfo::OnHidden() {
    exp_.Stop();
    mana_.Stop();
}
void UIGameMenuNorwendInfo::OnSelfNorwend() {
    UpdateInfo();
    UpdateMana();
}

// ---- Experience

void UIGameMenuNorwendInfo::UpdateInfo() {
    const auto self = TheField::Self();
    const auto body = FieldNorwends::NorwendBodyInfo();
    // Returning early leaves workExp alone, so a gain can still be animated on a later call.
    if (!self || !self->NorwendLevelData || !body || !body->Data)
        return;
    const auto& row = *self->NorwendLevelData;
    const std::uint32_t exp = self->NorwendExp();
    if (beastJoinRarity)
        beastJoinRarity->SetRarity(static_cast<int>(row.beastRarityLimit));
    UIUtility::SetLabelText(nameLabel, body->Data->name.Str());
    UIUtility::SetLabelText(levelLabel, FormatText(TextOf("DIC_PARAM_LEVEL_FORMAT"), row.level));
    // In a level from 100 to 300, a total of 150 reads as 50 of 200.
    UIUtility::SetLabelText(expValueLabel, exp >= NorwendLevelTableHelper::GetMaxTotalExp()
                                               ? TextOf("DIC_CMN_MAX")
                                               : FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), exp - row.totalExp,
                                                            row.nextExp - row.totalExp));
    if (expBar && workExp != exp) {
        exp_.Stop();
        exp_ = Start(NorwendExpGauge::Fill(Ref(expBar.Get()), workExp, exp, expGaugeSpeed));
        // Set to the target at once, not when the fill ends: if 100 to 200 is still running when
        // 250 comes, the new fill starts at 200. For a lower total Fill takes no steps and sets
        // the bar directly.
        workExp = exp;
    }
}

// ---- Mana

void UIGameMenuNorwendInfo::UpdateMana() {
    UIUtility::SetLabelText(manaValueMaxLabel, FormatText(TextOf("DIC_CMN_MAX_FORMAT"), SelfMana().Max()));
    ShowMana(workManaNow);  // of another maximum it is another part
    mana_.Stop();
    mana_ = Start(FollowMana());
}
// It counts up or down to what there is, within a second; then it looks again.
Routine UIGameMenuNorwendInfo::FollowMana() {
    for (;;) {
        // Target and distance are fixed for one round, which keeps the speed even; a change
        // meanwhile waits for the next round.
        const auto now = static_cast<float>(SelfMana().Now());
        const float difference = std::abs(now - static_cast<float>(workManaNow));
        UIUtility::SetLabelText(manaRecoveryTime, TellWhenFull(SelfMana()));
        while (workManaNow != static_cast<std::uint32_t>(now)) {
            // A distance of 300 with manaAnimTotalSec at 1 and a frame of 0.02 s gives 6. The
            // minimum of 1 keeps the number moving after the cut to whole numbers, and 0.01 keeps
            // the divisor above 0.
            const float step = std::max(1.0f, difference * Time::Delta() / std::max(manaAnimTotalSec.Get(), 0.01f));
            const auto shown = static_cast<float>(workManaNow);
            // Clamped to the target from either side, or the count could swing past it and the
            // loop would not end.
            ShowMana(
                static_cast<std::uint32_t>(shown < now ? std::min(shown + step, now) : std::max(shown - step, now)));
            co_await NextFrame();
        }
        co_await Seconds(1);
    }
}
void UIGameMenuNorwendInfo::ShowMana(std::uint32_t value) {
    const std::uint32_t most = SelfMana().Max();
    workManaNow = value;
    UIUtility::SetLabelText(manaValueLabel, value);
    // 120 of 100 shows a full bar beside a label of 120; a maximum of 0 gives an empty bar instead
    // of a division by 0.
    UIUtility::SetProgressBarValue(manaBar,
                                   most ? std::min(static_cast<float>(value) / static_cast<float>(most), 1.0f) : 0);
}

// ---- The player's rank

void UIGameMenuNorwendInfo::UpdateExplorerRank() {
    const auto& user = UserInfoModel::Get();
    const std::uint32_t rank = user.ExplorerRank(), next = user.GetNextExporerRank();
    const std::uint64_t points = ItemInventoryModel::Get().GetExplorerPoint();
    if (explorerRankCell)
        explorerRankCell->Setup(rank);
    UIUtility::SetProgressBarValue(explorerRankPointBar, ExplorerRankTableHelper::GetPointPercent(rank, next, points));
    UIUtility::SetVisibleBadge(explorerRankupBadgeCtrl, user.CanGetExplorerReward());
    const auto row = ExplorerRankTableHelper::GetData(next);
    const std::uint64_t start = OrEmpty(ExplorerRankTableHelper::GetData(rank)).rankupCumulativePoint;
    // If the rank starts at 500 points, the player has 620 and the next rank asks for 300, it
    // reads 120 of 300. The min keeps the unsigned difference at 0 when the points are below the
    // start. At the highest rank, or without a next row, there is no fraction to show.
    UIUtility::SetLabelText(explorerPointLabel, row && rank != ExplorerRankTableHelper::GetMaxRank()
                                                    ? FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"),
                                                                 points - std::min(points, start), row->rankupPoint)
                                                    : TextOf("DIC_CMN_FRACTION_FORMAT_EMPTY"));
}
