#pragma once
#include <execinfo.h>
#include <ucontext.h>

#include <cstdint>
#include <span>

// Where a thread was when a signal reached it, and who had called that: the innermost first, in the room that is given.
// For handlers; backtrace has run once before, since the first time it loads what it needs.
inline std::span<void*> SignalPlaces(const void* context, std::span<void*> room) {
    const mcontext_t& machine = static_cast<const ucontext_t*>(context)->uc_mcontext;
#if defined __x86_64__
    const auto here = static_cast<std::uintptr_t>(machine.gregs[REG_RIP]);
#elif defined __aarch64__
    const std::uintptr_t here = machine.pc;
#else
    const std::uintptr_t here = 0;
    (void)machine;
#endif
    const auto all = room.first(static_cast<std::size_t>(backtrace(room.data(), static_cast<int>(room.size()))));
    for (std::size_t i = all.size(); i-- > 0;)  // behind the handler's own
        if (reinterpret_cast<std::uintptr_t>(all[i]) == here)
            return all.subspan(i);
    return all;
}
