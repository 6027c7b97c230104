/*
 * Turns a tap on an event banner into the window, page or web address that its type stands for.
 * Open does the choosing, and the banner's first parameter is read as an address by some types and
 * as a number by others. The two guild types share OpenGuild, which brings up the guild window
 * behind the game menu and then runs a small follow-up that opens the actual goal.
 */
#include "UIBannerManager.h"
#include "core/constants/UserFlagKey.h"
#include "engine/Device.h"
#include "masterdata/EventBannerTableData.h"
#include "masterdata/EventBannerType.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Dungeons.h"
#include "masterdata/lookups/Guilds.h"
#include "models/arena/ArenaModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserFlagModel.h"
#include "models/norwendbattle/NorwendBattleModel.h"
#include "ui/features/colosseum/UIColosseumMenu.h"
#include "ui/features/event/UIEventInfoWindow.h"
#include "ui/features/event/UIWorldChallengeWindow.h"
#include "ui/features/guild/UIGuildMissionInfoWindow.h"
#include "ui/features/guild/UIGuildWindow.h"
#include "ui/features/lottery/UIBoxLotteryWindow.h"
#include "ui/features/lottery/UILotteryWindow.h"
#include "ui/features/map/UINorwendWarpWindow.h"
#include "ui/features/quest/UIQuestWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIWebViewWindow.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

// ---- The guild's window, behind the game menu

static void OpenGuild(const Callback<>& then) {
    // A set flag means that the guild entry of the menu is still shut. The player gets a notice
    // instead, and then is not run.
    if (UserFlagModel::GetCategory(UserFlagKey::CategoryMenuItem)->GetFlag(UserFlagKey::IndexMenuFieldGuild))
        return CommonDialogManager::Open_Ok(TextOf("DIC_COLOSSEUMMENU_UNOPENED"));
    UIGuildWindow::OpenBehindMenu(then);
}
static void ShowGuildMission() {
    // Runs once the guild window stands on its Info tab. With no open mission the player simply
    // stays there; with several, the first is shown.
    if (const auto missions = GuildMissionSeasonTableHelper::GetOpenMissions(); !missions.empty())
        UIGuildMissionInfoWindow::Show(*missions.front());
}
static void ShowEnigma() {
    // Checked after the guild window has opened, so a player without a guild, or outside a season,
    // ends up on the guild's Info tab.
    if (GuildModel::Get().IsBelongingGuild() && EnigmaSeasonTableHelper::IsExsistInsessionSeasonData())
        EnigmaModel::Get().OpenEnigmaTopMenu();
}

// ---- Where a tap leads to

void UIBannerManager::Open(const Data& banner) {
    using Type = NorwendData::EventBannerType;
    using Quests = UIQuestWindow;
    // An own copy of the text, because the live dialog below needs it after this method has
    // returned.
    const std::string address = banner.param1.Str();
    // For types whose parameter is a code: "12" calls open with 12, and text that gives no number
    // opens nothing. It captures by reference, which is fine as long as it is called before Open
    // returns.
    const auto withCode = [&](void (*open)(std::uint32_t)) {
        if (const auto code = ParseNumber<std::uint32_t>(address))
            open(*code);
    };
    // There is no default, so a type without a case does nothing when tapped.
    switch (banner.eventType) {
        case Type::ColosseumEvent:
            return UIColosseumMenu::RequestOpenMenu(UIColosseumMenu::MenuType::Colosseum);
        case Type::DuelEvent:
            return UIColosseumMenu::RequestOpenMenu(UIColosseumMenu::MenuType::Duel);
        case Type::GuildEvent:
            return OpenGuild(&ShowGuildMission);
        case Type::Enigma:
            return OpenGuild(&ShowEnigma);
        case Type::GachaEvent:
            UILotteryWindow::OpenIfInstalled();
            return;
        case Type::Quest:
            return Quests::OpenFor(Quests::CategoriesAllQuest);
        case Type::Mission:
            return Quests::OpenFor(Quests::CategoriesMission);
        // Limited and reproduction events are both sub quests and differ in the view that is asked
        // for.
        case Type::LimitedEvent:
            return Quests::OpenFor(Quests::CategoriesSubQuest, Quests::QuestViewType::EVENT);
        case Type::ReproductionEvent:
            return Quests::OpenFor(Quests::CategoriesSubQuest, Quests::QuestViewType::REPRODUCTION_EVENT);
        case Type::Infomation:
            Device::OpenUrl(address);
            return;
        case Type::ImportantInfo:
            return UIWebViewWindow::OpenWindow(address);
        case Type::LiveInfo:
            return UIYoutubeWebViewWindow::OpenWindow(address);
        case Type::HollowbardsLive:
            // The address is captured by value since the player answers later. It is opened from
            // the dialog's callback, not by the tap itself.
            return CommonDialogManager::Open_OkCancel(TextOf("DIC_INFOMATION_LIVE"),
                                                      {this, [address] { Device::OpenUrl(address); }});
        case Type::Arena:
            return ArenaModel::RequestOpenArenaTopMenu();
        case Type::KVBTopMenu:
            return NorwendBattleModel::Get().OpenNorwendBattleTopMenu();
        case Type::WorldChallenge:
            return withCode(&UIWorldChallengeWindow::Show);
        case Type::EventInfo:
            return withCode(&UIEventInfoWindow::OpenFor);
        case Type::BoxLottery:
            return withCode(&UIBoxLotteryWindow::OpenFor);
        case Type::Warp:
            // withCode takes a plain function pointer, so this lambda must capture nothing. It is
            // here to supply the two further arguments.
            return withCode([](std::uint32_t point) {
                UINorwendWarpWindow::OpenNorwendWarpWindow(point, UINorwendWarpWindow::eTitleType::Normal, true);
            });
    }
}
