#include "engine/InputField.h"
#include "field/managers/AvatarSetupBlockManager.h"
#include "masterdata/Records.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "protocol/Enums.h"
#include "tests/app/RoadGame.h"
#include "ui/features/avatar/UIAvatarItemCell.h"

using Norwend::Network::mission_protocol::enum_avatar_index;

namespace {

class NewPlayerTest : public RoadGame {
protected:
    using Part = NorwendData::AVATAR_PART;

    NewPlayerTest() {
        world.loginServer.asksForAvatar = true;
        ReachTitle();
        Press("LoginWindow.OnClickBackGround");
    }
    void Name(const std::string& name) {
        for (auto* field : scene.FindAll<InputField>())
            field->SetValue(name);
    }
    // The last one of those that the window offers.
    std::uint64_t Choose(Part part) {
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
    EXPECT_TRUE(Until([&] { return IsSeen("UIAvatarSetupSceneMenu") && NorwendSceneManager::IsSceneChangeFinished(); }))
        << Shown();
    const auto manager = AvatarSetupBlockManager::GetInstance();
    ASSERT_TRUE(manager);
    ASSERT_EQ(manager->AvatarList.size(), 2u);
    manager->OnAvatarSelected(*manager->AvatarList.at(2)->Model);
    EXPECT_TRUE(Until([&] { return IsSeen("UIAvatarSetup") && scene.FindAll<UIAvatarItemCell>().size() > 4; }));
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

    LeaveField();  // and he remains that
    ReachTitle();
    Press("CommonDialog.No");  // what the settings have that is new
    Press("LoginWindow.OnClickBackGround");
    EXPECT_TRUE(Until([&] { return IsInField(); })) << Shown();
}
