#pragma once
#include <optional>

#include "core/NorwendBehaviour.h"
#include "direction/cutscenes/CutsceneData.h"
#include "engine/Curve.h"
#include "engine/Rendering.h"
#include "engine/Routine.h"

class Animation;
class CutsceneActor;
class CutsceneScreenCamera;
class UICutsceneMenu;

// The top of a cutscene (CutsceneData.h tells what is below it) and its clock, which moves all of it. It begins when it
// is shown. CutsceneManager brings it into the field.
class CutscenePlayer : public NorwendBehaviour {
public:
    // ---- What its author says
    Setting<int> LengthFrame{"LengthFrame", 600};  // 60 are a second
    Setting<int> StartFrame{"StartFrame"}, GoalFrame{"GoalFrame", 600};
    Setting<float> PlaySpeed{"PlaySpeed", 1};
    Setting<Curve> PlaySpeedCurve{"PlaySpeedCurve"};  // times that, by frame
    Setting<unsigned> MapID{"MapID"};                 // where it plays; 0: wherever the player is, at his time
    Setting<bool> IsTimeControl{"IsTimeControl"};     // at a time of the world's day
    Setting<unsigned> TimeHour{"TimeHour"}, TimeMinute{"TimeMinute"};
    Setting<bool> IsBGDistanceClip{"IsBGDistanceClip",
                                   true};  // what is far away may be hidden, as the player has chosen
    Setting<float> CharactorEdgeNear{"CharactorEdgeNear", 3}, CharactorEdgeFar{"CharactorEdgeFar", 10};
    Setting<bool> IsOverrideShadowSettings{"IsOverrideShadowSettings"};  // the shadows are as good as this at least
    Setting<ShadowSettings::Kind> ShadowQuality{"ShadowQuality", ShadowSettings::Kind::Hard};
    Setting<ShadowSettings::Resolution> ShadowResolution{"ShadowResolution", ShadowSettings::Resolution::High};
    Setting<int> ShadowCascades{"ShadowCascades", 2};
    Setting<float> ShadowDistance{"ShadowDistance", 150};

    // ---- Its clock
    enum class ePlayerStatus {
        PlayingMode_Play,
        PlayingMode_Pause,
        EdittingMode_Pause
    };  // the last one: it is scrubbed
    ePlayerStatus PlayerStatus = ePlayerStatus::PlayingMode_Pause;
    float CurrentFrame = 0, PreviousFrame = -1;
    bool IsPlaying = false;  // until it has passed its end
    bool IsScrubbing() const { return PlayerStatus == ePlayerStatus::EdittingMode_Pause; }
    float CurrentPlaySpeed() const;
    void OnUpdate(float delta);

    // ---- For whoever plays it
    int Race = 0;  // of the player's character that takes part; 0: whoever he plays. Set before it is shown
    bool CanSkip = true;
    Routine Setup();  // loads what it needs and stops before its first picture
    void PlayEnd();   // gives back time and shadows; at the latest when it is gone
    void SetBlackout(bool enable);
    void OnRequestSkip();

    // ---- For its clips
    CutsceneScreenCamera* ScreenCamera() const;  // null without one
    int TalkStart(std::uint64_t talkTableCode, std::uint32_t kind, float voiceVolume, SceneObject& voiceCharacter);
    void TalkEnd(int line);  // that `TalkStart` has begun

    // ---- The code of a cutscene tells its chapter and for which people it was made
    static int ConvCutsceneCodeToChapter(int code) { return code / 100; }
    static int ConvCutsceneCodeToSpecies(int code) { return code / 10'000'000 % 10; }
    static int ConvSpeciesToRace(int species, int gender) { return species * 10 + gender - 10; }
    static int ConvRaceToSpecies(int race) { return race / 10 + 1; }
    static int ConvCutsceneRaceToSpecies(CutsceneData::eRace race);
    static int RaceOf(int code);  // with the gender that the player's own one of these people has

private:
    struct Posed {
        Ref<Animation> animation;
        float speed;
    };
    void OnWake() override;
    void OnShown() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnRemoved() override;
    void Pose();
    void StopPoses();
    Routine Load();
    void SetShadowSettings();
    void FixClock();

    std::vector<Posed> animations_;
    std::vector<Ref<CutsceneActor>> actors_;
    Ref<UICutsceneMenu> MenuUI;
    mutable Ref<CutsceneScreenCamera> screen_;
    bool isLoaded_ = false, isSettingUp_ = false;

    struct Clock {
        bool isPaused;
        std::uint32_t hour, minute;
    };
    std::optional<Clock> clockBefore_;
    std::optional<Vector2> edgesBefore_;
    bool hasShadows_ = false;
};
