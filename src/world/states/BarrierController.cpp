/*
 * Keeps the barriers of a fighter by element and shows them through a looping effect, a material
 * and a colour. Server notices raise, update or remove an entry, and listeners hear of it through
 * the two events. The armour tile is separate: OnFrame works it out from health alone.
 */
#include "BarrierController.h"

#include <algorithm>

#include "characters/looks/CharaMaterialChanger.h"
#include "characters/parts/CharacterMaterialColorController.h"
#include "core/constants/EffectID.h"
#include "engine/ComponentType.h"
#include "masterdata/BarrierData.h"
#include "masterdata/lookups/Battles.h"
#include "protocol/battle_barrier_notify_struct.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"
#include "world/objects/BattleObjectData.h"

COMPONENT(BarrierController);

using namespace Norwend::Network::mission_protocol;
using Norwend::Zoz::CharaMaterialChanger;

void BarrierController::OnWake() {
    objectData_ = GetObject().Find<NorwendObjectData>();
    battleData_ = GetObject().Find<BattleObjectData>();
}

void BarrierController::OnFrame() {
    const bool isAbove = battleData_ && battleData_->NowHp() > battleData_->MaxHp;
    // Acts only when the answer changes. With a MaxHp of 1000 the tile comes at 1001 and goes at
    // 1000.
    if (std::exchange(haveArmorTile_, isAbove) == isAbove)
        return;
    if (isAbove)
        armorTile_.PlayOn({.id = Norwend::EffectID::ArmorTile, .loop = true, .targetObjectData = *battleData_});
    else
        armorTile_.End();
}

void BarrierController::OnRecvUpdateBarrier(const battle_barrier_notify_struct& notify) {
    if (notify.update_barrier.active)
        InvokeBarrier(notify.update_barrier);
    else
        RemoveBarrierByAttribute(notify.update_barrier.attribute);
}

void BarrierController::InvokeBarrier(const battle_barrier_struct& barrier) {
    if (!barrier.active)
        return;
    // A barrier that is already up gets a new value and no more: going from 300 to 200 changes
    // ResistValue, while maximum, colour and effect stay those of its start. Otherwise the effect
    // would begin again with each notice.
    const auto [entry, isNew] = barriers_.try_emplace(barrier.attribute);
    BarrierInfo& info = entry->second;
    info.ResistValue = barrier.value;
    if (isNew) {
        const auto& row = OrEmpty(Norwend::Zoz::BarrierTableHelper::Get(barrier.attribute));
        info.Attribute = barrier.attribute;
        info.ResistMaxValue = barrier.max_value;
        info.ColorCode = row.colorTableCode;
        info.battleDisableEffectId = row.battleDisableEffectId;
        if (row.battleEffectId)
            info.effect.PlayOn(
                {.id = static_cast<int>(row.battleEffectId), .loop = true, .targetObjectData = *objectData_});
        // The colour waits for the material. By then the barrier may have gone, so the callback
        // looks it up by a copy of its attribute; a colour added after the removal would have
        // nobody to delete it.
        if (info.ColorCode > 0 && objectData_->MaterialChanger)
            objectData_->MaterialChanger->ChangeMaterial(CharaMaterialChanger::MaterialType::Barrier,
                                                         {this, [this, attribute = barrier.attribute] {
                                                              const auto raised = barriers_.find(attribute);
                                                              if (raised != barriers_.end() && objectData_->ColorCtrl)
                                                                  objectData_->ColorCtrl->Add(raised->second.ColorCode);
                                                          }});
    }
    OnUpdateBarrier.Raise(info);
}

// The material of barriers goes with the last one that has a colour.
void BarrierController::RemoveBarrierByAttribute(std::uint32_t attribute) {
    // Takes the entry out of the map but keeps it alive to the end of this method. So the search
    // for other coloured barriers doesn't count it, and listeners still get its data.
    auto removed = barriers_.extract(attribute);
    if (!removed)
        return;
    BarrierInfo& info = removed.mapped();
    if (info.ColorCode > 0) {
        const bool isLast =
            std::ranges::none_of(barriers_, [](const auto& other) { return other.second.ColorCode > 0; });
        if (isLast && objectData_->MaterialChanger)
            objectData_->MaterialChanger->Reset(CharaMaterialChanger::MaterialType::Barrier);
        if (objectData_->ColorCtrl)
            objectData_->ColorCtrl->Delete(info.ColorCode);
    }
    OnDeleteBarrier.Raise(info);
    info.effect.End();
    // This effect isn't looped, unlike the one that marks a standing barrier.
    if (info.battleDisableEffectId && objectData_->EffectRoot)
        objectData_->EffectRoot->CreateTransformEffectToController(
            {.id = static_cast<int>(info.battleDisableEffectId), .targetObjectData = *objectData_}, {});
}

void BarrierController::ClearBarrier() {
    // Goes through the normal removal so that colours, material and listeners are served. It takes
    // the first entry anew each time, because removal invalidates iterators to it.
    while (!barriers_.empty())
        RemoveBarrierByAttribute(barriers_.begin()->first);
    armorTile_.End();
    // Lets OnFrame start the tile again if health is still above the maximum.
    haveArmorTile_ = false;
}
