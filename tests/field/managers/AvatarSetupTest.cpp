/*
 * Checks who may be chosen when an avatar is created or made over, and what the setup window does
 * with names and hair. Traveller makes an avatar from the first account setting, with an inventory
 * if it is already owned. The tests hand it to UIAvatarSetup, type a name, press OK and confirm
 * the dialog, and then compare Params, the look being tried on, with InventoryInfo, what is worn.
 */
#include "core/constants/UserFlagKey.h"
#include "engine/InputField.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "masterdata/AvatarItemData.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/NewAccountSettingData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/login/UserFlagModel.h"
#include "protocol/enum_avatar_index.h"
#include "tests/ServerGame.h"
#include "tests/masterdata/OtherRows.h"
#include "ui/features/avatar/UIAvatarItemCell.h"
#include "ui/features/avatar/UIAvatarSetup.h"

using namespace Norwend::Zoz;
using Norwend::Models::UserFlagKey;
using Norwend::Models::UserFlagModel;
using Avatar = AvatarSetupBlockManager::CharacterAvatar;
using Result = AvatarSetupBlockManager::AvatarSelectionResult;
using Mode = AvatarSetupBlockManager::SelectMode;
using Worn = Norwend::Network::mission_protocol::enum_avatar_index;

namespace {

class AvatarSetupTest : public ServerGame {
protected:
    AvatarSetupTest() : ServerGame(kSampleWorld) {
        AvatarSetupBlockManager::SetInstance(Shared<AvatarSetupBlockManager>::Make());
    }
    // The manager is a singleton, so an empty one is set to keep it from reaching the next test.
    ~AvatarSetupTest() override { AvatarSetupBlockManager::SetInstance({}); }
    AvatarSetupBlockManager& Manager() { return *AvatarSetupBlockManager::GetInstance(); }

    // Owned avatars start with the same hair tried on and worn, so a test sees any later
    // difference as a change made by the window.
    static Shared<Avatar> Traveller(bool isOwned) {
        auto avatar = Shared<Avatar>::Make();
        avatar->Setting = Tables().NewAccountSettingTable.Find(1).Get();
        avatar->CharacterCode = avatar->Setting->characterCode;
        avatar->Params.species = avatar->Setting->species;
        avatar->Params.gender = static_cast<std::uint32_t>(avatar->Setting->gender);
        if (isOwned) {
            avatar->InventoryInfo = Shared<Norwend::Models::CharacterInventoryInfo>::Make();
            auto& worn = avatar->InventoryInfo->Avatars;
            // The list is indexed by the place where an item is worn, so it needs its full size
            // before the hair is set.
            worn.resize(Worn::end);
            worn[Worn::hair_style] = avatar->Params.hairStyle = kHair;
        }
        return avatar;
    }
    static constexpr std::uint64_t kHair = 40000010001, kOtherHair = 40000010002;
};

}  // namespace

TEST_F(AvatarSetupTest, SaysWhoMayBeChosenAndWhyNobodyElse) {
    // The second row shows the order of the checks: an avatar that is both created and closed
    // counts as created. The fourth shows that a makeover needs the inventory, as IsCreated alone
    // still gives NotCreated.
    static constexpr struct {
        Mode mode;
        bool isOwned, isCreated, isClosed;
        Result result;
    } kCases[] = {
        {Mode::Initial, false, false, false, Result::Success},
        {Mode::Initial, false, true, true, Result::AlreadyCreated},
        {Mode::Initial, false, false, true, Result::CanNotSelectSpecies},
        {Mode::Makeover, false, true, false, Result::NotCreated},
        {Mode::Makeover, true, true, false, Result::CustomizableAvatar},
    };
    for (const auto& row : kCases) {
        Manager().InitializeManager(row.mode);
        const auto avatar = Traveller(row.isOwned);
        avatar->IsCreated = row.isCreated;
        avatar->IsCanNotSelect = row.isClosed;
        EXPECT_EQ(Manager().GetAvatarSelectionResult(*avatar), row.result);
    }
}

// The window is initialized again for each avatar the player looks at, and this must not clear a
// name already typed.
TEST_F(AvatarSetupTest, TheFirstNameStaysWhilePlayersLookAtOthers) {
    auto& window = OpenWindow<UIAvatarSetup>();
    Manager().InitializeManager(Mode::Initial);
    window.Start(Manager().InitializeAvatarSetupBlockCharacter());
    ASSERT_TRUE(Manager().IsFirstCreate());
    const auto one = Traveller(false), other = Traveller(false);
    window.Initialize(*one);
    auto& name = *ui.FindAllBelow<InputField>()[0];
    EXPECT_EQ(name.Value(), "");
    name.SetValue("Wren");
    window.Initialize(*other);
    EXPECT_EQ(name.Value(), "Wren");
}

// What is locked may be tried on, not kept. The player's own character is changed by the server alone.
TEST_F(AvatarSetupTest, ALockedChoiceGoesBackToWhatIsWorn) {
    const auto avatar = Traveller(true);
    auto& window = OpenWindow<UIAvatarSetup>();
    std::vector<std::uint64_t> chosen;
    // Notes the hair at the moment the choice is handed over, so the test sees what would be kept
    // and not only what the avatar ends up with.
    window.OnAvatarSetupCompletedAction = {this, [&](const Avatar& one) { chosen.push_back(one.Params.hairStyle); }};
    window.Initialize(*avatar);
    Wait(0.5f);
    // The cells show many items; the hair is found by its code, whatever its place in the list.
    for (auto* cell : ui.FindAllBelow<UIAvatarItemCell>())
        if (cell->ItemData && cell->ItemData->code == kOtherHair)
            Tap(cell->GetObject());
    Wait(0.5f);
    // Trying on works even for a locked item: Params change at once, before anything is confirmed.
    EXPECT_EQ(avatar->Params.hairStyle, kOtherHair);
    ui.FindAllBelow<InputField>()[0]->SetValue("Wren");
    Press("UIAvatarSetup.OnClickOK");
    Wait(0.5f);
    // OK only brings up the dialog. The choice is handed over once that is confirmed, and by then
    // the hair is back to the worn one.
    EXPECT_TRUE(chosen.empty());
    Press("CommonDialog.Ok");
    EXPECT_EQ(chosen, std::vector<std::uint64_t>{kHair});
    // The inventory must stay untouched throughout, as the window may change only Params.
    EXPECT_EQ(avatar->InventoryInfo->Avatars[Worn::hair_style], kHair);
}

// The worn hair is no help here, since it belongs to the other gender. Falling back from the
// locked hair must therefore give neither of the two but kHair.
TEST_F(AvatarSetupTest, WhoChangesGenderGoesBackToWhatThatWears) {
    ReadOtherRows();
    UserFlagModel::GetCategory(UserFlagKey::CategoryAvatarItem)->Flags[0] = 1;  // all but one hair style
    constexpr std::uint64_t kLockedHair = 40000010008, kWomansHair = 40000020003;
    const auto avatar = Traveller(true);
    // Replaces the hair from Traveller, so that what is worn no longer fits the gender in Params.
    avatar->InventoryInfo->Avatars[Worn::hair_style] = kWomansHair;
    avatar->Params.hairStyle = kLockedHair;
    auto& window = OpenWindow<UIAvatarSetup>();
    window.Initialize(*avatar);
    Wait(0.5f);
    ui.FindAllBelow<InputField>()[0]->SetValue("Wren");
    Press("UIAvatarSetup.OnClickOK");
    Wait(0.5f);
    Press("CommonDialog.Ok");
    EXPECT_EQ(avatar->Params.hairStyle, kHair);
}
