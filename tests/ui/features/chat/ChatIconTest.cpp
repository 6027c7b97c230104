/*
 * Checks which frames and decorations a player may put on his chat icon, and what is sent when he
 * has chosen. The first fixture brings a small table of its own and asks ChatIconSelecter directly
 * for its lists. The second one uses the sample world and goes through the library windows by
 * raising their events, until closing the selecter sends the icon.
 */
#include "engine/Grid.h"
#include "masterdata/IconData.h"
#include "masterdata/lookups/Characters.h"
#include "models/chat/ChatLogModel.h"
#include "models/library/CharacterLibraryModel.h"
#include "protocol/chatmessage_icon_struct.h"
#include "tests/models/character/OwnedCharacters.h"
#include "ui/features/chat/ChatIconSelecter.h"
#include "ui/features/library/UICharacterFrameWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/library/UICharacterRarityWindow.h"
#include "ui/windows/CommonDialog.h"

using Norwend::ChatIconSelecter;
using Norwend::Models::StackItemInventoryInfo;
using Norwend::Network::mission_protocol::chatmessage_icon_struct;

class ChatIconTest : public OwnedCharactersTest {
protected:
    // Three of the items have effectType 400 and ask for the levels 2, 4 and 1; the third has 401
    // and level 0. The character's baseCharacterCode 9 is what the lists are asked for.
    ChatIconTest()
        : OwnedCharactersTest(R"({"CharacterTable": {"60000000001": {"code": 60000000001, "baseCharacterCode": 9}},
              "StackedItemTable": {"8000000001": {"id": 8000000001, "effectType": 400},
                                   "8000000002": {"id": 8000000002, "effectType": 400},
                                   "8000000003": {"id": 8000000003, "effectType": 401},
                                   "8000000004": {"id": 8000000004, "effectType": 400}},
              "PartialData2": {"StackedItemFrameTable": {
                                   "8000000001": {"itemCode": 8000000001, "auxRareLevel": 2},
                                   "8000000002": {"itemCode": 8000000002, "auxRareLevel": 4},
                                   "8000000003": {"itemCode": 8000000003, "auxRareLevel": 0},
                                   "8000000004": {"itemCode": 8000000004, "auxRareLevel": 1}}}})") {
        // The item ending in 4 is left out on purpose: its level 1 would be reached early, so it
        // would show up in the lists if owning it did not count.
        for (const std::uint64_t code : {8000000001, 8000000002, 8000000003})
            owned.StackItemInventoryInfoDic[code] = Shared<StackItemInventoryInfo>::Make(code, 1);
    }
    // Gives the player one more copy of the same character. Its equipment is emptied first, so
    // that the given levels are the only ones that count.
    void Wear(std::uint32_t serial, const std::vector<std::uint32_t>& levels) {
        const auto character = Own(serial, 60000000001);
        character->Equipments.clear();
        for (const std::uint32_t level : levels)
            character->Equipments.emplace_back().auxrarelevel = level;
    }
    using Codes = std::vector<std::uint64_t>;
};

TEST_F(ChatIconTest, FramesAreEarnedByTheWeakestPieceOfTheBestCopy) {
    using enum ChatIconSelecter::SelectType;
    // The frames are in the bag already, but without any copy of the character none is earned.
    EXPECT_EQ(ChatIconSelecter::GetItemList(9, frame), Codes{});
    Wear(1, {3, 2, 5});
    // The weakest of 3, 2 and 5 is 2: enough for the frame that asks for 2, not for the one that
    // asks for 4.
    EXPECT_EQ(ChatIconSelecter::GetItemList(9, frame), Codes{8000000001});
    Wear(2, {4, 4, 4});
    // The second copy has 4 as its weakest, and the better copy decides, so both frames are there.
    // The outer parentheses keep the macro from splitting the list at its comma.
    EXPECT_EQ(ChatIconSelecter::GetItemList(9, frame), (Codes{8000000001, 8000000002}));
    EXPECT_EQ(ChatIconSelecter::GetItemList(9, decoration), Codes{8000000003});
}

struct ChosenIconTest : OwnedCharactersTest {
    ChosenIconTest() : OwnedCharactersTest(kSampleWorld) {
        server.receiver.C2A_request_set_chat_icon.Add(this, &ChosenIconTest::OnIcon);
        for (const std::uint64_t item : {8'000'000'051, 8'000'000'053})
            owned.StackItemInventoryInfoDic[item] = Shared<StackItemInventoryInfo>::Make(item, 1);
        Own(1, kHero);
    }
    void OnIcon(const chatmessage_icon_struct& icon) { chosen = icon; }
    static constexpr std::uint64_t kHero = 60'000'000'103, kWood = 2'000'000'001;
    chatmessage_icon_struct chosen;
};

TEST_F(ChosenIconTest, AFrameBelongsToWhoHasEarnedIt) {
    Norwend::Models::CharacterLibraryModel entries;
    entries.Initialize();
    ChatIconSelecter selecter(OpenWindow<UICharacterLibraryWindow>());
    const auto met = entries.GetCharacterLibrary(600'000'008);
    // Set by hand, so that the entry counts as met without a history in the library.
    met->HasAnyOpenedRarity = true;
    selecter.OnClickLibraryCell(met);
    Wait(0.5f);
    WindowManager::GetWindow<UICharacterRarityWindow>()->OnTapCell.Raise(
        Norwend::Zoz::CharacterTableHelper::GetCharacterData(kHero));
    Wait(0.5f);
    // The dialog's button is taken by its place, the first child of the table, so the order of the
    // buttons matters here.
    Tap(*scene.FindAll<CommonDialog>().front()->m_poolBtnTable->ChildList().front());
    Wait(0.5f);
    WindowManager::GetWindow<UICharacterFrameWindow>()->OnTapCell.Raise(8'000'000'051);
    Wait(0.5f);
    selecter.OnClickLibraryCell(entries.GetCharacterLibrary(kWood));  // he has closed all lists
    selecter.OnClose();
    // The code is checked too, so that a frame of 0 speaks of an icon that has really been sent.
    // The frame was chosen for the hero and must not go along to the entry picked after him.
    EXPECT_NE(chosen.code, 0u);
    EXPECT_EQ(chosen.frame, 0u);
}
