/*
 * Looks up what was registered for a type of help, applies it and tells the listeners. The
 * registrations are Aids::Of objects, each of which puts a set of function pointers into one map;
 * the questions about a wait read the same set. A type without an entry gets an empty set, so Give
 * only sends the signal and saves.
 */
#include "game/shop/adverts/Aids.h"

#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "game/app/MainApp.h"
#include "game/app/text/Countdown.h"
#include "game/ui/Toast.h"

#include <map>

Global<Signal<AdvertisementType>> Aids::given;
Global<Signal<AdvertisementType>> Aids::declined;

/// Filled while the program starts, and never changed.
static std::map<AdvertisementType, Aids::Help> &Helps() {
	// The map is made on first use, because static Aids::Of objects in other files may be built
	// before anything in this one.
	static std::map<AdvertisementType, Aids::Help> all;
	return all;
}

Aids::Of::Of(AdvertisementType type, const Help &help) { Helps()[type] = help; }

static Aids::Help HelpOf(AdvertisementType type) {
	auto help = Helps().find(type);
	return help == Helps().end() ? Aids::Help() : help->second;
}

void Aids::Give(AdvertisementType type, int value, Way way) {
	enum { HoursSaved = 1601, ItIsOver = 9950 };
	Help help = HelpOf(type);
	if (help.give) help.give(value, way);
	// The start may be null when nobody waits. A value of 2 moves it back by 7200 seconds.
	if (double *start = help.start ? help.start() : nullptr) {
		*start -= value * 3600.0;
		bool isOver = HasEnded(type); // it may have lacked less than that
		Toast(isOver ? Word(ItIsOver) : Format(Word(HoursSaved), value));
	}
	OnMain([type] {
		(*given)(type);
		if (MainApp::Me) MainApp::Me->SaveFile(false); // what the screens have done was paid for, too
	});
}

bool Aids::IsStillWaiting(AdvertisementType type) {
	Help help = HelpOf(type);
	return help.left && help.left() > 0;
}

bool Aids::HasEnded(AdvertisementType type) {
	Help help = HelpOf(type);
	// Without isOver or left, a help never counts as ended.
	return help.isOver ? help.isOver() : help.left && help.left() <= 0;
}

std::string Aids::TimeLeft(AdvertisementType type) {
	Help help = HelpOf(type);
	if (HasEnded(type)) return "";
	return help.timeLeft ? help.timeLeft() : help.left ? Countdown(help.left()) : "";
}
