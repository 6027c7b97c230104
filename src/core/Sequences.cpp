#include "Sequences.h"

namespace Norwend::Zoz::IEnumeratorExtensions {

Routine ConcatSerial(std::vector<Routine> routines) {
    for (Routine& routine : routines)
        co_await std::move(routine);
}

}  // namespace Norwend::Zoz::IEnumeratorExtensions
