#pragma once
#include <vector>

#include "engine/Callback.h"
#include "engine/Maths.h"
#include "engine/Ptr.h"
#include "engine/Ref.h"
#include "masterdata/Forward.h"
#include "protocol/Forward.h"

namespace NorwendData {
struct FishCharacterData;
}

namespace Norwend::Zoz {

class FieldFishCharcterData;
class FieldManager;
class FieldObjectData;

// Whoever fishes is shown by a character of that kind, which stands in the player's place, or by a fairy beside him.
class FishingCharacters : public Tracked {
public:
    explicit FishingCharacters(FieldManager& field);

    // ---- The player's own
    Callback<> OnSelfReady;  // it is there, or there again
    FieldFishCharcterData* Self() const { return self_.Get(); }
    void SetFishCharaObjActive(bool active);
    void ReSelfCreateFishingCharacter();  // the player has chosen another
    void DeleteSelfFishCharacter();
    void HideSelfCharacter(bool hide);  // the player's usual one
    bool IsInPlaceOfPlayer() const;     // nobody else is to be seen there
    void LookAtTouchedFishingDropPoint(Vector3 point) const;
    static bool IsUsable(const NorwendData::FishCharacterData& row);  // may fish for the player

    // ---- Those of others. They go as soon as the player walks.
    void OnCharacterChangeToFisher(std::uint32_t objectId, std::uint64_t fishCharaCode, std::uint64_t rodCode,
                                   std::uint64_t costumeCode);
    void OnRecvOtherFishCharaStart(std::uint32_t objectId, Vector3 target);
    FieldFishCharcterData* GetOtherFishingCharacter(std::uint32_t objectId) const;
    void OnCheckFishCharacterMoved(std::uint32_t objectId);
    void UpdateOtherFishCharacter();  // after a look at who is seen
    void DeleteOtherFishCharacter();

private:
    using Row = Ptr<const NorwendData::FishCharacterData>;
    struct Other {
        Ref<FieldFishCharcterData> fisher;
        Row row;
        std::uint32_t objectId;
    };
    void CreateFishingCharacter();
    void OnSelfLoaded();
    void UpdateFishTransfrom(FieldFishCharcterData& fisher, const NorwendData::FishCharacterData& row,
                             FieldObjectData& owner) const;
    void SendNotifyChangeToFishMode() const;
    void OnOtherLoaded(FieldFishCharcterData& fisher, Row row);
    void OnCheckFishCharcterDeleted(FieldObjectData& one);
    void Remove(std::uint32_t objectId, bool isPlayerBack);

    FieldManager& field_;
    Ref<FieldFishCharcterData> self_;
    Row selfRow_;
    std::vector<Other> others_;
};

}  // namespace Norwend::Zoz
