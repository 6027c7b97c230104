/*
 * Declares one debug page whose twenty-five handler entries tie named events to the methods that
 * answer them. Numbers come in through the bound text inputs, choices through the bound popup
 * lists, and work that goes in several steps is declared as a Routine. Things to be given travel
 * as lists of 64-bit codes, while the characters to be grown are named by Serials. Who is to grow
 * is kept in buildupTarget_, so that choice outlives the click that made it and holds for later
 * buttons.
 */
#pragma once
#include "UIDebugGrowth.h"

// Declared by name alone, since the members below merely wrap these types in Bound. A source file
// that calls anything on a Label or a PopupList has to include its full header.
class Label;
class PopupList;

// Gives the account whatever it would have to earn: a card, all things of a kind, rooms for its Norwend. Beside that,
// the people who are chosen below grow by themselves.
class UIDebugAddItem : public UIDebugGrowth {
private:
    using Codes = std::vector<std::uint64_t>;
    void OnOpen() override;

    // ---- One card
    void CreateCardNameList();
    void OnChangeCardName();
    void OnClickSendCard();

    // ---- Many things
    void Give(const Codes& codes, const std::string& report, std::uint32_t times = 1);  // {0}: how many kinds
    void OnClickSendAllStackedItem();
    void OnClickSendAllEquipment();
    void OnClickSendAllNorwendParts();
    void OnClickSendAllCostume();
    void OnClickSendDebugItems();
    void OnClickAddAmulet();
    void OnClickSendAllCharacter();  // the last digit of a button's name is their rarity
    void OnClickSendAllBeast();
    void OnClickCreateNorwendExterior();

    // ---- Rooms (UIDebugRooms.cpp)
    static Codes Rooms(bool atHighestLevel);
    void OnClickSendAllNorwendFacility();
    void OnClickSendAllNorwendFacilityMax();
    void OnClickGodFacility();
    void OnClickGodFacilitySet();
    // A Routine can pause between its steps, which a click handler returning void cannot. That is
    // why a button that needs one has a plain handler beside it, here OnClickGodFacilitySet.
    Routine GodFacilitySet();
    Routine BuildUpGoldRoom();
    // Takes the list by value on purpose: a coroutine keeps its by-value parameters in its own
    // frame, while a reference could point to a list that is gone once the routine has paused and
    // the caller has returned.
    Routine InstallRooms(Codes wanted);

    // ---- Who grows, and how far
    void OnClickBuildupTarget();
    void ShowTarget();
    // Const like its two neighbours, so asking who is chosen, or how that is worded, can be
    // repeated without changing the choice.
    Serials GetBuildupTargetCharacaters() const;
    const char* GetBuildupTargetText() const;
    int GetRetryCountMax() const;
    // After a question; `steps` makes the routine, `report` ends it.
    void AskAndRun(const std::string& question, const std::function<Routine()>& steps, const std::string& report);
    void OnClickEquipmentLimitbreak();
    void OnClickSkillLevelup();
    void OnClickSetLevel();
    void OnClickLimitbreak();
    void OnClickAnimaEnhance();
    void OnClickAuxiliaryEquipment();
    void OnClickRuneSetup();
    void OnClickFormationLevelup();
    void OnClickGetCharactersPack();
    Routine MakeDecks();

    // The string is what Bound is given to go by, not the member's name, and it repeats that name
    // letter for letter, blessinfNameList included. Correcting the spelling in one place alone
    // would make the two differ.
    Bound<PopupList> cardNameList{"cardNameList"}, blessinfNameList{"blessinfNameList"}, rarityList{"rarityList"},
        attributeList{"attributeList"};
    // These hold text, not numbers. A method that needs a level or a count has to parse Value()
    // first and decide what empty or unreadable text means.
    Bound<InputField> inputCardNum{"inputCardNum"}, equipmentLimitBreakLevelInput{"equipmentLimitBreakLevelInput"},
        skillLevelInput{"skillLevelInput"}, characterLevelInput{"characterLevelInput"},
        formationLevelInput{"formationLevelInput"}, auxiliaryEquipmentRarityInput{"auxiliaryEquipmentRarityInput"},
        characterLimitBreakLevelInput{"characterLimitBreakLevelInput"},
        norwendExteriorCountInput{"norwendExteriorCountInput"},
        norwendExteriorRarityInput{"norwendExteriorRarityInput"},
        norwendExteriorLevelInput{"norwendExteriorLevelInput"};
    Bound<Label> buildupTargetLabel{"buildupTargetLabel"};

    using Me = UIDebugAddItem;
    // The bound must match the list: a twenty-sixth entry does not compile until the 25 is raised.
    // The string is the event's name and the pointer the method to call, so renaming a method
    // leaves its event as it was.
    Handler handlers_[25]{{"OnChangeCardName", this, &Me::OnChangeCardName, Absent},
                          {"OnClickSendCard", this, &Me::OnClickSendCard, Absent},
                          {"OnClickSendAllStackedItem", this, &Me::OnClickSendAllStackedItem, Absent},
                          {"OnClickSendAllEquipment", this, &Me::OnClickSendAllEquipment, Absent},
                          {"OnClickSendAllNorwendParts", this, &Me::OnClickSendAllNorwendParts, Absent},
                          {"OnClickSendAllCostume", this, &Me::OnClickSendAllCostume, Absent},
                          {"OnClickSendDebugItems", this, &Me::OnClickSendDebugItems, Absent},
                          {"OnClickAddAmulet", this, &Me::OnClickAddAmulet, Absent},
                          {"OnClickSendAllCharacter", this, &Me::OnClickSendAllCharacter, Absent},
                          {"OnClickSendAllBeast", this, &Me::OnClickSendAllBeast, Absent},
                          {"OnClickCreateNorwendExterior", this, &Me::OnClickCreateNorwendExterior, Absent},
                          {"OnClickSendAllNorwendFacility", this, &Me::OnClickSendAllNorwendFacility, Absent},
                          {"OnClickSendAllNorwendFacilityMax", this, &Me::OnClickSendAllNorwendFacilityMax, Absent},
                          {"OnClickGodFacility", this, &Me::OnClickGodFacility, Absent},
                          {"OnClickGodFacilitySet", this, &Me::OnClickGodFacilitySet, Absent},
                          {"OnClickBuildupTarget", this, &Me::OnClickBuildupTarget, Absent},
                          {"OnClickEquipmentLimitbreak", this, &Me::OnClickEquipmentLimitbreak, Absent},
                          {"OnClickSkillLevelup", this, &Me::OnClickSkillLevelup, Absent},
                          {"OnClickSetLevel", this, &Me::OnClickSetLevel, Absent},
                          {"OnClickLimitbreak", this, &Me::OnClickLimitbreak, Absent},
                          {"OnClickAnimaEnhance", this, &Me::OnClickAnimaEnhance, Absent},
                          {"OnClickAuxiliaryEquipment", this, &Me::OnClickAuxiliaryEquipment, Absent},
                          {"OnClickRuneSetup", this, &Me::OnClickRuneSetup, Absent},
                          {"OnClickFormationLevelup", this, &Me::OnClickFormationLevelup, Absent},
                          {"OnClickGetCharactersPack", this, &Me::OnClickGetCharactersPack, Absent}};

    // Starts at everybody with each new page object and is not written to any setting here. It is
    // a plain int, so code that changes it must keep it within 0 to 2.
    int buildupTarget_ = 0;  // 0: everybody, 1: all teams, 2: the first team
};
