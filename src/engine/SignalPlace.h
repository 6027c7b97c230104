#pragma once
#include <ucontext.h>

#include <cstdint>

// Where a thread was when a signal reached it. For handlers.
inline std::uintptr_t SignalPlace(const void* context) {
    const mcontext_t& machine = static_cast<const ucontext_t*>(context)->uc_mcontext;
#if defined __x86_64__
    return static_cast<std::uintptr_t>(machine.gregs[REG_RIP]);
#elif defined __aarch64__
    return machine.pc;
#else
    (void)machine;
    return 0;
#endif
}
