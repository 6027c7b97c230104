/*
 * Puts the player on a small field with the test in the server's place. The constructor lays the
 * ground, installs fresh managers and fills in the user's area and one item; Enter() then creates
 * the player himself. After that a test sends messages and lets time pass with Step(), which runs
 * the frames and the field's own update together. Whatever reads field->Self needs Enter() first.
 */
#pragma once
#include "devtools/FieldRecords.h"
#include "engine/KeyCode.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldNorwends.h"
#include "field/scene/FieldSelf.h"
#include "field/scene/FieldServants.h"
#include "field/scene/ObjectsInView.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserInfoModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/item_struct.h"
#include "tests/ServerGame.h"
#include "tests/world/InWorld.h"
#include "ui/windows/UIAndroidBackEventListener.h"
#include "world/objects/SelfPlayerFieldData.h"

// A plain of the sample world with the player on it. The server is the test:
//
//     Enter();
//     server.sender.A2C_area_pop_player({records.another});
class FieldGame : public ServerGame {
protected:
    FieldGame() : ServerGame(kSampleWorld) {
        LayGround();
        // Both singletons are replaced before field is read back and initialized, so no blocks or
        // characters of an earlier game are carried over in them.
        Norwend::Zoz::FieldManager::SetInstance(Shared<Norwend::Zoz::FieldManager>::Make());
        Norwend::Zoz::BlockManager::SetInstance(Shared<Norwend::Zoz::BlockManager>::Make());
        field = Norwend::Zoz::FieldManager::GetInstance();
        field->InitializeManager();
        field->SetupReceiver();
        auto& user = Norwend::Models::UserInfoModel::Get();
        user.SetMasterAreaCode(101);
        user.MasterAreaId = user.MasterAreaBlock = 1;
        Norwend::Network::mission_protocol::item_struct body;
        body.serial = 1;
        body.itemcode = 20000000001;
        Norwend::Models::ItemInventoryModel::Get().NorwendBodyInventoryDic[1] =
            Shared<Norwend::Models::NorwendBodyInventoryInfo>::Make(body);
    }
    // Drives a routine to its end with one frame between two steps. After 600 frames, ten seconds,
    // it gives up, so a routine that hangs fails the check and doesn't stop the run.
    void Run(Routine routine) {
        HeldRoutine run(std::move(routine));
        for (int frames = 0; run.Step() && frames < 600; ++frames)
            Step();
        EXPECT_FALSE(run.IsRunning());
    }
    void Enter() {
        Run(field->SelfPlayer->CreateAreaBlockSelf(records.self));
        field->Self->IsEnable = true;
    }
    void Step(float seconds = 1.0f / 60) {
        // The default makes one pass, since time then equals seconds; 0.1f makes about six.
        for (float time = 0; time < seconds; time += 1.0f / 60) {
            Frames();
            field->OnUpdate();
        }
    }
    // The back key of a phone, or Escape.
    void PressBack() {
        scene.Root().Require<UIAndroidBackEventListener>();
        Input::KeyGoesDown(KeyCode::Escape);
        Step(0.1f);
        Input::KeyGoesUp(KeyCode::Escape);
        Step(1);
    }
    Norwend::Zoz::FieldObjectData* Find(std::uint32_t objectId) { return field->FindCharacter(objectId).Get(); }

    FieldRecords records{{}};
    Ref<Norwend::Zoz::FieldManager> field;
};
