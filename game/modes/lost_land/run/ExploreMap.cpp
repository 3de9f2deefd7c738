/*
 * Names the component; how it drags is in the header.
 */
#include "game/modes/lost_land/run/ExploreMap.h"

COMPONENT_NAME(ExploreMap)
