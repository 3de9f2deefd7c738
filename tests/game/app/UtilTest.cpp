/*
 * Tests a collection of independent helpers for geometry, dates, texts, sorting, scene nodes and
 * calls to the host. Most compare plain values. Those that touch the scene or the host leave
 * things behind, so the fixture ends the engine after each test.
 */
#include "game/app/Util.h"
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/scene/Scene.h"
#include "game/host/Host.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

namespace {

struct Row : Component {
	static inline Global<int> created;
	// Counts the rows that come to life, which tells a clone from a template that stays hidden.
	void Created() override { ++*created; }
};

struct UtilTest : testing::Test {
	void TearDown() override { Engine::End(); }
};

TEST_F(UtilTest, AnglesAndPointsOfAWheel) {
	Vec3 o;
	// Angles are in degrees, and straight to the left is -180 rather than 180.
	EXPECT_FLOAT_EQ(Util::GetAngle(o, {-1, 0}), -180);
	EXPECT_FLOAT_EQ(Util::GetAngle(o, {0, 1}), 90);
	EXPECT_FLOAT_EQ(Util::GetAngle(o, {0, -1}), -90);
	EXPECT_FLOAT_EQ(Util::GetAngle({1, 1}, {3, 3}), 45);
	// Two equal points have no direction; the answer is 0.
	EXPECT_EQ(Util::GetAngle({1, 1}, {1, 1}), 0);

	// A quarter turn on a radius of 2 leads from (10, 20) to (10, 22). The centre's z of 5 is
	// dropped, and the cosine of 90 degrees is not exactly 0 in floats, hence the tolerance.
	Vec3 point = Util::GetRoundPoint({10, 20, 5}, 2, 90);
	EXPECT_NEAR(point.x, 10, 1e-5);
	EXPECT_NEAR(point.y, 22, 1e-5);
	EXPECT_EQ(point.z, 0);

	// A quarter of the 8 between the points, added to 1, is 3. The next call takes a length
	// instead: 1 + 5 = 6.
	EXPECT_EQ(Util::GetBetweenPointByPercent({1, 0}, {9, 0}, 0.25f), Vec3(3, 0));
	EXPECT_EQ(Util::GetBetweenPointByDistance({1, 0}, {9, 0}, 5), Vec3(6, 0));
	EXPECT_EQ(Util::GetBetweenPointByDistance({1, 0}, {1, 0}, 5), Vec3(1, 0)) << "no direction to go in";
}

TEST_F(UtilTest, SurvivedDaysFallIntoIntervals) {
	std::pair<int, const char *> cases[] = {
	    {0, "[0,10]"},           {1, "[0,10]"},       {10, "[0,10]"},         {11, "[10,20]"},
	    {50, "[40,50]"},         {51, "[50,100]"},    {100, "[50,100]"},      {101, "[100,500]"},
	    {500, "[100,500]"},      {501, "[500,1000]"}, {9501, "[9500,10000]"}, {10000, "[9500,10000]"},
	    {10001, "[10000,无限]"},
	};
	// An upper bound belongs to its interval: day 10 is still in [0,10] and day 11 opens [10,20].
	// The intervals widen with the days, and past 10000 the last one has no end.
	for (auto &[day, interval] : cases) EXPECT_EQ(Util::SurvivalDayInterval(day), interval) << day;
}

TEST_F(UtilTest, MonthsHaveTheirDays) {
	// 2000 is a leap year because 400 divides it; 1900 is not, as only 100 does.
	EXPECT_EQ(Util::GetMonthDays(2000, 2), 29);
	EXPECT_EQ(Util::GetMonthDays(1900, 2), 28);
	EXPECT_EQ(Util::GetMonthDays(2024, 2), 29);
	EXPECT_EQ(Util::GetMonthDays(2023, 12), 31);
	EXPECT_EQ(Util::GetMonthDays(2023, 11), 30);
	// A month that does not exist is not refused but gets 30 days.
	EXPECT_EQ(Util::GetMonthDays(2023, 13), 30);
}

TEST_F(UtilTest, TextsAreCutByCharacters) {
	EXPECT_EQ(Util::LimitCharacterLength("一二三四五", 5), "一二三四五");
	// The limit counts characters, not the three bytes that each of these takes in UTF-8, and the
	// dots come on top of it.
	EXPECT_EQ(Util::LimitCharacterLength("一二三四五", 4), "一二三四...");
	EXPECT_EQ(Util::StringToVector("3.5_-4", "_"), Vec2(3.5f, -4));
	EXPECT_EQ(Util::StringToVector("broken", "_"), Vec2(0, 0));
}

TEST_F(UtilTest, SortsByTheFirstKeyThatTellsApart) {
	struct Item {
		int level;
		float power;
		char name;
	};
	// a and d are equal in both keys, so their order shows whether a sort is stable.
	std::vector<Item> items{{1, 5, 'a'}, {2, 3, 'b'}, {2, 7, 'c'}, {1, 5, 'd'}, {0, 9, 'e'}};
	auto level = [](const Item &item) { return item.level; };
	auto power = [](const Item &item) { return item.power; };
	auto names = [](const std::vector<Item> &items) {
		std::string all;
		for (const Item &item : items) all += item.name;
		return all;
	};
	auto sorted = items;
	Util::Sort(sorted, 0, level, power);
	// 0 sorts upwards: e has level 0, a and d level 1, and at level 2 the power puts b before c.
	EXPECT_EQ(names(sorted), "eadbc");
	sorted = items;
	Util::Sort(sorted, 1, level, power);
	// 1 sorts downwards, but a stays before d: equal items are not turned round with the rest.
	EXPECT_EQ(names(sorted), "cbade");
	sorted = items;
	// By exchanges a changes places with e, and so falls behind its equal d.
	Util::Sort_2(sorted, 2, level, power);
	EXPECT_EQ(names(sorted), "edabc");
}

TEST_F(UtilTest, ShufflingKeepsEveryItem) {
	// With a fixed seed the shuffled order is the same in each run, so the comparison with the old
	// order cannot fail by chance.
	Random::Seed(1);
	std::vector<int> list{1, 2, 3, 4, 5, 6, 7, 8};
	auto before = list;
	Util::ListRandomSort(list, -3);
	EXPECT_NE(list, before) << "at least one pass";
	EXPECT_THAT(list, testing::UnorderedElementsAreArray(before));
}

TEST_F(UtilTest, RemovedChildrenLeaveTheirParentAtOnce) {
	auto list = Scene::Root()->AddChild("list");
	auto hidden = list->AddChild("template");
	// The template is hidden, scaled and set back on purpose: the clone has to be visible, at
	// scale 1 and at z 0, while x and y are kept.
	hidden->Show(false);
	hidden->scale = {2, 2, 2};
	hidden->SetLocalPos({3, 4, 5});
	hidden->Add<Row>();
	auto row = Util::CloneObj(hidden, list);
	EXPECT_TRUE(row->Visible());
	EXPECT_EQ(row->scale, Vec3(1, 1, 1));
	EXPECT_EQ(row->LocalPos(), Vec3(3, 4, 0));
	Util::RemoveChildren(list);
	EXPECT_EQ(list->Count(), 0);
	EXPECT_EQ(*Row::created, 1) << "the template never runs";
	// The list is empty at once, but the references are checked only after a step, when the nodes
	// themselves are gone.
	Engine::Step(0.1f);
	EXPECT_FALSE(row);
	EXPECT_FALSE(hidden);
}

TEST_F(UtilTest, CallsReachTheHostOrTheLog) {
	struct Recorder : Host {
		std::vector<std::string> calls;
		void Call(std::string_view method, const std::vector<Argument> &arguments) override {
			calls.emplace_back(method);
			for (auto &argument : arguments) calls.back() += "|" + std::get<std::string>(argument);
			if (method == "Broken") throw std::runtime_error("no such method");
		}
	};
	auto host = std::make_shared<Recorder>();
	// Without a host the call must come back without throwing.
	Util::Communication("Login"); // nobody there
	Host::Me = host;
	Util::Communication("QuitGame");
	Util::Communication("onEventPay", "name", "3", "6.0");
	// The host notes the call before it throws, and Communication keeps the exception from its
	// caller.
	Util::Communication("Broken");
	EXPECT_THAT(host->calls, ElementsAre("QuitGame", "onEventPay|name|3|6.0", "Broken"));
}

TEST_F(UtilTest, TheDeviceIsDescribedOnce) {
	const Json &info = Util::GetSystemInfo();
	EXPECT_EQ(info.Size(), 21u);
	EXPECT_GT(info["SystemMemorySize"].Int(), 100);
	// The same address both times: the description is built once and handed out by reference.
	EXPECT_EQ(&info, &Util::GetSystemInfo());
}

} // namespace
