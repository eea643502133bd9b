// The old ground lies elsewhere and is a little smaller.
#define PLACE vec2(212.92, 147.0005)
#define SCALE vec2(.958, .9503)
#include "grass.frag"
