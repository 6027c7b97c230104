#pragma once
#include <map>

#include "engine/Ptr.h"
#include "protocol/raid_event_ranking_guild_struct.h"
#include "protocol/raid_event_ranking_user_struct.h"
#include "protocol/raid_ranking_struct.h"
#include "ui/widgets/TableRows.h"
#include "ui/windows/WindowBase.h"

class Label;
class PopupList;
class Toggle;
class UIIcon;

namespace NorwendData {
struct RaidData;
struct RaidEventScheduleData;
}  // namespace NorwendData

struct RaidPlace {
    std::uint32_t order = 0, score = 0;
    std::string name, guild;
    std::uint32_t account = 0;  // 0: it doesn't matter whose
};
using RaidPlaces = std::vector<RaidPlace>;

// A place in the ranking of a boss.
class UIRaidBattleHistoryCell : public NorwendBehaviour {
public:
    void Setup(const RaidPlace& place);

private:
    Bound<Label> labelRank{"labelRank"}, labelGuildName{"labelGuildName"}, labelUserName{"labelUserName"},
        labelScore{"labelScore"};
};

// What the player has achieved against a boss, and who was best.
class RaidHistoryWindow : public WindowBase {
protected:
    static constexpr std::uint32_t kPlaces = 30;
    void Clear();
    void ShowBoss(std::uint32_t level, const std::string& name, std::uint64_t fieldNpcCode);
    void ShowRecord(std::uint64_t score, std::uint32_t rank, std::uint64_t kills);
    void ShowRanking(RaidPlaces places);

    Bound<UIIcon> raidIcon{"raidIcon"};
    Bound<Label> labelName{"labelName"}, labelScore{"labelScore"}, labelRank{"labelRank"}, labelKill{"labelKill"},
        labelMyRank{"labelMyRank"};
    BoundList<Toggle> objsAttribute{"objsAttribute", 8};  // as the table of raids counts them

private:
    void OnClickClose() { Close(); }
    Bound<CarouselTableView> table{"table"};
    Template<UIRaidBattleHistoryCell> rankingCellTemplate{"rankingCellTemplate"};
    TableRows<RaidPlace, UIRaidBattleHistoryCell> rows_;
    BackHandler onClickClose_{"OnClickClose", this, &RaidHistoryWindow::OnClickClose};
};

// The same for a kind of boss, by level and attribute.
class UIRaidBossHistoryWindow : public RaidHistoryWindow {
public:
    void Setup(std::uint32_t monsterType);

private:
    using Ranking = std::vector<Norwend::Network::mission_protocol::raid_ranking_struct>;
    void ChangeLevel();
    void ChangeAttribute();
    Routine LoadRanking(std::uint64_t monsterCode);
    void OnRcvHistoryRanking(std::uint64_t monsterCode, const Ranking& ranking);
    void OnClickAttribute();
    void OnChangeLevel();

    Bound<Label> labelTitle{"labelTitle"};
    Bound<PopupList> popLevel{"popLevel"};
    Handler onClickAttribute_{"OnClickAttribute", this, &UIRaidBossHistoryWindow::OnClickAttribute};
    Handler onChangeLevel_{"OnChangeLevel", this, &UIRaidBossHistoryWindow::OnChangeLevel};
    std::vector<Ptr<const NorwendData::RaidData>> bosses_;  // that the player has fought
    std::uint32_t level_ = 1, attribute_ = 0;
    std::uint64_t monsterCode_ = 0;  // whose ranking is shown
    std::map<std::uint64_t, RaidPlaces> rankings_;
};

// The same for a boss of the week, where guilds compete.
class UIRaidWeeklyHistoryWindow : public RaidHistoryWindow {
public:
    void Setup(const NorwendData::RaidEventScheduleData& boss, const std::string& raidName);

private:
    using Own = std::vector<Norwend::Network::mission_protocol::raid_event_ranking_user_struct>;
    using Guilds = std::vector<Norwend::Network::mission_protocol::raid_event_ranking_guild_struct>;
    Routine Load(std::uint32_t code);
    void OnRecvHistoryInfo(const Own& own);
    void OnRcvHistoryRanking(const Guilds& guilds);

    Bound<Label> labelSchedule{"labelSchedule"};
};
