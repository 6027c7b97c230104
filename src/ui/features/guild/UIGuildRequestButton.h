#pragma once
#include "core/NorwendBehaviour.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"

// Asks the guild for a thing. It is seen for what a guild may be asked for, and tells why it can't be asked now.
class UIGuildRequestButton : public NorwendBehaviour {
public:
    void SetUp(const NorwendData::INorwendItemData& item);

private:
    const char* Hindrance() const;  // the text that tells it, or null
    void OnTapRequestItemToGuild();
    void OnRecvRequestItemResult(std::uint32_t result);
    void OnShown() override;
    void ShowState();
    Handler onTap_{"OnTapRequestItemToGuild", this, &UIGuildRequestButton::OnTapRequestItemToGuild, Absent};

    Setting<bool> staysLit{"staysLit"};  // also while it can only tell why not
    NorwendData::INorwendItemData item_;
};
