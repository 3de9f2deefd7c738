/*
 * Plays the mail box as a player meets it, against the service of the tests. Letters go straight
 * into the service's store, are listed and claimed by taps on the mail screen, and are judged by
 * diamonds, backpack, pets and the red point. Putting a letter in tells the game nothing: it is
 * found by the first opening after a login, by LookAgain or by opening an empty box. The expected
 * numbers rest on the letters that are there before a test sends its own.
 */
#include "service/mail/Mail.h"
#include "game/items/BackpackModule.h"
#include "game/items/ItemLimits.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/mail/MailPanel.h"
#include "game/net/requests/Unsettled.h"
#include "game/units/Pet.h"
#include "tables/local_mail.h"
#include "tables/pet_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/NewGame.h"

using namespace MailSystem;

namespace {

// At the start the box holds two letters in this order: the game's own, then the service's welcome
// with 300 diamonds, which turns the 100 of the login into 400. What a test sends is listed after
// them. At the title, without a game, the first of the two is missing.
class NetMail : public LoggedInGame {
protected:
	static constexpr const char *List = "MailPanel/Scroll View/Viewport/Content/";

	static void Send(const char *items) {
		Service::Change([&](Service::State &state) {
			Service::Mail::Send(state, ToInt(Login().userID), "parcel", Json::Parse(items).value());
		});
	}
	// Closing first makes the screen build its list anew, and the frames in between let the answer
	// of the service arrive.
	int OpenBox() {
		LoadPanel::ClosePanel("MailPanel");
		game.Pass(0.1);
		Open<MailPanel>();
		game.Pass(0.1);
		return Listed();
	}
	static int Listed() { return int(Canvas::Node()->At("MailPanel/Scroll View/Viewport/Content")->Children().size()); }
	// Numbers count from 1 and close up when a letter leaves. A loop can therefore claim 1 until
	// the box is empty, while fixed numbers have to be claimed from the highest down.
	void Receive(int number) {
		Do(Format("tap [{0}{1}]", List, number));
		Do("tap MailPanel/Right/ReceiveBtn");
		Do("tap SmallHintPanel/True");
	}
};

TEST_F(NetMail, ItemsAreKeptWithinTheirBounds) {
	auto read = [](const char *items) {
		return Mail::Read(Json::Object().Set("id", 1).Set("desc", "").Set("date", "0").Set("propInfo", items));
	};
	auto mail = read(
	    R"([{"type": 103, "id": 11001, "count": 2, "lv": 250, "awake": 9, "grow": 1e9}, {"type": "200", "id": 200, "count": 3},
		{"type": 604, "id": 1, "count": 1, "star": 7, "advance": 6, "lv": 3}, {"type": 604, "id": 1, "count": 1, "star": 2, "advance": 1, "lv": 35},
		{"type": 501, "id": 1, "count": 0}])");
	// Five items go in and five come out, but not the same: the pet with count 2 becomes two
	// entries of one each, and the item with count 0 is dropped.
	ASSERT_EQ(mail.value().propInfo.size(), 5u);
	const MailProp &pet = mail->propInfo[1];
	// Level 250 is cut to 180, awake 9 to 5, and the growth to the limit in the pet's own row.
	EXPECT_EQ(std::tuple(pet.count, pet.lv, pet.awake, pet.grow),
	          std::tuple(1, 180, 5, float(CSV::pet_def::Get(11001)->grow_limit())));
	EXPECT_EQ(mail->propInfo[2].count, 3);
	// The level has to fit the advance: 3 is raised to 50 at advance 5, and below, 35 is lowered
	// to 20 at advance 1.
	EXPECT_EQ(mail->propInfo[3].ToJsonObject().Write(),
	          R"({"type":604,"id":1,"count":1,"advance":5,"lv":50,"star":5})");
	EXPECT_EQ(mail->propInfo[4].lv, 20);
	// One item without id and count makes the whole letter unreadable.
	EXPECT_FALSE(read(R"([{"type": 1}])"));
}

TEST_F(NetMail, LettersOfTheGameKeepTheirDates) {
	// It is 2 March here. Letter 3 has not begun and letter 4 ends as this day begins, so neither
	// is listed. 30 February does not hold letter 2 back.
	OnlyRows letters(CSV::local_mail::ms_table, R"([{"id": 2, "start_time": [2026, 2, 30], "end_time": [2026, 3, 3]},
		{"id": 3, "start_time": [2026, 3, 3]}, {"id": 4, "end_time": [2026, 3, 2]}, {"id": 5, "end_time": [2021, 5, 1]}])");
	// The game is loaded twice in a row, since a second loading must not add the same letters
	// again.
	Kill();
	Continue();
	EXPECT_EQ(OpenBox(), 3) << "2 and 5, once each, and the welcome";
	Do("later 1d");
	game.Pass(3);
	EXPECT_EQ(Listed(), 2);
}

TEST_F(NetMail, WhatComesAfterTheLoginIsFoundWithoutAnotherLogin) {
	for (int left = OpenBox(); left > 0; left--) Receive(1);
	LoadPanel::ClosePanel("MailPanel");
	EXPECT_FALSE(MailBoxSystem::IsShowRedPoint());
	Send(R"([{"type": 1, "id": 10002, "count": 1}])");
	MailBoxSystem::LookAgain();
	game.Pass(1);
	EXPECT_TRUE(MailBoxSystem::IsShowRedPoint());
	EXPECT_EQ(OpenBox(), 1);

	Receive(1);
	// LookAgain is left out on purpose this time.
	Send(R"([{"type": 1, "id": 10002, "count": 1}])");
	EXPECT_EQ(OpenBox(), 1) << "an empty box looks by itself";
}

TEST_F(NetMail, WhatIsReceivedSurvivesAKill) {
	Send(
	    R"([{"type": 103, "id": 11001, "count": 1, "lv": 7}, {"type": 501, "id": 1, "count": 1, "lv": 2, "advance": 1}])");
	Kill();
	// Counted only after the restart, because that loads the pets from the save.
	size_t pets = PlayerData::GetPetHouse().size();
	ASSERT_EQ(OpenBox(), 3);
	Receive(3);
	Receive(2);
	EXPECT_EQ(Diamonds(), 400);
	// Nothing was saved by hand since the claims, so claiming must have saved by itself.
	Kill();
	EXPECT_EQ(Diamonds(), 400);
	ASSERT_EQ(PlayerData::GetPetHouse().size(), pets + 1);
	EXPECT_EQ(PlayerData::GetPetHouse().back()->StarStrengthenLV, 7);
	EXPECT_EQ(PlayerData::Me->artifactBag->ArtifactDic["1"]->Lv, 2);
	EXPECT_EQ(OpenBox(), 1);
	Receive(1);
	EXPECT_FALSE(MailBoxSystem::IsShowRedPoint());
}

TEST_F(NetMail, WhatWasTakenOnAnotherDeviceLeavesTheListAndGivesNothing) {
	Send(R"([{"type": 1, "id": 10002, "count": 1}])");
	int letters = OpenBox(), timber = BackpackModule::GetPropNum(1, 10002);
	// Marks the letters as taken behind the back of a list that is already loaded. Only the one
	// that is then claimed leaves it, hence one less below.
	Service::Change([](Service::State &state) { state.store.Run("UPDATE letters SET received = 1"); });
	Receive(letters);
	Do("see GameHintPanel 另一台设备");
	game.Pass(0.1);
	EXPECT_EQ(Listed(), letters - 1);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), timber);
}

TEST_F(NetMail, WhatWasTakenOnAnotherDeviceCallsNobody) {
	Service::Change([](Service::State &state) { state.store.Run("UPDATE letters SET received = 1"); });
	EXPECT_TRUE(MailBoxSystem::IsShowRedPoint()) << "so the login had told";
	ASSERT_EQ(OpenBox(), 1) << "the game's own";
	Receive(1);
	EXPECT_FALSE(MailBoxSystem::IsShowRedPoint());
}

TEST_F(NetMail, WhatRanOutUnclaimedCallsNobody) {
	ASSERT_EQ(OpenBox(), 2);
	Receive(1); // the game's own
	EXPECT_TRUE(MailBoxSystem::IsShowRedPoint());
	// The service's letters last 15 days. The screen stays open meanwhile and has to drop the
	// letter by itself.
	Do("later 16d");
	game.Pass(3);
	EXPECT_EQ(Listed(), 0);
	EXPECT_FALSE(MailBoxSystem::IsShowRedPoint());
}

TEST_F(NetMail, WhoClaimsFromTheMiddleGoesOnThere) {
	for (int count : {11, 12, 13}) Send(Format(R"([{"type": 1, "id": 10010, "count": {0}}])", count).c_str());
	Send(R"([{"type": 508, "id": 1, "count": 501}])");
	Kill();
	int before = OpenBox();
	auto expectChosen = [&](int count) {
		Do(Format("is [MailPanel/Right/Scroll View/Viewport/Content/1/Icon/Text] {0}", count));
	};
	// Six letters are listed: the two from the start, then 11, 12, 13 and 501. Number 4 is the one
	// with 12, and the next letter, 13, takes its place.
	Receive(before - 2);
	expectChosen(13);
	Do("tap MailPanel/Right/ReceiveBtn");
	Do("tap SmallHintPanel/True");
	expectChosen(501);
	// The warning about a full store does not forbid the claim. Once it is confirmed the last
	// letter is gone, and the choice falls back to the new last one, 11.
	Do("tap MailPanel/Right/ReceiveBtn");
	Do("see SmallHintPanel " + ItemLimits::FullText());
	Do("tap SmallHintPanel/True");
	expectChosen(11);
}

TEST_F(NetMail, DiamondsAreReceivedAtTheTitleAndGoodsInAGame) {
	Send(R"([{"type": 200, "id": 200, "count": 5}, {"type": 1, "id": 10002, "count": 1}])");
	// Stays at the title: no game is continued, so there is no backpack for goods.
	game.Restart();
	LoadPanel::ClosePanel("StatementPanel");
	Online::LogIn(game);
	ASSERT_EQ(OpenBox(), 2);
	EXPECT_TRUE(MailBoxSystem::MayHoldDiamonds());
	Receive(1);
	EXPECT_EQ(Diamonds(), 400);
	// The parcel still holds 5 diamonds, but together with goods, so it does not count at the
	// title.
	EXPECT_FALSE(MailBoxSystem::MayHoldDiamonds());
	Do("tap MailPanel/Right/ReceiveBtn");
	EXPECT_EQ(Toast(), Word(4903));
	EXPECT_FALSE(IsOpen("SmallHintPanel"));

	Kill();
	// Takes back what no save knows of. The 300 diamonds claimed at the title must not be among
	// it.
	Unsettled::CancelLeftOvers();
	game.Pass(1);
	EXPECT_EQ(Online::Diamonds(), 400) << "received for good";
	EXPECT_EQ(OpenBox(), 2) << "with the game's own";
	Receive(2);
	EXPECT_EQ(Diamonds(), 405);
}

TEST_F(NetMail, AnEmptyBoxSaysWhyNobodyKnows) {
	for (int left = OpenBox(); left > 0; left--) Receive(1);
	Do("see MailPanel/NullList " + Word(2866));
	Send(R"([{"type": 1, "id": 10002, "count": 1}])");
	// Spoils a single request, so the opening after the next finds the letter.
	Online::Do("spoil /mail/getAllMail code 500");
	EXPECT_EQ(OpenBox(), 0);
	Do("see MailPanel/NullList " + Word(Words::NoAnswer));
	EXPECT_EQ(OpenBox(), 1);
}

TEST_F(NetMail, WaitsInANewGameToo) {
	game.Restart();
	LoadPanel::ClosePanel("StatementPanel");
	Online::LogIn(game);
	EnterNewGame(true, true);
	game.Pass(2);
	EXPECT_EQ(PlayHand().Do("see SmallHintPanel/Desc 信箱里有信"), std::nullopt); // the first hero is told, too
	LoadPanel::ClosePanel("SmallHintPanel");
	EXPECT_EQ(OpenBox(), 2);
}

TEST_F(NetMail, WhoWaitsForItsLettersSeesThat) {
	Online::Do("spoil /mail/getAllMail late 3");
	Open<MailPanel>();
	EXPECT_GT(Canvas::Node()->At("LoadingPanel")->Order(), Canvas::Node()->At("MailPanel")->Order());
	// The answer is 3 seconds late, so a date 4 seconds on is past it.
	Later(4);
	EXPECT_FALSE(IsOpen("LoadingPanel"));
	EXPECT_EQ(Listed(), 2);
}

TEST_F(NetMail, ALetterWhoseTimeRunsOutWhileItIsClaimedBringsItsGoods) {
	Send(R"([{"type": 1, "id": 10002, "count": 3}])");
	Service::Change([](Service::State &state) { // 15 days old in 5 seconds
		state.store.Run("UPDATE letters SET date = ?", {state.Now() - 15 * Service::Day + 5 * Service::Second});
	});
	int letters = OpenBox(), timber = BackpackModule::GetPropNum(1, 10002);
	// The claim is sent while 5 seconds are left, and its answer comes 10 seconds later, when the
	// letter has run out.
	Online::Do("spoil /mail/receiveMail late 10");
	Receive(letters);
	game.Pass(11);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), timber + 3);
}

TEST_F(NetMail, AReceiptThatComesTooLateIsKeptForTheNextGame) {
	Send(R"([{"type": 1, "id": 10002, "count": 3}])");
	int letters = OpenBox(), timber = BackpackModule::GetPropNum(1, 10002);
	Online::Do("spoil /mail/receiveMail late 5");
	Receive(letters);
	// Leaves the game before the answer is there, so it arrives while no game can take the goods.
	MainApp::Me->GameReopen();
	Later(6);
	Continue();
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), timber);
	// Claiming once more brings the 3 that were kept, and brings them only once.
	Receive(letters);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), timber + 3);
}

TEST_F(NetMail, LooksGood) {
	Send(R"([{"type": 103, "id": 11001, "count": 2, "lv": 120, "awake": 2}, {"type": 1, "id": 10105, "count": 12}])");
	// A letter without any goods has to look right in the list, too.
	Send("[]");
	Kill();
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		LookAt({"MailPanel", "mail", [] {}}, Format("mail-{0}", language));
		LookAt({"MailPanel", "parcel", [this] { Do(Format("tap [{0}3]", List)); }},
		       Format("mail-parcel-{0}", language));
		LookAt({"LoadingPanel", "late", [] {}, 16}, Format("loading-{0}", language));
	}
}

} // namespace
