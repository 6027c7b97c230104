/*
 * Deletes remembered settings, picked from a fixed list, after a yes/no question. OnWake shows one
 * row for each entry of kEntries, and OnChosen uses the row's code as an index back into that
 * table. It then looks for the key on the device, in the account, and with character codes behind
 * it, and deletes what it found once the developer agrees.
 */
#include <set>

#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/settings/NorwendPlayerPrefs.h"
#include "engine/ComponentType.h"
#include "engine/TextFormat.h"
#include "masterdata/CharacterData.h"
#include "masterdata/Rows.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

// Forgets what the device or the account remembers of one thing.
class UIDebugPrefs : public UIDebugPageBase {
private:
    struct Entry {
        const char *name, *key;
    };
    static constexpr Entry kEntries[] = {
        {"ネームプレート色変", "Config.NamePlateSpecialUserColor"},
        {"討滅フィルタ:鍵付き表示", "Config.InstanceDungeonHidePasswordRooms"},
        {"キャラクターリスト:装備作成のみ", "SAVE_PRODUCIBLE_ONLY"},
        {"サブスク:ポップアップ通知判定フラグの初期化", "SUBSCRIPTION_POPUP_FLAGS_0"},
        {"サブスク:期限切れポップアップ通知の初期化", "SUBSCRIPTION_ALREADY_POPUP_FLAGS_0"},
        {"PR:ログイン情報リセット", "PromotionModel.LoginTime"},
        {"キャラのメイン武器表示有無+ベースコード", "SlotShowStateMain"},
        {"キャラのサブ武器表示有無+ベースコード", "SlotShowStateSub"}};
    void OnWake() override;
    void OnChosen(const UIDebugList::Row& row);

    Bound<UIDebugList> keyList{"keyList"};
};
COMPONENT(UIDebugPrefs);

void UIDebugPrefs::OnWake() {
    std::vector<UIDebugList::Row> rows;
    // The size before the push is the entry's own index, 0 for the first, which OnChosen relies
    // on. Rows must therefore not be skipped or sorted here.
    for (const Entry& entry : kEntries)
        rows.push_back({FormatText("{0} ({1})", entry.name, entry.key), rows.size()});
    keyList->Show(rows);
    keyList->onChosen = {this, &UIDebugPrefs::OnChosen};
}

// Some are kept for each character, whose number stands behind the key.
static std::vector<std::string> KeysOfCharacters(const std::string& key) {
    // A set, so that a base code found in several rows is asked about only once.
    std::set<std::uint64_t> characters;
    for (const auto& row : AllRows(Tables().CharacterTable))
        characters.insert(row->baseCharacterCode);
    std::vector<std::string> keys;
    // For base code 12, "SlotShowStateMain" becomes "SlotShowStateMain12". Only keys that exist
    // are returned, so an empty result means no character has one.
    for (const std::uint64_t character : characters)
        if (const std::string own = key + std::to_string(character); NorwendPlayerPrefs::HasKey(own))
            keys.push_back(own);
    return keys;
}

// The device's own comes first.
void UIDebugPrefs::OnChosen(const UIDebugList::Row& row) {
    const char* key = kEntries[row.code].key;
    const auto ofCharacters = KeysOfCharacters(key);
    const bool isOfDevice = MyPlayerPrefs::HasKey(key);
    if (!isOfDevice && !NorwendPlayerPrefs::HasKey(key) && ofCharacters.empty())
        return CommonDialogManager::Open_Ok("対象のキーが見つかりませんでした。");
    // Copies everything, because the answer comes after OnChosen has returned. The key may stay a
    // pointer, as it points to a literal in the static table.
    const auto forget = [=] {
        // If both device and account hold the key, only the device's goes now; choosing the row
        // again then reaches the account's.
        isOfDevice ? MyPlayerPrefs::DeleteKey(key) : NorwendPlayerPrefs::DeleteKey(key);
        for (const std::string& own : ofCharacters)
            NorwendPlayerPrefs::DeleteKey(own);
        CommonDialogManager::Open_Ok("キーを削除しました。");
    };
    CommonDialogManager::Open_YesNo(
        FormatText(isOfDevice ? "\"端末で保存している:{0}\"を削除します。\n本当によろしいですか？\n"
                                "※削除対象の値は端末単位で反映されます。"
                              : "\"アカウント単位で保存している:{0}\"を削除します。\n本当によろしいですか？\n"
                                "※削除対象の値はアカウント/ワールド単位で反映されます。",
                   key),
        {this, forget});
}
