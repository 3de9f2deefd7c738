/*
 * Gives the title screen its component name; its methods are inline in the header.
 */
#include "game/login/StartUIPanel.h"

COMPONENT_NAME(StartUIPanel)
