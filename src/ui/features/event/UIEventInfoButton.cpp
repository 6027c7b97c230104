/*
 * Fills one button of an event page according to its buttonType, with the text param1 as the code
 * it refers to. Setup handles the way to a map, the badge and the count label in turn; quests and
 * stories are counted at once, while the progress of the enemy library is requested and written by
 * ShowMissions when the answer comes. checkIds, widened by CheckIds, supplies the totals for
 * quests and stories.
 */
#include "UIEventInfoButton.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/EventEnemyLibraryData.h"
#include "masterdata/EventInfoCheckIdsTableData.h"
#include "masterdata/NorwendDatabasePartial.h"
#include "masterdata/QuestBoardData.h"
#include "masterdata/StoryType.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Events.h"
#include "models/ConditionalExpressionTableHelper.h"
#include "models/library/EventEnemyLibraryModel.h"
#include "models/map/WarpPointModel.h"
#include "models/quest/QuestModel.h"
#include "models/story/StoryModel.h"
#include "ui/widgets/Badges.h"
#include "ui/windows/WhyGrey.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;

COMPONENT(UIEventInfoButton);

void UIEventInfoButton::Setup(std::uint32_t eventCode) {
    eventCode_ = eventCode;
    // The parameter is text, so it may hold no number; there is then no place, and the button is
    // left as it is.
    const auto code = ParseNumber<std::uint32_t>(param1.Get());
    const auto place = code ? EventMapTableHelper::GetEventMapData(*code) : nullptr;
    if (buttonType == ButtonType::EventWarp && place)
        WhyGrey::EnableButton(GetObject().FindBelow<Button>(), WarpPointModel::IsAvaliableEventMapPoint(*place),
                              "DIC_WHY_NO_WAY_NOW");
    if (badge)
        badge->SetVisible(buttonType == ButtonType::QuestBoard && HasOpenNotice());
    if (!labelCount)
        return;
    // Emptied first, so that no older text stands there while an answer is awaited or when the
    // type has no text of its own.
    labelCount->text = "";
    switch (buttonType) {
        case ButtonType::EventQuest:
        case ButtonType::EventMission:
            return ShowClearedQuests();
        case ButtonType::Story:
            return ShowStories();
        case ButtonType::EventEnemyLibrary:
            labelCount->text =
                OrEmpty(EventEnemyLibraryTableHelper::GetLibraryData(code.value_or(0))).description.Str();
            return;
        case ButtonType::EventEnemyLibraryProgress: {
            auto& model = EventEnemyLibraryModel::Get();
            // Subscribed before the request is sent, so that even an immediate answer is heard.
            progress_.Add(model.OnReceiveEventEnemyLibraryInformation, this, &UIEventInfoButton::ShowMissions);
            return model.RequestEventEnemyLibraryInformation(code.value_or(0));
        }
        default:
            return;
    }
}

// An id of the layout may stand for a whole group.
std::vector<std::uint64_t> UIEventInfoButton::CheckIds() const {
    using Group = NorwendData::EventInfoCheckIdsTableData;
    // If the layout lists 5 and 9, and the table has rows for 5 that name 51 and 52 but none for
    // 9, the result is 51, 52, 9. Duplicates stay in and count twice.
    std::vector<std::uint64_t> ids;
    for (const std::uint64_t id : checkIds.Get()) {
        const auto group = AllRows(Tables().PartialData->EventInfoCheckIdsTable, &Group::id, id);
        for (const auto& row : group)
            ids.push_back(row->checkId);
        if (group.empty())
            ids.push_back(id);
    }
    return ids;
}
void UIEventInfoButton::ShowCount(std::size_t count, std::size_t total) {
    labelCount->text = FormatText(TextOf("DIC_CMN_FRACTION_FORMAT5"), count, total);
}
void UIEventInfoButton::ShowClearedQuests() {
    // Quests and total come from the same widened list: two cleared out of three ids give 2 and 3,
    // and an empty list gives 0 and 0.
    const auto ids = CheckIds();
    const auto isCleared = [](std::uint64_t id) {
        return QuestModel::Get().IsClearedQuest(static_cast<std::uint32_t>(id), true);
    };
    ShowCount(static_cast<std::size_t>(std::count_if(ids.begin(), ids.end(), isCleared)), ids.size());
}
// The two numbers have different sources: the cleared ones are counted among the character's
// normal stories, the total is the number of check ids. Without a character the first is 0.
void UIEventInfoButton::ShowStories() {
    const auto code = ParseNumber<std::uint64_t>(param1.Get());
    const auto hero = code ? CharacterTableHelper::GetBaseCharacterData(*code) : nullptr;
    std::size_t cleared = 0;
    if (hero)
        for (const auto& story :
             StoryModel::GetStoriesByCharacterBaseCode(hero->baseCharacterCode, NorwendData::StoryType::NORMAL))
            cleared += story.IsCleared;
    ShowCount(cleared, CheckIds().size());
}
// Each answer tells of one event, and a page may have buttons for several.
void UIEventInfoButton::ShowMissions(const Enemies& events) {
    // Only an answer that contains this button's event ends the subscription. The count is written
    // after any answer, as it is read from the model and not from the answer itself.
    const auto code = ParseNumber<std::uint32_t>(param1.Get()).value_or(0);
    if (std::any_of(events.begin(), events.end(), [=](const auto& event) { return event.eventcode == code; }))
        progress_.End();
    // The total is the sum over all enemies of the event: three enemies with 3, 2 and 4 missions
    // make 9.
    std::size_t total = 0;
    for (const auto& enemy : EventEnemyLibraryTableHelper::GetEnemyList(code))
        total += enemy.missionList.size();
    ShowCount(EventEnemyLibraryModel::Get().GetAchievedMissionCount(code), total);
}

// Some notice on the board hasn't been done yet.
bool UIEventInfoButton::HasOpenNotice() const {
    // Without a readable category there is nothing to look for and the badge stays off. Otherwise
    // one notice is enough: it must be of this category, not cleared, and either have no
    // condition, which is code 0, or one that holds now.
    const auto category = ParseNumber<std::uint32_t>(param1.Get());
    return category && FirstRow(Tables2().QuestBoardTable, [&](const NorwendData::QuestBoardData& notice) {
               return notice.category == *category && !QuestModel::Get().IsClearedQuest(notice.questCode, false) &&
                      (!notice.cexpressCode ||
                       ConditionalExpressionTableHelper::IsConditionalExpression(notice.cexpressCode));
           });
}
