/*
 * Makes a new player's avatar, changes it later in a makeover, and checks each time that the
 * inventory's character carries what was chosen. The fixture has the login server ask for an
 * avatar and leaves the title. The helpers then work on the setup scene: one picks the model, one
 * fills in the name, one selects a part and returns its code for the later comparison. The test
 * also takes the ways that go wrong, a missing name and a refused request, and ends with a second
 * login.
 */
#include "engine/InputField.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "field/scene/AvatarScene.h"
#include "masterdata/AVATAR_PART.h"
#include "masterdata/AvatarItemData.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/enum_avatar_index.h"
#include "tests/app/RoadGame.h"
#include "ui/features/avatar/UIAvatarItemCell.h"

using Norwend::Network::mission_protocol::enum_avatar_index;

namespace {

class NewPlayerTest : public RoadGame {
protected:
    using Part = NorwendData::AVATAR_PART;

    NewPlayerTest() {
        // Has to be set before the login, which the press below starts.
        world.loginServer.asksForAvatar = true;
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
    }
    void ChooseWoman() {
        // Asked in this order because the manager appears only with its scene, `at(2)` throws
        // without an entry, and the model may come later than the entry.
        const auto isThere = [] {
            const auto manager = AvatarSetupBlockManager::GetInstance();
            return manager && manager->AvatarList.contains(2) && manager->AvatarList.at(2)->Model;
        };
        ASSERT_TRUE(Until([&] { return isThere() && NorwendSceneManager::IsSceneChangeFinished(); })) << Shown();
        const auto manager = AvatarSetupBlockManager::GetInstance();
        manager->OnAvatarSelected(*manager->AvatarList.at(2)->Model);
        int frames = 0;  // the choices need some
        // Only looks that find the window count, so the eleventh of them ends the wait.
        EXPECT_TRUE(Until([&] { return IsSeen("UIAvatarSetup") && ++frames > 10; }));
    }
    void Name(const std::string& name) {
        for (auto* field : scene.FindAll<InputField>())
            field->SetValue(name);
    }
    // The last one of those that the window offers.
    std::uint64_t Choose(Part part) {
        // Each match replaces the one before, so the last in the scene's order stays.
        UIAvatarItemCell* last = nullptr;
        for (auto* cell : scene.FindAll<UIAvatarItemCell>())
            if (cell->ItemData && cell->ItemData->part == part)
                last = cell;
        EXPECT_TRUE(last);
        if (!last)
            return 0;
        last->GetObject().Require<Toggle>().Set(true);
        return last->ItemData->code;
    }
};

}  // namespace

TEST_F(NewPlayerTest, BecomesWhoHeHasMade) {
    AnswerQuestions();
    ChooseWoman();
    Press("UIAvatarSetup.OnClickOK");  // who has no name
    Press("CommonDialog.Ok");
    const std::uint64_t hair = Choose(Part::HAIRSTYLE), face = Choose(Part::FACE);
    Name("Wren");
    Press("UIAvatarSetup.OnClickOK");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
    EXPECT_FALSE(AvatarSetupBlockManager::GetInstance());
    const auto avatar = Norwend::Models::ItemInventoryModel::Get().GetCharacterFromBase(600000001);
    ASSERT_TRUE(avatar);
    EXPECT_EQ(avatar->Name, "Wren");
    EXPECT_EQ(avatar->Avatars.at(enum_avatar_index::hair_style), hair);
    EXPECT_EQ(avatar->Avatars.at(enum_avatar_index::face), face);

    // A makeover leads back to the place where he was.
    FieldScene::GetInstance()->Avatars->SettingAvatarCustomScene(AvatarSetupBlockManager::SelectMode::Makeover);
    ChooseWoman();
    const std::uint64_t color = Choose(Part::HAIRCOLOR);
    // Only the next such request is refused: the first OK ends in a dialog, and the second, with
    // the same choice, goes through.
    world.Tell("next refuse C2A_request_update_avatar");
    Press("UIAvatarSetup.OnClickOK");
    Press("CommonDialog.Ok");
    Press("UIAvatarSetup.OnClickOK");
    EXPECT_TRUE(Until([&] { return !AvatarSetupBlockManager::GetInstance() && IsInField(); })) << Shown();
    const auto changed = Norwend::Models::ItemInventoryModel::Get().GetCharacterFromBase(600000001);
    EXPECT_EQ(changed->Avatars.at(enum_avatar_index::hair_color), color);

    LeaveField();  // and he remains that
    ReachTitle();
    Press("LoginWindow.OnClickBackGround");
    // This time no avatar has to be made: closing the web page is enough to reach the field.
    Press("UIWebViewWindow.OnClickClose");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
}
