/*
 * Chooses who speaks and which kind of line is said in the field, in battles and in card battles.
 * Updates and plain Request() calls pick a speaker and hand a Line on to Play, which works with
 * the rows for that person and kind. The voice kinds first send the Line through Request(line),
 * where a wait can hold it back, and the delayed kind queues it until an update releases it. The
 * random battle timer adds up frame time, whereas waits and queue go by the wall clock.
 */
#include "TalkKinds.h"

#include "battle/party/PlayerBattleData.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/WallClock.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldTouch.h"
#include "field/weather/WeatherManager.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GENDER.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/WeatherData.h"
#include "models/TheField.h"
#include "models/login/UserInfoModel.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/SelfPlayerFieldData.h"
#include "world/states/ObjectStateController.h"
#include "world/states/SkillAttackRemote.h"

using namespace Norwend::Zoz;
using Norwend::ObjectState::OBJECT_STATE;

static bool IsLucky(float percent) {
    return Random::Range(0.0f, 100.0f) < percent;
}

// ---- In the field

bool FieldProgressRandomTalkKindInfo::CanPlay() {
    return Enable && IsLucky(probability_);
}
void FieldProgressRandomTalkKindInfo::UpdateField() {
    const auto field = FieldManager::GetInstance();
    if (!field || !field->Touches->IsIdle())
        return;
    // Reset before the request, so that a failed roll costs a whole idle period too. Otherwise the
    // chance would be drawn again at the next update while the player stays idle.
    field->Touches->ResetIdleTime();
    Request();
}
void FieldProgressRandomTalkKindInfo::Request() {
    constexpr std::uint32_t cEveningKind = 1031, cNightKind = 1032;
    if (!CanPlay() || IsEventActive() || WindowManager::IsActivedMenu())
        return;
    const auto speaker = FindFieldPartyCharacter();
    const auto person = speaker ? speaker->PersonData() : nullptr;
    if (person)
        Play(RowsOf(person->series, RealTimeTalkManager::FieldRandom, IsNight() ? cNightKind : cEveningKind),
             {person->series, speaker});
}

void FieldMobAppearTalkKindInfo::Request() {
    const auto self = Norwend::Models::TheField::Self();
    const auto weather = WeatherManager::GetInstance();
    if (!self || !self->IsEnable || !weather || !weather->nowWeatherData ||
        (self->StateCtrl && self->StateCtrl->GetActiveState() == OBJECT_STATE::IDLE))
        return;
    const auto& user = Norwend::Models::UserInfoModel::Get();
    const std::int32_t music = weather->nowWeatherData->bgmType;
    // The remembered place and music are static, so they outlast a single object of this class.
    // One change among the three is enough: in the same area and block, music going from 0 to 1
    // gets past here and picks MobAppearNight.
    if (areaId == user.MasterAreaId && blockId == user.MasterAreaBlock && bgmType == music)
        return;
    areaId = user.MasterAreaId;
    blockId = user.MasterAreaBlock;
    bgmType = music;
    const std::uint64_t code = self->RealTimeVoiceCode;
    Play(RowsOf(code, music ? RealTimeTalkManager::MobAppearNight : RealTimeTalkManager::MobAppearDay), {code, self});
}

// ---- In battles

BattleSelfRandomTalkKindInfo::BattleSelfRandomTalkKindInfo(float probability, bool hasTimer)
    : probability_(probability),
      startTime_(static_cast<float>(GameSettingsHelper::RttBattleRandomTalkStartTime())),
      hasTimer_(hasTimer) {
    // Puts the first check at startTime_; left at 0 it would be due as soon as time passes.
    Reset();
}
void BattleSelfRandomTalkKindInfo::Reset() {
    elapsedTime = addRandomCheckTime = 0;
    nextRandomCheckTime = startTime_;
}
bool BattleSelfRandomTalkKindInfo::CanPlay() {
    return Enable && IsLucky(probability_);
}
void BattleSelfRandomTalkKindInfo::UpdateBattle() {
    if (!hasTimer_)
        return;
    elapsedTime += Time::Delta();
    if (nextRandomCheckTime >= elapsedTime)
        return;
    // The gap grows by startTime_ after each check. With a startTime_ of 10 the checks fall due
    // after 10, 20, 40 and 70 seconds. The plan moves on before the request, so a failed roll uses
    // up its turn.
    addRandomCheckTime += startTime_;
    nextRandomCheckTime += addRandomCheckTime;
    Request();
}
void BattleSelfRandomTalkKindInfo::Request() {
    if (!CanPlay() || IsEventActive())
        return;
    auto speakers = FindBattlePartyCharacters();
    // Muted members leave before the draw, so they can't win it and turn it into silence. If
    // nobody is left, AnyOf gives null and nothing is said.
    std::erase_if(speakers, [](const auto& one) { return one->IsOffVoice; });
    if (const auto speaker = AnyOf(speakers))
        Play({speaker->RealTimeVoiceCode, speaker, GetTalkKind(*speaker)});
}

std::uint32_t BattleProgressSelfRandomTalkKindInfo::GetTalkKind(const PlayerBattleData& speaker) const {
    // The limits below 100 are exclusive: 80 gives 3, but exactly 75 gives 4 and exactly 25 gives
    // 6.
    const auto health = speaker.PercentageHP();
    return health >= 100 ? 1 : health > 75 ? 3 : health > 50 ? 4 : health > 25 ? 5 : 6;
}

void VoiceTalkKindInfo::Request(const Line& line) {
    if (!Enable || (line.speaker && line.speaker->IsOffVoice))
        return;
    const double now = WallClock::SecondsSinceStart();
    // Monsters and everybody else wait separately; a line without a speaker counts with the
    // characters. With a delay of 5, a line at second 12 holds back its group until 17.
    double& next = line.speaker && line.speaker->IsMob() ? mobDelayTime : characterDelayTime;
    if (now < next && !line.isForcedPlay)
        return;
    // A forced line skips the wait but still starts a new one for those that follow.
    next = now + delayTime_;
    Play(line);
}

void BattleRandomVoiceTalkKindInfo::Request() {
    if (!Enable || IsEventActive())
        return;
    std::vector<Ref<PlayerBattleData>> people, creatures;
    // Without character data, or with an UNKNOWN gender, a member counts as a creature.
    for (const auto& one : FindBattlePartyCharacters())
        (one->charaData() && one->charaData()->gender != NorwendData::GENDER::UNKNOWN ? people : creatures)
            .push_back(one);
    // One is drawn from each group that isn't empty. Both go through the timed Request, so mute
    // flags and waits still apply to them.
    for (const auto* speakers : {&people, &creatures})
        if (const auto speaker = AnyOf(*speakers))
            Request({speaker->RealTimeVoiceCode, speaker, GetTalkKind(*speaker)});
}

// Reached through the virtual call in VoiceTalkKindInfo::Request, after the wait has been checked
// and restarted. At night the rows of kind 46 may join the usual ones.
void BattleStartTalkKindInfo::Play(const Line& line) {
    constexpr std::uint32_t cNightKind = 46;
    if (IsEventActive())
        return;
    const std::uint32_t kind = line.kind.value_or(Kind);
    Play(IsNight() ? RowsOf(line.code, kind, cNightKind) : RowsOf(line.code, kind), line);
}

std::uint32_t BattleResultTalkKindInfo::GetTalkKind(const PlayerBattleData& speaker) const {
    const auto health = speaker.PercentageHP();
    // Exactly 50 still gives 48, and 17 is kept for those with no health left.
    return health <= 0 ? 17 : health > 50 ? 47 : 48;
}

// True while the speaker's active state is a SkillAttackRemote aimed at a monster with 5 percent
// health or less. Each cast may give null, which ends the chain as false.
static bool IsAboutToKill(const TalkKindInfo::Line& line) {
    constexpr std::int32_t kNearlyDead = 5;
    const auto* fighter = dynamic_cast<const PlayerBattleData*>(line.speaker.Get());
    const auto* action = fighter && fighter->StateCtrl
                             ? dynamic_cast<Norwend::ObjectState::SkillAttackRemote*>(fighter->StateCtrl->ActiveState())
                             : nullptr;
    const auto target = action ? action->SkillActionTarget() : nullptr;
    const auto* victim = dynamic_cast<const BattleObjectData*>(target.Get());
    return victim && victim->IsMob() && victim->PercentageHP() <= kNearlyDead;
}
void BattleAttackVoiceTalkKindInfo::Request(const Line& line) {
    if (!Enable || IsEventActive())
        return;
    // About half of such attacks try a finishing line. Where the person has none, the attack falls
    // through to its ordinary line instead of staying silent.
    if (IsAboutToKill(line) && Random::Value() > 0.5f)
        if (const auto rows = RowsOf(line.code, RealTimeTalkManager::FinishingBlow); !rows.empty())
            return Play(rows, line);
    Play(line);
}

// ---- In battles of cards

void ColosseumRandomVoiceTalkKindInfo::Request() {
    if (const auto speaker = Enable ? AnyOf(FindColosseumCharacters()) : nullptr)
        Request({speaker->RealTimeVoiceCode, speaker});
}

void DelayVoiceTalkKindInfo::Request(const Line& line) {
    // Lines beyond arrayMax_ are dropped, so a burst can't keep talking long after its cause.
    if (Enable && playStackQueue.size() < arrayMax_)
        playStackQueue.push_back(line);
}
void DelayVoiceTalkKindInfo::UpdateStackQueue() {
    const double now = WallClock::SecondsSinceStart();
    if (playStackQueue.empty() || now < stackReleaseTime)
        return;
    // At most one line leaves per update. With releaseSeconds_ at 2, three lines queued at second
    // 10 come at about 10, 12 and 14. Reset empties the queue but leaves this time standing.
    stackReleaseTime = now + releaseSeconds_;
    // Copied, because pop_front destroys the element that Play would otherwise refer to.
    const Line line = playStackQueue.front();
    playStackQueue.pop_front();
    Play(line);
}
