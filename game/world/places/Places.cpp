/*
 * Answers what the code of the places asks about the world map: names of buildings, the hero's
 * whereabouts, world time, and single materials to own, pay or win. Here reduces every resource
 * map to the one id ResourceMaps, so that HeroIsAt can simply compare numbers.
 */
#include "game/world/places/Places.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_disorder_def.h"
#include "tables/system_chapter2_def.h"

#include <algorithm>

std::string Places::NameOf(int building) {
	auto *row = CSV::system_chapter2_def::Get(building);
	return row ? DescFormat::GetDesc(row->name()) : "";
}

/// The way out of a resource map ends where he went in.
int Places::Here() {
	// When StartPlaceID is the instance_id of a row of instance_disorder_def, the answer is -12;
	// any other place is returned as it stands.
	int place = WorldRecords::Whereabouts().StartPlaceID;
	auto leadsThere = [place](const auto &map) { return map.instance_id() == place; };
	return std::ranges::any_of(CSV::instance_disorder_def::ms_table, leadsThere) ? int(ResourceMaps) : place;
}

int64_t Places::WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }

int64_t Places::WorldTime(const std::string &saved) {
	constexpr int64_t Farthest = int64_t(1) << 60; // sums of such times cannot overflow
	// Text that holds no number becomes 0. The limit of 2^60 leaves room to add up to seven such
	// times within 64 bits.
	return std::clamp(ReadInt64(saved).value_or(0), -Farthest, Farthest);
}

Costs Places::One(int material) { return {Cost{PropType::Material, material, 1}}; }
bool Places::Owns(int material) { return One(material).AreMet(); }
void Places::GiveDrop(int drop) { DropModule::AddDropProp(DropModule::AnalysisDrop(drop, 1, 0)); }
