/*
 * Keeps one FightMode per type of fight, entered by the constructor of FightMode::Of, and looks it
 * up.
 */
#include "game/fight/replay/FightMode.h"

#include "game/fight/replay/NewFightPanel.h"

#include <map>

/// Filled while the program starts, and never changed.
static std::map<NewFightType, FightMode> &Modes() {
	// Built at first use, because an Of in another file may be constructed before the statics of
	// this one.
	static std::map<NewFightType, FightMode> all;
	return all;
}

FightMode::Of::Of(NewFightType type, const FightMode &mode) { Modes()[type] = mode; }

const FightMode &FightMode::For(NewFightType type) {
	return Modes().at(Modes().contains(type) ? type : NewFightType::其他);
}

bool FightMode::FromPauseOn(const NewFightPanel &screen) { return screen.FightRound() >= FirstRoundToPause; }

void FightMode::Skip(NewFightPanel &screen) { screen.onClickPass(); }
