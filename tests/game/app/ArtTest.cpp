/*
 * Asks LoadSprite for the picture of each row in many game tables and fails if one is missing.
 * Show is the common loop, and each call gives it a small function that turns a row into a sprite
 * by its id or a resource column. The tables have to be loaded first, since Show reads them
 * through the static ms_table of each row type. A sprite that is not null does not suffice:
 * anything written to stderr meanwhile also fails the test.
 */
#include "game/app/media/LoadSprite.h"

#include "engine/base/Texts.h"
#include "game/config/CSVManager.h"
#include "tables/building_def.h"
#include "tables/device_def.h"
#include "tables/drug_def.h"
#include "tables/equipment_def.h"
#include "tables/food_def.h"
#include "tables/function_open_def.h"
#include "tables/game_start_story.h"
#include "tables/group_skill_set_def.h"
#include "tables/instance_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/land.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/pet_def.h"
#include "tables/plot_def.h"
#include "tables/race_def.h"
#include "tables/riddle_def.h"
#include "tables/role_def.h"
#include "tables/season.h"
#include "tables/skill_card_def.h"
#include "tables/skill_passivity_def.h"
#include "tables/system_mall_diamond_def.h"
#include "tables/weather.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

namespace {

/// Shows the picture of every row, small ones with their pixels, so that a missing part of them is found too.
template<class Row> void Show(const Sprite *(*picture)(const Row &)) {
	// An empty table would pass the loop without a single check, so it counts as a failure itself.
	EXPECT_FALSE(Row::ms_table.empty()) << Row::ms_table.Name();
	for (const Row &row : Row::ms_table) {
		const Sprite *sprite = picture(row);
		// ASSERT only leaves Show, not the test, so the first bad row ends its own table and the
		// next tables are still checked.
		ASSERT_NE(sprite, nullptr) << Row::ms_table.Name() << " " << row.id();
		// Wider textures are only looked up, and their pixels are not asked for.
		if (sprite->texture->Width() <= 256) sprite->texture->Pixels();
	}
}

/// Nothing in the tables shows a placeholder.
TEST(Art, EveryRowHasItsPicture) {
	using S = LoadSprite;
	Game game;
	// Here ASSERT ends the whole test, as without tables every Show below would fail.
	ASSERT_TRUE(CSVManager::LoadAll("tab"));
	// Capturing starts after the loading, so only what the pictures cause is counted.
	testing::internal::CaptureStderr();
	// This table names the kind of material in each row. The calls below with a fixed number rely
	// on that number fitting their table.
	Show<CSV::item_auxiliary_def>([](auto &row) { return S::GetMaterialSprite(row.auxiliary_type(), row.id()); });
	Show<CSV::food_def>([](auto &row) { return S::GetMaterialSprite(100, row.id()); });
	Show<CSV::drug_def>([](auto &row) { return S::GetMaterialSprite(101, row.id()); });
	Show<CSV::equipment_def>([](auto &row) { return S::GetMaterialSprite(102, row.id()); });
	Show<CSV::riddle_def>([](auto &row) { return S::GetMaterialSprite(106, row.id()); });
	Show<CSV::building_def>([](auto &row) { return S::GetMaterialSprite(300, row.id()); });
	Show<CSV::system_mall_diamond_def>([](auto &row) { return S::GetSystemMallDiamondDef(row.id()); });
	Show<CSV::monster_def>([](auto &row) { return S::GetUnitPicture(row.res_id()); });
	Show<CSV::monster_riddle_def>([](auto &row) { return S::GetUnitIcon(row.res_id()); });
	Show<CSV::pet_def>([](auto &row) { return S::GetMaterialSprite(103, row.id()); });
	Show<CSV::race_def>([](auto &row) { return S::GetPetRaceIcon(row.race_res_id()); });
	// Roles are gone through twice, as each needs a round head and a body.
	Show<CSV::role_def>([](auto &row) { return S::GetRoleHeadRound(row.id()); });
	Show<CSV::role_def>([](auto &row) { return S::GetRoleBody(row.id()); });
	// The name is put together from the id, so a season with id 1 needs "Season_1".
	Show<CSV::season>([](auto &row) { return S::GetMainPanel("Season_" + AsText(row.id())); });
	Show<CSV::weather>([](auto &row) { return S::GetMainPanel("Weather_" + AsText(row.id())); });
	Show<CSV::instance_def>([](auto &row) { return S::GetMap(row.instance_resource()); });
	Show<CSV::part_respond_event_def>([](auto &row) { return S::GetPartRespond(row.resource_id()); });
	// A second pass over the same table, for the look after use. A row with instance_type 0 and
	// renew_disp 7 asks for picture 7, and with renew_disp 0 it falls back to resource_id, which
	// the first pass has already shown.
	Show<CSV::part_respond_event_def>([](auto &row) {
		bool looksUsed = row.instance_type() == 0 && row.renew_disp() > 0;
		return S::GetPartRespond(looksUsed ? row.renew_disp() : row.resource_id());
	});
	Show<CSV::land>([](auto &row) { return S::GetMapElement(row.res_id()); });
	Show<CSV::device_def>([](auto &row) { return S::GetDevice(row.res_id()); });
	Show<CSV::game_start_story>([](auto &row) { return S::GetStoryBG("Story" + AsText(row.picture())); });
	Show<CSV::function_open_def>([](auto &row) { return S::GetFunctionIcon(row.id()); });
	Show<CSV::skill_card_def>([](auto &row) { return S::GetSkillCard(row.res_id()); });
	Show<CSV::skill_passivity_def>([](auto &row) { return S::GetSkillPassivityIcon(row.res_id()); });
	Show<CSV::group_skill_set_def>([](auto &row) { return S::GetNewFightSkillIcon(row.res_id()); });
	// Ends the capture and shows the collected text on failure, so one run can name problems from
	// several tables.
	EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
}

} // namespace
