/*
 * Puts replaced save folders aside, named by the day and a running number, instead of deleting
 * them. Keep moves a folder there and notes its path in untold.txt, which TakeUntold later hands
 * out and removes. Supersede settles the newest note without handing it out.
 */
#include "game/save/files/KeptSaves.h"

#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"
#include "game/save/files/FileEncryption.h"
#include "game/save/files/GameFilePath.h"

#include <algorithm>
#include <functional>
#include <utility>

static std::string UntoldFile() { return GameFilePath::OfThisDevice("untold.txt"); }

static bool HoldsAGame(const std::string &folder) {
	auto holdsFiles = [&](const std::string &slot) { return !Files::FilesIn(folder + "/" + slot).empty(); };
	return std::ranges::any_of(Files::FoldersIn(folder), holdsFiles);
}

static Json DeviceFileOf(const std::string &folder) {
	return FileEncryption::FromFile(Files::Read(folder + "/FileSave.txt").value_or("")).value_or(Json());
}

/// Feats and keepsakes of a player who has given up his last game and not begun the next.
static bool HoldsALegacy(const std::string &folder) {
	Json device = DeviceFileOf(folder);
	bool hasPlayed = device["KeepsakePlaces"].Int() > 0 || device["GAchievement"]["SurvivalDays"].Int() > 0;
	return hasPlayed && !device["userID"].AsText().empty();
}

bool KeptSaves::Keep(const std::string &folder) {
	bool isGame = HoldsAGame(folder);
	// A folder with neither a game nor a legacy is not worth a place and is deleted.
	if (!isGame && !HoldsALegacy(folder)) return Files::Remove(folder);

	std::string kept = GameFilePath::GetfilePath(Folder),
	            day = Split(DateTime::From(Clock::LocalDate()).Text(), " ").front();
	// A later one has a higher number, also where an earlier one is gone.
	std::string place, ofToday = Format("{0}/{1}-", kept, day);
	auto all = All();
	// All sorts downwards, so the first match has the highest number of the day: after 9 and 10
	// the next is 11.
	auto last = std::ranges::find_if(all, [&](const std::string &other) { return other.starts_with(ofToday); });
	int number = last == all.end() ? 0 : ToInt(last->substr(ofToday.size()));
	while (place.empty() || Files::Exists(place)) place = ofToday + AsText(++number);
	// Noted before the move, so an interruption between the two cannot leave a kept game without
	// its note. A legacy gets no note.
	if (isGame) Files::Write(UntoldFile(), Files::Read(UntoldFile()).value_or("") + place + "\n");
	return Files::MakeFolder(kept) && Files::Rename(folder, place);
}

std::vector<std::string> KeptSaves::All() {
	std::string kept = GameFilePath::GetfilePath(Folder);
	std::vector<std::string> names = Files::FoldersIn(kept);
	// Of one day, the tenth comes after the ninth.
	std::ranges::sort(names, std::greater(), [](const std::string &name) {
		// As plain text "-9" would come before "-10" in this order, so the number is compared by
		// value. A name without a dash counts as number 0.
		size_t dash = name.rfind('-');
		return dash == name.npos ? std::pair(name, 0) : std::pair(name.substr(0, dash), ToInt(name.substr(dash + 1)));
	});
	for (std::string &name : names) name = kept + "/" + name;
	return names;
}

void KeptSaves::Supersede(const std::string &userID) {
	constexpr const char *Mark = "/goes-on.txt";
	auto untold = Split(Trim(Files::Read(UntoldFile()).value_or("")), "\n");
	std::string last = untold.back();
	if (DeviceFileOf(last)["userID"].AsText() != userID) return; // another's wait there for him
	// The places marked earlier go before the new mark is set; the other way round, the newest
	// would be removed with them.
	for (const std::string &place : All())
		if (Files::Exists(place + Mark)) Files::Remove(place);
	Files::Write(last + Mark, "");
	// Off the list, so TakeUntold does not hand it out.
	untold.pop_back();
	Files::Write(UntoldFile(), Join(untold, "\n") + (untold.empty() ? "" : "\n"));
}

std::string KeptSaves::TakeUntold() {
	std::vector<std::string> places;
	// A move that was cut short has noted its place too.
	for (const std::string &place : Split(Files::Read(UntoldFile()).value_or(""), "\n"))
		if (Files::IsFolder(place) && !std::ranges::count(places, place)) places.push_back(place);
	// The list is removed once read, so each place is handed out a single time.
	Files::Remove(UntoldFile());
	return Join(places, "\n");
}
