/*
 * Follows the phases that the server reports for an area's raid and shows them through weather,
 * music, the boss and a figure called enigma. The boss and its parts come in through OnAddObject,
 * while the enigma is made here by CreateEnigma and kept in enigmaObj_. OnRecRaidEvent picks what
 * happens in each phase; the slower steps are routines that wait for a model or an animation, but
 * not without limit. In the end ReserveRemoval notes the object ids and ResetEnigma clears
 * everything up.
 */
#include <algorithm>

#include "RaidManager.h"
#include "characters/actions/ActionController.h"
#include "characters/actions/ActionIds.h"
#include "characters/actions/MotionController.h"
#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldMobCharacter.h"
#include "characters/looks/RangeSwitchModelControlBase.h"
#include "characters/parts/CharaMaterialControl.h"
#include "core/GameTime.h"
#include "core/constants/EffectTransformID.h"
#include "engine/Tween.h"
#include "engine/Until.h"
#include "field/blocks/BlockManager.h"
#include "field/scene/FieldManager.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/MapInfo.h"
#include "masterdata/OBJECT_APPEARANCE_TYPE.h"
#include "masterdata/RaidData.h"
#include "masterdata/StringTableHelper.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Towers.h"
#include "models/chat/ChatLogModel.h"
#include "models/login/UserInfoModel.h"
#include "protocol/blockobject_struct.h"
#include "protocol/enum_baseobject_type.h"
#include "protocol/enum_raid_phase_status.h"
#include "sound/SoundManager.h"
#include "ui/widgets/UIUtility.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EnigumaController.h"
#include "world/objects/MobFieldData.h"
#include "world/states/ObjectStateController.h"

// How the raid of an area looks, from its beginning to its end.

namespace Norwend::Zoz {

using namespace Network::mission_protocol;
using ObjectState::OBJECT_STATE;
using Phase = enum_raid_phase_status;

namespace {
enum Weather { kOrdinary = 0, kRaid = 10, kRaidOpen = 11 };
constexpr double kLongestWait = 10, kLongestFinish = 5;  // seconds

// A raid has music of its own; with the usual weather the block's comes back.
void ShowWeather(Weather type) {
    const auto weather = WeatherManager::GetInstance();
    const auto blocks = BlockManager::GetInstance();
    if (!weather || !blocks)
        return;
    const std::uint32_t music = type == kOrdinary ? blocks->NowBlockData.bgmID : 0;
    weather->ReloadWeatherData(blocks->NowBlockMapID, music, type);
    if (music)
        SoundManager::PlayStateBGM(music);
}
}  // namespace

void RaidManager::OnRecRaidEvent(std::uint32_t result, const Information& info) {
    ResultState = result;
    if (result) {
        // A failed answer leaves the raid's data as it is. It only completes a removal that was
        // already reserved, once the boss's animation has stopped.
        if (!reserveRemoveObjectIds_.empty() && RaidBossData && RaidBossData->MotionCtrl &&
            !RaidBossData->MotionCtrl->IsAnimationPlaying())
            ResetEnigma();
        return;
    }
    nextRewardsRequest_ = nullptr;  // there may be a new one
    // Has to be compared before RaidInfo is overwritten. The same phase of the same raid may be
    // reported again, and then the weather and its music aren't loaded anew.
    const bool isNews = RaidInfo.phase != info.phase || RaidInfo.raid_base.raidid != info.raid_base.raidid;
    RaidInfo = info;
    RaidTableData = RaidTableHelper::GetRaidData(info.raid_base.code);
    const auto local = [](std::uint64_t milliseconds) {
        // Divided before the cast, since milliseconds since 1970 don't fit into 32 bits:
        // 1700000000999 becomes 1700000000.
        return GameTime::UnixToLocalDate(static_cast<std::uint32_t>(milliseconds / 1000));
    };
    StartPhaseTime = local(info.phase_at);
    LimitNextPhaseTime = local(info.phase_next_at);
    switch (static_cast<std::int32_t>(info.phase)) {
        case Phase::none:
            if (isNews)
                ShowWeather(kOrdinary);
            if (!reserveRemoveObjectIds_.empty())
                ResetEnigma();
            break;
        case Phase::appearance:
            if (!reserveRemoveObjectIds_.empty())
                ResetEnigma();
            if (isNews)
                ShowWeather(kRaid);
            ActionEnigma(ENIGMA_CREATE_TYPE::Pop);
            break;
        case Phase::battle:
            // Keeps the id of the last raid announced, so repeated battle events of one raid write
            // a single line to the chat.
            if (std::exchange(lastRaidId_, info.raid_base.raidid) != info.raid_base.raidid)
                Models::ChatLogModel::GetChatLog().AddSystemLog(StringTableHelper::Get("DIC_CHAT_SYSTEM_RAID_START"));
            // Whoever arrives in the middle of the fight sees the figure idle, without its advent.
            // One that is already there isn't disturbed.
            if (!enigmaObj_)
                ActionEnigma(ENIGMA_CREATE_TYPE::Idle);
            CreateRaidBossEncountUI(NetworkManager::s3cVector(info.raid_base.position));
            if (isNews)
                ShowWeather(kRaidOpen);
            break;
        case Phase::retreat:
            // Retreat, destroy and finish share one slot, so ResetNowBlockRaidData has a single
            // routine to stop.
            raidBossAction_ = HeldRoutine(ActionRaidBoss(ACTION_ID::F_RETREAT));
            break;
        case Phase::destroy:
            raidBossAction_ = HeldRoutine(ActionRaidBoss(ACTION_ID::F_DEATH));
            break;
        case Phase::finish:
            raidBossAction_ = HeldRoutine(FinishRaidBoss());
            break;
    }
}

// ---- The boss among those in view

void RaidManager::OnAddObject(FieldObjectData& one) {
    if (one.BaseInfo().type != enum_baseobject_type::raid)
        return;
    // An object with a parent is a part of the boss, not the boss itself. Empty entries are
    // cleared out first, so the list doesn't grow with parts that are gone.
    if (one.BaseInfo().modelsocket.parentobjectid) {
        std::erase(RaidBossPartsDataList, nullptr);
        RaidBossPartsDataList.emplace_back(one);
        return;
    }
    RaidBossData = one;
    if (auto* tween = one.GetObject().Find<TweenPosition>()) {
        tween->ResetToBeginning();
        tween->SetEnabled(false);
    }
    SoundManager::ChangeMixerSnapshot("RaidBoss", 1);
}
// After the fight it goes when it has shown how, whatever the server says of it.
bool RaidManager::IsLeaving(std::uint32_t objectId) const {
    const auto is = [objectId](const auto& one) { return one && one->ObjectID == objectId; };
    // Relies on the numeric order of the phases, with retreat and finish as the ends of the range.
    return RaidBossData && RaidInfo.phase >= Phase::retreat && RaidInfo.phase <= Phase::finish &&
           (is(RaidBossData) || std::any_of(RaidBossPartsDataList.begin(), RaidBossPartsDataList.end(), is));
}
void RaidManager::DisableRaidBossCharacterCtrl() {
    // The boss's flag stands for the whole: once it is off, the parts aren't gone through again.
    if (!RaidBossData || !RaidBossData->IsEnable)
        return;
    RaidBossData->IsEnable = false;
    for (const auto& part : RaidBossPartsDataList)
        if (part)
            part->IsEnable = false;
}

bool RaidManager::IsBossModelReady() const {
    const auto* field = dynamic_cast<const FieldObjectData*>(RaidBossData.Get());
    const auto model = field ? field->RangeSwithModelCtrl : nullptr;
    return model && model->ActiveAppearanceType() == NorwendData::OBJECT_APPEARANCE_TYPE::NEAR &&
           model->ActiveRootObject();
}
Routine RaidManager::ActionRaidBoss(std::uint32_t actionId) {
    co_await Until([&] { return IsBossModelReady(); }, kLongestWait);
    co_await NextFrame();
    // The wait may have run out, or the boss may have gone meanwhile, so it is checked again after
    // the last suspension.
    if (!RaidBossData)
        co_return;
    // A boss that is already reacting isn't asked again, so its running reaction isn't started
    // over.
    if (const auto& state = RaidBossData->StateCtrl; state && state->GetActiveState() != OBJECT_STATE::REACTION) {
        const ObjectState::ReactionExtend reaction{actionId, std::nullopt, true};
        state->RequestState(OBJECT_STATE::REACTION, reaction);
    }
    DisableRaidBossCharacterCtrl();
    encountUi_.End();
    ActionEnigma(ENIGMA_CREATE_TYPE::Retreat);
}
Routine RaidManager::FinishRaidBoss() {
    co_await Until(
        [&] { return RaidBossData && RaidBossData->MotionCtrl && RaidBossData->MotionCtrl->IsAnimationPlaying(); },
        kLongestFinish);
    co_await NextFrame();
    // The ids must be noted first, because ResetEnigma takes them from the list and forgets the
    // boss. If only parts are left, their ids stay reserved until a later event calls ResetEnigma.
    ReserveRemoval();
    if (!reserveRemoveObjectIds_.empty() && RaidBossData)
        ResetEnigma();
}
void RaidManager::ReserveRemoval() {
    // An earlier reservation stands, so no id gets in twice.
    if (!reserveRemoveObjectIds_.empty())
        return;
    if (RaidBossData)
        reserveRemoveObjectIds_.push_back(RaidBossData->ObjectID);
    for (const auto& part : RaidBossPartsDataList)
        if (part)
            reserveRemoveObjectIds_.push_back(part->ObjectID);
}

void RaidManager::CreateRaidBossEncountUI(Vector3 position) {
    if (!encountUi_)
        encountUi_.Play({.id = EffectTransformID::PopRaidBossEncount, .loop = true, .position = position});
}

// ---- How it appears over the area

void RaidManager::ActionEnigma(ENIGMA_CREATE_TYPE type) {
    // Only the latest wish is kept. If Idle and then Retreat are asked for while the figure is
    // still being made, CreateEnigma plays just Retreat when it is ready.
    wantedAction_ = type;
    if (isEnigmaReady_ && enigmaObj_)
        PlayEnigmaAction();
    else if (!creation_.IsRunning())
        creation_ = HeldRoutine(CreateEnigma());
}
void RaidManager::PlayEnigmaAction() {
    const auto type = wantedAction_;
    // Indexed by the type, so the order must match the values of ENIGMA_CREATE_TYPE.
    static constexpr std::uint32_t actions[] = {ACTION_ID::F_ADVENT, ACTION_ID::F_IDLE, ACTION_ID::F_RETREAT,
                                                ACTION_ID::F_DEATH};
    auto* controller = enigmaObj_->FindBelow<ActionController>(true);
    // The model may be ready only after the appearance phase is over; an advent is then left out.
    if (!controller || (type == ENIGMA_CREATE_TYPE::Pop && RaidInfo.phase != Phase::appearance))
        return;
    // Removed before it may be added, so repeated Pops don't register it twice and the end of
    // another action doesn't lead back to idle.
    controller->onActionEnd.Remove(this, &RaidManager::OnEnigmaAdvent);
    if (type == ENIGMA_CREATE_TYPE::Pop)
        controller->onActionEnd.Add(this, &RaidManager::OnEnigmaAdvent);
    const std::uint32_t action = actions[static_cast<std::size_t>(type)];
    // Comes after the handler is set, so an advent that is already running isn't restarted but
    // still passes into idle.
    if (controller->IsNowPlayingAction(action))
        return;
    if (auto* look = enigmaObj_->FindBelow<EnigumaController>(true))
        look->ChangeTransparencyMaterial(type == ENIGMA_CREATE_TYPE::Retreat || type == ENIGMA_CREATE_TYPE::Death);
    if (auto* materials = enigmaObj_->FindBelow<CharaMaterialControl>(true))
        materials->SetupRenderers();
    controller->StartAction(action);
}
void RaidManager::OnEnigmaAdvent() {
    auto* controller = enigmaObj_ ? enigmaObj_->FindBelow<ActionController>(true) : nullptr;
    if (controller && !controller->IsNowPlayingAction(ACTION_ID::F_IDLE))
        controller->StartAction(ACTION_ID::F_IDLE);
}

// Fills in a record like those of the server's own monsters, so that FieldMobCharacter can build
// the figure from it. Gives null without a code or a field to put it in.
Ref<NorwendObjectData> RaidManager::MakeEnigma(std::uint32_t code, const vector3_direction_struct& place) {
    const auto field = FieldManager::GetInstance();
    if (!code || !field || !field->characterRoot)
        return nullptr;
    constexpr std::uint32_t kObjectId = 10;
    const auto& user = Models::UserInfoModel::Get();
    blockobject_struct record;
    auto& base = record.baseinformatin;
    base.objectid = kObjectId;
    base.type = enum_baseobject_type::monstercharacter;
    base.code = code;
    base.position = {user.MasterAreaCode(), user.MasterAreaId, user.MasterAreaBlock, place};
    base.scale = {1, 1, 1};
    const Vector3 position = NetworkManager::s3cVector(place);
    auto* made = FieldMobCharacter::MakeCharacter(record, position);
    if (!made)
        return nullptr;
    made->GetObject().SetPosition(position);
    field->characterRoot->AddRaidCharacter(made->GetObject());
    return made;
}
Routine RaidManager::CreateEnigma() {
    const Ref<NorwendObjectData> one = MakeEnigma(OrEmpty(RaidTableData).enigmaCode, RaidInfo.raid_base.position);
    // With no figure made, isEnigmaReady_ stays false and the next ActionEnigma tries again.
    if (!one)
        co_return;
    enigmaObj_ = one->GetObject();
    // Also stops waiting if the figure is destroyed, or if it has no range model control to wait
    // for.
    co_await Until([&] { return !one || !one->RangeSwithModelCtrl || one->RangeSwithModelCtrl->ActiveRootObject(); },
                   kLongestWait);
    isEnigmaReady_ = true;
    if (enigmaObj_)
        PlayEnigmaAction();
}

// ---- Its end

void RaidManager::ResetEnigma() {
    encountUi_.End();
    ShowWeather(kOrdinary);
    ResetNowBlockRaidData();
    DeleteEffectAll();
    // Taken out of the member before the requests, so the list is already empty while they run.
    // The raid's data is gone by now too, so IsLeaving answers false for these ids and doesn't
    // hold them back.
    const auto leaving = std::exchange(reserveRemoveObjectIds_, {});
    if (const auto field = FieldManager::GetInstance())
        for (const std::uint32_t id : leaving)
            field->RequestDestoryCharacter(id);
}
void RaidManager::ResetNowBlockRaidData() {
    raidBossAction_.Stop();  // it may still wait for this boss
    // With no phase and no boss ever set there is nothing to clear, and the sound mixer is left
    // alone.
    if (!RaidInfo.phase && RaidBossData.WasNeverSet())
        return;
    RaidInfo = {};
    RaidTableData = nullptr;
    RaidBossData = nullptr;
    RaidBossPartsDataList.clear();
    const auto blocks = BlockManager::GetInstance();
    // Gives the mixer back the map's own snapshot in place of the RaidBoss one that OnAddObject
    // chose.
    if (const auto map = blocks ? MapTableHelper::Get(blocks->NowBlockMapID) : nullptr)
        SoundManager::ChangeMixerSnapshot(map->mixerShopshotName.Str(), 1);
}
void RaidManager::DeleteEffectAll() {
    // Stopped first, since a creation that is still waiting would otherwise mark the figure as
    // ready after it has been deleted.
    creation_.Stop();
    isEnigmaReady_ = false;
    if (const auto one = std::exchange(enigmaObj_, nullptr))
        UIUtility::DeleteObject(*one);
}

}  // namespace Norwend::Zoz
