/*
 * Rates a run by the monsters killed and the damage to the home buildings, and turns the stars
 * into a factor for rewards. Nothing is stored: each call reads the records as they are, so the
 * questions must come before the buildings' life is restored.
 */
#include "game/home/invasion/rules/InvasionScore.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/rules/InvasionRecords.h"

#include <algorithm>

using namespace InvasionRecords;

double InvasionScore::GetBuildBreakage() {
	double left = 0, whole = 0;
	for (auto &[key, build] : Invasion().HomeBuildDic) {
		left += std::max(build->Hp, 0.0);
		whole += build->MaxHp;
	}
	return whole > 0 ? 1 - left / whole : 0;
}

int InvasionScore::GetBadBuildNum() {
	return int(std::ranges::count_if(Invasion().HomeBuildDic, [](auto &entry) { return entry.second->Hp <= 0; }));
}

int InvasionScore::GetMonsterNum() {
	return int(std::ranges::count_if(Invaders(), [](auto &monster) { return monster->SplitTimes == 0; }));
}

int InvasionScore::GetKillMonsterNum() {
	const auto &monsters = Invaders();
	int killed = 0;
	for (int i = 0; i < int(monsters.size()); i++) {
		// SplitMother is an index into this same list, so the list must keep its order for the
		// count to be right.
		auto fightsOn = [i](auto &child) { return child->Hp > 0 && child->SplitTimes > 0 && child->SplitMother == i; };
		killed += monsters[i]->Hp < 1 && monsters[i]->SplitTimes == 0 && std::ranges::none_of(monsters, fightsOn);
	}
	return killed;
}

float InvasionScore::GetKillMonsterPara() {
	int all = GetMonsterNum();
	return all > 0 ? float(GetKillMonsterNum()) / float(all) : 0;
}

// With 60% killed (2), a breakage of 0.5 (1) and one building down (-1), the result is 2 stars.
// Without a kill it is 1 at once, however whole the buildings are.
int InvasionScore::GetScoringStar() {
	float killed = GetKillMonsterPara();
	if (killed == 0) return 1;
	double breakage = GetBuildBreakage();
	int forKills = killed == 1 ? 3 : killed >= 0.5f ? 2 : 1;
	int forBuildings = breakage > 0.8 ? 0 : breakage > 0.1 ? 1 : 2;
	return std::max(forKills + forBuildings - GetBadBuildNum(), 1);
}

float InvasionScore::GetDropPara(int star) {
	// The index is the number of stars: 0 and 1 give nothing, 2 a quarter, 3 the plain amount.
	constexpr float ByStars[] = {0, 0, 0.25f, 1, 1.25f, 1.5f};
	return star >= 0 && star <= 5 ? ByStars[star] : 0;
}

// Four stars on a level worth 100 points give 125.
int InvasionScore::AddIntegral() {
	auto *level = CurrentLevel();
	return level ? Truncate(GetDropPara(GetScoringStar()) * float(level->attack_points_para())) : 0;
}
