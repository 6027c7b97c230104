#include "EventSceneData.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "direction/events/EventSceneCommands.h"
#include "engine/ComponentType.h"
#include "engine/ParseText.h"

// ---- As JSON

static void to_json(nlohmann::json& json, const Vector3& vector) {
    json = {vector.x, vector.y, vector.z};
}
static void from_json(const nlohmann::json& json, Vector3& vector) {
    const auto numbers = json.get<std::array<float, 3>>();
    vector = {numbers[0], numbers[1], numbers[2]};
}

namespace EventScene {

#define STORED NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE_WITH_DEFAULT
STORED(Clip_PlayEventScene, CutFile)
STORED(Clip_PlayBGM, ID, Volume, IsCrossFade)
STORED(Clip_TalkCharacter, TalkTableCode, OpenMouthSize)
STORED(Clip_PlayDorama, DoramaCode, DoramaIndex)
STORED(Clip_SetCharacterPosition, Position, Rotation)
STORED(Clip_SetCameraTarget, Offset)
STORED(Clip_MoveCharacter, CurveSplit, MoveStyle, GravityNeglect, Position)
STORED(Clip_PositionAttention, Position, Priority)
STORED(Clip_ActionCharacter, StartActionId, LoopActionId)
STORED(Clip_SimpleMoveCamera, CurveSplit, Position)
STORED(Clip_Facial, PatternTableCode)
STORED(Clip_ChangeFOV, StartFOV, EndFOV)
STORED(Clip_PlaySE, Id, Volume, Pitch, Position)
STORED(ClipInfo, Name, StartFrame, EndFrame, ClipType, PlayEventScene, PlayBGM, TalkCharacter, PlayDorama,
       SetCharacterPosition, SetCameraTarget, MoveCharacter, PositionAttention, ActionCharacter, SimpleMoveCamera,
       Facial, ChangeFOV, PlaySE)
STORED(TrackInfo, Name, Clips)
STORED(Actor_System, MapID, IsStopGameTime, GameTimeHour, GameTimeMinute)
STORED(Actor_Camera, InitialPosition, InitialRotation, InitialFOV)
STORED(Actor_Character, CharacterType, TableCode, CheckType, Position, Rotation, IsFitGround)
STORED(ActorInfo, Name, ActorType, Tracks, System, Camera, Character)
#undef STORED

Shared<EventSceneData> EventSceneData::FromText(std::string_view json) {
    const auto data = Shared<EventSceneData>::Make();
    try {
        const auto root = nlohmann::json::parse(json);
        data->LengthFrame = root.at("LengthFrame").get<int>();
        data->ActorInfos = root.at("ActorInfos").get<std::vector<ActorInfo>>();
    } catch (const nlohmann::json::exception& mistake) {
        throw std::invalid_argument(mistake.what());
    }
    return data;
}
std::string EventSceneData::ToText() const {
    constexpr int kIndent = 1;
    return nlohmann::json{{"LengthFrame", LengthFrame}, {"ActorInfos", ActorInfos}}.dump(kIndent);
}

// ---- As a script

namespace {

// "<Name=start,end,fields>"
class Line {
public:
    Line(const char* name, float start, float end) : text_("<" + std::string(name) + "=") {
        Add(start);
        Add(end);
    }
    template <class... T>
    std::string With(const T&... fields) {
        (Add(fields), ...);
        text_.back() = '>';
        return text_ + "\n";
    }

private:
    void Add(const std::string& field) { text_ += field + ","; }
    void Add(const char* field) { Add(std::string(field)); }
    void Add(bool flag) { Add(flag ? "1" : "0"); }
    void Add(int number) { Add(std::to_string(number)); }
    void Add(float number) {
        char buffer[64];
        text_.append(buffer, std::to_chars(buffer, std::end(buffer), number, std::chars_format::fixed).ptr) += ',';
    }
    void Add(Vector3 vector) {
        Add(vector.x);
        Add(vector.y);
        Add(vector.z);
    }
    void Add(const std::vector<Vector3>& points) {
        for (const Vector3 point : points)
            Add(point);
    }
    std::string text_;
};

std::string HeaderOf(const ActorInfo& actor, const std::string& id, float length) {
    const auto& one = actor.Character;
    constexpr int kUsualSpecies = 1;
    switch (actor.ActorType) {
        case eActorType::System: {
            const auto& system = actor.System;
            return Line("LoadMap", 0, 0).With(system.MapID) +
                   Line("ChangeGameTime", 0, 0).With(system.IsStopGameTime, system.GameTimeHour, system.GameTimeMinute);
        }
        case eActorType::Camera:
            return Line("SwitchEventSceneCamera", 0, length)
                .With(actor.Camera.InitialPosition, actor.Camera.InitialRotation, actor.Camera.InitialFOV);
        case eActorType::Effect:
            return {};
        case eActorType::Character:
            break;
    }
    switch (one.CharacterType) {
        case eCharacterType::Avator:
            return Line("CreateAvatar", 0, length)
                .With(id, kUsualSpecies, one.Position, one.Rotation.y, one.IsFitGround);
        case eCharacterType::Norwend:
        case eCharacterType::Chara:
            return Line(one.CharacterType == eCharacterType::Chara ? "CreateCharacter" : "CreateNorwend", 0, length)
                .With(id, one.TableCode, one.CheckType, one.Position, one.Rotation.y, one.IsFitGround);
        case eCharacterType::Mob:
        case eCharacterType::Npc:
            return Line(one.CharacterType == eCharacterType::Mob ? "CreateMob" : "CreateNpc", 0, length)
                .With(id, one.TableCode, one.Position, one.Rotation.y, one.IsFitGround);
    }
    return {};
}

std::vector<std::string> CommandsOf(const ClipInfo& clip, const std::string& id, float start, float end) {
    const auto line = [=](const char* name) { return Line(name, start, end); };
    switch (clip.ClipType) {
        case eClipType::None:
            return {};
        case eClipType::PlayLoading:
            return {line("PlayLoading").With()};
        case eClipType::EndLoading:
            return {line("EndLoading").With(false)};
        case eClipType::PlayEventScene: {
            const auto pieces = SplitText(clip.PlayEventScene.CutFile, '/');
            return {line("PlayLoading").With(),
                    line("PlayEventScene").With(std::string(pieces.size() > 1 ? pieces[1] : pieces[0])),
                    line("EndLoading").With(false)};
        }
        case eClipType::PlayBGM:
            return {line("PlayBgm").With(clip.PlayBGM.ID, clip.PlayBGM.Volume, clip.PlayBGM.IsCrossFade)};
        case eClipType::TalkCharacter: {
            const auto& talk = clip.TalkCharacter;
            return {talk.OpenMouthSize < 0 ? line("TalkCharacter").With(id, talk.TalkTableCode, "")
                                           : line("TalkCharacter").With(id, talk.TalkTableCode, talk.OpenMouthSize)};
        }
        case eClipType::PlayDorama: {
            const auto& drama = clip.PlayDorama;
            return {drama.DoramaIndex.empty() ? line("PlayDrama").With(drama.DoramaCode)
                                              : line("PlayDrama").With(drama.DoramaCode, drama.DoramaIndex)};
        }
        case eClipType::SetCharacterPosition:
            return {line("SetCharacterPosition")
                        .With(id, clip.SetCharacterPosition.Position, clip.SetCharacterPosition.Rotation.y)};
        case eClipType::SetCameraTarget:
            return {line("SetCameraTarget").With(id, clip.SetCameraTarget.Offset)};
        case eClipType::MoveCharacter: {
            const auto& way = clip.MoveCharacter;
            return {line("MoveCharacter").With(id, way.CurveSplit, way.MoveStyle, way.GravityNeglect, way.Position)};
        }
        case eClipType::EventSkip:
            return {line("EventSkip").With()};
        case eClipType::PositionAttention:
            return {
                line("PositionAttention").With(id, clip.PositionAttention.Position, clip.PositionAttention.Priority)};
        case eClipType::ActionCharacter: {
            const auto& action = clip.ActionCharacter;
            return {line("ActionCharacter")
                        .With(id, action.StartActionId,
                              action.LoopActionId ? std::to_string(action.LoopActionId) : std::string())};
        }
        case eClipType::SimpleMoveCamera:
            return {line("SimpleMoveCamera").With(clip.SimpleMoveCamera.CurveSplit, clip.SimpleMoveCamera.Position)};
        case eClipType::Facial:
            return {line("Facial").With(id, clip.Facial.PatternTableCode)};
        case eClipType::LipSync:
            return {line("LipSync").With(id)};
        case eClipType::ChangeFOV:
            return {clip.ChangeFOV.StartFOV <= 0
                        ? line("ChangeFOV").With("", clip.ChangeFOV.EndFOV)
                        : line("ChangeFOV").With(clip.ChangeFOV.StartFOV, clip.ChangeFOV.EndFOV)};
        case eClipType::PlaySE:
            return {line("PlaySe").With(clip.PlaySE.Id, clip.PlaySE.Volume, clip.PlaySE.Pitch, clip.PlaySE.Position)};
        case eClipType::FadeIn:
            return {line("FadeIn").With()};
        case eClipType::FadeOut:
            return {line("FadeOut").With()};
    }
    return {};
}

}  // namespace

std::string EventSceneData::Export() const {
    constexpr float kFrames = 60;
    const float length = static_cast<float>(LengthFrame) / kFrames;
    std::string headers;
    std::vector<std::pair<int, std::string>> commands;  // by their frame
    int characters = 0;
    for (const ActorInfo& actor : ActorInfos) {
        const std::string id = actor.ActorType == eActorType::Character ? std::to_string(++characters) : "-1";
        headers += HeaderOf(actor, id, length);
        for (const TrackInfo& track : actor.Tracks)
            for (const ClipInfo& clip : track.Clips)
                for (const auto& command : CommandsOf(clip, id, static_cast<float>(clip.StartFrame) / kFrames,
                                                      static_cast<float>(clip.EndFrame) / kFrames))
                    commands.emplace_back(clip.StartFrame, command);
    }
    std::stable_sort(commands.begin(), commands.end(),
                     [](const auto& left, const auto& right) { return left.first < right.first; });
    std::string script = "\xEF\xBB\xBF//_//_//_//_//_初期設定_//_//_//_//_//\n";
    script += "<PlayLoading=0.0,0.0>\n<InitializeCommands=0.0,0.0>\n";
    for (const char* name : {"UnableInteractive", "HideFieldCharacter", "HideWindow", "OpenEventMenu"})
        script += Line(name, 0, length).With();
    script += headers + "<EndLoading=0.0,0.0>\n//_//_//_//_//_本体設定_//_//_//_//_//\n";
    for (const auto& [frame, command] : commands)
        script += command;
    script += "//_//_//_//_//_終了設定_//_//_//_//_//\n";
    return script + Line("PlayLoading", length, length).With() + Line("FinalizeCommands", length, length).With() +
           Line("EndLoading", length, length).With(true);
}

void EventSceneData::Export(const std::string& filePath) const {
    std::ofstream file(filePath, std::ios::binary);
    file << Export();
    file.close();
    if (!file)
        throw std::runtime_error("'" + filePath + "' can't be written");
}

// ---- Editing

template <class T>
static void RemoveAt(std::vector<T>& list, std::size_t index) {
    if (index < list.size())
        list.erase(list.begin() + static_cast<std::ptrdiff_t>(index));
}

void EventSceneData::Reset() {
    LengthFrame = 600;
    ActorInfos.clear();
    AddTrack(AddActor(eActorType::System, "System"), "Base");
    AddTrack(AddActor(eActorType::Camera, "Camera"), "Base");
    auto& one = AddActor(eActorType::Character, "Chara 1");
    for (const char* track : {"Setup", "Motion", "Facial"})
        AddTrack(one, track);
}
ActorInfo& EventSceneData::AddActor(eActorType type, const std::string& name) {
    ActorInfo& actor = ActorInfos.emplace_back();
    actor.Name = name;
    actor.ActorType = type;
    return actor;
}
void EventSceneData::RemoveActor(std::size_t index) {
    RemoveAt(ActorInfos, index);
}
TrackInfo& EventSceneData::AddTrack(ActorInfo& actor, const std::string& name) {
    return actor.Tracks.emplace_back(TrackInfo{name, {}});
}
void EventSceneData::RemoveTrack(ActorInfo& actor, std::size_t index) {
    if (actor.Tracks.size() > 1)
        RemoveAt(actor.Tracks, index);
}
ClipInfo& EventSceneData::AddClip(TrackInfo& track, const std::string& name) {
    ClipInfo& clip = track.Clips.emplace_back();
    clip.Name = name;
    return clip;
}
void EventSceneData::RemoveClip(TrackInfo& track, std::size_t index) {
    RemoveAt(track.Clips, index);
}
ClipInfo& EventSceneData::SelectClip(TrackInfo& track, std::size_t index) {
    const auto clip = track.Clips.begin() + static_cast<std::ptrdiff_t>(index);
    std::rotate(clip, clip + 1, track.Clips.end());
    return track.Clips.back();
}
std::size_t EventSceneData::GetTrackCount() const {
    std::size_t count = 0;
    for (const ActorInfo& actor : ActorInfos)
        count += actor.Tracks.size();
    return count;
}

// ---- A look at it

void EventScenePlayer::OnFirstFrame() {
    const auto text = std::dynamic_pointer_cast<TextAsset>(Assets::Load(AssetPath.Get()));
    if (!text)
        return;
    Data = EventSceneData::FromText(text->bytes);
    for (const ActorInfo& actor : Data->ActorInfos) {
        auto& object = GetObject().AddChild(actor.Name);
        for (const TrackInfo& track : actor.Tracks)
            object.AddChild(track.Name);
    }
}

}  // namespace EventScene

COMPONENT(EventScene::EventScenePlayer);
