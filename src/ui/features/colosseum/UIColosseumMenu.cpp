/*
 * Runs the menu for colosseum matches and duels: it shows season, opening hours, points, stamina
 * and decks of one kind, and leads to the windows around them. RequestOpenMenu checks that the
 * kind is unlocked, OpenMenu creates the window, and InitOpen fills it from what the models hold.
 * InitOpen then sends requests, whose answers come back through the handlers hooked in OnShown.
 * MenuTypeData and SeasonId are set first, as later steps choose by them. Several windows opened
 * from here get a callback that opens the menu again with the same type.
 */
#include "UIColosseumMenu.h"

#include <algorithm>

#include "core/GameTime.h"
#include "core/assets/ResourcesManager.h"
#include "core/constants/UserFlagKey.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "field/managers/LocalPushManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/CampaignType.h"
#include "masterdata/ColosseumMapData.h"
#include "masterdata/ColosseumRankData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NewDuelSeasonData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Colosseum.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/colosseum/ColosseumKind.h"
#include "models/colosseum/ColosseumMenuModel.h"
#include "models/colosseum/ColosseumModel.h"
#include "models/colosseum/ColosseumRegulation.h"
#include "models/colosseum/SelectDuelTeam.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/colosseum/UIColosseumDeckPages.h"
#include "ui/features/colosseum/UIColosseumEventRankingWindow.h"
#include "ui/features/colosseum/UIColosseumMapInfoWindow.h"
#include "ui/features/colosseum/UIColosseumRankingList.h"
#include "ui/features/colosseum/UIColosseumRankingReward.h"
#include "ui/features/colosseum/UIColosseumReplayMenu.h"
#include "ui/features/colosseum/UIColosseumSeasonReward.h"
#include "ui/features/menu/UIGameMenu.h"
#include "ui/features/menu/UIHelpWindow.h"
#include "ui/features/promotion/UICampaignBand.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/tutorial/UITutorialControl.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UICommonDescriptionWindow.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Rules = ColosseumRegulationUtility;
using SeasonTable = NewDuelSeasonTableHelper;

COMPONENT(UIColosseumMenu);

// ---- Opening

void UIColosseumMenu::OpenMenu(MenuType type, const Callback<WindowBase&>& onOpen) {
    // InitOpen goes before onOpen, so the caller is handed a menu that is already filled. Whether
    // the kind is unlocked isn't checked here; the ways back from other windows call this
    // directly.
    WindowManager::CreateAndOpen<UIColosseumMenu>([=](UIColosseumMenu& menu) {
        menu.InitOpen(type);
        onOpen(menu);
    });
}

void UIColosseumMenu::RequestOpenMenu(MenuType type, const Callback<WindowBase&>& onOpen) {
    using Conditions = ConditionalExpressionTableHelper;
    // Duels hang on a condition, the other kinds on a flag of the menu item. A locked kind ends in
    // a dialog, and onOpen isn't called.
    const bool isDuel = ColosseumKind::Of(static_cast<std::uint32_t>(type)).Has(ColosseumKind::Duel);
    if (isDuel
            ? !Conditions::IsConditionalExpression(Conditions::CODE_DUEL_START)
            : UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuFieldColosseum))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_UNOPENED"));
    if (FieldManager::GetInstance())
        FieldManager::ForceSelfMoveStop(false);
    OpenMenu(type, onOpen);
}

void UIColosseumMenu::OnShown() {
    // These handlers take the answers to the requests of InitOpen, each repainting the part it
    // bears on. A change of the inventory also lands here, as the points are counted from it.
    auto& model = ColosseumMenuModel::Get();
    Follow(model.OnRcvStaminaData, &UIColosseumMenu::ShowStamina);
    Follow(model.OnCompleteRcvTeamInfo, &UIColosseumMenu::ShowDecks);
    Follow(model.OnCompleteRcvRankingData, &UIColosseumMenu::ShowOrder);
    Follow(model.OnRcvOpenSeasons, &UIColosseumMenu::OnSeasons);
    Follow(model.OnRcvRewardSeasons, &UIColosseumMenu::OnRewardSeasons);
    Follow(ItemInventoryModel::Get().OnInventoryUpdated, &UIColosseumMenu::ShowPoints);
    auto& exteriors = NorwendExteriorSlotModel::Get();
    // Hooked before the request below is sent, so its answer can't be missed.
    Follow(exteriors.OnRecvNorwendExteriorSlot, &UIColosseumMenu::ShowExterior);
    exteriors.SendRequestGetNorwendExterior();
}
void UIColosseumMenu::InitOpen(MenuType type) {
    const auto& kind = ColosseumKind::Of(static_cast<std::uint32_t>(type));
    MenuTypeData = type;
    // Without a season this is the id of an empty record. Decks and ShowDecks choose by it between
    // lent and own decks, so it has to be set before they run.
    SeasonId = OrEmpty(Season()).seasonId;
    UIUtility::SetActive(scoreObject, kind.Has(ColosseumKind::Score) || kind.Has(ColosseumKind::Event));
    UIUtility::SetActive(highScoreObject, kind.Has(ColosseumKind::Score));
    UIUtility::SetActive(createDuelRoomButton, kind.Has(ColosseumKind::Room));
    // For an event the ranking gives way to a button that opens it in a window of its own.
    UIUtility::SetActive(ranking, !kind.Has(ColosseumKind::Event));
    UIUtility::SetActive(eventRankingButton, kind.Has(ColosseumKind::Event));
    UIUtility::SetActive(rewardsButton, UIColosseumRankingReward::HasRewards(OrEmpty(Season())));
    UIUtility::SetActive(eventObject, kind.Has(ColosseumKind::Event));
    ShowMap();
    UIUtility::SetActive(scheduleButton, kind.Has(ColosseumKind::Duel));
    if (campaignBand)
        campaignBand->ActivateAndSetUp(
            kind.Has(ColosseumKind::Duel) ? NorwendData::CampaignType::Duel : NorwendData::CampaignType::Colosseum, 0);
    // The band has just been activated above, so hiding it for a closed kind has to come after
    // that.
    if (!ColosseumMenuModel::IsOpen(Kind()))
        UIUtility::SetActive(campaignBand, false);
    // Set before ShowDecks, so that a page turn finds its handler from the start.
    decks->onSelect = {this, &UIColosseumMenu::OnSelectDeck};
    ShowSeason();
    ShowPoints();
    ShowStamina();
    ShowDecks();
    // Comes after ShowDecks, which makes the pages. Team ids count from 1 and pages from 0, hence
    // the 1 taken off.
    if (const auto formation = Decks())
        decks->TurnTo(static_cast<int>(formation->ActiveTeamId) - 1);
    ranking->kind = Kind();
    ItemInventoryModel::Get().RequestItemInventory(1u << enum_inventory_type::stack);  // the points
    // What is shown so far is what the models already held; these requests bring it up to date.
    auto& model = ColosseumMenuModel::Get();
    model.RequestRewardSeasonInfo();
    model.RequestOpenSeasonInfo();
    model.RequestSeasonRanking(SeasonId);
    model.RequestColosseumStamina();
    model.RequestTeamInfo();
    CheckClearWinDuelMission(MenuTypeData);
    if (const auto times = LocalPushManager::GetInstance()) {  // whoever is here needn't hear that duels are open
        times->HasToldOpenDuels = true;
        times->SecondsToTellDuels = 0;
    }
    // If the tutorial window is up already, it isn't asked for again.
    if (type == MenuType::Tutorial && !WindowManager::IsActiveWindow(WindowIndex::TutorialMenuColosseum))
        UITutorialControl::RequestColosseumTutorial(UITutorialControl::ColosseumMenu);
}

// Two of the menu types have a description, each with its own flag, so having seen one doesn't
// hold back the other. OnSeasons calls this only when no score bars the player from the menu.
void UIColosseumMenu::ShowDescription() const {
    const bool isChampion = MenuTypeData == MenuType::DuelChampion;
    const char* flag = isChampion ? UserFlagKey::IndexTutorialDuelChampion : UserFlagKey::IndexTutorialLimitation;
    if (isChampion || MenuTypeData == MenuType::DuelEvent2)
        UICommonDescriptionWindow::CreateOnce(flag, isChampion ? "Several/Duel/UIDuelChampionDescriptionBundle"
                                                               : "Several/Duel/UIDuelLimitationDescriptionBandle");
}

void UIColosseumMenu::CheckClearWinDuelMission(MenuType type) {
    // Types without a win mission get blank, which the test of wanted in the loop is there to pass
    // over.
    const std::uint32_t wanted = type == MenuType::Colosseum ? quest_clear_type::win_colosseum
                                 : type == MenuType::Duel || type == MenuType::DuelChampion ? quest_clear_type::win_duel
                                                                                            : quest_clear_type::blank;
    for (const auto& quest : QuestModel::Get().GetInfoByCategories({enum_quest_category::mission}))
        if (wanted && quest->QuestData && quest->ClearType() == wanted) {
            // Only the first mission that fits is looked at. It is cleared if its state is
            // get_bounty or beyond; with a lower state nothing is sent, and the search ends just
            // the same.
            if (quest->Stateflag() >= quest_list_flag::get_bounty)
                QuestModel::Get().ClearQuest(*quest);
            return;
        }
}

// ---- The season

Ptr<const NorwendData::NewDuelSeasonData> UIColosseumMenu::Season() const {
    return ColosseumMenuModel::SeasonOf(Kind());
}

Ptr<const NorwendData::ColosseumMapData> UIColosseumMenu::Map() const {
    // Callers have to expect null: there may be no season, or no map for its code.
    return ColosseumMapTableHelper::MapTable().Find(OrEmpty(Season()).battleMapCode);
}

// The ground on which they fight: a button that shows more of it.
void UIColosseumMenu::ShowMap() {
    // The banner of an earlier call goes before a new load starts, so repeated calls don't pile
    // them up.
    mapBannerLoad_ = nullptr;
    UIUtility::DeleteObject(mapBanner_);
    const auto map = Map();
    UIUtility::SetActive(mapBtnRootObj, static_cast<bool>(map));
    UIUtility::SetLabelText(mapBtnMapNameLabel, OrEmpty(map).mapName.Str());
    if (!map || !mapBtnPrefabRootObj)
        return;
    // The picture may come later than the name, or not at all: on null the button stays without
    // one. The object made is kept in mapBanner_ for the next call to delete.
    mapBannerLoad_ = LoadHandle<Prefab>::Make(Callback<Shared<Prefab>>(this, [this](const Shared<Prefab>& banner) {
        if (banner)
            mapBanner_ = banner->Make(*mapBtnPrefabRootObj);
    }));
    Game::NewResources::ResourcesManager::GetInstance().LoadColosseumMapBannerTemplate(map->templateNo, mapBannerLoad_);
}

std::string UIColosseumMenu::GetTimeString(double seconds) {
    // Negative times count as 0, and odd seconds are cut off. 93784 seconds are 1563 minutes,
    // which gives 1 day, 2 hours and 3 minutes. Parts that are 0 are left out, so 3600 seconds
    // give just 1 hour.
    const auto minutes = static_cast<std::int64_t>(std::max(seconds, 0.0) / 60);
    const std::int64_t days = minutes / (24 * 60), hours = minutes / 60 % 24, rest = minutes % 60;
    std::string text;
    if (days)
        text += FormatText(TextOf("DIC_COLOSSEUMMENU_DAYS"), days);
    if (hours)
        text += FormatText(TextOf("DIC_COLOSSEUMMENU_HOURS"), hours);
    // Below one minute all parts are 0; the minutes are then written anyway, so that there is
    // something to show.
    if (rest || text.empty())
        text += FormatText(TextOf("DIC_COLOSSEUMMENU_MINUTES"), rest);
    return text;
}

// By the clock of the device.
static std::string PeriodOf(const NorwendData::NewDuelSeasonData& season) {
    const auto localOf = [](DateTime date) {
        return Norwend::GameTime::UnixToLocalDate(static_cast<std::uint32_t>(date.ToUnix()));
    };
    // The end gets one second more, so a season whose last second is 14:59:59 is shown as ending
    // at 15:00. The text names full hours; its minutes are a fixed 0.
    const DateTime start = localOf(SeasonTable::StartOf(season)),
                   end = localOf(SeasonTable::EndOf(season).AddSeconds(1));
    return FormatText(TextOf("DIC_COLOSSEUMMENU_OPEN_TIME_FORMAT"), start.Month(), start.Day(), start.Hour(), 0,
                      end.Month(), end.Day(), end.Hour(), 0);
}

void UIColosseumMenu::ShowSeason() {
    const DateTime now = Norwend::GameTime::DateTimeNowUtc();
    // Three cases share the labels below: a running season counts down to its end; failing that,
    // the next one counts down to its start; with neither, the label speaks of the period held and
    // there is no countdown.
    const auto running = SeasonTable::GetNowSeason(now, Kind()), next = SeasonTable::GetNextSeason(now, Kind());
    const std::string name = OrEmpty(Season()).eventNameText.Str();
    // The season's own texts win; the general ones stand in where it leaves them empty.
    eventNameLabel->text = name.empty() ? TextOf("DIC_COLOSSEUM_EVENT_NAME") : name;
    const std::string opened = OrEmpty(Season()).eventInSessionText.Str();
    UIUtility::SetLabelText(eventInSessionLabel, !running         ? ""
                                                 : opened.empty() ? TextOf("DIC_COLOSSEUM_EVENT_IN_SESSION")
                                                                  : opened);
    UIUtility::SetLabelText(regulationLabel, OrEmpty(Season()).regulationText.Str());
    UIUtility::SetLabelText(seasonLabel, running ? TextOf("DIC_COLOSSEUMMENU_UNTIL_SEASONEND")
                                         : next  ? TextOf("DIC_COLOSSEUMMENU_UNTIL_SEASONSTART")
                                                 : TextOf("DIC_COLOSSEUMMENU_HELD_PERIOD"));
    UIUtility::SetLabelText(seasonendLabel, running ? GetTimeString(SeasonTable::EndOf(*running).SecondsSince(now))
                                            : next  ? GetTimeString(SeasonTable::StartOf(*next).SecondsSince(now))
                                                    : "");
    UIUtility::SetLabelText(openTimeLabel, Season() ? PeriodOf(*Season()) : "");
    ShowHours(now);
}

// Duels have their hours, also across midnight; the colosseum is open all season.
void UIColosseumMenu::ShowHours(DateTime now) {
    const bool hasHours = ColosseumKind::Of(Kind()).Has(ColosseumKind::Duel);
    const DateTime tomorrow = now.AddDays(1);
    auto hours = hasHours ? ColosseumMenuModel::HoursOf(Kind(), now) : ColosseumMenuModel::Hours();
    // Stretches that touch are joined: one second after each change the hours are looked up again,
    // and if it is open there, the change moves on. Say it is 22:00, open until midnight and then
    // again until 2:00. The first change is midnight; at 0:00:01 it is open, so the change becomes
    // 2:00; at 2:00:01 it is closed and the loop ends, leaving 4 hours to show. It also ends once
    // the change is a day or more away.
    for (auto next = hours; next.isOpen && hours.change < tomorrow;
         next = ColosseumMenuModel::HoursOf(Kind(), next.change.AddSeconds(1)))
        hours.change = next.change;
    // Open for at least another 24 hours counts as always open, and no countdown is shown.
    const bool goesOn = hours.isOpen && hours.change >= tomorrow;
    // A change equal to now leaves nothing to count down to, so the open and close labels and the
    // time stay away, as they do for kinds without hours.
    const bool isKnown = hasHours && hours.change != now && !goesOn;
    UIUtility::SetActive(alwaysOpenLabel, goesOn);
    UIUtility::SetActive(openLabel, isKnown && hours.isOpen);
    UIUtility::SetActive(closeLabel, isKnown && !hours.isOpen);
    UIUtility::SetLabelText(openCloseLabel, isKnown ? GetTimeString(hours.change.SecondsSince(now)) : "");
}

void UIColosseumMenu::ShowPoints() {
    const auto& kind = ColosseumKind::Of(Kind());
    const auto& model = ColosseumModel::Get();
    const std::uint32_t score = model.GetScore(Kind());
    // Events are ranked by matching rate, the other kinds by score; the class name and the emblem
    // below follow from that rank.
    const auto rank = ColosseumRankingTableHelper::GetRankData(
        ColosseumRankingTableHelper::GroupOf(Season(), Kind()),
        kind.Has(ColosseumKind::Event) ? model.GetMatchingrate(Kind()) : score);
    const auto points = ItemInventoryModel::Get().StackItemInventoryInfoDic.Find(kind.PointItem());
    pointLabel->text = AmountText(score);
    UIUtility::SetLabelText(pointNameLabel, TextOf(kind.ScoreName()));
    UIUtility::SetLabelText(pointHighNameLabel, TextOf(kind.HighScoreName()));
    UIUtility::SetLabelText(pointHighLabel, AmountText(model.GetHighScore(Kind())));
    UIUtility::SetLabelText(eventScoreRateLabel, AmountText(model.GetMatchingrate(Kind())));
    UIUtility::SetLabelText(honorPointNameLabel, TextOf(kind.PointName()));
    // No entry in the inventory means that none are owned, so it reads 0.
    UIUtility::SetLabelText(honorPointLabel, AmountText(points ? (*points)->Count : 0));
    UIUtility::SetLabelText(classNameLabel, OrEmpty(rank).name.Str());
    UIUtility::SetSprite(emblemSprite, ColosseumRankingTableHelper::GetEmblemName(rank));
}
void UIColosseumMenu::ShowOrder() {
    UIUtility::SetLabelText(eventOrderLabel, ColosseumMenuModel::Get().GetRankingString());
}
void UIColosseumMenu::ShowStamina() {
    staminaLabel->text =
        FormatText(TextOf("DIC_CMN_FRACTION_FORMAT2"), ColosseumMenuModel::Get().GetStamina(Kind()).stamina,
                   ColosseumKind::Of(Kind()).MaxStamina());
    // Without a value no recovery is being timed: the object is hidden, and the 0 only gives the
    // label something to format.
    const auto recovery = ColosseumMenuModel::Get().RecoveryOf(Kind());
    UIUtility::SetActive(staminaRecoveryTimeObject, recovery.has_value());
    UIUtility::SetLabelText(staminaRecoveryTimeLabel, GetTimeString(recovery.value_or(0)));
}

// The look that the player's Norwend has in duels.
void UIColosseumMenu::ShowExterior(const Exteriors& exteriors) {
    using Model = NorwendExteriorSlotModel;
    // The choice counts from 1, with 0 for none: 3 names exteriors[2]. A number beyond the list
    // gets the general name as well, which keeps the index in range.
    const auto chosen = static_cast<std::uint64_t>(Model::DuelPartsSetCategory()->GetValue(Model::DuelPartsSetIndex()));
    UIUtility::SetLabelText(currentNorwendExteriorName, chosen && chosen <= exteriors.size()
                                                            ? exteriors[chosen - 1]->Description
                                                            : TextOf("DIC_NORWEND_CURRENT_EXTERIOR"));
}

void UIColosseumMenu::OnSeasons() {
    ShowPoints();
    // With 0 there is no score left to reach, and the description may come up. Otherwise the
    // player is told the least score and what it is measured by, and is turned away from the menu.
    const std::uint32_t least = ColosseumMenuModel::ScoreToReach(Kind());
    if (!least)
        return ShowDescription();
    CommonDialogManager::Open_Ok(
        FormatText(TextOf("DIC_COLOSSEUMMENU_ENTRY_UNDER_SCORE"), least, TextOf(ColosseumKind::Of(Kind()).RankedBy())));
    WayBack::TurnAway(*this);
}
void UIColosseumMenu::OnRewardSeasons(const Seasons& seasons) {
    for (const auto& season : seasons)
        if (OrEmpty(SeasonTable::GetSeasonData(season.season_id)).colosseumType == Kind()) {
            using Window = UIColosseumSeasonReward;
            // The season is captured by value, so the window doesn't lean on the list passed in.
            // Only the first season of this kind is played and its reward requested; the return
            // leaves any further ones in the list alone.
            WindowManager::CreateAndOpen<Window>([season](Window& window) { window.PlaySeasonReward(season); });
            return ColosseumMenuModel::Get().RequestGetReward(season.season_id);
        }
}

// ---- Decks

// Where a duel lends everybody, the one deck of these.
Shared<ColosseumFormation> UIColosseumMenu::Decks() const {
    // A lent deck is made anew from the stored choice on each call, so changes to the result
    // wouldn't last; OnSelectDeck therefore leaves before it updates anything. In the other case
    // the formation comes from the model, and callers check it for null.
    if (SeasonId && SeasonTable::IsRentalDuel(SeasonId)) {
        const std::uint64_t regulation = OrEmpty(Season()).regulationId;
        return Shared<Formation>::Make(SelectDuelTeamInfo::Load(SeasonId, regulation).CreateFormation(regulation));
    }
    return ColosseumMenuModel::Get().ColosseumFormationInfo;
}

void UIColosseumMenu::ShowDecks() {
    const auto formation = Decks();
    if (!formation || formation->FormationTeams.empty())
        return;
    if (!formation->GetActiveTeam()) {  // there have been more of them
        const auto& teams = formation->FormationTeams;
        // Searched from the back for the last deck that isn't the one for one fight. The range
        // stops short of the first team, so if none fits, last points at that first team and can
        // still be read; the list isn't empty here. With teams 1, 2 and the one for one fight,
        // team 2 becomes active.
        const auto last = std::find_if(teams.rbegin(), std::prev(teams.rend()), [](const Team& team) {
            return team.TeamId != ColosseumFormation::kTeamForOneFight;
        });
        formation->UpdateActiveTeamId(last->TeamId);
        ColosseumMenuModel::Get().UpdateTeamInfo(*formation);
    }
    // Lent decks get regulation 0 and no handler for their slots, so a click on them doesn't lead
    // to editing. With own decks a click on whichever slot opens the team edit.
    const bool isLent = SeasonTable::IsRentalDuel(SeasonId);
    UIColosseumTeamFormationList::Options options{.regulationId = isLent ? 0 : OrEmpty(Season()).regulationId,
                                                  .shouldUseDeckCost = OrEmpty(Season()).limitedDeckCost != 0,
                                                  .hasDoublesCost = MenuTypeData != MenuType::Tutorial};
    if (!isLent)
        options.onClickSlot = {this, [this](int) { OnClickTeamEdit(); }};
    decks->SetupDeck(*formation, options);
    ShowCost(*formation->GetActiveTeam());
}
void UIColosseumMenu::ShowCost(Team& team) {
    // A limit of 0 means that the season has none, and the average cost is shown. Otherwise the
    // sum is set against the limit: a deck of 80 under a limit of 100 passes 80 and 100 to the
    // format.
    const std::uint32_t limit = OrEmpty(Season()).limitedDeckCost;
    UIUtility::SetLabelText(costLabel, TextOf(limit ? "DIC_COLOSSEUM_DECK_COST" : "DIC_COLOSSEUM_AVERAGE_COST"));
    UIUtility::SetLabelText(costValueLabel, limit ? FormatText(TextOf("DIC_COLOSSEUM_DECK_COST_VALUE_FORMAT"),
                                                               Rules::CalculateTeamDeckCost(team), limit)
                                                  : std::to_string(Rules::CalculateAverageCost(team)));
}
void UIColosseumMenu::OnSelectDeck(int index) {
    const auto formation = Decks();
    // The index is that of the page; if no team belongs to it, nothing changes.
    const auto team = formation ? (*formation)[index] : nullptr;
    if (!team)
        return;
    // The cost is shown for lent decks too, but only an own deck that isn't active yet is made
    // active and passed to the model. So if ShowDecks turns to the active team and that is
    // reported here, no second update follows.
    ShowCost(*team);
    if (SeasonTable::IsRentalDuel(SeasonId) || formation->ActiveTeamId == team->TeamId)
        return;
    formation->UpdateActiveTeamId(team->TeamId);
    ColosseumMenuModel::Get().UpdateTeamInfo(*formation);
}

// ---- Other windows, which lead back here

void UIColosseumMenu::OnClickTeamEdit() {
    // The tutorial edits under regulation 0, whatever its season says.
    const std::uint64_t regulation = MenuTypeData == MenuType::Tutorial ? 0 : OrEmpty(Season()).regulationId;
    WindowManager::ShowCharacterWindow(
        {this, [this, regulation](CharacterWindow& window) {
             window.IsColosseum = true;
             window.ToggleToTeamFormation(false, regulation);
             // Leaving the character window opens this menu afresh, with the type it had.
             window.ActionOnClose = WayBack::To({this, [this] { OpenMenu(MenuTypeData); }});
         }});
    Close();
}
void UIColosseumMenu::OnClickMapButton() {
    // Looked up again at the click, as the season may have changed since ShowMap; without a map
    // nothing opens.
    const auto map = Map();
    if (map)
        WindowManager::CreateAndOpen<UIColosseumMapInfoWindow>(
            {this, [map](UIColosseumMapInfoWindow& window) { window.SetUp(*map); }});
}
void UIColosseumMenu::OnClickExteriorButton() {
    // Asked before ShowGameMenu, after which the game menu would be open in any case.
    const bool wasInMenu = WindowManager::IsActiveWindow(WindowIndex::GameMenu);
    WindowManager::ShowGameMenu({this, [this, wasInMenu](UIGameMenu& menu) {
                                     menu.OpenExterior();
                                     // The plain assignment replaces what OnLeave held, so the way
                                     // back has to be added after it. If the game menu was open
                                     // before, its main window is thus put back first, and the
                                     // duels are opened after it.
                                     if (wasInMenu)  // which lies below the duels again
                                         menu.OnLeave = {&menu, [](WindowBase&) {
                                                             WindowManager::ShowGameMenu(
                                                                 [](UIGameMenu& same) { same.OpenMainWindow(); });
                                                         }};
                                     menu.OnLeave += WayBack::To({this, [this] { OpenMenu(MenuTypeData); }});
                                 }});
    Close();
}
void UIColosseumMenu::OnClickShop() {
    constexpr std::uint32_t kHonour = 41, kDuels = 44;  // where it opens
    const bool isDuel = ColosseumKind::Of(Kind()).Has(ColosseumKind::Duel);
    // The menu isn't closed here; the callback opens it with the same type when the shop runs it.
    UIShopWindow::OpenShopWindow(isDuel ? GameSettingsHelper::DuelShopCode() : GameSettingsHelper::ColosseumShopCode(),
                                 isDuel ? kDuels : kHonour, {}, {this, [this] { OpenMenu(MenuTypeData); }});
}
void UIColosseumMenu::OnClickBattleHistory() {
    // Type and season are handed on, since this menu closes right after.
    UIColosseumReplayMenu::OpenList(ReplayMenuType::MineHistory, MenuTypeData, SeasonId);
    Close();
}
void UIColosseumMenu::OnClickWorldHistory() {
    UIColosseumReplayMenu::OpenList(ReplayMenuType::WorldHistory, MenuTypeData, SeasonId);
    Close();
}
void UIColosseumMenu::OnClickEventRanking() {
    using Window = UIColosseumEventRankingWindow;
    // The kind is copied into the callback, so the new window doesn't need this menu to read it.
    WindowManager::CreateAndOpen<Window>([kind = Kind()](Window& window) { window.Setup(kind); });
}
void UIColosseumMenu::OnClickRanking() {
    using Window = UIColosseumRankingReward;
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) { window.Setup(Kind(), *Season()); }});
}
void UIColosseumMenu::OnClickDetailHelp() {
    // Events have a help page of their own; the other kinds share one.
    const bool isEvent = ColosseumKind::Of(Kind()).Has(ColosseumKind::Event);
    UIWebViewWindow::OpenWindow(
        UIWebView::GetUrl(isEvent ? UIWebViewUrlType::ColosseumEvent : UIWebViewUrlType::Colosseum));
}
void UIColosseumMenu::OnClickQuestion() {
    UIHelpWindow::Show(UIHelpWindow::HelpType::Colosseum, WindowIndex::ColosseumMenu);
}
void UIColosseumMenu::OnClickSchedule() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::DuelSchedule));
}
