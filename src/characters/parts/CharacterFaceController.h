#pragma once
#include <map>
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/DateTime.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class CharacterBaseModelSetting;
class MotionController;
namespace NorwendData {
struct CharacterFacePatternData;
}

// A character's face: expressions that several may ask for at a time, eyes that blink, a mouth that talks.
class CharacterFaceController : public NorwendBehaviour {
public:
    // `delayRemoveSeconds`: how long it stays, 0 for good. The codes tell whose expression of that kind it is.
    void Add(std::int32_t code, float delayRemoveSeconds = 0, std::uint64_t baseCharacterCode = 0,
             std::uint64_t personCode = 0);
    void Remove(std::int32_t code);
    void RemoveAll();
    void Restart();  // for the next one that the object becomes
    void SetTalkMouth(bool on, std::optional<float> openMouthSize = {});
    void StartEyeAnimation();
    void StopEyeAnimation();  // they don't blink any more
    void OnModelSwitch(Ref<MotionController> motionCtrl) { SetSetting(motionCtrl); }
    void OnResetModel(Ref<MotionController> motionCtrl) { SetSetting(motionCtrl); }
    void SetSetting(Ref<MotionController> motionCtrl);
    void SetSettingFromSceneObject(SceneObject& model);
    bool IsValidReflectionParam() const { return !params_.empty(); }  // the model has a face that moves

    using Pattern = Ptr<const NorwendData::CharacterFacePatternData>;
    static Pattern GetPatternData(std::int32_t code, std::uint64_t baseCharacterCode, std::uint64_t personCode);

private:
    struct ReflectionParam;
    struct ReflectionEyesParam;
    struct ReflectionMouthParam;
    void UpdateFacePatternList();
    void RemoveDelayed();
    void OnFrame() override;

    Ref<CharacterBaseModelSetting> setting_;
    std::vector<std::pair<std::int32_t, Pattern>> wanted_;  // in the order of the requests
    Pattern active_;
    std::map<std::int32_t, DateTime> removals_;    // when they come, in UTC
    std::vector<Shared<ReflectionParam>> params_;  // of all shapes: eyes and mouths, too
    std::vector<Shared<ReflectionEyesParam>> eyes_;
    std::vector<Shared<ReflectionMouthParam>> mouths_;
};
