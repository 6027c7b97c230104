/*
 * Picks one passive effect out of up to four codes and shows it with a title that tells the side
 * and whether it is gained or lost. The overloads for an order and for a boss reduce their data to
 * a PassiveCodeData and hand it to the first one, where the choice is made.
 */
#include "UIEnigmaPassiveInfo.h"

#include "UIEnigmaEffectiveInfo.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/TextOf.h"
#include "models/enigma/FieldEnigmaBossData.h"
#include "protocol/enigma_order_struct.h"

COMPONENT(UIEnigmaPassiveInfo);

bool UIEnigmaPassiveInfo::Set(const PassiveCodeData& codes) {
    // The order here is the priority: codes of 0, 7, 9, 0 show 7 with the title for a removal from
    // the allies.
    const std::pair<std::uint32_t, const char*> kinds[] = {
        {codes.allyActivateCode, "DIC_ENIGMA_ALLY_ACTIVATE_PASSIVE"},
        {codes.allyRemoveCode, "DIC_ENIGMA_ALLY_REMOVE_PASSIVE"},
        {codes.enemyActivateCode, "DIC_ENIGMA_ENEMY_ACTIVATE_PASSIVE"},
        {codes.enemyRemoveCode, "DIC_ENIGMA_ENEMY_REMOVE_PASSIVE"}};
    for (const auto& [code, text] : kinds) {
        if (!code)
            continue;
        // A code that the cell refuses ends the search: later kinds aren't tried and the title
        // stays.
        if (!passive->Setup(code))
            return false;
        passiveTitleLabel->text = Norwend::Zoz::TextOf(text);
        return true;
    }
    return false;
}

static std::uint32_t FirstOf(const std::vector<std::uint32_t>& codes) {
    return codes.empty() ? 0 : codes.front();
}
bool UIEnigmaPassiveInfo::Set(const Norwend::Network::mission_protocol::enigma_order_struct& order) {
    const auto &gained = order.passive_on_achieve, &lost = order.remove_passive_on_achieve;
    // The values go by position and must keep the order of the struct's fields.
    return Set(PassiveCodeData{FirstOf(gained.ally_passive_code), FirstOf(lost.ally_passive_code),
                               FirstOf(gained.enemy_passive_code), FirstOf(lost.enemy_passive_code)});
}
bool UIEnigmaPassiveInfo::Set(const Norwend::Models::FieldEnigmaBossData& boss) {
    return Set(PassiveCodeData{boss.AllyPassiveCodeOnDefeat(), boss.AllyRemovePassiveCodeOnDefeat(),
                               boss.EnemyPassiveCodeOnDefeat(), boss.EnemyRemovePassiveCodeOnDefeat()});
}
