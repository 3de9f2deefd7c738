// Plays the game for some minutes with fingers that know nothing: taps on whatever can be tapped, drags, types, leaves
// the program and comes back, lets days pass; kills the game without warning and starts it again on the same data.
// It begins with a first start, and after every few lives with another game: in turn one that was really played, to
// the middle or the end of the story, and one of the plays' prepared games. Most lives have the game's service, whose
// answers are spoilt now and then.
// Finds crashes, errors that repeat, screens without a way out, a clock that stays stopped, lost saves, memory that
// grows, things of the player's that change by themselves, money that goes without a price, and texts that nobody
// should read. What may only look wrong is told as well: screens that show another thing when they look again, and
// hasty taps that bring something else than patient ones.
//
//     soak [SECONDS [SEED [odd]]]
//
// The seed that it prints repeats the run, as far as the writing of saves beside the game allows. With "odd", every
// other life is played with changed values, in a copy of the saves or in the tables; there only crashes count.

#include "engine/App.h"
#include "engine/Engine.h"
#include "engine/base/Jobs.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "engine/draw/Video.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/app/Log.h"
#include "game/app/MainApp.h"
#include "game/app/StartScene.h"
#include "game/app/text/SetLanguage.h"
#include "game/net/LocalService.h"
#include "game/plays/PreparedGame.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/LinkJump.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "tests/SourceFolder.h"
#include "tests/TempFolder.h"
#include "tests/game/save/PlayedGames.h"
#include "tests/owned/Entry.h"
#include "tests/soak/Doors.h"
#include "tests/soak/Fingers.h"
#include "tests/soak/Notices.h"
#include "tests/soak/OddValues.h"
#include "tests/soak/WhatIf.h"

#include <malloc.h>
#include <sanitizer/allocator_interface.h>

#include <chrono>
#include <csignal>
#include <filesystem>
#include <iostream>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <sys/wait.h>
#include <tuple>
#include <unistd.h>

using Fingers::FreeSpot, Fingers::Tappable;

namespace {

constexpr int Slots = 5, LivesOfAGame = 3;

uint64_t MemoryInUse() {
#if __has_feature(address_sanitizer)
	return __sanitizer_get_current_allocated_bytes();
#else
	return mallinfo2().uordblks + mallinfo2().hblkhd;
#endif
}

/// Tells the program that started this one what becomes of the game, a line for each event: "entered SLOT TIME",
/// "saved SLOT TIME" with the world's time, "empty SLOT", "date SECONDS", "memory BYTES", "taps NUMBER",
/// "map ID", "layout NAME", "screen NAME", "did WHAT", "known SLIP", "wrong WHAT", "perhaps WHAT", "stuck WHY".
class Reporter {
public:
	Reporter(int pipe, bool isNew) : pipe(pipe), isNew(isNew) {}

	void Tell(const std::string &line) {
		if (write(pipe, (line + "\n").data(), line.size() + 1) < 0) _exit(1);
	}
	/// After every frame.
	void Look() {
		const FileSaveData &device = *FileSaveData::Me;
		bool isSaving = SlotSave::Running(); // also ends one that is done
		for (int i = 0; i < Slots; i++)
			if (std::exchange(isUsed[i], device.IsUsed(i)) && !isUsed[i]) Tell(Format("empty {0}", i));

		int slot = device.ReadSaveID, last = std::exchange(folder, device.FolderOf(slot));
		int64_t time = PlayerData::GetWorldInfo(0)->TheWorldTimeLong;
		bool isRunning = TimeSchedule::Me->TimeIsRun;
		bool goesOn = std::exchange(isAtTheTitle, LoadPanel::PanelIsActive("StartUIPanel"));
		if (owned && (!Owned::AwaitsOrders() || --framesToWait <= 0)) TellSlips(*std::exchange(owned, {}));
		if (!std::exchange(wasRunning, isRunning) && isRunning) {
			Tell(Format("entered {0} {1}", slot, time));
			// What was asked for earlier in this run may still be answered meanwhile.
			bool isAwaiting = std::exchange(hasEntered, true) && !device.GSystem.UnsettledRequests.empty();
			if (goesOn && !isNew && !isAwaiting) {
				owned = Owned::Saved(last);
				framesToWait = 600;
			}
		} else if (isRunning && last != folder) {
			Tell(Format("saved {0} {1}", slot, beforeSave));
		}
		if (!isSaving) beforeSave = time;
		if (int now = PlayerData::GetHero()->MoveState.MapID; isRunning && std::exchange(map, now) != now)
			Tell(Format("map {0}", now));
		for (const NodeRef &panel : Canvas::Node()->Children())
			if (panel->Shown() && screens.insert(panel->name).second) Tell("screen " + panel->name);
	}
	void TellLayouts() {
		for (const std::string &layout : Layouts::All()) Tell("layout " + layout.substr(layout.find('/') + 1));
	}
	void TellNoticed(const char *how, const std::vector<std::string> &lines) {
		for (std::string line : lines) {
			std::ranges::replace(line, '\n', ' ');
			if (noticed.insert(line).second) Tell(Format("{0} {1}", how, line.substr(0, 1000)));
		}
	}
	/// Until then nobody taps: what was paid for comes a little later.
	bool IsComparing() const { return owned.has_value(); }
	/// Ends the life, and leaves a picture.
	[[noreturn]] void GiveUp(const std::string &why) {
		PlayHand().Do("shot soak-stuck.png");
		Tell("stuck " + why);
		_exit(0);
	}

private:
	void TellSlips(const Owned &saved) {
		std::string faults;
		for (auto &[slip, isKnown] : Entry::Slips(saved, Owned::Now()))
			isKnown ? Tell("known " + slip) : void(faults += "; " + slip);
		if (!faults.empty()) GiveUp("by itself there changed" + faults.substr(1));
	}

	std::set<std::string> screens, noticed;
	int pipe, folder = -1, map = 0;
	bool isNew; ///< no game has saved it yet; the first entry sets much right
	bool isUsed[Slots] = {}, wasRunning = false, isAtTheTitle = false, hasEntered = false;
	int64_t beforeSave = 0;
	std::optional<Owned> owned; ///< by the save that was entered, until it has been compared
	int framesToWait = 0;
};

/// One run of the program, until it is killed or ends by itself.
class Life {
public:
	Life(uint64_t seed, int pipe, bool isNew, bool isAlone)
	    : chance(seed), reporter(pipe, isNew), isAlone(isAlone), framesLeft(Draw(60, Draw(0, 4) ? 20000 : 200000)) {}

	void Live() {
		while (!App::Ending()) {
			if (reporter.IsComparing()) {
				Pass(1);
				continue;
			}
			MoneyBefore money;
			Act();
			reporter.TellNoticed("wrong", money.Missing());
			if (Draw(0, 4) == 0) reporter.TellNoticed("wrong", Notices::Misprinted());
			if (Draw(0, 19) == 0) reporter.TellNoticed("perhaps", Notices::Blurred());
			if (Draw(0, 4) == 0) reporter.TellNoticed("perhaps", Notices::Stale());
			MindTheWayOut();
		}
		TellEnd();
		App::TellQuitting();
		Engine::End();
	}

private:
	int Draw(int low, int high) { return std::uniform_int_distribution(low, high)(chance); }

	void Pass(int frames) {
		constexpr int Minute = 3600;
		while (frames-- > 0 && !App::Ending()) {
			alarm(60);
			App::Frame(1 / 60.0f);
			reporter.Look();
			MindTheClock();
			if (--framesLeft % Minute == 0) reporter.Tell(Format("memory {0}", MemoryInUse()));
			if (framesLeft > 0) continue;
			TellEnd();
			raise(SIGKILL);
		}
	}

	/// The next life begins on that date: a clock that was set back would make saves older than what they hold.
	void TellEnd() {
		reporter.Tell(Format("taps {0}", taps));
		reporter.Tell(Format("date {0}", int64_t(Clock::Date())));
	}

	/// With nothing over the main screen the world goes on.
	void MindTheClock() {
		constexpr int Patience = 30 * 60; // frames
		int64_t now = PlayerData::GetWorldInfo(0)->TheWorldTimeLong;
		bool mayStand = std::exchange(worldTime, now) != now || !TimeSchedule::Me->TimeIsRun ||
		                LoadPanel::ExistenceOtherPanel("") ||
		                LoadPanel::PanelIsActive(2, {"GuidePanel", "PlotPanel", "HintPlotPanel", "DeadPanel",
		                                             "HomeBuildPlacePanel", "PropInfoPanel"});
		stillFrames = mayStand ? 0 : stillFrames + 1;
		if (stillFrames > Patience) reporter.GiveUp("the clock stands, with no dialog open");
	}

	/// Whoever has long been kept from the main screen by the same panels tries everything on them.
	void MindTheWayOut() {
		constexpr int Patience = 40, Rounds = 12; // acts, and times through all controls
		constexpr int Pages = 30;                 // that a guide may have before it lets go
		std::set<std::string> panels = TappablePanels();
		bool isHeld = std::exchange(holding, panels) == panels && !panels.contains("MainPanel") &&
		              !panels.contains("StartUIPanel");
		heldActs = isHeld ? heldActs + 1 : 0;
		if (heldActs < Patience) return;
		heldActs = 0;
		auto isOut = [&] { return App::Ending() || TappablePanels() != panels; };
		std::map<std::string, int> tapped;
		for (int round = 0; round < Rounds; round++) {
			std::vector<NodeRef> controls = Tappable();
			// Back and forth leads nowhere in a book, so one control after the other is tapped again and again.
			NodeRef turner = controls.empty() ? NodeRef() : controls[size_t(Draw(0, int(controls.size()) - 1))];
			for (int page = 0; page < Pages && turner; page++)
				if (TapOn(*turner); isOut()) return;
			for (size_t left = Tappable().size(); left > 0; left--) {
				if (NodeRef control = LeastTapped(tapped)) TapOn(*control);
				if (isOut()) return;
			}
			Drag();
			for (int second = 0; second < 10; second++)
				if (Pass(60); isOut()) return;
		}
		std::string why = "no way out of";
		for (const std::string &panel : panels) why += " " + panel;
		reporter.GiveUp(why);
	}

	/// Of what can be reached now: a button may have covered others, the way out too.
	NodeRef LeastTapped(std::map<std::string, int> &tapped) {
		std::vector<NodeRef> controls = Tappable();
		if (controls.empty()) return {};
		std::ranges::shuffle(controls, chance);
		NodeRef next = *std::ranges::min_element(controls, {}, [&](const NodeRef &one) { return tapped[one->Path()]; });
		tapped[next->Path()]++;
		return next;
	}

	void Act() {
		if (TimeSchedule::Me->TimeIsRun && !LoadPanel::PanelIsActive("GuidePanel") && Draw(0, 30) == 0)
			return OpenAnything();
		int kind = Draw(0, 999);
		if (kind < 880)
			Tap();
		else if (kind < 935)
			Drag();
		else if (kind < 940)
			Press(KeyCode::Back); // leads out of the game
		else if (kind < 960)
			Input::Type(Draw(0, 1) ? "7" : "小明<color=#");
		else if (kind < 970)
			Leave();
		else if (kind < 975)
			Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
		else if (kind < 985)
			MeddleWithTheService();
		else if (kind < 998)
			Pass(Draw(0, 600));
		else
			Pass(Draw(0, 30000));
	}

	static std::set<std::string> TappablePanels() {
		std::set<std::string> names;
		for (const NodeRef &control : Tappable())
			for (const NodeRef &panel : Canvas::Node()->Children())
				if (control->Inside(*panel)) names.insert(panel->name);
		return names;
	}

	void Tap() {
		std::vector<NodeRef> within = Tappable();
		if (within.empty()) return Pass(10);
		NodeRef target = within[size_t(Draw(0, int(within.size()) - 1))];
		// Whoever wants to play finds the way into the game.
		static constexpr std::string_view WayIn[] = {"Start", "True", "Next", "Into"};
		if (!TimeSchedule::Me->TimeIsRun && Draw(0, 1))
			for (auto &node : within)
				if (std::ranges::count(WayIn, node->name)) target = node;
		if (isAlone && TimeSchedule::Me->TimeIsRun && Draw(0, 2) == 0 && wondered.insert(target->Path()).second)
			Wonder(*target, *within[size_t(Draw(0, int(within.size()) - 1))]);
		TapOn(*target);
	}
	void Wonder(Node &target, Node &other) {
		auto spot = FreeSpot(target), second = FreeSpot(other);
		if (!spot || !second || !WhatIf::CanTry()) return;
		reporter.Tell("did look at " + target.Path());
		reporter.TellNoticed("perhaps", WhatIf::TappedTwice(*spot));
		if (*spot == *second) return;
		reporter.Tell("did look at " + other.Path());
		reporter.TellNoticed("perhaps", WhatIf::TappedTogether(*spot, *second));
	}
	void TapOn(Node &target) {
		reporter.Tell("did tap " + target.Path());
		Input::Press(FreeSpot(target).value_or(Vec2()));
		Pass(Draw(0, 9) ? 5 : 60);
		Input::Release();
		taps++;
		Pass(Draw(1, 30));
	}
	void Drag() {
		Vec2 screen = Canvas::ScreenSize();
		auto anywhere = [&] { return Vec2(float(Draw(0, int(screen.x))), float(Draw(0, int(screen.y)))); };
		Input::Press(anywhere());
		for (int i = Draw(1, 8); i > 0; i--) {
			Pass(2);
			Input::Move(anywhere());
		}
		Pass(1);
		Input::Release();
		Pass(5);
	}
	/// A screen that needs nothing more than to be opened.
	void OpenAnything() {
		if (Draw(0, 3) == 0) {
			int link = Doors::Links[size_t(Draw(0, int(std::size(Doors::Links)) - 1))];
			reporter.Tell(Format("did follow link {0}", link));
			LinkJump::InitJump(link, 0, 0);
			return Pass(30);
		}
		const char *door = Doors::All[size_t(Draw(0, int(std::size(Doors::All)) - 1))];
		reporter.Tell(std::string("did open ") + door);
		LoadPanel::AddPanel(door);
		Pass(30);
	}
	/// Does nothing without a service.
	void MeddleWithTheService() {
		static constexpr const char *Ways[] = {"code 500", "garbage", "empty", "signature", "late 20", "lost"};
		static constexpr const char *Others[] = {"service expire", "diamonds 5000", "service offers on",
		                                         "service mail 200:200:50,1:10010:2 A gift"};
		std::string command = Draw(0, 1) ? Format("service spoil * {0}", Ways[Draw(0, std::size(Ways) - 1)])
		                                 : Others[Draw(0, std::size(Others) - 1)];
		reporter.Tell("did " + command);
		PlayHand().Do(command);
	}
	void Press(KeyCode key) {
		Input::PressKey(key, true);
		Pass(2);
		Input::PressKey(key, false);
		Pass(2);
	}
	/// To another program and back.
	void Leave() {
		reporter.Tell("did leave");
		App::Paused()(true);
		reporter.Look();
		if (Draw(0, 3) == 0) framesLeft = 1; // the system ended it meanwhile
		Pass(1);
		App::Paused()(false);
	}

	std::mt19937_64 chance;
	Reporter reporter;
	const bool isAlone; ///< without a service
	int framesLeft, taps = 0, stillFrames = 0, heldActs = 0;
	int64_t worldTime = 0;
	std::set<std::string> wondered; ///< about these controls, once each
	std::set<std::string> holding;  ///< the panels that could be tapped after the last act
};

void StartGame(uint64_t seed, double date, bool isOnline) {
	Clock::SetDate(date);
	Random::Seed(seed);
	if (!Video::Open({.headless = true, .width = 1024, .height = 768})) _exit(1);
	StartScene::Build();
	if (isOnline) LocalService::Start(seed);
	MainApp::Me->SetPlatform("110");
}

[[noreturn]] void RunLife(uint64_t seed, double date, int pipe, bool isNew, Chance *oddRows) {
	if (seed / 5 % 2) SetLanguage::Wish("en");
	bool isAlone = seed % 5 == 0;
	StartGame(seed, date, !isAlone);
	if (isAlone) WorkAtOnce();
	if (oddRows) ChangeRows(*oddRows);
	if (isNew) Reporter(pipe, true).TellLayouts();
	Life(seed, pipe, isNew, isAlone).Live();
	_exit(0);
}

// The program that starts it again and again

class Soak {
public:
	Soak(double seconds, uint64_t seed, bool hasOddLives) : seconds(seconds), seed(seed), hasOddLives(hasOddLives) {}

	bool Run() {
		using Clock = std::chrono::steady_clock;
		auto end = Clock::now() + std::chrono::duration<double>(seconds);
		while (problem.empty() && Clock::now() < end) {
			if (lives > 0 && lives % LivesOfAGame == 0) BeginAnotherGame(lives / LivesOfAGame);
			if (hasOddLives && lives % 2)
				LiveOddly();
			else
				LiveOn();
			lives++;
			date += double(seed % 7) * 3600;
		}
		std::cout << Format("seed {0}: {1} lives, {2} taps, {3} games entered, {4} saves, {5} MB at the most\n", seed,
		                    lives, taps, entries, saves, most >> 20);
		for (auto [map, times] : visits) std::cout << Format("on map {0}: {1} times\n", map, times);
		std::cout << Format("{0} screens:", screens.size());
		for (const std::string &screen : screens) std::cout << " " << screen, unseen.erase(screen);
		std::cout << Format("\n{0} were not seen:", unseen.size());
		for (const std::string &screen : unseen) std::cout << " " << screen;
		std::cout << "\n";
		for (auto &[error, times] : allErrors) std::cout << Format("in {0} lives: {1}\n", times, error);
		for (auto &[slip, times] : known) std::cout << Format("{0} times, as is known: {1}\n", times, slip);
		if (problem.empty()) return mistakes == 0;
		std::string output = Files::Read(Output()).value_or("");
		output += Files::Read(Log::GetLogPath()).value_or("");
		std::cout << output.substr(output.size() - std::min<size_t>(output.size(), 8000));
		TellDeeds(40);
		std::cout << Format("in life {0}, of {1}: {2}\n", lives - 1, game, problem);
		return false;
	}

private:
	std::string Output() const { return data / "output"; }

	void BeginAnotherGame(int number) {
		Files::Remove(data.path);
		Files::MakeFolder(data.path);
		Paths::SetData(data.path);
		saved.clear();
		deeds.clear();
		number % 2 ? BeginPlayedGame(number / 2) : BeginPreparedGame();
	}

	void BeginPlayedGame(int number) {
		constexpr const char *Games[] = {"after-a-month", "end-of-the-story", "middle-of-the-story"};
		game = Games[size_t(number) % std::size(Games)];
		CopyPlayedGame(game, data.path);
		date = std::max(date, AfterPlayedGames);
	}

	void BeginPreparedGame() {
		std::string folder = SourceFolder() + "/tests/plays/games/";
		std::vector<std::string> games = Files::FilesIn(folder);
		game = games[std::mt19937_64(seed + uint64_t(lives))() % games.size()];
		std::cout.flush();
		if (fork() == 0) {
			StartGame(seed, date, false);
			_exit(PreparedGame::Save(folder + game) ? 1 : 0);
		}
		int state = 0;
		wait(&state);
		if (state != 0) problem = "cannot prepare the game";
	}

	void LiveOn() {
		Paths::SetData(data.path);
		StartLife();
		CheckMemory();
		CountErrors();
	}

	/// Nothing of it is kept.
	void LiveOddly() {
		TempFolder copy;
		std::filesystem::copy(data.path, copy.path, std::filesystem::copy_options::recursive);
		Paths::SetData(copy.path);
		Chance chance(uint32_t(seed * 1009 + uint64_t(lives)));
		bool hasOddRows = chance() % 2 == 0;
		for (const std::string &folder : Files::FoldersIn(copy.path))
			for (const std::string &file : Files::FilesIn(copy / folder))
				if (!hasOddRows) ChangeValues(copy / folder + "/" + file, chance);

		auto before = std::tuple(saved, date, saves, entries);
		saved.clear();
		isOdd = true;
		StartLife(hasOddRows ? &chance : nullptr);
		isOdd = false;
		std::tie(saved, date, saves, entries) = before;
	}

	void StartLife(Chance *oddRows = nullptr) {
		int ends[2];
		if (pipe(ends) != 0) return void(problem = "no pipe");
		std::cout.flush();
		pid_t process = fork();
		if (process == 0) {
			close(ends[0]);
			if (!freopen(Output().c_str(), "w", stdout) || dup2(1, 2) < 0) _exit(1);
			RunLife(seed * 1000003 + uint64_t(lives), date, ends[1], saved.empty(), oddRows);
		}
		close(ends[1]);
		deeds.push_back("a start");
		memory.clear();
		isAtTheTitle = true;
		FILE *reports = fdopen(ends[0], "r");
		for (char line[4000]; fgets(line, sizeof line, reports);) Hear(std::string(Trim(line)));
		fclose(reports);
		int state = 0;
		waitpid(process, &state, 0);
		bool isFine =
		    (WIFSIGNALED(state) && WTERMSIG(state) == SIGKILL) || (WIFEXITED(state) && WEXITSTATUS(state) == 0);
		bool hangs = WIFSIGNALED(state) && WTERMSIG(state) == SIGALRM;
		if (isFine || !problem.empty()) return;
		if (hangs)
			problem = "a frame took a minute";
		else
			problem = WIFSIGNALED(state) ? Format("the game crashed with signal {0}", WTERMSIG(state))
			                             : Format("the game ended with {0}", WEXITSTATUS(state));
	}

	/// Those that differ only in their numbers are told once.
	void HearNotice(const std::string &line, bool isWrong) {
		std::string kind;
		for (char letter : line)
			if (letter < '0' || letter > '9') kind += letter;
		if (!noticed.insert(kind).second) return;
		std::cout << Format("in life {0}, of {1}: {2}\n", lives, game, line);
		TellDeeds(isWrong ? 10 : 1);
		mistakes += isWrong;
	}

	/// The last ones, so that somebody can repeat them.
	void TellDeeds(size_t count) {
		for (size_t i = deeds.size() - std::min(deeds.size(), count); i < deeds.size(); i++)
			std::cout << "  " << deeds[i] << "\n";
		std::cout.flush();
	}

	void Hear(const std::string &line) {
		auto words = Split(line, " ");
		if (words.size() < 2) return;
		int64_t value = ReadInt64(words.back()).value_or(0);
		int slot = ToInt(words[1]);
		if (words[0] == "stuck") problem = line;
		if (words[0] == "did") deeds.push_back(line.substr(words[0].size() + 1));
		if (words[0] == "known") known[line.substr(words[0].size() + 1)]++;
		if (words[0] == "layout") unseen.insert(words[1]);
		if (!isOdd && (words[0] == "wrong" || words[0] == "perhaps")) HearNotice(line, words[0] == "wrong");
		if (words[0] == "screen") screens.insert(words[1]);
		if (words[0] == "map") visits[value]++;
		if (words[0] == "taps") taps += value;
		if (words[0] == "date") date = double(value);
		if (words[0] == "memory") memory.push_back(value), most = std::max(most, value);
		if (words[0] == "empty") saved.erase(slot);
		if (words[0] == "saved") {
			saves++;
			saved[slot] = value;
		}
		if (words[0] == "entered") {
			entries++;
			if (std::exchange(isAtTheTitle, false)) memory.clear();
			if (saved.contains(slot) && value < saved[slot])
				problem = Format("slot {0} was saved at {1} and went on at {2}", slot, saved[slot], value);
		}
	}

	/// A game that has run for a while has made all that it needs. Pictures come and go on top of that, so the least of
	/// its last minutes is compared with the most of its first.
	void CheckMemory() {
		constexpr int Settled = 10; // minutes
		constexpr int64_t Leeway = 30 << 20;
		if (std::ssize(memory) <= 2 * Settled) return;
		int64_t early = *std::max_element(memory.begin(), memory.begin() + Settled);
		int64_t late = *std::min_element(memory.end() - Settled, memory.end());
		if (late > early + Leeway) problem = Format("memory grew from {0} to {1} MB", early >> 20, late >> 20);
	}

	void CountErrors() {
		constexpr int Often = 20;
		std::map<std::string, int> errors;
		for (auto &line : Split(Files::Read(Log::GetLogPath()).value_or(""), "\n"))
			if (size_t at = line.find("Error  :"); at != std::string::npos)
				if (++errors[line.substr(at)] == Often && problem.empty())
					problem = "an error repeats: " + line.substr(at);
		for (auto &[error, times] : errors) allErrors[error]++;
	}

	const double seconds;
	const uint64_t seed;
	const bool hasOddLives;
	TempFolder data;
	double date = 1772413200;             ///< 2026-03-02 09:00 on the clock of UTC+8
	std::map<int, int64_t> saved;         ///< by slot, the world's time in its last complete save
	std::vector<int64_t> memory;          ///< of this life, minute by minute
	std::map<int64_t, int> visits;        ///< by map
	std::map<std::string, int> allErrors; ///< in how many lives each was logged
	std::map<std::string, int> known;     ///< slips, and how often they came
	std::vector<std::string> deeds;       ///< of this game's lives
	std::set<std::string> noticed, unseen;
	std::set<std::string> screens;
	std::string game = "a first start", problem;
	bool isOdd = false;       ///< this life has changed values
	bool isAtTheTitle = true; ///< this life has entered no game yet
	int lives = 0, entries = 0, saves = 0, mistakes = 0;
	int64_t taps = 0, most = 0;
};

} // namespace

int main(int count, char **arguments) {
	double seconds = count > 1 ? ReadDouble(arguments[1]).value_or(180) : 180;
	uint64_t seed = count > 2 ? uint64_t(ReadInt64(arguments[2]).value_or(0)) : std::random_device()();
	return Soak(seconds, seed, count > 3).Run() ? 0 : 1;
}
