/*
 * Holds the tables for helpers against the rules of the game: what is needed can be had, opponents
 * come in rising order, and finds lie in the right chapters. For this it walks whole tables and
 * names the row that fails. The last test instead fills the saved state with impossible numbers
 * and sees whether the screens still open and close.
 */
#include "game/modes/handymen/HandymanDayBossPanel.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "tables/box_def.h"
#include "tables/drop_def.h"
#include "tables/instance_def.h"
#include "tables/maintask_def.h"
#include "tables/partner_equipment_def.h"
#include "tables/partner_event_def.h"
#include "tables/partner_monster_def.h"
#include "tables/small_mall.h"
#include "tests/game/modes/handymen/Helpers.h"

#include <set>

namespace {

class HelpersRows : public HelpersTest {
protected:
	using Item = std::pair<int, int>;
	/// All that errands, fights, tasks and their shop can give, and what is in the chests of it.
	static std::set<Item> Sources() {
		std::set<Item> given;
		// The two columns belong together by position, so ids must be at least as long as types.
		auto add = [&](CSV::Ints types, CSV::Ints ids) {
			for (int i = 0; i < types.size(); i++) given.insert({types[i], ids[i]});
		};
		for (auto &find : CSV::partner_event_def::ms_table) given.insert({find.item_type(), find.item_id()});
		for (auto &boss : CSV::partner_monster_def::ms_table) add(boss.item_types(), boss.item_ids());
		for (auto &task : CSV::maintask_def::ms_table) add(task.reward_auxiliary_type(), task.reward_auxiliary_id());
		for (auto &good : CSV::small_mall::ms_table)
			if (auto *drop = CSV::drop_def::Find(good.drop_id())) add(drop->item_type(), drop->item_id());
		// Chests come last, because one is opened only if its fragment is already among the finds.
		// This is a single pass: a fragment that lies in another chest helps only chests further
		// down the table.
		for (auto &chest : CSV::box_def::ms_table)
			if (given.contains({PropType::ChestFragment, chest.id()})) add(chest.item_types(), chest.item_ids());
		return given;
	}
};

} // namespace

TEST_F(HelpersRows, AllChestsHelpersAndGearCanBeHad) {
	auto given = Sources();
	for (auto &chest : CSV::box_def::ms_table)
		EXPECT_TRUE(given.contains({PropType::ChestFragment, chest.id()})) << chest.id();
	for (int helper : {Hob, Hawser, Shavings, Fathom})
		EXPECT_TRUE(given.contains({PropType::Handyman, helper})) << helper;
	for (auto &piece : CSV::partner_equipment_def::ms_table) {
		SCOPED_TRACE(piece.id());
		bool isFirst = HandyManModule::GetEquipLv(piece.id()) == 1;
		EXPECT_EQ(isFirst, piece.upgrade_material_types().empty());
		// A first piece must be found somewhere. Later ones are made from the piece before, so for
		// them it is enough that this exists, belongs to the same line and is weaker.
		if (isFirst) {
			EXPECT_TRUE(given.contains({Gear, piece.id()}));
			continue;
		}
		auto *before = CSV::partner_equipment_def::Find(HandyManModule::GetBaseEquip(piece.id()));
		ASSERT_TRUE(before);
		EXPECT_EQ(before->res_id(), piece.res_id());
		EXPECT_GT(HandyManModule::GetEquipComprehensiveQuality(piece.id()),
		          HandyManModule::GetEquipComprehensiveQuality(before->id()));
	}
}

TEST_F(HelpersRows, LaddersRiseAndFindsLieWhereHelpersGo) {
	std::map<int, int> last, count;
	for (auto &boss : CSV::partner_monster_def::ms_table) {
		// The order of rows is the order of the ladder, kept separately for each type. With IDs 5,
		// 7, 6 in one type the last would fail. A new type starts from 0.
		EXPECT_GT(boss.id(), last[boss.type()]) << "never reached";
		last[boss.type()] = boss.id();
		count[boss.type()]++;
		EXPECT_GT(Monster::CreateMonster(boss.monster_id(), 0, 1, false, true)->MaxHp, 0);
	}
	EXPECT_EQ(count[HandymanTrials::Trial], HandymanTrials::TrialLevels);
	EXPECT_TRUE(count[HandymanTrials::Giant] && count[HandymanTrials::OfTheDay]);
	std::set<int> scenes;
	for (auto &find : CSV::partner_event_def::ms_table) {
		scenes.insert(find.instance_id());
		EXPECT_EQ(find.unlock_term_ids().empty(), find.unlock_term_desc().empty()) << find.id();
	}
	// Checked in both directions: scenes of chapters 1 and 2 must have finds, and other scenes
	// must have none.
	for (auto &scene : CSV::instance_def::ms_table)
		EXPECT_EQ(scenes.contains(scene.id()), scene.chapter() == 1 || scene.chapter() == 2) << scene.id();
}

TEST_F(HelpersRows, WithOddValuesEveryScreenOpensAndCanBeLeft) {
	// -1 lies below any index and 2147483647 is the largest int, where adding 1 would overflow.
	for (int odd : {-1, 7, 2147483647}) {
		SCOPED_TRACE(odd);
		HandyManSystem &handymen = Handymen();
		// A helper made from an odd ID joins those the player has, so that the panels also meet an
		// entry that fits no row.
		auto nobody = std::make_shared<Handyman>(HandyManModule::CreatHandyMan(odd));
		nobody->EquipList.fill(odd);
		nobody->PlaceSceneID = nobody->OtherUserType = nobody->OtherUserPara = odd;
		handymen.PlaceHandyman[AsText(odd)] = nobody;
		TheCook()->EquipList.fill(odd);
		TheCook()->StudyDic["1"] = TheCook()->StudyTimes = odd;
		handymen.TrialLvTabID = handymen.BigBossTabID = handymen.DayBossTabID = odd;
		handymen.TrialLv = handymen.Layers = handymen.Integral = odd;
		handymen.TrialPara = "?";
		for (const char *panel :
		     {"HandymanPanel", "HandymanDelegatePanel", "HandymanTrialPanel", "HandymanBigBossPanel",
		      "HandymanBigBossRewardPanel", "HandymanChestsPanel", "GetHandymanHelpPanel"}) {
			LoadPanel::AddPanel(panel);
			game.Pass(0.2);
			// A panel may close by itself when it has nothing to show, so the button is tapped
			// only if it is still open. Either way it must be gone afterwards.
			if (IsOpen(panel)) Do(std::string("tap ") + panel + "/Ret");
			EXPECT_FALSE(IsOpen(panel)) << panel;
		}
		for (int mode = HandymanListPanel::Workers; mode <= HandymanListPanel::Scientists; mode++) {
			Open<HandymanListPanel>()->Init(mode, odd);
			game.Pass(0.2);
			Do("tap HandymanListPanel/Ret");
			EXPECT_FALSE(IsOpen("HandymanListPanel"));
		}
		// This one is not tapped: it has to close by itself within the 0.2 seconds.
		Open<HandymanDayBossPanel>()->Init(HandymanDayBossPanel::Comes);
		game.Pass(0.2);
		EXPECT_FALSE(IsOpen("HandymanDayBossPanel"));
		// Called after the panels, which had to cope with the odd values first. From the same
		// values these two must arrive at opponents that exist.
		HandyManModule::InitTrial();
		HandyManModule::UpdateBigBoss();
		EXPECT_TRUE(HandyManModule::GetBoss(HandymanTrials::Trial) && HandyManModule::GetBoss(HandymanTrials::Giant));
	}
}
