/*
 * Carries out one crafting order. ToMakeProp looks up the row and gives it to a Crafting object,
 * whose Run counts the order, works out the yield, grants unit by unit, reports and then pays.
 * Limits, ranking score and costs go by the number ordered, while the number granted can be higher
 * through extra units, doubling and arcane bonuses. MakeUnit hands out a promised piece or leaves
 * the choice to RollUnit; both go through Grant, which gathers the results that Report adds up.
 * The place decides which bag is filled and how the order is paid.
 */
#include "game/home/buildings/crafting/MakeProp.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/crafting/Recipe.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PieceNames.h"
#include "game/items/PropModule.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/ActivityRecord.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/device_def.h"
#include "tables/equipment_def.h"

namespace {

enum { Made = 364, SavedBySkill = 377, SavedByLore = 378, MadeExtra = 1926, FirstSnareOfKind = 2659, Doubled = 4400 };
enum TaskEvent { ItemCrafted = 203, UnitProduced = 204 };
constexpr int Certain = 10000; ///< a chance
constexpr int ExtraUnitEffect = 10, ArcaneCraftEffect = 4;
constexpr int ReportedRecipe = 105, AnnouncedSnare = 1005, CraftingRanks = 3, TopStar = 3;

// An unknown piece has 0 stars, so it counts as one without all stars.
int StarOf(int equipment) {
	auto *row = CSV::equipment_def::Find(equipment);
	return row ? row->equip_star() : 0;
}

// Report adds up by this text, so items that read the same share one entry there.
std::string ShownName(ItemKind item) {
	if (item.type == PropType::Equipment) return PieceNames::InToast(item.id);
	return std::string(Trim(PropModule::GetPropName(item.type, item.id)));
}

/// One order, from counting it to telling what came of it.
class Crafting {
public:
	Crafting(Recipe recipe, int ordered, OperationPlace place)
	    : recipe(recipe), device(CSV::device_def::Find(recipe->make_device())), ordered(ordered), place(place) {}

	void Run() {
		CountOrder();
		for (int left = Yield(); left > 0; left--) MakeUnit();
		Report();
		// Nothing can stop the order any more at this point: the results are already in the bag.
		// Coming after Report, the toast about saved materials follows the one about what was
		// made.
		Pay();
		TaskbarModule::UpdateTaskbarState_Type5_2();
		TaskbarModule::UpdateTaskbarState_Type222();
	}

private:
	// Counts what was ordered, not what Yield makes of it, so extra units use up nothing of the
	// limit. A limit of the kind InBag needs no record, as Recipe::Left counts the bag itself.
	void CountOrder() const {
		if (recipe->limit_type() == Recipe::Weekly) ActivityRecord::SetWeekMakePropTimes(recipe->id(), ordered);
		if (recipe->limit_type() == Recipe::Daily) ActivityRecord::SetTodayMakePropTimes(recipe->id(), ordered);
		if (recipe->id() == ReportedRecipe) TalkingDataMoudle::GameEventMonitorNullPara("在家园成功制作【复活药剂】");
	}

	/// How many units come of those that were ordered.
	int Yield() const {
		// Five ordered and one lucky roll make 6, and doubling makes 12. With a flat arcane bonus
		// of 1 and a share of 0.1 that becomes (1 + 12) * 1.1 = 14.3, cut to 14. The flat bonus is
		// added once per order and is not doubled.
		int units = ordered;
		for (int i = 0; i < ordered; i++) {
			TaskbarModule::UpdateTaskbarState_Type202_232(ItemCrafted);
			TaskbarModule::UpdateTaskbarState_Type202_232(UnitProduced);
			if (!RollsExtraUnit()) continue;
			units++;
			TaskbarModule::UpdateTaskbarState_Type202_232(UnitProduced);
		}
		if (units != ordered) Toast(MadeExtra);
		if (FunctionPropManager::IsHaveFunctionProp(FunctionPropType::制作翻倍)) {
			Toast(Doubled);
			units *= 2;
		}
		// ArcaneBonus reads the device row, so it must not be called without one.
		return device ? Truncate((ArcaneBonus(false) + float(units)) * (1 + ArcaneBonus(true))) : units;
	}

	bool RollsExtraUnit() const {
		// The effect is a fraction: 0.25 becomes 2500 and beats a roll below that. As rolls start
		// at 1, an effect of 0 never wins.
		return device && CommonEffectModule::GetAllEffectAddPara(ExtraUnitEffect, device->device_type(), 0) * Certain >
		                     float(Random::Range(1, Certain));
	}

	float ArcaneBonus(bool isShare) const {
		return Entry::ArcaneWeaponWarehouse::Instance->GetMakePropEffectValue(ArcaneCraftEffect, device->device_type(),
		                                                                      recipe->id(), isShare);
	}

	/// Pieces of equipment made since the last one with all stars. Only recipes that a smithy has listed count them.
	int *LuckCounter() const { return PlayerData::Me->PropMakeTimesDic.Find(AsText(recipe->id())); }

	void MakeUnit() {
		int *unlucky = LuckCounter(), patience = recipe->device_make_security_times();
		int promised = recipe->device_make_security_id();
		// With a patience of 10, ten pieces in a row without all stars bring the counter to 10,
		// and the eleventh unit is the promised piece. A missing counter, patience or promised id
		// leaves it to the dice.
		if (!unlucky || patience < 1 || promised < 1 || *unlucky < patience) return RollUnit();
		// If the piece cannot be created the counter stays as it is, and the next unit tries
		// again.
		if (!Grant({PropType::Equipment, promised})) return;
		*unlucky = 0;
		TaskbarModule::UpdateTaskbarState_Type67(promised);
	}

	void RollUnit() {
		// The right swaps only the chances; the results stay the same, so both columns must fit
		// target_type and target_id in length and order.
		CSV::Ints chances = FileSaveData::Me->GProperty.functionAccess.JuniorBlacksmith ? recipe->target_rand_pay5()
		                                                                                : recipe->target_rand();
		// One roll walks through the chances. With 7000, 2500 and 500 a roll of 9200 passes the
		// first, leaving 2200, which is below 2500 and gives the second result. If creating it
		// fails, the next result is tried with what is left of the roll.
		int roll = Random::Range(0, Certain);
		for (int i = 0; i < chances.size(); i++) {
			ItemKind result{recipe->target_type()[i], recipe->target_id()[i]};
			if (roll >= chances[i]) {
				roll -= chances[i];
			} else if (Grant(result)) {
				if (result.type == PropType::Equipment) CountPiece(result.id);
				return;
			}
		}
	}

	void CountPiece(int equipment) const {
		// A piece with all stars starts the count anew, another one adds to it. Recipes without a
		// counter skip this but still report to the tasks.
		if (int *unlucky = LuckCounter()) *unlucky = StarOf(equipment) == TopStar ? 0 : NumFormat::Sum(*unlucky, 1);
		TaskbarModule::UpdateTaskbarState_Type67(equipment);
	}

	bool Grant(ItemKind item) {
		auto prop = PropModule::CreatProp(item.type, item.id, 1);
		// Leaves before anything is recorded, so a false result has changed nothing.
		if (!prop) return false;
		if (item.type == PropType::Snare) NoteSnare(item.id);
		if (place == OperationPlace::NewMap)
			OutBag().DropProp_OutMap(prop);
		else
			BackpackModule::PutInBackpack(prop);
		int &made = FileSaveData::Me->GAchievement.MakeProp;
		made = NumFormat::Sum(made, 1);
		auto same = std::ranges::find(results, item, &Result::item);
		(same == results.end() ? results.emplace_back(Result{item}) : *same).count++;
		return true;
	}

	void NoteSnare(int id) {
		ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
		// A snare that is already known is not noted twice, so the announcement below can come up
		// once at most.
		if (Util::ArrayContain(progress.HadSnaresList, id)) return;
		progress.HadSnaresList.push_back(id);
		if (id != AnnouncedSnare) return;
		progress.firstSnaresResponseList.push_back(id);
		isSnareNew = true;
	}

	void Report() const {
		OrderedMap<std::string, int> byName;
		for (auto [item, count] : results) {
			TaskbarModule::UpdateTaskbarState_Type3(item.type, item.id, count);
			byName[ShownName(item)] += count;
		}
		LeaderboardMoudle::RecordsScoreOfRow(CraftingRanks, ordered);
		// Sends the running total that Grant has raised, and so has to follow the last unit.
		LeaderboardMoudle::SubmitMakePropScore(FileSaveData::Me->GAchievement.MakeProp);
		std::vector<std::string> made;
		bool isInPack = place == OperationPlace::NewMap;
		for (auto &[name, count] : byName)
			made.push_back(Format("{0}*{1}", isInPack ? name : ElementBag::InBackpack(name), count));
		Toast(Word(Made) + Join(made, Punctuation::Comma()));
		if (isSnareNew) Toast(FirstSnareOfKind);
	}

	void Pay() const {
		if (place == OperationPlace::NewMap) return PayOnMap();
		auto [chance, word] = Thrift();
		int saved = 0;
		// Rolls once for each unit ordered, not for each unit granted. If 2 of 5 are saved,
		// materials for 3 are taken. A word of 0 means that this workshop has no such chance.
		for (int i = 0; word != 0 && i < ordered; i++) saved += chance > Random::Range(1, Certain);
		recipe.Materials(ordered - saved).Take();
		if (saved > 0) Toast(Format("{0}*{1}", Word(word), saved));
	}

	/// The bought chance that a unit takes no materials in this workshop, and the text that says so.
	std::pair<double, int> Thrift() const {
		switch (device ? device->device_type() : 0) {
		case DeviceType::Apothecary:
		case DeviceType::Kitchen: return {FileSaveData::Me->GProperty.functionAccess.DrugArts, SavedByLore};
		case DeviceType::DefenceWorkshop:
		case DeviceType::Smithy: return {FileSaveData::Me->GProperty.functionAccess.MasterArts, SavedBySkill};
		default: return {};
		}
	}

	void PayOnMap() const {
		for (const Cost &material : recipe.Materials(ordered))
			OutBag().DeleteProp(material.type, material.id, material.count);
		// With this right Recipe::Vigour and Recipe::Food give 0 as well. At home neither is
		// taken, whatever the right.
		if (FileSaveData::Me->GProperty.functionAccess.Practice_makes_perfect) return;
		Hero::ChangeHeroVigor(-recipe.Vigour(ordered));
		Hero::ChangeHeroFood(-recipe.Food(ordered));
	}

	static OutBackpack &OutBag() { return OutMapSystem::Instance->outBackpack; }

	struct Result {
		ItemKind item;
		int count = 0;
	};

	const Recipe recipe;
	const CSV::device_def *device; ///< may be missing
	const int ordered;
	const OperationPlace place;
	std::vector<Result> results; ///< in the order in which they first came
	bool isSnareNew = false;
};

} // namespace

void MakeProp::ToMakeProp(int PropID, int makeNum, OperationPlace operationPlace) {
	auto *row = CSV::device_make::Get(PropID);
	// An unknown row or a count below 1 does nothing. The object lives for this one order, so
	// results never mix with those of another.
	if (row && makeNum > 0) Crafting(Recipe(*row), makeNum, operationPlace).Run();
}
