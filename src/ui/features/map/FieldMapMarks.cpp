/*
 * Builds the two lists a map needs for the block shown now: marks (Collect) and faces
 * (CollectFaces). Collect goes through characters, party recruits, war battles and active
 * locations, and puts the quest goals last, since on the small map these remove other marks at the
 * same target. A mark starts from a type: GetIconType reads it from the live object, LookOf gives
 * it sprite, size and depth, and the Add functions then refine the newest mark in the vector.
 * Nothing is kept between calls: the state is read afresh from the shared models and managers.
 */
#include "FieldMapMarks.h"

#include <algorithm>

#include "characters/looks/RangeSwitchModelControlBase.h"
#include "core/GameTime.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "field/blocks/ActiveBlockEventLocation.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldBattles.h"
#include "field/scene/FieldManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/BattleWaveTableData.h"
#include "masterdata/BlockData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/FieldMaterialRewardData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/InstanceDungeonData.h"
#include "masterdata/LegendaryBossData.h"
#include "masterdata/MiniMapIconData.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/lookups/Battles.h"
#include "masterdata/lookups/Bosses.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/chat/ChatLogModel.h"
#include "models/dungeon/InstanceDungeonModel.h"
#include "models/enigma/EnigmaModel.h"
#include "models/enigma/FieldEnigmaBossData.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildMemberInfo.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/map/FieldMode.h"
#include "models/map/WarpPointModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/quest/QuestInfo.h"
#include "models/quest/QuestModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_event_type.h"
#include "protocol/guild_information_struct.h"
#include "protocol/quest_clear_type.h"
#include "protocol/quest_list_flag.h"
#include "world/effects/EffectController.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NpcFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using namespace Norwend::Network::mission_protocol;

using Type = UIFieldMapIconType;
using Location = ActiveBlockEventLocation;

namespace {

// ---- How each kind looks

struct Look {
    // Points to a string literal, so a Look can be copied freely; MarkOf turns it into the string
    // of the mark.
    const char* sprite;
    float size;
    int depth;
};
// The depths form one scale over all kinds, so a new kind must be fitted in between: a quest goal
// (55 to 57) covers the sign of a quest giver (50 to 52), which covers a plain NPC (30). Several
// sprites are only a start that SpriteOf, AddEffect or AddLocation replaces. Types not listed,
// Enemy among them, end in the default look.
Look LookOf(Type type) {
    switch (type) {
        case Type::EnemyWithID:
            return {"gvg_enemy01", 36, 40};
        case Type::Npc:
            return {"npc", 32, 30};
        case Type::OtherPlayer:
            return {"player", 26, 20};
        case Type::PartyMember:
            return {"party", 36, 60};
        case Type::PartyMemberRecruit:
            return {"recruit", 40, 61};
        case Type::QuestAccept:
        case Type::SeasonQuest:
            return {"npc_ques1", 42, 51};
        case Type::QuestReceived:
        case Type::SeasonQuestReceived:
            return {"npc_ques2", 38, 50};
        case Type::QuestGetBounty:
            return {"npc_ques3", 42, 52};
        case Type::NpcQuestColosseum:
            return {"npc_duel", 40, 50};
        case Type::WarpPost:
            return {"post_active", 38, 45};
        case Type::Material:
            return {"material", 30, 15};
        case Type::Raid:
            return {"raid", 42, 42};
        case Type::ActiveQuest:
            return {"quest", 44, 57};
        case Type::ActiveMission:
            return {"quest_mission", 40, 56};
        case Type::ActiveDaily:
            return {"quest_daily", 40, 55};
        case Type::DungeonBoss:
            return {"boss", 46, 44};
        case Type::DungeonMediumBoss:
            return {"boss_medium", 40, 43};
        case Type::EnigmaBoss:
            return {"boss", 46, 44};
        case Type::EnigmaMediumBoss:
            return {"boss_medium", 40, 43};
        case Type::EnigmaOrderTarget:
            return {"enigma_target", 36, 43};
        case Type::EnigmaOrderTargetMediumBoss:
            return {"enigma_target_boss", 42, 44};
        case Type::FieldBattle:
            return {"battle", 36, 58};
        case Type::Portal:
            return {"portal_on", 24, 12};
        case Type::DungeonWall:
        case Type::EnigmaRoadClosed:
        case Type::VisibleWall:
            return {"wall", 14, 10};
        case Type::UnbreakableWall:
            return {"wall_strong", 14, 10};
        case Type::WarArea:
        case Type::NormalEffect:
            return {"effect", 32, 14};
        default:
            return {"enemy", 26, 35};
    }
}
// Gives a square mark without name, offset or angle. Gates change the width afterwards, and walls
// set a length as well.
MapMark MarkOf(Type type, SceneObject& target) {
    const Look look = LookOf(type);
    return {target, look.sprite, {look.size, look.size}, look.depth};
}

std::uint32_t WarpLevel() {
    return NorwendFacilityInstallModel::Get().WarpFacilityLevel();
}

// ---- Who is there

bool IsInAnyDungeon() {
    const auto& dungeon = InstanceDungeonModel::Get();
    return dungeon.IsNowInstanceDungeon() || dungeon.IsNowInstanceLightDungeon();
}

// The first boss among those who wait in its battle.
Type GetEnemyType(const MobFieldData& mob) {
    // The answer for a mob that neither the dungeon nor the Enigma singles out; both checks below
    // fall back to it.
    const Type usual = mob.BaseInfo().type == enum_baseobject_type::raid ? Type::Raid : Type::Enemy;
    const auto battle = mob.battleData();
    if (IsInAnyDungeon() && battle) {
        const auto& dungeon = *InstanceDungeonModel::Get().CurrentInstanceDungeonData;
        // The smaller of the two counts is the limit, so a wavenum beyond the listed groups can't
        // read past their end: with wavenum 3 and two groups, two waves are searched.
        const std::size_t waves = std::min<std::size_t>(battle->wavenum, battle->waveGroups.size());
        for (std::size_t wave = 0; wave < waves; ++wave)
            for (const auto& enemy : BattleWaveTableHelper::GetBattleWaveDataEnemyList(battle->waveGroups[wave])) {
                // Code 0 is ruled out first, since it would otherwise match a dungeon whose
                // bossCode is 0 too. Within one enemy the main boss is tested before the medium
                // ones, but an earlier enemy or wave decides before a later one.
                if (enemy->code && enemy->code == dungeon.bossCode)
                    return Type::DungeonBoss;
                if (enemy->code && Contains(dungeon.mediumBossCode, enemy->code))
                    return Type::DungeonMediumBoss;
            }
    }
    const auto& enigma = EnigmaModel::Get();
    if (!enigma.IsNowEnigmaMode())
        return usual;
    // An order target without boss data is a plain target. With boss data, being the core
    // outweighs being a target, so a core boss that is also ordered stays EnigmaBoss; only other
    // bosses show that they are targets.
    const bool isTarget = enigma.IsOrderTargetEnemy(mob);
    const auto boss = enigma.GetMatchFieldEnigmaBossData(mob);
    if (!boss)
        return isTarget ? Type::EnigmaOrderTarget : usual;
    return boss->IsCore() ? Type::EnigmaBoss : isTarget ? Type::EnigmaOrderTargetMediumBoss : Type::EnigmaMediumBoss;
}

// The order of the checks is the priority. A warp post stays a post even if it has a quest, and a
// duel that isn't cleared shows even where HasDisplayQuest is false. The remaining quests need
// that flag, and a progress not named in the switch gives a plain NPC.
Type GetNpcType(const NpcFieldData& npc) {
    using Progress = NpcFieldData::QuestProgressType;
    const auto& [quest, progress] = npc.CurrentProgressInfo;
    if (npc.IsNorwendPost)
        return Type::WarpPost;
    if (!quest)
        return Type::Npc;
    if (quest->clearType == quest_clear_type::npc_colosseum && progress != Progress::CLEAR)
        return Type::NpcQuestColosseum;
    if (!npc.HasDisplayQuest)
        return Type::Npc;
    switch (progress) {
        case Progress::ACCEPT:
            return quest->seasonEventID ? Type::SeasonQuest : Type::QuestAccept;
        case Progress::RECEIVED:
            return quest->seasonEventID ? Type::SeasonQuestReceived : Type::QuestReceived;
        case Progress::GET_BOUNTY:
            return Type::QuestGetBounty;
        default:
            return Type::Npc;
    }
}

// Players may want to see at once who is their friend or of their guild.
std::string OtherPlayerSprite(const FieldObjectData& player) {
    if (!Config::GetGameConfig().NamePlateSpecialUserColor.value())
        return "player";
    const auto self = GuildModel::Get().SelfGuildMemberInfo();
    const bool isOfGuild = self && self->GuildId == player.GuildInfo().guild.guild_id;
    const bool isFriend = static_cast<bool>(FriendModel::Get().GetFriend(player.AccountID()));
    return isOfGuild ? isFriend ? "player_guildfriend" : "player_guild" : isFriend ? "player_friend" : "player";
}

// Refines the sprite of LookOf by what the object itself tells, and gives back the usual one where
// there is nothing special. The type must come from GetIconType for the same object, because the
// season cases rely on it.
std::string SpriteOf(Type type, const FieldObjectData& one, const std::string& usual) {
    const auto* npc = dynamic_cast<const NpcFieldData*>(&one);
    const auto* mob = dynamic_cast<const MobFieldData*>(&one);
    switch (type) {
        case Type::OtherPlayer:
            return OtherPlayerSprite(one);
        case Type::EnemyWithID:
            // The number sprite needs the player's entry in the enemy group; if it isn't found,
            // the usual sprite stays.
            if (const auto enemy = WarModel::Get().GetEnemyGroupPlayerByObjectID(one.ObjectID))
                return WarModel::GetWarFieldMapEnemyNumberSpriteName(enemy->FieldMapDisplayID);
            return usual;
        case Type::Npc:
            return npc && npc->NpcData && !npc->NpcData->mapIcon.IsEmpty() ? npc->NpcData->mapIcon.Str() : usual;
        case Type::SeasonQuest:
        case Type::SeasonQuestReceived: {
            // No null check is needed here: the season types come only from GetNpcType, which is
            // called with an NpcFieldData and returns them only when a quest is set.
            const auto sprite = GameSettingsHelper::GetSeasonEventQuestIconName(
                npc->CurrentProgressInfo.Data->seasonEventID,
                static_cast<std::uint32_t>(npc->CurrentProgressInfo.QuestProgress), "npc_ques1", "npc_ques2",
                "npc_ques3");
            return sprite.empty() ? usual : sprite;
        }
        case Type::WarpPost:
            return npc && WarpPointModel::Get().IsActiveWarpPoint(npc->WarpPointId) ? "post_active" : "post_sleep";
        case Type::EnigmaMediumBoss:
        case Type::EnigmaOrderTargetMediumBoss:
            // Without a mob the lookup is skipped and the optional stays empty, which leads to the
            // usual sprite below.
            if (const auto boss = mob ? EnigmaModel::Get().GetMatchFieldEnigmaBossData(*mob) : std::nullopt)
                return boss->MediumBossSpriteName();
            return usual;
        default:
            return usual;
    }
}

// An object without this control counts as not hidden.
bool IsHidden(const FieldObjectData& one) {
    return one.RangeSwithModelCtrl &&
           one.RangeSwithModelCtrl->ActiveAppearanceType() == NorwendData::OBJECT_APPEARANCE_TYPE::INVISIBLE;
}
// These are drawn even when IsHidden says no. VisibleObj lets them through at any warp level, so
// the hidden state is the only thing this overrides. EnigmaMediumBoss isn't among them and
// vanishes while hidden.
bool IsAlwaysVisible(Type type) {
    return type == Type::EnigmaBoss || type == Type::EnigmaOrderTarget || type == Type::EnigmaOrderTargetMediumBoss;
}

// A quest that can be done again bears a small sign.
void AddRepeat(std::vector<MapMark>& marks, const NorwendData::QuestData& quest, Type type) {
    static constexpr Type kTypes[] = {Type::QuestAccept, Type::QuestReceived,       Type::QuestGetBounty,
                                      Type::SeasonQuest, Type::SeasonQuestReceived, Type::ActiveQuest};
    if (!quest.repeat || !Contains(kTypes, type))
        return;
    // A copy, not a reference: push_back below may move the vector's storage.
    MapMark sign = marks.back();
    sign.name.clear();
    sign.sprite = "repeat";
    // The offset has to be taken before the size shrinks. For a quest sign of 42 it is 16.8 both
    // ways, and the small sign is then 23.1 wide and one depth higher, so that it lies over its
    // own mark.
    sign.offset = sign.size * 0.4f;
    sign.size = sign.size * 0.55f;
    ++sign.depth;
    marks.push_back(sign);
}

// The face of a boss stands for the one who leads to him.
Ptr<const NorwendData::PersonTableData> LegendaryFace(const FieldObjectData& one) {
    const auto boss = one.IsFieldNpc() ? LegendaryBossTableHelper::GetLegendaryBossDataByNpc(one.NpcCode()) : nullptr;
    return boss ? PersonTableHelper::GetPersonDataByReferenceCharacterCode(boss->libraryCode) : nullptr;
}

void AddObjects(std::vector<MapMark>& marks, const FieldManager& field, bool isMiniMap) {
    const std::uint32_t level = WarpLevel();
    for (const auto& [id, one] : field.CharacterList) {
        if (!one || one->IsSelf())
            continue;
        const Type type = FieldMapMarks::GetIconType(*one);
        // Two separate reasons to leave somebody out: he is invisible now, or the warp facility is
        // too low for his type.
        const bool isSeen = !IsHidden(*one) && FieldMapMarks::VisibleObj(type, level);
        // Only a plain NPC gives way to his legendary face. If he has a quest to show, his type
        // differs and he keeps the quest mark; CollectFaces tests the same type, and the two must
        // stay in step.
        if ((!isSeen && !IsAlwaysVisible(type)) || (type == Type::Npc && LegendaryFace(*one)))
            continue;
        marks.push_back(MarkOf(type, one->GetObject()));
        // Copied before the next line overwrites the sprite, because it is needed again to tell
        // whether the sprite has changed.
        const std::string usual = marks.back().sprite;
        marks.back().sprite = SpriteOf(type, *one, usual);
        // The comparison adds 0 or 1: an NPC with an icon of his own gets depth 31 instead of 30.
        marks.back().depth += type == Type::Npc && marks.back().sprite != usual;  // his trade lies over who only talks
        const auto* npc = dynamic_cast<const NpcFieldData*>(one.Get());
        if (npc && !isMiniMap && type != Type::WarpPost)
            marks.back().name = OrEmpty(npc->NpcData).name.Str();
        // The quest may be one that isn't displayed; then the type is Npc, which AddRepeat doesn't
        // accept, and no sign appears.
        if (npc && npc->CurrentProgressInfo.Data)
            AddRepeat(marks, *npc->CurrentProgressInfo.Data, type);
    }
}

// Who has just looked for members of his party.
void AddRecruits(std::vector<MapMark>& marks, const FieldManager& field) {
    // The chat may name players who aren't in the field now; FindCharacter finds none for them and
    // they are passed over. The others keep their own mark from AddObjects, and the offset moves
    // this sign off it.
    for (const auto& message : ChatLogModel::Get().GetFieldPartyRecruitChatInfo())
        if (const auto player = field.FindCharacter(message->ObjectId)) {
            marks.push_back(MarkOf(Type::PartyMemberRecruit, player->GetObject()));
            marks.back().offset = {0, 34};
        }
}

// In a war, the monsters that are being fought.
void AddBattles(std::vector<MapMark>& marks, const FieldManager& field, bool isMiniMap) {
    constexpr float kScaleOnMiniMap = 0.6f;
    if (!WarModel::Get().IsNowWarMode())
        return;
    for (const auto& [mob, battle] : field.Battles->BattleInfoList)
        if (const auto one = field.FindCharacter(mob)) {
            // Depth 58 lies over the mob's own mark, whose depth is 44 at most. On the small map
            // the size drops from 36 to 21.6.
            marks.push_back(MarkOf(Type::FieldBattle, one->GetObject()));
            marks.back().size = marks.back().size * (isMiniMap ? kScaleOnMiniMap : 1);
        }
}

// ---- Places where something happens

// Lies across a way.
MapMark& AddBar(std::vector<MapMark>& marks, const Location& location, Type type) {
    // The reference returned holds only until something else is added to the vector, so callers
    // finish the mark before adding the next. The location must have a gameObj, which Collect
    // checks beforehand.
    MapMark& mark = marks.emplace_back(MarkOf(type, *location.rectInfo.gameObj));
    mark.turnsWithMap = true;
    mark.angle = -location.rectInfo.gameObj->LocalAngles().y;
    return mark;
}
void AddWall(std::vector<MapMark>& marks, const Location& location, Type type) {
    MapMark& mark = AddBar(marks, location, type);
    // Besides the scaling, this flag keeps the wall when AddQuests clears the marks at a goal on
    // the small map.
    mark.growsWithMap = true;
    mark.length = location.location.scale.x;
}

void AddEffect(std::vector<MapMark>& marks, const Location& location) {
    const auto* effect = location.effect.Get();
    // A negative EffectId becomes 0 before the cast; unconverted, it would turn into a huge
    // unsigned key.
    const auto row =
        effect ? MiniMapIconTableHelper::Get(static_cast<std::uint64_t>(std::max(effect->EffectId, 0))) : nullptr;
    const bool isWar = WarModel::Get().IsNowWarMode();
    // A war shows each active effect that has a sprite in the table; elsewhere Argument(1) must be
    // set too.
    if (!row || row->spriteName.IsEmpty() || !location.rectInfo.isActive || (!isWar && !location.Argument(1)))
        return;
    marks.push_back(MarkOf(isWar ? Type::WarArea : Type::NormalEffect, *location.rectInfo.gameObj));
    marks.back().sprite = row->spriteName.Str();
    marks.back().turnsWithMap = !isWar && row->lockRotation;
}

// The arguments shift with the kind of gate. For areamove, Argument(0) is the area and Argument(1)
// the block; for blockmove, the area is the current one and Argument(0) is the block.
std::string PlaceBehind(const Location& gate) {
    const bool isWayOut = gate.IsOfType(enum_event_type::areamove);
    const auto area = isWayOut ? static_cast<std::uint32_t>(gate.Argument(0)) : UserInfoModel::Get().MasterAreaCode();
    const auto block = static_cast<std::uint32_t>(gate.Argument(isWayOut ? 1 : 0));
    return OrEmpty(BlockDataTableHelper::GetBlockDataByAreaCodeAndBlockId(area, block)).blockName.Str();
}

void AddLocation(std::vector<MapMark>& marks, const Location& location, std::uint32_t level, bool isMiniMap) {
    constexpr float kPortalPixels = 5;
    const bool isOpen = location.rectInfo.isActive;
    const auto mode = CurrentFieldMode();
    switch (static_cast<std::int32_t>(location.location.locationtype)) {
        case enum_event_type::areamove:
        case enum_event_type::blockmove: {
            MapMark& gate = AddBar(marks, location, Type::Portal);
            // Only the width follows the gate: a scale of 7.5 gives 37.5, cut to 37, while the
            // height stays 24. A closed gate is drawn too, with the other sprite.
            gate.size.x = std::trunc(location.location.scale.x * kPortalPixels);
            gate.sprite = isOpen ? "portal_on" : "portal_off";
            if (!isMiniMap)
                gate.name = PlaceBehind(location);
            break;
        }
        case enum_event_type::effect:
            AddEffect(marks, location);
            break;
        case enum_event_type::material: {
            const auto reward = FieldMaterialRewardTableHelper::GetFieldMaterialRewardData(
                static_cast<std::uint32_t>(location.Argument(2)));
            // Materials have their level check here, as VisibleObj isn't asked about locations.
            // undisplayMinimap hides the material on the large map as well, since isMiniMap plays
            // no part in this case; a missing reward row hides nothing.
            if (isOpen && level >= GameSettingsHelper::ShowMaterialIconWarpLv() &&
                !(reward && reward->undisplayMinimap))
                marks.push_back(MarkOf(Type::Material, *location.rectInfo.gameObj));
            break;
        }
        case enum_event_type::wall:
            // In normal mode outside a dungeon these walls aren't drawn. The sprite is the same
            // for all three types, so the choice changes only the type passed on.
            if (isOpen && (mode != FieldMode::Normal || IsInAnyDungeon()))
                AddWall(marks, location,
                        mode == FieldMode::War      ? Type::VisibleWall
                        : mode == FieldMode::Enigma ? Type::EnigmaRoadClosed
                                                    : Type::DungeonWall);
            break;
        case enum_event_type::wall2:
            if (isOpen && mode == FieldMode::Enigma)
                AddWall(marks, location, Type::UnbreakableWall);
            break;
        default:
            break;
    }
}

// ---- Quests

SceneObject* QuestTarget(const NorwendData::QuestData& quest, const FieldManager& field, const BlockManager& blocks) {
    if (quest.npcindexid) {
        // dynamic_cast of a null pointer gives null, so empty entries in the list drop out here
        // without a check of their own.
        for (const auto& [id, one] : field.CharacterList)
            if (const auto* npc = dynamic_cast<const NpcFieldData*>(one.Get());
                npc && npc->QuestNumber() == quest.npcindexid)
                return &npc->GetObject();
        return nullptr;
    }
    for (const auto& location : blocks.ActiveEventLocationList)
        if (quest.locationid && location->location.eventlocid == quest.locationid)
            return location->rectInfo.gameObj.Get();
    return nullptr;
}

void AddQuests(std::vector<MapMark>& marks, bool isMiniMap) {
    constexpr float kCircleSize = 200;
    auto quests = QuestModel::Get().GetActiveQuestInfo();
    std::ranges::reverse(quests);  // where several lead to one place, the small map shows the most important one
    for (const auto& info : quests) {
        const auto& quest = *info->QuestData;
        auto* target = FieldMapMarks::GoalOf(*info);
        if (!target)
            continue;
        const Type type = QuestModel::GetFieldMapIconType(quest);
        if (quest.fieldSearchType) {  // somewhere around there
            // The search type is a factor: 1 gives a circle of 200, 2 one of 400. It grows with
            // the map and, at depth 5, lies under the other marks.
            const float size = kCircleSize * static_cast<float>(quest.fieldSearchType);
            marks.push_back({*target, "circle", {size, size}, 5, true});
            // A mission that has a circle gets no icon, and on the small map it clears nothing
            // away.
            if (type == Type::ActiveMission)
                continue;
        }
        if (isMiniMap)  // it has no room for who waits there, too
            std::erase_if(marks, [&](const MapMark& mark) { return mark.target == target && !mark.growsWithMap; });
        marks.push_back(MarkOf(type, *target));
        marks.back().offset = {0, isMiniMap ? 0.0f : 30.0f};
        AddRepeat(marks, quest, type);
    }
}

// ---- Faces

Ptr<const NorwendData::PersonTableData> PersonOf(const NorwendData::QuestData& quest) {
    const auto character = CharacterTableHelper::GetBaseCharacterData(quest.baseCharacterCode);
    return character ? PersonTableHelper::GetPersonData(character->personCode) : nullptr;
}
// The story that starts at this NPC number or event location in the player's current block, or
// null.
Shared<QuestInfo> StoryAt(std::uint32_t code) {
    const auto& user = UserInfoModel::Get();
    return QuestModel::Get().GetRectNpcCodeQuest(user.MasterAreaCode(), user.MasterAreaBlock, code);
}
MapFace FaceOf(SceneObject& target, Ptr<const NorwendData::IconData> icon) {
    const auto& face = OrEmpty(icon);
    return {target, face.type, face.code};
}

void AddStoryFace(std::vector<MapFace>& faces, const Location& location) {
    const bool isTag = location.IsOfType(enum_event_type::storytag);
    if (!location.location.active || !location.rectInfo.gameObj)
        return;
    const auto story = StoryAt(location.location.eventlocid);
    const auto personCode = static_cast<std::uint32_t>(location.Argument(0));
    // A storytag place shows a face even without a story; other places need one.
    if (!story && !isTag)
        return;
    constexpr std::uint32_t kCharacterIcon = 8;
    if (!story && !personCode) {  // somebody, nobody knows who
        faces.push_back({*location.rectInfo.gameObj, kCharacterIcon, 0});
        return;
    }
    // A story's character goes before the person named by the tag. If neither leads to a known
    // person, no face is added.
    if (const auto person = story ? PersonOf(*story->QuestData) : PersonTableHelper::GetPersonData(personCode))
        faces.push_back(FaceOf(*location.rectInfo.gameObj, person->battleIcon));
}

}  // namespace

// ---- All of it

SceneObject* FieldMapMarks::GoalOf(const QuestInfo& info) {
    constexpr std::uint32_t kStoryQuests = 99;
    const auto field = FieldManager::GetInstance();
    const auto blocks = BlockManager::GetInstance();
    const auto& user = UserInfoModel::Get();
    const auto& quest = *info.QuestData;
    const bool isHere = info.Stateflag() == quest_list_flag::order && quest.areaCode == user.MasterAreaCode() &&
                        quest.blockid == user.MasterAreaBlock &&
                        (quest.seasonEventID != kStoryQuests || !quest.baseCharacterCode);
    return field && blocks && isHere ? QuestTarget(quest, *field, *blocks) : nullptr;
}
// Mobs are tested first, then NPCs; what is left is treated as a player. Membership in the party
// outweighs everything a war says about him, and EnemyWithID is possible only during a war.
Type FieldMapMarks::GetIconType(const FieldObjectData& one) {
    if (const auto* mob = dynamic_cast<const MobFieldData*>(&one))
        return GetEnemyType(*mob);
    if (one.IsFieldNpc()) {
        const auto* npc = dynamic_cast<const NpcFieldData*>(&one);
        return npc ? GetNpcType(*npc) : Type::Npc;
    }
    if (FieldPartyModel::Get().IsInSameParty(one.AccountID()))
        return Type::PartyMember;
    const auto& war = WarModel::Get();
    return war.IsNowWarMode() && war.GetEnemyGroupPlayerByObjectID(one.ObjectID) ? Type::EnemyWithID
                                                                                 : Type::OtherPlayer;
}

// The level needed is included: a facility exactly at the setting already shows the icon. Types
// without a case pass here, which says nothing of other checks: Material has its own in
// AddLocation.
bool FieldMapMarks::VisibleObj(Type type, std::uint32_t warpFacilityLevel) {
    if (WarModel::Get().IsNowWarMode())
        return true;
    switch (type) {
        case Type::QuestAccept:
        case Type::QuestReceived:
        case Type::QuestGetBounty:
        case Type::SeasonQuest:
        case Type::SeasonQuestReceived:
        case Type::NpcQuestColosseum:
            return warpFacilityLevel >= GameSettingsHelper::ShowQuestIconWarpLv();
        case Type::Enemy:
        case Type::EnemyWithID:
        case Type::Raid:
        case Type::DungeonBoss:
        case Type::DungeonMediumBoss:
            return warpFacilityLevel >= GameSettingsHelper::ShowMobIconWarpLv();
        case Type::WarpPost:
            return warpFacilityLevel >= GameSettingsHelper::ShowNorwendpostIconWarpLv();
        default:
            return true;
    }
}

std::vector<MapMark> FieldMapMarks::Collect(bool isMiniMap) {
    std::vector<MapMark> marks;
    const auto field = FieldManager::GetInstance();
    const auto blocks = BlockManager::GetInstance();
    if (!field || !blocks)
        return marks;
    AddObjects(marks, *field, isMiniMap);
    AddRecruits(marks, *field);
    AddBattles(marks, *field, isMiniMap);
    const std::uint32_t level = WarpLevel();
    for (const auto& location : blocks->ActiveEventLocationList)
        if (location->rectInfo.gameObj)
            AddLocation(marks, *location, level, isMiniMap);
    // Has to stay last: on the small map it can only clear marks that are already in the list.
    AddQuests(marks, isMiniMap);
    return marks;
}

std::vector<MapFace> FieldMapMarks::CollectFaces() {
    std::vector<MapFace> faces;
    const auto field = FieldManager::GetInstance();
    const auto blocks = BlockManager::GetInstance();
    if (!field || !blocks)
        return faces;
    for (const auto& location : blocks->ActiveEventLocationList)
        AddStoryFace(faces, *location);
    for (const auto& [id, one] : field->CharacterList) {
        const auto* npc = dynamic_cast<const NpcFieldData*>(one.Get());
        if (!npc)
            continue;
        const auto number = npc->QuestNumber();
        // An NPC without a quest number can't begin a story. One with a story may also pass the
        // next test and then gets two faces.
        if (const auto story = number ? StoryAt(*number) : nullptr)
            if (const auto person = PersonOf(*story->QuestData))
                faces.push_back(FaceOf(npc->GetObject(), person->battleIcon));
        if (const auto person = GetIconType(*npc) == Type::Npc ? LegendaryFace(*npc) : nullptr) {
            // Can't be null here: LegendaryFace gave a person, and it does so only after finding a
            // boss by this same NpcCode.
            const auto boss = LegendaryBossTableHelper::GetLegendaryBossDataByNpc(npc->NpcCode());
            faces.push_back(FaceOf(npc->GetObject(), person->icon));
            faces.back().isNotHeld =
                !LegendaryBossTableHelper::IsHeld(Norwend::GameTime::UnixTimeNow(), boss->legendaryBossCode);
        }
    }
    return faces;
}
