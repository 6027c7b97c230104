/*
 * Adds up how many of the given items lie unreceived among the presents and shows the sum. The
 * count is made anew when SetUp changes the codes and when the model reports a change.
 */
#include "UIWaitingPresents.h"

#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/TextOf.h"
#include "models/mail/PresentModel.h"
#include "protocol/enum_present_status.h"
#include "protocol/mail_present_struct.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UIWaitingPresents);

using Norwend::Models::PresentModel;
using Norwend::Network::mission_protocol::enum_present_status;

void UIWaitingPresents::SetUp(std::vector<std::uint64_t> itemCodes) {
    itemCodes_ = std::move(itemCodes);
    Show();
}
void UIWaitingPresents::OnShown() {
    auto& presents = PresentModel::Get();
    Follow(presents.ReceivablePresentCountUpdate, &UIWaitingPresents::Show);
    Follow(presents.UpdatePresentBoxList, &UIWaitingPresents::Show);
    // Fewer entries than the known number means the list is incomplete; its arrival leads back to
    // Show.
    if (presents.PresentInfoDic.size() < presents.ReceivablePresentCount)
        presents.RequestReceivableList();  // until then only their number is known
}
void UIWaitingPresents::Show() {
    std::uint64_t count = 0;
    // Sums pieces, not presents: two unreceived ones of 3 and 5 give 8.
    for (const auto& [id, present] : PresentModel::Get().PresentInfoDic)
        if (Contains(itemCodes_, present->ItemCode) && present->Status == enum_present_status::unreceived)
            count += present->Count;
    UIUtility::SetActive(presentsLabel, count != 0);
    presentsLabel->text = FormatText(Norwend::Zoz::TextOf("DIC_ITEM_WAITS_UNDER_PRESENTS"), count);
}
