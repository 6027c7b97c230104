#include "UIGuildDetailedSearchWindow.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/StringParseHelper.h"
#include "models/guild/GuildModel.h"
#include "protocol/guild_search_detail_struct.h"
#include "ui/widgets/UIOptionSettingToggleGroup.h"

COMPONENT(UIGuildDetailedSearchWindow);

using namespace Norwend::Zoz;

void UIGuildDetailedSearchWindow::Open() {
    WindowBase::Open();
    confirmed_.resize(choices.size(), kAny);
    for (std::size_t i = 0; i < choices.size(); ++i)
        choices[i].SetValue(confirmed_[i]);
}
void UIGuildDetailedSearchWindow::OnClickOk() {
    for (std::size_t i = 0; i < choices.size(); ++i)
        confirmed_[i] = choices[i].Value();
    const auto numberIn = [](const Bound<InputField>& input) {
        return ParseNumber<std::uint32_t>(input->Value()).value_or(0);
    };
    const auto wish = [this](std::size_t i) { return static_cast<std::uint32_t>(std::max(confirmed_[i], 0)); };
    Norwend::Models::GuildModel::Search({{numberIn(LevelMinInput), numberIn(LevelMaxInput)},
                                         {numberIn(MemberNumMinInput), numberIn(MemberNumMaxInput)},
                                         wish(0),
                                         wish(1)});
    Close();
}
void UIGuildDetailedSearchWindow::OnClickCancel() {
    Close();
}
