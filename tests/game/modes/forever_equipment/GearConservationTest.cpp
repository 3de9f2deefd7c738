/*
 * Runs random operations on lasting gear against a ledger. Each step asks the real module to act,
 * then books what should have been taken and given; after each turn Check compares the ledger with
 * what Owned reads from the bag, the worn places and the weapon store. A refused step books
 * nothing, so a module that takes something and then refuses is found out. The ledger outlives the
 * restarts of the game, which puts saving and loading to the same proof. The second test does this
 * for refining that is paid for online, with answers that fail, come late or get lost.
 */
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/forever_equipment/AttributeBonus.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/talismans/Talismans.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/talisman_def.h"
#include "tests/Game.h"
#include "tests/game/net/Online.h"

#include <gmock/gmock.h>

#include <map>
#include <random>

using Entry::ArcaneWeaponManager;
using Entry::ArcaneWeaponWarehouse;

namespace {

/// Does everything that can be done with lasting gear, at random, and keeps books of what each step takes and gives.
class GearConservation : public testing::Test {
protected:
	using Key = std::pair<int, int>;
	using Gear = ForeverEquipment;
	static constexpr ItemKind Gold{PropType::Gold, 1}, Dust{1, 10092};
	static constexpr ItemKind Materials[] = {Gold, Dust, {1, 10016}, {1, 10105}, {1, 10133}};

	Game game;
	// The fixed seed repeats the same choices on each run, so a failing turn can be reached again.
	// It does not steer the game's own Random, which the tests seed after a restart.
	std::mt19937 dice{7};
	// What the player should hold, by item type and id.
	std::map<Key, int> books;
	// How often each step succeeded, with extra tallies such as "grade" that the steps add
	// themselves.
	std::map<std::string, int> done;

	void SetUp() override { game.Begin("ashore"); }

	// Gives 0 to count - 1. A count of 0 would divide by zero, so whatever is drawn from must not
	// be empty; the refills at the start of each turn see to that for bag and store.
	int Below(size_t count) { return int(dice() % count); }
	// Draws a position and returns the id found there, since ids need not run on without gaps.
	template<class Table> int AnyRow(Table &table) { return table.begin()[Below(table.size())].id(); }

	static Records<ForeverEquipInfo> &Bag() { return GameInfoData::Me->foreverEquipSystem->ForeverEquipBag; }
	static ArcaneWeaponWarehouse &Store() { return *ArcaneWeaponWarehouse::Instance; }
	/// One that is worn or lies in the bag.
	PieceBag::Piece AnyPiece() {
		// An empty place, or the coin falling the other way, leads to a stack from the bag.
		auto worn = Gear::Worn(Below(PieceBag::Places));
		return worn && Below(2) ? worn : Bag()[Below(Bag().size())];
	}
	// Null when no weapon passes the filter. The steps follow the pointer without asking, relying
	// on the refill of the store.
	ArcaneWeaponManager::Weapon AnyWeapon(int quality = 0) {
		auto weapons = Store().FilterWeapons_4(0, quality);
		return weapons.empty() ? nullptr : weapons[Below(weapons.size())];
	}

	void Book(const Costs &costs, int sign) {
		for (auto [type, id, count] : costs) books[{type, id}] += sign * count;
	}
	void Got(const Records<PropInfo> &items) {
		for (auto &item : items) {
			// A piece is given by its drop row but lies in the bag under that row's name_id, so it
			// is booked under name_id. An ID without a drop row is booked as it stands.
			auto *piece =
			    item->Type == PropType::ForeverEquipment ? CSV::forever_equipment_drop_def::Get(item->ID) : nullptr;
			books[{item->Type, piece ? piece->name_id() : item->ID}] += item->Num;
		}
	}
	void Lost(const PieceGrowth::Choice &pieces) {
		// Just the chosen part of a stack is used up, so count matters here and not the Num of the
		// stack.
		for (auto &used : pieces) books[{PropType::ForeverEquipment, used.stack->ID}] -= used.count;
	}
	void Lost(const ArcaneWeaponManager::Weapons &weapons) {
		for (auto &weapon : weapons) books[{PropType::ArcaneWeapon, weapon->id}]--;
	}
	void Grant(int type, int id, int count) {
		DropModule::AddDropProp(type, id, count, DropPropWay::其他);
		// Booking goes through Got so that a granted piece ends up under the same key as in the
		// bag.
		Got({std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count})});
	}
	static std::map<Key, int> Owned() {
		std::map<Key, int> owned;
		for (ItemKind item : Materials) owned[{item.type, item.id}] = BackpackModule::GetPropNum(item);
		for (auto &row : CSV::artifact_def::ms_table)
			owned[{PropType::ArtifactShard, row.id()}] = BackpackModule::GetPropNum(PropType::ArtifactShard, row.id());
		for (auto &row : CSV::talisman_def::ms_table)
			owned[{PropType::TalismanShard, row.id()}] = BackpackModule::GetPropNum(PropType::TalismanShard, row.id());
		for (auto &row : CSV::forever_equipment_def::ms_table) owned[{PropType::ForeverEquipment, row.id()}] = 0;
		for (auto &piece : Bag()) owned[{PropType::ForeverEquipment, piece->ID}] += piece->Num;
		// Worn pieces count along with those in the bag. Wearing is not booked, so it may only
		// move a piece from one to the other.
		for (int place = 0; place < PieceBag::Places; place++)
			if (auto piece = Gear::Worn(place)) owned[{PropType::ForeverEquipment, piece->ID}] += piece->Num;
		for (auto &row : CSV::addition_attribute_equipment_def::ms_table) owned[{PropType::ArcaneWeapon, row.id()}] = 0;
		for (auto &weapon : Store().FilterWeapons_3(0, 0)) owned[{PropType::ArcaneWeapon, weapon->id}]++;
		return owned;
	}

	bool Wear() {
		int place = Below(PieceBag::Places);
		// Three times in four something is put on, otherwise the place is cleared, which may be
		// empty already.
		Below(4) ? Gear::Wear(*Bag()[Below(Bag().size())], place) : Gear::TakeOff(place);
		return true;
	}
	/// Up to a grade, as far as the materials go.
	bool Grow() {
		auto piece = AnyPiece();
		for (int step = 0;; step++) {
			// The choice is made before growing, so that the books know which pieces will go. The
			// second call is told of the first, or one copy could serve both needs.
			auto same = PieceGrowth::Choose(*piece, PieceGrowth::SameID, {});
			auto any = PieceGrowth::Choose(*piece, PieceGrowth::AnyID, same);
			// Price and kind of step are read first: after Grow the piece stands one step further
			// and would name the price of the next one.
			Costs costs = PieceGrowth::Materials(*piece);
			bool isGrade = PieceGrowth::GetEventType(*piece) == PieceGrowth::装备升阶;
			piece = PieceGrowth::Grow(piece, same, any);
			// A refusal ends the climb and is not booked. Two levels followed by a refusal still
			// count as a success, since step is then 2.
			if (!piece) return step > 0;
			Book(costs, -1);
			// A plain level costs materials alone. The chosen pieces are used up only by a grade,
			// which also ends the climb.
			if (!isGrade) continue;
			Lost(same), Lost(any);
			return done["grade"]++, true;
		}
	}
	bool Star() {
		auto piece = AnyPiece();
		auto copies = PieceGrowth::Choose(*piece, PieceGrowth::SameStar, {});
		if (!PieceGrowth::AddStar(piece)) return false;
		// Copies are the whole price of a star; if a material went as well, Check would find it
		// missing.
		Lost(copies);
		return true;
	}
	/// Some of two stacks, and more than there are.
	Records<ForeverEquipInfo> SomePieces() {
		Records<ForeverEquipInfo> chosen;
		for (int i = 0; i < 2; i++) {
			auto &stack = *Bag()[Below(Bag().size())];
			// The new record merely describes a stack, so setting its Num leaves the bag alone.
			// Both draws may hit the same stack, which then asks for up to 6 of it.
			chosen.push_back(Gear::CreatForeverEquip(stack.ID, stack.Advance, stack.Lv, stack.AddStar));
			chosen.back()->Num = 1 + Below(3);
		}
		return chosen;
	}
	bool Reduce() {
		auto chosen = SomePieces();
		auto back = Gear::Reduce(chosen);
		// The reduced pieces are not booked as lost: they must stay with the player, and back must
		// list all that is returned besides.
		Got(back);
		return !back.empty();
	}
	bool Recast() {
		auto chosen = SomePieces();
		auto made = Gear::Recast(chosen);
		// Read after the call on purpose. The request may exceed the stack, so the books balance
		// only if Recast leaves in each record the number it really took.
		for (auto &piece : chosen) books[{PropType::ForeverEquipment, piece->ID}] -= piece->Num;
		Got(made);
		return !made.empty();
	}

	bool Artifact() {
		auto &row = *CSV::artifact_def::Get(AnyRow(CSV::artifact_def::ms_table));
		// Taken before the step, as the price belongs to the level the artifact has now.
		Costs costs = ArtifactModule::StepCosts(row), common;
		if (int chips = ArtifactModule::GetNeedCommonChipsNum(row)) {
			auto &other = *CSV::artifact_def::Get(AnyRow(CSV::artifact_def::ms_table));
			// One artifact drawn at random pays all the common shards. It may be the same artifact
			// or have too few shards; if TakeStep then refuses, nothing may be gone.
			common.push_back({PropType::ArtifactShard, other.id(), chips});
		}
		if (!ArtifactModule::TakeStep(row, common)) return false;
		Book(costs, -1);
		Book(common, -1);
		done["common shards"] += !common.empty();
		return true;
	}

	bool Show() {
		auto &box = *CSV::artifact_show_def::Get(AnyRow(CSV::artifact_show_def::ms_table));
		// Neither opening nor placing is booked, so both must leave the counted items untouched.
		ArtifactShowModule::Open(box);
		return ArtifactShowModule::Place(box);
	}

	bool Talisman() {
		auto &row = *CSV::talisman_def::Get(AnyRow(CSV::talisman_def::ms_table));
		// Slots count from 1. The talisman may not be owned yet, so this also tries to put on what
		// is not there.
		if (Below(2)) Talismans::PutOn(row.id(), 1 + Below(Talismans::Slots));
		// Asked before Advance, which moves the talisman on to the next price.
		int need = Talismans::NextNeed(row);
		if (!Talismans::Advance(row)) return false;
		books[{PropType::TalismanShard, row.id()}] -= need;
		return true;
	}

	bool WearWeapon() {
		auto weapon = AnyWeapon();
		// Flipping the lock now and then lets the other steps meet locked weapons too.
		if (Below(2)) weapon->IsLock = !weapon->IsLock;
		// Taking off gives false, so only real wearing enters the tally.
		return Below(3) ? Store().Wear(*weapon) : (Store().UnWear(*weapon), false);
	}
	bool Combine() {
		int quality = 2 + Below(4), type = 1 + Below(2);
		ArcaneWeaponManager::Weapons used;
		auto counts = ArcaneWeaponManager::SetQualityCount(quality);
		for (int own = 1; own <= int(counts.size()); own++) {
			auto fitting = Store().FilterWeapons_4(type, own);
			// Entry own - 1 is the number needed of quality own: counts of {2, 1} would mean two
			// of quality 1 and one of quality 2. With fewer at hand the list simply stays short.
			fitting.resize(std::min(fitting.size(), size_t(counts[own - 1])));
			used.insert(used.end(), fitting.begin(), fitting.end());
		}
		auto made = ArcaneWeaponManager::Synthesis(type, quality, 0, used);
		if (!made) return false;
		Book(ArcaneWeaponManager::SynthesisMaterials(quality), -1);
		Lost(used);
		books[{PropType::ArcaneWeapon, made->id}]++;
		return true;
	}
	bool Pair() {
		// Both draws can give the same weapon. Were that accepted, two would be booked as lost
		// where the store had only one.
		auto one = AnyWeapon(), other = AnyWeapon();
		auto made = ArcaneWeaponManager::Synthesis(one->code, other->code);
		if (!made) return false;
		Lost({one, other});
		books[{PropType::ArcaneWeapon, made->id}]++;
		return true;
	}
	bool Refine() {
		auto weapon = AnyWeapon();
		// With no ability locked the result is there as soon as the call returns, so an empty
		// callback will do.
		for (auto &entry : weapon->Entries()) entry->isLock = false;
		// An offer left from an earlier turn would look like a success, so it is cleared; empty
		// afterwards then means refused.
		weapon->refined.clear();
		ArcaneWeaponManager::Refine(weapon, [] {});
		if (weapon->refined.empty()) return false;
		// The price is due even when the new abilities are turned down, as happens once in three
		// times.
		Book(weapon->GetRefinedMaterial(), -1);
		if (Below(3)) weapon->ReplaceEntry(weapon->refined);
		return true;
	}
	bool BreakDown() {
		auto weapon = AnyWeapon();
		// The same weapon is handed in twice and must be lost and paid for once.
		auto items = ArcaneWeaponManager::Salvage({weapon, weapon});
		// A locked or worn weapon has to survive the call, so nothing is booked for it.
		if (weapon->IsLock || Store().EquipIsWear(*weapon)) return false;
		Lost({weapon});
		Got(items);
		return !items.empty();
	}

	void Check() {
		auto tooMany = Owned();
		// What remains above zero came from nowhere, below zero it vanished: 3 held against 5
		// booked leaves -2. An item known only to the books comes out negative as well.
		for (auto [item, count] : books) tooMany[item] -= count;
		std::erase_if(tooMany, [](auto &item) { return item.second == 0; });
		ASSERT_THAT(tooMany, testing::IsEmpty());
		// The entry store must hold the entries that weapons name and no others, or a lost weapon
		// or a declined refining has left some behind. Sorting makes the order in either list
		// irrelevant.
		auto named = Store().GetAllEntryCodes(), kept = Entry::EntryWarehouse::Instance->GetAllEntryCode();
		std::ranges::sort(named), std::ranges::sort(kept);
		ASSERT_EQ(kept, named);
		for (int id : {Attributes::Hp, Attributes::FirstAttack, Attributes::FirstDefence}) {
			// The combined bonus must agree with each of its three sources when asked directly.
			AttributeBonus kept = AttributeBonus::ForHero(id);
			ASSERT_EQ(kept.effects, CommonEffectModule::GetAllEffectAddNum(1, 1, id));
			ASSERT_EQ(kept.pieces, Gear::GetEquipAttribChangeover(1, 0, id));
			ASSERT_EQ(kept.shown, ArtifactShowModule::GetHeroAddAttrib(id));
		}
		std::map<int, int> worn;
		for (int place = 0; place < PieceBag::Places; place++)
			if (auto piece = Gear::Worn(place)) ASSERT_EQ(++worn[piece->ID], 1) << "two of a kind";
	}
};

TEST_F(GearConservation, GearAndMaterialsChangeOnlyByWhatIsStated) {
	using Self = GearConservation_GearAndMaterialsChangeOnlyByWhatIsStated_Test;
	// The steps are protected, so their addresses can be taken only through the class that TEST_F
	// derives from the fixture. Growing and artifacts are listed twice and so come up in 2 of 15
	// draws each.
	const std::pair<const char *, bool (Self::*)()> steps[] = {
	    {"wear", &Self::Wear},           {"grow", &Self::Grow},
	    {"grow", &Self::Grow},           {"star", &Self::Star},
	    {"reduce", &Self::Reduce},       {"recast", &Self::Recast},
	    {"artifact", &Self::Artifact},   {"artifact", &Self::Artifact},
	    {"show", &Self::Show},           {"wear a weapon", &Self::WearWeapon},
	    {"talisman", &Self::Talisman},   {"combine", &Self::Combine},
	    {"pair", &Self::Pair},           {"refine", &Self::Refine},
	    {"break down", &Self::BreakDown}};
	books = Owned();
	for (int turn = 1; turn <= 4000; turn++) {
		// Refilled before each step, because steps use pieces up and draw from the bag without
		// looking whether it is empty.
		while (Bag().size() < 8)
			Grant(PropType::ForeverEquipment, AnyRow(CSV::forever_equipment_drop_def::ms_table), 1 + Below(3));
		while (Store().Count() < 30)
			Grant(PropType::ArcaneWeapon, AnyRow(CSV::addition_attribute_equipment_def::ms_table), 1);
		Grant(PropType::ArtifactShard, AnyRow(CSV::artifact_def::ms_table), 1 + Below(9));
		if (Below(8) == 0) Grant(PropType::TalismanShard, AnyRow(CSV::talisman_def::ms_table), 1 + Below(9));
		ItemKind material = Materials[Below(std::size(Materials))];
		Grant(material.type, material.id, material == Gold ? 500 : 1 + Below(9));
		auto [name, step] = steps[Below(std::size(steps))];
		done[name] += (this->*step)();
		// Eight restarts in 4000 turns. The books are not taken anew afterwards, so the loaded
		// game must hold just what was booked before.
		if (turn % 500 == 0) {
			ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
			game.Restart();
			Random::Seed(turn); // or the codes of the last run come again
			ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
		}
		// A fatal assertion inside Check leaves only Check; the wrapper is what ends the loop.
		ASSERT_NO_FATAL_FAILURE(Check()) << "turn " << turn << ", " << name;
	}
	// Steps that are refused again and again would balance as well, so each kind must have
	// succeeded often enough to prove something.
	for (auto [name, step] : steps)
		EXPECT_GT(done[name], step == &Self::Show ? 0 : step == &Self::Talisman ? 5 : 20) << name;
	EXPECT_GT(done["grade"], 0);
	EXPECT_GT(done["common shards"], 0);
}

TEST_F(GearConservation, LockedAbilitiesCostWhatTheyBringWhateverBecomesOfTheAnswer) {
	// Eighty turns at 20 diamonds come to 1600, so the 2000 cannot run out.
	constexpr int Diamonds = 2000, Umbrella = 705530;
	const char *spoils[] = {"code 500", "garbage", "late 5", "lost"};
	Grant(PropType::ArcaneWeapon, Umbrella, 1);
	// The code finds the weapon again after a restart, when an old pointer may no longer belong to
	// the store.
	std::string code = AnyWeapon()->code;
	AnyWeapon()->Entries()[0]->isLock = true;
	Online::LogIn(game, Diamonds);
	// Starts the books afresh, after the login and the first grant.
	books = Owned();
	for (int turn = 1; turn <= 80; turn++) {
		for (ItemKind material : {Gold, Dust}) Grant(material.type, material.id, 100);
		if (Below(2)) Online::Do(Format("spoil /pay/consumeGoods {0}", spoils[Below(std::size(spoils))]));
		auto weapon = Store().GetWeapon(code);
		// The answer may come turns later, so the weapon is captured by value. Booking waits for
		// the callback, as an unpaid refining must cost no materials.
		ArcaneWeaponManager::Refine(weapon, [&, weapon] {
			done["refine"]++;
			Book(weapon->GetRefinedMaterial(), -1);
			if (Below(2)) weapon->ReplaceEntry(weapon->refined);
		});
		// One turn in four lets no time pass here, so the next refining can be asked for while a
		// payment is still open.
		if (Below(4)) game.Pass(0.2);
		if (Below(4) == 0) ASSERT_EQ(PlayHand().Do("later 61s"), std::nullopt), game.Pass(0.2);
		if (turn % 8 == 0) {
			ASSERT_EQ(PlayHand().Do("later 1s"), std::nullopt);
			game.Restart();
			Random::Seed(turn);
			ASSERT_EQ(PlayHand().Do("resume"), std::nullopt);
			Online::LogIn(game);
			game.Pass(1);
			// Each charge must have brought one refining, whatever became of the answer: after 15
			// of them 1700 diamonds are left. It is compared here because the login and the second
			// after it let open payments settle.
			ASSERT_EQ(Online::Diamonds(), Diamonds - 20 * done["refine"]) << "turn " << turn;
		}
		ASSERT_NO_FATAL_FAILURE(Check()) << "turn " << turn;
	}
	EXPECT_GT(done["refine"], 20);
}

} // namespace
