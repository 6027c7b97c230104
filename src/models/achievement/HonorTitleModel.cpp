/*
 * Lists the titles whose flag is set for the player and keeps that list current. InitializeData
 * subscribes to the flag category, and each update rebuilds the whole list before listeners are
 * told. Wearing a title goes through the server, and UserInfoModel changes only once the answer is
 * not a refusal.
 */
#include "HonorTitleModel.h"

#include "core/constants/UserFlagKey.h"
#include "masterdata/Rows.h"
#include "masterdata/StringTableHelper.h"
#include "models/ResultTexts.h"
#include "models/login/UserInfoModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

HonorTitleModel::HonorTitleModel() {
    On(&DispatcherClient::A2C_response_title_equip, &HonorTitleModel::OnEquipped);
}

bool HonorTitleModel::IsOpened(const NorwendData::TitleTableData& title) {
    return UserFlagModel::GetCategory(UserFlagKey::CategoryHonorTitle)
        ->GetFlag(title.flagIndex, static_cast<std::uint32_t>(title.flagBitCount));
}

void HonorTitleModel::InitializeData() {
    auto& onUpdate = UserFlagModel::GetCategory(UserFlagKey::CategoryHonorTitle)->OnUpdateFlags;
    onUpdate.Add(this, &HonorTitleModel::OnUpdateFlags);
    // Called directly and not through OnUpdateFlags, so the first fill raises no event.
    SetupTitleList();
}

void HonorTitleModel::SetupTitleList() {
    noTitleName_ = Zoz::StringTableHelper::Get("DIC_CMN_TITLE_NONE");
    noTitle_.name = noTitleName_;
    // Assigning drops the old entries, so a rebuild makes no duplicates. The first entry points at
    // a member and is valid only as long as this model is.
    HonorTitleList = {&noTitle_};
    for (const auto& [code, title] : Zoz::Tables().TitleTable)
        if (title && IsOpened(*title))
            HonorTitleList.push_back(title);
}

void HonorTitleModel::OnUpdateFlags() {
    SetupTitleList();
    OnUpdateHonorTitleList.Raise();
}

void HonorTitleModel::RequestEquip(std::uint64_t code) {
    Send([=](SenderClient& sender) { sender.C2A_request_title_equip(code); });
}

void HonorTitleModel::OnEquipped(std::uint32_t result, std::uint64_t code) {
    if (TellRefusal(result))
        return;
    UserInfoModel::Get().HonorTitleCode = code;
    OnUpdateHonorTitleList.Raise();
}

}  // namespace Norwend::Models
