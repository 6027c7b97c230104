#pragma once
#include "PopupMessage.h"

// No more room in the inventory.
class UIOverflowPopup : public PopupMessage {
public:
    enum class Type {
        ITEM_BUY,
        ITEM_GET,
        ITEM_GET_BATTLE_RESULT_GOLD,
        ITEM_GET_BATTLE_RESULT_ITEM,
        ITEM_GET_BATTLE_RESULT_BOTH,
        EQUIP_BUY,
        EQUIP_CREATE,
        EQUIP_MAX_NORWEND_PARTS,
        ACCESSORY_BUY,
        QUEST_REWARD,
        STORY_REWARD,
        MEMORIES_REWARD,
        AUTO_SELL,
        ENIGMA_BATTLE_UNAVAILABLE,
    };
    static void CreateOverflowPopup(SceneObject& parent, Type type);
    static std::string GetLabel(Type type);
    void Setup(Type type) { Play(GetLabel(type)); }
};
