#include "UIDebugList.h"

#include <algorithm>
#include <iterator>
#include <sstream>

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIDebugListCell);
COMPONENT(UIDebugList);

using Norwend::Zoz::UIUtility;

void UIDebugList::Show(std::vector<Row> rows) {
    all_ = std::move(rows);
    chosen.reset();
    Refresh(true);
}

static std::string LowerCase(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
    });
    return text;
}
void UIDebugList::Refresh(bool fromStart) {
    std::istringstream search(LowerCase(searchInput->Value()));
    const std::vector<std::string> words{std::istream_iterator<std::string>(search), {}};
    std::vector<Row> found;
    std::copy_if(all_.begin(), all_.end(), std::back_inserter(found), [&](const Row& row) {
        const std::string text = LowerCase(row.name) + ' ' + std::to_string(row.code);
        return std::all_of(words.begin(), words.end(),
                           [&](const std::string& word) { return text.find(word) != text.npos; });
    });
    UIUtility::SetLabelText(countLabel, std::to_string(found.size()));
    const auto draw = [this](UIDebugListCell& one, const Row& row) {
        one.nameLabel->text = row.name;
        one.codeLabel->text = std::to_string(row.code);
        UIUtility::SetActive(one.mark, chosen && chosen->code == row.code && chosen->name == row.name);
        one.onClick = {this, [this, row] {
                           chosen = row;
                           Refresh(false);
                           onChosen(row);
                       }};
    };
    rows_.Show(*table, cell, std::move(found), draw, fromStart);
}
