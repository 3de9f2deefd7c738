/*
 * Sets the hands and the written time of a watch from the hour, minutes and seconds in the
 * player's exploration schedule. Init runs from Created and reads them unchecked, so the player's
 * data must exist before the panel opens.
 */
#include "game/items/readers/PocketWatchPanel.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/riddle_def.h"

COMPONENT_NAME(PocketWatchPanel)

void PocketWatchPanel::Created() {
	OnClick("Button", &PocketWatchPanel::OnClickBtn);
	OnClick("Ret", &PocketWatchPanel::OnClickRet);
	Init();
}

void PocketWatchPanel::Init() {
	const ExplorationSchedule &clue = *PlayerData::Me->explorationSchedule;
	int hour = clue.PocketWatch_Hour, minutes = clue.PocketWatch_Minutes, seconds = clue.PocketWatch_Seconds;
	auto *watch = CSV::riddle_def::Get(3);
	SetText("Title", watch ? DescFormat::GetDesc(watch->riddle_name()) : "");
	SetText("Button/Text", Word(Words::Confirm));
	SetText("Desc", Word(385));
	// A turn has 360 degrees: 30 for an hour, 6 for a minute or second, negative to go clockwise.
	// Hour 15 gives -450, which looks like -90, three o'clock. The hour hand leaves out the
	// minutes and points straight at its hour.
	At("HourHand")->angles.z = -30.f * float(hour);
	At("MinuteHand")->angles.z = -6.f * float(minutes);
	At("SecondHand")->angles.z = -6.f * float(seconds);
	SetText("Time/Text", GetTimeDEsc(hour) + ":" + GetTimeDEsc(minutes) + ":" + GetTimeDEsc(seconds));
	SetText("TimeSlot/Text", hour >= 12 ? "PM" : "AM");
}

std::string PocketWatchPanel::GetTimeDEsc(int time) { return TimeFormat::SetDoubleDigit(time); }
