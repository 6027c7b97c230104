/*
 * Plays the growth tabs of the character window against a server whose answers the tests choose.
 * The inventory member is the server's side, while Own reads the client's model, which learns of a
 * change by what the server sends. A test prepares a record, calls Open to send it and show the
 * tab, and presses buttons that lead to the On handlers. Where growth is granted, the handler
 * changes the record and sends it with Tell. So result must be set before the press that sends a
 * request, and Own needs the serial that Open fills in.
 */
#include "engine/Button.h"
#include "engine/Slider.h"
#include "localworld/SampleInventory.h"
#include "masterdata/CharacterExpData.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_evolution_type.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterEvolutionResult.h"
#include "ui/features/character/UICharacterLimitBreak.h"
#include "ui/features/character/UICharacterLimitBreakResult.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"
#include "ui/features/character/UILevelUpResultDialog.h"
#include "ui/widgets/CostGoldView.h"
#include "ui/widgets/UIModelViewManager.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

// Somebody who makes his characters grow, and a server that agrees or not.
class GrowthPanelsTest : public ServerGame {
protected:
    // An evolution adds one to the code, so kRowan becomes 60000000204 and kCrab 61000000304. The
    // crab's mutation has a code apart from that, kCoralCrab.
    static constexpr std::uint64_t kRowan = 60000000203, kCrab = 61000000303, kCoralCrab = 61000000504;

    GrowthPanelsTest() : ServerGame(kSampleWorld), inventory(LocalWorld::SampleInventory()) {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_use_character_experience_item.Add(this, &GrowthPanelsTest::OnExperience);
        server.receiver.C2A_request_character_limitbreak.Add(this, &GrowthPanelsTest::OnLimitBreak);
        server.receiver.C2A_request_evolution.Add(this, &GrowthPanelsTest::OnEvolution);
        server.receiver.C2A_request_mutation.Add(this, &GrowthPanelsTest::OnMutation);
        server.receiver.C2A_request_cancel_mutation.Add(this, &GrowthPanelsTest::OnCancelMutation);
        server.receiver.C2A_request_costume_equip.Add(this, &GrowthPanelsTest::OnWear);
        server.sender.A2C_request_animalist(LocalWorld::SampleAnima());
        server.sender.A2C_response_inventory(inventory);
    }
    // Gives a reference into the server's inventory, so a change stays there until Tell or a whole
    // inventory carries it to the client. The code has to be in the list, as the search result is
    // dereferenced at once. After Become a character is found under the new code and no longer
    // under the old one.
    characterinformation_struct& RecordOf(std::uint64_t code) {
        return *std::ranges::find(inventory.character.characters, code, &characterinformation_struct::code);
    }
    void SetLevel(characterinformation_struct& character, std::uint32_t level) {
        character.level.level = level;
        character.level.expericence =
            Norwend::Zoz::CharacterExpTableHelper::GetCharacterLevelParamByLevel(1, level)->totalExp;
    }
    // Sends a single character as a partial update. The flag has just the bit for characters, and
    // the copy of inventory.character keeps whatever else that part holds while its list shrinks
    // to one.
    void Tell(const characterinformation_struct& character) {
        inventory_struct changes;
        changes.flag = 1u << enum_inventory_type::character;
        changes.character = inventory.character;
        changes.character.characters = {character};
        server.sender.A2C_update_inventory(changes, {});
    }
    // The record is sent first because tests change it on the server's side alone. The serial is
    // kept because it outlasts a change of code: after an evolution Own still finds the same
    // character. The old window is closed before the new one opens, so whatever was found in it
    // has to be looked up again.
    void Open(std::uint64_t code, void (*toTab)(CharacterWindow& window)) {
        Tell(RecordOf(code));
        serial = RecordOf(code).serial;
        WindowManager::Close(WindowIndex::CharacterWindow);
        Wait(0.3f);
        WindowManager::ShowCharacterWindow([=](CharacterWindow& opened) { toTab(opened); });
        Wait(0.6f);
        window = WindowManager::GetWindow<CharacterWindow>();
        window->lists->ReSetActiveCharacter(serial);
        Wait(0.3f);
        ExpectReadable(*window->GetObject().FindDescendant("tabArea"));
    }
    const CharacterInventoryInfo& Own() { return *ItemInventoryModel::Get().GetCharacterFromSerial(serial); }
    template <class T>
    T* Scene() {
        return manager.GetObject().FindBelow<T>();
    }
    // Gives a scene at most two taps per second of the limit: 30 allows 60 rounds. It stops as
    // soon as the scene is gone, waits a second for the fade, and succeeds if neither scene nor
    // fade is left. It also succeeds if there was no scene at all, so a caller who cares has to
    // look for one first.
    template <class T>
    bool TapThrough(float seconds) {  // by a finger on the screen, again and again
        for (int i = 0; Scene<T>() && i < static_cast<int>(seconds * 2); ++i) {
            Wait(0.5f);
            Input::TouchBegins(0, {960, 900});
            Frames();
            Input::TouchEnds(0);
        }
        Wait(1);
        return !Scene<T>() && !FadeManager::isFade() && !FadeManager::GetInstance()->isPlayingFadeOut();
    }

    // Counts the request whether it is granted or not. If granted, it adds three levels whatever
    // the items are, so level 5 becomes 8, and the answer already carries the raised record.
    void OnExperience(std::uint32_t, const std::vector<stack_item_struct>& items) {
        ++asked;
        auto& character = RecordOf(Own().ItemCode);
        if (!result)
            SetLevel(character, character.level.level + 3);
        server.sender.A2C_response_use_character_experience_item(result, serial, items, character);
        if (!result)
            Tell(character);
    }
    // The steps count only when result is 0. The answer gives the total and not the steps of this
    // request: with 2 broken before and 2 more, it says 4.
    void OnLimitBreak(std::uint32_t, std::uint32_t, std::uint32_t count) {
        ++asked;
        auto& character = RecordOf(Own().ItemCode);
        character.level.limitbreakcount += result ? 0 : count;
        server.sender.A2C_response_character_limitbreak(result, serial, character.level.limitbreakcount);
        if (!result)
            Tell(character);
    }
    void Become(std::uint64_t code) {
        auto& character = RecordOf(Own().ItemCode);
        character.code = code;
        Tell(character);
    }
    // The crab is answered with the mutation type and keeps its code, because the player still has
    // to decide; OnMutation or OnCancelMutation changes it later. Anybody else gets the next code
    // at once.
    void OnEvolution(std::uint64_t code) {
        ++asked;
        const auto type = code == kCrab ? enum_evolution_type::mutation : enum_evolution_type::normal;
        server.sender.A2C_response_evolution(result, code, serial, type, 0, 0);
        if (!result && code != kCrab)
            Become(code + 1);
    }
    // With a result set nothing is sent, which leaves the client waiting until the test sends the
    // refusal itself.
    void OnMutation(std::uint64_t code) {
        if (result)
            return;  // it takes its time
        server.sender.A2C_response_mutation(0, code, serial);
        Become(kCoralCrab);
    }
    // Whoever declines the mutation still gets the ordinary evolution, whatever result says.
    void OnCancelMutation(std::uint64_t code) {
        server.sender.A2C_response_cancel_mutation(0, code, serial);
        Become(code + 1);
    }

    void OnWear(std::uint32_t, std::uint64_t costume) { worn.push_back(costume); }

    inventory_struct inventory;
    std::vector<std::uint64_t> worn;
    Ref<CharacterWindow> window;
    std::uint32_t serial = 0, result = 0;
    // Counts the requests for experience, limit breaks and evolutions, but not those about
    // mutations and costumes.
    int asked = 0;
};

TEST_F(GrowthPanelsTest, ItemsGoOnceAndRaiseTheLevel) {
    SetLevel(RecordOf(kRowan), 5);
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToLevelUpTab(false); });
    auto& row = *window->GetObject().FindBelow<UILevelUpMaterialInfoCell>();
    const auto choose = [&] { ByName::Call(row.GetObject(), "UILevelUpMaterialInfoCell.OnClickIncreaseSellCount"); };
    choose();
    result = enum_result_state::error_less_item;
    Press("UILevelUp.OnClickConfirm");
    EXPECT_EQ(Told(), TextOf("DIC_ERROR_LESS_ITEM"));
    EXPECT_EQ(row.CurrCount(), 1);
    result = 0;
    Press("UILevelUp.OnClickConfirm");
    // A second click right after the first must not send the items again. One refused request and
    // one granted make 2.
    Call("UILevelUp.OnClickConfirm");
    Wait(3);
    EXPECT_EQ(asked, 2);
    EXPECT_EQ(Own().Level, 8u);
    EXPECT_EQ(row.CurrCount(), 0);
    EXPECT_TRUE(IsOpen(WindowIndex::LevelUpResultDialog));
    const auto shows = [](const char* part) {
        return ByName::IsSeen(WindowManager::GetWindow(WindowIndex::LevelUpResultDialog)->GetObject(), part);
    };
    EXPECT_TRUE(shows("expGauge") && shows("elementIcon"));
    Press("UILevelUpResultDialog.OnClickClose");
    Wait(0.5f);
    WindowManager::CreateAndOpen<UILevelUpResultDialog>(
        [](UILevelUpResultDialog& dialog) { dialog.SetUpNorwend({}, "Norwend", {}, {}, 5); });
    Wait(0.5f);
    for (const auto* part : {"expGauge", "elementIcon", "roleIcon", "costIcon", "restoreStaminaButton"})
        EXPECT_FALSE(shows(part)) << part << " is a character's";
}

// The player's next books are for whoever he has his finger on.
TEST_F(GrowthPanelsTest, WhoeverGrowsKeepsHisPlaceInTheList) {
    // Rowan starts below the others, 5 against 7, and ends above them with 5 + 3 = 8. A list that
    // sorted itself again by level would move him, and the comparison of his place would show it.
    for (auto& character : inventory.character.characters)
        SetLevel(character, 7);
    SetLevel(RecordOf(kRowan), 5);
    server.sender.A2C_response_inventory(inventory);
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToLevelUpTab(false); });
    const Rect before = PlaceOf(*window->lists->ActiveCell());
    auto& row = *window->GetObject().FindBelow<UILevelUpMaterialInfoCell>();
    ByName::Call(row.GetObject(), "UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    Press("UILevelUp.OnClickConfirm");
    Wait(3);
    EXPECT_EQ(Own().Level, 8u);
    EXPECT_FLOAT_EQ(PlaceOf(*window->lists->ActiveCell()).y, before.y);
}

TEST_F(GrowthPanelsTest, AChoiceEndsWithItsTab) {
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToLevelUpTab(false); });
    auto& row = *window->GetObject().FindBelow<UILevelUpMaterialInfoCell>();
    const auto& price = *window->GetObject().FindBelow<CostGoldView>(true);
    const auto isRed = [&] { return price.label->color.Get() == price.lackOfGoldLabelColor.Get(); };
    EXPECT_TRUE(isRed());
    ByName::Call(row.GetObject(), "UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    EXPECT_FALSE(isRed());
    Tell(RecordOf(kCrab));  // anything else that he owns
    EXPECT_EQ(row.CurrCount(), 1);
    window->ToggleToSkillInfoTab();
    window->ToggleToLevelUpTab(false);
    EXPECT_EQ(row.CurrCount(), 0);
}

TEST_F(GrowthPanelsTest, AFingerOnTheBarChooses) {
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToLevelUpTab(false); });
    auto& row = *window->GetObject().FindBelow<UILevelUpMaterialInfoCell>();
    auto& bar = row.GetObject().FindBelow<Slider>()->GetObject();
    const Rect place = PlaceOf(bar);
    Tap(bar);
    EXPECT_GT(row.CurrCount(), 0);
    EXPECT_FLOAT_EQ(PlaceOf(bar).y, place.y);  // the list was at its beginning
}

// Whoever can't use more gets no more: neither a beast's food nor beyond the highest level.
TEST_F(GrowthPanelsTest, OnlyWhatIsOfUseCanBeChosen) {
    constexpr std::uint64_t kBeastBiscuit = 8000000013;
    // Looks for a row with the biscuit in a newly opened window. That window stays open, so the
    // steps after the second call work with Rowan at level 19.
    const auto hasBiscuits = [&](std::uint64_t code, std::uint32_t level) {
        SetLevel(RecordOf(code), level);
        Open(code, [](CharacterWindow& opened) { opened.ToggleToLevelUpTab(false); });
        return std::ranges::any_of(window->GetObject().FindAllBelow<UILevelUpMaterialInfoCell>(),
                                   [](const auto* row) { return row->ItemCode() == kBeastBiscuit; });
    };
    EXPECT_TRUE(hasBiscuits(kCrab, 1));
    EXPECT_FALSE(hasBiscuits(kRowan, 19));
    // A thousand clicks on each row ask for far more than the one missing level needs. The preview
    // has to stop at 20, his highest level before a limit is broken, with fewer than 20 items
    // chosen over all rows.
    for (auto* row : window->GetObject().FindAllBelow<UILevelUpMaterialInfoCell>())
        for (int i = 0; i < 1000; ++i)
            ByName::Call(row->GetObject(), "UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    EXPECT_EQ(window->GetObject().FindDescendant("afterLevelLabel")->Get<Label>().text.Get(), "20");
    int chosen = 0;
    for (auto* row : window->GetObject().FindAllBelow<UILevelUpMaterialInfoCell>())
        chosen += row->CurrCount();
    EXPECT_LT(chosen, 20);
}

TEST_F(GrowthPanelsTest, MoreStepsShowWhatTheyBring) {
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterLimitBreakTab(); });
    const auto shown = [&] {
        return window->GetObject().FindDescendant("statusDescriptionLabel")->Get<Label>().text.Get();
    };
    // The panel opens with one step chosen, which would raise the highest level from 20 to 21. One
    // more makes 22.
    EXPECT_TRUE(shown().ends_with("21")) << shown();
    Press("UICharacterLimitBreak.OnClickIncrease");
    EXPECT_TRUE(shown().ends_with("22")) << shown();
}

TEST_F(GrowthPanelsTest, ABrokenLimitIsCelebrated) {
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterLimitBreakTab(); });
    const auto breakIt = [&] {
        Press("UICharacterLimitBreak.OnClickConfirm");
        Press("CommonDialog.Ok");
        Press("CommonDialog.Ok");  // though it could still evolve
    };
    result = enum_result_state::error_less_item;
    breakIt();
    EXPECT_EQ(Told(), TextOf("DIC_LIMITBREAK_FAILED"));
    result = 0;
    // Each round adds one step to the one already chosen and so breaks the limit twice: 20 becomes
    // 22, then 24. With the refusal before them, the two rounds make three requests.
    for (int times = 1; times < 3; ++times) {
        Press("UICharacterLimitBreak.OnClickIncrease");
        breakIt();
        Wait(1);
        EXPECT_TRUE(Scene<UICharacterLimitBreakResult>());
        EXPECT_TRUE(TapThrough<UICharacterLimitBreakResult>(30));
        EXPECT_EQ(Own().MaxLevel(), 20u + 2 * static_cast<std::uint32_t>(times));
    }
    EXPECT_EQ(asked, 3);
}

TEST_F(GrowthPanelsTest, AButtonThatCantBreakALimitSaysWhatIsMissing) {
    // Copied before the items are cleared, since the second half of the test sends it to give
    // everything back.
    const auto whole = inventory;
    inventory.stackitem.stackitems.clear();
    auto spent = LocalWorld::SampleAnima();
    for (auto& anima : spent)
        anima.count = 0;
    server.sender.A2C_request_animalist(spent);
    server.sender.A2C_response_inventory(inventory);
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterLimitBreakTab(); });
    auto& panel = window->GetObject().FindBelow<UICharacterLimitBreak>()->GetObject();
    EXPECT_EQ(panel.FindDescendant("confirmButton")->FindBelow<Label>()->text.Get(),
              TextOf("DIC_CHARACTER_MENU_BUTTON_STARTLIMITBREAK"));
    Press("UICharacterLimitBreak.OnClickConfirm");
    const std::string told = Told();
    EXPECT_TRUE(told.starts_with(TextOf("DIC_EQUIP_LIMITBREAK_ERROR_NOT_ENOUGH_ITEM")) && told.ends_with(" 0/2"))
        << told;

    server.sender.A2C_request_animalist(LocalWorld::SampleAnima());
    server.sender.A2C_response_inventory(whole);
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterLimitBreakTab(); });
    const auto& again = window->GetObject().FindBelow<UICharacterLimitBreak>()->GetObject();
    EXPECT_TRUE(again.FindDescendant("confirmButton")->Get<Button>().CanChangeState) << "a finger darkens it";
}

TEST_F(GrowthPanelsTest, AnEvolutionPlaysItsScene) {
    SetLevel(RecordOf(kRowan), 20);
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterEvolutionTab(false); });
    const auto evolve = [&] {
        Press("UICharacterEvolution.OnClickEvolve");
        Press("CommonDialog.Ok");
    };
    result = enum_result_state::error_less_item;
    evolve();
    EXPECT_NE(Told(), "");
    result = 0;
    evolve();
    Wait(2);
    // Asserted because TapThrough also succeeds when there was no scene to tap.
    ASSERT_TRUE(Scene<UICharacterEvolutionResult>());
    EXPECT_TRUE(TapThrough<UICharacterEvolutionResult>(40));
    EXPECT_EQ(Own().ItemCode, kRowan + 1);
    Press("CharacterWindow.ShowStatsTab");  // nothing is in the way
}

// Such as a reward that takes the characters' place.
TEST_F(GrowthPanelsTest, ASceneThatWasCutShortLeavesNothingInTheWay) {
    Open(kRowan, [](CharacterWindow& opened) { opened.ToggleToCharacterLimitBreakTab(); });
    Press("UICharacterLimitBreak.OnClickConfirm");
    Press("CommonDialog.Ok");
    Press("CommonDialog.Ok");
    Wait(1);
    ASSERT_TRUE(Scene<UICharacterLimitBreakResult>());
    // Hiding the window has to end the scene, and the press after it is shown again proves that
    // the buttons can be reached.
    window->TemporirityDisplay(false);
    Wait(1);
    EXPECT_FALSE(Scene<UICharacterLimitBreakResult>());
    window->TemporirityDisplay(true);
    Press("CharacterWindow.ShowStatsTab");
}

// Only somebody else needs other clothes than the premium costume.
TEST_F(GrowthPanelsTest, ThePlayerDecidesAboutAMutation) {
    constexpr std::uint64_t kFestivalDress = 41000000202;
    for (const bool accepts : {false, true}) {
        // The first round ends with the crab evolved, so the second finds the same record under
        // kCrab + 1 and sets its code back. Declining has to come first, also because worn isn't
        // emptied between the rounds.
        auto& crab = accepts ? RecordOf(kCrab + 1) : RecordOf(kCrab);
        crab.code = kCrab;
        crab.avatar.at(enum_avatar_index::uniform) = kFestivalDress;
        SetLevel(crab, 12);
        Open(kCrab, [](CharacterWindow& opened) { opened.ToggleToCharacterEvolutionTab(false); });
        Press("UICharacterEvolution.OnClickEvolve");
        Press("CommonDialog.Ok");
        Press("CommonDialog.Ok");                         // in spite of the costume
        Press("UICharacterEvolutionResult.OnClickSkip");  // to the question
        CommonDialogManager::Open_Ok("Somebody joins your party");
        Press("CommonDialog.Ok");  // and it comes again
        Press(accepts ? "CommonDialog.Yes" : "CommonDialog.No");
        EXPECT_TRUE(TapThrough<UICharacterEvolutionResult>(40));
        EXPECT_EQ(Own().ItemCode, accepts ? kCoralCrab : kCrab + 1);
        // After the mutation the client asks for one costume, whose code is that of the new form.
        // After the ordinary evolution it asks for none.
        EXPECT_EQ(worn, accepts ? std::vector{kCoralCrab} : std::vector<std::uint64_t>());
        EXPECT_EQ(Told(), accepts ? TextOf("DIC_EVOLUTION_MUTATION_COMPLETE_MESSAGE") : "");
    }
}

TEST_F(GrowthPanelsTest, AMutationIsNotShownBeforeTheServerAgrees) {
    SetLevel(RecordOf(kCrab), 12);
    Open(kCrab, [](CharacterWindow& opened) { opened.ToggleToCharacterEvolutionTab(false); });
    Press("UICharacterEvolution.OnClickEvolve");
    Press("CommonDialog.Ok");
    Press("UICharacterEvolutionResult.OnClickSkip");  // to the question
    // Set only now, because the evolution itself had to be granted to get as far as the question.
    result = enum_result_state::error_less_item;
    Press("CommonDialog.Yes");
    Wait(12);
    ASSERT_TRUE(Scene<UICharacterEvolutionResult>());
    EXPECT_EQ(Scene<UICharacterEvolutionResult>()->CurrentPhase(), GrowthScene::Phase::Phase_100);
    // The refusal comes from the test, since OnMutation stayed silent. The client has to tell the
    // player, end the scene and leave the crab's code as it was.
    server.sender.A2C_response_mutation(result, kCrab, serial);
    EXPECT_NE(Told(), "");
    Wait(2);
    EXPECT_FALSE(Scene<UICharacterEvolutionResult>());
    EXPECT_EQ(Told(), "");
    EXPECT_EQ(Own().ItemCode, kCrab);
}
