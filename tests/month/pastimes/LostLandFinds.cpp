/*
 * Deals with one thing a call during a running exploration of the Lost Land: a find, else a skill
 * to learn, else a boss. IsOffered and Play try them in the same order, and Play challenges a boss
 * without asking again, as what is left once the other two are ruled out. NextEvent and NextSkill
 * only read the state; Look, Learn and Challenge do the tapping from the exploration panel.
 */
#include "engine/base/Texts.h"
#include "game/items/costs/Costs.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/events/WheelOfFortune.h"
#include "game/modes/lost_land/run/Land.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_skill_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

// Lives as long as the program and is not saved, so the goal counts only what has been done in
// this run.
int done = 0;

/// The last thing that waits for him and asks for nothing that he lacks; -1 when there is none.
int NextEvent() {
	// The size is made an int before 1 is taken off, so an empty list gives -1 and the loop does
	// not run.
	for (int index = int(Land().EventList.size()) - 1; index >= 0; index--) {
		auto *event = LostLandEvents::Waiting(index);
		// Only deliveries ask for goods; any other find is ready, and so is an entry without an
		// event.
		if (!event || event->event_type() != LostLandEvents::Delivery || LostLandEvents::Wanted(*event).AreMet())
			return index;
	}
	return -1;
}

// The first skill in the table that belongs to this map, is not learned, has its parent learned or
// none, and can be paid for. A parent id of 0 marks a skill without a parent.
const CSV::lostland_skill_def *NextSkill() {
	for (const auto &skill : CSV::lostland_skill_def::ms_table)
		if (skill.map_id() == Land().MapID && !LostLandSkillModule::IsLearned(skill.id()) &&
		    (skill.parent_id() == 0 || LostLandSkillModule::IsLearned(skill.parent_id())) &&
		    Costs::Of(skill.unlock_tools_types(), skill.unlock_tools_ids(), skill.unlock_tools_nums()).AreMet())
			return &skill;
	return nullptr;
}

void Look(Player &player, int index) {
	// May be null, as NextEvent lets such entries through; the note then gives type 0.
	auto *event = LostLandEvents::Waiting(index);
	player.Note(Format("looks at find {0}, of type {1}", index, event ? event->event_type() : 0));
	Tap(Format("LostLandExplorePanel/FunctionBtn/Scroll View/Viewport/Content/{0}", index));
	if (See("LostLandBossPanel")) {
		player.fights++;
		return Tap("LostLandBossPanel/Fight");
	}
	std::string dialog = Screens::TopDialog();
	// Other dialogs need one confirming tap; only the wheel stays open for more.
	if (dialog != "LostLandTurntablePanel") return Tap(dialog + "/True");
	// The pause comes after each spin and before the free spins are read again, so the wheel has
	// time to finish.
	for (auto wheel = Land().EventList[size_t(index)]; WheelOfFortune(wheel).FreeSpins() > 0; Pass(10))
		Tap(dialog + "/True");
	Tap(dialog + "/Ret");
}

void Learn(Player &player, int skill) {
	player.Note(Format("learns skill {0} of the Lost Land", skill));
	Tap("LostLandExplorePanel/CampBtn");
	std::string page = "LostLandChildPanel/Skills/";
	NodeRef card = See(page + Format("Map_10000/Cards/{0}", skill));
	// The card sits on one of two map pages; when the first does not show it, the second is used.
	Tap(card ? card : See(page + Format("Map_10001/{0}", skill)));
	Tap("LostLandSkillPanel/True");
}

/// The beast at the camp that is next in line.
void Challenge(Player &player) {
	player.Note("challenges a boss of the Lost Land");
	player.fights++;
	Tap("LostLandExplorePanel/CampBtn");
	Tap("LostLandChildPanel/Tag/2");
	Tap("LostLandChildPanel/Fights/Fight");
	Tap("LostLandBossPanel/Fight");
}

} // namespace

bool LostLandFinds::IsOffered() {
	return See("MainPanel/IconsIncluded/LostLand") && !Land().IsEndExplore &&
	       (NextEvent() >= 0 || NextSkill() || LostLandModule::IsHaveBoss());
}

bool LostLandFinds::Play(Player &player) {
	// Comes before the choice, since a find or a boss may lead to a fight.
	if (player.Recover()) return false;
	Do("until LostLandExplorePanel 20 tapping HintPlotPanel/BG BoxDropPanel/TrueBtn GoToLostLandPanel/True "
	   "MainPanel/IconsIncluded/LostLand MainPanel/IconsIncluded/Arrow");
	StayOn("LostLandExplorePanel");
	if (int event = NextEvent(); event >= 0)
		Look(player, event);
	else if (auto *skill = NextSkill())
		Learn(player, skill->id());
	else
		Challenge(player);
	done++;
	return true;
}

bool LostLandFinds::IsGoalReached() { return done > 0; }
