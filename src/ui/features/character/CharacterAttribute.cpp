/*
 * Finds the introduction of an entry by the code of its library row and shows the analysed story,
 * or an empty text if there is none.
 */
#include "CharacterAttribute.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/IntroductionData.h"
#include "masterdata/LibraryData.h"
#include "models/UITextAnalysis.h"

using Norwend::Zoz::Tables;

COMPONENT(CharacterAttribute);

void CharacterAttribute::SetUp(const Norwend::Models::CharacterLibraryModel::Entry& lib) {
    const auto& row = NorwendData::OrEmpty(lib->LibraryData);
    const auto introduction = Tables().IntroductionTable.Find(row.code);
    SetStoryText(introduction ? UITextAnalysis::Analysis(introduction->story) : "");
}

void CharacterAttribute::SetStoryText(const std::string& text) {
    // An unchanged text leaves the scroll position alone; only a new one starts at the top again.
    if (!storyLabel || storyLabel->text == text)
        return;
    storyLabel->text = text;
    if (storyScrollView)
        storyScrollView->ResetPosition();
}
