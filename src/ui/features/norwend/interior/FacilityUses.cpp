/*
 * Turns the kind and state of a facility into the buttons of its menu, and carries out the one
 * that is chosen. A table pairs effect types with a function to run and optional conditions; Of
 * picks the rows that fit a facility, SpriteFor names a button's picture, and Use checks for
 * waiting events and the row's own reason before it calls the function. TakeResult is for a
 * facility that has finished something: it finds out what is done and asks for it. Of hands out
 * pointers into the static table, so they stay valid however long a menu keeps them.
 */
#include "FacilityUses.h"

#include <algorithm>

#include "FacilityObjectData.h"
#include "UINorwendFacilityEdit.h"
#include "UINorwendFacilityObjectPartsInfo.h"
#include "core/GameTime.h"
#include "field/managers/AutoSearchManager.h"
#include "field/scene/FieldManager.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendFacilityData.h"
#include "masterdata/TextOf.h"
#include "models/anima/AnimaEnhanceModel.h"
#include "models/inventory/CharacterSorting.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/synthesis/SynthesisModel.h"
#include "protocol/enum_norwendfacility_effect_type.h"
#include "ui/features/anima/UIAnimaConverterRateSelectWindow.h"
#include "ui/features/character/CharacterWindow.h"
#include "ui/features/character/CharacterWindowLists.h"
#include "ui/features/character/UICharacterListWindow.h"
#include "ui/features/character/UITrainingSelectCharacterWindow.h"
#include "ui/features/conversion/UIItemSimpleConvertSelectWindow.h"
#include "ui/features/equipment/UIEquipmentLimitBreakWindow.h"
#include "ui/features/hud/UINorwendAlertDuvar.h"
#include "ui/features/inventory/UIInventoryWindowBase.h"
#include "ui/features/lottery/UILotteryListWindow.h"
#include "ui/features/map/UIExpandMap.h"
#include "ui/features/norwend/parts/UINorwendPartsSynthesisWindow.h"
#include "ui/features/shop/UIRecycleMonsterWindow.h"
#include "ui/features/shop/UIShopWindow.h"
#include "ui/features/smithing/UIEquipSmithingTopMenu.h"
#include "ui/features/story/UIBookShelfMainWindow.h"
#include "ui/features/story/UISoundPlayerWindow.h"
#include "ui/features/synthesis/UIEquipmentSynthesisWindow.h"
#include "ui/features/synthesis/UIItemSynthesisWindow.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/UIOverflowPopup.h"
#include "ui/windows/WayBack.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using namespace Norwend::Zoz;
using Norwend::GameTime;
using Facility = FacilityObjectData;
using Settings = GameSettingsHelper;
using Type = Norwend::Network::mission_protocol::enum_norwendfacility_effect_type;

// ---- What they lead to

static void OpenWorldMap(Facility&) {
    UIExpandMap::OpenWorldMap();
    // The other maps are called straight from the table; this one has a function of its own
    // because of this second step.
    FieldManager::ForceSelfMoveStop(true);
}
static void OpenMusic(Facility&) {
    UISoundPlayerWindow::OpenSoundPlayerWindow(UISoundPlayerWindow::OPEN_VIEW_MODE::ALBUM);
}
static void OpenSmithy(Facility&) {
    const auto& inventory = ItemInventoryModel::Get();
    // Being at the limit counts as full: with 200 pieces and a limit of 200 the popup opens in
    // place of the smithy, with 199 the smithy opens.
    if (inventory.EquipmentCount() >= inventory.EquipmentLimit())
        return UIOverflowPopup::CreateOverflowPopup(
            WindowManager::GetWindow(WindowIndex::NorwendFacilityEdit)->GetObject(),
            UIOverflowPopup::Type::EQUIP_CREATE);
    WindowManager::CreateAndOpen<UIEquipSmithingTopMenu>([](UIEquipSmithingTopMenu& menu) { menu.SetUp(true); });
}
// The page is a template argument because the table holds plain function pointers, which can't
// carry a captured value. Each page thus gets a function of its own, and what is passed has to be
// a constant, as the lambdas kShowEquipment and kShowSkills are.
template <auto ShowPage>
static void OpenCharacters(Facility&) {
    WindowManager::ShowCharacterWindow([](CharacterWindow& window) {
        window.lists->EnableLibrarySwitchButton(true);
        ShowPage(window);
    });
}
static void SpinRoulette(Facility& facility) {
    facility.PartsUI->StartDailyRoulette();
}
static void OpenShop(Facility&) {
    constexpr std::uint32_t kGuild = 40;  // a category of the shop
    UIShopWindow::OpenShopWindow(Settings::NorwendShopFacilityShopCode(), kGuild);
}
static void OpenRecycling(Facility& facility) {
    // WhyNoRecycling has let the player through before this runs, so he owns at least one monster
    // that isn't in training. If none is in this list, the filter must be hiding them, and it is
    // cleared before the window opens. An empty list counts as having none too.
    const auto passing = CharacterSorting::SortedCharacterInventoryInfoDic(InventorySortKey::Default, true,
                                                                           InventorySortType::RecycleMonster);
    if (std::none_of(passing.begin(), passing.end(), [](const auto& character) { return character->IsMonster; }))
        InventoryFilterModel::Get().Character.ClearFilterOnly();  // the player has some, and wants to see them
    UIRecycleMonsterWindow::Show(facility.MasterData);
}
static void OpenCoreShop(Facility&) {
    constexpr std::uint32_t kNorwendFacilities = 90;
    UIShopWindow::OpenShopWindow(Settings::NorwendCoreShopCode(), kNorwendFacilities);
}
static void OpenSynthesis(Facility&) {
    WindowManager::CreateAndOpen<UIItemSynthesisWindow>(
        [](UIItemSynthesisWindow& window) { window.SetupUpward(0, WindowIndex::NorwendFacilityEdit); });
}
static void OpenEquipmentSynthesis(Facility&) {
    WindowManager::CreateAndOpen<UIEquipmentSynthesisWindow>(
        [](UIEquipmentSynthesisWindow& window) { window.ClearAll(); });
}
static void OpenPartsSynthesis(Facility&) {
    WindowManager::CreateAndOpen<UINorwendPartsSynthesisWindow>(
        [](UINorwendPartsSynthesisWindow& window) { window.Setup(); });
}
static void OpenWeaponTraining(Facility&) {
    using LimitBreak = UIEquipmentLimitBreakWindow;
    WindowManager::CreateAndOpen<UICharacterListWindow>([](UICharacterListWindow& list) {
        // The setup of the second window gets its own copy of the shared pointer, so the character
        // stays alive until that window has been set up, whatever becomes of the list.
        const auto open = [](const Shared<CharacterInventoryInfo>& character) {
            WindowManager::CreateAndOpen<LimitBreak>(
                [character](LimitBreak& window) { window.Setup(character, LimitBreak::EquipmentTabType::Main, true); });
        };
        list.Setup({&list, open}, {.titleText = TextOf("DIC_EQUIP_LIMITBREAK_SELECT_CHARACTER_WINDOW_TITLE"),
                                   .facilityType = Type::weapon_training,
                                   .isShowPluralDuplicate = true,
                                   .isVisibleLevel = true});
    });
}
static void OpenTraining(Facility& facility) {
    // Serial and data are copied instead of keeping the facility by reference: the action on
    // closing runs long after this function has returned, when the facility's object may have been
    // made anew.
    WindowManager::CreateAndOpen<UITrainingSelectCharacterWindow>(
        [serial = facility.SerialCode, data = facility.MasterData](UITrainingSelectCharacterWindow& window) {
            window.SetUp(serial, data);
            window.ActionOnClose = WayBack::To({&window, [serial] {
                                                    using Editor = UINorwendFacilityEdit;
                                                    // The editor is looked up when the training window
                                                    // closes, not remembered from before. If it is gone
                                                    // by then, nothing is held again.
                                                    if (const auto editor = WindowManager::GetWindow<Editor>())
                                                        editor->HoldAgain(serial);
                                                }});
        });
}
static void OpenAnimaConverter(Facility& facility) {
    using Rates = UIAnimaConverterRateSelectWindow;
    WindowManager::CreateAndOpen<Rates>(
        [serial = facility.SerialCode, data = facility.MasterData](Rates& window) { window.Setup(serial, data); });
}
static void OpenExchange(Facility&) {
    WindowManager::CreateAndOpen<UIItemSimpleConvertSelectWindow>(
        [](UIItemSimpleConvertSelectWindow& window) { window.Setup(); });
}
// Category and tab are template arguments for the same reason as the page of OpenCharacters: the
// result must fit the plain pointer of a table row.
template <InventoryTab::Category category, InventoryTabType tab>
static void OpenInventory(Facility&) {
    UIInventoryWindowBase::ShowInventory(category, tab);
}
// Fits a function without arguments to the signature of the table. It is for rows that need
// nothing from the facility, and whatever the function returns is dropped.
template <auto function>
static void Call(Facility&) {
    function();
}

// ---- Why some can't be used

static const char* WhyNoRoulette(const Facility& facility) {
    // The roulette is locked for as long as the facility's time lies ahead. With a time of 12:00
    // it is locked at 11:59 and free from 12:00 on, because equal times don't count as later.
    return GameTime(facility.FacilityStruct().time) > GameTime::Now() ? "DIC_DAILY_ROULETTE_DIALOG_LOCKED" : nullptr;
}
static const char* WhyNoRecycling(const Facility&) {
    const auto beasts = ItemInventoryModel::Get().GetMonsters();
    // One monster outside training is enough. Without any monsters the search finds nothing, so
    // the player gets the same message as when they are all in training.
    const bool hasFree = std::any_of(beasts.begin(), beasts.end(), [](const auto& beast) {
        return !AutoTrainingModel::Get().IsCharacterInTrainingProgress(beast->Serial);
    });
    return hasFree ? nullptr : "DIC_RECYCLE_DIALOG_LOCKED_HAVE_NOT_MESSAGE";
}

// ---- All of them

static constexpr auto kShowEquipment = [](CharacterWindow& window) { window.ToggleToEquipmentInfoTab(false); };
static constexpr auto kShowSkills = [](CharacterWindow& window) { window.ToggleToSkillInfoTab(); };

// The order of the rows is the order of the buttons, and Of cuts off the end when there are too
// many, so moving a row down may make it vanish. One type may have several rows: world_map has
// four, recycle_anima three. What a row leaves out is null or false: no picture of its own from
// the settings, no level needed, no reason to refuse, and not offered while the facility works.
// The second row of anima_converter is the one that sets whileWorking, so the exchange can be used
// during a conversion.
static const FacilityUse kUses[] = {
    {Type::world_map, "DIC_NORWEND_FACILITY_BUTTON_NAME_WARP", "map", OpenWorldMap, nullptr, nullptr, nullptr, true},
    {Type::world_map, "DIC_NORWEND_FACILITY_BUTTON_NAME_DUNGEON", "cave", Call<UIExpandMap::OpenEliteDungeonMap>,
     Settings::NorwendFacilityWorldMapUseButton2Sprite, Settings::EnableEliteDungeonWarpLv, nullptr, true},
    {Type::world_map, "DIC_NORWEND_FACILITY_BUTTON_NAME_AUTO_PATROL", "wagon", Call<UIExpandMap::OpenForAutoPatrol>,
     Settings::NorwendFacilityWorldMapUseButton3Sprite, Settings::EnableAutopilotWarpLv, nullptr, true},
    {Type::world_map, "DIC_NORWEND_FACILITY_BUTTON_NAME_AUTO_SEARCH", "compass",
     Call<AutoSearchManager::RequestOpenDetailUI>, Settings::NorwendFacilityWorldMapUseButton4Sprite,
     Settings::EnableAutoSearchWarpLv, nullptr, true},
    {Type::norwendparts_warehouse, "", "crate",
     OpenInventory<InventoryTab::Category::Norwend, InventoryTabType::NorwendFacility>},
    {Type::product_equipment, "DIC_CMN_CREATE", "hammer", OpenSmithy},
    {Type::pull_lottery, "DIC_NORWEND_FACILITY_BUTTON_NAME_SUMMON", "wheel",
     Call<UILotteryListWindow::OpenLotteryList>},
    {.effectType = Type::daily_roulette,
     .textKey = "DIC_NORWEND_FACILITY_BUTTON_NAME_DAILY_ROULETTE",
     .thing = "wheel",
     .run = SpinRoulette,
     .reason = WhyNoRoulette},
    {Type::unlock_equipment_level, "DIC_NORWEND_FACILITY_BUTTON_NAME_EQUIPMENT", "sword",
     OpenCharacters<kShowEquipment>},
    {Type::unlock_skill_level, "DIC_NORWEND_FACILITY_BUTTON_NAME_SKILL", "book", OpenCharacters<kShowSkills>},
    {Type::auto_training, "DIC_NORWEND_FACILITY_BUTTON_NAME_LVUP", "people", OpenTraining},
    {Type::norwend_shop, "DIC_NORWEND_FACILITY_SORT_MENU_9", "stall", OpenShop},
    {.effectType = Type::recycle_monster,
     .textKey = "DIC_NORWEND_FACILITY_BUTTON_NAME_RECYCLE",
     .thing = "paw",
     .run = OpenRecycling,
     .reason = WhyNoRecycling},
    {Type::item_synthesis, "DIC_NORWEND_FACILITY_BUTTON_NAME_MERGE", "potion", OpenSynthesis},
    {Type::core, "DIC_NORWEND_FACILITY_BUTTON_NAME_CORE", "stall", OpenCoreShop},
    {Type::bookshelf, "DIC_NORWEND_FACILITY_BUTTON_NAME_BOOKSHELF", "bookshelf", Call<UIBookShelfMainWindow::OpenMain>},
    {Type::weapon_training, "DIC_EQUIP_LIMITBREAK_FACILITY_USE_BUTTON", "swords", OpenWeaponTraining},
    {Type::anima_converter, "DIC_NORWEND_FACILITY_BUTTON_NAME_CONVERT", "flame", OpenAnimaConverter},
    {Type::anima_converter, "DIC_NORWEND_FACILITY_BUTTON_NAME_REDUCTION", "cubes", OpenExchange,
     Settings::NorwendFacilityAnimaConvertUseButton2Sprite, nullptr, nullptr, false, true},
    {Type::accessory_factory, "DIC_NORWEND_FACILITY_BUTTON_NAME_ACCESSORY_ENHANCE", "ring",
     OpenInventory<InventoryTab::Category::Others, InventoryTabType::Accessory>},
    {Type::recycle_equipment, "DIC_NORWEND_FACILITY_BUTTON_NAME_EQUIPMENT_SYNTHESIS", "swords", OpenEquipmentSynthesis},
    {Type::recycle_norwendparts, "DIC_NORWEND_FACILITY_BUTTON_NAME_PARTS_SYNTHESIS", "cannon", OpenPartsSynthesis},
    {Type::sound_player, "DIC_NORWEND_FACILITY_BUTTON_NAME_SOUND_PLAYER", "horn", OpenMusic},
    {Type::anima_enhance_character, "DIC_ANIMAENHANCE_OPEN", "flame",
     Call<AnimaEnhanceModel::OpenAnimaEnhanceCharacterSelectWindow>},
    {Type::recycle_anima, "DIC_NORWEND_FACILITY_BUTTON_NAME_ANIMA_SYNTHESIS", "star",
     Call<SynthesisModel::OpenAnimaSynthesisWindowForLegend>},
    {Type::recycle_anima, "DIC_NORWEND_FACILITY_BUTTON_NAME_ANIMA_CONVERT", "flame",
     Call<SynthesisModel::OpenAnimaSynthesisWindowForNormal>, Settings::NorwendFacilityRecycleAnimaUseButton2Sprite},
    {Type::recycle_anima, "DIC_NORWEND_FACILITY_BUTTON_NAME_ANIMA_CONVERT2", "cubes",
     Call<SynthesisModel::OpenAnimaSynthesisWindowForConvert>, Settings::NorwendFacilityRecycleAnimaUseButton3Sprite},
};

std::vector<const FacilityUse*> FacilityUse::Of(const Facility& facility) {
    std::vector<const FacilityUse*> uses;
    // That a time is set is enough, even if it has passed already. A facility that is finished but
    // not yet taken over has no buttons; TakeResult deals with it.
    if (facility.EvolutionCompleteTime)
        return uses;
    const bool isWorking = facility.IsBusy();
    // A row must pass three tests: the kind, the work and the level. A busy anima_converter loses
    // its first row and keeps the exchange. Where fromLevel gives 10, a facility of level 9 lacks
    // the button and one of level 10 has it.
    for (const FacilityUse& use : kUses)
        if (facility.IsKind(use.effectType) && (use.whileWorking || !isWorking) &&
            (!use.fromLevel || facility.MasterData->level >= use.fromLevel()))
            uses.push_back(&use);
    // The smaller number is taken so that this can shorten the list but not lengthen it; a longer
    // one would be filled up with null pointers, which the menu would then follow. Four rows and a
    // maximum of three leave the first three.
    uses.resize(std::min<std::size_t>(uses.size(), Settings::NorwendFacilityUseButtonMaxNum()));
    return uses;
}

std::string FacilityUse::SpriteFor(const Facility& facility) const {
    // A row with a sprite function of its own doesn't fall back on the facility's icon. If its
    // setting is empty, the row's thing is used at once, so a second or third button doesn't end
    // up with the facility's general picture.
    const std::string wanted = sprite ? sprite() : facility.MasterData->useIconSpriteName.Str();
    return wanted.empty() ? thing : wanted;
}

void FacilityUse::Use(Facility& facility) const {
    // A waiting battle event holds up whatever the button does, other events just those rows that
    // take the player elsewhere. This comes before the reason, so he sees one notice and not two.
    if (UINorwendAlertDuvar::IsBattleEventStacked() || (isTravel && UINorwendAlertDuvar::IsEventStacked()))
        return UINorwendAlertDuvar::ShowWaitDuvar();
    // The reason is asked for at the tap, not when the menu is made. A roulette whose time has
    // come while the menu was open can therefore be spun without opening it again.
    if (const char* why = reason ? reason(facility) : nullptr)
        CommonDialogManager::Open_Ok(TextOf(why));
    else
        run(facility);
}

// True means that the tap was meant for something finished, not that the player has it already:
// the request may still be on its way, or have been put off. Select relies on this and opens no
// menu then.
bool FacilityUse::TakeResult(const Facility& facility) {
    const std::uint32_t serial = facility.SerialCode;
    // Without a time nothing is being built, and this is false. A time equal to now counts as
    // finished.
    const bool isBuilt = facility.EvolutionCompleteTime && GameTime(facility.EvolutionCompleteTime) <= GameTime::Now();
    const auto& smithing = EquipSmithingModel::Get().InProgress;
    // Training is looked up by the facility's serial, while smithing and conversion are each kept
    // as a single piece of work in their model.
    const auto training = AutoTrainingModel::Get().GetTrainingInProgressInfo(serial);
    const auto& conversion = AnimaConverterModel::Get().InProgressInfo;
    // Building up goes first: while its time is set, it alone decides, and finished smithing,
    // training or conversion isn't looked at. The others test that there is work at all before
    // they ask whether it is complete, since the progress may be null.
    const bool isDone = facility.EvolutionCompleteTime             ? isBuilt
                        : facility.IsKind(Type::product_equipment) ? smithing && smithing->IsComplete()
                        : facility.IsKind(Type::auto_training)
                            ? training && training->IsComplete()
                            : facility.IsKind(Type::anima_converter) && conversion && conversion->IsComplete();
    if (!isDone)
        return false;
    // During a battle event nothing is sent, so the result can be taken with a later tap. The
    // branches below keep the order in which isDone was found; the last needs no test, because the
    // converter is the one case left. The request for a finished building runs as a routine of the
    // window manager, as this static function has no object of its own to run it on.
    if (UINorwendAlertDuvar::IsBattleEventStacked())
        UINorwendAlertDuvar::ShowWaitDuvar();
    else if (isBuilt)
        WindowManager::GetInstance()->Start(
            TellIfRefused(InventoryRequests::SendCheckEvolutionRequest(facility.MasterData->code, serial)));
    else if (facility.IsKind(Type::product_equipment))
        EquipSmithingModel::Get().SendRequestGetEquipmentProduct(true);
    else if (facility.IsKind(Type::auto_training))
        AutoTrainingModel::Get().SendRequestTakeTrainingFacility(serial);
    else
        AnimaConverterModel::Get().OnSendAnimaConverterTake(serial);
    return true;
}
