#include "CharacterAttribute.h"

#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "models/UITextAnalysis.h"
#include "ui/widgets/UIUtility.h"

using Norwend::Zoz::Tables;

COMPONENT(CharacterAttribute);

void CharacterAttribute::SetUp(const Norwend::Models::CharacterLibraryModel::Entry& lib) {
    const auto& row = NorwendData::OrEmpty(lib->LibraryData);
    const auto introduction = Tables().IntroductionTable.Find(row.code);
    const bool isCreature = row.category == 1 || row.category == 2, isThing = row.category >= 3 && row.category <= 5;
    UIUtility::EnableButton(getItemButton, !introduction || !(isCreature || isThing));
    UIUtility::EnableButton(evolutionInfoButton, !introduction || !isThing);
    UIUtility::EnableButton(reviewButton, !introduction || !isThing);
    SetStoryText(introduction ? UITextAnalysis::Analysis(introduction->story) : "");
}

void CharacterAttribute::SetStoryText(const std::string& text) {
    if (!storyLabel || storyLabel->text == text)
        return;
    storyLabel->text = text;
    if (storyScrollView)
        storyScrollView->ResetPosition();
}
