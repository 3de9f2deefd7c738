/*
 * Prepares a small, known set of item types, limits and equipment for the item tests and turns the
 * bag and the warehouse into short texts that can be compared. The rows are members, so they are
 * in place before the body of a test runs and stay until it ends. A test fills the bag either
 * directly with Put or through the game's own rules with Give.
 */
#pragma once

#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "tables/drop_def.h"
#include "tables/drug_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/item_type_def.h"
#include "tests/game/units/hero/HeroWorld.h"

/// A hero with an empty backpack in a world with few items.
class ItemWorld : public HeroWorld {
protected:
	// Types 102 and 106 have no is_stack and so count as not stacking.
	OnlyRows types{CSV::item_type_def::ms_table, R"([
		{"id": 1, "is_stack": 1}, {"id": 2, "is_stack": 1}, {"id": 10, "is_stack": 1}, {"id": 100, "is_stack": 1},
		{"id": 101, "is_stack": 1}, {"id": 102}, {"id": 106}, {"id": 505, "is_stack": 1}, {"id": 508, "is_stack": 1}])"};
	OnlyRows limits{CSV::game_para::ms_table, R"([{"id": 10, "para": 30}, {"id": 11, "para": 15},
		{"id": 17, "para": 1000000}])"};
	OnlyRows pieces{CSV::equipment_def::ms_table, R"([
		{"id": 11, "equip_name": "axe", "equip_type": 1, "equip_star": 1, "abrasion": 100, "harm": 20},
		{"id": 12, "equip_name": "axe of ice", "equip_type": 1, "equip_star": 2, "abrasion": 50},
		{"id": 13, "equip_name": "axe of fire", "equip_type": 1, "equip_star": 3, "abrasion": 45},
		{"id": 14, "equip_name": "spear", "equip_type": 1, "equip_star": 4, "abrasion": 45},
		{"id": 61, "equip_name": "scythe", "equip_type": 6, "abrasion": 100}])"};

	Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }
	// Adds an entry without looking for one to join, so two calls with the same item leave two
	// entries. The returned pointer shares the record in the bag, and changes through it are seen
	// there.
	std::shared_ptr<PropInfo> Put(int type, int id, int num = 1, int durable = 0) {
		return Bag().emplace_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num, .Durable = durable}));
	}
	/// What lies there: "1:10x3 102:11x1(40)".
	static std::string Text(const Records<PropInfo> &items) {
		std::string text;
		for (auto &item : items) {
			if (!text.empty()) text += " ";
			text += Format("{0}:{1}x{2}", item->Type, item->ID, item->Num);
			// A durability of 0 is left out, so a worn-out piece reads like one that has none.
			if (item->Durable) text += Format("({0})", item->Durable);
		}
		return text;
	}
	std::string Text() { return Text(Bag()); }
	static std::string Stored() {
		std::string text;
		// Unlike Text, this writes the durability even when it is 0 and leaves a space after the
		// last entry: "1:10x3(0) ".
		for (auto &entry : Warehouse::WarehouseSystem::Instance->propInfoList)
			text += Format("{0}:{1}x{2}({3}) ", entry->Type, entry->ID, entry->Num, entry->Durable);
		return text;
	}
	static void Give(int type, int id, int num) { DropModule::AddDropProp(type, id, num, DropPropWay::其他); }
};
