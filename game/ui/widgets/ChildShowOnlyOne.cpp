/*
 * Names the component that shows the children with a given name, namesakes included, and hides the
 * others.
 */
#include "game/ui/widgets/ChildShowOnlyOne.h"

COMPONENT_NAME(ChildShowOnlyOne)
