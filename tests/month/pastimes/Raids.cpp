#include "engine/base/Texts.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/collection/MuseumCollection.h"
#include "game/modes/museum/scene/MuseumViewData.h"
#include "game/modes/museum/showroom/MuseumShowroom.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;

namespace {

constexpr char Attack[] = "MuseumLaunchAttackPanel/Content/";
bool hasRaidedTogether = false;
/// He takes them in turns, since whoever has fought is worn out for the evening.
enum Kind { Plunder, Revenge, Loan, Kinds };
int turns = 0;
Museum::Museum &Own() { return *Museum::Museum::Instance; }

bool IsFit(int lineUp) { return Own().GetFormationByIndex(Museum::Museum::Attacks, lineUp).isAvailable; }

/// Puts a rested line-up against each guard. False when there are more of these.
bool PlaceLineUps() {
	int own = 1;
	for (int guard = 1; guard <= 3; guard++) {
		if (!See(Format("{0}Opponent/Formation/{1}/Image", Attack, guard))) continue;
		while (own <= 3 && !IsFit(own)) own++;
		if (own > 3) return false;
		Do(Format("drag {0}Bottom/Formation/{1} {0}Self/Formation/{2}", Attack, own, guard));
		if (See(Format("{0}Bottom/Formation2/{1}/Image", Attack, guard))) // his teammate's
			Do(Format("drag {0}Bottom/Formation2/{1} {0}Self/Formation2/{1}", Attack, guard));
		own++;
	}
	return true;
}

/// From the choice of line-ups to the settlement. Each kind of raid has a button of its own.
void FightIt(const std::string &start) {
	if (!WaitFor([] { return bool(See("MuseumLaunchAttackPanel")); }, 5))
		throw EnoughForToday("that museum is protected");
	Pass(1);
	if (!PlaceLineUps()) throw EnoughForToday("he has fewer rested line-ups than that museum has guards");
	Tap(Attack + start);
	for (double end = Clock::Real() + 300; !See("MuseumIntrusionSettlePanel"); Pass(0.5)) {
		if (Clock::Real() > end) throw Interrupted("the raid does not end");
		std::string top = Screens::TopDialog();
		if (top == "MuseumSquarePanel") Tap("MuseumSquarePanel/FightBtn");
		if (top == "MuseumSettlePanel") Tap(top);
	}
}

void OpenMuseum() {
	Tap("MainPanel/RightDown/Museum");
	Do("until MuseumPanel 20");
	StayOn("MuseumPanel");
}

bool IsProtected(const NodeRef &neighbour) {
	auto *known = Own().museumOtherUserDataDic.Find(ToInt(neighbour->name));
	return known && *known && (*known)->museumBaseInfo.IsProtectedState();
}

/// The first of those who are proposed that he knows no reason to spare.
void Visit() {
	Tap("MuseumPanel/FunctionBtn/Right/Search");
	Pass(1);
	NodeRef list = See("MuseumSearchPanel/SearchResult/Viewport/Content");
	for (const NodeRef &neighbour : list ? list->Children() : std::vector<NodeRef>()) {
		if (neighbour->Dying() || IsProtected(neighbour)) continue;
		Tap(neighbour->At("ModifyButton"));
		Pass(2);
		return StayOn("MuseumPanel");
	}
	throw EnoughForToday("all neighbours are protected");
}

/// On the last of those who took something from him. False when nobody did.
bool TakeRevenge() {
	if (Own().museumBaseInfo.revengeTimes < 1) return false;
	Tap("MuseumPanel/FunctionBtn/Right/FightRecord");
	Pass(1);
	Tap("MuseumRecordPanel/Tags/2");
	for (const NodeRef &record : See("MuseumRecordPanel/RecordList/Viewport/Content")->Children()) {
		if (!record->At("RevengeButton")->Visible()) continue;
		Tap(record->At("RevengeButton"));
		FightIt("RevengeButton");
		return true;
	}
	Tap("MuseumRecordPanel/Ret");
	return false;
}

/// The first exhibit in the showroom of the museum that he visits. False when there is none.
bool Borrow() {
	using namespace Museum;
	auto &view = *Own().museumViewData;
	auto &placed = view.Placed(PlaceType::Decoration);
	auto isShowroom = [](auto &thing) { return MuseumCollection::IsShowroomDecoration(thing->ID); };
	auto room = std::ranges::find_if(placed, isShowroom);
	int showcase = 1;
	while (showcase <= MuseumShowroom::DefaultShowcases &&
	       !view.Showroom().ExhibitIn(MuseumShowroom::Artifact, showcase))
		showcase++;
	if (room == placed.end() || showcase > MuseumShowroom::DefaultShowcases || Own().museumBaseInfo.stealTimes < 1)
		return false;
	Do(Format("cell {0} {1}", (*room)->x + 2, (*room)->y + 1));
	if (!See("MuseumShowroomPanel")) return false; // it stands out of reach
	Tap(Format("MuseumShowroomPanel/Showcases/{0}", showcase));
	if (!See("SmallHintPanel")) { // it is lent already, perhaps to him
		Tap("MuseumShowroomPanel/Export");
		return false;
	}
	Tap("SmallHintPanel/True");
	FightIt("StealButton");
	return true;
}

} // namespace

bool Raids::IsOffered() { return See("MainPanel/RightDown/Museum") && Own().finishGuide2 && Own().maxScore > 0; }

bool Raids::Play(Player &player) {
	if (player.Recover()) return false;
	OpenMuseum();
	int kind = turns % Kinds;
	auto finish = [&](const char *what) {
		turns++;
		player.fights++;
		player.Note(what);
		return true;
	};
	if (kind == Revenge && TakeRevenge()) return finish("has taken revenge");
	if (Own().museumBaseInfo.dayTimes < 1) throw EnoughForToday("no raid is left for today");
	Visit();
	if (kind == Loan && Borrow()) return finish("has borrowed an exhibit");
	Tap("MuseumPanel/FunctionBtn/Right/Fight");
	bool isInCompany = bool(See("SmallHintPanel")); // he is asked whether his teammate comes along
	if (isInCompany) Tap("SmallHintPanel/True");
	FightIt("StartButton");
	hasRaidedTogether |= isInCompany;
	return finish(isInCompany ? "has raided a museum in company" : "has raided a museum");
}

bool Raids::IsGoalReached() { return Own().museumBaseInfo.weekIntegrate > 0; }

bool TeamRaids::IsOffered() {
	if (!Raids::IsOffered() || !Raids::IsGoalReached()) return false;
	return Own().museumTeamInfo.hasTeam ? Own().museumBaseInfo.dayTimes > 0 : Own().museumBaseInfo.teamTimes > 0;
}

/// He finds somebody, and raids with him at once, since the company does not last.
bool TeamRaids::Play(Player &player) {
	if (Own().museumTeamInfo.hasTeam) {
		turns = Plunder;
		return Raids::Play(player);
	}
	OpenMuseum();
	Tap("MuseumPanel/FunctionBtn/Right/Team");
	Pass(1);
	if (See("MuseumTeamPanel/LaunchRequestButton")) {
		player.Note("looks for a teammate");
		Tap("MuseumTeamPanel/LaunchRequestButton");
		Tap("MuseumTeamPanel/LaunchRequestPanel/True");
		Tap("SmallHintPanel/True");
	}
	constexpr double UntilSomebodyComes = 90;
	WaitFor([] { return Own().museumTeamInfo.hasTeam; }, UntilSomebodyComes);
	return false;
}

bool TeamRaids::IsGoalReached() { return hasRaidedTogether; }
