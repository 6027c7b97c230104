#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "engine/Ptr.h"
#include "masterdata/Forward.h"
#include "protocol/guild_setting_information_struct.h"

class Button;
class InputField;
class Label;
class UIIcon;
class UIItemDataIcon;
class UINumberBadgeController;
class UIOptionSettingToggleGroup;

namespace NorwendData {
struct GuildFlagData;
}

// How a guild presents itself and whom it takes: for who founds one, and for its members. Who may not change it reads
// it.
class UIGuildMaintenance : public NorwendBehaviour {
public:
    Callback<> OnClickCloseAction;  // its window has no more to show
    void Setup();

private:
    using Setting = Norwend::Network::mission_protocol::guild_setting_information_struct;
    void OnShown() override;
    void ShowFounding();
    void ShowGuild();
    void ShowChoices(bool canEdit);
    void ChangeGuildFlag(Ptr<const NorwendData::GuildFlagData> flag);
    void OnUpdateGuildRequestInfoDict();
    Setting Written() const;
    void OnUpdateNameField();

    void OnClickConfirm();
    Routine Create();
    Routine Change();
    void OnClickSelfLeave();
    Routine Secede();
    void OnClickDissolution();
    Routine Dissolve();
    void Ask(const char* key, Routine (UIGuildMaintenance::*question)());
    void Leave();

    void OnClickRequest();
    void OnClickMember();
    void OnClickMasterChange();
    void OnClickGuildFlag();

    Bound<UIItemDataIcon> masterIcon{"masterIcon"};
    Bound<Label> nameHint{"nameHint"}, masterLevelLabel{"masterLevelLabel"}, masterNameLabel{"masterNameLabel"},
        fixedNameLabel{"fixedNameLabel"}, fixedCommentLabel{"fixedCommentLabel"};
    Bound<InputField> guildNameInput{"guildNameInput"}, guildCommentInput{"guildCommentInput"};
    BoundList<UIOptionSettingToggleGroup> choices{"choices", 4};  // permit, style, and both levels
    BoundList<Label> fixedChoices{"fixedChoices", 4};
    Bound<SceneObject> masterContainer{"masterContainer"}, MemberContainer{"MemberContainer"};
    Bound<Button> ConfirmButton{"ConfirmButton"}, RequestButton{"RequestButton"}, MemberButton{"MemberButton"},
        MasterChangeButton{"MasterChangeButton"}, SecessionButton{"SecessionButton"},
        DissolutionButton{"DissolutionButton"}, GuildFlagButton{"GuildFlagButton"};
    Bound<UIIcon> GuildFlagIcon{"GuildFlagIcon"};
    Bound<UINumberBadgeController> ApplyNumberBadgeController{"ApplyNumberBadgeController"};
    using Me = UIGuildMaintenance;
    Handler onUpdateNameField_{"OnUpdateNameField", this, &Me::OnUpdateNameField, Absent};
    Handler onClickConfirm_{"OnClickConfirm", this, &Me::OnClickConfirm, Absent},
        onClickSelfLeave_{"OnClickSelfLeave", this, &Me::OnClickSelfLeave, Absent},
        onClickDissolution_{"OnClickDissolution", this, &Me::OnClickDissolution, Absent},
        onClickRequest_{"OnClickRequest", this, &Me::OnClickRequest, Absent},
        onClickMember_{"OnClickMember", this, &Me::OnClickMember, Absent},
        onClickMasterChange_{"OnClickMasterChange", this, &Me::OnClickMasterChange, Absent},
        onClickGuildFlag_{"OnClickGuildFlag", this, &Me::OnClickGuildFlag, Absent};

    std::uint64_t currentGuildFlagId = 0;
};
