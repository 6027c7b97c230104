/*
 * Turns the text of script commands into command objects and back. One static table joins each
 * script name to a factory and an ordered list of parameters; a parameter is a pair of functions
 * around a pointer to a member, and the member's type picks the overload of Read or Write.
 * CommandKind::Read lets the parameters take fields from one shared CommandFields, so their order
 * in the table is the order in the script. CommandKind::Write walks the same list and appends to
 * one string.
 */
#include "EventSceneCommands.h"

#include <algorithm>
#include <charconv>
#include <optional>
#include <stdexcept>

#include "direction/events/CameraCommands.h"
#include "direction/events/CharacterCommands.h"
#include "direction/events/CreationCommands.h"
#include "direction/events/EffectCommands.h"
#include "direction/events/FaceCommands.h"
#include "direction/events/FlowCommands.h"
#include "direction/events/FrameCommands.h"
#include "direction/events/PlayCommands.h"
#include "direction/events/RaceCommands.h"
#include "direction/events/ScreenCommands.h"
#include "direction/events/SoundCommands.h"
#include "direction/events/WorldCommands.h"
#include "masterdata/StringParseHelper.h"

using namespace Norwend::Zoz;

namespace EventScene {

// The fields are views and own no characters, so the text given here has to outlive this object.
CommandFields::CommandFields(std::string_view text) : fields_(SplitText(text, ',')) {}

std::string_view CommandFields::Next() {
    if (IsAtEnd())
        throw std::invalid_argument("there is too little behind its name");
    return fields_[next_++];
}

// ---- Values as texts

namespace {

// The standard library counts bool as arithmetic, so it is taken out here; flags have their own
// overloads, which go by 0 and 1.
template <class T>
concept Number = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;

// The value is assigned only once the parse has succeeded, so a field that is no number leaves the
// member as it was.
template <Number T>
void Read(T& value, CommandFields& fields) {
    const auto field = fields.Next();
    const auto number = ParseNumber<T>(field);
    if (!number)
        throw std::invalid_argument("'" + std::string(field) + "' is no number");
    value = *number;
}
void Read(bool& value, CommandFields& fields) {
    std::int32_t number = 0;
    Read(number, fields);
    value = number != 0;
}
void Read(std::string& value, CommandFields& fields) {
    value = fields.Next();
}
void Read(Vector3& value, CommandFields& fields) {
    Read(value.x, fields);
    Read(value.y, fields);
    Read(value.z, fields);
}
template <class E>
requires std::is_enum_v<E>
void Read(E& value, CommandFields& fields) {
    std::int32_t number = 0;
    Read(number, fields);
    value = static_cast<E>(number);
}
template <class T>
void Read(std::optional<T>& value, CommandFields& fields) {  // an empty field is none
    const auto field = fields.Next();
    value.reset();
    if (!field.empty()) {
        // Next has already used the field up, so the inner Read gets a reader of its own with just
        // this one. T must therefore fit in a single field; a Vector3 would run out after x.
        CommandFields own(field);
        Read(value.emplace(), own);
    }
}
// The script holds no count, so a list has to be the last parameter of its kind. Elements must
// come out even: six fields make two Vector3, a seventh starts a third one and makes Next throw.
template <class T>
void Read(std::vector<T>& values, CommandFields& fields) {  // all that is left
    values.clear();
    while (!fields.IsAtEnd())
        Read(values.emplace_back(), fields);
}

// Asks for the fewest digits that still read back as the same number. It is negative because 0
// digits is a real choice.
constexpr int kExact = -1;

// Fixed notation keeps exponents out of the script: a million becomes 1000000, not 1e+06. With
// kExact one half is written as 0.5, with two digits as 0.50; whole numbers ignore the digits.
template <Number T>
void Write(T value, std::string& text, int digits) {
    char buffer[64];
    std::to_chars_result end{};
    if constexpr (std::is_floating_point_v<T>)
        end = digits == kExact ? std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed)
                               : std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, digits);
    else
        end = std::to_chars(buffer, std::end(buffer), value);
    // Each value brings the comma before it, so values can be strung together without knowing
    // their neighbours.
    text += ',';
    text.append(buffer, end.ptr);
}
void Write(bool value, std::string& text, int /*digits*/) {
    text += value ? ",1" : ",0";
}
// Nothing is escaped, so the string must hold no comma: a,b would come back as two fields and push
// the later ones along.
void Write(const std::string& value, std::string& text, int /*digits*/) {
    text += "," + value;
}
void Write(Vector3 value, std::string& text, int digits) {
    Write(value.x, text, digits);
    Write(value.y, text, digits);
    Write(value.z, text, digits);
}
template <class E>
requires std::is_enum_v<E>
void Write(E value, std::string& text, int digits) {
    Write(static_cast<std::int32_t>(value), text, digits);
}
// Without a value a lone comma is written. That empty field keeps the later ones in their places,
// and Read turns it back into none.
template <class T>
void Write(const std::optional<T>& value, std::string& text, int digits) {
    if (value)
        Write(*value, text, digits);
    else
        text += ',';
}
template <class T>
void Write(const std::vector<T>& values, std::string& text, int digits) {
    for (const T& value : values)
        Write(value, text, digits);
}

// ---- Parameters

template <class C, class T>
CommandParameter Rounded(T C::*member, int digits) {
    // Both functions keep the pointer to the member, not a command, so one table entry serves all
    // commands of its kind. The cast down to C is unchecked: the command has to come from the make
    // of the same kind.
    return {[member](EventSceneCommandBase& command, CommandFields& fields) {
                Read(static_cast<C&>(command).*member, fields);
            },
            [member, digits](const EventSceneCommandBase& command, std::string& text) {
                // The digits count for writing alone. With 1 digit a volume of 0.76 goes out as
                // 0.8.
                Write(static_cast<const C&>(command).*member, text, digits);
            }};
}
template <class C, class T>
CommandParameter Parameter(T C::*member) {
    return Rounded(member, kExact);
}
inline CommandParameter Parameter(CommandParameter parameter) {
    return parameter;
}

template <class M>
CommandParameter Unwritten(M member) {
    // The empty write function makes CommandKind::Write pass over the parameter: a Goto from 1 to
    // 2 seconds is written as Goto=1.00,2.00, without its target.
    return {Parameter(member).read, {}};
}
// It may be missing at the end of the line, or empty; then it stays as it is made.
template <class M>
CommandParameter Optional(M member) {
    auto parameter = Parameter(member);
    const auto read = parameter.read;
    parameter.read = [read](EventSceneCommandBase& command, CommandFields& fields) {
        // SkipEmpty uses up an empty field and says true; it says false at the end as well as
        // before a filled field, and IsAtEnd tells these two apart. A filled field that can't be
        // read still throws.
        if (!fields.SkipEmpty() && !fields.IsAtEnd())
            read(command, fields);
    };
    return parameter;
}
// The same, and what can't be read counts as 0.
template <class C, class T>
CommandParameter Lenient(T C::*member) {
    return {[member](EventSceneCommandBase& command, CommandFields& fields) {
                const std::string field(fields.NextOrEmpty());
                if (field.empty())
                    return;
                // A word instead of a number gives 0 rather than an exception, so the command is
                // not lost over it; a missing or empty field has already left the member as it was
                // made.
                const auto number = ParseNumber<std::int64_t>(field).value_or(0);
                static_cast<C&>(command).*member = static_cast<T>(number);
            },
            {}};
}
template <class C>
CommandParameter WrittenIfSet(bool C::*member) {
    // A flag that is not set leaves no field at all, not a 0, so this must be the last parameter:
    // a later one would slip into its place.
    return {Optional(member).read, [member](const EventSceneCommandBase& command, std::string& text) {
                if (static_cast<const C&>(command).*member)
                    text += ",1";
            }};
}

template <class T, class... Parameters>
CommandKind Kind(std::string_view name, Parameters... parameters) {
    // The name is only a view, so its characters have to last as long as the table. The braces
    // keep the parameters in the order of the call, and T must have the members they point to,
    // because their casts rely on it.
    return {name,
            []() -> std::unique_ptr<EventSceneCommandBase> { return std::make_unique<T>(); },
            {Parameter(parameters)...}};
}

}  // namespace

// ---- All of them

const std::vector<CommandKind>& CommandKinds() {
    // Built at the first call and not changed afterwards, so pointers to its entries stay good. In
    // ChangeFOV=1,3,60,45 the times come first, then StartFOV gets 60 and EndFOV 45. Scripts go by
    // the quoted name, which may differ from the class, as with PauseBGM.
    static const std::vector<CommandKind> kinds{
        Kind<InitializeCommands>("InitializeCommands"),
        Kind<FinalizeCommands>("FinalizeCommands"),
        Kind<EventSkip>("EventSkip"),
        Kind<Benchmark>("Benchmark", Unwritten(&Benchmark::phase)),

        Kind<UnableInteractive>("UnableInteractive"),
        Kind<PlayLoading>("PlayLoading"),
        Kind<EndLoading>("EndLoading", WrittenIfSet(&EndLoading::isLast)),
        Kind<FadeOut>("FadeOut"),
        Kind<FadeIn>("FadeIn"),
        Kind<HideWindow>("HideWindow"),
        Kind<OpenEventMenu>("OpenEventMenu"),

        Kind<PlayDrama>("PlayDrama", &PlayDrama::DramaCode, Optional(&PlayDrama::DramaIndex)),
        Kind<PlayEventScene>("PlayEventScene", &PlayEventScene::EventId),
        Kind<PlayCutscene>("PlayCutscene", &PlayCutscene::CutCode),
        Kind<PlayMovie>("PlayMovie", &PlayMovie::MovieFileName),

        Kind<CreateEffect>("CreateEffect", &CreateEffect::EffectId, &CreateEffect::IsLoop, &CreateEffect::EffectPos,
                           &CreateEffect::EffectRotY, &CreateEffect::EffectScale),
        Kind<MoveEffect>("MoveEffect", &MoveEffect::EffectId, &MoveEffect::CurveSplit, &MoveEffect::MovePoints),

        Kind<Goto>("Goto", Unwritten(&Goto::targetCommandTime)),
        Kind<IfAvatarSpeciesGoto>("IfAvatarSpeciesGoto", Unwritten(&IfAvatarSpeciesGoto::speciesCode),
                                  Unwritten(&IfAvatarSpeciesGoto::targetCommandTime)),
        Kind<IfAvatarGenderGoto>("IfAvatarGenderGoto", Unwritten(&IfAvatarGenderGoto::genderCode),
                                 Unwritten(&IfAvatarGenderGoto::targetCommandTime)),
        Kind<IfUnderUserFlagValueGoto>("IfUnderUserFlagValueGoto", &IfUnderUserFlagValueGoto::flagCategory,
                                       &IfUnderUserFlagValueGoto::flagIndex, &IfUnderUserFlagValueGoto::flagValue,
                                       &IfUnderUserFlagValueGoto::targetCommandTime),

        Kind<LoadMap>("LoadMap", &LoadMap::ChangeMapCode, Lenient(&LoadMap::flagCategory), Lenient(&LoadMap::flagIndex),
                      Lenient(&LoadMap::flagValue), Lenient(&LoadMap::isForceLoad)),
        Kind<ChangeGameTime>("ChangeGameTime", &ChangeGameTime::IsStopGameTime, &ChangeGameTime::Hour,
                             &ChangeGameTime::Minute),
        Kind<HideFieldCharacter>("HideFieldCharacter"),

        Kind<SetUpRaceRanking>("SetUpRaceRanking", Unwritten(&SetUpRaceRanking::PlayerRank),
                               Unwritten(&SetUpRaceRanking::OrderByRankingIds)),
        Kind<SetUpRaceResultRanking>("SetUpRaceResultRanking", Unwritten(&SetUpRaceResultRanking::PlayerRank),
                                     Unwritten(&SetUpRaceResultRanking::OrderByRankingIds)),
        Kind<ChangePlayerRanking>("ChangePlayerRanking", Unwritten(&ChangePlayerRanking::playerRank)),
        Kind<DisplayRaceProgressBar>("DisplayRaceProgressBar"),
        Kind<DisplayRaceRanking>("DisplayRaceRanking"),
        Kind<DisplayRaceResultRanking>("DisplayRaceResultRanking"),
        Kind<DisplayRaceResultEffect>("DisplayRaceResultEffect", Unwritten(&DisplayRaceResultEffect::isWin)),

        Kind<PlayBgm>("PlayBgm", &PlayBgm::Id, Rounded(&PlayBgm::Volume, 1), &PlayBgm::IsCrossFade),
        Kind<PauseBGM>("PauseBgm", Unwritten(&PauseBGM::FadeTime)),
        Kind<UnPauseBGM>("UnPauseBgm", Unwritten(&UnPauseBGM::isFade)),
        Kind<PlaySe>("PlaySe", &PlaySe::Id, Rounded(&PlaySe::Volume, 1), Rounded(&PlaySe::Pitch, 1),
                     Rounded(&PlaySe::Point, 2)),
        Kind<PlayVoice>("PlayVoice", &PlayVoice::Id, Rounded(&PlayVoice::Volume, 1)),
        Kind<ChangeAudioMixerSnapshot>("ChangeAudioMixerSnapshot", Unwritten(&ChangeAudioMixerSnapshot::snapshotName)),
        Kind<ChangeBackAudioMixerSnapshot>("ChangeBackAudioMixerSnapshot"),

        Kind<CreateAvatar>("CreateAvatar", &CreateAvatar::ObjectId, &CreateAvatar::Species, &CreateAvatar::CreatePos,
                           &CreateAvatar::CreateRotY, &CreateAvatar::IsGround, Optional(&CreateAvatar::IsBattleModel)),
        Kind<CreateNorwend>("CreateNorwend", &CreateNorwend::ObjectId, &CreateNorwend::NorwendTableCode,
                            &CreateNorwend::CheckType, &CreateNorwend::CreatePos, &CreateNorwend::CreateRotY,
                            &CreateNorwend::IsGround),
        Kind<CreateCharacter>("CreateCharacter", &CreateCharacter::ObjectId, &CreateCharacter::CharacterTableCode,
                              &CreateCharacter::CheckType, &CreateCharacter::CreatePos, &CreateCharacter::CreateRotY,
                              &CreateCharacter::IsGround, Optional(&CreateCharacter::IsBattleModel)),
        Kind<CreateMob>("CreateMob", &CreateMob::ObjectId, &CreateMob::NpcTableCode, &CreateMob::CreatePos,
                        &CreateMob::CreateRotY, &CreateMob::IsGround),
        Kind<CreateNpc>("CreateNpc", &CreateNpc::ObjectId, &CreateNpc::NpcTableCode, &CreateNpc::CreatePos,
                        &CreateNpc::CreateRotY, &CreateNpc::IsGround),

        Kind<SetCharacterPosition>("SetCharacterPosition", &SetCharacterPosition::ObjectId, &SetCharacterPosition::Pos,
                                   &SetCharacterPosition::RotY),
        Kind<MoveCharacter>("MoveCharacter", &MoveCharacter::ObjectId, &MoveCharacter::CurveSplit,
                            &MoveCharacter::MoveStyle, &MoveCharacter::GravityNeglect, &MoveCharacter::MovePoints),
        Kind<RotateCharacter>("RotateCharacter", &RotateCharacter::ObjectId, &RotateCharacter::RotY),
        Kind<ActionCharacter>("ActionCharacter", &ActionCharacter::ObjectId, &ActionCharacter::StartActionId,
                              &ActionCharacter::LoopActionId),
        Kind<CharacterAttention>("CharacterAttention", &CharacterAttention::ObjectId,
                                 &CharacterAttention::TargetObjectId, &CharacterAttention::Priotiry),
        Kind<PositionAttention>("PositionAttention", &PositionAttention::ObjectId, &PositionAttention::Pos,
                                &PositionAttention::Priotiry),
        Kind<SetCharacterLookTarget>("SetCharacterLookTarget"),

        Kind<Facial>("Facial", &Facial::ObjectId, &Facial::PatternTableCode),
        Kind<LipSync>("LipSync", &LipSync::ObjectId),
        Kind<TalkCharacter>("TalkCharacter", &TalkCharacter::ObjectId, &TalkCharacter::EventSceneTalkTableKind,
                            &TalkCharacter::OpenMouthSize),

        Kind<SwitchEventSceneCamera>("SwitchEventSceneCamera", &SwitchEventSceneCamera::Pos,
                                     &SwitchEventSceneCamera::Angles, &SwitchEventSceneCamera::Fov),
        Kind<SetCameraPosition>("SetCameraPosition", &SetCameraPosition::Pos, &SetCameraPosition::Angles),
        Kind<RotateCamera>("RotateCamera", &RotateCamera::EulerAngles),
        Kind<AddRotateCamera>("AddRotateCamera", &AddRotateCamera::AddEulerAngles),
        Kind<ChangeFOV>("ChangeFOV", &ChangeFOV::StartFOV, &ChangeFOV::EndFOV),
        Kind<SimpleMoveCamera>("SimpleMoveCamera", &SimpleMoveCamera::CurveSplit, &SimpleMoveCamera::MovePoints),
        Kind<MoveCamera>("MoveCamera", &MoveCamera::CurveSplit, &MoveCamera::MovePoints),
        Kind<SetCameraTarget>("SetCameraTarget", &SetCameraTarget::ObjectId, &SetCameraTarget::OffSet),
        Kind<ActivateCameraEffect>("ActivateCameraEffect", &ActivateCameraEffect::CameraEffectCode),
        Kind<SetPostEffect>("SetPostEffect", Unwritten(&SetPostEffect::PostEffectCode)),
    };
    return kinds;
}

// Compares exactly, capitals included: PauseBgm is found, PauseBGM is not.
const CommandKind* FindCommandKind(std::string_view name) {
    const auto& kinds = CommandKinds();
    const auto found =
        std::find_if(kinds.begin(), kinds.end(), [name](const CommandKind& kind) { return kind.name == name; });
    return found == kinds.end() ? nullptr : &*found;
}

// A command should be dropped if this throws, since the members before the bad field are already
// set. Fields behind the last parameter are ignored.
void CommandKind::Read(EventSceneCommandBase& command, std::string_view text) const {
    CommandFields fields(text);
    std::optional<float> start, end;
    // The namespace is needed because inside this method the member Read hides the free overloads.
    EventScene::Read(start, fields);
    EventScene::Read(end, fields);
    command.StartTime = start.value_or(0);
    // StartTime has to be set before this, for an empty end means the start: 1.5,,7 gives 1.5 for
    // both times and 7 to the first parameter.
    command.EndTime = end.value_or(command.StartTime);
    for (const auto& parameter : parameters)
        parameter.read(command, fields);
}

std::string CommandKind::Write(const EventSceneCommandBase& command) const {
    constexpr int kTimeDigits = 2;
    std::string times;
    // Times of 1.5 and 2 make ,1.50,2.00 here; substr then drops the first comma, as the equals
    // sign stands in its place.
    EventScene::Write(command.StartTime, times, kTimeDigits);
    EventScene::Write(command.EndTime, times, kTimeDigits);
    std::string text = "<" + std::string(name) + "=" + times.substr(1);
    // A parameter without a write function leaves no gap. In the table no written parameter comes
    // after a read-only one, so the written fields keep the places that Read expects.
    for (const auto& parameter : parameters)
        if (parameter.write)
            parameter.write(command, text);
    return text + ">\n";
}

}  // namespace EventScene
