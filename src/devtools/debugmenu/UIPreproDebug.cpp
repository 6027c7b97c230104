/*
 * Runs the developers' window: a tab for each entry of pageItems and one page open at a time.
 * OnWake makes the tabs and picks the page to start with from the saved name, and OnShown opens
 * it. OpenPage makes a page when it is first needed and keeps it for later, until a database
 * update makes ForgetPages delete them all. An entry's position in pageItems is also its index in
 * tabs_ and pages_.
 */
#include "UIPreproDebug.h"

#include "UIDebugPageBase.h"
#include "core/settings/MyPlayerPrefs.h"
#include "devtools/GalleryWorld.h"
#include "engine/Box.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/DatabaseAsset.h"
#include "masterdata/Rows.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/DefaultTemplates.h"

COMPONENT(UIPreproDebugTab);
COMPONENT(UIPreproDebug);

// Turns 0 to 255 into the engine's 0 to 1, fully opaque: 255 becomes 1, and 0 stays 0.
static constexpr Color Rgb(int red, int green, int blue) {
    return {static_cast<float>(red) / 255, static_cast<float>(green) / 255, static_cast<float>(blue) / 255, 1};
}
// Changing a ButtonName makes the page remembered under the old one unknown, and the window then
// starts with the first entry. The number of entries has to match kPages: with fewer, the array
// would end in entries with null names.
const std::array<UIPreproDebug::PageItem, UIPreproDebug::kPages> UIPreproDebug::pageItems{{
    {"Area", "UI/PreproDebug/UIDebugMoveArea", Rgb(246, 255, 216)},
    {"Default", "UI/PreproDebug/UIDebugDefault"},
    {"EventScene", "UI/PreproDebug/UIDebugEventScene", Rgb(126, 255, 143)},
    {"Tutorial", "UI/PreproDebug/UIDebugTutorial"},
    {"Drama", "UI/PreproDebug/UIDebugDrama", Rgb(255, 181, 134)},
    {"物語", "UI/PreproDebug/UIDebugCharacterStory", Rgb(0, 255, 255)},
    {"Flag", "UI/PreproDebug/UIDebugUserFlagMonitor"},
    {"QuestList", "UI/PreproDebug/UIDebugQuestStatusList"},
    {"Effect", "UI/PreproDebug/UIDebugEffect"},
    {"Features", "UI/PreproDebug/FeatureGallery"},
    {"Sound", "UI/PreproDebug/UIDebugSound"},
    {"Config", "UI/PreproDebug/UIDebugConfig"},
    {"AddStone", "UI/PreproDebug/UIDebugAddStone"},
    {"Evolution", "UI/PreproDebug/UIDebugEvolution"},
    {"ZuzeRevova", "UI/PreproDebug/UIDebugGrowShpira"},
    {"Raid", "UI/PreproDebug/UIDebugRaid", Rgb(239, 143, 255)},
    {"Cutscene", "UI/PreproDebug/UIDebugCutscene", Rgb(118, 255, 210)},
    {"LimitBreak", "UI/PreproDebug/UIDebugLimitBreak"},
    {"ガチャ(Lottery)", "UI/PreproDebug/UIDebugLottery"},
    {"MoveSpeed", "UI/PreproDebug/UIDebugMoveSpeed"},
    {"AddItem", "UI/PreproDebug/UIDebugAddItem", Rgb(255, 243, 143)},
    {"NorwendParts", "UI/PreproDebug/UIDebugNorwendParts"},
    {"CharaItem", "UI/PreproDebug/UIDebugAddCharaItem"},
    {"Costume", "UI/PreproDebug/UIDebugCostume"},
    {"NpcColosseum", "UI/PreproDebug/UIDebugNpcColosseum"},
    {"Chara(Passive)", "UI/PreproDebug/UIDebugAddCharaFromPassive"},
    {"DuelReplay", "UI/PreproDebug/UIDebugDuelReplay"},
    {"釣り", "UI/PreproDebug/UIDebugFish", Rgb(0, 0, 255)},
    {"図鑑イベント", "UI/PreproDebug/UIDebugEventEnemyLibrary"},
    {"端末依存", "UI/PreproDebug/UIDebugPrefs"},
    {"BP", "UI/PreproDebug/UIDebugBP"},
    {"その他(Others)", "UI/PreproDebug/UIDebugOthers"},
    {"Fx", "UI/PreproDebug/UIDebugEffectSystemInfo"},
}};

void UIPreproDebug::OnWake() {
    const std::string last = MyPlayerPrefs::GetString(PrevDisplayPageNameKey, DefaultInitPageName);
    for (std::size_t i = 0; i < pageItems.size(); ++i) {
        const PageItem& item = pageItems[i];
        auto& tab = *UIUtility::Instantiate(tabsTable, tabButtonBase);
        tab.GetObject().name = FormatText("Button({0:00})", i);
        tab.GetObject().SetActive(true);
        tab.label->text = item.ButtonName;
        tab.button->SetDefaultColor(item.ButtonColor);
        // Dark tabs get white text. Blue isn't counted, as it adds little brightness: Rgb(0, 0,
        // 255) sums to 0 and gets white, Rgb(0, 255, 255) sums to 1 and keeps its colour.
        if (item.ButtonColor.r + item.ButtonColor.g < 0.5f)
            tab.label->color = Color::White();
        // Holding a reference to the item is fine, since pageItems is static and outlives the
        // tabs.
        tab.button->onClick.Set(this, [this, &item] { OpenPage(item); });
        tabs_[i] = tab;
        // The first entry is taken in any case and replaced when the saved name turns up, so
        // currentItem_ is never null after the loop, even if that name no longer exists.
        if (!currentItem_ || item.ButtonName == last)
            currentItem_ = &item;
    }
    UIUtility::SetActive(cover, false);
    Norwend::Zoz::DatabaseAsset::OnDatabaseUpdated().Add(this, &UIPreproDebug::ForgetPages);
}
// The next OpenPage makes the page again, with lists from the new tables.
void UIPreproDebug::ForgetPages() {
    for (auto& page : pages_)
        UIUtility::DeleteObject(page);
}

void UIPreproDebug::OnShown() {
    WindowBase::OnShown();
    // Pages fill their lists from the tables, so these have to be loaded before one is opened.
    if (Norwend::Zoz::Tables().BlockTable.size() == 0)
        GalleryWorld::LoadTables(true);  // nobody has chosen a world yet
    OpenPage(*currentItem_);
}

void UIPreproDebug::OpenPage(const PageItem& item) {
    if (currentPage)
        currentPage->Close();
    // Works for elements of pageItems itself, not for a copy of one, as the index is the distance
    // from its start: "Tutorial" gives 3.
    const auto index = static_cast<std::size_t>(&item - pageItems.data());
    auto& page = pages_[index];
    if (!page)
        page = MakeBuiltIn<UIDebugPageBase>(*pageRoot, item.TemplatePath + std::string(".prefab"), false);
    currentPage = page;
    // Remembered here for the next OnShown, and by name in the preferences for the next start.
    currentItem_ = &item;
    MyPlayerPrefs::SetString(PrevDisplayPageNameKey, item.ButtonName);
    for (std::size_t i = 0; i < tabs_.size(); ++i)
        UIUtility::SetActive(tabs_[i]->mark, i == index);
    page->Open(*this);
}

void UIPreproDebug::Cover(const std::string& text) {
    coverLabel->text = text;
    UIUtility::SetActive(cover, !text.empty());
}
bool UIPreproDebug::IsCovered() const {
    return cover->IsActive();
}
// While the cover is up the window stays open, so the work it announces isn't cut off by closing.
void UIPreproDebug::OnClickClose() {
    if (!IsCovered())
        Close();
}
