/*
 * Connects stored settings with the parts of the game that act on them, and holds the one
 * GameConfig of the client. The constructor listens to the wheel speed and sets the limit of
 * loaded effects, so stored values take effect before anybody changes them. At login
 * InitObjectSettings sets that limit again and completes the chat shortcuts. Lists under keys of
 * their own pass through a ConfigData made for one call.
 */
#include "Config.h"

#include "ChatSettings.h"
#include "ConfigRecords.h"
#include "core/Instances.h"
#include "core/LogReport.h"
#include "core/input/MyInput.h"
#include "engine/Effects.h"
#include "engine/PointerRouter.h"
#include "masterdata/EffectOptionTableData.h"
#include "masterdata/GameSettingsHelper.h"

namespace Norwend::Zoz {

GameConfig::GameConfig() {
    PcMouseWheelSpeed.OnChange.Add(this, &GameConfig::OnWheelSpeed);
    // A listener hears only later changes, so the stored speed has to be raised once by hand.
    PcMouseWheelSpeed.CallOnCange();
    SetEffectConfig();
}

void GameConfig::OnWheelSpeed(std::int32_t speed) {
    const float rate = static_cast<float>(speed) / 50;  // 0 to 2
    // Two straight lines meet at speed 50: 0 gives 1, 25 gives 2.5, 50 gives 4, 75 gives 8 and 100
    // gives 12. Speeds below 0 count as 0, those above 100 as 100.
    MyInput::MouseScrollWheelScaleFactor = rate < 1 ? 1 + 3 * std::max(rate, 0.0f) : 4 + 8 * std::min(rate - 1, 1.0f);
    PointerRouter::wheelSpeed = MyInput::MouseScrollWheelScaleFactor / 4;  // as it was made, in the middle
}

void GameConfig::SetShouldRecordReport(bool record) {
    // Looks at the former value, so it must come before SetValue. Switching on what is already on
    // keeps the report.
    if (record && !shouldRecordReport.value())
        LogReport::Clear();
    shouldRecordReport.SetValue(record);
}

bool GameConfig::CanInstantiateEffect(const NorwendData::EffectOptionTableData& data) {
    return EffectLevel.value() >= static_cast<std::int32_t>(data.level);
}

void GameConfig::SetEffectConfig() {
    EffectInstance::SetMostFiles(GameSettingsHelper::GetSpfxCacheSize(static_cast<std::uint32_t>(CacheMode.value())));
}

void GameConfig::InitObjectSettings() {
    SetEffectConfig();  // which the chosen world may have changed
    // This is a copy, so nothing counts until SetValue, which writes only if the JSON text has
    // become another.
    Zoz::ChatShortcutWordSetting setting = ChatShortcutWordSetting.Value();
    if (setting.ShortcutWords.empty())
        setting.InitShortcutWords();
    setting.ExpandCommands();
    ChatShortcutWordSetting.SetValue(setting);
}

void GameConfig::OnNewAccountRegistered() {
    NeedDisplayCharacterMenuPopup.Delete();
    NeedDisplayMonsterInventoryFullPopup.Delete();
    NeedDisplayInformationFromBattleDefeat.Delete();
    NeedDisplayConfirmDialogOnLotteryPackUse.Delete();
    ChatSetting.Delete();
    ChatShortcutWordSetting.Delete();
    LibraryReviewData.Delete();
    TitleBGMVariation.Delete();
    // Comes last, because it fills the shortcut words again that were deleted above.
    InitObjectSettings();
}

void GameConfig::ChangeNewSaveData() {
    if (IsChangeNewSaveData.value())
        return;
    // The flag is set after the move, so a run that breaks off here is repeated at the next call.
    MoveToAccount();
    IsUseBattleNewDirectionSkill.SetValue(true);
    IsChangeNewSaveData.SetValue(true);
}

GameConfig& Config::GetGameConfig() {
    struct Holder : SingletonClass<Holder> {
        GameConfig config;
    };
    return Holder::GetInstance().config;
}

using StoredArray = ConfigData<std::vector<std::uint64_t>>;

void Config::SetArray(const std::string& key, const std::vector<std::uint64_t>& array, ConfigScope scope) {
    // SetValue compares with what is stored first, so an equal list writes nothing, and an empty
    // one removes the entry.
    StoredArray(key, {}, scope).SetValue(array);
}

std::vector<std::uint64_t> Config::GetULongArray(const std::string& key, ConfigScope scope) {
    return StoredArray(key, {}, scope).value();
}

}  // namespace Norwend::Zoz
