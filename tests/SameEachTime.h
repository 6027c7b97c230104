#pragma once
#include "engine/DateTime.h"

// Each test is the same in each run: it begins at this moment, in Greenwich, draws the same numbers, and gets as far in
// each frame, whatever ran before it and however busy the machine is. Other days, places and draws may show what these
// hide:
//
//     TEST_DATE=$(date -ud '2027-02-28 15:00' +%s) TEST_ZONE=Asia/Tokyo TEST_SEED=5 GTEST_FILTER='Fish*' ./test
DateTime DateOfTests();
