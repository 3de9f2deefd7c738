#include "game/modes/arcane_weapons/ArcaneWeaponInfoPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/forever_equipment/ArtifactPanel.h"
#include "game/modes/forever_equipment/ForeverEquipSystem.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipAddStarPanel.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"
#include "game/save/GameInfoData.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

namespace {

/// The screens of lasting gear, with some of everything, in Chinese and in English.
class GearLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("collector");
		UseScreen(1024, 768, GetParam());
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) {
			LookAt(exhibit, Format("gear-{0}-{1}", exhibit.name, GetParam()));
			LoadPanel::ClearPanel();
		}
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, GearLooks, testing::Values(0, 2));

TEST_P(GearLooks, OfArcaneWeapons) {
	auto tab = [this](int number) { return [this, number] { Do(Format("tap ArcaneWeaponPanel/Top/{0}", number)); }; };
	Look({{"ArcaneWeaponPanel", "totems", [] {}},
	      {"ArcaneWeaponPanel", "store", tab(2)},
	      {"ArcaneWeaponPanel", "break-down", tab(3)},
	      {"ArcaneWeaponPanel", "combine", tab(4)},
	      {"ArcaneWeaponPanel", "refine", tab(5)},
	      {"TotemShopPanel", "shop", [] {}},
	      {"TotemExchangePanel", "exchange", [] {}},
	      {"ArcaneWeaponInfoPanel", "weapon", [] {
		       auto weapons = Entry::ArcaneWeaponWarehouse::Instance->FilterWeapons_3(0, 0);
		       Entry::ArcaneWeaponInfoPanel::Me->Init(weapons[0], Entry::ArcaneWeaponPanel::ModeEnum::BreakDown, {});
	       }}});
}

TEST_P(GearLooks, OfPieces) {
	auto piece = GameInfoData::Me->foreverEquipSystem->ForeverEquipBag[0];
	Look({{"ForeverEquipLvUpPanel", "level", [&] { ForeverEquipLvUpPanel::Me->Init(piece); }},
	      {"ForeverEquipAddStarPanel", "star", [&] { ForeverEquipAddStarPanel::Me->Init(piece); }},
	      {"FetterInfoPanel", "bonds", [] {}},
	      {"ArtifactPanel", "artifacts", [] { ArtifactPanel::Me->Init(); }}});
}

} // namespace
