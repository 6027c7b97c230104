#pragma once
#include "field/scene/CreationQueue.h"
#include "models/OrderedMap.h"
#include "models/ServerListener.h"

namespace NorwendData {
struct WarpPointData;
}
namespace Norwend::Models {
class NorwendBodyInventoryInfo;
}

namespace Norwend::Zoz {

class FieldManager;
class FieldObjectData;
class NorwendFieldData;
class SelfPlayerFieldData;

// The Norwends that travel behind their owners, and what the server tells of the player's own.
class FieldNorwends : public Models::ServerListener {
public:
    using SelfRecord = Network::mission_protocol::field_self_norwend_information_struct;
    using AnotherRecord = Network::mission_protocol::field_another_norwend_information_struct;
    using Parts = std::vector<Network::mission_protocol::equip_norwend_parts_struct>;
    using PartChanges = std::vector<Network::mission_protocol::setting_norwend_parts_struct>;
    using FacilityChanges = std::vector<Network::mission_protocol::norwend_facility_diff_struct>;
    OrderedMap<std::uint32_t, Ref<NorwendFieldData>> NorwendList;  // by their owners' object ids

    explicit FieldNorwends(FieldManager& field);
    void OnUpdate() { changed_.Step(); }

    // Makes it, or gives the one that is there what is new. Where none may be, it goes.
    Routine CreateSelfNorwend(std::uint32_t ownerId, SelfRecord info);
    void ShowSelfNorwend();  // or hides it, as the settings want it now
    void ShowAnotherNorwend(std::uint32_t ownerId, const AnotherRecord& info);  // in place of what is still on its way
    void DestroyNorwend(std::uint32_t ownerId);

    // ---- The player's own
    Ref<NorwendFieldData> SelfNorwendFieldData() const;
    static std::uint32_t NorwendBodySerial();  // 0 without one
    static bool HasNorwend() { return NorwendBodySerial() != 0; }
    static Shared<Models::NorwendBodyInventoryInfo> NorwendBodyInfo();
    void OnTouchNorwend(FieldObjectData& touched);
    void TakeInformation(const SelfRecord& info);

    Event<std::uint64_t, std::uint32_t, std::uint64_t, const Parts&> NotifyResetUINorwendModel;  // body, level, cover
    Event<> NotifyUpdateSelfNorwend;  // also while the settings hide it
    Event<SelfPlayerFieldData&> NotifyUpdateNorwendMana;
    Event<> NotifyUpdateNorwendBody, NotifyUpdateNorwendCover;
    Event<const FacilityChanges&> NotifyUpdateNorwendFacility;

    // ---- Changes of it
    void SendRequestNorwendEquip(std::uint32_t serial);  // another body, which keeps the parts
    void SendRequestNorwendExterior(std::uint64_t bodyCode, std::uint64_t coverCode, const Parts& requestParts);
    void SendRequestNorwendCover(std::uint64_t itemCode);
    void SendRequestNorwendPartsEquip(const PartChanges& requestParts);
    void SendRequestNorwendPartsInvisbile(std::uint32_t serial, bool invisible);

    Ptr<const NorwendData::WarpPointData> GetNearNorwendPost(Vector3 origin) const;  // null: none, or no warp point

private:
    template <class Kind>
    Routine Create(std::uint32_t ownerId, typename Kind::Record info);
    void Remove(std::uint32_t ownerId);
    bool ReChangeOldNorwendEquipment();

    void OnUpdateSelfNorwend(std::uint32_t objectId, const SelfRecord& info);
    void OnUpdateAnotherNorwend(std::uint32_t objectId, const AnotherRecord& info);
    void OnUpdateNorwendMana(const Network::mission_protocol::norwend_mana_struct& mana);
    void OnUpdateNorwendExperience(std::uint32_t oldexp, std::uint32_t newexp);
    void OnUpdateNorwendParts(std::uint32_t result);
    void OnUpdateNorwendFacility(std::uint32_t result);
    void OnRecvUpdateNorwendFacility(const FacilityChanges& facilities);
    void OnRecvGetNorwendTalkAnima(std::uint64_t characterbasecode, std::uint32_t getcount,
                                   std::uint32_t dailygetcount);
    void OnRecvNorwendBattleChat(const std::vector<std::string>& worldcall);

    FieldManager& field_;
    CreationQueue changed_;
    bool isBodyChange_ = false;  // has been asked for
    Callback<> onPartsRefused_;  // the new body, which waits for them, is seen without
    double smilesUntil_ = 0;
};

}  // namespace Norwend::Zoz
