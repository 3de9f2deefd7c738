/*
 * Checks what the expedition bag holds after things were dropped into it, used up or lost, and how
 * events draw on the tool in the hand and those in the bag. The tests work on the one live bag of
 * OutMapSystem, and several replace table rows with small ones of their own, so that weights,
 * protection and wear can be worked out by hand.
 */
#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "tables/pet_def.h"
#include "tables/survive_instance_event.h"
#include "tests/game/items/ItemWorld.h"

namespace {

class ExpeditionBag : public ItemWorld {
protected:
	OutBackpack &Pack() { return OutMapSystem::Instance->outBackpack; }
	// Writes the entries in bag order as type:IDxcount, with the durability in brackets for
	// equipment, as in 102:11x1(100).
	std::string Carried() { return Text(Pack().propList); }
};

TEST_F(ExpeditionBag, HasAnEntryForEachPieceAndPet) {
	ChangedRows species(CSV::pet_def::ms_table, R"([{"id": 7}])");
	Pack().DropProp_OutMap(1, 10, 3);
	Pack().DropProp_OutMap(1, 10, 3);
	Pack().DropProp_OutMap(PropType::Equipment, 11, 2);
	Pack().DropProp_OutMap(PropType::Pet, 7, 2);
	// The two drops of 3 share one entry, equipment gets an entry for each piece, and the pets do
	// not appear in propList at all.
	EXPECT_EQ(Carried(), "1:10x6 102:11x1(100) 102:11x1(100)");
	EXPECT_EQ(Pack().GetPropCount(PropType::Pet, 7), 2);

	auto second = Pack().propList[2];
	second->Durable = 5;
	// Deletes this very piece. The second call finds it gone and must not fall back on the other
	// piece with the same ID.
	EXPECT_TRUE(Pack().DeleteProp(second, 1));
	EXPECT_FALSE(Pack().DeleteProp(second, 1));
	EXPECT_EQ(Carried(), "1:10x6 102:11x1(100)");
	Pack().DropProp_OutMap(std::make_shared<PropInfo>(PropInfo{.ID = 11, .Type = PropType::Equipment, .Num = 1}));
	EXPECT_EQ(Pack().propList.size(), 2u) << "a broken piece was kept";
}

TEST_F(ExpeditionBag, GivesBackTheVesselOfWhatWasDrunk) {
	Pack().DropProp_OutMap(PropType::Food, 318, 3);
	Pack().DeleteProp(PropType::Food, 318, 1);
	EXPECT_EQ(Carried(), "100:318x2 8:70018x1");
	// Asks for 9 although 2 are left: each one drunk gives back one vessel, so the count goes from
	// 1 to 1 + 2 = 3.
	Pack().DeleteProp(Pack().propList[0], 9);
	EXPECT_EQ(Carried(), "8:70018x3");
}

TEST_F(ExpeditionBag, TakesWhatJustFits) {
	ChangedRows things(CSV::item_auxiliary_def::ms_table, R"([{"id": 1, "weight": 0.1}, {"id": 2, "weight": 0.2},
		{"id": 3, "weight": 0.3}, {"id": 4, "weight": 0.5}, {"id": 5, "weight": 1}, {"id": 6, "weight": 0.1}])");
	// The weights add up to 6.6 + 0.7 + 2 + 190 + 0.6 = 199.9. Sums of such fractions are not
	// exact in floating point, so the last 0.1 fits only if the comparison allows for that.
	for (auto [id, count] : {std::pair{3, 22}, {1, 7}, {4, 4}, {5, 190}, {6, 6}}) Pack().DropProp_OutMap(1, id, count);
	EXPECT_EQ(Pack().GetRoomFor(1, 1), 1) << "with 199.9 of 200";
	EXPECT_EQ(Pack().GetRoomFor(1, 2), 0);
	EXPECT_TRUE(Pack().CanCarry(0.1f));
	EXPECT_FALSE(Pack().CanCarry(0.2f));
	// Adds 1.8 and takes the bag to 201.7, over its limit. A change that adds no weight must still
	// be allowed then.
	Pack().DropProp_OutMap(1, 2, 9); // whatever he is given, he carries
	EXPECT_EQ(Pack().GetRoomFor(1, 1), 0);
	EXPECT_TRUE(Pack().CanCarry(0.5f - 0.2f - 0.3f)) << "roasting makes nothing heavier";
}

TEST_F(ExpeditionBag, LosesNothingThatIsProtected) {
	// A list protects single items, here number 10 of type 1, while -1 protects the whole of type
	// 2.
	ChangedRows protection(CSV::item_type_def::ms_table,
	                       R"([{"id": 1, "is_intrude": [10]}, {"id": 2, "is_intrude": [-1]}])");
	Pack().DropProp_OutMap(1, 10, 50);
	Pack().DropProp_OutMap(2, 11, 50);
	EXPECT_TRUE(Pack().LossShop().empty());
	Pack().DropProp_OutMap(1, 12, 2);
	EXPECT_EQ(Text(Pack().LossShop()), "1:12x2");
	EXPECT_EQ(Carried(), "1:10x50 2:11x50");
}

TEST_F(ExpeditionBag, OneToolFollowsTheOther) {
	ChangedRows tools(CSV::equipment_def::ms_table, R"([{"id": 51, "equip_type": 5, "abrasion": 40},
		{"id": 20000, "equip_type": 7, "abrasion": 40}, {"id": 71, "equip_type": 7, "abrasion": 40}])");
	OnlyRows events(CSV::survive_instance_event::ms_table, R"([{"id": 1, "event_type": 2, "need_durability": 50},
		{"id": 2, "event_type": 4, "need_durability": 10}, {"id": 3, "event_type": 12}])");
	Wear(4, 51, 30);
	Pack().DropProp_OutMap(PropType::Equipment, 51, 2);
	Pack().propList[1]->Durable = 33;
	EXPECT_EQ(OutMapUtil::GetAllEquipDurable(1), 30 + 40 + 33);
	// The event needs 50. The worn tool gives its last 30, and the piece of 40 from the bag takes
	// its place and gives 20 more, which leaves 20 in the hand and the piece of 33 in the bag.
	OutMapUtil::PropConsume(1, 1);
	EXPECT_EQ(HeroInfo::EquipArray()[4].Durable, 20);
	EXPECT_EQ(Carried(), "102:51x1(33)") << "the piece that is worn has to leave the bag";
	// A share of 0.2 costs 50 * 0.2 = 10.
	OutMapUtil::PropConsume(1, 0.2f);
	EXPECT_EQ(HeroInfo::EquipArray()[4].Durable, 10);
	// Needs 50 again, but 10 + 33 = 43 is all there is, so both pieces are used up and the hand is
	// empty.
	OutMapUtil::PropConsume(1, 1);
	EXPECT_EQ(HeroInfo::EquipArray()[4].ID, 0);
	EXPECT_EQ(OutMapUtil::GetAllEquipDurable(1), 0);

	Pack().DropProp_OutMap(PropType::Equipment, 20000, 1);
	Wear(6, 71, 7);
	EXPECT_EQ(OutMapUtil::GetAllEquipDurable(2), 7) << "that tool is only for event type 12";
	EXPECT_EQ(OutMapUtil::GetAllEquipDurable(3), 40);
}

} // namespace
