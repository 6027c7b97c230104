#pragma once
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/characterinformation_struct.h"
#include "tests/ServerGame.h"

// A game with a server, for models that ask who the player's characters are. Heroes have codes from 60,000,000,000 on,
// beasts from 61,000,000,000.
class OwnedCharactersTest : public ServerGame {
protected:
    explicit OwnedCharactersTest(std::string_view tables, std::string_view tables2 = "{}")
        : ServerGame(tables, tables2) {}
    explicit OwnedCharactersTest(SampleWorld tables) : ServerGame(tables) {}

    Shared<Norwend::Models::CharacterInventoryInfo> Own(std::uint32_t serial, std::uint64_t code,
                                                        std::uint32_t level = 1) {
        Norwend::Network::mission_protocol::characterinformation_struct record;
        record.serial = serial;
        record.code = code;
        record.level.level = level;
        return owned.CharacterInventoryInfoDic[serial] =
                   std::make_shared<Norwend::Models::CharacterInventoryInfo>(record);
    }

    Norwend::Models::ItemInventoryModel& owned = Norwend::Models::ItemInventoryModel::Get();
};
