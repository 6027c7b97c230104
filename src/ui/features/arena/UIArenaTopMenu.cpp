/*
 * Runs the main menu of the arena, for the current season or the one before. Each way in ends in
 * ShowSeason, which stores the season and then redraws times, own scores, bonus characters,
 * defense teams and ranking from it. OnFrame counts down to the next phase and asks for the menu
 * anew once that has begun. Windows opened from here close the menu and are given a way back,
 * which requests it again instead of reviving this one, so the season shown is fresh.
 */
#include "UIArenaTopMenu.h"

#include "UIArenaBattleHistoryWindow.h"
#include "UIArenaRewardWindow.h"
#include "engine/AmountText.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "masterdata/ArenaData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Guilds.h"
#include "models/arena/ArenaModel.h"
#include "models/guild/GuildModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/enum_arena_ranking_type.h"
#include "protocol/enum_pointitem_type.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/widgets/ChosenTab.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/ShowTab.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebView.h"
#include "ui/windows/UIWebViewWindow.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"

COMPONENT(UIArenaTopMenuRankCell);
COMPONENT(UIArenaTopMenu);

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;

// ---- A place

void UIArenaTopMenuRankCell::Setup(const Place& place, bool isGuild) {
    rankLabel->text = ArenaModel::GetRankString(place.Rank);
    scoreLabel->text = AmountText(place.Score);
    // In the guild ranking the guild's name takes the place of the player's, and the second label
    // stays empty so that it is not shown twice.
    Show(isGuild ? place.GuildName : place.AccountName, isGuild ? "" : place.GuildName, place.FlagData);
}
// Stands in when the player has no place: name and guild come from the models, rank and score are
// fixed texts. The flag needs both membership and the guild's settings, else it is null.
void UIArenaTopMenuRankCell::SetupAsSelfDummy() {
    const auto& guild = GuildModel::Get();
    rankLabel->text = TextOf("DIC_ARENA_MENU_EMPTY_RANK");
    scoreLabel->text = TextOf("DIC_ARENA_MENU_EMPTY_SCORE");
    Show(UserInfoModel::Get().Name, guild.GuildInfo ? guild.GuildInfo->GuildName : "",
         guild.IsBelongingGuild() && guild.GuildSettingInfo ? GuildFlagTableHelper::Get(guild.GuildSettingInfo->FlagID)
                                                            : nullptr);
}
void UIArenaTopMenuRankCell::Show(const std::string& name, const std::string& guild,
                                  Ptr<const NorwendData::GuildFlagData> flag) {
    nameLabel->text = name;
    GuildModel::SetupGuildFlagAndName(guildFlagIcon, guildLabel, flag, guild);
}

// ---- The season

void UIArenaTopMenu::SetupAsDefaultTop() {
    ShowSeason(ArenaModel::Get().CurrentArenaInfo, false);
}
void UIArenaTopMenu::SetupAsPrevious() {
    ShowSeason(ArenaModel::Get().PreviosArenaInfo, true);
}
// Switches between the two seasons. The way to the current one is a full request for the menu; the
// earlier one is fetched first and then drawn by SetupAsPrevious in this same menu.
void UIArenaTopMenu::OnClickChangeSeason() {
    if (isPrevious_)
        ArenaModel::RequestOpenArenaTopMenu();
    else
        ArenaModel::Get().RequestPreviousArenaInfo({this, &UIArenaTopMenu::SetupAsPrevious});
}

void UIArenaTopMenu::ShowSeason(const Shared<ArenaInfo>& season, bool isPrevious) {
    // Stored before anything is drawn, since the methods called below take the season and
    // isPrevious_ from the members and not as arguments.
    season_ = season;
    isPrevious_ = isPrevious;
    // Without a season nothing is redrawn, and the handlers for rewards and defense teams check
    // for this case themselves.
    if (!season_)
        return;
    // The button names the season it leads to, not the one on show.
    displayTypeLabel->text =
        TextOf(isPrevious ? "DIC_ARENA_BUTTON_CHANGE_SEASON_CURRENT" : "DIC_ARENA_BUTTON_CHANGE_SEASON_PREVIOUS");
    ShowTimes();
    ShowSelf();
    ShowBonusCharacters();
    ShowDefense();
    ShowTab(tabs, 0);
    // Without a ranking an empty list is shown, which clears the rows of the season shown before.
    if (HasRanking())
        AskForRanking(enum_arena_ranking_type::all);
    else
        ShowRanking({}, enum_arena_ranking_type::all);
    startButtonCtrl->GetObject().SetActive(IsFighting());
}

void UIArenaTopMenu::ShowTimes() {
    const auto& season = Season();
    currentStateStartTimeLabel->text = season.CurrentStateStartStr;
    currentStateEndTimeLabel->text = season.CurrentStateEndStr;
    currentStateLabel->text = isPrevious_ ? TextOf("DIC_ARENA_BUTTON_CHANGE_SEASON_PREVIOUS") : season.CurrentStateStr;
    leftTimeDescriptionLabel->text = isPrevious_ ? "" : season.ToNextStateTimeLeftStr;
    // What follows the last season has begun long ago.
    const bool hasTarget = !isPrevious_ && !season.IsEmpty() && (!season.IsOver() || season.NextArenaInfo);
    // Picks the moment to count down to: the end of a battle phase under way, the start of the
    // next season's battles if this one is over, else the start of this season's. hasTarget has
    // made sure that NextArenaInfo is there when the season is over. 0 means no countdown, and
    // OnFrame then does nothing.
    countsTo_ = !hasTarget            ? 0
                : season.IsInBattle() ? season.BattleEndTime.ConvertToServerTime()
                : season.IsOver()     ? season.NextArenaInfo->BattleStartTime.ConvertToServerTime()
                                      : season.BattleStartTime.ConvertToServerTime();
    currentStateTimeLeftLabel->text = isPrevious_ ? "" : TextOf("DIC_ARENA_MENU_EMPTY_TIME_LEFT");
    // Both start afresh with each season shown. OnFrame uses them to tell a countdown that ran out
    // before the player's eyes from one that was already over.
    wasRunning_ = false;
    shownAt_ = Time::UnscaledNow();
    // The first case that fits wins. A player who has entered gets no message in an earlier
    // season, nor in the current one once entry has closed; during entry the message is shown
    // whether he has entered or not.
    const char* description = isPrevious_ && season.IsEntried() ? nullptr
                              : isPrevious_                     ? "DIC_ARENA_DIALOG_NO_ENTRY"
                              : season.IsBeforeEntry()          ? "DIC_ARENA_MENU_MSG_BEFORE_ENTRY"
                              : season.IsInEntry()              ? "DIC_ARENA_MENU_MSG_IN_ENTRY"
                              : season.IsEntried()              ? nullptr
                                                                : "DIC_ARENA_DIALOG_NO_ENTRY";
    emptyRankRoot->SetActive(description != nullptr);
    seasonDescriptionLabel->text = description ? TextOf(description) : std::string();
}
// A moment after the end the server has begun what comes next.
void UIArenaTopMenu::OnFrame() {
    constexpr std::int64_t kSecond = 1000;
    constexpr double kMinute = 60;
    if (!countsTo_)
        return;
    // Signed, because the check below needs to see how far the moment lies in the past.
    const std::int64_t left = static_cast<std::int64_t>(countsTo_) -
                              static_cast<std::int64_t>(Norwend::GameTime::Now().ConvertToServerTime());
    currentStateTimeLeftLabel->text = left > 0 ? ArenaTexts::TimeLeft(left / kSecond) : std::string();
    // If time was left at some frame, the menu is requested one second after the end. If it had
    // run out before the menu was shown, that waits until a minute after shownAt_. Without this
    // wait, a server still giving the old time would have the menu requested again and again.
    if (left > 0)
        wasRunning_ = true;
    // What was over before is asked for again only once a minute.
    if (left > -kSecond || (!wasRunning_ && Time::UnscaledNow() < shownAt_ + kMinute))
        return;
    // Cleared before the request, so that the frames until the answer do not send it again.
    countsTo_ = 0;
    ArenaModel::RequestOpenArenaTopMenu();
}

void UIArenaTopMenu::ShowSelf() {
    const auto& season = Season();
    const auto& inventory = ItemInventoryModel::Get();
    selfArenaPointLabel->text = AmountText(inventory.GetPossessionPoint(enum_pointitem_type::arena));
    // An earlier season counts with the total, the current one with the attack score alone.
    const std::uint32_t score = isPrevious_ ? season.SelfTotalScore() : season.SelfAttackScore;
    ArenaModel::SetupPlayerBaseDisplayInfo(selfRanklabe, selfScoreLabe, season.SelfRank, score, !HasRanking());
    resultRoot->SetActive(isPrevious_ && HasRanking());
    attackScoreLabel->text = AmountText(season.SelfAttackScore);
    defenseScoreLabel->text = AmountText(season.SelfDefenseScore);
    selfRankCell->GetObject().SetActive(true);
    if (HasRanking() && season.SelfRankInfo) {
        // A copy, so that the score set here does not change the season's own record. The row then
        // shows the same score as the label above.
        auto place = *season.SelfRankInfo;
        place.Score = score;
        selfRankCell->Setup(place, false);
    } else {
        selfRankCell->SetupAsSelfDummy();
    }
}
void UIArenaTopMenu::ShowBonusCharacters() {
    const auto& season = Season();
    bonusCharaRoot->SetActive(!season.BonusCharacterDataList.empty());
    bonusUpRateLabel->text =
        FormatText(TextOf("DIC_CMN_FORMAT_PERCENTAGE_UP"), OrEmpty(season.ArenaTableData).scoreUpRate);
    bonusCharacters_.Show(*bonusCharaGrid, bonusCharaCellTemplate, season.BonusCharacterDataList,
                          [](UIItemDataIcon& icon, const auto& character) { icon.Setup(*character); });
    // Follows the filling of the grid, so that the position is reset for the new icons.
    bonusCharaScrollView->ResetPosition();
}

void UIArenaTopMenu::ShowDefense() {
    const auto& arena = ArenaModel::Get();
    const auto& season = Season();
    const auto& teams = arena.DefenseFormation;
    defenseRoot->SetActive(!isPrevious_);
    // Teams are shown only for the current season, to a player who has entered, and during entry
    // or battle.
    const bool isShown = !isPrevious_ && teams && season.IsEntried() && (season.IsInEntry() || season.IsInBattle());
    defenseDeckNormalRoot->SetActive(isShown);
    // Not simply the opposite of isShown: a player who has not entered sees neither root while
    // entry or battle is under way.
    defenseDeckEmptyRoot->SetActive(!isShown && (season.IsOver() || season.IsBeforeEntry()));
    usedCharaCountValueLabe->text = std::to_string(isShown ? arena.ParticipatedCharacaterList.size() : 0);
    charaCountMaxLabel->text = "/" + AmountText(ItemInventoryModel::Get().CharacterCount());
    if (!isShown)
        return;
    // Filled by the lambda below through a reference and read after Show, so the cells have to be
    // set up within that call.
    std::vector<SceneObject*> pages;
    // The places of the teams, one for each deck. If ArenaDeckCount grows, this list has to grow
    // with it, as std::array fills the rest with 0 and the first team would appear again.
    const std::array<std::size_t, ArenaModel::ArenaDeckCount> places{0, 1, 2};
    defense_.Show(*defenseGrid, defenseTeamCell, places, [&](UITeamDeckViewCell& cell, std::size_t i) {
        pages.push_back(&cell.GetObject());
        // With two teams stored, places 0 and 1 show them and place 2 an empty cell.
        if (i >= teams->FormationTeams.size())
            return cell.SetupAsEmpty();
        // Sorted as a copy, so the order of the slots in the stored formation stays as it is.
        BattleFormationTeam team = teams->FormationTeams[i];
        team.SortByEmptySlot();
        cell.Setup(&team, TeamEditMode::ArenaDefense);
    });
    // std::exchange returns the old value and sets the new one, so the pages are handed over only
    // the first time teams are shown.
    if (!std::exchange(hasPages_, true))
        defenseTeamPageController->Initialize(pages);
}

// ---- The ranking

void UIArenaTopMenu::OnChangeTab() {
    // Without a ranking a change of tab sends no request.
    if (const auto tab = ChosenTab<std::uint32_t>(tabs); tab && HasRanking())
        AskForRanking(*tab);
}
void UIArenaTopMenu::AskForRanking(std::uint32_t type) {
    // The lambda keeps the type, since ShowRanking needs it to choose between names of guilds and
    // of players.
    ArenaModel::Get().SendRequestRankInfo(Season().ArenaTableCode, type,
                                          {this, [=, this](const auto& places) { ShowRanking(places, type); }});
}
void UIArenaTopMenu::ShowRanking(const std::vector<UIArenaTopMenuRankCell::Place>& places, std::uint32_t type) {
    places_.Show(
        *tableView, rankCellTemplate, places,
        [=](UIArenaTopMenuRankCell& cell, const auto& place) {
            cell.Setup(place, type == enum_arena_ranking_type::guild);
        },
        ListOf(type, isPrevious_));
}

// ---- Ways to all else, which lead back here

static void ComeBack(WindowBase& window) {
    // Replaces whatever the window would do on closing, so it is called after the window's own
    // setup.
    window.ActionOnClose = WayBack::To(&ArenaModel::RequestOpenArenaTopMenu);
}

void UIArenaTopMenu::OnClickOpenOpponentWindow() {
    // The player's state is checked only if there is a field. Outside the battle phase a tap does
    // nothing.
    if (FieldManager::GetInstance() && !SelfPlayerFieldData::CanPlayColosseum()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUM_CAN_NOT_START"));
    } else if (IsFighting()) {
        ArenaModel::RequestOpenOpponentWindow();  // which takes the menu's place
    }
}
void UIArenaTopMenu::OnClickHisotry() {
    using Window = UIArenaBattleHistoryWindow;
    // The menu closes inside the callback, so it stays open until the new window has been created
    // and set up.
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              window.SetupAsSelfDefault();
                                              ComeBack(window);
                                              Close();
                                          }});
}
void UIArenaTopMenu::OnClickRewarWindow() {
    using Window = UIArenaRewardWindow;
    // Season() is read in the callback below, so a missing season is turned away here, along with
    // a player who has not entered.
    if (!season_ || !season_->IsEntried()) {
        CommonDialogManager::Open_Ok(TextOf("DIC_ARENA_DIALOG_NONE_ARENA_REWARD_INFO"));
        return;
    }
    WindowManager::CreateAndOpen<Window>({this, [this](Window& window) {
                                              window.Setup(Season());
                                              ComeBack(window);
                                              Close();
                                          }});
}
// The teams count wherever the player goes. The menu comes back once they are stored.
static void OnDefenseEdited(WindowBase& editor) {
    // Cleared first, so that this does not run a second time for the same editor.
    editor.ActionOnClose = {};
    // Tied to the model and not to the menu, which closed when the editor was opened. The menu is
    // asked for whatever the bool says.
    const Callback<bool> comeBack(&ArenaModel::Get(), [](bool) { ArenaModel::RequestOpenArenaTopMenu(); });
    // The teams are sent in either case; if the way back is barred, only the return to the menu is
    // left out.
    ArenaModel::Get().RequestEditDefenseTeam(WayBack::IsBarred(editor) ? nullptr : comeBack);
}
void UIArenaTopMenu::OnClickEditDefenseTeam() {
    // The missing season is tested first, which guards the calls after it. The dialog repeats the
    // order of the tests, so what remains at its end is a player who has not entered.
    if (!season_ || season_->IsOver() || season_->IsBeforeEntry() || !season_->IsEntried()) {
        CommonDialogManager::Open_Ok(TextOf(!season_ || season_->IsOver()
                                                ? "DIC_ARENA_MENU_DAILOG_FIALED_REQUEST_INFO_OFF_SEASON"
                                            : season_->IsBeforeEntry() ? "DIC_ARENA_MENU_MSG_BEFORE_ENTRY"
                                                                       : "DIC_ARENA_DIALOG_NO_ENTRY"));
        return;
    }
    const auto teams = ArenaModel::Get().EditDefenseFormation;
    if (!teams)
        return;
    WindowManager::ShowCharacterWindow([teams](CharacterWindow& window) {
        window.teams->ShowArenaFormation(teams, TeamEditMode::ArenaDefense);
        // A plain function, so nothing in it refers to this menu, which closes below.
        window.ActionOnClose = &OnDefenseEdited;
    });
    Close();
}
void UIArenaTopMenu::OnClickOpenArenaShop() {
    constexpr std::uint32_t kArena = 50;  // a category of the shop
    Close();
    // The way back is tied to the model here too, as the menu has already been closed.
    UIShopWindow::OpenShopWindow(GameSettingsHelper::ArenaShopCode(), kArena, {},
                                 {&ArenaModel::Get(), [] { ArenaModel::RequestOpenArenaTopMenu(); }});
}
void UIArenaTopMenu::OnClickHelpButton() {
    UIWebViewWindow::OpenWindow(UIWebView::GetUrl(UIWebViewUrlType::Arena));
}
