#include "UIHonorInformationWindow.h"

#include "core/constants/SEID.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/TitleTableData.h"
#include "models/achievement/HonorTitleModel.h"
#include "models/login/UserInfoModel.h"
#include "ui/widgets/UIHonorCell.h"
#include "ui/widgets/UIUtility.h"

using namespace Norwend::Models;

COMPONENT(UIHonorColumn);
COMPONENT(UIHonorInformationWindow);

void UIHonorColumn::Init(std::uint64_t titleCode, bool isSelected, const Callback<>& onClick) {
    onClick_ = onClick;
    honorCell->Setup(titleCode);
    UIUtility::SetActive(selectMark, isSelected);
}

void UIHonorInformationWindow::OnShown() {
    PlaySE(Sound::SEID::WindowOpen);
    Follow(HonorTitleModel::Get().OnUpdateHonorTitleList, &UIHonorInformationWindow::OnTitles);
}

void UIHonorInformationWindow::Setup() {
    honorCell->Setup(0);
    OnClickHonorColumn(UserInfoModel::Get().HonorTitleCode);
    ShowTitles(true);
}
void UIHonorInformationWindow::ShowTitles(bool fromStart) {
    const auto draw = [this](UIHonorColumn& column, const Title& title) {
        column.Init(title->code, title->code == selectedHonorTitle_,
                    {this, [this, code = title->code] { OnClickHonorColumn(code); }});
    };
    rows_.Show(*honorColumnTable, honorInfoColumnBase, HonorTitleModel::Get().HonorTitleList, draw, fromStart);
}

void UIHonorInformationWindow::OnClickHonorColumn(std::uint64_t code) {
    selectedHonorTitle_ = code;
    honorCell->Setup(code);
    const auto title = Norwend::Zoz::DatabaseAsset::GetInstance().GetTitleHonorData(code);
    honorDescription->text = NorwendData::OrEmpty(title).description.Str();
    ShowTitles(false);
}
void UIHonorInformationWindow::OnClickDecideButton() {
    HonorTitleModel::Get().RequestEquip(selectedHonorTitle_);
    Close();
}
