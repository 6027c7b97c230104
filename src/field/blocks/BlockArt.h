#pragma once
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "engine/Event.h"
#include "engine/Routine.h"
#include "world/effects/HeldEffect.h"

class Prefab;
class SceneObject;

namespace Norwend {
class PointLightManager;
}

namespace Norwend::Zoz {

struct BlockArtLine;
class DistanceClipController;

// What a block looks like: copies of templates, each with place, turn and size in a line of the block's lists. What one
// leaves for a battle waits hidden, and is back at once if the same is asked for again.
class BlockArt : public Tracked {
public:
    using CacheType = std::optional<std::uint32_t>;  // one of BlockManager's; none: isn't kept
    using Paths = std::vector<std::string>;

    // Something that is there at certain hours only.
    class TimedObject {
    public:
        TimedObject(const std::string& startTime, const std::string& endTime, SceneObject& target, bool isEffect);
        void OnUpdate();
        bool IsInTime() const;

    private:
        void SetActive(bool active);
        void Fade();
        static constexpr float UpdateTime = 1;
        float workElapsedTime_ = 0, shown_ = 0, wanted_ = 0;
        int startTime_, endTime_;  // minutes of the day
        Ref<SceneObject> target_;
        HeldEffect effect_;
        bool isEffect_;
    };

    ~BlockArt();
    Routine Reload(Paths dataPaths, CacheType cacheType);
    void Destroy(CacheType next);  // out of sight: kept or gone
    void ClearCache();             // nothing is kept
    void OnUpdate();

    bool ForceReloadData = false;  // whatever is there may be the fault: the next time all is built anew
    SceneObject* Root() const;     // null between two blocks
    Ref<DistanceClipController> DistanceClipCtrl() const;

private:
    struct Info {
        CacheType cacheType;
        Paths dataPaths;
        Ref<SceneObject> root, still;  // below the second lies what never moves nor hides
        std::vector<std::unique_ptr<TimedObject>> timedObjects;
        Ref<PointLightManager> pointLightManager;
        Ref<DistanceClipController> distanceClipController;
        bool isWhole = false;  // all of it has been built
        void DestroyAll();     // with its effects
    };
    std::unique_ptr<Info> TakeKept(const Paths& dataPaths, CacheType cacheType);
    Routine ReadLines(std::string path, Ref<SceneObject> root, std::vector<std::string>* lines);
    Routine LoadTemplate(std::string path, Ref<SceneObject> root, Shared<Prefab>* look);
    static bool IsShown(const BlockArtLine& line, const std::string& text);
    static bool MakeWithoutTemplate(Info& info, const BlockArtLine& line);
    static void Place(Info& info, const BlockArtLine& line, const Prefab& look);
    static void KeepHours(Info& info, const BlockArtLine& line, SceneObject& made, bool isEffect);
    static SceneObject& MakeSound(SceneObject& root, int code);
    void Finish(Info& info);

    std::unique_ptr<Info> active_;
    std::map<std::uint32_t, std::unique_ptr<Info>> kept_;
};

}  // namespace Norwend::Zoz
