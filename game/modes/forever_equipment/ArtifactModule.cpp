#include "game/modes/forever_equipment/ArtifactModule.h"

#include "game/app/text/NumFormat.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/save/PlayerData.h"
#include "tables/artifact_def.h"

#include <algorithm>

static const RecordMap<ArtifactInfo> &Owned() { return PlayerData::Me->artifactBag->ArtifactDic; }

int ArtifactModule::GetArtifactStart() {
	int stars = 0;
	for (auto &[id, artifact] : Owned()) stars = NumFormat::Sum(stars, artifact->AdvanceLv);
	return stars;
}

int ArtifactModule::GetColorArtifact(int color) {
	return int(std::ranges::count_if(Owned(), [color](auto &entry) {
		auto *row = CSV::artifact_def::Find(entry.second->ID);
		return row && row->color() == color;
	}));
}

bool ArtifactModule::ConditionIsEnough(int ConditionID, int Para1, int Para2, int Para3) {
	constexpr int Gates[] = {1, 2, 11, 12, 14};
	return std::ranges::find(Gates, ConditionID) == std::end(Gates) ||
	       RewardEventCondition::GetConditionState(ConditionID, Para1, Para2, Para3);
}

int ArtifactModule::GetConditionPara(int ConditionID, int Para1, int Para2, int Para3) {
	constexpr int BossWins = 13;
	constexpr int Counted[] = {3, 4, 5, 6, 7, 8, 9, 10, BossWins, 24};
	if (std::ranges::find(Counted, ConditionID) == std::end(Counted)) return 1;
	auto count = int64_t(RewardEventCondition::Measure(ConditionID, Para1, Para2).value_or(0));
	if (ConditionID == BossWins && Para3 < 1) return NumFormat::Count(count);
	return Para3 ? NumFormat::Count(count / Para3) : 0;
}
