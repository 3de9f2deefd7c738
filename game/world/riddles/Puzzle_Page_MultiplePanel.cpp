/*
 * Only names the component; its behaviour is that of Panel.
 */
#include "game/world/riddles/Puzzle_Page_MultiplePanel.h"

COMPONENT_NAME(Puzzle_Page_MultiplePanel)
