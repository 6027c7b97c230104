#include "UILotteryTwoStep.h"

#include "UIBannerPicture.h"
#include "UILotteryOffer.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "masterdata/IconData.h"
#include "masterdata/LotteryData.h"
#include "masterdata/LotterySaleSettingData.h"
#include "masterdata/lookups/Shops.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ScrollPageController.h"
#include "ui/widgets/UIUtility.h"

COMPONENT(UILotteryTwoStepChildCell);
COMPONENT(UILotteryTwoStep);

using namespace Norwend::Zoz;

// ---- One of them

void UILotteryTwoStepChildCell::SetUp(const LotteryProductCategory::Lotteries& infos) {
    info_ = infos.front();
    const auto setting = LotteryTableHelper::GetLotterySaleSettingData(info_->code);
    webZodo_ = OrEmpty(setting).webZodo;
    nameLabel->text = (setting ? setting->name : info_->Data->name).Str();
    const auto& icons = OrEmpty(setting).icons2;
    lotteryIcon->Show(icons.empty() ? info_->Data->icon2 : &icons[0]);
    UIUtility::SetActive(*this, icons.empty() || icons[0].type != 0);  // one without a picture isn't on sale
    offer->onDraw = {this, [this](const Info& info) { OnTapPurchaseConfirm(info); }};
    offer->onPointShop = {this, [this](const Info& info) { OnTapPointShop(info); }};
    offer->SetUp(infos);
}
void UILotteryTwoStepChildCell::ShowButtons(bool areShown) {
    for (auto& object : buttonObjects)
        object.SetActive(areShown);
}

// ---- All of them

void UILotteryTwoStep::OnShown() {
    Follow(pages->OnUpdateSelectEffect, &UILotteryTwoStep::OnCenter);
    Follow(pages->scrollView->onDragStarted, &UILotteryTwoStep::OnDragStarted);
}

void UILotteryTwoStep::SetUp(const LotteryProductCategory& product) {
    UIUtility::DeleteObjects(activeCellList_);
    std::vector<SceneObject*> objects;
    for (const auto& infos : product.twoStepChildInfos) {
        auto& copy = *UIUtility::Instantiate(pages->centerSnap, childCell);
        UIUtility::SetActive(copy, true);
        static_cast<LotteryRequests&>(copy) = *this;
        copy.SetUp(infos);
        activeCellList_.emplace_back(copy);
        objects.push_back(&copy.GetObject());
    }
    pages->Initialize(objects);
    ShowButtonsOf(0);
}

void UILotteryTwoStep::OnCenter(int index) {
    ShowButtonsOf(static_cast<std::size_t>(index));
}
void UILotteryTwoStep::OnDragStarted() {
    SoundManager::OneShotSE(::Sound::SEID::Swipe);
    ShowButtonsOf(activeCellList_.size());
}
void UILotteryTwoStep::ShowButtonsOf(std::size_t index) {
    for (std::size_t i = 0; i < activeCellList_.size(); ++i)
        activeCellList_[i]->ShowButtons(i == index);
}
