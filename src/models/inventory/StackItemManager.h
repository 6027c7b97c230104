#pragma once
#include "masterdata/StackBoostItem.h"
#include "masterdata/StackItem.h"
#include "models/Answer.h"
#include "models/OrderedMap.h"
#include "models/ServerManager.h"
#include "protocol/boost_struct.h"
#include "protocol/bought_lottery_pack_item.h"

namespace Norwend::Zoz {

// A boost that the player has started with an item.
struct BoostItemEffectState {
    Ptr<const NorwendData::StackItem> stackItem;
    Ptr<const NorwendData::StackBoostItem> stackBoostItem;
    std::uint64_t ExpiredAt = 0;  // milliseconds of the server's time; 0: never

    auto BoostType() const { return stackBoostItem->boostType; }
    float BoostValue() const { return stackBoostItem->effectValue; }
    std::uint64_t ItemCode() const { return stackItem->id; }
    const NorwendData::Text& Name() const { return stackItem->name; }
    const NorwendData::Text& Description() const { return stackItem->description; }

    bool IsActive(std::uint64_t now) const { return ExpiredAt >= now; }  // one that never ends doesn't count
    bool IsLoop() const { return ExpiredAt == 0; }
    std::uint64_t GetRemainingTime(std::uint64_t now) const { return ExpiredAt > now ? ExpiredAt - now : 0; }
    float GetNormalizedRemainingTime(std::uint64_t now) const;  // 1 at its beginning
    bool InBlock() const;                                       // it works where the player is
};

// What items do when they are used, and the boosts that run, one of each kind at most.
class StackItemManager : public Models::ServerManager<StackItemManager> {
public:
    using Boost = NorwendData::StackBoostItem::Boost;
    using Effects = std::vector<BoostItemEffectState>;
    using Records = std::vector<Network::mission_protocol::boost_struct>;

    StackItemManager();
    void InitializeManager() { OnSetupReceiver(); }
    void FinalizeManager();

    // ---- Boosts
    Event<const Effects&> OnInitializeBoostItemEffects;         // all that run
    Event<const BoostItemEffectState&> OnBoostItemEffectStart;  // or has another end now
    Event<const BoostItemEffectState&> OnBoostItemEffectEnd;
    void InitializeBoostItemEffectStatus(const Records& boosts);  // of an area or a block that is entered
    Effects GetAvailableBoostItemEffectState() const;
    static Ptr<const NorwendData::StackBoostItem> GetBoostItem(Ptr<const NorwendData::StackItem> stackItem);
    float GetEffectValue(Boost kind) const;       // 0 without one
    std::uint64_t GetItemCode(Boost kind) const;  // the same
    bool IsBoostItemEffectActive(Boost kind) const;
    bool IsMonsterRepellentActive() const { return IsBoostItemEffectActive(Boost::MonsterRepellent); }
    static bool IsShowEffect(Boost kind);  // the player is shown it
    void RequestBoost();

    // ---- Using items
    void UseStackItem(std::uint64_t code);
    // What a ticket gives is shown by itself.
    static Models::Answer UseTicketItem(std::uint64_t code) { return RequestUseTicketItem(code, 1); }
    static Models::Answer UseManyTicketsItem(std::uint64_t code, std::uint32_t count) {
        return RequestUseTicketItem(code, count);
    }
    Event<> ActionOnRecvUseTicket;             // answered, whatever the result
    Event<std::uint32_t> OnUseQuestOrderItem;  // result

private:
    using Drawn = std::vector<Network::mission_protocol::bought_lottery_pack_item>;
    static Models::Answer RequestUseTicketItem(std::uint64_t code, std::uint32_t count);
    void OnRecvNotifyUpdateBoost(const Records& boosts);
    void OnRecvUseTicket(std::uint32_t result, std::uint64_t itemcode, std::uint32_t count, const Drawn& getitems);
    void OnRecvUseQuestOrderItem(std::uint32_t result);
    // ui/features/lottery/LotteryModelWindows.cpp
    static void ShowTicketResult(std::uint64_t itemcode, std::uint32_t count, const Drawn& getitems);

    OrderedMap<Boost, BoostItemEffectState> boostItemEffects_;
};

}  // namespace Norwend::Zoz
