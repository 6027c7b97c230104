#include "UIOverflowPopup.h"

#include "core/WindowIndex.h"
#include "engine/ComponentType.h"
#include "masterdata/TextOf.h"

COMPONENT(UIOverflowPopup);

void UIOverflowPopup::CreateOverflowPopup(SceneObject& parent, Type type) {
    Create<UIOverflowPopup>(parent, Game::NewResources::ResourceID::OverflowPopup,
                            [=](UIOverflowPopup& popup) { popup.Setup(type); });
}

std::string UIOverflowPopup::GetLabel(Type type) {
    static constexpr const char* kKeys[] = {"DIC_CMN_ITEM_BUY_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ITEM_GET_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ITEM_GET_BATTLE_RESULT_GOLD_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ITEM_GET_BATTLE_RESULT_ITEM_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ITEM_GET_BATTLE_RESULT_BOTH_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_EQUIP_BUY_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_EQUIP_CREATE_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_NORWEND_MENU_PARTS_MAX_EQUIP_MESSAGE",
                                            "DIC_CMN_ACCESSORY_BUY_INVENTORY_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ITEM_GET_INVENTORY_SEND_PRESENTBOX_MESSAGE",
                                            "DIC_CMN_ITEM_GET_INVENTORY_SEND_PRESENTBOX_MESSAGE",
                                            "DIC_CMN_ITEM_GET_INVENTORY_SEND_PRESENTBOX_MESSAGE",
                                            "DIC_CMN_AUTO_SELL_OVERFLOW_MESSAGE",
                                            "DIC_CMN_ENIGMA_BATTLE_UNAVAILABLE_MESSAGE"};
    const auto index = static_cast<std::size_t>(type);
    return index < std::size(kKeys) ? Norwend::Zoz::TextOf(kKeys[index]) : "";
}
