#pragma once
#include <optional>

#include "models/ServerManager.h"
#include "models/event/AutoSearchResultModel.h"

namespace Norwend::Zoz {

// The player's team can go on searching the area while he is away: it begins when he leaves the server, and what it has
// found is asked for when he is back.
class AutoSearchManager : public Models::ServerManager<AutoSearchManager> {
public:
    AutoSearchManager();
    void InitializeManager() { OnSetupReceiver(); }
    void FinalizeManager();

    static bool CanUseAutoSearch();  // the Norwend has what it takes
    static Ptr<const NorwendData::AutoSearchAreaData> GetSearchAreaData();
    static void RequestOpenDetailUI();
    static void RequestStartAutoResearch();  // asks the player

    void RequestSearchResult();  // once in each field
    void TellIfTooShort();       // whoever has sent his team out, and came back before it found anything
    Event<> OnResult;
    bool HasAutoSearchResult() const { return result_ && !result_->IsEmpty(); }
    void RequestOpenResultUI();  // which takes it along

private:
    void OnRecievedResult(const Network::mission_protocol::autosearch_result_struct& result);

    std::optional<Models::AutoSearchResultModel> result_;
    bool isRequested_ = false, wasTooShort_ = false;
};

}  // namespace Norwend::Zoz
