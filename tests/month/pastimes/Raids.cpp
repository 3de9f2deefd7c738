#include "engine/base/Texts.h"
#include "game/modes/museum/Museum.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

constexpr char Attack[] = "MuseumLaunchAttackPanel/Content/";
bool hasRaidedTogether = false;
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
		return Pass(2);
	}
	throw EnoughForToday("all neighbours are protected");
}

} // namespace

bool Raids::IsOffered() { return See("MainPanel/RightDown/Museum") && Own().finishGuide2 && Own().maxScore > 0; }

bool Raids::Play(Player &player) {
	if (player.Recover()) return false;
	Tap("MainPanel/RightDown/Museum");
	Do("until MuseumPanel 20");
	StayOn("MuseumPanel");
	if (Own().museumBaseInfo.dayTimes < 1) throw EnoughForToday("no raid is left for today");
	Visit();
	Tap("MuseumPanel/FunctionBtn/Right/Fight");
	bool isInCompany = bool(See("SmallHintPanel")); // he is asked whether his teammate comes along
	if (isInCompany) Tap("SmallHintPanel/True");
	if (!WaitFor([] { return bool(See("MuseumLaunchAttackPanel")); }, 5))
		throw EnoughForToday("that museum is protected");
	Pass(1);
	if (!PlaceLineUps()) throw EnoughForToday("he has fewer rested line-ups than that museum has guards");
	Tap(std::string(Attack) + "StartButton");
	for (double end = Clock::Real() + 300; !See("MuseumIntrusionSettlePanel"); Pass(0.5)) {
		if (Clock::Real() > end) throw Interrupted("the raid does not end");
		std::string top = Screens::TopDialog();
		if (top == "MuseumSquarePanel") Tap("MuseumSquarePanel/FightBtn");
		if (top == "MuseumSettlePanel") Tap(top);
	}
	player.fights++;
	hasRaidedTogether |= isInCompany;
	player.Note(isInCompany ? "has raided a museum in company" : "has raided a museum");
	return true;
}

bool Raids::IsGoalReached() { return Own().museumBaseInfo.weekIntegrate > 0; }

bool TeamRaids::IsOffered() {
	return Raids::IsOffered() && Raids::IsGoalReached() && !Own().museumTeamInfo.hasTeam &&
	       Own().museumBaseInfo.teamTimes > 0;
}

/// He finds somebody, and raids with him from then on.
bool TeamRaids::Play(Player &player) {
	Tap("MainPanel/RightDown/Museum");
	Do("until MuseumPanel 20");
	StayOn("MuseumPanel");
	Tap("MuseumPanel/FunctionBtn/Right/Team");
	Pass(1);
	if (See("MuseumTeamPanel/LaunchRequestButton")) {
		player.Note("looks for a teammate");
		Tap("MuseumTeamPanel/LaunchRequestButton");
		Tap("MuseumTeamPanel/LaunchRequestPanel/True");
		Tap("SmallHintPanel/True");
	}
	constexpr double UntilSomebodyComes = 90;
	return WaitFor([] { return Own().museumTeamInfo.hasTeam; }, UntilSomebodyComes);
}

bool TeamRaids::IsGoalReached() { return hasRaidedTogether; }
