/*
 * Defines the static key that carries the module's name, "DailyBuffModule".
 */
#include "game/modes/festivals/DailyBuffModule.h"

static const DailyBuff::DailyBuffModule::Key key("DailyBuffModule");
