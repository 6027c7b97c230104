/*
 * Lists the player's characters and sends the server a new battle power for the chosen one. The
 * list is filled on opening and again after sending. A click checks the choice, then the number,
 * then the connection, and sends the request only when all three are there.
 */
#include "UIDebugList.h"
#include "UIDebugPageBase.h"
#include "core/NetworkManager.h"
#include "engine/ComponentType.h"
#include "engine/InputField.h"
#include "masterdata/StringParseHelper.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/SenderClient.h"
#include "ui/windows/CommonDialogManager.h"

using namespace Norwend::Zoz;

// Another battle power for one of the player's characters.
class UIDebugBP : public UIDebugPageBase {
private:
    void OnOpen() override { ShowCharacters(); }
    void ShowCharacters();
    void OnSednBP();

    Bound<UIDebugList> characterList{"characterList"};
    Bound<InputField> bpInput{"bpInput"};
    Handler onSend_{"OnSednBP", this, &UIDebugBP::OnSednBP};
};
COMPONENT(UIDebugBP);

void UIDebugBP::ShowCharacters() {
    std::vector<UIDebugList::Row> rows;
    // The row carries the serial and not the character's own code, so two entries of the same name
    // can still be told apart when one is chosen.
    for (const auto& [serial, character] : Norwend::Models::ItemInventoryModel::Get().CharacterInventoryInfoDic)
        rows.push_back({character->Name, serial});
    characterList->Show(rows);
}
void UIDebugBP::OnSednBP() {
    const auto& character = characterList->chosen;
    const std::uint32_t power = StringParseHelper::Read_uint(bpInput->Value());
    if (!character)
        return CommonDialogManager::Open_Ok("キャラを指定してください");
    // Zero stands for no input here, so a battle power of 0 cannot be sent from this page.
    if (!power)
        return CommonDialogManager::Open_Ok("BPを指定してください");
    // Without a sender the click ends silently: neither request nor message follows.
    if (!NetworkManager::ExistSender())
        return;
    NetworkManager::SenderCL([&](auto& sender) {
        sender.C2A_request_update_character_battlepower({static_cast<std::uint32_t>(character->code)}, {power});
    });
    CommonDialogManager::Open_Ok("BPを更新しました");
    // Comes last because character is a reference into the list, which is filled anew here; it
    // must not be used after this.
    ShowCharacters();
}
