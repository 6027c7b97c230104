/*
 * Gathers the ids of the effects that the fighters' skills can show, asks the effect root for
 * them, and puts what comes back to sleep. Preload is a routine that waits until nothing is
 * outstanding or the time is up. Meanwhile it holds the static deadline of EffectRootController
 * raised. Stop takes that down again, so whoever gives up the routine midway has to call Stop.
 */
#include "ActionPreloader.h"

#include <memory>
#include <set>

#include "battle/party/BattleManager.h"
#include "characters/actions/ActionController.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/SkillActionData.h"
#include "masterdata/SkillData.h"
#include "masterdata/lookups/Skills.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRequest.h"
#include "world/effects/EffectRootController.h"

using namespace Norwend::Zoz;

namespace {

struct Effects {
    std::set<int> hits{}, actions{};
};

// A code without a row, or an invocation without one, adds nothing. Hit effects come from the row
// itself, the others from the DrawEffectData elements of its action file.
void AddSkill(std::uint64_t code, const ActionController& actions, Effects& effects) {
    const auto skill = SkillTableHelper::GetSkillData(code);
    if (!skill)
        return;
    for (const auto& invocation : skill->skillActions) {
        const auto& row = invocation.skillActionData;
        if (!row)
            continue;
        effects.hits.insert({row->enemyHitEffectID, row->friendHitEffectID});
        if (const auto action = actions.FindActionData(row->actionFileId))
            for (const auto& element : action->list_action)
                if (const auto* effect = std::get_if<DrawEffectData>(&element))
                    effects.actions.insert(static_cast<int>(effect->selfEffectID));
    }
}

Effects Collect(const std::vector<Ref<BattleObjectData>>& fighters) {
    Effects effects;
    for (const auto& one : fighters) {
        const auto character = one && one->ActionCtrl ? one->charaData() : nullptr;
        if (!character || !character->skill)
            continue;
        AddSkill(character->skill->defaultSkillCode, *one->ActionCtrl, effects);
        for (const std::uint64_t code : character->skill->activeSkillCodeList)
            AddSkill(code, *one->ActionCtrl, effects);
    }
    // Id 0 stands for no effect. Left in, it would be requested and counted like the others.
    effects.hits.erase(0);
    effects.actions.erase(0);
    return effects;
}

// Counts what is still on its way. The effects sleep until somebody needs them.
struct Waiting : Tracked {
    std::size_t left = 0;
    void Take(Ref<EffectController> effect) {
        // A null effect counts too, or the wait would last to its limit.
        --left;
        if (effect)
            effect->OnDormancy();
    }
};

Routine Preload(Effects effects) {
    const auto root = EffectRootController::FindEffectRoot();
    if (!root)
        co_return;
    const auto waiting = std::make_unique<Waiting>();
    // Set before the first request, for Take counts down from here. An id in both sets is asked
    // for twice and counts twice: hits {5, 7} and actions {7} make 3.
    waiting->left = effects.hits.size() + effects.actions.size();
    EffectRootController::effectCustomDeadlineAddTime = 80'000;
    for (const int id : effects.actions)
        root->CreateTransformEffectToController({.id = id, .target = root->GetObject()},
                                                {waiting.get(), &Waiting::Take});
    for (const int id : effects.hits)
        root->CreateEffectToController({.id = id}, {waiting.get(), &Waiting::Take});
    co_await Until([&] { return !waiting->left; }, GameSettingsHelper::PreloadActionDataLimitTime());
    ActionPreloader::Stop();
}

}  // namespace

Routine ActionPreloader::PreloadActionData() {
    std::vector<Ref<BattleObjectData>> fighters;
    for (const auto& [id, one] : BattleManager::GetInstance()->CharacterList)
        fighters.push_back(one);
    return PreloadActionData(std::move(fighters));
}
// Not a coroutine itself: Collect is done before this returns, so the list needn't outlive the
// call.
Routine ActionPreloader::PreloadActionData(std::vector<Ref<BattleObjectData>> fighters) {
    return Preload(Collect(fighters));
}
Routine ActionPreloader::PreloadEffects(std::vector<int> ids) {
    return Preload({{}, {ids.begin(), ids.end()}});
}
void ActionPreloader::Stop() {
    EffectRootController::effectCustomDeadlineAddTime = 0;
}
