/*
 * A developer panel that turns typed numbers into debug commands for achievement counts. Two
 * buttons open and close it, and two others each read their own input fields, parse them and send
 * one command.
 */
#include "core/NorwendBehaviour.h"
#include "devtools/DebugManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "engine/ParseText.h"
#include "engine/TextFormat.h"

// For developers: how often the player has done what achievements ask for.
class NorwendBattleAwardCounts : public NorwendBehaviour {
private:
    using Input = Bound<InputField>;
    // Yields no value when the text can't be parsed, which lets the senders tell a missing number
    // from a typed 0.
    static std::optional<std::uint64_t> Number(const Input& input) {
        return ParseNumber<std::uint64_t>(input->Value());
    }
    // The panel starts closed at each showing, even if it was left open.
    void OnShown() override { debugPanel->SetActive(false); }
    void OnClickDebugButton() { debugPanel->SetActive(true); }
    void OnClickCloseDebug() { debugPanel->SetActive(false); }
    void DebugSendKillCount();
    void DebugSendAwardCount();

    Bound<SceneObject> debugPanel{"debugPanel"};
    Input debugAwardCodeInput{"debugAwardCodeInput"}, debugAwardCountInput{"debugAwardCountInput"},
        debugBulletGameCodeInput{"debugBulletGameCodeInput"}, debugBulletTypeInput{"debugBulletTypeInput"},
        debugBulletKillInput{"debugBulletKillInput"};
    using Me = NorwendBattleAwardCounts;
    Handler onOpen_{"OnClickDebugButton", this, &Me::OnClickDebugButton},
        onClose_{"OnClickCloseDebug", this, &Me::OnClickCloseDebug},
        onKills_{"DebugSendKillCount", this, &Me::DebugSendKillCount},
        onAwards_{"DebugSendAwardCount", this, &Me::DebugSendAwardCount};
};
COMPONENT(NorwendBattleAwardCounts);

void NorwendBattleAwardCounts::DebugSendKillCount() {
    const auto game = Number(debugBulletGameCodeInput), type = Number(debugBulletTypeInput),
               kills = Number(debugBulletKillInput);
    // One unreadable field stops the whole command, so no partial one is sent. Inputs 1, 2 and 30
    // end the command with "bulletcount 1 2 30".
    if (game && type && kills)
        DebugManager::SendDebugCommand(
            FormatText("norwendbattle achievement bulletcount {0} {1} {2}", *game, *type, *kills));
}
void NorwendBattleAwardCounts::DebugSendAwardCount() {
    const auto code = Number(debugAwardCodeInput), count = Number(debugAwardCountInput);
    // Zero is accepted, since only the presence of both numbers is tested.
    if (code && count)
        DebugManager::SendDebugCommand(FormatText("norwendbattle achievement awardcount {0} {1}", *code, *count));
}
