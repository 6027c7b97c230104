/*
 * Runs one area that teams can conquer: its owner, its ring and symbol, its field UI and the list
 * of local characters inside. CheckCharacter finds who crosses the edge and reports it through
 * NorwendBattleAreas. The server's answers come back as events of the battle, which update the
 * owner, the advantage and the invader, and UpdateFieldUI passes the resulting state on to the UI
 * and to onStateUpdated. The area follows those events only while it is active.
 */
#include "NorwendBattleConquestArea.h"

#include <algorithm>
#include <utility>

#include "battle/norwend/NorwendBattleAreas.h"
#include "battle/norwend/NorwendBattleInput.h"
#include "battle/norwend/characters/NorwendBattleBattleData.h"
#include "battle/norwend/characters/NorwendBattleFieldCharacterBase.h"
#include "core/GameTime.h"
#include "core/constants/EffectID.h"
#include "engine/SceneObject.h"
#include "masterdata/lookups/NorwendBattle.h"
#include "sound/SoundManager.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleConquestAreaInfo.h"
#include "ui/features/norwendbattle/battle/UINorwendBattleFieldUIControllPanel.h"
#include "ui/windows/WindowManager.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"

using namespace Norwend::Zoz;
using State = NorwendBattleConquestAreaState;

NorwendBattleConquestArea::NorwendBattleConquestArea(NorwendBattleManager& battle, const Location& location,
                                                     SceneObject* symbol)
    : El(location),
      Position{location.position.x, location.position.y, location.position.z},
      battle_(battle),
      range_((location.scale.x + location.scale.z) / 2),
      symbol_(symbol) {
    // The first argument selects the conquest setting; without arguments conquestData isn't looked
    // up.
    if (!location.typeargs.empty())
        conquestData =
            NorwendBattleTableHelper::GetConquestSettingData(static_cast<std::uint64_t>(location.typeargs[0]));
    if (symbol) {
        symbol->SetPosition(Position);
        symbol->SetActive(location.active);
    }
    UpdateConquestOwnerState();
    const auto panel = WindowManager::GetWindow<UINorwendBattleFieldUIControllPanel>();
    FieldUI = panel ? panel->GetNextCachedUIConquestObj() : nullptr;
    // There may be no panel, and then the area works without a field UI. Every later use checks
    // for it.
    if (FieldUI) {
        FieldUI->InitializeAsFiledUI(*this);
        FieldUI->SetUIAcive(location.active);
    }
    if (location.active)
        AttachEventHandler();
}
NorwendBattleConquestArea::~NorwendBattleConquestArea() {
    // The symbol was made for this area alone, so it goes with it.
    if (symbol_)
        symbol_->Destroy();
}

// Call it only when following_ is empty, or each event would be handled twice.
void NorwendBattleConquestArea::AttachEventHandler() {
    following_.Add(battle_.onRecvConquestAreaUpdate, this, &NorwendBattleConquestArea::OnConquestAreaUpdate);
    following_.Add(battle_.onRecvAreaDominated, this, &NorwendBattleConquestArea::OnAreaDominated);
    following_.Add(battle_.onRecvObjectDead, this, &NorwendBattleConquestArea::OnCharaDead);
}
void NorwendBattleConquestArea::OnEventLocationUpdate(const Location& location) {
    // A record matters here only when it switches the area on or off.
    if (location.active == El.active)
        return;
    El = location;
    // The list starts empty after each switch, so CheckCharacter reports those who still stand
    // there as soon as the area is active again.
    ObjListInArea.clear();
    following_.End();
    if (El.active)
        AttachEventHandler();
    if (FieldUI)
        FieldUI->SetUIAcive(El.active);
    if (symbol_)
        symbol_->SetActive(El.active);
    UpdateConquestOwnerState();
}

// ---- Whose it is

bool NorwendBattleConquestArea::IsOurs(std::uint32_t teamId) const {
    return teamId == battle_.SelfTeamID;
}
State NorwendBattleConquestArea::CurrentState() const {
    // Team 0 means nobody. Any team other than the player's own is red.
    return !OwnerTeamId ? State::None : IsOurs(OwnerTeamId) ? State::Blue : State::Red;
}

void NorwendBattleConquestArea::UpdateConquestOwnerState() {
    constexpr float defaultRange = 15;
    // The old effects end before the check, so an area that has been switched off shows none.
    ringEffect_.End();
    symbolEffect_.End();
    if (!El.active)
        return;
    const State state = CurrentState();
    const int ring = state == State::None   ? Norwend::EffectID::NorwendBattleAoEWhite
                     : state == State::Blue ? Norwend::EffectID::NorwendBattleAoEBlue
                                            : Norwend::EffectID::NorwendBattleAoERed;
    const int symbol = state == State::None   ? Norwend::EffectID::NorwendBattleAoESymbolEffectW
                       : state == State::Blue ? Norwend::EffectID::NorwendBattleAoeSymbolEffectAlly
                                              : Norwend::EffectID::NorwendBattleSymbolEffectEnemy;
    symbolEffect_.Play({.id = symbol, .loop = true, .position = Position});
    // The ring is drawn for a range of 15, so a range of 30 doubles its width. The height is kept
    // between 0.2 and 1: a scale of 5 gives 1, and 0 gives 0.2.
    const float width = range_ / defaultRange, height = std::clamp(El.scale.y, 0.2f, 1.0f);
    ringEffect_.Play({.id = ring, .loop = true, .position = Position},
                     {this, [=](EffectController& effect) {
                          effect.GetObject().SetLocalScale({width, height, width});
                      }});
}

void NorwendBattleConquestArea::OnConquestAreaUpdate(const AreaInfo& info) {
    if (info.areaid == El.eventlocid)
        UpdateAreaTeamInfo(info);
}
void NorwendBattleConquestArea::UpdateAreaTeamInfo(const AreaInfo& info) {
    OwnerTeamId = info.ownerteamid;
    AdvantageTeamId = info.advantageteamid;
    // The first team in the list that isn't the owner and has somebody inside counts as the
    // invader; 0 means there is none. OwnerTeamId must already be the new one, as the search
    // compares with it.
    const auto invader = std::find_if(info.teams.begin(), info.teams.end(), [this](const auto& team) {
        return team.teamid != OwnerTeamId && !team.objects.empty();
    });
    InvaderTeamId = invader == info.teams.end() ? 0 : invader->teamid;
    const auto left = (Norwend::GameTime::ConvertFromServer(info.conquesttime) - Norwend::GameTime::Now()) / 1000;
    const bool isOurs = IsOurs(AdvantageTeamId);
    // An invader makes it a contest: nobody ahead is Standing, otherwise the side ahead decides.
    // If our team 1 owns the area and team 2 is inside and ahead, the state is AdvantageRed.
    // Without an invader the colour follows the team with the advantage, and Idle means that there
    // is none.
    const State state = InvaderTeamId      ? !AdvantageTeamId ? State::Standing
                                             : isOurs         ? State::AdvantageBlue
                                                              : State::AdvantageRed
                        : !AdvantageTeamId ? State::Idle
                        : isOurs           ? State::Blue
                                           : State::Red;
    UpdateFieldUI(state, static_cast<float>(left));
}

void NorwendBattleConquestArea::OnAreaDominated(std::uint64_t shieldTime, const AreaInfo& info) {
    if (info.areaid != El.eventlocid)
        return;
    // The previous owner is kept for onConquestAreaDominated, which is raised last, when the
    // owner, effects and UI are up to date.
    const std::uint32_t before = std::exchange(OwnerTeamId, info.ownerteamid);
    AdvantageTeamId = info.advantageteamid;
    InvaderTeamId = 0;
    BarrierRemainTime = shieldTime;
    UpdateConquestOwnerState();
    const State state = CurrentState();
    UpdateFieldUI(state, 0);
    // An area that now belongs to nobody makes no sound.
    if (state != State::None)
        SoundManager::OneShotSE(state == State::Blue ? ::Sound::SEID::NorwendBattleAllyCapturedArea
                                                     : ::Sound::SEID::NorwendBattleEnemyCapturedArea);
    battle_.onConquestAreaDominated.Raise(before, OwnerTeamId);
}

void NorwendBattleConquestArea::UpdateFieldUI(State state, float seconds) {
    if (FieldUI) {
        FieldUI->UpdateInfo(state, seconds);
        FieldUI->UpdateTeamInfo(battle_.GetFieldPlayerByTeam(OwnerTeamId).name);
    }
    // Listeners are told even when there is no field UI.
    onStateUpdated.Raise(state, seconds);
}

// ---- Who is inside

void NorwendBattleConquestArea::CheckCharacter() {
    if (!El.active)
        return;
    // A beginner to whom somebody speaks isn't there yet: he would miss how his flag goes up.
    const bool isTaught = battle_.IsTutorial() && battle_.Input->IsInteracitvePaused();
    for (const auto& one : battle_.Everybody()) {
        // The dead are passed over here, as OnCharaDead takes them off the list.
        if (!one->IsLocalCharacter || one->IsDead() || one->BattleData->IsObj())
            continue;
        // Height doesn't count, and the edge itself is inside. With a range of 5, somebody 3 and 4
        // away along the ground is inside however high he is. While a beginner is being taught
        // everybody counts as outside, so whoever was on the list is reported as leaving.
        const bool isInside =
            !isTaught && (one->BattleData->GetObject().Position() - Position).Flat().Length() <= range_;
        // Only crossing the edge is sent, not each frame spent inside.
        if (isInside == ObjListInArea.contains(one->ObjectId))
            continue;
        if (isInside)
            ObjListInArea.insert(one->ObjectId);
        else
            ObjListInArea.erase(one->ObjectId);
        battle_.Areas->SendJoinInConquestArea(isInside, one->ObjectId, El.eventlocid);
    }
}
void NorwendBattleConquestArea::OnCharaDead(Ref<NorwendBattleFieldCharacterBase>,
                                            NorwendBattleFieldCharacterBase& character) {
    // erase tells whether he was on the list, so a death elsewhere sends nothing and a leave isn't
    // sent twice.
    if (ObjListInArea.erase(character.ObjectId))
        battle_.Areas->SendJoinInConquestArea(false, character.ObjectId, El.eventlocid);
}
