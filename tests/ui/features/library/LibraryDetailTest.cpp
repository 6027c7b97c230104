/*
 * Checks the collection's pages: the details of heroes and beasts, their reviews, where materials
 * are found, and who goes along in the field. LibraryDetailTest plays on the sample world, opens
 * entries of the library with EntryOf and answers requests about costumes and companions by
 * itself, whereas ItemSourcesTest brings small tables of its own. Tests work on the shared
 * library, inventory and configuration, so what they set there has to be in place before a window
 * is opened. Answers about reviews, presents and shops are sent by the tests.
 */
#include <set>

#include "characters/actions/LibraryDetailRandomMotionChanger.h"
#include "characters/actions/MotionController.h"
#include "core/Utility.h"
#include "core/constants/UserFlagKey.h"
#include "core/settings/Config.h"
#include "devtools/GalleryWorld.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EquipmentBoardData.h"
#include "masterdata/EquipmentSlotEnhanceGroupData.h"
#include "masterdata/EvolutionCostData.h"
#include "masterdata/ItemData.h"
#include "masterdata/ItemKinds.h"
#include "masterdata/LibraryData.h"
#include "masterdata/LimitBreakItemData.h"
#include "masterdata/MaterialItem.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"
#include "protocol/enum_result_state.h"
#include "protocol/mail_present_struct.h"
#include "protocol/shop_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/card/UICardLibraryDetailWindow.h"
#include "ui/features/character/CostumeCell.h"
#include "ui/features/character/UICharacterCellBase.h"
#include "ui/features/character/UICharacterEquipmentLibrary.h"
#include "ui/features/inventory/ItemDetails.h"
#include "ui/features/library/CharacterLibraryView.h"
#include "ui/features/library/FieldAvatarSelecter.h"
#include "ui/features/library/UICharacterCell.h"
#include "ui/features/library/UICharacterLibraryDetailWindow.h"
#include "ui/features/library/UICharacterLibraryUserReviewList.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/library/UICharacterRarityWindow.h"
#include "ui/features/library/UIEvolutionInfomation.h"
#include "ui/features/library/UIItemSources.h"
#include "ui/features/skill/UIRequirementItemCell.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using namespace Norwend::Zoz;
using Avatar = Norwend::Network::mission_protocol::enum_avatar_index;

class LibraryDetailTest : public ServerGame {
public:
    void OnReviews(std::uint64_t, std::uint32_t count) { askedReviews = count; }
    // Grants whatever look is asked for, at once and with the same values.
    void OnWear(std::uint32_t serial, std::uint64_t look) { server.sender.A2C_response_costume_equip(0, serial, look); }
    // Notes who was asked for and then answers with refusal, so a test has to set that beforehand
    // if the change is to fail.
    void OnServant(std::uint32_t serial) {
        servants.push_back(serial);
        server.sender.A2C_response_change_fieldservant(refusal);
    }

protected:
    std::uint32_t askedReviews = 0, refusal = 0;
    std::vector<std::uint32_t> servants;  // who was asked to go along
    static constexpr std::uint64_t kRowan = 600000002, kMossling = 610000001;
    using Window = UICharacterLibraryDetailWindow;

    // The world is filled before the library manager starts, so that the library begins with what
    // the player owns.
    LibraryDetailTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        GalleryWorld::GiveSomeOfAll();
        CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
        CharacterLibraryManager::GetInstance()->InitializeManager();
        server.receiver.C2A_request_costume_equip.Add(this, &LibraryDetailTest::OnWear);
        server.receiver.C2A_request_change_fieldservant.Add(this, &LibraryDetailTest::OnServant);
    }
    // Makes the library believe that the player has met this one up to the given rarity. It
    // changes the shared entry itself, so lists opened later see it too. The code must be in the
    // library, as the entry is used unchecked.
    static CharacterLibraryModel::Entry EntryOf(std::uint64_t code, std::uint32_t openedRarity) {
        const auto entry = CharacterLibraryManager::GetInstance()->LibraryModel.GetCharacterLibrary(code);
        entry->Status = CharacterLibraryModel::LibraryDataStatus::Open;
        entry->HasAnyOpenedRarity = true;
        entry->Rarity = entry->OpenedRarity = openedRarity;
        return entry;
    }
    // With a rarity of 0 the window chooses for itself.
    Window& Show(const CharacterLibraryModel::Entry& entry, std::uint32_t rarity = 0) {
        auto& window = OpenWindow<Window>();
        window.SetUpWithSwitchCharacterWindow(entry, rarity);
        Wait(0.5f);
        return window;
    }
    static int RarityOf(const Window& window) { return window.CharacterInfo()->Data->rarity; }
    // Walks the way of the player: opens the choice of companions and taps the cell with this
    // code. If there is none, nothing is tapped, and the caller notices by what fails to happen.
    void ChooseCompanion(std::uint64_t code) {
        EntryOf(code, 4);
        FieldServantSelecter::Choose();
        Wait(0.5f);
        for (auto* cell : ui.FindAllBelow<UICharacterCell>())
            if (cell->Data && cell->Data->LibraryData->code == code)
                Tap(cell->GetObject());
        Wait(0.5f);
    }
    // Takes the first rarity that is offered and agrees to the question. The request to the server
    // follows from that.
    void ChooseMossling() {
        ChooseCompanion(kMossling);
        Tap(ui.FindBelow<UICharacterRarityCell>()->GetObject());
        Wait(0.3f);
        Press("CommonDialog.Yes");
        Wait(0.5f);
    }
};

// The window opens at the rarity the player has reached, and a wish for one that doesn't exist
// ends at the highest there is.
TEST_F(LibraryDetailTest, TheRarityOfThePlayerComesFirst) {
    const auto rowan = EntryOf(kRowan, 4);
    auto& window = Show(rowan);
    EXPECT_EQ(RarityOf(window), 4);
    // Three rarities are offered: the first cell gives 3, the window began at 4, and the wish for
    // 6 below ends at 5.
    ASSERT_EQ(ui.FindAllBelow<UICharacterCellBase>().size(), 3u);
    Tap(ui.FindAllBelow<UICharacterCellBase>()[0]->GetObject());
    EXPECT_EQ(RarityOf(window), 3);
    window.SetUp(rowan, 6);  // there is none
    EXPECT_EQ(RarityOf(window), 5);
    Wait(1);
    EXPECT_FALSE(log.Contains("[error]"));
    window.SetUp(EntryOf(kMossling, 3), 0);
    EXPECT_EQ(ui.FindAllBelow<UICharacterCellBase>().size(), 1u);  // nobody has met the others
}

// Whoever lacks something taps on it.
TEST_F(LibraryDetailTest, WhateverGrowthTakesHasAPageThatTellsWhereToFindIt) {
    // Gathers the codes from four tables. A set is used because the same material may be asked for
    // in many places.
    std::set<std::uint64_t> needed;
    for (const auto& item : Tables2().LimitBreakItemTable)
        needed.insert(item.itemCode);
    for (const auto& [code, costs] : Tables().EvolutionCostTable)
        for (const auto& cost : costs)
            needed.insert(cost.itemCode);
    for (const auto& [code, board] : Tables().EquipmentBoardTable)
        for (const auto& slot : board)
            for (const auto& material : slot.materialItemList)
                needed.insert(material.materialItemCode);
    for (const auto& group : Tables2().EquipmentSlotEnhanceGroupTable)
        needed.insert(group.requiredItemCode);
    // Only materials with an entry among the stacks have such a page; whatever else growth takes
    // is left out.
    std::erase_if(needed, [](std::uint64_t code) {
        return !ItemKind::Of(code).isMaterial || !ItemTableHelper::GetStackItem(code);
    });
    // If the tables gave nothing, the loop below would pass without checking a single page.
    EXPECT_GT(needed.size(), 5u);
    for (const std::uint64_t code : needed) {
        const auto item = ItemTableHelper::GetItemData(code);
        EXPECT_TRUE(ItemDetails::Open(item, {})) << item.Name.Str();
        Wait(0.2f);
        const auto window = WindowManager::GetWindow(WindowIndex::MaterialLibraryDetailWindow);
        ASSERT_TRUE(window);
        // This object stands for having no place to go to. It exists on the page and must be
        // hidden for each material.
        EXPECT_FALSE(window->GetObject().FindDescendant("noWarppointObject")->IsActive()) << item.Name.Str();
    }
}

// The tap ends in a message about a facility instead of a synthesis, and the page has to be there
// still once that has been read.
TEST_F(LibraryDetailTest, AMaterialThatCantBeMadeBetterStaysInView) {
    constexpr std::uint64_t kOakWood = 2000000002;
    ItemDetails::Open(ItemTableHelper::GetItemData(kOakWood), {});
    Wait(0.5f);
    Press("UIMaterialLibraryDetailWindow.OnTapSynthesisItem");
    EXPECT_EQ(Told(), TextOf("DIC_INVENTORY_CELL_BUTTON_MERGE_NEED_FACILITY_DIALOG"));
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::MaterialLibraryDetailWindow));
}

// The page gives way to the window of those who could use the material, and closing that one has
// to bring it back.
TEST_F(LibraryDetailTest, WhoeverLooksWhoCouldUseAMaterialComesBackToIt) {
    constexpr std::uint64_t kOakWood = 2000000002;
    ItemDetails::Open(ItemTableHelper::GetItemData(kOakWood), {});
    Wait(0.5f);
    Call("UIMaterialLibraryDetailWindow.OnTapEquipmentSmithing");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::MaterialLibraryDetailWindow));
    Press("UIEquipSmithingFromMaterialSelectCharacterWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::MaterialLibraryDetailWindow));
}

// Goes through five tabs and back to the first. The chosen tab then has to survive the closing and
// hold for the next one looked at, even a beast with a tab for its habitat.
TEST_F(LibraryDetailTest, EveryTabIsThereTwice) {
    auto& window = Show(EntryOf(kRowan, 4));
    using Tab = Window::Tab;
    for (const char* press : {"ShowAbilityTab", "ShowSkillInfoView", "ShowColosseumOperation",
                              "ShowCharacterEquipmentLibrary", "ShowAttributeTab", "ShowAbilityTab"}) {
        Press(std::string("UICharacterLibraryDetailWindow.") + press);
        Wait(0.2f);
    }
    EXPECT_EQ(window.CurrentTab(), Tab::Ability);
    Press("UICharacterLibraryDetailWindow.OnClickClose");
    Wait(0.3f);
    auto& again = Show(EntryOf(kMossling, 3));
    EXPECT_EQ(again.CurrentTab(), Tab::Ability);
    Press("UICharacterLibraryDetailWindow.ShowMonsterAcquisitionView");
    EXPECT_EQ(again.CurrentTab(), Tab::Habitat);
}

TEST_F(LibraryDetailTest, AnEmptyHandHasNoPage) {
    constexpr std::uint64_t kTraveller = 600000001;
    // The enumerators are the indices of the toggles: 0 for the right hand and 1 for the left.
    enum Hand : std::size_t { Right, Left };
    const auto hasPage = [&](std::uint64_t code, Hand hand) {
        Show(EntryOf(code, 3));
        Press("UICharacterLibraryDetailWindow.ShowCharacterEquipmentLibrary");
        Wait(0.2f);
        const auto& pages = *ui.FindBelow<UICharacterEquipmentLibrary>();
        return pages.toggles[hand].GetObject().IsActive();
    };
    // The three cover both hands: one with something for the left, one for the right alone, and a
    // beast without a page for the right.
    EXPECT_TRUE(hasPage(kTraveller, Left));  // a shield
    EXPECT_FALSE(hasPage(kRowan, Left));
    EXPECT_TRUE(hasPage(kRowan, Right));
    EXPECT_FALSE(hasPage(kMossling, Right));
}

// The same button is pressed twice: first it only ends the preview, and then it closes the window.
TEST_F(LibraryDetailTest, TheWayBackLeavesTheWholeScreenFirst) {
    auto& window = Show(EntryOf(kRowan, 4));
    Press("CharacterLibraryView.OnClickPreview");
    EXPECT_TRUE(window.view->IsPreviewMode());
    Press("UICharacterLibraryDetailWindow.OnClickClose");
    EXPECT_FALSE(window.view->IsPreviewMode());
    EXPECT_TRUE(window.IsOpen());
    Press("UICharacterLibraryDetailWindow.OnClickClose");
    Wait(0.3f);
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterLibraryDetailWindow));
}

TEST_F(LibraryDetailTest, WhoIsLookedAtGoesOnMovingAfterAnotherWindow) {
    // The figure moves by itself only while this setting is on, so the test doesn't rely on how it
    // was left.
    Norwend::Utility::SetLibraryPlayMotionState(true);
    auto& window = Show(EntryOf(kRowan, 4));
    auto* figure = ui.FindBelow<LibraryDetailRandomMotionChanger>(true);
    ASSERT_TRUE(figure);
    // Hides the window and shows it again, as when another one has covered it in between.
    window.TemporirityDisplay(false);
    Wait(0.5f);
    window.TemporirityDisplay(true);
    const auto& motion = figure->GetObject().Get<MotionController>();
    // The next motion comes at a random time, so this waits up to 50 times 0.1 seconds and stops
    // as soon as the figure no longer idles.
    for (int i = 0; i < 50 && motion.NowMotion() == MOTION_ID::F_IDLE; ++i)
        Wait(0.1f);
    EXPECT_NE(motion.NowMotion(), MOTION_ID::F_IDLE);
}

// The collection shows him without his outfit, but he keeps it.
TEST_F(LibraryDetailTest, ATrinketIsPutAwayAlone) {
    constexpr std::uint64_t kCoat = 41000000203;
    const auto owned = ItemInventoryModel::Get().GetCharacterFromBase(kRowan);
    owned->Avatars[Avatar::uniform] = kCoat;
    std::vector<std::uint64_t> sent;
    // Listens for this one request. It keeps a reference to sent, which is declared before it and
    // so outlives it.
    struct Ear : Tracked {
        std::vector<std::uint64_t>& sent;
        explicit Ear(std::vector<std::uint64_t>& sent) : sent(sent) {}
        void Hear(std::uint32_t, const std::vector<std::uint64_t>& avatar) { sent = avatar; }
    } ear(sent);
    server.receiver.C2A_request_update_avatar.Add(&ear, &Ear::Hear);
    auto& window = Show(EntryOf(kRowan, 4));
    // The figure on show is without the coat, though the owned hero has it on.
    EXPECT_EQ(window.CharacterInfo()->CostumeCode(), 0u);
    auto& toggle = *window.GetObject().FindDescendant("commonAccessoryToggle");
    // Bringing the switch into view must not count as using it, so no request may go out yet.
    toggle.SetActive(true);
    Frames(2);
    EXPECT_TRUE(sent.empty());
    toggle.Get<Toggle>().Set(false);
    ASSERT_EQ(sent.size(), std::size_t{Avatar::end});
    // The request carries a value for every slot. Built from the figure on show, it would have 0
    // here and take the coat off the hero; it has to be built from the owned one.
    EXPECT_EQ(sent[Avatar::uniform], kCoat);
    EXPECT_EQ(sent[Avatar::option_invisible], 1u);
}

// He is told anew after each battle.
TEST_F(LibraryDetailTest, AHeroKeepsTheBestThatHeCouldWear) {
    auto& inventory = ItemInventoryModel::Get();
    // Takes the last of the things that fit the first slot. The list mustn't be empty, as back()
    // has no answer then.
    const std::uint64_t weapon = ItemTableHelper::GetCharacterEquippableItems(kRowan, 0).back()->code;
    inventory.EquipmentInventoryInfoDic[weapon] = Shared<EquipmentInventoryInfo>::Make(weapon, 1);
    const auto& window = Show(EntryOf(kRowan, 4));
    EXPECT_EQ(window.CharacterInfo()->Avatars[Avatar::slot1], weapon);
    // Raises the same event that follows a change of the heroes. The window has to keep the better
    // weapon and not fall back to what the owned hero wears.
    inventory.OnUpdateCharacterInventoryInfo.Raise(inventory.CharacterInventoryInfoDic,
                                                   {inventory.GetCharacterFromBase(kRowan)}, {});
    EXPECT_EQ(window.CharacterInfo()->Avatars[Avatar::slot1], weapon);
}

// The switches for weapons belong to the hero who was looked at before.
TEST_F(LibraryDetailTest, PeopleOfTheFieldHaveNoSwitches) {
    auto& window = Show(EntryOf(kRowan, 4));
    // A name that isn't found counts as not seen. The check of motionToggle before the change
    // shows that this name at least does exist.
    const auto isSeen = [&](const char* name) {
        const auto* object = window.GetObject().FindDescendant(name);
        return object && object->IsActiveInHierarchy();
    };
    auto& library = CharacterLibraryManager::GetInstance()->LibraryModel;
    const auto people = library.GetCharacterLibrary(CharacterLibraryModel::LibraryCategory::Npc);
    ASSERT_FALSE(people.empty());
    EXPECT_TRUE(isSeen("motionToggle"));
    // Switched on by hand, as a hero with several weapons would leave them.
    for (const char* name : {"slots0", "slots1", "slots2"})
        window.GetObject().FindDescendant(name)->SetActive(true);
    window.SetUp(people[0], 0);
    Wait(0.5f);
    for (const char* name : {"slots0", "slots1", "slots2", "motionToggle"})
        EXPECT_FALSE(isSeen(name)) << name;
}

// The skills are opened first so that there is a tab to go back to; the second tap on the outfits
// must return there.
TEST_F(LibraryDetailTest, ASecondTapLeavesTheOutfits) {
    auto& window = Show(EntryOf(kRowan, 4));
    Press("UICharacterLibraryDetailWindow.ShowSkillInfoView");
    Press("UICharacterLibraryDetailWindow.ShowCharacterOutfitView");
    Wait(0.2f);
    EXPECT_EQ(window.CurrentTab(), Window::Tab::Outfit);
    Press("UICharacterLibraryDetailWindow.ShowCharacterOutfitView");
    Wait(0.2f);
    EXPECT_EQ(window.CurrentTab(), Window::Tab::Skill);
}

TEST_F(LibraryDetailTest, NobodyWearsWhatIsTriedOnHere) {
    Show(EntryOf(kRowan, 4));
    Press("UICharacterLibraryDetailWindow.ShowCharacterOutfitView");
    Wait(0.2f);
    Press("UIPremiumCostumeCell.OnClickSelected");
    // The event makes the window look at the costumes again. The one tried on has to stay selected
    // without passing for one that is worn.
    UserFlagModel::Get().OnUpdateCostumeFlags.Raise(  // the player has bought one
        *UserFlagModel::GetCategory(UserFlagKey::CategoryPremiumCostume));
    const auto& cell = *ui.FindBelow<UIPremiumCostumeCell>();
    EXPECT_TRUE(cell.IsSelected() && !cell.IsEquiped());
}

// From the collection to the player's own hero, whom the list would hide.
TEST_F(LibraryDetailTest, TheCollectionLeadsToThePlayersOwn) {
    EntryOf(kRowan, 4);
    auto& list = OpenWindow<UICharacterLibraryWindow>();
    // The list only reports a tap, so the test ties it to the opening of the details.
    list.OnTapCell.Add(&list, &UICharacterLibraryWindow::OpenDetail);
    list.Setup(CharacterLibraryModel::LibraryCategory::Hero);
    Wait(0.5f);
    for (auto* cell : ui.FindAllBelow<UICharacterCell>())
        if (cell->Data && cell->Data->LibraryData->code == kRowan)
            Tap(cell->GetObject());
    Wait(0.5f);
    Press("UICharacterLibraryDetailWindow.SwitchCharacterWindow");
    Wait(0.8f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    // Being open isn't enough: the list that led here could still keep the window hidden.
    EXPECT_FALSE(WindowManager::GetWindow(WindowIndex::CharacterWindow)->IsTemporarilyHidden());
}

// A vote is shown at once, before the server has answered, and has to be undone when it is
// refused.
TEST_F(LibraryDetailTest, ARefusedVoteIsTakenBack) {
    auto& window = OpenWindow<UICharacterLibraryUserReviewList>();
    window.SetUp(kRowan);
    const UIReviewColumn::Review review{7, 99, 1, "Ilse", "[b]Good[/b]", 12, 0, {}};
    // The same answer twice must not make a second column, and the answer about another one that
    // follows must not add any either.
    for (int i = 0; i < 2; ++i)  // the second time it is only brought up to date
        server.sender.A2C_response_dictionary_review(kRowan, {review});
    server.sender.A2C_response_dictionary_review(kMossling, {{8, 99, 1, "Ilse", "Of another one", 3, 0, {}}});
    ASSERT_EQ(ui.FindAllBelow<UIReviewColumn>().size(), 1u);
    const auto& column = ui.FindAllBelow<UIReviewColumn>()[0]->GetObject();
    const auto score = [&] { return column.FindDescendant("scoreLabel")->Get<Label>().text.Get(); };
    // What a player has typed is shown as it is, tags included, and not read as markup.
    EXPECT_EQ(column.FindDescendant("reviewLabel")->Get<Label>().PlainText(), review.review);
    const auto isKept = [] { return Config::GetGameConfig().LibraryReviewData.Value().reviewDataList.at(0).isReview; };
    // The first round goes from 12 to 13 and is accepted. The second takes the vote back, shows
    // 12, is refused and has to return to 13, with the vote still noted in the settings.
    for (const std::uint32_t result : {0u, 1u}) {
        Press("UIReviewColumn.OnClickSubmitRating");  // likes it, then not any more
        EXPECT_EQ(score(), result ? "12" : "13");
        server.sender.A2C_response_dictionary_review_score(result);
        EXPECT_EQ(Told(), result ? TextOf("DIC_LIBRARY_REVIEW_SEND_FAILED") : "");
        EXPECT_EQ(score(), "13");
        EXPECT_TRUE(isKept());
    }
}

// The field is emptied when the review is sent. A refusal has to put the words back, so that they
// needn't be typed again.
TEST_F(LibraryDetailTest, WhoeverIsRefusedStillHasHisReview) {
    OpenWindow<UICharacterLibraryUserReviewList>().SetUp(kRowan);
    auto& words = ui.FindDescendant("reviewInput")->Get<InputField>();
    words.SetValue("Good company.");
    Press("UICharacterLibraryUserReviewList.OnClickSubmitReview");
    EXPECT_EQ(words.Value(), "");
    server.sender.A2C_response_write_dictionary_review(1);
    EXPECT_EQ(Told(), TextOf("DIC_LIBRARY_REVIEW_SEND_FAILED"));
    EXPECT_EQ(words.Value(), "Good company.");
}

// Some servers tell all from the first one on, others the next ones alone.
TEST_F(LibraryDetailTest, MoreReviewsAreOfferedUntilNoNewOnesCome) {
    auto& window = OpenWindow<UICharacterLibraryUserReviewList>();
    server.receiver.C2A_request_dictionary_review.Add(this, &LibraryDetailTest::OnReviews);
    // Sends one page of reviews with these ids and tells whether the button for more is active
    // afterwards.
    const auto isOfferedAfter = [&](const std::vector<std::uint32_t>& page) {
        std::vector<UIReviewColumn::Review> reviews;
        for (const std::uint32_t id : page)
            reviews.push_back({id, 99, 1, "Ilse", "Good", 0, 0, {}});
        server.sender.A2C_response_dictionary_review(kRowan, reviews);
        return ui.FindDescendant("fetchMoreButton")->IsActive();
    };
    const auto shown = [&] { return ui.FindAllBelow<UIReviewColumn>().size(); };
    // One round for each kind of server: the first repeats 1 and 2 before 3, the second sends 3
    // alone. The result has to be the same.
    for (const std::vector<std::uint32_t>& next : {std::vector{1u, 2u, 3u}, std::vector{3u}}) {
        window.SetUp(kRowan);
        EXPECT_FALSE(isOfferedAfter({1, 2}));
        // With 2 reviews present the window asks for 22 by itself, to find out whether there are
        // more before it offers any.
        EXPECT_EQ(askedReviews, 2u + 20);  // those that are there, and the next ones
        EXPECT_TRUE(isOfferedAfter(next));
        // The third review has arrived but is held back, and becomes visible only with the button.
        EXPECT_EQ(shown(), 2u);
        Call("UICharacterLibraryUserReviewList.OnClickReadMore");
        EXPECT_EQ(shown(), 3u);
        // Nothing in this answer is new, so there is no more to offer.
        EXPECT_FALSE(isOfferedAfter({1, 2, 3}));
    }
    window.SetUp(kRowan);
    // An empty first answer is valid: no columns and no button, and the columns of the round
    // before are gone.
    EXPECT_FALSE(isOfferedAfter({}));
    EXPECT_EQ(shown(), 0u);
}

// A draft stays when the same page is set up again, and is dropped when the page turns to someone
// else.
TEST_F(LibraryDetailTest, WhatWasBegunAboutOneIsNotSaidOfAnother) {
    auto& window = OpenWindow<UICharacterLibraryUserReviewList>();
    auto& text = *window.GetObject().FindBelow<InputField>();
    window.SetUp(kRowan);
    text.SetValue("Brave");
    window.SetUp(kRowan);
    EXPECT_EQ(text.Value(), "Brave");
    window.SetUp(kMossling);
    EXPECT_EQ(text.Value(), "");
}

// The three cells stand for the steps in order. The first shows no cost, and the second has to
// show at least one.
TEST_F(LibraryDetailTest, EvolutionTellsWhatTheNextStepCosts) {
    auto& window = OpenWindow<UIEvolutionInfomation>();
    window.SetUp(kRowan);
    Wait(0.1f);
    const auto steps = ui.FindAllBelow<UIEvolutionInfoCell>();
    ASSERT_EQ(steps.size(), 3u);
    EXPECT_FALSE(steps[0]->cells[0].GetObject().IsActive());
    EXPECT_TRUE(steps[1]->cells[0].GetObject().IsActive());
}

// ---- Where things are found

struct ItemSourcesTest : ServerGame {
    // Builds the smallest world these tests need. Both tabs of shop 7 sell 2000000003, but only
    // tab 1 is marked with isLibraryToShop. Shop items 4, 5 and 6 form a chain by stepShopCode,
    // where 6 comes after 5 and 5 after 4. Warp point 2 is named by a habitat and has no entry of
    // its own, which the first test relies on.
    ItemSourcesTest()
        : ServerGame(R"({
              "StackedItemTable": {"2000000001": {"id": 2000000001, "shopGuild": 1}, "2000000002": {"id": 2000000002},
                                   "2000000003": {"id": 2000000003}, "2000000004": {"id": 2000000004},
                                   "2000000005": {"id": 2000000005}, "2000000006": {"id": 2000000006}},
              "ShopTabLineUpTable": {"7": {
                  "1": {"shopCode": 7, "tabCategory": 1, "shoplineupCode": 71, "isLibraryToShop": true,
                        "filterType": 6},
                  "2": {"shopCode": 7, "tabCategory": 2, "shoplineupCode": 72}}},
              "ShopTabLineUpItemTable": {
                  "1": {"tabCode": 71, "shopItemCode": 1, "itemCode": 2000000003, "itemCount": 1, "sellLimit": 1},
                  "2": {"tabCode": 72, "shopItemCode": 2, "itemCode": 2000000003, "itemCount": 1},
                  "3": {"tabCode": 71, "shopItemCode": 3, "itemCode": 2000000004, "requiredNorwendLevel": 30},
                  "4": {"tabCode": 71, "shopItemCode": 4, "itemCode": 2000000004, "name": "Crate", "sellLimit": 1},
                  "5": {"tabCode": 71, "shopItemCode": 5, "itemCode": 2000000005, "name": "Next Crate", "sellLimit": 1,
                        "stepShopCode": 4, "hideIfSoldout": 1},
                  "6": {"tabCode": 71, "shopItemCode": 6, "itemCode": 2000000006, "name": "Last Crate",
                        "stepShopCode": 5},
                  "7": {"tabCode": 71, "shopItemCode": 7, "itemCode": 2000000002, "isFlagShopItem": true}},
              "WarpPointTable": {"1": {"name": "Harbour"}, "3": {"name": "Ridge"}},
              "HabitatTable": [{"code": 2000000001, "warpPointCodeList": [1, 2, 3]},
                               {"code": 2000000002, "warpPointCodeList": [1, 1, 1, 1, 1, 1, 1, 1]}],
              "StringTable": {"DIC_SHOP_GUILD_SHOP_LABEL": "Guild shop",
                              "DIC_SHOP_BUY_ITEM_LIMIT_LABEL": "Sold out", "DIC_SHOP_STEP_BEFORE": "First {0}",
                              "DIC_ERROR_SHOP_OPEN_ERROR": "Closed"}})") {}
};

// Nobody can travel to the second place, and what is sold for a while is announced instead.
TEST_F(ItemSourcesTest, ShopsComeAfterTheLastPlace) {
    auto& sources = Build<UIItemSources>(ui, "Sources");
    // Gives the names in the order of the cells. Inactive cells are skipped, since they may be
    // left from an item with more places.
    const auto placesOf = [&](std::uint64_t code) {
        sources.SetUp(*Tables().StackedItemTable.Find(code), false);
        std::vector<std::string> shown;
        for (const auto* place : sources.GetObject().FindAllBelow<UIMaterialLibraryHabitatWarpPoint>())
            if (place->GetObject().IsActive())
                shown.push_back(place->warpPointNameLabel->text);
        return shown;
    };
    // The longer list comes first, so that any of its eight cells still active would show up in
    // the shorter one. The eight equal places are not merged, and the offer marked isFlagShopItem
    // isn't listed.
    EXPECT_EQ(placesOf(2000000002), std::vector<std::string>(8, "Harbour"));
    EXPECT_EQ(placesOf(2000000001), (std::vector<std::string>{"Harbour", "Ridge", "Guild shop"}));
}

TEST_F(ItemSourcesTest, WhatWaitsUnderPresentsIsTold) {
    // Says that presents are waiting before any of them are known. Until they arrive the label has
    // to stay empty.
    PresentModel::Get().ReceivablePresentCount = 3;
    auto& sources = Build<UIItemSources>(ui, "Sources");
    sources.SetUp(*Tables().StackedItemTable.Find(2000000002), false);
    EXPECT_EQ(TextsOf(ui, "presentsLabel"), "");
    const auto present = [](std::uint64_t id, std::uint64_t code, std::uint32_t count) {
        return mail_present_struct{id, "", "", code, count, 0, 0, enum_present_status::unreceived};
    };
    server.sender.A2C_response_presentbox_get_chunk(
        enum_present_request_status::receivable,
        {present(1, 2000000002, 1200), present(2, 2000000001, 5), present(3, 2000000002, 34)});
    // 1200 and 34 of this item make 1,234; the 5 of another item don't count. TextsOf ends each
    // text with a bar.
    EXPECT_EQ(TextsOf(ui, "presentsLabel"), "Waiting for you under Presents: 1,234|");
    sources.SetUp(*Tables().StackedItemTable.Find(2000000003), false);
    EXPECT_EQ(TextsOf(ui, "presentsLabel"), "");
}

// Another part of the shop still has it.
TEST_F(ItemSourcesTest, WhatIsSoldOutWhereItIsOfferedIsTold) {
    // The item is in both tabs, and the tap asks for tab 1. Its limit of 1 is used up there, so
    // tab 2, where nothing has been bought, must not change the message.
    auto& sources = Build<UIItemSources>(ui, "Sources");
    sources.SetUp(*Tables().StackedItemTable.Find(2000000003), false);
    sources.GetObject().FindAllBelow<UIMaterialLibraryHabitatWarpPoint>()[0]->OnTapBuyItem({2000000003, 7, 1, 0});
    server.sender.A2C_response_open_shop(0, {{{1, {{.shopitemcode = 1, .buy_count = 1}}}, {2, {{2}}}}});
    EXPECT_EQ(Told(), "Sold out");
    sources.GetObject().FindAllBelow<UIMaterialLibraryHabitatWarpPoint>()[0]->OnTapBuyItem({2000000003, 7, 1, 0});
    // When the shop can't be opened the player hears the reason for that, and not that the item is
    // sold out.
    server.sender.A2C_response_open_shop(enum_result_state::error_shop_open_error, {});
    EXPECT_EQ(Told(), "Closed");
}

// The shop tells what it still takes.
TEST_F(ItemSourcesTest, WhatIsSoldLaterIsSeenInTheShop) {
    auto& sources = Build<UIItemSources>(ui, "Sources");
    sources.SetUp(*Tables().StackedItemTable.Find(2000000004), false);
    sources.GetObject().FindAllBelow<UIMaterialLibraryHabitatWarpPoint>()[0]->OnTapBuyItem({2000000004, 7, 1, 0});
    // The server names shop item 3 alone, the one that asks for level 30. No purchase can be
    // confirmed for it, so the way leads into the shop itself.
    server.sender.A2C_response_open_shop(0, {{{1, {{3}}}}});
    Wait(0.5f);
    EXPECT_TRUE(IsOpen(WindowIndex::ShopWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::PurchaseConfirmDialog1));
}

// The shop itself shows neither, nor what the player doesn't want to see there.
TEST_F(ItemSourcesTest, WhyTheShopHidesSomethingIsTold) {
    constexpr std::uint64_t kNextCrate = 2000000005, kLastCrate = 2000000006;
    auto& sources = Build<UIItemSources>(ui, "Sources");
    // Taps the offer in shop 7 and answers with how many of shop items 4 and 5 have been bought
    // already. Shop item 6 is there with none.
    const auto buy = [&](std::uint64_t code, std::uint32_t crates, std::uint32_t nextCrates) {
        sources.SetUp(*Tables().StackedItemTable.Find(code), false);
        sources.GetObject().FindAllBelow<UIMaterialLibraryHabitatWarpPoint>()[0]->OnTapBuyItem({code, 7, 1, 0});
        server.sender.A2C_response_open_shop(0, {{{1,
                                                   {{.shopitemcode = 4, .buy_count = crates},
                                                    {.shopitemcode = 5, .buy_count = nextCrates},
                                                    {.shopitemcode = 6}}}}});
        Wait(0.1f);
    };
    // The next crate has a limit of 1 and has been bought once, so it is sold out.
    buy(kNextCrate, 1, 1);
    EXPECT_EQ(Told(), "Sold out");
    // The first crate is bought but the next one isn't, so the last crate names the next one as
    // the step to take.
    buy(kLastCrate, 1, 0);
    EXPECT_EQ(Told(), "First Next Crate");
    // This filter belongs to the shop's own list. Whoever comes from the collection must still be
    // able to buy.
    InventoryFilterModel::Get().PremiumShop.OtherFilter = 1;
    buy(kNextCrate, 1, 0);
    EXPECT_TRUE(HasShown(WindowIndex::PurchaseConfirmDialog1));
    // Nothing is bought yet, so the message has to follow the chain past the next crate down to
    // the first one.
    buy(kLastCrate, 0, 0);
    // Read straight from the dialog, which is still needed for the Ok below.
    EXPECT_EQ(CommonDialogManager::GetInstance()->dialog().m_mainTextLabel->text, std::string("First Crate"));
    Wait(0.3f);
    Press("CommonDialog.Ok");
    EXPECT_TRUE(HasShown(WindowIndex::ShopWindow));
}

// Its other rarities are the same card.
TEST_F(LibraryDetailTest, ACardTellsHowManyWaitUnderPresents) {
    constexpr std::uint64_t kRowansCard = 70'000'000'010, kMirellesCard = 70'000'000'022;
    const auto entry = CharacterLibraryManager::GetInstance()->LibraryModel.GetCharacterLibrary(kRowansCard);
    ASSERT_TRUE(entry);
    UICardLibraryDetailWindow::Open(entry, {entry});
    Wait(0.5f);
    const auto present = [](std::uint64_t id, std::uint64_t code, std::uint32_t count) {
        return mail_present_struct{id, "", "", code, count, 0, 0, enum_present_status::unreceived};
    };
    // The codes 2 and 3 above Rowan's card are the same card in other rarities, so 1 and 2 make 3.
    // The 5 of the other card are left out.
    server.sender.A2C_response_presentbox_get_chunk(
        enum_present_request_status::receivable,
        {present(1, kRowansCard + 2, 1), present(2, kMirellesCard, 5), present(3, kRowansCard + 3, 2)});
    EXPECT_EQ(TextsOf(ui, "presentsLabel"), FormatText(TextOf("DIC_ITEM_WAITS_UNDER_PRESENTS"), 3) + "|");
}

// ---- Who goes along

TEST_F(LibraryDetailTest, TheBestBeastOfItsKindGoesAlong) {
    const auto strong = ItemInventoryModel::Get().GetCharacterFromBase(kMossling);
    // The copy is taken before the level goes up, so it stays behind the original. It needs a
    // serial of its own, because the dictionary is keyed by serial.
    const auto weak = strong->Clone();
    weak->Serial = 900;
    strong->SetLevel(20);
    ItemInventoryModel::Get().CharacterInventoryInfoDic[900] = weak;
    ChooseCompanion(kMossling);
    const auto forms = ui.FindAllBelow<UICharacterRarityCell>();
    ASSERT_EQ(forms.size(), 2u);
    // The library knows rarity 4, but the player's beast isn't there yet, so the tap only brings a
    // message and no request.
    Tap(forms[1]->GetObject());  // he hasn't grown as far
    EXPECT_EQ(Told(), FormatText(TextOf("DIC_CHARACTER_MENU_CUSTOMER_AVATAR_NOT_HAVA_CHARACTER"), 4, "Mossling"));
    Tap(forms[0]->GetObject());
    Wait(0.3f);
    Press("CommonDialog.Yes");
    Wait(0.5f);
    // A single request with the serial of the stronger one: neither the weaker copy nor the
    // refused tap may have sent any.
    EXPECT_EQ(servants, std::vector{strong->Serial});
    EXPECT_EQ(Config::GetGameConfig().CreateFieldServant.value(), 1);  // and is seen
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterLibraryWindow));
}

// Without any characters the choice can't offer a beast, and has to explain how to get one.
TEST_F(LibraryDetailTest, WhoHasNoBeastReadsHowOneJoins) {
    ItemInventoryModel::Get().CharacterInventoryInfoDic.Clear();
    FieldServantSelecter::Choose();
    Wait(0.5f);
    EXPECT_TRUE(IsTextSeen(ui, TextOf("DIC_CHARACTER_SERVANT_NO_BEASTS")));
}

TEST_F(LibraryDetailTest, WhoeverCantWalkForThePlayerSaysWhy) {
    auto& owned = ItemInventoryModel::Get().CharacterInventoryInfoDic;
    // Nobody is owned now, but the library still lists Rowan. If his cell were missing, nothing
    // would be tapped and the message at the end would fail the test.
    owned.Clear();
    FieldAvatarSelecter::Choose();
    Wait(0.5f);
    for (auto* cell : ui.FindAllBelow<UICharacterCell>())
        if (cell->Data && cell->Data->LibraryData->code == kRowan) {
            EXPECT_FALSE(cell->styleExistIcon->IsActive()) << "there's no choice between them";
            Tap(cell->GetObject());
        }
    EXPECT_EQ(Told(), FormatText(TextOf("DIC_WHY_NOT_JOINED"), "Rowan"));
}

TEST_F(LibraryDetailTest, TheWagonStaysWhenTheCompanionDoesnt) {
    GameConfig& config = Config::GetGameConfig();
    config.CreateFieldServant.SetValue(0);
    config.CreateFieldNorwend.SetValue(true);
    // Any answer but 0 is a refusal. The wagon may give way only after a yes, so both settings
    // have to stay as they were.
    refusal = 5;
    ChooseMossling();
    EXPECT_EQ(servants.size(), 1u);
    EXPECT_TRUE(config.CreateFieldNorwend.value());
    EXPECT_EQ(config.CreateFieldServant.value(), 0);
    EXPECT_EQ(Told(), TextOf("DIC_CHARACTER_SERVANT_CHANGE_ERROR"));
}

// However the companion has taken its place.
TEST_F(LibraryDetailTest, TheWagonComesBackAsItWasWhenTheCompanionGoes) {
    GameConfig& config = Config::GetGameConfig();
    // The first two fields are the state to be restored. The others say whether the companion is
    // first switched on in the options, and whether it is switched off there before it is sent
    // away.
    const struct {
        bool hasWagon, hasParts, isByOptions, isHiddenMeanwhile;
    } cases[] = {{true, true, false, false},
                 {true, false, false, false},
                 {false, false, false, false},
                 {true, true, true, false},
                 {true, true, false, true}};
    // Changes a setting through its toggles in the options and not in the configuration, so that
    // whatever hangs on the switch happens too. Told is called to clear any message before the
    // window closes.
    const auto choose = [this](const char* option, std::size_t choice) {
        auto& options = OpenWindow(WindowIndex::OptionMenuWindow).GetObject();
        auto& group = options.FindDescendant(option)->Get<UIOptionSettingToggleGroup>();
        group.SetValue(group.toggles[choice].GroupValue);
        Wait(0.3f);
        Told();
        WindowManager::Close(WindowIndex::OptionMenuWindow);
        Wait(0.5f);
    };
    for (const auto& before : cases) {
        // The distance from the start of the array is the number of the case, 0 to 4, and is
        // printed with a failure.
        SCOPED_TRACE(&before - cases);
        config.CreateFieldServant.SetValue(0);
        config.CreateFieldNorwend.SetValue(true);
        config.CreateNorwendParts.SetValue(before.hasParts);
        // A value left from earlier, which must not decide what comes back at the end of the
        // round.
        config.NorwendBeforeServant.SetValue(2);  // as for whoever has played for long
        // The wagon is on in the configuration at this point, and is put away the way a player
        // would do it.
        if (!before.hasWagon)
            choose("createFieldNorwend", 0);
        if (before.isByOptions) {
            choose("createFieldServant", 1);
            EXPECT_FALSE(config.CreateNorwendParts.value());
        }
        // After the first change the wagon is hidden already. If the second one remembered that as
        // the state before, the wagon would stay away at the end.
        for (int change = 0; change < 2; ++change) {  // the second one takes the place of the first
            ChooseMossling();
            EXPECT_FALSE(config.CreateFieldNorwend.value());
        }
        if (before.isHiddenMeanwhile)
            choose("createFieldServant", 0);
        // Set by hand, because OnServant only answers the request and sends no news about the
        // player himself.
        UserInfoModel::Get().FieldDisplayServantSerial = 1;
        FieldServantSelecter::Choose();
        Wait(0.5f);
        Press("UICharacterLibraryWindow.OnClickNonUseServantButton");
        Wait(0.5f);
        // With the companion gone, wagon and parts have to match the case: for the second one that
        // means the wagon without its parts.
        EXPECT_EQ(config.CreateFieldServant.value(), 0);
        EXPECT_EQ(config.CreateFieldNorwend.value(), before.hasWagon);
        EXPECT_EQ(config.CreateNorwendParts.value(), before.hasParts);
    }
}
