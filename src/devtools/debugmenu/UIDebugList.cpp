/*
 * Filters the rows it is given by the words in the search field and draws those that match. Show,
 * Choose, PickFound, a touch and a changed search all go through Refresh, which builds found_ anew
 * from all_, so all_ is never narrowed itself. The picks live apart in picked_ and outlast both a
 * search and a change of rows by ShowKeepingPicked.
 */
#include "UIDebugList.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "core/ComponentExtensions.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIDebugListCell);
COMPONENT(UIDebugList);

using Norwend::Zoz::UIUtility;

// What was shown before its page got its size lies somewhere else.
void UIDebugList::OnShown() {
    ComponentExtensions::DelayNextFrame(*this, {this, [this] { Refresh(true); }});
}
void UIDebugList::Show(std::vector<Row> rows) {
    picked_.clear();
    ShowKeepingPicked(std::move(rows));
}
void UIDebugList::ShowKeepingPicked(std::vector<Row> rows) {
    all_ = std::move(rows);
    chosen.reset();
    Refresh(true);
}

void UIDebugList::ForgetSearch() {
    searchInput->SetValue("", false);
}
void UIDebugList::Choose(const Row& row) {
    chosen = row;
    Refresh(false);
}

// ---- Several at once

bool UIDebugList::IsPicked(const Row& row) const {
    return Contains(picked_, row);
}
void UIDebugList::Pick(const Row& row, bool isPicked) {
    // Erasing first keeps a row from being in picked_ twice; one that is picked again moves to the
    // end.
    std::erase(picked_, row);
    if (isPicked)
        picked_.push_back(row);
}
void UIDebugList::PickFound(bool isPicked) {
    for (const Row& row : found_)
        Pick(row, isPicked);
    Refresh(false);
}

// ---- What is found

static std::string LowerCase(std::string text) {
    // Changes A to Z only, 'A' (65) to 'a' (97), so the bytes of Japanese names stay whole.
    std::transform(text.begin(), text.end(), text.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    });
    return text;
}
void UIDebugList::Refresh(bool fromStart) {
    std::istringstream search(LowerCase(searchInput->Value()));
    // Splits at white space. Without words all_of is true for each row, and the whole list is
    // found.
    const std::vector<std::string> words{std::istream_iterator<std::string>(search), {}};
    found_.clear();
    std::copy_if(all_.begin(), all_.end(), std::back_inserter(found_), [&](const Row& row) {
        // Carp with code 7 becomes "carp 7", so "7 ar" finds it: the order of the words doesn't
        // matter, and parts of words will do.
        const std::string text = LowerCase(row.name) + ' ' + std::to_string(row.code);
        return std::all_of(words.begin(), words.end(),
                           [&](const std::string& word) { return text.find(word) != text.npos; });
    });
    UIUtility::SetLabelText(countLabel, std::to_string(found_.size()));
    const auto draw = [this](UIDebugListCell& one, const Row& row) {
        one.nameLabel->text = row.name;
        one.codeLabel->text = std::to_string(row.code);
        // An empty chosen equals no row, so nothing is marked after Show unless rows are picked.
        UIUtility::SetActive(one.mark, picksMany ? IsPicked(row) : chosen == row);
        one.onClick = {this, [this, row] {
                           chosen = row;
                           if (picksMany)
                               Pick(row, !IsPicked(row));
                           Refresh(false);
                           onChosen(row);
                       }};
    };
    rows_.Show(*table, cell, found_, draw, fromStart);
}
