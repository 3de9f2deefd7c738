/*
 * Drives a player who looks at the screen anew in each round and does the first thing that needs
 * doing, until his aim is reached. Pursue lets ClearScreen deal with tutorials and dialogs first,
 * then sees to his own needs, and takes the caller's step last. A diary of his last forty lines
 * serves as the error report, as the sign that one dialog holds him up, and as the source of the
 * number of tries that Dismiss gets.
 */
#include "tests/player/Player.h"

#include "game/app/Util.h"
#include "game/units/Hero.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

#include <iostream>

using WorldRecords::Progress;

static constexpr ItemKind Draught{PropType::Material, 10081};
/// Dialogs that can open during a tutorial, whose hand knows nothing of them.
static constexpr std::string_view BesideTheTutorial[] = {"SmallHintPanel", "OfflinePanel", "TaskChallengePanel",
                                                        "MainTaskPanel"};

void Player::FollowTutorial(int untilStep) {
	double until = Clock::Real() + 600;
	while (GuidePanel::Me && Progress().GuideID < untilStep) {
		if (Clock::Real() > until)
			throw std::runtime_error(Format("the tutorial stays at step {0}", Progress().GuideID));
		Screens::FollowHand();
	}
}

// The ninth mishap without a finished round in between ends the pursuit, and so does a dialog that
// fills more than 30 of the 40 diary lines. Rounds that end in ClearScreen leave the count of
// mishaps as it is.
void Player::Pursue(const std::function<bool()> &isReached, const std::function<void()> &step) {
	constexpr int MostSteps = 6000, MostMishaps = 8;
	for (int steps = 0, mishaps = 0; !isReached(); steps++) {
		if (steps > MostSteps || mishaps > MostMishaps || std::ranges::count(diary, Screens::TopDialog()) > 30)
			throw std::runtime_error("he gets no further:\n" + Join({diary.begin(), diary.end()}, "\n"));
		if (betweenSteps) betweenSteps();
		try {
			Finger::Limit limit(isTimeOver);
			// An interrupted step may leave these two as they were at the throw, so they start
			// afresh in each round.
			depth = 0;
			isMakingTool = false;
			if (ClearScreen()) continue;
			bool isBusy =
			    !Screens::IsExploring() && (LookAfterHimself() || HandIn() || Companion::LookAfter(*this) || StockUp());
			if (!isBusy) step();
			mishaps = 0;
		} catch (const Interrupted &mishap) {
			Note(mishap.what());
			mishaps++;
			Finger::Pass(1);
		}
	}
}

void Player::Note(const std::string &what) {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	if (thinksAloud)
		std::cout << Format("day {0} {1}h at {2}, {3}/{4}/{5}: {6}\n", world.Day(), world.Hour(), Screens::Place(),
		                    Hero::GetHeroHp(), Hero::GetHeroVigor(), Hero::GetHeroFood(), what);
	diary.push_back(what);
	if (diary.size() > 40) diary.pop_front();
}

void Player::FollowStep(int step) {
	constexpr double GivesUp = 10 * 60;
	Note(Format("follows step {0} of a tutorial", step));
	double since = Clock::Real();
	Screens::FollowHand();
	// Time adds up while the step stays the same: two calls of 0.3 s on step 14 make 0.6, and the
	// first call on step 15 starts again from its own time.
	onStep = (std::exchange(guideStep, step) == step ? onStep : 0) + Clock::Real() - since;
	if (onStep > GivesUp) throw std::runtime_error(Format("the tutorial stays at step {0}", step));
}

bool Player::ClearScreen() {
	std::string dialog = Screens::TopDialog();
	if (dialog == "PracticeAdvertPanel" || dialog == "PracticePaymentPanel")
		throw std::runtime_error("his way leads through " + dialog);
	if (GuidePanel::Me && !Util::ArrayContain(BesideTheTutorial, dialog)) {
		FollowStep(Progress().GuideID);
	} else if (dialog.empty()) {
		return Defence::Watch();
	} else if (dialog == "DeadPanel" || dialog == "OutMapDeadPanel") {
		Note("dies");
		deaths++;
		if (Judgement::Owned(Draught) == 0) throw std::runtime_error("he has no reviving draught left");
		Finger::Tap(dialog == "DeadPanel" ? "DeadPanel/ReliveButton/Prop" : "OutMapDeadPanel/PropResurgence");
		if (Finger::See("InheritancePanel")) {
			Finger::Tap("InheritancePanel/Content/Scroll View/Viewport/Content/1/Content/Replace");
			Finger::Tap("SmallHintPanel/True");
		}
	} else if (Puzzles::PlayForPet(dialog)) {
		Note("plays for a pet");
	} else if (Screens::IsExploring()) {
		Expedition::Answer(*this);
	} else {
		if (!Finger::See(dialog + "/Finish")) diary.push_back(dialog);
		if (diary.size() > 40) diary.pop_front();
		// Counts how often this dialog stands unbroken at the end of the diary. After "dies" and
		// then its name twice, Dismiss gets 2.
		auto other =
		    std::find_if(diary.rbegin(), diary.rend(), [&](const std::string &line) { return line != dialog; });
		Screens::Dismiss(dialog, int(other - diary.rbegin()));
	}
	return true;
}
