/*
 * Plays fights through NewFightPanel and checks that what it shows, reports and writes to the save
 * agrees with the fight data. The sides come from a seed, from a Ring with hand-set units or from
 * the saved hero against a monster layer, and they go to the panel through Init or, for a written
 * fight, FightStartByJsonData. Time then moves by Engine::Step, by game passes or by waiting for a
 * condition, while the tests read the panel, its replay and the shared units. NewFightPanel::Me
 * reaches the open panel and is null once that has closed, so it also tells whether a fight was
 * left.
 */
#include "engine/Engine.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/sound/Sound.h"
#include "engine/ui/Button.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightType.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/fight/engine/skills/UnitSkills.h"
#include "game/fight/replay/FightHints.h"
#include "game/fight/replay/FightReplay.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/fight/replay/views/UnitCard.h"
#include "game/fight/replay/views/UnitLooks.h"
#include "game/items/PropInfo.h"
#include "game/modes/expedition/OutBackpack.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "game/world/GameEventData.h"
#include "tables/group_monster_gather.h"
#include "tables/group_skill_effect_def.h"
#include "tables/monster_def.h"
#include "tables/pet_catch_def.h"
#include "tables/survive_instance_event.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/fight/campaign/Campaigner.h"
#include "tests/game/fight/engine/Ring.h"
#include "tests/game/ui/UnseenScreen.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <map>
#include <set>

namespace {

constexpr int HardestLayer = 30; ///< its row of group_monster_gather
constexpr int English = 2;

// The helpers are static and reach the panel through NewFightPanel::Me, so Press, TapSomeUnit and
// HasWounds need an open fight.
class Replay : public testing::Test, public Campaigner {
protected:
	/// What a fight has come to, and how often it said so.
	struct Ending {
		// Counting the calls rather than setting a flag makes a second report of the same ending
		// visible.
		int times = 0, result = 0;
		// Units come first, in the order of ForAllUnits, then the pets of UnitList. Two endings
		// can be compared because both are filled in this order.
		std::vector<int> hp;
		size_t passives = 0;
	};

	/// The snare's fights only call back.
	static Ref<NewFightPanel> Start(uint64_t seed, Ending &ending) {
		// The seed goes into the shared random state and into the sides. CourseWithoutScreen and
		// EffectsOf make the same two calls in the same order, so one seed stands for the same
		// fight in all three.
		Random::Seed(seed);
		auto data = RandomSides(seed, 5);
		auto screen = Open<NewFightPanel>();
		// The callback refers to `ending`, which must therefore outlive the panel, but holds
		// `data` by value.
		screen->Init(0, data, NewFightType::陷阱挑战, 1, [&ending, data](int result) {
			ending.times++;
			ending.result = result;
			data->ForAllUnits([&](const FightUnit &unit) {
				ending.hp.push_back(unit.Hp);
				ending.passives += unit.passiveEffectsDatas.size();
			});
			for (const auto &pet : data->UnitList) ending.hp.push_back(pet->Hp);
		});
		return screen;
	}
	static void Press(const char *path) { NewFightPanel::Me->node->Find<Button>(path)->click(); }
	// Odd numbers tap a unit of MyTeam, even ones a unit of MonsterTeam, and the remainder by the
	// team's size picks which. With five children, 23 taps child 3 of MyTeam. The team must not be
	// empty, or the remainder would divide by zero.
	static void TapSomeUnit(int number) {
		NodeRef team = NewFightPanel::Me->node->At(number % 2 ? "Square/MyTeam" : "Square/MonsterTeam");
		team->Child(number % team->Count())->Find<Button>("BG")->click();
		Press("UnitInfo/Attrib/Switch");
	}
	// Gives the course the panel must match: the same seed and sides, run to the end at once and
	// written down by Hits.
	static std::string CourseWithoutScreen(uint64_t seed) {
		Random::Seed(seed);
		FightSimulation fight(RandomSides(seed, 5), NewFightType::陷阱挑战);
		fight.Run();
		return Hits(fight);
	}
	// Writes each record as attacker and base damage, such as " 10300:25 40300:12". Equal texts
	// mean that the same attackers dealt the same damage in the same order; the round numbers are
	// not written.
	static std::string Hits(const FightProgress &fight) {
		std::string all;
		for (const auto &[round, records] : fight.RoundFightProgressDic)
			for (const auto &record : records) all += Format(" {0}:{1}", record->AttCode, record->BaseDamage);
		return all;
	}
	/// Those that leave a record, and those of the skills that are always on.
	static std::set<int> EffectsOf(uint64_t seed) {
		Random::Seed(seed);
		FightSimulation fight(RandomSides(seed, 5), NewFightType::陷阱挑战);
		fight.Run();
		std::set<int> effects;
		// A record without a SkillID adds its effects only if they are purifications; with a
		// SkillID, all its effects count.
		for (const auto &[round, records] : fight.RoundFightProgressDic)
			for (const auto &record : records)
				for (const auto &[effect, hits] : record->DefendCode)
					if (!record->SkillID.empty() || Effects::IsPurification(effect)) effects.insert(effect);
		// Skills that are always on are taken from what each unit has unlocked at its level, so
		// they count even if no record names them.
		fight.fightData->ForAllUnits([&](const FightUnit &unit) {
			for (const Skill *skill : UnitSkills::UnlockedSkills(unit.UnitLv, unit.SkillSetID))
				if (skill->overlay == Skill::AlwaysOn) effects.insert(skill->effect);
		});
		return effects;
	}
	// The bound of 0.9 lies beyond the 0.95 to which the saved hero's health is compared, so the
	// wound is deep enough to show there.
	static bool HasWounds() { return NewFightPanel::Me->ShareLeft(true) < 0.9f; }
};

} // namespace

TEST_F(Replay, EndsOnceAndTheSameWhetherWatchedOrSkipped) {
	UnseenScreen still; // the hour changes what beasts can do
	GameInfoData::Me->eventSpeedUpInfoDic["6"] = std::make_shared<EventSpeedUpInfo>(EventSpeedUpInfo{6, 2, 0});
	// Starts with every row of the effect table and must be empty at the end. An effect added to
	// the table thus fails this test until one of the seeds brings it up or it is exempted here.
	std::set<int> unseen;
	for (const auto &effect : CSV::group_skill_effect_def::ms_table) unseen.insert(effect.id());
	unseen.erase(Effects::DragonPride); // no set has it
	// After the first thirty, only fights that bring a new effect are watched.
	for (uint64_t seed = 1; seed <= 30 || (seed <= 2000 && !unseen.empty()); seed++) {
		size_t news = 0;
		// erase returns 1 for an effect met for the first time and 0 for one already struck off,
		// so `news` counts first sightings.
		for (int effect : EffectsOf(seed)) news += unseen.erase(effect);
		if (seed > 30 && news == 0) continue;
		SCOPED_TRACE(seed);
		Ending watched, skipped;
		auto screen = Start(seed, watched);
		Press("Speed");
		// The limit keeps a fight that never ends from hanging the test: 20000 steps of 0.3 are
		// 6000 seconds of engine time.
		for (int frame = 0; frame < 20000 && watched.times == 0; frame++) {
			// Taps and pauses have different periods, so they meet at changing moments. The fight
			// is paused at frame 40 and resumed at 43, then at 90 and 93; the tap at frame 92
			// falls into such a pause.
			if (frame % 23 == 0) TapSomeUnit(frame);
			if (frame % 50 == 40) screen->OnClickStopBtn();
			if (frame % 50 == 43) Press("StopUI/Start");
			Engine::Step(0.3f);
		}
		// Skipping a fight that has already reported its end must not report it again, which the
		// count of `watched` would show.
		screen->onClickPass();
		LoadPanel::ClosePanel(screen->node);

		screen = Start(seed, skipped);
		// The records can be read once there is a replay. They must already hold the whole course,
		// since they are compared with a fight that was run to its end.
		PassUntil([&] { return screen->Replay() != nullptr; });
		std::string course = Hits(*screen->fight);
		// Skips after 0, 1, 2 or 3 seconds, depending on the seed, so that the skip meets the
		// replay at different points.
		game.Pass(double(seed % 4));
		screen->onClickPass();
		game.Pass(1);
		LoadPanel::ClosePanel(screen->node);
		EXPECT_EQ(watched.times, 1);
		// Compares inside EXPECT_TRUE so that a failure prints the message and not two very long
		// courses.
		EXPECT_TRUE(course == CourseWithoutScreen(seed)) << "the screen has meddled in the simulation";
		EXPECT_EQ(std::tie(watched.times, watched.result, watched.hp, watched.passives),
		          std::tie(skipped.times, skipped.result, skipped.hp, skipped.passives));
	}
	EXPECT_THAT(unseen, testing::IsEmpty());
}

/// A bite that may fell at once, what a spark gives back, and a unit with less than one hit point left.
TEST_F(Replay, NumbersRiseOverWhoseHealthChanges) {
	for (uint64_t seed : {2, 59, 118, 419}) {
		SCOPED_TRACE(seed);
		Ending ending;
		auto screen = Start(seed, ending);
		// The hit points after the last action. A unit met for the first time is compared with
		// itself, so the first look expects no line.
		std::map<const FightUnit *, int> health;
		std::set<float> told; // where lines have risen since the last action: each column has its own
		// Each turn waits for a replay or for the ending, and the loop stops at the ending or when
		// the wait fails. `action` keeps the number of the action seen last.
		for (int action = 0; PassUntil([&] { return ending.times || screen->Replay(); }) && !ending.times;) {
			Engine::Step(0.05f);
			// Lines are collected after every small step, because one may have vanished again by
			// the time the action is over.
			for (const NodeRef &line : screen->node->At("Hints")->Children())
				if (line->name == "Line") told.insert(line->LocalPos().x);
			// Stores the current number and compares the previous one with it. While both are
			// equal the action is still going on; when 3 becomes 4, the health is checked and
			// `action` is 4 from then on.
			if (std::exchange(action, screen->Replay()->NumberOfActions) == screen->Replay()->NumberOfActions) continue;
			screen->Data()->ForAllUnits([&](const FightUnit &unit) {
				int before = health.contains(&unit) ? health[&unit] : unit.Hp;
				health[&unit] = unit.Hp;
				// A line vouches for a unit by its x alone, which must match the unit's position
				// exactly.
				if (before != unit.Hp)
					EXPECT_TRUE(told.contains(UnitLooks::GetUnitPosition(unit).x))
					    << "round " << screen->FightRound() << ": " << before << " to " << unit.Hp;
			});
			// Without this, a line from one action could vouch for a change of health in the next.
			told.clear();
		}
		LoadPanel::ClosePanel(screen->node);
		game.Pass(0.1);
	}
}

// The first unit would fall to a blow of 500 against its 100 hit points, but Brink holds it. After
// the round in which that began, the data still says it is active while the buff must be gone from
// the list.
TEST_F(Replay, WhatHasHeldAUnitAtTheBrinkIsShownNoLonger) {
	Ring ring({{.hp = 100, .skills = {Buff(Effects::Brink, {5, 50, 0}).Once()}}, {.hp = 90000, .line = 1}},
	          {{.attack = 500}});
	auto holds = [&] { return std::ranges::count(ring[0].BuffList, Effects::Brink, &NewFightBuffInfo::EffectID) > 0; };
	Open<NewFightPanel>()->Init(0, ring.data, NewFightType::陷阱挑战);
	ASSERT_TRUE(PassUntil(holds));
	ASSERT_TRUE(PassUntil([&] { return NewFightPanel::Me->FightRound() > ring[0].endangeredData.StartRoundNum; }));
	EXPECT_TRUE(ring[0].endangeredData.IsActivate);
	EXPECT_FALSE(holds());
}

// The side starts with 100 + 900 = 1000 hit points. While the first unit is held at 1, its point
// must not count: with the second still at 900 the share is 0.9, not 0.901.
TEST_F(Replay, WhoIsHeldAtTheBrinkAddsNothingToWhatHisSideHasLeft) {
	Ring ring({{.hp = 100, .skills = {Buff(Effects::Brink, {5, 50, 0}).Once()}}, {.hp = 900, .line = 1}},
	          {{.attack = 150, .hp = 90000}});
	Open<NewFightPanel>()->Init(0, ring.data, NewFightType::陷阱挑战);
	EXPECT_EQ(NewFightPanel::Me->ShareLeft(true), 1);
	ASSERT_TRUE(PassUntil([&] { return ring[0].Hp == 1; }));
	EXPECT_FLOAT_EQ(NewFightPanel::Me->ShareLeft(true), float(ring[1].Hp) / 1000);
}

TEST_F(Replay, AFrozenUnitIsLockedForAsLongAsItDoesNothing) {
	Ring ring({{.attack = 10, .hp = 90000}},
	          {{.hp = 90000, .skills = {Buff(Effects::Freeze, {50}).On(Foes).Once().Lasts(1)}}});
	Open<NewFightPanel>()->Init(0, ring.data, NewFightType::陷阱挑战);
	ASSERT_TRUE(PassUntil([] { return NewFightPanel::Me->FightRound() == 2; }));
	// By round 2 the buff has left the list, yet CannotAttDic still has an entry for that round.
	// The lock must therefore still be seen, and a view that went by the buff list would drop it
	// too early.
	EXPECT_TRUE(ring[0].BuffList.empty());
	EXPECT_THAT(NewFightPanel::Me->fight->CannotAttDic[2], testing::Not(testing::IsEmpty()));
	Do("see NewFightPanel/Square/MyTeam/0_0/BG/Lock");
	ASSERT_TRUE(PassUntil([] { return NewFightPanel::Me->FightRound() == 3; }));
	Do("wait 0.1");
	Do("gone NewFightPanel/Square/MyTeam/0_0/BG/Lock");
}

TEST_F(Replay, WhoIsStrongerAloneInFrontIsSoOnceTheOthersHaveFallen) {
	Ring ring({{.hp = 100}, {.attack = 100, .hp = 90000, .column = 1}}, {{.attack = 500, .hp = 90000}});
	// The unit is changed by hand after the ring was made, so the matrices are set up again before
	// its attack is read.
	ring[1].UnitID = Pangolin;
	NewFightUnitCode::InitMatrices(*ring.data);
	auto attack = [&] { return UnitCard::ValuesOf(*ring.data, ring[1]).attack; };
	float behind = attack();
	Open<NewFightPanel>()->Init(0, ring.data, NewFightType::陷阱挑战);
	ASSERT_TRUE(PassUntil([] { return bool(NewFightPanel::Me->Replay()); }));
	// The replay has begun but the unit in front still stands, so the attack must not have risen
	// yet.
	EXPECT_EQ(attack(), behind);
	ASSERT_TRUE(PassUntil([&] { return ring[0].Hp <= 0; }));
	EXPECT_GT(attack(), behind);
}

// The attacker's text gathers the thorns of each target: 7, nothing and 5 make 12, and the empty
// one leaves the sum as it was. The plain hit in InjuredDesc stays out of it.
TEST_F(Replay, ThornsOfSeveralTargetsAddUp) {
	FightUnit attacker, defender;
	for (const char *thorns : {"7_反伤", "", "5_反伤"})
		FightHints::Strike(attacker, defender, {.InjuredDesc = "20_普攻", .AttDesc = thorns});
	EXPECT_EQ(attacker.DamageString, "12_反伤");
	// None of these has the form of number, underscore and word. Adding the last to the 12 already
	// there would exceed an int, so the sum is expected to stop at NumFormat::Largest.
	for (const char *odd : {"7", "_", "2147483647"}) // a document may say anything
		FightHints::Strike(attacker, defender, {.AttDesc = odd});
	EXPECT_EQ(attacker.DamageString, AsText(NumFormat::Largest));
}

TEST_F(Replay, ARecordedHintRisesInThePlayersLanguage) {
	FileSaveData::Me->GSystem.language = English;
	auto screen = Open<NewFightPanel>();
	screen->Init(0, HeroAgainst(HardestLayer), NewFightType::推塔);
	ASSERT_TRUE(PassUntil([&] { return screen->Replay() != nullptr; }));
	// The hint is put into the units' lists directly, in the language of the records, so the test
	// need not wait for thorns to strike. The translation has to happen when it is shown.
	ForUnits(screen->Data()->HeroSquareDic, [](FightUnit &unit) { unit.HintList.push_back("(反伤)+7"); });
	Do("until \"(Thorns)+7\" 1");
}

TEST_F(Replay, HarmlessFightsNeverWoundTheSavedHero) {
	using enum NewFightType;
	// 外出 is the one type here whose wounds must reach the save. It stands last, so the hero meets
	// the others unhurt.
	for (NewFightType type :
	     {推塔, 裂缝, 车轮战, 群岛掠夺, 野王争霸赛_PVP挑战, 模拟挑战, 巅峰对决, 博物馆, 陷阱挑战, 外出}) {
		SCOPED_TRACE(int(type));
		double before = PlayerData::GetHero()->Hp;
		Open<NewFightPanel>()->Init(0, HeroAgainst(HardestLayer), type);
		ASSERT_TRUE(PassUntil([] { return NewFightPanel::Me->Replay() && HasWounds(); }));
		game.Pass(0.1);
		// Compares two truths: the saved health has dropped below 95 percent exactly if the type
		// is 外出.
		EXPECT_EQ(PlayerData::GetHero()->Hp < before * 0.95, type == 外出);
		LoadPanel::ClosePanel("NewFightPanel");
	}
}

// The order of the two sounds is what matters: when the monster's attack is first heard the player
// must still be silent, and 0.3 seconds later his cry must be playing.
TEST_F(Replay, WhoIsHitCriesOutAfterTheAttackHasBegun) {
	AudioPanel::Me->SetGSystem();
	// Compares the start of the path, so whichever clip of that folder was chosen will do.
	auto plays = [](const char *channel, std::string_view folder) {
		auto sound = AudioPanel::Me->node->Find<Sound>(channel);
		return sound->Playing() && sound->clip->path.starts_with(folder);
	};
	Open<NewFightPanel>()->Init(0, HeroAgainst(HardestLayer), NewFightType::裂缝);
	ASSERT_TRUE(PassUntil([&] { return plays("Monster", "Sound/Monster/Att"); }));
	EXPECT_FALSE(plays("Player", "Sound/Player/Injure"));
	game.Pass(0.3);
	EXPECT_TRUE(plays("Player", "Sound/Player/Injure"));
}

TEST_F(Replay, TellsWhatHelpsAWholeSide) {
	constexpr int Granted = 103;
	MonthCardManager::IsBuyMonthCard = true;
	// Zeros surround the one granted skill, so it has to be found among entries that name none.
	MonthCardManager::Present().MonthCardSkillIDs = {0, Granted, 0};
	Open<NewFightPanel>()->Init(0, HeroAgainst(HardestLayer), NewFightType::裂缝);
	ASSERT_TRUE(PassUntil([] { return bool(NewFightPanel::Me->Replay()); }));
	Press("OverallBuff/Hero");
	game.Pass(0.05);
	// An empty optional means that the hand had nothing to object to: the text was seen.
	EXPECT_EQ(PlayHand().Do("see NewFightPanel/UnitInfo 厚毛衣：全队受到的普通攻击伤害降低10%"), std::nullopt);
}

TEST_F(Replay, SomeFightsStopTheWorldUntilTheyAreLeft) {
	using enum NewFightType;
	// Each type is left once by the button and once by Escape. Both ways must close the panel and
	// let the world go on at once, since no time passes before the check.
	for (NewFightType type : {新副本秋天, 新副本沼泽, 小红龙试炼, 陷阱挑战})
		for (bool escapes : {false, true}) {
			Open<NewFightPanel>()->Init(0, HeroAgainst(1), type);
			EXPECT_TRUE(Screen::WorldStands()) << int(type);
			ASSERT_TRUE(PassUntil([] { return bool(NewFightPanel::Me->Replay()); }));
			escapes ? NewFightPanel::Me->Escape() : Press("Ret");
			EXPECT_FALSE(Screen::WorldStands() || NewFightPanel::Me) << int(type);
		}
}

// While the story is open SecondsShown stays below zero, however long the fight waits. Once the
// player has listened to the end, it counts from zero.
TEST_F(Replay, WaitsForAStoryThatThePlayerCanEnd) {
	constexpr int Story = 23030;
	Open<HintPlotPanel>()->Init(Story, 1, HintPlotType::其他);
	Game::Pass(0.5);
	Ending ending;
	Start(1, ending);
	Game::Pass(1);
	EXPECT_LT(NewFightPanel::Me->SecondsShown(), 0);
	Do("listen");
	Game::Pass(1);
	EXPECT_GE(NewFightPanel::Me->SecondsShown(), 0);
}

TEST_F(Replay, AFailedEscapeCannotBeTriedAgainAtOnce) {
	// An escape_rand of 0 makes the attempt fail, which the rest of the test depends on. The other
	// changed row shapes the enemy the hero meets in HeroAgainst(1).
	ChangedRows crab(CSV::monster_def::ms_table, R"([{"id": 50102, "escape_rand": 0, "escape_before_time": 0}])");
	ChangedRows tough(CSV::group_monster_gather::ms_table, R"([{"id": 1, "group_attack_para": [50, 0.2, 1, 1]}])");
	GameInfoData::Me->goOutConfigurationData->EventTargetID = 50102;
	Open<NewFightPanel>()->Init(50102, HeroAgainst(1), NewFightType::外出);
	Do("gone NewFightPanel/Order/StopBtn");
	PassUntil([] { return NewFightPanel::Me->FightRound() > 6; });
	// The first tap on Stop is the attempt that fails. Opening the pause again must then offer no
	// Stop, going back must close the pause, and after ten more seconds Stop must have returned.
	for (const char *line :
	     {"tap NewFightPanel/Order/StopBtn", "tap NewFightPanel/StopUI/Stop", "tap NewFightPanel/Order/StopBtn",
	      "gone NewFightPanel/StopUI/Stop", "back", "gone NewFightPanel/StopUI/Start", "wait 10",
	      "tap NewFightPanel/Order/StopBtn", "until NewFightPanel/StopUI/Stop 0.1"})
		Do(line);
	// The panel is closed while its pause is open, so closing has to set the clock going again.
	LoadPanel::ClosePanel(NewFightPanel::Me->node);
	Game::Pass(0.1);
	EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(Replay, WhoIsDownWhileHisCompanionsFightIsNotDead) {
	HeroInfo &hero = *PlayerData::GetHero();
	auto isDown = [] {
		bool isDown = false;
		ForUnits(NewFightPanel::Me->Data()->HeroSquareDic,
		         [&](const FightUnit &unit) { isDown |= unit.UnitType == UnitTypes::Hero && unit.Hp <= 0; });
		return isDown;
	};
	auto boar = AddPet(Boarlet, 30);
	boar->NewFightColumnNum = 2;
	boar->NewFightSzie = 1;
	// Gives the saved hero one hit point before the sides are built, so that he falls early while
	// the boar fights on. Each call resets him, so the fights below do not depend on one another.
	auto behindHim = [&](NewFightType type) {
		hero.Hp = 1;
		auto data = HeroAgainst(1);
		data->UnitList = {boar};
		NewFightTypeModule::InitHeroUnit_2(*data, false, type);
		return data;
	};
	Open<NewFightPanel>()->Init(50102, behindHim(NewFightType::外出), NewFightType::外出);
	ASSERT_TRUE(PassUntil(isDown));
	// The unit on the board is down, but the save must not say so while the fight can still go on.
	EXPECT_EQ(hero.Hp, 1) << "as a game that ends now finds him";
	Press("Ret");
	EXPECT_FALSE(NewFightPanel::Me);
	EXPECT_EQ(std::tuple(hero.Hp, hero.IsCanSceneMapFight), std::tuple(1, false));

	int result = 0;
	// The result starts at 0 and the callback overwrites it, which ends the wait. It also closes
	// the panel from within the call.
	Open<NewFightPanel>()->Init(0, behindHim(NewFightType::小红龙试炼), NewFightType::小红龙试炼, 1, [&](int ended) {
		result = ended;
		LoadPanel::ClosePanel("NewFightPanel");
	});
	ASSERT_TRUE(PassUntil([&] { return result != 0; }));
	EXPECT_EQ(std::tuple(result, hero.Hp), std::tuple(FightSimulation::Won, 1)) << "a trial that is won kills nobody";

	auto withoutHim = behindHim(NewFightType::外出);
	// The comparison gives 1 for pets and 0 for everybody else, so the boar enters with one hit
	// point and the hero is out from the start.
	ForUnits(withoutHim->HeroSquareDic, [](FightUnit &unit) { unit.Hp = unit.UnitType == UnitTypes::Pet; });
	// Puts the hardest layer in place of the easy enemies, so the boar is sure to lose and the
	// defeat can be told apart from the hero's death.
	NewFightTypeModule::InitMonsterUnit(*withoutHim, HardestLayer);
	Open<NewFightPanel>()->Init(50102, withoutHim, NewFightType::外出);
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	EXPECT_FALSE(NewFightPanel::Me->IsWon());
	EXPECT_GE(hero.Hp, 1) << "he was not in it";
	for (const char *panel : {"SceneFightSettlePanel", "NewFightPanel"}) LoadPanel::ClosePanel(panel);
	Game::Pass(0.1);

	// Now the hero fights without the boar. When he is down and the player leaves, it counts as a
	// defeat: the settlement opens and his saved health becomes 0.
	Open<NewFightPanel>()->Init(50102, HeroAgainst(HardestLayer), NewFightType::外出);
	ASSERT_TRUE(PassUntil(isDown));
	Press("Ret");
	EXPECT_TRUE(LoadPanel::PanelIsActive("SceneFightSettlePanel")) << "nobody is left to get him away";
	EXPECT_EQ(hero.Hp, 0);
}

TEST_F(Replay, ACaptureCostsANetAndCountsAsAWin) {
	ChangedRows event(CSV::survive_instance_event::ms_table, R"([{"id": 990001, "pet_correspond_id": 11003}])");
	ChangedRows odds(CSV::pet_catch_def::ms_table, R"([{"id": 1015, "catch_blood_def": 10000}])");
	OutBackpack &bag = OutMapSystem::Instance->outBackpack;
	bag.propList.push_back(std::make_shared<PropInfo>(PropInfo{.ID = 70042, .Type = 1, .Num = 2}));
	auto data = HeroAgainst(1);
	PlayerData::GetHero()->MoveState.MapID = 100002;
	// A list and not a number, so that a second call of the callback would be noticed.
	std::vector<int> results;
	Open<NewFightPanel>()->Init(990001, data, NewFightType::新副本沼泽, 1,
	                            [&](int result) { results.push_back(result); });
	Press("Capture");
	EXPECT_EQ(bag.GetPropCount(1, 70042), 2) << "the enemy is too strong";
	// The first press came too early and cost nothing. With at most 40 percent of the enemy's
	// health left, the second one opens the panel that asks for confirmation.
	ASSERT_TRUE(PassUntil([] { return NewFightPanel::Me->ShareLeft(false) <= 0.4f; }));
	Press("Capture");
	Do("tap OutMapCapturePanel/True");
	EXPECT_EQ(std::tuple(bag.GetPropCount(1, 70042), bag.petList.size(), results), std::tuple(1, 1u, std::vector{1}));
	EXPECT_FALSE(NewFightPanel::Me);
}

// A finished fight is written to JSON and shown on freshly made sides, which must end with the
// same health.
TEST_F(Replay, ShowsADocumentToItsEndAndClosesOnOneThatCannotBeRead) {
	FightSimulation written(HeroAgainst(1), NewFightType::模拟挑战);
	written.Run();
	auto data = HeroAgainst(1);
	Open<NewFightPanel>()->FightStartByJsonData(data, written.FightProcessToJson());
	Do("is NewFightPanel/Speed/Text x2");
	ASSERT_TRUE(PassUntil([] { return !NewFightPanel::Me; }));
	// Health is shown as a whole number and not below zero: 12.7 left becomes 12, and -3.5 becomes
	// 0.
	EXPECT_EQ(data->UnitAt(true, 0, 0)->Hp, std::max(Truncate(written.fightData->UnitAt(true, 0, 0)->HpLeft()), 0));

	// A text where an object is expected must close the panel within the call, for no time passes
	// before the check.
	Open<NewFightPanel>()->FightStartByJsonData(HeroAgainst(1), Json("nonsense"));
	EXPECT_FALSE(NewFightPanel::Me);
}
