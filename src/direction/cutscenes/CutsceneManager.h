#pragma once
#include <optional>

#include "app/GraphicsConfig.h"
#include "core/Instances.h"
#include "direction/FieldPutAway.h"
#include "engine/Callback.h"
#include "engine/Routine.h"

class CutscenePlayer;
class Prefab;
class SceneObject;

namespace Norwend::Zoz {

// Brings a cutscene into the running field, and the field back after it, however it ends. Whoever lets it end behind a
// loading screen takes that away.
class CutsceneManager : public Game::Manager::ManagerBase<CutsceneManager> {
public:
    ~CutsceneManager() { GiveFieldBack(); }
    void FinalizeManager();  // ends what plays

    Routine PlayFromLoadScreen(int chapter, int race, bool isFinishWithLoadScreen, bool canSkip);
    static bool IsPlaying();

    // ---- What that consists of
    Routine OnInitialize(int chapter, int race, bool isFinishWithLoadScreen, Callback<> onResult = {});
    Routine Setup(bool canSkip);
    Routine Play();
    void OnUninitialize();  // the sounds of the cutscene end, those of the field go on

private:
    Routine Load(int chapter, int race);
    Routine Prepare(bool canSkip);
    Routine PlayToEnd();
    void GiveFieldBack();
    void Clear();

    Callback<> OnResult;
    std::vector<Ref<SceneObject>> loopSeListBeforeCutscene;
    Shared<Prefab> LoadedTemplate;
    Ref<SceneObject> CutsceneInstance;
    Ref<CutscenePlayer> Player;
    FieldPutAway field_;
    std::uint32_t NowBlockModelID = 0;  // the map of the field
    int race_ = 0;
    bool isMapOwed_ = false;  // the cutscene may have put another one in its place
    bool isFinishWithLoadScreen_ = false;
    std::optional<GraphicsConfig::DistanceObjectClip> beforeDistanceObjectClip;
};

}  // namespace Norwend::Zoz
