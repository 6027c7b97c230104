#pragma once

// Whether the address sanitizer watches this build, which g++ and clang 14 tell each in a way of its own.
#if defined __SANITIZE_ADDRESS__
inline constexpr bool kHasAddressSanitizer = true;
#elif defined __has_feature
inline constexpr bool kHasAddressSanitizer = __has_feature(address_sanitizer);
#else
inline constexpr bool kHasAddressSanitizer = false;
#endif
