#include "ShowGallery.h"

#include "GalleryWorld.h"
#include "engine/ComponentType.h"
#include "engine/Scene.h"
#include "masterdata/Records.h"
#include "masterdata/Rows.h"
#include "masterdata/lookups/Items.h"
#include "sound/SoundManager.h"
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
