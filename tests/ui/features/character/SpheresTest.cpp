/*
 * Plays the windows for using a growth sphere and for starting a training against a server whose
 * answers come from the fixture. A press in a window leads to a C2A request, the handler counts it
 * in asked and sends the A2C response, and the tests then look at the windows and the models. The
 * fields result and changesForm shape that response, so a test sets them before the press that
 * sends the request.
 */
#include "localworld/SampleInventory.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Norwend.h"
#include "models/character/AutoTrainingModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_result_state.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/character/UITrainingSelectCharacterWindow.h"
#include "ui/features/character/UIZuzeRevovaResult.h"
#include "ui/features/character/UIZuzeRevovaTopWindow.h"
#include "ui/features/character/UIZuzeRevovaUseConfirmWindow.h"
#include "ui/widgets/UIModelViewManager.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

// Somebody who has growth spheres and a training ground, and a server that agrees or not.
class SpheresTest : public ServerGame {
public:
    // The character is a copy, so inventory stays as it was and each answer is one level above the
    // sample. The result of find is used unchecked, so serial must belong to somebody in
    // inventory.
    void OnSphere(std::uint64_t serial, std::uint64_t item) {
        ++asked;
        auto character =
            *std::ranges::find(inventory.character.characters, serial, &characterinformation_struct::serial);
        // With 0 the character keeps its code; with 1 a code of 60000000203 comes back as
        // 60000000204, which the client takes for a new form.
        character.code += changesForm;
        character.level.level += 1;
        if (isAnswering)
            server.sender.A2C_response_use_zuzerevova(result, serial, item, character);
    }
    void OnTraining(std::uint32_t facility, std::uint32_t character, std::uint32_t seconds) {
        ++asked;
        server.sender.A2C_response_use_training_facility(result, facility, character, seconds, 1, 2);
    }

protected:
    static constexpr std::uint64_t kRowan = 60000000203, kTrainingGround = 22000000035;

    SpheresTest() : ServerGame(kSampleWorld), inventory(LocalWorld::SampleInventory()) {
        ui.Add<UIModelViewManager>();
        server.receiver.C2A_request_use_zuzerevova.Add(this, &SpheresTest::OnSphere);
        server.receiver.C2A_request_use_training_facility.Add(this, &SpheresTest::OnTraining);
        // This comes before any window is opened, because Open takes its character out of
        // ItemInventoryModel with at(0) and needs a kRowan there.
        server.sender.A2C_response_inventory(inventory);
    }
    void Open() {
        WindowManager::CreateAndOpen<UIZuzeRevovaTopWindow>([](UIZuzeRevovaTopWindow& window) {
            window.Setup(ItemInventoryModel::Get().FindCharacters(kRowan).at(0));
        });
        Wait(0.5f);
    }
    // The cells share one handler name, so the call goes to the object of the wanted cell. The
    // index follows the order in which FindAllBelow finds them.
    void Choose(std::size_t sphere) {
        const auto cells =
            WindowManager::GetWindow(WindowIndex::ZuzeRevovaTop)->GetObject().FindAllBelow<UIZuzeRevovaInventoryCell>();
        ByName::Call(cells.at(sphere)->GetObject(), "UIZuzeRevovaInventoryCell.OnClickCell");
        Frames(2);
    }
    void Use() {
        Open();
        Choose(0);
        Press("UIZuzeRevovaTopWindow.OnClickUse");
        Wait(0.5f);
        Press("UIZuzeRevovaUseConfirmWindow.OnClickUpgrade");
        // The handler runs a second time with no wait after the press, like a hasty double tap. It
        // must not send a second request.
        Call("UIZuzeRevovaUseConfirmWindow.OnClickUpgrade");
    }

    inventory_struct inventory;
    std::uint32_t result = 0, changesForm = 0;
    bool isAnswering = true;
    int asked = 0;
};

TEST_F(SpheresTest, OnlyWhatHelpsCanBeUsed) {
    Open();
    // Nothing is chosen yet. The check below stands after both attempts, so it covers this one and
    // the one with a sphere that does not fit.
    Call("UIZuzeRevovaTopWindow.OnClickUse");
    Choose(3);  // it is for others
    Call("UIZuzeRevovaTopWindow.OnClickUse");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ZuzeRevovaUseConfirm));
    Choose(0);
    Press("UIZuzeRevovaTopWindow.OnClickUse");
    EXPECT_TRUE(HasShown(WindowIndex::ZuzeRevovaUseConfirm));
}

TEST_F(SpheresTest, ASphereWorksOnceAndTellsWhatItHasDone) {
    Use();
    Wait(6);
    EXPECT_EQ(asked, 1);
    EXPECT_FALSE(IsOpen(WindowIndex::ZuzeRevovaTop));
    ASSERT_TRUE(IsOpen(WindowIndex::ZuzeRevovaResult));
    Press("UIZuzeRevovaResultWindow.OnClickClose");
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::ZuzeRevovaUseConfirm));
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(SpheresTest, ANewFormHasItsScene) {
    changesForm = 1;
    Use();
    Wait(2);
    // UIZuzeRevovaResult is a component found below the manager, not the window of
    // WindowIndex::ZuzeRevovaResult, which has to be open once the scene is skipped.
    ASSERT_TRUE(manager.GetObject().FindBelow<UIZuzeRevovaResult>());
    Press("UIZuzeRevovaResult.OnClickSkip");
    Wait(3);
    EXPECT_FALSE(manager.GetObject().FindBelow<UIZuzeRevovaResult>());
    EXPECT_FALSE(FadeManager::GetInstance()->isPlayingFadeOut());
    EXPECT_TRUE(IsOpen(WindowIndex::ZuzeRevovaResult));
}

TEST_F(SpheresTest, ARefusalIsTold) {
    result = enum_result_state::error_already_get;
    Use();
    EXPECT_EQ(Told(), TextOf("DIC_ZUZEREVOVA_ERROR_2"));
    EXPECT_TRUE(IsOpen(WindowIndex::ZuzeRevovaTop));
    // A refusal must end the waiting as well, not only an answer that brings a character.
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
}

TEST_F(SpheresTest, TrainingBeginsOnceTheServerAgrees) {
    const auto ground = Norwend::Zoz::NorwendFacilityTableHelper::GetItem(kTrainingGround);
    WindowManager::CreateAndOpen<UITrainingSelectCharacterWindow>(
        [=](UITrainingSelectCharacterWindow& window) { window.SetUp(35, ground); });
    Wait(1);
    // Both tries run through the same steps; result is read when the request arrives, so changing
    // it between them is enough.
    const auto train = [&] {
        Press("UITrainingSelectCharacterWindow.OnClickSelectedCharacter");
        Press("CommonDialog.Ok");
    };
    result = enum_result_state::error_invalid;
    train();
    EXPECT_NE(Told(), "");
    EXPECT_TRUE(IsOpen(WindowIndex::TrainingSelectCharacterWindow));
    EXPECT_FALSE(AutoTrainingModel::Get().HasTrainingCharacter(35));
    result = 0;
    train();
    Wait(0.5f);
    EXPECT_FALSE(IsOpen(WindowIndex::TrainingSelectCharacterWindow));
    EXPECT_TRUE(AutoTrainingModel::Get().HasTrainingCharacter(35));
    // One request for the refused try and one for the accepted one: the refusal neither blocks the
    // window nor makes it ask again by itself.
    EXPECT_EQ(asked, 2);
}
