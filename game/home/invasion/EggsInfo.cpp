/*
 * Resets the egg trial once; the flag is set last because the assignment clears it.
 */
#include "game/home/invasion/EggsInfo.h"

void EggsInfo::ResetData() {
	if (IsResetData) return;
	*this = EggsInfo();
	IsResetData = true;
}
