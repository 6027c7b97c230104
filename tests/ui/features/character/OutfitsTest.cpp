/*
 * Checks the outfits page of the character window and the windows around it: trying on from the
 * shop, renaming, choosing a style, voices and the window for somebody who joins. The constructor
 * fills the client's inventory and looks up rowan, whom many of the tests then dress. Requests to
 * wear or rename go into worn and names without an answer; a test sends the answer or a new record
 * when it wants one, so the state in between can be checked, too. Where the shop is involved, the
 * tests follow which window comes back when another is closed.
 */
#include "characters/parts/WeaponController.h"
#include "core/Utility.h"
#include "core/constants/UserFlagKey.h"
#include "devtools/GalleryWorld.h"
#include "engine/Button.h"
#include "engine/Camera.h"
#include "engine/InputField.h"
#include "engine/KeyCode.h"
#include "engine/Panel.h"
#include "engine/ScrollView.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "engine/WidgetBounds.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PlayVoiceData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Shops.h"
#include "masterdata/lookups/Voices.h"
#include "models/library/CharacterLibraryManager.h"
#include "models/login/UserFlagModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/characterinformation_struct.h"
#include "protocol/enum_avatar_index.h"
#include "protocol/enum_inventory_type.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_player_information_struct.h"
#include "protocol/flag_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "tests/ui/WhatIsSeen.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/CostumeCell.h"
#include "ui/features/character/UICharacterChangeNameWindow.h"
#include "ui/features/character/UICharacterJoinDetailWindow.h"
#include "ui/features/character/UICharacterStats.h"
#include "ui/features/character/UIPlayVoiceWindow.h"
#include "ui/features/character/UISelectCharacterStyle.h"
#include "ui/features/hud/UIUserInformationCharacterWindow.h"
#include "ui/features/shop/UIPurchaseConfirmDialog.h"
#include "ui/features/skill/UISkillIconButton.h"
#include "ui/widgets/UIAvatarComponent.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "ui/windows/WayBack.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::CharacterLibraryManager;
using Norwend::Zoz::TextOf;

// What a character wears, what it is called and what it says.
class OutfitsTest : public ServerGame {
protected:
    // This is a base code, by which the constructor finds the character, while requests and
    // records use his serial and item code.
    static constexpr std::uint64_t kRowan = 600000002, kFestivalDress = 41000000202, kWinterCoat = 41000000203,
                                   kCaptainsCoat = 41000000104;  // the third one of the player's own hero

    // The inventory has to be filled before rowan is looked up in it. The flag makes the festival
    // dress owned; the winter coat stays unowned, which several tests rely on.
    OutfitsTest() : ServerGame(kSampleWorld) {
        ui.Add<UIModelViewManager>();
        GalleryWorld::GiveSomeOfAll();
        UserFlagModel::UpdateBit(UserFlagKey::CategoryPremiumCostume, 1, 0, true);  // the festival dress
        rowan = ItemInventoryModel::Get().GetCharacterFromBase(kRowan);
        server.receiver.C2A_request_costume_equip.Add(this, &OutfitsTest::OnWear);
        server.receiver.C2A_request_change_character_name.Add(this, &OutfitsTest::OnRename);
    }
    void OpenOutfits() {
        WindowManager::ShowCharacterWindow(
            [this](CharacterWindow& opened) { opened.ShowCharacterOutfitViewFromOutside(rowan, {}, 0); });
        Wait(0.8f);
    }
    // Goes the player's way: the shop, the purchase question for one costume, and from there the
    // dressing room. The costume has to be in the shop's line-up, as the question is built from
    // its entry there.
    void TryOnInShop(std::uint64_t costume = kWinterCoat) {
        OpenWindow(WindowIndex::ShopWindow);
        WindowManager::CreateAndOpen<UIPurchaseConfirmDialog>(
            WindowIndex::PurchaseConfirmDialog1, {}, [=](UIPurchaseConfirmDialog& question) {
                question.SetUp(Norwend::Zoz::ShopTabLineUpItemTableHelper::GetByItemCode(costume), 0);
            });
        Press("UIPurchaseConfirmDialog.OnClickDressRoomButton");
        Wait(0.8f);
    }
    // Searches again on every call, so a test needn't hold on to a cell that the window may have
    // replaced. A costume that isn't there ends the test with an exception instead of a null
    // pointer.
    UIPremiumCostumeCell& Costume(std::uint64_t code) {
        for (auto* cell : ui.FindAllBelow<UIPremiumCostumeCell>())
            if (cell->Code() == code)
                return *cell;
        throw std::runtime_error("It isn't offered");
    }
    bool CanWear() { return ui.FindDescendant("confirmWearButton")->Get<Button>().IsClickable(); }
    void Tell(const characterinformation_struct& record) {
        inventory_struct inventory;
        inventory.flag = 1 << enum_inventory_type::character;
        inventory.character.characters = {record};
        server.sender.A2C_update_inventory(inventory, {});
        Frames(2);
    }
    void OnWear(std::uint32_t serial, std::uint64_t costume) { worn.push_back({serial, costume}); }
    void OnRename(std::uint32_t serial, const std::string& name) { names.push_back({serial, name}); }

    Shared<CharacterInventoryInfo> rowan;
    std::vector<std::pair<std::uint32_t, std::uint64_t>> worn;
    std::vector<std::pair<std::uint32_t, std::string>> names;
};

TEST_F(OutfitsTest, OnlyWhatIsOwnedCanBeWorn) {
    OpenOutfits();
    const auto cells = ui.FindAllBelow<CostumeCell>();
    ASSERT_EQ(cells.size(), 5u);  // two costumes, three rarities
    // Nothing has been chosen yet. Choosing alone isn't enough either: the winter coat gets
    // selected but isn't owned, and only the festival dress makes the button clickable.
    EXPECT_FALSE(CanWear());
    Tap(Costume(kWinterCoat).GetObject());
    EXPECT_TRUE(Costume(kWinterCoat).IsSelected());
    EXPECT_FALSE(CanWear());
    Costume(kFestivalDress).OnClickSelected();
    EXPECT_FALSE(Costume(kWinterCoat).IsSelected());
    EXPECT_TRUE(CanWear());
}

TEST_F(OutfitsTest, TheBackKeyLeadsToThePageBefore) {
    // The Escape key leads back through this listener. From the outfits it takes two steps to
    // close the window if the stats page came before, but just one if the outfits were opened
    // directly.
    scene.Root().Add<UIAndroidBackEventListener>();
    const auto goBack = [this] {
        Input::KeyGoesDown(KeyCode::Escape);
        Wait(0.3f);
        Input::KeyGoesUp(KeyCode::Escape);
        Wait(0.5f);
    };
    WindowManager::ShowCharacterWindow([](CharacterWindow& opened) { opened.ToggleToStatsTab(); });
    Wait(0.8f);
    Press("CharacterWindow.OnClickOutfit");
    Wait(0.8f);
    goBack();
    ASSERT_TRUE(IsOpen(WindowIndex::CharacterWindow));
    EXPECT_EQ(WindowManager::GetWindow<CharacterWindow>()->CurrentTab(), CharacterWindow::Tab::States);
    goBack();
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
    OpenOutfits();  // from elsewhere, such as the shop, where he tries something on
    goBack();
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterWindow));
}

// The shop to which one costume leads sells the others, too.
TEST_F(OutfitsTest, WhateverHasBeenBoughtInTheShopCanBeWorn) {
    OpenOutfits();
    Costume(kWinterCoat).OnClickSelected();
    ASSERT_FALSE(CanWear());
    auto& shop = OpenWindow(WindowIndex::ShopWindow);
    // The value 0b11 keeps bit 0, the festival dress, and adds bit 1, the winter coat. It arrives
    // while the shop is open, so the coat selected before has to lose its lock without being
    // chosen again.
    server.sender.A2C_request_flag(UserFlagModel::KeyToCategory(UserFlagKey::CategoryPremiumCostume), {{1, 0b11}});
    shop.Close();
    Wait(0.5f);
    EXPECT_TRUE(Costume(kWinterCoat).IsSelected());
    EXPECT_FALSE(Costume(kWinterCoat).disabledGroup->IsActive());
    EXPECT_TRUE(CanWear());
}

TEST_F(OutfitsTest, WhoeverTriesOnWhatTheShopSellsComesBackToItsQuestion) {
    CharacterLibraryManager::SetInstance(Shared<CharacterLibraryManager>::Make());
    CharacterLibraryManager::GetInstance()->InitializeManager();
    TryOnInShop();
    EXPECT_TRUE(Costume(kWinterCoat).IsSelected());
    EXPECT_FALSE(IsOpen(WindowIndex::ShopWindow) || IsOpen(WindowIndex::PurchaseConfirmDialog1));
    Press("CharacterWindow.switchLibraryButton");  // a look at the collection changes nothing
    Wait(0.8f);
    Press("UICharacterLibraryDetailWindow.OnClickClose");
    Wait(0.8f);
    EXPECT_TRUE(Costume(kWinterCoat).IsSelected());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    // Closing the window leads back to where the try-on began: the shop with its question still
    // open, and not the game menu.
    EXPECT_TRUE(IsOpen(WindowIndex::ShopWindow) && IsOpen(WindowIndex::PurchaseConfirmDialog1));
    EXPECT_FALSE(IsOpen(WindowIndex::GameMenu));
}

TEST_F(OutfitsTest, WhatIsTriedOnInTheShopLiesInView) {
    Display::SetSize({540, 1170});
    TryOnInShop(kCaptainsCoat);
    const auto& cell = Costume(kCaptainsCoat).GetObject();
    const auto& view = *cell.FindAbove<ScrollView>();
    // The cell is measured within the scroll view, so it is in sight if its top and bottom lie
    // inside the clip region, give or take 1. For a region from 0 to 500 that means from -1 to
    // 501.
    const Bounds seen = WidgetBounds(view.GetObject(), cell);
    const Rect region = view.GetPanel().ClipRegion();
    EXPECT_GE(seen.Min().y, region.y - 1);
    EXPECT_LE(seen.Max().y, region.y + region.height + 1);
}

TEST_F(OutfitsTest, WhoeverTriesOnInTheShopStillComesBackFromHisOutfits) {
    OpenOutfits();
    const auto outfits = WindowManager::GetWindow<CharacterWindow>();
    outfits->lists->EnableLibrarySwitchButton(true);
    bool isBack = false;
    // The outfits have a way back of their own before the try-on uses the window. This action and
    // the library button have to be there again once the shop is closed, and isBack may become
    // true only at the last close.
    outfits->ActionOnClose = WayBack::To({outfits.Get(), [&] { isBack = true; }});
    TryOnInShop();
    Press("CharacterWindow.OnClickClose");
    Press("UIPurchaseConfirmButtons.OnClickCancelButton");
    Press("UIShopWindow.OnClickClose");
    Wait(0.8f);
    EXPECT_TRUE(IsOpen(WindowIndex::CharacterWindow) && !isBack);
    EXPECT_TRUE(outfits->lists->HasLibrarySwitchButton());
    Press("CharacterWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_TRUE(isBack && !IsOpen(WindowIndex::GameMenu));
}

TEST_F(OutfitsTest, WhoeverGoesFromThereToTheShopByHimselfIsntLedToItAgain) {
    // Leaving the dressing room for the shop to buy something ends the try-on's way back, so
    // closing the character window must not open the shop once more. If somebody awaits the end,
    // his action runs; otherwise the game menu opens.
    for (const bool isAwaited : {true, false}) {
        OpenOutfits();
        const auto outfits = WindowManager::GetWindow<CharacterWindow>();
        bool isBack = false;
        if (isAwaited)
            outfits->ActionOnClose = WayBack::To({outfits.Get(), [&] { isBack = true; }});
        TryOnInShop();
        Press("UIPremiumCostumeCell.OnClickPurchaseButton");
        Press("CommonDialog.Ok");
        Wait(0.8f);
        Press("UIShopWindow.OnClickClose");
        Wait(0.8f);
        Press("CharacterWindow.OnClickClose");
        Wait(0.8f);
        EXPECT_FALSE(IsOpen(WindowIndex::ShopWindow) || IsOpen(WindowIndex::CharacterWindow));
        EXPECT_EQ(isBack, isAwaited);
        EXPECT_EQ(IsOpen(WindowIndex::GameMenu), !isAwaited);
    }
}

TEST_F(OutfitsTest, TheModelTakesOffWhatWasOnlyTriedOn) {
    const auto dressed = [this] { return ui.FindBelow<UIAvatarComponent>()->BuildedAvatarModel->PersonData; };
    OpenOutfits();
    const auto own = dressed();
    Costume(kFestivalDress).OnClickSelected();
    Wait(0.3f);
    EXPECT_NE(dressed(), own);
    // An update of the inventory arrives while the dress is tried on and must not undress the
    // model. Leaving the page does.
    characterinformation_struct record;  // another hat
    record.serial = rowan->Serial;
    record.code = rowan->ItemCode;
    Tell(record);
    EXPECT_TRUE(Costume(kFestivalDress).IsSelected());
    EXPECT_NE(dressed(), own);
    WindowManager::GetWindow<CharacterWindow>()->ToggleToStatsTab();
    Wait(0.3f);
    EXPECT_EQ(dressed(), own);
}

// A costume makes its owner's characters stronger, and nobody else's.
TEST_F(OutfitsTest, OthersDontProfitFromMyCostumes) {
    UserInfoModel::Get().AccountId = 5;
    field_player_information_struct player;
    player.characters_info.resize(1);
    player.characters_info[0].code = rowan->ItemCode;
    player.characters_info[0].level.level = 1;
    auto& window = OpenWindow<UIUserInformationCharacterWindow>();
    // Shows the same level 1 character as the player's own, account 5, and as a stranger's,
    // account 6. His own health cancels out, so the difference of 20 is what the costumes add.
    const auto healthOf = [&](std::uint32_t account) {
        player.account_id = account;
        window.SetInfo(player);
        const auto shown = window.GetObject().FindBelow<UICharacterStats>()->CharacterInventoryInfoData();
        return shown->AnimaEnhanceInvokedParameterInfo()->Hp;
    };
    EXPECT_EQ(healthOf(5) - healthOf(6), 20);
}

TEST_F(OutfitsTest, ARefusedOutfitCanBeTriedAgain) {
    OpenOutfits();
    Costume(kFestivalDress).OnClickSelected();
    // The refusal comes first, then the success, both for the same choice. The list is compared as
    // a whole and then cleared, so each round must send exactly one request. The button is off
    // while the answer is awaited; a refusal gives a message and turns it on again, a success does
    // neither.
    for (const std::uint32_t result : {enum_result_state::error_invalid, enum_result_state::success}) {
        Press("UICharacterOutfit.OnClickConfirmWear");
        Press("CommonDialog.Ok");
        Wait(0.3f);
        ASSERT_EQ(worn, (decltype(worn){{rowan->Serial, kFestivalDress}}));
        worn.clear();
        EXPECT_FALSE(CanWear());
        server.sender.A2C_response_costume_equip(result, rowan->Serial, kFestivalDress);
        EXPECT_EQ(Told().empty(), result == enum_result_state::success);
        EXPECT_EQ(CanWear(), result != enum_result_state::success);
    }
    characterinformation_struct record;
    record.serial = rowan->Serial;
    record.code = rowan->ItemCode;
    // Without this size the index of the uniform would lie beyond the end of an empty list.
    record.avatar.resize(enum_avatar_index::end);
    record.avatar[enum_avatar_index::uniform] = kFestivalDress;
    Tell(record);
    EXPECT_TRUE(Costume(kFestivalDress).equipedFrame->IsActive());
    Costume(kFestivalDress).OnClickSelected();
    EXPECT_FALSE(CanWear());
}

TEST_F(OutfitsTest, ANameIsTakenByTheServer) {
    std::vector<std::string> told;
    const auto open = [&] {
        WindowManager::CreateAndOpen<UICharacterChangeNameWindow>([&](UICharacterChangeNameWindow& window) {
            window.SetUp(rowan, rowan->Name, {this, [&](const std::string& name) { told.push_back(name); }});
        });
        Wait(0.5f);
    };
    open();
    // An unchanged name isn't sent: the window closes without a message and the callback gets an
    // empty string, just as after a cancel.
    Press("UICharacterChangeNameWindow.OnClickSend");  // as it is
    Wait(0.5f);
    EXPECT_EQ(Told(), "");
    EXPECT_FALSE(IsOpen(WindowIndex::CharacterChangeNameWindow));
    EXPECT_EQ(std::exchange(told, {}), std::vector<std::string>{""});
    open();
    auto& input = *WindowManager::GetWindow<UICharacterChangeNameWindow>()->nameInput;
    for (const char* refused : {"", "<b>"}) {
        input.SetValue(refused);
        Press("UICharacterChangeNameWindow.OnClickSend");
        EXPECT_NE(Told(), "") << refused;
    }
    EXPECT_TRUE(names.empty());
    // Blanks are taken out before the name is sent, so the server sees Rowa.
    input.SetValue("R o w a");
    Press("UICharacterChangeNameWindow.OnClickSend");
    Frames(2);
    EXPECT_EQ(names, (decltype(names){{rowan->Serial, "Rowa"}}));
    // An answer for another serial is passed over and the window goes on waiting. A refusal counts
    // even with serial 0, and afterwards the name can be sent again.
    server.sender.A2C_response_change_character_name(enum_result_state::success, rowan->Serial + 1, "Nobody");
    EXPECT_EQ(Told(), "");
    server.sender.A2C_response_change_character_name(enum_result_state::error_invalid, 0, "");
    EXPECT_EQ(Told(), TextOf("DIC_CHARACTER_MENU_NAME_CHANGE_NG"));
    Press("UICharacterChangeNameWindow.OnClickSend");
    server.sender.A2C_response_change_character_name(enum_result_state::success, rowan->Serial, "Rowa II");
    Wait(0.3f);
    Press("CommonDialog.Ok");
    Wait(0.5f);
    // The callback gets the name from the server's answer, not the one that was typed.
    EXPECT_EQ(std::exchange(told, {}), std::vector<std::string>{"Rowa II"});
    open();
    Press("UICharacterChangeNameWindow.OnClickCancel");
    Wait(0.5f);
    EXPECT_EQ(told, std::vector<std::string>{""});
}

TEST_F(OutfitsTest, ThePlayerChoosesAStyle) {
    std::vector<Shared<CharacterInventoryInfo>> chosen;
    const auto open = [&] {
        WindowManager::CreateAndOpen<UISelectCharacterStyle>([&](UISelectCharacterStyle& window) {
            window.Setup(rowan, {this, [&](const auto& style) { chosen.push_back(style); }});
        });
        Wait(0.5f);
    };
    open();
    const auto cells = ui.FindAllBelow<UISelectCharacterStyleCell>();
    ASSERT_EQ(cells.size(), 2u);
    Tap(cells[1]->GetObject());
    Wait(0.5f);
    ASSERT_EQ(chosen.size(), 1u);
    // Both styles share the original base code but are separate characters, so the chosen one is
    // another object than rowan.
    EXPECT_EQ(chosen[0]->Data->originalBaseCode, kRowan);
    EXPECT_NE(chosen[0], rowan);
    EXPECT_TRUE(chosen[0]->IsCurrentStyle);
    EXPECT_FALSE(rowan->IsCurrentStyle);
    open();
    Press("UISelectCharacterStyle.ResetAndClose");
    Wait(0.5f);
    ASSERT_EQ(chosen.size(), 2u);
    // A reset calls the callback, too, but with an empty pointer, so whoever asks has to expect
    // one.
    EXPECT_FALSE(chosen[1]);
    EXPECT_FALSE(rowan->IsCurrentStyle);
}

TEST_F(OutfitsTest, NobodyChoosesAStyleForWhoHasGone) {
    // The asker goes before the wait in which the window would open, and then it must stay closed.
    // This round comes first, because the other one leaves the window open.
    for (const bool hasGone : {true, false}) {
        auto& asker = ui.AddChild("Asker");
        UISelectCharacterStyle::Ask(asker.Add<Widget>(), rowan, {});
        if (hasGone)
            asker.DestroyNow();
        Wait(0.5f);
        EXPECT_EQ(IsOpen(WindowIndex::SelectCharacterStyle), !hasGone);
    }
}

TEST_F(OutfitsTest, VoicesAreReleasedOneByOne) {
    using Data = NorwendData::PlayVoiceData;
    Data voice;
    voice.baseCharacterCode = kRowan;
    const auto isUnlocked = [&](Data::ReleaseType type) {
        voice.releaseType = type;
        return UIPlayVoiceCell::IsUnlocked(voice);
    };
    EXPECT_TRUE(isUnlocked(Data::ReleaseType::LibraryClose));
    voice._param1 = 3;
    EXPECT_TRUE(isUnlocked(Data::ReleaseType::MinRarity));
    voice._param1 = 4;
    EXPECT_FALSE(isUnlocked(Data::ReleaseType::MinRarity));
    // From here the parameters name a flag: its category, index 1 and bit 0, which the constructor
    // has set. The checks after it change only the third parameter and keep the other two.
    voice._param1 = UserFlagModel::KeyToCategory(UserFlagKey::CategoryPremiumCostume);
    voice._param2 = 1;
    voice._param3 = 0;
    EXPECT_TRUE(isUnlocked(Data::ReleaseType::EqualUserFlagBit));
    voice._param3 = 3;
    EXPECT_FALSE(isUnlocked(Data::ReleaseType::QuestClear));
    EXPECT_FALSE(isUnlocked(Data::ReleaseType::MinUserFlagValue));
}

TEST_F(OutfitsTest, WhoJoinsMovesWhenTheScreenIsTurned) {
    auto& window = OpenWindow<UICharacterJoinDetailWindow>();
    window.SetUpCharacter(60000000503, 2, false, false, false, nullptr, false, TalkKind::CharacterJoin);
    Wait(8);
    // This is the camera's share of the height: 1 at first, and less than 0.6 on the upright
    // screen, where his values need room below the model.
    const auto height = [&] { return window.avatarDisplay->View->GetCamera()->part->height; };
    EXPECT_EQ(height(), 1);
    Display::SetSize({540, 1170});
    Frames(2);
    EXPECT_LT(height(), 0.6f);  // above what he is worth
}

TEST_F(OutfitsTest, WhoeverJoinsHoldsHisWeapons) {
    auto& window = OpenWindow<UICharacterJoinDetailWindow>();
    // With an empty pointer the window has just the item code to build the model from, with rowan
    // an owned character. Both ways have to bring the weapons.
    for (const auto& owned : {Shared<CharacterInventoryInfo>(), rowan}) {
        window.SetUpCharacter(rowan->ItemCode, 1, false, false, false, owned, false, TalkKind::CharacterJoin);
        Wait(3);
        EXPECT_TRUE(window.avatarDisplay->BuildedAvatarModel->Model->FindBelow<WeaponController>()) << !!owned;
    }
}

TEST_F(OutfitsTest, SomebodyJoins) {
    WindowManager::CreateAndOpen<UICharacterJoinDetailWindow>([](UICharacterJoinDetailWindow& window) {
        window.SetUpCharacter(60000000503, 2, true, true, false, nullptr, true, TalkKind::CharacterJoin);
    });
    Wait(6);
    EXPECT_TRUE(IsSeen("messageObject"));
    EXPECT_FALSE(IsSeen("CharacterParams"));
    // The message comes first, with the values still hidden, and one touch takes it away.
    Input::TouchBegins(0, {300, 300});
    Frames(2);
    Input::TouchEnds(0);
    Wait(1);
    EXPECT_FALSE(IsSeen("messageObject"));
    const auto skills = ui.FindAllBelow<UISkillIconButton>();
    ASSERT_FALSE(skills.empty());
    // The last skill isn't his yet, so a tap on it tells at which rarity it comes: 5.
    Tap(skills.back()->GetObject());
    Wait(0.5f);
    EXPECT_TRUE(IsTextSeen(ui, FormatText(TextOf("DIC_SKILL_COMES_WITH_RARITY"), 5)));
    WindowManager::Close(WindowIndex::PassiveSkillDetailWindow);
    Wait(0.5f);
    Press("CharacterParams.OnClickClose");
    EXPECT_EQ(Told(), TextOf("DIC_CHARACTER_JOIN_INHERITANCE_BUGED"));
}
