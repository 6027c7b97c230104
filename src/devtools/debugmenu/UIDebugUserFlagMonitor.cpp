/*
 * Shows the flags of one category and changes a single flag by a server command. Choosing a
 * category fills its number in and requests it; the answer comes back through OnUpdateFlags to
 * Refresh, which fills the flag list. Choosing a flag copies its index and value into the inputs,
 * and OnClickFlagUpdate makes a command of them, to be confirmed before it is sent. The members
 * asked_ and shown_ keep the request apart from what is on the screen, so a change applies to the
 * category whose flags are listed.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/constants/UserFlagKey.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/Label.h"
#include "engine/TextFormat.h"
#include "masterdata/StringParseHelper.h"
#include "models/login/UserFlagModel.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::StringParseHelper;

// The flags that the server keeps for the player, by category, and a way to change one.
class UIDebugUserFlagMonitor : public UIDebugPageBase {
private:
    void OnWake() override;
    void OnShown() override;
    void OnClickFilterByCategory();
    void Refresh(UserFlagCategory& category);
    void OnClickFlagUpdate();

    Bound<UIDebugList> categoryList{"categoryList"}, flagList{"flagList"};
    Bound<InputField> categoryNumberInput{"categoryNumberInput"}, indexNumberInput{"indexNumberInput"},
        valueNumberInput{"valueNumberInput"};
    Bound<Label> categoryNumberLabel{"categoryNumberLabel"};
    using Me = UIDebugUserFlagMonitor;
    Handler onFilter_{"OnClickFilterByCategory", this, &Me::OnClickFilterByCategory},
        onUpdate_{"OnClickFlagUpdate", this, &Me::OnClickFlagUpdate};
    // They differ between a request and its answer: asked_ already holds the new category while
    // shown_ is 0, and updating is refused until Refresh makes them equal.
    std::uint64_t asked_ = 0, shown_ = 0;  // categories; 0: none
};
COMPONENT(UIDebugUserFlagMonitor);

void UIDebugUserFlagMonitor::OnWake() {
    using Key = UserFlagKey;
    std::vector<UIDebugList::Row> rows;
    // A key without a category number gives 0 and gets no row, as 0 means none on this page.
    for (const char* key : {Key::CategorySnario,
                            Key::CategoryTutorial,
                            Key::CategoryWarpPoint,
                            Key::CategoryHonorTitle,
                            Key::CategoryMenuItem,
                            Key::CategoryGameSetting,
                            Key::CategoryDuelPartsSet,
                            Key::CategoryClientSetting,
                            Key::CategoryQuestClear,
                            Key::CategoryPremiumCostume,
                            Key::CategoryPremiumEquipment,
                            Key::CategoryPerPlayerEventEndTime,
                            Key::CategoryWeeklyMissionCount,
                            Key::CategoryCumulativeItem,
                            Key::CategoryAvatarItem,
                            Key::CategoryStoryClear,
                            Key::CategorySyncStory,
                            Key::CategoryNorwendCover,
                            Key::CategoryAdventurerGuideReward,
                            Key::CategoryAdventurerGuideLooked,
                            Key::CategoryBattleRetry,
                            Key::CategoryWeeklyBoss,
                            Key::CategoryMapSwitch,
                            Key::CategoryCookingMakeHistory,
                            Key::CategoryCookingEatHistory,
                            Key::StoryProgressCategory})
        if (const auto number = UserFlagModel::KeyToCategory(key))
            rows.push_back({key, number});
    categoryList->Show(rows);
    // The number has to be in the input first, because OnClickFilterByCategory reads it from
    // there, just as when it is typed by hand.
    categoryList->onChosen = {this, [this](const UIDebugList::Row& row) {
                                  categoryNumberInput->SetValue(std::to_string(row.code));
                                  OnClickFilterByCategory();
                              }};
    // In this list the row's name is the flag's value and its code the index, as Refresh builds
    // them. A flag 12 with the value 3 is shown as "3" and fills in 12 and 3.
    flagList->onChosen = {this, [this](const UIDebugList::Row& row) {
                              indexNumberInput->SetValue(std::to_string(row.code));
                              valueNumberInput->SetValue(row.name);
                          }};
}
void UIDebugUserFlagMonitor::OnShown() {
    Follow(UserFlagModel::Get().OnUpdateFlags, &Me::Refresh);
}

// Empties the display before asking, so that the old flags can't be taken for those of the new
// category. With 0 it stays empty and nothing is requested.
void UIDebugUserFlagMonitor::OnClickFilterByCategory() {
    asked_ = StringParseHelper::Read_ulong(categoryNumberInput->Value());
    shown_ = 0;
    categoryNumberLabel->text = "---------";
    flagList->Show({});
    if (asked_)
        UserFlagModel::Get().Request(asked_);
}
void UIDebugUserFlagMonitor::Refresh(UserFlagCategory& category) {
    // Updates of other categories arrive here too. If 7 was asked for and then 9, a late answer
    // for 7 is dropped.
    if (category.Category != asked_)
        return;
    shown_ = asked_;
    categoryNumberLabel->text = std::to_string(shown_);
    std::vector<UIDebugList::Row> rows;
    for (const auto& [index, value] : category.Flags)
        rows.push_back({std::to_string(value), index});
    flagList->Show(rows);
}

// Of the category that is shown, whatever has been typed since.
void UIDebugUserFlagMonitor::OnClickFlagUpdate() {
    if (!shown_)
        return CommonDialogManager::Open_Ok(
            "Categoryに値が入っていません\n(表示を先に押してフラグ一覧を更新してください)");
    // Put together before the dialog opens, so what is confirmed is exactly what is sent, even if
    // the inputs change meanwhile. Category 5, index 12 and value 1 give "flag set 5 12 1". The
    // value is read as signed, the index as unsigned.
    const std::string command =
        FormatText("flag set {0} {1} {2}", shown_, StringParseHelper::Read_ulong(indexNumberInput->Value()),
                   StringParseHelper::Read_long(valueNumberInput->Value()));
    const auto send = [this, command] {
        SendCommands({command}, "フラグを更新しました\n内容が更新されない場合は表示ボタンを押してください");
    };
    CommonDialogManager::Open_OkCancel(
        command + "\n を実行します\n(カテゴリ番号のみ入力中ではなく表示中の値を参照するので注意)",
        Callback<>(this, send));
}
