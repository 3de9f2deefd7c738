/*
 * Gives the invasion's dialogs a common screen setting with guided taps.
 */
#include "game/home/invasion/InvasionDialog.h"

#include "game/ui/Screen.h"

SCREEN(InvasionPanel, .taps = Screen::Guided)
