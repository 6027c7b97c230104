/*
 * Joins two lists: the effect types of passive skills, and the characters who have at least one of
 * the picked types. OnWake prepares the data for both from the master tables, and ShowCharacters
 * filters the characters again when a skill is chosen, a search is made or the monster toggle
 * changes. The two sides meet on the effect type, which serves as the code of a skill row. Sending
 * asks first, grants what is picked at the moment of confirmation, and then brings the page back
 * to its opening state.
 */
#include <algorithm>
#include <map>
#include <set>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "engine/ComponentType.h"
#include "engine/Contains.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "engine/Toggle.h"
#include "masterdata/CharacterData.h"
#include "masterdata/PassiveSkillData.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Skills.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

// Finds characters by what their passive skills do, and gives them to the player.
class UIDebugAddCharaFromPassive : public UIDebugPageBase {
private:
    using Character = NorwendData::CharacterData;
    void OnWake() override;
    void OnOpen() override { Initialize(); }
    void Initialize();
    void ShowCharacters();
    void OnSkill(const UIDebugList::Row&) { ShowCharacters(); }
    // ShowCharacters has to follow, because the characters on view depend on which skills are
    // picked.
    void PickSkills(bool isPicked) {
        skillList->PickFound(isPicked);
        ShowCharacters();
    }
    void OnClickSelectSkills() { PickSkills(true); }
    void OnClickUnSelectSkills() { PickSkills(false); }
    void OnClickSelectCharacters() { characterList->PickFound(true); }
    void OnClickUnSelectCharacters() { characterList->PickFound(false); }
    void OnClickSendItem();
    void SendCharacter();

    Bound<UIDebugList> skillList{"skillList"}, characterList{"characterList"};
    Bound<Toggle> includingMonsterToggle{"includingMonsterToggle"};
    using Me = UIDebugAddCharaFromPassive;
    Handler onSelectSkills_{"OnClickSelectSkills", this, &Me::OnClickSelectSkills},
        onUnSelectSkills_{"OnClickUnSelectSkills", this, &Me::OnClickUnSelectSkills},
        onSelectCharacters_{"OnClickSelectCharacters", this, &Me::OnClickSelectCharacters},
        onUnSelectCharacters_{"OnClickUnSelectCharacters", this, &Me::OnClickUnSelectCharacters},
        onMonsters_{"OnChangeIncludingMonsterToggle", this, &Me::ShowCharacters},
        onSend_{"OnClickSendItem", this, &Me::OnClickSendItem};

    // One entry for each base character. The effects are effect types, not skill codes, so they
    // can be compared directly with the codes of the rows in skills_.
    struct Known {
        Ptr<const Character> row;  // at its highest rarity
        std::set<std::uint64_t> effects;
        bool isMonster;
    };
    std::vector<UIDebugList::Row> skills_;
    std::vector<Known> characters_;
};
COMPONENT(UIDebugAddCharaFromPassive);

// A type without an entry still gets a readable row: 304 is not in the table, so it becomes
// "effectType code 304".
static std::string NameOfEffect(std::uint32_t type) {
    static const std::map<std::uint32_t, const char*> kNames{
        {1, "HPアップ"},
        {2, "攻撃力アップ"},
        {3, "魔法攻撃力アップ"},
        {4, "防御力アップ"},
        {5, "魔法防御力アップ"},
        {6, "スピードアップ"},
        {7, "知力アップ"},
        {8, "命中率アップ"},
        {9, "CT減算（初回）"},
        {10, "CT減算（毎回）"},
        {11, "HP、攻撃、魔法攻撃、防御、魔法防御アップ"},
        {100, "HP%アップ"},
        {101, "攻撃力%アップ"},
        {102, "魔法攻撃力%アップ"},
        {103, "防御力%アップ"},
        {104, "魔法防御力%アップ"},
        {105, "スピード%アップ"},
        {106, "知力%アップ"},
        {107, "命中率%アップ"},
        {108, "HP、攻撃、魔法攻撃、防御、魔法防御%アップ"},
        {200, "テイマー"},
        {201, "バックアタック防御"},
        {202, "索敵範囲低下"},
        {203, "素材収集範囲増加"},
        {204, "モンスターリポップ時間減少"},
        {205, "バトル報酬＋１"},
        {206, "スタミナ減少量減少"},
        {207, "移動速度上昇"},
        {208, "バトルゴールド上昇"},
        {209, "バックアタック率増加"},
        {210, "バトル経験値上昇"},
        {300, "被ダメージ減少"},
        {301, "被ダメージ減少（％）"},
        {302, "与ダメージ増加"},
        {303, "与ダメージ増加（％）"},
        {305, "属性得意"},
        {501, "無敵"},
        {502, "カウンター"},
        {503, "死亡カウンター"},
        {504, "どこでも出現（コロシアム）"},
        {505, "強靭値無効"},
        {506, "召喚数減少"},
        {507, "ノーマルスキルLv+1"},
        {508, "アクティブスキルLv+1"},
        {509, "パッシブスキルLv+1"},
        {510, "装備覚醒値+"},
        {517, "スキル使用無効"},
        {518, "移動無効"},
        {1001, "スタン耐性"},
        {1002, "凍結耐性"},
        {1003, "石化耐性"},
        {1004, "睡眠耐性"},
        {1005, "拘束耐性"},
        {1006, "魅了耐性"},
        {1007, "恐怖耐性"},
        {1008, "混乱耐性"},
        {1016, "行方不明耐性"},
        {1100, "麻痺耐性"},
        {1101, "暗闇耐性"},
        {1102, "バインド耐性"},
        {1103, "呪い耐性"},
        {1104, "沈黙耐性"},
        {1105, "スロウ耐性"},
        {1106, "グラビデ耐性"},
        {1107, "挑発耐性"},
        {1108, "クイック耐性"},
        {1109, "スピード耐性"},
        {1110, "強靭耐性"},
        {1112, "悪霊耐性"},
        {1114, "酷寒耐性"},
        {1200, "物理攻撃力ダウン耐性"},
        {1201, "魔法攻撃力ダウン耐性"},
        {1202, "物理防御力ダウン耐性"},
        {1203, "魔法防御力ダウン耐性"},
        {1204, "毒耐性"},
        {1205, "火傷耐性"},
        {1206, "物理攻撃力アップ耐性"},
        {1207, "魔法攻撃力アップ耐性"},
        {1208, "物理防御力アップ耐性"},
        {1209, "魔法防御力アップ耐性"},
        {1210, "ダメージ増加耐性"},
        {1211, "ダメージ減少耐性"},
        {1212, "継続回復耐性"},
        {1213, "出血耐性"},
        {1214, "猛暑耐性"},
        {1217, "爆竹耐性"},
        {1300, "CT増加耐性"},
        {1301, "バフ解除耐性"},
        {1302, "デバフ解除耐性"},
    };
    const auto name = kNames.find(type);
    return name == kNames.end() ? FormatText("effectType code {0}", type) : name->second;
}

// Fills skills_ and characters_, which Initialize and ShowCharacters then only read. The set of
// types lets each effect type in once, at the first level that has it, however many skills share
// it.
void UIDebugAddCharaFromPassive::OnWake() {
    std::set<std::uint32_t> types;
    for (const auto& [code, levels] : Tables().PassiveSkillTable)
        for (const auto& level : levels)
            if (types.insert(level.effectType).second)
                skills_.push_back({NameOfEffect(level.effectType), level.effectType});
    // Keeps one row for each base code, the one with the highest rarity. For rarities 3, 5 and 4
    // the row of 3 goes in first, 5 replaces it and 4 is passed over; between equal rarities the
    // row met first stays. The new null entry that best[...] makes is filled at once, so no null
    // is left for the loop below.
    std::map<std::uint64_t, Ptr<const Character>> best;  // by base code
    for (const auto& [code, row] : Tables().CharacterTable)
        if (row && !row->ungetable && !CharacterTableHelper::IsAvatar(row) &&
            CharacterTableHelper::IsGetCharacter(row->baseCharacterCode))
            if (auto& known = best[row->baseCharacterCode]; !known || known->rarity < row->rarity)
                known = row;
    for (const auto& [baseCode, row] : best) {
        // Taken from the row kept above alone, so a passive that only a lower rarity lists does
        // not count. Codes without skill data are skipped.
        std::set<std::uint64_t> effects;
        for (const std::uint32_t skill : OrEmpty(row->skill).passiveSkillCodeList)
            if (const auto data = PassiveSkillTableHelper::GetPassiveSkillData(skill))
                effects.insert(data->effectType);
        characters_.push_back({row, effects, CharacterTableHelper::IsMonster(row)});
    }
    // A search needs ShowCharacters as much as a choice does, since a picked skill counts only
    // while it is among the found ones.
    skillList->onChosen = {this, &Me::OnSkill};
    skillList->onSearched = {this, &Me::ShowCharacters};
}
// Runs at each opening and again after a grant. The searches are forgotten before the lists are
// filled, and ShowCharacters comes last because it reads the toggle, the picks and the found
// skills set up here.
void UIDebugAddCharaFromPassive::Initialize() {
    includingMonsterToggle->Set(false, false);
    skillList->ForgetSearch();
    characterList->ForgetSearch();
    skillList->Show(skills_);
    characterList->Show({});  // nobody is picked any more
    ShowCharacters();
}

// Rebuilds the character list from characters_. One matching skill is enough: with types 1 and 6
// picked, a character who has only 6 is listed. With no skill picked, any_of is false for
// everybody and the list is empty.
void UIDebugAddCharaFromPassive::ShowCharacters() {
    const auto& found = skillList->Found();
    const auto isWanted = [&](const Known& one) {
        return (!one.isMonster || includingMonsterToggle->IsOn()) &&
               std::any_of(skillList->Picked().begin(), skillList->Picked().end(), [&](const auto& skill) {
                   return one.effects.contains(skill.code) && Contains(found, skill);
               });
    };
    std::vector<UIDebugList::Row> rows;
    // The row carries the character's own code and not the base code, so a grant gives the version
    // with the highest rarity.
    for (const Known& one : characters_)
        if (isWanted(one))
            rows.push_back({one.row->name.Str(), one.row->code});
    // Unlike Show in Initialize, this is meant to let picks survive a change of the filter.
    characterList->ShowKeepingPicked(rows);
}

void UIDebugAddCharaFromPassive::OnClickSendItem() {
    if (characterList->Picked().empty())
        return CommonDialogManager::Open_Ok("キャラクターが選択されていません");
    // Nothing is captured here: SendCharacter reads the picks itself once the dialog is confirmed.
    CommonDialogManager::Open_OkCancel("選択されているキャラクターを振り込む", Callback<>(this, &Me::SendCharacter));
}
void UIDebugAddCharaFromPassive::SendCharacter() {
    std::vector<Grant> people;
    // Copied out of the list before Initialize below resets it; the reset does not wait for an
    // answer to the request.
    for (const auto& character : characterList->Picked())
        people.push_back({character.code});
    AskFor(people, FormatText("選択された{0}人を振り込みました", people.size()));
    Initialize();
}
