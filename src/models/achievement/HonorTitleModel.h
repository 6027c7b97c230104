#pragma once
#include "masterdata/Records.h"
#include "models/login/UserFlagModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"

namespace Norwend::Models {

// The titles that the player may wear, "no title" first.
class HonorTitleModel : public Model<HonorTitleModel> {
public:
    HonorTitleModel() { On(&DispatcherClient::A2C_response_title_equip, &HonorTitleModel::OnEquipped); }
    std::vector<Ptr<const NorwendData::TitleTableData>> HonorTitleList;
    Event<> OnUpdateHonorTitleList;

    void InitializeData();
    static bool IsOpened(const NorwendData::TitleTableData& title);
    void RequestEquip(std::uint64_t code) {  // 0: none
        Send([=](SenderClient& sender) { sender.C2A_request_title_equip(code); });
    }

private:
    void OnEquipped(std::uint32_t result, std::uint64_t code);
    void OnUpdateFlags(UserFlagCategory&);
    void SetupTitleList();
    std::string noTitleName_;
    NorwendData::TitleTableData noTitle_;
};

}  // namespace Norwend::Models
