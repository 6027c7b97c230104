/*
 * Takes the player from the colosseum menu into a match. StartColosseum is the entry: if decks or
 * stamina aren't known yet, StartOnceAllIsKnown asks for them and calls it again. Then come the
 * reasons against a start, the question about the party and the stamina. FillAndConnect asks about
 * empty places, and Connect hands the request to ColosseumManager. Dialogs and windows lie between
 * these steps, so the later ones fetch deck and stamina afresh.
 */
#include "battle/colosseum/ColosseumIDAndFlag.h"
#include "battle/colosseum/ColosseumManager.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/Answer.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/party/FieldPartyModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/colosseum_team_struct.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/colosseum/UIColosseumStaminaShortageWindow.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

// From the menu into a match, or the reason why not.

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Rules = ColosseumRegulationUtility;
using SeasonTable = NewDuelSeasonTableHelper;

// Not from everywhere.
static bool CanPlay() {
    // Without a FieldManager there is no field that could forbid it.
    return !FieldManager::GetInstance() || SelfPlayerFieldData::CanPlayColosseum();
}

// An empty text means that nothing speaks against a start. The first reason found is the one
// returned, so broken rules are told before a wrong place.
std::string UIColosseumMenu::WhyNotStart(Team& team) const {
    const auto& season = OrEmpty(Season());
    const bool isLent = SeasonTable::IsRentalDuel(SeasonId);
    // A duel with lent characters asks for a full deck and leaves the season's regulation aside;
    // any other season is checked by its regulation.
    if (isLent ? !team.IsFull() : !Rules::IsSafeRegulation(season.regulationId, team)) {
        const std::string rules = isLent ? TextOf("DIC_COLOSSEUM_ERROR_EMPTY_SLOT") : season.regulationText.Str();
        return TextOf("DIC_COLOSSEUM_EVENT_NOT_MEET_REGULATION") + (rules.empty() ? "" : "\n" + rules);
    }
    if (!CanPlay())
        return TextOf("DIC_COLOSSEUM_CAN_NOT_START");
    // Here empty places stop only DuelEvent2. Elsewhere they pass, and FillAndConnect asks about
    // them later.
    return MenuTypeData == MenuType::DuelEvent2 && !team.IsFull() ? TextOf("DIC_COLOSSEUM_ERROR_EMPTY_SLOT") : "";
}

bool UIColosseumMenu::IsReady(Team& team) const {
    // A limit of 0 means none. With a limit of 100 a cost of 100 passes and 101 doesn't; too high
    // a cost is told before any other reason, so the player sees one dialog and not two.
    const std::uint64_t cost = Rules::CalculateTeamDeckCost(team), limit = OrEmpty(Season()).limitedDeckCost;
    const std::string reason = WhyNotStart(team);
    if (limit && cost > limit)
        CommonDialogManager::Open_Ok(FormatText(TextOf("DIC_COLOSSEUM_ERROR_DECK_COST_OVER"), cost, limit));
    else if (!reason.empty())
        CommonDialogManager::Open_Ok(reason);
    return reason.empty() && !(limit && cost > limit);
}

// The menu has asked when it opened, and a quick player taps before the answer.
Routine UIColosseumMenu::StartOnceAllIsKnown(bool checkParty) {
    auto& model = ColosseumMenuModel::Get();
    const Answer answer = AskFor<kNoResult>(&DispatcherClient::A2C_response_colosseum_stamina, [&](SenderClient&) {
        // Only the answer about stamina is waited for, so the team has to be asked for first to be
        // there by then.
        model.RequestTeamInfo();  // which is answered first
        model.RequestColosseumStamina();
    });
    co_await answer;
    // Checked again, because StartColosseum would start this routine anew if decks or stamina were
    // still missing, and ask over and over.
    if (answer.Worked() && Decks() && model.IsStaminaKnown)
        StartColosseum(checkParty);
}

// Places that stay empty are filled with characters that the colosseum lends.
void UIColosseumMenu::StartColosseum(bool checkParty) {
    const auto formation = Decks();
    // The tutorial costs no stamina. It also skips the party question and goes to Connect without
    // asking about empty places.
    const bool needsStamina = MenuTypeData != MenuType::Tutorial;
    if (!formation || (needsStamina && !ColosseumMenuModel::Get().IsStaminaKnown)) {
        Start(StartOnceAllIsKnown(checkParty));
        return;
    }
    const auto team = formation->GetActiveTeam();
    if (!team || FieldScene::IsPlayingSpecialScene())
        return;
    // This and the next check have told the player the reason themselves when they return true.
    if (UINorwendAlertDuvar::TellIfBattleWaits())
        return;
    if (UICampaignBand::TellEnd(campaignBand))
        return;
    if (!IsReady(*team))
        return;
    // Asked after the other checks, so nobody leaves his party for a match that would then be
    // refused.
    if (checkParty && FieldPartyModel::Get().isJoiningParty() && MenuTypeData != MenuType::Tutorial)
        return CommonDialogManager::Open_OkCancel(TextOf("DIC_COLOSSEUM_LEAVE_PARTY"),
                                                  {this, [this] {
                                                       FieldPartyModel::Get().SendRequestLeaveParty();
                                                       // False, because the request to leave has only just
                                                       // been sent and the party may still count as joined;
                                                       // true could ask the same again. The other checks
                                                       // run once more, as time has passed in the dialog.
                                                       StartColosseum(false);
                                                   }});
    if (FieldManager::GetInstance())
        FieldManager::ForceSelfMoveStop(false);
    if (!needsStamina)
        return Connect();
    if (ColosseumMenuModel::Get().GetStamina(Kind()).stamina)
        return FillAndConnect();
    using Window = UIColosseumStaminaShortageWindow;
    // With no stamina left the window gets FillAndConnect to call, so the start goes on from there
    // without a second round of checks.
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              window.Setup(Kind(), {this, &UIColosseumMenu::FillAndConnect});
                                          }});
}
void UIColosseumMenu::FillAndConnect() {
    // Fetched again, since this may run from a window long after StartColosseum looked.
    const auto formation = Decks();
    const auto team = formation ? formation->GetActiveTeam() : nullptr;
    if (!team)
        return;
    // A full deck connects at once. Otherwise the player has to agree to the lent characters
    // first, and cancelling leaves him in the menu.
    if (team->IsFull())
        Connect();
    else
        CommonDialogManager::Open_OkCancel(TextOf("DIC_COLOSSEUM_CONFIRM_FILL_RENTAL_CHARACTER_MESSAGE"),
                                           {this, &UIColosseumMenu::Connect});
}
void UIColosseumMenu::Connect() {
    const auto manager = ColosseumManager::GetInstance();
    if (!manager)
        return;
    const auto& season = OrEmpty(Season());
    // Read at the moment of connecting and kept in IDAndFlag together with the maximum, before the
    // request goes out.
    const auto stamina = ColosseumMenuModel::Get().GetStamina(Kind()).stamina;
    manager->StopRequest();
    manager->IDAndFlag->RetryStamina = static_cast<std::int32_t>(stamina);
    manager->IDAndFlag->RetryMaxStamina = static_cast<std::int32_t>(ColosseumKind::Of(Kind()).MaxStamina());
    manager->OnRequestConnectionColosseum({.seasonId = SeasonId,
                                           .type = Kind(),
                                           .isLimitParam = Rules::IsLimitParam(season.regulationId),
                                           .rankGroupId = season.rankGroupid});
}
void UIColosseumMenu::OnClickCreateDuelRoom() {
    // Without decks this does nothing and, unlike StartColosseum, doesn't ask for them. The deck's
    // rules aren't checked here either; ColosseumRooms::Make does that where the room has limits.
    if (!Decks() || FieldScene::IsPlayingSpecialScene())
        return;
    if (!CanPlay())
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_CAN_NOT_START"));
    else
        WindowManager::CreateAndOpen(WindowIndex::ColosseumConfirmDuelRoomWindow);
}
