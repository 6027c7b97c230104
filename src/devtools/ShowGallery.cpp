#include "ShowGallery.h"

#include "GalleryWorld.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "masterdata/GuildFlagData.h"
#include "masterdata/IconData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/QuestRewardData.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Items.h"
#include "models/inventory/StackItemInventoryInfo.h"
#include "sound/SoundManager.h"
#include "ui/features/lottery/UILotteryResultItemCell.h"
#include "ui/features/quest/UIQuestOrderRewardCell.h"
#include "ui/features/war/UIWarBattleConfirmationBuffCell.h"
#include "ui/widgets/UIIcon.h"
#include "ui/widgets/UIItemDataIcon.h"

using namespace Norwend::Zoz;

COMPONENT(ShowGallery);

void ShowGallery::OnWake() {
    GalleryWorld::Require(*GetObject().GetParent());
    if (!SoundManager::GetInstance())
        GetScene().Root().AddChild("Sound").Add<SoundManager>();
}

void ShowGallery::OnFirstFrame() {
    std::size_t count = 0;
    for (const auto& flag : AllRows(Tables().GuildFlagTable))
        if (count < emblems.size())
            emblems[count++].Set(*flag->icon);
    constexpr std::uint64_t kItems[] = {8000000001, 5000000003, 2000000001, 60000000605};
    const auto item = [&](std::size_t i) { return ItemTableHelper::GetItemData(kItems[i % 4], true); };
    for (std::size_t i = 0; i < icons.size(); ++i) {
        icons[i].Setup(item(i));
        coins[i].Set(NorwendData::IconData{.type = 3, .code = i == 1 ? 13000u : 10000u});
    }
    for (std::size_t i = 0; i < rewards.size(); ++i)
        rewards[i].SetupWithReceiveCount(item(i), static_cast<std::uint32_t>(i * 5 + 1));
    for (std::size_t i = 0; i < shown.size(); ++i)
        shown[i].SetActive(true);
}

void ShowGallery::OnClickParts() {
    page->SetActive(false);
    parts->SetActive(true);
}

// Those of rewards, draws and wars, which several windows share.
void ShowGallery::OnClickCells() {
    page->SetActive(false);
    cells->SetActive(true);
    for (std::size_t i = 0; i < shownCells.size(); ++i)
        shownCells[i].SetActive(true);
    shownCells[0].Get<UIQuestOrderRewardCell>().Setup(NorwendData::QuestRewardData{.itemCode = 2000000001, .count = 12},
                                                      true);
    shownCells[1].Get<UIQuestOrderRewardCell>().Setup(Norwend::Models::StackItemInventoryInfo(41000000203, 1));
    shownCells[2].Get<UIQuestRewardCell>().Setup(8000000003, 2);
    shownCells[3].Get<UILotteryResultItemCell>().Setup(62600000002, 30, true, true);
    shownCells[4].Get<UILotteryResultItemCell>().Setup(1, 1, true, false);
    std::size_t next = 5;
    for (const auto& [code, levels] : Tables().PassiveSkillTable)
        if (next < shownCells.size()) {
            shownCells[next].Get<UIWarBattleConfirmationBuffCell>().Setup(&levels[0], next % 2 != 0);
            ++next;
        }
}

void ShowGallery::OnClickChest() {
    page->SetActive(false);
    steps->SetActive(true);
    chest->GetObject().SetActive(true);
    chest->Come();
}
void ShowGallery::OnClickBack() {
    chest->GetObject().SetActive(false);
    steps->SetActive(false);
    parts->SetActive(false);
    cells->SetActive(false);
    page->SetActive(true);
}

void ShowGallery::Open(UILotteryChest::Look look, std::uint64_t itemCode) {
    icon->Setup(ItemTableHelper::GetItemData(itemCode, true));
    chest->Open(look);
}
void ShowGallery::OnClickNext() {
    if (chest->IsPlaying())
        chest->Finish();
    else
        chest->Close();
}
