/*
 * Registers the event's record under a fixed name at program start.
 */
#include "game/modes/festivals/IslandAssassin.h"

static const IslandAssassin::IslandAssassin::Key key("IslandAssassin");
