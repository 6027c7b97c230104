/*
 * Keeps the squares of one floor with the serials of what stands on them, and answers where a
 * facility fits. Setup comes first: it builds the blocks and the size that positions are reckoned
 * from, and leaves the squares empty, so Install has to enter the facilities again. A facility has
 * its serial in each block it covers, which is how Store finds them. Changing serials doesn't
 * touch the marks in the view; ShowBlockEffects has to be called for that.
 */
#include "FacilityGrid.h"

#include "core/constants/EffectID.h"
#include "masterdata/NorwendFacilityBlockData.h"
#include "ui/widgets/UIModelView.h"
#include "ui/widgets/UIUtility.h"

using Norwend::EffectID;

FacilityBlockData::FacilityBlockData()
    : BlockEffect(EffectID::NorwendFacilityEditBlock), CloseEffect(EffectID::NorwendFacilityCloseBlock) {}

// ---- The floor

void FacilityGrid::Setup(std::uint32_t floor, const Rows& rows, UIModelView* view) {
    constexpr int kRelease = 2;  // a trigger of the mark
    size_ = static_cast<std::uint32_t>(rows.size());
    // Old blocks are taken over by their place, so their scene objects and effects live on. A
    // block that was taken leaves a null here, hence the checks; what remains at the end is no
    // longer on the floor and loses its object.
    auto before = std::exchange(blocks_, {});
    for (const auto& entry : rows) {
        const std::uint8_t y = entry.key;
        const auto row = entry.value;
        // The size is the number of rows, so 8 rows leave room for keys 0 to 7. Larger keys are
        // skipped, and longer rows are cut at the same width.
        if (!row || y >= size_)
            continue;
        for (std::uint32_t x = 0; x < std::min<std::size_t>(size_, row->x.size()); ++x) {
            const auto known = std::find_if(before.begin(), before.end(),
                                            [&](const auto& one) { return one && one->X == x && one->Y == y; });
            auto block = known == before.end() ? std::make_unique<Block>() : std::move(*known);
            const std::uint8_t state = row->x[x];
            // Needs the old Floor and State, so it comes before they are overwritten. State 2
            // turning to 0 on the same floor is a release; a new block starts at 0, which counts
            // as open, and so isn't one.
            block->IsReleasingBlock = block->Floor == floor && !block->IsOpen() && !state;
            block->Floor = floor;
            block->State = state;
            block->X = static_cast<std::uint8_t>(x);
            block->Y = y;
            block->Serial = 0;
            if (view) {
                if (!block->BlockObject) {
                    block->BlockObject =
                        view->ModelRoot->AddChild("Block" + std::to_string(x) + "_" + std::to_string(y));
                    view->AddModel(*block->BlockObject);
                }
                block->BlockObject->SetLocalPosition(MiddleOf(x, y, 1));
                // State 1 is closed too but has no boards, so it gets no mark.
                block->CloseEffect.Show(block->IsReleasingBlock || block->HasBoards(), *block->BlockObject);
                if (block->IsReleasingBlock)
                    block->CloseEffect.KickTrigger(kRelease);
            }
            blocks_.push_back(std::move(block));
        }
    }
    for (const auto& gone : before)
        if (gone)
            UIUtility::DeleteObject(gone->BlockObject);
}

void FacilityGrid::Clear() {
    for (const auto& block : std::exchange(blocks_, {}))
        UIUtility::DeleteObject(block->BlockObject);
}

FacilityBlockData* FacilityGrid::Find(std::uint32_t x, std::uint32_t y) const {
    for (const auto& block : blocks_)
        if (block->X == x && block->Y == y)
            return block.get();
    return nullptr;
}
FacilityBlockData* FacilityGrid::FindAt(Vector3 scenePoint) const {
    // From the middle of a square to its corner it is about 0.71, so 0.75 reaches it. A block
    // without an object gets `nearest` as its distance, which isn't less than itself, and is
    // passed over.
    float nearest = 0.75f;  // so that nothing is left between their corners
    FacilityBlockData* found = nullptr;
    for (const auto& block : blocks_)
        if (const float away = block->BlockObject ? Distance(block->BlockObject->Position(), scenePoint) : nearest;
            away < nearest) {
            nearest = away;
            found = block.get();
        }
    return found;
}
Vector3 FacilityGrid::MiddleOf(std::uint32_t x, std::uint32_t y, std::uint32_t side) const {
    const float half = static_cast<float>(side) / 2, edge = static_cast<float>(size_) / 2;
    // Rows come towards the eye, so z falls as y grows. On a floor of 8, block 0, 0 has its middle
    // at x -3.5 and z 3.5; with a side of 2 it is -3 and 3.
    return {static_cast<float>(x) + half - edge, 0, edge - static_cast<float>(y) - half};
}

// ---- Who stands where

// Ends where there is no block, or the visitor says no.
template <class F>
bool FacilityGrid::ForSquare(std::uint32_t x, std::uint32_t y, std::uint32_t side, F visit) const {
    // Blocks visited before a failure keep what the visitor wrote, so Install needs a square that
    // is known to lie on the floor.
    for (std::uint32_t row = 0; row < side; ++row)
        for (std::uint32_t column = 0; column < side; ++column) {
            Block* block = Find(x + column, y + row);
            if (!block || !visit(*block))
                return false;
        }
    return true;
}

bool FacilityGrid::CanInstalled(std::uint32_t x, std::uint32_t y, std::uint32_t side, std::uint32_t serial) const {
    return ForSquare(x, y, side, [serial](const Block& block) {
        return block.IsOpen() && (!block.Serial || block.Serial == serial);
    });
}
bool FacilityGrid::IsFree(std::uint32_t x, std::uint32_t y, std::uint32_t side) const {
    // State isn't asked here, so closed squares pass too; CanInstalled is the stricter check.
    return ForSquare(x, y, side, [](const Block& block) { return !block.Serial; });
}
FacilityBlockData* FacilityGrid::FirstPlaceFor(std::uint32_t side) const {
    for (const auto& block : blocks_)
        if (CanInstalled(block->X, block->Y, side))
            return block.get();
    return nullptr;
}
void FacilityGrid::Install(std::uint32_t x, std::uint32_t y, std::uint32_t side, std::uint32_t serial) {
    ForSquare(x, y, side, [serial](Block& block) {
        block.Serial = serial;
        return true;
    });
}
void FacilityGrid::Store(std::uint32_t serial) {
    for (const auto& block : blocks_)
        if (block->Serial == serial)
            block->Serial = 0;
}
void FacilityGrid::StoreAll() {
    for (const auto& block : blocks_)
        block->Serial = 0;
}

// ---- Marks

void FacilityGrid::ShowBlockEffects(bool on) {
    // Closed and taken blocks get false even when `on` is true, so a repeated call puts out marks
    // that no longer hold.
    for (const auto& block : blocks_)
        if (block->BlockObject)
            block->BlockEffect.Show(on && block->IsOpen() && !block->Serial, *block->BlockObject);
}
void FacilityGrid::OnFinishLevelupProduction() {
    // The exchange leaves nothing to do for a second call. Blocks that are still closed keep their
    // boards.
    for (const auto& block : blocks_)
        if (std::exchange(block->IsReleasingBlock, false))
            block->CloseEffect.Hide();
}
