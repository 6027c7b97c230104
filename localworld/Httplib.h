#pragma once
// The web server's library, without the macros that come along and that our enumerators use as names.
#include <httplib.h>

#undef FAR
#undef STATUS
