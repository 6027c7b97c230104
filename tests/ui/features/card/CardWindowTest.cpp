/*
 * Runs the card window against a small server built into the fixture: its handlers receive the
 * client's requests, note what was sent and answer at once from the fixture's inventory. `result`
 * decides how they answer, 0 for success and an error state for refusal, and has to be set before
 * the press that triggers the request. The tests find cards by serial, through the search field
 * and the cells of the list, and then compare the window, the item model and the recorded request.
 */
#include "engine/InputField.h"
#include "engine/ScrollView.h"
#include "engine/Toggle.h"
#include "localworld/SampleInventory.h"
#include "masterdata/TextOf.h"
#include "models/formation/BattleFormationModel.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/card/CardWindow.h"
#include "ui/features/card/UICardFormationSelectSlot.h"
#include "ui/features/card/UICardFormationSlotsContainer.h"
#include "ui/features/card/UICardLevelUp.h"
#include "ui/features/card/UICardListCell.h"
#include "ui/features/character/UILevelUpMaterialInfoCell.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;

// Somebody with the cards of the sample world: three of each kind, one behind the other.
class CardWindowTest : public ServerGame {
protected:
    using Serials = std::vector<std::uint32_t>;
    // The inventory flag has one bit for each inventory type, so several kinds can be joined with
    // `|`.
    static constexpr std::uint32_t kCards = 1u << enum_inventory_type::card, kItems = 1u << enum_inventory_type::stack;

    // The handlers are added before anything is sent or opened, so that no request goes unheard.
    // Inventory and decks are told before the window opens, which therefore finds its cards from
    // the beginning.
    CardWindowTest() : ServerGame(kSampleWorld), inventory(LocalWorld::SampleInventory()) {
        server.receiver.C2A_request_inventory.Add(this, &CardWindowTest::TellInventory);
        server.receiver.C2A_request_card_exp.Add(this, &CardWindowTest::OnExp);
        server.receiver.C2A_request_card_refine.Add(this, &CardWindowTest::OnRefine);
        server.receiver.C2A_request_sellitem.Add(this, &CardWindowTest::OnSell);
        server.receiver.C2A_request_update_card_formation.Add(this, &CardWindowTest::OnDeck);
        server.receiver.C2A_request_formation_card_information.Add(this, &CardWindowTest::OnAskedForDecks);
        TellInventory(kCards | kItems);
        server.sender.A2C_response_formation_card_information({});
        OpenWindow(WindowIndex::CardWindow);
        window = WindowManager::GetWindow<CardWindow>();
    }
    // Serves both as the answer to a request and as a push from a test. The flag says which kinds
    // the message is about, so a test can renew the cards alone.
    void TellInventory(std::uint32_t flag) {
        inventory.flag = flag;
        server.sender.A2C_response_inventory(inventory);
    }
    // Serials of the sample cards start at 1 and follow their order, so serial 4 is at index 3.
    // The card is a copy: the experience goes into the answer, not into the fixture's inventory. A
    // refusal carries the raised card too, and the client must not take it over.
    void OnExp(std::uint32_t serial, const std::vector<stack_item_struct>& items) {
        ++asked;
        auto card = inventory.card.cards.at(serial - 1);
        card.level.expericence = 100;
        if (!isSilent)
            server.sender.A2C_response_card_exp(result, items, card);
    }
    void OnRefine(std::uint32_t serial, const Serials& materials) {
        ++asked;
        used = materials;
        server.sender.A2C_response_card_refine(result, inventory.card.cards.at(serial - 1));
    }
    // The serials are kept in the order in which the client sent them. The removal follows as a
    // separate update and only after a success. The fixture's own inventory keeps the sold cards,
    // so telling it again would bring them back.
    void OnSell(std::uint32_t state, const std::vector<serial_item_struct>& things) {
        ++asked;
        used.clear();
        for (const auto& thing : things)
            used.push_back(thing.serial);
        server.sender.A2C_response_sellitem(result, state, things, {}, {});
        if (!result)
            server.sender.A2C_update_inventory({}, things);
    }
    // Only the first deck sent is kept; at() throws if the client sends none.
    void OnDeck(const std::vector<formation_card_struct>& decks) {
        deck = decks.at(0);
        server.sender.A2C_response_update_card_formation(result);
    }

    // The answer is fixed, whatever was saved before: deck 1 with card 4 in the first of four
    // places. A deck that is asked for again after a refusal therefore still has that card.
    void OnAskedForDecks() { server.sender.A2C_response_formation_card_information({{1, 0, {4, 0, 0, 0}}}); }

    void Search(const std::string& name) {
        auto* field = window->GetObject().FindDescendant("nameSearchField")->Find<InputField>();
        field->SetValue(name);
        Wait(0.2f);
    }
    // Gives the cards that have a cell now, in the order of the list, so a search still in the
    // field narrows the result.
    Serials Listed() {
        Serials serials;
        for (const auto* cell : window->Cells())
            serials.push_back(cell->CardSerial());
        return serials;
    }
    void TapCardOf(const std::string& name, std::uint32_t serial) {
        Search(name);
        TapCard(serial);
    }
    void OpenTab(CardWindow::CardTab tab) {
        Tap(window->GetTabToggle(tab)->GetObject());
        Wait(0.2f);
    }
    // Leaves the loop with the tap, as a tap may change the cells that are being walked. A card
    // without a cell makes the test fail by name instead of passing silently.
    void TapCard(std::uint32_t serial) {
        for (auto* cell : window->Cells())
            if (cell->CardSerial() == serial)
                return Tap(cell->GetObject());
        ADD_FAILURE() << "no card " << serial;
    }
    Serials Marked() {
        Serials serials;
        for (const auto* cell : window->Cells())
            if (cell->toggleFlame->IsActive())
                serials.push_back(cell->CardSerial());
        return serials;
    }
    // Reads the model and not the window, so it also works after the window has been closed.
    std::uint32_t LevelOf(std::uint32_t serial) { return ItemInventoryModel::Get().GetCardInfo(serial)->Level(); }

    inventory_struct inventory;
    Ref<CardWindow> window;
    std::uint32_t result = 0;
    int asked = 0;
    Serials used;
    // Holds back the answer to an experience request, which lets a test act while the request is
    // still open.
    bool isSilent = false;
    formation_card_struct deck;
};

TEST_F(CardWindowTest, EveryTabCanBeReadAndPressed) {
    using enum CardWindow::CardTab;
    // A wide screen of 16:9 and a narrow one of 4:3, since a layout that fits one may overlap or
    // cut off on the other.
    for (const Vector2 screen : {Vector2{1920, 1080}, {1440, 1080}}) {
        Display::SetSize(screen);
        for (const auto tab : {Status, LevelUp, Refine, Formation}) {
            OpenTab(tab);
            ExpectReadable(window->GetObject());
        }
        // Picking a card for a place changes the formation tab, so it is checked as a state of its
        // own. Going back to Status afterwards lets the next size start from the same tab.
        Tap(window->formationView->GetObject().FindAllBelow<UICardFormationSlotCell>()[0]->GetObject());
        ExpectReadable(window->GetObject(), "filling a place");
        OpenTab(Status);
    }
}

TEST_F(CardWindowTest, ANewInventoryLeavesTheListWhereItIs) {
    auto* list = window->Cells()[0]->GetObject().FindAbove<ScrollView>();
    // Goes to the far end of the list. If the new inventory sent it back to the top, both the
    // listed cells and the drag amount would differ; 0.9 leaves room for small shifts.
    list->SetDragAmount(0, 1, true);
    Wait(0.2f);
    const Serials last = Listed();
    TellInventory(kCards);
    Wait(0.2f);
    EXPECT_EQ(Listed(), last);
    EXPECT_GT(list->DragAmount().y, 0.9f);
}

TEST_F(CardWindowTest, TheFirstTapTurnsTheListRound) {
    const Serials before = Listed();
    Press("CardWindow.descButton");
    Wait(0.2f);
    EXPECT_NE(Listed(), before);
    Press("CardWindow.ascButton");
    Wait(0.2f);
    EXPECT_EQ(Listed(), before);
}

// Serial 4 is the first of three Rowans with three stars, and has no experience yet.
TEST_F(CardWindowTest, ItemsGoOnceAndRaiseTheLevel) {
    TapCardOf("Rowan", 4);
    OpenTab(CardWindow::CardTab::LevelUp);
    const auto add = [&] {
        auto* row = window->levelUpView->GetObject().FindAllBelow<UILevelUpMaterialInfoCell>().back();
        ByName::Call(row->GetObject(), "UILevelUpMaterialInfoCell.OnClickIncreaseSellCount");
    };
    // One item is added once. It must still be chosen after the refusal, because the second
    // confirm sends without adding it again.
    add();
    result = enum_result_state::error_invalid;
    Press("UICardLevelUp.OnClickConfirm");
    EXPECT_NE(Told(), "");
    EXPECT_EQ(LevelOf(4), 1u);

    result = 0;
    isSilent = true;  // the answer takes its time
    Press("UICardLevelUp.OnClickConfirm");
    // Pressed again while the first answer is outstanding. `asked` stays at 2, one for the refused
    // request and one for the silent one, so the items cannot be spent twice.
    Call("UICardLevelUp.OnClickConfirm");
    EXPECT_EQ(asked, 2);
    window->Close();  // and nobody looks any more
    Wait(0.5f);
    // The late answer is sent by hand. Its 100 experience lift the card from level 1 to 2 although
    // the window is closed, so the model has to take the answer by itself.
    auto card = inventory.card.cards.at(3);
    card.level.expericence = 100;
    server.sender.A2C_response_card_exp(0, {}, card);
    EXPECT_EQ(LevelOf(4), 2u);
}

TEST_F(CardWindowTest, WhatIsUsedUpIsOfferedNoMore) {
    OpenTab(CardWindow::CardTab::LevelUp);
    const auto offered = [&] { return window->levelUpView->GetObject().FindAllBelow<UILevelUpMaterialInfoCell>(); };
    const auto before = offered().size();
    inventory_struct change;
    change.flag = kItems;
    // An amount of 0 for the last item offered means that it is used up, and exactly one row has
    // to go.
    change.stackitem.stackitems = {{offered().back()->ItemCode(), 0}};
    server.sender.A2C_update_inventory(change, {});
    EXPECT_EQ(offered().size(), before - 1);
}

TEST_F(CardWindowTest, ARefinedCardTakesOthersInTheirOrder) {
    TapCardOf("Rowan", 4);
    OpenTab(CardWindow::CardTab::Refine);
    Press("UICardRefine.OnClickRefine");
    Wait(0.2f);
    // After these taps only 5 is left: 6 was chosen and taken back, and 7 was not accepted.
    // Tapping 6 once more puts it behind 5, which is the order {5, 6} that the request must have.
    for (const std::uint32_t serial : {6u, 5u, 7u, 6u})  // the last one is taken back; 7 has a higher rarity
        TapCardOf("Rowan", serial);
    TapCardOf("Rowan", 6);
    result = enum_result_state::error_invalid;
    const auto refine = [&] {
        Press("UICardRefine.OnClickDecideMaterials");
        Wait(0.5f);
        Press("UICardConfirmDialog.OnClickOk");
        Wait(0.5f);
    };
    refine();
    EXPECT_EQ(Told(), Norwend::Zoz::TextOf("DIC_CARD_REFINE_ERROR"));
    result = 0;
    // No card is tapped in between, so the refusal must have left the chosen materials as they
    // were.
    refine();  // with the same cards
    EXPECT_EQ(used, (Serials{5, 6}));
    EXPECT_TRUE(IsOpen(WindowIndex::CardRefineResult));
    EXPECT_EQ(window->refineView->mode(), UICardRefine::Mode::SelectTarget);
}

TEST_F(CardWindowTest, SoldCardsAreGone) {
    Press("CardWindow.OnTapSellButton");
    Search("Corvin");
    const Serials corvins = Listed();
    ASSERT_EQ(corvins.size(), 6u);
    // Chosen out of the list's order on purpose: the request has to follow the taps, 2, 0, 1. The
    // search for the name stays in force, so three of the six are left in the list at the end.
    for (const std::size_t i : {2, 0, 1})
        TapCard(corvins[i]);
    Press("UICardSell.OnTapSell");
    Wait(0.5f);
    Press("UICardSellConfirmWindow.OnClickConfirm");
    Wait(0.5f);
    EXPECT_EQ(used, (Serials{corvins[2], corvins[0], corvins[1]}));
    EXPECT_FALSE(IsOpen(WindowIndex::UICardSellConfirmWindow));
    EXPECT_FALSE(window->IsCardSellMode());
    EXPECT_EQ(Listed().size(), 3u);
}

TEST_F(CardWindowTest, ASaleBeginsWithNothing) {
    Search("Corvin");
    const Serials corvins = Listed();
    Press("CardWindow.OnTapSellButton");
    TapCard(corvins[0]);
    Press("CardWindow.OnTapSellButton");  // back
    Press("CardWindow.OnTapSellButton");
    // The first card was marked in the sale that was given up. Beginning again must forget it, or
    // it would be sold along with the second one.
    EXPECT_EQ(Marked(), Serials());
    TapCard(corvins[1]);
    EXPECT_EQ(Marked(), (Serials{corvins[1]}));
    Press("UICardSell.OnTapSell");
    Wait(0.5f);
    Press("UICardSellConfirmWindow.OnClickConfirm");
    EXPECT_EQ(used, (Serials{corvins[1]}));
}

TEST_F(CardWindowTest, TheCardForAPlaceIsMarked) {
    TapCardOf("Rowan", 4);
    EXPECT_EQ(Marked(), (Serials{4}));
    OpenTab(CardWindow::CardTab::Formation);
    Tap(window->formationView->GetObject().FindAllBelow<UICardFormationSlotCell>()[1]->GetObject());
    Wait(0.2f);
    // Card 4 was marked as the one looked at in another tab. Choosing for a place starts without
    // that mark, and then only the card tapped for the place has one.
    EXPECT_EQ(Marked(), Serials());
    TapCard(5);
    EXPECT_EQ(Marked(), (Serials{5}));
}

TEST_F(CardWindowTest, AFingerTurnsToTheNextDeck) {
    OpenTab(CardWindow::CardTab::Formation);
    auto& decks = *window->formationView;
    EXPECT_EQ(decks.SelectedTeamFormationID(), 1u);
    // The finger starts on a place of the deck, where a tap would begin editing. The movement has
    // to win: ten steps of 50 make 500 to the left, with a frame after each, so the next deck
    // comes and no place is opened.
    const Rect place = PlaceOf(decks.GetObject().FindAllBelow<UICardFormationSlotCell>()[3]->GetObject());
    const Vector2 middle{place.x + place.width / 2, place.y + place.height / 2};
    Input::TouchBegins(0, middle);
    Frames();
    for (int step = 1; step <= 10; ++step) {
        Input::TouchMoves(0, middle - Vector2{50.0f * static_cast<float>(step), 0});
        Frames();
    }
    Input::TouchEnds(0);
    Wait(1);
    EXPECT_EQ(decks.SelectedTeamFormationID(), 2u);
    EXPECT_FALSE(decks.IsEditing());
}

TEST_F(CardWindowTest, ADeckKeepsItsCardsWhenTheInventoryIsNew) {
    OpenTab(CardWindow::CardTab::Formation);
    auto& deckView = *window->formationView;
    Tap(deckView.GetObject().FindAllBelow<UICardFormationSlotCell>()[1]->GetObject());
    Wait(0.2f);
    TapCardOf("Rowan", 4);
    // The inventory arrives after the card was put in but before the choice is confirmed. The
    // unsaved choice must survive it, as the request below shows.
    TellInventory(kCards);
    Press("UICardFormationSelectSlot.OnTapChangeDecide");
    EXPECT_EQ(deck.sub_card_serials, (Serials{4, 0, 0, 0}));
    const auto strength = deckView.Info()->GetTotalAddParameter().PAtk;
    // Changes the fixture's own card this time, so the next inventory holds a stronger one. The
    // deck has to count its strength from the new data and not from the card it was filled with.
    inventory.card.cards.at(3).level.expericence = 10'000;
    TellInventory(kCards);
    EXPECT_GT(deckView.Info()->GetTotalAddParameter().PAtk, strength);

    // What the server refuses is as before.
    result = enum_result_state::error_invalid;
    Press("UICardFormationSelectSlot.OnTapAllRemove");
    EXPECT_NE(Told(), "");
    EXPECT_TRUE(deckView.Info()->IsUsing(4));
}
