#pragma once
// The web server's library, without the macro that comes along and that our enumerators use as a name.
#include <httplib.h>

#undef FAR
