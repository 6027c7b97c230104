/*
 * Writes the game's own lines into the chat: system messages, story dialogue and the summary of a
 * battle, all through AddChatLog and under account 0. For a battle, InitializeBattle clears the
 * sums and notes the time, the damage handlers add to the sums hit by hit, and FinalizeBattle
 * turns them into lines. The handlers count only while isDamageNotifyCut_ is false; FinalizeBattle
 * sets it, and StartArea in the model lifts it again.
 */
#include <algorithm>
#include <limits>

#include "engine/TextFormat.h"
#include "engine/WallClock.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DramaData.h"
#include "masterdata/DramaTarget.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/character/CharacterInventoryInfo.h"
#include "models/chat/ChatLogModel.h"
#include "models/story/DramaDataExtensions.h"
#include "protocol/battle_condition_damage_struct.h"
#include "protocol/battle_damage_struct.h"
#include "protocol/enum_chattype.h"
#include "world/TheBattle.h"
#include "world/objects/BattleObjectData.h"

// What the game itself writes into the chat.

namespace Norwend::Models {

using Zoz::GameSettingsHelper;
using Zoz::StringTableHelper;
using enum_chattype = Network::mission_protocol::enum_chattype;

void ChatLogModel::AddSystemLog(const std::string& message) {
    AddChatLog(enum_chattype::system, {}, 0, 0, StringTableHelper::Get("DIC_CHAT_TUB_SYSTEM"), message);
}

// ---- Stories

void ChatLogModel::AddDramaLog(const NorwendData::DramaData& dramaData) {
    using Target = NorwendData::DramaTarget;
    const auto target = dramaData.target;
    // Story data with a target other than these three leaves no line in the chat.
    if (target != Target::LeftChara && target != Target::RightChara && target != Target::BothChara)
        return;
    const std::uint64_t code = dramaData.dramaCharacterCode;
    // Code 0 is not looked up. Without an NPC the line still appears, only with an empty icon.
    const auto npc = code ? Zoz::FieldNpcTableHelper::GetFieldNpcData(code) : nullptr;
    const Icon icon = npc ? NorwendData::OrEmpty(NorwendData::OrEmpty(npc->personData).icon) : Icon();
    AddChatLog(enum_chattype::npc, icon, 0, 0, Zoz::DramaDataExtensions::SpeakerName(code),
               Zoz::DramaDataExtensions::Text(dramaData));
}

// ---- Battles

void ChatLogModel::InitializeBattle() {
    totalConditionDamage_ = 0;
    damageTotals_.Clear();
    // Also serves as the sign that a battle was begun: without it FinalizeBattle writes nothing.
    startBattleTime_ = WallClock::LocalNow();
}

void ChatLogModel::OnBattleDamage(const std::vector<Network::mission_protocol::battle_damage_struct>& damages) {
    if (isDamageNotifyCut_)
        return;
    for (const auto& hit : damages) {
        const auto from = TheBattle::Find(hit.fromobjectid), to = TheBattle::Find(hit.targetobjectid);
        // Either object may be gone by now, and such a hit is skipped. The sums are kept by the
        // source's object id, so each fighter gets a line of his own at the end.
        const bool isOwn = from && !from->IsEnemy() && from->IsSelf() && from->IsPlayer();
        if (hit.damage.value > 0 && isOwn && to && to->IsEnemy())
            damageTotals_[hit.fromobjectid] += hit.damage.value;
    }
}

void ChatLogModel::OnConditionDamage(
    const std::vector<Network::mission_protocol::battle_condition_damage_struct>& damages) {
    if (isDamageNotifyCut_)
        return;
    // The source is not asked here, so everything that conditions do to enemies runs into one sum.
    for (const auto& hit : damages)
        if (const auto to = TheBattle::Find(hit.targetobjectid); hit.damage > 0 && to && to->IsEnemy())
            totalConditionDamage_ += hit.damage;
}

void ChatLogModel::FinalizeBattle() {
    // The start time is taken out and the flag set before any return, so a second call writes
    // nothing. The flag has to stand first in the condition, because || would leave it unset when
    // there is no start time.
    const auto start = std::exchange(startBattleTime_, std::nullopt);
    if (std::exchange(isDamageNotifyCut_, true) || !start)
        return;
    const double duration = WallClock::LocalNow().SecondsSince(*start);
    // The device's clock can stand still or be set back in between, and the damage is divided by
    // this below.
    if (duration <= 0)
        return;
    const auto add = [this](const std::string& name, const Icon& icon, const std::string& text) {
        AddChatLog(enum_chattype::battle_log, icon, 0, 0, name, text);
    };
    const Icon battleIcon{GameSettingsHelper::ChatBattleIconType(), GameSettingsHelper::ChatBattleIconCode(), 0, 0};
    const std::string battleName = StringTableHelper::Get("DIC_CHAT_BATTLE_NAME");
    const auto seconds = static_cast<std::int64_t>(duration);
    add(battleName, battleIcon,
        FormatText(StringTableHelper::Get("DIC_CHAT_BATTLE_ENDINFO_TIME"), seconds / 60 % 60, seconds % 60));

    for (const auto& [objectId, total] : damageTotals_) {
        const auto fighter = TheBattle::Find(objectId);
        const auto character = fighter ? fighter->charaData() : nullptr;
        if (!character || !character->personData)
            continue;
        // Converting a double that doesn't fit the integer is undefined, so the limit comes before
        // the cast. 9000 damage in 60 seconds gives 150; a huge sum in a tiny fraction of a second
        // stops at the limit.
        constexpr double kMost = std::numeric_limits<std::int32_t>::max();
        const auto perSecond = static_cast<std::int32_t>(std::min(static_cast<double>(total) / duration, kMost));
        add(fighter->Name, NorwendData::OrEmpty(character->personData->icon),
            FormatText(StringTableHelper::Get("DIC_CHAT_BATTLE_ENDINFO_DAMAGE_CHARA"), total, perSecond));
    }
    if (totalConditionDamage_ > 0)
        add(battleName, battleIcon,
            FormatText(StringTableHelper::Get("DIC_CHAT_BATTLE_ENDINFO_DAMAGE_CONDITION"), totalConditionDamage_));
}

}  // namespace Norwend::Models
