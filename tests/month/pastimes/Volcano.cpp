/*
 * Plays the volcanic island through its tasks: riddles to solve, things to bring and events to
 * fight. Play finds the first open task, gets together what it needs, travels there and then works
 * on it. Most helpers do the one step that is missing and return, so that the next call of Play
 * reads the game's records again and goes on from there. A false from Play thus means that there
 * is more to do. Once the last scene is passed, only the crater and its guests are left.
 */
#include "engine/base/Texts.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_OakBarrel.h"
#include "game/modes/volcanic_island/riddles/VolcanicIsland_Puzzle.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/tasks/SceneTasks.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/part_respond_exchange_normal.h"
#include "tables/puzzle_table_drag.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using Island = VolcanicIsland::VolcanicIsland;

namespace {

// Altars to LastAltar is a closed range of three, 500019 to 500021; Needed and TableOf both reckon
// with it, so nothing else may be numbered in between.
enum Elements : int {
	Stele = 500000,
	Detonator = 500001,
	Stopper = 500002,
	Ditch = 500004,
	Crater = 500006,
	RedCliff = 500007,
	GreenCliff = 500008,
	GrapePlot = 500009,
	Nest = 500010,
	YellowCliff = 500011,
	Crusher = 500013,
	PigmentBarrel = 500014,
	Wall = 500015,
	OakBarrel = 500016,
	Spectrum = 500017,
	Vine = 500018,
	Altars = 500019,
	LastAltar = 500021,
	NumberGate = 500022,
	Trader = 500024,
};
// These count on from 713001, so GrapeSeed is 713004. They are rows of the exchange table and not
// items: 713002 is the Decoder's offer here, but the item Seed below.
enum Offers : int { Clogs = 713001, Decoder, FishGlue, GrapeSeed }; ///< of the trader
constexpr ItemKind Obsidian{PropType::Material, 713007}, Glue{PropType::Material, 10027},
    Seed{PropType::Material, 713002};

int furthest = Island::FirstInstanceTabID; ///< of its scenes; a round of this pastime opens one

Island &Record() { return *Island::Instance; }
// An element of which the game has no record counts as unused.
bool IsUsed(int element) {
	auto state = MapInfoModule::FindMapWidgetNature(element);
	return state && state->IsUse();
}

/// Opens the screen of a riddle, past its description.
void Enter(int element) {
	Screens::Touch(element);
	if (See("MapWidgetDescPanel")) Tap("MapWidgetDescPanel/Button");
	Pass(0.5);
}

/// Takes what lies there.
void Take(int element) {
	Screens::Touch(element);
	Tap("MapWidgetPanel_1/Button");
	// The record has to show the use before he goes on, because later turns decide by IsUsed
	// whether there is still something to take.
	WaitFor([&] { return IsUsed(element); }, 10);
}

/// False when there is something else to do first.
bool Buy(Player &player, int offer, int count = 1) {
	const auto &row = *CSV::part_respond_exchange_normal::Get(offer);
	ItemKind goods{row.reward_auxiliary_type(), row.reward_auxiliary_id()};
	// True means that he owns enough and nothing was done. A purchase ends with false as well, so
	// a caller that needs several gets them over several turns, one exchange at a time.
	if (Judgement::Owned(goods) >= count) return true;
	// Obtain answers true while he is still busy getting the obsidian for one exchange.
	if (player.Obtain(Obsidian, row.need_auxiliary_num()[0])) return false;
	player.Note(Format("buys offer {0}", offer));
	Enter(Trader);
	Tap(Format("VolcanicIsland_ExchangeShopPanel/List/Viewport/Content/{0}", offer));
	Tap("VolcanicIsland_ExchangeShopPanel/Detail/Exchange");
	Tap("VolcanicIsland_ExchangeShopPanel/Ret");
	return false;
}

// Goes on where the record stops: with two digits entered, substr begins at the third. The digits
// entered so far must not outnumber the password, or substr throws.
void BlowUpStopper() {
	for (char digit : std::string_view(Island::CorrectStelePassword).substr(Record().stelePassword.size())) {
		// Looked up before each digit, since the panel may have closed after the last one.
		if (!See("VolcanicIsland_StelePanel")) Enter(Stele);
		Tap(Format("VolcanicIsland_StelePanel/Content/Keys/{0}", digit - '0'));
	}
	if (See("VolcanicIsland_StelePanel")) Tap("VolcanicIsland_StelePanel/Content/Ret");
	Enter(Detonator);
	Tap("VolcanicIsland_DetonatorPanel/Content/Button/1");
}

void CrossDitch(Player &player) {
	if (!Buy(player, Clogs)) return;
	Screens::Touch(Ditch);
	Screens::Listen();
	// The first touch may bring only talk; when no panel has followed it, a second touch asks for
	// it.
	if (!See("VolcanicIsland_MapWidgetPanel")) Screens::Touch(Ditch);
	Tap("VolcanicIsland_MapWidgetPanel/Button");
}

/// Four ores become four powders, and these with fish glue four pigments.
void PaintWall(Player &player) {
	using Puzzle = VolcanicIsland::VolcanicIsland_Puzzle;
	// Powders and pigments are numbered in the order of Ores, so index 2 stands for ore 713004,
	// powder 42 and pigment 46. A change in that order has to be made in all three.
	constexpr int Riddle = PropType::Riddle, FirstPowder = 40, FirstPigment = 44, BlueMud = 20041;
	constexpr struct {
		int ore, cliff;
	} Ores[] = {{713003, RedCliff}, {10019, YellowCliff}, {713004, GreenCliff}, {713005, 0}};
	auto choose = [](const std::string &screen, int type, int id) {
		Tap(Format("{0}/Chooser/Scroll View/Viewport/Content/{1}_{2}_1", screen, type, id));
		Tap(screen + "/Chooser/True");
	};
	auto make = [](const std::string &screen) {
		Tap(screen + "/Synthesis");
		Tap(screen + "/Batch/True");
		WaitFor([] { return bool(See("ShowRewardPanel")); }, 10);
	};
	// Looks from the finished pigment back to the raw ore and does the first thing that is
	// missing. Every branch but the one for a pigment in hand returns, so one call makes or
	// fetches one thing, and the loop runs to its end only when all four pigments are there.
	for (int i = 0; i < 4; i++) {
		auto [ore, cliff] = Ores[i];
		if (Judgement::Owned({Riddle, FirstPigment + i}) > 0) continue;
		if (Judgement::Owned({Riddle, FirstPowder + i}) > 0) {
			if (Judgement::Owned(Glue) < 1) return void(Buy(player, FishGlue));
			player.Note("mixes a pigment");
			Enter(PigmentBarrel);
			Tap("VolcanicIsland_Barrel/Left");
			choose("VolcanicIsland_Barrel", Riddle, FirstPowder + i);
			Tap("VolcanicIsland_Barrel/Right");
			Tap("VolcanicIsland_Barrel/Chooser/True");
			return make("VolcanicIsland_Barrel");
		}
		if (Judgement::Owned({PropType::Material, ore}) < 1) {
			player.Note(Format("looks for ore {0}", ore));
			// A cliff of 0 means that this ore does not lie in the scene and comes from meeting an
			// event instead.
			return cliff ? Take(cliff) : player.Meet(*CSV::instance_event_def::Get(BlueMud), 1);
		}
		player.Note("crushes ore");
		Enter(Crusher);
		Tap("VolcanicIsland_OreCrusher/Slot");
		choose("VolcanicIsland_OreCrusher", PropType::Material, ore);
		return make("VolcanicIsland_OreCrusher");
	}
	player.Note("paints the wall");
	Enter(Wall);
	for (int field = 1; field <= Puzzle::Fields; field++) {
		Tap(Format("VolcanicIsland_Puzzle/Content/Puzzle/{0}", field));
		// Fields are numbered from 1 on the screen but from 0 in rightPuzzle, so field 1 takes
		// entry 0.
		choose("VolcanicIsland_Puzzle", Riddle, Puzzle::rightPuzzle[size_t(field - 1)]);
	}
}

void GrowGrapes(Player &player) {
	if (Record().viticulture.IsSown()) {
		// Unlike a return, the exception leaves Play as a whole, also when MakeWine or GetTogether
		// has called.
		if (!Record().viticulture.IsRipe()) throw EnoughForToday("the grapes have to ripen");
		player.Note("brings in the grapes");
		return Screens::Touch(GrapePlot);
	}
	// Seeds matter only after the lesson; before it, entering the plot is enough. The vine is the
	// first source, and the trader the next one once the vine has been used.
	if (Judgement::Owned(Seed) < 1 && Record().viticulture.isFinishGuide) {
		if (!IsUsed(Vine)) return Take(Vine);
		return void(Buy(player, GrapeSeed));
	}
	Enter(GrapePlot);
	if (!Record().viticulture.isFinishGuide) return; // its lesson begins
	player.Note("sows grapes");
	Tap("VolcanicIsland_ViticulturePanel/Content/1/Button");
	Tap("SmallHintPanel/True");
}

void MakeWine(Player &player) {
	// Entry 0 is for the grapes on the left and entry 1 for the fish glue on the right. The loop
	// over the sides below relies on the same order.
	Costs wanted = VolcanicIsland::VolcanicIsland_OakBarrel::Wanted();
	if (!wanted[0].IsMet()) return GrowGrapes(player);
	// The second purchase is not tried before the glue is complete, and either one that is
	// unfinished ends this turn.
	if (!Buy(player, FishGlue, wanted[1].count) || !Buy(player, Decoder)) return;
	Enter(Spectrum);
	Tap("VolcanicIsland_SpectrumPanel/DecodeBtn");
	Tap("VolcanicIsland_SpectrumPanel/Ret");
	player.Note("makes wine");
	Enter(OakBarrel);
	for (int side : {0, 1}) {
		Tap(Format("VolcanicIsland_OakBarrel/Content/{0}/Material", side ? "Right" : "Left"));
		Do(Format("type VolcanicIsland_OakBarrel/Batch/Count/InputField {0}", wanted[size_t(side)].count));
		Tap("VolcanicIsland_OakBarrel/Batch/True");
	}
	Tap("VolcanicIsland_OakBarrel/Content/Button");
}

// The rows follow the altars one by one: altar 500020 has row 713002. Only an element between
// Altars and LastAltar may be passed, as the row is dereferenced unchecked.
const CSV::puzzle_table_drag &TableOf(int altar) { return *CSV::puzzle_table_drag::Get(713001 + altar - Altars); }

/// What he gets together before he comes: some of it only lives elsewhere.
Costs Needed(int element) {
	constexpr int Meals = 6;
	if (element == Crater) return {{Judgement::RawMeat.type, Judgement::RawMeat.id, Meals}};
	// Play passes the first parameter of any task, also the number of an event; outside the altars
	// the list stays empty.
	if (element < Altars || element > LastAltar) return {};
	const auto &table = TableOf(element);
	return Costs::Of(table.right_item_type(), table.right_item_id(), table.right_item_num());
}

/// True when he is still at it.
bool GetTogether(Player &player, const Costs &wanted) {
	constexpr ItemKind Grapes{PropType::Food, 713001};
	bool lacksGrapes = std::ranges::any_of(
	    wanted, [&](const Cost &thing) { return thing.type == Grapes.type && thing.id == Grapes.id && !thing.IsMet(); });
	if (!lacksGrapes) return player.Obtain(wanted);
	// Grapes come from the plot on the island, so he goes there first; GoTo is false once he has
	// arrived. True is returned in either case, and Play ends its turn.
	if (!player.GoTo(MapIds::Volcano)) GrowGrapes(player); // he has eaten those that he had
	return true;
}

/// An altar keeps nothing, but wants to see it all.
void FeedAltar(int altar) {
	const auto &table = TableOf(altar);
	Screens::Touch(altar);
	Screens::Listen();
	Pass(1);
	// The screen numbers its items by their place in the table, so each thing is looked up there
	// by type and id together, and that place is dragged.
	for (const Cost &thing : Needed(altar))
		for (int item = 0; item < table.item_id().size(); item++)
			if (table.item_type()[item] == thing.type && table.item_id()[item] == thing.id)
				Do(Format("drag PuzzlePanel/Puzzle_Drag/Items/{0} PuzzlePanel/Puzzle_Drag/Picture", item));
	Tap("PuzzlePanel/Puzzle_Drag/True");
}

void FeedCrater() {
	constexpr int Bites = 3;
	Screens::Touch(Crater);
	Tap("MapWidgetPanel_2/Button");
	// Ends before the third bite when the panel has closed.
	for (int bite = 0; bite < Bites && See("MysteriousOldManPanel"); bite++) Do("tap \"送过去\"");
}

// An element without a case of its own must be an altar, because FeedAltar reads its row straight
// away.
void SolveRiddle(Player &player, int element) {
	switch (element) {
	case Stopper: return BlowUpStopper();
	case Ditch: return CrossDitch(player);
	case Wall: return PaintWall(player);
	case GrapePlot: return GrowGrapes(player);
	case OakBarrel: return MakeWine(player);
	case NumberGate: return Enter(element), Puzzles::NumberGate();
	case Crater: return FeedCrater();
	default: return FeedAltar(element);
	}
}

/// The first task that is left in the furthest scene; null when the island has no more.
const MainTaskInfo *NextTask() {
	if (WorldRecords::IsPassed(Island::LastInstanceTabID)) return nullptr;
	auto *tasks = SceneTasks::Of(Record().currentSceneID);
	// A scene without a list of tasks is treated like one with an empty list, and gives null.
	for (const auto &task : tasks ? *tasks : Records<MainTaskInfo>())
		if (task->TaskState <= MainTaskInfo::Runs) return task.get();
	return nullptr;
}

} // namespace

/// At last the crater is left, which can be fed again and again, and has guests each time.
static const CSV::instance_event_def &Guests() { return *CSV::instance_event_def::Get(20045); }

bool Volcano::IsOffered() { return WorldRecords::IsPassed(MapIds::Storehouse); }

bool Volcano::Play(Player &player) {
	constexpr int Events = 200;
	if (std::exchange(furthest, Record().currentSceneID) < furthest) return true;
	if (WorldRecords::IsPassed(Island::LastInstanceTabID)) {
		// With the island done, a turn is a success only if it led to a fight. Guests who are
		// there are met first; otherwise he gathers the meat, travels and feeds the crater, so
		// that a later turn can find them.
		int fights = player.fights;
		if (Judgement::IsThere(Guests()))
			player.Meet(Guests(), 1);
		else if (!player.Obtain(Needed(Crater)) && !player.GoTo(MapIds::Volcano))
			FeedCrater();
		return player.fights > fights;
	}
	auto *next = NextTask();
	if (next && GetTogether(player, Needed(next->Row()->type_para1()))) return false;
	if (player.GoTo(MapIds::Volcano)) return false;
	// The island is not finished, yet no task is open; he waits a little and looks again in the
	// next turn.
	if (!next) return Pass(2), false;
	const CSV::maintask_def &task = *next->Row();
	// For an event the first parameter is its row in the event table; for other tasks it is the
	// element to work on.
	if (task.task_type() != Events) {
		player.Note(Format("works on riddle {0}", task.type_para1()));
		SolveRiddle(player, task.type_para1());
	} else {
		auto *event = CSV::instance_event_def::Get(task.type_para1());
		if (!Judgement::IsThere(*event) && !IsUsed(Nest) && event->instance_id() == 2007) return Take(Nest), false;
		// Only the rest is fought: with 5 wanted and 3 finished, 2 are left. The lower bound keeps
		// it at one meeting even when the count is already full.
		player.Meet(*event, std::max(task.type_para4() - next->FinishNum, 1));
	}
	Pass(1);
	return false;
}

bool Volcano::IsGoalReached() { return WorldRecords::IsPassed(Island::FirstInstanceTabID); }
