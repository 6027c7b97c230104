/*
 * Drives the character library window by tapping cells and pressing buttons, then checks which
 * windows stay open and what reaches ChatLogModel and InventoryFilterModel. Tests prepare library
 * entries and inventory first, open the window either alone or wired to a ChatIconSelecter, and
 * wait after input before looking at the result. The models are reached through static accessors,
 * so a test and the windows it drives work on the same state.
 */
#include "masterdata/GENDER.h"
#include "masterdata/IconData.h"
#include "masterdata/LibraryData.h"
#include "masterdata/lookups/Characters.h"
#include "models/chat/ChatLogModel.h"
#include "models/inventory/InventoryFilterModel.h"
#include "models/library/CharacterLibraryManager.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "tests/core/TestFolder.h"
#include "tests/masterdata/MasterDataTest.h"
#include "tests/ui/windows/WindowGame.h"
#include "ui/features/chat/ChatIconSelecter.h"
#include "ui/features/library/UICharacterFrameWindow.h"
#include "ui/features/library/UICharacterLibraryWindow.h"
#include "ui/features/library/UICharacterRarityWindow.h"

using Norwend::ChatIconSelecter;
using Norwend::Models::ChatLogModel;
using Norwend::Models::InventoryFilterModel;
using Norwend::Models::ItemInventoryModel;
using Norwend::Models::StackItemInventoryInfo;

class LibraryWindowTest : public WindowGame {
protected:
    using Manager = Norwend::Zoz::CharacterLibraryManager;
    using Category = UICharacterLibraryWindow::LibraryCategory;
    static constexpr std::uint64_t kTraveller = 600000001, kRowan = 600000002;

    // Members are initialised before this body runs, so the folder and the master data already
    // exist when the manager is initialised. Installing a new manager keeps rarities opened in one
    // test out of the next.
    LibraryWindowTest() {
        Manager::SetInstance(Shared<Manager>::Make());
        Manager::GetInstance()->InitializeManager();
        // A reference into the library itself, so the writes below change the entry the window
        // will show. Rowan is the only one opened here; the traveller stays unopened until a test
        // opens him.
        auto& rowan = *Manager::GetInstance()->LibraryModel.GetCharacterLibrary(kRowan);
        rowan.HasAnyOpenedRarity = true;
        rowan.OpenedRarity = 4;
    }
    // As the chat opens it.
    void OpenChooser() {
        auto& window = OpenWindow<UICharacterLibraryWindow>();
        // The chooser comes before the hooks because both take its raw pointer. The fixture keeps
        // ownership.
        chooser = std::make_unique<ChatIconSelecter>(window);
        window.OnTapCell.Add(chooser.get(), &ChatIconSelecter::OnClickLibraryCell);
        window.ActionOnClose = {chooser.get(), [this](WindowBase&) { chooser->OnClose(); }};
        chooser->Setup();
        Wait(0.2f);
    }
    // Taps each cell whose code matches. An unknown code taps nothing and still waits, so a
    // mistake shows up only in the expectations that follow.
    void TapEntry(std::uint64_t code) {
        for (auto* cell : ui.FindAllBelow<UICharacterCell>())
            if (cell->Data->LibraryData->code == code)
                Tap(cell->GetObject());
        Wait(0.5f);
    }

    // Declaration order matters: the folder is made before the data and destroyed after it.
    const TestFolder folder;
    const MasterData data{kSampleWorld};
    std::unique_ptr<ChatIconSelecter> chooser;
};

TEST_F(LibraryWindowTest, AHeroWithAFrameBecomesTheChatIcon) {
    constexpr std::uint64_t kOakFrame = 8000000051;
    ItemInventoryModel::Get().StackItemInventoryInfoDic[kOakFrame] = Shared<StackItemInventoryInfo>::Make(kOakFrame, 1);
    OpenChooser();
    EXPECT_EQ(ui.FindAllBelow<UICharacterCell>().size(), 4u);  // humans
    TapEntry(kTraveller);                                      // whom he hasn't met
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterRarityWindow));
    Press("CommonDialog.Ok");
    Wait(0.5f);
    TapEntry(kRowan);
    Press("UICharacterRarityCell.OnClickMe");  // he looks otherwise once he has grown
    Wait(0.5f);
    // An assertion rather than an expectation, because the next line indexes cell 1 and must not
    // run with fewer. Cell 0 is the choice of no frame, cell 1 the oak frame added above.
    ASSERT_EQ(ui.FindAllBelow<UICharacterFrameCell>().size(), 2u);  // and none
    Tap(ui.FindAllBelow<UICharacterFrameCell>()[1]->GetObject());
    Wait(0.5f);
    for (const auto index :
         {WindowIndex::CharacterFrameWindow, WindowIndex::CharacterRarityWindow, WindowIndex::CharacterLibraryWindow})
        EXPECT_FALSE(IsOpen(index));
    EXPECT_NE(ChatLogModel::Get().SelfIconData.code, 0u);
    EXPECT_EQ(ChatLogModel::Get().SelfIconData.frame, kOakFrame);
}

TEST_F(LibraryWindowTest, APlayersOwnPictureIsOfTheGenderThatSheHasChosen) {
    using Norwend::Network::mission_protocol::enum_avatar_index;
    constexpr std::uint64_t kForm = 60000000103;
    Norwend::Network::mission_protocol::characterinformation_struct self{.serial = 900, .code = kForm};
    // One past the gender index, so that slot is the last one and the write below stays in range.
    self.avatar.resize(enum_avatar_index::gender + 1);
    self.avatar[enum_avatar_index::gender] = static_cast<std::uint32_t>(NorwendData::GENDER::FEMALE);
    ItemInventoryModel::Get().CharacterInventoryInfoDic[self.serial] =
        std::make_shared<Norwend::Models::CharacterInventoryInfo>(self);
    auto& entry = *Manager::GetInstance()->LibraryModel.GetCharacterLibrary(kTraveller);
    entry.HasAnyOpenedRarity = true;
    entry.OpenedRarity = 5;
    OpenChooser();
    TapEntry(kTraveller);
    // No frame is picked in this test: choosing the rarity alone has to close the library and set
    // the icon.
    Press("UICharacterRarityCell.OnClickMe");
    Wait(0.5f);
    const auto iconOf = [](NorwendData::GENDER gender) {
        const auto row = Norwend::Zoz::CharacterTableHelper::GetCharacterData(kForm, gender);
        return NorwendData::OrEmpty(NorwendData::INorwendItemData(*row).Icon).code;
    };
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterLibraryWindow));
    EXPECT_EQ(ChatLogModel::Get().SelfIconData.code, iconOf(NorwendData::GENDER::FEMALE));
    // Without this, the check above would also pass if both genders shared one icon, and would
    // prove nothing about the choice.
    EXPECT_NE(ChatLogModel::Get().SelfIconData.code, iconOf(NorwendData::GENDER::UNKNOWN));
}

TEST_F(LibraryWindowTest, EachPageShowsItsPicturesWholeOnAnyScreen) {
    auto& window = OpenWindow<UICharacterLibraryWindow>();
    // The pages are listed by hand, so a new category is covered only once it is added here. The
    // number in the message tells which page failed.
    for (const Category page : {Category::Hero, Category::Beast, Category::Npc, Category::Equipment, Category::Material,
                                Category::Boss, Category::Card}) {
        window.Setup(page);
        ExpectReadableAnywhere(window.GetObject(), "page " + std::to_string(static_cast<int>(page)));
    }
}

TEST_F(LibraryWindowTest, EquipmentIsFiltered) {
    OpenChooser();
    const auto window = WindowManager::GetWindow<UICharacterLibraryWindow>();
    window->Setup(Category::Equipment);
    Wait(0.2f);
    // The unfiltered count, taken after the page has settled; the later counts are compared with
    // it.
    const auto all = ui.FindAllBelow<UICharacterCell>().size();
    // Opens the filter and presses the acquisition type, which leaves a choice pending. The model
    // should change only on OK.
    const auto openFilter = [&] {
        Press("UICharacterLibraryWindow.OnClickEquipmentFilter");
        Wait(0.5f);
        Press("UILibraryEquipmentFilter.OnClickAcquisitionType");
    };
    openFilter();
    Press("UILibraryFilterWindow.OnClickClose");
    EXPECT_EQ(Told(), "Save your changes?");  // nobody has said yes
    EXPECT_FALSE(InventoryFilterModel::Get().LibraryEquipment.AcquisitionFilter);
    openFilter();
    Press("UILibraryFilterWindow.OnClickOK");
    Wait(0.2f);
    EXPECT_TRUE(InventoryFilterModel::Get().LibraryEquipment.AcquisitionFilter);
    // Strictly fewer, so the sample world must hold equipment that this filter leaves out.
    EXPECT_LT(ui.FindAllBelow<UICharacterCell>().size(), all);
    // This run starts with a saved filter and presses the type again, so the reset has to clear
    // whatever is set before OK stores it.
    openFilter();
    Press("UILibraryFilterWindow.OnClickReset");
    Press("UILibraryFilterWindow.OnClickOK");
    Wait(0.2f);
    EXPECT_FALSE(InventoryFilterModel::Get().LibraryEquipment.IsFiltering());
    EXPECT_EQ(ui.FindAllBelow<UICharacterCell>().size(), all);
}

// Their other styles have no page of their own.
TEST_F(LibraryWindowTest, AHeroIsCountedOnce) {
    auto& window = OpenWindow<UICharacterLibraryWindow>();
    window.Setup(Category::Hero);
    const auto& text = window.GetObject().FindDescendant("progressLabel")->Get<Label>().text;
    // The 1 is Rowan, opened in the constructor. Counting styles separately would raise the 10.
    EXPECT_EQ(text, "1 of 10 heroes have joined you. Ring the Summoning Bell to meet the others.");
}
