/*
 * Keeps books on what a player owns and compares them with what the game holds. Everything() adds
 * up all the places it reads into one map, and Mistakes() names each amount by which two such maps
 * differ. Player performs random deeds through the game's own modules and enters in its books what
 * each deed should change, so a loss or a duplicate shows right after the deed that caused it,
 * also across saving and loading. The second test uses the same count around single trades: a
 * player who is already full must not pay and get nothing for it.
 */
#include "engine/base/Texts.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/ItemProtection.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/festivals/holiday/FestivalTrade.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/lost_land/LostLandInfo.h"
#include "game/modes/lost_land/camp/CampStall.h"
#include "game/modes/minigames/ThreeConsumerData.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/worldboss/PointsStore.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/Goods.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/mall/traders/Merchant.h"
#include "game/shop/salvage/Salvage.h"
#include "game/shop/salvage/SalvageTrades.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/HolidayExchange.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/TalismanSystem.h"
#include "tables/Boss_of_World_mall.h"
#include "tables/box_def.h"
#include "tables/drug_def.h"
#include "tables/equipment_def.h"
#include "tables/food_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/holiday_exchange_def.h"
#include "tables/holiday_mall.h"
#include "tables/item_auxiliary_def.h"
#include "tables/item_type_def.h"
#include "tables/lostland_mall.h"
#include "tables/lucky_draw_shop.h"
#include "tables/part_respond_exchange_normal.h"
#include "tables/partner_def.h"
#include "tables/pet_add_attribute.h"
#include "tables/pet_def.h"
#include "tables/small_mall.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

#include <map>

namespace {

using Item = std::pair<int, int>; ///< type and id
using Amounts = std::map<Item, int64_t>;

/// Whatever the player has, wherever it lies.
Amounts Everything() {
	Amounts all;
	auto add = [&](int type, int id, int64_t num) {
		// Zero amounts stay out of the map, so that two counts of the same belongings are equal as
		// maps too, which TakenForNothing relies on.
		if (num) all[{type, id}] += num;
	};
	// The keys of these maps are turned into numbers, and firstID shifts them where a map counts
	// from its own start: key 1 of the salvage points becomes 501 and cannot be mixed up with the
	// points in ExpendsDic.
	auto addCounts = [&](int type, const Counts &counts, int firstID = 0) {
		for (auto &[id, num] : counts) add(type, firstID + ToInt(id), num);
	};
	auto addList = [&](int type, const std::vector<int> &list) {
		for (int id : list) add(type, id, 1);
	};
	PlayerData &player = *PlayerData::Me;
	GameInfoData &modes = *GameInfoData::Me;
	HeroInfo &hero = *PlayerData::GetHero();
	GameProperty &account = FileSaveData::Me->GProperty;
	auto store = Warehouse::WarehouseSystem::Instance;

	for (auto &prop : PlayerData::GetbackpackInfo()->PropList) add(prop->Type, prop->ID, prop->Num);
	for (auto &entry : store->propInfoList) add(entry->Type, entry->ID, entry->Num);
	// An empty slot has ID 0 and counts as nothing, whatever its Num says.
	for (auto &piece : HeroInfo::EquipArray()) add(piece.Type, piece.ID, piece.ID ? piece.Num : 0);
	// Pets count by kind, one for each animal, in the house and in the warehouse alike, so moving
	// one between them changes no amount.
	for (auto *pets : {&PlayerData::GetPetHouse(), &store->petList})
		for (auto &pet : *pets) add(PropType::Pet, pet->ID, 1);
	// Money has no kinds and is booked under id 0. Expect(), Sell() and Pay() must use the same
	// id, or one sum would appear as two items.
	add(PropType::Diamond, 0, account.Diamond);
	add(PropType::Gold, 0, hero.Gold);
	add(PropType::TalentPoint, 0, hero.TalentPoint);
	add(PropType::Activity, 1, modes.DayTaskMessage->Activation);
	add(PropType::Activity, 2, modes.WeekTaskMessage->Activation);
	addList(PropType::TornPage, player.VolumeIDList);
	addList(PropType::Role, account.RoleList);
	addList(PropType::Talent, account.TalentList);
	addList(PropType::RoleSkin, account.SkinList);
	addList(PropType::HeadFrame, account.HeadframeList);
	addList(PropType::HomeSkin, account.HomeSkinList);
	addList(PropType::HomeDecoration, account.HomeDecorateList);
	addList(PropType::GameTalent, player.ThisFileShopInfo->TalentList);
	addList(PropType::GameRoleSkin, player.ThisFileShopInfo->SkinList);
	addList(PropType::GameHeadFrame, player.ThisFileShopInfo->HeadframeList);
	addList(PropType::GameHomeSkin, player.ThisFileShopInfo->HomeSkinList);
	addCounts(PropType::TalismanShard, modes.talismanSystem->talismanShardsDic);
	addCounts(PropType::ArtifactShard, player.artifactBag->ArtifactShardsDic);
	addCounts(PropType::Points, modes.salvage->residualIntegralDic, 500);
	addCounts(PropType::Points, player.ThisLostLandInfo->ExpendsDic);
	addCounts(PropType::Handyman, player.handyManSystem->HandymanStashDic);
	addCounts(PropType::TripleTileTool, modes.threeConsumerData->ThreeConsumerPropNumDic);
	for (auto &[id, artifact] : player.artifactBag->ArtifactDic) add(PropType::Artifact, ToInt(id), artifact->Num);
	// A handyman who has been placed is one piece, added to those in the stash: one placed and
	// five stashed make six.
	for (auto &[id, handyman] : player.handyManSystem->PlaceHandyman) add(PropType::Handyman, ToInt(id), 1);
	for (auto &piece : modes.foreverEquipSystem->ForeverEquipBag)
		add(PropType::ForeverEquipment, piece->ID, piece->Num);
	auto &museum = *Museum::Museum::Instance;
	// These entries carry their own type, so the four lists need no type from here.
	for (auto *list :
	     {&museum.makeDecorationList, &museum.unlockElementList, &museum.unlockElementPetList, &museum.flagPatternList})
		for (auto &thing : *list) add(thing.Type, thing.ID, thing.Num);
	return all;
}

/// "102:11 has 3, not 2", for each amount that is not as it should be.
std::string Mistakes(const Amounts &has, const Amounts &should) {
	// Only the keys of this union matter. insert() keeps the first value where both have an item,
	// and both amounts are looked up again below.
	Amounts both = has;
	both.insert(should.begin(), should.end());
	// A missing item equals zero. The books may hold entries of zero, after a sale of the last
	// piece for instance, while Everything() leaves those out.
	auto of = [](const Amounts &amounts, const Item &item) {
		auto found = amounts.find(item);
		return found == amounts.end() ? 0 : found->second;
	};
	std::string text;
	for (auto &[item, num] : both)
		if (of(has, item) != of(should, item))
			text += Format("{0}:{1} has {2}, not {3}\n", item.first, item.second, of(has, item), of(should, item));
	return text;
}

/// A player who does anything with anything, and keeps books.
class Player {
public:
	// The books open with what is there when the Player is made, so the hero and all other
	// preparations must come before it.
	Amounts owned = Everything();
	// The latest deed in words, printed when the books do not match.
	std::string deed;

	void Act() {
		using Deed = void (Player::*)();
		// Repeated entries are weights: Receive and Use fill three of the fifteen places each, so
		// each comes about once in five steps and the bag keeps being filled and emptied.
		static constexpr Deed deeds[] = {&Player::Receive, &Player::Receive,   &Player::Receive, &Player::Use,
		                                 &Player::Use,     &Player::Use,       &Player::Sell,    &Player::Store,
		                                 &Player::TakeOut, &Player::Pay,       &Player::Undress, &Player::MovePet,
		                                 &Player::Break,   &Player::UseStored, &Player::Dress};
		(this->*deeds[Random::Range(0, int(std::size(deeds)))])();
	}

private:
	// The upper bound of Range is not included, as its use for indices in Any() shows. Three times
	// in four this gives 1 to 3, otherwise 1 to 39, so large amounts that exceed what is there
	// come up as well.
	static int Some() { return Random::Range(1, Random::Range(0, 4) ? 4 : 40); }
	// The list must not be empty, so callers check that first. The element is returned as a copy,
	// not as a reference into a list that the deed may then shorten.
	template<class T> static T Any(const std::vector<T> &list) { return list[Random::Range(0, int(list.size()))]; }
	static Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }
	static Warehouse::WarehouseSystem &Warehouse() { return *Warehouse::WarehouseSystem::Instance.operator->(); }
	void Do(const char *what, int type, int id, int num) { deed = Format("{0} {1}:{2} x{3}", what, type, id, num); }

	/// Of every type a few; of those that can be used all that the game has.
	static const std::vector<Item> &Items() {
		// Built at the first call and kept for all seeds.
		static const std::vector<Item> items = [] {
			std::vector<Item> all;
			auto add = [&](int type, auto &table) {
				for (auto &row : table) all.push_back({type, row.id()});
			};
			static constexpr int WithRows[] = {PropType::Chest,    PropType::Aid,       PropType::Food,
			                                   PropType::Medicine, PropType::Equipment, PropType::Pet};
			// Types in WithRows are left out here, because their real ids are added below. The
			// rest get the ids 1 and 2, or 11 and 12 if the type lies between 1402 and 2000.
			for (auto &type : CSV::item_type_def::ms_table)
				if (std::ranges::count(WithRows, type.id()) == 0)
					// The account's looks leave the game's list, so that has others.
					for (int id : {1, 2})
						all.push_back({type.id(), type.id() > 1402 && type.id() < 2000 ? id + 10 : id});
			// Points lie in different places depending on their id, so ids from several ranges are
			// tried. For 601 Expect() counts nothing.
			for (int id : {501, 542, 601}) all.push_back({PropType::Points, id});
			add(PropType::Food, CSV::food_def::ms_table);
			add(PropType::Medicine, CSV::drug_def::ms_table);
			add(PropType::Equipment, CSV::equipment_def::ms_table);
			add(PropType::Pet, CSV::pet_def::ms_table);
			// Chests and aids share one table with other things, so the type is read from each
			// row.
			for (auto &thing : CSV::item_auxiliary_def::ms_table)
				if (thing.auxiliary_type() == PropType::Chest || thing.auxiliary_type() == PropType::Aid)
					all.push_back({thing.auxiliary_type(), thing.id()});
			return all;
		}();
		return items;
	}

	void Add(int type, int id, int64_t num) { owned[{type, id}] += num; }
	/// What a grant has to bring.
	void Expect(int type, int id, int num) {
		// The amount comes from the books, not from the game, so a wrong amount in the game cannot
		// justify itself. contains() avoids making an entry just by asking.
		int64_t has = owned.contains({type, id}) ? owned[{type, id}] : 0;
		switch (type) {
		// Everything() does not count these four, so a grant of them must leave all that it does
		// count unchanged.
		case PropType::ArcaneWeapon:
		case PropType::HeroAttribute:
		case PropType::Right:
		case PropType::FreeDiamond: return;
		case PropType::Diamond:
		case PropType::Gold:
		case PropType::TalentPoint: return Add(type, 0, num);
		// Things one either has or has not: the first grant brings one whatever its number, and
		// later ones bring nothing. Receiving 30 of a skin books 1, and 0 the next time.
		case PropType::TornPage:
		case PropType::Role:
		case PropType::Talent:
		case PropType::RoleSkin:
		case PropType::HeadFrame:
		case PropType::HomeSkin:
		case PropType::HomeDecoration:
		case PropType::GameRoleSkin:
		case PropType::GameHeadFrame:
		case PropType::GameHomeSkin: return Add(type, id, has == 0);
		// One for each grant whatever its number, up to five in all.
		case PropType::GameTalent: return Add(type, id, has < 5);
		// The first grant only places the handyman, even if it is for several. Once he is there,
		// the full number goes to the stash: two grants of 5 make 1 and then 6.
		case PropType::Handyman: return Add(type, id, has ? num : 1);
		// Fragments stop at 500 of each kind: with 490 in the books, a grant of 39 adds 10.
		case PropType::ChestFragment: return Add(type, id, std::min<int64_t>(num, 500 - has));
		case PropType::Points: return Add(type, id, id == 601 ? 0 : num);
		// The id given is that of a drop, while the bag counts by name_id. The test sets the rows
		// so that drop 1 gives 31 and drop 2 gives 32.
		case PropType::ForeverEquipment: return Add(type, 30 + id, num);
		// Counted as an ordinary pet of the kind named in its row, which must exist for each id
		// that gets here.
		case PropType::GrownPet: return Add(PropType::Pet, CSV::pet_add_attribute::Get(id)->pet_id(), num);
		case PropType::TripleTileTool: return Add(type, id, id == 1 ? num : 0);
		default: Add(type, id, num);
		}
	}

	void Receive() {
		auto [type, id] = Any(Items());
		int num = Some();
		Do("receive", type, id, num);
		// Booked before the grant, since what is expected depends on what was owned until then.
		Expect(type, id, num);
		DropModule::AddDropProp(type, id, num, DropPropWay::其他);
	}
	void Use() {
		if (Bag().empty()) return;
		auto prop = Any(Bag());
		// Equipment is put on one piece at a time; of other things no more is used than the entry
		// holds.
		int num = prop->Type == PropType::Equipment ? 1 : std::min(Some(), prop->Num);
		Do("use", prop->Type, prop->ID, num);
		if (prop->Type == PropType::Chest) {
			// The same numbers will come again.
			int seed = Random::Range(0, 1'000'000);
			// The chest is opened here first, only to learn what it will give. Setting the same
			// seed again before UseProp makes the real opening draw the same numbers, provided
			// both draw them in the same order.
			Random::Seed(seed);
			int row = Truncate(CSV::item_auxiliary_def::Get(prop->ID)->type_para1());
			Records<PropInfo> drops;
			// Chests are rolled one by one, to keep the order of the numbers. The drops are merged
			// before they are booked because Expect() depends on how a grant is split: two grants
			// of 2 of a new handyman count 1 and then 2, but one grant of 4 counts 1.
			for (int i = 0; i < num; i++)
				for (auto &drop :
				     prop->ID == 11035 ? DropModule::AnalysisDrop_3(row, 1) : DropModule::AnalysisDrop_6(row, 1))
					DropModule::Merge(drops, *drop);
			for (auto &drop : drops) Expect(drop->Type, drop->ID, drop->Num);
			Random::Seed(seed);
		}
		// A refused use must leave everything as it was, so nothing more is booked. After a
		// successful one it is the caller who takes the used pieces from the bag.
		if (!PropModule::UseProp(*prop, num, OperationPlace::Normal)) return;
		EXPECT_EQ(BackpackModule::DeleteProp(prop, num), num);
		// Equipment leaves the bag but now lies in EquipArray, which is counted too, so the books
		// stay as they are.
		if (prop->Type != PropType::Equipment) Add(prop->Type, prop->ID, -num);
	}
	void Sell() {
		if (Bag().empty()) return;
		auto prop = Any(Bag());
		int num = std::min(Some(), prop->Num);
		Do("sell", prop->Type, prop->ID, num);
		// What is not for sale must neither leave nor bring gold, though the sale is still
		// attempted below. Three pieces worth 20 each book 3 fewer and 60 gold more.
		int sold = ItemProtection::IsForSale(prop->Type, prop->ID) ? num : 0;
		Add(prop->Type, prop->ID, -sold);
		Add(PropType::Gold, 0, int64_t(sold) * PropModule::GetPropSellValue(prop->Type, prop->ID));
		BackpackModule::SellProp(prop, num);
	}
	// Nothing is booked, since the bag and the warehouse count together. The number asked for may
	// be more than the entry holds.
	void Store() {
		if (Bag().empty()) return;
		auto prop = Any(Bag());
		Do("store", prop->Type, prop->ID, prop->Num);
		BackpackModule::StoreProp(prop, Some());
	}
	void TakeOut() {
		if (Warehouse().propInfoList.empty()) return;
		auto entry = Any(Warehouse().propInfoList);
		Do("take out", entry->Type, entry->ID, entry->Num);
		// RemoveWarehouse only hands the pieces over. Each one has to be put in the backpack here,
		// or it would be gone.
		for (auto &prop : Warehouse().RemoveWarehouse(entry, Some())) BackpackModule::PutInBackpack(prop);
	}
	void Pay() {
		auto [type, id] = Any(Items());
		// For these types a payment through DeleteProp takes nothing away, even if GetPropNum
		// reports some.
		static constexpr int Kept[] = {
		    PropType::TornPage,         PropType::ArcaneWeapon,  PropType::Diamond,        PropType::TalentPoint,
		    PropType::HeroAttribute,    PropType::Activity,      PropType::Role,           PropType::Talent,
		    PropType::RoleSkin,         PropType::HomeSkin,      PropType::HomeDecoration, PropType::Handyman,
		    PropType::ForeverEquipment, PropType::TripleTileTool};
		// Whoever has too little pays what there is: 30 asked of 12 takes 12. The amount has to be
		// read before the deletion.
		int num = Some(), gone = std::min(num, BackpackModule::GetPropNum(type, id));
		Do("pay", type, id, num);
		if (std::ranges::count(Kept, type) == 0) Add(type, type == PropType::Gold ? 0 : id, -gone);
		BackpackModule::DeleteProp(type, id, num);
	}
	void UseStored() {
		auto [type, id] = Any(Items());
		int num = Some();
		Do("use stored", type, id, num);
		// Only what the warehouse holds may go, so its stock is read before the deletion. Unlike
		// in Pay(), no type is exempt.
		Add(type, id, -std::min(num, Warehouse().GetPropNum(type, id)));
		Warehouse().DeleteProp(type, id, num);
	}
	// The places are 0 to 6. A piece taken off must turn up somewhere that is counted, and an
	// empty place must yield nothing, so there is nothing to book.
	void Undress() {
		int place = Random::Range(0, 7);
		Do("undress", place, 0, 0);
		PropModule::UnloadEquip(place, OperationPlace::Normal);
	}
	// Putting on a piece, and taking off the one it may replace, only moves things, so the books
	// do not change.
	void Dress() {
		int type = Random::Range(1, 8);
		Do("dress", type, 0, 0);
		BackpackModule::AutomaticEquipByType(type);
	}
	// A worn-out piece still belongs to the player. Later deeds and loading have to cope with it
	// without losing it.
	void Break() {
		Do("break", 0, 0, 0);
		HeroInfo::EquipArray()[Random::Range(0, 7)].Durable = 0;
	}
	void MovePet() {
		auto &house = PlayerData::GetPetHouse();
		Do("move pets", 0, 0, 0);
		// With pets in the warehouse, about half of these moves bring one back. Otherwise one goes
		// from the house to the warehouse, if the house has any.
		if (!Warehouse().petList.empty() && Random::Range(0, 2)) {
			if (auto pet = Warehouse().RemoveWarehouse(Any(Warehouse().petList))) PetData::TakeIn(pet);
		} else if (!house.empty()) {
			auto pet = Any(house);
			// Storing does not remove the pet from the house. It is erased only when the warehouse
			// has accepted it, or it would be lost on a refusal.
			if (Warehouse().PutInWarehouse(pet, false)) std::erase(house, pet);
		}
	}
};

} // namespace

TEST(Conservation, NothingAppearsOrVanishes) {
	// Fixed seeds make a failure repeatable: the same seed leads to the same step and deed.
	for (int seed : {1, 2, 3}) {
		Game game;
		Random::Seed(seed);
		// These name_id values are the 31 and 32 that Expect() gets from 30 + id; both places must
		// change together.
		ChangedRows pieces(CSV::forever_equipment_drop_def::ms_table,
		                   R"([{"id": 1, "name_id": 31}, {"id": 2, "name_id": 32}])");
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		GameInfoData::Me->threeConsumerData->InitFunctionBtnNum(1);
		Player player;
		for (int step = 0; step < 2500; step++) {
			player.Act();
			// The steps 249, 499 and so on up to 2499, ten times for each seed.
			if (step % 250 == 249) {
				player.deed += ", saved and loaded";
				ASSERT_TRUE(PlayerData::Save(0));
				// The memory is emptied in between, so that what is counted afterwards can come
				// only from the save.
				PlayerData::Clear();
				ASSERT_TRUE(PlayerData::Load(0));
				EquipManager::Me().CheckEquip();
				Warehouse::WarehouseSystem::Instance->Init();
			}
			// Compared after each deed and stopped at the first difference, because from then on
			// the books would be wrong for all later steps.
			ASSERT_EQ(Mistakes(Everything(), player.owned), "")
			    << "seed " << seed << ", step " << step << ": " << player.deed;
		}
	}
}

namespace {

/// Trades twice, as far as it is allowed. Gives what was taken for nothing.
template<class Trade> std::string TakenForNothing(const std::string &name, const Costs &price, Trade trade) {
	// The price of both trades is handed out first, so that the trade does not fail merely for
	// lack of means.
	for (const Cost &cost : price.Times(2)) DropModule::AddDropProp(cost.type, cost.id, cost.count, DropPropWay::退还);
	std::string taken;
	// The second round meets any limit that the first one has reached.
	for (int time = 0; time < 2; time++) {
		Amounts before = Everything();
		// Everything() does not count arcane weapons, so a purchase of one would look like a loss
		// if they were not counted separately.
		int weapons = Entry::ArcaneWeaponWarehouse::Instance->Count();
		trade();
		Amounts after = Everything();
		// Looking up in before adds a zero for an item that is new in after, but a new item with a
		// positive amount already counts as gained. Without any gain, before is still as it was
		// when the two are compared below.
		bool isAnyGained = Entry::ArcaneWeaponWarehouse::Instance->Count() > weapons ||
		                   std::ranges::any_of(after, [&](auto &has) { return has.second > before[has.first]; });
		// A refused trade changes nothing and passes, and so does one that brings anything at all.
		// If 5 tokens 505:7 become 3 with no gain, the text says "505:7 has 3, not 5".
		if (after != before && !isAnyGained) taken += name + "\n" + Mistakes(after, before);
	}
	return taken;
}

/// All that a player can have only once, or only so many of.
void FillUp() {
	auto give = [](int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); };
	// 500 is the limit that Expect() knows too.
	for (auto &chest : CSV::box_def::ms_table) give(PropType::ChestFragment, chest.id(), 500);
	for (auto &helper : CSV::partner_def::ms_table) give(PropType::Handyman, helper.id(), 1);
	// This relies on the types from RoleSkin to HomeDecoration having consecutive numbers.
	for (int type = PropType::RoleSkin; type <= PropType::HomeDecoration; type++)
		for (int id = 1; id < 50; id++) give(type, id, 1);
	for (auto &trade : CSV::part_respond_exchange_normal::ms_table)
		if (trade.reward_auxiliary_type() == PropType::MuseumFlagPattern)
			give(PropType::MuseumFlagPattern, trade.reward_auxiliary_id(), 1);
	give(PropType::ArcaneWeapon, 705510, Entry::ArcaneWeaponWarehouse::Limit);
}

} // namespace

TEST(Conservation, NobodyTakesAPriceForNothingFromWhoHasItAll) {
	Game game;
	game.Begin("settled");
	FillUp();
	// One tally for all merchants. Each of them holds just a pointer to it, so it must outlive
	// them.
	Counts bought;
	// Losses are collected and checked once at the end, so a single run names every trade
	// concerned.
	std::string taken;
	for (auto &row : CSV::part_respond_exchange_normal::ms_table) {
		Merchant merchant{.ShopID = row.exchange_normal_id(), .ShopBuyTimes = &bought};
		taken += TakenForNothing(Format("merchant {0}", row.id()), merchant.Price(row, 1),
		                         [&] { merchant.Exchange(row, 1); });
	}
	// The same rows are traded in two ways, as an exchange and as a festival trade, each with its
	// own price and its own code.
	for (auto &row : CSV::holiday_exchange_def::ms_table) {
		HolidayExchange offer(row);
		taken += TakenForNothing(Format("exchange {0}", row.id()), offer.Price(), [&] { offer.Make(1); });
		FestivalTrade trade(row);
		taken += TakenForNothing(Format("festival {0}", row.id()), trade.Price(), [&] { trade.Make(); });
	}
	for (auto &row : CSV::Boss_of_World_mall::ms_table)
		taken += TakenForNothing(Format("points {0}", row.id()), PointsStore::Price(row, 1),
		                         [&] { PointsStore::Buy(row, 1, {}); });
	for (auto &row : CSV::lucky_draw_shop::ms_table)
		taken += TakenForNothing(Format("salvage {0}", row.id()),
		                         {{row.lucky_draw_cost_type(), row.lucky_draw_cost_id(), row.lucky_draw_cost_num()}},
		                         [&] { SalvageTrades::Exchange(row); });
	for (auto &row : CSV::lostland_mall::ms_table)
		taken += TakenForNothing(Format("camp {0}", row.id()),
		                         Costs::Of(row.cost_item_types(), row.cost_item_ids(), row.cost_item_nums()),
		                         [&] { CampStall::Exchange(row.id(), 1); });
	// Rows without goods are passed over, as are those whose priceType is not above Diamonds, so
	// the order of that enum matters here. The others are paid for with an item, whose total is
	// the price handed out.
	auto buy = [&](int shop, auto &table) {
		for (auto &row : table)
			if (auto goods = Purchase::Of(shop, row.id()); goods && goods->priceType > PriceType::Diamonds)
				taken +=
				    TakenForNothing(Format("goods {0}_{1}", shop, row.id()),
				                    {{goods->item.type, goods->item.id, int(goods->Total())}}, [&] { goods->Pay(); });
	};
	buy(ShopType::SmallMall, CSV::small_mall::ms_table);
	buy(ShopType::HolidayMall, CSV::holiday_mall::ms_table);
	EXPECT_EQ(taken, "");
}
