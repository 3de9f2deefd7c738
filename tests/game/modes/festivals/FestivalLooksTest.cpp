/*
 * Opens the screens of the festivals and of the events around them, fills each one and hands it to
 * LookAt under a name of its own. The fixture starts a settled game for each language, and the
 * tests prepare the date, the buffs or the level that a screen needs. The panels are cleared after
 * each look, so that a screen does not cover the next.
 */
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/festivals/DailyBuffModule.h"
#include "game/modes/festivals/FestivalPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"
#include "game/modes/festivals/assassin/ReceiveAndView.h"
#include "game/modes/festivals/holiday/PropGetWayPanel.h"
#include "game/modes/festivals/holiday/SmallUnLockPanel.h"
#include "game/modes/festivals/luck/DailyBuffReplacePanel.h"
#include "game/tasks/ActivitiesModule.h"
#include "tables/Daily_buff_def.h"
#include "tables/holiday_def.h"
#include "tests/game/tasks/Calendar.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

namespace {

class FestivalLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("settled");
		// The parameter chooses the language. It is also part of the picture's name, so the two
		// runs do not overwrite each other.
		UseScreen(1024, 768, GetParam());
	}
	// The name is used twice, for the look and for its file, so it has to differ between calls
	// within a language.
	void Look(const std::string &name, const char *panel, std::function<void()> fill) {
		LookAt({panel, name.c_str(), fill}, Format("festival-{0}-{1}", name, GetParam()));
		LoadPanel::ClearPanel();
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, FestivalLooks, testing::Values(0, 2));

} // namespace

TEST_P(FestivalLooks, EachTabOfEachFestival) {
	for (int month : {1, 3, 7, 10}) {
		SetCalendar({2027, month, 5, 12});
		// Which festival it is follows from the date, so the calendar has to be set first.
		auto &festival = *CSV::holiday_def::Get(ActivitiesModule::GetHappenHolidy());
		auto look = [&](FestivalActivitiesType type, int id) {
			Look(Format("{0}-{1}-{2}", festival.id(), int(type), id), "FestivalPanel",
			     [=] { FestivalPanel::Me->Init(type, id); });
		};
		for (int shop : festival.shop_id()) look(FestivalActivitiesType::商店, shop);
		// The types and ids are two lists that belong together by index; a type of 0 marks an
		// empty place and is left out.
		for (int i = 0; i < festival.holiday_act_type().size(); i++)
			if (int type = festival.holiday_act_type()[i])
				look(FestivalActivitiesType(type), festival.holiday_act_id()[i]);
	}
}

TEST_P(FestivalLooks, TheirOtherScreens) {
	constexpr int LampOil = 709031, LockedTrade = 709265, Ticket = 16017;
	DailyBuff::DailyBuffModule::Instance->ClearBuffByTime();
	// Tries all buffs, so that the panels for replacing and showing them have something to list.
	for (auto &row : CSV::Daily_buff_def::ms_table) DailyBuff::DailyBuffModule::Instance->AddBuff(row.id());
	Look("ways", "PropGetWayPanel", [] { PropGetWayPanel::Me->Init(PropType::FestivalItem, LampOil); });
	Look("unlock", "SmallUnLockPanel", [] { SmallUnLockPanel::Me->InitFestivalExUnLock(LockedTrade); });
	Look("luck", "DailyBuffSelectPanel", [] {});
	Look("luck-replaced", "DailyBuffReplacePanel", [] { DailyBuffReplacePanel::Me->Init(709504); });
	Look("luck-owned", "DailyBuffShowPanel", [] {});
	Look("couplet", "CoupletPanel", [] {});
	Look("kumquat", "KumquatPanel", [] {});
	Look("market", "SpringFestivalExchangePanel", [] {});
	for (int page = 0; page < 4; page++)
		Look(Format("assassin-{0}", page), "IslandAssassinMainPanel",
		     [this, page] { Do(Format("tap IslandAssassinMainPanel/Tag/{0}", page)); });
	// Called after the panel is open, since it looks for the window inside it.
	auto window = [] {
		IslandAssassinMainPanel::Me->node->At("Tips")->Show(false); // the page that it covers
		return IslandAssassinMainPanel::Me->node->Find<ReceiveAndView>("ReceiveAndView");
	};
	auto &book = IslandAssassin::IslandAssassin::Instance->holidyTaskBook;
	DropModule::AddDropProp(PropType::Token, Ticket, 10, DropPropWay::其他);
	Look("assassin-level", "IslandAssassinMainPanel",
	     [&] { window()->Init(book.FreeRewards(1), book.AdvanceRewards(1), true); });
	// Level 17 is then still ahead, and its reward is looked at before it can be claimed.
	book.BookLv = 15;
	Look("assassin-next", "IslandAssassinMainPanel", [this] {
		Do("tap IslandAssassinMainPanel/Tag/2");
		Do("wait 0.2");
		Do("tap IslandAssassinMainPanel/LevelPass/Levels/Viewport/Content/17/Free"); // stands where it can be seen
		// Closes the window again, so that the list of levels is what is seen.
		Do("tap IslandAssassinMainPanel/ReceiveAndView/Ret");
	});
	Look("assassin-prizes", "IslandAssassinMainPanel",
	     [&] { window()->InitReward(book.AdvanceRewards(1), [](int) {}); });
}
