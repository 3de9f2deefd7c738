/*
 * Walks the island from its first scene to its last without screens, to show that each scene can
 * be passed with what can be had by then. WalkToTheCrater empties the bag, enters the map and lets
 * a Walker go round until the scene is passed, with a limit on the rounds. In a round the Walker
 * tries the herds and then the elements; what cannot be done or paid yet is tried again in the
 * next. The second test takes the same walk from a record full of odd values.
 */
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/VolcanicIslandMapPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland_MapWidgetPanel.h"
#include "game/modes/volcanic_island/riddles/IslandElement.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_DetonatorPanel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_OakBarrel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_Puzzle.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_SudokuPanel.h"
#include "game/shop/mall/traders/Merchant.h"
#include "game/units/Monster.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/elements/exchange/SpecialExchange.h"
#include "game/world/places/islands/SudokuRiddle.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/instance_event_def.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_special.h"
#include "tables/puzzle_table_drag.h"
#include "tables/riddle_unit_def.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

using Island = VolcanicIsland::VolcanicIsland;
using namespace VolcanicIsland;
using namespace WorldRecords;
using Element = CSV::part_respond_event_def;

namespace {

/// A player who comes with an empty bag and does whatever the rows allow, with the rules that the screens call.
class Walker {
public:
	/// One visit to everything that is there.
	void GoRound() {
		// Herds come before elements, so what they drop can be spent in the same round.
		for (const CSV::instance_event_def &event : CSV::instance_event_def::ms_table)
			if (Island::IsScene(event.instance_id())) Try(event);
		for (const Element &element : Element::ms_table)
			if (Island::IsScene(element.instance_id()) && Record().IsOpen(element.instance_id()) &&
			    EventDispCondition::WidgetIsDisp(element))
				Try(element, *MapInfoModule::GetMapWidgetNature(element.id()));
	}

private:
	static Island &Record() { return *Island::Instance; }
	static int Owned(int type, int id) { return BackpackModule::GetPropNum(type, id); }

	static void Try(const CSV::instance_event_def &event) {
		int herd = event.event_target();
		if (!Record().IsOpen(event.instance_id()) || !EventDispCondition::EventIsDisp(event) ||
		    !Island::EventIsShow(event.id()) || Monster::GetRaceNum(herd) < 1)
			return;
		Monster::KillMonster(herd, 0);
		DropModule::AddDropProp(DropModule::AnalysisDrop_3(event.drop_id(), 1), false, 1);
		ScenePassModule::EventPass(event.id());
		// From 20036 on herds are not refilled here, because passing their events decides which
		// herd comes next.
		if (Monster::GetRaceNum(herd) < 1 && event.id() < 20036) Monster::AddRace(herd); // it comes back in time
	}

	void Try(const Element &element, MapWidgetNature &state) {
		ElementCost cost{element, ElementBag::Backpack()};
		if (cost.IsOnlyLookedAt()) return;
		// A negative limit means that the element can be used again and again, so its mark is
		// taken off at once instead of waiting.
		if (state.IsUse() && element.renew_times_limit() < 0) state.SetIsUse(false);
		// OwnScreen is asked first and so runs for used elements too. The crusher, the barrel and
		// the trader must be visited in each round, whatever their marks say.
		if (OwnScreen(element.id()) || state.IsUse()) return;
		switch (element.type()) {
		case WidgetType::Reward:
		case WidgetType::Blessing: MapElementModule::UseReward(element, state); break;
		case WidgetType::Chest: MapElementModule::OpenChest(element, state); break;
		case WidgetType::IslandPlace:
			// Unlock gives what is free and Submit hands in the price. If that is not in the bag,
			// Submit refuses and the next round tries again.
			VolcanicIsland_MapWidgetPanel::Unlock(element, state);
			VolcanicIsland_MapWidgetPanel::Submit(element, state);
			break;
		case WidgetType::Exchange: {
			const auto &offer = *CSV::part_respond_exchange_special::Get(Truncate(element.type_para1()));
			SpecialExchange{offer, state}.Exchange(1);
			break;
		}
		case WidgetType::Puzzle: Offer(state); break;
		}
	}

	/// An altar takes nothing, but wants to see it all.
	static void Offer(MapWidgetNature &altar) {
		// The pieces are compared with the bag but not paid. Then the chain is moved on until it
		// refuses, which finishes the altar in a single visit.
		const auto &table = *CSV::puzzle_table_drag::Get(RiddleChain::PresentUnit(altar)->puzzle_id());
		if (Costs::Of(table.right_item_type(), table.right_item_id(), table.right_item_num()).AreMet())
			while (RiddleChain::MoveOn(altar)) {
			}
	}

	void Trade() {
		// The purchases are counted in the record under the trader's element id, so they last from
		// one round to the next.
		Merchant trader{.ShopID = 10000, .ShopBuyTimes = &Record().shopBuyTimes["500024"], .isForGood = true};
		for (auto *offer : trader.Offers()) {
			constexpr int Clogs = 713006, Stock = 12;
			int type = offer->reward_auxiliary_type(), id = offer->reward_auxiliary_id();
			// An offer with a number left is always wanted. Others are bought only up to a stock
			// of twelve, or one pair of clogs, so that they do not eat up what other offers cost:
			// with 11 pieces of glue one more is bought, with 12 none.
			bool isNeeded = trader.Left(*offer) > 0 || Owned(type, id) < (id == Clogs ? 1 : Stock);
			if (isNeeded && trader.Price(*offer, 1).AreMet()) trader.Exchange(*offer, 1);
		}
	}

	/// Those that have one: true when there is nothing more to do with them.
	bool OwnScreen(int id) {
		constexpr int Crusher = 500013, Barrel = 500014, Spectrum = 500017, Decoder = 10068;
		switch (id) {
		// Nothing to do here: the blast marks 500000 and the solved wall marks 500012.
		case 500000:
		case 500012: return true;
		case 500001:
			Record().stelePassword = Island::CorrectStelePassword;
			if (!MapInfoModule::GetMapWidgetNature(id)->IsUse()) VolcanicIsland_DetonatorPanel::Detonate();
			return true;
		case 500024: return Trade(), true;
		case Crusher:
			// The two lists belong together by position: the ore at place i of the fourth
			// parameter yields the drop at place i of the fifth. Pay takes the ore only if it is
			// there.
			for (int i = 0; i < 4; i++)
				if (Costs{{1, Element::Get(id)->type_para4()[i], 1}}.Pay())
					DropModule::AddDropProp(DropModule::AnalysisDrop_3(Element::Get(id)->type_para5()[i], 1), false, 1);
			return true;
		case Barrel:
			// Powder 40 with one glue becomes pigment 44, and so on up to 43 and 47. Only a
			// missing pigment is made, which saves glue for the oak barrel.
			for (int powder = 40; powder <= 43; powder++)
				if (Owned(106, powder + 4) < 1 && Costs{{106, powder, 1}, {1, 10027, 1}}.Pay())
					DropModule::AddDropProp(106, powder + 4, 1, DropPropWay::其他);
			return true;
		case VolcanicIsland_Puzzle::WidgetID:
			VolcanicIsland_Puzzle::Solve(VolcanicIsland_Puzzle::rightPuzzle);
			return true;
		case Viticulture::WidgetID:
			// The seedling has to be paid for, but the hour is skipped: Harvest(true) does not ask
			// for ripeness.
			if (!Costs{{1, Element::Get(id)->open_auxiliary_id(), 1}}.Pay()) return true;
			Record().viticulture.Plant();
			DropModule::AddDropProp(Record().viticulture.Harvest(true), false, 1);
			IslandElement::Complete(id);
			return true;
		case Spectrum: hasRead = Owned(1, Decoder) > 0; return true;
		case VolcanicIsland_OakBarrel::WidgetID: {
			Costs wanted = VolcanicIsland_OakBarrel::Wanted();
			// The amounts could be looked up at any time; waiting for hasRead makes the walk fail
			// if the decoder cannot be had in time.
			if (hasRead && !MapInfoModule::GetMapWidgetNature(id)->IsUse())
				VolcanicIsland_OakBarrel::Mix(wanted[0].count, wanted[1].count);
			return true;
		}
		case VolcanicIsland_SudokuPanel::WidgetID: {
			auto grid = SudokuRiddle::Draw();
			// The hints are the sums of a freshly drawn grid and the same grid is entered as the
			// answer, so the two fit together.
			Record().sudokuInfo = {SudokuRiddle::Sums(grid), grid};
			if (!MapInfoModule::GetMapWidgetNature(id)->IsUse()) VolcanicIsland_SudokuPanel::Unlock();
			return true;
		}
		default: return false;
		}
	}

	// Kept between rounds, since the oak barrel may come up before the spectrum in the table and
	// then has to wait for the next round.
	bool hasRead = false; ///< the spectrum
};

void WalkToTheCrater(Game &game) {
	// Emptied before the map is entered, so that nothing from the prepared game helps on the way.
	PlayerData::GetbackpackInfo()->PropList.clear();
	MapJumpModule::MapJump(MapIds::Volcano, true);
	game.Pass(0.5);
	Walker walker;
	int rounds = 0;
	for (int scene = Island::FirstInstanceTabID; scene <= Island::LastInstanceTabID; scene++) {
		// The rounds are counted over the whole walk, but each scene gets thirty of its own: one
		// that starts at round 12 may go on until 42. The check inside makes sure that no scene is
		// skipped.
		for (int most = rounds + 30; !IsPassed(scene) && rounds < most; rounds++) {
			EXPECT_EQ(Island::Instance->currentSceneID, scene);
			walker.GoRound();
			game.Pass(0.1);
		}
		ASSERT_TRUE(IsPassed(scene)) << scene;
	}
}

TEST(IslandWalk, EveryScenePassesWithWhatCanBeHadByThen) {
	Game game;
	game.Begin("settled");
	WalkToTheCrater(game);
	// The volcano can be fed again, and its guests come each time.
	EXPECT_FALSE(MapInfoModule::GetMapWidgetNature(WidgetIds::Crater)->IsUse());
	EXPECT_TRUE(EventDispCondition::EventIsDisp(*CSV::instance_event_def::Get(20045)));
	EXPECT_TRUE(Island::Instance->IsFinishThreeAltar());
}

TEST(IslandWalk, OddSavedValuesStopNobody) {
	Game game;
	game.Begin("settled");
	// The scene, the variant 77 and the hints lie outside their ranges, the purchases include a
	// negative count and a key that is no number, the pigments repeat, and the plot has two units
	// without a usable time. The walk must still begin at the first scene and pass each one within
	// the usual rounds.
	ReadSaved(*Island::Instance, Json::Parse(R"({"currentSceneID": 9999, "position_X": 99999999, "init": true,
		"stelePassword": "abcdefghi", "spectrumInfo": {"TabID": 77}, "sudokuInfo": {"HintNumList": [1, 1, 1, 90, 1, 1]},
		"shopBuyTimes": {"500024": {"713002": -7, "x": 3}}, "makePigmentList": [-1, 44, 44],
		"viticulture": {"isFinishGuide": true, "plantUnitList": [{"plantTime": "x"}, {}]}})")
	                                 .value());
	WalkToTheCrater(game);
}

} // namespace
