/*
 * Tests the board on which a hero's checkpoints are opened, given a skill or exchanged. The
 * fixture puts one hero with serial 7 into the inventory, and the numbers of each request go into
 * a single flat list. Tests start from a board with the first few checkpoints open, touch one, go
 * through its windows and then answer as the server. Every answer carries the complete list of
 * open checkpoints, not just the new one.
 */
#include "localworld/SampleInventory.h"
#include "masterdata/AnimaEnhanceData.h"
#include "masterdata/TextOf.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/anima_enhance_result_struct.h"
#include "protocol/inventory_struct.h"
#include "protocol/serial_item_struct.h"
#include "tests/ServerGame.h"
#include "ui/features/anima/UIAnimaEnhanceCheckPoint.h"
#include "ui/features/anima/UIAnimaEnhanceSelectSkillWindow.h"
#include "ui/features/anima/UIAnimaEnhanceWindow.h"
#include "ui/widgets/UIPinchScaler.h"
#include "ui/windows/CommunicationWaiting.h"

using namespace Norwend::Models;
using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::TextOf;

// The board of a hero of the sample world: large checkpoints are the 5th, 10th and so on.
class AnimaBoardTest : public ServerGame {
public:
    void OnOpen(std::uint32_t, std::uint32_t skill) { asked.push_back(skill); }
    // Adds two numbers for one request: an exchange at checkpoint 15 for kAttack appears as 15,
    // kAttack.
    void OnExchange(std::uint32_t, std::uint32_t checkpoint, std::uint32_t skill) {
        asked.insert(asked.end(), {checkpoint, skill});
    }

protected:
    using Asked = std::vector<std::uint32_t>;
    static constexpr std::uint64_t kRowan = 60'000'000'205;
    static constexpr std::uint32_t kSmall = 5101, kHp = 5111, kAttack = 5112;

    // The inventory must arrive before the hero is looked up by serial 7. Its characters are
    // replaced by this one.
    AnimaBoardTest() : ServerGame(kSampleWorld) {
        server.receiver.C2A_request_anima_enhance_open_checkpoint.Add(this, &AnimaBoardTest::OnOpen);
        server.receiver.C2A_request_anima_enhance_change_effect.Add(this, &AnimaBoardTest::OnExchange);
        inventory_struct inventory = LocalWorld::SampleInventory();
        inventory.character.characters = {LocalWorld::SampleCharacter(kRowan, 7)};
        server.sender.A2C_update_inventory(inventory, {});
        server.sender.A2C_request_animalist(LocalWorld::SampleAnima());
        hero = ItemInventoryModel::Get().GetCharacterFromSerial(7);
    }
    // Marks the checkpoints as open on the hero himself, before the window reads him, so no
    // request is made for them.
    void OpenBoard(const Asked& skills = {}) {
        hero->OpenCheckPointsProcessing(Open(skills));
        WindowManager::CreateAndOpen<UIAnimaEnhanceWindow>([this](UIAnimaEnhanceWindow& board) { board.Setup(hero); });
        Wait(0.6f);
    }
    // Numbers the checkpoints from 1 in the order of the skills: two skills give checkpoints 1 and
    // 2. Open checkpoints therefore have no gaps.
    static std::vector<anima_enhance_checkpoint_struct> Open(const Asked& skills) {
        std::vector<anima_enhance_checkpoint_struct> open;
        for (const std::uint32_t skill : skills)
            open.push_back({static_cast<std::uint32_t>(open.size()) + 1, skill});
        return open;
    }
    // A serial other than 7 makes the answer one for another hero. Refusals in these tests have
    // state 1, no skills and serial 0.
    anima_enhance_result_struct Answer(std::uint32_t state, const Asked& skills, std::uint32_t serial = 7) const {
        characterinformation_struct character;
        character.serial = serial;
        character.anima_enhance_checkpoints = Open(skills);
        return {state, character};
    }
    void AnswerOpen(const anima_enhance_result_struct& answer) {
        server.sender.A2C_response_anima_enhance_open_checkpoint(answer);
        Wait(0.1f);
    }
    // Hidden checkpoints are passed over before their data is read. If none with this code is
    // shown, nothing is clicked, and the next press or check has to notice.
    void Touch(std::uint32_t checkpoint) {
        for (Component* shown : ui.FindAllBelow<UIAnimaEnhanceCheckPoint>())
            if (shown->IsShown() &&
                static_cast<UIAnimaEnhanceCheckPoint*>(shown)->CheckPointData()->checkpointCode == checkpoint)
                shown->OnClick();
        Wait(0.6f);
    }

    Shared<CharacterInventoryInfo> hero;
    Asked asked;
};

TEST_F(AnimaBoardTest, CheckpointsAreOpenedOneByOneUntilOneIsRefused) {
    OpenBoard();
    // With nothing open, the way to checkpoint 3 leads over 1 and 2. They are asked for singly,
    // each after the answer to the one before.
    Touch(3);
    Press("UIAnimaEnhanceSmallConfirmWindow.OnClickConfirm");
    Wait(0.3f);
    // An answer for serial 8 must not move the run on, so there is still one request.
    AnswerOpen(Answer(0, {kSmall, kSmall}, 8));  // somebody else's
    EXPECT_EQ(asked, (Asked{kSmall}));
    AnswerOpen(Answer(0, {kSmall}));
    EXPECT_EQ(asked, (Asked{kSmall, kSmall}));
    // The second checkpoint is refused, which ends the run: the third is never asked for. The
    // success that follows is too late and must not count, so one checkpoint stays open.
    AnswerOpen(Answer(1, {}, 0));
    AnswerOpen(Answer(0, {kSmall, kSmall}));  // late
    Wait(1.5f);
    EXPECT_EQ(asked.size(), 2u);
    EXPECT_EQ(Told(), TextOf("DIC_ANIMAENHANCE_FAILED"));
    EXPECT_EQ(hero->OpenedCheckPointsDic.size(), 1u);
    EXPECT_FALSE(CommunicationWaiting::IsWaiting());
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaEnhanceResultWindow));  // with what has been opened

    // A run that had not ended properly would keep the board from taking this touch.
    Touch(2);  // the way is free again
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaEnhanceSmallConfirmWindow));
}

TEST_F(AnimaBoardTest, ALargeCheckpointGetsTheChosenSkill) {
    // Three are open, so 4 and the large 5 are still closed. Checkpoint 6 lies beyond the large
    // one and is refused with a message.
    OpenBoard({kSmall, kSmall, kSmall});
    Touch(6);
    EXPECT_EQ(Told(), TextOf("DIC_ANIMAENHANCE_ERROR_NOT_OPEN_LARGE_CHECK_POINT"));
    Touch(5);
    const auto window = WindowManager::GetWindow(WindowIndex::AnimaEnhanceLargeConfirmWindow);
    // Pressed before any skill is chosen: it must explain itself and send nothing. The selection
    // window has the same rule for its own confirm button.
    Tap(*window->GetObject().FindDescendant("submitButton"));
    EXPECT_EQ(Told(), TextOf("DIC_ANIMAENHANCE_ERROR_NOT_SELECT_SKILL"));
    EXPECT_TRUE(asked.empty());
    Press("UIAnimaEnhanceLargeConfirmWindow.OnClickSelectSkill");
    Wait(0.6f);
    Press("UIAnimaEnhanceSelectSkillWindow.OnClickConfirm");
    EXPECT_EQ(Told(), TextOf("DIC_ANIMAENHANCE_ERROR_NOT_SELECT_SKILL"));
    Press("UIAnimaEnhanceSelectSkillCell.OnClickSelectButton");
    Press("UIAnimaEnhanceSelectSkillWindow.OnClickConfirm");
    Wait(0.6f);
    Press("UIAnimaEnhanceLargeConfirmWindow.OnClickConfirm");
    Wait(0.3f);
    // Confirming first asks for the small checkpoint 4 on the way. Only this answer, with four
    // open, brings the request for 5 with the chosen skill.
    AnswerOpen(Answer(0, {kSmall, kSmall, kSmall, kSmall}));
    EXPECT_EQ(asked, (Asked{kSmall, kHp}));
}

TEST_F(AnimaBoardTest, ASkillIsExchangedForAnotherThatIsFree) {
    // The 10th has others than the 5th and the 15th, of which both have all that is free of the first one.
    Asked open(15, kSmall);
    // Counted from 0 here, so these are checkpoints 5 and 15.
    open[4] = open[14] = kHp;
    OpenBoard(open);
    Touch(15);
    Press("UIAnimaEnhanceCheckPointInfoWindow.OnClickChange");
    Wait(0.6f);
    Press("UIAnimaEnhanceChangeCheckPointWindow.OnClickSelect");
    Wait(0.6f);
    Press("UIAnimaEnhanceSelectSkillCell.OnClickSelectButton");  // the first one but for the present skill
    Press("UIAnimaEnhanceSelectSkillWindow.OnClickConfirm");
    Wait(0.6f);
    Press("UIAnimaEnhanceChangeCheckPointWindow.OnClickChange");
    Wait(0.3f);
    EXPECT_EQ(asked, (Asked{15, kAttack}));
    // After a refusal the window stays and keeps the choice, so the second press below needs no
    // new selection.
    server.sender.A2C_response_anima_enhance_change_effect(Answer(1, {}, 0));
    EXPECT_EQ(Told(), TextOf("DIC_ANIMAENHANCE_FAILED"));
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaEnhanceChangeCheckPointWindow));
    Press("UIAnimaEnhanceChangeCheckPointWindow.OnClickChange");
    Wait(0.3f);
    // The answer holds the whole board, so the new skill is put in place of the old one at
    // checkpoint 15.
    open[14] = kAttack;
    server.sender.A2C_response_anima_enhance_change_effect(Answer(0, open));
    Wait(2);
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaEnhanceChangeCheckPointWindow));
    EXPECT_FALSE(IsOpen(WindowIndex::AnimaEnhanceCheckPointInfoWindow));
    EXPECT_TRUE(IsOpen(WindowIndex::AnimaEnhanceResultWindow));
}

TEST_F(AnimaBoardTest, TwoFingersChangeItsSizeWithinItsLimits) {
    OpenBoard();
    auto& scaler = *ui.FindAllBelow<UIPinchScaler>().front();
    // One call is one pinch: a single start, then its scales in order. The size is not set back
    // between calls, so each pinch begins where the last one ended.
    const auto scaleAfter = [&](std::initializer_list<float> scales) {
        scaler.OnPinchStart.Raise();
        for (const float scale : scales)
            scaler.OnPinched.Raise(scale, 0, {});
        return scaler.GetObject().LocalScale().x;
    };
    // Multiplying the steps would give 1.2 * 1.5 = 1.8 instead of 1.5.
    EXPECT_FLOAT_EQ(scaleAfter({1.2f, 1.5f}), 1.5f);  // each is told from the start of the pinch
    // The limits are 2 above and 0.8 below.
    EXPECT_FLOAT_EQ(scaleAfter({9}), 2);
    EXPECT_FLOAT_EQ(scaleAfter({0.1f}), 0.8f);
}
