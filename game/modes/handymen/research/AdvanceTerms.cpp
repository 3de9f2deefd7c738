/*
 * Checks the terms that a research project sets for its next level and puts them into words. A
 * term is a type with three parameters, taken from the same place of parallel columns in the
 * project's row, and the type decides what the parameters mean. Where a term compares whole
 * numbers, Of supplies both sides to the check and to the progress in the text, so the two agree.
 * A finished project, an invasion and a depth are checked apart.
 */
#include "game/modes/handymen/research/AdvanceTerms.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/research/ResearchProjects.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/animal_attack_level.h"
#include "tables/lostland_map_def.h"
#include "tables/science_city_project.h"

#include <algorithm>

namespace {

// These are the numbers of the table's type column, 1 to 12 in this order, so a new kind belongs
// at the end, where the range check in GetAdvanceIsFinish must follow it.
enum class Kind {
	Scientists = 1,
	Items,
	OtherItems,
	Project,
	Invasion,
	Crypt,
	LostLand,
	Depth,
	HeroGrade,
	PetHouse,
	PetKinds,
	ArtifactStars
};

/// How far the player is with a term, where that is a number, and how far he has to be.
struct Progress {
	int now = 0, goal = 0;
};

Progress Of(int row, int type, int para1, int para2, int para3) {
	switch (Kind(type)) {
	case Kind::Scientists: {
		// The ability is asked for by the project's place in the list, not by its row; the place
		// is -1 if the project is not there.
		int project = ResearchProjects::GetProjectsRaic(row);
		return {Truncate(HandyManModule::GetScienceHandymanAttrib(project, para1)), para2};
	}
	case Kind::Items:
	case Kind::OtherItems: return {BackpackModule::GetPropNum(para1, para2), para3};
	case Kind::Crypt: return {PlayerData::Me->monsterCryptInfo->Lv, para1};
	case Kind::LostLand: return {LostLandModule::GetLostLandChallengeLv(para1), para2};
	case Kind::HeroGrade: return {PlayerData::GetHero()->AdvancedLv, para1};
	case Kind::PetHouse: return {PlayerData::Me->explorationSchedule->PetHouseLv, para1};
	case Kind::PetKinds: return {PetData::GetPetTypeNum(), para1};
	case Kind::ArtifactStars: return {ArtifactModule::GetArtifactStart(), para1};
	// 0 of 0 would pass as reached, so GetAdvanceIsFinish must sort out these types before it
	// compares.
	default: return {};
	}
}

std::string Tell(const Progress &progress) { return Format(" ({0}/{1})", progress.now, progress.goal); }

template<class Row> std::string NameOf(const Row *row) {
	// A missing row gives a fixed text, so a wrong id still leaves a term to show.
	return row ? DescFormat::GetDesc(row->name()) : std::string("参数异常");
}

} // namespace

bool AdvanceTerms::GetAdvanceIsFinish(int id) {
	auto *row = CSV::science_city_project::Find(id);
	if (!row) return false;
	// All terms must hold, and a row without terms is finished at once.
	for (int i = 0; i < row->advance_type().size(); i++)
		if (!GetAdvanceIsFinish(id, row->advance_type()[i], row->advance_para1()[i], row->advance_para2()[i],
		                        row->advance_para3()[i]))
			return false;
	return true;
}

bool AdvanceTerms::GetAdvanceIsFinish(int row, int type, int para1, int para2, int para3) {
	switch (Kind(type)) {
	case Kind::Project: return Util::ArrayContain(GameInfoData::Me->technologySystem->FinishProjectList, para1);
	case Kind::Invasion: return HomeInvasionModule::LvMaxStar(para1) > 0;
	case Kind::Depth: return GameInfoData::Me->miningSystem->depth > para1;
	default: break;
	}
	if (type < int(Kind::Scientists) || type > int(Kind::ArtifactStars)) return false;
	Progress progress = Of(row, type, para1, para2, para3);
	return progress.now >= progress.goal;
}

std::string AdvanceTerms::GetAdvanceDesc(int row, int type, int para1, int para2, int para3) {
	// Numbers of texts. Those without a value count on from the one before, so ReachStorey is 2110
	// and House 2114, and an entry put between would shift the rest.
	enum { OurAbility = 2011, Have, Complete, BeatInvasion = 2109, ReachStorey, BeatLand, Dig, HeroIs, House };
	enum : int { Kinds = 2121, Stars };
	Progress progress = Of(row, type, para1, para2, para3);
	// For terms whose goal is para1: with a goal of 5 and 3 reached, the text ends in 5 (3/5).
	auto reach = [&](int text) { return Word(text) + AsText(para1) + Tell(progress); };
	switch (Kind(type)) {
	case Kind::Scientists:
		return Format(Word(OurAbility), HandyManModule::GetAttribDesc(para1)) + AsText(para2) + Tell(progress);
	case Kind::Items:
	case Kind::OtherItems:
		return Word(Have) + PropModule::GetPropName(para1, para2) + "*" + AsText(para3) + Tell(progress);
	case Kind::Project: { // all levels of a project have one name
		auto *project = CSV::science_city_project::Find(para1);
		return Word(Complete) + NameOf(project) +
		       (project ? " " + ToLower(Format(Word(Words::Grade), project->level())) : "");
	}
	case Kind::Invasion: return Format(Word(BeatInvasion), NameOf(CSV::animal_attack_level::Find(para1)));
	case Kind::Crypt: return Format(Word(ReachStorey), para1) + Tell(progress);
	case Kind::LostLand: return Format(Word(BeatLand), NameOf(CSV::lostland_map_def::Find(para1)), para2);
	case Kind::Depth: // the suit may rest at just that depth, which is not more
		return Word(Dig) + AsText(para1) + Format(" ({0}/{1})", Fixed(GameInfoData::Me->miningSystem->depth, 2), para1);
	case Kind::HeroGrade: return reach(HeroIs);
	case Kind::PetHouse: return reach(House);
	case Kind::PetKinds: return reach(Kinds);
	case Kind::ArtifactStars: return reach(Stars);
	default: return "";
	}
}
