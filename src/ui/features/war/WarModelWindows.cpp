/*
 * Opens the windows of the war and hands them their data. Where a window needs data, a callback
 * given to WindowManager fills it. The callbacks that take over a method's arguments copy them, so
 * they don't depend on the caller's objects. Two methods also hang an action on the closing of a
 * window, which is how the next step follows when the player is done there.
 */
#include "models/war/WarModel.h"
#include "protocol/war_group_information_struct.h"
#include "protocol/war_group_member_struct.h"
#include "protocol/war_other_player_result_struct.h"
#include "protocol/war_species_information_struct.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UITeamFormationViewWindow.h"
#include "ui/features/war/UIWarBattleConfirmationWindow.h"
#include "ui/features/war/UIWarMenuWindow.h"
#include "ui/features/war/UIWarPlayerListWindow.h"
#include "ui/features/war/UIWarRoundResultWindow.h"
#include "ui/features/war/UIWarSeasonResultWindow.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/windows/WindowManager.h"

// What the war's messages open.

namespace Norwend::Models {

using namespace Network::mission_protocol;

void WarModel::OpenMenu() {
    // With this call the callback opens the window itself, and does so before Setup; the methods
    // using CreateAndOpen leave the opening to WindowManager.
    WindowManager::PerformedToCreateAndWindow<UIWarMenuWindow>([](UIWarMenuWindow& window) {
        WindowBase::OpenWnd(&window);
        window.Setup();
    });
}
void WarModel::RequestWarSituationWIndow() {
    WindowManager::CreateAndOpen(WindowIndex::WarFieldSituationWindow);
}

void WarModel::AskToFight(const Enemy& enemy, bool isInBattle) {
    using Window = UIWarBattleConfirmationWindow;
    // The copy capture also copies enemy, though it came in as a reference.
    WindowManager::CreateAndOpen<Window>([=](Window& window) {
        WindowManager::Close(WindowIndex::OthersPopupMenuWindow);
        window.Setup(enemy, isInBattle);
    });
}

void WarModel::ShowMembers(const std::string& group, Species species, const Members& members) {
    using Window = UIWarPlayerListWindow;
    WindowManager::CreateAndOpen<Window>(
        [=](Window& window) { window.ShowPlayerList(group, static_cast<std::uint32_t>(species), members); });
}
void WarModel::ShowDefenseDeck(const WarModelEnemyPlayerInfo& info) {
    using Window = UITeamFormationViewWindow;
    WindowManager::CreateAndOpen<Window>([=](Window& window) {
        MarkedPortrait::Mark(window, info.PlayerName());
        window.Setup(info.DefenseFormationTeams, info.GetCharacterHpData(), info.TeamBPList);
        window.SetupCharaCountLabel(true, info.AliveCharacterCount, info.TotalCharacterCount);
    });
}

// ---- Results

void WarModel::ShowRound(bool isOver, const Group& self, const Group& enemy, std::uint64_t selfScore,
                         const OtherPlayers& others, const Callback<>& onClose) {
    using Window = UIWarRoundResultWindow;
    // The window is opened before the announcement starts its clip. isOver then picks one of two
    // member functions, which must keep the same signature for the shared call below to work.
    WindowManager::PerformedToCreateAndWindow<Window>([=](Window& window) {
        WindowBase::OpenWnd(&window);
        // Without a callback the window's present action on closing is left alone.
        if (onClose)
            window.ActionOnClose = {&window, [onClose](WindowBase& round) {
                                        // Taken off before onClose is called, so a later closing
                                        // of the same window doesn't call it again.
                                        round.ActionOnClose = {};
                                        onClose();
                                    }};
        (window.*(isOver ? &Window::PlayResultAnnouncement : &Window::PlayIntermediateAnnouncement))(self, enemy,
                                                                                                     selfScore, others);
    });
}
void WarModel::ShowSeason(const SpeciesRecords& species, const Group& self) {
    using Window = UIWarSeasonResultWindow;
    // Both situation windows are closed before the season's result is asked for, so it doesn't
    // share the screen with them.
    WindowManager::Close({WindowIndex::WarFieldSituationListWindow, WindowIndex::WarFieldSituationWindow});
    WindowManager::PerformedToCreateAndWindow<Window>([=](Window& window) {
        WindowBase::OpenWnd(&window);
        window.PlayResultAnnouncement(species, self);
    });
}

void WarModel::SendFromCharacterWindow() {
    WindowManager::ShowCharacterWindow({this, [this](CharacterWindow& window) {
                                            // Without a defence team the callback changes nothing:
                                            // no formation is shown, no action is set and the
                                            // window isn't closed from here.
                                            if (!DefenseTeam)
                                                return;
                                            window.teams->ShowWarDefenseFormation(DefenseTeam, 0);
                                            // Set before Close below, so that this very closing
                                            // runs it. The action first takes itself off the
                                            // window and then asks to edit the defence deck, which
                                            // keeps later closings from asking again.
                                            window.ActionOnClose =
                                                WindowChangeAction(this, [this](WindowBase& closing) {
                                                    closing.ActionOnClose = {};
                                                    RequestEditDefenseTeamDeck();
                                                });
                                            window.Close();
                                        }});
}

}  // namespace Norwend::Models
