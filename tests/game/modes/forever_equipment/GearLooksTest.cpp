/*
 * Shows the screens of lasting gear one after another and hands each to LookAt under its own name,
 * once for each of two languages. A test first brings the game into a state, be it the starting
 * collection, a full weapon store or full cabinets. Then it gives Look a list of exhibits, each
 * with a panel, a name and an action that sets the panel up. The actions run inside Look, after
 * the state is complete, so whatever they read must be prepared before that call.
 */
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/forever_equipment/DebrisCollectModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/artifacts/ArtifactShowPanel.h"
#include "game/modes/forever_equipment/collections/DebrisCollectChildPanel.h"
#include "game/modes/forever_equipment/collections/DebrisCollectPropListPanel.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipAddStarPanel.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastChoosePanel.h"
#include "game/modes/forever_equipment/pieces/recycling/RecastHintPanel.h"
#include "game/modes/forever_equipment/pieces/recycling/ReductionHintPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipInfoPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipListPanel.h"
#include "game/modes/forever_equipment/talismans/Talismans.h"
#include "game/save/GameInfoData.h"
#include "game/world/WorldRecords.h"
#include "tables/addition_attribute_equipment_def.h"
#include "tables/artifact_def.h"
#include "tables/debris_collection_attribute_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/talisman_def.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <algorithm>

namespace {

/// The screens of lasting gear, with some of everything, in Chinese and in English.
class GearLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("collector");
		// Set before any panel opens, so that the screens appear as for a player who is past the
		// introductions.
		WorldRecords::Progress().IsFinishForeverEquipGuide = WorldRecords::Progress().IsLookArtifactShow = true;
		UseScreen(1024, 768, GetParam());
	}
	static void Give(int type, int id, int count) { DropModule::AddDropProp(type, id, count, DropPropWay::其他); }
	/// All there is, grown as far as it goes or half-way, with five pieces and two talismans worn.
	static void FillCabinets() {
		// Each star gives two pieces, one untouched and one in the middle of its ten levels: star
		// 3 brings level 0 with grade 0, and level 25 with grade 2.
		for (const CSV::forever_equipment_def &row : CSV::forever_equipment_def::ms_table)
			for (int star = 1; star <= 5; star++)
				for (int lv : {0, 10 * star - 5})
					ForeverEquipment::AddForeverEquip(
					    ForeverEquipment::CreatForeverEquip(row.id(), lv ? star - 1 : 0, lv, star));
		// A copy of the list, as wearing changes the bag itself and would shift the places while
		// they are read.
		auto bag = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag;
		// Highest level first. Each row made just one piece of level 45, so those at the front are
		// of different kinds, as pieces worn together have to be.
		std::ranges::stable_sort(bag, {}, [](auto &piece) { return -piece->Lv; });
		for (int place = 0; place < ForeverEquipment::Places; place++) ForeverEquipment::Wear(*bag[place], place);
		for (const CSV::artifact_def &row : CSV::artifact_def::ms_table) {
			Give(PropType::Artifact, row.id(), 1);
			Give(PropType::ArtifactShard, row.id(), 1234);
			// Written straight into the record, without paying for the steps. Artifacts that are
			// not owned are passed over.
			if (auto artifact = ArtifactModule::Owned(row.id())) artifact->Lv = 99, artifact->AdvanceLv = 3;
		}
		for (const CSV::talisman_def &row : CSV::talisman_def::ms_table) {
			Give(PropType::TalismanShard, row.id(), 500);
			// Goes on until Advance refuses, for want of shards or of a next step.
			while (Talismans::Advance(row))
				;
		}
		// The slot number serves as the talisman's id too: talisman 1 goes to slot 1, talisman 2
		// to slot 2.
		for (int slot = 1; slot <= Talismans::Slots; slot++) Talismans::PutOn(slot, slot);
		int place = 0;
		for (const CSV::debris_collection_attribute_def &row : CSV::debris_collection_attribute_def::ms_table) {
			Give(row.auxiliary_type(), row.auxiliary_id(), 1);
			// Fills places 0 to 10 and leaves two of the thirteen empty. Fragments of later rows
			// stay unplaced in the bag.
			if (place < 11) DebrisCollectModule::Insert(1, place++, row);
		}
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			// The name becomes, for example, "gear-store-2", so an exhibit's name must not occur
			// twice in all the tests of this fixture.
			LookAt(exhibit, Format("gear-{0}-{1}", exhibit.name, GetParam()));
			// Closes what is open, or the next exhibit would appear together with this one.
			LoadPanel::ClearPanel();
		}
	}
};
// The values are language numbers; they go to UseScreen and into the picture names.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, GearLooks, testing::Values(0, 2));

TEST_P(GearLooks, OfArcaneWeapons) {
	// Gives back the tap instead of doing it, because the tab can be reached only once the panel
	// is open. The number is copied, since it must outlive the call that made the action.
	auto tab = [this](int number) { return [this, number] { Do(Format("tap ArcaneWeaponPanel/Top/{0}", number)); }; };
	Look({{"ArcaneWeaponPanel", "totems", [] {}},
	      {"ArcaneWeaponPanel", "store", tab(2)},
	      {"ArcaneWeaponPanel", "break-down", tab(3)},
	      {"ArcaneWeaponPanel", "combine", tab(4)},
	      {"ArcaneWeaponPanel", "refine", tab(5)},
	      {"TotemShopPanel", "shop", [] {}},
	      {"TotemExchangePanel", "exchange", [] {}},
	      {"ArcaneWeaponInfoPanel", "weapon", [] {
		       // Takes the first weapon there is, so the starting collection must hold at least
		       // one.
		       auto weapons = Entry::ArcaneWeaponWarehouse::Instance->FilterWeapons_3(0, 0);
		       Entry::ArcaneWeaponInfoPanel::Me->Init(weapons[0], Entry::ArcaneWeaponPanel::ModeEnum::BreakDown, {});
	       }}});
}

TEST_P(GearLooks, OfAFullStoreOfWeapons) {
	auto &store = Entry::Store();
	const auto &rows = CSV::addition_attribute_equipment_def::ms_table;
	// Fullness is asked only after a whole round through the table, so the last round may go on
	// giving to a full store.
	while (!store.WarehouseIsFull())
		for (const CSV::addition_attribute_equipment_def &row : rows) Give(PropType::ArcaneWeapon, row.id(), 1);
	// Offers both totems all their weapons of quality 5. The answer of Wear is ignored, and a
	// totem ends up with whatever it accepts.
	for (int totem : {1, 2})
		for (auto &weapon : store.FilterWeapons_4(totem, 5)) store.Wear(*weapon);
	auto tab = [this](int number) { return [this, number] { Do(Format("tap ArcaneWeaponPanel/Top/{0}", number)); }; };
	Look({{"ArcaneWeaponPanel", "full-totems", [] {}},
	      {"ArcaneWeaponPanel", "full-store", tab(2)},
	      {"ArcaneWeaponPanel", "full-break-down", tab(3)},
	      {"ArcaneWeaponPanel", "full-combine", tab(4)},
	      {"ArcaneWeaponPanel", "full-refine", tab(5)}});
}

TEST_P(GearLooks, OfPieces) {
	auto piece = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag[0];
	// The piece may be captured by reference, as Look runs the actions before it returns.
	Look({{"ForeverEquipLvUpPanel", "level", [&] { ForeverEquipLvUpPanel::Me->Init(piece); }},
	      {"ForeverEquipAddStarPanel", "star", [&] { ForeverEquipAddStarPanel::Me->Init(piece); }},
	      {"FetterInfoPanel", "bonds", [] {}},
	      {"ArtifactPanel", "artifacts", [] { ArtifactPanel::Me->Init(); }}});
}

TEST_P(GearLooks, OfFullCabinets) {
	FillCabinets();
	auto &bag = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag;
	// The projection reads Lv through the pointer; among equals the first wins. The record is held
	// by a pointer of its own, so it stays valid even if the bag changes.
	auto best = std::ranges::max(bag, {}, &ForeverEquipInfo::Lv);
	auto tap = [this](const char *button) { return [=, this] { Do(std::string("tap ") + button); }; };
	// The two question panels get these twelve, so the bag must hold at least that many.
	Records<ForeverEquipInfo> some(bag.begin(), bag.begin() + 12);
	using Growth = PieceGrowth;
	// The list is opened for place 0 and then with -1, which stands for no place at all.
	Look({{"ForeverEquipMainPanel", "worn", [] {}},
	      {"ForeverEquipListPanel", "for-a-place",
	       [] { ForeverEquipListPanel::Me->Init(0, ForeverEquipListPanel::ForAPlace); }},
	      {"ForeverEquipListPanel", "all", [] { ForeverEquipListPanel::Me->Init(-1, ForeverEquipListPanel::All); }},
	      {"ForeverEquipInfoPanel", "piece-worn", [] { ForeverEquipInfoPanel::Me->InitRaicEquip(0); }},
	      {"ForeverEquipInfoPanel", "piece", [=] { ForeverEquipInfoPanel::Me->InitBagEquip(best, 1); }},
	      {"ForeverEquipLvUpPanel", "level-high", [=] { ForeverEquipLvUpPanel::Me->Init(best); }},
	      {"ForeverEquipAddStarPanel", "star-high", [=] { ForeverEquipAddStarPanel::Me->Init(best); }},
	      {"ForeverEquipRecyclingPanel", "recycling", [] {}},
	      {"RecastChoosePanel", "recast", [] { RecastChoosePanel::Me->Init(Growth::装备重铸); }},
	      {"RecastChoosePanel", "reduce", [] { RecastChoosePanel::Me->Init(Growth::装备还原); }},
	      {"RecastHintPanel", "recast-question", [=] { RecastHintPanel::Me->Init(some); }},
	      {"ReductionHintPanel", "reduce-question", [=] { ReductionHintPanel::Me->Init(some); }},
	      {"FetterInfoPanel", "bonds-active", [] {}}});
	// The choice of fragments gets a callback that does nothing, as nothing is picked here.
	Look({{"ArtifactPanel", "artifacts-high", [] { ArtifactPanel::Me->Init(); }},
	      {"ArtifactShowPanel", "show-room", [] {}},
	      {"DebrisCollectPanel", "album", [] {}},
	      {"DebrisCollectPanel", "talismans", tap("DebrisCollectPanel/Tag/2")},
	      {"DebrisCollectChildPanel", "fragments", [] { DebrisCollectChildPanel::Me->Init(1); }},
	      {"DebrisCollectPropListPanel", "fragment-choice",
	       [] { DebrisCollectPropListPanel::Me->Init(1, [](int) {}); }}});
}

} // namespace
