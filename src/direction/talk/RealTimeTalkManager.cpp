/*
 * Takes requests for spoken lines and plays the chosen ones as a voice, a balloon or both. Request
 * finds the entry of its kind in KindInfoList, or else the shared default; the entry may pick a
 * line and hand it back to Play, which writes it into historyList. OnFinishVoice and
 * OnBalloonClosed take it out again. Enter makes or resets the entries and enables those that fit
 * the place, and OnUpdate drives them until place_ is Nowhere.
 */
#include "RealTimeTalkManager.h"

#include <algorithm>

#include "core/NetworkManager.h"
#include "direction/talk/TalkKinds.h"
#include "engine/Contains.h"
#include "engine/SceneObject.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/IconData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/RealTimeTalkData.h"
#include "protocol/DispatcherClient.h"
#include "sound/SoundManager.h"
#include "ui/features/chat/UIRealTimeTalkBalloon.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendObjectData.h"

using namespace Norwend::Zoz;

// ---- What is known of each kind

namespace {

using Talk = RealTimeTalkManager;
using Setting = std::int32_t (*)();

// Dividing by 1000.0 keeps the fraction, so 1 second and 500 milliseconds give 1.5; a whole-number
// division would give 1.
double Delay(Setting seconds, Setting milliseconds) {
    return seconds() + milliseconds() / 1000.0;
}
template <class T>
std::unique_ptr<TalkKindInfo> Plain() {
    return std::make_unique<T>();
}
template <class T>
std::unique_ptr<TalkKindInfo> AfterCommonDelay() {
    return std::make_unique<T>(
        Delay(GameSettingsHelper::RttCommonDelayTimeS, GameSettingsHelper::RttCommonDelayTimeMS));
}
// The seconds are a template argument, so that each delay yields a function of its own that fits
// KindRow::make, a plain pointer which can carry no value.
template <class T, int seconds>
std::unique_ptr<TalkKindInfo> After() {
    return std::make_unique<T>(seconds);
}
std::unique_ptr<TalkKindInfo> AfterDamageDelay() {
    return std::make_unique<VoiceTalkKindInfo>(
        Delay(GameSettingsHelper::RttBattleDamageDelayTimeS, GameSettingsHelper::RttBattleDamageDelayTimeMS));
}
// The setting is passed as a function and read when an entry is made, not when the table of rows
// is built.
template <class T, Setting probability, bool hasTimer>
std::unique_ptr<TalkKindInfo> InBattle() {
    return std::make_unique<T>(static_cast<float>(probability()), hasTimer);
}
std::unique_ptr<TalkKindInfo> InField() {
    return std::make_unique<FieldProgressRandomTalkKindInfo>(
        static_cast<float>(GameSettingsHelper::RttFieldRandomTalkProbability()));
}
// A negative maximum becomes 0 before the cast, since -1 as std::size_t would be a huge limit.
std::unique_ptr<TalkKindInfo> InTurn() {
    return std::make_unique<DelayVoiceTalkKindInfo>(
        GameSettingsHelper::RttColosseumStackReleaseTimeMS() / 1000.0,
        static_cast<std::size_t>(std::max(0, GameSettingsHelper::RttColosseumStackMax())));
}

// One way of making an entry and the kinds that use it. They share the function, not the entry:
// Enter calls make once for each new kind.
struct KindRow {
    std::unique_ptr<TalkKindInfo> (*make)();
    std::vector<std::uint32_t> kinds;
};

const std::vector<KindRow>& KindRows() {
    constexpr Setting kRandom = GameSettingsHelper::RttBattleRandomTalkProbability,
                      kWave = GameSettingsHelper::RttBattleWaveTalkProbability;
    // Built at the first call and kept. A kind belongs in one row only: Enter would make its entry
    // from the first row and merely reset it at the second.
    static const std::vector<KindRow> rows{
        {InBattle<BattleProgressSelfRandomTalkKindInfo, kRandom, true>, {Talk::BattleRandom}},
        {InBattle<BattleSelfRandomTalkKindInfo, kWave, false>, {Talk::WaveUpdate}},
        {After<BattleStartTalkKindInfo, 3>, {Talk::BattleStart}},
        {After<BattleResultTalkKindInfo, 3>, {Talk::BattleResult}},
        {After<VoiceTalkKindInfo, 1>, {Talk::Focused}},
        {Plain<BattleAttackVoiceTalkKindInfo>, {Talk::NormalAttack, Talk::ActiveSkill1, Talk::ActiveSkill2}},
        {AfterDamageDelay,
         {Talk::Damage, Talk::CriticalDamage, Talk::Dead, Talk::Recover, Talk::LevelUp, Talk::RaidPartsBreak,
          Talk::DyingDamage}},
        {AfterCommonDelay<BattleRandomVoiceTalkKindInfo>,
         {Talk::NorwendDangerous, Talk::TreasureBox, Talk::RaidStart, Talk::RaidWin, Talk::PlayerRecover,
          Talk::BattleEscape, Talk::RaidLose}},
        {AfterCommonDelay<ColosseumRandomVoiceTalkKindInfo>,
         {Talk::ColosseumStart, Talk::ColosseumWin, Talk::ColosseumDraw, Talk::ColosseumLose}},
        {InTurn, {Talk::ColosseumEmemyActivation, Talk::ColosseumSelfReadyCharater}},
        {InField, {Talk::FieldRandom}},
        {Plain<FieldMobAppearTalkKindInfo>, {Talk::MobAppearDay, Talk::MobAppearNight}},
        {Plain<TalkKindInfo>,
         {Talk::OperationAction,
          Talk::FinishingBlow,
          Talk::GoodCondition,
          Talk::BadCondition,
          Talk::RecoverMildDisease,
          Talk::RecoverHeavyDisease,
          Talk::FieldWanderAround,
          Talk::AutopilotBattle,
          Talk::AutopilotItem,
          Talk::RunAndStop,
          Talk::Fall,
          Talk::TeamJoin,
          Talk::EquipmentChange,
          Talk::Lottery,
          Talk::CharacterJoin,
          Talk::Evolution,
          Talk::Training,
          Talk::LevelUpItem1,
          Talk::LevelUpItem2,
          Talk::NorwendParts,
          Talk::NorwendFacility,
          Talk::RecommendFormatted1,
          Talk::RecommendFormatted2,
          Talk::NorwendRecommend1,
          Talk::NorwendRecommend2,
          Talk::LimitBreak,
          Talk::MenuTestVoice,
          Talk::AvatarSetup1,
          Talk::AvatarSetup2}},
    };
    return rows;
}

}  // namespace

bool RealTimeTalkManager::IsImportantKind(std::uint32_t kind) {
    constexpr std::uint32_t kImportant[] = {ActiveSkill1, ActiveSkill2,   Dead,
                                            BattleResult, ColosseumStart, RaidPartsBreak};
    return Contains(kImportant, kind);
}

TalkKindInfo& RealTimeTalkManager::GetRequestInfo(std::uint32_t kind) {
    const auto found = KindInfoList.find(kind);
    if (found != KindInfoList.end())
        return *found->second;
    // The default entry is shared by all kinds without a row, so its Kind holds only until the
    // next such request.
    DefaultKindInfo->Kind = kind;
    return *DefaultKindInfo;
}

// ---- Its life

RealTimeTalkManager::RealTimeTalkManager() : DefaultKindInfo(std::make_unique<TalkKindInfo>()) {
    DefaultKindInfo->Enable = true;
}
// Defined here, where TalkKindInfo is complete: the header only declares it, and a unique_ptr
// can't delete an incomplete type.
RealTimeTalkManager::~RealTimeTalkManager() = default;

void RealTimeTalkManager::InitializeManager() {
    // If there is no NetworkManager at this point, no server events are bound; requests from the
    // game itself work all the same.
    if (const auto network = NetworkManager::GetInstance()) {
        network->GetReceiver().A2C_realtime_talk_event.Add(this, &RealTimeTalkManager::OnRecvRealTimeEvent);
        network->GetReceiver().T2C_realtime_talk_event.Add(this, &RealTimeTalkManager::OnRecvRealTimeEvent);
    }
}
void RealTimeTalkManager::FinalizeManager() {
    RemoveInstance();
}

void RealTimeTalkManager::Enter(Place place) {
    place_ = place;
    for (const KindRow& row : KindRows())
        for (const std::uint32_t kind : row.kinds) {
            auto& info = KindInfoList[kind];
            if (info)
                info->Reset();
            else
                info = row.make();
            info->Kind = kind;
            // BattleStart, 10, is enabled in a battle only, FieldRandom, 1001, in the field only,
            // and MenuTestVoice, 2001, in both. The default entry isn't in the list and stays
            // enabled.
            info->Enable = place == Place::Field ? IsFieldKind(kind) : IsBattleKind(kind);
        }
}

// While place_ is Nowhere only these updates rest; Request doesn't look at the place.
void RealTimeTalkManager::OnUpdate() {
    if (place_ == Place::Nowhere)
        return;
    for (const auto& [kind, info] : KindInfoList)
        if (info->Enable)
            place_ == Place::Field ? info->UpdateField() : info->UpdateBattle();
}

// ---- Requests

void RealTimeTalkManager::OnRecvRealTimeEvent(std::uint64_t realtimecode, std::uint32_t index) {
    // The arguments change places: the event brings the code first, while Request wants the kind
    // first.
    Request(index, realtimecode, false);
}
void RealTimeTalkManager::Request(std::uint32_t kind) {
    if (const auto manager = GetInstance())
        manager->GetRequestInfo(kind).Request();
}
void RealTimeTalkManager::Request(std::uint32_t kind, std::uint64_t realTimeTalkCode, bool isForcedPlay) {
    // The line carries no kind of its own here, so TalkKindInfo::Play falls back on the entry's
    // Kind.
    if (const auto manager = GetInstance())
        manager->GetRequestInfo(kind).Request({realTimeTalkCode, nullptr, {}, isForcedPlay});
}
void RealTimeTalkManager::Request(std::uint32_t kind, NorwendObjectData& speaker, bool isForcedPlay) {
    if (const auto manager = GetInstance())
        manager->GetRequestInfo(kind).Request({speaker.RealTimeVoiceCode, speaker, kind, isForcedPlay});
}
void RealTimeTalkManager::RequestWithoutDuplicationByKind(std::uint32_t kind, std::uint64_t realTimeTalkCode) {
    const auto manager = GetInstance();
    const auto sounds = SoundManager::GetInstance();
    if (!manager || !sounds)
        return;
    // A copy, so that the loop holds even if StopVoice leads to OnFinishVoice, which erases from
    // historyList.
    const auto history = manager->historyList;
    for (const Said& said : history)
        if (said.kind == kind && said.voiceId)
            sounds->StopVoice(static_cast<int>(said.voiceId));
    Request(kind, realTimeTalkCode, false);
}

// ---- Lines

void RealTimeTalkManager::Play(const NorwendData::RealTimeTalkData& line, Ref<NorwendObjectData> speaker,
                               Ptr<const NorwendData::PersonTableData> person, bool isForcedPlay) {
    const auto sounds = SoundManager::GetInstance();
    const std::uint32_t objectId = speaker ? speaker->ObjectID : 0;
    // A speaker says one thing at a time: an ordinary line is dropped while an important one of
    // his lasts, and otherwise his earlier voices are stopped. During Dead a NormalAttack is
    // dropped, but a BattleResult goes ahead and stops the voice of Dead. Forced lines, and those
    // without a speaker, skip all this.
    if (speaker && !isForcedPlay) {
        std::vector<Said> own;
        std::copy_if(historyList.begin(), historyList.end(), std::back_inserter(own),
                     [objectId](const Said& said) { return said.objectId == objectId; });
        if (!IsImportantKind(line.kind) &&
            std::any_of(own.begin(), own.end(), [](const Said& said) { return IsImportantKind(said.kind); }))
            return;
        for (const Said& said : own)
            if (sounds && said.voiceId)
                sounds->StopVoice(static_cast<int>(said.voiceId));
    }
    // Each line ends once: with its voice, or, where nobody can hear that, with its balloon.
    const std::string text(line.text);
    const std::uint32_t voiceId = sounds ? line.voiceID : 0;
    // Written down before the balloon and the voice start, because a balloon that doesn't open
    // ends at once and has to find its entry.
    if (voiceId || !text.empty())
        historyList.push_back({objectId, line.kind, voiceId});
    if (!text.empty())
        ShowBalloon(text, person);
    // voiceId is 0 when there is no SoundManager, so sounds isn't null in here.
    if (voiceId)
        sounds->PlayVoice(voiceId, 1, speaker ? &speaker->GetObject() : nullptr,
                          {this, &RealTimeTalkManager::OnFinishVoice});
}

void RealTimeTalkManager::OnFinishVoice(Ref<SceneObject> speaker, int voiceId) {
    const auto data = speaker ? speaker->Find<NorwendObjectData>() : nullptr;
    const std::uint32_t objectId = data ? data->ObjectID : 0;
    // Two speakers may have the same voice going: with a speaker only his entry goes, without one
    // each entry of that voiceId does.
    std::erase_if(historyList, [&](const Said& said) {
        return said.voiceId == static_cast<std::uint32_t>(voiceId) && (!speaker || said.objectId == objectId);
    });
}

void RealTimeTalkManager::ShowBalloon(const std::string& text, Ptr<const NorwendData::PersonTableData> person) {
    const NorwendData::IconData icon = OrEmpty(person ? person->realTimeTalkIcon : nullptr);
    WindowManager::PerformedToWindow<UIRealTimeTalkBalloon>(
        WindowIndex::RealTimeTalkBalloon, Callback<UIRealTimeTalkBalloon&>(this, [=, this](auto& balloon) {
            balloon.ActionOnClose = {this, [this](WindowBase&) { OnBalloonClosed(); }};
            balloon.Request(text, icon, false);
            if (!balloon.IsOpen())  // something more important is told
                OnBalloonClosed();
        }));
}
void RealTimeTalkManager::OnBalloonClosed() {
    // Only silent lines end here, whoever said them; those with a voice wait for OnFinishVoice.
    std::erase_if(historyList, [](const Said& said) { return !said.voiceId; });
    CallOnce(ActionOnClose);
}
