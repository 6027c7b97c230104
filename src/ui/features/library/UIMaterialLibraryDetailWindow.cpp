#include "UIMaterialLibraryDetailWindow.h"

#include "engine/ComponentType.h"
#include "masterdata/DataUtility.h"
#include "masterdata/lookups/Items.h"
#include "protocol/Enums.h"

COMPONENT(UIMaterialLibraryDetailWindow);

using Norwend::Zoz::DataUtility;
using Norwend::Zoz::ItemTableHelper;
using NorwendData::INorwendItemData;
using Token = Norwend::Network::mission_protocol::enum_item_code_token;

void UIMaterialLibraryDetailWindow::SetUpByStackItemId(std::uint64_t code, bool /*isAcquirable*/,
                                                       bool /*isEnableBottomButton*/) {
    if (const auto item = ItemTableHelper::GetStackItem(code))
        ShowWithPossession(*item);
}
void UIMaterialLibraryDetailWindow::SetupByAnimaData(const INorwendItemData& item) {
    if (DataUtility::ToCodeToken(item.Code) == Token::anima)
        ShowWithPossession(item);
}
void UIMaterialLibraryDetailWindow::SetupByAnima2Data(const INorwendItemData& item) {
    if (DataUtility::ToCodeToken(item.Code) == Token::anima2)
        ShowWithPossession(item);
}
