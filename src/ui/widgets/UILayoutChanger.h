/*
 * Pairs each target with one rect per state; callers choose by mode or by a plain campaign flag.
 */
#pragma once
#include "core/NorwendBehaviour.h"

class RectWidget;

// Two sets of anchors: without and with a campaign.
class UILayoutChanger : public NorwendBehaviour {
public:
    struct TargetAndRectsSetting {
        // Each may be absent; ChangeLayout then passes over the entry.
        Bound<RectWidget> changeTarget{"changeTarget", Absent}, normalRect{"normalRect", Absent},
            campaignRect{"campaignRect", Absent};
    };
    // None changes nothing.
    enum class Mode { None, Normal, Campaign };
    GroupList<TargetAndRectsSetting, 8> settings{"settings"};
    void ChangeLayout(Mode mode);
    void ChangeLayoutIsCampaign(bool isCampaign) { ChangeLayout(isCampaign ? Mode::Campaign : Mode::Normal); }
};
