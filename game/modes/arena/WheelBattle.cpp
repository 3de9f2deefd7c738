/*
 * Ties the wheel battle's record to its key, "wheelBattle".
 */
#include "game/modes/arena/WheelBattle.h"

static const WheelBattle::WheelBattle::Key key("wheelBattle");
