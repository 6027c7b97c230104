#include "Sanitizer.h"

#include <link.h>
#include <pthread.h>
#include <sanitizer/allocator_interface.h>
#include <sanitizer/lsan_interface.h>

#include <set>

// The search for leaks at the end of a program fails now and then where it looks into what threads keep for themselves,
// since one may just be ending.
extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() {
    return "use_tls=0:print_suppressions=0";
}

// What libraries keep for other threads that still run is told from leaks by name. That takes long, and is rare.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
    return "leak:ld-linux\nleak:libcrypto\nleak:libdbus\nleak:libglib\nleak:libpulse\nleak:libSDL2\nleak:libsrt\n";
}

// So that search is shown where the main thread, which isn't ending, and the loader keep what belongs to libraries.
// Else it looks like leaks, and to find by name that it isn't takes longer than most tests. The libraries that the
// program began with lie side by side and lead to all others: each place that it is shown takes the search a while.
static const struct KnownToLibraries {
    ~KnownToLibraries() {
        if constexpr (kHasAddressSanitizer) {
            constexpr std::size_t kVariables = 1 << 16, kThread = 1 << 12, kLibrary = 1200;  // bytes
            constexpr std::ptrdiff_t kNear = 1 << 16;
            __lsan_register_root_region(reinterpret_cast<char*>(pthread_self()) - kVariables, kVariables + kThread);
            std::set<const char*> libraries;
            for (const link_map* library = _r_debug.r_map; library; library = library->l_next)
                if (!__sanitizer_get_ownership(library))
                    libraries.insert(reinterpret_cast<const char*>(library));
            for (auto library = libraries.begin(); library != libraries.end();) {
                const char *const first = *library, *last = first;
                while (++library != libraries.end() && *library - last < kNear)
                    last = *library;
                __lsan_register_root_region(first, static_cast<std::size_t>(last - first) + kLibrary);
            }
        }
    }
} knownToLibraries;
