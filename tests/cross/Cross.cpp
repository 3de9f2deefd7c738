// Crosses the screens with their buttons and with what may happen meanwhile. From the main screen, or from a given one,
// it taps each control once, in a copy of the game that is logged in, follows what opens, and tells what the player
// owned more or less afterwards. A tap that has changed something is tried again:
//
// - after something has happened beneath the open screen. It must do the same as on one that was opened afterwards.
// - twice in a hurry, with a service that fails, and with a program that is killed right after it. The player then has
//   either what he paid for, or what he paid with.
//
//     cross [GAME [SCREEN]]
//
// GAME is one of tests/plays/games or of tests/game/save/played. Lines that begin with "!!" ask for a look.

#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/TimeSystem.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "tables/item_auxiliary_def.h"
#include "tests/Game.h"
#include "tests/game/net/Online.h"
#include "tests/game/save/PlayedGames.h"
#include "tests/game/ui/Seen.h"
#include "tests/owned/Owned.h"
#include "tests/soak/Fingers.h"
#include "tests/soak/WhatIf.h"

#include <algorithm>
#include <deque>
#include <filesystem>
#include <iostream>
#include <map>
#include <set>

namespace {

using Way = std::vector<std::string>; ///< controls, tapped one after the other

void Pass(int frames) {
	while (frames-- > 0) Engine::Step(1 / 60.0f);
}

/// By path and number among its namesakes, so that another copy finds it again.
std::map<std::string, NodeRef> Controls() {
	std::map<std::string, NodeRef> found;
	std::map<std::string, int> namesakes;
	for (const NodeRef &control : Fingers::Tappable()) {
		std::string path = control->Path();
		int number = namesakes[path]++;
		if (control->Get<Control>()->usable) found[Format("{0}~{1}", path, number)] = control;
	}
	return found;
}

/// The same for all entries of a list.
std::string KindOf(std::string control) {
	std::erase_if(control, [](char letter) { return letter >= '0' && letter <= '9'; });
	return control;
}

bool Tap(const std::string &control) {
	auto controls = Controls();
	auto found = controls.find(control);
	if (found == controls.end()) return false;
	Input::Press(*Fingers::FreeSpot(*found->second));
	Pass(3);
	Input::Release();
	Pass(2);
	return true;
}

std::set<std::string> Panels() {
	std::set<std::string> names;
	for (const NodeRef &panel : Canvas::Node()->Children())
		if (panel->Shown() && !panel->Dying()) names.insert(panel->name);
	return names;
}

/// What dialogs show, but for the toasts.
Seen Looks() {
	Seen looks;
	for (const NodeRef &panel : Canvas::Node()->Children())
		if (panel->Visible() && !panel->Dying() && panel->name != "GameHintPanel" && panel->name != "MainPanel")
			for (auto &[part, look] : See(*panel)) looks[panel->name + part] = look;
	return looks;
}

std::set<std::string> Toasts() {
	std::set<std::string> texts;
	if (NodeRef panel = LoadPanel::GetPanelTrans("GameHintPanel"))
		for (auto &text : panel->All<Text>())
			if (text->Active() && !text->text.empty()) texts.insert(Replace(text->text, "\n", " "));
	return texts;
}

// What may happen

void ShiftDays(double days) { TimeSystem::Me().RealTime += days * 86400; }

const std::pair<const char *, void (*)()> Beneath[] = {
    {"a month goes by", [] { ShiftDays(31); }},
    {"the clock is set back", [] { ShiftDays(-1); }},
    {"all is spent",
     [] {
	     PlayerData::GetHero()->Gold = 0;
	     PlayerData::GetbackpackInfo()->PropList.clear();
     }},
    {"an invasion begins", HomeInvasionModule::BeginRun},
};

struct Trouble {
	const char *name;
	const char *answer = ""; ///< what becomes of the service's next one
	bool isHasty = false;
	int killedAfter = -1; ///< frames
	int seconds = 2;      ///< until the player looks what he has
};
constexpr int Longest = 150; ///< seconds, in which the last try of a request has failed
constexpr const char *NoWay = " || no way";
constexpr Trouble None = {"none"};
constexpr Trouble Troubles[] = {
    {"tapped twice", "", true},
    {"killed", "", false, 4},
    {"killed before a late answer", "late 20", false, 4},
    {"refused", "code 500"},
    {"answered late", "late 20", false, -1, Longest},
    {"never answered", "lost", false, -1, Longest},
};

class Crossing {
public:
	Crossing(Game &game, std::string screen) : game(game), screen(std::move(screen)) {}

	/// The nearest screens first.
	void Explore() {
		std::deque<Place> places = {{}};
		for (; !places.empty(); places.pop_front())
			for (auto &name : Split(WhatIf::InCopy([&] { return List(places.front().way); }), "\n")) {
				const auto &[way, hasChosen] = places.front();
				std::string control(name);
				if (control.empty() || !tried.insert(KeyOf(way, control) + (hasChosen ? " chosen" : "")).second)
					continue;
				std::string outcome = Try(way, control);
				std::cout << Join(way, " > ") << " > " << control << ": " << outcome << std::endl;
				if (!GainOf(outcome).empty()) Disturb(way, control, outcome);
				bool opens = outcome.find("|| +") != std::string::npos,
				     isChoice = outcome.find("|| *") != std::string::npos;
				bool isTab = control.find("/Ta") != std::string::npos || control.find("/Tips") != std::string::npos;
				if (!opens && !(isChoice && chosen.insert(isTab ? control : KindOf(control)).second)) continue;
				Place next = {way, isChoice && !isTab};
				next.way.push_back(control);
				places.push_back(next);
			}
	}

private:
	struct Place {
		Way way;
		bool hasChosen = false; ///< something in a screen, of which its other buttons may speak
	};

	/// A question's buttons mean something else each time.
	static std::string KeyOf(const Way &way, const std::string &control) {
		return control.find("HintPanel/") == std::string::npos || way.empty() ? control : way.back() + control;
	}
	static std::string GainOf(const std::string &outcome) { return outcome.substr(0, outcome.find(" ||")); }

	/// Empty when one of them is not there.
	bool Go(const Way &way) const {
		if (!screen.empty()) LoadPanel::AddPanel(screen);
		Pass(45);
		return std::ranges::all_of(way, [](const std::string &control) {
			bool isThere = Tap(control);
			Pass(30);
			return isThere;
		});
	}
	void LogIn() const {
		game.data.path = Paths::Data(); // a restart goes on there
		Online::LogIn(game, 50000);
		Pass(10);
	}

	/// Of long lists two entries are enough.
	std::string List(const Way &way) const {
		LogIn();
		std::string names;
		std::map<std::string, int> alike;
		if (Go(way))
			for (auto &[name, control] : Controls())
				if (alike[KindOf(name)]++ < 2) names += name + "\n";
		return names;
	}

	/// What the player then owns more and less; behind "||" the screens that have come and gone, "*" if one only looks
	/// different, and the toasts.
	std::string Try(const Way &way, const std::string &control, const Trouble &trouble = None,
	                void (*before)() = nullptr, void (*beneath)() = nullptr) const {
		return WhatIf::InCopy([&]() -> std::string {
			LogIn();
			constexpr int NewDay = 300; // frames, for the rules that a new date brings
			if (before) before(), Pass(NewDay);
			if (!Go(way)) return NoWay;
			if (beneath) beneath(), Pass(NewDay);
			if (trouble.killedAfter >= 0) SaveGame();
			if (*trouble.answer) Online::Do(Format("spoil * {0}", trouble.answer));
			Random::Seed(5);
			Owned had = Owned::Now();
			std::set<std::string> panels = Panels(), said = Toasts(), told;
			Seen looks = Looks();
			if (!Tap(control)) return " || out of reach";
			if (trouble.isHasty) Tap(control);
			if (trouble.killedAfter >= 0) GoOnAfter(trouble.killedAfter);
			for (int i = 0; i < trouble.seconds * 6; i++) {
				Pass(10);
				told.merge(Toasts());
			}
			std::string text = had.DifferenceTo(Owned::Now()) + " ||", gone;
			for (auto &name : Panels()) text += panels.erase(name) ? "" : " +" + name;
			for (auto &name : panels) gone += " -" + name;
			if (text.ends_with("||") && gone.empty() && Looks() != looks) text += " *";
			for (auto &toast : told) gone += said.contains(toast) ? "" : " \"" + toast + "\"";
			return text + gone;
		});
	}
	static void SaveGame() {
		SlotSave::Begin(FileSaveData::Me->ReadSaveID);
		SlotSave::End();
		FileSaveData::SaveFile();
		Pass(30);
	}
	void GoOnAfter(int frames) const {
		Pass(frames);
		game.Restart();
		Online::LogIn(game);
		PlayHand().Do("resume");
		Pass(300);
	}

	void Disturb(const Way &way, const std::string &control, const std::string &calm) const {
		Trouble patience = None;
		patience.seconds = Longest;
		std::string later = Try(way, control, patience); // something else may have gone on meanwhile
		for (const Trouble &trouble : Troubles) {
			const std::string &usual = trouble.seconds == Longest ? later : calm;
			std::string outcome = Try(way, control, trouble), gain = GainOf(outcome);
			if (!gain.empty() && gain != GainOf(usual)) Tell(trouble.name, outcome, usual);
		}
		for (auto [name, happens] : Beneath) {
			std::string late = Try(way, control, None, nullptr, happens), anew = Try(way, control, None, happens);
			if (anew == NoWay) continue; // something else is to be done first
			if (std::string gain = GainOf(late); !gain.empty() && gain != GainOf(anew)) Tell(name, late, anew);
		}
	}
	static void Tell(const char *what, const std::string &outcome, const std::string &instead) {
		std::cout << "!! " << what << ": " << outcome << "\n   instead of " << instead << std::endl;
	}

	Game &game;
	const std::string screen; ///< opened first; none for the main screen
	std::set<std::string> tried, chosen;
};

/// So that he can buy and use whatever he finds.
void FillTheBag() {
	constexpr int Plenty = 50, FirstOther = 505;
	PlayerData::GetHero()->Gold = 1000 * Plenty;
	for (auto &row : CSV::item_auxiliary_def::ms_table)
		if (row.auxiliary_type() < FirstOther) BackpackModule::ResetPropNum(row.auxiliary_type(), row.id(), Plenty);
}

} // namespace

int main(int count, char **arguments) {
	std::string name = count > 1 ? arguments[1] : "after-a-month";
	Game game;
	if (std::filesystem::exists(SourceFolder() + "/tests/game/save/played/" + name)) {
		CopyPlayedGame(name, game.data.path);
		game.Restart();
		PlayHand().Do("resume");
	} else {
		game.Begin(name);
	}
	FillTheBag();
	FinishWork();
	StopWorkers();
	WorkAtOnce(); // a copy has but one thread
	Pass(60);
	Crossing(game, count > 2 ? arguments[2] : "").Explore();
}
