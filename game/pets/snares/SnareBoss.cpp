/*
 * Finds the boss that follows a caught species and tells what its fight needs. Of() settles which
 * of two kinds it is, and the other methods tell them apart by whether formation is null. Levels
 * are not kept in the object but in AllSnares(), under the boss ID as text, so two objects for one
 * boss agree.
 */
#include "game/pets/snares/SnareBoss.h"

#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/pets/snares/PetSnares.h"
#include "game/pets/snares/SnaresSystem.h"
#include "tables/group_monster_def.h"
#include "tables/group_monster_gather.h"
#include "tables/group_monster_grow.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"

/// The first monster of the first line that has one.
static int LeaderOf(const CSV::group_monster_gather &formation) {
	// Only the first place of a line counts: lines {0, 7} and {5, 8} give 5.
	for (CSV::Ints line : {formation.line_1_monster(), formation.line_2_monster(), formation.line_3_monster(),
	                       formation.line_4_monster(), formation.line_5_monster()})
		if (!line.empty() && line[0] != 0) return line[0];
	return 0;
}

std::optional<SnareBoss> SnareBoss::Of(int petID) {
	SnareBoss boss;
	boss.species = CSV::pet_def::Get(petID);
	if (!boss.species) return {};
	// Type 0 is a single beast. Its formation stays null, and Picture relies on the monster_def
	// row checked here.
	if (boss.species->extra_challenge_fight_type() == 0)
		return CSV::monster_def::Find(boss.ID()) ? std::optional(boss) : std::nullopt;
	boss.formation = CSV::group_monster_grow::Find(boss.ID());
	if (!boss.formation) return {};
	// Level clamps to 1..grade_max and WinAgainstFormation divides by it, so a lower grade_max
	// cannot be used.
	if (boss.formation->grade_max() >= 1) return boss;
	Log::Error("group_monster_grow {0} has no grade_max", boss.ID());
	return {};
}

int SnareBoss::ID() const { return species->extra_challenge_id(); }

std::string SnareBoss::Desc() const { return DescFormat::GetDesc(species->extra_challenge_desc()); }

int SnareBoss::Picture() const {
	if (!formation) return CSV::monster_def::Find(ID())->res_id();
	auto *monsters = CSV::group_monster_gather::Get(formation->monster_gather_id());
	auto *leader = monsters ? CSV::group_monster_def::Find(LeaderOf(*monsters)) : nullptr;
	return leader ? leader->group_res_id() : 0;
}

int SnareBoss::Level() const {
	if (!formation) {
		const int *wins = AllSnares().PetExtraBossTimesDic.Find(AsText(ID()));
		return wins ? *wins : 1;
	}
	int &level = AllSnares().SnaresExtraChallengeTimesDic[AsText(ID())];
	// The clamped level is stored again. With grade_max 10, a win at 10 leaves 11, and the next
	// call makes it 10.
	return level = std::clamp(level, 1, formation->grade_max());
}

Records<PropInfo> SnareBoss::WinAgainstFormation(int level) const {
	AllSnares().SnaresExtraChallengeTimesDic[AsText(ID())]++;
	auto most = float(formation->drop_max());
	// With drop_max 3 and grade_max 10, level 1 gives 1, level 6 gives 2.5, and level 10 would
	// give 3.7 but is held at 3.
	float factor = std::min(most, 1 + float(level - 1) / float(formation->grade_max()) * most);
	auto items = DropModule::AnalysisDrop_3(species->extra_challenge_drop_id(), factor);
	DropModule::AddDropProp(items, false, 1);
	return items;
}
