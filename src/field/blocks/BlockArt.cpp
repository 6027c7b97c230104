/*
 * Builds the visible world of a block from text lists, and shows some of it only at certain hours.
 * Reload reads the lines, loads the templates, places the copies and then joins the meshes below
 * `still`, spread over several frames. Its routine shares active_ with Destroy: the root's Ref
 * tells a waiting routine whether its block is still wanted, and isWhole tells Destroy whether the
 * block may be kept. Kept blocks wait hidden in kept_, one for each cache type, until Reload takes
 * them back or they are dropped. The timed objects need regular calls of OnUpdate.
 */
#include "BlockArt.h"

#include <algorithm>

#include "core/ControlText.h"
#include "core/FrameBudget.h"
#include "core/assets/ResourcesManager.h"
#include "core/settings/Config.h"
#include "engine/Log.h"
#include "engine/MeshPieces.h"
#include "engine/Rendering.h"
#include "engine/Scene.h"
#include "engine/TextFormat.h"
#include "engine/Time.h"
#include "engine/Until.h"
#include "field/blocks/BlockArtLine.h"
#include "field/scene/DisplayTimeController.h"
#include "field/scene/DistanceClipController.h"
#include "masterdata/lookups/Effects.h"
#include "models/GameDateTimeManager.h"
#include "sound/SEGenerator.h"
#include "world/effects/EffectController.h"
#include "world/effects/EffectRootController.h"
#include "world/effects/PointLights.h"

namespace Norwend::Zoz {

// ---- What shows at certain hours

BlockArt::TimedObject::TimedObject(const std::string& startTime, const std::string& endTime, SceneObject& target,
                                   bool isEffect)
    : startTime_(BlockArtLine::MinutesOf(startTime)),
      endTime_(BlockArtLine::MinutesOf(endTime)),
      target_(target),
      isEffect_(isEffect) {
    if (auto* effect = isEffect ? target.Find<EffectController>() : nullptr) {
        effect->SetLoop(true);
        effect->isSelfDestruct = false;  // it comes back with its next hour
    }
    // It starts in its final state without a fade, as equal shown_ and wanted_ leave Fade nothing
    // to do.
    target.SetActive(IsInTime());
    shown_ = wanted_ = target.IsActive() ? 1.0f : 0.0f;
}
bool BlockArt::TimedObject::IsInTime() const {
    // Without a clock nothing is in time, so timed objects start hidden.
    const auto clock = GameDateTimeManager::GetInstance();
    if (!clock)
        return false;
    const int now = clock->NowHour() * GameDateTimeManager::MINUTES_IN_HOUR + clock->NowMinute();
    // An end before the start means a span over midnight. From 18:00 to 06:00 (1080 and 360),
    // 23:00 is 1380 and passes the first test, 05:00 is 300 and passes the second, and noon, 720,
    // fails both. The end itself is outside, so equal times never show.
    return endTime_ < startTime_ ? now >= startTime_ || now < endTime_ : now >= startTime_ && now < endTime_;
}
void BlockArt::TimedObject::OnUpdate() {
    if (!target_)
        return;
    // The clock is asked about once a second, while the fade goes on at every call. The countdown
    // starts at 0, so the first call after some time has passed checks at once.
    workElapsedTime_ -= Time::Delta();
    if (workElapsedTime_ < 0) {
        workElapsedTime_ = UpdateTime;
        SetActive(IsInTime());
    }
    Fade();
}
void BlockArt::TimedObject::SetActive(bool active) {
    // A plain object only gets a new wanted_, which Fade then approaches. An effect is switched by
    // its loop and leaves wanted_ alone, so Fade doesn't touch its materials.
    auto* effect = isEffect_ ? target_->Find<EffectController>() : nullptr;
    if (!effect) {
        wanted_ = active ? 1.0f : 0.0f;
    } else if (target_->IsActive() != active) {
        if (active)
            target_->SetActive(true);
        effect->SetLoop(active);  // it comes to its end by itself, and is hidden at a later check
        // An effect that still plays stays active, so IsActive() goes on differing from `active`
        // and the next checks come here again until it has run out.
        if (!active && !effect->IsPlaying())
            target_->SetActive(false);
    }
}
void BlockArt::TimedObject::Fade() {
    constexpr float kSeconds = 1;
    if (shown_ == wanted_)
        return;
    // A whole change takes kSeconds: with steps of 0.25 s the opacity goes 0.25, 0.5, 0.75, 1.
    shown_ = Maths::MoveTowards(shown_, wanted_, Time::Delta() / kSeconds);
    for (auto* renderer : target_->FindAllBelow<Renderer>(true))
        for (const auto& material : renderer->Materials())
            material->Set("_Opacity", shown_);
    // On the way in, the first step already makes it active; on the way out, it is hidden only
    // when shown_ has reached 0.
    target_->SetActive(shown_ > 0);
}

// ---- Building

BlockArt::~BlockArt() = default;

void BlockArt::Info::DestroyAll() {
    // The timed objects go first, since they refer to objects below the root.
    timedObjects.clear();
    if (root)
        root->DestroyNow();
    if (const auto effects = EffectRootController::FindEffectRoot())
        effects->DestroyArtResourceEffect(cacheType);
}

// What a block has left for a battle, unless it shall be something else.
std::unique_ptr<BlockArt::Info> BlockArt::TakeKept(const Paths& dataPaths, CacheType cacheType) {
    // The exchange uses the flag up even if nothing was kept, so it holds for one reload.
    const bool isReusable = !std::exchange(ForceReloadData, false);
    const auto found = cacheType ? kept_.find(*cacheType) : kept_.end();
    if (!isReusable || found == kept_.end() || found->second->dataPaths != dataPaths)
        return nullptr;
    // Taken out of the map, the block has one owner, and Destroy can't find it when it drops the
    // next type.
    return std::move(kept_.extract(found).mapped());
}

Routine BlockArt::Reload(Paths dataPaths, CacheType cacheType) {
    // Must come before Destroy, which drops what is kept under the type that comes next.
    auto kept = TakeKept(dataPaths, cacheType);
    Destroy(cacheType);
    co_await NextFrame();
    const auto effects = EffectRootController::FindEffectRoot();
    if (effects)
        effects->SetupArtResourceCache(cacheType);
    // The root is asked for only after the wait, during which it may have gone.
    if (kept && kept->root) {
        active_ = std::move(kept);
        active_->root->SetActive(true);
        co_return;
    }
    active_ = std::make_unique<Info>();
    active_->cacheType = cacheType;
    active_->dataPaths = dataPaths;
    active_->root = currentScene->Root().AddChild("BlockDataRoot");
    active_->still = active_->root->AddChild("Still");
    active_->still->Add<JoinedMeshes>();  // a tree may have to let the player be seen before they are joined
    const Ref<SceneObject> root = active_->root;  // as long as it is there, this block is still wanted

    std::vector<std::string> lines;
    for (const std::string& path : dataPaths)
        co_await ReadLines(path, root, &lines);
    // After a wait, active_ may be empty or belong to another Reload. A block that isn't whole is
    // never kept but destroyed, so a root that is still there means that active_ is still this
    // block.
    if (!root)
        co_return;
    if (effects)
        effects->SetupArtResourceCache(cacheType);

    // Null stays as the entry of a template that couldn't be loaded, so it is neither asked for
    // nor warned of again. A map doesn't move its entries, so the pointer given to LoadTemplate
    // holds while that waits.
    std::map<std::string, Shared<Prefab>> templates;
    constexpr int kSlice = 4;  // what was made costs as much again: it enters the scene
    FrameBudget budget(kSlice);
    for (const std::string& text : lines) {
        const BlockArtLine line(text);
        // IsShown comes first because it turns away short lines, and what follows reads fields by
        // index without a check.
        if (!IsShown(line, text) || MakeWithoutTemplate(*active_, line))
            continue;
        const auto [look, isNew] = templates.try_emplace(line.LoadPath());
        if (isNew)
            co_await LoadTemplate(look->first, root, &look->second);
        if (!root)
            co_return;
        if (look->second)
            Place(*active_, line, *look->second);
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget(kSlice);
        }
        if (!root)
            co_return;
    }
    // Both this and the joining need every copy in place. By now Place has moved out of `still`
    // what must stay separate.
    Finish(*active_);
    MeshJoiner joiner(*active_->still);
    while (joiner.Step())
        if (budget.IsSpent()) {
            co_await NextFrame();
            budget = FrameBudget(kSlice);
        }
    // From here on Destroy may keep the block instead of destroying it.
    if (root)
        active_->isWhole = true;
}

// This and the next one wait no longer than the block is wanted.
Routine BlockArt::ReadLines(std::string path, Ref<SceneObject> root, std::vector<std::string>* lines) {
    bool isRead = false;
    const Waiter waiter;
    // Reload waits for one list before it asks for the next, so the lines keep the order of the
    // paths.
    ControlText::ReadBlockPathData(path, {&waiter, [&](const ControlText::Lines& read) {
                                              lines->insert(lines->end(), read.begin(), read.end());
                                              isRead = true;
                                          }});
    co_await Until([&] { return isRead || !root; });
}

Routine BlockArt::LoadTemplate(std::string path, Ref<SceneObject> root, Shared<Prefab>* look) {
    bool isLoaded = false;
    const Waiter waiter;
    // An asset of another kind becomes null in the cast and counts as lacking.
    const Callback<Shared<Asset>> take(&waiter, [&](Shared<Asset> asset) {
        *look = std::dynamic_pointer_cast<Prefab>(asset);
        isLoaded = true;
    });
    ResourcesManager::GetInstance().LoadBlockArtData(path, take);
    co_await Until([&] { return isLoaded || !root; });
    // If the block was given up while loading, the look is null too, but that deserves no warning.
    if (root && !*look)
        Log::Warning("The block's art lacks " + path);
}

// Some effects are too much for the player's device.
bool BlockArt::IsShown(const BlockArtLine& line, const std::string& text) {
    // Comes before the check of the length, so an ignored line may be short without a warning.
    if (line.IsIgnored())
        return false;
    if (!line.IsComplete()) {
        Log::Warning("A line of the block's art is too short: " + text);
        return false;
    }
    const auto effect = line.EffectId();
    const auto option = effect ? EffectOptionTableHelper::Get(*effect) : nullptr;
    // Lines without an effect, and effects without an entry in the table, are shown.
    return !option || Config::GetGameConfig().CanInstantiateEffect(*option);
}

// False: the line names a template.
bool BlockArt::MakeWithoutTemplate(Info& info, const BlockArtLine& line) {
    if (line.IsEmptyObject()) {
        // The name is in field 1, so the pose starts at 2, one later than in the other lines.
        info.root->AddChild(line.fields[1]).SetLocalPose(line.PoseAt(2));
        return true;
    }
    const auto sound = BlockArtLine::NumberOf(line.Name(), "se_");
    if (!sound)
        return false;
    // MakeSound splits off the last digit: "se_123" gives 1230, thus m_id 123 and m_templateValue
    // 0.
    auto& made = MakeSound(*info.root, *sound * 10);
    made.SetLocalPose(line.PoseAt(1));
    KeepHours(info, line, made, false);
    return true;
}

void BlockArt::KeepHours(Info& info, const BlockArtLine& line, SceneObject& made, bool isEffect) {
    // The hours follow the pose, which takes fields 1 to 9. IsComplete has made sure that both are
    // there.
    if (line.HasHours())
        info.timedObjects.push_back(std::make_unique<TimedObject>(line.fields[10], line.fields[11], made, isEffect));
}

void BlockArt::Place(Info& info, const BlockArtLine& line, const Prefab& look) {
    const std::string name = line.Name();
    const bool isEffect = line.EffectId().has_value();
    SceneObject* made = nullptr;
    try {
        // A template that can't be built costs only its own copy; the other lines go on.
        made = &look.Make(*info.still);
    } catch (const std::exception& mistake) {
        Log::Warning("failure to instantiate : " + name + ": " + mistake.what());
        return;
    }
    made->name = name;
    made->SetLocalPose(line.PoseAt(1));
    // The first such object with a manager provides it for the whole block.
    if (!info.pointLightManager && name.ends_with("_PL"))
        info.pointLightManager = made->Find<PointLightManager>();
    if (line.fields.size() >= BlockArtLine::kWithLights) {
        std::vector<int> lights;
        // Each round starts from -1, so a field that can't be read is left out just like a
        // negative one.
        for (std::size_t i = 13; i < BlockArtLine::kWithLights; ++i)
            if (int light = -1; ParseSetting(light, line.fields[i]) && light >= 0)
                lights.push_back(light);
        if (!lights.empty())
            made->Require<PointLightTarget>().PointLightIndex = lights;
    }
    if (line.HasHours() || isEffect || made->FindBelow<DistanceClipObject>(true) ||
        made->FindBelow<DisplayTimeTargetController>(true))
        made->SetParent(*info.root);  // what comes and goes isn't joined
    KeepHours(info, line, *made, isEffect);
    if (isEffect)
        if (const auto effects = EffectRootController::FindEffectRoot())
            effects->AddArtResourceEffect(*made, info.cacheType);
}

SceneObject& BlockArt::MakeSound(SceneObject& root, int code) {
    auto& object = root.AddChild("Sound");
    // Inactive while its fields are filled, so that the generator becomes active with all of them
    // set.
    object.SetActive(false);
    auto& sound = object.Add<SEGenerator>();
    sound.m_id = code / 10;
    sound.m_templateValue = code % 10;
    sound.m_isLoop = true;
    sound.soundKind = SoundManagerSoundKind::Environmental;
    object.SetActive(true);
    return object;
}

void BlockArt::Finish(Info& info) {
    auto& root = *info.root;
    // Only a block with something to clip gets a controller.
    if (const auto clipped = root.FindAllBelow<DistanceClipObject>(true); !clipped.empty()) {
        auto& controller = root.Require<DistanceClipController>();
        for (const auto* object : clipped)
            controller.TargetObjects.refs.push_back(object->GetObject().FindAny(TypeOf<DistanceClipObject>()));
        info.distanceClipController = controller;
    }
    // Waits until all copies are placed, so the PointLightTargets that Place adds are already
    // there.
    if (info.pointLightManager)
        info.pointLightManager->Initialize(root);
}

// ---- Away with it

// A field that gives way to a battle comes back soon, and the other way round.
void BlockArt::Destroy(CacheType next) {
    if (!active_)
        return;
    const auto drop = [&](std::uint32_t type) {
        if (const auto found = kept_.extract(type))
            found.mapped()->DestroyAll();
    };
    // Reload has already taken what it can use of this type, so the rest is out of date.
    if (next)
        drop(*next);
    // Going from a field of type 1 to a battle of type 2 hides the field in kept_[1]; on the way
    // back the battle goes to kept_[2] and the field is shown again. Without a next type a block
    // may be kept too.
    if (const auto type = active_->cacheType;
        type && active_->root && active_->isWhole && next != type && Config::GetGameConfig().CanMapCache()) {
        // Merely replacing the entry would free its Info without DestroyAll and leave its objects
        // in the scene.
        drop(*type);
        active_->root->SetActive(false);
        kept_[*type] = std::move(active_);
        return;
    }
    active_->DestroyAll();
    active_ = nullptr;
}
void BlockArt::ClearCache() {
    // The active block isn't touched, and may still be kept when it is left.
    for (const auto& [type, info] : kept_)
        info->DestroyAll();
    kept_.clear();
}

// ---- While it is there

void BlockArt::OnUpdate() {
    // Kept blocks get no updates; their timed objects go on from where they stopped once the block
    // is active again.
    if (active_)
        for (const auto& object : active_->timedObjects)
            object->OnUpdate();
}
SceneObject* BlockArt::Root() const {
    // Also null if the root has been destroyed while its Info is still there.
    return active_ ? active_->root.Get() : nullptr;
}
Ref<DistanceClipController> BlockArt::DistanceClipCtrl() const {
    // Null as well until Finish has run, or if the block has nothing to clip.
    return active_ ? active_->distanceClipController : nullptr;
}

}  // namespace Norwend::Zoz
