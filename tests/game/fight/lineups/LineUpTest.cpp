/*
 * Tests the board on which units are placed before a fight, first as a plain LineUp and then
 * through the screens that share it. The screens are worked by direct calls or by commands such as
 * tap, drag and see, which find nodes by path. A unit is a pet, or the hero when the pointer is
 * null, and a cell is written as column_line. Each kind of screen keeps its places in the pets
 * under a key of its own, such as 50 for the campaign and 52 for the crack.
 */
#include "game/fight/lineups/LineUp.h"
#include "engine/Engine.h"
#include "engine/base/Json.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/scene/Node.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/Text.h"
#include "game/fight/campaign/NewFightSquarePanel.h"
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/crack/CrackSquarePanel.h"
#include "game/fight/campaign/simulation/SimulationChallengeSquarePanel.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/records/NewFightTypeUnitInfo.h"
#include "game/fight/lineups/FilghtSelfSquarePanel.h"
#include "game/fight/lineups/LineUpScreen.h"
#include "game/fight/lineups/SquareBase.h"
#include "game/fight/replay/NewFightPanel.h"
#include "game/modes/arena/PVPSquarePanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Pet.h"
#include "service/Feature.h"
#include "tests/game/fight/campaign/Campaigner.h"
#include "tests/game/net/Online.h"

#include <gmock/gmock.h>
#include <set>

namespace {

class LineUps : public testing::Test, public Campaigner {
protected:
	// Gives the upper cell of a member that may cover several lines, or "off" when it is not on
	// the board.
	static std::string Where(const LineUp &lineUp, const LineUp::Member &member) {
		return lineUp.Find(member) ? lineUp.Find(member)->cell.Text() : "off";
	}
	// The path stands in brackets because "Scroll View" has a space in it; paths without one are
	// given bare. List items are named by number, the hero's is "Player".
	static std::string Item(const char *panel, const char *name) {
		return Format("[{0}/UnitList/Scroll View/Viewport/Content/{1}]", panel, name);
	}
	static std::string Saved() { return Format("{0}", Join(SavedPlaces(), " ")); }
	// Pets without a stored place are left out, so a place that is newly written changes the
	// result as much as one that is lost or moved.
	static std::vector<std::string> SavedPlaces() {
		std::vector<std::string> places;
		for (const auto &pet : PlayerData::GetPetHouse())
			if (const std::string *place = pet->ProjectionDataDic->Find("52"))
				places.push_back(AsText(pet->ID) + ":" + *place);
		return places;
	}

	/// Everybody is either on the board, in cells of his own, or in the list.
	static void ExpectSound(const LineUpScreen &screen) {
		std::set<std::pair<int, int>> cells;
		int units = 0, listed = 0;
		// A unit of size n takes n lines downward from its start. Entering a cell twice fails,
		// which is how two units on one spot are found.
		ForUnits(screen.newFightData->HeroSquareDic, [&](const FightUnit &unit) {
			units++;
			EXPECT_TRUE(NewFightUnitCode::IsOnGrid(unit.ColumnNum, unit.StartPoint, unit.Size));
			for (int line = 0; line < unit.Size; line++)
				EXPECT_TRUE(cells.emplace(unit.ColumnNum, unit.StartPoint + line).second);
		});
		// An item that has been taken out stays a child for a moment, marked as dying or hidden,
		// and must not be counted.
		for (const NodeRef &item : screen.node->At("UnitList/Scroll View/Viewport/Content")->Children())
			listed += item->Shown() && !item->Dying();
		// The one more is the hero, who is not in the pet house.
		EXPECT_EQ(units + listed, int(PlayerData::GetPetHouse().size()) + 1);
		EXPECT_EQ(screen.node->Find<Image>("FightBtn")->sprite->name.ends_with("Disabled"), units == 0);
	}
	// Plays 300 random moves and checks the whole screen after each, so a failure shows up at the
	// move that caused it.
	static void Shuffle(LineUpScreen &screen) {
		for (int step = 0; step < 300; step++) {
			auto &house = PlayerData::GetPetHouse();
			// The upper bound is not reached, which keeps the index inside the house; -1 stands
			// for the hero.
			int who = Random::Range(-1, int(house.size()));
			// The different periods mix arranging, retreating and sorting with the drops at ever
			// new moments.
			if (step % 37 == 5) screen.OnClickSquareBtn();
			if (step % 97 == 90) screen.OnClickRetreat();
			if (step % 41 == 7) {
				screen.node->Find<Button>("Search/Searching3")->click();
				screen.node->Find<Button>(Format("Search/SearchUI3/Orders/{0}", step % 3 + 1))->click();
			}
			// Columns -1 and 4 lie off the board on purpose, and large units are dropped on lines
			// where they do not fit.
			screen.Drop(who < 0 ? nullptr : house[who], {Random::Range(-1, 5), Random::Range(0, 4)});
			ExpectSound(screen);
			// Lets time pass so that removed nodes can go before the next move.
			Engine::Step(0.01f);
		}
	}
};

} // namespace

// Bees cover two lines. Moved to 0_0 they push out the dog and the boar, who take the two lines
// just left in column 1. The whole move is refused when someone has no place to go, and then
// nobody moves.
TEST_F(LineUps, ThoseInTheWayGoToTheColumnThatWasLeft) {
	auto dog = AddPet(Dog), boar = AddPet(Boarlet), bees = AddPet(Bees), gull = AddPet(Gull);
	LineUp lineUp;
	lineUp.Put(dog, {0, 0}), lineUp.Put(boar, {0, 1}), lineUp.Put(bees, {1, 0}), lineUp.Put(gull, {1, 3});
	EXPECT_FALSE(lineUp.Move(bees, {2, 3}));
	EXPECT_TRUE(lineUp.Move(bees, {0, 0}));
	EXPECT_EQ(Where(lineUp, dog) + " " + Where(lineUp, boar), "1_0 1_1");
	EXPECT_TRUE(lineUp.Put(nullptr, {1, 2}));
	// Column 1 holds the dog, boar, hero and gull. The gull would leave a single line there, and
	// the bees in its way need two.
	EXPECT_FALSE(lineUp.Move(gull, {0, 0})) << "the bees find no room in a full column";
}

TEST_F(LineUps, ArrangingPassesAGapThatIsTooShort) {
	auto bees = AddPet(Bees), eel = AddPet(Eel);
	LineUp lineUp;
	// The hero splits column 0 into a gap of one line above and one of two below. The bees skip
	// the first, and the eel, four lines tall, needs a whole column.
	lineUp.Put(nullptr, {0, 1});
	lineUp.ArrangeFromFront({eel, bees}, [](auto &) { return true; });
	EXPECT_EQ(Where(lineUp, bees) + " " + Where(lineUp, eel), "0_2 1_0");
}

TEST_F(LineUps, TheCampaignArrangesByView) {
	auto a = AddPet(Bees), b = AddPet(Dog), c = AddPet(Gull), d = AddPet(Pangolin), guard = AddPet(11001);
	LineUp lineUp;
	lineUp.ArrangeByView({nullptr, a, b, c, d, guard});
	std::vector<std::string> places;
	// The empty braces are the null pointer, which is the hero.
	for (const auto &member : {a, b, {}, c, d, guard}) places.push_back(Where(lineUp, member));
	EXPECT_EQ(Join(places, " "), "0_0 0_2 1_0 2_0 1_1 off");
}

TEST_F(LineUps, RandomChangesLoseAndDoubleNobody) {
	int level = 0;
	// Doubled species with different levels, so that mixing up two pets of one kind would be
	// noticed.
	for (int species : {Dog, Dog, Boarlet, Gull, Gull, Bees, Bees, Eel, Albatross, Pangolin}) AddPet(species, ++level);
	NewFightTowerModule::Ladder().NowChapter = 4;
	Open<NewFightSquarePanel>()->Init(FirstLayer);
	Shuffle(**NewFightSquarePanel::Me);
	NewFightSquarePanel::Me->OnClose();

	// Gives the comparison something to lose: moving units about without starting a fight must
	// leave the stored places as they were.
	PlayerData::GetPetHouse()[0]->ProjectionDataDic["52"] = "0_0";
	std::string before = Saved();
	Open<CrackSquarePanel>()->Init(101);
	Shuffle(**CrackSquarePanel::Me);
	// The limit of five does not count the hero, who has to be on the board after any series of
	// moves.
	EXPECT_LE(CrackSquarePanel::Me->Placed().PetCount(), 5);
	EXPECT_TRUE(CrackSquarePanel::Me->Placed().Find(nullptr));
	CrackSquarePanel::Me->OnClose();
	EXPECT_EQ(Saved(), before);
}

// Bees take two lines, so of these places 0_0 and 1_1 hold. 0_1 overlaps the first, 0_3 hangs over
// the edge, and the rest lie outside or are no cells at all. Those pets return to the list instead
// of vanishing.
TEST_F(LineUps, ASavedPlaceThatCannotBeTakesItsUnitOff) {
	int level = 9;
	for (const char *place : {"0_0", "0_1", "0_3", "7_0", "x_y", "", "-1_0", "1_1"})
		AddPet(Bees, level--)->ProjectionDataDic["50"] = place;
	Open<NewFightSquarePanel>()->Init(FirstLayer);
	EXPECT_EQ(NewFightSquarePanel::Me->Placed().PetCount(), 2);
	ExpectSound(**NewFightSquarePanel::Me);
}

// The same item opens the card on the first tap and closes it on the second. The dog has the
// higher level and is item 0, the gull item 1, and the numbers stay with them while a filter hides
// one.
TEST_F(LineUps, FiltersAndPopUpsAnswerTaps) {
	AddPet(Dog, 2), AddPet(Gull, 1);
	Open<CrackSquarePanel>()->Init(101);
	for (const std::string &line : std::vector<std::string>{
	         "wait 0.2", "tap " + Item("CrackSquarePanel", "0"), "is CrackSquarePanel/UnitInfo/Attrib/ViewNum 1",
	         "tap " + Item("CrackSquarePanel", "0"), "gone CrackSquarePanel/UnitInfo",
	         "tap CrackSquarePanel/Search/Searching", "tap CrackSquarePanel/Search/SearchUI/PetType/2",
	         "gone " + Item("CrackSquarePanel", "0"), "until " + Item("CrackSquarePanel", "1")})
		Do(line);

	// Takes the first filter off by choosing it again, then closes its pop-up, so that the filter
	// by species is tested alone.
	auto search = Canvas::Node()->At("CrackSquarePanel/Search");
	search->Find<Button>("SearchUI/PetType/2")->click();
	search->Find<Button>("SearchUI/BG")->click();
	Do("tap CrackSquarePanel/Search/Searching2");
	Do(Format("tap [CrackSquarePanel/Search/SearchUI2/Scroll View/Viewport/Content/{0}]", int(Gull)));
	Do("gone " + Item("CrackSquarePanel", "0"));
	Do("see " + Item("CrackSquarePanel", "1"));
}

TEST_F(LineUps, AWoundedHeroWhoFightsWholeIsWholeInTheListToo) {
	PlayerData::GetHero()->Hp = 60;
	AddPet(Dog, 20)->Hp = 7;
	// Opens the card of a unit, reads its four values and taps again to close it, so that the next
	// card starts from a closed one.
	auto card = [](const std::string &unit) {
		Do("wait 0.3");
		Do("tap " + unit);
		std::string values;
		for (const char *value : {"AttNum", "DefendNum", "HpNum", "ViewNum"})
			values += Canvas::Node()->Find<Text>(Format("NewFightSquarePanel/UnitInfo/Attrib/{0}", value))->text + " ";
		Do("tap " + unit);
		return values;
	};
	auto screen = Open<NewFightSquarePanel>();
	screen->Init(FirstLayer);
	// Read while both are still in the list, to be compared with the cards of the same two on the
	// board.
	std::string hero = card(Item("NewFightSquarePanel", "Player")), dog = card(Item("NewFightSquarePanel", "0"));
	ASSERT_TRUE(screen->Drop(nullptr, {1, 0}) && screen->Drop(PlayerData::GetPetHouse()[0], {0, 0}));
	EXPECT_EQ(card("NewFightSquarePanel/Square/MyTeam/1_0_1"), hero);
	EXPECT_EQ(card("NewFightSquarePanel/Square/MyTeam/0_0_1"), dog);
}

// The finger is on the last line each time, and the unit slides up until it fits: four lines start
// at 0, three at 1, two at 2 and one at 3.
TEST_F(LineUps, ALargeUnitFitsWhereverTheFingerIsOnTheBoard) {
	for (auto [species, lowest] : {std::pair{Albatross, "0_1"}, {Eel, "0_0"}, {Bees, "0_2"}, {Dog, "0_3"}}) {
		// Leaves a single pet, so that item 0 is the one under test.
		PlayerData::GetPetHouse().clear();
		auto pet = AddPet(species);
		Open<NewFightSquarePanel>()->Init(FirstLayer);
		Do("wait 0.2");
		Do("drag " + Item("NewFightSquarePanel", "0") + " NewFightSquarePanel/Square/Cells/0_3");
		EXPECT_EQ(Where(NewFightSquarePanel::Me->Placed(), pet), lowest);
		// The node is called 0_0_1 for all four although they start on different lines, so its
		// middle number is not the line of the cell.
		Do("drag NewFightSquarePanel/Square/MyTeam/0_0_1 NewFightSquarePanel/Square/Cells/1_0");
		EXPECT_EQ(Where(NewFightSquarePanel::Me->Placed(), pet), "1_0");
		Do("drag NewFightSquarePanel/Square/MyTeam/1_0_1 NewFightSquarePanel/UnitList");
		EXPECT_EQ(Where(NewFightSquarePanel::Me->Placed(), pet), "off");
		LoadPanel::ClosePanel("NewFightSquarePanel");
	}
}

TEST_F(LineUps, TheTabsShowOneKindEach) {
	AddPet(Dog, 2), AddPet(Gull, 1);
	Open<CrackSquarePanel>()->Init(101);
	Do("wait 0.2");
	// The number of the tab, then what is expected of the dog and of the gull.
	for (const char *state : {"0 see see", "1 gone see", "2 see gone"}) {
		auto words = Split(state, " ");
		Do("tap CrackSquarePanel/UnitList/Tips/" + words[0]);
		Do(words[1] + " " + Item("CrackSquarePanel", "0"));
		Do(words[2] + " " + Item("CrackSquarePanel", "1"));
	}
}

// Both sides are filled from the player's own pets, and the hero is not offered. The fight does
// not start until the player's side has somebody.
TEST_F(LineUps, PetsFightEachOtherOnTheFreeBoard) {
	auto dog = AddPet(Dog, 20), gull = AddPet(Gull);
	const char *panel = "FilghtSelfSquarePanel";
	LoadPanel::AddPanel(panel);
	Do("wait 0.2");
	Do("gone " + Item(panel, "Player"));
	Do("drag " + Item(panel, "1") + " FilghtSelfSquarePanel/Square/EnemyCells/0_1");
	Do("tap FilghtSelfSquarePanel/FightBtn");
	EXPECT_FALSE(NewFightPanel::Me) << "nobody stands on the player's side";
	Do("drag " + Item(panel, "0") + " FilghtSelfSquarePanel/Square/Cells/1_0");
	Do("drag FilghtSelfSquarePanel/Square/MyTeam/1_0_1/BG FilghtSelfSquarePanel/Square/EnemyCells/0_1");
	// The gull holds that enemy cell, so the dog goes back to where it was.
	EXPECT_EQ(Where(FilghtSelfSquarePanel::Me->Placed(), dog), "1_0");
	Do("tap FilghtSelfSquarePanel/FightBtn");
	ASSERT_TRUE(PassUntilOpen("SceneFightSettlePanel"));
	Do("tap SceneFightSettlePanel/Win/LookBtn");
	Do("tap FightReportPanel/SwitchBtn");
	// The report of the won fight, seen from the other side, shows a defeat.
	Do("until FightReportPanel/Center/Fail 0.1");
	// The beaten gull is the player's own pet and must come out of it alive.
	EXPECT_GT(gull->Hp, 0);
}

TEST_F(LineUps, InTheArenaTheStrongestAreArrangedFirst) {
	// Six pets for five places, so one is left out, and the order decides which. The strong dog is
	// the one that is not awakened.
	for (int i = 0; i < 5; i++) AddPet(Dog)->awakenLv = 1;
	auto strong = AddPet(Dog, 30);
	auto screen = Open<PVPSquarePanel>();
	screen->Init({});
	Do("see PVPSquarePanel/Search/Searching3/Text 排序");
	screen->OnClickSquareBtn();
	EXPECT_EQ(Where(screen->Placed(), strong), "0_0");
	EXPECT_EQ(screen->Placed().PetCount(), 5);

	Do("tap PVPSquarePanel/Search/Searching3");
	Do("tap PVPSquarePanel/Search/SearchUI3/Orders/1");
	screen->OnClickSquareBtn();
	EXPECT_EQ(Where(screen->Placed(), strong), "off") << "the player has asked for the awakened ones";
}

// Starts without even the hero. Arranging then fills column 0 with four dogs of one line each,
// which sends the hero to 1_0, and the fifth dog completes the limit. A sixth is turned away with
// a message.
TEST_F(LineUps, APracticeFightBeginsEmptyAndKeepsNothing) {
	for (int i = 0; i < 7; i++) AddPet(Dog);
	auto screen = Open<SimulationChallengeSquarePanel>();
	screen->Init(Json::Object());
	EXPECT_TRUE(screen->Placed().All().empty());
	Do("tap SimulationChallengeSquarePanel/SquareBtn");
	EXPECT_EQ(Where(screen->Placed(), nullptr), "1_0");
	EXPECT_EQ(screen->Placed().PetCount(), 5);
	Do("drag " + Item("SimulationChallengeSquarePanel", "5") + " SimulationChallengeSquarePanel/Square/Cells/3_0");
	Do("see \"最多上5位伙伴\"");
	Do("tap SimulationChallengeSquarePanel/FightBtn");
	ASSERT_TRUE(PassUntilOpen("SimulationChallengeSettlePanel"));
	Do("tap SimulationChallengeSettlePanel/Win/TrueBtn");
	// Two conditions in one: the fight panel is gone, and no place was stored under this screen's
	// key.
	EXPECT_FALSE(NewFightPanel::Me || PlayerData::GetPetHouse()[0]->ProjectionDataDic->Contains("56"));
}

TEST_F(LineUps, TheDefenceIsUploadedOnlyWhenItHasChangedAndStaysOpenWhenRefused) {
	struct Defence : SquareBase {
		using SquareBase::InitFightData;
	};
	static const Service::Added arena(
	    {.routes = {{"/match/uploadSquare", [](Service::Call &) { return Service::Answer(Service::Code::Done); }}}});
	Online::LogIn(game, 0);
	auto dog = AddPet(Dog);
	Layouts::Define("UIPanel/Defence", "<panel><lineup/></panel>");
	// The line doubles as the switch. Run 0 moves nothing; runs 1 and 2 put the dog on another
	// line than the one stored before, so each counts as a change.
	for (auto [line, isRefused] : {std::pair{0, false}, {1, false}, {2, true}}) {
		SCOPED_TRACE(line);
		int uploads = 0;
		bool changes = line > 0;
		// Set just before the third run, so the first two uploads get their normal answer.
		if (isRefused) Online::Do("spoil /match/uploadSquare code 500");
		LoadPanel::AddPanel("Defence");
		auto screen = LoadPanel::GetPanelTrans("Defence")->Add<Defence>();
		screen->SquareCallback = [&] { uploads++; };
		screen->InitFightData();
		if (changes) screen->Drop(dog, {1, line});
		screen->OnClickFightBtn();
		// The answer of the service needs time to arrive; before that the panels have not reached
		// their final state.
		game.Pass(0.5);
		// The refused run expects the callback too, so it tells of an attempt and not of success.
		EXPECT_EQ(uploads, int(changes));
		EXPECT_FALSE(LoadPanel::PanelIsActive("LoadingPanel"));
		EXPECT_EQ(LoadPanel::PanelIsActive("Defence"), isRefused);
		EXPECT_EQ(LoadPanel::PanelIsActive("ShowHintInfoPanel"), isRefused);
	}
	// The pet keeps its new place even though the upload was refused.
	EXPECT_EQ(dog->ProjectionDataDic["53"], "1_2");
}
