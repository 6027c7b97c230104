#include "Fuzz.h"

#include <sanitizer/common_interface_defs.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <random>

#include "engine/Sanitizer.h"

namespace {

constexpr int kShortRun = 5000;  // inputs

std::string current;

class Damage {
public:
    explicit Damage(unsigned seed) : random_(seed) {}

    std::string Copy(const std::vector<std::string>& seeds) {
        std::string input = Any(seeds);
        for (std::size_t hits = 1 + Below(6); hits; --hits)
            Hit(input, seeds);
        return input;
    }

private:
    std::size_t Below(std::size_t limit) { return limit ? random_() % limit : 0; }
    const std::string& Any(const std::vector<std::string>& seeds) { return seeds[Below(seeds.size())]; }

    void Hit(std::string& input, const std::vector<std::string>& seeds) {
        const std::size_t at = Below(input.size() + 1), size = Below(std::min<std::size_t>(input.size() - at, 64) + 1);
        switch (Below(7)) {
            case 0:
                input.erase(at, size);
                break;
            case 1:
                input.insert(at, input.substr(at, size));
                break;
            case 2: {
                const std::string& other = Any(seeds);
                const std::size_t from = Below(other.size());
                input.insert(at, other, from, Below(other.size() - from));
                break;
            }
            case 3:
                if (Below(4) == 0)
                    input.resize(at);
                break;
            case 4: {  // lengths and counts that are off by a little or by a lot
                static constexpr unsigned kNumbers[] = {0, 1, 0x7F, 0x80, 0xFFFF, 0x7FFFFFFF, 0x80000000, 0xFFFFFFFF};
                const unsigned number = kNumbers[Below(std::size(kNumbers))];
                if (at + sizeof number <= input.size())
                    input.replace(at, sizeof number, reinterpret_cast<const char*>(&number), sizeof number);
                break;
            }
            default:
                if (at < input.size())
                    input[at] =
                        static_cast<char>(Below(2) ? input[at] + 1 - 2 * static_cast<int>(Below(2)) : random_());
        }
    }

    std::mt19937 random_;
};

void KeepCurrent() {
    std::ofstream("fuzz-failure", std::ios::binary) << current;
}

}  // namespace

std::optional<std::chrono::seconds> FuzzDuration() {
    const char* seconds = std::getenv("FUZZ_SECONDS");
    return seconds ? std::optional(std::chrono::seconds(std::atoi(seconds))) : std::nullopt;
}

void Fuzz(const std::vector<std::string>& seeds, const std::function<void(const std::string& input)>& target) {
    if constexpr (kHasAddressSanitizer)
        __sanitizer_set_death_callback(&KeepCurrent);
    const auto seconds = FuzzDuration();
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + seconds.value_or(std::chrono::seconds(0));
    Damage damage(seconds ? std::random_device()() : 1);
    long count = 0;
    for (; seconds ? Clock::now() < end : count < kShortRun; ++count) {
        current = damage.Copy(seeds);
        try {
            target(current);
        } catch (...) {
            KeepCurrent();
            throw;
        }
    }
    if constexpr (kHasAddressSanitizer)
        __sanitizer_set_death_callback(nullptr);
    if (seconds)
        std::cout << count << " inputs\n";
}
