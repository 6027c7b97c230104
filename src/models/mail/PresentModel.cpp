/*
 * Keeps the presents that the player may take and a log of the settled ones, both filled from the
 * server's answers. The handlers bound in the constructor sort records into the two maps by
 * status. The box is listed chunk by chunk, where one answer can set off the next question. Before
 * presents are asked for, the characters among them that would be new are noted; the answer then
 * runs as a routine that moves records from the box to the log, waits for the introductions and
 * tells the listeners last.
 */
#include "PresentModel.h"

#include <algorithm>

#include "app/GameMainObject.h"
#include "engine/Contains.h"
#include "masterdata/CharacterAnimaData.h"
#include "masterdata/CharacterData.h"
#include "masterdata/DataUtility.h"
#include "masterdata/GameSettingsHelper.h"
#include "masterdata/Rows.h"
#include "masterdata/TextOf.h"
#include "masterdata/lookups/Characters.h"
#include "masterdata/lookups/Items.h"
#include "models/UITextAnalysis.h"
#include "models/character/JoiningCharacter.h"
#include "models/friend/OtherPlayers.h"
#include "models/inventory/ItemInventoryModel.h"
#include "protocol/DispatcherClient.h"
#include "protocol/SenderClient.h"
#include "protocol/enum_item_code_token.h"
#include "protocol/enum_present_request_status.h"
#include "protocol/enum_present_status.h"
#include "protocol/mail_present_struct.h"

namespace Norwend::Models {

using namespace Network::mission_protocol;
using Zoz::GameSettingsHelper;

// ---- One present

static std::optional<DateTime> LocalDate(std::uint64_t seconds) {
    // Zero stands for no date, so it becomes an empty optional and not a day at the start of the
    // clock.
    return seconds ? std::optional(ToLocalDate(seconds)) : std::nullopt;
}

// Fills every field anew, so it serves for a first record as well as for a changed one. The token
// has to be worked out before ItemData, which is looked up by both.
void PresentInfo::Set(const Record& present) {
    Id = present.mailid;
    Message = UITextAnalysis::Analysis(present.text);
    Count = present.count;
    ItemCode = present.itemcode;
    ItemCodeToken = Zoz::DataUtility::ToCodeToken(ItemCode);
    ItemData = PresentModel::GetItemData(ItemCode, ItemCodeToken);
    ReceivedDate = LocalDate(present.received);
    ReceiveLimitDate = LocalDate(present.receive_limit);
    Status = present.status;
}

// An anima with a known character gets a row built from that character. Everything else, an anima
// without a character too, comes from the item table.
NorwendData::INorwendItemData PresentModel::GetItemData(std::uint64_t itemCode, std::int32_t token) {
    struct NamedAnima {
        NorwendData::CharacterAnimaData row;
        std::string name;
    };
    static Zoz::TableCache<std::map<std::uint64_t, NamedAnima>> animas;
    const auto character = token == enum_item_code_token::anima
                               ? Zoz::CharacterTableHelper::GetCharacterDataByAnimaCode(itemCode)
                               : nullptr;
    if (!character)
        return Zoz::ItemTableHelper::GetItemData(itemCode, token, true);
    // An existing entry is left alone. A std::map doesn't move its entries when others are added,
    // so a row that was used earlier keeps its place.
    const auto [anima, isNew] = animas.Get().try_emplace(itemCode);
    if (isNew)  // once: whoever has asked before looks at this very text
        anima->second = {{character, itemCode}, character->name.Str() + Zoz::TextOf("DIC_CMN_ANIMA_SUFFIX")};
    NorwendData::INorwendItemData item(anima->second.row);
    item.Name = anima->second.name;
    return item;
}

// ---- The box

PresentModel::PresentModel() {
    On(&DispatcherClient::A2C_response_presentbox_get_chunk, &PresentModel::OnChunk);
    On(&DispatcherClient::A2C_response_get_presents, &PresentModel::OnReceived);
    On(&DispatcherClient::A2C_response_presentbox_get_size, &PresentModel::OnSize);
    On(&DispatcherClient::A2C_update_presentbox, &PresentModel::OnUpdate);
}

// An unknown id first gets a null entry, which the else branch fills. A known present is changed
// in place, so whoever shares the object sees its new state.
void PresentModel::Put(Presents& presents, const PresentInfo::Record& present) {
    if (auto& known = presents[present.mailid])
        known->Set(present);
    else
        known = Shared<PresentInfo>::Make(present);
}

// Counts the box itself and so replaces a number that OnSize took from the server. Entries can
// stay in the box with another status, hence the test.
void PresentModel::UpdateCount() {
    ReceivablePresentCount =
        static_cast<std::size_t>(std::count_if(PresentInfoDic.begin(), PresentInfoDic.end(), [](const auto& entry) {
            return entry.second->Status == enum_present_status::unreceived;
        }));
    ReceivablePresentCountUpdate.Raise();
}

void PresentModel::RequestUpdateReceivablePresentCount() {
    Send([](SenderClient& sender) { sender.C2A_request_presentbox_get_size(enum_present_request_status::receivable); });
}
// A size for another status leaves the count alone, but the listeners are told either way.
void PresentModel::OnSize(std::uint32_t size, std::uint32_t status) {
    if (status == enum_present_request_status::receivable)
        ReceivablePresentCount = size;
    ReceivablePresentCountUpdate.Raise();
}

void PresentModel::RequestReceivableList() {
    // Remembers where this question starts, so that OnChunk can tell whether the answer got any
    // further.
    asked_ = fetched_;
    Send([this](SenderClient& sender) {
        sender.C2A_request_presentbox_get_chunk(asked_, GameSettingsHelper::PresentRequestListCount(),
                                                enum_present_request_status::receivable, 0);
    });
}
void PresentModel::RequestLogList() {
    // The log is asked for from 0 each time, so the old entries go first and OnChunk fills it
    // again.
    PresentInfoLogDic.clear();
    Send([](SenderClient& sender) {
        sender.C2A_request_presentbox_get_chunk(0, GameSettingsHelper::PresentLogRequestListCount(),
                                                enum_present_request_status::unreceivable, 1);
    });
}

// A full chunk has a next one, unless it brought nothing new.
void PresentModel::OnChunk(std::uint32_t status, const Records& presents) {
    // The record's own status picks the map, not the status that was asked for.
    for (const auto& present : presents)
        Put(present.status == enum_present_status::unreceived ? PresentInfoDic : PresentInfoLogDic, present);
    if (status == enum_present_request_status::receivable) {
        for (const auto& present : presents)
            fetched_ = std::max(fetched_, present.mailid);
        // Say the setting is 3 and asked_ is 0: ids 4, 7 and 9 make fetched_ 9, and the next
        // question starts from 9. If that brings just 12 and 15, the chunk isn't full, and the
        // list is counted and announced. Without the first test, a full chunk of known ids would
        // be asked for over and over.
        if (fetched_ > asked_ && presents.size() == GameSettingsHelper::PresentRequestListCount()) {
            RequestReceivableList();
            return;
        }
        UpdateCount();
    }
    if (status <= enum_present_request_status::receivable)
        PresentListUpdated.Raise(status);
}

void PresentModel::OnUpdate(const Records& presents) {
    if (presents.empty())
        return;
    for (const auto& present : presents) {
        if (present.status == enum_present_status::expired) {
            PresentInfoDic.erase(present.mailid);
        } else if (present.status == enum_present_status::received) {
            // A present in the box stays there with its new status, and UpdateCount passes over
            // it. TakePresents takes it out when its own answer comes.
            if (PresentInfoDic.contains(present.mailid))
                Put(PresentInfoDic, present);
            Put(PresentInfoLogDic, present);
        } else if (present.status == enum_present_status::unreceived) {
            Put(PresentInfoDic, present);
        }
    }
    UpdatePresentBoxList.Raise();
}

// ---- Taking

void PresentModel::RequestGetPresents(const std::vector<std::uint64_t>& ids) {
    // Has to come before the request: it compares with the characters that the player has now, and
    // the new ones may be among them once the answer is here.
    CheckUngetCharacter();
    AskOnce([&](SenderClient& sender) { sender.C2A_request_get_presents(ids); });
}

// Goes through the whole box, not just the ids asked for; TakePresents picks out those that came.
// The comparison is by base character, so another code with the same base isn't new. Two presents
// with the same item code make one entry.
void PresentModel::CheckUngetCharacter() {
    for (const auto& [id, present] : PresentInfoDic) {
        if (present->Status != enum_present_status::unreceived ||
            present->ItemCodeToken != enum_item_code_token::character || Contains(newCharacterList_, present->ItemCode))
            continue;
        const auto character = Zoz::CharacterTableHelper::GetCharacterData(present->ItemCode);
        if (character && !ItemInventoryModel::Get().GetCharacterFromBase(character->baseCharacterCode))
            newCharacterList_.push_back(present->ItemCode);
    }
}

void PresentModel::OnReceived(std::uint32_t result, const Records& presents) {
    Answered();
    // The routine holds its own copy of the records, since it can go on after this call has
    // returned.
    Zoz::GameMainObject::StartRoutineFromOutside(TakePresents(result, presents));
}

// New characters introduce themselves before anybody hears of the rest.
Routine PresentModel::TakePresents(std::uint32_t result, Records presents) {
    List received;
    for (const auto& present : presents) {
        // What is still unreceived stays in the box and isn't passed on to the listeners.
        if (present.status == enum_present_status::unreceived)
            continue;
        PresentInfoDic.erase(present.mailid);
        received.push_back(PresentInfoLogDic[present.mailid] = Shared<PresentInfo>::Make(present));
        const auto joining = std::find(newCharacterList_.begin(), newCharacterList_.end(), present.itemcode);
        // A result other than 0 still moves the records to the log but introduces nobody.
        if (result || joining == newCharacterList_.end())
            continue;
        // Struck off before the wait, so a second present with the same character in this answer
        // brings no second introduction. No iterator is used after the wait either, during which
        // the list may change.
        newCharacterList_.erase(joining);
        co_await ShowJoiningCharacter(present.itemcode, TalkKind::Lottery);
    }
    // Left over are characters that weren't introduced; the next request works the list out afresh
    // from the box.
    newCharacterList_.clear();
    PresentReceived.Raise(result, received);
    UpdateCount();
}

}  // namespace Norwend::Models
