/*
 * Looks at what surrounds the raids, in Chinese and in English: records, lists, rewards, machines,
 * teams and the museum itself. SetUp fetches the other players and gives them the longest name,
 * and Record and Filled make the raids against them that the panels then show. Most panels go
 * through Look; the parts of the team panel and the museums are opened by hand, searched for
 * blemishes and photographed. Much of it writes into the museum's Instance, so the data must be
 * there before the panel that reads it.
 */
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/modes/museum/machines/MuseumResourceMachinePanel.h"
#include "game/modes/museum/raids/ranks/MuseumRankRewardPanel.h"
#include "game/modes/museum/raids/records/MuseumRecordPanel.h"
#include "game/modes/museum/raids/teams/MuseumTeamRewardPanel.h"
#include "game/modes/museum/raids/visits/MuseumRecommendPanel.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "tests/game/net/LoggedIn.h"
#include "tests/game/ui/Looks.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;

namespace {

/// As long as a player's can be.
const char *LongestName(int language) {
	// Sixteen characters in either language.
	return language == 0 ? "灯塔底下养了三只猫的退休老船长们" : "LighthouseKeeper";
}

// The player at home in his museum, with the others known by name but not visited. The parameter
// is the language, 0 or 2, and also ends the names of the pictures.
class RaidsLooks : public LoggedIn, public testing::WithParamInterface<int> {
protected:
	Json others;

	void SetUp() override {
		game.Begin("curator");
		UseScreen(1024, 768, GetParam());
		Online::LogIn(game, 100);
		Online::Do("calm");
		// Set before the museum is prepared, so that the guide doesn't step into the pictures.
		TheMuseum::Instance->finishGuide2 = true;
		TheMuseum::Prepare([] {});
		game.Pass(0.3);
		TheMuseum::GetMuseumRecommendUser([this](const Json &users) {
			// Built anew from copies, which leaves the service's answer as it is.
			others = Json::Array();
			for (const Json &user : users.Elements()) others.Add(Json(user).Set("nickName", LongestName(GetParam())));
		});
		game.Pass(0.2);
	}
	void Look(std::initializer_list<Exhibit> exhibits) {
		for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("raids-{0}-{1}", exhibit.name, GetParam()));
	}
	/// A record as the service writes it, against one of the others.
	Json Record(int number, int star, int type = 0) {
		// The times lie eight hours back and 50 minutes more for each number, so number 2 was
		// raided 9 hours and 40 minutes ago. That also keeps them apart, as revenges are told by
		// their time. The plunder grows with the stars: 9 stars make 180 of both kinds.
		Json record = Json::Object()
		                  .Set("userID", others[number]["userID"])
		                  .Set("nickName", others[number]["nickName"])
		                  .Set("star", star)
		                  .Set("time", int64_t(Clock::Date() - 28800) * 1000 - number * 3000000)
		                  .Set("plunderInfo", Json::Object().Set("1_1", star * 20).Set("2_1", star * 20))
		                  .Set("rewardMultiple", 1.5);
		// Type 0 is a raid made alone and has no partner. The others name the tenth player as one,
		// so the list must be that long.
		if (!type) return record;
		return record.Set("type", type)
		    .Set("teammateUserID", others[9]["userID"])
		    .Set("teammateNickName", others[9]["nickName"])
		    .Set("rewardPercent", 40)
		    .Set("intrusionIntegral", 8);
	}
	// Works on the museum's own record, not on a copy, so panels that are given nothing find it
	// too. The stars are 0, 3, 6 and 9.
	std::shared_ptr<Museum::MuseumRecord> Filled() {
		auto record = TheMuseum::Instance->museumRecord;
		for (int i = 0; i < 4; i++) {
			record->AddIntrusionRecord(Record(i, i * 3));
			record->defenseRecordList.push_back(std::make_shared<Museum::MuseumRecord::Record>());
			record->defenseRecordList.back()->Init(Record(i, i * 3));
			// The first would have type 0 and so no partner. That leaves three team records, of
			// types 1 to 3.
			if (i) record->AddTeamRecord(Record(i, i * 3, i));
		}
		// Marks the second defence as avenged already, so that the list shows both kinds.
		TheMuseum::Instance->revengeList = {record->defenseRecordList[1]->time};
		return record;
	}
};
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, RaidsLooks, testing::Values(0, 2));

TEST_P(RaidsLooks, OfWhatLeadsToOthers) {
	auto record = Filled();
	// The record and the tab are captured by value, as the step runs after this function has
	// returned.
	auto showRecords = [=, this](int tag) {
		return [=, this] {
			Museum::MuseumRecordPanel::Me->Init(record);
			Do(Format("tap MuseumRecordPanel/Tags/{0}", tag));
		};
	};
	Look({
	    {"MuseumSearchPanel", "search", [] {}},
	    {"MuseumRecommendPanel", "recommended", [this] { Museum::MuseumRecommendPanel::Me->Init(others); }},
	    {"MuseumRecordPanel", "records", showRecords(1)},
	    {"MuseumRecordPanel", "suffered", showRecords(2)},
	    {"MuseumRecordPanel", "teams", showRecords(3)},
	    {"MuseumRankListPanel", "ranks", [] {}},
	    {"MuseumRankListPanel", "ranks-of-raids", [this] { Do("tap MuseumRankListPanel/Content/Tag/2"); }},
	    {"MuseumRankListRewardPanel", "goals", [] {}},
	    {"MuseumRankRewardPanel", "rewards",
	     [] {
		     Museum::MuseumRankRewardPanel::Me->Init(
		         {{305, 3, 640, RankLists::RewardOf(305, 3)}, {308, 12, 40, RankLists::RewardOf(308, 5)}});
	     }},
	    {"MuseumTeamRewardPanel", "share",
	     [=] {
		     // The same record twice, to have more than one on the panel.
		     Museum::MuseumTeamRewardPanel::Me->Init({record->teamRecordList[2], record->teamRecordList[2]});
		     // Closed so that it doesn't cover the panel to be looked at.
		     LoadPanel::ClosePanel("ShowRewardPanel");
	     }},
	});
}

TEST_P(RaidsLooks, OfMachines) {
	using Panel = Museum::MuseumResourceMachinePanel;
	Look({
	    {"MuseumResourceMachinePanel", "machines", [] { Panel::Me->Init(Panel::Full); }},
	    {"MuseumResourceMachinePanel", "how-full", [] { Panel::Me->Init(Panel::Overview); }},
	});
}

TEST_P(RaidsLooks, OfTeams) {
	// The invitations must have arrived before the panel opens, or there would be none to see.
	TheMuseum::GetMuseumunTeamRequestList([] {});
	game.Pass(0.3);
	Look({{"MuseumTeamPanel", "invitations", [] {}}});

	LoadPanel::AddPanel("MuseumTeamPanel");
	NodeRef panel = LoadPanel::GetPanelTrans("MuseumTeamPanel");
	// Opens a part of the panel by its button, looks at it and hides it again, so that it doesn't
	// cover the button of the next.
	auto lookWithin = [&](const char *part, const std::string &button) {
		Do("wait 1");
		Do(Format("tap [MuseumTeamPanel/{0}]", button));
		EXPECT_THAT(Blemishes(panel->At(part)), testing::IsEmpty());
		TakePicture(Format("raids-{0}-{1}", part, GetParam()));
		panel->At(part)->Show(false);
	};
	lookWithin("TeamHintPanel", "Scroll View/Viewport/Content/*/Button");
	lookWithin("LaunchRequestPanel", "LaunchRequestButton");
	auto &team = TheMuseum::Instance->museumTeamInfo;
	// Filled in after the first two parts, which belong to a player without a team. The team is
	// eight hours old.
	team.hasTeam = true;
	team.identity = Museum::MuseumTeamInfo::Leader;
	team.teammateNickName = others[9]["nickName"].AsText();
	team.teamTime = int64_t(Clock::Date() - 28800) * 1000;
	lookWithin("TeamInfoPanel", "MyTeamButton");
}

TEST_P(RaidsLooks, OfOnesOwnAndAnothersMuseum) {
	Open<Museum::MuseumPanel>();
	game.Pass(1);
	// Without a check whether it is open: at home the choice of luck is expected to come up.
	Do("tap DailyBuffSelectPanel/Skip");
	EXPECT_THAT(Blemishes(Museum::MuseumPanel::Me->node->At("FunctionBtn")), testing::IsEmpty());
	TakePicture(Format("raids-home-{0}", GetParam()));
	// One from the start, one from the middle and one from the end of the list, so that museums of
	// different strength are seen.
	for (int i : {0, 4, 9}) {
		TheMuseum::OpenMuseumPanelByOtherUser(others[i]["userID"].Int());
		game.Pass(1);
		EXPECT_THAT(Misprints(Museum::MuseumPanel::Me->node->At("Image")), testing::IsEmpty());
		EXPECT_THAT(Blemishes(Museum::MuseumPanel::Me->node->At("FunctionBtn")), testing::IsEmpty());
		TakePicture(Format("raids-visit-{0}-{1}", i, GetParam()));
	}
}

} // namespace
