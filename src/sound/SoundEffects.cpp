/*
 * Turns requests for sound effects into playing objects and recycles those objects by id.
 * One-shots are collected in seStacker and started from UpdateSE, while direct effects and loops
 * go to GetSeCache straight away. GetSeCache hands over an inactive controller from SeCacheList or
 * loads a new one, so what is done with the controller is written as a callback that may run much
 * later. Loops that follow an object also enter loopSeControllers, from which
 * UpdateLoopSePlayingStates picks the nearest to the listener. AdjustmentCache sweeps out inactive
 * objects from time to time.
 */
#include "SEController.h"
#include "SoundManager.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "engine/Contains.h"
#include "engine/Sound.h"
#include "engine/Time.h"

// What is asked for in a frame sounds together, each effect twice at most. Objects that have ended serve the next
// effect of the same id for a while.

namespace Norwend::Zoz {

using Game::NewResources::ResourcesManager;

void SoundManager::OneShotSE(int id, Vector3 point, const std::string& objectName, float volume, float pitch,
                             bool enableListener, SoundKind kind) {
    if (const auto manager = GetInstance())
        manager->RegisterOneShotSE(id, point, objectName, volume, pitch, enableListener, kind);
}
void SoundManager::LoopSE(int id, Ref<SceneObject> zodoObject, float volume, float pitch, bool enableListener,
                          SoundKind kind, const OnEffect& callback) {
    if (const auto manager = GetInstance())
        manager->RegisterLoopSE(id, zodoObject, volume, pitch, enableListener, kind, callback);
}
void SoundManager::ClearCache() {
    if (const auto manager = GetInstance()) {
        manager->missingBGM_ = 0;  // what is loaded next may have it
        // Idle controllers go even if their DeleteTime hasn't come yet; active ones stay.
        manager->DeleteInactive(true);
    }
}

// ---- What isn't worth a sound

bool SoundManager::IsCullingSe(Vector3 point, bool enableListener) const {
    if (!enableListener || IsDisabledSeCulling)
        return false;
    // Without a listener there is no distance to judge by, so nothing counts as too far.
    const auto ears = Listener();
    return ears && Distance(ears->GetObject().Position(), point) > Config::GetGameConfig().SoundInvalidDistance.value();
}
bool SoundManager::IsInvalidSe(float volume, Vector3 point, bool enableListener) const {
    // The player's rate and the asked volume count together: 0.5 * 0.008 is 0.004, below the limit
    // of 0.005, so it is dropped. A mute makes the rate 0 and drops it as well. The master volume
    // isn't looked at here; callers ask ShouldPlayConfigVolume first.
    return SeVolumeRate() * volume < MinSeVolumeLimit || IsCullingSe(point, enableListener);
}

// ---- Objects

Ref<SEController> SoundManager::GetAvailableCache(const Controllers& list) {
    // Inactive is what marks a controller as free, and nothing else reserves it. The search runs
    // from the newest back, and references whose controller is gone are skipped.
    const auto found = std::find_if(list.rbegin(), list.rend(), [](const Ref<SEController>& controller) {
        return controller && !controller->GetObject().IsActive();
    });
    return found == list.rend() ? nullptr : *found;
}

Ref<SEController> SoundManager::InstantiateSe(const Shared<Asset>& resource, int id) {
    const auto prefab = std::dynamic_pointer_cast<Prefab>(resource);
    if (!prefab)
        return nullptr;
    auto& object = prefab->Make(SeRoot(), false);  // it plays when it is shown, and not before it is ready
    auto& controller = object.Add<SEController>();
    controller.SetSource(object.Find<AudioSource>());
    // Listed at once, so that this object can be reused after it has ended and is found by the
    // sweep and by volume updates.
    SeCacheList[id].push_back(controller);
    return controller;
}

void SoundManager::GetSeCache(int id, const OnEffect& use) {
    // Runs the callback before returning when a free controller exists, otherwise after the load.
    // Callers must cope with both, and with null when the resource isn't a prefab.
    if (const auto controller = GetAvailableCache(SeCacheList[id]))
        return use(controller);
    // A load makes a new object even if one of that id has become free meanwhile, so two requests
    // that wait for the same id get an object each.
    ResourcesManager::GetInstance().LoadSE(
        id, {this, [this, id, use](Shared<Asset> resource) { use(InstantiateSe(resource, id)); }});
}

// ---- One-shots

void SoundManager::RegisterOneShotSE(int id, Vector3 point, const std::string& /*objectName*/, float volume,
                                     float pitch, bool enableListener, SoundKind kind) {
    // Loudness and distance are judged when the effect is asked for, not again when the stack is
    // played.
    if (!ShouldPlayConfigVolume(SoundSourceType::SE) || IsInvalidSe(volume, point, enableListener))
        return;
    auto stack = std::find_if(seStacker.begin(), seStacker.end(), [id](const SEStack& one) { return one.id == id; });
    if (stack == seStacker.end())
        stack = seStacker.insert(stack, {{}, id});
    // With a limit of 2, a third request for the same id before the next flush is dropped, even if
    // its point or volume differs.
    if (stack->list.size() < SeSufferNum)
        stack->list.push_back({point, volume, pitch, kind});
}

void SoundManager::PlaySeFromStack(const SEStack& stack) {
    // The callback holds copies of the parameters and the id, because UpdateSE's list is gone by
    // the time a load ends.
    for (const SoundParam& wanted : stack.list)
        GetSeCache(
            stack.id,
            {this, [this, wanted, id = stack.id](Ref<SEController> controller) {
                 float volume = 1, pitch = 1;
                 // Without a row in the table nothing is started, unlike in DirectSE. The rates
                 // multiply what was asked for: volume 0.8 with a rolled rate of 0.5 plays at 0.4.
                 if (controller && ReflectionSourceTable(controller->Source.Get(), static_cast<std::uint32_t>(id),
                                                         SoundSourceType::SE, volume, pitch))
                     controller->OneShot(wanted.volume * volume, wanted.pitch * pitch, wanted.point, wanted.kind);
             }});
}

void SoundManager::DirectSE(int id, float volume, float pitch, bool enableListener, Vector3 point, SoundKind kind,
                            const OnEffect& callback) {
    // A request turned down here returns without running the callback; null is passed on when no
    // controller could be made.
    if (!ShouldPlayConfigVolume(SoundSourceType::SE) || IsInvalidSe(volume, point, enableListener))
        return;
    GetSeCache(id, {this, [=, this](Ref<SEController> controller) {
                        float volumeRate = 1, pitchRate = 1;
                        if (controller) {
                            // The result is ignored on purpose of the flow below: without a row
                            // the rates are 1 and the effect plays as it was asked for.
                            ReflectionSourceTable(controller->Source.Get(), static_cast<std::uint32_t>(id),
                                                  SoundSourceType::SE, volumeRate, pitchRate);
                            controller->OneShot(volume * volumeRate, pitch * pitchRate, point, kind);
                        }
                        callback(controller);
                    }});
}

// ---- Loops

void SoundManager::RegisterLoopSE(int id, Ref<SceneObject> zodoObject, float volume, float pitch,
                                  bool /*enableListener*/, SoundKind kind, const OnEffect& callback) {
    // Distance isn't checked here, since the object can come nearer while the loop runs;
    // UpdateLoopSePlayingStates deals with that.
    if (!ShouldPlayConfigVolume(SoundSourceType::SE))
        return;
    GetSeCache(id, {this, [=, this](Ref<SEController> controller) {
                        float volumeRate = 1, pitchRate = 1;
                        // A loop asked for without an object still starts. One whose object was
                        // destroyed during the load doesn't, and its callback isn't run.
                        if (!zodoObject && !zodoObject.WasNeverSet())
                            return;  // gone meanwhile
                        if (controller) {
                            if (!ReflectionSourceTable(controller->Source.Get(), static_cast<std::uint32_t>(id),
                                                       SoundSourceType::SE, volumeRate, pitchRate))
                                return;
                            controller->Loop(zodoObject, volume * volumeRate, pitch * pitchRate, kind);
                            // Listed twice, one controller would take two of the places for loops
                            // that are heard.
                            std::erase(loopSeControllers, controller);  // it may have played another one before
                            loopSeControllers.push_back(controller);
                            // The list holds at least one entry now, so a count of 0 can't match
                            // its size and the next update won't return early, even if the
                            // listener stands still.
                            prevLoopSeControllerCount = 0;  // the nearest are found anew
                        }
                        callback(controller);
                    }});
}

void SoundManager::RegisterCustomerLoopSE(int id, float volume, float pitch, bool /*enableListener*/, SoundKind kind,
                                          const OnEffect& callback) {
    if (!ShouldPlayConfigVolume(SoundSourceType::SE))
        return;
    GetSeCache(id, {this, [=, this](Ref<SEController> controller) {
                        float volumeRate = 1, pitchRate = 1;
                        if (controller) {
                            ReflectionSourceTable(controller->Source.Get(), static_cast<std::uint32_t>(id),
                                                  SoundSourceType::SE, volumeRate, pitchRate);
                            // This controller isn't put into loopSeControllers, so distance
                            // doesn't switch its source on or off.
                            controller->CustomerLoop(volume * volumeRate, pitch * pitchRate, kind);
                        }
                        callback(controller);
                    }});
}

// Only loops of the last priority are managed: the nearest of them are heard.
void SoundManager::UpdateLoopSePlayingStates() {
    constexpr std::size_t kHeard = 6;
    constexpr int kManaged = 256;
    constexpr float kMoved = 4;  // squared
    const auto ears = loopSeControllers.empty() ? nullptr : Listener();
    if (!ears)
        return;
    const Vector3 place = ears->GetObject().Position();
    // Sorting is skipped until the count changes or the listener has moved more than 2 units: a
    // move of 1.5 gives 2.25 and is ignored, one of 2.5 gives 6.25 and counts.
    if (loopSeControllers.size() == prevLoopSeControllerCount &&
        (place - prevUpdateListenerPosition).SquaredLength() <= kMoved)
        return;
    prevUpdateListenerPosition = place;
    // Has to come before the sort and the loop below, which use controllers and their sources
    // without checking them.
    std::erase_if(loopSeControllers, [](const Ref<SEController>& controller) {
        return !controller || !controller->GetObject().IsActive() || !controller->Source ||
               controller->GetPriority() != kManaged;
    });
    prevLoopSeControllerCount = loopSeControllers.size();
    // Stable, so loops at equal distance keep their order and don't swap places from one pass to
    // the next.
    std::stable_sort(loopSeControllers.begin(), loopSeControllers.end(),
                     [place](const Ref<SEController>& a, const Ref<SEController>& b) {
                         return a->SqrDistance(place) < b->SqrDistance(place);
                     });
    // Written for both cases, so a loop that has come among the nearest six is switched on again.
    for (std::size_t i = 0; i < loopSeControllers.size(); ++i)
        loopSeControllers[i]->Source->SetEnabled(i < kHeard);
}

// ---- Each frame

void SoundManager::UpdateSE() {
    UpdateLoopSePlayingStates();
    if (!ShouldPlayConfigVolume(SoundSourceType::SE))
        return;  // what was asked for just before a mute sounds after it
    // The list is taken out before it is played, so a request made meanwhile waits for the next
    // update instead of changing the list under the loop.
    for (const SEStack& stack : std::exchange(seStacker, {}))
        PlaySeFromStack(stack);
    AdjustmentCache();
}

void SoundManager::AdjustmentCache() {
    if (Time::UnscaledNow() < timeCanBeAdjustmentCache)
        return;
    DeleteInactive(false);
    // Unscaled time keeps the sweeps 10 seconds apart whatever the speed of the game's clock.
    timeCanBeAdjustmentCache = Time::UnscaledNow() + SeCacheAdjustmentTime;
}
void SoundManager::DeleteInactive(bool evenNewOnes) {
    // Ids whose last controller goes keep an empty list, which GetAvailableCache treats as having
    // nothing free.
    for (auto& [id, controllers] : SeCacheList)
        std::erase_if(controllers, [evenNewOnes](const Ref<SEController>& controller) {
            if (!controller)
                return true;
            const bool goes =
                !controller->GetObject().IsActive() && (evenNewOnes || controller->DeleteTime <= Time::UnscaledNow());
            if (goes)
                controller->DeleteThisObject();
            return goes;
        });
}

// ---- All of them

SoundManager::Effects SoundManager::GetAllActiveSe(bool loopSeOnly) const {
    Effects active;
    // An object without a source is left out when loops alone are wanted, but counts as an active
    // effect otherwise.
    if (seRoot)
        for (auto* object : seRoot->Children())
            if (const auto* source = object->Find<AudioSource>();
                object->IsActive() && (!loopSeOnly || (source && source->loop)))
                active.push_back(object);
    return active;
}
void SoundManager::StopAllSe(const Effects& except) {
    for (const auto& object : GetAllActiveSe(false))
        if (!Contains(except, object))
            object->SetActive(false);
}

}  // namespace Norwend::Zoz
