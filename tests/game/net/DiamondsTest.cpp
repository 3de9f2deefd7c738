/*
 * Spends and earns diamonds in a running game and compares the number the game shows with the one
 * the service holds; both begin at 100. A test orders a mishap with Online::Do or Online::Lose,
 * starts a payment or takes a mail, and lets time pass before it looks, because the answers come
 * only then. Kill shows what has been saved. The last test sends nothing and searches the tables
 * for rewards that would give diamonds without the service.
 */
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/worldboss/BossOfWorld.h"
#include "game/net/mail/MailBox.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/shop/FileShopInfo.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/HeroInfo.h"
#include "service/core/State.h"
#include "tables/aid_continue_def.h"
#include "tables/box_def.h"
#include "tables/drop_def.h"
#include "tables/maintask_def.h"
#include "tables/refreshtask_points_award_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/InGame.h"

#include <random>

using namespace MailSystem;

namespace {

using NetDiamonds = LoggedInGame;

TEST_F(NetDiamonds, OverlappingPaymentsEachCountAndTooManyAreRefused) {
	int paid = 0;
	// All three leave before an answer is in. 3 * 30 = 90 of the 100 are spent, and 10 stay.
	for (int num : {30, 30, 30}) Pay(num, [&] { paid += 30; });
	game.Pass(0.1);
	EXPECT_EQ(paid, 90);
	// Only the game believes in the 1000. The service still holds 10 and refuses 11, and the
	// refusal sets the game's number right again.
	Diamonds() = 1000;
	Pay(11, [] { ADD_FAILURE() << "paid with diamonds that the service does not hold"; });
	game.Pass(0.1);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel")) << "no error, but a toast";
	EXPECT_EQ(Diamonds(), 10);
	EXPECT_EQ(Online::Diamonds(), 10);
}

/// A payment by which anybody may ask, over a screen that has come while the last answer was awaited.
TEST_F(NetDiamonds, NobodyTapsTwiceOnWhatIsBeingPaid) {
	LoadPanel::AddPanel("LoadingPanel"); // for another answer, which is late
	auto question = Open<SmallHintPanel>();
	int paid = 0;
	question->Init_2("?", "?", "yes", "no", [&] {
		ServicesDataMethod::deleteDiamondsBuyGoods(0, 0, 1, "diamonds", 10, "钻石购买", AdvertisementType::无,
		                                           [&] { paid++; });
		// Asked anew from within its own answer, while the payment runs. A second tap that got
		// through would add 100 too early; paid has to go from 1 to 101 only after the covering
		// panel is gone.
		question->Init_2("?", "?", "yes", "no", [&] { paid += 100; });
	});
	Online::Do("spoil /pay/consumeGoods late 3");
	Do("tap SmallHintPanel/True");
	EXPECT_GT(Canvas::Node()->At("LoadingPanel")->Order(), question->node->Order());
	EXPECT_TRUE(hand.Do("tap SmallHintPanel/True")) << "it is covered";
	Later(4);
	EXPECT_EQ(paid, 1);
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(paid, 101);
}

TEST_F(NetDiamonds, AHelpComesAfterAnExpiredTokenAndIsSaved) {
	// The values are chosen for easy sums: 2 for type 12 takes 2 * 3600 = 7200 from InitTime, and
	// 50 for type 31 exceeds the 20 lost points, of which none may be left, nor fewer than none.
	ChangedRows aids(
	    CSV::aid_continue_def::ms_table,
	    R"([{"id": 12, "aidvalue": 2}, {"id": 31, "aidvalue": 50}, {"id": 6, "aidvalue": 1}, {"id": 3, "aidvalue": 1}])");
	PlayerData::Me->homeInvasion->InitTime = 10000;
	PlayerData::GetHero()->DeadInfo.DeleteHp = 20;
	int called = 0;
	Online::Do("expire");
	// The last two find no snare and no axe.
	for (int type : {12, 31, 6, 3})
		Pay(
		    5, [&] { called++; }, AdvertisementType(type));
	game.Pass(0.5);
	EXPECT_EQ(called, 4);
	EXPECT_EQ(Diamonds(), 80);
	// The save has to be finished before Kill, because the checks below read what the game loads
	// afterwards.
	SlotSave::End();
	game.Pass(0.1);
	Kill();
	EXPECT_EQ(PlayerData::Me->homeInvasion->InitTime, 10000 - 7200);
	EXPECT_EQ(PlayerData::GetHero()->DeadInfo.DeleteHp, 0);
	EXPECT_EQ(PlayerData::Me->ThisFileShopInfo->UseDiamondDic["12"], 1);
}

TEST_F(NetDiamonds, ATryAgainstTheWorldBossIsPaidForOrSilentlyNotHad) {
	BossOfWorld &boss = *FileSaveData::Me->ThisBossOfWorld;
	// 101 is one diamond more than he has, so there is no try and nothing is taken. 40 can be paid
	// and gives one try.
	for (auto [price, tries] : {std::pair{Diamonds() + 1, 0}, {40, 1}}) {
		int before = Diamonds();
		ServicesDataMethod::consumeDiamond("diamonds", price, DiamondBuyType::世界Boss挑战次数);
		game.Pass(0.2);
		EXPECT_EQ(*ServicesDataMethod::consumeDiamondFinish, tries == 1);
		EXPECT_EQ(boss.mBoughtTimes, tries);
		EXPECT_EQ(Diamonds(), tries ? before - price : before);
		EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
	}
}

TEST_F(NetDiamonds, APaymentOfWhichNobodyHeardIsTakenBack) {
	Online::Lose("/pay/consumeGoods");
	BackpackModule::DeleteDiamond(40, DiamondBuyType::存入钻石);
	game.Pass(0.1);
	for (int i = 0; i < 2; i++) Later(61);
	EXPECT_EQ(Online::Diamonds(), 100);
	EXPECT_EQ(FileSaveData::Me->GSystem.SaveDiamondNum, 0);
	// The lost payment has left both sides as they were, so two new ones of 40 go through: 60 are
	// left with 40 in the piggy bank, then 20 with 80.
	for (int left : {60, 20}) {
		BackpackModule::DeleteDiamond(40, DiamondBuyType::存入钻石);
		game.Pass(0.1);
		EXPECT_EQ(Online::Diamonds(), left);
		EXPECT_EQ(Diamonds(), left);
		EXPECT_EQ(FileSaveData::Me->GSystem.SaveDiamondNum, 100 - left);
	}
}

/// Every mail holds 10 diamonds and a stone, and every payment takes 7.
TEST_F(NetDiamonds, TheLedgerAddsUpWhateverHappens) {
	constexpr int Stone = 10002;
	const char *spoils[] = {"code 500", "code 403", "garbage", "empty", "signature", "late 5", "lost"};
	// Counts what the service has booked for a reason. The limit of 10 lets in the mails' 10 and
	// the payments' 7 and keeps larger bookings out of the sum.
	auto lines = [](const char *reason) {
		int count = 0;
		Service::Change([&](Service::State &state) {
			count = state.store.Value("SELECT count(*) FROM bookings WHERE reason = ? AND abs(amount) <= 10", {reason})
			            .Int();
		});
		return count;
	};
	auto owned = [](int id) { return BackpackModule::GetPropNum(PropType::Material, id); };
	// Takes one parcel at most for each visit to the box, and leaves other mail alone.
	auto receiveOne = [](MailBox &box) {
		auto mail = std::ranges::find(box.mailList, "parcel", &Mail::desc);
		if (mail != box.mailList.end())
			MailBoxSystem::ReceiveMail(*mail, [&box](auto granted) { box.RemoveMail(granted); });
	};
	int stones = owned(Stone), sent = 0, bought = 0;
	// The fixed seed gives the same steps in each run, so a failure comes back at the step that is
	// printed.
	std::mt19937 chance(7);
	for (int step = 0; step < 250; step++) {
		switch (chance() % 12) {
		case 0: Kill(); break;
		// 6 seconds are enough for an answer that is 5 late, 61 for one that is lost.
		case 1: Later(chance() % 2 ? 6 : 61); break;
		case 2: Online::Do(Format("spoil /pay/consumeGoods {0}", spoils[chance() % 7])); break;
		case 3: Online::Do(Format("spoil /mail/receiveMail {0}", spoils[chance() % 7])); break;
		case 4:
		case 5: Online::Do(Format("mail 200:200:10,1:{0}:1 parcel", Stone)), sent++; break;
		case 6:
		case 7:
		case 8: MailBoxSystem::GetAllMail(receiveOne); break;
		default: Pay(7, [&] { bought++; });
		}
		game.Pass(0.15);
		// Holds after each step, even while an answer is missing: 3 mails and 4 payments make 100
		// + 30 - 28 = 102.
		ASSERT_EQ(Online::Diamonds(), 100 + 10 * lines("mail") - 7 * lines("钻石购买")) << step;
		ASSERT_GE(Online::Diamonds(), 0);
		// The game may lag behind the service, whose answer can be lost, but must not run ahead of
		// it; hence no equality here or for the stones.
		ASSERT_LE(bought, lines("钻石购买")) << step;
		ASSERT_LE(owned(Stone) - stones, lines("mail")) << step;
		ASSERT_LE(lines("mail"), sent);
	}
	// Without these lower bounds a run in which hardly anything succeeded would pass too.
	EXPECT_GT(bought, 15);
	EXPECT_GT(owned(Stone) - stones, 10);
}

TEST_F(NetDiamonds, NoRewardThatTheGameGrantsAloneHoldsAny) {
	auto holds = [](CSV::Ints types) { return std::ranges::count(types, PropType::Diamond) > 0; };
	for (auto &row : CSV::maintask_def::ms_table)
		EXPECT_FALSE(holds(row.reward_auxiliary_type())) << "task " << row.id();
	for (auto &row : CSV::refreshtask_points_award_def::ms_table)
		EXPECT_FALSE(holds(row.items_type())) << "award " << row.id();
	for (auto &row : CSV::box_def::ms_table) EXPECT_FALSE(holds(row.item_types())) << "box " << row.id();
	constexpr int FirstOfRoads = 85000, FirstOfShop = 95000;
	for (auto &row : CSV::drop_def::ms_table)
		if (row.id() >= FirstOfRoads && row.id() < FirstOfShop)
			EXPECT_FALSE(holds(row.item_type())) << "drop " << row.id();
}

} // namespace
