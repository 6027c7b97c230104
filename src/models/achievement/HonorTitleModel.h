#pragma once
#include "masterdata/TitleTableData.h"
#include "models/login/UserFlagModel.h"

namespace Norwend::Models {

// The titles that the player may wear, "no title" first.
class HonorTitleModel : public Model<HonorTitleModel> {
public:
    HonorTitleModel();
    std::vector<Ptr<const NorwendData::TitleTableData>> HonorTitleList;
    Event<> OnUpdateHonorTitleList;  // or another one is worn

    void InitializeData();
    static bool IsOpened(const NorwendData::TitleTableData& title);
    void RequestEquip(std::uint64_t code);  // 0: none

private:
    void OnEquipped(std::uint32_t result, std::uint64_t code);
    void OnUpdateFlags();
    void SetupTitleList();
    std::string noTitleName_;
    NorwendData::TitleTableData noTitle_;
};

}  // namespace Norwend::Models
