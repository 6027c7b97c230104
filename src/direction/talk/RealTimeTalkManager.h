#pragma once
#include <map>
#include <memory>
#include <vector>

#include "core/Instances.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"

class NorwendObjectData;
class TalkKindInfo;
namespace NorwendData {
struct PersonTableData;
struct RealTimeTalkData;
}  // namespace NorwendData

// What characters say in the course of the game, in a balloon, aloud or both. Each kind of line has an entry that knows
// when somebody says one, and who. Nothing is said while there is no manager.
class RealTimeTalkManager : public Game::Manager::ManagerBase<RealTimeTalkManager> {
public:
    // Below 1000 those of battles, then those of the field, from 2000 on both. The server and the tables know more.
    enum Kind : std::uint32_t {
        BattleRandom = 1,
        WaveUpdate = 2,
        BattleStart = 10,
        NormalAttack,
        ActiveSkill1,
        ActiveSkill2,
        Damage,
        CriticalDamage,
        Dead,
        BattleResult,
        Focused,
        Recover,
        LevelUp,
        OperationAction,
        NorwendDangerous,
        TreasureBox = 24,
        FinishingBlow,
        ColosseumStart,
        ColosseumWin,
        RaidStart,
        RaidWin,
        RaidPartsBreak,
        PlayerRecover,
        GoodCondition,
        BadCondition,
        DyingDamage,
        RecoverMildDisease,
        RecoverHeavyDisease,
        BattleEscape = 39,
        ColosseumDraw = 42,
        ColosseumLose,
        RaidLose,
        ColosseumEmemyActivation = 49,
        ColosseumSelfReadyCharater,
        Line_FieldStart = 1000,
        FieldRandom,
        FieldWanderAround,
        AutopilotBattle,
        AutopilotItem,
        MobAppearDay,
        MobAppearNight,
        RunAndStop,
        Fall,
        TeamJoin,
        EquipmentChange,
        Lottery,
        CharacterJoin,
        Evolution,
        Training = 1018,
        LevelUpItem1,
        LevelUpItem2,
        NorwendParts = 1024,
        NorwendFacility,
        RecommendFormatted1,
        RecommendFormatted2,
        NorwendRecommend1,
        NorwendRecommend2,
        LimitBreak,
        Line_CommonStart = 2000,
        MenuTestVoice,
        AvatarSetup1 = 2011,
        AvatarSetup2,
        Line_CommonEnd = 3000,
    };
    static constexpr bool IsCommonKind(std::uint32_t kind) { return kind >= Line_CommonStart && kind < Line_CommonEnd; }
    static constexpr bool IsBattleKind(std::uint32_t kind) { return kind < Line_FieldStart || IsCommonKind(kind); }
    static constexpr bool IsFieldKind(std::uint32_t kind) { return kind >= Line_FieldStart && kind < Line_CommonEnd; }
    static bool IsImportantKind(std::uint32_t kind);  // nothing less interrupts it

    RealTimeTalkManager();
    ~RealTimeTalkManager();
    void InitializeManager();
    void FinalizeManager();
    void OnUpdate();

    // ---- Where the player is: in the field, in a battle, or between them
    void OnFinishInitializeArea() { OnFinishAreaBlockChange(); }
    void OnFinishAreaBlockChange() { Enter(Place::Field); }
    void OnAreaBlockChange() { place_ = Place::Nowhere; }
    void OnFinishInitializeBattle() { Enter(Place::Battle); }
    void OnBattleResult() { place_ = Place::Nowhere; }

    // ---- Somebody may say something
    static void Request(std::uint32_t kind);                                                     // whoever that is
    static void Request(std::uint32_t kind, std::uint64_t realTimeTalkCode, bool isForcedPlay);  // of a series
    static void Request(std::uint32_t kind, NorwendObjectData& speaker, bool isForcedPlay);
    static void RequestWithoutDuplicationByKind(std::uint32_t kind, std::uint64_t realTimeTalkCode);

    void Play(const NorwendData::RealTimeTalkData& line, Ref<NorwendObjectData> speaker,
              Ptr<const NorwendData::PersonTableData> person, bool isForcedPlay);
    Callback<> ActionOnClose;  // once, when the balloon closes

private:
    enum class Place { Nowhere, Field, Battle };
    struct Said {
        std::uint32_t objectId, kind, voiceId;  // 0: nobody, or only to be read
    };
    void Enter(Place place);
    TalkKindInfo& GetRequestInfo(std::uint32_t kind);
    void OnRecvRealTimeEvent(std::uint64_t realtimecode, std::uint32_t index);
    void OnFinishVoice(Ref<SceneObject> speaker, int voiceId);
    void OnBalloonClosed();
    void ShowBalloon(const std::string& text, Ptr<const NorwendData::PersonTableData> person);

    std::map<std::uint32_t, std::unique_ptr<TalkKindInfo>> KindInfoList;
    std::unique_ptr<TalkKindInfo> DefaultKindInfo;  // of all others
    std::vector<Said> historyList;                  // not yet over
    Place place_ = Place::Nowhere;
};
