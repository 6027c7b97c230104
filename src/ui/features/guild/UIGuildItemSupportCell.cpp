#include "UIGuildItemSupportCell.h"

#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/GuildItemRequestData.h"
#include "ui/widgets/UIItemDataIcon.h"

COMPONENT(UIGuildItemSupportCell);

void UIGuildItemSupportCell::Setup(const GuildItemSupportData& data) {
    itemCode_ = data.ItemData.Code;
    const std::uint32_t most = NorwendData::OrEmpty(data.RequestData).maxRequest;
    characterIcon->SetupWithReceiveCount(data.ItemData, most);
    nameLabel->text = data.ItemData.Name.Str();
    disabledMask->SetActive(!most);
    lockedSprite->SetActive(!data.IsUnlocked);
}
void UIGuildItemSupportCell::OnTapIcon() {
    const GuildItemSupportData data(itemCode_);
    if (const std::uint32_t most = NorwendData::OrEmpty(data.RequestData).maxRequest)
        data.Ask(most);
}
