/*
 * Decides whether the conditions of a lock hold and writes the text that shows how far the player
 * is. A condition is a type number with up to three parameters, and the first ConditionIsFinish
 * looks up the matching record for it. The versions for lists go through Holds, which joins the
 * single answers by "all" or "any". GetConditionDesc asks the same function and adds the numbers
 * behind the answer, so a type whose test changes may need its text changed too.
 */
#include "game/tasks/UnLcokCondition.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/animal_attack_level.h"
#include "tables/animal_attack_map.h"
#include "tables/animal_attack_skill.h"
#include "tables/home_test.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/system_chapter2_def.h"

#include <algorithm>

namespace {

using WorldRecords::Progress;
const HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }
// Conditions compare this id by size, so they count on ids that grow along the story.
int MainTask() { return PlayerData::Me->mainTaskInfo->TaskID; }
bool IsOpen(int function) { return Util::ArrayContain(Progress().OpenFunctionList, function); }

/// How much of an invasion map is explored, in percent.
int Explored(int map) {
	// A map without a maximum counts as 0 percent, which also avoids dividing by zero. The
	// fraction is cut off, not rounded: 199 of 200 gives 99, so 100 needs the whole map.
	int whole = HomeInvasionModule::GetMapMaxValue(map);
	return whole > 0 ? int(float(HomeInvasionModule::GetHomeExploreVaule(map)) / float(whole) * 100) : 0;
}

/// The level of a skill of the home; nothing for one that is not learnt.
std::optional<int> SkillLv(int skill) {
	// "Not learnt" stays apart from level 0. An empty optional is less than any number, so
	// condition 4 fails for a skill that is not learnt even when it asks for level 0.
	auto *learnt = Invasion().SkillDic.Find(AsText(skill));
	return learnt ? std::optional((*learnt)->Lv) : std::nullopt;
}

// Any place but Normal reads the bag carried on the map, so OutMapSystem::Instance must exist
// then.
int OwnedNum(int type, int id, OperationPlace place) {
	return place == OperationPlace::Normal ? BackpackModule::GetPropNum(type, id)
	                                       : OutMapSystem::Instance->outBackpack.GetPropCount(type, id);
}

bool DataContrast(int num, int comparison, int para) {
	switch (comparison) {
	case 1: return num > para;
	case 2: return num < para;
	case 3: return num == para;
	default: return false;
	}
}

// False once the level has reached storey_max, and also when the table has no row 3.
bool CryptGoesOn() {
	auto *crypt = CSV::system_chapter2_def::Get(3);
	return crypt && HangUpModule::GetNowLv() < crypt->storey_max();
}

/// Beyond the attributes' own numbers.
constexpr int AllAttacks = 100, AllDefences = 101;

/// The hero needs more than the value, a pet just as much.
bool HeroAttribIsEnough(int attribute, int value) {
	return value < (attribute == AllAttacks    ? Hero::GetHeroAtt(true)
	                : attribute == AllDefences ? Hero::GetHeroDefend(true)
	                                           : Hero::GetHeroAttrib(attribute, true));
}

// Every pet must pass, and with no pets the answer is true. Which pets are asked depends on
// whether the map panel exists, not on the place given to ConditionIsFinish. With value 50, a pet
// that has exactly 50 passes while a hero with 50 does not.
bool PetAttribIsEnough(int attribute, int value) {
	auto &pets =
	    NewMap_2::NewSceneMapPanel::Me ? OutMapSystem::Instance->outBackpack.petList : PlayerData::GetPetHouse();
	return std::all_of(pets.begin(), pets.end(), [&](auto &pet) {
		return value <= (attribute == AllAttacks    ? PetData::GetPetAtt(*pet, true)
		                 : attribute == AllDefences ? PetData::GetPetDefend(*pet, true)
		                                            : PetData::GetBaseAttrib(*pet, attribute, true));
	});
}

/// How often something on a map was used up.
int WidgetUses(int id) {
	auto *row = CSV::part_respond_event_def::Get(id);
	auto *widget = row ? MapInfoModule::GetMapWidgetNature(row->instance_type(), row->instance_id(), id) : nullptr;
	// The present use counts only once IsUse() says so: with UseTimes 3 this gives 3 while IsUse()
	// is 1, and 2 while it is 0. Something without a row or a record gives 0.
	return widget ? widget->UseTimes + widget->IsUse() - 1 : 0;
}

} // namespace

// The records of handymen, event times and technology are reached before the switch, so the saves
// must be loaded even for type 0. A type without a case gives false, which keeps its lock shut.
bool UnLcokCondition::ConditionIsFinish(int type, int para1, int para2, int para3, OperationPlace place) {
	const HandyManSystem &handymen = *PlayerData::Me->handyManSystem;
	const EventHappenTimes &times = *PlayerData::Me->eventHappenTimes;
	const bool isScienceCity = GameInfoData::Me->technologySystem->IsLookOpenHlot;
	switch (type) {
	case 0: return true;
	case 1: return Explored(para1) >= para3;
	case 2: return HomeInvasionModule::LvMaxStar(para2) >= para3;
	case 3: return SkillLv(para1).has_value();
	case 4: return SkillLv(para1) >= para3;
	case 5:
	case 33: return OwnedNum(para1, para2, place) >= para3;
	// At home it is the purchase that counts, even if the thing is gone by now; elsewhere he must
	// have it with him.
	case 6:
		return place == OperationPlace::Normal ? PurchaseDropModule::GetBuyNum(para1, para2) > 0
		                                       : OwnedNum(para1, para2, place) > 0;
	case 7: return DataContrast(PlayerData::GetWorldInfo()->Day(), para1, para3);
	// The task must lie behind him: for para3 7, main task 7 is not enough and 8 is.
	case 8: return para3 < MainTask();
	case 9: return IsOpen(1);
	case 10: return LostLandModule::IsHaveBoss();
	case 11:
	case 19: return IsOpen(2);
	case 12: return Invasion().IsLookPlot && BuildGenerate::GetFunctionBuildByType(4);
	case 13: return IsOpen(4);
	// Holds from trial level 10 on and ends when Integral reaches 100000.
	case 14: return handymen.TrialLv >= 10 && handymen.Integral <= 99999;
	case 15: return Util::ArrayContain(Progress().KillBossID, 1014);
	case 16: return Progress().IsUnLockStrength_1 && CryptGoesOn();
	case 17: return Progress().IsUnLockStrength_1 && Progress().IsFinishJigsaw;
	case 18: return MainTask() > 2 && CSV::home_test::Find(PlayerData::Me->HomeEggsInfo->StateID);
	case 20: return IsOpen(2) && !ArtifactModule::IsGetAllArtifact();
	case 21: return IsOpen(2) && !ArtifactModule::AllArtifactIsLvMax();
	case 22: return MainTask() >= 6;
	case 23: return isScienceCity;
	case 24: return isScienceCity && ScienceCityModule::GetProjectIsMax();
	case 25: return isScienceCity && ScienceCityModule::IsHaveArmor();
	case 26: return Progress().IsUnLockStrength_1;
	case 27: return PlayerData::GetHero()->NowOpenChapterID >= para1;
	// Unlike 5 and 33, this reads the bag at home whatever the place is.
	case 28: return BackpackModule::GetPropNum(para1) >= para3;
	case 29: return ActivitiesModule::DValueNowDay(para1) <= 0;
	// TaskIsFinish does not look at the main task; types 8, 18 and 22 compare that one.
	case 30: return TaskbarModule::TaskIsFinish(para3);
	// The general form of 9, 11, 13 and 19, which have their function number built in.
	case 34: return IsOpen(para1);
	// para1 chooses who is measured: 1 the hero, 2 the pets, 3 both. Each half is skipped for the
	// number that leaves it out, and any other number fails.
	case 35:
		return para1 >= 1 && para1 <= 3 && (para1 == 2 || HeroAttribIsEnough(para2, para3)) &&
		       (para1 == 1 || PetAttribIsEnough(para2, para3));
	// With para2 1 the scene must have been passed; with any other value it must not have been.
	case 36: return Util::ArrayContain(Progress().PassSceneID, para1) == (para2 == 1);
	// More than para1, so 0 already asks for one snare.
	case 37: return times.PlaceSnaresTimes > para1;
	case 38: return times.GetPetBySnareTimes > para1;
	case 39: return FileSaveData::Me->GProperty.Vip.IsBuyVIP;
	case 40: return Hero::FindEquipByID(para1);
	case 41: return WidgetUses(para1) >= para3;
	default: return false;
	}
}

// Serves whole and fractional parameters alike; they are cut to whole numbers for the test. Each
// type reads its parameters at its own index, so the four lists must run in parallel.
template<class Numbers>
static bool Holds(CSV::Ints type, Numbers para1, Numbers para2, Numbers para3, bool isAll, OperationPlace place) {
	// A 0 in first place means no condition at all, and types after it are not looked at.
	if (type.empty() || type[0] == 0) return true;
	for (int i = 0; i < type.size(); i++) {
		bool holds = UnLcokCondition::ConditionIsFinish(type[i], Truncate(para1[i]), Truncate(para2[i]),
		                                                Truncate(para3[i]), place);
		// Stops at the first answer that settles the matter. For "all", true then false returns
		// false at the second; for "any", false then true returns true there.
		if (holds != isAll) return holds;
	}
	// Nothing settled it: for "all" none failed, for "any" none held.
	return isAll;
}

bool UnLcokCondition::ConditionIsFinish(CSV::Ints type, CSV::Ints para1, CSV::Ints para2, CSV::Ints para3,
                                        int isNeedFinishAll, OperationPlace operationPlace) {
	// Only 1 asks for all conditions; with any other value one is enough.
	return Holds(type, para1, para2, para3, isNeedFinishAll == 1, operationPlace);
}

bool UnLcokCondition::ConditionIsFinish(CSV::Ints type, CSV::Floats para1, CSV::Floats para2, CSV::Floats para3,
                                        int isNeedFinishAll, OperationPlace operationPlace) {
	// A first type of -1 keeps the lock shut whatever follows. Without this line, a later
	// condition could still open it when one is enough.
	if (!type.empty() && type[0] == -1) return false;
	return Holds(type, para1, para2, para3, isNeedFinishAll == 1, operationPlace);
}

// What locks show

/// How far the player is, in brackets.
static std::string Count(int have, int need) {
	std::string count = Punctuation::Bracketed(Format("{0}/{1}", have, need));
	return have >= need ? count : InRed(count);
}

/// The same, in Chinese with a bracket more while something is missing.
static std::string Bracketed(int have, int need) {
	return (have >= need ? "" : DescFormat::GetDesc("(#(#")) + Count(have, need);
}

static std::string SkillName(int id) {
	auto *skill = CSV::animal_attack_skill::Find(id);
	return skill ? DescFormat::GetDesc(skill->skill_name()) : "";
}

std::string UnLcokCondition::GetConditionDesc(int type, int para1, int para2, int para3) {
	constexpr const char *Exploration = "{0}探索度达到{1}%#{0}探索度達到{1}%#Explore {1}% of \"{0}\"",
	                     *Stars = "{0}达到{1}星#{0}達到{1}星#{1} {1|star|stars} in \"{0}\"",
	                     *Level = "{0}达到{1}级#{0}達到{1}級#\"{0}\" to level {1}";
	auto fill = [&](const char *text, const std::string &name) {
		return Format(DescFormat::GetDesc(text), name, para3);
	};
	// Judged as at home, where the numbers below are taken too, so colour and count agree for
	// items.
	bool isMet = ConditionIsFinish(type, para1, para2, para3, OperationPlace::Normal);
	switch (type) {
	case 1: {
		auto *map = CSV::animal_attack_map::Find(para1);
		return fill(Exploration, map ? DescFormat::GetDesc(map->map_name()) : "") + Count(Explored(para1), para3);
	}
	case 2: {
		auto *level = CSV::animal_attack_level::Find(para2);
		return fill(Stars, level ? DescFormat::GetDesc(level->name()) : "") +
		       Count(HomeInvasionModule::LvMaxStar(para2), para3);
	}
	// There is nothing to count here, so the answer itself serves as the number: 0/1 or 1/1.
	case 3: return Word(1784) + SkillName(para1) + Bracketed(isMet, 1);
	// A skill that is not learnt is shown as level 0.
	case 4: return Word(1785) + fill(Level, SkillName(para1)) + Bracketed(SkillLv(para1).value_or(0), para3);
	case 5:
		return Word(1786) + PropModule::GetPropName(para1, para2) + "*" + AsText(para3) +
		       Bracketed(BackpackModule::GetPropNum(para1, para2), para3);
	case 6: return Word(1787) + ShopModule::GetShopName(para1, para2) + "*" + AsText(para3) + Bracketed(isMet, 1);
	case 7: {
		// Coloured by isMet and not through Count, because fewer days can be what is asked: with
		// para1 2 and para3 10, day 4 meets the condition, yet Count would paint 4/10 red.
		std::string days = Format("{0}/{1}", PlayerData::GetWorldInfo()->Day(), para3);
		return Word(2384) + (para1 >= 1 && para1 <= 3 ? Word(2380 + para1) : "") + AsText(para3) +
		       Punctuation::Bracketed(isMet ? days : InRed(days));
	}
	case 8: {
		auto *task = CSV::maintask_def::Find(para3);
		return Format(Word(1637), task ? DescFormat::GetDesc(task->task_name()) : "") +
		       (isMet ? Word(Words::IsMet) : InRed(Word(Words::IsNotMet)));
	}
	case 29: return AsText(ActivitiesModule::DValueNowDay(para1)) + Word(2471);
	// Other types have no text of their own, so the caller gets an empty string even when the
	// condition is not met.
	default: return "";
	}
}
