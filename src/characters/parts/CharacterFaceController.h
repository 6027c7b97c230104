#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "engine/Ptr.h"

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
    void OnModelSwitch(Ref<MotionController> motionCtrl);
    void OnResetModel(Ref<MotionController> motionCtrl);
    void SetSettingFromSceneObject(SceneObject& model);
    bool IsValidReflectionParam() const;  // the model has a face that moves

    static Ptr<const NorwendData::CharacterFacePatternData> GetPatternData(std::int32_t code,
                                                                           std::uint64_t baseCharacterCode,
                                                                           std::uint64_t personCode);
};
