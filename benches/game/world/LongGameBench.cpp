// A game that was played to the end of the story and for a month after it, each figure beside that of a new game.
#include "benches/game/world/LongGameBench.h"
#include "benches/Bench.h"

#include "benches/Memory.h"
#include "engine/base/Texts.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Video.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/Input.h"
#include "engine/ui/Layouts.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/ui/LoadPanel.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"
#include "tests/game/save/PlayedGames.h"

#include <cstdio>
#include <ctime>

namespace {

constexpr std::string_view Played = "after-a-month", New = "ashore";
constexpr int LastScene = 1010;

/// Logged in and entered, on the first scene.
class EnteredGame {
public:
	explicit EnteredGame(std::string_view name) {
		game.GoOnline();
		if (name == New) {
			game.Begin(std::string(name));
		} else {
			CopyPlayedGame(std::string(name), game.data.path);
			Clock::SetDate(AfterPlayedGames);
			game.Restart();
			// The service that has begun beside these saves doesn't know their player, and the title tells him of it.
			for (const char *step : {"until SmallHintPanel/True 30", "wait 1", "tap SmallHintPanel/True", "resume"})
				if (auto problem = PlayHand().Do(step)) throw std::runtime_error(Format("{0}: {1}", step, *problem));
		}
		Visit(MapIds::FirstScene);
	}
	static void Visit(int map) {
		MapJumpModule::MapJump(map, true);
		Game::Pass(3);
		LoadPanel::ClearPanel();
		Game::Pass(0.1);
	}

private:
	Game game;
};

void LongGame_Save(benchmark::State &state, std::string_view name) {
	EnteredGame game(name);
	for (auto _ : state) {
		SlotSave::Begin(FileSaveData::Me->ReadSaveID);
		SlotSave::End();
		if (!FileSaveData::Me->isSaveEnd) state.SkipWithError("not saved");
	}
}
BENCHMARK_CAPTURE(LongGame_Save, played, Played)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK_CAPTURE(LongGame_Save, baseline_new, New)->Unit(benchmark::kMillisecond)->UseRealTime();

void LongGame_Load(benchmark::State &state, std::string_view name) {
	EnteredGame game(name);
	int folder = FileSaveData::Me->FolderOf(FileSaveData::Me->ReadSaveID);
	for (auto _ : state) {
		PlayerData::Clear();
		if (!PlayerData::Load(folder)) state.SkipWithError("not loaded");
	}
}
BENCHMARK_CAPTURE(LongGame_Load, played, Played)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LongGame_Load, baseline_new, New)->Unit(benchmark::kMillisecond);

/// The main screen without drawing; at most twice the baseline.
void LongGame_Frame(benchmark::State &state, std::string_view name) {
	EnteredGame game(name);
	for (auto _ : state) Engine::Step(1 / 60.0f);
}
// Five minutes of play: a hero who stood there much longer would starve.
BENCHMARK_CAPTURE(LongGame_Frame, played, Played)->Unit(benchmark::kMicrosecond)->Iterations(18000);
BENCHMARK_CAPTURE(LongGame_Frame, baseline_new, New)->Unit(benchmark::kMicrosecond)->Iterations(18000);

/// Opens every map, all that the buttons of the main screen and of the home lead to, and then every panel by name.
class Tour {
public:
	/// Seconds of the longest frame of each opening.
	std::vector<std::pair<double, std::string>> openings;

	/// One that draws does so before each opening too, so that only the pictures of what opens are not in memory yet.
	explicit Tour(bool draws) : draws(draws) {
		for (int scene = MapIds::FirstScene; scene <= LastScene; scene++) Visit(scene);
		Visit(MapIds::WorldMap);
		for (const char *screen : {"MainPanel", "HomeFunctionPanel"}) {
			Visit(MapIds::Home);
			for (auto &control : LoadPanel::GetPanelTrans(screen)->All<Control>())
				if (control && control->Active()) Tap(*control->node);
		}
		for (const std::string &layout : Layouts::All()) OpenByName(layout.substr(layout.find('/') + 1));
		std::ranges::sort(openings, std::greater());
	}

private:
	void Visit(int map) {
		Watch("map " + AsText(map), [map] { MapJumpModule::MapJump(map, true); });
	}
	void Tap(Node &button) {
		Input::Press(Canvas::ToScreen(button.ToWorld().Apply(button.Box().Center())));
		Game::Pass(0.1);
		Watch("button " + button.name, [] { Input::Release(); });
	}
	void OpenByName(const std::string &panel) {
		if (LoadPanel::PanelIsActive(panel)) return;
		Watch(panel, [&] { LoadPanel::AddPanel(panel); });
		LoadPanel::ClosePanel(panel);
	}

	/// Seconds of this thread's own work: without a window a frame also waits for the service's answers.
	static double Worked() {
		timespec time;
		clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
		return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
	}
	static void Draw() {
		Video::Picture(Video::Size(), [](Painter &painter) { Canvas::Draw(painter); });
	}
	/// The opening counts to the first of the frames that follow it.
	void Watch(const std::string &what, const std::function<void()> &open) {
		const int Frames = draws ? 6 : 30;
		if (draws) {
			Pictures::Trim(0);
			Draw();
		}
		double longest = 0;
		for (int frame = 0; frame < Frames; frame++) {
			double start = Worked();
			if (frame == 0) open();
			Engine::Step(1 / 60.0f);
			if (draws) Draw();
			longest = std::max(longest, Worked() - start);
		}
		openings.emplace_back(longest, what);
		LoadPanel::ClearPanel();
	}

	bool draws;
};

/// Tours in a process of its own, where nothing has been read yet, and tells the longest frame and which were slowest.
void MeasureTourOf(benchmark::State &state, std::string_view name, std::string_view option) {
	std::string command = Format("{0} {1} {2}", std::filesystem::read_symlink("/proc/self/exe").string(), option, name);
	for (auto _ : state) {
		double longest = 0, openings = 0, memory = 0;
		char line[400] = "the tour did not end", slowest[300] = "";
		if (FILE *answer = popen(command.c_str(), "r")) {
			std::fgets(line, sizeof line, answer);
			pclose(answer);
		}
		if (std::sscanf(line, "%lf %lf %lf %299[^\n]", &longest, &openings, &memory, slowest) != 4)
			return state.SkipWithError(std::string(Trim(line)).c_str());
		state.SetIterationTime(longest);
		state.SetLabel(slowest);
		state.counters["openings"] = openings;
		state.counters["MB"] = memory;
	}
}

/// The longest frame without drawing, which should stay under 50 ms; and what is resident afterwards, which should stay
/// below 200 MB.
void LongGame_OpenEveryScreen(benchmark::State &state, std::string_view name) {
	MeasureTourOf(state, name, MeasureTourOption);
}
BENCHMARK_CAPTURE(LongGame_OpenEveryScreen, played, Played)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(3);
BENCHMARK_CAPTURE(LongGame_OpenEveryScreen, baseline_new, New)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(3);

/// The same with its drawing, which the software renderer does here, and with the pictures that it shows first.
void LongGame_DrawEveryScreen(benchmark::State &state, std::string_view name) {
	MeasureTourOf(state, name, MeasureDrawnTourOption);
}
BENCHMARK_CAPTURE(LongGame_DrawEveryScreen, played, Played)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);
BENCHMARK_CAPTURE(LongGame_DrawEveryScreen, baseline_new, New)
    ->Unit(benchmark::kMillisecond)
    ->UseManualTime()
    ->Iterations(1);

} // namespace

int MeasureTour(std::string_view name, bool draws) try {
	EnteredGame game(name);
	Tour tour(draws);
	std::printf("%g %zu %g", tour.openings.front().first, tour.openings.size(), ResidentMegabytes());
	for (int i = 0; i < 8; i++) std::printf(" %s: %.0f", tour.openings[i].second.c_str(), tour.openings[i].first * 1000);
	std::printf("\n");
	return 0;
} catch (const std::exception &problem) {
	std::puts(problem.what()); // which the bench repeats
	return 1;
}
