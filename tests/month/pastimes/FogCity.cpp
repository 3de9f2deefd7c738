/*
 * Leads the player to the city, then keeps its research and its mining suit going. `Play` is a
 * ladder: find the city from the beach, gather materials if research came to nothing last time, go
 * home and open the city, hear the recordings, dress the suit, send it mining, and last of all
 * research. Apart from dressing the suit, a rung that has work ends the call. `lacksMaterials`
 * hands the outcome of research to the next call; it lives in memory and is false at the start of
 * a run.
 */
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/ArmorMiningModule.h"
#include "game/modes/handymen/ArmorModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/save/GameInfoData.h"
#include "game/world/MapIds.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/science_city_project.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

using Rules = ScienceCityModule;
bool lacksMaterials = false;
TechnologySystem &City() { return *GameInfoData::Me->technologySystem; }
MiningSystem &Mining() { return *GameInfoData::Me->miningSystem; }

/// Does what the touched thing offers.
void AnswerWidget() {
	constexpr double Works = 3; // seconds, in which its button gives up
	// Looks again after each pause, since one tap may lead to another panel of the kind. Ends as
	// soon as a different dialog, or none, is on top, or when 20 seconds of real time are over.
	for (double end = Clock::Real() + 20; Clock::Real() < end; Pass(Works)) {
		std::string dialog = Screens::TopDialog();
		if (!dialog.starts_with("MapWidgetPanel_")) return;
		if (See(dialog + "/Button")) Tap(dialog + "/Button");
	}
}

void SolveTablet() {
	constexpr const char *Causes[] = {"光穿过了那块玻璃", "灌木早就干透了", "有人多年前就算好了"};
	Screens::Listen();
	if (See("PuzzlePanel/Puzzle_Clean")) {
		Do("rub PuzzlePanel/Puzzle_Clean/Picture");
		Tap("PuzzlePanel/Puzzle_Clean/True");
		Pass(3);
		Screens::Listen();
	}
	// The array's order is that of the proof: light through the glass goes into slot 0, the dry
	// shrubs into 1, somebody's old reckoning into 2.
	for (int slot = 0; slot < 3; slot++)
		Do(Format("drag \"{0}\" PuzzlePanel/Puzzle_Proof_Block/Slots/{1}", Causes[slot], slot));
	Tap("PuzzlePanel/Puzzle_Proof_Block/Finished/True");
}

/// What lies on the beach between him and the city, the last first.
void LookForIt(Player &player) {
	constexpr int Periscope = 400012, Socket = 400011, Ashes = 20017, Cable = 400009, Tablet = 400001, Thicket = 400000,
	              Glass = 400019;
	constexpr ItemKind Slab{PropType::Riddle, 21};
	if (player.GoTo(MapIds::FirstScene)) return;
	auto isThere = [](int widget) { return See(Format("SceneMapPanel/Image/WidgetList/{0}", widget)); };
	// While the socket is there and he has no slab, the ashes come before all the widgets below.
	if (isThere(Socket) && BackpackModule::GetPropNum(Slab) < 1) {
		if (!Screens::CanMeet(Ashes)) throw EnoughForToday("the ashes are still hot");
		return Screens::Meet(Ashes, 1);
	}
	// One widget a call: the first in this order that is there gets touched, and the search starts
	// anew next time.
	for (int widget : {Periscope, Socket, Cable, Tablet, Thicket, Glass}) {
		if (!isThere(widget)) continue;
		player.Note(Format("touches {0}", widget));
		Screens::Touch(widget);
		AnswerWidget();
		if (widget == Tablet) SolveTablet();
		return;
	}
	throw EnoughForToday("nothing on the beach leads to the city");
}

/// Those that he has not heard before he was called away.
void HearRecordings() {
	constexpr int FirstStory = 105;
	for (int recording = 0; recording < 4; recording++) {
		// Recordings 0 to 3 stand for plots 105 to 108, so number 2 is skipped when 107 is in the
		// list.
		if (Util::ArrayContain(City().LookTalkPlotList, FirstStory + recording)) continue;
		Tap("ScienceCityPanel/Recruiting");
		if (!See(Format("PlotTalkEffectPanel/TalkBG/{0}", recording))) return;
		Tap(Format("PlotTalkEffectPanel/TalkBG/{0}", recording));
		Do("listen");
	}
}

/// The first project that can go on; a scientist works on it.
bool Research(Player &player) {
	Tap("ScienceCityPanel/Research");
	if (See("ResearchingPanel/True")) {
		Do("until ScienceResearchPanel 10 tapping ResearchingPanel/True ResearchingFinishPanel/True ScienceCityPanel/Research");
		player.Note("has researched something");
	}
	if (!See("ScienceResearchPanel")) return false;
	// The number serves both as the node's name on the panel and as the index in `ProjectsList`,
	// so the two must keep the same order. The loop ends at the first number without a node.
	for (int project = 0; See(Format("ScienceResearchPanel/Projects/{0}", project)); project++) {
		Tap(Format("ScienceResearchPanel/Projects/{0}", project));
		if (!See("ScienceResearchPanel/True")) continue;
		if (City().ProjectsList[size_t(project)]->ResearcherRaic[0] == 0) {
			Tap("ScienceResearchPanel/Work/Researchers/0");
			if (See("HandymanListPanel/Buttons/Place")) Tap("HandymanListPanel/Buttons/Place");
			StayOn("ScienceResearchPanel");
		}
		Tap("ScienceResearchPanel/True");
		if (See("ResearchingPanel")) {
			player.Note(Format("begins research in project {0}", project));
			return true;
		}
	}
	return false;
}

/// What the first task that is left takes, in the order of the projects for which he has enough scientists.
bool GatherMaterials(Player &player) {
	int scientists = HandyManModule::GetHandymanNum(1);
	for (auto &project : City().ProjectsList) {
		auto *row = CSV::science_city_project::Find(project->ID);
		if (!row || Rules::IsFinished(*project) || Rules::ResearchersNeeded(*project) > scientists) continue;
		// Gives back what `Obtain` says about the first task below the project's level, without
		// trying the next one.
		for (int task : row->include_task())
			if (Rules::GetTaskLv(*project, task) < row->level()) return player.Obtain(Rules::CostOf(*project, task));
	}
	return false;
}

/// Puts on the parts that research has found.
void WearParts() {
	Tap("ScienceCityPanel/Equipment");
	for (int place = 1; place <= ArmorModule::Places; place++) {
		// Places count from 1 and the list from 0, so place 1 is entry 0. A filled place is left
		// as it is.
		if (ArmorModule::PartsOf(ArmorModule::Suit)[size_t(place - 1)]) continue;
		Tap(Format("ArmorPanel/Parts/{0}", place));
		NodeRef parts = See("ArmorPartBagPanel/List/Viewport/Content");
		if (parts && parts->Count()) {
			Tap(parts->Children()[0]);
			Tap("ArmorInfoPanel/True");
		}
		StayOn("ArmorPanel");
	}
	StayOn("ScienceCityPanel");
}

void Mine(Player &player) {
	Tap("ScienceCityPanel/Mining");
	if (GuidePanel::Me) return;
	Pass(1);
	Tap("ArmorMiningPanel/Bag");
	StayOn("ArmorMiningPanel");
	if (!Mining().IsWorking) Tap("ArmorMiningPanel/Start");
	player.Note(Format("has the suit at {0} metres", Mining().depthInt));
	// Read again after the tap on the start button: a suit that still stands idle ends the visits
	// for today.
	if (!Mining().IsWorking) throw EnoughForToday("the suit needs oil or a mechanic");
}

} // namespace

bool FogCity::IsOffered() { return !City().State || Rules::GetResearchTimeRemaining() < 0; }

bool FogCity::Play(Player &player) {
	if (!City().IsLookOpenHlot) return LookForIt(player), false;
	if (lacksMaterials) {
		if (GatherMaterials(player)) return false;
		// With nothing more to fetch he goes on to the city in the same call, where research may
		// set the flag again.
		lacksMaterials = false;
	}
	if (player.GoTo(MapIds::Home)) return false;
	Tap("HomeFunctionPanel/Image/ScienceCity");
	Do("until ScienceCityPanel 20");
	StayOn("ScienceCityPanel");
	if (!See("ScienceCityPanel/Research")) return HearRecordings(), true;
	if (!ArmorModule::IsComplete()) WearParts();
	// Asked again, since `WearParts` may have filled the last place. Research is reached with a
	// suit that is at work or still incomplete.
	if (ArmorModule::IsComplete() && !Mining().IsWorking) return Mine(player), true;
	lacksMaterials = !Research(player);
	return !lacksMaterials;
}

bool FogCity::IsGoalReached() { return !City().ProjectsList.empty() && City().IsIntoResearch; }
