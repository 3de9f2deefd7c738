// Crosses the screens with their buttons and with what may happen meanwhile. From the main screen, or from a given one,
// it taps each control once, in a copy of the game that is logged in, follows what opens, and tells what the player
// owned more or less afterwards. A tap that has changed something is tried again:
//
// - after something has happened beneath the open screen. It must do the same as on one that was opened afterwards.
// - twice in a hurry, with a service that fails, and with a program that is killed right after it. The player then has
//   either what he paid for, or what he paid with.
//
//     cross [--later] [GAME [SCREEN]]
//     cross [--later] PLAY...
//
// GAME is one of tests/plays/games or of tests/game/save/played, or a data folder with a single saved game. With plays,
// such as tests/plays/islands.play, it goes along with them, and crosses each screen to which they come. Lines that
// begin with "!!" ask for a look.
//
// With --later it compares what is to be seen instead: a screen that was open while something happened must show the
// same as one that is opened afterwards. Several names of screens can then follow the game, and only those are
// compared.

#include "engine/base/DateTime.h"
#include "engine/base/Global.h"
#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/net/Traffic.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/app/BuildSettings.h"
#include "game/app/text/SetLanguage.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/net/socket/GameServerService.h"
#include "game/pets/PetRoster.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/save/TimeSystem.h"
#include "game/shop/FileShopInfo.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/units/hero/HeroVitals.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "service/core/State.h"
#include "tables/item_auxiliary_def.h"
#include "tables/pet_def.h"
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
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <unistd.h>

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

constexpr std::string_view Close = "close "; ///< and the name of a screen that somebody else closes

/// Or what a play's line does, which is no control's name.
bool Tap(const std::string &control) {
	if (control.starts_with(Close)) return LoadPanel::ClosePanel(control.substr(Close.size())), true;
	if (!control.starts_with("Canvas/")) return !PlayHand().Do(control);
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

/// Each rule of an hour gets its turn.
void PassIslandHours() {
	for (int hour = 0; hour < 5; hour++) {
		PlayerData::GetWorldInfo()->TheWorldTimeLong += 3600;
		Pass(2);
	}
}

/// In a bag or a shop above, from which he comes back: half of the goods are gone, of the others he has many, and one
/// has hurt him.
void GainAndSpend() {
	constexpr int Many = 777, FirstOther = 505;
	auto above = Open<LongHintPanel>();
	PlayerData::GetHero()->Gold = Many;
	HeroVitals::ChangeHeroHp(-5);
	for (auto &row : CSV::item_auxiliary_def::ms_table)
		if (row.auxiliary_type() < FirstOther)
			BackpackModule::ResetPropNum(row.auxiliary_type(), row.id(), row.id() % 2 ? Many : 0);
	Pass(6);
	if (above) LoadPanel::ClosePanel(above->node);
}

/// In a screen above he sets every other companion free, and takes in as many strangers.
void ChangeCompanions() {
	auto above = Open<LongHintPanel>();
	Records<Pet> leaving;
	int number = 0;
	for (auto &pet : PlayerData::GetPetHouse())
		if (number++ % 2 == 0) leaving.push_back(pet);
	PetRelease::Release(leaving);
	for (auto &row : CSV::pet_def::ms_table)
		if (row.is_display() == 1 && number-- > 0) PetRoster::TakeIn(PetData::CreatPet(row.id()));
	Pass(6);
	if (above) LoadPanel::ClosePanel(above->node);
}

const std::pair<const char *, void (*)()> Beneath[] = {
    {"the day has changed", [] { ShiftDays(1); }},
    {"a month goes by", [] { ShiftDays(31); }},
    {"the clock is set back", [] { ShiftDays(-1); }},
    {"the device sleeps", [] { PlayHand().Do("later 9h"); }},
    {"some island hours go by", PassIslandHours},
    {"he has gained and spent things", GainAndSpend},
    {"companions have come and gone", ChangeCompanions},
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
	bool leaves = false;  ///< the screen, at once
};
constexpr int Longest = 150; ///< seconds, in which the last try of a request has failed
constexpr const char *NoWay = " || no way", *FromAPlay = "play";
constexpr Trouble None = {"none"};
constexpr Trouble Refused = {"refused", "code 500"};
constexpr Trouble Troubles[] = {
    {"tapped twice", "", true},
    {"killed", "", false, 4},
    {"killed a second later", "", false, 60},
    {"killed before a late answer", "late 20", false, 4},
    {"refused, and continued after a restart", "code 500", false, 60}, // which brings what was paid for
    {"answered late", "late 20", false, -1, Longest},
    {"answered when he has left", "late 20", false, -1, Longest, true},
    {"never answered", "lost", false, -1, Longest},
    {"logged out", "code 403", false, -1, Longest},
    {"answered with garbage", "garbage", false, -1, Longest},
    {"answered with a wrong signature", "signature", false, -1, Longest},
};

/// Of another game's service nothing is left in a copy, but for its addresses.
void StartService(Game &game, bool isInAMatch) {
	BuildSettings::Set("GameServiceAddress", "");
	game.GoOnline();
	if (!isInAMatch) return;
	NetServices::GameServerService::Instance->CheckConnect(true, {});
	Pass(120);
}

/// Roles, looks, talents and rights, which Owned does not count.
void AddLasting(const std::string &name, const Json &value, std::map<std::string, int64_t> &to) {
	for (const Json &id : value.Elements()) to[name + " " + id.AsText()]++;
	for (auto &[right, amount] : value.Members()) AddLasting(right, amount, to);
	if (!value.IsArray() && !value.IsObject()) to[name + " " + value.AsText()]++;
}

/// What the service holds for the player, with what he has paid for with money, and what that has brought for good.
std::map<std::string, int64_t> Held() {
	constexpr const char *Paid = R"(
		SELECT 'paid ' || product AS name, count(*) AS count FROM orders
		WHERE user = ?1 AND paid IS NOT NULL GROUP BY product UNION ALL
		SELECT 'days of the month card', days FROM month_cards WHERE user = ?1)";
	std::map<std::string, int64_t> held = Online::Holdings();
	Service::Change([&](Service::State &state) {
		for (const Json &line : state.store.Rows(Paid, {ToInt(FileSaveData::UserID())}))
			held[line["name"].AsText()] = line["count"].Int64();
	});
	Json account = *Json::Parse(SavedText(FileSaveData::Me->GProperty)),
	     game = *Json::Parse(SavedText(*PlayerData::Me->ThisFileShopInfo));
	for (const char *name : {"RoleList", "TalentList", "SkinList", "HeadframeList", "HomeSkinList", "HomeDecorateList",
	                         "BuyAccessList", "functionAccess"})
		AddLasting(name, account[name], held);
	for (const char *name : {"TalentList", "SkinList", "HeadframeList", "HomeSkinList", "HomeDecorateList"})
		AddLasting(std::string("this game's ") + name, game[name], held);
	return held;
}

/// What the player owned, here and at the service.
class Had {
public:
	std::string Difference() const {
		std::string text = owned.DifferenceTo(Owned::Now());
		constexpr std::string_view NoPossession = "level pass ";
		for (size_t at; (at = text.find(NoPossession)) != std::string::npos;)
			text.erase(at, text.find("; ", at) + 2 - at);
		std::map<std::string, int64_t> now = Held(), changes = now;
		for (auto &[name, count] : holdings) changes[name] -= count;
		for (auto &[name, change] : changes)
			if (change && !name.starts_with("item ")) text += Format("service {0} {1}; ", name, change);
		int shown = FileSaveData::Me->GProperty.Diamond, held = Online::Diamonds();
		if (shown != held) text += Format("{0} diamonds too many are shown; ", shown - held);
		return text;
	}

private:
	Owned owned = Owned::Now();
	std::map<std::string, int64_t> holdings = Held();
};

/// What is to be seen at two moments, a second apart.
class Moments {
public:
	static std::string Now() {
		std::string text;
		for (int moment = 0; moment < 2; moment++) {
			for (auto &[part, look] : Looks()) text += Format("{0}\t{1}\n", part, Replace(look, "\n", " "));
			text += End;
			Pass(60);
		}
		return text;
	}
	explicit Moments(const std::string &text) {
		for (size_t moment = 0; moment < 2; moment++)
			for (auto &line : Split(Split(text, End)[moment], "\n"))
				if (auto words = Split(line, "\t"); words.size() == 2) looks[moment][std::string(words[0])] = words[1];
	}

	/// By part, in words. Of a screen that is closed only this. A countdown may be a second ahead.
	Seen DifferenceTo(const Moments &anew) const {
		Seen parts = looks[0], difference;
		parts.insert(anew.looks[0].begin(), anew.looks[0].end());
		for (auto &[part, look] : parts) {
			std::string panel = part.substr(0, part.find('/'));
			if (!looks[0].contains(panel))
				difference[panel] = "has closed";
			else if (!anew.looks[0].contains(panel))
				difference[panel] = "is not there when opened anew";
			else if (At(0, part) != anew.At(0, part) && At(1, part) != anew.At(1, part) &&
			         At(0, part) != anew.At(1, part) && At(1, part) != anew.At(0, part))
				difference[part] = Format("\"{0}\", and opened anew \"{1}\"", At(0, part), anew.At(0, part));
		}
		return difference;
	}

private:
	static constexpr const char *End = "\f";
	std::string At(size_t moment, const std::string &part) const {
		auto found = looks[moment].find(part);
		return found == looks[moment].end() ? "" : found->second;
	}

	Seen looks[2];
};

class Crossing {
public:
	Crossing(Game &game, std::string screen, size_t depth = 100)
	    : game(game), screen(std::move(screen)), depth(depth) {}

	bool isInAMatch = false; ///< connected with the game server
	bool isLater = false;    ///< compares what is to be seen, not what taps bring

	/// Whether somebody who goes on from the last save still has all.
	void EndHere(const std::string &where, int frames = 1) const {
		std::string outcome = WhatIf::InCopy([&] {
			LogIn();
			SaveGame();
			Had had;
			GoOnAfter(frames);
			return had.Difference() + " ||";
		});
		if (!CoreOf(outcome).empty()) std::cout << "!! killed at " << where << ": " << outcome << std::endl;
	}
	/// What else could be tapped instead, and the line itself when it is no tap.
	void Meet(const std::string &next) {
		line = next;
		std::cout << "-- " << line << std::endl;
		if (!line.starts_with("tap ") && !isLater) {
			std::string outcome = Try({}, line);
			std::cout << line << ": " << outcome << std::endl;
			if (!GainOf(outcome).empty()) Disturb({}, line, outcome);
		}
		Explore();
	}
	static bool IsAct(const std::string &line) { return Acts.contains(line.substr(0, line.find(' '))); }
	/// Somebody waits for the end of a fight, and what it brings.
	static bool IsFight(const std::string &line) {
		auto words = Split(line, " ");
		return words[0] == "until" && std::ranges::any_of(words, [](auto &word) { return ToInt(word) >= 60; });
	}
	/// Whether there is something on the screen that was not tried yet.
	bool IsNew(const std::string &next) {
		line = next;
		return std::ranges::any_of(Controls(), [&](auto &control) {
			return !IsOfTheMainScreen(control.first) && !tried.contains(KeyOf({}, control.first));
		});
	}

	/// The nearest screens first.
	void Explore() {
		std::deque<Place> places = {{}};
		for (; !places.empty(); places.pop_front()) {
			if (isLater && !places.front().way.empty()) CompareLooks(places.front().way);
			std::string byItself = GainOf(Try(places.front().way, "wait 0.1"));
			for (auto &name : Split(WhatIf::InCopy([&] { return List(places.front().way); }), "\n")) {
				const auto &[way, hasChosen] = places.front();
				std::string control(name);
				if (control.empty() || (!screen.empty() && IsOfTheMainScreen(control))) continue;
				if (!tried.insert(KeyOf(way, control) + (hasChosen ? " chosen" : "")).second) continue;
				std::string outcome = Try(way, control);
				std::cout << Join(way, " > ") << " > " << control << ": " << outcome << std::endl;
				if (!isLater && GainOf(outcome) != byItself) Disturb(way, control, outcome);
				if (!isLater && control.ends_with("/Ret~0")) CompareClosing(way, control, outcome, byItself);
				bool opens = outcome.find("|| +") != std::string::npos,
				     isChoice = outcome.find("|| *") != std::string::npos;
				bool isTab = control.find("/Ta") != std::string::npos || control.find("/Tips") != std::string::npos;
				if (way.size() + 1 >= depth) continue;
				if (!opens && !(isChoice && chosen.insert(isTab ? control : KindOf(control)).second)) continue;
				Place next = {way, isChoice && !isTab};
				next.way.push_back(control);
				places.push_back(next);
			}
		}
	}

	/// Whether a place to which he went before something happened shows the same as when he goes there afterwards.
	void CompareLooks(const Way &way) {
		std::cout << "== " << screen << " " << Join(way, " > ") << std::endl;
		Seen restless; // differs anyway: by chance, or because it moves
		auto compare = [&](const char *what, void (*happens)()) {
			std::string late = LookAt(way, happens, true), anew = LookAt(way, happens, false);
			for (auto &outcome : {late, anew})
				if (outcome == NoWay || outcome == "?")
					return void(std::cout << "not compared after this: " << what << std::endl);
			Seen difference = Moments(late).DifferenceTo(Moments(anew));
			if (!happens) restless = difference;
			for (auto &[part, looks] : difference)
				if (!restless.contains(part) && told.insert(KindOf(part)).second)
					std::cout << "!! " << what << ": " << part << ": " << looks << std::endl;
		};
		compare("nothing", nullptr);
		for (auto [name, happens] : Beneath) compare(name, happens);
	}

private:
	inline static const std::set<std::string> Acts = {"tap", "hold", "pick", "touch", "cell", "walk", "throw"};
	struct Place {
		Way way;
		bool hasChosen = false; ///< something in a screen, of which its other buttons may speak
	};

	/// Which a given game is for.
	static bool IsOfTheMainScreen(const std::string &control) {
		return control.starts_with("Canvas/MainPanel/") || control.starts_with("Canvas/HomeFunctionPanel/");
	}
	/// What a question or a settlement is about differs each time.
	std::string KeyOf(const Way &way, const std::string &control) const {
		constexpr const char *Dialogs[] = {"HintPanel/",   "AdFunctionPanel/", "RecoveryTimesPanel/",
		                                   "SettlePanel/", "RewardPanel/",     "NewFightPanel/"};
		bool isOfADialog =
		    std::ranges::any_of(Dialogs, [&](auto *dialog) { return control.find(dialog) != std::string::npos; });
		if (control.find("PracticePaymentPanel/") != std::string::npos) return control + Goods();
		return isOfADialog ? (way.empty() ? line : way.back()) + control : control;
	}
	/// What is being paid for.
	static std::string Goods() {
		NodeRef panel = LoadPanel::GetPanelTrans("PracticePaymentPanel");
		return panel ? panel->Find<Text>("Goods")->text : "";
	}
	static std::string GainOf(const std::string &outcome) { return outcome.substr(0, outcome.find(" ||")); }

	bool Go(const Way &way) const {
		if (screen != FromAPlay) {
			if (!screen.empty()) LoadPanel::AddPanel(screen);
			Pass(45);
		}
		return std::ranges::all_of(way, [](const std::string &control) {
			bool isThere = Tap(control);
			Pass(30);
			return isThere;
		});
	}
	void LogIn() const {
		game.data.path = Paths::Data(); // a restart goes on there
		if (screen == FromAPlay) {
			StartService(game, isInAMatch);
			PlayHand().Do("diamonds 50000");
			return;
		}
		Online::LogIn(game, 50000);
		Pass(10);
	}

	std::string LookAt(const Way &way, void (*happens)(), bool isOpen) const {
		return WhatIf::InCopy([&]() -> std::string {
			constexpr int Settling = 300, Longer = 60; // frames
			LogIn();
			auto go = [&] { return Go(way); };
			auto wait = [&] { return Pass(45 + 35 * int(way.size())), true; }; // for as long
			if (!(isOpen ? go() : wait())) return NoWay;
			Random::Seed(5);
			if (happens) happens();
			Pass(Settling);
			if (!(isOpen ? wait() : go())) return NoWay;
			Pass(Longer);
			return Moments::Now();
		});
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
			Had had;
			std::set<std::string> panels = Panels(), said = Toasts(), told;
			Seen looks = Looks();
			if (!Tap(control)) return " || out of reach";
			if (trouble.isHasty) Tap(control);
			if (trouble.leaves) PlayHand().Do("back");
			if (trouble.killedAfter >= 0) GoOnAfter(trouble.killedAfter);
			for (int i = 0; i < trouble.seconds * 6; i++) {
				Pass(10);
				told.merge(Toasts());
			}
			std::string text = had.Difference() + " ||", gone;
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
		if (screen != FromAPlay) Online::LogIn(game);
		PlayHand().Do("resume");
		Pass(300);
	}

	/// Journeys, invasions and deaths close screens as well: whoever had something lying there gets it back all the
	/// same.
	void CompareClosing(const Way &way, const std::string &control, const std::string &calm,
	                    const std::string &byItself) {
		std::string panel = Split(control, "/")[1];
		if (calm.find(" -" + panel) == std::string::npos) return; // it closes only a part
		std::string closed = Try(way, std::string(Close) + panel);
		if (CoreOf(closed) != CoreOf(calm) && CoreOf(closed) + CoreOf(calm) != CoreOf(byItself + " ||"))
			std::cout << "!! closed by something else: " << closed << "\n   instead of " << calm << std::endl;
	}

	/// The same tap twice, on a screen that is opened anew in between, perhaps after a restart.
	std::string TryAgain(const Way &way, const std::string &control, bool restarts) const {
		return WhatIf::InCopy([&]() -> std::string {
			constexpr int Settling = 150; // frames
			LogIn();
			std::set<std::string> home = Panels();
			Had had;
			for (bool isFirst : {true, false}) {
				if (!Go(way)) return isFirst ? NoWay : had.Difference() + NoWay;
				Random::Seed(5);
				Tap(control);
				Pass(Settling);
				if (!isFirst) break;
				SaveGame();
				if (restarts) GoOnAfter(1);
				for (auto &panel : Panels())
					if (!home.contains(panel)) LoadPanel::ClosePanel(panel);
				Pass(Settling);
			}
			return had.Difference() + " ||";
		});
	}

	void Disturb(const Way &way, const std::string &control, const std::string &calm) {
		if (screen != FromAPlay) {
			std::string twice = TryAgain(way, control, false), gain = CoreOf(twice);
			Compare("again after a restart", TryAgain(way, control, true), twice);
			if (!gain.empty() && gain.find(" -") == std::string::npos && gain != CoreOf(calm))
				std::cout << "?? again and again: " << twice << std::endl;
		}
		bool asksTheService = Try(way, control, Refused) != calm;
		Trouble patience = None;
		patience.seconds = Longest;
		std::string later =
		    asksTheService ? Try(way, control, patience) : ""; // something else may have gone on meanwhile
		for (const Trouble &trouble : Troubles) {
			if (*trouble.answer && !asksTheService) continue;
			const std::string &usual = trouble.seconds == Longest ? later : calm;
			Compare(trouble.name, Try(way, control, trouble), usual);
		}
		for (auto [name, happens] : Beneath) {
			std::string late = Try(way, control, None, nullptr, happens);
			std::string anew = screen == FromAPlay ? calm : Try(way, control, None, happens);
			if (anew != NoWay) Compare(name, late, anew); // else something else is to be done first
		}
	}
	/// Without what a day and an invasion change by themselves. Who is worn out recovers with each second, and his
	/// entry goes at the end.
	static std::string CoreOf(const std::string &outcome) {
		std::string core;
		for (auto &part : Split(GainOf(outcome), "; "))
			if (part.find(" ProjectionHpDataDic/") != std::string::npos)
				core += part.find(" -") == std::string::npos ? "" : part.substr(0, part.rfind(' '));
			else if (part.find(" PlaceTime ") == std::string::npos && !part.starts_with("chore ") &&
			         !part.starts_with("invasion ") && part.find(" AttribList/") == std::string::npos)
				core += part;
		return core;
	}
	void Compare(const char *what, const std::string &outcome, const std::string &usual) {
		std::string core = CoreOf(outcome), instead = CoreOf(usual);
		if (core.empty() || core == instead || !told.insert(core + instead).second) return;
		std::cout << "!! " << what << ": " << outcome << "\n   instead of " << usual << std::endl;
	}

	Game &game;
	const std::string screen; ///< opened first; none for the main screen
	const size_t depth;
	std::string line; ///< of the play, before which it has stopped
	std::set<std::string> tried, chosen, told;
};

/// Carries out a play in this process, and stops before each thing that its player does.
class Along {
public:
	Along(Game &game, bool isLater) : game(game) {
		game.GoOnline();
		crossing.isLater = isLater;
	}

	bool Play(const std::string &file) {
		std::ifstream lines(file);
		std::string line;
		for (int number = 1; std::getline(lines, line); number++) {
			line = Trim(line);
			if (line.empty() || line[0] == '#') continue;
			std::string place = Format("{0}:{1}: {2}", std::filesystem::path(file).filename().string(), number, line);
			auto problem = Do(line, file, place);
			if (!problem) continue;
			std::cout << place << ": " << *problem << std::endl;
			return false;
		}
		return true;
	}

private:
	inline static const std::set<std::string> NotDone = {"expect", "shot", "see", "is", "gone"};
	std::optional<std::string> Do(const std::string &line, const std::string &file, const std::string &place) {
		std::string command = line.substr(0, line.find(' ')), rest(Trim(line.substr(command.size())));
		std::string folder = std::filesystem::path(file).parent_path().string();
		if (command == "include") return Play(folder + "/" + rest) ? std::optional<std::string>() : "failed";
		if (NotDone.contains(command) || command == "restart") isSpoilt = false;
		if (NotDone.contains(command)) return {};
		if (command == "options") return Choose(Split(rest, " "));
		if (command == "restart") return Restart(), std::nullopt;
		if (command == "begin") {
			if (auto problem = PreparedGame::Save(SourceFolder() + "/tests/plays/games/" + rest + ".json"))
				return problem;
			Restart();
			return PlayHand().Do("resume");
		}
		if (line.starts_with("service spoil")) isSpoilt = true;
		if (!isSpoilt && TimeSchedule::Me->TimeIsRun &&
		    ((Crossing::IsAct(line) && crossing.IsNew(line)) || Crossing::IsFight(line)))
			Stop(line, place);
		return PlayHand().Do(line);
	}
	void Restart() {
		game.Restart();
		if (SetLanguage::Wish(language)) {
			SetLanguage::GrantWish();
			SetLanguage::Change(FileSaveData::Me->GSystem.language);
		}
		Random::Seed(++seed);
		WorkAtOnce();
	}
	std::optional<std::string> Choose(const std::vector<std::string> &words) {
		for (size_t i = 0; i + 1 < words.size(); i += 2) {
			DateTime date;
			if (words[i] == "--language") language = words[i + 1];
			if (words[i] == "--date" && std::sscanf(words[i + 1].c_str(), "%d-%d-%dT%d:%d:%d", &date.year, &date.month,
			                                        &date.day, &date.hour, &date.minute, &date.second) == 6)
				Clock::SetDate(double(date.Seconds() - TimeSystem::ZoneAhead));
		}
		return {};
	}
	/// A copy has but one thread, and starts the service anew.
	void Stop(const std::string &line, const std::string &place) {
		using NetServices::GameServerService;
		Traffic::Wait();
		Pass(1);
		crossing.isInAMatch = GameServerService::Instance->Connected();
		GameServerService::CloseClient();
		Traffic::Wait();
		StopThreads();
		if (!crossing.isLater) crossing.EndHere(place);
		if (!crossing.isLater && Crossing::IsFight(line)) crossing.EndHere(place, 600);
		crossing.Meet(line);
		alarm(0);
		StartService(game, crossing.isInAMatch);
	}

	Game &game;
	Crossing crossing{game, FromAPlay, 2};
	uint64_t seed = 1;
	std::string language;
	bool isSpoilt = false; ///< the service, for what comes before the next check; a copy would get that answer instead
};

/// So that he can buy and use whatever he finds.
void FillTheBag() {
	constexpr int Plenty = 50, FirstOther = 505;
	PlayerData::GetHero()->Gold = 1000 * Plenty;
	for (auto &row : CSV::item_auxiliary_def::ms_table)
		if (row.auxiliary_type() < FirstOther) BackpackModule::ResetPropNum(row.auxiliary_type(), row.id(), Plenty);
}

/// What a life that goes on tells him first, until he can tap the main screen.
void LeaveNotices() {
	constexpr int MostNotices = 20, UntilTheNext = 240; // frames
	for (int i = 0; i < MostNotices; i++) {
		Pass(UntilTheNext);
		auto controls = Controls();
		if (std::ranges::any_of(controls, [](auto &control) { return control.first.starts_with("Canvas/MainPanel/"); }))
			return;
		PlayHand().Do("back");
	}
}

void Begin(Game &game, const std::string &name) {
	constexpr auto Over = std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
	if (std::filesystem::is_directory(name)) {
		std::filesystem::copy(name, game.data.path, Over);
		Clock::SetDate(0);
		TimeSystem::GoOnFromLastSave(); // an earlier date would look like a clock that was set back
	} else if (std::filesystem::exists(SourceFolder() + "/tests/game/save/played/" + name)) {
		CopyPlayedGame(name, game.data.path);
	} else {
		return game.Begin(name);
	}
	game.Restart();
	PlayHand().Do("resume");
	LeaveNotices();
}

} // namespace

int main(int count, char **arguments) {
	std::vector<std::string> words(arguments + 1, arguments + count);
	bool isLater = std::erase(words, "--later");
	if (words.empty()) words = {"after-a-month"};
	Game game;
	if (words[0].ends_with(".play")) {
		Along along(game, isLater);
		for (auto &play : words) along.Play(play);
		return 0;
	}
	Begin(game, words[0]);
	FillTheBag();
	FinishWork();
	StopWorkers();
	WorkAtOnce(); // a copy has but one thread
	Pass(60);
	if (isLater && words.size() > 1) {
		for (size_t i = 1; i < words.size(); i++) Crossing(game, words[i]).CompareLooks({});
		return 0;
	}
	Crossing crossing(game, words.size() > 1 ? words[1] : "");
	crossing.isLater = isLater;
	crossing.Explore();
}
