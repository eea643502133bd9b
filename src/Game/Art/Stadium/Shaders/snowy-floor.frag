#define SNOW
#include "floor.frag"
