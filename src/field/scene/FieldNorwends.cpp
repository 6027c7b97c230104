/*
 * Makes, changes and removes the Norwends that follow characters in the field, and handles the
 * server's messages about them. A message first updates the record kept in the player's field
 * data, then raises events, and then queues a creation routine in `changed_`, which loads and
 * builds over several frames and enters the result in NorwendList. Whoever replaces or removes a
 * Norwend has to drop its queued routine first. Changing the player's own body takes two rounds
 * with the server, because the old parts are asked for again before the new body is shown.
 */
#include "FieldNorwends.h"

#include "characters/looks/CharacterObjectRootController.h"
#include "characters/looks/FieldNorwendParts.h"
#include "characters/looks/NorwendCharacter.h"
#include "characters/parts/CharacterFaceController.h"
#include "core/JsonSerialization.h"
#include "core/settings/Config.h"
#include "direction/talk/RealTimeTalkManager.h"
#include "engine/Contains.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "field/scene/FieldManager.h"
#include "field/scene/FieldScene.h"
#include "field/scene/ObjectsInView.h"
#include "masterdata/DataUtility.h"
#include "masterdata/IconData.h"
#include "masterdata/NorwendLevelTableData.h"
#include "masterdata/NorwendTableData.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Maps.h"
#include "models/chat/ChatLogModel.h"
#include "models/inventory/InventoryRequests.h"
#include "models/inventory/ItemInventoryModel.h"
#include "models/norwend/NorwendFacilityInstallModel.h"
#include "models/norwend/NorwendInventoryInfos.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_result_state.h"
#include "protocol/field_another_norwend_information_struct.h"
#include "protocol/norwend_facility_diff_struct.h"
#include "protocol/setting_norwend_facility_struct.h"
#include "protocol/setting_norwend_parts_struct.h"
#include "sound/SoundManager.h"
#include "ui/features/inventory/UISimpleGetItemWindow.h"
#include "ui/windows/WindowManager.h"
#include "world/objects/NorwendFieldData.h"
#include "world/objects/NpcFieldData.h"
#include "world/objects/SelfPlayerFieldData.h"

namespace Norwend::Zoz {

using namespace Network::mission_protocol;

// Ties each server message to its handler. A new message needs its line here, or its handler won't
// be called.
FieldNorwends::FieldNorwends(FieldManager& field) : field_(field) {
    using Server = Models::DispatcherClient;
    On(&Server::A2C_update_self_norwend, &FieldNorwends::OnUpdateSelfNorwend);
    On(&Server::A2C_update_another_norwend, &FieldNorwends::OnUpdateAnotherNorwend);
    On(&Server::A2C_update_norwend_mana, &FieldNorwends::OnUpdateNorwendMana);
    On(&Server::A2C_update_norwend_experience, &FieldNorwends::OnUpdateNorwendExperience);
    On(&Server::A2C_response_set_norwend_parts, &FieldNorwends::OnUpdateNorwendParts);
    On(&Server::A2C_response_set_norwend_facility, &FieldNorwends::OnUpdateNorwendFacility);
    On(&Server::A2C_update_norwend_facility, &FieldNorwends::OnRecvUpdateNorwendFacility);
    On(&Server::A2C_push_get_norwend_talk_anima, &FieldNorwends::OnRecvGetNorwendTalkAnima);
    On(&Server::A2C_update_norwendbattle_worldcall, &FieldNorwends::OnRecvNorwendBattleChat);
}

// ---- How they come and change

static bool HasBody(const NorwendFieldData& norwend, const FieldNorwends::SelfRecord& info) {
    // The player's own body is compared by serial, so another body of the same kind still counts
    // as new. For other players only the table code is compared, and a body of the same kind is
    // kept.
    return norwend.NorwendSerial == info.main_body_serial;
}
static bool HasBody(const NorwendFieldData& norwend, const FieldNorwends::AnotherRecord& info) {
    return norwend.NorwendTableData && norwend.NorwendTableData->code == info.main_body;
}
static std::uint64_t CoverOf(const FieldNorwends::SelfRecord& info) {
    return info.main_cover_code;
}
static std::uint64_t CoverOf(const FieldNorwends::AnotherRecord& info) {
    return info.main_cover;
}

// Brings the owner's Norwend to the state of the record. One that already has the right body stays
// and only gets its cover, parts and name anew; otherwise a new one is built and swapped in. The
// record is taken by value because the routine goes on after its caller has returned. After each
// wait the owner or the Norwend is looked up again, since either may have gone meanwhile.
template <class Kind>
Routine FieldNorwends::Create(std::uint32_t ownerId, typename Kind::Record info) {
    if (!Kind::CanMakeNorwend(info)) {
        Remove(ownerId);
        co_return;
    }
    const auto before = NorwendList.Get(ownerId);
    if (!before || !HasBody(*before, info)) {
        co_await Kind::PreloadAsync(info);
        const auto owner = field_.FindCharacter(ownerId);
        auto* made = owner ? Kind::MakeCharacter(info, *owner) : nullptr;
        // When no owner is left or nothing could be made, the routine ends here and the Norwend
        // that was there before stays.
        if (!made)
            co_return;
        // The old one goes only now, so it remains in sight while the new one loads. This has to
        // come before the new one is listed, because Remove deletes whatever stands under the
        // owner's id.
        Remove(ownerId);
        field_.characterRoot->AddNorwendCharacter(made->GetObject());
        NorwendList[ownerId] = *made;
        made->SetPlayerLayer();
        FieldScene::SetUpNorwendPosition(*made);
    }
    const bool showsParts = Config::GetGameConfig().CreateNorwendParts.value();
    if (showsParts)
        co_await FieldNorwendParts::PreloadNorwendPartsAsync(info.equipparts);
    const auto norwend = NorwendList.Get(ownerId);
    if (!norwend)
        co_return;
    NorwendCharacter::AddNorwendCover(*norwend, CoverOf(info));
    // With parts switched off an empty list is passed instead of skipping the call, so the Norwend
    // is given no parts.
    FieldNorwendParts::MakeNorwendParts(*norwend, showsParts ? info.equipparts : Parts());
    field_.MakeFieldNhorwendUI(*norwend);
}

// With the setting off the routine ends at once and leaves an existing Norwend alone;
// ShowSelfNorwend is what takes that one away.
Routine FieldNorwends::CreateSelfNorwend(std::uint32_t ownerId, SelfRecord info) {
    if (Config::GetGameConfig().CreateFieldNorwend.value())
        co_await Create<SelfFieldNorwend>(ownerId, info);
}
// Drops a creation still waiting, then follows the setting. Without a player there is no record to
// build from, and nothing new is queued.
void FieldNorwends::ShowSelfNorwend() {
    const std::uint32_t owner = field_.SelfObjectID;
    changed_.Remove(owner);
    if (!Config::GetGameConfig().CreateFieldNorwend.value())
        Remove(owner);
    else if (field_.Self)
        changed_.Add(owner, CreateSelfNorwend(owner, field_.Self->NorwendInfo));
}
void FieldNorwends::ShowAnotherNorwend(std::uint32_t ownerId, const AnotherRecord& info) {
    changed_.Remove(ownerId);
    if (Config::GetGameConfig().CreateFieldNorwend.value())
        changed_.Add(ownerId, Create<AnotherFieldNorwend>(ownerId, info));
    else
        Remove(ownerId);
}

// The queued routine goes first, as it could otherwise enter the Norwend again after the removal.
void FieldNorwends::DestroyNorwend(std::uint32_t ownerId) {
    changed_.Remove(ownerId);
    Remove(ownerId);
}
// Leaves `changed_` alone on purpose: Create calls this from within a queued routine, which must
// not drop itself. When the owner has no Norwend, nothing is deleted.
void FieldNorwends::Remove(std::uint32_t ownerId) {
    if (const auto norwend = NorwendList.Get(ownerId))
        norwend->DeleteThisObject();
    NorwendList.Erase(ownerId);
}

void FieldNorwends::OnUpdateAnotherNorwend(std::uint32_t objectId, const AnotherRecord& info) {
    // The lambda copies the record, so it doesn't depend on the message still being there when it
    // runs.
    field_.Objects->ChangeLook(objectId, ObjectsInView::Look::Norwend,
                               {this, [=, this] { ShowAnotherNorwend(objectId, info); }});
}

// ---- The player's own

Ref<NorwendFieldData> FieldNorwends::SelfNorwendFieldData() const {
    return NorwendList.Get(field_.SelfObjectID);
}
// Also 0 while there is no field or no player yet, so callers needn't check for either.
std::uint32_t FieldNorwends::NorwendBodySerial() {
    const auto field = FieldManager::GetInstance();
    return field && field->Self ? field->Self->NorwendInfo.main_body_serial : 0;
}
Shared<Models::NorwendBodyInventoryInfo> FieldNorwends::NorwendBodyInfo() {
    return HasNorwend() ? Models::ItemInventoryModel::Get().FindNorwendBody(NorwendBodySerial()) : nullptr;
}

void FieldNorwends::TakeInformation(const SelfRecord& info) {
    if (!field_.Self)
        return;
    // The record is stored before the facility model is told, so that the model finds the new
    // values when it looks.
    field_.Self->NorwendInfo = info;
    field_.Self->SetNorwendExp(info.exp);
    Models::NorwendFacilityInstallModel::Get().OnUpdateSelfNorwend();
}

// The server takes the parts off with the old body.
bool FieldNorwends::ReChangeOldNorwendEquipment() {
    // Reads the parts from the stored record, so it has to run before TakeInformation overwrites
    // that with the new body's. It returns false when there were none, and the caller then has no
    // answer to wait for.
    PartChanges changes;
    if (field_.Self)
        for (const auto& part : field_.Self->NorwendInfo.equipparts)
            changes.push_back({.attach = 1, .parts = part});
    if (changes.empty())
        return false;
    SendRequestNorwendPartsEquip(changes);
    return true;
}

// Takes over a new record of the player's own Norwend. Say body 7 with two parts is worn, a change
// to body 9 was requested, and its record arrives: the first pass asks for the two parts again and
// returns with 7 still stored. The next record, or a refusal of the parts, comes through here with
// the flag down, and 9 is taken and shown.
void FieldNorwends::OnUpdateSelfNorwend(std::uint32_t objectId, const SelfRecord& info) {
    // Both comparisons need the old record and must be made before TakeInformation replaces it.
    const bool hasNewBody = NorwendBodySerial() != info.main_body_serial,
               hasNewCover = field_.Self && field_.Self->NorwendInfo.main_cover_code != info.main_cover_code;
    if (!info.main_body_serial)
        return;
    // A newer record makes the one that was waiting out of date.
    onPartsRefused_ = {};
    // The exchange lowers the flag as it reads it, so the parts are asked for once per change.
    // When the body is the same, the flag isn't touched and keeps waiting for the record with the
    // new one.
    if (hasNewBody && std::exchange(isBodyChange_, false) && ReChangeOldNorwendEquipment()) {
        onPartsRefused_ = {this, [=, this] { OnUpdateSelfNorwend(objectId, info); }};
        return;
    }
    TakeInformation(info);
    // The record is kept even if the character isn't in the field; only the events and the model
    // are left out.
    if (!field_.FindCharacter(objectId))
        return;
    if (hasNewBody)
        NotifyUpdateNorwendBody.Raise();
    if (hasNewCover)
        NotifyUpdateNorwendCover.Raise();
    changed_.Remove(objectId);
    changed_.Add(objectId, CreateSelfNorwend(objectId, info));
    // The level isn't sent but looked up from the experience; if the table has no entry, an empty
    // one stands in.
    const auto level = DatabaseAsset::GetInstance().GetNorwendLevelData(info.exp);
    NotifyResetUINorwendModel.Raise(info.main_body_code, OrEmpty(level).level, info.main_cover_code, info.equipparts);
    NotifyUpdateSelfNorwend.Raise();
}

void FieldNorwends::OnUpdateNorwendMana(const norwend_mana_struct& mana) {
    if (!field_.Self)
        return;
    field_.Self->NorwendInfo.mana = mana;
    NotifyUpdateNorwendMana.Raise(*field_.Self);
}
void FieldNorwends::OnUpdateNorwendExperience(std::uint32_t oldexp, std::uint32_t newexp) {
    if (!field_.Self)
        return;
    field_.Self->SetNorwendExp(newexp);
    // The old and new values are set before the event is raised, so its listeners can read both.
    field_.Self->NorwendExpNotification.Set(oldexp, newexp);
    field_.NotifyUpdateNorwendExp.Raise(*field_.Self);
    Models::InventoryRequests::Get().SendNorwendStatus();
}

// Replaces the stored facilities that have the serial of a change; a change that matches none adds
// nothing. If a serial comes twice, the later change wins. Listeners get the whole list, even when
// there is no player yet.
void FieldNorwends::OnRecvUpdateNorwendFacility(const FacilityChanges& facilities) {
    if (field_.Self)
        for (auto& installed : field_.Self->NorwendInfo.facilities)
            for (const auto& change : facilities)
                if (change.new_facility.serial == installed.serial)
                    installed = change.new_facility;
    NotifyUpdateNorwendFacility.Raise(facilities);
}

// ---- Requests

void FieldNorwends::SendRequestNorwendEquip(std::uint32_t serial) {
    // The flag takes the result of Send and tells OnUpdateSelfNorwend to ask for the old parts
    // when the new body's record comes.
    isBodyChange_ = Send([&](Models::SenderClient& sender) { sender.C2A_request_change_norwend_body(serial); });
}
void FieldNorwends::SendRequestNorwendExterior(std::uint64_t bodyCode, std::uint64_t coverCode,
                                               const Parts& requestParts) {
    isBodyChange_ = false;  // it has parts of its own
    Send([&](Models::SenderClient& sender) {
        sender.C2A_request_equip_norwend_exterior(bodyCode, coverCode, requestParts);
    });
}
void FieldNorwends::SendRequestNorwendCover(std::uint64_t itemCode) {
    Send([&](Models::SenderClient& sender) { sender.C2A_request_change_norwend_cover(itemCode); });
}
void FieldNorwends::SendRequestNorwendPartsEquip(const PartChanges& requestParts) {
    Send([&](Models::SenderClient& sender) { sender.C2A_request_set_norwend_parts(requestParts); });
}
void FieldNorwends::SendRequestNorwendPartsInvisbile(std::uint32_t serial, bool invisible) {
    Send([&](Models::SenderClient& sender) {
        sender.C2A_request_set_norwend_parts_invisibleflag(serial, invisible ? 1 : 0);
    });
}

// ---- What it says

enum Talk : std::uint32_t { kNorwendParts = 1024, kNorwendFacility = 1025, kMenuTestVoice = 2001 };

// A refusal shows the new body that was waiting for its parts. After a success the callback isn't
// run; the next record with a body clears it.
void FieldNorwends::OnUpdateNorwendParts(std::uint32_t result) {
    if (Models::TellRefusal(result))
        return CallOnce(onPartsRefused_);
    if (const auto norwend = SelfNorwendFieldData())
        RealTimeTalkManager::Request(kNorwendParts, *norwend, false);
}
void FieldNorwends::OnUpdateNorwendFacility(std::uint32_t result) {
    if (const auto norwend = SelfNorwendFieldData(); norwend && enum_result_state::success == result)
        RealTimeTalkManager::Request(kNorwendFacility, *norwend, false);
}

// Answers only touches on the player's own Norwend, and at most one every three seconds. A touch
// at second 10 blocks others until 13: one at 12.9 is ignored, one at 13 counts. The wait also
// holds for a model without a face controller, as the talk is limited with it.
void FieldNorwends::OnTouchNorwend(FieldObjectData& touched) {
    constexpr int kSmile = 300;
    constexpr float kSmileSeconds = 3;
    if (&touched != SelfNorwendFieldData().Get() || Time::Now() < smilesUntil_)
        return;
    smilesUntil_ = Time::Now() + kSmileSeconds;
    if (touched.FaceCtrl)
        touched.FaceCtrl->Add(kSmile, kSmileSeconds);
    RealTimeTalkManager::Request(kMenuTestVoice, touched, false);
}

void FieldNorwends::OnRecvGetNorwendTalkAnima(std::uint64_t characterbasecode, std::uint32_t getcount,
                                              std::uint32_t dailygetcount) {
    // Stays empty for an unknown base character; the window opens all the same.
    std::map<std::uint64_t, std::uint32_t> items;
    if (CharacterTableHelper::GetBaseCharacterData(characterbasecode))
        items[DataUtility::TokenToCode(enum_item_code_token::anima) + characterbasecode] = getcount;
    const auto& favorites = Models::InventoryRequests::Get().HeroTapAvailableFavoriteBasecodes;
    // The favourites are compared with the lower 32 bits of the code: 4294967301, which is 2^32 +
    // 5, is looked for as 5.
    const auto low = static_cast<std::uint32_t>(characterbasecode);
    const bool isFavorite = favorites && Contains(*favorites, low);
    const WindowManager::WindowAction<UISimpleGetItemWindow> show = [=](UISimpleGetItemWindow& window) {
        SoundManager::OneShotSE(::Sound::SEID::GetNorwendTalkAnima);
        window.Play(items, TextOf("DIC_CMN_REWARD"), dailygetcount, isFavorite);
    };
    WindowManager::CreateAndOpen<UISimpleGetItemWindow>(show);
}

// ---- Others

// Players write these texts.
static Shared<Models::ChatLogModelInfo> ReadCall(const std::string& text) {
    // A text that isn't JSON, lacks a field or has one of the wrong type throws an exception
    // derived from the one caught below. It becomes null, and the caller goes on with the other
    // texts.
    try {
        const auto call = nlohmann::json::parse(text);
        const auto number = [&](const char* name) { return call.at(name).get<std::uint32_t>(); };
        const auto words = [&](const char* name) { return call.at(name).get<std::string>(); };
        NorwendData::IconData icon;
        icon.type = number("icon_type");
        icon.code = number("icon_code");
        return Shared<Models::ChatLogModelInfo>::Make(
            number("owneraccountid"), icon, words("ownername"), call.at("writetime").get<std::uint64_t>(),
            Models::ChatLogModelNorwendBattleInfo(number("gamecode"), words("roomkey"), words("roomname"),
                                                  number("membercount"), number("maxmember")));
    } catch (const nlohmann::json::exception&) {
        Log::Warning("an invitation into a room that can't be read");
        return nullptr;
    }
}
void FieldNorwends::OnRecvNorwendBattleChat(const std::vector<std::string>& worldcall) {
    Models::ChatLogModel::Lines lines;
    for (const auto& text : worldcall)
        if (auto line = ReadCall(text))
            lines.push_back(line);
    Models::ChatLogModel::Get().AddNorwendBattleChatLog(lines);
}

// Looks through all characters for the nearest post; of two at the same distance the first one
// found stays. The warp point is checked only at the end: with posts at distances 5 and 8, of
// which the nearer has no WarpPointId, the result is null and not the farther post.
Ptr<const NorwendData::WarpPointData> FieldNorwends::GetNearNorwendPost(Vector3 origin) const {
    const NpcFieldData* nearest = nullptr;
    const auto distance = [&](const NpcFieldData& post) { return Distance(post.GetObject().Position(), origin); };
    for (const auto& [id, one] : field_.CharacterList)
        if (const auto* npc = dynamic_cast<const NpcFieldData*>(one.Get());
            npc && npc->IsNorwendPost && (!nearest || distance(*npc) < distance(*nearest)))
            nearest = npc;
    return nearest && nearest->WarpPointId ? WarpPointTableHelper::Get(nearest->WarpPointId) : nullptr;
}

}  // namespace Norwend::Zoz
