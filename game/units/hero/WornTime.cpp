/*
 * Keeps a running total on each piece: Begin stamps the world time, and End folds the whole
 * seconds since that stamp into the total.
 */
#include "game/units/hero/WornTime.h"

#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"

#include <cmath>

static double Now() { return double(PlayerData::GetWorldInfo()->TheWorldTimeLong); }

void WornTime::Begin(PropInfo &piece) { piece.WearStartTime = Now(); }

double WornTime::Of(const PropInfo &piece) { return piece.WearTotalTime + std::trunc(Now() - piece.WearStartTime); }

// The stamp stays, so a second End without a Begin would count the same stretch twice.
void WornTime::End(PropInfo &piece) { piece.WearTotalTime = Truncate(Of(piece)); }

void WornTime::ChangeSet(EquipSet &left, EquipSet &next) {
	if (&left == &next) return;
	for (PropInfo &piece : left)
		if (piece.ID != 0) End(piece);
	for (PropInfo &piece : next)
		if (piece.ID != 0) Begin(piece);
}
