#include "UIGuildItemSupportSearchWindow.h"

#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "models/anima/AnimaInventoryInfo.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/stack_item_struct.h"

COMPONENT(UIGuildItemSupportSearchWindow);

using namespace Norwend::Models;

void UIGuildItemSupportSearchWindow::Open() {
    WindowBase::Open();
    searchInput->SetValue("");
    UpdateCell({});
}
void UIGuildItemSupportSearchWindow::OnClickSearchButton() {
    auto found = GuildItemSupportData::All();
    std::erase_if(found, [name = searchInput->Value()](const GuildItemSupportData& data) {
        return data.ItemData.Name.Str().find(name) == std::string::npos;
    });
    UpdateCell(found);
}

// What the player has of it, also when that is nothing.
static UIInventoryCellBase::ItemInfo OwnedOf(std::uint64_t itemCode) {
    using Token = Norwend::Network::mission_protocol::enum_item_code_token;
    const auto& owned = ItemInventoryModel::Get();
    if (Norwend::Zoz::DataUtility::ToCodeToken(itemCode) == Token::anima) {
        const auto anima = owned.GetAnimaInfo(itemCode);
        return anima ? anima
                     : Shared<AnimaInventoryInfo>::Make(Norwend::Network::mission_protocol::stack_item_struct{itemCode},
                                                        AnimaInventoryInfo::eType::Anima);
    }
    const auto* item = owned.StackItemInventoryInfoDic.Find(itemCode);
    return item ? *item : Shared<StackItemInventoryInfo>::Make(itemCode, 0u);
}
void UIGuildItemSupportSearchWindow::UpdateCell(const std::vector<GuildItemSupportData>& found) {
    searchItemEmptyLabel->SetActive(found.empty());
    rows_.Show(
        *tableView, InventoryCellTemplate, found,
        [this](UIInventoryItemCell& cell, const GuildItemSupportData& data) {
            cell.Initialize(OwnedOf(data.ItemData.Code));
            cell.SetGuildItemSupportMode(data.MaxItemRequest(), data.IsUnlocked,
                                         {this, [data] { data.Ask(data.MaxItemRequest()); }});
        },
        true);
}
