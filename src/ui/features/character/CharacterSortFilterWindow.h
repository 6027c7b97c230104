#pragma once
#include "core/WindowIndex.h"
#include "engine/Callback.h"
#include "masterdata/Views.h"
#include "models/inventory/InventoryFilterModel.h"
#include "ui/windows/ScreenHold.h"
#include "ui/windows/WindowBase.h"

class Button;
class Label;
class PopupList;
class ScrollView;
class Toggle;

// Narrows a list of characters. What is chosen counts once it is saved, and only if somebody is left; whoever opened
// the window then finds the filter changed, with its IsChange, when the window closes.
class CharacterSortFilterWindow : public WindowBase {
public:
    using Model = Norwend::Models::InventoryFilterModel;
    using CharacterFilter = Model::CharacterFilter;
    enum class Filter {  // its groups
        Attribute,
        Role,
        Race,
        Rarity,
        LeaderSkill,
        AbnormalConditionAttack,
        AbnormalConditionResistance,
        PassiveSkill
    };

    void SetUp();                                                 // the player's own filter
    void SetUp(const Func<int>& checkSortedCharactersCountFunc);  // the same, for another list: how many pass
    void SetUp(CharacterFilter& characterFilter, const Func<int>& checkSortedCharactersCountFunc,
               const std::vector<Filter>& showFilters);  // none: all groups

private:
    using Conditions = Model::CharacterConditions;
    using EffectTypes = Model::EffectTypes;
    using IFilterData = NorwendData::IFilterData;
    struct Choice {
        std::string name;
        EffectTypes codes;  // its own, and those that go with it
    };

    void SetupLeaderSkillList();
    void SetUpFilter();
    void SetDisplayFilter(const std::vector<Filter>& showFilters);
    void RefreshButtonAll();
    void OpenChoices(const char* title, std::vector<Choice> choices, EffectTypes Conditions::*list);
    void Tick(std::vector<Choice> page, std::uint64_t ticked);
    void Save();
    bool IsUnsaved() const;

    void OnClickIconDisp();
    void OnClickAttributeIcon();
    void OnClickRoleIcon();
    void OnClickRaceIcon();
    void OnClickRarityIcon();
    void OnChangeLeaderSkillFilter();
    void OnClickAbnormalCoditionAttackFilterButton();
    void OnClickAbnormalCoditionResistanceFilterButton();
    void OnClickPassiveSkillFilterButton();
    void OnClickSkillDetailFilterButton();
    void OnClickReset();
    void OnClickOk();
    void OnCloseCheck();

    BoundList<Button> objIconButtons{"objIconButtons", 5};  // what the icons show
    // The first button of each group stands for all of it.
    BoundList<Button> spriteAttributeButtons{"spriteAttributeButtons", 8}, spriteRoleButtons{"spriteRoleButtons", 10},
        spriteRaceButtons{"spriteRaceButtons", 10}, spriteRarityButtons{"spriteRarityButtons", 7};
    Bound<PopupList> leaderSkillPopupList{"leaderSkillPopupList", Absent};
    // Of each of these groups: what its button says, and whether all that a character could have counts.
    struct Group {
        Bound<Label> label{"label"};
        Bound<Toggle> all{"all"};
    };
    ::Group<Group> abnormalConditionAttack{"abnormalConditionAttack"},
        abnormalConditionResistance{"abnormalConditionResistance"}, passiveSkill{"passiveSkill"},
        skillDetail{"skillDetail"};
    BoundList<SceneObject> filterRoot{"filterRoot", 0};
    Bound<ScrollView> scrollView{"scrollView", Absent};

    using Me = CharacterSortFilterWindow;
    Handler onIcon_{"OnClickIconDisp", this, &Me::OnClickIconDisp, Absent};
    Handler onAttribute_{"OnClickAttributeIcon", this, &Me::OnClickAttributeIcon, Absent};
    Handler onRole_{"OnClickRoleIcon", this, &Me::OnClickRoleIcon, Absent};
    Handler onRace_{"OnClickRaceIcon", this, &Me::OnClickRaceIcon, Absent};
    Handler onRarity_{"OnClickRarityIcon", this, &Me::OnClickRarityIcon, Absent};
    Handler onLeaderSkill_{"OnChangeLeaderSkillFilter", this, &Me::OnChangeLeaderSkillFilter, Absent};
    Handler onAttack_{"OnClickAbnormalCoditionAttackFilterButton", this,
                      &Me::OnClickAbnormalCoditionAttackFilterButton};
    Handler onResistance_{"OnClickAbnormalCoditionResistanceFilterButton", this,
                          &Me::OnClickAbnormalCoditionResistanceFilterButton};
    Handler onPassive_{"OnClickPassiveSkillFilterButton", this, &Me::OnClickPassiveSkillFilterButton};
    Handler onSkillDetail_{"OnClickSkillDetailFilterButton", this, &Me::OnClickSkillDetailFilterButton};
    Handler onReset_{"OnClickReset", this, &Me::OnClickReset};
    Handler onOk_{"OnClickOk", this, &Me::OnClickOk};
    BackHandler onClose_{"OnCloseCheck", this, &Me::OnCloseCheck};
    WhileShown screen_{this, {WindowIndex::CharacterTradeRequest}};

    Ptr<CharacterFilter> CurrentCharacterFilter;
    Func<int> CheckSortedCharactersCountFunc;
    Conditions chosen_;
    Model::eIconDisp IconDisp{};
    bool isListReplaced_ = false;  // chosen anew, whether or not it is another one
    EffectTypes filterCheckedList;
};
