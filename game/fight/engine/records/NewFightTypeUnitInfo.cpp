/*
 * Writes and reads the exchanged state of one unit, whose place on the grid outlasts the reading.
 */
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"

#include "engine/base/Json.h"

void NewFightTypeUnitInfo::SaveFightData(JsonWriter &to) const {
	to.BeginObject();
	ExchangedMembers().Write(this, to);
	to.EndObject();
}

void NewFightTypeUnitInfo::LoadFightData(const Json &json) {
	// The buffs of the day are added to, not replaced.
	DailyBuffFightData daily = dailyBuffFightData;
	daily.LoadFightData(json["dailyBuffFightData"]);
	// The read below overwrites the place, so it is kept here and put back.
	int column = ColumnNum, line = StartPoint;
	ExchangedMembers().Read(this, json);
	ColumnNum = column;
	StartPoint = line;
	dailyBuffFightData = std::move(daily);
}
