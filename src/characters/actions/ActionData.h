#pragma once
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "core/constants/MOTION_ID.h"
#include "engine/Maths.h"
#include "engine/Ref.h"

// What a character does: a motion, and what happens meanwhile. Actions are written in files, one line for each thing
// (a line that begins with "b" begins an action, what follows belongs to it):
//
//     b,50,50,1,,1.00,-1          id, motion, repeats, seconds, speed, variation
//     s,0,,0.3,10010,1,1          a sound after 0.3 seconds

// What happens once, so many seconds after the beginning.
struct ActionDataBase {
    float startTime = 0;
};

struct DrawEffectData : ActionDataBase {
    // How long the effect stays: as long as it likes, until the action ends, on its own, or until another one takes its
    // slot (100 to 114).
    enum EffectPlayType : std::uint32_t { Normal, DeleteActionEnd, StandAlone, Slot_100 = 100, Slot_114 = 114 };

    std::uint32_t selfEffectID = 0, othersEffectID = 0;  // on the player's own character, and on others
    float triggerInvocationTime = 0;
    bool loop = false;
    Vector3 offsetPosition, offsetRotation;
    std::string zodoTargetName;  // of the bone that it hangs on
    float scale = 0;             // below 0: as large as the object is, seen near or far
    EffectPlayType PlayType{};
    float playSpeed = 1;
    std::int32_t triggerNumber = 0;
};

struct SeData : ActionDataBase {
    std::int32_t seID = 0;
    float volume = 1, pitch = 1;
    std::string zodoTargetName;  // of the bone that it comes from
    bool enableListener = false;
};

enum class ACTION_EVENTDATA_TYPE { NONE_EVENT, HIT_CAMERA_VIBRATION, CAMERA_VIBRATION };
struct EventData : ActionDataBase {
    ACTION_EVENTDATA_TYPE eventType{};
    std::int32_t eventID = 0;
};

struct TriggerData : ActionDataBase {
    std::string triggerType, param;
};

struct ActionCameraEffectData : ActionDataBase {
    std::uint32_t CameraEffectCode = 0, HeavySkillAnimationCode = 0, LightSkillAnimationCode = 0;
    float HeavySkillAnimationPlaySeconds = 0, LightSkillAnimationPlaySeconds = 0, LightSkillAnimationStartTime = 0;
};

struct ActionRealTimeTalkData : ActionDataBase {
    std::uint32_t kind = 0;
};

struct ActionCharacterFaceData : ActionDataBase {
    std::int32_t tableCode = 0;
    float timeLimit = 0;
    std::uint64_t baceCharacterCode = 0;
};

struct ActionMaterialColorData : ActionDataBase {
    std::int32_t tableCode = 0;
    float timeLimit = 0;
    bool isDeleteTogetherActionEnd = false;
};

using ActionElement = std::variant<DrawEffectData, SeData, EventData, TriggerData, ActionCameraEffectData,
                                   ActionRealTimeTalkData, ActionCharacterFaceData, ActionMaterialColorData>;

struct ActionData {
    static constexpr int AnyVariation = -1;

    std::uint32_t actionID = 0;
    MOTION_ID motionID{};
    bool isLoop = false;
    std::optional<float> lifeTime{};  // none: as long as its motion
    float playSpeedRate = 1;
    int variation = AnyVariation;
    std::vector<ActionElement> list_action{};
};
using ActionList = std::vector<Shared<const ActionData>>;

struct ActionDataLoader {
    // Adds the actions of a file that the variation has. An id that is there already stays what it is, so that a
    // character's own file comes first. What can't be read is left out, and the log says so once.
    static void LoadCSVActionObject(const std::string& fileName, ActionList& list, int parentActionVariation);
    static void Read(const std::vector<std::string>& lines, ActionList& list, int parentActionVariation,
                     const std::string& fileName = {});
    static int ConvPersonCodeToActionVariation(std::uint32_t personCode) { return static_cast<int>(personCode % 100); }
    static std::string ExportText(const ActionElement& element);  // as a line of a file
};
