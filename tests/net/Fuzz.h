#pragma once
#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <vector>

// Feeds a target with damaged copies of good inputs. Every test run does it for a moment, each time alike.
//     FUZZ_SECONDS=300 GTEST_FILTER='*Fuzz*' ./test
// goes on for minutes, each time differently. What ends the program is kept in the file fuzz-failure.
std::optional<std::chrono::seconds> FuzzDuration();  // as asked for; none in a usual run
void Fuzz(const std::vector<std::string>& seeds, const std::function<void(const std::string& input)>& target);
