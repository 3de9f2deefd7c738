/*
 * Names the component that places its node by its own size: 100 by 60 goes to (30, 10).
 */
#include "game/ui/widgets/ImageAdjust.h"

COMPONENT_NAME(ImageAdjust)
