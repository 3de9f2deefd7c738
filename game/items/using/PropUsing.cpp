/*
 * Carries out the use of items from the bag and works out how many of them make sense at once.
 * UseProp picks the handler by type: chests are rolled and their contents handed out, food and
 * medicine change the hero's vitals and attributes, and aids and equipment go to their own
 * modules. Tasks hear of it only after a handler reports success. The counting half compares what
 * one piece restores with what the hero lacks, and the last functions put the effects into words.
 * Daily counts of limited food are kept with the hero.
 */
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/items/using/FunctionPropManager.h"
#include "game/items/using/HeartFood.h"
#include "game/modes/festivals/SpringFestivalData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"
#include "tables/drop_def.h"
#include "tables/drug_def.h"
#include "tables/food_def.h"
#include "tables/game_para.h"
#include "tables/item_auxiliary_def.h"
#include "tables/role_attribute_def.h"

#include <algorithm>
#include <cmath>

static constexpr int FieldKit = 100;       ///< a medicine after which the hero can fight again
static constexpr int MostChests = 100'000; ///< at once: each is rolled by itself, and nobody waits for millions

/// "Received: " and the like, in front of what an item did.
static std::string Received() { return Word(340); }

// These foods are capped by a daily count instead of by what the hero lacks; both ends of the
// range belong to it.
bool PropUsing::IsLimited(int type, int id) { return type == PropType::Food && id >= 206 && id <= 209; }

bool PropUsing::UseProp(const PropInfo &item, int num, OperationPlace operationPlace) {
	if (num < 1) return false;
	PropInfo prop = item; // using it may change the bag in which it lies
	bool used = false;
	switch (prop.Type) {
	case PropType::Chest: {
		used = UseBox2(prop.Type, prop.ID, num);
		auto *saves = CSV::game_para::Get(113);
		// Opening a chest asks for a save only if the table turns that on and a TimeSchedule
		// exists.
		if (used && saves && saves->para() == 1 && TimeSchedule::Me) TimeSchedule::Me->NeedSaveFile();
		break;
	}
	case PropType::Aid: used = FunctionPropManager::UseFunctionProp(prop); break;
	case PropType::Food: {
		// Checked before anything is eaten: if fewer than `num` are left for today, the whole
		// request is refused rather than cut down.
		if (IsLimited(prop.Type, prop.ID) && GetUsePropMaxNum(prop.Type, prop.ID, num) < num) {
			constexpr int EnoughOfIt = 2495;
			Toast(Format(Word(EnoughOfIt), LimitedUses));
			return false;
		}
		used = UseFood(prop.Type, prop.ID, num);
		HeartFood::NoteEaten(prop.ID);
		if (IsLimited(prop.Type, prop.ID)) AddPropData(prop.Type, prop.ID, num);
		break;
	}
	case PropType::Medicine: used = UseDrug(prop.Type, prop.ID, num); break;
	case PropType::Equipment: used = PropModule::UseEquip(prop, operationPlace); break;
	}
	if (!used) return false;
	TaskbarModule::UpdateTaskbarState_Type62(prop.Type, prop.ID, num);
	TaskbarModule::UpdateTaskbarState_Type205(prop.Type);
	return true;
}

// Chests

bool PropUsing::UseBox2(int, int ID, int num) {
	auto *chest = CSV::item_auxiliary_def::Get(ID);
	int row = chest ? Truncate(chest->type_para1()) : 0;
	// A chest without a valid drop row counts as not used.
	if (num < 1 || !CSV::drop_def::Get(row)) return false;
	constexpr int ShowsRewards = 11035; // rolls everything in it, and lists what came out
	Records<PropInfo> results;
	for (int i = 0; i < num; i++) {
		auto drops = ID == ShowsRewards ? DropModule::AnalysisDrop_3(row, 1) : DropModule::AnalysisDrop_6(row, 1);
		for (const auto &drop : drops) {
			// The callback rewrites the drop before it is merged, so a converted item is counted
			// under its new ID and number.
			if (ID != ShowsRewards)
				SpringFestival::SpringFestivalData::WordToFertilizer(drop->Type, drop->ID, drop->Num,
				                                                     [&](int id, int count) {
					                                                     drop->ID = id;
					                                                     drop->Num = count;
				                                                     });
			DropModule::Merge(results, *drop);
		}
	}
	// The chest counts as used even when nothing came out of it.
	if (results.empty()) return true;

	std::vector<std::string> names;
	bool isForHome = false;
	for (const auto &result : results) {
		// One reward of that sort is enough for the hint in the panel.
		isForHome |= ElementBag::WaitsAtHome(result->Type);
		names.push_back(ElementBag::NameOfGift(result->Type, result->ID) + "*" + AsText(result->Num));
		DropModule::AddDropProp(result->Type, result->ID, result->Num, DropPropWay::游戏内直接掉落);
	}
	if (ID == ShowsRewards) {
		constexpr int WaitsAtHome = 6860;
		std::string hint = isForHome ? Word(WaitsAtHome) : "";
		if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), results, 0, hint, {});
	} else {
		constexpr int Inside = 12020;
		Toast(Word(Inside) + Join(names, Punctuation::Also()));
	}
	return true;
}

// Food and medicine

/// A count times what one piece does, within the range of an int.
static int Times(int num, int each) { return Truncate(double(num) * each); }

template<class Row> static void ChangeVitals(const Row &row, int num) {
	Hero::ChangeHeroHp(Times(num, row.increase_hp()));
	Hero::ChangeHeroVigor(Times(num, row.increase_vigor()));
	Hero::ChangeHeroFood(Times(num, row.increase_food()));
	Hero::ChangeHeroInnerInjury(Times(num, row.increase_inner_injury()));
	Hero::ChangeHeroOuterInjury(Times(num, row.increase_outer_injury()));
}

/// Ends the buff that the food or medicine helps against, and tells the player what it did.
template<class Row> static void EndFeeding(const Row &row, int num, std::string message) {
	// Ended once, however many pieces were taken.
	BuffModule::DeleteBuff(row.clear_life_buff());
	message = Replace(message, "{food}", AsText(Times(num, row.increase_food())));
	message = Replace(message, "{hp}", AsText(Times(num, row.increase_hp())));
	message = Replace(message, "{vigor}", AsText(Times(num, row.increase_vigor())));
	Toast(Received() + message);
}

/// Changes attributes for good, and tells `message` how much.
template<class Row> static void ChangeAttributes(const Row &row, int num, std::string &message) {
	// The two table columns run in parallel: each ID needs a value at the same index, even an ID
	// below 1, which is skipped only after its value is read. With ID 7, value 2 and 3 pieces,
	// attribute 7 changes by 6 and "{attribute7}" in the message becomes "6".
	for (int i = 0; i < row.change_attribute_id().size(); i++) {
		int id = row.change_attribute_id()[i], change = Times(num, row.change_attribute_value()[i]);
		if (id < 1) continue;
		Hero::ChangeAttrib(id, float(change));
		message = Replace(message, "{attribute" + AsText(id) + "}", AsText(change));
	}
}

/// Food whose effect lasts a while. Some only begins anew when it is eaten again, on each survival map for itself and
/// once for everywhere else.
static void EatForAWhile(int type, int id, int num) {
	HeroInfo &hero = *PlayerData::GetHero();
	int now = Truncate(TimeFormat::GetNowSecondsTime()), map = hero.MoveState.MapID;
	PropAmplificationData eaten{type, id, num, now, 0};
	// Runs before ended entries are erased and before a repeated one gets a new start, so it still
	// sees them as they were.
	Hero::UpdataPropChangeAttribByTime();
	std::erase_if(hero.PropAmplificationDatas, [](auto &earlier) { return earlier.IsOver(); });
	if (id >= 413 && id <= 415) {
		// For these IDs the number eaten doesn't matter: one entry is kept, and eating more only
		// restarts it. On maps 100000 to 110000 the entry carries the map's ID, elsewhere MapID
		// stays 0, so the search below tells the places apart.
		eaten.PropNum = 1;
		if (map >= 100000 && map <= 110000) eaten.MapID = map;
		for (PropAmplificationData &earlier : hero.PropAmplificationDatas) {
			if (earlier.PropID != id || earlier.MapID != eaten.MapID) continue;
			earlier.GetSecondTime = now;
			earlier.SecondBefore = 0;
			return;
		}
	}
	Hero::AddChangeAttribProp(eaten);
}

static void ShowHero() {
	if (MainAttribInfoPanel::Me) MainAttribInfoPanel::Me->ResetInfo();
}

bool PropUsing::UseFood(int type, int ID, int num) {
	auto *food = num < 1 ? nullptr : CSV::food_def::Get(ID);
	if (food) {
		std::string message = DescFormat::GetDesc(food->batch_use_desc());
		ChangeVitals(*food, num);
		// A time below 1 means the attributes change for good. Otherwise an entry with a start
		// time is kept, and only the vitals change at once.
		if (food->time() < 1) {
			ChangeAttributes(*food, num, message);
		} else {
			EatForAWhile(type, ID, num);
			Hero::GetTemState(); // soup warms at once
		}
		EndFeeding(*food, num, message);
	}
	ShowHero();
	return food;
}

bool PropUsing::UseDrug(int, int ID, int num) {
	auto *drug = num < 1 ? nullptr : CSV::drug_def::Get(ID);
	if (drug) {
		if (ID == FieldKit) PlayerData::GetHero()->IsCanSceneMapFight = true;
		ChangeVitals(*drug, num);
		// The attributes change as with food, but the amounts are not filled into the message the
		// player sees.
		std::string unused;
		ChangeAttributes(*drug, num, unused);
		EndFeeding(*drug, num, DescFormat::GetDesc(drug->batch_use_desc()));
	}
	ShowHero();
	return drug;
}

// Gives the record of one item, or null if it has none yet. A count from another day is set to 0
// on the way, so callers can take `num` as today's.
UsePropData *PropUsing::GetPropData(int propType, int propID) {
	for (UsePropData &used : PlayerData::GetHero()->usePropDatas) {
		if (used.type != propType || used.id != propID) continue;
		if (used.useTime != TimeFormat::GetNowDay()) used.num = 0;
		return &used;
	}
	return nullptr;
}

void PropUsing::AddPropData(int propType, int propID, int propNum) {
	// The lookup has to come before the new day is written; otherwise yesterday's count would pass
	// for today's and be added to.
	UsePropData *used = GetPropData(propType, propID);
	if (!used) used = &PlayerData::GetHero()->usePropDatas.emplace_back(UsePropData{propType, propID});
	used->num += propNum;
	used->useTime = TimeFormat::GetNowDay();
}

// How many, and what they do

int PropUsing::GetPropAttribCanUseNum(int AddNum, double AttribNowNum, double AttribMaxNum) {
	// Counts whole pieces that fit without waste: 30 each at 50 of 100 gives floor(50 / 30) = 1. A
	// harmful effect gives zero or less, as -20 at 50 gives ceil(-2.5) = -2, and no effect gives
	// -1, so callers that take a maximum pass over both.
	if (AddNum == 0) return -1;
	float each = float(AddNum);
	return Truncate(AddNum > 0 ? std::floor(float(AttribMaxNum - AttribNowNum) / each)
	                           : std::ceil(float(AttribNowNum) / each));
}

/// How many until an effect of that size has nothing left to restore.
static int MostFor(int each, double now, int attribute) {
	return PropUsing::GetPropAttribCanUseNum(each, now, Hero::GetHeroAttrib(attribute, true));
}

/// The same for the injuries that they heal, if one healed no more than `strongest`.
template<class Row> static int MostHealing(const Row &row, int strongest = NumFormat::Largest) {
	const HeroInfo &hero = *PlayerData::GetHero();
	auto heal = [=](int each, double injury, int attribute) {
		each = std::clamp(each, -strongest, strongest);
		// Healing is a negative increase of the injury, so the sign is turned and the injury
		// becomes a lack: maximum minus (maximum - injury) is the injury itself. An injury of 50
		// healed by 20 a piece gives 2.
		return MostFor(-each, Hero::GetHeroAttrib(attribute, true) - injury, attribute);
	};
	return std::max(heal(row.increase_inner_injury(), hero.inner_injury, 32),
	                heal(row.increase_outer_injury(), hero.outer_injury, 33));
}

/// How many until the hero lacks nothing that they restore, if one restored no more than `strongest`.
template<class Row> static int MostUseful(const Row &row, int strongest = NumFormat::Largest) {
	const HeroInfo &hero = *PlayerData::GetHero();
	auto count = [=](int each, double now, int attribute) {
		return MostFor(std::clamp(each, -strongest, strongest), now, attribute);
	};
	// The largest count wins, so pieces go on being useful until the last lack is filled, even if
	// others are full long before. The 0 keeps harmful or absent effects from making it negative.
	return std::max({0, count(row.increase_hp(), hero.Hp, 1), count(row.increase_vigor(), hero.Vigor, 2),
	                 count(row.increase_food(), hero.Food, 3), MostHealing(row, strongest)});
}

/// How many to take at once. As long as the hero lacks what one restores most of, or at least half as much of, no
/// lesser effect counts: nobody who is hungry wants to empty his bag for the little vigour in a coconut. Medicine is
/// taken for injuries, too.
template<class Row> static int MostAtOnce(const Row &row, bool isMedicine) {
	const HeroInfo &hero = *PlayerData::GetHero();
	struct Effect {
		int each;
		double now;
		int attribute;
	};
	const Effect effects[] = {
	    {row.increase_food(), hero.Food, 3}, {row.increase_hp(), hero.Hp, 1}, {row.increase_vigor(), hero.Vigor, 2}};
	// With 40 food, 10 health and 5 vigour a piece, only effects of 20 or more count, which leaves
	// food. Lacking 100 food gives 2 pieces; lacking 30 gives 0 whole ones, which the 1 raises to
	// a single piece.
	int strongest = std::ranges::max(effects, {}, &Effect::each).each, most = 0;
	for (const Effect &effect : effects)
		if (effect.each > 0 && effect.each >= strongest / 2.0f &&
		    effect.now < Hero::GetHeroAttrib(effect.attribute, true))
			most = std::max({1, most, MostFor(effect.each, effect.now, effect.attribute)});
	// Below 1 means that none of the main effects is lacking, so the lesser ones and the injuries
	// decide, and the answer may be 0.
	return most < 1 ? MostUseful(row) : std::max(most, isMedicine ? MostHealing(row) : 0);
}

/// A single point that is lacking will do.
template<class Row> static bool Helps(const Row &row) {
	// Capping the effect at 1 makes any lack of a full point count, where the real size would
	// round it down to 0. Ending a buff the hero has, or changing any attribute, is enough as
	// well.
	return MostUseful(row, 1) > 0 || PlayerData::GetHero()->BuffDic.Contains(AsText(row.clear_life_buff())) ||
	       std::ranges::any_of(row.change_attribute_id(), [](int id) { return id > 0; });
}

bool PropUsing::IsOfUse(int type, int id) {
	auto *food = type == PropType::Food ? CSV::food_def::Find(id) : nullptr;
	auto *drug = type == PropType::Medicine ? CSV::drug_def::Find(id) : nullptr;
	if (food) return food->time() > 0 || Helps(*food);
	// Anything that is neither known food nor known medicine counts as of use. The field kit also
	// helps a healthy hero as long as he cannot fight again.
	return !drug || Helps(*drug) || (id == FieldKit && !PlayerData::GetHero()->IsCanSceneMapFight);
}

int PropUsing::GetUsePropMaxNum(int type, int ID, int num) {
	if (IsLimited(type, ID)) {
		UsePropData *used = GetPropData(type, ID);
		// How hungry the hero is plays no part here. After 2 eaten today, LimitedUses - 2 remain,
		// or `num` if that is smaller.
		return std::min(num, LimitedUses - (used ? used->num : 0));
	}
	if (type == PropType::Food) {
		auto *food = CSV::food_def::Get(ID);
		return food ? std::min(num, MostAtOnce(*food, false)) : 0;
	}
	if (type == PropType::Medicine) {
		auto *drug = CSV::drug_def::Get(ID);
		return drug ? std::min(num, MostAtOnce(*drug, true)) : 0;
	}
	// UseBox2 rolls as many as it is told, so the cap on chests is applied here. Other types may
	// be used in whatever number was asked for.
	return type == PropType::Chest ? std::min(num, MostChests) : num;
}

template<class Row> static std::string EffectDesc(const Row &row, int num) {
	struct Effect {
		int attribute, change;
	};
	const Effect effects[] = {{1, row.increase_hp()},
	                          {2, row.increase_vigor()},
	                          {3, row.increase_food()},
	                          {Attributes::InnerInjury, row.increase_inner_injury()},
	                          {Attributes::OuterInjury, row.increase_outer_injury()}};
	std::string line;
	for (auto [attribute, change] : effects) {
		if (change == 0) continue;
		auto *name = CSV::role_attribute_def::Get(attribute);
		int value = Times(num, change);
		// More injury is bad and less is good, so the sign is turned for the colour alone: -10
		// injury stays plain, +10 turns red, and the text shows the true value.
		bool isInjury = attribute == Attributes::InnerInjury || attribute == Attributes::OuterInjury;
		std::string sign = value > 0 ? Word(2470) : "";
		line +=
		    PropUsing::SetDescColor(isInjury ? -value : value,
		                            (name ? DescFormat::GetDesc(name->attribute_name()) : "") + sign + AsText(value));
		if (attribute != Attributes::OuterInjury) line += "  ";
	}
	return line;
}

std::string PropUsing::GetPropEffectDesc(int type, int ID, int num) {
	if (type == PropType::Food)
		if (auto *food = CSV::food_def::Get(ID)) return EffectDesc(*food, num);
	if (type == PropType::Medicine)
		if (auto *drug = CSV::drug_def::Get(ID)) return EffectDesc(*drug, num);
	return "";
}

std::string PropUsing::SetDescColor(int num, std::string Desc) { return num < 0 ? InRed(Desc) : Desc; }
