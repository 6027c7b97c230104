/*
 * Joins the server's record of a quest with its row in the master data and answers questions about
 * the pair. The row is held by pointer and the answers read it without a null check, so it must be
 * set and must outlive the info. State, parameters and deadline are replaced together by each
 * record, but the quest model may also change the state alone between two records.
 */
#include "QuestInfo.h"

#include "masterdata/QuestData.h"
#include "masterdata/WorldAreaData.h"
#include "masterdata/lookups/Maps.h"
#include "masterdata/lookups/Quests.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "protocol/enum_quest_category.h"
#include "protocol/quest_list_flag.h"

namespace Norwend::Models {

using Category = Network::mission_protocol::enum_quest_category;
using State = Network::mission_protocol::quest_list_flag;
using namespace Zoz;

void QuestInfo::UpdateInfo(const Record& record, const Row& row) {
    QuestData = &row;
    stateflag_ = record.stateflag;
    param_ = record.param;
    LimitTime = record.limit_time;
}

std::uint32_t QuestInfo::Code() const {
    return QuestData->code;
}
std::uint32_t QuestInfo::ClearType() const {
    return QuestData->clearType;
}
std::uint32_t QuestInfo::Category() const {
    return QuestData->category;
}
bool QuestInfo::IsMain() const {
    return Category() == Category::main_quest;
}
bool QuestInfo::IsMission() const {
    return Category() == Category::mission;
}
bool QuestInfo::IsDailyMission() const {
    return Category() == Category::daily;
}
bool QuestInfo::IsRewardAtHand() const {
    const bool isNotice = Category() == Category::board && !QuestData->reportCode;
    return stateflag_ == State::get_bounty && (IsMission() || IsDailyMission() || isNotice);
}
bool QuestInfo::IsActive() const {
    return QuestModel::Get().GetActiveCodeByQuestCategory(Category()) == Code();
}
bool QuestInfo::isAutoMoveRegardlessOfClearType() const {
    const auto category = Category();
    return stateflag_ == State::get_bounty &&
           (category == Category::main_quest || category == Category::story_quest || category == Category::sub_quest);
}
bool QuestInfo::ShowLimitTime() const {
    // A daily mission keeps its deadline even while its reward waits; with other quests the time
    // stops mattering once they reach get_bounty.
    return LimitTime && (IsDailyMission() || stateflag_ != State::get_bounty);
}

int QuestInfo::SortOrder(std::uint32_t activeCode) const {
    // Being followed outranks the state: a followed quest in state order gives 0, an unfollowed
    // one with its reward waiting gives 10.
    if (Code() == activeCode)
        return 0;
    switch (stateflag_) {
        case State::get_bounty:
            return 10;
        case State::order:
            return 20;
        case State::cleared:
            return 50;
        default:
            return 100;
    }
}

std::string QuestInfo::ProgressString() const {
    std::string text = QuestTexts::InformationText(*QuestData);
    // Each search resumes where the last replacement was made, so "%d/%d" becomes "0/%d" and then
    // "0/0".
    for (auto at = text.find("%d"); at != text.npos; at = text.find("%d", at))
        text.replace(at, 2, "0");
    return text;
}

Ptr<const NorwendData::WorldAreaData> QuestInfo::DestinationArea() const {
    const auto area = QuestData->areaCode ? WorldAreaTableHelper::Get(QuestData->areaCode) : nullptr;
    // An area whose region has no row counts as no place at all, so whenever DestinationRegion()
    // is set, this is too.
    return area && MapRegionTableHelper::Get(area->mapRegionCode) ? area : nullptr;
}
Ptr<const NorwendData::MapRegionData> QuestInfo::DestinationRegion() const {
    const auto area = DestinationArea();
    return area ? MapRegionTableHelper::Get(area->mapRegionCode) : nullptr;
}

NorwendData::Map<std::uint32_t, NorwendData::List<NorwendData::QuestItemExtendRewardData>> QuestInfo::ExtendRewardData()
    const {
    return QuestItemExtendRewardTableHelper::GetQuestItemExtendRewardDataList(QuestData->itemextendRewardCode);
}

}  // namespace Norwend::Models
