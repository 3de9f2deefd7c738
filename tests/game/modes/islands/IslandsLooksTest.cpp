/*
 * Takes pictures of the island screens in two languages, with contents prepared so that rows,
 * queues and results of several kinds are visible. SetUp logs in a veteran and loads the map once,
 * since the screens draw on the islands and player data held by the shared IslandsPlunder
 * instance. Rivals and queues are made at the service and then fetched, while records, news and
 * the settlement's answer are put straight into the client. Look passes a list of panels, each
 * with its preparing step, on to LookAt.
 */
#include "game/app/text/TimeFormat.h"
#include "game/modes/islands/IslandYield.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/fight/IslandsPlunderSettlePanel.h"
#include "game/modes/islands/fight/IslandsPlunderSquarePanel.h"
#include "game/modes/islands/map/IslandsInfoPanel.h"
#include "game/modes/islands/map/IslandsPlunderAddTimesPanel.h"
#include "game/modes/islands/map/IslandsPlunderCandidatePanel.h"
#include "game/modes/islands/map/IslandsPlunderMapPanel.h"
#include "game/modes/islands/map/IslandsShare.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "service/islands/IslandWaters.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/ui/Veteran.h"

namespace IslandsPlunder {

// The parameter is the language, 0 for Chinese and 2 for English.
class IslandLooks : public PlayingTest, public testing::WithParamInterface<int> {
protected:
	void SetUp() override {
		game.Begin("islander");
		Online::LogIn(game, 100);
		UseScreen(1024, 768, GetParam());
		BecomeVeteran();
		PlayerData::Me->explorationSchedule->OpenFunctionList.clear(); // else luck for the day is offered
		State().islandsPlunderGuide = State().isElimimateGuide = true;
		State().ChannelShowDay = TimeFormat::GetNowDay();
		// This has to be done before the tests, as State().Find gives islands from the map that
		// was loaded here.
		Online::Await([](auto done) { State().GetAllInfo(0, 0, done); });
	}
	static IslandsPlunder &State() { return *IslandsPlunder::Instance; }
	// The language is part of the picture's name, as in islands-map-0 and islands-map-2, so
	// neither run overwrites the pictures of the other.
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("islands-{0}-{1}", exhibit.name, GetParam()));
	}
	/// A rival's, with a queue in which the player stands, as it is at the service.
	static std::shared_ptr<Island> Coveted(int id) {
		Service::Change([&](Service::State &state) {
			Service::IslandWaters waters(state, 0);
			auto &island = *waters.Find(id);
			waters.Raid(island);
			// This makes the entries 1001, 1004 and 1098. The last one differs from the others in
			// its flag and has 0 where they have 11 and 14.
			for (int number : {1, 4, 98})
				island.queue.push_back({1000 + number, number > 4, number > 4 ? 0 : 10 + number, 5000 + number});
			// The changes are made on the waters loaded above and are written back here, so this
			// has to come after the raid and the queue.
			waters.Keep();
		});
		// The client still has the island as it was at login and has to fetch it again before Find
		// can return it with its holder and queue.
		Online::Await([=](auto done) { State().GetIslandInfo(id, 0, 0, 1, done, true); });
		return State().Find(id);
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, IslandLooks, testing::Values(0, 2));

TEST_P(IslandLooks, OfItsScreens) {
	using Record = IslandsPlunderRecord;
	// The lambdas below copy this shared pointer, so each panel is given the same prepared island.
	auto coveted = Coveted(12);
	std::string name = GetParam() ? "Edda's Pen Pal" : "艾妲的笔友";
	// Five stays that differ in the candidate's role, -1 standing for none given. Roles below 2
	// have no extra drop, the others have drop 0, and the dates lie 5000 seconds apart so that the
	// order is fixed.
	for (int role : {-1, 1, 2, 3, 4})
		State().AddRecord({.date = 1772413200 + role * 5000,
		                   .recordType = Record::Stay,
		                   .islandID = 9,
		                   .occupyTime = 125,
		                   .userID = 7,
		                   .nickname = name,
		                   .loss = 60,
		                   .otherDrop = role < 2 ? -1 : 0,
		                   .candidate = role});
	// Three kinds with both results make six more records. A loss is entered just for result 1.
	for (int type : {2, 3, 4})
		for (int result : {1, 2})
			State().AddRecord({.date = 1772400000 + type * 9000,
			                   .recordType = type,
			                   .islandID = 11,
			                   .userID = 7,
			                   .nickname = name,
			                   .result = result,
			                   .loss = result == 1 ? 90 : 0,
			                   .otherDrop = -1});
	// An entry names the panel, the picture and what to do with the open panel before the picture
	// is taken. Panels that fill themselves have an empty step.
	Look({
	    {"IslandsPlunderMapPanel", "map", [] {}, 1},
	    {"IslandsInfoPanel", "island", [=] { IslandsInfoPanel::Me->Init(coveted); }},
	    {"IslandsInfoPanel", "free", [] { IslandsInfoPanel::Me->Init(State().Find(1)); }},
	    {"IslandsPlunderCandidatePanel", "queue", [=] { IslandsPlunderCandidatePanel::Me->Init(coveted); }},
	    {"IslandsPlunderAddTimesPanel", "tries", [] { IslandsPlunderAddTimesPanel::Me->Init_AddDayFightTimes(); }},
	    {"IslandsPlunderAddTimesPanel", "places", [] { IslandsPlunderAddTimesPanel::Me->Init_OccupyLimit(); }},
	    {"IslandsPlunderSerchPanel", "search", [] {}},
	    {"IslandsPlunderChannelPanel", "waters", [] {}},
	    {"IslandsPlunderGuidePanel", "guide", [] {}},
	    {"IslandsPlunderRecordPanel", "records", [] {}},
	    {"IslandsPlunderExchangePanel", "shop", [] {}},
	    {"IslandsPlunderRankListPanel", "ranking", [] {}, 1},
	    {"IslandsPlunderSquarePanel", "line-up",
	     [=] { IslandsPlunderSquarePanel::Me->Init(coveted, ChallengeType::Attack); }},
	});
	for (const char *screen : {"won", "lost"})
		Look({{"IslandsPlunderSettlePanel", screen, [=] {
			       bool isWon = std::string_view(screen) == "won";
			       // The settlement gets no island through Init, so the one fought for is set here
			       // first.
			       State().currentFightIsland = coveted;
			       Shared<Json> answer(Json::Object().Set("code", 10000).Set("harvest", 240));
			       IslandsPlunderSettlePanel::Me->Init(isWon ? 1 : 2, nullptr, answer, ChallengeType::Attack);
		       }}});
	// Two reports are shown: one with goods gained and nothing lost, and one with a yield of 60
	// minutes kept and 40 lost.
	State().news = {
	    {"在鲸背的驻守结束了，队伍满载而归。", IslandYield::Goods(9, 240), {}},
	    {"鲸背被艾妲的笔友抢走了，你的队伍带着收获回来了。", IslandYield::Goods(9, 60), IslandYield::Goods(9, 40)}};
	// The two messages above are written in Chinese, so this picture is left out for English.
	if (GetParam() == 0) Look({{"IncomeAndRecord", "report", [] {}}});
	IslandsShare::Show();
	// What is shared is not a panel from the list, so the wait and the picture that Look would see
	// to are done by hand.
	game.Pass(0.5);
	TakePicture(Format("islands-share-{0}", GetParam()));
}

TEST_P(IslandLooks, OfTheSpecialWaters) {
	// The channel is set before the request, so that the map opened below shows the same waters as
	// the answer that was loaded.
	State().channelID = 1000;
	Online::Await([](auto done) { State().GetAllInfo(1, 1000, done); });
	Look({{"IslandsPlunderMapPanel", "special", [this] {
		       game.Pass(1);
		       Do("tap IslandsPlunderMapPanel/Menu/Pet");
	       }}});
}

} // namespace IslandsPlunder
