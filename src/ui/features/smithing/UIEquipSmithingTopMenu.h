#pragma once
#include "engine/Ptr.h"
#include "protocol/serial_item_struct.h"
#include "protocol/stack_item_struct.h"
#include "ui/windows/PlainWindow.h"

namespace NorwendData {
struct CharacterData;
}
namespace Norwend::Models {
struct SmithingProductQueueInfo;
}

// One place of the smithy, free or with a character's order.
class UIEquipSmithingTopMenuCell : public NorwendBehaviour {
public:
    using Items = std::vector<Norwend::Network::mission_protocol::stack_item_struct>;
    using SerialItems = std::vector<Norwend::Network::mission_protocol::serial_item_struct>;
    // Null empties it.
    void SetUpCell(Ptr<const NorwendData::CharacterData> character, const Items& stackItems,
                   const SerialItems& serialItems, std::uint32_t materialPoint);
};

// The smithy: its places, the time and the price of what is put together there.
class UIEquipSmithingTopMenu : public PlainWindow {
public:
    void SetUp(bool clearModelInfo);
    Ref<UIEquipSmithingTopMenuCell> FirstEmptyCell() const;
    void UpdateCostTime();
    void SetupDuplicateEquip(const std::vector<Norwend::Models::SmithingProductQueueInfo>& products);
};
