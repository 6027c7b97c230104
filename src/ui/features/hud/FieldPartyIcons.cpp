#include "FieldPartyIcons.h"

#include <algorithm>

#include "engine/ComponentType.h"
#include "masterdata/GameSettingsHelper.h"
#include "models/map/FieldMode.h"
#include "models/party/FieldPartyModel.h"
#include "ui/widgets/MarkedPortrait.h"
#include "ui/widgets/UIItemDataIcon.h"
#include "ui/widgets/UIUtility.h"
#include "ui/windows/WindowManager.h"

using namespace Norwend::Models;
using Norwend::Zoz::GameSettingsHelper;
using Norwend::Zoz::WindowIndex;

COMPONENT(FieldPartyIcons);

void FieldPartyIcons::OnShown() {
    auto& model = FieldPartyModel::Get();
    Follow(model.ActionUpdatePartyInfoFieldMenu, &FieldPartyIcons::ActionUpdateFieldPartyIcon);
    ActionUpdateFieldPartyIcon(model.fieldPartyInfo);
    model.SendRequestGetSelfPartyInfo();
}
void FieldPartyIcons::ActionUpdateFieldPartyIcon(const Shared<FieldPartyInfo>& party) {
    for (auto& icon : ptMemberIcons)
        icon.GetObject().SetActive(false);
    if (!party || !FieldPartyModel::Get().isJoiningParty())
        return;
    auto members = party->PartyMemberList;
    std::stable_partition(members.begin(), members.end(), [](const auto& one) { return one.AccountId != 0; });
    std::stable_partition(members.begin(), members.end(),
                          [&](const auto& one) { return one.AccountId && one.AccountId == party->LeaderId; });
    const std::size_t places = CurrentFieldMode() == FieldMode::Enigma
                                   ? GameSettingsHelper::FieldPartyMaxMembersInEnigma()
                                   : GameSettingsHelper::FieldPartyMaxMembers();
    for (std::size_t i = 0; i < std::min({places, members.size(), ptMemberIcons.size()}); ++i)
        if (const auto character = members[i].AccountId ? members[i].GetMemberAsCharacter() : nullptr) {
            ptMemberIcons[i].GetObject().SetActive(true);
            MarkedPortrait::Mark(ptMemberIcons[i], members[i].AccountId);
            ptMemberIcons[i].Setup(*character);
        }
}
void FieldPartyIcons::OnClickMember() {
    WindowManager::CreateAndOpen(WindowIndex::FieldPartyWindow);
}
