/*
 * Lists story conditions, one cell each, with an icon, a title, words and a stamp for those
 * achieved. SetUp fills the cells through cells_, and each cell draws its own row; a debug gallery
 * entry opens the window with the whole condition table.
 */
#include "UIStoryConditionWindow.h"

#include "UIStoryCondition.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/CharacterStoryConditionData.h"
#include "masterdata/TextOf.h"
#include "models/UITextAnalysis.h"
#include "models/story/StoryModel.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;
using Norwend::Models::StoryModel;

COMPONENT(UIStoryConditionCell);
COMPONENT(UIStoryConditionWindow);

void UIStoryConditionCell::SetUp(const Condition& data, bool achieved) {
    icon->Show(data, achieved);
    title->text = TextOf("DIC_STORY_CONDITION_TYPE_TITLE_" + std::to_string(static_cast<int>(data.conditionType)));
    // GetDescription comes first; only where it gives no words does the row's own description
    // stand in, run through UITextAnalysis.
    const std::string words = UIStoryCondition::GetDescription(data);
    description->text = words.empty() ? UITextAnalysis::Analysis(data.description.Str()) : words;
    achievedStamp->SetActive(achieved);
}

void UIStoryConditionWindow::SetUp(const Rows<UIStoryConditionCell::Condition>& conditions, bool activeQuest) {
    cells_.Show(table, baseCell, conditions, [=](UIStoryConditionCell& cell, const auto& condition) {
        // With activeQuest false the model isn't asked at all, so even a condition that is met
        // shows as open.
        cell.SetUp(*condition, activeQuest && StoryModel::GetAchievedStatus(*condition));
    });
    table->Reposition();
}

static const FeatureGallery::Row kConditions{
    "What stories ask for", [] {
        WindowManager::CreateAndOpen<UIStoryConditionWindow>(
            [](UIStoryConditionWindow& window) { window.SetUp(AllRows(Tables().CharacterStoryConditionTable), true); });
    }};
