#include <algorithm>

#include "engine/Camera.h"
#include "engine/Contains.h"
#include "field/scene/FieldManager.h"
#include "models/login/AccountModel.h"
#include "protocol/CommandIds.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "tests/app/RoadGame.h"
#include "tests/net/AnyMessages.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Network;
using Ids = mission_protocol::CommandIds;

// Any message at any step, also while places and battles are being built. Whatever it leads to, the player can go on.
class AnySceneMessageTest : public RoadGame {
protected:
    // Into a place or a battle: to the title, when there is no such thing.
    static constexpr std::uint64_t kWays[] = {Ids::A2C_area_initialize,
                                              Ids::A2C_war_area_initialize,
                                              Ids::A2C_enigma_area_initialize,
                                              Ids::A2C_block_change,
                                              Ids::A2C_battle_initialize,
                                              Ids::A2C_battle_raid_initialize,
                                              Ids::A2C_battle_enigma_initialize,
                                              Ids::A2C_battle_visit_initialize,
                                              Ids::A2C_war_battle_initialize,
                                              Ids::B2C_colosseum_initialize,
                                              Ids::B2C_colosseum_initialize_prepare,
                                              Ids::T2C_norwendbattle_initialize,
                                              Ids::T2C_norwendbattle_initialize_visitor,
                                              Ids::T2C_norwendbattle_initialize_participation,
                                              Ids::L2C_request_setting_avatar};

    // To the title, if the window of a room has opened by then.
    static constexpr std::uint64_t kEnds[] = {Ids::T2C_response_norwendbattle_room_start};

    AnySceneMessageTest() {
        frameSeconds = 0.05f;
        EnterField();
        for (const auto& [commandId, handler] : NetworkManager::GetInstance()->GetReceiver().HandlerMap())
            if (!Contains(kWays, commandId) && !Contains(kEnds, commandId))
                messages.push_back(handler);
    }
    bool CanPlay() {
        const auto field = FieldManager::GetInstance();
        return IsInField() && Camera::Main() && field->Self && field->Self->IsEnable && !field->IsFieldLoading;
    }
    std::vector<const DispatcherBase::Handler*> messages;
};

TEST_F(AnySceneMessageTest, TheNextPlaceIsReachedWhateverElseIsTold) {
    static_cast<Norwend::Models::IModel&>(Norwend::Models::AccountModel::Get())
        .OnRemoveReceiver();  // it would send the player away
    std::uint64_t round = 0;
    for (const char* line : {"field jump", "battle start 1001"}) {
        const auto dice = [round](const auto* message) { return DiceOf(message->commandId, round); };
        std::ranges::sort(messages, {}, dice);
        world.Tell(line);
        for (const auto* message : messages) {
            Raise(*message, round);
            if ((dice(message) >> 32) % 4 == 0)
                Frame();
        }
        ++round;
        if (const auto sender = NetworkManager::GetInstance()->GetSender())
            sender->C2A_request_initialize_data(0);
        const auto isReached = [&] { return CanPlay() || IsAtTitle(); };
        EXPECT_TRUE(Until(isReached, std::chrono::seconds(90))) << line << "\n" << Shown();
        if (IsAtTitle())
            return;  // some of it may have cost him the connection: there he begins anew
    }
}

// There is no such place, and the server waits in vain: the player begins anew at the title.
TEST_F(AnySceneMessageTest, WhoIsLedNowhereCanComeBack) {
    for (const std::uint64_t way : kWays) {
        if (HasFailure())
            return;
        if (way == Ids::B2C_colosseum_initialize_prepare || way == Ids::L2C_request_setting_avatar)
            continue;  // they need nothing that isn't there
        Raise(*NetworkManager::GetInstance()->GetReceiver().HandlerMap().at(way), 0);
        for (int frame = 0; frame < 60; ++frame)
            Frame();
        EXPECT_TRUE(Until([&] { return CanPlay() || IsAtTitle(); }, std::chrono::seconds(60)))
            << std::hex << way << " " << Shown();
        if (CommonDialogManager::IsCommonDialogOpened())
            Press("CommonDialog.Ok");
        if (!CanPlay())
            EnterField();
    }
}
