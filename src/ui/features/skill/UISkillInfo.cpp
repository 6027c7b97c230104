/*
 * Builds the list of a character's skills and opens the windows that its cells lead to. SetUp
 * copies the character, makes a cell for each skill it has and, in the collection, adds the locked
 * ones. Skills lent by equipment are laid over the character's own when the containers are made,
 * and CreateCell asks for them again to choose the kind of cell. The taps and the server's replies
 * rely on the copied character, so SetUp has to come first. A raised level redraws the matching
 * cells without building the list anew.
 */
#include "UISkillInfo.h"

#include <algorithm>

#include "LentSkill.h"
#include "UISkillDetailWindow.h"
#include "UISkillInfoCell.h"
#include "UISkillUpgradeWindow.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/Grid.h"
#include "engine/ScrollView.h"
#include "masterdata/GENDER.h"
#include "masterdata/ItemData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/SkillData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Items.h"
#include "masterdata/lookups/Skills.h"
#include "protocol/DispatcherClient.h"
#include "sound/SoundManager.h"
#include "ui/widgets/ListPlace.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/CommonDialogManager.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Zoz;

COMPONENT(UISkillInfo);

// ---- What a character can do

UISkillInfo::SkillSet UISkillInfo::SkillSetOf(const NorwendData::CharacterData::Skill& skill) {
    // Copies the master data's skills into the inventory's type, so that owned and still locked
    // skills go through the same GetSkillContainerList.
    return {skill.defaultSkillCode,
            {skill.activeSkillCodeList.begin(), skill.activeSkillCodeList.end()},
            {skill.passiveSkillCodeList.begin(), skill.passiveSkillCodeList.end()}};
}

std::vector<SkillContainer> UISkillInfo::GetSkillContainerList(const Character& characterInfo, const SkillSet& skills) {
    std::uint64_t normal = 0, active = 0;
    std::vector<std::uint64_t> passive(skills.passiveSkillCodeList.size());
    // Gathers what is lent by place before the list is made; 0 means that nothing is lent there.
    // If two lend to the same normal or active place, the later one stays. A passive index outside
    // the character's own list is dropped: with 3 places, index 3 is ignored.
    for (const auto& lent : LentSkill::Of(characterInfo))
        if (lent.place == LentSkill::Place::Normal)
            normal = lent.code;
        else if (lent.place == LentSkill::Place::Active)
            active = lent.code;
        else if (lent.index < passive.size())
            passive[lent.index] = lent.code;

    std::vector<SkillContainer> list;
    for (const std::uint64_t code : OrEmpty(characterInfo.Data).characteristicCodeList)
        list.push_back({.code = code, .ancientSkill = true});
    // A normal skill is marked as active too. Code that tells the two apart has to look at
    // normalSkill first.
    if (skills.defaultSkillCode)
        list.push_back({.code = SkillCode::overrideSkillCode(skills.defaultSkillCode, normal),
                        .normalSkill = true,
                        .activeSkill = true});
    // The exchange happens only for a code that is there. With codes 0, A, B the empty place is
    // skipped, A takes the lent code and B gets 0.
    for (const std::uint64_t code : skills.activeSkillCodeList)
        if (code)  // what is lent stands for the first one alone, as in battle
            list.push_back({.code = SkillCode::overrideSkillCode(code, std::exchange(active, 0)), .activeSkill = true});
    int place = 0;  // among those that there are
    const auto& enhanced = characterInfo.AnimaEnhancedPassiveSkillIndexList;
    // The enhanced list names places counted from 1, once for each enhancement, and empty places
    // are not counted. If the first of three places gives no code and the list is 2, 2, 1, the
    // second skill has place 1 and one enhancement, the third has place 2 and two.
    for (std::size_t i = 0; i < passive.size(); ++i)
        if (const auto code = SkillCode::overrideSkillCode(skills.passiveSkillCodeList[i], passive[i]))
            list.push_back(
                {.code = code,
                 .animaEnhancedTimes = static_cast<int>(std::count(enhanced.begin(), enhanced.end(), ++place)),
                 .passiveSkill = true});
    return list;
}

std::vector<SkillContainer> UISkillInfo::GetSkillContainerList(const Character& characterInfo) {
    // A character without a skill set gets an empty one, which leaves only its ancient skills in
    // the list.
    return GetSkillContainerList(characterInfo, characterInfo.Skill ? *characterInfo.Skill : SkillSet());
}

// What it may still learn: each skill once, whatever its level.
std::vector<SkillContainer> UISkillInfo::LockedSkills(const std::vector<SkillContainer>& owned) const {
    std::vector<SkillContainer> locked;
    // Two skills count as the same if they are of the same kind and IsAdvanceSkill links their
    // codes. The kind is compared too, as active and passive codes belong to separate tables.
    const auto isIn = [](const std::vector<SkillContainer>& list, const SkillContainer& skill) {
        return std::any_of(list.begin(), list.end(), [&](const SkillContainer& known) {
            return known.activeSkill == skill.activeSkill && SkillCode::IsAdvanceSkill(known.code, skill.code);
        });
    };
    const auto skills = OrEmpty(characterInfo_->Data).skill;
    for (auto& container : GetSkillContainerList(*characterInfo_, SkillSetOf(OrEmpty(skills))))
        if (!isIn(owned, container) && !isIn(locked, container)) {
            // Done after the comparisons, because it may change the code that they use.
            SetOpenedHighRankSkillCode(*characterInfo_, container);
            locked.push_back(container);
        }
    return locked;
}

// The skills that the character's best equipment would lend here.
void UISkillInfo::SetOpenedHighRankSkillCode(const Character& characterInfo, SkillContainer& container) {
    const auto& data = OrEmpty(characterInfo.Data);
    const auto& items = ItemTableHelper::GetCharacterEquippableItems(data.baseCharacterCode);
    // Passive and ancient skills lack activeSkill and leave here with their rank codes untouched.
    // Normal skills have it and go on.
    if (!container.activeSkill || items.empty())
        return;
    if (data.gender == NorwendData::GENDER::FEMALE)
        container.code = DataUtility::ConvertToMaleSkillCode(data.code, container.code);
    // Takes the first item of the given rarity that lends a skill of this kind. An item of that
    // rarity whose code is 0 is passed over and the search goes on; the result is 0 if none is
    // left.
    const auto lentBy = [&](int rarity) -> std::uint64_t {
        for (const auto& item : items)
            if (const auto lent = container.normalSkill ? item->equipNormalSkillId : item->equipActiveSkillId;
                lent && item->rarity == rarity)
                return lent;
        return 0;
    };
    container.codeRank5 = lentBy(5);
    container.codeRank6 = lentBy(6);
}

// ---- The list

void UISkillInfo::OnWake() {
    skillInfoScroll->onDragStarted.Add(this, &UISkillInfo::OnDragStarted);
}
void UISkillInfo::OnDragStarted() {
    SoundManager::OneShotSE(Sound::SEID::Swipe);
}

void UISkillInfo::SetUp(const Character& characterInfo, bool canUpgrade, bool isLibrary, bool isOperability) {
    // A copy, so that later changes in the inventory don't alter the character behind the list.
    // LockedSkills and CreateCell below read it, so it must be set before them.
    characterInfo_ = characterInfo.Clone();
    canUpgrade_ = canUpgrade;
    isLibrary_ = isLibrary;
    isOperability_ = isOperability;
    // Clears the cells of an earlier call, which would otherwise stay in the table beside the new
    // ones.
    UIUtility::DeleteObjects(skillInfoCells_);
    const auto owned = GetSkillContainerList(characterInfo);
    for (const auto& container : owned)
        CreateCell(container, false);
    if (isLibrary)
        for (const auto& container : LockedSkills(owned))
            CreateCell(container, true);
    // Lays out the finished cells before the scroll position is set, which depends on their
    // places.
    skillInfoTable->Reposition();
    ListPlace::StartUnlessSeen(*skillInfoScroll,
                               ListOf(characterInfo.Serial, OrEmpty(characterInfo.Data).baseCharacterCode));
    const auto& skills = characterInfo.Skill;
    // Applies when there is no skill set, or one with neither a normal skill nor an active list.
    // Passive skills alone don't prevent it.
    if (!skills || (!skills->defaultSkillCode && skills->activeSkillCodeList.empty()))
        ForceUnlockSkills();
    // Raised last, so that listeners receive the cells in their final state.
    OnSetUpComplete.Raise(skillInfoCells_);
}

void UISkillInfo::CreateCell(const SkillContainer& container, bool locked) {
    const UISkillInfoCell::Options options{locked, canUpgrade_, isOperability_};
    UISkillInfoCell* cell = nullptr;
    // The first lent skill that stands for this container gives the cell, which also needs the
    // item that lends it. The test of `cell` keeps a second match from making another one.
    for (const auto& lent : LentSkill::Of(*characterInfo_))
        if (!cell && lent.StandsFor(container)) {
            auto* lentCell = UIUtility::Instantiate(skillInfoTable, skillInfoEquipCell);
            lentCell->SetUp(container, *lent.item, options);
            cell = lentCell;
        }
    if (!cell) {
        cell = UIUtility::Instantiate(skillInfoTable, skillInfoCell);
        cell->SetUp(container, options);
    }
    // Both kinds of cell share this base type, so the callbacks are tied once, whichever was made.
    cell->onSkillDetail = {this, &UISkillInfo::OpenSkillDetailWindow};
    cell->onPassiveSkillDetail = {this, &UISkillInfo::OpenPassiveSkillDetailWindow};
    cell->onSkillIconSelected = {this, &UISkillInfo::OpenSkillUpgradeWindow};
    cell->onPassiveSkillIconSelected = {this, &UISkillInfo::OpenPassiveSkillUpgradeWindow};
    skillInfoCells_.emplace_back(cell);
}

void UISkillInfo::ForceUnlockSkills() {
    for (const auto& cell : skillInfoCells_) {
        cell->ForceUnlock();
        cell->SetIsSkillUpgradeButtonEnabled(false);
    }
}

// ---- What a tap opens

void UISkillInfo::OpenDetails(const AnySkill& skill, const SkillContainer& container,
                              const Shared<const Character>& character, bool isLibrary) {
    // Just one of the two pointers in `skill` is set, and it chooses the window and the method.
    // The lambda captures by value, so the character and the container stay valid until the window
    // is set up.
    WindowManager::CreateAndOpen<UISkillDetailWindow>(
        skill.active ? WindowIndex::SkillDetailWindow : WindowIndex::PassiveSkillDetailWindow, {},
        [=](UISkillDetailWindow& window) {
            if (skill.passive)
                window.SetUpPassiveSkill(skill.passive, character->Serial, character, isLibrary, container);
            else if (isLibrary)
                window.SetUpSkillLibrary(skill.active, 0, character, container);
            else
                window.SetUpSkill(skill.active, character->Serial, character, container);
        });
}
void UISkillInfo::OpenSkillDetailWindow(Skill skill, const SkillContainer& container) {
    OpenDetails({skill, nullptr}, container, characterInfo_, isLibrary_);
}
void UISkillInfo::OpenPassiveSkillDetailWindow(PassiveSkill skill, const SkillContainer& container) {
    OpenDetails({nullptr, skill}, container, characterInfo_, isLibrary_);
}

// At the maximum level a message takes the place of the window, so the window is not opened for a
// skill that can't be raised.
static void OpenUpgradeWindow(bool isAtMaximum, const WindowManager::WindowAction<UISkillUpgradeWindow>& setUp) {
    if (isAtMaximum)
        CommonDialogManager::Open_Ok(TextOf("DIC_SKILL_ERROR_REACH_MAX_LEVEL"));
    else
        WindowManager::CreateAndOpen<UISkillUpgradeWindow>(setUp);
}
void UISkillInfo::OpenSkillUpgradeWindow(Skill skill, const SkillContainer& /*container*/) {
    // Active skills share one limit, held by the upgrade window. The lambda keeps the serial and
    // not this list, so it doesn't need the list to exist when it runs.
    OpenUpgradeWindow(SkillCode::LevelOf(skill->code) >= UISkillUpgradeWindow::kMaxActiveSkillLevel,
                      [skill, serial = characterInfo_->Serial](UISkillUpgradeWindow& window) {
                          window.SetUpSkill(skill, serial, {});
                      });
}
void UISkillInfo::OpenPassiveSkillUpgradeWindow(PassiveSkill skill, const SkillContainer& container) {
    // Each passive skill brings its own limit: with a maxLevel of 5, level 4 opens the window and
    // level 5 the message.
    OpenUpgradeWindow(SkillCode::LevelOf(skill->code) >= skill->maxLevel,
                      [skill, container, serial = characterInfo_->Serial](UISkillUpgradeWindow& window) {
                          window.SetUpPassiveSkill(skill, serial, container);
                      });
}

// ---- A skill was raised: the list shows it before the inventory's update comes

void UISkillInfo::OnShown() {
    // Without a receiver there are no replies to follow, and the list is simply shown.
    if (!NetworkManager::ExistReceiver())
        return;
    auto& receiver = NetworkManager::GetInstance()->GetReceiver();
    Follow(receiver.A2C_response_character_skilllevel_up, &UISkillInfo::OnRecvCharacterSkillLevelUp);
    Follow(receiver.A2C_response_character_passiveskilllevel_up, &UISkillInfo::OnRecvCharacterPassiveSkillLevelUp);
}
void UISkillInfo::OnRecvCharacterSkillLevelUp(std::uint32_t result, std::uint32_t serial, std::uint64_t before,
                                              std::uint64_t after) {
    // Only result 0 is taken as a success; after another one the cells stay as they are.
    if (result == 0)
        OnLevelUp(serial, true, before, after);
}
void UISkillInfo::OnRecvCharacterPassiveSkillLevelUp(std::uint32_t result, std::uint32_t serial, std::uint32_t before,
                                                     std::uint32_t after) {
    if (result == 0)
        OnLevelUp(serial, false, before, after);
}
void UISkillInfo::OnLevelUp(std::uint32_t serial, bool isActiveSkill, std::uint64_t before, std::uint64_t after) {
    // Replies may concern another character, and before SetUp there is none to compare with.
    if (!characterInfo_ || characterInfo_->Serial != serial)
        return;
    // The reply names the character's own skill, while the cell may show a lent one in its place.
    // The old code is therefore turned into the shown one before the cells are searched.
    const std::uint64_t shown = LentSkill::ConvertRealSkillToEquipSkill(*characterInfo_, before, isActiveSkill);
    for (const auto& cell : skillInfoCells_)
        if (SkillContainer container = cell->CurrentSkillContainer();
            container.activeSkill == isActiveSkill && container.code == shown) {
            // The shown code is laid over the new one, as when the list was built, so that a lent
            // skill remains in its cell. Only the cell's container changes; characterInfo_ keeps
            // its old codes until the next SetUp.
            container.code = SkillCode::overrideSkillCode(after, shown);
            cell->DrawCell(container);
        }
}
