/*
 * Plays a new hero's first daily book to its end through the real screen. Three meals finish
 * tasks, handing these in brings activity, and activity opens boxes. The last checks ask for all
 * tasks to be handed in and all five boxes to be opened, so a change to the game's tables can
 * break this test without any change to the code.
 */
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/units/HeroInfo.h"
#include "tests/game/world/mainscreen/MainScreen.h"

using FirstBook = MainScreen;

// With the game's own tables: nothing but what is in the bag of a new hero.
TEST_F(FirstBook, CanBeWorkedThroughByEating) {
	constexpr int Coconut = 1, Boxes = 5;
	const std::string page = "DayAndWeekTaskPanel/Content/1/";
	DayOrWeekTaskMassage &book = *GameInfoData::Me->DayTaskMessage;
	PlayerData::GetHero()->Food = 100; // he has become hungry
	for (int meal = 0; meal < 3; meal++)
		PropModule::UseProp(*BackpackModule::GetProp(PropType::Food, Coconut), 1, OperationPlace::Normal);

	LoadPanel::AddPanel("DayAndWeekTaskPanel");
	DayAndWeekTaskPanel::Me->InitTag(DayAndWeekTaskPanel::Daily);
	// A task and a box are both taken in two taps: the button on the page, then the confirmation
	// in the reward window.
	auto take = [&](const std::string &button) {
		Do("tap [" + page + button + "]");
		Do("tap RewardoubledPanel/Content/TrueBtn");
	};
	// Goes round again because one reward can make another available. A tap that fails would leave
	// the red point on for good, so the loop also ends at the first failure.
	while (TaskbarModule::IsShowDayOrWeekRedPoint(book) && !HasFailure()) {
		for (auto &[id, task] : book.ThisTaskDic)
			if (task->TaskState == MainTaskInfo::Done) take("Scroll View/Viewport/Content/" + id + "/TrueBtn");
		for (int box = 1; box <= Boxes; box++)
			if (book.Activation >= TaskbarModule::GetBoxPoints(book, box) &&
			    !Util::ArrayContain(book.GetRewardIDList, box))
				take("Top/Box/" + AsText(box) + "/Image");
	}
	for (auto &[id, task] : book.ThisTaskDic) EXPECT_EQ(task->TaskState, MainTaskInfo::HandedIn) << id;
	EXPECT_EQ(book.GetRewardIDList.size(), Boxes);
}
