/*
 * Converts a world's clock between its saved text and the running number; Save keeps whichever is
 * later, and Loaded refuses text that is no number.
 */
#include "game/world/WorldBaseInfo.h"

#include "engine/base/Texts.h"

float WorldBaseInfo::Temerature() const { return ToFloat(Temperature_Out); }

void WorldBaseInfo::Save(JsonWriter &to) const {
	WorldBaseInfo saved = *this;
	if (TheWorldTimeLong >= ReadInt64(WorldTime).value_or(0)) saved.WorldTime = AsText(TheWorldTimeLong);
	saved.SavedMembers().Write(&saved, to);
}

void WorldBaseInfo::Loaded() {
	std::optional<int64_t> time = ReadInt64(WorldTime);
	if (!time) throw SaveError("the world clock is no number: " + WorldTime);
	TheWorldTimeLong = *time;
}
