#pragma once
#include <array>
#include <memory>

#include "FacilityEditPart.h"
#include "UINorwendFacilityNpcInfo.h"
#include "WanderingModel.h"
#include "models/inventory/ItemInventoryModel.h"

class UIModelLoader;

namespace NorwendData {
struct NorwendEventCharaData;
struct NorwendFacilityTalkData;
}  // namespace NorwendData

// Some of the player's characters stroll about aboard: whom an event brings, whom a quest is about, and up to three
// heroes who may have something for him. They stay for a while, also when he looks elsewhere.
class FacilityCrew : public FacilityEditPart {
public:
    using Character = Norwend::Models::CharacterInventoryInfo;
    using Row = Ptr<const NorwendData::CharacterData>;
    using NpcType = UINorwendFacilityNpcInfo::NpcType;
    using Talk = NorwendData::NorwendFacilityTalkData;

    struct Member : WanderingModel {
        using WanderingModel::WanderingModel;
        NpcType type = NpcType::NormalNpc;
    };

    using Codes = std::vector<std::uint64_t>;
    std::optional<Codes> acquiredBonusCharaBaseCodeList;    // who has given something today; none until it is told
    static inline bool isPlayedNpcAnimaNavigation = false;  // since the start he has heard, or knew, what heroes give

    Member* FindByCollider(const Collider* touched) const;
    void RemakeNpcAll();  // others come in their place
    void ShowNpcs(bool visible);
    void SwitchNpcCollider(bool isEnabled);         // they are in the way of what is moved
    static bool IsValidTalkData(const Talk& talk);  // it may be held now
    const std::vector<Ptr<const Talk>>& QuestTalks() const { return questCharaTalkList_; }
    const std::vector<std::uint32_t>& EventSeries() const { return eventCharaBaseSerieslist_; }

private:
    static constexpr std::size_t kAll = 5, kHeroes = 3;
    struct Chosen {
        Row character;
        NpcType type = NpcType::NormalNpc;
        Ptr<const NorwendData::NorwendEventCharaData> event{};
    };
    struct SeenFlag {
        std::uint64_t category, index;
        std::int64_t value;
    };

    void OnShown() override;
    void OnHidden() override;
    void OnFrame() override;
    void OnRemoved() override { Clear(); }
    void OnGround(SceneObject& ground);
    void OnNpcLoadEnd(std::uint32_t index, SceneObject* model, Component* motionController);
    Routine GiveHint(bool isNew);
    bool HasGiverAboard() const;
    void AskForGivers();
    Routine HearOfGivers();
    bool HaveFlagsChanged() const;
    Routine CreateNpc();
    void Choose();
    std::optional<Chosen> ChooseEventCharacter();
    std::vector<Row> ChooseQuestCharacters(const std::vector<Chosen>& others);
    std::vector<Row> ChooseHeroes(const std::vector<Chosen>& others, const std::vector<Row>& wanted) const;
    void Load(std::uint32_t index);
    void Clear();

    Bound<SceneObject> ObjectPartsUIRoot{"ObjectPartsUIRoot"};
    Template<UINorwendFacilityNpcInfo> ObjectNpcUITemplate{"ObjectNpcUITemplate"};
    std::vector<std::unique_ptr<Member>> members_;
    std::vector<std::uint32_t> eventCharaBaseSerieslist_;
    std::vector<Ptr<const Talk>> questCharaTalkList_;
    std::vector<SeenFlag> npcFlagCacheList_;  // by which the last choice was made
    std::uint64_t chosenAt_ = 0;              // milliseconds; 0: anew
    Ref<UIModelLoader> npcModelLoader_;
    Ref<SceneObject> ground_;
    RoutineHandle hint_;
    bool hasEverybodyCome_ = false;
    bool isPlayedHeroTapFavoriteNavigation = false;  // he has heard of favourites, or has some
};
