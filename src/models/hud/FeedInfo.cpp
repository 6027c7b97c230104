/*
 * Builds the entries of the feed from the server's records and gives the texts for them. The base
 * class takes the ids and the status; the derived ones look up their quest, names, table rows or
 * facility while they are constructed, and the labels later put these into translated texts. A
 * timed entry can be updated in place, which renews its status and its times but not what was
 * looked up.
 */
#include "FeedInfo.h"

#include "engine/TextFormat.h"
#include "masterdata/DataUtility.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/TheField.h"
#include "models/friend/OtherPlayers.h"
#include "models/quest/QuestModel.h"
#include "protocol/enum_feed_type.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Models {

using Type = Network::mission_protocol::enum_feed_type;
using Zoz::DataUtility;
using Zoz::OrEmpty;
using Zoz::TextOf;

// Type and category are worked out from FeedId, which therefore has to be declared before them in
// the class.
FeedBaseInfo::FeedBaseInfo(const Record& feed)
    : FeedId(feed.feed_base.id),
      FeedStatus(feed.feed_base.status),
      FeedType(DataUtility::FeedIdToType(FeedId)),
      FeedCategory(DataUtility::FeedIdToCategory(FeedId)),
      Serial(feed.serial),
      Code(feed.code) {}

FeedQuestInfo::FeedQuestInfo(const Record& feed)
    : FeedBaseInfo(feed), questInfo(QuestModel::Get().GetQuestInfo(static_cast<std::uint32_t>(feed.code))) {
    // The server's type doesn't set main quests apart here, so the quest itself decides. FeedType
    // can then differ from the type in FeedId.
    if (questInfo && questInfo->IsMain() && FeedType == Type::active_quest)
        FeedType = Type::active_main;
}

FeedBaseInfo::Lines FeedInformationInfo::GetFeedLabel() const {
    return {TextOf("DIC_FEED_RAID_FINISH")};
}

// ---- Help

static std::string SupportTarget(std::uint32_t type, const FeedBaseInfo::Record& feed) {
    // A training request brings the name along as text, and the message for equipment has no place
    // for one. For the others the code is that of an item.
    if (type == Type::support_educate_character)
        return feed.option2;
    if (type == Type::support_equip_product)
        return "";
    return std::string(Zoz::ItemTableHelper::GetItemData(feed.code, DataUtility::ToCodeToken(feed.code)).Name);
}
// The base is constructed first, so FeedType can already be used to choose the name.
FeedSupportInfo::FeedSupportInfo(const Record& feed)
    : FeedBaseInfo(feed),
      AccountId(feed.option1),
      TargetName(SupportTarget(FeedType, feed)),
      StartTime(MillisecondsToLocalDate(feed.started_at)) {}

FeedBaseInfo::Lines FeedSupportInfo::GetFeedLabel() const {
    return {TextOf("DIC_SUPPORT_REQUEST"), TextOf("DIC_SUPPORT_REQUEST")};
}
std::string FeedSupportInfo::GetHelpMessage() const {
    switch (FeedType) {
        case Type::support_strength_norwend_facility:
        case Type::support_strength_norwend_parts:
            return FormatText(TextOf("DIC_SUPPORT_FACILITY_DESCRIPTION"), TargetName);
        case Type::support_educate_character:
            return FormatText(TextOf("DIC_SUPPORT_TRAINING_DESCRIPTION"), TargetName);
        case Type::support_equip_product:
            return TextOf("DIC_SUPPORT_EQUIPMENT_DESCRIPTION");
        default:
            return "";
    }
}
std::string FeedSupportInfo::SupportSentTimeString() const {
    return FormatText(TextOf("DIC_SUPPORT_START_TIME_FORMAT"), StartTime.Hour(), StartTime.Minute());
}

// ---- What takes its time

void FeedTimeFacilityBaseInfo::Update(const Record& feed) {
    FeedStatus = feed.feed_base.status;
    // StartOf is virtual: an upgrade reckons its start back from the new end, the others take the
    // start from the record.
    FeedTimerInfo.UpdateFeedTimeInfo(feed.expired_at, StartOf(feed));
}

FeedBaseInfo::Lines FeedUpgradeInfo::GetFeedLabel() const {
    return {FormatText(TextOf("DIC_FEED_ENHANCEMENT"), name_),
            FormatText(TextOf("DIC_FEED_ENHANCEMENT_LV"), nextLevel_)};
}
FeedBaseInfo::Lines FeedUpgradeInfo::GetFeedFinishLabel() const {
    return {TextOf("DIC_FAST_FORWARD_ENHANCEMENT_COMPLETE"), FormatText(TextOf("DIC_FEED_ENHANCEMENT_LV"), nextLevel_)};
}

template <class Helper>
static const typename Helper::Data& RowOf(std::uint64_t code) {
    return OrEmpty(Helper::GetItem(code));
}
template <class Helper>
static const typename Helper::Data& RowAfter(std::uint64_t code) {
    // The row's evolutionCode leads to the next level: if row 10 has 11 there, code 10 gives row
    // 11.
    return RowOf<Helper>(RowOf<Helper>(code).evolutionCode);
}
using Facilities = Zoz::NorwendFacilityTableHelper;
// The time comes from the present row and the level to show from the next one. An evolutionTime of
// 60 seconds with an end at 100000 ms gives a start at 40000 ms.
FeedTimeFacilityInfo::FeedTimeFacilityInfo(const Record& feed)
    : FeedUpgradeInfo(feed, RowOf<Facilities>(feed.code), RowAfter<Facilities>(feed.code)),
      data(&RowOf<Facilities>(feed.code)),
      nextData(&RowAfter<Facilities>(feed.code)) {}
using Parts = Zoz::NorwendPartsTableHelper;
FeedTimeExteriorInfo::FeedTimeExteriorInfo(const Record& feed)
    : FeedUpgradeInfo(feed, RowOf<Parts>(feed.code), RowAfter<Parts>(feed.code)),
      data(&RowOf<Parts>(feed.code)),
      nextData(&RowAfter<Parts>(feed.code)) {}

static std::uint64_t Duration(const FeedBaseInfo::Record& feed) {
    // The smaller of the two is taken off because the numbers are unsigned: 9000 and 4000 give
    // 5000, but an end at 5000 with a start at 8000 gives 0 instead of a huge number.
    return feed.expired_at - std::min(feed.expired_at, feed.started_at);
}

FeedTimeEquipmentProductInfo::FeedTimeEquipmentProductInfo(const Record& feed)
    : FeedTimeFacilityBaseInfo(feed, feed.started_at, Duration(feed)),
      Slot(feed.option1),
      data(Zoz::CharacterTableHelper::GetBaseCharacterData(feed.code)) {}
FeedBaseInfo::Lines FeedTimeEquipmentProductInfo::GetFeedLabel() const {
    return {TextOf("DIC_FEED_CREATING_WEAPON")};
}
FeedBaseInfo::Lines FeedTimeEquipmentProductInfo::GetFeedFinishLabel() const {
    return {TextOf("DIC_FEED_CREATE_WEAPON_END")};
}

FeedTimeTrainingInfo::FeedTimeTrainingInfo(const Record& feed)
    : FeedTimeFacilityBaseInfo(feed, feed.started_at, Duration(feed)), Slot(feed.option1) {
    SetData();
}
void FeedTimeTrainingInfo::SetData() {
    // The facility is the one with the entry's serial. Without the player's own object or a match,
    // Data keeps what it held before.
    if (const auto self = TheField::Self())
        for (const auto& facility : self->Facilitys())
            if (facility.serial == Serial) {
                // This is a copy, so later changes of the facility show only after another call.
                Data = facility;
                return;
            }
}
FeedBaseInfo::Lines FeedTimeTrainingInfo::GetFeedLabel() const {
    return {TextOf("DIC_TRAINING_MOVING"), TextOf("DIC_FAST_FORWARD_TRAINING")};
}
FeedBaseInfo::Lines FeedTimeTrainingInfo::GetFeedFinishLabel() const {
    return {TextOf("DIC_TRAINING_MOVING"), TextOf("DIC_TRAINING_END")};
}

}  // namespace Norwend::Models
