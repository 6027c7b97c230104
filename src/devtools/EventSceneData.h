#pragma once
#include <string>
#include <vector>

#include "core/NorwendBehaviour.h"
#include "engine/Assets.h"

// A scene as its author sees it: who is in it, each with tracks of clips on a timeline of 60 frames a second. Its
// export is the script that the game plays. It is stored as JSON, with the names below; what is missing is as usual.
namespace EventScene {

// Each clip uses the one of its kind.
struct Clip_PlayEventScene {
    std::string CutFile;  // "folder/code"
};
struct Clip_PlayBGM {
    std::string ID;
    float Volume = 1;
    bool IsCrossFade = true;
};
struct Clip_TalkCharacter {
    std::string TalkTableCode;
    float OpenMouthSize = -1;  // below 0: as usual
};
struct Clip_PlayDorama {
    std::string DoramaCode, DoramaIndex;
};
struct Clip_SetCharacterPosition {
    Vector3 Position, Rotation;
};
struct Clip_SetCameraTarget {
    Vector3 Offset;
};
struct Clip_MoveCharacter {
    int CurveSplit = 0, MoveStyle = 0;
    bool GravityNeglect = false;
    std::vector<Vector3> Position;
};
struct Clip_PositionAttention {
    Vector3 Position;
    int Priority = 0;
};
struct Clip_ActionCharacter {
    int StartActionId = 0, LoopActionId = 0;  // 0: none
};
struct Clip_SimpleMoveCamera {
    int CurveSplit = 0;
    std::vector<Vector3> Position;
};
struct Clip_Facial {
    int PatternTableCode = 0;
};
struct Clip_ChangeFOV {
    float StartFOV = 0, EndFOV = 0;  // 0: from what it is then
};
struct Clip_PlaySE {
    int Id = 0;
    float Volume = 1, Pitch = 1;
    Vector3 Position;
};

enum class eClipType {
    None,
    PlayLoading,
    EndLoading,
    PlayEventScene,
    PlayBGM,
    TalkCharacter,
    PlayDorama,
    SetCharacterPosition,
    SetCameraTarget,
    MoveCharacter,
    EventSkip,
    PositionAttention,
    ActionCharacter,
    SimpleMoveCamera,
    Facial,
    LipSync,
    ChangeFOV,
    PlaySE,
    FadeIn,
    FadeOut,
};

struct ClipInfo {
    std::string Name;
    int StartFrame = 0, EndFrame = 60;
    eClipType ClipType = eClipType::None;
    Clip_PlayEventScene PlayEventScene;
    Clip_PlayBGM PlayBGM;
    Clip_TalkCharacter TalkCharacter;
    Clip_PlayDorama PlayDorama;
    Clip_SetCharacterPosition SetCharacterPosition;
    Clip_SetCameraTarget SetCameraTarget;
    Clip_MoveCharacter MoveCharacter;
    Clip_PositionAttention PositionAttention;
    Clip_ActionCharacter ActionCharacter;
    Clip_SimpleMoveCamera SimpleMoveCamera;
    Clip_Facial Facial;
    Clip_ChangeFOV ChangeFOV;
    Clip_PlaySE PlaySE;
};

struct TrackInfo {
    std::string Name;
    std::vector<ClipInfo> Clips;
};

struct Actor_System {
    std::string MapID = "0000000";
    bool IsStopGameTime = true;
    int GameTimeHour = 0, GameTimeMinute = 0;
};
struct Actor_Camera {
    Vector3 InitialPosition, InitialRotation;
    float InitialFOV = 30;
};
enum class eCharacterType { Avator, Norwend, Chara, Mob, Npc };
struct Actor_Character {
    eCharacterType CharacterType = eCharacterType::Npc;
    std::string TableCode = "00000000000";
    int CheckType = 1;
    Vector3 Position, Rotation;
    bool IsFitGround = true;
};

enum class eActorType { System, Camera, Character, Effect };
struct ActorInfo {
    std::string Name;
    eActorType ActorType = eActorType::Character;
    std::vector<TrackInfo> Tracks;
    Actor_System System;
    Actor_Camera Camera;
    Actor_Character Character;
};

class EventSceneData : public Asset {
public:
    std::vector<ActorInfo> ActorInfos;
    int LengthFrame = 0;

    static Shared<EventSceneData> FromText(std::string_view json);  // throws std::invalid_argument
    std::string ToText() const;
    std::string Export() const;  // the script
    void Export(const std::string& filePath) const;

    // ---- For whoever edits it
    void Reset();  // ten seconds with a camera and somebody
    ActorInfo& AddActor(eActorType type, const std::string& name);
    void RemoveActor(std::size_t index);
    static TrackInfo& AddTrack(ActorInfo& actor, const std::string& name);
    static void RemoveTrack(ActorInfo& actor, std::size_t index);  // never the last one
    static ClipInfo& AddClip(TrackInfo& track, const std::string& name);
    static void RemoveClip(TrackInfo& track, std::size_t index);
    static ClipInfo& SelectClip(TrackInfo& track, std::size_t index);  // it lies above the others then
    std::size_t GetTrackCount() const;
};

// Lays out the actors of such a scene, with their tracks, as empty objects.
class EventScenePlayer : public NorwendBehaviour {
public:
    Setting<std::string> AssetPath{"AssetPath"};
    Shared<EventSceneData> Data;

private:
    void OnFirstFrame() override;
};

}  // namespace EventScene
