// How the sanitizers run, unless ASAN_OPTIONS or UBSAN_OPTIONS say otherwise. Of freed memory the last 32 MB are kept,
// so that a late use is found. To keep more, and to give memory back to the system, took a third of the tests' time.
extern "C" const char* __asan_default_options() {
    return "quarantine_size_mb=32:allocator_release_to_os_interval_ms=-1";
}
extern "C" const char* __ubsan_default_options() {
    return "print_stacktrace=1";
}
