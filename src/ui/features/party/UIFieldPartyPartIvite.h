#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "models/party/FieldPartyInfo.h"

class Toggle;
class UIFieldPartyMemberInfo;

// Players whom the leader may invite.
class UIFieldPartyPartIvite : public NorwendBehaviour {
public:
    enum class SearcType { NearBy, Guild, Friend };
    // Asks somebody into the party. What comes of it is told wherever the player is by then.
    static void Invite(const std::string& name, std::uint32_t accountId, const Callback<>& onFailed = {});

private:
    void OnShown() override;
    void OnHidden() override;
    void OnClickUpdate() { ChangeSlectedType(selecttingType, true); }
    void OnChangeSource();
    void ChangeSlectedType(SearcType type, bool force);
    Routine IESetSearchList(SearcType type);
    void ActionRequestInvite(const Norwend::Models::FieldPartyMemberInfo& member);
    void ClearAll();

    Template<UIFieldPartyMemberInfo> otherPlayerCellTemplate{"otherPlayerCellTemplate"};
    Bound<SceneObject> uITable{"uITable"};
    BoundList<Toggle> sources{"sources", 3};  // in the order of SearcType
    Handler onSource_{"OnChangeSource", this, &UIFieldPartyPartIvite::OnChangeSource, Absent};
    Handler onUpdate_{"OnClickUpdate", this, &UIFieldPartyPartIvite::OnClickUpdate};
    std::vector<Ref<UIFieldPartyMemberInfo>> cellList;
    SearcType selecttingType = SearcType::NearBy;
    RoutineHandle searchRoutine;
    bool isSearching_ = false;
};
