/*
 * Plays the team editor of the character window as a finger would: it taps places and characters
 * and compares the team before and after. The fixture has the server send inventory, teams and
 * formations, opens the editor and keeps references to both window and editor. The same editor
 * serves the player's own teams, towers, battles with rules and Enigmas, and the tests switch
 * between them through `window->teams`. Changes stay in the editor at first. What finally reaches
 * the server is caught by three handlers and checked through the fields at the end of the fixture.
 */
#include "engine/Button.h"
#include "engine/InputField.h"
#include "engine/KeyCode.h"
#include "engine/ScrollView.h"
#include "engine/WidgetBounds.h"
#include "localworld/SampleInventory.h"
#include "localworld/SampleTeams.h"
#include "masterdata/BattleFormationTableData.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Towers.h"
#include "models/enigma/EnigmaModel.h"
#include "models/formation/BattleFormationModel.h"
#include "models/formation/BattlePowerUtility.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stamina_struct.h"
#include "tests/ServerGame.h"
#include "tests/masterdata/OtherRows.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/CharacterWindowTeams.h"
#include "ui/features/formation/UICharacterCellTeamFormation.h"
#include "ui/features/formation/UIRegulationInfoWindow.h"
#include "ui/features/formation/UIRegulationTeamFormation.h"
#include "ui/features/formation/UITeamDeckSelectWindow.h"
#include "ui/features/formation/UITeamDeckViewCell.h"
#include "ui/features/formation/UITeamFormationCell.h"
#include "ui/features/formation/UITeamFormationCharacterList.h"
#include "ui/features/formation/UITeamFormationSelectWindow.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommonDialog.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/DefaultTemplates.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WayBack.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Mode = TeamEditMode;
using Norwend::Zoz::TextOf;

// Somebody with the characters and teams of the sample world, before the editor.
class TeamFormationTest : public ServerGame {
protected:
    using Serials = std::vector<std::uint32_t>;
    using Formation = Shared<BattleFormation>;

    TeamFormationTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        // Characters, teams and formations all arrive before the window opens, because the editor
        // fills its places and its list from them.
        server.sender.A2C_response_inventory(LocalWorld::SampleInventory());
        server.receiver.C2A_request_change_battleformation.Add(this, &TeamFormationTest::OnSave);
        server.receiver.C2A_request_update_enigma_formation.Add(this, &TeamFormationTest::OnEnigmaTeam);
        server.receiver.C2A_response_battle_team_regulation.Add(this, &TeamFormationTest::OnAnswer);
        server.sender.A2C_update_battleformation(1, LocalWorld::Teams().formations);
        server.sender.A2C_response_battleformationlist(LocalWorld::SampleFormations());
        WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.ToggleToTeamFormation(false, 0); });
        Wait(0.8f);
        window = WindowManager::GetWindow<CharacterWindow>();
        editor = window->GetObject().FindBelow<UITeamFormation>();
    }
    // Adds to a list instead of keeping the last answer, so one that is sent twice or too early
    // shows up too.
    void OnAnswer(std::uint32_t flag) { answers.push_back(flag); }
    // The count tells whether a team was sent at all, and the cards are those of the first team,
    // which has to exist.
    void OnEnigmaTeam(const std::vector<battleformation_struct>& teams) {
        ++enigmaTeams;
        enigmaCards = teams[0].formation_card;
    }
    // Keeps the latest save only.
    void OnSave(std::uint32_t active, const std::vector<battleformation_struct>& teams) {
        savedActive = active;
        saved = teams;
    }
    // A formation with one team, made from the first of the player's own. Towers, battles and
    // raids don't fetch a team themselves but are handed one like this.
    Formation Copy() {
        const auto own = BattleFormationModel::Get().BattleFormationInfo;
        return std::make_shared<BattleFormation>(0u, 1u, BattleFormation::Teams{own->FormationTeams.front()});
    }

    template <class T>
    std::vector<T*> Seen() {                                         // what a finger reaches
        WindowManager::Close(WindowIndex::BattlePowerNotification);  // which lies over them
        Frames(2);
        std::vector<T*> cells;
        // A cell counts if the pointer at its middle hits exactly this cell. One that is scrolled
        // out of view, hidden or covered by something else is left out, even though it exists.
        for (auto* cell : window->GetObject().FindAllBelow<T>()) {
            const Rect place = PlaceOf(cell->GetObject());
            if (PointerRouter::ObjectAt({place.x + place.width / 2, place.y + place.height / 2}) == &cell->GetObject())
                cells.push_back(cell);
        }
        return cells;
    }
    // Places count from 0, where the leader stands. One that can't be reached is reported as a
    // failure, but the test goes on.
    void TapPlace(int index) {
        for (auto* cell : Seen<UITeamFormationCell>())
            if (cell->Index == index)
                return Tap(cell->GetObject());
        ADD_FAILURE() << "no place " << index;
    }
    // Searches the cells in view and doesn't scroll, so a character further down the list counts
    // as missing.
    void TapCharacter(std::uint32_t serial) {  // 0: the cell that takes somebody out
        for (auto* cell : Seen<UICharacterCellTeamFormation>())
            if ((cell->characterInfo ? cell->characterInfo->Serial : 0) == serial)
                return Tap(cell->GetObject());
        ADD_FAILURE() << "nobody with " << serial;
    }
    // Depends on the team as it is now: once the first outsider has joined, the next call finds
    // another. The 0 after a failure would mean the cell that takes somebody out if it were passed
    // to TapCharacter.
    std::uint32_t Outsider() {  // the first one who could come
        for (auto* cell : Seen<UICharacterCellTeamFormation>())
            if (cell->characterInfo && !editor->SelectedTeam()->IsCharacterInParty(cell->characterInfo->Serial))
                return cell->characterInfo->Serial;
        ADD_FAILURE() << "everybody is in the team";
        return 0;
    }
    // Returns the serials of the six places by value, with 0 for an empty one, so a result can be
    // kept and compared after a change.
    Serials Members() {
        Serials serials;
        for (int i = 0; i < 6; ++i)
            serials.push_back((*editor->SelectedTeam())[i]->Serial);
        return serials;
    }

    // Fetched once by the constructor. Tests that close the window and open it again go on using
    // this, so it has to be the same object after reopening.
    Ref<CharacterWindow> window;
    Ref<UITeamFormation> editor;
    std::uint32_t savedActive = 0;
    std::vector<battleformation_struct> saved;
    int enigmaTeams = 0;
    formation_card_struct enigmaCards;
    std::vector<std::uint32_t> answers;  // to battles with rules: 1, it goes
};

TEST_F(TeamFormationTest, OwnTeamsAreChosenAsTheyAreNow) {
    for (const bool isAnswered : {true, false}) {
        auto& own = OpenWindow<UITeamDeckSelectWindow>();
        own.SetUp("", {});
        if (isAnswered)
            server.sender.A2C_update_battleformation(1, LocalWorld::Teams().formations);
        Wait(0.5f);
        // The fixture has loaded the teams long before, yet without a new answer there must be no
        // cell: the window waits for the present state.
        EXPECT_EQ(own.GetObject().FindBelow<UITeamDeckSelectCell>() != nullptr, isAnswered);
        own.Close();
        Wait(0.5f);
    }
}

TEST_F(TeamFormationTest, WithoutANameATeamHasItsNumber) {
    // A reference, so it follows each change of the label, while `number` is a copy of the text
    // before the first one.
    const auto& shown = window->GetObject().FindDescendant("teamNameLabel")->Get<Label>().text;
    const std::string number = shown;
    // The second name consists of spaces. It has to count as none and bring the number back in
    // place of "Owls".
    for (const auto& [name, expected] : {std::pair("Owls", std::string("Owls")), {"  ", number}}) {
        Press("UITeamFormation.OnClickNameEdit");
        Wait(0.5f);
        ui.FindDescendant("inputName")->Get<InputField>().SetValue(name);
        Press("UIColosseumInputNameMenu.OnClickDecision");
        Wait(0.5f);
        EXPECT_EQ(shown.Get(), expected);
    }
}

TEST_F(TeamFormationTest, TwoTapsChangeATeam) {
    const Serials before = Members();
    TapPlace(1);
    TapPlace(2);
    // Two places tapped one after the other change their characters, and the other four stay as
    // they were.
    EXPECT_EQ(Members(), (Serials{before[0], before[2], before[1], before[3], before[4], before[5]}));

    // The place comes first here and the character second. Further down it is tried in the
    // opposite order.
    const std::uint32_t comes = Outsider();
    TapPlace(1);
    TapCharacter(comes);
    EXPECT_EQ(Members()[1], comes);
    const std::uint32_t another = Outsider();
    TapCharacter(another);  // the other way round
    TapPlace(2);
    EXPECT_EQ(Members()[2], another);

    // The cell for taking out is tapped before a place. The leader's place refuses, but the choice
    // remains, so the next tap on place 1 empties that one.
    TapCharacter(0);
    TapPlace(0);  // who leads stays
    TapPlace(1);
    EXPECT_EQ(Members()[0], before[0]);
    EXPECT_EQ(Members()[1], 0u);
    TapPlace(0);
    TapCharacter(0);  // he still waits for where he goes
    TapPlace(3);
    // The leader can't be taken out, but he can move: he changes places with whoever stands at 3.
    EXPECT_EQ(Members()[3], before[0]);

    // Forgets what was saved so far, so that the check below sees a save that comes from closing
    // the window.
    saved.clear();
    WindowManager::Close(WindowIndex::BattlePowerNotification);
    Wait(0.5f);
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    ASSERT_FALSE(saved.empty());
    EXPECT_EQ(savedActive, 1u);
    // The swaps above have left place 2 alone, so the one who came there last has to be in the
    // saved team.
    EXPECT_EQ(saved[0].slots[2].serial, another);
}

TEST_F(TeamFormationTest, WhoeverIsInADungeonReadsThatNobodyLeaves) {
    const Formation team = Copy();
    CharacterWindowTeams::HpData alive;
    // Each slot gets an entry with its serial and nothing else, an empty slot one with serial 0.
    for (const auto& slot : team->FormationTeams.front().FormationSlots)
        alive.emplace_back().Serial = slot.Serial;
    window->teams->ShowInstanceDungeonFieldFormation(team, alive);
    Wait(0.5f);
    for (const int place : {1, 0}) {
        TapPlace(place);
        TapCharacter(0);
        EXPECT_EQ(Told(), TextOf("DIC_INSTANCE_DUNGEON_CANNOT_DELETE_MEMBER")) << place;
        // A second tap lets go of the place. Otherwise the next round's tap on 0 would swap it
        // with 1.
        TapPlace(place);
    }
}

// However often his stamina has been restored.
TEST_F(TeamFormationTest, WhoCantBeRestoredCanStillCome) {
    const std::uint32_t comes = Outsider();
    // Only the number of recoveries is given, at its limit, and the other fields keep their
    // defaults.
    const stamina_struct tired{.stamina_recoverycount = CharacterStamina::RecoveryCountLimit()};
    for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
        character->Stamina = CharacterStamina(tired);
    // The stamina was changed in the model directly, of which the list hears nothing, so it is
    // filled again.
    window->teams->ResetCharacterList();
    Wait(0.3f);
    TapPlace(1);
    TapCharacter(comes);
    EXPECT_EQ(Members()[1], comes);
}

// Whoever was tapped in it isn't the one that the next opener names.
TEST_F(TeamFormationTest, AnEditEndsWithTheWindow) {
    const std::uint32_t wanted = Members()[3];
    // Starts an edit with somebody other than `wanted` and leaves it unfinished.
    TapCharacter(Outsider());
    WindowManager::Close(WindowIndex::CharacterWindow);
    Wait(0.5f);
    WindowManager::ShowCharacterWindow([wanted](CharacterWindow& opened) {
        opened.lists->SetActiveCharacter(wanted);
        opened.ToggleToEquipmentInfoTab(true);
    });
    Wait(0.8f);
    EXPECT_EQ(window->lists->ActiveSerial(), wanted);
}

TEST_F(TeamFormationTest, ARefusedFormationIsTold) {
    // Any text will do here: what counts is that the refusal isn't passed over in silence.
    server.sender.A2C_response_get_battleformation(enum_result_state::error_less_item, 1);
    EXPECT_NE(Told(), "");
}

TEST_F(TeamFormationTest, WhatTheServerSaysNowTakesNothingBack) {
    TapPlace(1);
    TapPlace(2);
    const Serials changed = Members();
    // The server repeats the teams as they were before the swap. Since the change hasn't been
    // saved yet, the editor has to keep its own version.
    server.sender.A2C_update_battleformation(1, LocalWorld::Teams().formations);
    EXPECT_EQ(Members(), changed);
}

TEST_F(TeamFormationTest, AnAnswerLeavesTheListWhereItIs) {
    auto* list = window->GetObject().FindBelow<UITeamFormationCharacterList>()->GetObject().FindBelow<ScrollView>();
    // Moves the list to its lower end. The update fills the list again, and it must not jump back
    // to the top.
    list->SetDragAmount(0, 1, true);
    server.sender.A2C_update_battleformation(1, LocalWorld::Teams().formations);
    Wait(0.3f);
    EXPECT_GT(list->DragAmount().y, 0.9f);
}

TEST_F(TeamFormationTest, AnotherTeamIsSwipedIn) {
    Press("UITeamFormation.OnClickRightButton");
    Wait(0.6f);
    EXPECT_EQ(editor->SelectedTeamIndex(), 1);
    Press("UITeamFormation.OnClickLeftButton");
    Wait(0.6f);
    Press("UITeamFormation.OnClickLeftButton");  // round the corner, to one that is still locked
    Wait(0.8f);
    // There are twelve teams, with indices 0 to 11, and going left from 0 leads to the last.
    EXPECT_EQ(editor->SelectedTeamIndex(), 11);
    // A locked team shows no places that could be tapped.
    EXPECT_TRUE(Seen<UITeamFormationCell>().empty());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    // Closing the window on the locked team must not make it the active one. The number stays 1,
    // as the server gave it.
    EXPECT_EQ(savedActive, 1u);
}

TEST_F(TeamFormationTest, TheFallenStayOut) {
    const std::uint32_t fallen = Outsider();
    // Names the character and leaves the rest at its defaults.
    Norwend::Zoz::FormationCharacterHpData wound;
    wound.Serial = fallen;
    const auto floor = Norwend::Zoz::TowerTableHelper::GetFloorData(1, 1);
    window->teams->ShowTowerFormation(Copy(), {wound}, {floor});
    Wait(0.5f);
    const Serials before = Members();
    TapPlace(1);
    TapCharacter(fallen);
    EXPECT_EQ(Members(), before);
    // The place is still chosen after the refusal, and this tap lets go of it. The next two taps
    // then try the other order, with the character first.
    TapPlace(1);
    TapCharacter(fallen);
    TapPlace(1);
    EXPECT_EQ(Members(), before);
}

// Whoever leads the player's own team leaves his place to anybody, also to a beast.
TEST_F(TeamFormationTest, NobodyLeadsInATower) {
    window->teams->ShowTowerFormation(Copy(), {}, {Norwend::Zoz::TowerTableHelper::GetFloorData(1, 1)});
    Wait(0.5f);
    const auto beasts = ItemInventoryModel::Get().GetMonsters();
    const auto guest = std::ranges::find_if(
        beasts, [&](const auto& beast) { return !editor->SelectedTeam()->IsCharacterInParty(beast->Serial); });
    // The search may find nobody, and the result is dereferenced below.
    ASSERT_NE(guest, beasts.end());
    // Starts the edit without a tap, since the beast may be outside the visible part of the list.
    editor->SelectAndStartEdit(*guest);
    TapPlace(0);
    EXPECT_EQ(Members()[0], (*guest)->Serial);
    // He takes the first place without any question or warning.
    EXPECT_FALSE(CommonDialogManager::IsCommonDialogOpened());
}

TEST_F(TeamFormationTest, ATowerOfHeroesHasNoBeasts) {
    window->teams->ShowEventTowerFormation(Copy(), {Norwend::Zoz::TowerTableHelper::GetFloorData(2, 1)});
    Wait(0.5f);
    int count = 0;
    for (const auto* cell : Seen<UICharacterCellTeamFormation>())
        if (cell->characterInfo) {
            EXPECT_FALSE(cell->characterInfo->IsMonster);
            ++count;
        }
    // Without this, an empty list would pass the test as well.
    EXPECT_GT(count, 0);
}

// The player's own teams know no rules.
TEST_F(TeamFormationTest, ADeckKeepsTheRulesOfATower) {
    ReadOtherRows();
    const auto beasts = ItemInventoryModel::Get().GetMonsters();
    ASSERT_GT(beasts.size(), 1u);
    // Two beasts with the same data are the same one twice, which this tower doesn't allow in one
    // team.
    beasts[1]->Data = beasts[0]->Data;
    window->teams->ShowEventTowerFormation(Copy(), {Norwend::Zoz::TowerTableHelper::GetFloorData(3, 1)});
    Wait(0.5f);
    Press("UITeamFormation.OnClickSelectTeamDeckButton");
    Wait(0.5f);
    auto teams = LocalWorld::Teams().formations;
    teams[0].slots[1].serial = beasts[0]->Serial;
    teams[0].slots[2].serial = beasts[1]->Serial;
    // Sent after the deck window has opened, because it lists no teams before it gets an answer.
    server.sender.A2C_update_battleformation(1, teams);
    Wait(0.5f);
    Press("UITeamDeckSelectCell.OnClickSelectButton");
    Wait(0.5f);
    EXPECT_EQ(Members()[1], beasts[0]->Serial);
    // The first of the two stays, and the place of the second is emptied. The team is taken over
    // without him instead of being refused.
    EXPECT_EQ(Members()[2], 0u);
}

TEST_F(TeamFormationTest, OnlyLevelsThatThereAreCanBeLearnt) {
    constexpr std::uint64_t kPyramid = 100101, kHarbourWall = 100201;
    ReadOtherRows();
    // For each formation's code, whether its cell offers the button to enhance it.
    std::map<std::uint64_t, bool> offered;
    for (const auto* cell :
         OpenWindow<UITeamFormationSelectWindow>().GetObject().FindAllBelow<UITeamFormationSelectCell>())
        offered[cell->FormationData().code] = cell->enhanceButton->GetObject().IsActive();
    EXPECT_TRUE(offered.at(kPyramid));
    // at() throws if there is no cell for this code. With [] a missing one would read as false and
    // pass.
    EXPECT_FALSE(offered.at(kHarbourWall));
}

TEST_F(TeamFormationTest, LockedCardsSayWhy) {
    auto inventory = LocalWorld::SampleInventory();
    inventory.card.cards.clear();
    server.sender.A2C_response_inventory(inventory);
    // Leaves the editor and comes back, so that it is set up anew for an inventory without cards.
    window->ToggleToStatsTab();
    window->ToggleToTeamFormation(false, 0);
    Wait(0.8f);
    // A real tap on the button's place: although locked, it has to react and give the reason.
    Tap(*editor->GetObject().FindDescendant("cardDeckSelectButton"));
    EXPECT_EQ(Told(), TextOf("DIC_CHARACTER_MENU_LOCKED_CARDS"));
}

// Only the player's decision is an answer: not a look at his cards, nor that the server asks once more.
TEST_F(TeamFormationTest, ABattleWaitsForTheDecision) {
    // What happens when the server asks for a battle: the editor opens for a host, with a team of
    // its own.
    const auto ask = [this] {
        WindowManager::ShowCharacterWindow([this](CharacterWindow& opened) {
            opened.teams->ShowRegulationTeamFormation(Copy(), 0, UITeamFormation::EntoryStatus::Host, 0, 1105, "");
        });
        Wait(0.8f);
    };
    ask();
    const auto& power = window->GetObject().FindDescendant("enemyBattlePowerLabel")->Get<Label>();
    const Color atFirst = power.color;
    // Works the colour out once more from the power of the team on display. If it changes, it was
    // wrong when the editor opened.
    window->GetObject().FindBelow<UIRegulationTeamFormation>()->UpdateBpColor(
        Norwend::Zoz::BattlePowerUtility::GetPartyBattlePower(editor->SelectedTeam()));
    EXPECT_EQ(atFirst, power.color) << "it tells from the beginning who is stronger";
    Press("UITeamFormation.OnClickSelectCardDeckButton");
    Wait(0.8f);
    ASSERT_TRUE(IsOpen(WindowIndex::CardWindow));
    Press("CardWindow.OnTapClose");
    Wait(0.8f);
    // The server asks again after the visit to the cards. The editor has to be in front, and no
    // answer may have been sent by either step.
    ask();
    EXPECT_EQ(window->CurrentTab(), CharacterWindow::Tab::TeamFormation);
    EXPECT_EQ(answers, Serials());
    Press("UIRegulationTeamFormation.OnClickSally");
    Wait(0.3f);
    EXPECT_EQ(answers, Serials{1});
    ask();
    WindowManager::Close(WindowIndex::CharacterWindow);
    Wait(0.8f);
    // Closing the window in any other way counts as an answer too: 0, he doesn't go.
    EXPECT_EQ(answers, (Serials{1, 0}));
}

// Where the window has no way out but the editor's own, or none.
TEST_F(TeamFormationTest, TheBackKeyLeavesABattleOnlyAsTheEditorDoes) {
    using Entry = UITeamFormation::EntoryStatus;
    // The listener for the back key isn't part of the fixture, so this test adds it.
    scene.Root().Add<UIAndroidBackEventListener>();
    // Returns what was told after the key, or a text of its own if the window has closed. One
    // comparison thus covers both, and a failure says which it was.
    const auto afterBack = [this] {
        Wait(0.8f);
        Input::KeyGoesDown(KeyCode::Escape);
        Frames(3);
        Input::KeyGoesUp(KeyCode::Escape);
        const std::string told = Told();
        return IsOpen(WindowIndex::CharacterWindow) ? told : "it has closed";
    };
    // A host is asked whether he wants to leave. With TeamFlag there is no question, and the
    // window still has to stay open.
    for (const auto& [entry, question] :
         {std::pair(Entry::Host, TextOf("DIC_STACK_CHECK_HEIGHT_ESC_DIALOG")), {Entry::TeamFlag, std::string()}}) {
        // `entry = entry` gives the lambda a variable of its own, since C++17 doesn't let a
        // structured binding be captured directly.
        WindowManager::ShowCharacterWindow([&, entry = entry](CharacterWindow& opened) {
            opened.teams->ShowRegulationTeamFormation(Copy(), 0, entry, 0, 1105, "");
        });
        EXPECT_EQ(afterBack(), question);
    }
    EnigmaModel::Get().CurrentEnigmaCode = 1;
    WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.teams->ShowEnigmaFormation(true); });
    EXPECT_EQ(afterBack(), TextOf("DIC_ENIGMA_FORMATION_EDIT_CANCEL_COMFIRM"));
    // The key has only raised the question, and no team may have been sent yet.
    EXPECT_EQ(enigmaTeams, 0);
}

// He was looking after his characters, and would have gone back to his fish.
TEST_F(TeamFormationTest, ABattleOfThePartyLeadsNowhereElse) {
    constexpr std::uint64_t kRules = 4;
    int ledBack = 0;
    // Stands for whatever had opened the window before. It would be called on closing, unless the
    // battle replaces it.
    window->ActionOnClose = WayBack::To({this, [&] { ++ledBack; }});
    server.sender.A2C_push_encount_regulation_battle_party_member(2, 50, 1105, kRules);
    Wait(0.5f);
    // The battle is announced in a dialog, and the editor opens after it has been confirmed.
    Press("CommonDialog.Ok");
    Wait(0.8f);
    Press("UIRegulationTeamFormation.OnClickEscape");
    Wait(0.8f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(ledBack, 0);
}

// Whoever has asked doesn't wait for somebody who looks at his cards.
TEST_F(TeamFormationTest, AGuestAnswersInTime) {
    WindowManager::ShowCharacterWindow([this](CharacterWindow& opened) {
        opened.teams->ShowRegulationTeamFormation(Copy(), 0, UITeamFormation::EntoryStatus::Guest, 0, 1105, "");
    });
    Wait(0.8f);
    Press("UITeamFormation.OnClickSelectCardDeckButton");
    Wait(0.8f);
    ASSERT_TRUE(IsOpen(WindowIndex::CardWindow));
    // The character window stays open beneath the cards, so its time goes on.
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    // The limit is read from the game's settings, so the test follows when it is changed there.
    // When it has passed, the window closes by itself.
    Wait(static_cast<float>(Norwend::Zoz::GameSettingsHelper::FieldPartyRegulationBattleWaitTimeRequestBtl()));
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
}

// The team for an Enigma goes with the window, changed on the way as often as the player likes.
TEST_F(TeamFormationTest, AnEnigmaHearsOfTheTeamAtTheEnd) {
    EnigmaModel::Get().CurrentEnigmaCode = 1;
    // Two sets of cards, of which the second has card 4 as its main card.
    server.sender.A2C_response_formation_card_information({{1, 0, {}}, {2, 4, {}}});
    const auto open = [this] {
        WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.teams->ShowEnigmaFormation(false); });
        Wait(0.8f);
    };
    open();
    TapPlace(1);
    TapPlace(2);
    const Serials changed = Members();
    Press("UITeamFormation.OnClickSelectCardDeckButton");
    Wait(0.8f);
    Press("CardWindow.OnTapClose");
    Wait(0.8f);
    window->ToggleToStatsTab();
    Wait(0.3f);
    window->teams->ShowEnigmaFormation(false);
    Wait(0.3f);
    // Neither the visit to the cards nor the one to another tab may throw the changed team away.
    EXPECT_EQ(Members(), changed);
    // Going back is confirmed in a dialog and takes the change back, so nothing is sent.
    Press("UIEnigmaTeamFormation.OnClickBack");
    Press("CommonDialog.Ok");
    Wait(0.8f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(enigmaTeams, 0);
    open();
    EXPECT_NE(Members(), changed);               // which was taken back
    // Set directly in the team, so that its main card differs from that of the first set, which is
    // 0. Opening and closing the cards must not overwrite it with either.
    editor->SelectedTeam()->MainCardSerial = 4;  // of the second set
    Press("UITeamFormation.OnClickSelectCardDeckButton");
    Wait(0.8f);
    Press("CardWindow.OnTapClose");
    Wait(0.8f);
    Press("UIEnigmaTeamFormation.OnClickSally");
    Wait(0.8f);
    // One message for the whole edit, sent when he decides.
    EXPECT_EQ(enigmaTeams, 1);
    EXPECT_EQ(enigmaCards.formation_id, 1u);
    EXPECT_EQ(enigmaCards.main_card_serial, 4u);  // he has only looked
}

TEST_F(TeamFormationTest, AFullTeamTellsWhoCanBeReplaced) {
    EnigmaModel::Get().CurrentEnigmaCode = 1;
    WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.teams->ShowEnigmaFormation(false); });
    Wait(0.8f);
    const Serials before = Members();
    // The first place without anybody. If there were none, this would be 6, which the check below
    // catches.
    const auto empty = static_cast<int>(std::ranges::find(before, 0u) - before.begin());
    // There is an empty place, yet nobody can be added: this team is limited to fewer than its six
    // places.
    ASSERT_FALSE(editor->SelectedTeam()->CanAddMember());
    ASSERT_LT(empty, 6);
    const std::uint32_t comes = Outsider();
    TapPlace(empty);
    const auto offers = [&] {
        int count = 0;
        for (auto* cell : Seen<UICharacterCellTeamFormation>())
            count += cell->characterInfo && cell->moveLabel->IsActive();
        return count;
    };
    // The three members may move to the empty place. Nobody else is offered it, as that would make
    // four.
    EXPECT_EQ(offers(), 3) << "only who is in the team already can go there";
    // This is refused with a dialog, which names a member who could be replaced. The text is read
    // before the dialog is confirmed and goes.
    TapCharacter(comes);
    const std::string member = (*editor->SelectedTeam())[1]->InventoryInfo()->Name;
    const std::string told = CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text;
    EXPECT_NE(told.find(member), std::string::npos) << told;
    Press("CommonDialog.Ok");
    Wait(0.5f);
    EXPECT_EQ(Members(), before);
    // The refusal doesn't end the edit: the newcomer is still chosen, so a tap on a taken place
    // puts him there.
    TapPlace(1);
    EXPECT_EQ(Members()[1], comes) << "the next tap replaces somebody";
    Wait(0.5f);
    // Chooses the place of the one who has just come. His own cell is passed over below, since he
    // can't change with himself.
    TapPlace(1);
    Wait(0.1f);
    for (auto* cell : Seen<UICharacterCellTeamFormation>()) {
        if (!cell->characterInfo || cell->characterInfo->Serial == comes)
            continue;
        const bool isMember = editor->SelectedTeam()->IsCharacterInParty(cell->characterInfo->Serial);
        // A member would change places with him, and anybody else would replace him. Each cell has
        // to show the label that fits.
        EXPECT_EQ(cell->swapLabel->IsActive(), isMember);
        // The upper edge of a part in the coordinates of its cell, with y counting upwards. The
        // label has to end below the top of the name.
        const auto top = [&](const SceneObject& part) { return WidgetBounds(cell->GetObject(), part).Max().y; };
        EXPECT_LT(top(isMember ? *cell->swapLabel : *cell->replaceLabel), top(cell->nameLabel->GetObject()))
            << "they would cover his face";
    }
}

TEST_F(TeamFormationTest, WhoMayNotLeaveAnEnigmaCanStillDecide) {
    EnigmaModel::Get().CurrentEnigmaCode = 1;
    // With this set, Back must not close the editor, or the press after it would find nothing to
    // decide with.
    EnigmaModel::Get().isNowEnigmaMode = true;
    WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.teams->ShowEnigmaFormation(true); });
    Wait(0.8f);
    Press("UIEnigmaTeamFormation.OnClickBack");
    Press("UIEnigmaTeamFormation.OnClickSally");
    Wait(0.8f);
    EXPECT_EQ(enigmaTeams, 1);
}

// A tap on what a battle demands lists only those who have it, until the editor closes.
TEST_F(TeamFormationTest, TheFilterOfABattleEndsWithIt) {
    // A reference to the filter that the player's own lists use as well, so whatever the battle
    // leaves in it would stay visible there.
    auto& filter = InventoryFilterModel::Get().Character;
    filter.RarityFilter = 7;  // the player's own
    window->teams->ShowRegulationTeamFormation(Copy(), 4, UITeamFormation::EntoryStatus::Retry, 0, 1105, "Fair");
    Wait(0.5f);
    Press("UIRegulationTeamFormationIcon.OnClickCell");
    Wait(0.3f);
    // Which of the two is set depends on the icon that was pressed.
    EXPECT_TRUE(filter.RoleFilter || filter.AttributeFilter);
    Press("UIRegulationTeamFormation.OnClickEscape");
    Wait(0.8f);
    ASSERT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    // Both filters of the battle are gone, and the player's own 7 is back.
    EXPECT_TRUE(!filter.RoleFilter && !filter.AttributeFilter && filter.RarityFilter == 7);
}

TEST_F(TeamFormationTest, WhoHasChangedStaysListed) {
    const std::uint32_t tired = Outsider();
    inventory_struct changes;
    changes.flag = 1u << enum_inventory_type::character;
    changes.character.characters = LocalWorld::SampleInventory().character.characters;
    // Leaves one record, so the update concerns this character alone.
    std::erase_if(changes.character.characters, [=](const auto& record) { return record.serial != tired; });
    server.sender.A2C_update_inventory(changes, {});
    // Outsider returns the first one in the list, so he has to keep his position and not just be
    // somewhere in it.
    EXPECT_EQ(Outsider(), tired);
}

TEST_F(TeamFormationTest, ATouchTellsWhatAnEnemyResists) {
    UIRegulationInfoWindow::OpenRegulationInfoWindow(&Norwend::Zoz::DatabaseAsset::GetInstance().GetBattleData(1102),
                                                     "Foes");
    Wait(0.6f);
    auto& enemies = WindowManager::GetWindow(WindowIndex::RegulationInfoWindow)->GetObject();
    // The first enemy will do.
    Tap(enemies.FindBelow<UICharacterCellLarge>()->GetObject());
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ConditionResistWindow));
}

TEST_F(TeamFormationTest, MenusTellWhatIsLeftOfATeam) {
    const auto team = BattleFormationModel::Get().BattleFormationInfo->FormationTeams.front();
    UITeamDeckViewCell::HpData wounds(3);
    for (int i = 0; i < 3; ++i) {
        wounds[static_cast<std::size_t>(i)].Serial = team[i]->Serial;
        // Gives rates of 0, 50 and 100 to the first three members. The one with 0 has fallen,
        // which leaves two alive.
        wounds[static_cast<std::size_t>(i)].HpRate = 50 * static_cast<float>(i);
    }
    // This one belongs to nobody in the team. If it were counted, there would be three alive.
    wounds.emplace_back().HpRate = 100;  // of somebody else
    auto& deck = MakeBuiltIn<UITeamDeckViewCell>(ui, "UI/Kit/UITeamDeckViewCell.prefab");
    EXPECT_TRUE(deck.IsEmpty());
    deck.Setup(&team, Mode::EnemyView, wounds, 777);
    EXPECT_FALSE(deck.IsEmpty() || deck.IsDefeated());
    EXPECT_EQ(deck.GetCharacterAlive(), 2);
    EXPECT_EQ(deck.teamPowerLabel->text, "777");
    // No team at all counts as defeated, with nobody alive. That differs from an empty cell, which
    // is neither filled nor defeated.
    deck.Setup(nullptr, Mode::EnemyView);
    EXPECT_TRUE(deck.IsDefeated());
    EXPECT_EQ(deck.GetCharacterAlive(), 0);
    deck.SetupAsEmpty();
    EXPECT_TRUE(deck.IsEmpty() && !deck.IsDefeated());
}

// Every kind opens twice, on both shapes of the screen.
TEST_F(TeamFormationTest, EveryKindCanBeRead) {
    using Entry = UITeamFormation::EntoryStatus;
    auto& teams = *window->teams;
    const auto& battle = Norwend::Zoz::DatabaseAsset::GetInstance().GetBattleData(1102);
    // Each entry opens one kind of editor when it is called, and its name tells which one was
    // unreadable if a check fails.
    const std::pair<const char*, std::function<void()>> kinds[] = {
        {"own", [&] { teams.ShowPartyFormationTab(); }},
        {"legend", [&] { teams.ShowLegendaryBossFormation(Copy(), "Legend", &battle); }},
        {"tower", [&] { teams.ShowTowerFormation(Copy(), {}, {Norwend::Zoz::TowerTableHelper::GetFloorData(1, 1)}); }},
        {"rules", [&] { teams.ShowRegulationTeamFormation(Copy(), 4, Entry::Retry, 0, 1105, "Fair"); }},
        {"war", [&] { teams.ShowWarDefenseFormation(Copy(), 0); }},
        {"enigma", [&] { teams.ShowEnigmaFormation(false); }},
        {"raid", [&] {
             teams.ShowRaidTeamFormation(Copy(), &Norwend::Zoz::DatabaseAsset::GetInstance().GetRaidData(11), 0, false);
         }}};
    // A wide screen of 16:9 and a narrower one of 4:3.
    for (const Vector2 screen : {Vector2{1920, 1080}, {1440, 1080}}) {
        Display::SetSize(screen);
        for (const auto& [name, show] : kinds) {
            // The window isn't closed in between, so each kind also has to clear away what the one
            // before has left.
            show();
            Wait(0.5f);
            ExpectReadable(window->GetObject(), name);
        }
    }
    // Looks back over all fourteen openings, seven kinds on two screens.
    EXPECT_FALSE(log.Contains("[error]"));
}
