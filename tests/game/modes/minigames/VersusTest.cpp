/*
 * Plays online matches against a rival of the test service and compares the client's board with
 * the one the service has stored. BeginMatch opens the panel and searches, PlayAtRandom or single
 * taps make moves, and ExpectTheSame then holds both boards against each other. Other tests spoil
 * answers or push events to see how the panel takes them. The last test needs no panel: it feeds a
 * match written as JSON straight to the model and applies moves to it.
 */
#include "game/modes/minigames/CardShow.h"
#include "game/modes/minigames/versus/ThreeConsumerOnlinePanel.h"
#include "service/core/State.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

using namespace ThreeConsumerGames;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using State = ThreeConsumerOnlinePanel::MatchState;

std::vector<int> IDsOf(const Cards &cards) {
	std::vector<int> ids;
	for (auto &card : cards) ids.push_back(card->ID);
	return ids;
}

/// The player against a rival of the service, by taps.
class Versus : public LoggedIn {
protected:
	const std::string Panel = "ThreeConsumerOnlinePanel/";

	// This and Match reach through the open panel, so they can be used only between its opening
	// and its closing.
	static State Now() { return ThreeConsumerOnlinePanel::Me->GetState(); }
	static ThreeConsumerOnline &Match() { return *ThreeConsumerOnlinePanel::Me->GetMatch(); }
	void BeginMatch() {
		Open<ThreeConsumerOnlinePanel>();
		game.Pass(0.3);
		Do("tap " + Panel + "Match/MatchButton");
		Do("until " + Panel + "Content 5");
	}
	/// As the service keeps it.
	static Json Kept() {
		// Text that cannot be parsed, as when no match is stored, becomes a null value. Tests take
		// that as the sign that the match is over.
		Json match;
		Service::Change([&](Service::State &state) {
			match = Json::Parse(state.store.Value("SELECT match FROM tile_matches").Text()).value_or(Json());
		});
		return match;
	}
	// Call this once the answers are in, as after the pass at the end of PlayAtRandom, since a
	// move under way would be known to one side only. An entry holds the card's id at 1, its face
	// at 2, whether it is used at 5 and whether it is out at 7. A card the client does not know
	// ends the comparison at once.
	static void ExpectTheSame() {
		Json kept = Kept();
		for (const Json &entry : kept["cards"].Elements()) {
			auto card = Match().PileOfCards.GetCardByID(entry[1].Int());
			ASSERT_TRUE(card);
			EXPECT_EQ(card->CardID, entry[2].Int()) << card->ID;
			EXPECT_EQ(card->IsUse, entry[5].Int() != 0) << card->ID;
			EXPECT_EQ(card->IsOut, entry[7].Bool()) << card->ID;
		}
		for (auto &user : Match().users) {
			const Json &side = kept[user->isSelf ? "player" : "rival"];
			EXPECT_EQ(user->score, side["score"].Int());
			// Rack and set-aside cards are compared as lists, so the order counts too and not just
			// which cards are there.
			for (auto [cards, ids] : {std::pair(&user->cardList, &side["slot"]), {&user->moveOutCard, &side["out"]}}) {
				std::vector<int> there;
				for (const Json &id : ids->Elements()) there.push_back(id.Int());
				EXPECT_EQ(IDsOf(*cards), there);
			}
		}
	}
	void TapCard(const Card &card) {
		// A card without a visible box gets no tap, and the move passes without effect.
		for (auto &view : Canvas::Node()->At(Panel + "Content")->All<CardShow>())
			if (view->GetCard() == card && view->node->At("Box")->Visible()) {
				std::string path = view->node->Path();
				return void(hand.Do("tap " + path.substr(path.find("Three")) + "/Box"));
			}
	}
	void PlayAtRandom(int moves) {
		for (; moves > 0 && Now() == State::InGame; moves--) {
			Cards all = Match().PileOfCards.All();
			// The draw goes from 0 to 11, so 3 of 12 moves, a quarter, try a tool. The others pick
			// any card of the pile, even one that is covered or gone, so refused moves are tried
			// as well.
			if (int tool = Random::Range(0, 12); tool >= 1 && tool <= 3)
				Do(Format("tap {0}Content/FunctionBtn/{1}", Panel, tool));
			else
				TapCard(all[Random::Range(0, int(all.size()))]);
		}
		game.Pass(0.2);
	}
};

TEST_F(Versus, WhateverBothDoTheGameKnowsTheServicesBoard) {
	for (int seed = 1; seed <= 4; seed++) {
		Random::Seed(seed);
		BeginMatch();
		PlayAtRandom(40);
		ExpectTheSame();
		// Each quirk spoils an answer of the match service, and six more moves follow it. The
		// client has to come through them and still be able to leave the match properly.
		for (const char *quirk : {"code 16002", "lost", "garbage", "empty", "late 1"}) {
			Online::Do(std::string("spoil match.matchHandler.allRequest ") + quirk);
			PlayAtRandom(6);
		}
		game.Pass(26); // a lost answer is asked for three times
		Do("tap " + Panel + "Content/Ret");
		game.Pass(0.2);
		EXPECT_TRUE(Kept().IsNull()) << "the match is over";
	}
}

TEST_F(Versus, AToolWhoseAnswerIsLostIsUsedOnce) {
	BeginMatch();
	Online::Do("spoil match.matchHandler.allRequest lost");
	Do("tap " + Panel + "Content/FunctionBtn/1");
	game.Pass(12);
	// The request is repeated when its answer fails to come. Were the repetition counted as a
	// second use, 1 would be left instead of 2, on the service or in the client.
	EXPECT_EQ(Kept()["player"]["props"]["1"].Int(), 2);
	EXPECT_EQ(Match().self->GetFunctionTimes(1), 2);
}

TEST_F(Versus, AMatchOutlivesAKillAndTheRivalWaitsForThePlayer) {
	BeginMatch();
	Random::Seed(5);
	PlayAtRandom(20);
	game.Restart();
	SetUp();
	// An hour goes by and then the panel stands open for 20 seconds, yet the cards stay as they
	// were: the rival makes no move until the player has tapped to continue.
	Later(3600);
	Json before = Kept();
	Open<ThreeConsumerOnlinePanel>();
	game.Pass(20);
	EXPECT_EQ(Kept()["cards"], before["cards"]);
	Do("tap " + Panel + "ContinieGame/TrueBtn");
	game.Pass(0.2);
	ExpectTheSame();
	// Cards in the rack and score are added up, so that the rival's move shows whether it brought
	// him a card or points.
	int taken = int(Match().users[1]->cardList.size()) + Match().users[1]->score;
	game.Pass(4.5);
	EXPECT_NE(int(Match().users[1]->cardList.size()) + Match().users[1]->score, taken) << "he plays on";
	ExpectTheSame();
}

TEST_F(Versus, ThePlayerHearsWhenHisRivalGoesAndComes) {
	BeginMatch();
	auto &users = Match().users;
	auto rival = *std::ranges::find(users, false, &ThreeConsumerUser::isSelf);
	for (auto [event, text] : {std::pair{103, 8204}, {104, 8205}}) {
		Online::Do(Format(R"(push onEvent {"eventType": {0}, "from": {1}})", event, rival->userID));
		game.Pass(0.2);
		EXPECT_EQ(Toast(), Format(Word(text), rival->nickName));
	}
}

TEST_F(Versus, ASearchCanBeCancelledAndFailsWithAWord) {
	Open<ThreeConsumerOnlinePanel>();
	game.Pass(0.3);
	Do("tap " + Panel + "Match/MatchButton");
	EXPECT_THAT(Read(Panel + "Match/Matching/Text"), testing::StartsWith(Word(8200)));
	// The same button that began the search ends it, and the service must not have made a match in
	// the meantime.
	Do("tap " + Panel + "Match/MatchButton");
	game.Pass(5);
	EXPECT_EQ(Now(), State::Await);
	EXPECT_TRUE(Kept().IsNull());

	Online::Do("spoil match.matchHandler.allRequest code 20000");
	Do("tap " + Panel + "Match/MatchButton");
	// The search lasts about a minute: after 58 seconds it still runs, after 58 + 4 = 62 it has
	// given up.
	game.Pass(58);
	EXPECT_EQ(Now(), State::Matching);
	game.Pass(4);
	EXPECT_EQ(Now(), State::Await) << "nobody has come for a minute";
	EXPECT_EQ(Read(Panel + "Match/MatchButton/Text"), Word(2158));

	Do("tap " + Panel + "Match/MatchButton");
	Online::Do(R"(push onStart {"type": 1, "id": 5, "scene": "{}"})");
	game.Pass(0.2);
	EXPECT_EQ(Now(), State::Await) << "what cannot be read is no match";
	// This event speaks of a move while there is no match. It must pass without harm, so that the
	// next one is still heard.
	Online::Do(R"(push onEvent {"eventType": 100, "from": 1, "data": {"put": [1]}})");
	game.Pass(0.2);
	Online::Do(R"(push onEvent {"eventType": 153})");
	game.Pass(0.2);
	EXPECT_EQ(Read(Panel + "Maintain/Desc"), Word(8215));
	Do("tap " + Panel + "Maintain/TrueBtn");
	EXPECT_FALSE(IsOpen("ThreeConsumerOnlinePanel"));
}

// The model alone

std::string Board(const char *online = "true") {
	// Builds the text of a match with five cards and two users. The id is written as a string, one
	// user's cards as a list and the other's as the string "[]", and the second online mark as
	// "True", so that reading has to cope with these forms. The argument replaces the first user's
	// online mark and can make the text unacceptable.
	auto card = [](int layer, int id, int x, int face, int out = 0) {
		return Format(R"({"a": {0}, "b": "{1}", "c": {2}, "d": 0, "e": {3}, "j": 1, "f": 1, "g": 0, "h": 0, "i": {4}})",
		              layer, id, x, face, out);
	};
	std::string user = R"({"userID": {0}, "nickName": "x", "score": 0, "cardList": {1}, "moveOutCard": [],
		"prop": {"1": 2, "x": 1}, "slotMaxNum": 7, "online": {2}})";
	std::string faces[] = {"712001", "712002"};
	return Format(R"({"type": 1, "id": "7", "time": 0.5, "state": 1, "scene": {"level": 101,
		"pileOfCards": {"1": [{0}, {1}, {2}, {3}], "3": [{4}]}, "users": [{5}, {6}]}})",
	              card(1, 1, 0, 712001), card(1, 2, 100, 712002), card(1, 3, 200, 712001), card(1, 4, 300, 712001),
	              card(3, 9, 40, 6), Format(user, 5, "[2, 77, \"odd\"]", online),
	              Format(user, 8, "\"[]\"", R"("True")"));
}

TEST_F(Versus, TheModelRepeatsWhatItIsTold) {
	// The reader is user 8, second in the list of users, and yet his number is 0.
	auto match = ThreeConsumerOnline::GetMatchDataByJson("8", *Json::Parse(Board()));
	ASSERT_TRUE(match);
	EXPECT_EQ(match->self->number, 0);
	EXPECT_THAT(IDsOf(match->users[0]->cardList), ElementsAre(2)) << "ids that are not there are passed over";
	EXPECT_FALSE(match->PileOfCards.GetCardByID(1)->IsCanLook) << "the higher layer lies over it";
	auto &self = *match->self;
	// Card 9 carries face 6. Instead of entering the rack it widens it from 7 places to 8.
	match->PutInSlot(self, {9});
	EXPECT_EQ(self.slotMaxNum, 8);
	EXPECT_THAT(self.cardList, IsEmpty()) << "this card is the room itself";
	match->PutInSlot(self, {1, 2, 3, 4});
	// Cards 1, 3 and 4 share a face and are kept side by side, ahead of card 2, which came in
	// second. Three of a kind stay in the rack here: putting in does not remove them by itself.
	EXPECT_THAT(IDsOf(self.cardList), ElementsAre(3, 4, 1, 2));
	// No card has the id -1, so it is passed over, while card 3 goes back to the board. Only after
	// CheckCardIsLook is it known again which cards lie free.
	match->MoveSlotCard(self, {-1, 3});
	match->CheckCardIsLook();
	EXPECT_TRUE(match->IsCanPickUp(match->PileOfCards.GetCardByID(3)));
	match->Shuffle(self, *Json::Parse(R"({"1": [{"a": 3, "b": 712002, "g": 0}]})"), -1);
	EXPECT_EQ(match->PileOfCards.GetCardByID(3)->CardID, 712002);
	EXPECT_FALSE(match->IsCanUsePropBtn(3)) << "a shuffle ends what can be taken back";

	EXPECT_FALSE(ThreeConsumerOnline::GetMatchDataByJson("8", *Json::Parse(Board("1"))));
	EXPECT_FALSE(ThreeConsumerOnline::GetMatchDataByJson("9", *Json::Parse(Board()))) << "he has no part in it";
}

} // namespace
