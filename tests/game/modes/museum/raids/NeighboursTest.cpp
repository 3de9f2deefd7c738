/*
 * Checks visits to other players' museums: finding them, looking at them, coming back, and keeping
 * the player's own museum unchanged. A visit replaces museumViewData, which tells whose museum is
 * on the screen, while the player's own data stays in the museum's instance. The tests therefore
 * compare the saved text from before and after a visit and ask IsAtHome where they are. Requests
 * are answered by a service that can be told to spoil an answer, and game time has to pass before
 * an answer is there.
 */
#include "engine/files/Files.h"
#include "engine/ui/Button.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/scene/MuseumScene.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/modes/ranks/Ranking.h"
#include "game/save/FileSaveData.h"
#include "service/museum/Museums.h"
#include "tables/decoration_def.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;

namespace {

/// A player whose museum is open, among the neighbours.
class Neighbours : public LoggedIn {
protected:
	void SetUp() override {
		game.Begin("curator");
		Online::LogIn(game, 100);
		Online::Do("calm");
		// The guide has to count as finished before the panel opens, and the buff panel that comes
		// up has to be skipped before the tests can tap what they need.
		TheMuseum::Instance->finishGuide2 = true;
		TheMuseum::OpenMuseumPanel();
		game.Pass(1);
		Do("tap DailyBuffSelectPanel/Skip");
	}
	// The answer arrives while the 0.2 seconds pass. If no list comes, the result stays null and
	// has a size of 0.
	static Json Recommended() {
		Json found;
		TheMuseum::GetMuseumRecommendUser([&](const Json &users) { found = users; });
		Game::Pass(0.2);
		return found;
	}
	static bool IsAtHome() { return TheMuseum::Instance->museumViewData->IsOwn(); }
};

/// Each must be one that a player could have built, and worth what it says.
TEST_F(Neighbours, EveryNeighboursMuseumCouldBeThePlayersOwn) {
	Json files = *Json::Parse(*Files::Read(SourceFolder() + "/content/service/museums.json"));
	ASSERT_EQ(files.Size(), 30u);
	auto &museum = *TheMuseum::Instance;
	// Things may stand in any area, so the areas are opened before anything is placed.
	for (int area = 1; area <= Museum::MuseumFixedObstacle::Areas; area++)
		if (!TheMuseum::IsAreaUnlocked(area)) TheMuseum::UnlockArea(area);
	for (size_t i = 0; i < files.Size(); i++) {
		SCOPED_TRACE(i);
		// The museum before has to be cleared away and the map set up anew, or its things would
		// still take up the cells.
		for (auto type : Museum::placeTypes) museum.Placed(type).clear();
		TheMuseum::InitMapData();
		size_t things = 0;
		for (auto [type, name] : {std::pair(Museum::PlaceType::Decoration, "decoration"),
		                          {Museum::PlaceType::Element, "element"},
		                          {Museum::PlaceType::ElementPet, "elementPet"}})
			for (const Json &thing : files[i][name].Elements()) {
				// An entry is the thing's ID and its cell, as "ID_x_y". One piece is put in the
				// bag first, so that Place has something to put down and can fail only for the
				// cell.
				auto parts = Split(thing.AsText(), "_");
				TheMuseum::AddProp(ItemType(type), ToInt(parts[0]), 1);
				EXPECT_TRUE(TheMuseum::Place(type, ToInt(parts[0]), {ToInt(parts[1]), ToInt(parts[2])}))
				    << thing.AsText();
				things++;
			}
		EXPECT_GT(things, 20u);
		// The showroom is filled before the score is counted, so the score is that of the finished
		// museum.
		museum.museumShowroom = {};
		ReadSaved(museum.museumShowroom, files[i]["showroom"]);
		EXPECT_FALSE(museum.museumShowroom.showcaseDic[1].empty()) << "there is something to borrow";
		EXPECT_TRUE(museum.museumViewData->PlaceShowroomDecoration());
		TheMuseum::UpdateScore();
		EXPECT_EQ(museum.score, files[i]["score"].Int());
	}
}

/// A floor and something on it in every cell.
TEST_F(Neighbours, TheyAreShownTheFullestMuseum) {
	using Grid = Museum::MuseumFixedObstacle;
	auto &museum = *TheMuseum::Instance;
	auto &things = museum.Placed(Museum::PlaceType::Decoration);
	things.clear();
	auto &rows = CSV::decoration_def::ms_table;
	size_t row = 0;
	// The cells are gone through twice, row by row: i = Columns * Rows is back at cell 0, 0. The
	// list is written directly and not through Place, so whether a thing fits does not matter.
	for (int i = 0; i < 2 * Grid::Columns * Grid::Rows; i++) {
		row = (row * 31 + 17) % size_t(rows.size()); // in no order that could be packed
		things.push_back(std::make_shared<Museum::PlacedInfo>(Museum::PlacedInfo{
		    .ID = rows.begin()[row].id(), .x = i % Grid::Columns, .y = i / Grid::Columns % Grid::Rows}));
	}
	TheMuseum::ReportData();
	game.Pass(0.2);
	// Looks at what the service has stored, so a layout that was cut short or turned down on the
	// way would show.
	Service::Change([](Service::State &state) {
		Json layout = Service::Museums::LayoutOf(state, ToInt(FileSaveData::UserID()));
		EXPECT_GT(layout["decoration"].AsText().size(), 5000u);
	});
}

TEST_F(Neighbours, AVisitLeavesThePlayersOwnMuseumAsItWas) {
	std::string before = SavedText(*TheMuseum::Instance);
	int score = TheMuseum::Instance->score;
	Do("bring MuseumPanel/Image/Areas/1/Button");
	Do("tap MuseumPanel/FunctionBtn/Right/Search");
	Do("wait 0.5");
	Do(Format("tap MuseumSearchPanel/SearchResult/Viewport/Content/{0}/ModifyButton",
	          Recommended()[0]["userID"].Int()));
	Do("wait 0.5");
	EXPECT_FALSE(IsAtHome());
	EXPECT_FALSE(IsOpen("MuseumSearchPanel"));
	EXPECT_EQ(Museum::MuseumScene::Me->node->LocalPos().y, 0) << "its middle, wherever he looked in his own";
	// The score on the screen is that of the museum visited, not the player's own.
	EXPECT_EQ(Read("MuseumPanel/FunctionBtn/Top/Score/1/Value"), AsText(TheMuseum::Instance->museumViewData->score));
	EXPECT_EQ(Read("MuseumPanel/FunctionBtn/LeftUp/Setting/Text"), "not there");
	EXPECT_EQ(Read("MuseumPanel/PlacePanel/Image/Text"), "not there");
	Do("tap MuseumPanel/FunctionBtn/RightUp/Like");
	EXPECT_EQ(Toast(), Word(3166));
	// A second like for the same museum is answered with a different message.
	Do("tap MuseumPanel/FunctionBtn/RightUp/Like");
	EXPECT_EQ(Toast(), Word(3168));
	Do("tap MuseumPanel/FunctionBtn/Export");
	Do("wait 0.3");
	EXPECT_TRUE(IsAtHome());
	EXPECT_TRUE(IsOpen("MuseumSearchPanel"));
	EXPECT_EQ(TheMuseum::Instance->score, score);
	// The like is the one thing a visit may leave behind, so it is taken out before the
	// comparison.
	TheMuseum::Instance->todayLikeUserList.clear();
	EXPECT_EQ(SavedText(*TheMuseum::Instance), before);
}

TEST_F(Neighbours, WhoComesFromElsewhereGoesBackThere) {
	LoadPanel::ClosePanel("MuseumPanel");
	int user = Recommended()[0]["userID"].Int();
	// The spoiling holds for one answer: the first visit fails, and the same call succeeds further
	// down.
	Online::Do("spoil /match/getMuseumOtherUserData_2 garbage");
	TheMuseum::Instance->isRevenge = true;
	TheMuseum::OpenMuseumPanelByOtherUser(user);
	game.Pass(0.3);
	EXPECT_FALSE(IsOpen("MuseumPanel"));
	// A failed visit has to clear the flag, as it would otherwise pass to whichever museum is
	// opened next.
	EXPECT_FALSE(TheMuseum::Instance->isRevenge) << "the next museum would be attacked for it";
	TheMuseum::OpenMuseumPanelByOtherUser(user);
	game.Pass(0.5);
	EXPECT_FALSE(IsAtHome());
	Do("tap MuseumPanel/FunctionBtn/Export");
	EXPECT_FALSE(IsOpen("MuseumPanel"));
	EXPECT_TRUE(IsAtHome());
}

/// From each screen that offers a visit, several times, and from one visit to the next.
TEST_F(Neighbours, EveryWayToAnotherMuseumLeadsBack) {
	auto &museum = *TheMuseum::Instance;
	Json others = Recommended();
	auto record = museum.museumRecord;
	record->defenseRecordList.push_back(std::make_shared<Museum::MuseumRecord::Record>());
	record->defenseRecordList[0]->userID = others[2]["userID"].Int();
	// A fresh time makes the record count as up to date, so the panel shows the entry added here
	// instead of asking for a new list.
	record->time = Museum::Now();
	// Taken after the record was prepared, so that only what the visits change would show.
	std::string before = SavedText(museum);
	const struct {
		const char *panel;
		std::vector<std::string> taps;
	} Ways[] = {
	    {"MuseumSearchPanel", {"MuseumSearchPanel/SearchResult/Viewport/Content/*/ModifyButton"}},
	    {"MuseumRankListPanel", {"[MuseumRankListPanel/Content/List/Scroll View/Viewport/Content/2/Visit]"}},
	    {"MuseumRecommendPanel", {"[MuseumRecommendPanel/Scroll View/Viewport/Content/*/Visit]"}},
	    {"MuseumRecordPanel",
	     {"MuseumRecordPanel/Tags/2", "MuseumRecordPanel/RecordList/Viewport/Content/Item/IntoButton"}},
	};
	for (auto &[panel, taps] : Ways) {
		SCOPED_TRACE(panel);
		// The names are plain character pointers, so they are compared as strings and not by
		// address.
		if (panel == std::string("MuseumRecommendPanel"))
			TheMuseum::OpenMuseumRecommendPanel();
		else if (panel == std::string("MuseumRecordPanel"))
			Do("tap MuseumPanel/FunctionBtn/Right/FightRecord");
		else
			LoadPanel::AddPanel(panel);
		Do("wait 0.5");
		// The second pass shows that the screen which came back still works.
		for (int i = 0; i < 2; i++) {
			for (const std::string &tap : taps) Do("tap " + tap);
			Do("wait 0.5");
			EXPECT_FALSE(IsAtHome());
			EXPECT_FALSE(IsOpen(panel));
			// A visit made from within a visit does not add a step: one tap on Export leads home
			// and to the first screen, not to the museum in between.
			TheMuseum::OpenMuseumPanelByOtherUser(others[5]["userID"].Int()); // as from a showroom there
			Do("wait 0.3");
			Do("tap MuseumPanel/FunctionBtn/Export");
			EXPECT_TRUE(IsAtHome());
			EXPECT_TRUE(IsOpen(panel));
		}
		LoadPanel::ClosePanel(panel);
	}
	EXPECT_EQ(SavedText(museum), before);
}

TEST_F(Neighbours, AnothersFlagsAreOnlyLookedAt) {
	Json others = Recommended();
	TheMuseum::OpenMuseumPanelByOtherUser(others[0]["userID"].Int());
	Do("wait 0.3");
	Do("tap MuseumPanel/FunctionBtn/RightUp/Flag");
	Do("see MuseumFlagPanel/Flag");
	EXPECT_EQ(Read("MuseumFlagPanel/UpgradationButton/Text"), "not there");
	EXPECT_EQ(Read("MuseumFlagPanel/SelectPattern/Text"), "not there");
}

/// Whatever the service answers, the screen stays usable.
TEST_F(Neighbours, SpoiltAnswersLeaveAWayOut) {
	Json others = Recommended();
	// Some of the requests are held back while an earlier answer is still fresh. Setting its time
	// to 0 makes sure that the service is really asked and the spoilt answer arrives.
	const std::pair<const char *, std::function<void()>> Requests[] = {
	    {"getMuseumOtherUserData_2", [=] { TheMuseum::OpenMuseumPanelByOtherUser(others[1]["userID"].Int()); }},
	    {"searchMuseumPlayer",
	     [] {
		     TheMuseum::Instance->searchPlayerTime = 0;
		     TheMuseum::SearchPlayer("nobodyhere", [](auto &) {});
	     }},
	    {"getMuseumRecord",
	     [] {
		     TheMuseum::Instance->museumRecord->time = 0;
		     TheMuseum::GetRecord(-1, [](auto &) {});
	     }},
	    {"getMuseumunTeamRequestList",
	     [] {
		     TheMuseum::Instance->museumTeamRequestInfo.time = 0;
		     TheMuseum::GetMuseumunTeamRequestList([] {});
	     }},
	    {"museumIntrusionPlayer", [=] { TheMuseum::IntrusionPlayer(others[1]["userID"].Int(), 1, {}); }},
	};
	for (auto &[route, ask] : Requests)
		for (const char *how : {"garbage", "empty", "signature", "code 500", "code 20000"}) {
			SCOPED_TRACE(Format("{0} {1}", route, how));
			Online::Do(Format("spoil /match/{0} {1}", route, how));
			ask();
			game.Pass(0.3);
			// A loading screen left standing would block all input after a failed request.
			EXPECT_FALSE(IsOpen("LoadingPanel"));
			// A failure may leave a message open, which would be in the way of the next case.
			LoadPanel::ClosePanel("SmallHintPanel");
			EXPECT_TRUE(IsAtHome());
		}
}

TEST_F(Neighbours, PlayersAreFoundByTheirNames) {
	// Does not wait out the pause between searches, so a test has to do that itself.
	auto search = [this](const std::string &name) {
		Do("type MuseumSearchPanel/InputField " + name);
		Do("tap MuseumSearchPanel/SearchButton");
		Do("wait 0.2");
	};
	Do("tap MuseumPanel/FunctionBtn/Right/Search");
	Do("wait 0.3");
	Json other = Recommended()[3];
	std::string name = other["nickName"].AsText();
	// This name is refused without starting the pause, as the search right after it goes through.
	Do("type MuseumSearchPanel/InputField abc");
	Do("tap MuseumSearchPanel/SearchButton");
	EXPECT_EQ(Toast(), Word(3409));
	search(name);
	EXPECT_EQ(Read(Format("MuseumSearchPanel/SearchResult/Viewport/Content/{0}/Name", other["userID"].Int())), name);
	search("nobodyhere");
	EXPECT_EQ(Toast(), Word(3391)) << "five seconds between two searches";
	// The waiting also lets the toast go, so that an empty one further down means that nothing new
	// was said.
	Do("wait 5");
	EXPECT_EQ(Toast(), "");
	search(name);
	EXPECT_EQ(Toast(), "") << "what was found is known";
	// Goes through at once, because a search answered from what is known does not start the pause
	// either.
	search("nobodyhere");
	EXPECT_EQ(Toast(), Word(3460));
}

TEST_F(Neighbours, AListOfNobodyIsAskedForAgain) {
	// Drops the list kept so far, so that the service has to be asked. The empty result of the
	// failure must not be kept in its place, or the second call would find nobody again.
	TheMuseum::Instance->recommendMuseumUser = {};
	Online::Do("spoil /match/getRecommendMuseumData code 500");
	EXPECT_EQ(Recommended().Size(), 0u);
	EXPECT_EQ(Recommended().Size(), 10u);
}

/// The rank lists can be read before any game has begun.
TEST(NeighboursFromTheTitle, AreOnlyLookedAt) {
	Game game;
	Online::LogIn(game, 100);
	TheMuseum::GetMuseumRecommendUser(
	    [](const Json &users) { TheMuseum::OpenMuseumPanelByOtherUser(users[0]["userID"].Int()); });
	// One second covers both requests, the list and then the visit that its answer starts.
	game.Pass(1);
	ASSERT_TRUE(LoadPanel::PanelIsActive("MuseumPanel"));
	NodeRef buttons = LoadPanel::GetPanelTrans("MuseumPanel")->At("FunctionBtn");
	// Without a game begun there is no team to send, so the buttons for fighting are hidden.
	for (const char *button : {"Right/Fight", "Left/FightFormation"}) EXPECT_FALSE(buttons->At(button)->Visible());
	// There is no museum of his own to return to here, so Export just closes the panel.
	buttons->Find<Button>("Export")->click();
	game.Pass(0.1);
	EXPECT_FALSE(LoadPanel::PanelIsActive("MuseumPanel"));
}

} // namespace
