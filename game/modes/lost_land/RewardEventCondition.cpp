/*
 * Checks the conditions of events and tasks by their number. Measure turns a condition into a
 * single figure, or into nothing if the player has none of that kind; GetConditionState compares
 * the figure with the wanted amount, and GetConditionProgress hands it out as it is. GetEventState
 * asks GetConditionState for each term of an event. Nothing is changed here, only read.
 */
#include "game/modes/lost_land/RewardEventCondition.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/save/GameInfoData.h"
#include "game/units/Hero.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"

#include <algorithm>

namespace {

// The values are the numbers by which the tables name conditions, so they must not shift. The gap
// at 10 belongs to ResourceLimit, which the class makes public.
enum Conditions {
	HeroAttribute = 1,
	EquipmentAttribute,
	WorldDays,
	ExploredBoxes,
	GainedCurrency,
	ArtifactStars,
	ArtifactsOfColour2,
	ArtifactsOfColour3,
	OwnedArtifacts,
	HeldItems = 11,
	StarsOfArtifact,
	BossWins,
	LearnedSkill,
	AltarLevel,
	UnlockedMap,
	MiningDepth = 24
};

// A missing key gives nothing instead of 0. The difference counts when 0 is wanted: a recorded 0
// meets that, a missing entry does not.
std::optional<double> CountOf(const Counts &counts, int key) {
	const int *count = counts.Find(AsText(key));
	return count ? std::optional<double>(*count) : std::nullopt;
}

double BoxesExploredOn(int map) {
	constexpr int EveryMap = -1;
	const Counts &boxes = Land().ExploreBoxNumDic;
	// A map never explored counts as 0 here, unlike other counts, so a condition that wants 0
	// boxes is met.
	if (map != EveryMap) return CountOf(boxes, map).value_or(0);
	double sum = 0;
	for (auto &[id, count] : boxes) sum += count;
	return sum;
}

bool IsUnlocked(int map) {
	// True when no locked box of the map is left, hence also for a map that has no locked boxes at
	// all.
	return std::ranges::all_of(CSV::lostland_grid_def::ms_table, [map](const CSV::lostland_grid_def &box) {
		return box.map_id() != map || !box.is_locked() || WorldRecords::Has(Land().UnLockBox, box.id());
	});
}

} // namespace

std::optional<double> RewardEventCondition::Measure(int ConditionID, int Para1, int Para2) {
	constexpr int Day = 86400;
	switch (ConditionID) {
	case HeroAttribute: return Hero::GetHeroAttrib(Para2, true);
	case EquipmentAttribute: return PropModule::GetEquipAttrib(Para1, Para2);
	case WorldDays: return double(PlayerData::GetWorldInfo()->TheWorldTimeLong / Day);
	case ExploredBoxes: return BoxesExploredOn(Para1);
	case GainedCurrency: return CountOf(Land().AllExpendsDic, Para2);
	case ArtifactStars: return ArtifactModule::GetArtifactStart();
	case ArtifactsOfColour2: return ArtifactModule::GetColorArtifact(2);
	case ArtifactsOfColour3: return ArtifactModule::GetColorArtifact(3);
	case OwnedArtifacts: return double(PlayerData::Me->artifactBag->ArtifactDic.size());
	case ResourceLimit: return LostLandModule::GetResourceValueLimit();
	case HeldItems: return BackpackModule::GetPropNum(Para1, Para2);
	case StarsOfArtifact: {
		auto *artifact = PlayerData::Me->artifactBag->ArtifactDic.Find(AsText(Para1));
		return artifact ? std::optional<double>((*artifact)->AdvanceLv) : std::nullopt;
	}
	case BossWins: return CountOf(Land().WinBossTimes, Para1);
	case LearnedSkill:
		return WorldRecords::Has(Land().SkillsLearnedList, Para1) ? std::optional<double>(1) : std::nullopt;
	case AltarLevel: return Land().lostLandAltars.Lv;
	case MiningDepth: return GameInfoData::Me->miningSystem->depthInt;
	default: return {};
	}
}

bool RewardEventCondition::GetConditionState(int ConditionID, int Para1, int Para2, int Para3, int) {
	// Has no figure in Measure, so it is answered here, and its progress is 0.
	if (ConditionID == UnlockedMap) return IsUnlocked(Para1);
	if (ConditionID == MiningDepth) return false; // only counts
	auto measured = Measure(ConditionID, Para1, Para2);
	// A learned skill is met by being there; the wanted amount is not looked at.
	return measured && (ConditionID == LearnedSkill || *measured >= Para3);
}

float RewardEventCondition::GetConditionProgress(int ConditionID, int Para1, int Para2, int, int) {
	return float(Measure(ConditionID, Para1, Para2).value_or(0));
}

bool RewardEventCondition::GetEventState(int EventID) {
	auto *event = CSV::lostland_event_def::Get(EventID);
	if (!event) return false;
	// The terms and their three lists of numbers run side by side, index by index. One unmet term
	// refuses the event, and an event without terms is always met.
	for (int i = 0; i < event->term_ids().size(); i++)
		if (!GetConditionState(event->term_ids()[i], Truncate(event->event_paras1()[i]),
		                       Truncate(event->event_paras2()[i]), Truncate(event->event_paras3()[i])))
			return false;
	return true;
}
