/*
 * Fills and moves the name plate over a monster, player or other person in the field. SetTarget
 * attaches the plate and SetSpecInfo rebuilds what depends on who the target is; changes in
 * quests, war, settings, experience and area redo the parts they touch. OnFrame places the plate
 * through Hang and follows what the target is doing. shownState_ and shownMode_ remember what was
 * last drawn, so icons are touched only on a change. Several steps write the name's colour, and
 * the later one wins, so their order matters.
 */
#include "UIFieldCharacterInfo.h"

#include <algorithm>

#include "characters/actions/MotionController.h"
#include "core/LayerUtility.h"
#include "core/settings/Config.h"
#include "engine/AmountText.h"
#include "engine/Camera.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/Panel.h"
#include "engine/Physics.h"
#include "engine/Sprite.h"
#include "engine/TextFormat.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "field/scene/SelfMovement.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/BattleTableData.h"
#include "masterdata/CampaignType.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DropData.h"
#include "masterdata/DropItemData.h"
#include "masterdata/FieldNpcData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/WeatherData.h"
#include "masterdata/lookups/Characters.h"
#include "models/TheField.h"
#include "models/friend/FriendModel.h"
#include "models/guild/GuildModel.h"
#include "models/login/UserInfoModel.h"
#include "models/party/FieldPartyModel.h"
#include "models/promotion/CampaignModel.h"
#include "models/quest/QuestModel.h"
#include "models/war/WarModel.h"
#include "protocol/enum_autopilot_mode.h"
#include "protocol/enum_blockobjectstate_type.h"
#include "protocol/quest_clear_type.h"
#include "ui/features/hud/FieldStatusIcons.h"
#include "ui/widgets/StatusIcons.h"
#include "ui/widgets/UIExplorerRankCell.h"
#include "ui/widgets/UIIcon.h"
#include "world/objects/AnotherPlayerFieldData.h"
#include "world/objects/MobFieldData.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using State = Norwend::Network::mission_protocol::enum_blockobjectstate_type;
using Mode = Norwend::Network::mission_protocol::enum_autopilot_mode;

COMPONENT(UIFieldCharacterInfo);

// ---- Whom it belongs to

void UIFieldCharacterInfo::SetTarget(Object& target) {
    const auto* npc = dynamic_cast<const NpcFieldData*>(&target);
    // Left before Attach, so such a person never becomes the target of this plate.
    if (npc && npc->IsNorwendPost)
        return;
    Attach(target);
    SetSpecInfo();
    // Stands for nothing drawn yet. It must come before UpdateStatus, whose comparison then fails
    // and redraws the icons a former target left behind.
    shownState_ = shownMode_ = ~0u;
    UpdateStatus();
}
void UIFieldCharacterInfo::OnShown() {
    UIFieldPlate::OnShown();
    Follow(QuestModel::Get().OnUpdateQuestInfos, &UIFieldCharacterInfo::UpdateNpcMarks);
    Follow(WarModel::Get().OnUpdateFieldEnemyInformationOne, &UIFieldCharacterInfo::UpdateWarEnemyInfo);
    Follow(Config::GetGameConfig().NamePlateSpecialUserColor.OnChange, &UIFieldCharacterInfo::SetSpecInfo);
    if (const auto field = FieldManager::GetInstance()) {
        // The player's level limits which monsters may join him, so new experience can change a
        // monster's plate.
        Follow(field->NotifyUpdateNorwendExp, &UIFieldCharacterInfo::SetSpecInfo);
        Follow(field->OnFinishInAreaChange, &UIFieldCharacterInfo::UpdateNpcMarks);
    }
}

void UIFieldCharacterInfo::SetSpecInfo() {
    const auto* one = Target();
    if (!one)
        return;
    // The parts that belong to one kind of target go off first; the branches below turn on their
    // own. Without this a plate would keep icons of its former target.
    for (auto* object : {&iconSprite->GetObject(), &joinSprite->GetObject(), &attributeIcon->GetObject(),
                         &explorerRankCell->GetObject(), battlePowerObject.Get(), campaignEffectObject.Get()})
        object->SetActive(false);
    const auto row = one->npcData();
    // Monsters carry their own name, others take it from their table row if they have one, and
    // players from their base info.
    const std::string name = one->IsMob() ? one->Name : row ? row->name.Str() : one->BaseInfo().name;
    nameLabel->text = FormatText(TextOf("DIC_FIELD_CHARACTERINFO_NAME_FORMAT"), name);
    // Set back each time, because ShowMonster enlarges it for a boss.
    nameLabel->fontSize = normalFontSize;
    const auto battle = one->battleData();
    if (one->IsMob()) {
        nameLabel->color = monsterLabelColorSafe;
        if (battle)
            ShowMonster(*battle);
    } else if (one->IsPlayer()) {
        nameLabel->color = Config::GetGameConfig().NamePlateSpecialUserColor.value() ? GetLabelColorBySpecialUser()
                                                                                     : m_PlayerLabelColor;
        // The rank is shown for other players, not for the player himself.
        explorerRankCell->GetObject().SetActive(one->IsAnother());
        explorerRankCell->Setup(one->ExplorerRank.rank);
    } else {
        nameLabel->color = m_NpcLabelColor;
        iconSprite->spriteName = npcIcon;
        iconSprite->GetObject().SetActive(true);
    }
    // Has to follow the branches above, since it paints over the colour they gave the name of a
    // war enemy.
    UpdateWarEnemyInfo();
    UpdateNpcMarks();
    const auto person = one->PersonData();
    ActionRootObject->SetLocalPosition({person ? person->fieldUIOffsetX : 0, 0, 0});
}

// ---- Monsters

static std::uint32_t OwnPower() {
    const auto self = TheField::Self();
    return self ? self->PartyBattlePower() : 0;
}
// Whether the monster's power is within rate times the party's. With a party of 1000 and a rate of
// 1.5, a monster of 1500 still is and one of 1501 isn't.
static bool IsUpTo(float rate, const UIFieldCharacterInfo::Battle& battle) {
    return rate * static_cast<float>(OwnPower()) >= static_cast<float>(battle.battlePower);
}
UIFieldCharacterInfo::EnemyStrength UIFieldCharacterInfo::GetEnemyStrength(const Battle& battle) const {
    if (IsUpTo(1, battle))
        return EnemyStrength::Weak;
    // The greatest rate draws the line between rival and strong, in whatever order the rates
    // stand. With a party of 1000 and a greatest rate of 1.5, a monster of 1000 is weak, 1400 a
    // rival and 1600 strong. Without rates nothing is a rival.
    const float most = rates->empty() ? 0 : *std::max_element(rates->begin(), rates->end());
    return IsUpTo(most, battle) ? EnemyStrength::Rival : EnemyStrength::Strong;
}
std::optional<Color> UIFieldCharacterInfo::GetLabelColorByBattlePower(const Battle& battle) const {
    // A boss has its colour whatever the party's power.
    if (battle.bossFlag)
        return monsterLabelColorBoss;
    if (IsUpTo(1, battle))
        return monsterLabelColorSafe;
    std::optional<std::size_t> nearest;
    // Looks for the smallest rate that still reaches the monster. With a party of 1000, rates of 2
    // and 1.5 and a monster of 1400, both reach it and the colour of 1.5 is taken. Rates and
    // colours are paired by index, so the loop ends with the shorter list.
    for (std::size_t i = 0; i < std::min(rates->size(), rateColors->size()); ++i)
        if (IsUpTo(rates->at(i), battle) && (!nearest || rates->at(i) < rates->at(*nearest)))
            nearest = i;
    return nearest ? rateColors->at(*nearest) : monsterLabelColorUnsafe.Get();
}

void UIFieldCharacterInfo::ShowMonster(const Battle& battle) {
    battlePowerLabel->text = AmountText(battle.battlePower);
    if (const auto color = GetLabelColorByBattlePower(battle))
        nameLabel->color = *color;
    if (battle.bossFlag)
        nameLabel->fontSize = bossFontSize;
    iconSprite->spriteName = battle.isActive ? monsterIconSpriteUnsafe : monsterIconSpriteSafe;
    iconSprite->GetObject().SetActive(true);
    // Attribute 0 means there is none to show.
    attributeIcon->GetObject().SetActive(battle.battleLeaderAttribute != 0);
    attributeIcon->SetAttribute(static_cast<int>(battle.battleLeaderAttribute));
    SetupTameSprite(battle);
}

// Whether it may join the player, and how probably.
void UIFieldCharacterInfo::SetupTameSprite(const Battle& battle) {
    const auto& drop = DatabaseAsset::GetInstance().GetDropData(battle.monsterDrop);
    // The first item of the drop is looked up as a character. If it isn't one, the monster can't
    // join, and the sprite stays hidden as SetSpecInfo left it.
    const auto character = battle.monsterDrop && !drop.items.empty()
                               ? CharacterTableHelper::GetCharacterData(drop.items[0].code)
                               : nullptr;
    if (!character)
        return;
    const auto self = TheField::Self();
    const auto level = self ? self->NorwendLevelData : nullptr;
    // With a limit of 3 a character of rarity 4 gets no sprite, unless the monster ignores the
    // level. Without level data the limit is 0.
    if (!battle.monsterDropIgnoreNorwendLevel &&
        static_cast<std::uint32_t>(character->rarity) > (level ? level->beastRarityLimit : 0))
        return;
    const EnemyStrength strength = GetEnemyStrength(battle);
    const auto& sprites = strength == EnemyStrength::Weak ? GameSettingsHelper::FieldMonsterTamableSpriteWeakDict()
                          : strength == EnemyStrength::Rival
                              ? GameSettingsHelper::FieldMonsterTamableSpriteRivalDict()
                              : GameSettingsHelper::FieldMonsterTamableSpriteStrongDict();
    // Finds the first entry whose key isn't below the rate: with keys 10, 50 and 100, a rate of 30
    // takes the one of 50. A rate above the last key finds none and leaves the sprite without a
    // name.
    const auto sprite = sprites.lower_bound(drop.items[0].rate);
    joinSprite->spriteName = sprite == sprites.end() ? "" : sprite->second;
    joinSprite->GetObject().SetActive(true);
    campaignEffectObject->SetActive(CampaignModel::Get().IsCampaign(CampaignModel::Type::Tame, drop.code));
}

// ---- Players

Color UIFieldCharacterInfo::GetLabelColorBySpecialUser() const {
    const auto* one = Target();
    const std::uint32_t account = one->AccountID();
    const auto member = GuildModel::Get().SelfGuildMemberInfo();
    // A player without a guild has no member info, so nobody counts as his guild mate.
    const bool isGuild = member && member->GuildId == one->GuildInfo().guild.guild_id;
    const bool isFriend = static_cast<bool>(FriendModel::Get().GetFriend(account));
    if (FieldPartyModel::Get().IsInSameParty(account))
        return m_PartyMemberLabelColor;
    return isGuild && isFriend ? guildMemberAndfriendLabelColor
           : isGuild           ? guildMemberLabelColor
           : isFriend          ? friendLabelColor
                               : m_PlayerLabelColor;
}
void UIFieldCharacterInfo::UpdateWarEnemyInfo() {
    const auto& war = WarModel::Get();
    // Outside of war nobody is looked up, so the root is hidden for everyone, as it is without a
    // target.
    const auto enemy = Target() && war.IsNowWarMode() ? war.GetEnemyGroupPlayerByObjectID(Target()->ObjectID) : nullptr;
    warEnemyPlayerRootObject->SetActive(static_cast<bool>(enemy));
    if (!enemy)
        return;
    warEnemyPlayerAliveCharacterCountLabel->text = FormatText(TextOf("DIC_WAR_MEMBER_LIST_REMAINING_PEOPLE_FORMAT"),
                                                              enemy->AliveCharacterCount, enemy->TotalCharacterCount);
    nameLabel->color = warEnemyPlayerLabelColor;
}

// ---- People

void UIFieldCharacterInfo::UpdateNpcMarks() {
    UpdateQuestIcon();
    const auto* npc = dynamic_cast<const NpcFieldData*>(Target());
    const auto& here = UserInfoModel::Get();
    // The quest is looked up by the player's area and block as well as by the person, which is why
    // a change of area leads here too. From it the way goes to its character and that one's
    // person; where a link is missing, the icon is hidden.
    const auto story = npc ? QuestModel::Get().GetRectNpcCodeQuest(here.MasterAreaCode(), here.MasterAreaBlock,
                                                                   npc->BlockNpcTableIndex())
                           : nullptr;
    const auto hero = story ? CharacterTableHelper::GetBaseCharacterData(story->QuestData->baseCharacterCode) : nullptr;
    const auto person = hero ? PersonTableHelper::GetPersonData(hero->personCode) : nullptr;
    storyIconRoot->SetActive(static_cast<bool>(person));
    if (person)
        storyIcon->Set(person->battleIcon);
    const auto row = npc ? npc->npcData() : nullptr;
    // Also reached for monsters and players, who have no row here and so lose the sprite.
    npcSprite->GetObject().SetActive(row && !row->fieldNpcIconName.Str().empty());
    npcSprite->spriteName = row ? row->fieldNpcIconName.Str() : "";
}
void UIFieldCharacterInfo::UpdateQuestIcon() {
    using Progress = NpcFieldData::QuestProgressType;
    const auto* npc = dynamic_cast<const NpcFieldData*>(Target());
    const auto quest = npc && npc->HasDisplayQuest ? npc->CurrentProgressInfo.Data : nullptr;
    const Progress progress = quest ? npc->CurrentProgressInfo.QuestProgress : Progress::NONE;
    // This relies on NONE being greater than GET_BOUNTY: quest is null then, and the lines below
    // read from it.
    const bool isShown = progress <= Progress::GET_BOUNTY;
    questUiRootObject->SetActive(isShown);
    if (!isShown)
        return;
    constexpr std::uint32_t kColosseum = Norwend::Network::mission_protocol::quest_clear_type::npc_colosseum;
    // A colosseum quest has an icon of its own; for others the season event and the progress
    // decide.
    questIconSprite->spriteName = quest->clearType == kColosseum
                                      ? npcColosseumQuest.Get()
                                      : GameSettingsHelper::GetSeasonEventQuestIconName(
                                            quest->seasonEventID, static_cast<std::uint32_t>(progress), questAcceptable,
                                            questReceived, questClear);
    // Outside of season events a quest whose bounty can be fetched gets the plain clear icon,
    // whatever was chosen above.
    if (quest->seasonEventID == 0 && progress == Progress::GET_BOUNTY)
        questIconSprite->spriteName = questClear;
    questRepeatIconSprite->SetActive(quest->repeat);
}

// ---- What he does

void UIFieldCharacterInfo::UpdateStatus() {
    const auto* player = dynamic_cast<const AnotherPlayerFieldData*>(Target());
    // Only other players have a state and a mode; 0 for the rest takes off the icons of a player
    // who had the plate before.
    const std::uint32_t state = player ? player->BlockObjectState() : 0, mode = player ? player->AutopilotMode : 0;
    if (std::exchange(shownState_, state) != state) {
        battleStatusIcon->SetState(state);
        fishBalloon->SetActive(state == State::fishing);
    }
    if (std::exchange(shownMode_, mode) != mode) {
        autopilotBattleIcon->SetActive(mode == Mode::battle);
        autopilotMaterialIcon->SetActive(mode == Mode::material);
    }
}

void UIFieldCharacterInfo::OnFrame() {
    const auto* mob = dynamic_cast<const MobFieldData*>(Target());
    const auto weather = WeatherManager::GetInstance();
    const bool isHazy = mob && weather && weather->nowWeatherData;
    const auto* player = dynamic_cast<const AnotherPlayerFieldData*>(Target());
    // Weather with its own sight distance replaces the usual range, but for monsters alone.
    const float range = isHazy ? weather->nowWeatherData->sightDistantDistance : visibleDistance.Get();
    // A left out player gets range 0, yet his plate comes back while he calls for help.
    const bool isLeftOut = player && player->IsLeftOut && !IsCallForHelp(player->BlockObjectState());
    if (!Hang(isLeftOut ? 0 : range))
        return;
    // For a monster shownState_ holds whether it is fighting, 0 or 1, so UpdateStatus must not run
    // for it here and overwrite that.
    if (!mob)
        return UpdateStatus();
    battlePowerObject->SetActive(mob->BattleData && DistanceToSelf() <= battlePowerDisplayRange);
    // Fighting is read from the attack motion. SetTarget leaves 0 in shownState_ for a monster, so
    // one at rest changes nothing in its first frame.
    const bool isFighting = mob->MotionCtrl && mob->MotionCtrl->NowMotion() == MOTION_ID::F_ATK1;
    if (std::exchange(shownState_, isFighting) != isFighting)
        isFighting ? battleStatusIcon->SetBattleActive() : battleStatusIcon->SetEnd();
}

void UIFieldCharacterInfo::FadeBehindScenery() {
    constexpr float kFaint = 0.45f, kNear = 0.5f;
    const auto* camera = Camera::Main();
    auto* panel = GetObject().Find<Panel>();
    if (!Target() || !camera || !panel || !ActionRootObject->IsActive())
        return;
    const Vector3 eye = camera->GetObject().Position(), feet = Target()->GetObject().Position();
    const auto isHidden = [&](float height) {
        const Vector3 way = feet + Vector3(0, height, 0) - eye;
        const auto seen = SelfMovement::FirstSeen({eye, way.Normalized()}, LayerUtility::MapCollision);
        // A hit close to the target doesn't count as cover. With the point 10 away, something at 9
        // hides it and something at 9.6 doesn't, as the line is at 9.5.
        return seen && seen->distance < way.Length() - kNear;
    };
    const bool isWanted = questUiRootObject->IsActive();  // the player is looking for him
    // Both the full height and half of it must be hidden, so a low wall or a branch alone doesn't
    // fade the plate. One with a quest sign stays at full strength.
    panel->alpha = !isWanted && isHidden(Target()->UIHeight) && isHidden(Target()->UIHeight / 2) ? kFaint : 1;
}

void UIFieldCharacterInfo::OnClickTalk() {
    const auto field = FieldManager::GetInstance();
    if (!Target() || !field || !field->Self)
        return;
    // The player is halted before the touch is sent, so he doesn't walk on while the talk begins.
    FieldManager::ForceSelfMoveStop(false);
    field->Touches->SendBlockObjectTouch(*field->Self, *Target());
}
