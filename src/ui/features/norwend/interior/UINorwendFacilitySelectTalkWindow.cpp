#include "UINorwendFacilitySelectTalkWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/CharacterData.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/NorwendFacilityTalkData.h"
#include "masterdata/QuestData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Norwend.h"
#include "models/UITextAnalysis.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/login/UserFlagModel.h"
#include "models/quest/QuestModel.h"
#include "models/quest/QuestTexts.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UINorwendFacilitySelectTalkCell);
COMPONENT(UINorwendFacilitySelectTalkWindow);

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using NorwendData::QuestData;

// It belongs to a character's story, or to a quest.
bool UINorwendFacilitySelectTalkCell::Setup(const Talk& talk, const Callback<const Talk&>& onClick) {
    talk_ = &talk;
    onClick_ = onClick;
    UIUtility::SetActive(newCellBadge, NorwendFacilityTalkTableHelper::IsNewTalk(talk.code));
    if (const auto story = CharacterStoryTableHelper::GetCharacterStory(talk.storyTableCode)) {
        const auto hero =
            FirstRow(Tables().CharacterTable, &NorwendData::CharacterData::baseCharacterCode, story->baseCharacterCode);
        UIUtility::SetLabelText(orderInfoLabel,
                                FormatText(TextOf("DIC_NORWEND_FACILITY_SELECT_TALK_CELL_ORDER_INFO_FORMAT"),
                                           ItemInventoryModel::NameOf(OrEmpty(hero)), story->orderNo));
        UIUtility::SetLabelText(titleLabel, UITextAnalysis::Analysis(story->title));
        if (hero)
            icon->Setup(*hero);
        return true;
    }
    const auto quest = FirstRow(Tables().QuestTable, &QuestData::clearParam2, std::uint64_t{talk.code});
    if (!quest)
        return false;
    UIUtility::SetActive(icon, false);
    UIUtility::SetLabelText(
        orderInfoLabel, TextOf("DIC_NORWEND_FACILITY_SELECT_TALK_CELL_ORDER_INFO_" + std::to_string(quest->category)));
    UIUtility::SetLabelText(titleLabel, QuestTexts::Name(*quest));
    return true;
}

UINorwendFacilitySelectTalkWindow::Talks UINorwendFacilitySelectTalkWindow::TalksOf(
    const std::vector<std::uint32_t>& series) {
    const auto isOrdered = [](const Talk& talk) {
        const auto isKnown = [](std::uint32_t code) { return code && QuestModel::Get().GetQuestInfo(code); };
        const auto& quests = talk.orderedQuests;
        return std::all_of(quests.begin(), quests.end(), [](std::uint32_t code) { return !code; }) ||
               std::any_of(quests.begin(), quests.end(), isKnown);
    };
    Talks talks;
    for (const std::uint32_t one : series)
        for (const Talk& talk : NorwendFacilityTalkTableHelper::GetNorwendFacilityTalkData(one, true)) {
            const auto flag = talk.baseFlag;
            if (flag && !UserFlagModel::IsBetweenValue(flag->category, flag->index, flag->aboveValue, flag->belowValue))
                continue;
            if (isOrdered(talk))
                talks.emplace_back(&talk);
            break;
        }
    return talks;
}

void UINorwendFacilitySelectTalkWindow::Setup(const Talks& talks, const Callback<const Talk&>& onClickCell) {
    UIUtility::ClearTableContents(cells_, table);
    const Callback<const Talk&> choose(this, [this, onClickCell](const Talk& talk) {
        Close();
        onClickCell(talk);
    });
    for (const auto& talk : talks) {
        auto& cell = *UIUtility::Instantiate(table, cellTemplate);
        cell.GetObject().SetActive(cell.Setup(*talk, choose));
        cells_.emplace_back(cell);
    }
    table->Reposition();
    scrollView->ResetPosition();
}
