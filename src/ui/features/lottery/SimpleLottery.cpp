#include "SimpleLottery.h"

#include "core/NetworkManager.h"
#include "core/assets/ResourcesManager.h"
#include "devtools/debugmenu/FeatureGallery.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/AmountText.h"
#include "engine/ComponentType.h"
#include "engine/Interface.h"
#include "engine/Label.h"
#include "engine/Until.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PersonTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "models/character/JoiningCharacter.h"
#include "protocol/DispatcherClient.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

COMPONENT(UISimpleLotteryWindow);
COMPONENT(SimpleLotteryResult);
COMPONENT(UISimpleLotteryItemCell);
COMPONENT(UISimpleLotteryItemWindow);

using namespace Norwend::Zoz;

static const FeatureGallery::Row kSimpleLottery{"Simple lottery",
                                                [] { WindowManager::CreateAndOpen(WindowIndex::SimpleLotteryWindow); }};

// ---- The draw

void UISimpleLotteryWindow::OnShown() {
    WindowBase::OnShown();
    if (!NetworkManager::ExistReceiver())
        return;
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.A2C_response_pull_lottery, &UISimpleLotteryWindow::OnRecvResponcePullLottery);
    Follow(receiver.A2C_lottery_result, &UISimpleLotteryWindow::OnRecvLotteryResult);
}
// The server draws by itself: nobody asks for it.
void UISimpleLotteryWindow::OnClickButton() {
    CommonDialogManager::Open_OkCancel(TextOf("DIC_SIMPLE_LOTTERY_DIALOG_CONFIRM"), {}, {});
}
void UISimpleLotteryWindow::OnRecvResponcePullLottery() {
    CommonDialogManager::Open_Ok(TextOf("DIC_SIMPLE_LOTTERY_DIALOG_NG"));
}
void UISimpleLotteryWindow::OnRecvLotteryResult(std::uint32_t, std::uint32_t, const Results& results) {
    ResourcesManager::GetInstance().DataLoad(
        ResourceID::SimpleLotteryResult,
        {this, [=, this](Shared<Prefab> prefab) {
             if (!prefab || !IsOpen())
                 return;
             prefab->Make(*GetObject().GetParent()).Get<SimpleLotteryResult>().Play(results);
             Close();
         }});
}
void UISimpleLotteryWindow::OnClickClose() {
    Close();
    ClearAction();
}

// ---- The chest

void SimpleLotteryResult::OnShown() {
    Follow(Interface::onTap, &SimpleLotteryResult::OnTap);
}
void SimpleLotteryResult::Play(const UISimpleLotteryWindow::Results& results) {
    Start(Show(results));
}
Routine SimpleLotteryResult::Show(UISimpleLotteryWindow::Results results) {
    chest->Come();
    isTreasureBoxOpen_ = false;
    co_await Until([this] { return isTreasureBoxOpen_; });
    chest->Open(UILotteryChest::Look::Plain);
    co_await Seconds(1);
    const WindowManager::WindowAction<UISimpleLotteryItemWindow> tell = [results](UISimpleLotteryItemWindow& window) {
        window.Init(results);
    };
    WindowManager::CreateAndOpen<UISimpleLotteryItemWindow>(tell);
    co_await WindowManager::UntilClosed(WindowIndex::SimpleLotteryItemWindow);
    WindowManager::CreateAndOpen(WindowIndex::SimpleLotteryWindow);
    DeleteThisObject();
}

// ---- What was in it

void UISimpleLotteryItemWindow::Init(const UISimpleLotteryWindow::Results& results) {
    for (std::size_t i = 0; i < itemCellList.size(); ++i) {
        auto& cell = itemCellList[i];
        const auto item =
            i < results.size() ? ItemTableHelper::GetItemData(results[i].code, true) : NorwendData::INorwendItemData();
        UIUtility::SetActive(cell, static_cast<bool>(item));
        if (!item)
            continue;
        cell.itemIcon->Set(item.Icon);
        cell.itemName->text = item.Name.Str();
        cell.itemNum->text = AmountText(results[i].count);
        if (const auto character = item.As<NorwendData::CharacterData>())
            RealTimeTalkManager::Request(static_cast<std::uint32_t>(Norwend::Models::TalkKind::Lottery),
                                         OrEmpty(character->personData).series, false);
    }
}
void UISimpleLotteryItemWindow::OnClickClose() {
    Close();
    ClearAction();
}
