#pragma once
#include "engine/Ref.h"
#include "engine/Routine.h"
#include "masterdata/Rows.h"

class ProgressBar;

// The experience of the Norwend, as a share of the level that it has with so much.
struct NorwendExpGauge {
    static Ptr<const NorwendData::NorwendLevelTableData> RowOf(std::uint32_t exp);
    static float ShareOf(std::uint32_t exp);
    // Level by level: the more of them are still to come, the faster.
    static Routine Fill(Ref<ProgressBar> gauge, std::uint32_t from, std::uint32_t to, float speed);
};
