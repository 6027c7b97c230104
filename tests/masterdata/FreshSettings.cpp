#include <gtest/gtest.h>

#include "masterdata/GameSettings.h"

// Settings that the game reads once are read anew by each test, whichever tests run before it.

namespace {

class FreshSettings : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Norwend::Zoz::GameSettings::ClearCache(); }
};

const bool isAdded = (testing::UnitTest::GetInstance()->listeners().Append(new FreshSettings), true);

}  // namespace
