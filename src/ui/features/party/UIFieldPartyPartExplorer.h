/*
 * Declares the list of parties to join and the cell for one of them. The list owns the request and
 * the filter, while a cell keeps a shared party and opens the join window or the leader's profile
 * by itself.
 */
#pragma once
#include "models/party/FieldPartyInfo.h"
#include "ui/features/party/FieldPartyRecruit.h"
#include "ui/widgets/TableRows.h"

class Label;
class UIExplorerRankCell;
class UIItemDataIcon;

// A party that looks for members, with who leads it.
class UIFieldPartyCell : public NorwendBehaviour {
public:
    using Party = Shared<Norwend::Models::FieldPartyInfo>;
    // May be called again for another party: it writes each text and sets or clears the portrait.
    void SetupCell(const Party& party);

private:
    void OnClickJoin();
    void OnClickDetail();

    Bound<Label> characterNameLabel{"characterNameLabel"}, characterLevelLabel{"characterLevelLabel"},
        partyNameLabel{"partyNameLabel"}, guildLabel{"guildLabel"}, areaInfoLabel{"areaInfoLabel"},
        purposeLabel{"purposeLabel"}, moodLabel{"moodLabel"}, createTimeLabel{"createTimeLabel"},
        playerCountLabel{"playerCountLabel"}, inviteTypeLabel{"inviteTypeLabel"};
    Bound<UIItemDataIcon> characterIcon{"characterIcon"};
    Bound<UIExplorerRankCell> explorerRankCell{"explorerRankCell"};
    Handler onClickJoin_{"OnClickJoin", this, &UIFieldPartyCell::OnClickJoin};
    Handler onClickDetail_{"OnClickDetail", this, &UIFieldPartyCell::OnClickDetail};
    Party partyInfo;
};

// The parties that look for members, as far as they suit the player.
class UIFieldPartyPartExplorer : public NorwendBehaviour {
public:
    void UpdateList();  // asks the server

private:
    using Party = UIFieldPartyCell::Party;
    void OnShown() override;
    // isAwaited_ stays true if this cuts off a request, so the next showing asks again.
    void OnHidden() override { routine.Stop(); }
    Routine IEGetList();
    // Takes the parties the model already has; no request is sent.
    void UpdateListByFilter();
    void Show(std::vector<Party> parties);
    void ShowFilter();
    void OnClickFilterButton();
    // Receives the chosen purpose and mood, and renews the rows only while the list is shown.
    void OnDecided(FieldPartyRecruit::Aims aims);

    Template<UIFieldPartyCell> fieldpartyCellTemplate{"fieldpartyCellTemplate"};
    Bound<CarouselTableView> tableView{"tableView"};
    Bound<SceneObject> noPartyMessage{"noPartyMessage"};
    Bound<SceneObject> filterEnable{"filterEnable"};  // a mark on its button while one is applied
    Handler onFilter_{"OnClickFilterButton", this, &UIFieldPartyPartExplorer::OnClickFilterButton};
    Handler onUpdate_{"OnClickUpdate", this, &UIFieldPartyPartExplorer::UpdateList};
    TableRows<Party, UIFieldPartyCell> rows_;
    // Kept so that a new request or hiding can stop the one under way.
    RoutineHandle routine;
    bool isAwaited_ = true;  // the answer to it
};
