#include "UIGuildItemSupportResultWindow.h"

#include "UIGuildMember.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/guild/GuildModel.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIGuildItemSupportResultWindow);

using namespace Norwend::Zoz;

// A player asks for one thing at a time, so all gifts are of the same.
void UIGuildItemSupportResultWindow::Open() {
    WindowBase::Open();
    uiGuildMember->Setup(UIGuildMemberCell::CellType::ItemSupportResult);
    const auto& gifts = Norwend::Models::GuildModel::Get().GuildItemRequestHistoryInfoList;
    UIUtility::SetActive(uiIcon, !gifts.empty());
    messageLabel->text = "";
    if (gifts.empty())
        return;
    std::uint32_t count = 0;
    for (const auto& gift : gifts)
        count += gift.Count;
    const auto item = ItemTableHelper::GetItemData(gifts.front().ItemCode, true);
    messageLabel->text = FormatText(TextOf("DIC_GUILD_ITEM_RESULT_MESSAGE"), item.Name.Str());
    uiIcon->SetupWithReceiveCount(item, count);
}
