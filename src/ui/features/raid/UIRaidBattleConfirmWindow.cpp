/*
 * Decides whether the touched raid boss can be fought and leads on to the team choice. Setup
 * either ends in Refuse, which shows only a reason, or fills the active view and lets OnFrame keep
 * it current. From there a join goes straight to ChooseTeam, while a player with no joins left
 * passes through a purchase first. The raid's live figures are read from RaidManager each time
 * rather than stored, so boss_ and raid_ are the only state kept here, and Setup must run before
 * the buttons are of use.
 */
#include "UIRaidBattleConfirmWindow.h"

#include "RaidJoins.h"
#include "RaidTexts.h"
#include "UIRaidDetailWindow.h"
#include "app/GameMainObject.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Slider.h"
#include "engine/TextFormat.h"
#include "field/managers/RaidManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/OfflineWorld.h"
#include "masterdata/RaidData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/map/AutoMoveModel.h"
#include "protocol/enum_raid_join_counter_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/shop/CheckStones.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonPurchaseDialog.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/FieldObjectData.h"

COMPONENT(UIRaidBattleConfirmWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::Network::mission_protocol::enum_raid_join_counter_type;

void UIRaidBattleConfirmWindow::Setup(FieldObjectData& boss) {
    boss_ = boss;
    // Auto-move towards this very boss has reached its purpose; a move to another target is left
    // alone.
    if (AutoMoveModel::Get().IsTarget(boss))
        AutoMoveModel::Get().Clear(true);
    FieldManager::ForceSelfMoveStop(false);
    const auto raids = RaidManager::GetInstance();
    raid_ = raids ? raids->RaidTableData : nullptr;
    // No table row, nothing to show: every later step reads raid_.
    if (!raid_)
        return Close();
    const auto& info = raids->RaidInfo;
    const bool isTicket = raid_->counterType == enum_raid_join_counter_type::ticket;
    // The checks run from the most specific reason to the most general, and the first that fails
    // is the one shown. The count and the cost may differ in sign, hence std::cmp_less. Passing
    // this check also keeps the subtraction in ShowTicket from going below 0.
    if (isTicket &&
        std::cmp_less(ItemInventoryModel::Get().GetPossessionCount(raid_->ticketCode), raid_->ticketUseCount))
        return Refuse(FormatText(TextOf("DIC_FIELD_DONT_RAID_BATTLE_NOTICKET_MAIN"),
                                 ItemTableHelper::GetItemData(raid_->ticketCode).Name.Str()));
    if (!info.join_battle)
        return Refuse(TextOf("DIC_FIELD_DONT_RAID_BATTLE_ONECEMORE"));
    if (!UserFlagModel::GetCategory(UserFlagKey::CategoryGameSetting)->GetFlag(UserFlagKey::IndexGameSettingCanRaid))
        return Refuse(TextOf("DIC_FIELD_DONT_RAID_BATTLE_CANT"), TextOf("DIC_FIELD_DONT_RAID_BATTLE_CANT_SUB"));

    objActiveSet->SetActive(true);
    objNonActiveSet->SetActive(false);
    RaidTexts::ShowFace(*raidActiveIcon, raid_->fieldNpcCode);
    labelActiveRaidName->text =
        FormatText(TextOf("DIC_RAID_BATTLE_CONFIRM_LEVEL_NAME"), info.raid_base.level, raid_->name.Str());
    // Ticket raids report 999 joins left, so they get the battle button here and not the purchase
    // one; their limit is the ticket check above.
    const bool canJoin = RaidJoins::Of(raid_->counterType).Left() != 0;
    objBattleActiveSet->SetActive(canJoin);
    objHealActiveSet->SetActive(!canJoin);
    objBattleLabelNormalSet->SetActive(!isTicket);
    objBattleLabelTicketSet->SetActive(isTicket);
    if (isTicket)
        ShowTicket();
    else
        ShowJoins();
    if (canJoin)
        UICommonDescriptionWindow::CreateOnce(UserFlagKey::IndexTutoriaRaidBattle,
                                              "Several/Raid/UIRaidDescription_205");
    // Fills the time and the health bar at once, and closes the window if the phase is already
    // over.
    OnFrame();
}
void UIRaidBattleConfirmWindow::Refuse(const std::string& main, const std::string& sub) {
    // Hiding the active set also stops OnFrame, which returns early while it is inactive.
    objActiveSet->SetActive(false);
    objNonActiveSet->SetActive(true);
    labelNonMainInfo->text = main;
    labelNonSubInfo->text = sub;
}

static std::string OutOf(std::uint32_t left, std::uint32_t all) {
    return FormatText(TextOf("DIC_RAID_BATTLE_CONFIRM_NOW_MAX"), left, all);
}
static std::uint32_t OneLess(std::uint32_t count) {
    // Keeps 0 at 0, since an unsigned 0 - 1 would show as a huge number.
    return count ? count - 1 : 0;
}
// Shows two before-and-after pairs, the player's joins for the day and the places in this battle.
// With 2 of 3 joins left, the labels read 2 and then 1, both out of 3.
void UIRaidBattleConfirmWindow::ShowJoins() {
    const RaidJoins joins = RaidJoins::Of(raid_->counterType);
    labelActiveRaidLimitTitle->text = TextOf(joins.titleKey);
    labelActiveRaidLastCount->text = OutOf(joins.Left(), joins.limit);
    labelActiveRaidNextCount->text = OutOf(OneLess(joins.Left()), joins.limit);
    const std::uint32_t places = RaidManager::GetInstance()->RaidInfo.join_last_num;
    labelActiveRaidLimitLastCount->text = OutOf(places, raid_->battlePlayerLimit);
    labelActiveRaidLimitNextCount->text = OutOf(OneLess(places), raid_->battlePlayerLimit);
}
void UIRaidBattleConfirmWindow::ShowTicket() {
    const std::uint32_t owned = ItemInventoryModel::Get().GetPossessionCount(raid_->ticketCode);
    iconCurrency->Setup(ItemTableHelper::GetItemData(raid_->ticketCode));
    labelBeforeCurrency->text = AmountText(owned);
    // What remains after one entry: 5 owned at a cost of 2 shows 3.
    labelAfterCurrency->text = AmountText(owned - raid_->ticketUseCount);
    labelUseTicket->text = FormatText(TextOf("DIC_RAID_HISTORY_LAST_TICKET_USECOUNT"), raid_->ticketUseCount);
}

void UIRaidBattleConfirmWindow::OnFrame() {
    const auto raids = RaidManager::GetInstance();
    // A refused or closing window has nothing to update, and must not call Close a second time.
    if (!raid_ || !objActiveSet->IsActive() || isDuringCloseAnimation())
        return;
    // The end of the phase closes the window, as does a RaidManager that has gone.
    if (!raids || !RaidTexts::SecondsUntil(raids->RaidInfo.phase_next_at))
        return Close();
    labelActiveRaidTime->text = RaidTexts::TimeLeft(raids->RaidInfo.phase_next_at);
    const auto& now = raids->RaidInfo.raid_base;
    // A maximum of 0, as before any data has come, gives an empty bar instead of a division by
    // zero. 250 of 1000 gives 0.25.
    barActiveRaidHp->SetValue(now.maxhp ? static_cast<float>(now.hp) / static_cast<float>(now.maxhp) : 0);
    if (raid_->counterType != enum_raid_join_counter_type::ticket)
        ShowJoins();  // others come and go
}

// ---- Ways on

void UIRaidBattleConfirmWindow::OnClickRaidBattleStart() {
    // Offline there is no team choice: the battle starts directly from the offline world.
    if (GameMainObject::IsOfflineMode()) {
        FieldScene::GetInstance()->Offline->OnOfflineInitializeBattle();
        return Close();
    }
    ChooseTeam();
}
void UIRaidBattleConfirmWindow::ChooseTeam() {
    const auto raids = RaidManager::GetInstance();
    if (!raids || !boss_)
        return Close();
    // Everything the callback needs is captured by value, the teams and the object's id included,
    // because this window closes right after asking for the next one.
    const auto show = [raid = raid_, teams = raids->GetFormationData(*raid_), id = boss_->ObjectID](
                          CharacterWindow& window) { window.teams->ShowRaidTeamFormation(teams, raid, id, true); };
    WindowManager::ShowCharacterWindow(show);
    Close();
}
void UIRaidBattleConfirmWindow::OnClickHeal() {
    const auto setUp = [this](CommonPurchaseDialog& dialog) {
        // The price is read once and captured, so the dialog shows the same sum that CheckStones
        // tests on confirmation.
        const std::uint32_t price = RaidManager::GetInstance()->RaidInfo.price_stone;
        const auto buy = [this, price] {
            // The team choice follows only if the stones suffice; otherwise this window stays open
            // behind.
            if (CheckStones(price))
                ChooseTeam();
        };
        dialog.CommmonStoneSetUp(price, LayerUtility::GuiFront, {this, buy});
    };
    WindowManager::CreateAndOpen<CommonPurchaseDialog>({this, setUp});
}
void UIRaidBattleConfirmWindow::OnClickDisplayScoreBoard() {
    const auto& info = RaidManager::GetInstance()->RaidInfo;
    UIRaidDetailWindow::OpenFor(info.raid_base.raidid, info.phase_next_at);
}
