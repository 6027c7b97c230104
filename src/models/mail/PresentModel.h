#pragma once
#include <map>
#include <optional>

#include "engine/DateTime.h"
#include "masterdata/Views.h"
#include "models/Model.h"

namespace Norwend::Models {

// Items that the player has been given and may take.
struct PresentInfo {
    using Record = Network::mission_protocol::mail_present_struct;
    explicit PresentInfo(const Record& present) { Set(present); }
    void Set(const Record& present);

    std::uint64_t Id = 0;
    std::optional<DateTime> ReceivedDate, ReceiveLimitDate;  // local; none: not yet, and no limit
    std::uint64_t ItemCode = 0;
    NorwendData::INorwendItemData ItemData;
    std::int32_t ItemCodeToken = 0;
    std::string Message;
    std::uint32_t Count = 0;
    std::uint32_t Status = 0;  // an enum_present_status
};

// The present box, and the log of what was taken from it or has expired.
class PresentModel : public Model<PresentModel> {
public:
    using Presents = std::map<std::uint64_t, Shared<PresentInfo>, std::greater<>>;  // by id, the newest first
    using List = std::vector<Shared<PresentInfo>>;

    PresentModel();

    Presents PresentInfoDic, PresentInfoLogDic;
    std::size_t ReceivablePresentCount = 0;   // as last known
    Event<std::uint32_t> PresentListUpdated;  // an enum_present_request_status: which of the two is complete
    Event<> ReceivablePresentCountUpdate, UpdatePresentBoxList;
    Event<std::uint32_t, const List&> PresentReceived;  // the result, and what has left the box

    void RequestUpdateReceivablePresentCount();
    void RequestReceivableList();  // what has come since the last time
    void RequestLogList();
    void RequestGetPresents(const std::vector<std::uint64_t>& ids);

    // The record of any item, where animas are named after their characters.
    static NorwendData::INorwendItemData GetItemData(std::uint64_t itemCode, std::int32_t token);

private:
    using Records = std::vector<PresentInfo::Record>;
    void OnSize(std::uint32_t size, std::uint32_t status);
    void OnChunk(std::uint32_t status, const Records& presents);
    void OnReceived(std::uint32_t result, const Records& presents);
    void OnUpdate(const Records& presents);
    Routine TakePresents(std::uint32_t result, Records presents);
    void CheckUngetCharacter();
    void UpdateCount();
    static void Put(Presents& presents, const PresentInfo::Record& present);

    std::vector<std::uint64_t> newCharacterList_;  // presents that bring a character whom the player hasn't got
    // The highest id that a chunk has brought, and what it was when the last one was asked for. What the server tells
    // in between doesn't count: older ones may still be missing.
    std::uint64_t fetched_ = 0, asked_ = 0;
};

}  // namespace Norwend::Models
