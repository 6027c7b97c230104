/*
 * Lists the stories that share a flag index and bit position with the given one, each with its
 * hero's icon and its title. The search comes before the window, so that an empty result opens
 * nothing.
 */
#include "UIStoryRestrictionDetailWindow.h"

#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/Label.h"
#include "masterdata/CharacterStoryData.h"
#include "masterdata/lookups/Characters.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UIStoryRestriction);
COMPONENT(UIStoryRestrictionDetailWindow);

void UIStoryRestriction::Setup(const NorwendData::CharacterStoryData& story) {
    storyTitleLabel->text = UITextAnalysis::Analysis(story.title.Str());
    // A hero who can't be found leaves the icon as it was; the title is set all the same.
    if (const auto hero = CharacterTableHelper::GetBaseCharacterData(story.baseCharacterCode))
        characterIcon->Setup(*hero);
}

void UIStoryRestrictionDetailWindow::OpenRestrictionWindow(const NorwendData::CharacterStoryData& story) {
    const auto stories =
        CharacterStoryTableHelper::GetSyncrousStory(story.synchronousFlagIndex, story.synchronousBitPosition);
    // Holds the stories by value, so it doesn't lean on this function's locals when the window
    // manager calls it.
    const auto show = [stories](UIStoryRestrictionDetailWindow& window) {
        window.entries_.Show(window.restrictionGrid, window.restriction, stories,
                             [](UIStoryRestriction& entry, const auto& story) { entry.Setup(*story); });
        window.restrictionGrid->Reposition();
    };
    if (!stories.empty())
        WindowManager::CreateAndOpen<UIStoryRestrictionDetailWindow>(show);
}
