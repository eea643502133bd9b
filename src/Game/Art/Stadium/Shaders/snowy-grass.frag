#define SNOW
#include "grass.frag"
