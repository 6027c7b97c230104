/*
 * Turns the page's buttons into two kinds of work: grants, which go through Give or AskFor, and
 * longer routines that strengthen characters or formations. Most grant handlers choose codes from
 * the master tables, by leading digits and a test on each row. The strengthening handlers gather
 * serials according to buildupTarget_ where they need people, and hand their routine to AskAndRun,
 * which starts it only once the user confirms. MakeDecks chains several such routines, after
 * rewriting the teams that supply their serials.
 */
#include "UIDebugAddItem.h"

#include <algorithm>
#include <set>

#include "DebugItemSets.h"
#include "devtools/DebugManager.h"
#include "engine/Button.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/PopupList.h"
#include "engine/TextFormat.h"
#include "masterdata/CardBlessingData.h"
#include "masterdata/CardData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/NorwendDatabasePartial2.h"
#include "masterdata/NorwendPartsData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/StringParseHelper.h"
#include "masterdata/lookups/Items.h"
#include "models/formation/BattleFormationModel.h"
#include "models/inventory/ItemInventoryModel.h"
#include "ui/windows/CommonDialogManager.h"

COMPONENT(UIDebugAddItem);

using namespace Norwend::Models;
using namespace Norwend::Zoz;

void UIDebugAddItem::OnOpen() {
    CreateCardNameList();
    ShowTarget();
}

// ---- One card

static std::string BlessingTextOf(const NorwendData::CardData& card) {
    const auto blessing = FirstRow(Tables().PartialData2->CardBlessingTable,
                                   [&](const auto& row) { return row.blessingCode == card.mainBlessingCode; });
    const auto effects = blessing ? Tables().PassiveSkillTable.Find(blessing->passiveSkillCodes.Get(0))
                                  : NorwendData::List<NorwendData::PassiveSkillData>();
    return effects.empty() ? "" : effects[0].description.Str();
}
static std::string AttributeOf(const NorwendData::CardData& card) {
    for (const auto& value : NorwendData::kEnumValues<NorwendData::CardAttribute>)
        if (value.value == static_cast<std::int32_t>(card.attribute))
            return value.name;
    return "";
}
// Several cards can share a name, rarity or text, so duplicates are dropped here and callers may
// add blindly.
static void AddOnce(PopupList& list, const std::string& text) {
    const auto& known = list.items.Get();
    if (!text.empty() && !Contains(known, text))
        list.AddItem(text);
}

void UIDebugAddItem::CreateCardNameList() {
    cardNameList->Clear();
    for (const auto& card : AllRows(Tables().PartialData2->CardTable))
        AddOnce(*cardNameList, card->name.Str());
}
// Offers only the blessings, rarities and attributes that occur among cards of the chosen name.
// The three lists are independent, so a combination can be picked that no card has;
// OnClickSendCard reports that case.
void UIDebugAddItem::OnChangeCardName() {
    constexpr const char* kNothing = "----------";
    for (PopupList* list : {&*blessinfNameList, &*rarityList, &*attributeList}) {
        list->Clear();
        // The value is emptied apart from the label, so the dashes are only shown and never
        // compared with a card.
        list->SetValue("", false);
        list->textLabel->text = kNothing;
    }
    for (const auto& card : AllRows(Tables().PartialData2->CardTable))
        if (card->name.Str() == cardNameList->Value()) {
            AddOnce(*blessinfNameList, BlessingTextOf(*card));
            AddOnce(*rarityList, std::to_string(card->rarity));
            AddOnce(*attributeList, AttributeOf(*card));
        }
}
// Finds the card again by the same four texts that filled the lists, so both methods must format
// them alike. A rarity as text is never empty, so nothing matches while the rarity list still has
// the empty value.
void UIDebugAddItem::OnClickSendCard() {
    const auto card = FirstRow(Tables().PartialData2->CardTable, [&](const NorwendData::CardData& row) {
        return row.name.Str() == cardNameList->Value() && BlessingTextOf(row) == blessinfNameList->Value() &&
               std::to_string(row.rarity) == rarityList->Value() && AttributeOf(row) == attributeList->Value();
    });
    if (!card)
        return CommonDialogManager::Open_Ok("カードが見つかりませんでした");
    const auto count = ParseNumber<std::int32_t>(inputCardNum->Value());
    // Refused before the cast below, which would turn -1 into 4294967295.
    if (count && *count <= 0)
        return CommonDialogManager::Open_Ok("枚数が不正です");
    if (count)
        AskFor({{card->code, static_cast<std::uint32_t>(*count)}}, "リクエストを投げました");
}

// ---- Many things

void UIDebugAddItem::Give(const Codes& codes, const std::string& report, std::uint32_t times) {
    Codes known;
    std::copy_if(codes.begin(), codes.end(), std::back_inserter(known), &ItemTableHelper::ExistItemData);
    constexpr std::uint32_t kMost = 100;  // of each
    std::vector<Grant> things;
    for (std::uint32_t i = 0; i < std::min(times, kMost); ++i)
        for (const std::uint64_t code : known)
            things.push_back({code});
    AskFor(things, FormatText(report, known.size()));
}

// The keys of a table whose numbers begin so, and whose rows fit.
template <class Table, class F>
static std::vector<std::uint64_t> KeysOf(const Table& table, std::initializer_list<std::string_view> beginnings,
                                         F fits) {
    std::vector<std::uint64_t> keys;
    for (const auto& [key, row] : table) {
        // Compared as decimal text, so a beginning says nothing about the length of the number:
        // "10" fits both 10 and 1025.
        const std::string digits = std::to_string(key);
        const bool begins = std::any_of(beginnings.begin(), beginnings.end(),
                                        [&](std::string_view beginning) { return digits.starts_with(beginning); });
        // No beginnings at all means every key. Null rows are left out before fits sees them.
        if ((begins || !beginnings.size()) && row && fits(*row))
            keys.push_back(key);
    }
    return keys;
}
static constexpr auto kAll = [](const auto&) { return true; };

void UIDebugAddItem::OnClickSendAllStackedItem() {
    const auto& table = Tables().StackedItemTable;
    // Everything except the keys that begin like money, so a new kind of stacked item is included
    // without a change here.
    auto codes = KeysOf(table, {}, kAll);
    const auto money = KeysOf(table, {"10", "11", "12", "13", "14"}, kAll);
    std::erase_if(codes, [&](std::uint64_t code) { return Contains(money, code); });
    Give(codes, "すべてのStackedItemを付与しました\n count:{0}");
}
void UIDebugAddItem::OnClickSendAllEquipment() {
    Give(KeysOf(Tables().ItemTable, {"10", "11", "12", "13"}, kAll), "すべての装備品を付与しました\n count:{0}");
}
void UIDebugAddItem::OnClickSendAllCostume() {
    Give(KeysOf(Tables().CostumeTable, {}, kAll), "All costumes were granted.\n count:{0}");
}

// Level and rarity narrow down the parts alone; the bodies are added in full whatever is asked.
// Without a rarity, parts of every rarity fit.
static std::vector<std::uint64_t> PartsAndBodies(std::int64_t level, std::optional<std::int64_t> rarity = {}) {
    auto codes = KeysOf(Tables().NorwendPartsTable, {}, [&](const auto& part) {
        return std::int64_t{part.level} == level && (!rarity || std::int64_t{part.rarity} == *rarity);
    });
    const auto bodies = KeysOf(Tables().NorwendTable, {}, kAll);
    codes.insert(codes.end(), bodies.begin(), bodies.end());
    return codes;
}
void UIDebugAddItem::OnClickSendAllNorwendParts() {
    Give(PartsAndBodies(1), "All parts at level 1 and all bodies were granted.\n count:{0}");
}
void UIDebugAddItem::OnClickCreateNorwendExterior() {
    const std::uint32_t rarity = StringParseHelper::Read_uint(norwendExteriorRarityInput->Value());
    // The rarity is put in first and the count line is appended afterwards, so that its {0} is
    // still there for Give to fill.
    Give(PartsAndBodies(StringParseHelper::Read_int(norwendExteriorLevelInput->Value()), rarity),
         FormatText("すべての★{0}外装を付与しました", rarity) + "\n count:{0}",
         StringParseHelper::Read_uint(norwendExteriorCountInput->Value()));
}

// Keeps characters of exactly this rarity whose two default items are either 0, meaning none, or
// known to the item table. One unknown item leaves the whole character out.
static std::vector<std::uint64_t> GetAllCharacters(std::initializer_list<std::string_view> beginnings, int rarity) {
    const auto canWear = [](std::uint64_t item) { return !item || ItemTableHelper::ExistItemData(item); };
    return KeysOf(Tables().CharacterTable, beginnings, [=](const NorwendData::CharacterData& row) {
        return row.rarity == rarity && canWear(row.defaultSlot1EquipItem) && canWear(row.defaultSlot2EquipItem);
    });
}
// The rarity is the last character of the pressed button's object name, so a name that ends in 6
// asks for rarity 6. Renaming such a button changes what it grants, and without a digit at the end
// its handlers do nothing.
static std::optional<int> RarityOfButton() {
    const std::string& name = Button::current->GetObject().name;
    return ParseNumber<std::int32_t>(name.substr(name.empty() ? 0 : name.size() - 1));
}
void UIDebugAddItem::OnClickSendAllCharacter() {
    if (const auto rarity = RarityOfButton())
        Give(GetAllCharacters({"60"}, *rarity),
             FormatText("すべての★{0}ヒーローを付与しました", *rarity) + "\n count:{0}");
}
void UIDebugAddItem::OnClickSendAllBeast() {
    if (const auto rarity = RarityOfButton())
        Give(GetAllCharacters({"610", "612"}, *rarity),
             FormatText("すべての★{0}ビーストを付与しました", *rarity) + "\n count:{0}");
}

void UIDebugAddItem::OnClickSendDebugItems() {
    Codes codes{kGold, kCrystal};
    // Both calls return the same static list, so the two iterators belong together. A set that is
    // missing adds nothing.
    for (const char* set : {"things", "runes"})
        codes.insert(codes.end(), DebugItemSet(set).begin(), DebugItemSet(set).end());
    Give(codes, "デバッグ用アイテムセットを付与しました");
}
void UIDebugAddItem::OnClickAddAmulet() {
    Give({GameSettingsHelper::ProtectionItemCode()}, "修練のお守りを付与しました");
}

// ---- Who grows

struct Target {
    const char *label, *text;
    int tries;
};
static constexpr Target kTargets[] = {{"全キャラ", "所持キャラクタ全員に処理を行います", 10},
                                      {"全チーム", "チームキャラクタ全員に処理を行います", 20},
                                      {"チーム1", "チーム1のキャラクタに処理を行います", 30}};

void UIDebugAddItem::OnClickBuildupTarget() {
    // Goes round: 0, 1, 2 and back to 0.
    buildupTarget_ = (buildupTarget_ + 1) % static_cast<int>(std::size(kTargets));
    ShowTarget();
}
void UIDebugAddItem::ShowTarget() {
    buildupTargetLabel->text = kTargets[buildupTarget_].label;
}
const char* UIDebugAddItem::GetBuildupTargetText() const {
    return kTargets[buildupTarget_].text;
}
int UIDebugAddItem::GetRetryCountMax() const {
    return kTargets[buildupTarget_].tries;
}
// Target 0 takes every serial in the inventory. The other two walk through the teams, and team 1
// alone stops after the first. Without a formation the result is empty.
UIDebugAddItem::Serials UIDebugAddItem::GetBuildupTargetCharacaters() const {
    Serials serials;
    if (!buildupTarget_) {
        for (const auto& [serial, character] : ItemInventoryModel::Get().CharacterInventoryInfoDic)
            serials.push_back(serial);
        return serials;
    }
    const auto formation = BattleFormationModel::Get().BattleFormationInfo;
    if (!formation)
        return serials;
    constexpr int kAllTeams = 1;
    for (const auto& team : formation->FormationTeams) {
        // Serial 0 is an empty slot, and a character who stands in several teams must be handled
        // only once.
        for (const auto& slot : team.FormationSlots)
            if (slot.Serial && !Contains(serials, slot.Serial))
                serials.push_back(slot.Serial);
        if (buildupTarget_ != kAllTeams)
            break;
    }
    return serials;
}

// ---- How far

void UIDebugAddItem::AskAndRun(const std::string& question, const std::function<Routine()>& steps,
                               const std::string& report) {
    CommonDialogManager::Open_OkCancel(question,
                                       {this, [=, this] { Run("処理を開始します", Finish(steps(), report)); }});
}

void UIDebugAddItem::OnClickEquipmentLimitbreak() {
    const int level = StringParseHelper::Read_int(equipmentLimitBreakLevelInput->Value());
    if (!level)
        return CommonDialogManager::Open_Ok("指定の修練度がおかしいです。確認してください");
    // Taken at the click and copied into the steps, so the people who are handled are the ones
    // counted in the question, even if the target changes meanwhile.
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        FormatText("「{0}」({1}人)\n目的の修練値が高いほど処理時間が伸びます。\n修練時、「{2}"
                   "」連続で失敗するとスキップされます。\n処理を開始しますか？(目的の修練値「{3}」)",
                   GetBuildupTargetText(), people.size(), GetRetryCountMax(), level),
        [=, this] { return TrainEquipment(people, level, GetRetryCountMax()); },
        "Debug自動修練工程は終了しました。内容はDebugConsoleに出力されています。");
}
void UIDebugAddItem::OnClickSkillLevelup() {
    const int level = StringParseHelper::Read_int(skillLevelInput->Value());
    if (!level)
        return CommonDialogManager::Open_Ok("指定のスキルレベルがおかしいです。確認してください");
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        FormatText("「{0}」({1}人)\n処理を開始しますか？(目的のスキルレベル「{2}」)", GetBuildupTargetText(),
                   people.size(), level),
        [=, this] { return RaiseSkills(people, level); },
        "Debugスキル強化工程は終了しました。内容はDebugConsoleに出力されています。");
}
// Ignores buildupTarget_: a single debug command covers all characters, so there are no serials to
// gather and no routine to run.
void UIDebugAddItem::OnClickSetLevel() {
    const int level = StringParseHelper::Read_int(characterLevelInput->Value());
    if (!level)
        return CommonDialogManager::Open_Ok("指定のLvがおかしいです。確認してください");
    CommonDialogManager::Open_OkCancel(
        FormatText("この処理は「全キャラクター」のみ有効です\n「character alllevel {0}」を実行します\nよろしいですか？",
                   level),
        {this, [level] { DebugManager::SendDebugCommand(FormatText("character alllevel {0}", level)); }});
}
void UIDebugAddItem::OnClickLimitbreak() {
    const int level = StringParseHelper::Read_int(characterLimitBreakLevelInput->Value());
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        FormatText("「{0}」\n限界突破しますか？\n終了次第ダイアログが表示されますので、そのままお待ちください",
                   GetBuildupTargetText()),
        [=, this] { return BreakLimits(people, level); }, "限界突破完了しました");
}

static std::string QuestionFor(const char* target) {
    return FormatText("「{0}」\n処理を開始しますか？\n終了次第ダイアログが表示されますので、そのままお待ちください",
                      target);
}
void UIDebugAddItem::OnClickAnimaEnhance() {
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        QuestionFor(GetBuildupTargetText()), [=, this] { return OpenAnima(people); }, "開放完了しました");
}
void UIDebugAddItem::OnClickAuxiliaryEquipment() {
    const int rarity = StringParseHelper::Read_int(auxiliaryEquipmentRarityInput->Value());
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        QuestionFor(GetBuildupTargetText()), [=, this] { return FillAuxiliary(people, rarity); }, "装備完了しました");
}
void UIDebugAddItem::OnClickRuneSetup() {
    const Serials people = GetBuildupTargetCharacaters();
    AskAndRun(
        FormatText("「{0}」({1}人)"
                   "\n強化ボード毎に決められた覚醒値17付近まで設定します\n覚醒ルーンが設置済みは処理しません\n最大レア"
                   "リティ武器が自動で装備されます\nルーン処理を開始しますか？",
                   GetBuildupTargetText(), people.size()),
        [=, this] { return SetRunes(people, GetRetryCountMax()); },
        "Debugルーンセット工程は終了しました。内容はDebugConsoleに出力されています。");
}
// Works on formations rather than characters, so the target plays no part.
void UIDebugAddItem::OnClickFormationLevelup() {
    const int level = StringParseHelper::Read_int(formationLevelInput->Value());
    if (!level)
        return CommonDialogManager::Open_Ok("指定のフォーメーションレベルがおかしいです。確認してください");
    AskAndRun(
        FormatText("陣形をすべて取得し、レベルを上げます。\n処理を開始しますか？(目的の陣形レベル「{0}」)", level),
        [=, this] { return RaiseFormations(level); },
        "Debug陣形強化工程は終了しました。内容はDebugConsoleに出力されています。");
}

// ---- A team for each attribute, with everything that makes it strong

void UIDebugAddItem::OnClickGetCharactersPack() {
    AskAndRun(
        "属性デッキを作成しますか？\n編成の１～６が属性デッキになります\nキャラの強化も行うので時間がかかります\nレベル"
        "は40\nスキルレベルは5\n補助装備は★6\nルーン埋め\n才気の器を全部開放",
        [this] { return MakeDecks(); }, "属性デッキ作成：属性デッキを作成しました！");
}

// Runs in three stages: grant the heroes, write up to six teams, then strengthen everybody in the
// teams. An Ended thrown in the second stage stops it before the model's teams are replaced, but
// the heroes already granted stay.
Routine UIDebugAddItem::MakeDecks() {
    // The question in OnClickGetCharactersPack states the same numbers in its text, so change both
    // together. kAllTeams is an index into kTargets.
    constexpr int kRarity = 6, kMaxLevel = 40, kSkillLevel = 5, kAllTeams = 1;
    constexpr std::size_t kDecks = 6;
    const auto& inventory = ItemInventoryModel::Get();
    std::vector<Grant> heroes;
    for (const std::uint64_t code : GetAllCharacters({"60"}, kRarity))
        heroes.push_back({code, 1});
    co_await GoOnAfter(GiveAndWait(heroes));  // some can't be had yet

    auto& model = BattleFormationModel::Get();
    const auto formation = model.BattleFormationInfo;
    if (!formation || formation->FormationTeams.empty())
        throw Ended("There are no teams yet.");
    // The decks are prepared here and put into the model together, after each has found at least
    // one hero.
    auto teams = formation->FormationTeams;
    // An account with four teams gets four decks. Deck numbers start at 1, so index 0 reads the
    // set "deck 1".
    for (std::size_t deck = 0; deck < std::min(kDecks, teams.size()); ++deck) {
        const auto id = static_cast<std::uint32_t>(deck) + 1;
        BattleFormationTeam::Record record;
        record.formation_id = id;
        record.formation_code = teams[0].FormationCode;
        // The list is in order of preference. A hero who isn't owned is skipped and the next one
        // moves up, so slots are numbered from 1 without gaps: if the second is missing, the third
        // gets slot 2. Heroes beyond kSlots are ignored.
        for (const std::uint64_t baseCode : DebugItemSet("deck " + std::to_string(id)))
            if (const auto hero = inventory.GetCharacterFromBase(baseCode);
                hero && record.slots.size() < BattleFormationTeam::kSlots)
                record.slots.push_back({id, static_cast<std::uint32_t>(record.slots.size()) + 1, hero->Serial});
        if (record.slots.empty())
            throw Ended(FormatText("Nobody of deck {0} is there.", id));
        // The first hero found leads, which is why an empty deck has to be refused above.
        record.leader_serial = record.slots[0].serial;
        teams[deck] = BattleFormationTeam(record, BattleFormationTeam::kSlots);
        teams[deck].CheckNullSlot();
    }
    // Must come before the serials are gathered below, since those are read from the model's
    // teams.
    formation->FormationTeams = std::move(teams);
    model.UpdateInfo(*formation);

    // Acts as if the user had chosen all teams: it decides who is gathered and sets the 20 tries
    // for SetRunes. The choice stays on the page afterwards. Teams after the sixth, if there are
    // any, are strengthened too.
    buildupTarget_ = kAllTeams;
    ShowTarget();
    const Serials people = GetBuildupTargetCharacaters();
    problems_.clear();
    // The steps run one after another on the same list of serials, each awaited before the next
    // begins.
    co_await GoOnAfter(BreakLimits(people, kMaxLevel));
    co_await GoOnAfter(RaiseSkills(people, kSkillLevel));
    co_await GoOnAfter(FillAuxiliary(people, kRarity));
    co_await GoOnAfter(SetRunes(people, GetRetryCountMax()));
    co_await GoOnAfter(OpenAnima(people));
}
