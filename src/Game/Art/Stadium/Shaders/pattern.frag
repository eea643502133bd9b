#define PATTERN
#include "structure.frag"
