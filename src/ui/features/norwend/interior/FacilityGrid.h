#pragma once
#include <memory>
#include <vector>

#include "FacilityZodoEffect.h"
#include "masterdata/Forward.h"

class UIModelView;

// One square of a floor.
struct FacilityBlockData {
    std::uint32_t Floor = 0;
    std::uint8_t State = 0, X = 0, Y = 0;
    std::uint32_t Serial = 0;        // of the facility on it; 0: none
    bool IsReleasingBlock = false;   // a new level has just opened it, and the player sees that
    Ref<SceneObject> BlockObject{};  // in the view, at its middle
    FacilityZodoEffect BlockEffect, CloseEffect;

    FacilityBlockData();
    bool IsOpen() const { return State == 0; }
    bool HasBoards() const { return State >= 2; }  // they mark it as closed
};

// The squares of the floor that is shown: where facilities may stand, and which ones do. Columns grow to the right of
// the view, rows towards the eye; its middle is that of the view.
class FacilityGrid {
public:
    using Rows = NorwendData::Map<std::uint8_t, Ptr<const NorwendData::NorwendFacilityBlockData>>;
    using Block = FacilityBlockData;

    void Setup(std::uint32_t floor, const Rows& rows, UIModelView* view);
    void Clear();
    std::uint32_t Size() const { return size_; }  // of each side
    const std::vector<std::unique_ptr<Block>>& Blocks() const { return blocks_; }
    Block* Find(std::uint32_t x, std::uint32_t y) const;
    Block* FindAt(Vector3 scenePoint) const;
    Vector3 MiddleOf(std::uint32_t x, std::uint32_t y, std::uint32_t side) const;

    // A square of facilities, from its first block on. What `serial` stands on counts as free.
    bool CanInstalled(std::uint32_t x, std::uint32_t y, std::uint32_t side, std::uint32_t serial = 0) const;
    bool IsFree(std::uint32_t x, std::uint32_t y, std::uint32_t side) const;  // all of it lies on the floor
    Block* FirstPlaceFor(std::uint32_t side) const;
    void Install(std::uint32_t x, std::uint32_t y, std::uint32_t side, std::uint32_t serial);
    void Store(std::uint32_t serial);
    void StoreAll();

    void ShowBlockEffects(bool on);  // of free ones, while something is moved
    void OnFinishLevelupProduction();

private:
    template <class F>
    bool ForSquare(std::uint32_t x, std::uint32_t y, std::uint32_t side, F visit) const;

    std::vector<std::unique_ptr<Block>> blocks_;
    std::uint32_t size_ = 0;
};
